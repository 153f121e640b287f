#pragma once

#include "engine/object/Callback.h"
#include "engine/ui/PointerHandler.h"

/// Turns the pointer's events into presses, clicks and drags of widgets.
///
/// It takes one click at a time: after each, `Input` rests until that has taken effect. A press is void, up to its
/// release, if what it was meant for has gone by then or lies under something else. That holds for one that had to
/// wait, and for those that follow a click closely.
class Pointer {
public:
    using PressListener = Callback<void(const PointerEvent&)>;

    // For a finger it is the same however finely the screen is drawn, so distances are those on a canvas.

    /// How far a press may wander before it becomes a drag.
    static constexpr float DragThreshold = 10;

    /// A press that follows a click so soon and so near is meant for the same widget.
    static constexpr float DoubleTapSeconds = 0.4f;
    static constexpr float DoubleTapDistance = 40;

    /// A press that has waited for longer is void, so that taps on a slow device end with the finger's.
    static constexpr float LongestWait = 0.5f;

    /// The one switch for all widgets; the last call counts. `Input` goes on regardless. A press that is held when it
    /// goes off is cancelled by the start of the next frame, even if it is on again by then.
    static bool IsEnabled();
    static void SetEnabled(bool enabled);

    /// The objects whose graphics take a touch at a screen position, front to back, whatever the switch says.
    static List<Ref<GameObject>> Raycast(Vector2 screenPosition);

    /// Hears of every press before the handlers do, also of one that hits nothing.
    static void AddPressListener(const PressListener& listener);
    static void RemovePressListener(const PressListener& listener);

    /// The frame's step.
    static void Update();
    static void Reset();

private:
    friend class PointerHandler;

    static void Drop(PointerHandler& handler);
};
