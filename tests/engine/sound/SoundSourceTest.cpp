/*
 * Plays generated sine tones through a sound source and measures them in the mixed output, where
 * the frequency tells the pitch and the level tells the volume and how many sounds overlap. Clips
 * are written with libsndfile into a temporary resource folder and loaded from there by name.
 * Listening takes the next stretch of output, so each measurement also moves playback on and the
 * order of the checks is part of the test.
 */
#include <gmock/gmock.h>
#include <sndfile.h>

#include <numbers>

#include "engine/scene/Scenes.h"
#include "engine/sound/SoundSource.h"
#include "tests/support/Frames.h"
#include "tests/support/Listening.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

namespace {

// The amplitude of a written tone, low enough that two at full volume add up to 0.8 and stay below
// full scale. The tolerance is a twentieth of it.
constexpr float Level = 0.4f;
constexpr float Tolerance = 0.02f;
constexpr float Silence = 0.001f;

class Sound : public testing::Test {
protected:
    /// A file with one channel, at half the mixer's rate, that holds these tones one after the other.
    Ref<SoundClip> MakeClip(const std::string& file, std::initializer_list<float> tones, float secondsEach) {
        const int kind = file.ends_with(".ogg") ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
        SF_INFO format{.samplerate = 22050, .channels = 1, .format = kind};
        SNDFILE* output = sf_open((folder.GetPath() / file).c_str(), SFM_WRITE, &format);
        for (const float hertz : tones) {
            // At 22050 samples a second, 0.2 seconds make 4410 values. Each tone begins anew at
            // phase zero.
            std::vector<float> values(std::lround(secondsEach * format.samplerate));
            for (size_t i = 0; i < values.size(); ++i)
                values[i] = Level * std::sin(2 * std::numbers::pi * hertz * i / format.samplerate);
            sf_write_float(output, values.data(), values.size());
        }
        // Closing writes out what the library still holds back, so the clip can be loaded only
        // after this.
        sf_close(output);
        return SoundClip::Load(file.substr(0, file.find('.')));
    }

    /// The level of a tone in the next tenth of a second.
    static float Hear(float hertz) { return MeasureTone(Listen(0.1f), hertz); }

    /// After the frames in which the last sound fades and leaves the limiter.
    static bool IsSilent() {
        StepFrames(2);
        return MeasurePeak(Listen(0.1f)) < Silence;
    }

    TempResources folder;
    Ref<SoundSource> source = GameObject::Create("Source")->AddComponent<SoundSource>();
};

} // namespace

TEST_F(Sound, AClipKnowsItsLengthAndADamagedOneIsNamed) {
    EXPECT_FLOAT_EQ(MakeClip("voice.wav", {400}, 0.2f)->GetLength(), 0.2f);
    EXPECT_FLOAT_EQ(MakeClip("music.ogg", {400, 600}, 1.5f)->GetLength(), 3);
    EXPECT_FALSE(SoundClip::Load("missing"));

    ExpectError({"empty.wav", "empty"});
    EXPECT_FALSE(MakeClip("empty.wav", {}, 0));
    // One content is no sound file at all; the other begins as a valid one and breaks off after
    // 900 bytes, which needs the music.ogg written above.
    for (const std::string& content :
         {std::string("no sound"), ReadWholeFile(folder.GetPath() / "music.ogg").substr(0, 900)}) {
        folder.Write("damaged.ogg", content);
        ExpectError("damaged.ogg");
        EXPECT_FALSE(SoundClip::Load("damaged"));
    }
}

TEST_F(Sound, VolumeAndPitchAreHeardAtOnce) {
    source->SetVolume(0.5f);
    source->SetClip(MakeClip("tone.ogg", {400}, 5));
    source->Play();
    EXPECT_NEAR(Hear(400), Level / 2, Tolerance);

    // Volume is capped at 1, so 7 sounds like the tone's own level. The pitch that is not a number
    // is refused and 1.5 stays, which turns 400 Hz into 600.
    source->SetVolume(7);
    source->SetPitch(1.5f);
    ExpectError("pitch of Source");
    source->SetPitch(NAN);
    EXPECT_NEAR(Hear(600), Level, Tolerance);

    source->SetVolume(0);
    EXPECT_TRUE(IsSilent() && source->IsPlaying());
}

TEST_F(Sound, EndsOnTimeByRealTimeAndPitch) {
    // Game time stands still in this test, yet the clip must end after 6 seconds at pitch 1 and
    // after 1.5 at pitch 4.
    Time::SetScale(0);
    source->SetClip(MakeClip("tone.ogg", {400}, 6));
    for (const float pitch : {1.0f, 4.0f}) {
        const double start = Time::GetNow(Clock::Real);
        source->SetPitch(pitch);
        source->Play();
        ASSERT_TRUE(StepUntil([&] { return !source->IsPlaying(); }));
        EXPECT_NEAR(Time::GetNow(Clock::Real) - start, 6 / pitch, 2.5 * FrameSeconds);
    }
}

TEST_F(Sound, ALoopHasNoSeamAndEndsWithItsRoundWhenSwitchedOff) {
    // 0.3 seconds of 400 Hz are exactly 120 waves, so the end of the clip leads into its start
    // without a jump.
    source->SetClip(MakeClip("loop.wav", {400}, 0.3f));
    source->SetLoop(true);
    source->Play();
    // One sample lost or added in each round would put the later rounds out of phase.
    EXPECT_NEAR(MeasureTone(Listen(6.1f), 400), Level, Tolerance / 4);

    // After 6.1 seconds the current round has run from 6.0 and lasts until 6.3, so the tone must
    // still fill the next 0.2 seconds before silence follows.
    source->SetLoop(false);
    EXPECT_NEAR(MeasureTone(Listen(0.2f), 400), Level, Tolerance);
    EXPECT_TRUE(IsSilent() && !source->IsPlaying());
}

