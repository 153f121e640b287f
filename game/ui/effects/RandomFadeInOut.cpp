/*
 * Keeps one graphic fading in a chain: each fade, once complete, calls `FadeInOut` again, which
 * draws a new alpha, duration and delay.
 */
#include "game/ui/effects/RandomFadeInOut.h"

#include "engine/anim/Tween.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/math/Random.h"
#include "engine/ui/Image.h"

void RandomFadeInOut::OnCreate() {
    _renderObject = GetComponent<SpriteRenderer>();
    // A sprite renderer comes first; without either component the chain never starts.
    if (!_renderObject) _renderObject = GetComponent<Image>();
}

void RandomFadeInOut::OnFirstFrame() {
    FadeInOut();
}

void RandomFadeInOut::FadeInOut() {
    if (!_renderObject) return;
    const float value = Random::Range(Min, Max);
    const float duration = Random::Range(DurationMin, DurationMax);
    const float delay = Random::Range(DelayMin, DelayMax);
    Tween::Fade(_renderObject, value, duration).WithDelay(delay).OnComplete(this, &RandomFadeInOut::FadeInOut);
}
