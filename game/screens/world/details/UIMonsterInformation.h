#pragma once

#include "game/battle/screens/SkillChoice.h"
#include "game/ui/controls/UIButtonBase.h"

class Data_Character_Monster;
class Data_Skill;
class Image;
class Label;
class UICommonAbnormalStateButton;

/// One skill of a monster, as a card or as the icon of a passive one.
class UIMonsterInfomationSkill : public SkillChoice {
protected:
    void OnClickImpl() override;
};

/// The popup with a monster's numbers and skills. It is opened with `Call_MonsterInfomation_SetInfo`.
class UIMonsterInformation : public MessageListener {
public:
    Ref<Label> MonsterName;
    Ref<Label> MonsterLevel;
    Ref<Label> Hp;
    Ref<Label> AttackAbility;
    Ref<Label> DefenceAbility;
    Ref<Label> CriticalAbility;
    Ref<Image> MonsterImage;

    // Of the selected skill.
    Ref<Label> SkillType;
    Ref<Label> SkillName;
    Ref<Label> SkillInfo;

    List<Ref<UIMonsterInfomationSkill>> ActiveSkills;
    List<Ref<UIMonsterInfomationSkill>> PassiveSkills;
    Ref<UICommonAbnormalStateButton> Button_Condition;

    // A skill for which there is no slot is left out.
    void SetActiveSkill(const Ref<Data_Skill>& skill, int rank, int index);
    void SetPassiveSkill(const Ref<Data_Skill>& skill, int index);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowMonster(const Ref<Data_Character_Monster>& monster);
    void ShowSkills();
    void Select(const Ref<UIMonsterInfomationSkill>& slot);
    void Describe(const Ref<SkillChoice>& slot);

    Ref<Data_Character_Monster> _currentMonsterData;
};
