#pragma once

#include "game/screens/characters/CharacterView.h"

// The leader skill and the passive skill, which are not trained but opened by an awakening.

class Image;
class Label;

class UICharacterInfo_Skill_Leader : public CharacterView {
public:
    Ref<GameObject> Normal;
    Ref<GameObject> Lock;
    Ref<Label> SkillName;
    Ref<Label> SkillExplanation;
    Ref<Label> SkillLockNotice;

protected:
    void UpdateInfo() override;
};

class UICharacterInfo_Skill_Passive : public CharacterView {
public:
    Ref<GameObject> Normal;
    Ref<GameObject> Lock;
    Ref<Image> SkillIcon;

protected:
    void UpdateInfo() override;
};

// Each explains its skill, also a locked one, and then says which step opens it.

class UICharacterInfo_Skill_Button_LeaderSkill : public CharacterButton {
protected:
    void OnClickImpl() override;
};

class UICharacterInfo_Skill_Button_PassiveSkill : public CharacterButton {
protected:
    void OnClickImpl() override;
};
