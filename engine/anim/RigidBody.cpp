/*
 * Turns the torque gathered since the last step into spin, slows the spin by drag and adds it, in
 * degrees, to the local rotation.
 */
#include "engine/anim/RigidBody.h"

#include <numbers>

#include "engine/math/Numbers.h"

void RigidBody::OnStep() {
    const Vector3 torque = std::exchange(_torque, {});
    if (Inertia > 0) AngularVelocity += torque * (Time::FixedStep / Inertia);
    // The clamp makes a very strong drag stop the spin instead of reversing it.
    AngularVelocity = AngularVelocity * Clamp01(1 - AngularDrag * Time::FixedStep);

    const Vector3 degrees = AngularVelocity * (Time::FixedStep * 180 / std::numbers::pi_v<float>);
    GetTransform()->SetLocalRotation(GetTransform()->GetLocalRotation() + degrees);
}
