/*
 * Shows one skill as either a card or a sign, and raises it when it is selected. Set decides by
 * the skill's type and must run before HasCard, which reads the stored skill.
 */
#include "game/battle/screens/SkillChoice.h"

#include "game/battle/screens/UISkillCard.h"
#include "game/content/ResourceLoad.h"
#include "game/player/skills/Data_Skill.h"
#include "game/ui/widgets/Pictures.h"

Ref<Data_Skill> SkillChoice::SkillData() const {
    return _skillData;
}

int SkillChoice::Rank() const {
    return _rank;
}

bool SkillChoice::HasCard() const {
    return _skillData->Type == Type_Skill::Active || _skillData->Type == Type_Skill::Awaken;
}

void SkillChoice::Set(const Ref<Data_Skill>& skillData, int rank) {
    _skillData = skillData;
    _rank = rank;
    SetSelection(false);
    ActiveSkill->GetGameObject()->SetActive(HasCard());
    PassiveSkill->SetActive(skillData->Type == Type_Skill::Passive);
    if (LeaderSkill) LeaderSkill->SetActive(skillData->Type == Type_Skill::Leader);
    if (PassiveSkill->IsActive()) ShowSprite(PassiveIcon, ResourceLoad::GetSkillImage(skillData->Image_IconName()));
    if (!HasCard()) return;
    ActiveSkill->Set(skillData->Type, skillData->Image_Card(), skillData->GetSkillTypeIconName(rank), rank);
    // As a viewer the card ignores the pointer. UISkillCard covers itself when it wakes, so
    // SetDisableOff takes that cover off here.
    ActiveSkill->SetOnlyViewer(true);
    ActiveSkill->SetDisableOff();
}

void SkillChoice::SetSelection(bool selection) {
    Selection->SetActive(selection);
    Window->SetLocalPosition({0, selection ? SelectionY : 0, 0});
}
