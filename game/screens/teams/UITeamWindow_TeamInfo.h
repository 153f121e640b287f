#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/player/PlayerTypes.h"

class Data_Character_Zovurari;

/// A character as the team screen holds it. The window, the list and the board share these records.
class UITeamWindow_CharacterInfo : public Object {
public:
    // In the group arena: the other team of the same side that has it, from 1, and whether it is that one's last
    // member.
    int PvP3vs3Number = 0;
    bool PvP3vs3Disable = false;

    int SlotIndex = -1; // -1 while it is not on the board
    bool Leader = false;
    Ref<Data_Character_Zovurari> ZovurariData;
    bool Lock = false;
    bool IsEnable = true; // paging through the characters skips the others
};

class UITeamWindow_SlotInfo : public Object {
public:
    int SlotIndex = -1;
    Ref<UITeamWindow_CharacterInfo> CharacterInfo; // none for an empty slot
};

/// The team on the board of the team screen. An edit changes it; another team is another object.
class UITeamWindow_TeamInfo : public Object {
public:
    int TeamIndex = 0;
    String TeamName;
    List<Ref<UITeamWindow_SlotInfo>> SlotList;
    Type_AI AIType = Type_AI::Attack;

    /// With four empty slots.
    UITeamWindow_TeamInfo();

    /// In the order of the slots, without the empty ones.
    List<Ref<UITeamWindow_CharacterInfo>> GetMembers() const;
    Ref<UITeamWindow_CharacterInfo> GetLeader() const;

    // 0 for no leader, and for an empty slot.
    int LeaderID() const;
    List<int> CharacterIDs() const;
    int Power() const;

    /// Whoever stood in that slot leaves the team. None leaves it empty.
    void Put(int slotIndex, const Ref<UITeamWindow_CharacterInfo>& character);

    /// Both keep their leader's flag.
    void Swap(int slotIndex, int otherIndex);

    /// Without a leader, the first member becomes one.
    void EnsureLeader();
};
