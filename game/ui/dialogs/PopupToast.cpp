/*
 * Runs a toast through tweens on its text, background and position: a fade in, a wait, then a fade
 * out with an upward drift whose end hands the toast back to its PopupController. Show resets all
 * of this, so one toast can be shown again, even halfway through leaving.
 */
#include "game/ui/dialogs/PopupToast.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/dialogs/PopupController.h"

namespace {

constexpr float FadeInSeconds = 0.2f;

} // namespace

// Keeps the designed alpha and position before Show changes them; later shows start from these
// values.
void PopupToast::OnCreate() {
    _dialogColor = Dialog->GetColor();
    _moveTransformPos = MoveTransform->GetLocalPosition();
}

void PopupToast::Show(const String& text, const Ref<PopupController>& popupController) {
    _popupController = popupController;
    _hide = false;
    StopTweens();
    Text->SetText(text);
    Text->SetAlpha(0);
    Dialog->SetAlpha(0);
    MoveTransform->SetLocalPosition(_moveTransformPos);

    Tween::Fade(Text, 1, FadeInSeconds).WithClock(Clock::Real);
    Tween::Fade(Dialog, _dialogColor.a, FadeInSeconds).WithClock(Clock::Real);
    _moveDuration = Leave(HideDuration, ShowDelay);
}

void PopupToast::ForceHide(bool fast) {
    if (!GetGameObject()->IsActive() || (_hide && !fast)) return;
    // A fast exit is not stored in _moveDuration, so a second fast call finds nothing playing
    // there and removes the toast at once.
    const bool inAHurry = !_moveDuration.IsPlaying();
    // Read before StopTweens ends the tween. With 0.2 seconds elapsed, 0.3 remain, and the fast
    // exit takes 0.03.
    const float secondsLeft = HideDuration - _moveDuration.GetElapsed();
    _hide = true;
    StopTweens();

    if (!fast) _moveDuration = Leave(HideDuration, 0);
    else if (inAHurry) Remove();
    else Leave(secondsLeft * FastHideRate, 0);
}

Tween PopupToast::Leave(float seconds, float delay) {
    // Marks the toast as leaving once the fade begins, after which a plain ForceHide does nothing.
    Tween::Fade(Text, 0, seconds).WithDelay(delay).WithClock(Clock::Real).OnStart(this, [this] { _hide = true; });
    Tween::Fade(Dialog, 0, seconds).WithDelay(delay).WithClock(Clock::Real);
    return Tween::MoveLocalY(MoveTransform, _moveTransformPos.y + MoveAddY, seconds)
        .WithDelay(delay)
        .WithClock(Clock::Real)
        .OnComplete(this, &PopupToast::Remove);
}

void PopupToast::StopTweens() {
    Tween::StopAllOf(Text);
    Tween::StopAllOf(Dialog);
    Tween::StopAllOf(MoveTransform);
}

void PopupToast::Remove() {
    _popupController->RemoveToast(this);
}
