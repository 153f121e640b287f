/*
 * Lists a fighter's conditions of one kind and explains the one that is tapped. Fill creates an
 * item for each condition that passes its filter, and a tap sends that condition as a message.
 * Each list listens for this message, so a tap in one list also reaches the other, and both then
 * show the same name and text. Explain puts the current numbers into the text at the moment of the
 * tap.
 */
#include "game/battle/screens/detail/ConditionLists.h"

#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/screens/bars/UIBattleConditionIcon.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"

namespace {

/// None for the kinds whose explanations name no strength.
std::optional<int> ShownValue(const Ref<CharacterCondition_Base>& condition) {
    // The first type that fits decides: a mix gives its Value and a shield its ShieldHp, and only
    // the rest go to the general lookup.
    if (const auto mix = condition.As<CharacterCondition_Mix>()) return mix->Value();
    if (const auto shield = condition.As<CharacterCondition_Shield>()) return shield->ShieldHp;
    return CharacterCondition_Mix::ShownValueOf(condition);
}

} // namespace

void UIBattleDetailInfo_ConditionListItem::Set(const Ref<CharacterCondition_Base>& condition) {
    Condition = condition;
    Icon->Sprite = TurnGage->Sprite = ResourceLoad::GetIcon(condition->ConditionIconName);
    const auto lasting = condition.As<CharacterCondition_Duration>();
    // A condition without a duration has no turns to count, so its turn label is hidden.
    Turn->GetGameObject()->SetActive(bool(lasting));
    if (lasting) UIBattleConditionIcon::ShowTurns(lasting, Turn, TurnGage);
}

void UIBattleDetailInfo_ConditionListItem::SetSelection(bool selection) {
    Selection->SetActive(selection);
}

void UIBattleDetailInfo_ConditionListItem::OnClickImpl() {
    if (Condition) SendMessage(MessageID::Event_BattleDetail_OnClick_Condition, Condition);
}

void UIBattleDetailInfo_ConditionList::AddMessageListener() {
    UIBattleDetailInfo_Panel::AddMessageListener();
    AddListener(MessageID::Event_BattleDetail_OnClick_Condition);
}

void UIBattleDetailInfo_ConditionList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleDetailInfo_Panel::OnMessage(msgID, sender, data);
    const auto tapped = data.As<CharacterCondition_Base>();
    if (!tapped) return;
    ConditionName->SetText(TextManager::GetText(tapped->ConditionUINameKey));
    ConditionInfo->SetText(Explain(tapped));
    // In a list that does not hold the tapped condition no item matches, so its old selection is
    // cleared.
    for (const auto& item : _conditionItems) item->SetSelection(item->Condition == tapped);
}

void UIBattleDetailInfo_ConditionList::Fill(const Ref<BattleCharacter>& character) {
    for (const Ref<CharacterCondition_Base>& condition : character->GetConditions()) {
        // Conditions of the other kind, switch types and sub conditions get no item.
        if (condition->ConditionKind() != Buff || condition->IsSwitchType() || condition->IsSubCondition) continue;
        _conditionItems.Add(Instantiate<UIBattleDetailInfo_ConditionListItem>(ConditionItemObj, Content));
        _conditionItems.Last()->Set(condition);
    }
}

String UIBattleDetailInfo_ConditionList::Explain(const Ref<CharacterCondition_Base>& condition) {
    String text = condition->ConditionUIInfo;
    const auto lasting = condition.As<CharacterCondition_Duration>();
    // For example, "@8@ for @9@ turns" with value 20 and 3 turns left becomes "20 for 3 turns".
    // The turn mark is left as it is for the PvPDot group, and the value mark when there is no
    // value.
    if (lasting && condition->ConditionGroup != Type_ConditionGroup::PvPDot)
        text = Strings::Replace(text, StringKey_Turn, std::to_string(lasting->CurrentTurn));
    if (const std::optional<int> value = ShownValue(condition))
        text = Strings::Replace(text, StringKey_Value, std::to_string(*value));
    return text;
}
