/*
 * Records what the mixer plays while frames are stepped, and measures the recording.
 */
#include "tests/support/Listening.h"

#include <complex>
#include <numbers>

#include "engine/math/Numbers.h"
#include "engine/sound/Mixer.h"
#include "tests/support/Frames.h"

std::vector<StereoSample> Listen(float realSeconds) {
    std::vector<StereoSample> heard;
    for (int left = RoundToInt(realSeconds / FrameSeconds); left > 0; --left) {
        // The step comes first, since the mixer's view holds just the last frame; copying it keeps
        // the samples.
        StepFrames();
        heard.insert(heard.end(), Mixer::ViewLastFrame().begin(), Mixer::ViewLastFrame().end());
    }
    return heard;
}

float MeasureTone(std::span<const StereoSample> samples, float hertz) {
    const double step = 2 * std::numbers::pi * hertz / Mixer::SampleRate;
    std::complex<double> sum;
    for (size_t i = 0; i < samples.size(); ++i) sum += double(samples[i].left) * std::polar(1.0, step * i);
    // A tone of amplitude 0.5 over 1000 samples of whole cycles sums to about 250, and 2 * 250 /
    // 1000 gives 0.5 back.
    return samples.empty() ? 0 : 2 * std::abs(sum) / samples.size();
}

float MeasurePeak(std::span<const StereoSample> samples) {
    float peak = 0;
    for (const auto [left, right] : samples) peak = std::max({peak, std::abs(left), std::abs(right)});
    return peak;
}
