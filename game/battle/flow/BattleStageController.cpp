/*
 * Moves a stage battle from the ready message through its phases, driven by messages and a few
 * flags. A phase starts in StartPhase; when the monsters are dead, Battle_NextPhase leads through
 * ChangePhase and a delay back to UpdateWave. In a story battle the opening story and a screen
 * cover come before the first phase, so the story's table row must arrive ahead of the ready
 * message. Two barriers hold back the end of a fighter's turn and of a side's turn until the
 * checks that have reported a start have reported their end.
 */
#include "game/battle/flow/BattleStageController.h"

#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/player/Data_User.h"
#include "game/screens/story/scenes/UIStoryViewer.h"
#include "game/tables/StoryTables.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

/// How long the screen stays covered between the opening story and the battle.
constexpr float CoverSeconds = 1;

} // namespace

void BattleBarrier::Arm() {
    _count = 0;
    _open = false;
}

void BattleBarrier::AddStart() {
    if (!_open) ++_count;
}

// With two starts, the first end takes the count from 2 to 1 and returns false, the second takes
// it to 0 and returns true. Ends after that return false, so the caller sends its closing message
// once.
bool BattleBarrier::AddEnd() {
    if (_open) return false;
    _open = --_count == 0;
    return _open;
}

void BattleStageController::PlayStory(const String& fileName) {
    UIStoryViewer::PlayOver(fileName, Timing::AtOnce);
}

Ref<Data_User> BattleStageController::GetUser() const {
    return _userData;
}

void BattleStageController::AddMessageListener() {
    BattlePhaseController::AddMessageListener();
    AddListener({Event_Info_UserData, Call_StoryBattle_LoadingStart, Call_Battle_Stage_Ready});
    AddListener({Event_Story_ScenarioEnd, Event_Battle_ScreenIn_End, Event_Battle_ScreenOut_End});
    AddListener(
        {Event_Battle_AllZovurariDead, Event_Battle_AllMonsterDead, Event_Battle_EndTeamAction, Battle_NextPhase});
    AddListener({Event_Battle_BeginTeamTurn, Event_Battle_EndTeamTurn, Event_Battle_UpdateTurn});
    AddListener({Event_Battle_EndTurnReady, Event_Battle_EndTurnCheckMacroStart, Event_Battle_EndTurnCheckMacroEnd});
    AddListener({Event_Battle_EndTeamTurnReady, Event_Battle_EndTeamTurnCheckMacroStart,
                 Event_Battle_EndTeamTurnCheckMacroEnd});
}

void BattleStageController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattlePhaseController::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Info_UserData: _userData = data.As<Data_User>(); return;
    case Call_StoryBattle_LoadingStart: _storyTableData = data.As<Table_Story_low>(); return;
    case Call_Battle_Stage_Ready: return Begin(data);
    case Event_Story_ScenarioEnd:
    case Event_Battle_ScreenIn_End:
    case Event_Battle_ScreenOut_End: return OnStoryMessage(msgID);
    case Event_Battle_AllZovurariDead: return StopPlaying();
    case Event_Battle_AllMonsterDead: return OnAllMonstersDead();
    case Event_Battle_EndTeamAction:
        _turnReady = true;
        // The team that felled the last monsters has now finished. OnAllMonstersDead left the step
        // to this point; in the last phase there is no next one to ask for.
        if (!_monsterAllDead || _lastPhase) return;
        LogManager::Log("Event_Battle_EndTeamAction Battle_NextPhase");
        return SendMessage(Battle_NextPhase);
    case Battle_NextPhase: return ChangePhase();
    default: return OnTurnMessage(msgID, data);
    }
}

void BattleStageController::Begin(const Any& ready) {
    const auto record = ready.As<Msg_BattleStageReady>();
    if (!record) return;
    _stageData = record->StageData;
    if (_storyTableData) return PlayStory(_storyTableData->story_file_name);
    // Without a story the first phase starts at once, and a later ScreenOut_End must not start it
    // a second time.
    _firstStory = false;
    UpdateWave();
}

// The opening story runs ScenarioEnd, ScreenIn, a wait under cover, ScreenOut, and then the first
// phase. _firstStory is cleared only at that last step, so a scenario that ends later is taken for
// the closing story and leaves the battle.
void BattleStageController::OnStoryMessage(MessageID msgID) {
    if (msgID == Event_Battle_ScreenIn_End) return SendMessageDelay(Call_Battle_ScreenOut, nullptr, CoverSeconds);
    if (msgID == Event_Battle_ScreenOut_End) {
        if (std::exchange(_firstStory, false)) UpdateWave();
    } else if (_firstStory) {
        SendMessageImmediate(Call_Battle_ScreenIn, true);
    } else {
        SendMessage(Event_Battle_Click_Exit);
    }
}

