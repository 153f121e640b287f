/*
 * Applies the answers of the one-team arena: entering, choosing enemies, fighting, sweeping,
 * buying tickets and taking rewards. Starting a fight and finishing it are separate answers, while
 * a sweep does both in one. Most methods replace the user's arena data from the answer, and the
 * analytics reports then read the attack team from that data, so it has to be set before they run.
 */
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/answers/Applier.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/teams/Data_Team_Zovurari.h"

using namespace Network;

namespace {

using Key = UIStateInfoManager::Key;
using Progression02 = GameAnalyticsManager::Progression02;

struct Arena : Internal::Applier {
    void Enter(Packet_PvP_User::Encrypted& answer) {
        user.SetPvPInfo(answer.pvp_user);
        // Entering also requests the achievements anew.
        controller.SendMessage(MessageID::Request_Net_Packet, New<Packet_Achievements>());
    }

    void RefreshEnemies(Packet_PvP_Enemies::Encrypted& answer) {
        user.SetGold(answer.gold);
        user.SetPvPInfo(answer.pvp_user);
    }

    void SetTeam(Packet_PvP_Teams::Encrypted& answer) { user.SetPvPInfo(answer.pvp_user); }

    void StartBattle(Packet_PvP_Battle::Encrypted& answer) {
        ApplyChallenge(answer);
        Count(Type_Achievement::ArenaChallenge);
        analytics.SetStartPvP();
        Track("arena_battle");
        Report(ProgressionStatus::Start, Progression02::Fight);
    }

    // Unlike an ordinary challenge, a revenge updates the diamonds too, and it neither counts
    // towards an achievement nor sends a start report.
    void StartRevenge(Packet_PvP_BattleRevenge::Encrypted& answer) {
        ApplyChallenge(answer);
        user.SetDiamond(answer.cash);
    }

    // Takes the whole packet because the stars are in the request, not in the answer.
    void CompleteBattle(Packet_PvP_BattleComplete& packet) {
        // The copy has to be made before the result is applied, since `SetEndPvP` is given both
        // the old and the new state.
        const auto before = user.Copy();
        ApplyResult(*packet.Response);

        // One star is enough to win: 1 gives a victory and `Complete`, 0 a defeat and `Fail`.
        const bool won = packet.Request->star >= 1;
        Count(won ? Type_Achievement::ArenaVictory : Type_Achievement::ArenaDefeat);
        Report(won ? ProgressionStatus::Complete : ProgressionStatus::Fail, Progression02::Fight);
        analytics.SetEndPvP(&user, before);
    }

    // No start answer comes before a sweep, so this method opens and closes the analytics itself
    // and sends both the `Start` and the `Complete` report. It counts the challenge, but neither a
    // victory nor a defeat.
    void Sweep(Packet_PvP_Quick::Encrypted& answer) {
        analytics.SetStartPvP();
        const auto before = user.Copy();
        ApplyResult(answer);
        user.SetEventPoint(answer.point);
        user.SetEventDailyPoint(answer.daily_point);

        Count(Type_Achievement::ArenaChallenge);
        Track("arena_battle");
        analytics.SetEndPvP(&user, before);
        Report(ProgressionStatus::Start, Progression02::Sweep);
        Report(ProgressionStatus::Complete, Progression02::Sweep);
    }

    void BuyTicket(Packet_PvP_Ticket::Encrypted& answer) {
        user.SetDiamond(answer.cash);
        user.SetPvPTicket(answer.ticket);
        user.SetPvPInfo(answer.pvp_user);
    }

    // All three claims go through `TakeReward`, which takes the daily record. The weekly and grade
    // records must therefore convert to it, and only the reason tells them apart in analytics.
    void TakeDailyReward(Packet_PvP_DailyReward::Encrypted& answer) { TakeReward(answer, Reason::PvPPlayCount); }
    void TakeWeeklyReward(Packet_PvP_WeeklyReward::Encrypted& answer) { TakeReward(answer, Reason::PvPPoint); }
    void TakeGradeReward(Packet_PvP_GradeReward::Encrypted& answer) { TakeReward(answer, Reason::PvPWeek); }

private:
    void ApplyChallenge(const auto& answer) {
        user.SetPvPTicket(answer.ticket);
        user.SetEventPoint(answer.point);
        user.SetEventDailyPoint(answer.daily_point);
        user.SetPvPInfo(answer.pvp_user);
    }

    // The order matters. The old grade and the characters' standing are noted first, because
    // `SetPvPInfo` and `SetReward` change them. The current grade is read only after the new arena
    // data is in place, so the result screen can compare the two.
    void ApplyResult(auto& answer) {
        UIStateInfoManager::SetInfo(Key::PvP_Result_PrevGrade, user.PvPData->Grade);
        SendPreInfos(answer.updated_heroes);
        user.SetPvPInfo(answer.pvp_user);
        NoteGradeReward(answer.highest_grade_reward_cash, Key::PvP_Result_GradeReward, Reason::PvPRankAchive);
        UIStateInfoManager::SetInfo(Key::PvP_Result_CurrentGrade, user.PvPData->Grade);
        SetReward(answer);
    }

    void TakeReward(Packet_PvP_DailyReward::Encrypted& answer, Reason reason) {
        user.SetPvPInfo(answer.pvp_user);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, reason);
    }

    void Report(ProgressionStatus status, Progression02 kind) {
        const auto team = user.PvPData->AttackTeam;
        // Without an attack team the power is reported as 0.
        analytics.ProgressionEvent_PvP(status, kind, team ? team->Power() : 0);
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::ArenaAnswers = {
    {PacketID::PvP_User, By<&Arena::Enter>},
    {PacketID::PvP_Enemies, By<&Arena::RefreshEnemies>},
    {PacketID::PvP_Teams, By<&Arena::SetTeam>},
    {PacketID::PvP_Battle, By<&Arena::StartBattle>},
    {PacketID::PvP_BattleRevenge, By<&Arena::StartRevenge>},
    {PacketID::PvP_BattleComplete, By<&Arena::CompleteBattle>},
    {PacketID::PvP_Quick, By<&Arena::Sweep>},
    {PacketID::PvP_Ticket, By<&Arena::BuyTicket>},
    {PacketID::PvP_DailyReward, By<&Arena::TakeDailyReward>},
    {PacketID::PvP_WeeklyReward, By<&Arena::TakeWeeklyReward>},
    {PacketID::PvP_GradeReward, By<&Arena::TakeGradeReward>},
};

void UserController::OnPacket_PvP(const Ref<Packet_Base>& packet) {
    Internal::ArenaAnswers.Apply(*this, packet);
}
