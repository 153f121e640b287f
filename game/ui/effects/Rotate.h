#pragma once

#include "engine/math/Geometry.h"
#include "engine/scene/Component.h"

/// Spins its object steadily about the upright axis, on game time.
class Rotate : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector3 angle; // in the world
};
