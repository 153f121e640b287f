/*
 * Shows one condition's icon, turns left and gauge. Set binds the condition and draws it; after
 * that the icon redraws itself when a message carries that same condition. The drawing is static,
 * so other views can use it with their own label and gauge.
 */
#include "game/battle/screens/bars/UIBattleConditionIcon.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/content/ResourceLoad.h"

using enum MessageID;

namespace {

constexpr float HighlightSeconds = 3;

} // namespace

void UIBattleConditionIcon::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_ConditionTurnEnd, Event_Battle_ConditionActivation, Call_Tutorial_FrontConditonIcons});
}

void UIBattleConditionIcon::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Answered before the condition is compared, so every listening icon is highlighted.
    if (msgID == Call_Tutorial_FrontConditonIcons) return Highlight();
    if (!_condition || data.As<CharacterCondition_Duration>() != _condition) return;
    // Activation redraws only immunity conditions; the rest wait for the end of a turn.
    if (msgID == Event_Battle_ConditionTurnEnd || data.As<CharacterCondition_Immun>()) UpdateInfo();
}

Ref<CharacterCondition_Duration> UIBattleConditionIcon::Condition() const {
    return _condition;
}

void UIBattleConditionIcon::Set(const Ref<CharacterCondition_Duration>& condition) {
    _condition = condition;
    Icon->Sprite = ResourceLoad::GetIcon(condition->ConditionIconName);
    UpdateInfo();
}

void UIBattleConditionIcon::UpdateInfo() {
    ShowTurns(_condition, Turn, TurnGage);
}

// With 1 of 4 turns left the gauge is 1 - 1/4 = 0.75. Uncounted conditions show no number and an
// empty gauge, and a Turn of 0 skips the division.
void UIBattleConditionIcon::ShowTurns(const Ref<CharacterCondition_Duration>& condition, const Ref<Label>& turn,
                                      const Ref<Image>& gage) {
    const bool counted = condition->ConditionType != Type_Condition::pvp_dot;
    turn->SetText(counted ? std::to_string(condition->CurrentTurn) : "");
    gage->FillAmount = counted && condition->Turn > 0 ? 1 - float(condition->CurrentTurn) / float(condition->Turn) : 0;
}

void UIBattleConditionIcon::Highlight() {
    SendMessage(Call_Tutorial_SetFrontLayer, GetTransform());
    if (!TutorialFx) return;
    TutorialFx->SetActive(true);
    TutorialFx->DestroyAfter(HighlightSeconds);
}
