/*
 * Decodes a sound file in memory with libsndfile, which fetches the bytes through the functions of
 * `Cursor`. The constructor opens the file and checks its format; then each `Read` goes on where
 * the last one ended, or where `Seek` has put it.
 */
#include "engine/sound/SoundDecoder.h"

#include <sndfile.h>

#include "engine/object/Error.h"

namespace Internal {

namespace {

/// A file in memory, as the library reads one.
struct Cursor {
    static sf_count_t Length(void* cursor) { return std::ssize(static_cast<Cursor*>(cursor)->content); }
    static sf_count_t Tell(void* cursor) { return static_cast<Cursor*>(cursor)->offset; }

    static sf_count_t Seek(sf_count_t distance, int from, void* cursor) {
        const sf_count_t origin = from == SEEK_END ? Length(cursor) : from == SEEK_CUR ? Tell(cursor) : 0;
        // The offset is held within the content: of 100 bytes, 30 back from the end gives 70, and
        // a target of 130 gives 100. `Read` relies on this, since `string_view::copy` throws for a
        // start beyond the end.
        return static_cast<Cursor*>(cursor)->offset = std::clamp<sf_count_t>(origin + distance, 0, Length(cursor));
    }

    static sf_count_t Read(void* target, sf_count_t count, void* cursor) {
        auto& [content, offset] = *static_cast<Cursor*>(cursor);
        const size_t copied = content.copy(static_cast<char*>(target), count, offset);
        offset += copied;
        return copied;
    }

    std::string_view content;
    sf_count_t offset = 0;
};

} // namespace

// Lives on the heap, so that the cursor's address, which the library holds, stays the same. The
// handle comes last and is destroyed first, while the cursor is still there for `sf_close`.
struct SoundDecoder::File {
    Cursor cursor;
    SF_INFO format{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> handle{nullptr, sf_close};
};

SoundDecoder::SoundDecoder(std::string_view content) : _file(new File{{content}}) {
    SF_VIRTUAL_IO access{Cursor::Length, Cursor::Seek, Cursor::Read, nullptr, Cursor::Tell};
    _file->handle.reset(sf_open_virtual(&access, SFM_READ, &_file->format, &_file->cursor));
    if (!_file->handle) throw FormatError(fmt::format("no sound can be read: {}", sf_strerror(nullptr)));
    if (_file->format.channels > 2) throw FormatError("the sound has more than two channels");
    // `Playback::SetLoop` takes a remainder by this count, so zero must not get through.
    if (GetSampleCount() <= 0 || GetSampleCount() == SF_COUNT_MAX) throw FormatError("the sound is empty or cut off");
}

SoundDecoder::~SoundDecoder() = default;

int SoundDecoder::GetSampleRate() const {
    return _file->format.samplerate;
}

int64_t SoundDecoder::GetSampleCount() const {
    return _file->format.frames;
}

size_t SoundDecoder::Read(std::span<StereoSample> samples) {
    const size_t channels = _file->format.channels;
    std::vector<float> values(samples.size() * channels);
    // A negative result would become a huge `size_t`, so it counts as nothing read.
    const size_t count = std::max<sf_count_t>(sf_readf_float(_file->handle.get(), values.data(), samples.size()), 0);
    // The right side takes the last channel of the frame. For i = 3, two channels give values 6
    // and 7, and a single one gives value 3 twice.
    for (size_t i = 0; i < count; ++i) samples[i] = {values[i * channels], values[(i + 1) * channels - 1]};
    return count;
}

void SoundDecoder::Seek(int64_t sample) {
    sf_seek(_file->handle.get(), sample, SEEK_SET);
}

} // namespace Internal
