/*
 * Loads a skeleton file by way of `Resources` and answers questions about its rig. `Load` sets
 * `_rig` before it hands the data on, and the other methods rely on that.
 */
#include "engine/anim/SkeletonData.h"

#include "engine/anim/RigReader.h"

Ref<SkeletonData> SkeletonData::Load(const String& path) {
    constexpr const char* Ending = ".skeleton.json";
    return Resources::Load<SkeletonData>(path, {Ending}, [&](const std::filesystem::path& file) {
        const Ref<SkeletonData> data = New<SkeletonData>();
        data->_rig = Internal::ReadRig(ReadWholeFile(file), path + Ending);
        return data;
    });
}

List<String> SkeletonData::GetAnimationNames() const {
    List<String> names;
    for (const Ref<Internal::Motion>& motion : _rig->motions) names.Add(motion->name);
    return names;
}

bool SkeletonData::HasAnimation(const String& name) const {
    return bool(_rig->FindMotion(name));
}

float SkeletonData::GetDuration(const String& animation) const {
    const Ref<Internal::Motion> motion = _rig->FindMotion(animation);
    return motion ? motion->length : Internal::Motion::MissingLength;
}

Rect SkeletonData::GetBounds() const {
    // Not scaled for the world; only `Skeleton::GetBounds` does that.
    return _rig->Measure(_rig->setUp, _rig->pictures);
}
