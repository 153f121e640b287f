#pragma once

#include <cstdint>

/// The one source of chance, for C++ and scripts alike. The same seed gives the same draws on every machine.
class Random {
public:
    /// From `min` up to but not including `limit`; `min` when there is nothing between them.
    static int Range(int min, int limit);

    /// From `min` to `max`, both included.
    static float Range(float min, float max);

    static void Seed(uint64_t seed);
};
