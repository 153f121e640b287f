/*
 * Finds which box a ray meets first by testing upright world rectangles, not the turned boxes
 * themselves. `Raycast` scales the direction to the ray's length and walks the colliders,
 * `GetBounds` works out each rectangle afresh from the transform, and `FindEntry` gives the
 * fraction of the way at which it is entered.
 */
#include "engine/scene/BoxCollider.h"

#include "engine/scene/Scenes.h"

namespace {

/// How much of the way lies before the rectangle; none if the way misses it.
std::optional<float> FindEntry(Rect bounds, Vector2 origin, Vector2 way) {
    float entry = 0, exit = 1;
    for (float Vector2::* axis : {&Vector2::x, &Vector2::y}) {
        const float low = bounds.Min().*axis - origin.*axis, high = bounds.Max().*axis - origin.*axis;
        if (way.*axis == 0) {
            if (low > 0 || high < 0) return std::nullopt;
            continue;
        }
        // A negative way meets `high` first, hence the min and max. With low 2, high 4 and way 10,
        // this axis is inside from 0.2 to 0.4.
        entry = std::max(entry, std::min(low / way.*axis, high / way.*axis));
        exit = std::min(exit, std::max(low / way.*axis, high / way.*axis));
    }
    return entry <= exit ? std::optional(entry) : std::nullopt;
}

} // namespace

Rect BoxCollider::GetBounds() const {
    const Matrix toWorld = GetTransform()->GetLocalToWorld();
    const Vector3 across = toWorld.xAxis * (Size.x / 2), up = toWorld.yAxis * (Size.y / 2);
    const Vector2 reach = {std::abs(across.x) + std::abs(up.x), std::abs(across.y) + std::abs(up.y)};
    const Vector2 middle = toWorld.Apply(WithZ(Offset)).XY();
    return Rect::Between(middle - reach, middle + reach);
}

Ref<BoxCollider> BoxCollider::Raycast(Vector2 origin, Vector2 direction, float length) {
    // A zero direction stays zero, which turns the search into a test of the origin alone.
    const Vector2 way = direction == Vector2() ? direction : direction * (length / direction.Length());
    Ref<BoxCollider> first;
    std::pair<float, float> firstPlace;
    for (const Ref<BoxCollider>& collider : Scenes::FindComponents<BoxCollider>()) {
        const std::optional<float> entry = FindEntry(collider->GetBounds(), origin, way);
        if (!entry || !collider->IsRunning()) continue;
        const std::pair place(*entry, collider->GetTransform()->GetPosition().z);
        if (!first || place < firstPlace) std::tie(first, firstPlace) = std::tie(collider, place);
    }
    return first;
}
