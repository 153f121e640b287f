#pragma once

#include "engine/scene/GameObject.h"

/// Lets its object spin freely, at the fixed step. Each angle of the rotation moves on its own, and the body neither
/// falls nor collides.
class RigidBody : public Component {
public:
    /// In radians a second.
    Vector3 AngularVelocity;

    /// The torque that gains one radian a second within a second.
    float Inertia = 1;

    /// The share of its spin that it loses in a second.
    float AngularDrag = 0.05f;

    /// It acts for the length of the next step.
    void AddTorque(Vector3 torque) { _torque += torque; }

protected:
    void OnStep() override;

private:
    Vector3 _torque;
};
