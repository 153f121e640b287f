/*
 * Keeps the timed record of one stage and its phases, and turns it into the maps of turns, times
 * and fallen fighters that are logged and stored at the end. The calls have to come in order:
 * stage start, then start and end of each phase, then stage end. A time above 0 marks a step as
 * done, so a repeated call is logged and changes nothing. EV_StageEnd leaves the finished maps in
 * s_DictStage and puts a new record in place of the old.
 */
#include "game/battle/flow/BattleStateMgr.h"

#include "engine/object/RunInstance.h"
#include "engine/types/Json.h"
#include "game/battle/flow/UIBattleTeamTurnController.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/TimeManager.h"
#include "game/player/characters/Data_Character.h"

namespace {

constexpr int Fallen = int(BattleCharacter::State::Die);
constexpr std::string_view KeyPrefix = "ID_";

String KeyOf(int id) {
    return fmt::format("{}{}", KeyPrefix, id);
}

Ref<BattleStateStageData> Record() {
    return BattleStateMgr::Instance()->data;
}

bool HasStarted() {
    return Record() && Record()->StageStartTime > 0;
}

Ref<BattleStatePhaseData> GetLastPhase() {
    return Record() && !Record()->listPhaseData.IsEmpty() ? Record()->listPhaseData.Last() : nullptr;
}

/// "[3,7,]", or "[0,]" for nobody: the server reads it with the last comma.
String ListFallen(const BattleStatePhaseData& phase) {
    std::string ids;
    // Lists those who fell in this phase: if 3 was standing and 7 already down at its start, and
    // both are down at its end, the result is "[3,]". A fighter missing from the start state
    // counts as down then, and is left out.
    for (const auto& [key, state] : phase.EndState)
        if (state == Fallen && key != KeyOf(0) && phase.StartState.Get(key, Fallen) != Fallen)
            ids += std::string(key).substr(KeyPrefix.size()) + ",";
    return "[" + (ids.empty() ? "0," : ids) + "]";
}

} // namespace

String BattleStateStageData::ToString() const {
    std::string phases;
    for (const auto& phase : listPhaseData)
        phases += fmt::format("PNum:{}/ST:{}/ET:{}/TNum:{}/PLen:{}/SS:{}/ES:{}", phase->PhaseNum, phase->PhaseStartTime,
                              phase->PhaseEndTime, phase->TurnNum, phase->PhasePlayTimeMS, D2S(phase->StartState),
                              D2S(phase->EndState));
    return fmt::format("ST:{}, ET:{}, PNum:{}, PLen:{}, Cnt:{}, List[{}]", StageStartTime, StageEndTime, CurPhaseNum,
                       StagePlayTimeMS, listPhaseData.Count(), phases);
}

String BattleStateStageData::D2S(const Map<String, int>& states) {
    std::string entries;
    for (const auto& [key, state] : states) entries += fmt::format("{}:{},", key, state);
    return "{" + entries + "}";
}

Ref<BattleStateMgr> BattleStateMgr::Instance() {
    return RunInstance<BattleStateMgr>();
}

void BattleStateMgr::ResetData(bool force) {
    const auto self = Instance();
    // Without force the finished result outlives the reset, so it can still be read when the
    // record is gone.
    if (force) self->s_DictStage = nullptr;
    self->data = New<BattleStateStageData>();
    self->pUIBattleTeamTurnController = nullptr;
    self->pBattleCharacterController_Stage = nullptr;
}

void BattleStateMgr::EV_StageStart() {
    if (HasStarted()) return log("EV_StageStart reenter");
    Instance()->s_DictStage = nullptr;
    Instance()->data = New<BattleStateStageData>();
    Record()->StageStartTime = TimeManager::GetRealTimeMS();
    log("EV_StageStart");
}

