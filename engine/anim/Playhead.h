#pragma once

#include "engine/object/Any.h"
#include "engine/task/Time.h"

namespace Internal {

/// What a clip and a skeleton's animation have in common.
class Timeline : public Object {
public:
    /// What is played in place of one that is missing is this long, so that nobody waits for ever.
    static constexpr float MissingLength = 0.25f;

    struct Cue {
        float time;
        String name;
        Any argument;
    };

    String name;
    float length = 0;
    std::vector<Cue> cues; // in the order of time, none beyond the length
};

/// A place in a timeline. It hands out what it has passed one thing at a time, so that whoever is told of one may
/// move it or drop it before the next.
class Playhead {
public:
    Playhead(const Ref<Timeline>& timeline, bool loops);

    /// Grows on beyond the end, and from loop to loop.
    double GetTime() const { return _time; }

    /// What lies before the new time is skipped.
    void SetTime(double time);

    /// The time within the timeline.
    float GetPlace() const;

    /// True in the frame in which it was made: that frame's time had passed before.
    bool IsNew() const { return _firstFrame == Time::GetFrame(); }

    /// Whether the end has been taken, and no further play follows.
    bool IsOver() const { return !_loops && _playsDone > 0; }

    void Advance(float seconds);

    /// The next cue that has been passed in the present play, or null.
    const Timeline::Cue* TakeCue();

    /// Once for each play whose end has been passed; ask when there is no cue left to take.
    bool TakeEnd();

private:
    bool HasPassed(float place) const;

    Ref<Timeline> _timeline;
    bool _loops;
    int _firstFrame;
    double _time = 0;
    int64_t _playsDone = 0;
    size_t _cuesDone = 0;
};

} // namespace Internal
