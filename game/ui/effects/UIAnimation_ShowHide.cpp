/*
 * Runs one of two animators at a time and polls it each frame until its normalized time reaches 1,
 * then switches it off and calls the stored handlers.
 */
#include "game/ui/effects/UIAnimation_ShowHide.h"

#include "engine/anim/Animator.h"

void UIAnimation_ShowHide::Show(const AnimationCallBack& onFinish) {
    HideAnimator->GetTransform()->SetLocalScale({1, 1, 1});
    Play(ShowAnimator, HideAnimator, onFinish);
}

void UIAnimation_ShowHide::Hide(const AnimationCallBack& onFinish) {
    Play(HideAnimator, ShowAnimator, onFinish);
}

void UIAnimation_ShowHide::Play(const Ref<Animator>& animator, const Ref<Animator>& other,
                                const AnimationCallBack& onFinish) {
    _play = true;
    // This also drops handlers added to the public event from outside.
    OnFinish.Clear();
    OnFinish.Add(onFinish);
    other->SetEnabled(false);
    animator->SetEnabled(true);
    animator->Restart();
}

void UIAnimation_ShowHide::OnFrame() {
    if (!_play) return;
    // `Play` leaves just one animator switched on, so this tells which one runs.
    const Ref<Animator> animator = ShowAnimator->IsEnabled() ? ShowAnimator : HideAnimator;
    if (animator->GetNormalizedTime() < 1) return;

    // The handlers come last, since they may start the next animation.
    animator->SetEnabled(false);
    _play = false;
    OnFinish();
}
