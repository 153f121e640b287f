/*
 * Maps a share of time to a share of change. The basic curves speed up from the start; the Out and
 * InOut forms are built from them by turning or joining, so a new curve needs just its In form.
 */
#include "engine/anim/Ease.h"

#include <cmath>
#include <numbers>

namespace {

using Curve = float (*)(float);

float Sine(float t) {
    return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
}

float Quad(float t) {
    return t * t;
}

float Cubic(float t) {
    return t * t * t;
}

float Quart(float t) {
    return Quad(Quad(t));
}

float Back(float t) {
    constexpr float Pull = 1.7f;
    // Dips below 0 first: at 0.5 it gives 0.25 * (1.35 - 1.7), about -0.09.
    return t * t * ((Pull + 1) * t - Pull);
}

float Mirrored(Curve in, float t) {
    return 1 - in(1 - t);
}

// Each half runs the curve at double speed and half height, meeting at 0.5.
float BothEnds(Curve in, float t) {
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

} // namespace

float ApplyEase(Ease ease, float share) {
    if (share >= 1) return 1;
    // Written as a negation so that NaN ends here too.
    if (!(share > 0)) return 0;

    switch (ease) {
    case Ease::Linear: return share;
    case Ease::InSine: return Sine(share);
    case Ease::OutSine: return Mirrored(Sine, share);
    case Ease::InOutSine: return BothEnds(Sine, share);
    case Ease::InQuad: return Quad(share);
    case Ease::InOutQuad: return BothEnds(Quad, share);
    case Ease::InCubic: return Cubic(share);
    case Ease::OutCubic: return Mirrored(Cubic, share);
    case Ease::InOutCubic: return BothEnds(Cubic, share);
    case Ease::InQuart: return Quart(share);
    case Ease::OutQuart: return Mirrored(Quart, share);
    case Ease::InOutQuart: return BothEnds(Quart, share);
    case Ease::InBack: return Back(share);
    case Ease::OutBack: return Mirrored(Back, share);
    case Ease::InOutBack: return BothEnds(Back, share);
    case Ease::Jump: return 0;
    default: return Mirrored(Quad, share);
    }
}
