#pragma once

#include "engine/ui/Control.h"

/// Of the toggles on and below its object only one is on. A group further down keeps its own.
class ToggleGroup final : public Component {
public:
    /// Whether the player can switch off the one that is on. Code always can.
    bool AllowsNone = false;
};

class Toggle final : public Control {
public:
    /// Active while the toggle is on.
    Ref<GameObject> Mark;

    /// For each real change, by the player or by code. In a group, the toggle that goes off reports first.
    Event<void(bool)> Changed;

    bool IsOn() const { return _on; }
    void SetOn(bool on);

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreate() override;

private:
    Ref<ToggleGroup> FindGroup() const;
    void SwitchOthersOff();
    void ShowState();

    bool _on = false;
};
