#pragma once

#include "engine/object/Ref.h"

class BattleCharacter;
class Data_Skill;

/// A skill as a card.
class Data_Card : public Object {
public:
    Data_Card(const Ref<BattleCharacter>& character, const Ref<Data_Skill>& skillData)
        : Character(character), SkillData(skillData) {}

    Ref<BattleCharacter> Character; // none outside a battle
    Ref<Data_Skill> SkillData;
    int Rank = 1;
};
