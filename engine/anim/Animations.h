#pragma once

/// The frame's steps for everything that is animated.
class Animations {
public:
    /// Delayed calls, then tweens.
    static void Advance();

    /// Drops all that runs, without a call.
    static void Reset();
};
