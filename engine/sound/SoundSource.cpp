/*
 * Turns calls on a sound source into playbacks: one of its own for the set clip, and others beside
 * it for `PlayOnce`. `Begin` makes them and enters the source in `BusySources`. `AdvanceAll` goes
 * through that list, passes on volume and pitch, and drops the playbacks that have ended and the
 * sources with none left. `Stop` only lets go of the playbacks; the source leaves the list at the
 * next `AdvanceAll`.
 */
#include "engine/sound/SoundSource.h"

#include "engine/math/Numbers.h"
#include "engine/object/Log.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Playback.h"

using Internal::Playback;

namespace {

constexpr float LowestPitch = 0.1f;
constexpr float HighestPitch = 4;

/// Those that have a sound under way, paused or not.
std::vector<Ref<SoundSource>>& BusySources() {
    // Never deleted, so that no playback is destructed by way of this list while the program
    // exits.
    static auto* sources = new std::vector<Ref<SoundSource>>;
    return *sources;
}

} // namespace

SoundSource::SoundSource() = default;
SoundSource::~SoundSource() = default;

void SoundSource::SetClip(const Ref<SoundClip>& clip) {
    // Setting the same clip again lets it play on. Another clip ends the source's own playback,
    // but not those of `PlayOnce`.
    if (std::exchange(_clip, clip) != clip) _ownPlayback = nullptr;
}

void SoundSource::SetLoop(bool loop) {
    _loop = loop;
    if (_ownPlayback) _ownPlayback->SetLoop(loop);
}

void SoundSource::SetVolume(float volume) {
    if (std::isnan(volume)) return Log::Error("The volume of {} is not a number", ToString());
    _volume = Clamp01(volume);
}

void SoundSource::SetPitch(float pitch) {
    // `std::clamp` would hand NaN back, as every comparison with it is false. The old pitch stays.
    if (std::isnan(pitch)) return Log::Error("The pitch of {} is not a number", ToString());
    _pitch = std::clamp(pitch, LowestPitch, HighestPitch);
}

void SoundSource::Play() {
    // A paused sound goes on from its place, and `Resume` takes the paused `PlayOnce` sounds
    // along. One that is not paused starts anew.
    if (_ownPlayback && _ownPlayback->IsPaused()) return Resume();
    _ownPlayback = Begin(_clip, _loop);
}

void SoundSource::PlayOnce(const Ref<SoundClip>& clip) {
    if (auto playback = Begin(clip, false)) _oncePlaybacks.push_back(std::move(playback));
}

void SoundSource::Stop() {
    _ownPlayback = nullptr;
    _oncePlaybacks.clear();
}

void SoundSource::Pause() {
    SetPaused(true);
}

void SoundSource::Resume() {
    SetPaused(false);
}

bool SoundSource::IsPlaying() const {
    // A sound that has run out still counts as playing until the next `Advance` drops it.
    const auto isPlaying = [](const std::unique_ptr<Playback>& playback) { return playback && !playback->IsPaused(); };
    return isPlaying(_ownPlayback) || std::ranges::any_of(_oncePlaybacks, isPlaying);
}

void SoundSource::AdvanceAll() {
    std::erase_if(BusySources(),
                  [](const Ref<SoundSource>& source) { return !source.Readable() || !source->Advance(); });
    // Mixing comes last, so that sounds started and settings changed above are heard in this very
    // frame.
    Mixer::MixFrame();
}

void SoundSource::StopAll() {
    // The list is emptied first, and the loop walks over what was taken out of it.
    for (const Ref<SoundSource>& source : std::exchange(BusySources(), {}))
        if (source.Readable()) source->Stop();
}

void SoundSource::OnEnable() {
    if (PlayOnEnable) Play();
}

std::unique_ptr<Playback> SoundSource::Begin(const Ref<SoundClip>& clip, bool loop) {
    if (IsDestroyed()) Log::Error("The destroyed {} cannot play", ToString());
    if (IsDestroyed() || !clip) return nullptr;
    // A source is entered once however many sounds it has; a second entry would advance its
    // playbacks twice in a frame.
    if (std::ranges::count(BusySources(), Ref<SoundSource>(this)) == 0) BusySources().emplace_back(this);
    return std::make_unique<Playback>(clip, loop);
}

void SoundSource::SetPaused(bool paused) {
    if (_ownPlayback) _ownPlayback->SetPaused(paused);
    for (const auto& playback : _oncePlaybacks) playback->SetPaused(paused);
}

// Gives false when nothing is left to play, which takes the source off the list. Paused sounds
// keep it there, as `Playback::Advance` gives true while chunks are queued.
bool SoundSource::Advance() {
    // Not left to `OnDestroy`, which a source on an object that was never active does not get.
    if (IsDestroyed()) Stop();

    const auto hasEnded = [this](const std::unique_ptr<Playback>& playback) {
        return !playback->Advance(_volume, _pitch);
    };
    if (_ownPlayback && hasEnded(_ownPlayback)) _ownPlayback = nullptr;
    std::erase_if(_oncePlaybacks, hasEnded);
    return _ownPlayback || !_oncePlaybacks.empty();
}
