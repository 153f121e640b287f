/*
 * Passes the options in to the engine's dropdown and the chosen index out to the subscribers.
 */
#include "game/ui/controls/UIDropdown.h"

#include "engine/ui/Dropdown.h"

void UIDropdown::SetOption(const List<String>& textList) {
    GetComponent<Dropdown>()->SetOptions(textList);
}

void UIDropdown::OnValueChanged(int index) {
    OnValueChangedEvent(index);
}
