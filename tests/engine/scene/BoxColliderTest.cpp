/*
 * Checks that a box's bounds follow its transform and that a ray picks the right box.
 */
#include "engine/scene/BoxCollider.h"

#include <gtest/gtest.h>

namespace {

Ref<BoxCollider> Place(Vector3 position) {
    const auto box = GameObject::Create("Box")->AddComponent<BoxCollider>();
    box->GetTransform()->SetPosition(position);
    return box;
}

} // namespace

TEST(BoxCollider, HasBoundsThatFollowAMirroredObjectAtOnce) {
    const auto box = Place({10, 0});
    box->Offset = {1, 0.5f};
    box->GetTransform()->SetLocalScale({-2, 4, 1});
    // Mirroring also turns the offset: the centre is at 10 - 2 * 1 = 8 and 0 + 4 * 0.5 = 2, the
    // size 2 by 4.
    EXPECT_EQ(box->GetBounds(), (Rect{7, 0, 2, 4}));
}

TEST(BoxCollider, IsMetByARayFromWithinOrFromJustBelow) {
    // Where boxes overlap at the ray's origin, the lowest z wins; off would win if disabled boxes
    // counted.
    const auto far = Place({0, 0, 1}), near = Place({0.5f, 0, 0}), off = Place({0, 0, -1});
    off->SetEnabled(false);
    const std::pair<Vector2, Ref<BoxCollider>> cases[] = {
        {{-0.25f, 0}, far},   {{0.25f, 0}, near},          {{-0.25f, -0.59f}, far},
        {{1.1f, 0}, nullptr}, {{-0.25f, -0.61f}, nullptr}, {{-0.25f, 0.51f}, nullptr},
    };
    // The direction's length of 5 does not stretch the reach of 0.1: the edge at -0.5 is met from
    // -0.59 but not from -0.61.
    for (const auto& [origin, hit] : cases) EXPECT_EQ(BoxCollider::Raycast(origin, {0, 5}, 0.1f), hit) << origin.y;
    EXPECT_EQ(BoxCollider::Raycast({-3, 0}, {1, 0}, 10), far);
}
