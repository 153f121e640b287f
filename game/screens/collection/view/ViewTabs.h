#pragma once

#include "engine/scene/Template.h"
#include "game/battle/screens/SkillChoice.h"
#include "game/screens/collection/view/CollectionView.h"

class Data_Skill;
class Image;
class Label;
class ScrollView;
class Sprite;
class UICommonAbnormalStateButton;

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
class UICollection_CharacterInfo_SkillListItem : public SkillChoice {
protected:
    void OnClickImpl() override;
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
