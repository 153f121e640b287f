/*
 * Builds paths of straight stretches and finds the point at a share of the way. `Curve` and
 * `Shake` fill `_stops` with marks that ascend from 0, lengths in the one and counts of swings in
 * the other. `At` scales the share by the last mark, so it needs at least one stop.
 */
#include "engine/anim/Route.h"

#include "engine/math/Random.h"

namespace Internal {

namespace {

constexpr int StretchesPerPoint = 10;

/// The piece of the curve between `from` and `to`.
Vector3 CatmullRom(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float t) {
    // Gives `from` at a `t` of 0 and `to` at 1; the outer points only shape the bend.
    const Vector3 linear = to - before;
    const Vector3 square = before * 2 - from * 5 + to * 4 - after;
    const Vector3 cubic = (from - to) * 3 + after - before;
    return from + (linear + (square + cubic * t) * t) * (t / 2);
}

} // namespace

Route Route::Curve(std::span<const Vector3> points) {
    Route route;
    route._stops.push_back({0, points.front()});
    for (size_t i = 1; i < points.size(); ++i) {
        const Vector3 from = points[i - 1], to = points[i];
        // An end has no neighbour, so the nearer point is mirrored: from 2 to 5, the point before
        // is -1.
        const Vector3 before = i > 1 ? points[i - 2] : from * 2 - to;
        const Vector3 after = i + 1 < points.size() ? points[i + 1] : to * 2 - from;
        for (int step = 1; step <= StretchesPerPoint; ++step) {
            const Vector3 point =
                step == StretchesPerPoint ? to : CatmullRom(before, from, to, after, float(step) / StretchesPerPoint);
            const Stop last = route._stops.back();
            // Marks grow by the distance covered, which is what makes the pace even.
            route._stops.push_back({last.mark + (point - last.point).Length(), point});
        }
    }
    return route;
}

Route Route::Shake(float strength, int swings, float randomDegrees, bool fadesOut) {
    Route route;
    route._stops.push_back({0, {}});
    float degrees = Random::Range(0.0f, 360.0f);
    for (int swing = 1; swing < swings; ++swing) {
        // With a strength of 8 and 5 swings, the reaches are 8, 6, 4 and 2. A single swing skips
        // the loop, and so the division by 0.
        const float reach = fadesOut ? strength * (swings - swing) / (swings - 1) : strength;
        route._stops.push_back({float(swing), WithZ(Vector2{reach, 0}.Rotated(degrees))});
        degrees += 180 + Random::Range(-randomDegrees, randomDegrees);
    }
    route._stops.push_back({float(swings), {}});
    return route;
}

Vector3 Route::At(float share) const {
    const float mark = share * _stops.back().mark;
    // Finds the first stop strictly beyond the mark, so the division below has a divisor above 0
    // even where points coincide.
    const auto next = std::ranges::upper_bound(_stops, mark, {}, &Stop::mark);
    if (next == _stops.begin()) return next->point;
    const Stop& last = next[-1];
    if (next == _stops.end()) return last.point;
    return Lerp(last.point, next->point, (mark - last.mark) / (next->mark - last.mark));
}

} // namespace Internal
