/*
 * Sends audio requests over the bus and judges the controller by what can be heard. The fixture
 * packs clips that are steady tones, low or high, and builds the controller on the object that
 * holds the source pool. Send delivers a request at once, Hear steps the game and measures one
 * tone, and the pool's spawn count shows how many sources are in use. Music plays on the
 * controller's own source. Listening takes game time, so the order and number of Hear calls matter
 * against the half-second clips.
 */
#include "game/content/audio/AudioController.h"

#include <gmock/gmock.h>

#include "engine/sound/SoundSource.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/audio/Audio.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/core/Data_Option.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/Listening.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempContent.h"

namespace {

using enum MessageID;
using Type_Audio = AudioController::Type_Audio;

// These are the pitches of A3 and A5, the notes given to WriteTone. Being two octaves apart, they
// leave 440 Hz free for a high clip played at half pitch.
constexpr float Low = 220;
constexpr float High = 880;
constexpr float ClipLevel = 0.5f;
constexpr float ClipSeconds = 0.5f;

auto IsVolume(float volume) {
    return testing::FloatNear(volume, 0.025f);
}

const auto Silent = IsVolume(0);

/// Every sound is one steady tone, so that it can be told what is heard and how loud.
class Sounds : public testing::Test {
protected:
    // The clips and the source template are packed before the controller is added, so it starts
    // with its content in place. Sounds that a test must tell apart at the same moment need
    // different notes.
    Sounds() {
        for (const char* path : {"Audios/ui_button", "Audios/hit_low", "Audios/cd_sound_ui_skill_rank_up", "BGM/Intro",
                                 "BGM/ingame_effect_win", "Characters/fox/voice_fox_low", "Audios_Logo/logo"})
            WriteTone(path, "A3");
        for (const char* path : {"Audios/hit_high", "BGM/Store", "BGM_Local/bgm_download",
                                 "Characters/fox/voice_fox_high", "Characters/fox/fx_fox_skill_1"})
            WriteTone(path, "A5");
        content.Write("resources/AudioSource.template.json", R"({"SoundSource": {}})");
        EXPECT_THAT(content.Pack().faults, testing::IsEmpty());
        controller = pool->GetGameObject()->AddComponent<AudioController>();
    }

    void WriteTone(const std::string& path, const std::string& note) {
        content.Write("resources/" + path + ".score.json", fmt::format(R"({{"peak": {}, "tracks": {{"a": "{}:{}"}},
                                      "instruments": {{"a": {{"wave": "sine", "attack": 0.001, "release": 0.001}}}}}})",
                                                                       ClipLevel, note, ClipSeconds));
    }

    static void Send(MessageID id, const Any& data = nullptr) { MessageManager::SendMessageImmediate(id, data); }

    // The whole option object is sent, so fields that were set directly beforehand take effect
    // with the same message.
    void ChangeOption(auto Data_Option::* field, auto value) {
        (*option).*field = value;
        Send(Event_Option_Data, option);
    }

    /// The volume at which a tone plays once things have settled. It takes 0.15 s.
    static float Hear(float hertz) {
        // Dividing by the clip's own peak makes 1 the full volume: a measured level of 0.15 reads
        // as 0.3. Three calls in a row take 0.45 s and still fit into one clip of 0.5 s.
        StepFrames(3);
        return MeasureTone(Listen(0.1f), hertz) / ClipLevel;
    }

    Ref<SoundSource> Music() const { return controller->GetComponent<SoundSource>(); }

    TempContent content;
    Ref<Data_Option> option = New<Data_Option>();
    Ref<ObjectSpawnPool> pool = GameObject::Create("Audio")->AddComponent<ObjectSpawnPool>();
    Ref<AudioController> controller;
};

class ReadySounds : public Sounds {
protected:
    // The base constructor has already run, so the controller exists to receive this.
    ReadySounds() { Send(Call_Audio_Ready); }
};

} // namespace

