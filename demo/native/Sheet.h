#pragma once

#include "engine/object/Callback.h"
#include "engine/object/String.h"

/// The stand-in's own screens. They lie over the game and take taps whether or not that has locked its input. The back
/// key dismisses the latest.
class Sheet {
public:
    /// Is told whether the player has agreed.
    using Closed = Callback<void(bool)>;

    static void Ask(const String& title, const String& words, const String& agreement, const Closed& closed);
    static void Tell(const String& title, const String& words, const Closed& closed);
    static void Browse(const String& title, const String& url, const Closed& closed);
};
