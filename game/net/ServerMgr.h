#pragma once

#include "game/net/packets/ServerPackets.h"

/// The list of game servers, and which of them is chosen.
class ServerMgr : public Object {
public:
    static Ref<ServerMgr> Instance();

    Ref<Network::Packet_ServerList> packet; // none until start-up has read the list
    int index = -1;

    /// The first entry that matches exactly is chosen, and none if none does. Without a list nothing changes.
    static void OnSelectGameName(const String& name);
    static void OnSelectGameUrl(const String& url);

    /// Empty while no entry is chosen.
    static String GetServerName();
    static String GetGameUrl();
    static String GetLobbyUrl();

    /// While no entry is chosen, those of the first server of the first zone.
    static String GetServerId();
    static String GetZoneId();
};
