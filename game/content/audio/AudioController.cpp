/*
 * Turns audio messages into sounds on two paths. Effects and voices go through PlayFX, which
 * checks whether the sound may play, finds its clip, starts it on a pooled source and sets volume
 * and pitch. Music goes through a task that waits one frame and then changes the clip on a single
 * source. Both paths share the clips loaded so far, kept by name, and a private copy of the
 * player's options. Timers free what a playing sound blocks, such as the next single voice.
 */
#include "game/content/audio/AudioController.h"

#include "engine/object/Enum.h"
#include "engine/sound/SoundSource.h"
#include "engine/text/Strings.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/core/Data_Option.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"

namespace {

using Type_Audio = AudioController::Type_Audio;

// At full music volume the usual level is 0.3, so this boost gives 0.45 and the local one 0.6.
constexpr float IntroBoost = 1.5f;
constexpr float LocalBoost = 2;
constexpr float FadeChangeSeconds = 0.3f; // each way

/// The logo's voice counts as an effect.
bool IsVoice(Type_Audio type) {
    return type == Type_Audio::Voice || type == Type_Audio::Voice_One || type == Type_Audio::Voice_LastOne;
}

bool IsHeardBeforeReady(MessageID msgID) {
    return msgID == MessageID::Call_Audio_Ready || msgID == MessageID::Call_Audio_Voice_Logo ||
           msgID == MessageID::Call_Audio_PlayBGM_Local || msgID == MessageID::Event_Option_Data;
}

// These two tracks play once; other music loops.
bool IsJingle(const String& bgm) {
    return bgm == EnumName(Audio::ingame_effect_win) || bgm == EnumName(Audio::ingame_effect_lose);
}

Type_Audio TypeOfSkillSound(const String& name) {
    // Voice is tested first, so a name with both "voice" and "_skill" in it counts as a voice.
    if (Strings::Contains(name, "voice")) return Type_Audio::Voice;
    return Strings::Contains(name, "_skill") || Strings::Contains(name, "_appear") ? Type_Audio::Skill : Type_Audio::FX;
}

Ref<SoundClip> LoadClip(const String& name, Type_Audio type) {
    // The kinds of voice differ only in how they are played, so they share one loader. FX, Gacha
    // and Condition all end in the default below.
    if (IsVoice(type)) return ResourceLoad::GetCharacterVoiceAudio(name);
    switch (type) {
    case Type_Audio::Skill: return ResourceLoad::GetCharacterSkillAudio(name);
    case Type_Audio::Voice_Logo: return ResourceLoad::GetCharacterLogoVoiceAudio(name);
    case Type_Audio::BGM: return ResourceLoad::GetBGM(name);
    case Type_Audio::BGM_Local: return ResourceLoad::GetBGM_Local(name);
    default: return ResourceLoad::GetFxAudio(name);
    }
}

} // namespace

void AudioController::AwakeImpl() {
    MessageListener::AwakeImpl();
    GameUtil::MakeDontDestroyOnLoadNoWarn(GetGameObject());
    // This private record lets SetSoundOption compare the old mute with the new one.
    _optionData = New<Data_Option>();
    _bgmClip = GetGameObject()->GetOrAddComponent<SoundSource>();
    _spawnPool = GetComponent<ObjectSpawnPool>();
    if (const Template source = ResourceLoad::GetObject(AudioSourceObjectName))
        _spawnPool->AddObject(AudioSourceObjectName, source);
    _audioNoDuplications = {EnumName(Audio::cd_sound_ui_skill_rank_up), EnumName(Audio::cd_sound_ui_skill_rank_down)};
}

void AudioController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Call_Audio_Ready, Call_Audio_PreLoad, Call_Audio_PreLoad_Skill, Call_Audio_LoadAudioReset});
    AddListener({Call_Audio_PlaySound, Call_Audio_PlayFX, Call_Audio_PlayGacha, Call_Audio_StopAllFx});
    AddListener({Call_Audio_Voice, Call_Audio_Voice_One, Call_Audio_Voice_LastOne, Call_Audio_Stop_Voice_LastOne,
                 Call_Audio_Voice_Force, Call_Audio_Voice_Logo});
    AddListener({Call_Audio_PlayBGM, Call_Audio_PlayBGM_Intro, Call_Audio_PlayBGM_Force, Call_Audio_PlayBGM_Local,
                 Call_Audio_StopBGM, Call_Audio_PauseBGM, Call_Audio_UnPauseBGM, Call_Audio_BGMFadeIn,
                 Call_Audio_BGMFadeOut, Call_Audio_BGMFadeChange});
    AddListener(Event_Option_Data);
}

