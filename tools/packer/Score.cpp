/*
 * Turns the JSON text of a score into instruments and a flat list of notes timed in seconds. Parse
 * takes the settings first, since a track needs the length of a beat and of a bar, then reads the
 * instruments, then lets one TrackReader per track append to the shared score. Members hands out a
 * member and removes it, so whatever is left over is a mistake. Faults travel as FormatError, and
 * each At that one passes on its way up puts its place in front.
 */
#include "tools/packer/Score.h"

#include <charconv>
#include <regex>
#include <sstream>

#include "engine/types/JsonReader.h"

namespace json = boost::json;

namespace Packer {

namespace {

constexpr double LongestScore = 600; // seconds
constexpr int Harmonics = 32;

/// Takes the members of a JSON object by name, so that one that nobody asks for shows up as a mistake.
class Members {
public:
    explicit Members(const json::value& value) {
        if (!value.is_object()) throw FormatError("an object is expected");
        _left = value.get_object();
    }

    /// Null when it is missing.
    json::value Take(std::string_view name) {
        // The index operator adds a null for a name that is missing, so a missing member and a
        // written null look alike here. The erase removes either.
        json::value value = std::move(_left[name]);
        _left.erase(name);
        return value;
    }

    json::value Take(std::string_view name, json::kind kind) {
        json::value value = Take(name);
        if (value.kind() != kind)
            throw FormatError(fmt::format("\"{}\" is missing or no {}", name, std::string_view(to_string(kind))));
        return value;
    }

    float TakeNumber(std::string_view name, float fallback, float min, float max) {
        const json::value value = Take(name);
        if (value.is_null()) return fallback;
        // NAN fails both comparisons below, so a text or a list ends in the same error as a number
        // out of range. The fallback returned above is not checked.
        const float number = value.is_number() ? value.to_number<float>() : NAN;
        if (number >= min && number <= max) return number;
        throw FormatError(fmt::format("\"{}\" is no number from {} to {}", name, min, max));
    }

    // Missing means false, but a written null is refused, because Has still finds it.
    bool TakeFlag(std::string_view name) { return Has(name) && Take(name, json::kind::bool_).get_bool(); }
    bool Has(std::string_view name) const { return _left.contains(name); }

