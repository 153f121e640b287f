/*
 * Describes the requests for timed events, attendance, goals and the lustrel pass. Reading packets
 * use GET; claiming packets use POST, and their answers derive from UserInfoRewardRelated and list
 * the rewards. Where a claim concerns one numbered thing, the number goes into the path when the
 * packet is built, so such a packet serves for that number alone.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"

namespace Network {

/// One of the server's timed events.
struct Game_events : Object {
    int type = 0;     // a Type_GameEvent
    int value = 0;    // for the heart events, the discount in percent
    String from = ""; // UTC unless it names a zone
    String until = "";
};

class Packet_GameEvents : public Packet<Packet_GameEvents> {
public:
    // The alias lets code name the event type through this answer as well as through the
    // namespace.
    struct Encrypted : Object {
        using Game_events = Network::Game_events;

        List<Ref<Game_events>> game_events;
    };

    Packet_GameEvents() : Packet(PacketID::GameEvents, "GET", "/game-events") {}
    Ref<Encrypted> Response;
};

// Reads the attendance state without claiming anything, and takes UserAttendanceInfo directly as
// its answer.
class Packet_UserAttendances : public Packet<Packet_UserAttendances> {
public:
    Packet_UserAttendances() : Packet(PacketID::UserAttendances, "GET", "/user/attendances") {}
    Ref<UserAttendanceInfo> Response;
};

// Claims the default attendance. The newbie and period packets work alike, but their day and
// reward flag carry their own prefixes, so the three answers cannot be read as one type.
class Packet_UserAttendancesDefault : public Packet<Packet_UserAttendancesDefault> {
public:
    struct Encrypted : UserInfoRewardRelated {
        int attendance_day = 0;
        bool attendance_has_reward = false;
        List<Ref<RewardInfo>> rewards;
    };

    Packet_UserAttendancesDefault() : Packet(PacketID::UserAttendancesDefault, "POST", "/user/attendances/default") {}
    Ref<Encrypted> Response;
};

class Packet_UserAttendancesNewbie : public Packet<Packet_UserAttendancesNewbie> {
public:
    struct Encrypted : UserInfoRewardRelated {
        int newbie_attendance_day = 0;
        bool newbie_attendance_has_reward = false;
        List<Ref<RewardInfo>> rewards;
    };

    Packet_UserAttendancesNewbie() : Packet(PacketID::UserAttendancesNewbie, "POST", "/user/attendances/newbie") {}
    Ref<Encrypted> Response;
};

class Packet_UserAttendancesPeriod : public Packet<Packet_UserAttendancesPeriod> {
public:
    struct Encrypted : UserInfoRewardRelated {
        int period_attendance_day = 0;
        bool period_attendance_has_reward = false;
        List<Ref<RewardInfo>> rewards;
    };

    Packet_UserAttendancesPeriod() : Packet(PacketID::UserAttendancesPeriod, "POST", "/user/attendances/period") {}
    Ref<Encrypted> Response;
};

// Claims a goal by its ID: goalId 7 gives the path "/user/goal/7".
class Packet_EventGoal : public Packet<Packet_EventGoal> {
public:
    struct Encrypted : UserInfoRewardRelated {
        int goal_point = 0;
        List<int> goal_reward_ids;
        List<Ref<RewardInfo>> rewards;
    };

    explicit Packet_EventGoal(int goalId)
        : Packet(PacketID::EventGoal, "POST", PathWith("/user/goal/{}", goalId)), GoalId(goalId) {}

    // Kept beside the path so that whoever handles the answer can tell which goal was claimed
    // without parsing it.
    int GoalId;
    Ref<Encrypted> Response;
};

// Takes a point value where Packet_EventGoal takes an ID, so 300 gives "/user/goal-point/300". The
// two also return different ID lists.
class Packet_GoalPoint : public Packet<Packet_GoalPoint> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<int> goal_point_ids;
        List<Ref<RewardInfo>> rewards;
    };

    explicit Packet_GoalPoint(int goalPoint)
        : Packet(PacketID::GoalPoint, "POST", PathWith("/user/goal-point/{}", goalPoint)), GoalPoint(goalPoint) {}

    int GoalPoint;
    Ref<Encrypted> Response;
};

class Packet_GameContens : public Packet<Packet_GameContens> {
public:
    struct Encrypted : Object {
        // Starts as an empty record, so it is not null when the answer lacks it.
        Ref<LustrelPassContentInfo> lustrel_pass = New<LustrelPassContentInfo>();
    };

    Packet_GameContens() : Packet(PacketID::GameContens, "GET", "/game-contents") {}
    Ref<Encrypted> Response;
};

// Claims from the ordinary pass; the ID 4 gives "/user/lustrel-pass/4".
class Packet_LustrelPass : public Packet<Packet_LustrelPass> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<int> s_pass_reward_ids;
        List<Ref<RewardInfo>> rewards;
    };

    explicit Packet_LustrelPass(int lustrelPassId)
        : Packet(PacketID::LustrelPass, "POST", PathWith("/user/lustrel-pass/{}", lustrelPassId)),
          LustrelPassId(lustrelPassId) {}

    int LustrelPassId;
    Ref<Encrypted> Response;
};

// Takes the same kind of ID as Packet_LustrelPass but has its own path and its own list of claimed
// IDs. A claim on both tracks therefore needs two packets.
class Packet_LustrelPassPremium : public Packet<Packet_LustrelPassPremium> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<int> s_pass_premium_reward_ids;
        List<Ref<RewardInfo>> rewards;
    };

    explicit Packet_LustrelPassPremium(int lustrelPassId)
        : Packet(PacketID::LustrelPassPremium, "POST", PathWith("/user/lustrel-pass-premium/{}", lustrelPassId)),
          LustrelPassId(lustrelPassId) {}

    int LustrelPassId;
    Ref<Encrypted> Response;
};

} // namespace Network
