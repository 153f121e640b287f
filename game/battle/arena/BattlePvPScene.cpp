/*
 * Carries an arena battle from its ready message to the result screen. A single battle shows its
 * result at once. A group match is first noted in ArenaSeries, then its statistics are requested,
 * and their arrival either opens the versus screen for the next match or ends the series. The next
 * match is loaded as a new scene with the same ready message, so what must last is kept in
 * ArenaSeries and in that message, not in this object.
 */
#include "game/battle/arena/BattlePvPScene.h"

#include "game/battle/Type_Battle.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/core/GameDefine.h"
#include "game/core/GameTypes.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using State = UIStateInfoManager;
using Side = Msg_BattleStaistics::TeamInfo;

Ref<Side> IdleSide(const String& name, const String& guildName, const Ref<Data_Team_Characters>& team) {
    const auto side = New<Side>();
    side->Name = name;
    side->GuildName = guildName;
    side->Power = team->Power();
    for (const auto& character : team->Zovuraris()) {
        const auto member = New<Side::MemberInfo>();
        member->Info = New<Side::MemberInfo::IDInfo>();
        // An empty place is still recorded, with ID and grade 0, so that the members keep their
        // positions.
        member->Info->ID = character ? character->ID() : 0;
        member->Info->Grade = character ? int(character->Grade()) : 0;
        side->Members.Add(member);
    }
    return side;
}

} // namespace

void BattlePvPScene::OnDestroyImpl() {
    // Moving on to the next match leaves the hold in force, so it is released when this scene
    // goes.
    _betweenMatches->Hold(false);
}

void BattlePvPScene::AddMessageListener() {
    BattleSceneBase::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Event_Battle_Encounter, Event_Battle_Click_Exit, Event_PvPBattle_LoadingReady,
                 Response_BattleStaistics_Info});
}

void BattlePvPScene::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleSceneBase::OnMessage(msgID, sender, data);
    // True from the end of a group match until EndSeries sets `_result3vs3`. Outside that span,
    // statistics and the versus screen's ready message are ignored, so neither can record a match
    // twice after the series is over or load a battle too early.
    const bool isBetweenMatches = _result && _pvpReadyMsg && _pvpReadyMsg->PvP3vs3 && !_result3vs3;
    switch (msgID) {
    case Call_PvPBattle_Ready: return Begin(data.As<Msg_BattlePvPReady>());
    case Event_Battle_Encounter:
        // An encounter that comes after the result must not start the clock again.
        if (!_result) StartClock();
        return;
    // Leaving counts as a defeat. In a series the flag also keeps OnMatchRecorded from going on to
    // the next match.
    case Event_Battle_Click_Exit: _forceEnd = true; return SendMessage(Event_Battle_GameResult_Failure);
    case Response_BattleStaistics_Info:
        if (isBetweenMatches) OnMatchRecorded(data.As<Msg_BattleStaistics>());
        return;
    case Event_PvPBattle_LoadingReady:
        if (isBetweenMatches) ArenaEntry::LoadBattle(_pvpReadyMsg);
        return;
    default: return;
    }
}

void BattlePvPScene::Begin(const Ref<Msg_BattlePvPReady>& ready) {
    if (!ready) return;
    _pvpReadyMsg = ready;
    State::SetInfo(State::Key::Battle_Type, ready->PvP3vs3 ? Type_Battle::PvP3vs3 : Type_Battle::PvP);
    State::SetInfo(State::Key::StageType, ready->PvP3vs3 ? Type_Stage::Arena3vs3 : Type_Stage::Arena);

    // Left over from a quick game, it would let the back key close this battle's result and nothing would follow.
    State::Remove(State::Key::PvP_Quick);
}

void BattlePvPScene::OnPlayTime(int seconds) {
    SendMessage(Event_PvPBattle_UpdatePlayTime, seconds);
}

void BattlePvPScene::OnOutcome(bool win) {
    if (!_pvpReadyMsg->PvP3vs3)
        return ShowResultScreen(win ? WindowUIName::PvPBattle_Result_Success : WindowUIName::PvPBattle_Result_Failure,
                                Event_PvPBattle_GameResult_Info, CreateResult(win));

    _betweenMatches->Hold(true);
    SendMessageImmediate(Event_PvPBattle_EndInfo, CreateResult(win));
    // Has to precede the request, because OnMatchRecorded reads the match number that this moves
    // on.
    ArenaSeries::EndMatch(win, _playTime);
    SendMessage(Request_BattleStaistics_Info);
}

void BattlePvPScene::OnMatchRecorded(const Ref<Msg_BattleStaistics>& statistics) {
    ArenaSeries::GetStatistics().Add(statistics);
    // The number has already moved on: after the third match it is 3 and the series ends, after
    // the second it is 2 and the versus screen shows the last teams. All matches are fought, even
    // when two wins have settled the series.
    if (_forceEnd || ArenaSeries::GetMatch() >= GameDefine::PvP3vs3_TeamCount) EndSeries();
    else ArenaEntry::ShowVersus(_pvpReadyMsg->UserData, _pvpReadyMsg->PvP3vs3EnemyData, true);
}

void BattlePvPScene::EndSeries() {
    // Set first, so that later answers no longer count as coming between matches.
    _result3vs3 = true;
    _betweenMatches->Hold(false); // the result screen has a pause of its own
    // This is the stored list, so the records added below are kept in the screen state as well. If
    // the player leaves during the second match there are two records, and one for match index 2
    // is added.
    const auto records = ArenaSeries::GetStatistics();
    while (records.Count() < GameDefine::PvP3vs3_TeamCount) records.Add(CreateEmptyStatistics(records.Count()));

    const int wins = ArenaSeries::CountWins();
    // More than half must be won. With three matches 3 / 2 is 1, so two wins are enough and one is
    // not.
    const auto result = CreateResult(wins > GameDefine::PvP3vs3_TeamCount / 2);
    result->PvP3vs3WinCount = wins;
    ShowResultScreen(result->Win ? WindowUIName::PvP3vs3BattleResult_Success
                                 : WindowUIName::PvP3vs3BattleResult_Failure,
                     Event_PvPBattle_GameResult_Info, result);
}

Ref<Msg_PvPBattleResultInfo> BattlePvPScene::CreateResult(bool win) const {
    const auto result = New<Msg_PvPBattleResultInfo>();
    result->EnemyUserID = _pvpReadyMsg->EnemyUserID;
    result->PvPData = _pvpReadyMsg->PvPData;
    result->PlaySecond = _playTime;
    result->Win = win;
    result->PvP3vs3 = _pvpReadyMsg->PvP3vs3;
    result->PvPData3vs3 = _pvpReadyMsg->PvP3vs3Data;
    result->PvPEnemyData = _pvpReadyMsg->PvP3vs3EnemyData;
    return result;
}

// Stands in for a match that was not fought: names, guilds, power and members are filled in, and
// nothing else is set. The match number picks the teams of both sides, so it must be below the
// number of teams.
Ref<Msg_BattleStaistics> BattlePvPScene::CreateEmptyStatistics(int match) const {
    const Msg_BattlePvPReady& ready = *_pvpReadyMsg;
    const auto record = New<Msg_BattleStaistics>();
    record->AllyTeam = IdleSide(ready.AllyUserName, ready.UserData->GuildName, ready.PvP3vs3AllyTeams[match]);
    record->EnermyTeam =
        IdleSide(ready.EnemyUserName, ready.PvP3vs3EnemyData->GuildName, ready.PvP3vs3EnemyTeams[match]);
    return record;
}
