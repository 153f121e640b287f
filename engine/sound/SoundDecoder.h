#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

#include "engine/sound/StereoSample.h"

namespace Internal {

/// Reads the samples of a sound file that lies in memory, and that must outlast the decoder.
class SoundDecoder {
public:
    /// Throws `FormatError` for what is no sound, is empty or has more than two channels.
    explicit SoundDecoder(std::string_view content);
    ~SoundDecoder();

    int GetSampleRate() const;
    int64_t GetSampleCount() const;

    /// Gives the number of samples read, which is 0 at the end. A single channel goes to both sides.
    size_t Read(std::span<StereoSample> samples);
    void Seek(int64_t sample);

private:
    struct File;

    std::unique_ptr<File> _file;
};

} // namespace Internal
