/*
 * Renders a score to stereo samples and encodes them as Ogg Vorbis in memory. Render mixes the
 * notes, whose waves come from a cache, then adds reverb, folds the tail of a loop and scales to
 * the peak. That order matters, as the fold needs the echoes and the scaling needs the final sum.
 * ConvertScore writes the sound, or a link where the score is only another name.
 */
#include "tools/packer/Synth.h"

#include <sndfile.h>

#include <complex>
#include <numbers>
#include <random>

#include "engine/sound/SoundClip.h"

namespace Packer {

namespace {

using Samples = std::vector<StereoSample>;

constexpr double Pi = std::numbers::pi;
constexpr double SampleSeconds = 1.0 / SampleRate;
constexpr double HighestHertz = 18000;
constexpr double VibratoHertz = 5.2;
constexpr double VibratoOnset = 0.4;   // seconds until it is as wide as asked
constexpr double ReverbSeconds = 2;    // until an echo has lost 60 dB
constexpr size_t PitchSteadiness = 32; // samples for which a frequency holds
constexpr float Inaudible = 0.001f;    // of the peak

size_t ToSamples(double seconds) {
    return std::llround(seconds * SampleRate);
}

float LevelOf(StereoSample sample) {
    return std::max(std::abs(sample.left), std::abs(sample.right));
}

/// One note on one instrument; times count from its start.
struct Tone {
    // The note's length ends where the release begins, so the release comes on top.
    size_t GetSampleCount() const { return ToSamples(note.length + instrument.release); }

    // Vibrato and slide are in semitones, hence the division by 12: a slide of 12 doubles the
    // frequency by the end of the note and stays there during the release.
    double GetHertz(double time) const {
        const double vibrato = std::min(time / VibratoOnset, 1.0) * std::sin(2 * Pi * VibratoHertz * time);
        const double slide = std::min(time / note.length, 1.0);
        return note.hertz * std::exp2((shift + instrument.vibrato * vibrato + instrument.slide * slide) / 12);
    }

    // Rise, decay and release are multiplied, so a note shorter than its attack is released while
    // still rising. With attack 0.005, decay 0.2 and sustain 0.5, at 0.105 s the decay is half
    // done: 0.5 squared is 0.25, which gives 0.625.
    double GetEnvelope(double time) const {
        const double rise = std::min(time / instrument.attack, 1.0);
        const double decaying = std::max(1 - std::max(time - instrument.attack, 0.0) / instrument.decay, 0.0);
        const double releasing = 1 - std::max(time - note.length, 0.0) / instrument.release;
        return rise * std::lerp(instrument.sustain, 1.0, decaying * decaying) * releasing * releasing;
    }

