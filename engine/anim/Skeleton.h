#pragma once

#include <deque>
#include <map>

#include "engine/anim/Bone.h"
#include "engine/anim/SkeletonData.h"
#include "engine/anim/TrackEntry.h"
#include "engine/ui/Graphic.h"

/// A figure of pictures on bones, standing on its object's position, in a canvas or in the world. While it is switched
/// off it keeps its place in time.
///
/// The events come in order: the old entry's end, the new one's start, its events, its completion. A handler may do
/// anything to the skeleton; what follows from that is told when the handlers of the present event are through.
class Skeleton : public Graphic {
public:
    /// Plays on track 0 from `OnCreate` on, unless something has been started there before.
    String StartAnimation;
    bool Loops = false; // the start animation

    /// Makes the figure a hundredth as large, as the objects of the world are.
    bool InWorldUnits = false;

    ::Clock Clock = ::Clock::Game;
    float TimeScale = 1;

    /// Multiplies the colour, which is thus left to whoever fades the figure.
    Color Tint;

    Event<void(const Ref<TrackEntry>&)> Started;

    /// A named event of the animation.
    Event<void(const Ref<TrackEntry>&, const String&)> Signalled;

    /// After each play of a loop too. An entry that does not loop then stays current, and holds its last pose.
    Event<void(const Ref<TrackEntry>&)> Completed;

    /// The entry has been replaced or cleared.
    Event<void(const Ref<TrackEntry>&)> Ended;

    /// Other data clears the tracks.
    Ref<SkeletonData> GetData() const { return _data; }
    void SetData(const Ref<SkeletonData>& data);

    /// Empty for no skin; of several, the last.
    String GetSkin() const { return _skins.IsEmpty() ? String() : _skins.Last(); }
    void SetSkin(const String& name);

    /// Wears all of them, later ones over earlier ones.
    void CombineSkins(const List<String>& names);

    /// Takes the place of all that plays or waits on the track. An animation that is missing completes once.
    Ref<TrackEntry> Play(const String& animation, bool loop = false, int track = 0);

    /// Starts when the entry before it next completes, and at once where there is nothing to wait for.
    Ref<TrackEntry> Queue(const String& animation, bool loop = false, int track = 0);

    /// Queues a return to the set-up pose: an entry without a name or a length.
    Ref<TrackEntry> QueueEmpty(int track = 0);

    /// None on an empty track.
    Ref<TrackEntry> GetCurrent(int track = 0) const;

    /// The figure stays as it stands.
    void ClearTracks();

    /// Back to the set-up pose, as far as no track has keys that say otherwise.
    void ResetPose();

    /// By hand, on top of what the frames do. `TimeScale` counts here too.
    void Advance(float seconds);

    /// None for an unknown name.
    Ref<Bone> FindBone(const String& name);

    /// Around the present pose, in the object's space.
    Rect GetBounds() const;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void Paint(Painter& painter) override;

private:
    friend class Animations;
    friend class Bone;
    friend class TrackEntry;

    struct Track {
        Ref<TrackEntry> current;
        std::deque<Ref<TrackEntry>> waiting;
    };

    Ref<TrackEntry> MakeEntry(const String& animation, bool loop, int track);
    Ref<TrackEntry> Enqueue(const Ref<TrackEntry>& entry);
    void Replace(Track& track, const Ref<TrackEntry>& entry);
    void Empty(Track& track);

    void AdvanceFrame();
    void AdvanceTracks(float seconds, float secondsOfNewEntries);
    void ReportProgress(Track& track, const Ref<TrackEntry>& entry);
    void Announce();

    void Dress();
    const Internal::Pose& GetPose() const;
    float GetUnit() const;

    Ref<SkeletonData> _data;
    Ref<Internal::Rig> _rig = New<Internal::Rig>();
    List<String> _skins;
    Internal::Rig::Pictures _pictures;

    std::map<int, Track> _tracks; // never erased, so that a handler cannot take one from under its caller
    std::deque<std::function<void()>> _news;
    bool _announcing = false;

    // The pose is worked out only when somebody looks.
    mutable Internal::Pose _pose;
    mutable bool _poseIsStale = false;
    Internal::Pose _mixFrom;
    float _mixSecondsLeft = 0;
};
