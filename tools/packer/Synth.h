#pragma once

#include "engine/sound/StereoSample.h"
#include "tools/packer/Job.h"
#include "tools/packer/Score.h"

namespace Packer {

constexpr int SampleRate = 44100;

/// As loud as the score's peak says. What rings on past the end of a loop is heard at its beginning; any other sound
/// lasts until it has died away.
std::vector<StereoSample> Render(const Score& score);

/// Name.score.json becomes Name.ogg, so that no sound file needs to be committed.
void ConvertScore(Job& job);

} // namespace Packer
