/*
 * Lets small motion components run for a known time and compares their transforms with positions
 * worked out by hand. The expected values depend on default speeds and on the length of a physics
 * step.
 */
#include "game/content/visual/Movers.h"

#include <gmock/gmock.h>

#include "engine/anim/RigidBody.h"
#include "engine/math/Random.h"
#include "tests/support/Frames.h"

namespace {

float DistanceOf(const Ref<Transform>& object, Vector3 place) {
    return (object->GetPosition() - place).Length();
}

} // namespace

TEST(FunnyRotation, TargetsShareTheCircleAndSwingBetweenTheBounds) {
    const Vector3 hub = {10, 20, 0};
    const auto wheel = GameObject::Create("Wheel")->AddComponent<FunnyRotation>();
    wheel->GetTransform()->SetPosition(hub);
    const auto addTarget = [&] { return GameObject::Create("Light", wheel->GetGameObject())->GetTransform(); };
    // The empty slot is skipped and takes no share of the circle: three targets remain, 360 / 3 =
    // 120 degrees apart.
    wheel->targets = {addTarget(), nullptr, addTarget(), addTarget()};

    // Out from 3 to 5 in 0.2 s, in to 1 in 0.4 s, and out again.
    float seconds = 0;
    for (const float distance : {5, 3, 1, 3, 5}) {
        StepSeconds(0.2f);
        seconds += 0.2f;
        for (const auto& [index, degrees] : {std::pair(0, 0), {2, 120}, {3, 240}}) {
            // The wheel turns 10 degrees a second, so after 1 s the first target stands at 10
            // degrees and is itself turned by as much.
            const Vector3 place = hub + WithZ(Vector2{distance, 0}.Rotated(degrees + 10 * seconds));
            EXPECT_LT(DistanceOf(wheel->targets[index], place), 0.01f) << index << " after " << seconds;
        }
    }
    EXPECT_NEAR(wheel->targets[0]->GetRotation().z, 10, 0.01f);
}

TEST(Move, ItBobsAlongTheChosenAxes) {
    const auto upright = GameObject::Create("Lantern")->AddComponent<Move>();
    const auto diagonal = GameObject::Create("Moth")->AddComponent<Move>();
    upright->GetTransform()->SetPosition({1, 2, 3});
    upright->moveOnY = diagonal->moveOnX = diagonal->moveOnY = true;
    diagonal->amp = 2;
    StepSeconds(4);
    // The offset is amp times the sine of the seconds: sin(4) = -0.757, and twice that with an amp
    // of 2.
    EXPECT_LT(DistanceOf(upright->GetTransform(), {1, 2 - 0.757f, 3}), 0.02f);
    EXPECT_LT(DistanceOf(diagonal->GetTransform(), {-1.514f, -1.514f, 0}), 0.04f);
}

TEST(AddTorqueOnStart, OneTwistSetsTheBodySpinningAndDragSlowsIt) {
    // Drawn in the same order as the component draws its own. The two agree only if the generator
    // stands at seed 1 when the test begins; it is then set back to that.
    const Vector3 torque = {Random::Range(-50.0f, 50.0f), Random::Range(-50.0f, 50.0f), Random::Range(-50.0f, 50.0f)};
    Random::Seed(1);
    const auto body = GameObject::Create("Coin")->AddComponent<RigidBody>();
    body->Inertia = 2;
    body->AngularDrag = 0;
    body->GetGameObject()->AddComponent<AddTorqueOnStart>()->RandonAmmount = 50;
    StepSeconds(1);
    // The torque acts for one step of 0.02 s on an inertia of 2, so it is divided by 100: a torque
    // of 50 gives 0.5 radians a second.
    const Vector3 spin = torque / 100;
    EXPECT_LT((body->AngularVelocity - spin).Length(), 1e-5f);
    EXPECT_NEAR(std::remainder(body->GetTransform()->GetLocalRotation().z, 360), spin.z * 57.3f, 0.7f);

    body->AngularDrag = 1;
    StepSeconds(1);
    // Drag takes 2% in each of 50 steps, and 0.98 to the 50th is 0.364.
    EXPECT_NEAR(body->AngularVelocity.Length() / spin.Length(), 0.364f, 0.01f);
}
