#pragma once

#include "engine/anim/Clip.h"
#include "engine/anim/ClipSet.h"

/// Plays clips on its object and those below. Each time it is switched on it starts anew: with the state that was
/// asked for while it was off, else with the default one. Switched off, it leaves everything as it stands.
///
/// A state's first pose is applied later in the frame in which it starts, before anything is drawn.
class Animator : public Component {
public:
    Ref<ClipSet> Clips;

    /// The first of the clips when empty.
    String DefaultState;

    ::Clock Clock = ::Clock::Game;
    float Speed = 1;

    /// From its start, even if it is playing.
    void Play(const String& state);
    void Restart();

    /// Plays the state that has this trigger.
    void SetTrigger(const String& trigger);

    String GetState() const { return GetClip()->name; }
    bool IsLooping() const { return GetClip()->loops; }

    /// In seconds, at a speed of 1.
    float GetLength() const { return GetClip()->length; }

    /// 0 at the start and while the object is hidden, 1 at the end; from there it grows on.
    float GetNormalizedTime() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { ShowFirstPose(); }

private:
    friend class Animations;

    using Bindings = std::vector<Internal::Channel::Binding>;

    class Playing final : public Object {
    public:
        explicit Playing(const Ref<Internal::Clip>& clip) : clip(clip), head(clip, clip->loops) {}

        Ref<Internal::Clip> clip;
        Internal::Playhead head;
        bool posed = false;
    };

    Ref<Internal::Clip> GetClip() const;
    Ref<Internal::Clip> FindClip(String Internal::Clip::* key, const String& name) const;
    void Begin(const Ref<Internal::Clip>& clip);

    void AdvanceFrame();
    void ShowFirstPose();
    void ShowPose(const Ref<Playing>& playing);
    Bindings& Bind(const Ref<Internal::Clip>& clip);
    void CallMethods(const Internal::Timeline::Cue& cue);

    Ref<Playing> _playing;
    bool _askedWhileOff = false;
    std::unordered_map<Ref<Internal::Clip>, Bindings> _bindings;
};
