/*
 * Switches a toggle and, in an enabled group, switches the others off before it reports its own
 * change.
 */
#include "engine/ui/Toggle.h"

void Toggle::SetOn(bool on) {
    if (on == _on) return;
    _on = on;
    ShowState();
    if (on) SwitchOthersOff();
    if (on == _on) Report(Changed, on); // unless a handler of another toggle has undone it
}

void Toggle::OnPointerClick(const PointerEvent&) {
    const Ref<ToggleGroup> group = FindGroup();
    // Where the group must keep one on, a click on that one sets it on again, which does nothing.
    if (IsUsable()) SetOn(!_on || (group && !group->AllowsNone));
}

void Toggle::OnCreate() {
    ShowState();
}

Ref<ToggleGroup> Toggle::FindGroup() const {
    const Ref<ToggleGroup> group = GetComponentInParent<ToggleGroup>();
    return group && group->IsEnabled() ? group : nullptr;
}

void Toggle::SwitchOthersOff() {
    const Ref<ToggleGroup> group = FindGroup();
    if (!group) return;
    // A handler of one that goes off may switch this one off, and the rest then stay as they are.
    for (const Ref<Toggle>& other : group->GetComponentsInChildren<Toggle>(Search::IncludeInactive))
        if (_on && other != this && other->FindGroup() == group) other->SetOn(false);
}

void Toggle::ShowState() {
    if (Mark) Mark->SetActive(_on);
}
