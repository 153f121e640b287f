#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"

namespace Internal {
class Playback;
}

/// Plays its clip, and any number of others over it. It goes on when its object is switched off and at any time scale,
/// and ends with the object.
///
/// A sound begins at the end of the frame, so volume and pitch that are set right after the call count from its start.
class SoundSource final : public Component {
public:
    SoundSource();
    ~SoundSource() override;

    bool PlayOnEnable = false;

    /// Another clip stops the one that is playing.
    Ref<SoundClip> GetClip() const { return _clip; }
    void SetClip(const Ref<SoundClip>& clip);

    /// Switched off, the round that is being heard is the last.
    bool IsLoop() const { return _loop; }
    void SetLoop(bool loop);

    /// 0 to 1.
    float GetVolume() const { return _volume; }
    void SetVolume(float volume);

    /// The speed, from 0.1 to 4; 2 is an octave higher.
    float GetPitch() const { return _pitch; }
    void SetPitch(float pitch);

    /// Plays the clip from its start, or on from where it was paused. Without a clip nothing happens.
    void Play();

    /// Plays a clip once, over whatever the source is playing. None does nothing.
    void PlayOnce(const Ref<SoundClip>& clip);

    // These take in the clips that are played once.
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;

    /// The frame's step for all sound.
    static void AdvanceAll();
    static void StopAll();

protected:
    void OnEnable() override;

private:
    std::unique_ptr<Internal::Playback> Begin(const Ref<SoundClip>& clip, bool loop);
    void SetPaused(bool paused);
    bool Advance();

    Ref<SoundClip> _clip;
    bool _loop = false;
    float _volume = 1;
    float _pitch = 1;
    std::unique_ptr<Internal::Playback> _ownPlayback;
    std::vector<std::unique_ptr<Internal::Playback>> _oncePlaybacks;
};
