/*
 * Runs the display of an arena battle: two team bars, the clock and the marks for matches won. The
 * ready message gives each bar its team and name, and the encounter reveals it and lets it fill.
 * From then on the bar reads its team's health at intervals, while the clock and the marks change
 * only when a message comes.
 */
#include "game/battle/arena/screens/ArenaBars.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"

using enum MessageID;

void UIPvPBattleTeamHpBar::AwakeImpl() {
    MessageListener::AwakeImpl();
    // The full width has to be read before the bar is set to 0, because each later width is a
    // share of it.
    _barWidth = HpBar->GetWidth();
    HpBar->SetWidth(0);
    Window->SetActive(false);
}

void UIPvPBattleTeamHpBar::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Event_Battle_Encounter});
}

void UIPvPBattleTeamHpBar::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto ready = data.As<Msg_BattlePvPReady>()) {
        if (Ally) _targetTeam = ready->GetAllyTeam();
        else _targetTeam = ready->GetEnemyTeam();
        UserName->SetText(Ally ? ready->AllyUserName : ready->EnemyUserName);
        ArenaViews::ShowPortrait(LeaderIamge, ArenaTeams::GetLeaderKey(_targetTeam));
    }
    if (msgID != Event_Battle_Encounter) return;
    Window->SetActive(true);
    Tween::Float(0, _barWidth, BarFillDuration, {this, [this](float width) { HpBar->SetWidth(width); }});
    // Until the encounter OnFrame does nothing, so health is not polled while the bar is hidden.
    _updateCheck = true;
}

void UIPvPBattleTeamHpBar::OnFrame() {
    if (!_updateCheck) return;
    // Counts on the game clock, and starts again from 0 after each update, dropping what exceeded
    // the interval.
    _updateDelayCheck += Time::GetDelta(Clock::Game);
    if (_updateDelayCheck <= UpdateInterval) return;
    _updateDelayCheck = 0;
    UpdateHpBar();
}

void UIPvPBattleTeamHpBar::UpdateHpBar() {
    const int maxHp = _targetTeam ? _targetTeam->MaxHp() : 0;
    // The casts matter: 300 of 1200 health on a bar 200 wide gives 0.25 * 200 = 50, where whole
    // numbers would give 0. Without a team, or with a maximum of 0, the bar is empty and nothing
    // is divided.
    HpBar->SetWidth(maxHp > 0 ? float(_targetTeam->CurrentHp()) / float(maxHp) * _barWidth : 0);
}

void UIPvPBattleTeamHpInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    VS->SetActive(false);
    Time->SetText("");
}

void UIPvPBattleTeamHpInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_Encounter, Event_PvPBattle_UpdatePlayTime});
}

void UIPvPBattleTeamHpInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A message without a number counts as 0 seconds and shows 00:00, while 125 seconds show
    // 02:05.
    const int seconds = data.As<int>().value_or(0);
    VS->SetActive(true);
    Time->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
}

void UIPvP3vs3BattleWinInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_PvPBattle_Ready);
}

void UIPvP3vs3BattleWinInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto ready = data.As<Msg_BattlePvPReady>();
    // The marks belong to a series, so a battle outside the group arena hides them.
    Window->SetActive(ready && ready->PvP3vs3);
    for (int match = 0; AllyWins.HasIndex(match) && EnemyWins.HasIndex(match); ++match) {
        // A match without an outcome equals neither true nor false, so it lights no mark on either
        // side. The result screen differs here and marks it as lost.
        AllyWins[match]->SetActive(ArenaSeries::GetOutcome(match) == true);
        EnemyWins[match]->SetActive(ArenaSeries::GetOutcome(match) == false);
    }
}
