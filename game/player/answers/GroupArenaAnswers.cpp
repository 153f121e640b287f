/*
 * Applies the answers of the arena fought with several teams, where a battle is made up of
 * matches. As in the one-team arena, the methods replace the user's data from the answer and leave
 * grades and rewards for the result screen. The data must already be there when a battle starts or
 * ends, because both read it before setting it.
 */
#include "game/net/packets/GroupArenaPackets.h"
#include "game/player/answers/Applier.h"
#include "game/player/arena/Data_PvP3vs3.h"

using namespace Network;

namespace {

using Key = UIStateInfoManager::Key;

// The request's stars are compared with this: 2 or more is reported as `Complete`, 1 or 0 as
// `Fail`.
constexpr int MatchesToWin = 2;

struct GroupArena : Internal::Applier {
    void Enter(Packet_GroupArenaUser::Encrypted& answer) { user.SetPvP3vs3Info(answer.group_pvp_user); }

    void RefreshEnemies(Packet_GroupArenaEnemies::Encrypted& answer) {
        user.SetGold(answer.gold);
        user.SetPvP3vs3Info(answer.group_pvp_user);
    }

    void SetTeams(Packet_GroupArenaTeams::Encrypted& answer) { user.SetPvP3vs3Info(answer.group_pvp_user); }

    void StartBattle(Packet_GroupArenaBattleStart::Encrypted& answer) {
        // Reported before the answer is applied, so the power sent is that of the attack teams
        // already stored.
        Report(ProgressionStatus::Start);
        ApplyChallenge(answer);
    }

    void StartRevenge(Packet_GroupArenaRevenge::Encrypted& answer) {
        user.SetDiamond(answer.cash);
        ApplyChallenge(answer);
    }

    // The previous grade has to be noted before `SetPvP3vs3Info` replaces the data, and the
    // current one after it. Swapping them would show the same grade twice. The report at the end
    // uses the new data for its power.
    void CompleteBattle(Packet_GroupArenaBattleComplete& packet) {
        Packet_GroupArenaBattleComplete::Encrypted& answer = *packet.Response;
        UIStateInfoManager::SetInfo(Key::PvP3vs3_Result_PrevGrade, user.PvP3vs3Data->Grade);
        NoteGradeReward(answer.highest_grade_reward_cash, Key::PvP3vs3_Result_GradeReward, Reason::PvP3vs3RankAchive);
        SetReward(answer);
        user.SetPvP3vs3Info(answer.group_pvp_user);
        UIStateInfoManager::SetInfo(Key::PvP3vs3_Result_CurrentGrade, user.PvP3vs3Data->Grade);
        Report(packet.Request->star >= MatchesToWin ? ProgressionStatus::Complete : ProgressionStatus::Fail);
    }

    void BuyTicket(Packet_GroupArenaTicket::Encrypted& answer) {
        user.SetPvP3vs3Ticket(answer.ticket2);
        user.SetDiamond(answer.cash);
        user.SetPvP3vs3Info(answer.group_pvp_user);
    }

    // Serves the daily, weekly and grade claims alike, so all three must answer with the daily
    // record or a class derived from it.
    void TakeReward(Packet_GroupArenaDailyReward::Encrypted& answer) {
        SetReward(answer);
        user.SetPvP3vs3Info(answer.group_pvp_user);
    }

private:
    // A template, because starting a battle and taking revenge have different records with the
    // same four fields.
    void ApplyChallenge(const auto& answer) {
        user.SetPvP3vs3Ticket(answer.ticket2);
        user.SetEventPoint(answer.point);
        user.SetEventDailyPoint(answer.daily_point);
        user.SetPvP3vs3Info(answer.group_pvp_user);
    }

    void Report(ProgressionStatus status) {
        analytics.ProgressionEvent_PvP3vs3(status, GameAnalyticsManager::Progression02::Fight,
                                           user.PvP3vs3Data->AttackTeamPower());
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::GroupArenaAnswers = {
    {PacketID::GroupArenaUser, By<&GroupArena::Enter>},
    {PacketID::GroupArenaEnemies, By<&GroupArena::RefreshEnemies>},
    {PacketID::GroupArenaTeams, By<&GroupArena::SetTeams>},
    {PacketID::GroupArenaBattleStart, By<&GroupArena::StartBattle>},
    {PacketID::GroupArenaRevenge, By<&GroupArena::StartRevenge>},
    {PacketID::GroupArenaBattleComplete, By<&GroupArena::CompleteBattle>},
    {PacketID::GroupArenaTicket, By<&GroupArena::BuyTicket>},
    {PacketID::GroupArenaDailyReward, By<&GroupArena::TakeReward>},
    {PacketID::GroupArenaWeeklyReward, By<&GroupArena::TakeReward>},
    {PacketID::GroupArenaGradeReward, By<&GroupArena::TakeReward>},
};

void UserController::OnPacket_PvP3vs3(const Ref<Packet_Base>& packet) {
    Internal::GroupArenaAnswers.Apply(*this, packet);
}