    // Call it after the last Take: what has not been taken by then counts as unknown.
    void ExpectNoMore() const {
        if (!_left.empty()) throw FormatError(fmt::format("\"{}\" is unknown", std::string_view(_left.begin()->key())));
    }

private:
    json::object _left;
};

/// Puts the place in front of what `read` finds wrong.
void At(const std::string& place, auto read) {
    try {
        read();
    } catch (const FormatError& error) {
        // With nested calls the outer one catches last, so its place stands first: the track, then
        // the bar and the word.
        throw FormatError(fmt::format("{}: {}", place, error.what()));
    }
}

// Step 1 gives the harmonics 1 to 32, step 2 the odd ones from 1 to 31.
std::vector<Partial> Series(int step, auto partialOf) {
    std::vector<Partial> partials;
    for (int n = 1; n <= Harmonics; n += step) partials.push_back(partialOf(float(n)));
    return partials;
}

// An entry is a ratio, a level and, where given, a damping. The empty list for noise is a signal:
// Waves::Get in Synth.cpp then calls AddNoise.
std::vector<Partial> PartialsOf(std::string_view wave) {
    if (wave == "noise") return {};
    if (wave == "sine") return {{1, 1}};
    if (wave == "flute") return {{1, 1}, {2, 0.3f}, {3, 0.14f}, {4, 0.04f}, {5, 0.02f}};
    if (wave == "bell") return {{1, 1, 2}, {2, 0.3f, 3}, {2.76f, 0.35f, 5}, {5.4f, 0.15f, 9}, {8.93f, 0.06f, 16}};
    // The third harmonic gets 1/9 here, but 0.8/3, about 0.27, in the square wave below.
    if (wave == "triangle") return Series(2, [](float n) { return Partial{n, 1 / (n * n)}; });
    if (wave == "square") return Series(2, [](float n) { return Partial{n, 0.8f / n}; });
    if (wave == "saw") return Series(1, [](float n) { return Partial{n, 0.7f / n}; });

    // A string that is plucked near its end, and loses its high partials first.
    if (wave == "pluck")
        return Series(1, [](float n) { return Partial{n, 1.7f * std::sin(0.6f * n) / (n * n), 1 + 0.7f * n}; });
    throw FormatError(fmt::format("there is no wave \"{}\"", wave));
}

std::vector<float> FormantsOf(std::string_view vowel) {
    if (vowel == "a") return {850, 1300};
    if (vowel == "e") return {520, 2200};
    if (vowel == "i") return {330, 2700};
    if (vowel == "o") return {520, 900};
    if (vowel == "u") return {350, 750};
    throw FormatError(fmt::format("there is no vowel \"{}\"", vowel));
}

Instrument ReadInstrument(Members members) {
    // Attack, decay and release start at 0.001 because the envelope in Synth.cpp divides by them;
    // the cutoff is a divisor there too.
    static constexpr struct {
        const char* name;
        float Instrument::* field;
        float min, max;
    } Numbers[] = {
        {"volume", &Instrument::volume, 0, 10},      {"pan", &Instrument::pan, -1, 1},
        {"attack", &Instrument::attack, 0.001f, 10}, {"decay", &Instrument::decay, 0.001f, 10},
        {"sustain", &Instrument::sustain, 0, 1},     {"release", &Instrument::release, 0.001f, 10},
        {"vibrato", &Instrument::vibrato, 0, 12},    {"slide", &Instrument::slide, -60, 60},
        {"detune", &Instrument::detune, 0, 1},       {"cutoff", &Instrument::cutoff, 20, 20000},
    };
    Instrument instrument{PartialsOf(members.Take("wave", json::kind::string).get_string())};
    if (members.Has("vowel")) instrument.formants = FormantsOf(members.Take("vowel", json::kind::string).get_string());
    // The field's own default from Score.h serves as the fallback, so a member left out changes
    // nothing.
    for (const auto& [name, field, min, max] : Numbers)
        instrument.*field = members.TakeNumber(name, instrument.*field, min, max);
    members.ExpectNoMore();
    return instrument;
}

/// "A4" is 440.
float HertzOf(const std::string& name) {
    static const std::regex Pattern("([A-G])([#b]?)([0-8])");
    std::smatch parts;
    if (!std::regex_match(name, parts, Pattern)) throw FormatError("a note is written like C4, F#5 or Bb2");
    // The position in this text is the number of semitones above C, as the spaces stand for the
    // black keys. Bb2 gives 11 - 1 = 10, hence 440 x 2^(-2 + 1/12), about 116.5 Hz.
    const int step = std::string_view("C D EF G A B").find(parts.str(1)) + (parts[2] == "#") - (parts[2] == "b");
    return 440 * std::exp2(std::stoi(parts[3]) - 4 + (step - 9) / 12.0);
}

/// "1.5" or "1/3".
double ReadAmount(std::string_view text) {
    // Both halves must lie in the range themselves, so the divisor cannot be 0, though the
    // quotient may leave the range.
    if (const size_t slash = text.find('/'); slash != text.npos)
        return ReadAmount(text.substr(0, slash)) / ReadAmount(text.substr(slash + 1));
    // It has to start at 0: from_chars leaves it alone when it finds no number, and the range
    // check then refuses an empty text.
    double amount = 0;
    const char* const end = text.data() + text.size();
    if (std::from_chars(text.data(), end, amount).ptr == end && amount >= 0.001 && amount <= 1000) return amount;
    throw FormatError(fmt::format("\"{}\" is no number from 0.001 to 1000", text));
}

/// Walks through the words of one track and adds its notes to the score.
class TrackReader {
public:
    TrackReader(Score& score, size_t instrument, double beatSeconds, double barBeats)
        : _score(score), _instrument(instrument), _beatSeconds(beatSeconds), _barBeats(barBeats) {}

