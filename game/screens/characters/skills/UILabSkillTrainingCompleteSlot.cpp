/*
 * Fills one entry in a list of trained skills and opens the skill's gain dialog on a click.
 */
#include "game/screens/characters/skills/UILabSkillTrainingCompleteSlot.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/bus/MessageManager.h"
#include "game/player/skills/Data_Skill_Zovurari.h"
#include "game/screens/characters/skills/SkillsTab.h"

void UILabSkillTrainingCompleteSlot::OnCreate() {
    Button->Clicked.Add(this, &UILabSkillTrainingCompleteSlot::OnClick);
}

void UILabSkillTrainingCompleteSlot::Set(const Ref<Data_Skill_Zovurari>& skill) {
    // Kept for OnClick, which passes it on to ShowGain, so Set has to come before the first click.
    _skillData = skill;
    Name->SetText(skill->Name());
    // The skill already has its new level, so the former one is one less: a skill now at 5 shows
    // Lv4 and Lv5.
    BeforeLevel->SetText(Format("Lv{0}", skill->Level - 1));
    AfterLevel->SetText(Format("Lv{0}", skill->Level));
    Icon->Sprite = ResourceLoad::GetSkillImage(skill->Image_IconName());
}

void UILabSkillTrainingCompleteSlot::OnClick() {
    MessageManager::SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
    UICharacterInfo_Skill::ShowGain(_skillData);
}
