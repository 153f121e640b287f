/*
 * Keeps a list of graphics, each with the alpha it had when collected, and runs one joined tween
 * over them. Fading in returns each to its stored alpha, while fading out starts from whatever
 * alpha they have. The list is a snapshot, so graphics added later need another
 * `OnInitComponentInfo`.
 */
#include "game/ui/effects/UIFadeBase.h"

#include "engine/anim/Skeleton.h"
#include "engine/ui/Image.h"
#include "engine/ui/RichLabel.h"

void UIFadeBase::AwakeImpl() {
    MessageListener::AwakeImpl();
    OnInitComponentInfo();
}

void UIFadeBase::OnInitComponentInfo() {
    // Collecting in the middle of a fade would store the half-faded alpha.
    _listComponent.Clear();
    for (const Ref<Graphic>& graphic : GetComponentsInChildren<Graphic>())
        if (graphic.As<Image>() || graphic.As<RichLabel>() || graphic.As<Skeleton>())
            _listComponent.Add({graphic, graphic->GetAlpha()});
}

Tween UIFadeBase::OnFadeOut(float fadeTime, float delay) {
    return FadeAll(false, fadeTime, delay);
}

Tween UIFadeBase::OnFadeIn(float fadeTime, float delay) {
    // Clears them at once, so that nothing shows during the delay.
    ZeroAlphaComponent();
    return FadeAll(true, fadeTime, delay);
}

void UIFadeBase::OnFadeOutImedi() {
    // A running fade would overwrite the zero.
    Kill();
    ZeroAlphaComponent();
}

void UIFadeBase::ZeroAlphaComponent() {
    for (const ComponentInfo& info : _listComponent)
        if (info.Com) info.Com->SetAlpha(0);
}

void UIFadeBase::ToOneOriAlphaComponent() {
    for (ComponentInfo& info : _listComponent.View()) info.OriAlpha = 1;
}

void UIFadeBase::Kill() {
    _fadeSeq.Stop();
}

Tween UIFadeBase::FadeAll(bool visible, float fadeTime, float delay) {
    Kill();
    List<Tween> fades;
    for (const ComponentInfo& info : _listComponent)
        if (info.Com) fades.Add(Tween::Fade(info.Com, visible ? info.OriAlpha : 0, fadeTime).WithDelay(delay));
    return _fadeSeq = Tween::Together(fades);
}