    // Bar, beat, note length and strength carry over from one line to the next, so line breaks
    // mean nothing to the music.
    void ReadLine(const json::value& line) {
        if (!line.is_string()) throw FormatError("a track is a text or a list of texts");
        std::istringstream words(line.get_string().c_str());
        // The place is built before the word is read, so a "|" is blamed on the bar that it ends.
        for (std::string word; words >> word;) At(fmt::format("bar {}, \"{}\"", _bar, word), [&] { ReadWord(word); });
    }

private:
    // At tempo 120, "C4+E4:2" on beat 0 adds two notes of 1 s at 0 s and moves on to beat 2. The
    // length stays for the words that follow, as does a strength set by "@0.5"; "-" is a rest.
    void ReadWord(const std::string& word) {
        if (word == "|") return EndBar();
        if (word.starts_with('@')) {
            _strength = ReadAmount(word.substr(1));
            return;
        }
        const size_t colon = word.find(':');
        if (colon != word.npos) _noteBeats = ReadAmount(word.substr(colon + 1));
        if (const std::string chord = word.substr(0, colon); chord != "-") AddChord(chord);
        _beat += _noteBeats;
        _score.length = std::max(_score.length, _beat * _beatSeconds);
        // Checked at each word that takes time, since a single one may ask for 1000 beats, which
        // is 6000 s at tempo 10.
        if (_score.length > LongestScore) throw FormatError(fmt::format("a score ends after {} s", LongestScore));
    }

    void AddChord(const std::string& chord) {
        // The added "+" makes getline return an empty last name too, so "C4+" or an empty chord
        // fails in HertzOf instead of passing unseen.
        std::istringstream names(chord + "+");
        for (std::string name; std::getline(names, name, '+');)
            _score.notes.push_back(
                {_instrument, _beat * _beatSeconds, _noteBeats * _beatSeconds, HertzOf(name), _strength});
    }

    void EndBar() {
        // The beat counts from the start of the track: after bar 3 of 4 beats it is 12, and 12 - 2
        // x 4 leaves 4. The tolerance below absorbs the rounding of lengths like 1/3. A last bar
        // without "|" is not measured.
        const double beats = _beat - (_bar++ - 1) * _barBeats;
        if (std::abs(beats - _barBeats) > 1e-6)
            throw FormatError(fmt::format("the bar has {:g} beats instead of {:g}", beats, _barBeats));
    }

    Score& _score;
    const size_t _instrument;
    const double _beatSeconds;
    const double _barBeats;
    double _beat = 0;
    double _noteBeats = 1;
    float _strength = 1;
    int _bar = 1;
};

} // namespace

Score Score::Parse(std::string_view text) {
    Members members(ParseJsonDocument(text, true));
    Score score;
    if (members.Has("same")) {
        score.same = members.Take("same", json::kind::string).get_string();
        members.ExpectNoMore();
        return score;
    }
    // 12 semitones give 2, so 36 either way is a factor from 1/8 to 8.
    const float transposition = std::exp2(members.TakeNumber("transpose", 0, -36, 36) / 12);
    const double beatSeconds = 60.0 / members.TakeNumber("tempo", 60, 10, 1000);
    const double barBeats = members.TakeNumber("bar", 4, 1, 32);
    score.loop = members.TakeFlag("loop");
    score.reverb = members.TakeNumber("reverb", score.reverb, 0, 1);
    score.peak = members.TakeNumber("peak", score.peak, 0.01f, 0.95f);
    const json::object instruments = members.Take("instruments", json::kind::object).get_object();
    const json::object tracks = members.Take("tracks", json::kind::object).get_object();
    members.ExpectNoMore();

    // Pushed in the order of the JSON object, because a track below finds its instrument's index
    // by the position of the name in that same object.
    for (const auto& [name, settings] : instruments)
        At("instrument " + std::string(name), [&] { score.instruments.push_back(ReadInstrument(Members(settings))); });
    for (const auto& [name, lines] : tracks)
        At("track " + std::string(name), [&] {
            if (!instruments.contains(name)) throw FormatError("there is no instrument of this name");
            TrackReader track(score, instruments.find(name) - instruments.begin(), beatSeconds, barBeats);
            // A lone text becomes a list of one.
            for (const json::value& line : lines.is_array() ? lines.get_array() : json::array(1, lines))
                track.ReadLine(line);
        });
    // Rests add length but no note, so a score of rests alone ends here.
    if (score.notes.empty()) throw FormatError("the score has no notes");
    for (Note& note : score.notes) note.hertz *= transposition;
    return score;
}

} // namespace Packer
