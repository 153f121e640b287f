/*
 * Tweens the object up on a press and back on release, with _grown remembering whether there is
 * anything to undo.
 */
#include "game/ui/controls/UIButtonScale.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Button.h"

namespace {

constexpr float PressedScale = 1.1f;
constexpr float ScaleSeconds = 0.1f;

} // namespace

void UIButtonScale::OnCreate() {
    _originScale = GetTransform()->GetLocalScale();
    _button = GetComponent<Button>();
}

bool UIButtonScale::Takes(PointerAction action, const PointerEvent&) const {
    return action == PointerAction::Press;
}

void UIButtonScale::OnPointerDown(const PointerEvent&) {
    // Without a button on the object, every press grows it.
    _grown = !_button || _button->Interactable;
    // Measured from the scale at creation, not the current one, so quick taps do not add up: 1
    // goes to 1.1, not on to 1.21.
    if (_grown) ScaleTo(_originScale * PressedScale);
}

void UIButtonScale::OnPointerUp(const PointerEvent&) {
    // Also when the button has been greyed out under the finger.
    if (std::exchange(_grown, false)) ScaleTo(_originScale);
}

void UIButtonScale::ScaleTo(Vector3 scale) {
    // Growing and shrinking drive the same scale, so the earlier tween has to end first.
    Tween::StopAllOf(GetTransform());
    Tween::Scale(GetTransform(), scale, ScaleSeconds).WithClock(Clock::Real);
}
