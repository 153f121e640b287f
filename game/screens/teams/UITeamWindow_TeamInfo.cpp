/*
 * Keeps the team on the board as a row of slots. Slot and character refer to each other: the slot
 * holds the character, and the character holds the slot's index. Put and Swap change both sides
 * together, so edits should go through them. Leader, IDs and power are worked out from the slots
 * at each call, so no stored total can go stale.
 */
#include "game/screens/teams/UITeamWindow_TeamInfo.h"

#include "game/core/GameDefine.h"
#include "game/player/characters/Data_Character_Zovurari.h"

UITeamWindow_TeamInfo::UITeamWindow_TeamInfo() {
    for (int index = 0; index < GameDefine::Zovurari_MaxCharacterCountPerTeam; ++index) {
        SlotList.Add(New<UITeamWindow_SlotInfo>());
        SlotList.Last()->SlotIndex = index;
    }
}

List<Ref<UITeamWindow_CharacterInfo>> UITeamWindow_TeamInfo::GetMembers() const {
    List<Ref<UITeamWindow_CharacterInfo>> members;
    for (const auto& slot : SlotList)
        if (slot->CharacterInfo) members.Add(slot->CharacterInfo);
    return members;
}

Ref<UITeamWindow_CharacterInfo> UITeamWindow_TeamInfo::GetLeader() const {
    return GetMembers().Find([](const auto& member) { return member->Leader; });
}

int UITeamWindow_TeamInfo::LeaderID() const {
    const auto leader = GetLeader();
    return leader ? leader->ZovurariData->ID() : 0;
}

List<int> UITeamWindow_TeamInfo::CharacterIDs() const {
    List<int> ids;
    // Keeps the position of each slot: members 7 and 9 in slots 0 and 2 give 7, 0, 9, 0.
    for (const auto& slot : SlotList) ids.Add(slot->CharacterInfo ? slot->CharacterInfo->ZovurariData->ID() : 0);
    return ids;
}

int UITeamWindow_TeamInfo::Power() const {
    int power = 0;
    for (const auto& member : GetMembers()) power += member->ZovurariData->Power;
    return power;
}

void UITeamWindow_TeamInfo::Put(int slotIndex, const Ref<UITeamWindow_CharacterInfo>& character) {
    // The leaving character is reset before the new index is written, so putting back the same one
    // still ends with the right index. Other slots are not searched, so a character standing
    // elsewhere has to leave that slot first.
    if (const auto leaving = std::exchange(SlotList[slotIndex]->CharacterInfo, character)) {
        leaving->SlotIndex = -1;
        leaving->Leader = false;
    }
    if (character) character->SlotIndex = slotIndex;
}

void UITeamWindow_TeamInfo::Swap(int slotIndex, int otherIndex) {
    std::swap(SlotList[slotIndex]->CharacterInfo, SlotList[otherIndex]->CharacterInfo);
    // Renumbers from the slots, which also covers a swap with an empty one.
    for (const auto& slot : SlotList)
        if (slot->CharacterInfo) slot->CharacterInfo->SlotIndex = slot->SlotIndex;
}

void UITeamWindow_TeamInfo::EnsureLeader() {
    if (const auto members = GetMembers(); !members.IsEmpty() && !GetLeader()) members.First()->Leader = true;
}
