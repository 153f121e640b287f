#pragma once

#include "tests/support/Game.h"

/// Taps each once it can be tapped, with a breath after it.
inline void Go(const List<String>& paths) {
    for (const String& path : paths) {
        WaitFor(path);
        Tap(path);
        StepSeconds(0.6f);
    }
}

/// The same, and waits for what the server has to say to each.
inline void Press(const List<String>& paths) {
    for (const String& path : paths) {
        WaitFor(path);
        Tap(path);
        StepFrames(2);
        WaitFor("UILoader");
        StepSeconds(0.6f);
        WaitFor("UILoader");
    }
}

inline void Arrive(const String& path) {
    WaitFor(path);
    StepSeconds(0.6f);
}

/// Taps it once it has come to rest.
inline void Choose(const String& path) {
    WaitFor(path);
    StepSeconds(1);
    WaitFor(path);
    Tap(path);
}
