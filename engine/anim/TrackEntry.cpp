/*
 * Creates an entry and sets its time by hand, which makes the skeleton work out its pose anew.
 */
#include "engine/anim/TrackEntry.h"

#include "engine/anim/Skeleton.h"

// The head does not loop yet; `Rewind` replaces it when the entry starts.
TrackEntry::TrackEntry(const Ref<Skeleton>& skeleton, int track, const Ref<Internal::Motion>& motion, bool loop,
                       bool missing)
    : _skeleton(skeleton), _track(track), _motion(motion), _loopAsked(loop), _missing(missing), _head(motion, false) {}

void TrackEntry::SetTime(float seconds) {
    _head.SetTime(seconds);
    // The entry may outlive its skeleton.
    if (_skeleton) _skeleton->_poseIsStale = true;
}
