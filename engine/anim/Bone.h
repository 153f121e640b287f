#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/String.h"

class Skeleton;

/// A bone of one skeleton, as it stands whenever it is asked; that is this frame's pose from `OnLateFrame` on.
/// Once the skeleton is destroyed, or has data without a bone of this name, it rests at the origin.
class Bone final : public Object {
public:
    Bone(const Ref<Skeleton>& skeleton, const String& name);

    String GetName() const { return _name; }
    Vector3 GetWorldPosition() const;

    // In the space of the skeleton's object. Rotation and scale are the sum and the product along the parents.
    Vector3 GetPosition() const;
    float GetRotation() const;
    Vector2 GetScale() const;

private:
    /// Calls with the pose of this bone, then with those of its parents.
    void VisitChain(auto visit) const;

    Ref<Skeleton> _skeleton;
    String _name;
};
