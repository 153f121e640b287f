/*
 * Works out a control's tint, where being switched off goes before being disabled, and that before
 * being pressed.
 */
#include "engine/ui/Control.h"

Color Control::GetTint() const {
    if (!IsRunning()) return Color::White;
    if (!Interactable) return DisabledTint;
    return _pressed ? PressedTint : Color::White;
}

bool Control::Takes(PointerAction action, const PointerEvent&) const {
    return action == PointerAction::Press || action == PointerAction::Click;
}
