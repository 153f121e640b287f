/*
 * Keeps the running animators and skeletons in rosters and gives each its turn in the frame.
 * Components enter themselves; Run drops them once they no longer run. Tweens advance before
 * clips, so where both write the same value the clip's stays.
 */
#include "engine/anim/Animations.h"

#include "engine/anim/Animator.h"
#include "engine/anim/Skeleton.h"
#include "engine/anim/TweenState.h"

namespace {

template <class T>
class Roster {
public:
    void Enter(const Ref<T>& component) {
        if (std::ranges::count(_members, component) == 0) _members.push_back(component);
    }

    /// Those that are switched on meanwhile get their turn too.
    void Run(void (T::*step)()) {
        // Goes by index because a step may enter new members, and growing the vector would
        // invalidate iterators. Erasing waits until after the loop for the same reason.
        for (size_t i = 0; i < _members.size(); ++i)
            if (IsRunning(_members[i])) (*_members[i].*step)();
        std::erase_if(_members, std::not_fn(IsRunning));
    }

private:
    static bool IsRunning(const Ref<T>& component) { return component && component->IsRunning(); }

    std::vector<Ref<T>> _members;
};

struct Rosters {
    Roster<Animator> animators;
    Roster<Skeleton> skeletons;
};

Rosters& TheRosters() {
    // Never deleted, so no destructor runs at process exit.
    static auto* rosters = new Rosters;
    return *rosters;
}

} // namespace

void Animations::Advance() {
    Internal::TweenState::AdvanceAll();
    TheRosters().animators.Run(&Animator::AdvanceFrame);
    TheRosters().skeletons.Run(&Skeleton::AdvanceFrame);
}

void Animations::ShowFirstPoses() {
    TheRosters().animators.Run(&Animator::ShowFirstPose);
}

void Animations::Reset() {
    Internal::TweenState::Reset();
    TheRosters() = {};
}

void Animations::Enter(const Ref<Animator>& animator) {
    TheRosters().animators.Enter(animator);
}

void Animations::Enter(const Ref<Skeleton>& skeleton) {
    TheRosters().skeletons.Enter(skeleton);
}
