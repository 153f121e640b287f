/*
 * Runs the turns of an arena battle and decides its outcome. The first controller answers each
 * ready message with the matching end message; the end of a team turn comes back to it and leads,
 * perhaps by way of added damage, to the next deal. The second walks the teams in and starts the
 * opening, or settles the battle at once if a side is empty. They share no fields and work through
 * messages, and `_pvpFinish` keeps the first from dealing once a side has fallen.
 */
#include "game/battle/arena/BattlePvPController.h"

#include "engine/anim/Tween.h"
#include "game/battle/BattleTypes.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"

using enum MessageID;

namespace {

constexpr float DealDelay = 1; // game seconds
constexpr int Endless = -1;    // turns

bool AddsDamage(int turn) {
    // Negative before the damage sets in. That has to be tested on its own, because -2 % 2 is 0 in
    // C++ too. With a first turn of 10 and an interval of 2, turns 10, 12 and 14 add damage, while
    // 8 and 11 do not.
    const int turnsOver = turn - int(GameDefine::InGame_PvP_BuffTurn);
    return turnsOver >= 0 && turnsOver % int(GameDefine::InGame_PvP_BuffOverlapInterval) == 0;
}

} // namespace

void BattlePvPController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Event_Battle_BeginTeamTurn, Event_Battle_EndTurnReady,
                 Event_Battle_EndTeamTurnReady, Event_Battle_EndTeamTurn, Event_PvPBattle_EndBuffDirection});
    AddListener({Event_Battle_AllZovurariDead, Event_Battle_BeginFinishAction, Call_PvP3vs3_BattleSkip});
}

void BattlePvPController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_PvPBattle_Ready: Start(AnnouncePhase()); return;
    case Event_Battle_BeginTeamTurn: ++_turn; return;
    case Event_Battle_EndTurnReady: return SendMessage(Event_Battle_EndTurn, data);
    // This class listens to the message it sends here, which is how OnEndTeamTurn gets called.
    case Event_Battle_EndTeamTurnReady: return SendMessage(Event_Battle_EndTeamTurn, data);
    case Event_Battle_EndTeamTurn: return OnEndTeamTurn(data.As<int>().value_or(0));
    // The damage is applied before the next deal is scheduled, so a side it fells can still stop
    // that deal.
    case Event_PvPBattle_EndBuffDirection: AddDamageOverTime(); return DealAgain();
    case Event_Battle_AllZovurariDead:
    case Event_Battle_BeginFinishAction: _pvpFinish = true; return;
    // A skipped match counts as lost.
    case Call_PvP3vs3_BattleSkip: return SendMessage(Event_Battle_GameResult_Failure);
    default: return;
    }
}

Task BattlePvPController::AnnouncePhase() {
    co_await NextFrame(); // the teams get their members first
    if (!_pvpFinish) SendMessage(Event_PvPBattle_PhaseNumber);
}

void BattlePvPController::OnEndTeamTurn(int groupID) {
    if (_pvpFinish) return;
    _trunEndedGroupID = groupID;
    // When damage is due, the deal waits for Event_PvPBattle_EndBuffDirection. If nothing answered
    // the call with it, the battle would stand still here.
    if (AddsDamage(_turn)) SendMessage(Call_PvPBattle_BuffDirection);
    else DealAgain();
}

/// Each has a name of its own, so that they add up.
void BattlePvPController::AddDamageOverTime() {
    const String name = fmt::format("pvpdot{}", _turn);
    for (const auto& fighter : CharacterController->GetAllCharacterList()) {
        // The list may hold empty places and the fallen, who get no further condition.
        if (!fighter || fighter->IsDead || fighter->CurrentHp() <= 0) continue;
        SendMessage(Call_PvPBattle_BuffApply,
                    New<Msg_BattleCharacterCondition_Dot>(name, Type_Condition::pvp_dot, fighter, fighter,
                                                          GameDefine::InGame_PvP_BuffValue, true, Endless, ""));
    }
}

void BattlePvPController::DealAgain() {
    SendMessage(Event_Battle_UpdateTurn);
    // Counted in game time, so the delay follows the game's clock rather than the real one.
    After(this, DealDelay, Clock::Game, [this] {
        // The conditions may have felled a side meanwhile.
        if (!_pvpFinish) SendMessage(Event_Battle_BeginCardIssue, _trunEndedGroupID);
    });
}

void BattlePvPDirectionController::AddMessageListener() {
    BattleDirectionBase::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Event_Battle_CreatedAlly, Event_Battle_CreatedEnemy, Event_Battle_AllEnemyDead});
}

void BattlePvPDirectionController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleDirectionBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_PvPBattle_Ready:
        Walk(EnemyTeam, 0).WithDelay(GameDefine::InGame_PvP_StartDelay);
        // Both walks start after the same delay, but only this one reports its end, so that
        // OnArrival runs once.
        Walk(AllyTeam, 0)
            .WithDelay(GameDefine::InGame_PvP_StartDelay)
            .OnComplete(this, &BattlePvPDirectionController::OnArrival);
        return;
    case Event_Battle_CreatedAlly: _hasAlly = true; return;
    case Event_Battle_CreatedEnemy: _hasEnemy = true; return;
    case Event_Battle_AllEnemyDead: return Decide(true);
    default: return;
    }
}

void BattlePvPDirectionController::OnArrival() {
    // The battle may have been decided during the walk, and then no opening follows.
    if (_playState != PlayState::Play) return;
    if (_hasAlly && _hasEnemy) return SendMessage(Call_PvPBattle_FirstUIDirection);

    // An empty side would be waited for in vain.
    Decide(_hasAlly);
    CheckResult();
}

void BattlePvPDirectionController::CheckResult() {
    // Indexed by the number of the play state, so the order must match that of PlayState.
    constexpr const char* States[] = {"Play", "Success", "Failure", "End"};
    const auto flag = [](bool value) { return value ? "True" : "False"; };
    LogManager::Log(
        fmt::format("CheckResult:{}/{}/{}", States[int(_playState)], flag(_finishActionBegin), flag(_finishActionEnd)));
    BattleDirectionBase::CheckResult();
}

void BattlePvPDirectionController::AnnounceResult(bool win) {
    LogManager::Log(win ? "PvP:Event_Battle_GameResult_Success" : "PvP:Event_Battle_GameResult_Failure");
    BattleDirectionBase::AnnounceResult(win);
}
