#pragma once

#include "engine/object/Callback.h"

/// Where code names something that the content lacks, the game goes on without it and the player's log stays quiet.
/// Whoever wants to know, as every test does, listens here.
class Missing {
public:
    /// With what it is: `the text "ui_okk"`.
    static inline Event<void(const String&)> Reported;
};
