#pragma once

#include "engine/scene/Template.h"
#include "game/screens/collection/view/CollectionView.h"

class Data_Skill;
class Image;
class Label;
class ScrollView;
class Sprite;
class UICommonAbnormalStateButton;
class UISkillCard;

/// The profile tab.
class UICollection_CharacterInfo_TapWindow01 : public CollectionView {
public:
    enum class ProfileType {
        Age,
        Birthday,
        Height,
        Advantages,
        Disadvantages,
        Favorite,
        Hate,
        BloodType,
        Constellation,
        Weight
    };

    Ref<Image> AffiliationIcon;
    List<Ref<Sprite>> AffiliationImages;
    Ref<Label> Name;
    Ref<Label> Story;
    List<Ref<Label>> ProfileTexts; // by `ProfileType`
    Ref<ScrollView> StoryScroll;

protected:
    void OnCharacter() override;
};

/// One skill of the skill tab, at one rank of its card.
class UICollection_CharacterInfo_SkillListItem : public UIButtonBase {
public:
    static constexpr float SelectionY = 15;

    Ref<Transform> Window;
    Ref<GameObject> Selection;
    Ref<UISkillCard> ActiveSkill;
    Ref<GameObject> PassiveSkill;
    Ref<GameObject> LeaderSkill;
    Ref<Image> PassiveIcon;

    Ref<Data_Skill> SkillData() const;
    int Rank() const; // 0 for a skill without ranks

    void Set(const Ref<Data_Skill>& skill, int rank);
    void SetSelection(bool on);

protected:
    void OnClickImpl() override;

private:
    Ref<Data_Skill> _skillData;
    int _rank = 0;
};

/// The skill tab. It shows every skill at its last level, whatever the player has trained.
class UICollection_CharacterInfo_TapWindow02 : public CollectionView {
public:
    Ref<Label> SkillName;
    Ref<Label> SkillInfo;
    Ref<GameObject> SkillItemContent;
    Template SkillListItemObject;
    Ref<ScrollView> SkillScroll;
    Ref<UICommonAbnormalStateButton> Button_Condition;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnCharacter() override;

private:
    void CreateItem(const Ref<Data_Skill>& skill, int rank);
    void ShowSkill(const Ref<UICollection_CharacterInfo_SkillListItem>& item);
    void AskForDescription(const Ref<Data_Skill>& skill, int rank);

    List<Ref<UICollection_CharacterInfo_SkillListItem>> _skillItems;
};
