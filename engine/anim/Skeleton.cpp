/*
 * Plays animations on numbered tracks and paints the pose that results. Time moves the playheads
 * and marks the pose stale; `GetPose` applies the motions only when somebody looks. Whatever
 * happens to an entry is put into `_news` as a function, and `Announce` tells it after the tracks
 * have changed. A method that changes tracks therefore has to call `Announce` when it is done.
 */
#include "engine/anim/Skeleton.h"

#include "engine/anim/Animations.h"
#include "engine/files/Missing.h"
#include "engine/object/Log.h"
#include "engine/ui/Canvas.h"

using Internal::Motion;

namespace {

/// More than this in a row can only come from handlers that set each other off.
constexpr int MostNewsAtOnce = 1000;

} // namespace

void Skeleton::SetData(const Ref<SkeletonData>& data) {
    if (data == _data) return;
    // Comes before the rig is exchanged, because `Empty` may still work out a pose with the old
    // one. The handlers hear of it only at the end, when the new rig is dressed and posed.
    for (auto& [number, track] : _tracks) Empty(track);
    _data = data;
    _rig = data ? data->_rig : New<Internal::Rig>();
    Dress();
    ResetPose();
    Announce();
}

void Skeleton::SetSkin(const String& name) {
    CombineSkins(name.IsEmpty() ? List<String>() : List<String>{name});
}

void Skeleton::CombineSkins(const List<String>& names) {
    // A copy, so that later changes to the caller's list do not reach the skeleton.
    _skins = names.Copy();
    Dress();
}

Ref<TrackEntry> Skeleton::Play(const String& animation, bool loop, int track) {
    const Ref<TrackEntry> entry = MakeEntry(animation, loop, track);
    _tracks[track].waiting.clear();
    Replace(_tracks[track], entry);
    Announce();
    // A handler may already have replaced the entry by now.
    return entry;
}

Ref<TrackEntry> Skeleton::Queue(const String& animation, bool loop, int track) {
    return Enqueue(MakeEntry(animation, loop, track));
}

Ref<TrackEntry> Skeleton::QueueEmpty(int track) {
    return Enqueue(New<TrackEntry>(this, track, New<Motion>(), false, false));
}

Ref<TrackEntry> Skeleton::GetCurrent(int track) const {
    const auto found = _tracks.find(track);
    return found != _tracks.end() ? found->second.current : nullptr;
}

void Skeleton::ClearTracks() {
    for (auto& [number, track] : _tracks) Empty(track);
    Announce();
}

void Skeleton::ResetPose() {
    _pose = _rig->setUp;
    // If a track plays, its keys are put back over the set-up pose at the next look; otherwise the
    // set-up pose stays.
    _poseIsStale = true;
    _mixSecondsLeft = 0;
}

void Skeleton::Advance(float seconds) {
    // An entry that is still new moves too. `AdvanceFrame` passes 0 for those, so that they begin
    // at their first moment.
    AdvanceTracks(seconds, seconds);
}

Ref<Bone> Skeleton::FindBone(const String& name) {
    return _rig->FindBone(name) >= 0 ? New<Bone>(this, name) : nullptr;
}

Rect Skeleton::GetBounds() const {
    const Rect bounds = _rig->Measure(GetPose(), _pictures);
    return Rect::Between(bounds.Min() * GetUnit(), bounds.Max() * GetUnit());
}

void Skeleton::OnEnable() {
    Animations::Enter(this);
}

void Skeleton::Paint(Painter& painter) {
    painter.SetTint(GetColor() * Tint);
    _rig->Paint(GetPose(), _pictures, GetUnit(), Blend, painter);
}

void Skeleton::OnCreate() {
    if (!StartAnimation.IsEmpty() && !GetCurrent()) Play(StartAnimation, Loops);
}

Ref<TrackEntry> Skeleton::MakeEntry(const String& animation, bool loop, int track) {
    if (const Ref<Motion> motion = _rig->FindMotion(animation))
        return New<TrackEntry>(this, track, motion, loop, false);

    Log::Warning("{} finds no animation \"{}\" in \"{}\"", ToString(), animation, Any(_data).ToString());
    Missing::Reported(fmt::format("the animation \"{}\" of {}", animation, ToString()));
    const Ref<Motion> standIn = New<Motion>();
    standIn->name = animation;
    standIn->length = Motion::MissingLength;
    return New<TrackEntry>(this, track, standIn, loop, true);
}

Ref<TrackEntry> Skeleton::Enqueue(const Ref<TrackEntry>& entry) {
    Track& track = _tracks[entry->GetTrack()];
    // An entry that is over but still current holds nobody up, unless others wait already; those
    // keep their turn.
    if (track.current && (!track.current->_head.IsOver() || !track.waiting.empty())) track.waiting.push_back(entry);
    else Replace(track, entry);
    Announce();
    return entry;
}

