/*
 * Decides whether a cut-in is skipped, from the player's setting and, under Once, from the IDs
 * already seen today. Those IDs live in the save data as JSON beside the day they belong to. Set
 * loads them; until then the default Off keeps the list from being touched.
 */
#include "game/battle/presentation/CelAniSkipManager.h"

#include "engine/object/RunInstance.h"
#include "engine/text/DateTime.h"
#include "engine/types/Json.h"
#include "game/core/SaveManager.h"

using Key = SaveManager::Key;

Ref<CelAniSkipManager> CelAniSkipManager::Instance() {
    return RunInstance<CelAniSkipManager>();
}

void CelAniSkipManager::Set(Value_Produce produce) {
    _produce = produce;
    CheckDay();
    LoadOnceCheck();
}

// On skips all and Off skips none; under Once a cut-in is skipped if its ID is listed. The day is
// checked here too, so a session that runs into a new day starts a fresh list.
bool CelAniSkipManager::IsSkip(int zovurariID) {
    if (_produce != Value_Produce::Once) return _produce == Value_Produce::On;
    CheckDay();
    return _onceInfo->IDs.Contains(zovurariID);
}

void CelAniSkipManager::CheckSkip(int zovurariID) {
    if (_produce != Value_Produce::Once || _onceInfo->IDs.Contains(zovurariID)) return;
    _onceInfo->IDs.Add(zovurariID);
    SaveOnceCheck();
}

void CelAniSkipManager::CheckDay() {
    const int today = DateTime::Now().GetDay();
    // With no day stored yet the default is today, so a first run resets nothing.
    if (SaveManager::GetInt(Key::CellSkipDay, today) != today) {
        ResetOnceCheck();
        _onceInfo = New<OnceInfo>();
    }
    SaveManager::SetInt(Key::CellSkipDay, today);
}

void CelAniSkipManager::LoadOnceCheck() {
    _onceInfo = New<OnceInfo>();
    const String stored = SaveManager::GetString(Key::CellSkip);
    try {
        if (!stored.IsEmpty()) Json::Fill(stored, _onceInfo);
    } catch (const FormatError&) {
        ResetOnceCheck(); // at worst a cut-in plays twice today
    }
}

void CelAniSkipManager::SaveOnceCheck() {
    SaveManager::SetString(Key::CellSkip, Json::Write(_onceInfo));
}

void CelAniSkipManager::ResetOnceCheck() {
    SaveManager::SetString(Key::CellSkip, "");
}
