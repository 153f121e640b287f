#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

/// Fades the images, rich labels and skeletons on and below its object together, each back to its own alpha.
class UIFadeBase : public MessageListener {
public:
    struct ComponentInfo {
        Ref<Graphic> Com;
        float OriAlpha = 1;
    };

    /// Collects the graphics that are switched on, with the alpha that they have now.
    void OnInitComponentInfo();

    // Each takes the place of the fade that runs. In game seconds.
    Tween OnFadeOut(float fadeTime, float delay);
    Tween OnFadeIn(float fadeTime, float delay);
    void OnFadeOutImedi();

    /// Leaves a running fade alone.
    void ZeroAlphaComponent();

    /// From now on, fading in ends opaque.
    void ToOneOriAlphaComponent();
    void Kill();

protected:
    void AwakeImpl() override;

private:
    Tween FadeAll(bool visible, float fadeTime, float delay);

    Tween _fadeSeq;
    List<ComponentInfo> _listComponent;
};
