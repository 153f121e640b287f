#pragma once

#include "engine/scene/Template.h"
#include "game/battle/screens/detail/UIBattleDetailInfo.h"
#include "game/core/GameTypes.h"

class CharacterCondition_Base;
class Image;

class UIBattleDetailInfo_ConditionListItem : public UIButtonBase {
public:
    Ref<GameObject> Selection;
    Ref<Image> Icon;
    Ref<Image> TurnGage; // darkens the icon as the condition runs out
    Ref<Label> Turn;
    Ref<CharacterCondition_Base> Condition;

    void Set(const Ref<CharacterCondition_Base>& condition);
    void SetSelection(bool selection);

protected:
    void OnClickImpl() override;
};

/// A fighter's buffs, or its debuffs. A tap on one in either list explains it.
class UIBattleDetailInfo_ConditionList : public UIBattleDetailInfo_Panel {
public:
    // Their places in a condition's explanation.
    static constexpr char StringKey_Value[] = "@8@";
    static constexpr char StringKey_Turn[] = "@9@";

    Type_ConditionKind Buff = Type_ConditionKind::Buff; // the kind that it lists
    Template ConditionItemObj;
    Ref<GameObject> Content;
    Ref<Label> ConditionName;
    Ref<Label> ConditionInfo;

    /// With its numbers as they are now.
    static String Explain(const Ref<CharacterCondition_Base>& condition);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void Fill(const Ref<BattleCharacter>& character) override;

private:
    List<Ref<UIBattleDetailInfo_ConditionListItem>> _conditionItems;
};
