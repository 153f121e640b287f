#pragma once

#include "engine/anim/Ease.h"
#include "engine/object/Ref.h"
#include "engine/object/String.h"

class GameObject;
class Skeleton;
class SkeletonData;

/// What the widgets that show a character have in common.
class Figure {
public:
    static constexpr float FadeInDuration = 0.1f; // real seconds
    static constexpr Ease FadeInEase = Ease::Linear;
    static constexpr char SkinName[] = "skin01";
    static constexpr char RestingAnimation[] = "Stand";

    /// The last child of `parent`. It takes no touches, and is clear until it is faded in.
    static Ref<Skeleton> Create(const Ref<SkeletonData>& data, const String& name, const Ref<GameObject>& parent);
    /// For every frame: the time scale drives a figure, but does not stop it.
    static void KeepMovingWhilePaused(const Ref<Skeleton>& figure);
    static void SetFlip(const Ref<GameObject>& figure, bool flip);
};
