#pragma once

#include "engine/scene/Component.h"

class Graphic;

/// Lets the sprite renderer or the image of its object twinkle for as long as it lives.
class RandomFadeInOut : public Component {
public:
    // The ranges from which each fade draws its alpha and its game seconds.
    float Min = 0;
    float Max = 1;
    float DurationMin = 1;
    float DurationMax = 1;
    float DelayMin = 0;
    float DelayMax = 0;

    void FadeInOut();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    Ref<Graphic> _renderObject;
};