    // The tone only refers to its note and instrument, which must outlive it.
    const Note& note;
    const Instrument& instrument;
    float shift; // semitones
    float pan;
};

/// The share of a frequency that an instrument lets through.
double Passed(const Instrument& instrument, double hertz) {
    double resonance = instrument.formants.empty() ? 1 : 0.25;
    for (const float formant : instrument.formants) resonance += 1 / (1 + std::pow((hertz / formant - 1) * 5, 2));
    return resonance / std::sqrt(1 + std::pow(hertz / instrument.cutoff, 4));
}

void AddPartial(std::span<float> wave, const Tone& tone, const Partial& partial) {
    // Taken from the written pitch, so vibrato and slide do not change the level.
    const double passed = Passed(tone.instrument, tone.note.hertz * partial.ratio);
    const double kept = std::exp(-partial.damping * SampleSeconds);

    // A point that circles the origin gives a sine for one multiplication a sample.
    std::complex<double> point = partial.level * passed;
    // The norm is the square of the level, so the limit is squared too. A damped partial ends
    // early here.
    for (size_t start = 0; start < wave.size() && std::norm(point) > Inaudible * Inaudible; start += PitchSteadiness) {
        const double now = tone.GetHertz(start * SampleSeconds) * partial.ratio;
        // Not a break, since a slide may bring the partial back down. The point rests meanwhile,
        // and so does its damping.
        if (now > HighestHertz) continue;
        // The point keeps its angle from block to block, so a new pitch bends the wave without a
        // jump.
        const std::complex<double> turn = std::polar(kept, 2 * Pi * now * SampleSeconds);
        for (size_t i = start; i < std::min(start + PitchSteadiness, wave.size()); ++i, point *= turn)
            wave[i] += point.imag();
    }
}

/// White noise through a wide band-pass around the note's frequency.
void AddNoise(std::span<float> wave, const Tone& tone, std::minstd_rand& random) {
    double band = 0;
    double low = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        // At 7350 Hz, a sixth of the sample rate, the step below is 2 sin(Pi / 6) = 1.
        const double hertz = std::min(tone.GetHertz(i * SampleSeconds), SampleRate / 6.0); // unstable above
        const double step = 2 * std::sin(Pi * hertz * SampleSeconds);
        // Low has to move first, as the band is worked out from its new value.
        low += step * band;
        band += step * (2.0 * random() / random.max() - 1 - low - band);
        // A higher band is also wider and lets more noise through; the root evens out the
        // loudness.
        wave[i] = band / std::sqrt(step);
    }
}

/// Music plays the same few tones again and again, so each is worked out once.
class Waves {
public:
    const std::vector<float>& Get(const Tone& tone) {
        // Start, strength and pan are not in the key because AddTone applies them. The instrument
        // is known by its index, so a cache serves one score only.
        std::vector<float>& wave = _known[{tone.note.instrument, tone.note.hertz, tone.note.length, tone.shift}];
        if (!wave.empty()) return wave;
        wave.resize(tone.GetSampleCount());
        if (tone.instrument.partials.empty()) AddNoise(wave, tone, _random);
        for (const Partial& partial : tone.instrument.partials) AddPartial(wave, tone, partial);
        for (size_t i = 0; i < wave.size(); ++i) wave[i] *= tone.GetEnvelope(i * SampleSeconds);
        return wave;
    }

private:
    std::map<std::tuple<size_t, float, double, float>, std::vector<float>> _known;
    // Its seed is the default one, so noise does not differ from run to run.
    std::minstd_rand _random;
};

void AddTone(Samples& mix, const Tone& tone, float level, Waves& waves) {
    const std::vector<float>& wave = waves.Get(tone);
    // Pan 0 gives both sides 0.71 and -1 gives the left side everything, so the power stays equal.
    // The clamp is needed because AddNote moves the pan by a half.
    const double angle = (std::clamp(tone.pan, -1.0f, 1.0f) + 1) * Pi / 4;
    const double left = level * std::cos(angle);
    const double right = level * std::sin(angle);
    const size_t start = ToSamples(tone.note.start);
    mix.resize(std::max(mix.size(), start + wave.size()));
    for (size_t i = 0; i < wave.size(); ++i) {
        mix[start + i].left += wave[i] * left;
        mix[start + i].right += wave[i] * right;
    }
}

void AddNote(Samples& mix, const Note& note, const Instrument& instrument, Waves& waves) {
    const float level = instrument.volume * note.strength;
    // A detune of 0.2 plays two tones, 0.1 semitones below and above, half a step to either side.
    // The factor 0.7 is about 1 / sqrt(2), which keeps their joint power near that of one tone.
    if (instrument.detune == 0) return AddTone(mix, {note, instrument, 0, instrument.pan}, level, waves);
    for (const float side : {-0.5f, 0.5f})
        AddTone(mix, {note, instrument, side * instrument.detune, instrument.pan + side}, level * 0.7f, waves);
}

/// Echoes that repeat and grow duller side by side, then smeared. Each side has delays of its own, which gives width.
void AddReverb(Samples& mix, float StereoSample::* side, size_t extraDelay, float amount) {
    std::vector<float> wet(mix.size());
    for (const size_t delay : {1123, 1277, 1399, 1543, 1697, 1831, 1987, 2131}) {
        std::vector<float> line(delay + extraDelay);
        // The loss per round is set so that 2 s of rounds leave 0.001: a line of 1123 samples
        // takes 0.025 s and keeps about 0.916.
        const float feedback = std::pow(0.001, line.size() * SampleSeconds / ReverbSeconds);
        float dulled = 0;
        for (size_t i = 0; i < mix.size(); ++i) {
            // The slot holds what was written one line length ago, so it must be read before it is
            // overwritten.
            float& echo = line[i % line.size()];
            wet[i] += echo;
            dulled = std::lerp(dulled, echo, 0.6f);
            echo = mix[i].*side + dulled * feedback;
        }
    }
    for (const size_t delay : {557, 353, 211}) {
        std::vector<float> line(delay + extraDelay);
        for (size_t i = 0; i < wet.size(); ++i) {
            // An all-pass filter: it spreads echoes in time but leaves the balance of frequencies
            // as it is.
            float& echo = line[i % line.size()];
            const float fed = wet[i] + echo / 2;
            wet[i] = std::exchange(echo, fed) - fed / 2;
        }
    }
    // Only now may the mix change, since the lines above all read the dry sound.
    for (size_t i = 0; i < mix.size(); ++i) mix[i].*side += wet[i] * amount / 5;
}

void FoldIntoLoop(Samples& mix, size_t length) {
    // With a length of 100, sample 250 is added to sample 50. The mix is at least that long,
    // because Render starts with it.
    for (size_t i = length; i < mix.size(); ++i) {
        mix[i % length].left += mix[i].left;
        mix[i % length].right += mix[i].right;
    }
    mix.resize(length);
}

void Normalise(Samples& mix, float peak) {
    // One factor for both sides keeps the balance between them. Silence is refused because it
    // would be the divisor.
    const float loudest = LevelOf(std::ranges::max(mix, {}, LevelOf));
    if (loudest == 0) throw FormatError("nothing of the score can be heard");
    for (StereoSample& sample : mix) sample = {sample.left * peak / loudest, sample.right * peak / loudest};
}

std::string EncodeOgg(const Samples& mix) {
    const auto getLength = [](void* bytes) -> sf_count_t { return static_cast<std::string*>(bytes)->size(); };
    const auto append = [](const void* more, sf_count_t count, void* bytes) {
        static_cast<std::string*>(bytes)->append(static_cast<const char*>(more), count);
        return count;
    };
    const auto stay = [](sf_count_t, int, void*) -> sf_count_t { return 0; }; // the format is written front to back
    // The length also answers where the writer stands, since bytes are only appended.
    SF_VIRTUAL_IO access{getLength, stay, nullptr, append, getLength};
    SF_INFO format{.samplerate = SampleRate, .channels = 2, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    std::string bytes;
    SNDFILE* const file = sf_open_virtual(&access, SFM_WRITE, &format, &bytes);
    if (!file) throw Error(fmt::format("the sound cannot be encoded: {}", sf_strerror(nullptr)));
    double quality = 0.6;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);

    // The encoder takes room on the stack for all that it is given at once.
    constexpr size_t Portion = 4096;
    // Counts are in pairs of samples, and the pointer relies on left and right lying next to each
    // other as floats.
    for (size_t start = 0; start < mix.size(); start += Portion)
        sf_writef_float(file, &mix[start].left, std::min(Portion, mix.size() - start));
    // Closing writes what the encoder still holds, so it must come before the bytes are returned.
    sf_close(file);
    return bytes;
}

} // namespace

