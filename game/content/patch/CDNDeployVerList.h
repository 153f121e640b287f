#pragma once

#include "engine/object/Any.h"

/// What the builds of certain versions are to do about one kind of patch.
class CDNVerionItem : public Object {
public:
    String cond;   // for which versions; see `MySemVer`
    String action; // "update" or "clear"
    String target; // the archive, below the deployment's folder on the content server and in the cache
    String md5;    // of the archive, in small letters
    String server; // the game server for these builds, if not the list's
    String type;

    String ToString() const override;
};

/// The version list of a deployment. Of each kind, the first entry that fits counts.
class CDNDeployVerList : public Object {
public:
    String Deploy;
    String Title;
    String Enable;
    String Lang;
    String Region;
    String Server; // the game server, if not the configured one
    List<Ref<CDNVerionItem>> CodeVer = nullptr;
    List<Ref<CDNVerionItem>> LuaVer = nullptr;
    List<Ref<CDNVerionItem>> ResVer = nullptr;
};
