#pragma once

#include "engine/anim/Rig.h"

class Skeleton;

/// One animation as it is played, or waits to be, on a track of a skeleton. It stays readable when that is over.
class TrackEntry final : public Object {
public:
    /// The name that was asked for, even if there is no such animation.
    String GetName() const { return _motion->name; }
    int GetTrack() const { return _track; }
    bool IsLooping() const { return _loopAsked; }

    /// The seconds that one play takes at a time scale of 1.
    float GetDuration() const { return _motion->length; }

    /// Grows on beyond the duration. Setting it to 0 plays the animation anew, with its events and its completion.
    float GetTime() const { return float(_head.GetTime()); }
    void SetTime(float seconds);

    /// On top of the skeleton's own. What comes of a division by 0 ends the play at once.
    float GetTimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = std::isnan(scale) ? INFINITY : scale; }

private:
    friend class Skeleton;

    template <class T, class... Arguments>
    friend Ref<T> New(Arguments&&...);

    TrackEntry(const Ref<Skeleton>& skeleton, int track, const Ref<Internal::Motion>& motion, bool loop, bool missing);

    /// Its time counts from here on.
    void Rewind() { _head = Internal::Playhead(_motion, _loopAsked && !_missing); }

    Weak<Skeleton> _skeleton;
    int _track;
    Ref<Internal::Motion> _motion;
    bool _loopAsked;
    bool _missing;
    Internal::Playhead _head;
    float _timeScale = 1;
};
