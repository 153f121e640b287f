/*
 * Shows the leader and passive skills as open or locked, and lets their buttons explain them in
 * either state. A skill is open when the character has it and its ability is enabled. What differs
 * between the two is kept in the constants Leader and Passive, which the buttons use for the whole
 * explanation.
 */
#include "game/screens/characters/skills/AwakenedSkills.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/screens/characters/skills/SkillsTab.h"
#include "game/ui/widgets/Pictures.h"

namespace {

constexpr float LockToastDelay = 0.5f; // lets the dialog open first

struct AwakenedSkill {
    // A pointer to a member, so that the same Explain reads either skill from whichever character
    // it is given.
    Ref<Data_Skill> Data_Character_Zovurari::* skill;
    Type_OpenAbility_Awake ability;
    const char* lockKey;

    // The text behind lockKey is a pattern, into which the awakening that enables the ability is
    // filled.
    String LockNotice() const {
        return Format(TextManager::GetText(lockKey), GameUtil::GetAwakeFromEnableAbility(ability));
    }

    void Explain(MessageListener& button, const Ref<Data_Character_Zovurari>& character) const {
        if (!character || !((*character).*skill)) return;
        UICharacterInfo_Skill::ShowDetails((*character).*skill);
        // The toast goes out through the button, as this struct cannot send messages itself.
        if (!character->IsEnableAbility(ability))
            button.SendMessageDelay(MessageID::Call_Popup_ShowToast, LockNotice(), LockToastDelay);
    }
};

constexpr AwakenedSkill Leader = {&Data_Character_Zovurari::LeaderSkill, Type_OpenAbility_Awake::LeaderSkill,
                                  "ui_awken_limit_leaderskill"};
constexpr AwakenedSkill Passive = {&Data_Character_Zovurari::PassiveSkill, Type_OpenAbility_Awake::PassiveSkill,
                                   "ui_awken_limit_passiveskill"};

} // namespace

void UICharacterInfo_Skill_Leader::UpdateInfo() {
    const Ref<Data_Skill> skill = _currentZovurari->LeaderSkill;
    const bool open = skill && _currentZovurari->IsEnableAbility(Leader.ability);
    Normal->SetActive(open);
    Lock->SetActive(!open);
    // A character without the skill lands here too, so the lines below can use the skill without a
    // null check.
    if (!open) return SkillLockNotice->SetText(Leader.LockNotice());
    SkillName->SetText(skill->Name());
    SkillExplanation->SetText(skill->Explication());
}

void UICharacterInfo_Skill_Passive::UpdateInfo() {
    const Ref<Data_Skill> skill = _currentZovurari->PassiveSkill;
    const bool open = skill && _currentZovurari->IsEnableAbility(Passive.ability);
    Normal->SetActive(open);
    Lock->SetActive(!open);
    if (open) ShowSprite(SkillIcon, ResourceLoad::GetSkillImage(skill->Image_IconName()));
}

void UICharacterInfo_Skill_Button_LeaderSkill::OnClickImpl() {
    Leader.Explain(*this, _currentZovurari);
}

void UICharacterInfo_Skill_Button_PassiveSkill::OnClickImpl() {
    Passive.Explain(*this, _currentZovurari);
}
