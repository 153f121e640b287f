#pragma once

#include "engine/object/Ref.h"

class Animator;
class Skeleton;

/// The frame's steps for everything that is animated.
class Animations {
public:
    /// Delayed calls, tweens, clips, skeletons.
    static void Advance();

    /// For the clips that were started since `Advance`, so that nothing is drawn without its first pose.
    static void ShowFirstPoses();

    /// Drops all that runs, without a call.
    static void Reset();

private:
    friend class Animator;
    friend class Skeleton;

    // They are advanced for as long as they run.
    static void Enter(const Ref<Animator>& animator);
    static void Enter(const Ref<Skeleton>& skeleton);
};