void Skeleton::Replace(Track& track, const Ref<TrackEntry>& entry) {
    if (track.current) {
        // Has to be taken before the entry changes. If a mix is still under way, this is the mixed
        // pose, so the figure does not jump.
        _mixFrom = GetPose();
        _mixSecondsLeft = _rig->mixSeconds;
        _news.push_back([this, old = track.current] { Ended(old); });
    }
    track.current = entry;
    entry->Rewind();
    _poseIsStale = true;
    _news.push_back([this, entry] { Started(entry); });
}

void Skeleton::Empty(Track& track) {
    if (!track.current) return;
    GetPose(); // so that the pose that stays is the latest
    _mixSecondsLeft = 0;
    _news.push_back([this, old = track.current] { Ended(old); });
    // Resets the track in place; erasing it from the map would break callers that still hold a
    // reference.
    track = {};
}

void Skeleton::AdvanceFrame() {
    AdvanceTracks(Time::GetDelta(Clock), 0);
}

void Skeleton::AdvanceTracks(float seconds, float secondsOfNewEntries) {
    // Time that stands still or runs backwards does not lengthen the mix.
    if (seconds * TimeScale > 0) _mixSecondsLeft = std::max(_mixSecondsLeft - seconds * TimeScale, 0.0f);
    for (auto& [number, track] : _tracks) {
        // Holds on to the entry, since a handler may drop it from the track meanwhile.
        const Ref<TrackEntry> entry = track.current;
        if (!entry) continue;
        entry->_head.Advance((entry->_head.IsNew() ? secondsOfNewEntries : seconds) * TimeScale * entry->_timeScale);
        _poseIsStale = true;
        ReportProgress(track, entry);
    }
}

void Skeleton::ReportProgress(Track& track, const Ref<TrackEntry>& entry) {
    // An entry that a handler has replaced or sent back in time has nothing more to tell in this step.
    for (const double time = entry->_head.GetTime(); track.current == entry && entry->_head.GetTime() == time;) {
        if (const Motion::Cue* cue = entry->_head.TakeCue()) {
            _news.push_back([this, entry, name = cue->name] { Signalled(entry, name); });
        } else if (entry->_head.TakeEnd()) {
            _news.push_back([this, entry] { Completed(entry); });
            // The next entry takes over, and the loop ends because `current` is no longer this
            // entry.
            if (!track.waiting.empty()) {
                Replace(track, track.waiting.front());
                track.waiting.pop_front();
            }
        } else {
            break;
        }
        // Told after each event, so that a handler can still stop the ones that follow. Within a
        // handler, the news waits for the outer `Announce`.
        Announce();
    }
}

void Skeleton::Announce() {
    // A call from within a handler leaves its news to the loop that is already running, which
    // keeps the order.
    if (std::exchange(_announcing, true)) return;
    for (int told = 0; !_news.empty() && told < MostNewsAtOnce; ++told) {
        // Taken out of the queue before it is called, as the handler may add to the queue.
        const std::function<void()> tell = std::move(_news.front());
        _news.pop_front();
        Guarded(tell);
    }
    if (!_news.empty()) Log::Error("The handlers of {} start animations without end", ToString());
    _news.clear();
    _announcing = false;
}

void Skeleton::Dress() {
    _pictures = _rig->pictures;
    if (!_data) return;
    for (const String& name : _skins) {
        if (const Internal::Rig::Skin* skin = _rig->FindSkin(name))
            for (const auto& [attachment, picture] : skin->picturesByAttachment) _pictures[attachment] = picture;
        else Log::Warning("{} finds no skin \"{}\" in \"{}\"", ToString(), name, _data->GetName());
    }
}

const Internal::Pose& Skeleton::GetPose() const {
    const auto plays = [](const auto& numbered) { return bool(numbered.second.current); };
    // Without a playing entry the pose stays as it was last, which is how a cleared figure keeps
    // its stance.
    if (!std::exchange(_poseIsStale, false) || std::ranges::none_of(_tracks, plays)) return _pose;

    // Starting from the set-up pose lets whatever has no keys return to it. The map is in order,
    // so higher tracks write over lower ones.
    _pose = _rig->setUp;
    for (const auto& [number, track] : _tracks)
        if (track.current) track.current->_motion->Apply(track.current->_head.GetPlace(), _rig->setUp, _pose);
    // The share falls from 1 to 0: of a mix of 0.2 seconds with 0.05 left, a quarter of the way
    // back remains.
    if (_mixSecondsLeft > 0) _pose.MixWith(_mixFrom, _mixSecondsLeft / _rig->mixSeconds);
    return _pose;
}

float Skeleton::GetUnit() const {
    return InWorldUnits ? 1 / Canvas::UnitsPerWorldUnit : 1;
}
