#pragma once

#include "engine/object/Callback.h"
#include "engine/scene/Component.h"

/// Fills the dropdown of its object, and hands on what is chosen there.
class UIDropdown : public Component {
public:
    using OnValueChangedDelegate = Callback<void(int index)>;

    Event<void(int)> OnValueChangedEvent;

    void SetOption(const List<String>& textList);

    /// The template binds it to the dropdown's event.
    void OnValueChanged(int index);
};
