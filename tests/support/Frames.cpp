/*
 * Drives the engine in whole frames of one fixed length; every wait ends in `StepFrames` and tests
 * its condition before the first frame.
 */
#include "tests/support/Frames.h"

#include <chrono>
#include <thread>

#include "engine/Engine.h"
#include "engine/math/Numbers.h"

void StepFrames(int count) {
    for (int i = 0; i < count; ++i) Engine::Step(FrameSeconds);
}

void StepSeconds(float realSeconds) {
    StepFrames(RoundToInt(realSeconds / FrameSeconds));
}

bool StepUntil(const std::function<bool()>& done, float realSeconds) {
    // For 10 seconds `left` starts at 600, so `done` is asked up to 601 times, the last after the
    // final frame.
    for (int left = RoundToInt(realSeconds / FrameSeconds); !done(); --left) {
        if (left == 0) return false;
        StepFrames();
    }
    return true;
}

bool StepWhileWaiting(const std::function<bool()>& done, float wallSeconds) {
    using namespace std::chrono;
    for (const auto deadline = steady_clock::now() + duration<float>(wallSeconds); !done();) {
        if (steady_clock::now() > deadline) return false;
        // Gives other threads and processes time to work between frames.
        std::this_thread::sleep_for(1ms);
        StepFrames();
    }
    return true;
}
