#pragma once

#include "engine/math/Color.h"
#include "engine/object/Log.h"
#include "engine/ui/PointerHandler.h"

/// What the player operates. It takes presses and clicks for as long as it runs, interactable or not; with the
/// component switched off they go to what is around it, and it looks as it always does.
class Control : public PointerHandler {
public:
    bool Interactable = true;

    // They multiply all that is drawn on and below the object; white is no change.
    Color PressedTint = {0.8f, 0.8f, 0.8f, 1};
    Color DisabledTint = {0.55f, 0.55f, 0.55f, 1};

    bool IsUsable() const { return Interactable && IsRunning(); }

    /// The one that applies now.
    Color GetTint() const;

    bool Takes(PointerAction action, const PointerEvent& event) const override;
    void OnPointerDown(const PointerEvent& event) override { _pressed = true; }
    void OnPointerUp(const PointerEvent& event) override { _pressed = false; }

protected:
    /// An error in a handler does not reach the code that changed the control.
    static void Report(const auto& event, auto... arguments) {
        Guarded([&] { event(arguments...); });
    }

private:
    bool _pressed = false;
};
