/*
 * Streams one clip through an OpenAL source as a queue of short buffers. Each `Advance` drops the
 * buffers that were heard, decodes more and starts or pauses the source, until the decoder has no
 * more and the queue runs empty. `_queued` mirrors the source's queue in the same order, and
 * `_samplesBeforeQueue` counts what was dropped, from which `SetLoop` finds the place being heard.
 */
#include "engine/sound/Playback.h"

#include <AL/al.h>
#include <AL/alext.h>

#include "engine/object/Log.h"
#include "engine/sound/Mixer.h"

namespace Internal {

namespace {

// Four seconds ahead outlast a long load; they are gathered a chunk a frame, so that a burst of sounds is not felt.
constexpr int ChunksPerSecond = 8;
constexpr size_t LeastChunks = 2;
constexpr size_t MostChunks = 32;

} // namespace

Playback::Playback(const Ref<SoundClip>& clip, bool loop) : _clip(clip), _decoder(clip->ViewContent()), _loop(loop) {
    Mixer::Prepare();
    alGenSources(1, &_voice);
    if (_voice) alSourcei(_voice, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
    else Log::Warning("The sound {} is left out: too many are playing", clip->GetName());
}

Playback::~Playback() {
    if (!_voice) return;
    DropAllChunks();
    alDeleteSources(1, &_voice);
}

void Playback::SetLoop(bool loop) {
    const bool stopsLooping = std::exchange(_loop, loop) && !loop;
    if (!stopsLooping || !_voice) return;

    // Further rounds may be queued already, so the queue begins anew at the place that is being heard.
    DropHeardChunks();
    // The offset counts from the head of the queue and must be read before `DropAllChunks` rewinds
    // the source. In a clip of 1000 samples, 2300 dropped and an offset of 150 give 2450 % 1000 =
    // 450. The next `Advance` fills the queue from there.
    _samplesBeforeQueue = (_samplesBeforeQueue + Ask(AL_SAMPLE_OFFSET)) % _decoder.GetSampleCount();
    DropAllChunks();
    _decoder.Seek(_samplesBeforeQueue);
}

bool Playback::Advance(float volume, float pitch) {
    if (!_voice) return false;
    alSourcef(_voice, AL_GAIN, volume);
    alSourcef(_voice, AL_PITCH, pitch);

    const bool sounding = Ask(AL_SOURCE_STATE) == AL_PLAYING;
    // Heard chunks must go before the source is started below: one that has stopped begins again
    // at the head of its queue and would repeat them.
    DropHeardChunks();
    // Below 32 chunks one is added, and a second only if there are still fewer than 2. An empty
    // queue thus grows to 2 at once, and one of 5 to 6.
    if (_queued.size() < MostChunks)
        while (QueueChunk() && _queued.size() < LeastChunks) {}
    if (_queued.empty()) return false;

    // This also takes up a sound that ran dry during a long frame.
    if (!sounding && !_paused) alSourcePlay(_voice);
    if (sounding && _paused) alSourcePause(_voice);
    return true;
}

int Playback::Ask(int property) const {
    ALint value = 0;
    alGetSourcei(_voice, property, &value);
    return value;
}

bool Playback::QueueChunk() {
    // At 44100 samples a second this is 5513. The added one keeps the size above zero at rates
    // below 8.
    std::vector<StereoSample> samples(_decoder.GetSampleRate() / ChunksPerSecond + 1);
    size_t count = _decoder.Read(samples);
    // A loop fills the chunk from the start of the clip as often as needed, so no gap is heard: a
    // clip of 2000 samples brings the count to 2000, 4000 and 5513. A read that gives nothing ends
    // it.
    for (size_t added = 1; _loop && added > 0 && count < samples.size(); count += added) {
        _decoder.Seek(0);
        added = _decoder.Read(std::span(samples).subspan(count));
    }
    if (count == 0) return false;

    Chunk& chunk = _queued.emplace_back(Chunk{0, count});
    alGenBuffers(1, &chunk.buffer);
    alBufferData(chunk.buffer, AL_FORMAT_STEREO_FLOAT32, samples.data(), count * sizeof(StereoSample),
                 _decoder.GetSampleRate());
    alSourceQueueBuffers(_voice, 1, &chunk.buffer);
    return true;
}

void Playback::DropHeardChunks() {
    for (int heard = Ask(AL_BUFFERS_PROCESSED); heard > 0; --heard) {
        Chunk& chunk = _queued.front();
        alSourceUnqueueBuffers(_voice, 1, &chunk.buffer);
        alDeleteBuffers(1, &chunk.buffer);
        _samplesBeforeQueue += chunk.sampleCount;
        _queued.pop_front();
    }
}

void Playback::DropAllChunks() {
    // OpenAL lets buffers be detached only from a source that neither plays nor pauses, and
    // deleted only once they are detached; hence this order.
    alSourceRewind(_voice);
    alSourcei(_voice, AL_BUFFER, 0);
    for (const Chunk& chunk : std::exchange(_queued, {})) alDeleteBuffers(1, &chunk.buffer);
}

} // namespace Internal