TEST_F(Sounds, BeforeReadyOnlyTheLogoAndTheDownloadMusicAreHeard) {
    Send(Call_Audio_PlayFX, Audio::ui_button);
    Send(Call_Audio_PlayBGM, Audio::Intro);
    EXPECT_THAT(Hear(Low), Silent);

    ChangeOption(&Data_Option::Volume_BGM, 0.5f);
    Send(Call_Audio_Voice_Logo, "logo");
    Send(Call_Audio_PlayBGM_Local, Audio::bgm_download);
    EXPECT_THAT(Hear(Low), IsVolume(0.8f));
    // Music at full option volume is heard at 0.3, and the option halves that to 0.15.
    EXPECT_THAT(Hear(High), IsVolume(0.15f));
}

TEST_F(ReadySounds, EachRequestFollowsItsOwnVolumeAndMute) {
    // The columns give the volume with nothing muted, with effects muted and with voices muted.
    // Voices are heard at 0.8 of their option, so 0.5 gives 0.4. A forced voice ignores the mute
    // but keeps the volume; the logo ignores both.
    const struct {
        MessageID id;
        const char* name;
        float volume, withoutEffects, withoutVoices;
    } cases[] = {
        {Call_Audio_PlayFX, "ui_button", 0.6f, 0, 0.6f},
        {Call_Audio_PlayGacha, "ui_button", 0.6f, 0, 0.6f},
        {Call_Audio_Voice, "voice_fox_low", 0.4f, 0.4f, 0},
        {Call_Audio_Voice_One, "voice_fox_low", 0.4f, 0.4f, 0},
        {Call_Audio_Voice_LastOne, "voice_fox_low", 0.4f, 0.4f, 0},
        {Call_Audio_Voice_Force, "voice_fox_low", 0.4f, 0.4f, 0.4f},
        {Call_Audio_Voice_Logo, "logo", 0.8f, 0.8f, 0.8f},
    };
    // Set without a message; the first ChangeOption below delivers these as well.
    option->Volume_EffectSE = 0.6f;
    option->Volume_Voice = 0.5f;
    for (const auto& [id, name, volume, withoutEffects, withoutVoices] : cases) {
        SCOPED_TRACE(EnumName(id));
        const auto hear = [&](bool muteEffects, bool muteVoices) {
            // Lets the previous tone end and the pause after a Voice_One run out, or the next
            // request would be mixed with it or refused.
            StepSeconds(1);
            option->Mute_EffectSE = muteEffects;
            ChangeOption(&Data_Option::Mute_Voice, muteVoices);
            Send(id, name);
            return Hear(Low);
        };
        EXPECT_THAT(hear(false, false), IsVolume(volume));
        EXPECT_THAT(hear(true, false), IsVolume(withoutEffects));
        EXPECT_THAT(hear(false, true), IsVolume(withoutVoices));
    }
}

TEST_F(ReadySounds, SourcesAreLimitedAndComeBackWhileTheGameIsPaused) {
    Time::SetScale(0);
    for (int i = 0; i < 30; ++i) Send(Call_Audio_PlayFX, Audio::ui_button);
    // Of 30 requests 21 get a source; the rest are dropped. The final argument of the next call
    // lets one more through, making 22.
    EXPECT_EQ(pool->SpawnCount(), 21);
    EXPECT_NEAR(controller->PlayFX("ui_button", false, Type_Audio::FX, 1, 1, true), ClipSeconds, 0.01f);

    StepSeconds(ClipSeconds + 0.1f);
    EXPECT_EQ(pool->SpawnCount(), 0);
    Send(Call_Audio_PlayFX, Audio::ui_button);
    // Still 22 children: the new sound reuses a returned source instead of creating a 23rd.
    EXPECT_EQ(pool->GetGameObject()->GetChildCount(), 22);
}

TEST_F(ReadySounds, ARankSoundIsNotHeardOverItself) {
    EXPECT_GT(controller->PlayFX("cd_sound_ui_skill_rank_up"), 0);
    // At 0.4 s the clip is still playing, so the repeat returns 0; at 0.6 s it is over and the
    // sound starts again.
    StepSeconds(ClipSeconds - 0.1f);
    EXPECT_EQ(controller->PlayFX("cd_sound_ui_skill_rank_up"), 0);
    StepSeconds(0.2f);
    EXPECT_GT(controller->PlayFX("cd_sound_ui_skill_rank_up"), 0);
}

