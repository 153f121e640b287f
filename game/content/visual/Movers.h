#pragma once

#include "engine/scene/GameObject.h"

// What keeps ornaments in motion.

/// Spreads its targets on a circle, and has them orbit while they swing in and out.
class FunnyRotation : public Component {
public:
    List<Ref<Transform>> targets;
    float angularVelocity = 10; // degrees a second
    float radialVelocity = 10;  // units a second
    float minRadialDistance = 1;
    float maxRadialDistance = 5;

protected:
    void OnFirstFrame() override;
    void OnStep() override;

private:
    void Orbit(const Ref<Transform>& target);
    void Swing(int index);

    List<int> _curRadialDirection; // for each target 1 outwards, -1 inwards
};

/// Bobs on a sine around the place where it started. All of them keep the same time.
class Move : public Component {
public:
    bool moveOnX = false;
    bool moveOnY = false;
    float amp = 1;

protected:
    void OnFirstFrame() override;
    void OnStep() override;

private:
    Vector3 originalPos;
};

/// Gives the `RigidBody` of its object one random twist.
class AddTorqueOnStart : public Component {
public:
    float RandonAmmount = 0; // the most about each axis

protected:
    void OnFirstFrame() override;
};
