#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/String.h"

/// Files store keys by these names. `Escape` is also a phone's back key.
enum class KeyCode {
    // clang-format off
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape, Return, Space, Tab, Backspace, Delete, Insert, BackQuote, Minus, Equals,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    Other, // any key without a name of its own
    // clang-format on
};

/// One thing that the player or the device did. Each kind fills only the fields that it needs.
struct InputEvent {
    enum class Kind {
        PointerDown,
        PointerMove,
        PointerUp,
        Wheel,
        KeyDown,
        KeyUp,
        Text,        // typed, or confirmed in an input method
        Composition, // all that an input method has not confirmed yet; empty when it has given up
        FocusLost,
        FocusGained,
        Paused,
        Resumed,
        Quit,
    };

    static constexpr int Mouse = -1;

    Kind kind = Kind::PointerMove;

    Vector2 position;       // screen pixels from the bottom left corner; for the wheel too
    int finger = Mouse;     // a finger has a number from 0 up
    bool cancelled = false; // a release that the player did not make
    Vector2 wheel;          // in notches: y away from the player, x to the right
    Ref<Object> aim;        // of a press that has to wait: what `Pointer` has found there when it came

    KeyCode key = KeyCode::None;
    bool repeat = false; // the key was held already
    bool shift = false;  // `Input` fills in this and `control` from the keys that were held at that moment
    bool control = false;

    String text;
};