TEST_F(ReadySounds, OneVoiceKeepsTheNextOutUntilAPauseHasPassed) {
    Send(Call_Audio_Voice_One, "voice_fox_low");
    // The clip ended 0.2 s ago, yet the next voice is refused. Hear then adds 0.15 s, and at 0.85
    // s a voice gets in, so the refused request must not have started the pause afresh.
    StepSeconds(ClipSeconds + 0.2f);
    Send(Call_Audio_Voice_One, "voice_fox_high");
    EXPECT_THAT(Hear(High), Silent);
    Send(Call_Audio_Voice_One, "voice_fox_high");
    EXPECT_THAT(Hear(High), IsVolume(0.8f));
}

TEST_F(ReadySounds, TheLastVoiceCutsOffTheOneBeforeAndTellsItsLength) {
    const BusLog log;
    Send(Call_Audio_Voice_LastOne, "voice_fox_low");
    Send(Call_Audio_Voice_LastOne, "voice_fox_high");
    EXPECT_NEAR(log.Last(Event_Audio_Voice_LastOne_Length).To<float>(), ClipSeconds, 0.01f);
    EXPECT_THAT(Hear(Low), Silent);
    EXPECT_THAT(Hear(High), IsVolume(0.8f));
    Send(Call_Audio_Stop_Voice_LastOne);
    // Two Hear calls have used 0.3 s, and this one ends at 0.45 s, before the clip would. The
    // silence is therefore due to the stop.
    EXPECT_THAT(Hear(High), Silent);

    Send(Call_Audio_Voice_LastOne, "voice_fox_high");
    ChangeOption(&Data_Option::Mute_Voice, true);
    EXPECT_THAT(Hear(High), Silent);
    // A voice that is muted from the start still reports a length, and it must be 0 for those who
    // wait for it.
    Send(Call_Audio_Voice_LastOne, "voice_fox_high");
    EXPECT_EQ(log.Last(Event_Audio_Voice_LastOne_Length), Any(0.0f));
}

TEST_F(ReadySounds, BattleSoundsOverlapOnlyAsTheyAllow) {
    AllowMissingContent();
    // Tells whether a request got a source by comparing the spawn count around it. No frame is
    // stepped in between, so a source that finishes cannot hide a new one.
    const auto starts = [&](int type, const char* name, bool overType, bool overFile) {
        const auto sound = New<Msg_BattlePlaySound>();
        sound->SkillAudioType = type;
        sound->AudioName = name;
        sound->OverlabpAudio = overType;
        sound->OverlabpFile = overFile;
        sound->Volume = sound->Pitch = 0.5f;
        const int before = pool->SpawnCount();
        Send(Call_Audio_PlaySound, sound);
        return pool->SpawnCount() > before;
    };
    EXPECT_FALSE(starts(0, "hit_low", false, true));
    EXPECT_TRUE(starts(1, "fx_fox_skill_1", false, false));
    // Half pitch turns 880 Hz into 440 Hz.
    EXPECT_THAT(Hear(High / 2), IsVolume(0.5f));
    // Refused because type 1 is busy, although the file may overlap. The next is refused for the
    // opposite reason: its type may overlap, but the file is already playing.
    EXPECT_FALSE(starts(1, "hit_low", false, true));
    EXPECT_FALSE(starts(2, "fx_fox_skill_1", true, false));
    EXPECT_TRUE(starts(1, "fx_fox_skill_1", true, true));
    // Type 2 is still free, since the refused request above did not occupy it.
    EXPECT_TRUE(starts(2, "voice_fox_low", false, false));
    StepSeconds(ClipSeconds + 0.1f);
    EXPECT_TRUE(starts(2, "voice_fox_low", false, false));

    ExpectError("PlaySoundFX - Not loaded Runtime:hit_missing");
    EXPECT_FALSE(starts(3, "hit_missing", false, false));
    // The missing clip must not leave type 3 marked as busy.
    EXPECT_TRUE(starts(3, "hit_low", false, false));
}

TEST_F(ReadySounds, ASlowedSoundCanBeStoppedForAsLongAsItPlays) {
    // A quarter of the pitch brings 880 Hz down to 220 Hz and stretches the clip from 0.5 s to 2
    // s. After 0.6 s it must still be within reach of the stop.
    controller->PlayFX("hit_high", false, Type_Audio::FX, 1, 0.25f);
    StepSeconds(ClipSeconds + 0.1f);
    EXPECT_THAT(Hear(Low), IsVolume(1));
    Send(Call_Audio_StopAllFx);
    EXPECT_THAT(Hear(Low), Silent);
}

