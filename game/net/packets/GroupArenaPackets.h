/*
 * Describes the group arena calls as packet classes, one for each request to the server. A
 * constructor hands the base its PacketID, HTTP verb and path, and a class with data to send also
 * owns a Request that exists from construction. Response starts without an object, so its fields
 * can be read only once an answer has filled it. Battle start and revenge name an enemy, and the
 * completion packet then reports the result with a token. All answers but the histories carry a
 * group_pvp_user record.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ArenaRecords.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/TeamInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"

namespace Network {

class Packet_GroupArenaUser : public Packet<Packet_GroupArenaUser> {
public:
    struct Encrypted : Object {
        // Starts as a default record instead of a null Ref, so an answer that leaves the field out
        // still gives readers an object.
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaUser() : Packet(PacketID::GroupArenaUser, "GET", "/group-arena/user") {}
    Ref<Encrypted> Response;
};

class Packet_GroupArenaHistories : public Packet<Packet_GroupArenaHistories> {
public:
    struct Encrypted : Object {
        // Packet_PvP_Histories uses the same record type, so a change to PVPHistoryInfo reaches
        // both arenas.
        List<Ref<PVPHistoryInfo>> pvp_histories;
    };

    Packet_GroupArenaHistories() : Packet(PacketID::GroupArenaHistories, "GET", "/group-arena/histories") {}
    Ref<Encrypted> Response;
};

// Sent as a POST, unlike the two reads above, and answered with a gold value as well as the user
// record.
class Packet_GroupArenaEnemies : public Packet<Packet_GroupArenaEnemies> {
public:
    struct Encrypted : Object {
        int gold = 0;
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaEnemies() : Packet(PacketID::GroupArenaEnemies, "POST", "/group-arena/enemies") {}
    Ref<Encrypted> Response;
};

/// The type is "attack" or "defense".
class Packet_GroupArenaTeams : public Packet<Packet_GroupArenaTeams> {
public:
    struct Request_GroupArenaTeams : Packet_Base::Request {
        // Holds several teams where Packet_PvP_Teams sends just one. The position in the list
        // carries meaning, so it must not be sorted or regrouped on the way.
        List<Ref<TeamInfo>> teams; // in fighting order
    };
    struct Encrypted : Object {
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    // The path is built from the parameter and not from the member Type, because the base is
    // constructed before the members. With "attack" it becomes "/group-arena/teams/attack".
    explicit Packet_GroupArenaTeams(const String& type)
        : Packet(PacketID::GroupArenaTeams, "POST", PathWith("/group-arena/teams/{}", type)), Type(type) {}

    // Keeps the value that went into the path. Assigning to it later does not change the path,
    // which is already built.
    String Type;
    Ref<Request_GroupArenaTeams> Request = New<Request_GroupArenaTeams>();
    Ref<Encrypted> Response;
};

class Packet_GroupArenaBattleStart : public Packet<Packet_GroupArenaBattleStart> {
public:
    struct Request_GroupArenaBattleStart : Packet_Base::Request {
        String enemy_id = "";
    };
    struct Encrypted : Object {
        // The tickets of this arena travel as ticket2, while the PvP answers use ticket, so code
        // shared by both must pick the right field.
        int ticket2 = 0;
        int point = 0;
        int daily_point = 0;
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaBattleStart() : Packet(PacketID::GroupArenaBattleStart, "POST", "/group-arena/battle") {}

    Ref<Request_GroupArenaBattleStart> Request = New<Request_GroupArenaBattleStart>();
    Ref<Encrypted> Response;
};

class Packet_GroupArenaRevenge : public Packet<Packet_GroupArenaRevenge> {
public:
    struct Request_GroupArenaRevenge : Packet_Base::Request {
        String enemy_id = "";
    };
    // Has the fields of the battle start answer plus cash. The two structs are unrelated types, so
    // a handler for one does not accept the other.
    struct Encrypted : Object {
        int ticket2 = 0;
        int cash = 0;
        int point = 0;
        int daily_point = 0;
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaRevenge() : Packet(PacketID::GroupArenaRevenge, "POST", "/group-arena/battle/revenge") {}

    Ref<Request_GroupArenaRevenge> Request = New<Request_GroupArenaRevenge>();
    Ref<Encrypted> Response;
};

class Packet_GroupArenaBattleComplete : public Packet<Packet_GroupArenaBattleComplete> {
public:
    struct Request_GroupArenaBattleComplete : Packet_Base::Request {
        // Optional because 0 is a real result: no match won must stay distinct from a value that
        // was not set.
        std::optional<int> star;     // matches won
        std::optional<int> playtime; // seconds, of all matches
        String token = "";
        // The caller turns the statistics into text before assigning them; the packet holds just
        // the finished string.
        String custom = ""; // the statistics of each match, as JSON text
    };
    // Derives from UserInfoRewardRelated, so the fields of that record belong to this answer along
    // with those listed here.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        std::optional<int> highest_grade_reward_cash; // only on reaching a new highest grade
        std::optional<int> inc_rating;
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaBattleComplete()
        : Packet(PacketID::GroupArenaBattleComplete, "POST", "/group-arena/battle/complete") {}

    Ref<Request_GroupArenaBattleComplete> Request = New<Request_GroupArenaBattleComplete>();
    Ref<Encrypted> Response;
};

// Has no Request and a fixed path, so the caller has no place to state an amount.
class Packet_GroupArenaTicket : public Packet<Packet_GroupArenaTicket> {
public:
    struct Encrypted : Object {
        int ticket2 = 0;
        int cash = 0;
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaTicket() : Packet(PacketID::GroupArenaTicket, "POST", "/group-arena/ticket") {}
    Ref<Encrypted> Response;
};

class Packet_GroupArenaDailyReward : public Packet<Packet_GroupArenaDailyReward> {
public:
    // The weekly and grade reward packets below take this type over by alias, so a field added
    // here appears in all three answers.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    };

    Packet_GroupArenaDailyReward() : Packet(PacketID::GroupArenaDailyReward, "POST", "/group-arena/daily-reward") {}
    Ref<Encrypted> Response;
};

class Packet_GroupArenaWeeklyReward : public Packet<Packet_GroupArenaWeeklyReward> {
public:
    using Encrypted = Packet_GroupArenaDailyReward::Encrypted;

    Packet_GroupArenaWeeklyReward() : Packet(PacketID::GroupArenaWeeklyReward, "POST", "/group-arena/weekly-reward") {}
    Ref<Encrypted> Response;
};

class Packet_GroupArenaGradeReward : public Packet<Packet_GroupArenaGradeReward> {
public:
    using Encrypted = Packet_GroupArenaDailyReward::Encrypted;

    Packet_GroupArenaGradeReward() : Packet(PacketID::GroupArenaGradeReward, "POST", "/group-arena/grade-reward") {}
    Ref<Encrypted> Response;
};

} // namespace Network
