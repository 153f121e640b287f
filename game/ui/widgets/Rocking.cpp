/*
 * Turns the target to an angle and, on completion, starts again with the sign changed; stopping
 * also resets the rotation.
 */
#include "game/ui/widgets/Rocking.h"

#include "engine/anim/Tween.h"

void StartRocking(const Ref<Transform>& target, float degrees, float seconds) {
    Tween::StopAllOf(target);
    Tween::Rotate(target, {0, 0, degrees}, seconds).OnComplete(target, [=] {
        StartRocking(target, -degrees, seconds);
    });
}

void StopRocking(const Ref<Transform>& target) {
    Tween::StopAllOf(target);
    target->SetLocalRotation({});
}
