#pragma once

#include <span>
#include <vector>

#include "engine/math/Geometry.h"

namespace Internal {

/// Straight stretches from point to point, for a tween to travel.
class Route {
public:
    /// A Catmull-Rom curve through at least one point, travelled at an even pace.
    static Route Curve(std::span<const Vector3> points);

    /// From the origin out to random points and back; every stretch takes the same time.
    static Route Shake(float strength, int swings, float randomDegrees, bool fadesOut);

    /// Stays at its ends for a share beyond 0 or 1.
    Vector3 At(float share) const;

private:
    struct Stop {
        float mark; // ascending, in any unit
        Vector3 point;
    };

    std::vector<Stop> _stops;
};

} // namespace Internal
