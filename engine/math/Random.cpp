#include "engine/math/Random.h"

#include <mutex>
#include <random>

namespace {

std::mutex mutex;

std::mt19937_64& Generator() {
    static std::mt19937_64 generator{std::random_device()()};
    return generator;
}

// The standard fixes the generator's output but not that of its distributions, so the ranges are made here.
uint64_t Draw() {
    const std::scoped_lock lock(mutex);
    return Generator()();
}

} // namespace

int Random::Range(int min, int limit) {
    if (limit <= min) return min;
    return static_cast<int>(min + static_cast<int64_t>(Draw() % static_cast<uint64_t>(int64_t(limit) - min)));
}

float Random::Range(float min, float max) {
    constexpr uint64_t Steps = (1 << 24) - 1;
    return std::lerp(min, max, static_cast<float>(Draw() & Steps) / Steps);
}

void Random::Seed(uint64_t seed) {
    const std::scoped_lock lock(mutex);
    Generator().seed(seed);
}
