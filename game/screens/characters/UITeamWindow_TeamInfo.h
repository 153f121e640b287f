#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/player/PlayerTypes.h"

class Data_Character_Zovurari;

/// A character as the team screen holds it.
class UITeamWindow_CharacterInfo : public Object {
public:
    bool Leader = false;
    Ref<Data_Character_Zovurari> ZovurariData;
};

class UITeamWindow_SlotInfo : public Object {
public:
    int SlotIndex = -1;
    Ref<UITeamWindow_CharacterInfo> CharacterInfo; // none for an empty slot
};

/// The team on the board of the team screen, while it is edited.
class UITeamWindow_TeamInfo : public Object {
public:
    int TeamIndex = 0;
    String TeamName;
    List<Ref<UITeamWindow_SlotInfo>> SlotList;
    Type_AI AIType = Type_AI::Attack;
};