void BattleStageController::UpdateWave() {
    if (GetGameObject()->IsActiveInTree()) Start(StartPhase());
}

Task BattleStageController::StartPhase() {
    co_await NextFrame(); // until everybody has had the ready message
    // Cleared only here, so that further Battle_NextPhase messages during the delay and the
    // frame's wait are dropped by ChangePhase.
    _nextPhaseCheck = false;
    if (!_stageData || !EnterNextPhase()) {
        // There is nothing to fight, and so nothing to win or to lose.
        SendMessageDelay(Event_Battle_Click_Exit, nullptr, GameDefine::InGame_PhaseEnded_Delay);
        co_return;
    }
    AnnouncePhase();
    BattleStateMgr::EV_PhaseStart(_phase);
    co_await Seconds(EndDelay);
}

void BattleStageController::OnTurnMessage(MessageID msgID, const Any& data) {
    switch (msgID) {
    case Event_Battle_BeginTeamTurn:
        _turnReady = false;
        _fighting = true;
        _currentTurnGroupID = data.As<int>().value_or(0);
        return;
    case Event_Battle_UpdateTurn: _turnReady = true; return;

    case Event_Battle_EndTurnReady: _endTrunCharacter = data.As<BattleCharacter>(); return _endTurn->Arm();
    case Event_Battle_EndTurnCheckMacroStart: return _endTurn->AddStart();
    case Event_Battle_EndTurnCheckMacroEnd:
        if (_endTurn->AddEnd()) SendMessage(Event_Battle_EndTurn, _endTrunCharacter);
        return;

    case Event_Battle_EndTeamTurn:
        SendMessageImmediate(Event_Battle_UpdateTurn);
        // Ready goes ahead of CheckBegin because it arms the barrier: a start counted before Arm
        // would be wiped back to 0.
        SendMessage(Event_Battle_EndTeamTurnReady, data);
        return SendMessage(Event_Battle_EndTeamTurnCheckBegin);
    case Event_Battle_EndTeamTurnReady: _endTeamGrouopID = data.As<int>().value_or(0); return _endTeamTurn->Arm();
    case Event_Battle_EndTeamTurnCheckMacroStart: return _endTeamTurn->AddStart();
    case Event_Battle_EndTeamTurnCheckMacroEnd:
        if (_endTeamTurn->AddEnd()) DealLater();
        return;
    default: return;
    }
}

// The group is copied into the callback, since _endTeamGrouopID may belong to another side by the
// time the delay is over.
void BattleStageController::DealLater() {
    // When a poison fells the last monster, this deal would come during the walk to the next wave, and its hand's
    // report would start that wave's first turn too early.
    After(this, GameDefine::InGame_CardIssueDelay, Clock::Game, [this, group = _endTeamGrouopID] {
        if (_fighting) SendMessageImmediate(Event_Battle_BeginCardIssue, group);
    });
}

void BattleStageController::OnAllMonstersDead() {
    _monsterAllDead = true;
    const bool wasFighting = std::exchange(_fighting, false);
    // If a team is still acting, its Event_Battle_EndTeamAction will find _monsterAllDead set and
    // ask for the next phase. Between turns, or before the first one, no such message is due, so
    // the lines below send one themselves.
    if (!_turnReady && wasFighting) return; // the team that is acting finishes first
    if (_lastPhase) return SendMessage(Event_Battle_EndTeamAction, _currentTurnGroupID);
    LogManager::Log("Event_Battle_AllMonsterDead Battle_NextPhase");
    SendMessage(Battle_NextPhase);
}

void BattleStageController::ChangePhase() {
    // Both the death of the monsters and the end of the team's action can ask for the next phase;
    // the first request wins and the wave is entered once.
    if (std::exchange(_nextPhaseCheck, true)) return;
    _monsterAllDead = false;
    if (_lastPhase || _playFinish) return;
    _nextPhaseCall = After(this, GameDefine::InGame_PhaseEnded_Delay, Clock::Game, &BattleStageController::UpdateWave);
}

// The next phase may be waiting in the delayed call or already running as a task, so both are
// stopped. _playFinish then turns away a Battle_NextPhase that is still to come.
void BattleStageController::StopPlaying() {
    if (std::exchange(_playFinish, true)) return;
    _fighting = false;
    _nextPhaseCall.Stop();
    StopAllTasks();
}
