#pragma once

#include <ostream>

#include "engine/math/Color.h"
#include "engine/math/Geometry.h"

// How failed checks show these values. Every test file has this through the precompiled header.

inline void PrintTo(const Vector2& vector, std::ostream* stream) {
    *stream << fmt::format("({}, {})", vector.x, vector.y);
}

inline void PrintTo(const Vector3& vector, std::ostream* stream) {
    *stream << fmt::format("({}, {}, {})", vector.x, vector.y, vector.z);
}

inline void PrintTo(const Rect& rect, std::ostream* stream) {
    *stream << fmt::format("{} x {} at ({}, {})", rect.width, rect.height, rect.x, rect.y);
}

inline void PrintTo(const Color& color, std::ostream* stream) {
    *stream << fmt::format("({:.3f}, {:.3f}, {:.3f}, {:.3f})", color.r, color.g, color.b, color.a);
}
