#pragma once

#include <functional>

/// The fixed clock of the tests.
constexpr float FrameSeconds = 1.0f / 60;

void StepFrames(int count = 1);
void StepSeconds(float realSeconds);

/// Steps until `done` holds; false if it does not within so many seconds of frames.
[[nodiscard]] bool StepUntil(const std::function<bool()>& done, float realSeconds = 10);

/// The same for what takes the machine's time rather than frames, such as a server's answer.
[[nodiscard]] bool StepWhileWaiting(const std::function<bool()>& done, float wallSeconds = 60);
