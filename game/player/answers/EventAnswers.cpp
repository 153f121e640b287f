/*
 * Applies the answers of events: attendance, goals, pass rewards, the event shop, roulette and
 * bingo. Each method copies the fields its answer carries into the user and, where there is a
 * reward, passes the same record to `SetReward`. Attendance and goals live together in the user's
 * `AttendanceInfo`, which is changed in place and so must already exist when those answers arrive.
 */
#include "game/net/packets/BingoPackets.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/answers/Applier.h"

using namespace Network;

namespace {

constexpr int FullGoalPoints = 100;

struct Events : Internal::Applier {
    void SetRunning(Packet_GameEvents::Encrypted& answer) { user.SetCurrentGameEvents(answer.game_events); }

    // The three attendance methods run alike, but each writes its own pair of fields in
    // `AttendanceInfo`, so progress in one calendar leaves the others alone.
    void AttendMonthly(Packet_UserAttendancesDefault::Encrypted& answer) {
        user.AttendanceInfo->attendance_day = answer.attendance_day;
        user.AttendanceInfo->attendance_has_reward = answer.attendance_has_reward;
        SetReward(answer);
        Track("activity_month");
        analytics.AddResource_Reward(answer.rewards, Reason::EventAttendance);
        ReportDay(Event2::MonthAttend, answer.attendance_day);
    }

    void AttendAsNewbie(Packet_UserAttendancesNewbie::Encrypted& answer) {
        user.AttendanceInfo->newbie_attendance_day = answer.newbie_attendance_day;
        user.AttendanceInfo->newbie_attendance_has_reward = answer.newbie_attendance_has_reward;
        SetReward(answer);
        Track("activity_new");
        analytics.AddResource_Reward(answer.rewards, Reason::EventNewbie);
        ReportDay(Event2::Newbie, answer.newbie_attendance_day);
    }

    void AttendPeriod(Packet_UserAttendancesPeriod::Encrypted& answer) {
        user.AttendanceInfo->period_attendance_day = answer.period_attendance_day;
        user.AttendanceInfo->period_attendance_has_reward = answer.period_attendance_has_reward;
        SetReward(answer);
        Track("activity_0729");
        analytics.AddResource_Reward(answer.rewards, Reason::EventPeriodATD);
        ReportDay(Event2::PeriodAttend, answer.period_attendance_day);
    }

    // The points and claimed IDs are stored before the message goes out, so its listeners find the
    // new values in the user they are given.
    void ClaimGoal(Packet_EventGoal::Encrypted& answer) {
        user.AttendanceInfo->goal_point = answer.goal_point;
        user.AttendanceInfo->goal_reward_ids = OrDefault(answer.goal_reward_ids);
        SetReward(answer);
        // Passes a pointer to the user itself, not a copy.
        controller.SendMessage(MessageID::Call_Corvane_Event_GoalEvent, &user);
        analytics.AddResource_Reward(answer.rewards, Reason::EventGoal);
    }

    // This answer brings the claimed IDs but no points, so the check uses the points stored
    // earlier, for instance by `ClaimGoal`.
    void TakeGoalPointReward(Packet_GoalPoint::Encrypted& answer) {
        // Only exactly 100 points send the event: a claim at 80 or at 120 tracks nothing.
        if (user.AttendanceInfo->goal_point == FullGoalPoints) Track("goal_completion_point100");
        user.AttendanceInfo->goal_point_ids = OrDefault(answer.goal_point_ids);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::EventGoal);
    }

    // The free and premium passes keep separate lists of claimed IDs. Neither claim is reported to
    // analytics.
    void TakePassReward(Packet_LustrelPass::Encrypted& answer) {
        user.SetLustrelPassRewardIDs(answer.s_pass_reward_ids);
        SetReward(answer);
    }

    void TakePremiumPassReward(Packet_LustrelPassPremium::Encrypted& answer) {
        user.SetLustrelPassPremiumRewardIDs(answer.s_pass_premium_reward_ids);
        SetReward(answer);
    }

    void TakeFromShop(Packet_ShopEvent::Encrypted& answer) {
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
    }

    void SpinRoulette(Packet_GachaPoint::Encrypted& answer) {
        user.SetEventPoint(answer.point);
        SetReward(answer);
    }

    // Takes the general reward record, because the answers of three different bingo packets come
    // here and nothing but their reward is used.
    void PlayBingo(UserInfoRewardRelated& answer) { SetReward(answer); }
    // A reset changes only the diamonds and brings no reward.
    void ResetBingo(Packet_BingoReset::Encrypted& answer) { user.SetDiamond(answer.cash); }

private:
    // Puts the day into the event's value, so day 7 becomes "get7".
    void ReportDay(Event2 attendance, int day) {
        analytics.DesignEvent(Event1::Event, attendance, Format("get{0}", day));
    }
};

} // namespace

// Both shop packets share `TakeFromShop`, so each must answer with a `Packet_ShopEvent::Encrypted`
// or a class derived from it. `By` skips an answer of any other class without a message.
constinit const Internal::AnswerTable Internal::EventAnswers = {
    {PacketID::GameEvents, By<&Events::SetRunning>},
    {PacketID::UserAttendancesDefault, By<&Events::AttendMonthly>},
    {PacketID::UserAttendancesNewbie, By<&Events::AttendAsNewbie>},
    {PacketID::UserAttendancesPeriod, By<&Events::AttendPeriod>},
    {PacketID::EventGoal, By<&Events::ClaimGoal>},
    {PacketID::GoalPoint, By<&Events::TakeGoalPointReward>},
    {PacketID::LustrelPass, By<&Events::TakePassReward>},
    {PacketID::LustrelPassPremium, By<&Events::TakePremiumPassReward>},
    {PacketID::ShopEvent, By<&Events::TakeFromShop>},
    {PacketID::ShopEventPoint, By<&Events::TakeFromShop>},
    {PacketID::GachaPoint, By<&Events::SpinRoulette>},
    {PacketID::BingoSelectCom, By<&Events::PlayBingo>},
    {PacketID::BingoSelectUser, By<&Events::PlayBingo>},
    {PacketID::BingoReset, By<&Events::ResetBingo>},
    {PacketID::BingoComplete, By<&Events::PlayBingo>},
};

void UserController::OnPacket_Event(const Ref<Packet_Base>& packet) {
    Internal::EventAnswers.Apply(*this, packet);
}
