#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Packer {

/// One of the sine waves that a tone is the sum of.
struct Partial {
    float ratio;       // to the note's frequency
    float level;       // at the note's start
    float damping = 0; // it dies away like exp(-damping x seconds)
};

/// How notes sound. demo/content/README.md tells what each field means.
struct Instrument {
    std::vector<Partial> partials; // none for noise
    std::vector<float> formants;   // the hertz at which a singer's mouth resounds
    float volume = 1;
    float pan = 0;
    float attack = 0.005f;
    float decay = 0.2f;
    float sustain = 1;
    float release = 0.1f;
    float vibrato = 0;
    float slide = 0;
    float detune = 0;
    float cutoff = 16000;
};

struct Note {
    size_t instrument; // in the score's list
    double start;      // seconds
    double length;     // seconds until the release begins
    float hertz;
    float strength;
};

/// A piece of music or an effect, as a .score.json file describes it.
struct Score {
    /// Throws `FormatError`, naming the instrument, or the track and the word, that is wrong.
    static Score Parse(std::string_view text);

    std::string same; // the path of the sound that this is another name for; then there is nothing else
    std::vector<Instrument> instruments;
    std::vector<Note> notes;
    double length = 0; // of the longest track, in seconds
    bool loop = false;
    float reverb = 0;
    float peak = 0.8f;
};

} // namespace Packer
