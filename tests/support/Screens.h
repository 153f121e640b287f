#pragma once

// All that the test of a screen usually needs.

#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Pictures.h"
#include "tests/support/Taps.h"

/// Puts a copy of a packed template on a canvas of its own, and steps its first frame.
Ref<GameObject> ShowTemplate(const String& path);

/// Fails for each label in view that has had to cut its text. Those that show what players have written may.
void ExpectTextsFit();
