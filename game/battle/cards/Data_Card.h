#pragma once

#include "engine/object/List.h"
#include "game/core/GameTypes.h"
#include "game/player/PlayerTypes.h"

class BattleCharacter;
class Data_Skill;

/// A skill as a card. Cards are told apart by identity.
class Data_Card : public Object {
public:
    Data_Card(const Ref<BattleCharacter>& character, const Ref<Data_Skill>& skillData);

    /// A copy has no target, and a list of locks of its own.
    explicit Data_Card(const Ref<Data_Card>& card);

    Ref<BattleCharacter> Character; // none outside a battle
    Ref<Data_Skill> SkillData;
    int Rank = 1;
    Ref<BattleCharacter> TargetCharacter;

    /// The values of `Type_SkillAttribution` that are blocked, once for each condition that blocks one.
    List<int> LockSkillAttributionList;

    // What the skill is and does at this rank.
    Type_SkillAttribution SkillAttribution() const;
    Type_SkillCondition SkillCondition() const;
    Type_AIMacro_SkillCondition AISkillCondition() const;
    bool NeedTarget() const;
    bool IsUseRemainingCard() const;
};
