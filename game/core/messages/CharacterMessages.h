#pragma once

// The payloads of the screens that show, train, grind and place characters.

#include "engine/object/Any.h"

class Data_Affiliation_Rune;
class Data_Character;
class Data_Character_Zovurari;
class Data_Equipment;
class UITeamWindow_SlotInfo;

/// The characters that an answer has brought or changed.
class Msg_ZovurariInfos : public Object {
public:
    class Info : public Object {
    public:
        bool New = false;
        Ref<Data_Character_Zovurari> ZovurariData;
    };

    List<Ref<Info>> ZovurariInfos;
    List<int> NewZovuraris;
};

class Msg_CharacterInfoEquipmentSelectionItem : public Object {
public:
    int ItemID = 0;
    int Count = 0; // how many are selected after the click
    float Rate = 0;
};

/// What the animation of an enhancement is to show.
class Msg_EnhanceDirection : public Object {
public:
    enum class Type { Equipment, Enchant, AffiliationRune };

    Type EnhanceType = Type::Equipment;
    Ref<Data_Equipment> Equipment;
    Ref<Data_Affiliation_Rune> AffiliationRune;
    bool Succeed = true;
};

class Msg_LabGrinderSelectedCharacter : public Object {
public:
    Ref<Data_Character_Zovurari> ZovurariData;
    int SelectedCount = 0;
};

class Msg_LabGrinderZovurariNumber : public Object {
public:
    Ref<Data_Character_Zovurari> ZovurariData;
    int Count = 0;
};

class Msg_TeamEditor_CharacterSlot : public Object {
public:
    int SlotIndex = 0;
    Ref<UITeamWindow_SlotInfo> CharacterInfo;
};

class Msg_Team_ChangePlacement : public Object {
public:
    bool Leader = false;
    int Slot = 0;
    Ref<Data_Character> CharacterData;
};

class Msg_User_ChangedTeamName : public Object {
public:
    int TeamIndex = 0;
    String TeamName;
};
