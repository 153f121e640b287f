#pragma once

#include "engine/scene/Transform.h"

// How a chest says that it can be claimed.

/// Rocks between the angle and its opposite until `StopRocking`. Called again, it carries on from where it is.
void StartRocking(const Ref<Transform>& target, float degrees, float seconds);
void StopRocking(const Ref<Transform>& target);
