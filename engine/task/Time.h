#pragma once

enum class Clock {
    Game, // follows the time scale and stands still at 0
    Real, // ignores the time scale
};

/// Frame time. Both clocks move only when a frame begins. However long it takes, it counts as 0.1 s at most, before the
/// scale, so that a long load swallows no animation. For the time of day ask the device.
class Time {
public:
    static constexpr float LongestFrame = 0.1f;

    /// Beyond it, a frame would not get through its fixed steps.
    static constexpr float LargestScale = 100;

    /// The game seconds between two calls of `OnStep`.
    static constexpr float FixedStep = 0.02f;

    /// The seconds that adding up frames may lose to rounding.
    static constexpr double Slack = 1e-5;

    /// The length of this frame in seconds.
    static float GetDelta(Clock clock = Clock::Game);

    /// The sum of all frames so far.
    static double GetNow(Clock clock = Clock::Game);

    /// 0 before the first frame.
    static int GetFrame();

    /// A new scale counts from the next frame on. It is held between 0 and `LargestScale`.
    static float GetScale();
    static void SetScale(float scale);

    /// Whether a moment of `GetNow` has come, give or take `Slack`.
    static bool HasReached(double moment, Clock clock);

    static void BeginFrame(float realSeconds);
    static void Reset();
};
