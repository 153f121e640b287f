#pragma once

#include "game/screens/characters/CharacterView.h"

class Image;
class Label;

class UICharacterInfo_Stat_Slot : public MessageListener {
public:
    Type_Attribution Stat = Type_Attribution::None;
    Ref<Label> StatValue;

    void Set(const Ref<Data_Character_Zovurari>& zovurariData);
};

/// The first page: all of a character's figures.
class UICharacterInfo_Stat : public CharacterView {
public:
    Ref<Label> Name;
    Ref<Label> Level;
    Ref<Label> Power;
    Ref<Label> AttackAbility;
    Ref<Label> DefenceAbility;
    Ref<Label> CriticalAbility;
    Ref<Label> Explanation; // the template's own text
    Ref<Image> AffiliationIcon;
    /// Unless given, those that are switched on below.
    List<Ref<UICharacterInfo_Stat_Slot>> Stats;

protected:
    void UpdateInfo() override;
};
