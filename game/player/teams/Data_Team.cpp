/*
 * Keeps the slot ids and the name of a team, with neutral defaults for what subclasses override.
 * Looking up a character by id first finds its slot and then asks the virtual
 * GetCharacterDataByIndex, so overriding that one method serves both lookups.
 */
#include "game/player/teams/Data_Team.h"

#include "engine/text/Format.h"
#include "game/core/TextManager.h"

int Data_Team::Power() {
    return 0;
}

void Data_Team::PlayReady() {}

void Data_Team::PlayPvPReady() {}

void Data_Team::PlayPvP3vs3Ready() {}

Ref<Data_Character> Data_Team::GetCharacterDataByIndex(int slot) const {
    return nullptr;
}

Ref<Data_Character> Data_Team::GetCharacterDataByID(int id) const {
    // An id in no slot arrives there as -1, so an override must accept an index out of range.
    return GetCharacterDataByIndex(GetCharacterSlotIndexByID(id));
}

int Data_Team::GetCharacterSlotIndexByID(int id) const {
    return ZovurariIDs.IndexOf(id);
}

int Data_Team::GetCharacterIDByIndex(int index) const {
    return ZovurariIDs.HasIndex(index) ? ZovurariIDs[index] : 0;
}

String Data_Team::Name() const {
    // Index counts from 0: the unnamed team 0 shows the text "ui_common_1".
    return _name.IsEmpty() ? TextManager::GetText(Format("ui_common_{0}", Index + 1)) : _name;
}

void Data_Team::SetTeamName(const String& name) {
    _name = name;
}