TEST_F(Sound, PlayGoesOnAfterAPauseAndOtherwiseStartsAnew) {
    source->SetClip(MakeClip("two.ogg", {400, 700}, 0.5f));
    source->Play();
    StepSeconds(0.5f);
    source->Pause();
    StepSeconds(2);
    EXPECT_TRUE(IsSilent() && !source->IsPlaying());

    // The pause came at the end of the first tone, so going on means 700 Hz. The Play after that
    // meets a sound already playing and starts again at 400.
    source->Play();
    EXPECT_NEAR(Hear(700), Level, Tolerance);
    source->Play();
    EXPECT_NEAR(Hear(400), Level, Tolerance);
    source->Stop();
    // Stop gives up the position, which leaves Resume nothing to go on with.
    source->Resume();
    EXPECT_TRUE(IsSilent());
}

TEST_F(Sound, WhatIsPlayedOnceOverlapsFollowsTheSourceAndStopsWithIt) {
    source->SetClip(MakeClip("music.ogg", {400}, 1));
    source->Play();
    source->PlayOnce(MakeClip("hit.wav", {700}, 1));
    source->PlayOnce(nullptr);
    // Set after the sounds have begun, volume and pitch must still reach them: 400 and 700 Hz
    // become 800 and 1400, each at a quarter of the level.
    source->SetVolume(0.25f);
    source->SetPitch(2);

    const std::vector<StereoSample> heard = Listen(0.1f);
    EXPECT_NEAR(MeasureTone(heard, 800), Level / 4, Tolerance / 4);
    EXPECT_NEAR(MeasureTone(heard, 1400), Level / 4, Tolerance / 4);
    EXPECT_LT(MeasurePeak(heard), Level / 2 + Tolerance);
    source->Stop();
    EXPECT_TRUE(IsSilent() && !source->IsPlaying());
}

TEST_F(Sound, AFullPoolIsHeardAndAFloodDoesNoHarm) {
    const Ref<SoundClip> clip = MakeClip("hit.wav", {400}, 0.2f);
    // 22 sources with 3 sounds each make 66, and at a volume of 1/66 they add up to the full level
    // only if all are heard. One missing would lower it by 0.006, more than the 0.005 allowed
    // below.
    for (int i = 0; i < 22; ++i) {
        const auto pooled = GameObject::Create("Pooled")->AddComponent<SoundSource>();
        pooled->SetVolume(1.0f / 66);
        for (int k = 0; k < 3; ++k) pooled->PlayOnce(clip);
    }
    StepFrames();
    EXPECT_NEAR(Hear(400), Level, Tolerance / 4);

    source->SetVolume(1.0f / 200);
    // Far more sounds than the 66 above, quiet enough to stay within one level together. Once they
    // have ended, a single sound must be heard in full again.
    for (int i = 0; i < 200; ++i) source->PlayOnce(clip);
    ASSERT_TRUE(StepUntil([&] { return !source->IsPlaying(); }, 0.3f));
    source->SetVolume(1);
    source->PlayOnce(clip);
    EXPECT_NEAR(Hear(400), Level, Tolerance);
}

TEST_F(Sound, GoesOnWhileItsObjectIsOffAndEndsWithIt) {
    const Ref<GameObject> object = source->GetGameObject();
    source->SetClip(MakeClip("tone.wav", {400}, 1));
    source->PlayOnEnable = true;
    // PlayOnEnable is set while the object is already on, so it has to go off and on again to
    // start the sound; the last step off must not end it.
    for (const bool active : {false, true, false}) object->SetActive(active);
    EXPECT_NEAR(Hear(400), Level, Tolerance);

    // The parent is off at this point, so this source has never been active, and its sound must
    // still end with the parent.
    const auto neverActive = GameObject::Create("Child", object)->AddComponent<SoundSource>();
    neverActive->PlayOnce(source->GetClip());
    object->Destroy();
    EXPECT_TRUE(IsSilent());

    GameObject::Create("Other")->AddComponent<SoundSource>()->PlayOnce(source->GetClip());
    StepFrames();
    Scenes::Unload(Scenes::GetActive()->GetName());
    EXPECT_TRUE(IsSilent());
}

TEST_F(Sound, ManyAtOnceAreTurnedDownRatherThanClipped) {
    const Ref<SoundClip> clip = MakeClip("blow.wav", {400}, 0.5f);
    // Six tones in step would reach 6 * 0.4 = 2.4. Cutting that off at 1 would add an overtone at
    // three times the frequency, 1200 Hz, which is measured below.
    for (int count = 0; count < 6; ++count) source->PlayOnce(clip);
    const std::vector<StereoSample> heard = Listen(0.3f);
    EXPECT_LE(MeasurePeak(heard), 1.001f);
    EXPECT_GT(MeasureTone(heard, 400), 0.8f);
    EXPECT_LT(MeasureTone(heard, 1200), Tolerance); // the overtone that cut peaks would add

    StepSeconds(1);
    source->PlayOnce(clip);
    EXPECT_GT(Hear(400), Level * 0.75f); // and what follows is not kept down
}
