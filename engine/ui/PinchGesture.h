#pragma once

#include "engine/scene/GameObject.h"

/// Lets two fingers, anywhere on the screen, scale and turn an object; they need `Input::SetMultiTouchEnabled`. On a
/// desktop the wheel scales, and turns while shift is held. It rests while the input is locked.
class PinchGesture : public Component {
public:
    /// None stands for the own object.
    Ref<Transform> Target;

    bool Scales = true;
    bool Turns = true;

protected:
    void OnFrame() override;
    void OnDisable() override { _span.reset(); }

private:
    void FollowFingers();
    void FollowWheel();
    void Apply(float factor, float degrees);

    std::optional<Vector2> _span; // from the first finger to the second, in the frame before
};
