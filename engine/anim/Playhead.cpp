/*
 * Tracks the time played in a timeline and hands out passed cues and ends one by one. `Advance`
 * just moves the time; the caller then takes cues until there is none, and then the end, which
 * opens the next play. Taking the end first would drop the cues left in that play.
 */
#include "engine/anim/Playhead.h"

#include "engine/math/Numbers.h"

namespace Internal {

namespace {

// Whatever speed is asked for, one step stays finite, and so does the number of plays that it has to report.
constexpr double LongestStep = 3600;
constexpr int MostPlaysPerStep = 100;

// Negative numbers and NaN become 0, so advancing does not turn time back.
double Bounded(double seconds) {
    return seconds > 0 ? std::min(seconds, LongestStep) : 0;
}

} // namespace

Playhead::Playhead(const Ref<Timeline>& timeline, bool loops)
    : _timeline(timeline), _loops(loops && timeline->length > 0), _firstFrame(Time::GetFrame()) {}

void Playhead::SetTime(double time) {
    _time = Bounded(time);
    // Without loops, a time beyond the length leaves an end that was taken as taken; an earlier
    // time opens the play again.
    if (_loops) _playsDone = ToInt<int64_t>(_time / _timeline->length);
    else if (_time <= _timeline->length) _playsDone = 0;

    const float place = _loops ? GetPlace() : float(_time);
    _cuesDone = std::ranges::count_if(_timeline->cues, [&](const Timeline::Cue& cue) { return cue.time < place; });
}

float Playhead::GetPlace() const {
    const double length = _timeline->length;
    if (_loops) return float(std::fmod(_time, length));
    return float(_time >= length - Time::Slack ? length : _time);
}

void Playhead::Advance(float seconds) {
    _time += Bounded(seconds);
    // Forgets the oldest plays: if 500 have passed, at least 400 count as done.
    if (_loops) _playsDone = std::max(_playsDone, ToInt<int64_t>(_time / _timeline->length) - MostPlaysPerStep);
}

const Timeline::Cue* Playhead::TakeCue() {
    const std::vector<Timeline::Cue>& cues = _timeline->cues;
    return !IsOver() && _cuesDone < cues.size() && HasPassed(cues[_cuesDone].time) ? &cues[_cuesDone++] : nullptr;
}

bool Playhead::TakeEnd() {
    if (IsOver() || !HasPassed(_timeline->length)) return false;
    ++_playsDone;
    _cuesDone = 0;
    return true;
}

// Compares on the unbroken scale: with a length of 2 and two plays done, a cue at 0.5 is passed at
// 4.5.
bool Playhead::HasPassed(float place) const {
    return _time >= double(_timeline->length) * _playsDone + place - Time::Slack;
}

} // namespace Internal
