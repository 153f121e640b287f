#pragma once

#include <deque>

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundDecoder.h"

namespace Internal {

/// One playing of one clip. It is heard from its first `Advance` until it runs out or is destructed.
class Playback {
public:
    Playback(const Ref<SoundClip>& clip, bool loop);
    Playback(const Playback&) = delete;
    ~Playback();

    void SetLoop(bool loop);

    bool IsPaused() const { return _paused; }
    void SetPaused(bool paused) { _paused = paused; }

    /// Once a frame: hands the settings to the mixer and decodes further ahead. False when all has been heard.
    bool Advance(float volume, float pitch);

private:
    struct Chunk {
        unsigned buffer;
        size_t sampleCount;
    };

    int Ask(int property) const;
    bool QueueChunk();
    void DropHeardChunks();
    void DropAllChunks();

    Ref<SoundClip> _clip;
    SoundDecoder _decoder;
    bool _loop;
    bool _paused = false;
    unsigned _voice = 0; // 0 when the mixer had none left
    std::deque<Chunk> _queued;
    int64_t _samplesBeforeQueue = 0;
};

} // namespace Internal
