/*
 * Declares the skill lists of the detail view: a base that creates items and shows the chosen
 * skill, and one list each for heroes and monsters. The base handles messages and selection, while
 * the derived lists decide in Fill which skills appear and supply the template for the items.
 */
#pragma once

#include "engine/scene/Template.h"
#include "game/battle/screens/SkillChoice.h"
#include "game/battle/screens/detail/UIBattleDetailInfo.h"
#include "game/core/GameTypes.h"

class Data_Skill;
class Msg_BattleGetSkillValue;
class ScrollView;
class UICommonAbnormalStateButton;

/// One skill in the detail view, or one rank of its card.
class UIBattleDetailInfo_SkillListItem : public SkillChoice {
protected:
    void OnClickImpl() override;
};

// Both item types add nothing to their base, and the lists hold them by the base type.
class UIBattleDetailInfo_ZovurariSkillListItem : public UIBattleDetailInfo_SkillListItem {};
class UIBattleDetailInfo_MonsterSkillListItem : public UIBattleDetailInfo_SkillListItem {};

/// A fighter's skills, and the explanation of the chosen one.
class UIBattleDetailInfo_SkillList : public UIBattleDetailInfo_Panel {
public:
    Ref<GameObject> SkillTypeBorder;
    Ref<Label> SkillType;
    Ref<Label> SkillName;
    Ref<Label> SkillInfo;
    Ref<UICommonAbnormalStateButton> Button_Condition;
    Ref<GameObject> Content;

    void CreateItem(const Ref<Data_Skill>& skillData, int rank);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    // CreateItem instantiates whatever this returns. The base returns an empty template, so a list
    // that creates items has to override it.
    virtual Template GetItemTemplate() const;
    // Called only for a request that has explanation info and its callback set. An override may
    // add to the request but must still send it, since the label has just been emptied.
    virtual void AskForValues(const Ref<Msg_BattleGetSkillValue>& request);

    /// For each skill of the kind; for an ordinary skill one for each rank.
    void CreateItems(const Ref<BattleCharacter>& character, Type_Skill type, int rank = 0);
    void SelectFirst();

    // In order of creation, which decides what SelectFirst picks.
    List<Ref<UIBattleDetailInfo_SkillListItem>> _skillItems;

private:
    void Select(const Ref<UIBattleDetailInfo_SkillListItem>& item);
};

class UIBattleDetailInfo_ZovurariSkillList : public UIBattleDetailInfo_SkillList {
public:
    Template ZovurariSkillListItem;

protected:
    void Fill(const Ref<BattleCharacter>& character) override;
    Template GetItemTemplate() const override;
    void AskForValues(const Ref<Msg_BattleGetSkillValue>& request) override;

private:
    // Set by Fill before the first selection; AskForValues uses it without a check.
    Ref<BattleCharacter> _selectedCharacter;
};

class UIBattleDetailInfo_MonsterSkillList : public UIBattleDetailInfo_SkillList {
public:
    Template MonsterSkillListItem;
    Ref<::ScrollView> ScrollView;
    int ScrollEnableCount = 12; // fewer items fit

protected:
    void Fill(const Ref<BattleCharacter>& character) override;
    Template GetItemTemplate() const override;
};
