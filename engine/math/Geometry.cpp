/*
 * Does the longer calculations for points, rectangles and transforms. Both the 2D rotation and the
 * three turns in Place take their cosine and sine from Direction, so quarter turns stay exact in
 * either. Matrix products build on Apply and ApplyToDirection, while Unapply and IsSquashed share
 * one determinant and so agree on what cannot be inverted.
 */
#include "engine/math/Geometry.h"

#include <algorithm>
#include <numbers>

namespace {

/// The unit vector at an angle. Quarter turns are exact, so that flipped and upright things stay on their pixels.
Vector2 Direction(float degrees) {
    constexpr Vector2 Quarters[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    const float turned = std::fmod(degrees, 360.0f);
    // The mask wraps negative turns: -90 / 90 is -1, and -1 & 3 is 3, which picks {0, -1}.
    if (std::fmod(turned, 90.0f) == 0) return Quarters[static_cast<int>(turned / 90) & 3];
    const float radians = turned * std::numbers::pi_v<float> / 180;
    return {std::cos(radians), std::sin(radians)};
}

float PlaneDeterminant(const Matrix& matrix) {
    return matrix.xAxis.x * matrix.yAxis.y - matrix.yAxis.x * matrix.xAxis.y;
}

} // namespace

Vector2 Vector2::Rotated(float degrees) const {
    const Vector2 turn = Direction(degrees);
    return {x * turn.x - y * turn.y, x * turn.y + y * turn.x};
}

bool Rect::Contains(Vector2 point) const {
    return point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height;
}

Rect Rect::Intersect(Rect other) const {
    const Vector2 low = {std::max(x, other.x), std::max(y, other.y)};
    const Vector2 high = {std::min(Max().x, other.Max().x), std::min(Max().y, other.Max().y)};
    // Rectangles that don't meet give size 0 instead of a negative one: spans 0 to 2 and 5 to 8
    // give low 5, high 2 and width 0.
    return {low.x, low.y, std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
}

Rect Rect::Between(Vector2 a, Vector2 b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

Matrix Matrix::Place(Vector3 position, Vector3 rotation, Vector3 scale) {
    Matrix placed{{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, {}};
    if (rotation.z != 0) {
        const auto [cos, sin] = Direction(rotation.z);
        // Multiplying from the left makes each turn act after what is already in the matrix.
        placed = Matrix{{cos, sin, 0}, {-sin, cos, 0}, {0, 0, 1}, {}} * placed;
    }
    if (rotation.x != 0) {
        const auto [cos, sin] = Direction(rotation.x);
        placed = Matrix{{1, 0, 0}, {0, cos, sin}, {0, -sin, cos}, {}} * placed;
    }
    if (rotation.y != 0) {
        const auto [cos, sin] = Direction(rotation.y);
        placed = Matrix{{cos, 0, -sin}, {0, 1, 0}, {sin, 0, cos}, {}} * placed;
    }
    // Set last, so that the position is neither scaled nor turned.
    placed.origin = position;
    return placed;
}

Matrix Matrix::operator*(const Matrix& inner) const {
    return {ApplyToDirection(inner.xAxis), ApplyToDirection(inner.yAxis), ApplyToDirection(inner.zAxis),
            Apply(inner.origin)};
}

bool Matrix::IsSquashed() const {
    return PlaneDeterminant(*this) == 0;
}

Vector3 Matrix::Unapply(Vector3 point) const {
    const Vector3 offset = point - origin;
    const float z = zAxis.z != 0 ? offset.z / zAxis.z : 0;
    if (IsSquashed()) return {0, 0, z};
    // Solves two equations for x and y: with axes (2, 0) and (0, 4), offset (6, 8) and determinant
    // 8 give 24 / 8 = 3 and 16 / 8 = 2.
    const float determinant = PlaneDeterminant(*this);
    return {(offset.x * yAxis.y - offset.y * yAxis.x) / determinant,
            (offset.y * xAxis.x - offset.x * xAxis.y) / determinant, z};
}
