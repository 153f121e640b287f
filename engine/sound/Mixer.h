#pragma once

#include <span>

#include "engine/sound/StereoSample.h"

/// Where all sound goes: to the sound device once that has been opened, else into memory, one frame's worth of real
/// time in each frame. So sounds end on time without a device too, and a test can listen.
class Mixer {
public:
    /// Of what is mixed into memory.
    static constexpr int SampleRate = 44100;

    /// Comes before the first sound. Without a device it says so in the log.
    static void OpenDevice();

    /// Holds all sound where it is, for the time in which no frames run.
    static void SetSuspended(bool suspended);

    /// What the last frame has mixed into memory; empty until the first sound.
    static std::span<const StereoSample> ViewLastFrame();

    /// Makes sure that sounds have somewhere to go.
    static void Prepare();
    static void MixFrame();

    /// Every sound must have ended before.
    static void Close();
};
