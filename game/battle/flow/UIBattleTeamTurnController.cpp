/*
 * Runs the alternation of turns as a small state machine driven by messages. A phase opens the
 * gate, readiness reports start turns through CheckTurn, an end-of-turn message permits the next
 * one, and the end of the phase closes the gate and restores the defaults.
 */
#include "game/battle/flow/UIBattleTeamTurnController.h"

#include "engine/math/Numbers.h"
#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"

using enum MessageID;

int UIBattleTeamTurnController::GetTurnNum() const {
    return _turnNumber;
}

void UIBattleTeamTurnController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_CreatedMonster, Event_Battle_CreatedEnemy});
    AddListener({Event_Battle_StagePhaseNumber, Event_Battle_StagePhaseEnd, Event_Battle_AllMonsterDead,
                 Event_Battle_AllZovurariDead});
    AddListener({Event_Battle_EndTeamTurn, Evnet_Battle_TurnDecision, Call_Battle_NextTurnCheck,
                 Call_Battle_TeamActiveGageUpDown});
}

void UIBattleTeamTurnController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedAlly:
    case Event_Battle_CreatedMonster:
    case Event_Battle_CreatedEnemy:
        // Monsters and arena enemies share one group id. It is needed by the first turn, which
        // announces the side by this id.
        if (const auto fighter = data.As<BattleCharacter>())
            (msgID == Event_Battle_CreatedAlly ? _allyGroupID : _enemyGroupID) = fighter->GroupID;
        return;
    case Event_Battle_StagePhaseNumber: return BeginPhase();
    case Event_Battle_StagePhaseEnd:
    case Event_Battle_AllMonsterDead:
    case Event_Battle_AllZovurariDead: return EndPhase();
    // Only frees the way; the next turn starts with the next readiness report.
    case Event_Battle_EndTeamTurn: _turnPlay = false; return;
    case Evnet_Battle_TurnDecision: _allyTurn = data.As<bool>().value_or(true); return;
    case Call_Battle_NextTurnCheck: return OnReady();
    case Call_Battle_TeamActiveGageUpDown:
        // A new request replaces the last one for that side. Fractions round up: with a maximum of
        // 100, a rate of 0.255 would give 26.
        if (const auto change = data.As<Msg_BattleTeamActiveGageUpDown>())
            (change->GroupID == _allyGroupID ? _allyGageChange : _enemyGageChange) =
                CeilToInt(change->Rate * GameDefine::InGame_Turn_BaseMaxTurnGage);
        return;
    default: return;
    }
}

// Leaves `_allyTurn` alone, so a decision on who begins may arrive before the phase does.
void UIBattleTeamTurnController::BeginPhase() {
    _phaseFinish = _firstMonsterCardIssueCehck = false;
    _turnNumber = 1;
    BattleStateMgr::Instance()->pUIBattleTeamTurnController = this;
}

// Until the next BeginPhase, `_phaseFinish` makes OnReady ignore reports. Several end messages in
// a row do no harm, as they set the same values.
void UIBattleTeamTurnController::EndPhase() {
    _phaseFinish = _allyTurn = true;
    _turnPlay = false;
    _allyGageChange = _enemyGageChange = 0;
}

void UIBattleTeamTurnController::OnReady() {
    // The exchange returns the old flag: the first report gets false and only sets it, the second
    // gets true and starts turn 1, and later ones go straight to CheckTurn.
    if (!_phaseFinish && std::exchange(_firstMonsterCardIssueCehck, true)) CheckTurn();
}

void UIBattleTeamTurnController::CheckTurn() {
    if (std::exchange(_turnPlay, true)) return;
    LogManager::Instance()->GameLog(LogManager::Tag::TURN,
                                    fmt::format("{} 턴시작 {:-<50}", _allyTurn ? "아군" : "적군", ""));
    SendMessage(Event_Battle_BeginTeamTurn, _allyTurn ? _allyGroupID : _enemyGroupID);
    SendMessage(Event_Battle_BeginTeamTurnNumber, _turnNumber++);
    // Flipped last, because the log and the message above still need the side whose turn is
    // starting.
    _allyTurn = !_allyTurn;
}
