#pragma once

#include "engine/scene/GameObject.h"

/// Runs the layout groups and size fitters, outer ones first. They act in every frame, so whatever else moves a
/// group's child is undone before it is drawn: animate something inside the child instead.
class Layout {
public:
    /// Lays out the object and all below it inside the call, hidden or not, along with the groups that it stands in.
    static void UpdateNow(const Ref<GameObject>& object);

    /// The frame's step, for everything active.
    static void Update();
};
