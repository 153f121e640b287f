/*
 * Renders scores written as JSON text and measures the samples: how strong a tone is at a
 * frequency, how high the peaks are and how loud the whole is. Most tests go from an instrument
 * and a track through MakeScore, Score::Parse and Render. Two others look at the packer's results
 * instead: one packs scores in a temporary folder, the other decodes the music in the build
 * folder, which has to be packed before it runs. Unless a score says otherwise, a beat lasts one
 * second and the peak is 0.8, and several expected numbers rest on that.
 */
#include <gmock/gmock.h>

#include "engine/files/Resources.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundDecoder.h"
#include "tests/support/Listening.h"
#include "tests/support/TempContent.h"
#include "tools/packer/Synth.h"

using namespace Packer;
using Samples = std::vector<StereoSample>;

namespace {

/// With one instrument, "a", and its track.
std::string MakeScore(std::string_view instrument, std::string_view track, std::string_view more = "") {
    // Doubled braces are fmt's way to write one. With nothing in more the object ends in a comma,
    // which the parser has to accept. The track is put between quotation marks as it is, so it
    // must not contain any.
    return fmt::format(R"({{"instruments": {{"a": {{{}}}}}, "tracks": {{"a": "{}"}}, {}}})", instrument, track, more);
}

Samples Play(std::string_view instrument, std::string_view track, std::string_view more = "") {
    return Render(Score::Parse(MakeScore(instrument, track, more)));
}

std::span<const StereoSample> Between(const Samples& samples, float from, float to) {
    // The times are in seconds and must lie within the sound. The span points into samples, which
    // have to outlive it.
    return std::span(samples).subspan(from * SampleRate, (to - from) * SampleRate);
}

Samples DecodePacked(const std::string& path) {
    const std::string content = ReadWholeFile(BUILD_FOLDER "/content/resources/" + path + ".ogg");
    Internal::SoundDecoder decoder(content);
    Samples samples(decoder.GetSampleCount());
    EXPECT_EQ(decoder.Read(samples), samples.size());
    return samples;
}

float Loudness(std::span<const StereoSample> samples) {
    // The root of the mean square over both channels, hence the division by 2. A sine with a peak
    // of 0.6 on both sides gives 0.6 / √2, about 0.42. An empty span would give 0 / 0.
    double sum = 0;
    for (const StereoSample sample : samples) sum += sample.left * sample.left + sample.right * sample.right;
    return std::sqrt(sum / 2 / samples.size());
}

constexpr const char* Sine = R"("wave": "sine", "release": 0.01)";

} // namespace

TEST(Synth, NotesChordsAndRestsSoundWhenAndAsTheyAreWritten) {
    // At tempo 120 a beat takes 0.5 s, so A4 ends at 0.25 s. The rest has no length of its own and
    // takes over the 1/2, which fills the bar of one beat. The chord lasts from 0.5 to 1 s, and
    // the release adds the last 0.01 s.
    const Samples sound = Play(Sine, "A4:1/2 - | @0.5 Bb2+F#5:1 |", R"("tempo": 120, "bar": 1, "peak": 0.6)");
    EXPECT_NEAR(sound.size(), 1.01 * SampleRate, 30);
    EXPECT_FLOAT_EQ(MeasurePeak(sound), 0.6f);
    EXPECT_NEAR(MeasureTone(Between(sound, 0, 0.25f), 440), 0.6f, 0.02f);
    // Begins after the release, which ends at 0.26 s, and stops short of the chord.
    EXPECT_EQ(MeasurePeak(Between(sound, 0.27f, 0.49f)), 0);
    // "@0.5" halves the chord: each of its two notes reaches 0.3 where A4 alone reached 0.6.
    for (const float hertz : {116.54f, 739.99f}) EXPECT_NEAR(MeasureTone(Between(sound, 0.5f, 1), hertz), 0.3f, 0.02f);
}

TEST(Synth, AnInstrumentShapesItsNotes) {
    const Samples shaped = Play(R"("wave": "sine", "attack": 0.2, "decay": 0.2, "sustain": 0.5, "pan": -1)", "A5");
    // After 0.1 s half of the attack is done, so the note is at half of 0.8. The sustain of 0.5
    // leads to the same 0.4 once the decay is over.
    EXPECT_NEAR(MeasurePeak(Between(shaped, 0, 0.1f)), 0.4f, 0.02f);
    EXPECT_NEAR(MeasureTone(Between(shaped, 0.5f, 1), 880), 0.4f, 0.02f);
    EXPECT_EQ(std::ranges::max(shaped, {}, &StereoSample::right).right, 0);

    const Samples slid = Play(R"("wave": "sine", "slide": 12, "release": 2)", "A4");
    // A slide of 12 semitones has taken A4 up an octave to 880 Hz by the end of the note; the long
    // release keeps it sounding there, still nearly at full strength.
    EXPECT_GT(MeasureTone(Between(slid, 1, 1.1f), 880), 0.7f);

    const Samples plucked = Play(R"("wave": "pluck")", "A3");
    const auto brightness = [&](float at) {
        return MeasureTone(Between(plucked, at, at + 0.1f), 660) / MeasureTone(Between(plucked, at, at + 0.1f), 220);
    };
    // 660 Hz is the third harmonic of A3. In a plucked string it has to fade faster than the
    // fundamental, so their ratio falls.
    EXPECT_LT(brightness(0.8f), brightness(0) / 2);
}

TEST(Synth, WhatRingsPastTheEndOfALoopIsHeardAtItsBeginning) {
    const Samples loop = Play(R"("wave": "sine", "release": 1)", "-:1.5 A4:0.5", R"("loop": true)");
    // The note ends exactly with the loop at 2 s. Its release of 1 s must not lengthen the sound
    // but is added at the start.
    ASSERT_EQ(loop.size(), 2u * SampleRate);
    EXPECT_GT(MeasureTone(Between(loop, 0, 0.1f), 440), 0.6f);
}