void AudioController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Requests that come too early are dropped, not kept for later.
    if (!_ready && !IsHeardBeforeReady(msgID)) return;
    switch (msgID) {
    case MessageID::Call_Audio_Ready: _ready = true; return;
    case MessageID::Event_Option_Data: return SetSoundOption(data.As<Data_Option>());
    case MessageID::Call_Audio_PreLoad:
        for (const String& name : data.As<List<String>>()) PreLoadAudio(name, Type_Audio::FX);
        return;
    case MessageID::Call_Audio_PreLoad_Skill:
        for (const String& name : data.As<List<String>>()) PreLoadAudio(name, TypeOfSkillSound(name));
        return;
    // Clips are loaded again when they are next asked for, unless the caller forbids loading at
    // run time.
    case MessageID::Call_Audio_LoadAudioReset: return _audioDic.Clear();
    case MessageID::Call_Audio_PlaySound: return PlayBattleSound(data.As<Msg_BattlePlaySound>());
    case MessageID::Call_Audio_StopAllFx: return StopAllFX();
    case MessageID::Call_Audio_Stop_Voice_LastOne: return StopLastOneVoice();
    case MessageID::Call_Audio_StopBGM: return StopBGM();
    case MessageID::Call_Audio_PauseBGM: return PauseBGM();
    case MessageID::Call_Audio_UnPauseBGM: return UnPauseBGM();
    case MessageID::Call_Audio_BGMFadeIn:
        if (const auto seconds = data.As<float>()) FadeBGM(MusicVolume(), *seconds);
        return;
    case MessageID::Call_Audio_BGMFadeOut:
        if (const auto seconds = data.As<float>()) FadeBGM(0, *seconds);
        return;
    default:
        // The remaining requests carry a name. It may come as a string or as an enum value, as
        // BGMController sends both, and ToString makes one form of them.
        if (data) OnNamedRequest(msgID, data.ToString());
    }
}

void AudioController::OnNamedRequest(MessageID msgID, const String& name) {
    const auto play = [&](Type_Audio type) { return PlayFX(name, false, type); };
    const auto playThoughMuted = [&](Type_Audio type) { PlayFX(name, false, type, 1, 1, false, true); };
    switch (msgID) {
    case MessageID::Call_Audio_PlayFX: play(Type_Audio::FX); break;
    case MessageID::Call_Audio_PlayGacha: play(Type_Audio::Gacha); break;
    case MessageID::Call_Audio_Voice: play(Type_Audio::Voice); break;
    case MessageID::Call_Audio_Voice_One: play(Type_Audio::Voice_One); break;
    case MessageID::Call_Audio_Voice_Force: playThoughMuted(Type_Audio::Voice); break;
    case MessageID::Call_Audio_Voice_Logo: playThoughMuted(Type_Audio::Voice_Logo); break;
    case MessageID::Call_Audio_Voice_LastOne:
        // The length is sent even when nothing starts, and is 0 then, so a listener waiting for
        // the voice gets an answer either way.
        SendMessageImmediate(MessageID::Event_Audio_Voice_LastOne_Length, play(Type_Audio::Voice_LastOne));
        break;
    case MessageID::Call_Audio_PlayBGM: ReplacePendingBGM(name, false); break;
    case MessageID::Call_Audio_PlayBGM_Force: PlayBGM(name, true); break;
    case MessageID::Call_Audio_BGMFadeChange: FadeChangeBGM(name); break;

    // The start of a track sets the usual volume again, so these boosts last only for the one that is playing.
    case MessageID::Call_Audio_PlayBGM_Intro:
        ReplacePendingBGM(name, false);
        // The new track starts only in the next frame. If the name is that of the current track,
        // no start follows and the boost stays until something else sets the volume.
        _bgmClip->SetVolume(MusicVolume() * IntroBoost);
        break;
    case MessageID::Call_Audio_PlayBGM_Local:
        ReplacePendingBGM(name, true);
        _bgmClip->SetVolume(MusicVolume() * LocalBoost);
        break;
    default: break;
    }
}

