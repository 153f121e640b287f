/*
 * Describes the calls of the arena fought with a single team, parallel to the group arena but with
 * PVPUserInfo as the user record. A battle takes two calls, one that names the enemy and one that
 * reports the outcome with a token. The quick battle needs only one, so its answer joins what the
 * other two return. Separate calls save a team, refresh the enemies, get tickets and claim
 * rewards. Request objects exist from the start, whereas Response is set by the answer.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ArenaRecords.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/TeamInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"

namespace Network {

class Packet_PvP_User : public Packet<Packet_PvP_User> {
public:
    struct Encrypted : Object {
        // Created with the answer, so readers meet default values and not a null Ref if the field
        // is missing.
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_User() : Packet(PacketID::PvP_User, "GET", "/pvp/user") {}
    Ref<Encrypted> Response;
};

class Packet_PvP_Histories : public Packet<Packet_PvP_Histories> {
public:
    struct Encrypted : Object {
        List<Ref<PVPHistoryInfo>> pvp_histories;
    };

    Packet_PvP_Histories() : Packet(PacketID::PvP_Histories, "GET", "/pvp/histories") {}
    Ref<Encrypted> Response;
};

// Distinct from Packet_PvP_User although both bring the user record: this one is a POST, and its
// answer adds gold.
class Packet_PvP_Enemies : public Packet<Packet_PvP_Enemies> {
public:
    struct Encrypted : Object {
        int gold = 0;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_Enemies() : Packet(PacketID::PvP_Enemies, "POST", "/pvp/enemies") {}
    Ref<Encrypted> Response;
};

/// The type is "attack" or "defense".
class Packet_PvP_Teams : public Packet<Packet_PvP_Teams> {
public:
    struct Request_PvP_Teams : Packet_Base::Request {
        // One team held directly, not in a list. It exists from the start, so the caller can fill
        // it in or replace it.
        Ref<TeamInfo> team = New<TeamInfo>();
    };
    struct Encrypted : Object {
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    // The type decides which team is saved and travels only in the path, not in the body:
    // "defense" gives "/pvp/teams/defense".
    explicit Packet_PvP_Teams(const String& type)
        : Packet(PacketID::PvP_Teams, "POST", PathWith("/pvp/teams/{}", type)), Type(type) {}

    String Type;
    Ref<Request_PvP_Teams> Request = New<Request_PvP_Teams>();
    Ref<Encrypted> Response;
};

class Packet_PvP_Battle : public Packet<Packet_PvP_Battle> {
public:
    struct Request_PvP_Battle : Packet_Base::Request {
        // Must be set by the caller, since a new request names no enemy.
        String enemy_id = "";
    };
    // Plain integers, unlike the optional points of Packet_PvP_Quick, so a value absent from the
    // answer shows up as 0.
    struct Encrypted : Object {
        int ticket = 0;
        int point = 0;
        int daily_point = 0;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_Battle() : Packet(PacketID::PvP_Battle, "POST", "/pvp/battle") {}

    Ref<Request_PvP_Battle> Request = New<Request_PvP_Battle>();
    Ref<Encrypted> Response;
};

// Sends the same body as Packet_PvP_Battle to a longer path. The answer adds cash to the ticket
// and points.
class Packet_PvP_BattleRevenge : public Packet<Packet_PvP_BattleRevenge> {
public:
    struct Request_PvP_BattleRevenge : Packet_Base::Request {
        String enemy_id = "";
    };
    struct Encrypted : Object {
        int ticket = 0;
        int cash = 0;
        int point = 0;
        int daily_point = 0;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_BattleRevenge() : Packet(PacketID::PvP_BattleRevenge, "POST", "/pvp/battle/revenge") {}

    Ref<Request_PvP_BattleRevenge> Request = New<Request_PvP_BattleRevenge>();
    Ref<Encrypted> Response;
};

class Packet_PvP_BattleComplete : public Packet<Packet_PvP_BattleComplete> {
public:
    struct Request_PvP_BattleComplete : Packet_Base::Request {
        // Here the value is a flag for one match, while the group arena counts matches won in the
        // field of the same name. Being optional, it keeps a defeat, 0, apart from an unset
        // result.
        std::optional<int> star;     // 1 for a victory, 0 for a defeat
        std::optional<int> playtime; // seconds
        String token = "";
        // Already serialized when it is assigned, so this packet needs no knowledge of how the
        // statistics are built up.
        String custom = ""; // the statistics, as JSON text
    };
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        std::optional<int> highest_grade_reward_cash; // only on reaching a new highest grade
        // Empty when no rating change was reported, which is not the same as a change of 0.
        std::optional<int> inc_rating;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_BattleComplete() : Packet(PacketID::PvP_BattleComplete, "POST", "/pvp/battle/complete") {}

    Ref<Request_PvP_BattleComplete> Request = New<Request_PvP_BattleComplete>();
    Ref<Encrypted> Response;
};

class Packet_PvP_Quick : public Packet<Packet_PvP_Quick> {
public:
    struct Request_PvP_Quick : Packet_Base::Request {
        String enemy_id = "";
    };
    // Combines the points known from the battle answer with the rewards and rating of the
    // completion answer. There is no ticket field, so a handler cannot take the ticket count from
    // here.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Optional, so test it before use; the battle answers carry a plain int under this name.
        std::optional<int> point;
        std::optional<int> daily_point;
        std::optional<int> highest_grade_reward_cash; // only on reaching a new highest grade
        std::optional<int> inc_rating;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_Quick() : Packet(PacketID::PvP_Quick, "POST", "/pvp/battle/quick") {}

    Ref<Request_PvP_Quick> Request = New<Request_PvP_Quick>();
    Ref<Encrypted> Response;
};

// The answer holds the ticket count and cash together, so both can be updated from one answer.
class Packet_PvP_Ticket : public Packet<Packet_PvP_Ticket> {
public:
    struct Encrypted : Object {
        int ticket = 0;
        int cash = 0;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_Ticket() : Packet(PacketID::PvP_Ticket, "POST", "/pvp/ticket") {}
    Ref<Encrypted> Response;
};

class Packet_PvP_DailyReward : public Packet<Packet_PvP_DailyReward> {
public:
    // Also serves the weekly and grade rewards below. The three packets differ in PacketID and
    // path, so a handler has to know which one it sent to tell them apart.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    };

    Packet_PvP_DailyReward() : Packet(PacketID::PvP_DailyReward, "POST", "/pvp/daily-reward") {}
    Ref<Encrypted> Response;
};

class Packet_PvP_WeeklyReward : public Packet<Packet_PvP_WeeklyReward> {
public:
    using Encrypted = Packet_PvP_DailyReward::Encrypted;

    Packet_PvP_WeeklyReward() : Packet(PacketID::PvP_WeeklyReward, "POST", "/pvp/weekly-reward") {}
    Ref<Encrypted> Response;
};

class Packet_PvP_GradeReward : public Packet<Packet_PvP_GradeReward> {
public:
    using Encrypted = Packet_PvP_DailyReward::Encrypted;

    Packet_PvP_GradeReward() : Packet(PacketID::PvP_GradeReward, "POST", "/pvp/grade-reward") {}
    Ref<Encrypted> Response;
};

} // namespace Network
