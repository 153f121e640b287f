#pragma once

#include "engine/scene/Component.h"

/// Keeps its object on a bone of the nearest skeleton above it. Without that bone the object stays where it is.
class BoneFollower : public Component {
public:
    String GetBoneName() const { return _boneName; }

    /// On a running follower the object is in place when the call returns.
    void SetBoneName(const String& name);

protected:
    void OnEnable() override { Follow(); }
    void OnLateFrame() override { Follow(); }

private:
    void Follow();

    String _boneName;
};