Samples Render(const Score& score) {
    Samples mix(ToSamples(score.length));
    Waves waves;
    for (const Note& note : score.notes) AddNote(mix, note, score.instruments[note.instrument], waves);
    if (score.reverb > 0) {
        // Room for the echoes has to be there before either side is worked out.
        mix.resize(mix.size() + ToSamples(ReverbSeconds));
        AddReverb(mix, &StereoSample::left, 0, score.reverb);
        AddReverb(mix, &StereoSample::right, 29, score.reverb);
    }
    if (score.loop) FoldIntoLoop(mix, ToSamples(score.length));
    // Trimming comes after scaling because it measures against the peak. A sample at the peak
    // stops it, so the mix cannot run empty. A loop keeps its exact length.
    Normalise(mix, score.peak);
    while (!score.loop && LevelOf(mix.back()) < Inaudible * score.peak) mix.pop_back();
    return mix;
}

void ConvertScore(Job& job) {
    const Score score = Score::Parse(job.Read(job.GetSource()));
    if (score.same.empty()) return job.Write(".ogg", EncodeOgg(Render(score)));

    const fs::path named = job.GetContentFolder() / fmt::format("resources/{}.score.json", score.same);
    job.DependOn(named);
    // A link may not lead to another link. This is checked only where the named sound has a score
    // file.
    if (fs::exists(named) && !Score::Parse(ReadWholeFile(named)).same.empty())
        throw FormatError(fmt::format("\"{}\" is only another name itself", score.same));
    job.Write(".soundlink", score.same);
    job.Need(TypeOf<SoundClip>(), score.same, "same");
}

} // namespace Packer
