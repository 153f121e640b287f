#pragma once

#include "engine/anim/Ease.h"
#include "engine/math/Color.h"
#include "engine/math/Geometry.h"
#include "engine/object/Callback.h"
#include "engine/task/Time.h"

class Graphic;
class Image;
class Transform;

namespace Internal {
class TweenState;
}

/// How a tween that plays more than once gets back to its start.
enum class Repeat { FromStart, BackAndForth };

/// A change over time that has been started, or none. None and one that is over take every call.
///
///     Tween::Fade(Cover, 0, 0.3f).WithClock(Clock::Real).OnComplete(this, [this] { Close(); });
///
/// A tween lives with its target, whether that is active or not, and ends without a call once the target is destroyed;
/// for a target that is none it never starts. It reads the value to start from when its delay is over. It does not
/// stop other tweens of the same value: the one that was started later writes last. However short, it never ends
/// inside the call that makes it, nor in the round of tweens that is running then.
class Tween {
public:
    static constexpr int Endless = -1;

    /// Changes the alpha alone.
    static Tween Fade(const Ref<Graphic>& target, float alpha, float seconds);
    static Tween Tint(const Ref<Graphic>& target, Color color, float seconds);
    static Tween Fill(const Ref<Image>& target, float amount, float seconds);

    // In the world.
    static Tween Move(const Ref<Transform>& target, Vector3 position, float seconds);
    static Tween MoveX(const Ref<Transform>& target, float x, float seconds);
    static Tween MoveY(const Ref<Transform>& target, float y, float seconds);

    /// Through points of the world, from the first to the last, on a smooth curve at an even pace.
    static Tween MoveAlong(const Ref<Transform>& target, const List<Vector3>& points, float seconds);

    static Tween MoveLocal(const Ref<Transform>& target, Vector3 position, float seconds);
    static Tween MoveLocalX(const Ref<Transform>& target, float x, float seconds);
    static Tween MoveLocalY(const Ref<Transform>& target, float y, float seconds);
    static Tween MoveAnchoredX(const Ref<Transform>& target, float x, float seconds);
    static Tween MoveAnchoredY(const Ref<Transform>& target, float y, float seconds);
    static Tween Scale(const Ref<Transform>& target, Vector3 scale, float seconds);
    static Tween ScaleX(const Ref<Transform>& target, float x, float seconds);
    static Tween Width(const Ref<Transform>& target, float width, float seconds);

    /// To a local rotation, the shortest way about each axis.
    static Tween Rotate(const Ref<Transform>& target, Vector3 degrees, float seconds);

    /// Swings to and fro about the local position and ends there. Each swing strays by up to `randomDegrees` from
    /// going straight back.
    static Tween Shake(const Ref<Transform>& target, float strength, float seconds, int swingsPerSecond = 10,
                       float randomDegrees = 90, bool fadesOut = true);

    // The setter's owner is the target.
    static Tween Float(float from, float to, float seconds, const Callback<void(float)>& setter);
    static Tween Int(int from, int to, float seconds, const Callback<void(int)>& setter);

    /// Any number, vector or colour: `Tween::Property(camera, &Camera::GetSize, &Camera::SetSize, 3.0f, 0.2f)`.
    template <class Target, class Value>
    static Tween Property(const Ref<Target>& target, auto get, auto set, Value to, float seconds) {
        if (!target) return {};
        return Run(target.Identity(), seconds, [=, object = target.Get()]() -> Writer {
            return [=, from = Value(std::invoke(get, *object))](float share) {
                std::invoke(set, *object, share == 1 ? to : Lerp(from, to, share));
            };
        });
    }

    // A group takes over tweens that have just been made, and runs them on its own clock, which at first is that of
    // the first member. A member that is stopped drops out; when that leaves nothing to run, the group ends without a
    // call. Eases and repeats are the members' affair.
    static Tween Together(const List<Tween>& members);
    static Tween Sequence(const List<Tween>& members);

    /// A graphic, its transform and its object are three targets. Delayed calls are left alone.
    static void StopAllOf(const Ref<Object>& target);

    /// Delayed calls go on here too: what outlives a reset, a sound's channel say, counts on them to be freed.
    static void StopAll();

    Tween WithDelay(float seconds) const;
    Tween WithEase(Ease ease) const;
    Tween WithClock(Clock clock) const;

    /// The way back counts as a play of its own.
    Tween WithRepeat(Repeat repeat, int plays = Endless) const;

    // One callback of each kind: when the delay is over, after each write, after the last write.
    Tween OnStart(const Callback<void()>& callback) const;
    Tween OnUpdate(const Callback<void()>& callback) const;
    Tween OnComplete(const Callback<void()>& callback) const;

    // Short for `On...(Callback(owner, target))`.
    Tween OnStart(const auto& owner, auto target) const { return OnStart({owner, std::move(target)}); }
    Tween OnUpdate(const auto& owner, auto target) const { return OnUpdate({owner, std::move(target)}); }
    Tween OnComplete(const auto& owner, auto target) const { return OnComplete({owner, std::move(target)}); }

    /// True during the delay too; false while paused.
    bool IsPlaying() const;

    /// The seconds run so far; 0 during the delay.
    float GetElapsed() const;

    void Pause() const;
    void Resume() const;

    /// Leaves the value where it is, and calls nothing.
    void Stop() const;

    /// Writes the end value and makes the calls that are still owed, inside this call.
    void Complete() const;

private:
    friend Tween After(const Object* owner, float seconds, Clock clock, const Callback<void()>& callback);

    /// Writes the value for a share of the change, which an ease may take beyond 0 and 1.
    using Writer = std::function<void(float share)>;

    /// `begin` is called when the delay is over.
    static Tween Run(const Object* target, float seconds, std::function<Writer()> begin);
    static Tween Run(const Ref<Internal::TweenState>& state);
    static std::vector<Ref<Internal::TweenState>> StatesOf(const List<Tween>& tweens);

    Ref<Internal::TweenState> _state;
};

/// Calls back once, unless the owner is destroyed or the handle stopped before. It makes no difference whether the
/// owner is active; `nullptr` is for a call that needs no object. 0 seconds mean the next round of tweens.
Tween After(const Object* owner, float seconds, Clock clock, const Callback<void()>& callback);

/// `After(this, 0.3f, Clock::Real, [this] { ... })` or `After(this, 0.3f, Clock::Real, &Screen::Close)`.
template <class Owner, class Target>
    requires(std::is_base_of_v<RefBase, Owner> || !std::is_same_v<Target, Callback<void()>>)
Tween After(const Owner& owner, float seconds, Clock clock, Target target) {
    if constexpr (std::is_base_of_v<RefBase, Owner>)
        return owner ? After(owner.Get(), seconds, clock, std::move(target)) : Tween();
    else return After(owner, seconds, clock, Callback<void()>(owner, std::move(target)));
}
