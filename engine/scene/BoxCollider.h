#pragma once

#include "engine/scene/GameObject.h"

/// A box that can be asked where it is and be hit by a ray, on a figure or a widget alike. It pushes nothing.
class BoxCollider : public Component {
public:
    // In the object's own space; the offset is that of the middle.
    Vector2 Size = {1, 1};
    Vector2 Offset;

    /// The upright rectangle around it in the world, as it stands at this moment.
    Rect GetBounds() const;

    /// The first running collider whose bounds the ray meets; none if there is none. One that holds the origin is met
    /// at once, and of several that are met together the one nearest to the viewer counts.
    static Ref<BoxCollider> Raycast(Vector2 origin, Vector2 direction, float length);
};
