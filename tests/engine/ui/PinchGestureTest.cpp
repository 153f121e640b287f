/*
 * Feeds fingers, wheel turns and a key to one object, a frame for each event, and reads the scale
 * and rotation that add up on it.
 */
#include "engine/ui/PinchGesture.h"

#include "engine/device/Input.h"
#include "engine/ui/Pointer.h"
#include "tests/support/Screens.h"

namespace {

using enum InputEvent::Kind;

void Do(const InputEvent& event) {
    Input::Post(event);
    StepFrames();
}

} // namespace

TEST(PinchGesture, FollowsTwoFingersOrTheWheelUnlessTheInputIsLocked) {
    const Ref<Transform> figure = GameObject::Create("Figure")->AddComponent<PinchGesture>()->GetTransform();
    Do({.kind = PointerDown, .position = {100, 100}, .finger = 0});
    Do({.kind = PointerDown, .position = {200, 100}, .finger = 1});
    // The line between the fingers goes from (100, 0) to (0, 200), so it doubles in length and
    // turns by 90 degrees.
    Do({.kind = PointerMove, .position = {100, 300}, .finger = 1});
    EXPECT_FLOAT_EQ(figure->GetLocalScale().x, 2);
    EXPECT_FLOAT_EQ(figure->GetLocalRotation().z, 90);

    Do({.kind = PointerUp, .position = {100, 300}, .finger = 1});
    Do({.kind = PointerDown, .position = {900, 100}, .finger = 1});
    EXPECT_FLOAT_EQ(figure->GetLocalScale().x, 2) << "a finger that comes down anew moves nothing";

    Do({.kind = Wheel, .wheel = {0, 1}});
    EXPECT_FLOAT_EQ(figure->GetLocalScale().x, 2.2f);
    Do({.kind = KeyDown, .key = KeyCode::LeftShift});
    Do({.kind = Wheel, .wheel = {0, -2}});
    Pointer::SetEnabled(false);
    // Only the turn before the lock counts: with Shift held, two notches take 90 to 80, and a
    // second pair would give 70.
    Do({.kind = Wheel, .wheel = {0, -2}});
    EXPECT_FLOAT_EQ(figure->GetLocalRotation().z, 80);
}
