/*
 * Computes a bone's place from the skeleton's current pose by walking from the bone up to its root
 * at every call. Nothing is cached, and without a skeleton or bone the walk visits nothing and the
 * starting values are returned.
 */
#include "engine/anim/Bone.h"

#include "engine/anim/Skeleton.h"

using Internal::BonePose;

Bone::Bone(const Ref<Skeleton>& skeleton, const String& name) : _skeleton(skeleton), _name(name) {}

void Bone::VisitChain(auto visit) const {
    if (!_skeleton) return;
    const Internal::Rig& rig = *_skeleton->_rig;
    const Internal::Pose& pose = _skeleton->GetPose();
    for (int bone = rig.FindBone(_name); bone >= 0; bone = rig.bones[bone].parent) visit(pose.bones[bone]);
}

Vector3 Bone::GetWorldPosition() const {
    return _skeleton ? _skeleton->GetTransform()->ToWorld(GetPosition()) : Vector3();
}

Vector3 Bone::GetPosition() const {
    Vector3 position;
    // Starts at the bone's own origin; each matrix carries the point into the parent's space, so
    // the order from child to parent matters.
    VisitChain([&](const BonePose& bone) { position = bone.ToMatrix().Apply(position); });
    return _skeleton ? position * _skeleton->GetUnit() : position;
}

float Bone::GetRotation() const {
    float rotation = 0;
    VisitChain([&](const BonePose& bone) { rotation += bone.rotation; });
    return rotation;
}

Vector2 Bone::GetScale() const {
    Vector2 scale = {1, 1};
    VisitChain([&](const BonePose& bone) { scale = scale * bone.scale; });
    return scale;
}
