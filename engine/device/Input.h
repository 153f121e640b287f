#pragma once

#include <optional>

#include "engine/device/InputEvent.h"
#include "engine/object/List.h"

enum class TouchPhase { Began, Moved, Resting, Ended };

/// A finger on the screen in this frame. One that came and went within a frame has `Ended`.
struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;
};

/// What the player does, frame by frame. The window and the tests post events to one queue, which is taken at the
/// start of a frame; all answers then hold for the whole frame, whatever the widgets make of them.
///
/// "The pointer" is the mouse, or the finger that came down while nothing was held.
///
/// The player does one thing at a time: a frame takes no more than one release of the pointer, and what comes behind it
/// keeps its place in the queue.
class Input {
public:
    /// Counts from the next frame on, or when its turn comes.
    static void Post(const InputEvent& event);

    /// Whether an event of this kind has been posted and not yet taken.
    static bool IsWaiting(InputEvent::Kind kind);

    /// The events that have been posted and not yet taken, in their order.
    static std::span<InputEvent> ViewWaiting();

    /// Takes nothing for the next frames. To be called after a click, and after whatever else changes the screen
    /// through messages: these take some frames to arrive, and until then the next tap would still meet the old screen.
    static void Rest();

    /// This frame's events in their order, without those of further fingers. Every `PointerDown` is followed by
    /// exactly one `PointerUp`, which is a cancelled one when the focus is lost or the application is paused.
    static std::span<const InputEvent> ViewEvents();

    /// In screen pixels from the bottom left corner; where it was last when nothing is held.
    static Vector2 GetPointerPosition();
    static bool IsPointerHeld();
    static bool PointerWentDown();
    static bool PointerWentUp();

    static bool IsKeyHeld(KeyCode key);

    /// The repeats of a held key do not count, nor do keys while text is asked for: they are the text's.
    static bool KeyWentDown(KeyCode key);

    /// The pointer counts as a key here.
    static bool AnyKeyWentDown();

    /// In the order in which they began. The mouse is no touch.
    static List<Touch> GetTouches();

    /// Off, a finger that comes down while the pointer is held is ignored. On at first.
    static bool IsMultiTouchEnabled();
    static void SetMultiTouchEnabled(bool enabled);

    /// Asks the device for typed text. An input method shows its candidates beside the area, given in screen pixels.
    static void StartTextEntry(Rect area);
    static void StopTextEntry();

    /// None while no text is asked for, and in a frame that has stopped asking even if it asks again: else an input
    /// method would go on composing for the next input what it began for the last.
    static std::optional<Rect> GetTextEntryArea();

    static void BeginFrame();
    static void Reset();
};
