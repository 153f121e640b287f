#pragma once

#include "engine/scene/Component.h"

/// Keeps its object as large as the content wants: the layout group on it, else the label or the picture.
/// The pivot stays where it is. A size that a group above hands out goes first.
class SizeFitter final : public Component {
public:
    bool FitsWidth = false;
    bool FitsHeight = false;
};
