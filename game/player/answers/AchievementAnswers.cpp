/*
 * Applies the answers to achievement and mission claims. The table at the end picks a method by
 * packet ID, and `By` builds a fresh `Claims` for that one answer. The methods store the new
 * progress in the user first, then grant the reward, then report it.
 */
#include "game/net/packets/MissionPackets.h"
#include "game/player/answers/Applier.h"

using namespace Network;

namespace {

struct Claims : Internal::Applier {
    void Achievements(Packet_UserAchievements::Encrypted& answer) {
        user.SetCompleteAchievements(answer.complete_achievements);
        SetReward(answer);
        Track("achievement_Complete");
        analytics.AddResource_Reward(answer.rewards, Reason::Achievement);
    }

    void DailyMissions(Packet_UserDailyMissions::Encrypted& answer) {
        Missions(answer, "day_mission_Complete", Reason::DailyMission);
    }

    void WeeklyMissions(Packet_UserWeeklyMissions::Encrypted& answer) {
        Missions(answer, "week_mission_Complete", Reason::WeeklyMission);
    }

    void WeeklyMission(Packet_UserWeeklyMission::Encrypted& answer) {
        Missions(answer, "week_mission_Complete", Reason::WeeklyMission);
    }

private:
    // The daily and weekly records share no type here, so this is a template that needs only
    // `activity`, `s_pass_point` and `rewards`, plus a conversion to the reward record for
    // `SetReward`.
    void Missions(auto& answer, const String& eventName, Reason reason) {
        user.SetActivityInfo(answer.activity);
        user.SetLustrelPassPoint(answer.s_pass_point);
        SetReward(answer);
        Track(eventName);
        analytics.AddResource_Reward(answer.rewards, reason);
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::AchievementAnswers = {
    {PacketID::UserAchievements, By<&Claims::Achievements>},
    {PacketID::UserAchievement, By<&Claims::Achievements>},
    {PacketID::UserDailyMissions, By<&Claims::DailyMissions>},
    {PacketID::UserDailyMission, By<&Claims::DailyMissions>},
    {PacketID::UserWeeklyMissions, By<&Claims::WeeklyMissions>},
    {PacketID::UserWeeklyMission, By<&Claims::WeeklyMission>},
};

void UserController::OnPacket_Achievement(const Ref<Packet_Base>& packet) {
    Internal::AchievementAnswers.Apply(*this, packet);
}