void AudioController::SetSoundOption(const Ref<Data_Option>& optionData) {
    if (!optionData) return;
    // This must come before the copying below, because PauseBGM looks at the old mute and would do
    // nothing if the new one were already in place. Music starts again only on a change from muted
    // to heard.
    if (optionData->Mute_BGM) PauseBGM();
    else if (_optionData->Mute_BGM) PlayBGM();

    // The sender goes on changing its record.
    _optionData->Mute_BGM = optionData->Mute_BGM;
    _optionData->Volume_BGM = optionData->Volume_BGM;
    _optionData->Mute_EffectSE = optionData->Mute_EffectSE;
    _optionData->Volume_EffectSE = optionData->Volume_EffectSE;
    _optionData->Mute_Voice = optionData->Mute_Voice;
    _optionData->Volume_Voice = optionData->Volume_Voice;

    _bgmClip->SetVolume(MusicVolume());
    // Of the sounds that are playing, only this voice is cut off; other voices run to their end.
    if (_optionData->Mute_Voice) StopLastOneVoice();
}

void AudioController::PreLoadAudio(const String& audio, Type_Audio auditoType) {
    // Clips are kept by name alone, so the type of the first successful load decides which loader
    // was used. A failed load leaves no entry, and the next request tries again.
    if (_audioDic.ContainsKey(audio)) return;
    if (const Ref<SoundClip> clip = LoadClip(audio, auditoType)) _audioDic.Add(audio, clip);
}

float AudioController::PlayFX(const String& audio, bool loop, Type_Audio auditoType, float volume, float pitch,
                              bool force, bool muteForce, bool runtimeLoad) {
    if (!MayPlay(audio, auditoType, force, muteForce)) return 0;
    const Ref<SoundClip> clip = FindClip(audio, auditoType, runtimeLoad);
    // The voice of the logo keeps its natural speed whatever the caller asks for.
    if (auditoType == Type_Audio::Voice_Logo) pitch = 1;
    const Ref<SoundSource> source = clip ? StartClip(audio, clip, auditoType, loop, pitch) : nullptr;
    if (!source) return 0;
    // Volume is set on the source after the clip has started, since the ways of starting below do
    // not know the requested volume.
    source->SetVolume(VolumeOf(auditoType, volume));
    source->SetPitch(pitch);
    // StartLoop has just stored the object of a loop in this member, so a match means a loop,
    // which has no length to wait for. The length given is that of the clip, not corrected for
    // pitch.
    return source->GetGameObject() == _currentAudioSource ? 0 : clip->GetLength();
}

bool AudioController::MayPlay(const String& audio, Type_Audio type, bool force, bool muteForce) const {
    // Neither flag lifts this check: a listed sound that is still playing is refused even when
    // forced.
    if (audio.IsEmpty() || _audioNoDuplicationCheck.Contains(audio)) return false;
    if (!muteForce && (IsVoice(type) ? _optionData->Mute_Voice : _optionData->Mute_EffectSE)) return false;
    if (type == Type_Audio::Voice_One && _currentOneVoice) return false;
    // The limit is inclusive: with 20 sources in use one more may start, with 21 none. Music does
    // not count, as its source is not from the pool.
    return force || _spawnPool->SpawnCount() <= SOUND_PLAY_LIMIT_COUNT;
}

Ref<SoundClip> AudioController::FindClip(const String& audio, Type_Audio type, bool runtimeLoad) {
    if (runtimeLoad) PreLoadAudio(audio, type);
    // The lookup also tells whether the load above worked, so one test covers both a clip that was
    // not preloaded and one that could not be loaded.
    const Ref<SoundClip> clip = _audioDic.Get(audio);
    if (!clip)
        LogManager::LogError((runtimeLoad ? "PlaySoundFX - Not loaded Runtime:" : "PlaySoundFX - Not Loaded:") + audio);
    return clip;
}

float AudioController::VolumeOf(Type_Audio type, float requested) const {
    // The logo ignores both the requested volume and the player's. For other voices, an option of
    // 0.5 and a request of 1 give 0.5 * 1 * 0.8 = 0.4.
    if (type == Type_Audio::Voice_Logo) return BaseVolum_VOICE;
    if (IsVoice(type)) return _optionData->Volume_Voice * requested * BaseVolum_VOICE;
    return _optionData->Volume_EffectSE * requested * BaseVolum_FX;
}

