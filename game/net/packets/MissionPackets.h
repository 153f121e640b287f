/*
 * Describes the calls that list missions and claim their rewards. A claim for everything due posts
 * to a fixed path, and its partner for one mission appends the id to that path. Partners mostly
 * share one answer type through an alias, so one handler can serve both; the weekly pair is the
 * exception. Beside the rewards, an answer carries what is needed to update progress: completed
 * ids, an activity record or mission records.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"

namespace Network {

// Reads the achievements with a GET. Packet_UserAchievements uses the very same path with a POST,
// so here the verb alone separates reading from claiming.
class Packet_Achievements : public Packet<Packet_Achievements> {
public:
    struct Encrypted : Object {
        List<Ref<AchievementInfo>> achievements;
    };

    Packet_Achievements() : Packet(PacketID::Achievements, "GET", "/missions/achievements") {}
    Ref<Encrypted> Response;
};

/// Of each pair of claims, the one in the plural takes all that are due and the other takes one.
class Packet_UserAchievements : public Packet<Packet_UserAchievements> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Lists ids and not records, so the receiver has to look the achievements up in what
        // Packet_Achievements delivered.
        List<int> complete_achievements;
    };

    Packet_UserAchievements() : Packet(PacketID::UserAchievements, "POST", "/missions/achievements") {}
    Ref<Encrypted> Response;
};

class Packet_UserAchievement : public Packet<Packet_UserAchievement> {
public:
    using Encrypted = Packet_UserAchievements::Encrypted;

    // Appends the id to the path of the plural call: 40 gives "/missions/achievements/40". The
    // parameter is used since AchievementId is not yet initialized while the base is built.
    explicit Packet_UserAchievement(int achievementId)
        : Packet(PacketID::UserAchievement, "POST", PathWith("/missions/achievements/{}", achievementId)),
          AchievementId(achievementId) {}

    int AchievementId;
    Ref<Encrypted> Response;
};

class Packet_UserDailyMissions : public Packet<Packet_UserDailyMissions> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Stays empty when the answer has no such value, which lets a handler leave the current
        // points alone instead of setting them to 0.
        std::optional<int> s_pass_point;
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    Packet_UserDailyMissions() : Packet(PacketID::UserDailyMissions, "POST", "/missions/daily") {}
    Ref<Encrypted> Response;
};

class Packet_UserDailyMission : public Packet<Packet_UserDailyMission> {
public:
    using Encrypted = Packet_UserDailyMissions::Encrypted;

    explicit Packet_UserDailyMission(int dailyMissionId)
        : Packet(PacketID::UserDailyMission, "POST", PathWith("/missions/daily/{}", dailyMissionId)),
          DailyMissionId(dailyMissionId) {}

    int DailyMissionId;
    Ref<Encrypted> Response;
};

class Packet_UserWeeklyMissions : public Packet<Packet_UserWeeklyMissions> {
public:
    // A struct of its own and not an alias of the daily answer, because s_pass_point is a plain
    // int here. Code that tests the optional in the daily answer does not compile against this
    // type.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        int s_pass_point = 0; // unlike in the sibling answers, 0 when it is missing
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    Packet_UserWeeklyMissions() : Packet(PacketID::UserWeeklyMissions, "POST", "/missions/weekly") {}
    Ref<Encrypted> Response;
};

// Takes its answer from the daily missions and not from the weekly call above. The claim for one
// weekly mission thus reports s_pass_point as an optional, while the claim for all of them reports
// an int.
class Packet_UserWeeklyMission : public Packet<Packet_UserWeeklyMission> {
public:
    using Encrypted = Packet_UserDailyMissions::Encrypted;

    explicit Packet_UserWeeklyMission(int weeklyMissionId)
        : Packet(PacketID::UserWeeklyMission, "POST", PathWith("/missions/weekly/{}", weeklyMissionId)),
          WeeklyMissionId(weeklyMissionId) {}

    int WeeklyMissionId;
    Ref<Encrypted> Response;
};

class Packet_StageMissions : public Packet<Packet_StageMissions> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Follows the pattern of complete_achievements, but the ids are those of stage missions,
        // so the two lists must not be merged.
        List<int> complete_stage_missions;
    };

    Packet_StageMissions() : Packet(PacketID::StageMissions, "POST", "/missions/stage-missions") {}
    Ref<Encrypted> Response;
};

class Packet_StageMission : public Packet<Packet_StageMission> {
public:
    using Encrypted = Packet_StageMissions::Encrypted;

    // Explicit, so that a bare number cannot turn into a packet by accident.
    explicit Packet_StageMission(int stageMissionId)
        : Packet(PacketID::StageMission, "POST", PathWith("/missions/stage-missions/{}", stageMissionId)),
          StageMissionId(stageMissionId) {}

    int StageMissionId;
    Ref<Encrypted> Response;
};

// The read half of the event missions. Its answer derives from Object and has no rewards, as
// nothing is claimed.
class Packet_EventMissions : public Packet<Packet_EventMissions> {
public:
    struct Encrypted : Object {
        List<Ref<EventMissionInfo>> event_missions;
    };

    Packet_EventMissions() : Packet(PacketID::EventMissions, "GET", "/missions/event-missions") {}
    Ref<Encrypted> Response;
};

class Packet_EventMissionAllReceive : public Packet<Packet_EventMissionAllReceive> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Returns the same record type as the GET, so a handler can apply both answers with the
        // same code.
        List<Ref<EventMissionInfo>> event_missions;
    };

    Packet_EventMissionAllReceive() : Packet(PacketID::EventMissionAllReceive, "POST", "/missions/event-missions") {}
    Ref<Encrypted> Response;
};

// Claims one event mission, yet its answer still holds lists, because it shares the type of the
// call that claims them all.
class Packet_EventMission : public Packet<Packet_EventMission> {
public:
    using Encrypted = Packet_EventMissionAllReceive::Encrypted;

    explicit Packet_EventMission(int eventMissionId)
        : Packet(PacketID::EventMission, "POST", PathWith("/missions/event-missions/{}", eventMissionId)),
          EventMissionId(eventMissionId) {}

    int EventMissionId;
    Ref<Encrypted> Response;
};

} // namespace Network