TEST(Synth, AMistakeIsNamedWithItsPlace) {
    const std::pair<std::string, std::string> cases[] = {
        {MakeScore(Sine, "C4:4 | C4:3 |"), R"(track a: bar 2, "|": the bar has 3 beats instead of 4)"},
        {MakeScore(Sine, "C4+H4"), R"("C4+H4": a note is written like)"},
        {MakeScore(Sine, "C4:1/0"), R"("0" is no number)"},
        {MakeScore(Sine, "C4:999"), "a score ends after"},
        {MakeScore(Sine, "- -"), "no notes"},
        {MakeScore(Sine, "C4", R"("tempo": "fast")"), R"("tempo" is no number)"},
        {MakeScore(R"("wave": "kazoo")", "C4"), R"(instrument a: there is no wave "kazoo")"},
        {MakeScore(R"("wave": "saw", "vowel": "y")", "C4"), R"(there is no vowel "y")"},
        {R"({"same": "Audios/click", "peak": 0.5})", R"("peak" is unknown)"},
        {MakeScore(R"("wave": "saw", "atack": 1)", "C4"), R"(instrument a: "atack" is unknown)"},
        {MakeScore(R"("wave": "saw", "volume": 0)", "C4"), "nothing of the score can be heard"},
        {R"({"instruments": {}, "tracks": {"b": "C4"}})", "track b: there is no instrument"},
    };
    for (const auto& [score, complaint] : cases)
        EXPECT_THAT([&] { Render(Score::Parse(score)); },
                    testing::ThrowsMessage<FormatError>(testing::HasSubstr(complaint)));
}

TEST(Synth, AVoiceKeepsItsVowelAtAnyPitch) {
    // 12 semitones down turn 220 Hz into 110. 1320 Hz is a harmonic of both, the 6th and the 12th,
    // so the strength of the vowel can be compared at the same place for each pitch.
    for (const auto& [transpose, lowest] : {std::pair(R"("transpose": 0)", 220.0f), {R"("transpose": -12)", 110}}) {
        const Samples a = Play(R"("wave": "saw", "vowel": "a")", "A3", transpose);
        const Samples u = Play(R"("wave": "saw", "vowel": "u")", "A3", transpose);
        EXPECT_GT(MeasureTone(a, lowest), 0.1f);
        EXPECT_GT(MeasureTone(a, 1320), 2 * MeasureTone(u, 1320));
    }
}

TEST(Synth, AScoreCanBeAnotherNameForASound) {
    const TempContent content;
    content.Write("resources/Knock.score.json", MakeScore(Sine, "A4:0.1"));
    content.Write("resources/Tap.score.json", R"({"same": "Knock"})");
    ASSERT_THAT(content.Pack().faults, testing::IsEmpty());
    // Checked first because two clips that failed to load would be equal too.
    ASSERT_TRUE(SoundClip::Load("Tap"));
    EXPECT_EQ(SoundClip::Load("Tap"), SoundClip::Load("Knock"));

    content.Write("resources/Lost.score.json", R"({"same": "Nowhere"})");
    EXPECT_THAT(content.Pack().faults, testing::ElementsAre(testing::HasSubstr("Lost.score.json: same: ")));
    // The other name must lead to a real score: Tap exists but is itself only a name for Knock.
    content.Write("resources/Lost.score.json", R"({"same": "Tap"})");
    EXPECT_THAT(content.Pack().faults, testing::ElementsAre(testing::HasSubstr("\"Tap\" is only another name")));
}

TEST(Synth, ThePackedMusicIsWholeUnclippedEquallyLoudAndHasNoSeam) {
    const List<String> tracks = Resources::FindAll("BGM", {".ogg"});
    tracks.Add("BGM_Local/bgm_download");
    // One track is added by hand, so more than one proves that the search has found something.
    ASSERT_GT(tracks.Count(), 1);
    for (const std::string& path : tracks) {
        SCOPED_TRACE(path);
        const Score score =
            Score::Parse(ReadWholeFile(SOURCE_FOLDER "/demo/content/resources/" + path + ".score.json"));
        const Samples music = DecodePacked(path);
        // Exact to the sample: anything added or lost at the ends by the encoding would be heard
        // as a gap or jump when the music repeats.
        ASSERT_EQ(std::ssize(music), std::llround(score.length * SampleRate));
        EXPECT_NEAR(MeasurePeak(music), score.peak, 0.05f);
        EXPECT_NEAR(Loudness(music), 0.17f, 0.04f);

        // A click is a sudden bend in the wave; the seam may bend no more than the music around it does.
        const auto bendAt = [&](size_t i) {
            // The index wraps round, so the last sample has the first as its neighbour, as when
            // the loop is played.
            const auto at = [&](size_t index) { return music[index % music.size()].left; };
            // Zero on a straight line: 0.1, 0.2, 0.3 gives 0.1 - 0.4 + 0.3 = 0. A jump such as
            // 0.1, 0.2, -0.3 gives 0.6.
            return std::abs(at(i - 1) - 2 * at(i) + at(i + 1));
        };
        float usual = 0;
        // Measures up to a second on both sides of the seam but leaves out the nearest 1000
        // samples, so that a click cannot raise its own limit. The music has to be longer than a
        // second, or the subtraction would wrap.
        for (size_t i = 1000; i < SampleRate; ++i)
            usual = std::max({usual, bendAt(music.size() - i), bendAt(music.size() + i)});
        EXPECT_LE(std::max(bendAt(music.size() - 1), bendAt(music.size())), usual);
    }
}