void BattleStateMgr::EV_PhaseStart(int phase) {
    if (!HasStarted() || phase < 1) return;
    // Phases count from 1 and are added in order: with two entries in the list, phase 2 is a
    // repeat and phase 3 is new.
    if (Record()->listPhaseData.Count() >= phase) return log("EV_PhaseStart reenter");

    const auto entry = New<BattleStatePhaseData>();
    entry->PhaseNum = Record()->CurPhaseNum = phase;
    entry->PhaseStartTime = TimeManager::GetRealTimeMS();
    CollectAllyState(entry->StartState);
    Record()->listPhaseData.Add(entry);
    log("EV_PhaseStart");
}

void BattleStateMgr::EV_PhaseEnd() {
    const auto phase = GetLastPhase();
    if (!HasStarted() || !phase) return;
    if (phase->PhaseEndTime > 0) return log("EV_PhaseEnd reenter");

    const auto turns = Instance()->pUIBattleTeamTurnController;
    phase->PhaseEndTime = TimeManager::GetRealTimeMS();
    // The controller's number is taken less one, and never below 1: 4 gives 3, 1 gives 1, and
    // without a controller it is 1.
    phase->TurnNum = turns ? std::max(turns->GetTurnNum() - 1, 1) : 1;
    phase->PhasePlayTimeMS = int(phase->PhaseEndTime - phase->PhaseStartTime);
    log("EV_PhaseEnd");
}

void BattleStateMgr::EV_PhaseAllyDead(int id) {
    // A death after the phase has ended is not entered, so it cannot alter the finished phase.
    if (const auto phase = GetLastPhase(); phase && phase->PhaseEndTime <= 0) phase->EndState.Set(KeyOf(id), Fallen);
}

void BattleStateMgr::EV_StageEnd(bool success) {
    if (!HasStarted()) return;
    if (Record()->StageEndTime > 0) return log("EV_StageEnd reenter");
    Record()->StageEndTime = TimeManager::GetRealTimeMS();
    log("EV_StageEnd");
    // The record is logged before this, because the call replaces it. That reset spares
    // s_DictStage, and the new result is stored after it.
    Instance()->s_DictStage = CalcStageResultComplete(true);
}

void BattleStateMgr::UpdatePlayTime(int playTime) {
    if (Record()) Record()->StagePlayTimeMS = playTime * 1000;
}

Map<String, Any> BattleStateMgr::CalcStageResultComplete(bool bClear) {
    Map<String, String> turns, times, fallen;
    for (const auto& phase : Record()->listPhaseData) {
        // The number comes from the entries already added, so the first phase becomes "phase1" and
        // the three maps share their keys.
        const String key = fmt::format("phase{}", turns.Count() + 1);
        turns.Add(key, std::to_string(phase->TurnNum));
        times.Add(key, std::to_string(phase->PhasePlayTimeMS));
        fallen.Add(key, ListFallen(*phase));
    }
    const Map<String, Any> result = {{"round_num", turns}, {"during_time", times}, {"card_failure", fallen}};
    Log::Info("[{}] OnStageComplete dictStage={}", TimeManager::GetTimeString(), Json::Write(result));
    if (bClear) ResetData(false);
    return result;
}

// The entries land in the caller's map. They use the same keys as EV_PhaseAllyDead, which lets
// ListFallen compare start and end.
void BattleStateMgr::CollectAllyState(const Map<String, int>& dict) {
    if (const auto fighters = Instance()->pBattleCharacterController_Stage)
        for (const auto& ally : fighters->GetAllyList()) dict.Set(KeyOf(ally->Data->ID()), int(ally->CurrentState));
}

void BattleStateMgr::CollectAllyStateEnd(const Map<String, int>& dict) {
    if (const auto fighters = Instance()->pBattleCharacterController_Stage)
        for (const auto& ally : fighters->GetAllyListEnd()) dict.Set(KeyOf(ally->id), int(ally->state));
}

void BattleStateMgr::log(const String& text) {
    // Needs a record to print; the callers above have checked for one or just created it.
    Log::Info("[{}] {} {}", TimeManager::GetTimeString(), text, Record()->ToString());
}
