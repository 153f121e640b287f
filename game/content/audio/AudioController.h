#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class Data_Option;
class Msg_BattlePlaySound;
class ObjectSpawnPool;
class SoundClip;
class SoundSource;

/// Plays every sound of the game, on request by name: music on a source of its own, all else on sources from the pool
/// on the same object. Until `Call_Audio_Ready` only the logo's voice and the download screen's music are heard.
class AudioController : public MessageListener {
public:
    enum class Type_Audio { Skill, FX, Voice, Voice_One, Voice_Logo, Voice_LastOne, Condition, BGM, BGM_Local, Gacha };

    static constexpr float BaseVolum_BGM = 0.3f;
    static constexpr float BaseVolum_FX = 1;
    static constexpr float BaseVolum_VOICE = 0.8f;
    static constexpr float OneVoiceDelay = 0.3f;      // real seconds of silence between two `Voice_One`
    static constexpr int SOUND_PLAY_LIMIT_COUNT = 20; // with more sources in use, no further sound starts
    static constexpr char AudioSourceObjectName[] = "AudioSource";
    static constexpr char SoundDirectory[] = "Audios/";

    /// Gives the clip's length in seconds; 0 for a loop, and when nothing starts. `force` lifts the limit of sources,
    /// `muteForce` the player's mute, and without `runtimeLoad` only a clip that is already loaded plays.
    float PlayFX(const String& audio, bool loop = false, Type_Audio auditoType = Type_Audio::FX, float volume = 1,
                 float pitch = 1, bool force = false, bool muteForce = false, bool runtimeLoad = true);

    /// Ends the loop that was started last.
    void StopFX();
    void StopAllFX();

    void PreLoadAudio(const String& audio, Type_Audio auditoType);

    /// Starts the track in the next frame, unless it is the current one by then.
    void PlayBGM(const String& bgm, bool muteForce = false, bool local = false);

    /// Plays the track that was set last, on from where it was paused.
    void PlayBGM();
    void StopBGM();
    void PauseBGM();
    void UnPauseBGM();

    /// Effects and voices that are already playing keep their volume.
    void SetSoundOption(const Ref<Data_Option>& optionData);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnNamedRequest(MessageID msgID, const String& name);

    bool MayPlay(const String& audio, Type_Audio type, bool force, bool muteForce) const;
    Ref<SoundClip> FindClip(const String& audio, Type_Audio type, bool runtimeLoad);
    float VolumeOf(Type_Audio type, float requested) const;
    Ref<SoundSource> SpawnSource();

    // Each gives the source that plays the clip, or none.
    Ref<SoundSource> StartClip(const String& audio, const Ref<SoundClip>& clip, Type_Audio type, bool loop,
                               float pitch);
    Ref<SoundSource> StartOnChannel(Ref<SoundSource>& channel, const Ref<SoundClip>& clip);
    Ref<SoundSource> StartOneVoice(const Ref<SoundClip>& clip);
    Ref<SoundSource> StartOnce(const String& audio, const Ref<SoundClip>& clip, float pitch);
    Ref<SoundSource> StartLoop(const Ref<SoundClip>& clip);

    void PlayBattleSound(const Ref<Msg_BattlePlaySound>& sound);
    void ForgetBattleSound();
    void StopLastOneVoice();

    float MusicVolume() const;
    void ReplacePendingBGM(const String& bgm, bool local);
    Task StartBGM(String bgm, bool muteForce, bool local);
    void FadeBGM(float volume, float seconds, const Callback<void()>& then = nullptr);
    void FadeChangeBGM(const String& bgm);

    Ref<ObjectSpawnPool> _spawnPool;
    Ref<Data_Option> _optionData;
    Ref<GameObject> _currentAudioSource; // of the looping effect
    Ref<SoundSource> _bgmClip;
    String _currentBGM = "None";
    Map<String, Ref<SoundClip>> _audioDic;
    List<String> _audioNoDuplicationCheck; // those of the next list that are playing
    List<String> _audioNoDuplications;     // never heard over themselves
    bool _currentOneVoice = false;
    int _currentSkillAudioType = 0;
    String _currentSkillAudioFile = "";
    bool _ready = false;
    float _bgmVolume = 0;

    // Channels: a sound on one cuts off the one before. Each is spawned at its first use, and kept.
    Ref<SoundSource> _gachafxSource;
    Ref<SoundSource> _voiceLastOnefxSource;
    Ref<SoundSource> _voiceOnefxSource;

    TaskHandle _pendingBGM;
};
