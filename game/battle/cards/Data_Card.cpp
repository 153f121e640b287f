/*
 * Ties a skill to its owner, rank and target. The questions about the skill are passed to its data
 * with the current rank, so a change of Rank shows in the next answer.
 */
#include "game/battle/cards/Data_Card.h"

#include "game/player/skills/Data_Skill.h"

Data_Card::Data_Card(const Ref<BattleCharacter>& character, const Ref<Data_Skill>& skillData)
    : Character(character), SkillData(skillData) {}

// Owner and skill data are the same objects as the source's, and the rank is taken as it stands
// now.
Data_Card::Data_Card(const Ref<Data_Card>& card)
    : Character(card->Character), SkillData(card->SkillData), Rank(card->Rank),
      LockSkillAttributionList(card->LockSkillAttributionList.Copy()) {}

Type_SkillAttribution Data_Card::SkillAttribution() const {
    return SkillData->GetSkillAttribution(Rank);
}

Type_SkillCondition Data_Card::SkillCondition() const {
    return SkillData->GetSkillCondition(Rank);
}

Type_AIMacro_SkillCondition Data_Card::AISkillCondition() const {
    return SkillData->GetAISkillCondition(Rank);
}

bool Data_Card::NeedTarget() const {
    return SkillData->CheckNeedTarget(Rank);
}

bool Data_Card::IsUseRemainingCard() const {
    return SkillData->IsUseRemainingCard(Rank);
}
