#pragma once

#include "engine/scene/Component.h"

/// Keeps the drawing and the touches of its object and all below it within the object's rectangle.
/// A mask that is turned keeps them within the upright rectangle around that.
class Mask : public Component {};
