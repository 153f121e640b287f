/*
 * Closes a group arena series: one result message sets off the report, the marks for the matches
 * and the panels of both sides. The result screen waits for the server before it shows its window,
 * while the marks and panels fill at once. The message does not hold everything. Play time,
 * statistics and the outcome of each match come from ArenaSeries, which must still have them when
 * the message arrives.
 */
#include "game/battle/arena/results/SeriesResults.h"

#include "engine/types/Json.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

void UIPvP3vs3BattleResultBase::AwakeImpl() {
    UIBattleResultBase::AwakeImpl();
    TimeManager::SetBaseSpeed(1);
    // These three parts appear in SetResult, the window first and the other two a frame later.
    for (const Ref<GameObject>& part : {Window, StatisticsButton, BottomInfo}) part->SetActive(false);
}

void UIPvP3vs3BattleResultBase::AddMessageListener() {
    UIBattleResultBase::AddMessageListener();
    AddListener(Event_PvPBattle_GameResult_Info);
}

void UIPvP3vs3BattleResultBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleResultBase::OnMessage(msgID, sender, data);
    const auto result = data.As<Msg_PvPBattleResultInfo>();
    if (!result) return;
    // The jingle does not wait for the server, unlike the window.
    PlayJingle(result->Win);
    ReportSeries(result);
}

List<String> UIPvP3vs3BattleResultBase::GetCoveringScreens() const {
    using Name = WindowUIName;
    return {Name::Battle_Staistics, Name::Battle_Result_AutoNextResult,
            Name::AstroneAlarm,     Name::ContentsUnlock,
            Name::ItemInfo,         Name::Help,
            Name::LobbyTradePopup,  Name::FirstPurchasePopup};
}

// One packet covers the whole series. Its star is the number of matches won, so two wins send 2,
// and the time and statistics are those of the series and not of the last match.
void UIPvP3vs3BattleResultBase::ReportSeries(const Ref<Msg_PvPBattleResultInfo>& result) {
    const auto packet = New<Network::Packet_GroupArenaBattleComplete>();
    packet->Request->star = result->PvP3vs3WinCount;
    packet->Request->playtime = ArenaSeries::GetPlayTime();
    packet->Request->token = result->PvPData3vs3->Token;
    packet->Request->custom = Json::Write(ArenaSeries::GetStatistics());
    // The copies in the lambda keep the result and the packet alive until the answer comes. An
    // absent rating change is passed on as absent and not turned into 0.
    Report(packet, {this, [=, this] {
                        Start(SetResult(result->Win, result->PvPData3vs3->Rating, packet->Response->inc_rating));
                    }});
}

Task UIPvP3vs3BattleResultBase::SetResult(bool win, int rating, std::optional<int> ratingChange) {
    co_await NextFrame();
    Window->SetActive(true);
    // The plus sign depends on the outcome, not on the number. With a rating of 1200, a win that
    // brings 15 ends in "1200 (+15)" and a defeat that costs 8 in "1200 (-8)". Without a change
    // from the server, no number stands in the brackets.
    Score->SetText(fmt::format("{} : {} ({}{})", TextManager::GetText("ui_score"), rating, win ? "+" : "",
                               ratingChange ? std::to_string(*ratingChange) : ""));
    co_await NextFrame();
    StatisticsButton->SetActive(true);
    BottomInfo->SetActive(true);
}

Ref<GameObject> UIPvP3vs3BattleResultSuccess::GetBanner() const {
    return WinText;
}

Ref<GameObject> UIPvP3vs3BattleResultFailure::GetBanner() const {
    return FailText;
}

void UIPvP3vs3BattleResultTeamInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_PvPBattle_GameResult_Info);
}

void UIPvP3vs3BattleResultTeamInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Stops at the end of the shorter list, so both marks exist for each match that is set.
    for (int match = 0; Wins.HasIndex(match) && Loses.HasIndex(match); ++match) {
        // Comparing with true turns an outcome that does not exist into false, so exactly one of
        // the two marks is lit.
        const bool won = ArenaSeries::GetOutcome(match) == true;
        Wins[match]->SetActive(won);
        Loses[match]->SetActive(!won);
    }
}

void UIPvP3vs3BattleTeamInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_PvPBattle_GameResult_Info);
}

void UIPvP3vs3BattleTeamInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_PvPBattle_GameResult_Info) return;
    _result = data.As<Msg_PvPBattleResultInfo>();
    UpdateInfo();
}

// User data and result may arrive in either order. Both lead to UpdateInfo, and the panel stays as
// it is until it has what it needs.
void UIPvP3vs3BattleTeamInfo::SetUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIPvP3vs3BattleTeamInfo::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIPvP3vs3BattleTeamInfo::UpdateInfo() {
    if (UIType == TeamType::Ally) UpdateAllyInfo();
    else UpdateEnemyInfo();
}

void UIPvP3vs3BattleTeamInfo::UpdateAllyInfo() {
    // The player's side needs both sources: the name comes from the user data, the teams and their
    // power from the result.
    if (!_userData || !_result || !_result->PvPData3vs3) return;
    UserName->SetText(_userData->UserName);
    TeamPowerValue->SetText(GameUtil::ToPowerText(_result->PvPData3vs3->AttackTeamPower()));
    ArenaViews::ShowTeams(TeamInfos, TeamPowers, ArenaTeams::OfPlayer(_result->PvPData3vs3));
}

// The opponent's side is filled from the result alone and does not wait for the player's data.
void UIPvP3vs3BattleTeamInfo::UpdateEnemyInfo() {
    const auto enemy = _result ? _result->PvPEnemyData : nullptr;
    if (!enemy) return;
    UserName->SetText(enemy->Name);
    TeamPowerValue->SetText(GameUtil::ToPowerText(enemy->Power()));
    ArenaViews::ShowTeams(TeamInfos, TeamPowers, ArenaTeams::OfEnemy(enemy, true));
}
