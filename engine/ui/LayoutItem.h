#pragma once

#include "engine/scene/Component.h"

/// What an object has to say to the layout group above it.
class LayoutItem final : public Component {
public:
    /// The group neither moves the object nor keeps room for it.
    bool Ignored = false;

    /// Counts instead of anything measured or handed out, except in a grid. Below 0 it is not stated.
    float Width = -1;
    float Height = -1;
};
