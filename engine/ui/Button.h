#pragma once

#include "engine/ui/Control.h"

class Button final : public Control {
public:
    Event<void()> Clicked;

    /// As if the player had clicked: nothing happens unless the button is usable. The input switch has no say.
    void Click();

    void OnPointerClick(const PointerEvent& event) override { Click(); }
};
