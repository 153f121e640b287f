/*
 * Steps through a stage's monster teams and tells the rest of the battle about each by message.
 * EnterNextPhase fetches the team and works out the boss and last-phase flags; AnnouncePhase then
 * sends the number and, going by the stored flag, the last-phase message, so it has to come
 * second.
 */
#include "game/battle/flow/BattlePhaseController.h"

#include "game/core/LogManager.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

int BattlePhaseController::GetPhase() const {
    return _phase;
}

Ref<Data_Stage> BattlePhaseController::GetStage() const {
    return _stageData;
}

bool BattlePhaseController::EnterNextPhase() {
    // The counter starts at 0 and rises before the lookup, so the first call fetches phase 1.
    _currentMonsterTeam = _stageData->GetPhaseMonsterTeam(++_phase);
    if (!_currentMonsterTeam || _currentMonsterTeam->MonsterCount() == 0) {
        LogManager::LogError(fmt::format("UpdateWave _phase:{}", _phase));
        return false;
    }
    _currentMonsterTeam->PlayReady();
    LogManager::Instance()->GameLog(LogManager::Tag::INFO, fmt::format("========================== 페이즈:{} / Boss:{}",
                                                                       _phase, _bossPhase ? "True" : "False"));
    _bossPhase = _currentMonsterTeam->HasBoss();
    _lastPhase = _stageData->IsLastPhase(_phase);

    // Phase 1 has nothing before it to close; entering phase 3 reports the end of 2.
    if (_phase > 1) SendMessage(Event_Battle_StagePhaseEnd, _phase - 1);
    SendMessage(Event_Battle_MonsterTeam, _currentMonsterTeam);
    if (!_bossPhase) return true;

    SendMessage(Event_Battle_EnterBossPhase, _phase);
    const Type_Boss boss = _currentMonsterTeam->BossInfo()->BossType;
    if (boss == Type_Boss::Main || boss == Type_Boss::Raid) SendMessage(Event_Battle_EnterMainBossPhase);
    return true;
}

void BattlePhaseController::AnnouncePhase() {
    SendMessage(Event_Battle_StagePhaseNumber, _phase);
    if (_lastPhase) SendMessage(Event_Battle_EnterLastPhase, _phase);
}
