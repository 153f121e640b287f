#pragma once

#include <cmath>

struct Vector2 {
    float x = 0;
    float y = 0;

    bool operator==(const Vector2&) const = default;
    Vector2 operator-() const { return {-x, -y}; }
    Vector2 operator+(Vector2 other) const { return {x + other.x, y + other.y}; }
    Vector2 operator-(Vector2 other) const { return {x - other.x, y - other.y}; }
    Vector2 operator*(Vector2 other) const { return {x * other.x, y * other.y}; }
    Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
    Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    Vector2& operator-=(Vector2 other) { return *this = *this - other; }

    float Length() const { return std::hypot(x, y); }

    /// Counter-clockwise.
    Vector2 Rotated(float degrees) const;
};

/// x runs right, y up, z away from the viewer.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    bool operator==(const Vector3&) const = default;
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3 operator+(Vector3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    Vector3 operator-(Vector3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    Vector3 operator*(Vector3 other) const { return {x * other.x, y * other.y, z * other.z}; }
    Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    Vector3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
    Vector3& operator+=(Vector3 other) { return *this = *this + other; }
    Vector3& operator-=(Vector3 other) { return *this = *this - other; }

    float Length() const { return std::hypot(x, y, z); }
    Vector2 XY() const { return {x, y}; }
};

inline Vector3 WithZ(Vector2 point, float z = 0) {
    return {point.x, point.y, z};
}

/// (x, y) is the corner with the smallest coordinates.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    bool operator==(const Rect&) const = default;

    Vector2 Min() const { return {x, y}; }
    Vector2 Max() const { return {x + width, y + height}; }
    Vector2 Size() const { return {width, height}; }
    Vector2 Center() const { return Min() + Size() / 2; }
    bool IsEmpty() const { return !(width > 0 && height > 0); }

    /// Edges included.
    bool Contains(Vector2 point) const;
    Rect Intersect(Rect other) const;

    /// The rectangle that has these two as opposite corners.
    static Rect Between(Vector2 a, Vector2 b);
};

/// Distances inward from the four edges of a rectangle.
struct Insets {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    bool operator==(const Insets&) const = default;

    Rect Shrink(Rect rect) const {
        return {rect.x + left, rect.y + bottom, rect.width - left - right, rect.height - top - bottom};
    }
};

/// Takes points from one space to another: where the three axes point, and where the origin lands.
struct Matrix {
    Vector3 xAxis = {1, 0, 0};
    Vector3 yAxis = {0, 1, 0};
    Vector3 zAxis = {0, 0, 1};
    Vector3 origin;

    /// Scales, then turns about z, x and y (degrees), then moves.
    static Matrix Place(Vector3 position, Vector3 rotation, Vector3 scale);

    Vector3 ApplyToDirection(Vector3 vector) const { return xAxis * vector.x + yAxis * vector.y + zAxis * vector.z; }
    Vector3 Apply(Vector3 point) const { return ApplyToDirection(point) + origin; }

    /// First `inner`, then this.
    Matrix operator*(const Matrix& inner) const;

    /// Undoes `Apply` as the viewer sees it: x and y within the plane, z apart from them, so that a z scale of 0 does
    /// no harm. A space that is squashed to a line has no inside, and everything lands on its origin.
    Vector3 Unapply(Vector3 point) const;
    bool IsSquashed() const;
};

/// Not clamped: `t` may leave 0 to 1.
template <class T>
T Lerp(T from, T to, float t) {
    return from + (to - from) * t;
}

/// The turn of at most 180 degrees either way that comes to the same.
inline float ShortestTurn(float degrees) {
    return std::remainder(degrees, 360.0f);
}
