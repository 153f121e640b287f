#pragma once

#include "engine/draw/Display.h"
#include "engine/ui/Overlay.h"
#include "tests/support/Frames.h"
#include "tests/support/Taps.h"

inline bool OverlayShows(const String& text) {
    return Overlay::GetShownTexts().ContainsKey(text);
}

/// Taps the overlay's control that bears this text, and steps until what it has posted is delivered.
inline void TapOverlay(const String& text) {
    if (!OverlayShows(text)) throw Error("The overlay shows no \"" + text + "\"");
    const Vector2 middle = Overlay::GetShownTexts()[text].Center();
    TapAt({middle.x, Display::GetSize().y - middle.y});
    StepFrames(2);
}
