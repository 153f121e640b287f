#pragma once

#include <cmath>
#include <concepts>
#include <limits>

// The two operations on numbers that C++ leaves undefined for some inputs. Whatever comes from data goes through here.

/// Cuts toward zero. What does not fit becomes the nearest number that does; not-a-number becomes 0.
template <std::integral To = int, std::floating_point From>
To ToInt(From value) {
    if (std::isnan(value)) return 0;
    if (value <= From(std::numeric_limits<To>::min())) return std::numeric_limits<To>::min();
    if (value >= From(std::numeric_limits<To>::max())) return std::numeric_limits<To>::max();
    return static_cast<To>(value);
}

inline int FloorToInt(float value) {
    return ToInt(std::floor(value));
}

inline int CeilToInt(float value) {
    return ToInt(std::ceil(value));
}

/// Halves go to the even neighbour.
inline int RoundToInt(float value) {
    return ToInt(std::nearbyint(value));
}

/// Cuts toward zero. Division by 0 gives 0, and the smallest number divided by -1 wraps.
template <std::signed_integral T>
T Divide(T dividend, std::type_identity_t<T> divisor) {
    return divisor == 0 ? 0 : divisor == -1 ? -dividend : dividend / divisor;
}

/// Not-a-number becomes 0.
inline float Clamp01(float value) {
    return value > 1 ? 1 : value > 0 ? value : 0;
}
