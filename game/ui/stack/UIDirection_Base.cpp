/*
 * Shows and hides an object, with room for an animation in between. `Show` and `Hide` keep `_show`
 * and leave the work to `ShowImpl` and `HideImpl`, which also have to run the callback; the
 * versions here do so at once. The fades work on the graphics and alpha values that
 * `UpdateChilder` recorded in `_originAlpha`, so it has to be called again after graphics are
 * added.
 */
#include "game/ui/stack/UIDirection_Base.h"

#include "engine/anim/Tween.h"
#include "engine/draw/SpriteRenderer.h"

namespace {

void ReplaceFade(const Ref<Graphic>& graphic, float alpha, float duration, float delay) {
    // An earlier fade that still runs would pull the alpha another way.
    Tween::StopAllOf(graphic);
    Tween::Fade(graphic, alpha, duration).WithDelay(delay);
}

} // namespace

void UIDirection_Base::AwakeImpl() {
    MessageListener::AwakeImpl();
    UpdateChilder();
}

void UIDirection_Base::Show(const Callback<void()>& callback, bool force) {
    // What is already shown answers at once, unless `force` has `ShowImpl` run again.
    if (_show && !force) return callback();
    _show = true;
    GetGameObject()->SetActive(true);
    ShowImpl(callback);
}

void UIDirection_Base::Hide(const Callback<void()>& callback) {
    if (std::exchange(_show, false)) HideImpl(callback);
    else callback();
}

void UIDirection_Base::ShowImpl(const Callback<void()>& callback) {
    callback();
}

void UIDirection_Base::HideImpl(const Callback<void()>& callback) {
    GetGameObject()->SetActive(false);
    callback();
}

// Records the alpha that a fade-in returns to. Called in the middle of a fade, it would take the
// half-faded value for that.
void UIDirection_Base::UpdateChilder() {
    _originAlpha.Clear();
    for (const Ref<Graphic>& graphic : GetComponentsInChildren<Graphic>(Search::IncludeInactive))
        if (!graphic.As<SpriteRenderer>() && !Ignores.Contains(graphic->GetGameObject()))
            _originAlpha.Set(graphic, graphic->GetAlpha());
}

void UIDirection_Base::DoFadeOutAll(float duration, float delay) {
    // A graphic may have gone since it was recorded, hence the test before its use.
    for (const auto& [graphic, alpha] : _originAlpha)
        if (graphic && graphic->GetGameObject()->IsActiveInTree()) ReplaceFade(graphic, 0, duration, delay);
}

Task UIDirection_Base::DoFadeInAll(float duration, float delay) {
    SetTransparencyAll();
    co_await NextFrame();
    // Each graphic returns to its own value: one recorded at 0.5 ends at 0.5, not at 1.
    for (const auto& [graphic, alpha] : _originAlpha)
        if (graphic) ReplaceFade(graphic, alpha, duration, delay);
}

void UIDirection_Base::SetTransparencyAll() {
    for (const auto& [graphic, alpha] : _originAlpha)
        if (graphic) graphic->SetAlpha(0);
}