TEST_F(ReadySounds, ALoopPlaysUntilItIsStopped) {
    // A loop has no length to report, so 0 here does not mean that it was refused.
    EXPECT_EQ(controller->PlayFX("hit_low", true), 0);
    StepSeconds(2 * ClipSeconds);
    EXPECT_THAT(Hear(Low), IsVolume(1));
    controller->StopFX();
    EXPECT_THAT(Hear(Low), Silent);
    EXPECT_EQ(pool->SpawnCount(), 0);
}

TEST_F(ReadySounds, AfterStoppingAllEffectsNoChannelHoldsOnToItsSource) {
    // Music, a loop, a last voice and a gacha sound occupy their channels together. Stopping all
    // effects ends the last three, while the music goes on at 0.3.
    Send(Call_Audio_PlayBGM, Audio::Store);
    controller->PlayFX("hit_low", true);
    Send(Call_Audio_Voice_LastOne, "voice_fox_low");
    Send(Call_Audio_PlayGacha, "hit_low");
    Send(Call_Audio_StopAllFx);
    EXPECT_THAT(Hear(Low), Silent);
    EXPECT_THAT(Hear(High), IsVolume(0.3f));

    Send(Call_Audio_StopBGM);
    // Three quiet tones take up returned sources and add up to 3 x 0.2 = 0.6. The calls after them
    // address the loop, gacha and voice channels; one that still held its old source would silence
    // a tone and leave 0.4.
    for (int i = 0; i < 3; ++i) controller->PlayFX("hit_low", false, Type_Audio::FX, 0.2f);
    controller->StopFX();
    Send(Call_Audio_PlayGacha, "hit_high");
    Send(Call_Audio_Stop_Voice_LastOne);
    EXPECT_THAT(Hear(Low), IsVolume(0.6f));
    EXPECT_THAT(Hear(High), IsVolume(1));
}

TEST_F(ReadySounds, PreloadedClipsStayUntilTheReset) {
    AllowMissingContent();
    // The last argument keeps PlayFX from loading the clip on demand, so a length above 0 means
    // that it was loaded already. The sound is really played in passing.
    const auto isLoaded = [&](const char* name) {
        return controller->PlayFX(name, false, Type_Audio::FX, 1, 1, false, false, false) > 0;
    };
    Send(Call_Audio_PreLoad, List<String>{"hit_low", "missing"});
    Send(Call_Audio_PreLoad_Skill, List<String>{"voice_fox_low", "fx_fox_skill_1", "ui_button"});
    for (const char* name : {"hit_low", "voice_fox_low", "fx_fox_skill_1", "ui_button"})
        EXPECT_TRUE(isLoaded(name)) << name;

    Send(Call_Audio_LoadAudioReset);
    // A request without a name, which has to be passed over.
    Send(Call_Audio_PlayFX);
    ExpectError("PlaySoundFX - Not Loaded:hit_low");
    EXPECT_FALSE(isLoaded("hit_low"));
}

TEST_F(ReadySounds, OfTwoTracksInAFrameTheLaterLoopsAndAJinglePlaysOnce) {
    // Replaced within the same frame, so it is never loaded and no error is expected for it.
    Send(Call_Audio_PlayBGM, "Missing");
    Send(Call_Audio_PlayBGM, Audio::Store);
    // Twice the clip's length, so the track is heard only if it loops.
    StepSeconds(2 * ClipSeconds);
    EXPECT_THAT(Hear(High), IsVolume(0.3f));

    Send(Call_Audio_PlayBGM, Audio::ingame_effect_win);
    EXPECT_THAT(Hear(Low), IsVolume(0.3f));
    StepSeconds(ClipSeconds);
    Send(Call_Audio_PlayBGM, Audio::ingame_effect_win); // still the current track
    EXPECT_THAT(Hear(Low), Silent);
}

