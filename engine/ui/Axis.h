#pragma once

#include "engine/math/Geometry.h"

enum class Axis { Horizontal, Vertical };

inline float Along(Axis axis, Vector2 vector) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

/// The vector with its part along the axis replaced.
inline Vector2 WithPart(Vector2 vector, Axis axis, float part) {
    return axis == Axis::Horizontal ? Vector2{part, vector.y} : Vector2{vector.x, part};
}
