#pragma once

#include "engine/files/Resources.h"
#include "engine/math/Geometry.h"

namespace Internal {
class Rig;
}

/// A figure's bones, pictures, skins and animations, from a file Name.skeleton.json; README.md tells how one is
/// written. All names match exactly.
class SkeletonData final : public Asset {
public:
    static Ref<SkeletonData> Load(const String& path);

    /// In the order of the file.
    List<String> GetAnimationNames() const;
    bool HasAnimation(const String& name) const;

    /// In seconds. For an animation that is missing, the time that playing it takes all the same.
    float GetDuration(const String& animation) const;

    /// Around the set-up pose without a skin, in interface units.
    Rect GetBounds() const;

private:
    friend class Skeleton;

    Ref<Internal::Rig> _rig;
};
