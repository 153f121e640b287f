#include "engine/anim/BoneFollower.h"

#include "engine/anim/Skeleton.h"

void BoneFollower::SetBoneName(const String& name) {
    _boneName = name;
    if (IsRunning()) Follow();
}

void BoneFollower::Follow() {
    const Ref<GameObject> parent = GetGameObject()->GetParent();
    const Ref<Skeleton> skeleton = parent ? parent->GetComponentInParent<Skeleton>() : nullptr;
    const Ref<Bone> bone = skeleton ? skeleton->FindBone(_boneName) : nullptr;
    if (!bone) return;

    // The way through the world is lost while a window that opens has a scale of 0.
    if (skeleton->GetGameObject() == parent) GetTransform()->SetLocalPosition(bone->GetPosition());
    else GetTransform()->SetPosition(bone->GetWorldPosition());
}
