#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/dialogs/PopupDialogBase.h"

class Image;
class Label;
class UICommonAbnormalStateButton;
class UISkillCard;

/// What a skill does at one rank of its card. All parts but the button may be none.
class PopupDialog_SkillDetailView_SkillSlot : public PopupDialogBase {
public:
    Ref<GameObject> NextIcon; // between the two texts
    Ref<Label> LeftSkillInfo;
    Ref<Label> RightSkillInfo;
    Ref<Image> PassiveIcon;
    Ref<Image> CardMark;
    Ref<UICommonAbnormalStateButton> Button_Condition;

    /// Compares the skill's level with the one before, with `levelUpInfo` with the next, and with `onlyMaxLevelInfo`
    /// with none. The texts of a card come later, from the service that works out their values.
    void Set(const Ref<Data_Skill>& skillData, int rank, bool levelUpInfo, bool onlyMaxLevelInfo);

private:
    void ShowCardSkill(const Ref<Data_Skill>& skill, int rank, bool levelUpInfo, bool onlyMaxLevelInfo);
    void AskForText(const Ref<Label>& label, const Ref<Data_Skill>& skill, int rank, int level);
};

/// Explains a skill.
class PopupDialog_SkillDetailView : public PopupDialogBase {
public:
    Ref<Label> Title;
    Ref<Label> SkillName;
    Ref<Label> SkillLevel;
    Ref<UISkillCard> SkillCard; // may be none
    Ref<Button> OkButton;
    // A group of slots for each kind of skill. The first has one for each rank.
    Ref<GameObject> ActiveSkill;
    Ref<GameObject> AwakenSkill;
    Ref<GameObject> PassiveSkill;
    Ref<GameObject> LeaderSkill;

    /// The button keeps the template's text.
    void Show(const String& title, const String& yesText, const Ref<Data_Skill>& skillData, bool levelUpInfo,
              bool onlyMaxLevelInfo, const PopupResult& callBack);

protected:
    void AwakeImpl() override;

private:
    Ref<GameObject> GroupOf(Type_Skill type) const;
    void ShowCard(const Ref<Data_Skill>& skill);
};
