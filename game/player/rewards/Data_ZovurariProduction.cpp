/*
 * Holds the state of one production slot. The constructor reads the unlock terms once from the
 * slot table, while Set replaces everything that changes during play, so it can be called again on
 * the same object. Time left and completion are both asked of the checker that Set builds from the
 * eta.
 */
#include "game/player/rewards/Data_ZovurariProduction.h"

#include "game/core/GameUtil.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

Data_ZovurariProduction::Data_ZovurariProduction(int slotIndex, int eta, int duration, bool locked, int faction)
    : SlotIndex(slotIndex) {
    // Slots count from 0 but table rows from 1, so slot 0 reads the row with index 1. Without a
    // row, both unlock values stay 0.
    if (const auto slot = Table_Manager::Instance()->GetData(&Table_Character_slot_value::index, slotIndex + 1)) {
        UnlockLevel = slot->free_account_level;
        UnlockCost = slot->dia;
    }
    Set(eta, duration, locked, faction);
}

void Data_ZovurariProduction::Set(int eta, int duration, bool locked, int faction) {
    IsLock = locked;
    FactionType = Type_Affiliation(faction);
    Duration = duration;
    IsEmpty = eta < 0;
    _remainTime = ReminingTimeChecker::FromEta(eta);
}

int Data_ZovurariProduction::LeftSecond() const {
    return _remainTime->RemainingTime();
}

bool Data_ZovurariProduction::IsDone() const {
    return _remainTime->Value() == 1;
}

String Data_ZovurariProduction::Name() const {
    return GameUtil::GetContentName(Type_ContentResources::Affiliation, static_cast<int>(FactionType));
}

String Data_ZovurariProduction::Icon_Name() const {
    return GameUtil::GetContentIconName(Type_ContentResources::Affiliation, static_cast<int>(FactionType));
}
