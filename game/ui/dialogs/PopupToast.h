#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"

class Label;
class PopupController;

/// A short message that fades in, stays a moment, and drifts away. It runs on real time.
class PopupToast : public Component {
public:
    static constexpr float ShowDelay = 1;
    static constexpr float HideDuration = 0.5f;
    static constexpr float MoveAddY = 50;
    static constexpr float FastHideRate = 0.1f;

    Ref<Transform> MoveTransform;
    Ref<Label> Text;
    Ref<Image> Dialog; // the background

    void Show(const String& text, const Ref<PopupController>& popupController);

    /// Leaves now. `fast` also shortens the way out, of a toast that is on it already too.
    void ForceHide(bool fast);

protected:
    void OnCreate() override;

private:
    Tween Leave(float seconds, float delay);
    void StopTweens();
    void Remove();

    Color _dialogColor;
    Vector3 _moveTransformPos;
    Ref<PopupController> _popupController;
    Tween _moveDuration; // the way out, unless it is the fast one
    bool _hide = false;
};