TEST_F(ReadySounds, MusicIsPausedAndStopped) {
    AllowMissingContent();
    // The steps share one controller and build on each other: unpausing has to return to the 0.6
    // from before the pause, and playing after a stop begins at 0.3 again.
    const struct {
        MessageID id;
        Any data;
        float volume;
    } steps[] = {
        {Call_Audio_PlayBGM_Intro, Audio::Intro, 0.3f}, {Call_Audio_PlayBGM_Intro, Audio::Intro, 0.45f},
        {Call_Audio_PlayBGM_Local, Audio::Intro, 0.6f}, {Call_Audio_PauseBGM, nullptr, 0},
        {Call_Audio_UnPauseBGM, nullptr, 0.6f},         {Call_Audio_StopBGM, nullptr, 0},
        {Call_Audio_PlayBGM, Audio::Intro, 0.3f},       {Call_Audio_PlayBGM, Audio::None, 0},
    };
    for (const auto& [id, data, volume] : steps) {
        Send(id, data);
        EXPECT_NEAR(Hear(Low), volume, 0.04f) << EnumName(id);
    }

    // Both arrive in one frame; the stop must also cancel the track that is waiting to start.
    Send(Call_Audio_PlayBGM, Audio::Intro);
    Send(Call_Audio_StopBGM);
    EXPECT_THAT(Hear(Low), Silent);

    // Expected once although the track is requested twice: the repeat is not tried again. The
    // frames between requests keep a later one from replacing an earlier one unheard.
    ExpectError("PlayBGM - Not Loaded:Missing");
    for (const char* track : {"Intro", "Missing", "Missing"}) {
        Send(Call_Audio_PlayBGM, track);
        StepFrames(2);
    }
    EXPECT_THAT(Hear(Low), Silent);
}

TEST_F(ReadySounds, MutedMusicWaitsUnlessItIsForced) {
    Send(Call_Audio_PlayBGM, Audio::Intro);
    StepFrames(2);
    ChangeOption(&Data_Option::Mute_BGM, true);
    // Unpausing must not get round the mute.
    Send(Call_Audio_UnPauseBGM);
    EXPECT_THAT(Hear(Low), Silent);

    Send(Call_Audio_PlayBGM, Audio::Store);
    // A cross-fade asked for during the mute is dropped. Otherwise the low track, not Store, would
    // be current once the mute is lifted.
    Send(Call_Audio_BGMFadeChange, Audio::Intro);
    StepSeconds(1);
    EXPECT_THAT(Hear(High), Silent);
    ChangeOption(&Data_Option::Mute_BGM, false);
    EXPECT_THAT(Hear(High), IsVolume(0.3f));

    ChangeOption(&Data_Option::Mute_BGM, true);
    Send(Call_Audio_PlayBGM_Force, Audio::Intro);
    EXPECT_THAT(Hear(Low), IsVolume(0.3f));
}

TEST_F(ReadySounds, MusicFadesOutInAndOver) {
    Send(Call_Audio_PlayBGM, Audio::Intro);
    StepFrames(2);
    // Full music volume is 0.3, so this accepts a value clearly between silence and full without
    // fixing the shape of the fade.
    const auto halfway = testing::AllOf(testing::Gt(0.02f), testing::Lt(0.28f));
    for (const auto& [id, end] : {std::pair(Call_Audio_BGMFadeOut, 0.0f), {Call_Audio_BGMFadeIn, 0.3f}}) {
        Send(id, 1.0f);
        StepSeconds(0.5f);
        // Read from the source rather than heard, because Hear would move the fade on by 0.15 s.
        EXPECT_THAT(Music()->GetVolume(), halfway);
        StepSeconds(0.6f);
        EXPECT_FLOAT_EQ(Music()->GetVolume(), end);
    }

    Send(Call_Audio_BGMFadeChange, Audio::Store);
    // The samples fall at 0.15 s and 0.45 s: first the old track on its way down, then the new one
    // on its way up. By 0.6 s the change is complete.
    for (const char* track : {"Intro", "Store"}) {
        StepSeconds(0.15f);
        EXPECT_EQ(Music()->GetClip()->GetName(), track);
        EXPECT_THAT(Music()->GetVolume(), halfway);
        StepSeconds(0.15f);
    }
    EXPECT_THAT(Hear(High), IsVolume(0.3f));
}
