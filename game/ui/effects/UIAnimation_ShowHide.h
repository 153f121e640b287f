#pragma once

#include "engine/object/Callback.h"
#include "engine/scene/Component.h"

class Animator;

/// A show and a hide animation, each the default state of an animator of its own. A new one drops the one that plays,
/// together with its callback.
class UIAnimation_ShowHide : public Component {
public:
    using AnimationCallBack = Callback<void()>;

    Ref<Animator> ShowAnimator;
    Ref<Animator> HideAnimator;
    Event<void()> OnFinish;

    void Show(const AnimationCallBack& onFinish);
    void Hide(const AnimationCallBack& onFinish);

protected:
    void OnFrame() override;

private:
    void Play(const Ref<Animator>& animator, const Ref<Animator>& other, const AnimationCallBack& onFinish);

    bool _play = false;
};