Ref<SoundSource> AudioController::SpawnSource() {
    const Ref<GameObject> object = _spawnPool->Spawn(AudioSourceObjectName);
    return object ? object->GetComponent<SoundSource>() : nullptr;
}

Ref<SoundSource> AudioController::StartClip(const String& audio, const Ref<SoundClip>& clip, Type_Audio type, bool loop,
                                            float pitch) {
    // A loop is possible only for types without a channel of their own; the three channels ignore
    // the wish.
    switch (type) {
    case Type_Audio::Voice_One: return StartOneVoice(clip);
    case Type_Audio::Voice_LastOne: return StartOnChannel(_voiceLastOnefxSource, clip);
    case Type_Audio::Gacha: return StartOnChannel(_gachafxSource, clip);
    default: return loop ? StartLoop(clip) : StartOnce(audio, clip, pitch);
    }
}

// The channel is passed by reference, so that a source spawned here is stored in the member itself
// and used again next time. It stays out of the pool until StopAllFX.
Ref<SoundSource> AudioController::StartOnChannel(Ref<SoundSource>& channel, const Ref<SoundClip>& clip) {
    if (!channel) channel = SpawnSource();
    if (!channel) return nullptr;
    channel->Stop();
    channel->PlayOnce(clip);
    return channel;
}

Ref<SoundSource> AudioController::StartOneVoice(const Ref<SoundClip>& clip) {
    if (!StartOnChannel(_voiceOnefxSource, clip)) return nullptr;
    // The mark is set only once the voice has started; otherwise a failed spawn would hold back
    // the next one for nothing. A clip of 2 seconds blocks for 2.3.
    _currentOneVoice = true;
    After(this, clip->GetLength() + OneVoiceDelay, Clock::Real, [this] { _currentOneVoice = false; });
    return _voiceOnefxSource;
}

Ref<SoundSource> AudioController::StartOnce(const String& audio, const Ref<SoundClip>& clip, float pitch) {
    const Ref<SoundSource> source = SpawnSource();
    if (!source) return nullptr;
    source->PlayOnce(clip);
    // PlayFX sets the pitch again, but the delay below needs it now.
    source->SetPitch(pitch);
    // A slower sound lasts longer: 2 seconds at pitch 0.5 keep the source for 4. A faster one
    // still keeps it for the full 2, as the divisor is capped at 1.
    _spawnPool->Despawn(source->GetGameObject(), clip->GetLength() / std::min(source->GetPitch(), 1.0f));
    if (_audioNoDuplications.Contains(audio)) {
        _audioNoDuplicationCheck.Add(audio);
        After(this, clip->GetLength(), Clock::Real, [this, audio] { _audioNoDuplicationCheck.Remove(audio); });
    }
    return source;
}

Ref<SoundSource> AudioController::StartLoop(const Ref<SoundClip>& clip) {
    const Ref<SoundSource> source = SpawnSource();
    if (!source) return nullptr;
    source->SetClip(clip);
    source->SetLoop(true);
    source->Play();
    // Only the latest loop is remembered. An earlier one plays on, out of reach of StopFX, until
    // StopAllFX.
    _currentAudioSource = source->GetGameObject();
    return source;
}

void AudioController::StopFX() {
    if (!_currentAudioSource) return;
    _currentAudioSource->GetComponent<SoundSource>()->Stop();
    // The member is emptied as the object goes back, so a second call does nothing and cannot stop
    // a sound that has since been given the same source.
    _spawnPool->Despawn(std::exchange(_currentAudioSource, nullptr));
}

void AudioController::StopAllFX() {
    // From here on the pool may hand these to other sounds.
    _gachafxSource = _voiceLastOnefxSource = _voiceOnefxSource = nullptr;
    _currentAudioSource = nullptr;
    for (const Ref<GameObject>& object : _spawnPool->SpawnList()) {
        if (const Ref<SoundSource> source = object->GetComponent<SoundSource>()) source->Stop();
        _spawnPool->Despawn(object);
    }
}

void AudioController::StopLastOneVoice() {
    // The channel keeps its source, ready for the next voice.
    if (_voiceLastOnefxSource) _voiceLastOnefxSource->Stop();
}

