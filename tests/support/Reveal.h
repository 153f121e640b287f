#pragma once

#include "tests/support/Game.h"

/// Taps through the presentation of new characters, until the object of that name is gone.
inline void WatchReveal(const String& reveal) {
    for (int taps = 0; taps < 20 && IsShown(reveal); ++taps) {
        StepSeconds(1);
        TapAt({640, 360});
    }
}
