#pragma once

#include <benchmark/benchmark.h>

#include <string>

#include "engine/task/ProcessorTime.h"

/// A promise about speed that `./test bench` checks. Define one at file scope, beside its benchmarks.
struct Figure {
    /// `measured` takes at most `factor` times as long as `yardstick`.
    static Figure Against(std::string measured, std::string yardstick, double factor);

    /// `measured` takes at most so many seconds.
    static Figure Within(std::string measured, double seconds);

    /// The counter of this name, which some benchmark sets, is at most so much.
    static Figure AtMost(std::string counter, double limit);

    std::string measured;
    std::string yardstick;
    double limit;
    bool isCounter = false;
};

/// What this thread has used so far: a single frame is too short for a busy machine to be averaged out.
inline double CpuMilliseconds() {
    return GetProcessorSeconds() * 1000;
}
