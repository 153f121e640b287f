/*
 * A plain value of four floats whose operators work channel by channel, alpha included, and clamp
 * nothing, so sums and differences can leave 0 to 1.
 */
#pragma once

#include <optional>

#include "engine/object/String.h"

/// Channels from 0 to 1; alpha is not multiplied in. A new colour is white.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    static const Color White;
    static const Color Black;
    static const Color Clear;
    static const Color Grey;
    static const Color Red;

    bool operator==(const Color&) const = default;
    Color operator+(Color other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    Color operator-(Color other) const { return {r - other.r, g - other.g, b - other.b, a - other.a}; }
    Color operator*(Color other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    // Alpha is scaled as well: White * 0.5f is half transparent, and WithAlpha(1) afterwards makes
    // it opaque grey.
    Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }

    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    /// "#RRGGBB" or "#RRGGBBAA"; none for anything else.
    static std::optional<Color> Parse(const String& text);
};

// Defined after the struct because Color is still incomplete inside its own body; inline lets all
// including sources share one definition.
inline constexpr Color Color::White{1, 1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0, 1};
inline constexpr Color Color::Clear{0, 0, 0, 0};
inline constexpr Color Color::Grey{0.5f, 0.5f, 0.5f, 1};
inline constexpr Color Color::Red{1, 0, 0, 1};
