/*
 * Checks how rectangles, points and scales are worked out through chains of parents. Make gives
 * the transform of a new object, with or without a parent; the tests then set values on one
 * transform and read the results on another, without stepping a frame in between.
 */
#include <gmock/gmock.h>

#include "engine/scene/GameObject.h"

namespace {

// Compares by distance, since turning brings rounding errors; the second argument makes a failure
// print the expected value.
MATCHER_P(IsNear, expected, Any(expected).ToString()) {
    return (arg - expected).Length() < 1e-3f;
}

Ref<Transform> Make(const Ref<Transform>& parent = nullptr) {
    return GameObject::Create("Object", parent ? parent->GetGameObject() : nullptr)->GetTransform();
}

} // namespace

TEST(Transform, ARectangleFollowsItsAnchorsWheneverItIsRead) {
    const auto window = Make();
    window->Stretch({.left = 100, .right = 180});
    // The root area is 1280 wide, so 1280 - 100 - 180 = 1000, and the rectangle starts half a size
    // before the pivot.
    EXPECT_EQ(window->GetRect(), (Rect{-500, -360, 1000, 720}));

    const auto bar = Make(window);
    bar->SetAnchorMin({0, 1});
    bar->SetAnchorMax({1, 1});
    bar->SetPivot({0, 1});
    bar->SetSize({900, 40});
    // The window's left edge lies at -640 + 100 = -540, where the bar's anchor and pivot meet.
    EXPECT_EQ(bar->GetPosition(), (Vector3{-540, 360, 0}));

    window->SetWidth(500);
    // A bar stretched between its anchors keeps its difference to the window, 900 - 1000 = -100,
    // so 500 gives 400.
    EXPECT_EQ(bar->GetSize(), (Vector2{400, 40}));
    bar->SetLocalPosition({0, 0, 0});
    // The anchor is now at (-250, 360) from the window's centre, so the centre itself reads as
    // (250, -360).
    EXPECT_EQ(bar->GetAnchoredPosition(), (Vector2{250, -360}));
}

TEST(Transform, PointsGoThroughTurnedAndMirroredParents) {
    const auto parent = Make();
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalRotation({0, 0, -270});
    parent->SetLocalScale({-2, 2, 0});
    const auto child = Make(parent);
    child->SetLocalPosition({1, 3, 0});

    EXPECT_EQ(parent->GetLocalRotation().z, 90);
    // Scaling turns (1, 3) into (-2, 6), the quarter turn into (-6, -2), and the shift by 10 into
    // (4, -2).
    EXPECT_THAT(child->GetPosition(), IsNear(Vector3{4, -2, 0}));
    // The way back must cope with the z scale of 0, which cannot be divided by.
    EXPECT_THAT(parent->ToLocal({4, -2, 0}), IsNear(Vector3{1, 3, 0}));
    EXPECT_EQ(child->GetWorldScale().x, -2);
}

TEST(Transform, MovingToAnotherParentKeepsTheLocalOrTheWorldPlace) {
    const auto parent = Make();
    parent->SetLocalPosition({5, 5, 0});
    parent->SetLocalScale({2, 2, 1});
    const auto child = Make();
    child->SetLocalPosition({1, 0, 0});

    child->GetGameObject()->SetParent(parent->GetGameObject());
    // The local place stays (1, 0), so the world place becomes 5 + 2 * 1 = 7 and 5.
    EXPECT_THAT(child->GetPosition(), IsNear(Vector3{7, 5, 0}));
    child->GetGameObject()->SetParentKeepingWorldPlace(nullptr);
    EXPECT_THAT(child->GetLocalPosition(), IsNear(Vector3{7, 5, 0}));
    // Keeping the world place also takes over the scale that the parent gave.
    EXPECT_EQ(child->GetLocalScale(), (Vector3{2, 2, 1}));
}
