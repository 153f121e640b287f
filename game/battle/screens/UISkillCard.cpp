#include "game/battle/screens/UISkillCard.h"

#include "engine/scene/GameObject.h"
#include "game/battle/cards/Data_Card.h"
#include "game/content/ResourceLoad.h"
#include "game/player/skills/Data_Skill.h"
#include "game/ui/widgets/Pictures.h"

void UISkillCard::Set(const Ref<Data_Card>& cardData, bool onlyCardBack) {
    CardData = cardData;
    const Ref<Data_Skill> skill = cardData->SkillData;
    ShowSprite(CardImage, ResourceLoad::GetSkillImage(skill->Image_Card()));
    Front->SetActive(!onlyCardBack);
    Back->SetActive(onlyCardBack);
    if (onlyCardBack) SetEnable(true);
    SetFrame(skill->Type, cardData->Rank, skill->GetSkillTypeIconName(cardData->Rank));
}

void UISkillCard::SetFrame(Type_Skill skillType, int rank, const String& skillTypeIcon) {
    const bool isActive = skillType == Type_Skill::Active;
    for (int index = 0; index < ActiveSkillFrameList.Count(); ++index)
        ActiveSkillFrameList[index]->SetActive(isActive && index == rank - 1);
    AwakenSkillFrame->SetActive(skillType == Type_Skill::Awaken);
    ShowSprite(CardMark, isActive ? ResourceLoad::GetIcon(skillTypeIcon) : nullptr);
}

void UISkillCard::SetEnable(bool enable) {
    SetButtonEnable(enable);
    if (!_onlyViewer) Disable->SetActive(!enable);
}

void UISkillCard::SetButtonEnable(bool enable) {
    _buttonEnable = enable;
}

void UISkillCard::SetOnlyViewer(bool viewer) {
    _onlyViewer = viewer;
}
