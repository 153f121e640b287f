/*
 * Holds the answers about game servers, the player's roles and bulletins, and the data handed to a
 * distribution channel. Servers hang under zones, and roles come in a list of their own, so the
 * two have to be joined by the reader. The lists and maps start null rather than empty, and need a
 * check before they are walked.
 */
#pragma once

#include "game/sdk/quillon/records/CallbackResult.h"

namespace Quillon {

class QLServerTagModel : public Object {
public:
    String tagName;
    int tagValue = 0;
};

class QLServerModel : public Object {
public:
    int serverId = 0;
    String serverName;
    int serverType = 0;
    String serverEntry;
    int opStatus = 0;
    int realServerId = 0;
    bool isMerged = false;
    int onlineLoad = 0;
    String extraInfo;
    List<Ref<QLServerTagModel>> tags = nullptr;
    // An int, unlike the 64-bit times elsewhere here: milliseconds since 1970 would not fit in it.
    int openTimestamp = 0;
    Map<String, String> extraKV = nullptr;
    String pingAddr;
    int time = 0;
};

class QLZoneModel : public Object {
public:
    String zoneName;
    int zoneId = 0;
    String channelId;
    String extraInfo;
    Map<String, String> extraKV = nullptr;
    List<Ref<QLServerModel>> servers = nullptr;
};

class QLRoleModel : public Object {
public:
    String roleId;
    String roleName;
    // Text, so it must be turned into a number before levels are compared: as strings, 10 sorts
    // before 9.
    String roleLevel;
    // A role has no `serverId`. It is matched to a `QLServerModel` by this number, against the
    // field of the same name there.
    int realServerId = 0;
    String serverName;
    int64_t loginTime = 0;
    String avatarUrl;
    String job;
    String extra;
};

class QLServerAndRoleModel : public Object {
public:
    List<Ref<QLZoneModel>> zones = nullptr;
    List<Ref<QLRoleModel>> roles = nullptr;
};

class QLBulletinItem : public Object {
public:
    String bID;
    String language;
    int scene = 0;
    String title;
    String content; // HTML
    String targetURL;
    int priority = 0;
    String imageURL;
    String encoding;
    String buttonText;
    // Compare with a clock in milliseconds. A moment in late 2023 is about 1,700,000,000,000 here
    // but 1,700,000,000 in seconds, so a clock in seconds would find no current bulletin started.
    int64_t startTime = 0;
    int64_t expireTime = 0; // in milliseconds since 1970, as is the start
    int frequency = 0;
    int times = 0;
    String tab;
    String extra;
    // JSON inside a string, which takes a second parse after that of the answer itself.
    String imageInfoJson;
};

/// One page of bulletins.
class QLBulletin : public Object {
public:
    List<Ref<QLBulletinItem>> bulletinItems = nullptr;
    // A bulletin answer holds one page, so reading them all takes further requests until
    // `currentPage` reaches the last one.
    int totalPage = 0;
    int currentPage = 0;
    int pageSize = 0;
    Any filters;
};

class ZonesListResult : public CallbackResult {
public:
    List<Ref<QLZoneModel>> zoneList = nullptr;
};

class RolesListResult : public CallbackResult {
public:
    List<Ref<QLRoleModel>> roleList = nullptr;
};

class ServersAndRolesResult : public CallbackResult {
public:
    Ref<QLServerAndRoleModel> serverAndRole;
};

/// Comes once for each server.
class PingServersResult : public CallbackResult {
public:
    Ref<QLServerModel> server;
    // A receiver has to stay registered until this is true; dropping it after the first answer
    // would lose the remaining servers.
    bool finish = false; // with the last one
};

class BulletinRet : public CallbackResult {
public:
    Ref<QLBulletin> bulletin;
};

/// What a distribution channel may be told of the player.
class CpUploadInfo : public Object {
public:
    // The lists start null, so each one that is used must be created before anything is added.
    // Counts and levels are text too, and the caller formats them.
    List<String> balanceids = nullptr;
    List<String> balancenames = nullptr;
    List<String> balancenums = nullptr;
    List<String> roleids = nullptr;
    List<String> intimacys = nullptr;
    List<String> nexusids = nullptr;
    List<String> nexusnames = nullptr;
    List<String> listids = nullptr;
    List<String> listnames = nullptr;
    List<String> nums = nullptr;
    List<String> coins = nullptr;
    List<String> costs = nullptr;
    String type;
    String zoneid;
    String zonename;
    String roleid;
    String rolename;
    String professionid;
    String profession;
    String gender;
    String professionroleid;
    String professionrolename;
    String rolelevel;
    String power;
    String vip;
    String balance;
    String partyid;
    String partyname;
    String partyroleid;
    String partyrolename;
    String friendlist;
    String ranking;
    String chapter;
    // This spelling differs from `zoneid` and `roleid` above. As the names serve as keys, making
    // them uniform would change the data.
    String serverId;
    String serverName;
};

} // namespace Quillon
