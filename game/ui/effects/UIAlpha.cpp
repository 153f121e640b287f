/*
 * Gathers an object's image and labels once, then sets or fades their alpha together. The control
 * keeps just a shown flag and looks up the parts below it anew on each call.
 */
#include "game/ui/effects/UIAlpha.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

void UIAlpha::OnCreate() {
    if (const Ref<Image> image = GetComponent<Image>()) _graphics.Add(image);
    for (const Ref<Label>& label : GetGameObject()->GetComponents<Label>()) _graphics.Add(label);
    // The last graphic added, a label if there is one, gives the alpha that all of them share.
    if (!_graphics.IsEmpty()) _originAlpha = _graphics.Last()->GetAlpha();
}

void UIAlpha::SetAlpha(float value) {
    if (!GetGameObject()->IsActive()) return;
    // With an origin of 0.8, a value of 1 gives 0.8, while 0.5 stays 0.5.
    for (const Ref<Graphic>& graphic : _graphics) graphic->SetAlpha(std::min(_originAlpha, value));
}

void UIAlpha::Show(float duration) {
    FadeTo(_originAlpha, duration);
}

void UIAlpha::Hide(float duration) {
    FadeTo(0, duration);
}

void UIAlpha::Stop() {
    for (const Ref<Graphic>& graphic : _graphics) Tween::StopAllOf(graphic);
}

void UIAlpha::FadeTo(float alpha, float duration) {
    if (!GetGameObject()->IsActive()) return;
    // An older fade would go on writing its own alpha against the new one.
    Stop();
    for (const Ref<Graphic>& graphic : _graphics) Tween::Fade(graphic, alpha, duration).WithEase(Ease::OutQuad);
}

bool UIAlphaControl::IsSlotShow() const {
    return _slotShow;
}

void UIAlphaControl::SetAlpha(float value) {
    for (const Ref<UIAlpha>& part : GetComponentsInChildren<UIAlpha>()) part->SetAlpha(value);
    if (value == 0) _slotShow = false;
}

void UIAlphaControl::Show(float duration) {
    // Sets the flag and tests its old value in one step, so a second `Show` in a row does not
    // restart the fade.
    if (std::exchange(_slotShow, true)) return;
    for (const Ref<UIAlpha>& part : GetComponentsInChildren<UIAlpha>()) part->Show(duration);
}

void UIAlphaControl::Hide(float duration) {
    if (!std::exchange(_slotShow, false)) return;
    for (const Ref<UIAlpha>& part : GetComponentsInChildren<UIAlpha>()) part->Hide(duration);
}

void UIAlphaControl::Stop() {
    for (const Ref<UIAlpha>& part : GetComponentsInChildren<UIAlpha>()) part->Stop();
}
