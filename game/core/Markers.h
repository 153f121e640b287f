#pragma once

#include "engine/scene/Component.h"

// Components that scenes may carry. They do nothing themselves.

class Hire : public Component {};

/// A point on a patrol's way, and how it rests there.
class PatrolWaypoint : public Component {
public:
    float StopProbability = 0.5f;
    float StopDuration = 3; // seconds
    float StopDurationVariation = 2;
};
