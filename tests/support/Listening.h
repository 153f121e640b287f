#pragma once

#include <span>
#include <vector>

#include "engine/sound/StereoSample.h"

/// Steps so many seconds of frames, and gives all that was to be heard in them, at `Mixer::SampleRate`.
std::vector<StereoSample> Listen(float realSeconds);

/// The amplitude of one frequency on the left side.
float MeasureTone(std::span<const StereoSample> samples, float hertz);

/// The largest value on either side.
float MeasurePeak(std::span<const StereoSample> samples);