void AudioController::PlayBattleSound(const Ref<Msg_BattlePlaySound>& sound) {
    if (!sound) return;
    // A message can forbid two kinds of overlap: with the remembered sound of the same type, and
    // with the same file. What is remembered is the last sound that passed both tests.
    if (!sound->OverlabpAudio && sound->SkillAudioType == _currentSkillAudioType) return;
    if (!sound->OverlabpFile && sound->AudioName == _currentSkillAudioFile) return;
    _currentSkillAudioType = sound->SkillAudioType;
    _currentSkillAudioFile = sound->AudioName;

    // The type decides which mute and volume apply, those of voices or those of effects.
    const Type_Audio type = Strings::Contains(sound->AudioName, "voice") ? Type_Audio::Voice : Type_Audio::Skill;
    const float length = PlayFX(sound->AudioName, false, type, sound->Volume, sound->Pitch);
    // A sound that did not start, for instance because it is muted, is forgotten at once, so that
    // it does not hold back the next.
    if (length > 0) After(this, length, Clock::Real, &AudioController::ForgetBattleSound);
    else ForgetBattleSound();
}

void AudioController::ForgetBattleSound() {
    _currentSkillAudioType = 0;
    _currentSkillAudioFile = "";
}

float AudioController::MusicVolume() const {
    return _optionData->Volume_BGM * BaseVolum_BGM;
}

void AudioController::PlayBGM(const String& bgm, bool muteForce, bool local) {
    // The handle lets StopBGM cancel a start that is still waiting for its frame.
    _pendingBGM = Start(StartBGM(bgm, muteForce, local));
}

void AudioController::ReplacePendingBGM(const String& bgm, bool local) {
    // Without this, an earlier request still waiting for its frame would also run and could change
    // the track.
    StopAllTasks();
    PlayBGM(bgm, false, local);
}

// The name is taken by value, because the caller's string may be gone after the wait.
Task AudioController::StartBGM(String bgm, bool muteForce, bool local) {
    co_await NextFrame();
    if (bgm == _currentBGM) co_return;
    // This is set before loading, so a track that could not be loaded also counts as current and
    // is not tried again until another is asked for or the music is stopped.
    _currentBGM = bgm;
    _bgmClip->Stop();
    if (bgm == EnumName(Audio::None)) co_return;

    PreLoadAudio(bgm, local ? Type_Audio::BGM_Local : Type_Audio::BGM);
    if (!_audioDic.ContainsKey(bgm)) {
        LogManager::LogError("PlayBGM - Not Loaded:" + bgm);
        co_return;
    }
    _bgmClip->SetClip(_audioDic[bgm]);
    _bgmClip->SetLoop(!IsJingle(bgm));
    // The clip is in place by now, so when the player lifts the mute, PlayBGM starts the track
    // that was asked for last.
    if (_optionData->Mute_BGM && !muteForce) co_return;
    _bgmClip->Play();
    _bgmClip->SetVolume(MusicVolume());
}

void AudioController::PlayBGM() {
    _bgmClip->Play();
}

void AudioController::StopBGM() {
    _pendingBGM.Stop();
    // With the name reset, the same track can be asked for again and starts from its beginning.
    _currentBGM = EnumName(Audio::None);
    _bgmClip->Stop();
}

void AudioController::PauseBGM() {
    if (!_optionData->Mute_BGM) _bgmClip->Pause();
}

void AudioController::UnPauseBGM() {
    // While muted the music has to stay silent, so a request to go on is ignored; SetSoundOption
    // starts it again later.
    if (!_optionData->Mute_BGM) _bgmClip->Resume();
}

void AudioController::FadeBGM(float volume, float seconds, const Callback<void()>& then) {
    // While muted nothing fades and `then` is not called, so a request to change tracks with a
    // fade has no effect.
    if (_optionData->Mute_BGM) return;
    // The fade starts from the volume heard now, which may be boosted or midway through another
    // fade.
    _bgmVolume = _bgmClip->GetVolume();
    const Callback setVolume(this, [this](float now) { _bgmClip->SetVolume(_bgmVolume = now); });
    Tween::Float(_bgmVolume, volume, seconds, setVolume).OnComplete(then);
}

void AudioController::FadeChangeBGM(const String& bgm) {
    // This runs once the old track is silent, so the second fade climbs from 0 back to the usual
    // volume.
    const Callback change(this, [this, bgm] {
        PlayBGM(bgm);
        FadeBGM(MusicVolume(), FadeChangeSeconds);
    });
    FadeBGM(0, FadeChangeSeconds, change);
}
