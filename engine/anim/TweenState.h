#pragma once

#include "engine/anim/Tween.h"

namespace Internal {

/// What a `Tween` is the handle of: the delay, the callbacks and the life that all kinds have in common.
class TweenState : public Object {
public:
    /// Enters a new tween or delayed call into the frame's round.
    static void Enter(const Ref<TweenState>& state);

    /// The frame's round: delayed calls, then tweens, each in the order in which they were made.
    static void AdvanceAll();

    /// For no target, all tweens.
    static void StopTweens(const Object* target);
    static void Reset();

    /// Gives the seconds that were left over when it completed, or none while it goes on.
    std::optional<double> Advance(double seconds);
    void Complete();
    virtual void Stop();

    bool IsOver() const { return _stage > Stage::Running || IsOrphaned(); }
    bool IsCompleted() const { return _stage == Stage::Completed; }
    double GetElapsed() const { return std::max(_time - delay, 0.0); }

    float delay = 0;
    Ease ease = Ease::Default;
    Clock clock = Clock::Game;
    Repeat repeat = Repeat::FromStart;
    int plays = 1;
    bool paused = false;
    bool grouped = false; // advanced by its group instead of the frame
    Callback<void()> onStart;
    Callback<void()> onUpdate;
    Callback<void()> onComplete;

protected:
    explicit TweenState(const Object* target);

    virtual bool IsDelayedCall() const { return false; }
    virtual bool IsOrphaned() const { return _target.Identity() && !_target; }
    virtual void Begin() {}

    /// Does what is due after `seconds` more; the result is that of `Advance`.
    virtual std::optional<double> Run(double seconds) = 0;
    virtual void RunToEnd() {}

    /// What has run beyond a length, once that is reached.
    std::optional<double> TakeTimeBeyond(double length);

private:
    enum class Stage : uint8_t { Waiting, Running, Completing, Completed, Stopped };

    void BeginIfDue();
    void End();

    WeakBase _target;
    double _time = 0; // the delay included
    int _firstFrame;
    Stage _stage = Stage::Waiting;
};

class DelayedCall final : public TweenState {
public:
    DelayedCall(const Object* owner, float seconds) : TweenState(owner), _seconds(seconds) {}

private:
    bool IsDelayedCall() const override { return true; }
    std::optional<double> Run(double) override { return TakeTimeBeyond(_seconds); }

    float _seconds;
};

class ValueTween final : public TweenState {
public:
    using Writer = std::function<void(float share)>;

    ValueTween(const Object* target, float seconds, std::function<Writer()> begin)
        : TweenState(target), _seconds(seconds), _begin(std::move(begin)) {}

private:
    void Begin() override;
    std::optional<double> Run(double seconds) override;
    void RunToEnd() override;
    void Write(double play, float share);

    float _seconds;
    std::function<Writer()> _begin;
    Writer _write;
};

class TweenGroup final : public TweenState {
public:
    enum class Order { Together, InSequence };

    TweenGroup(std::vector<Ref<TweenState>> members, Order order);

    void Stop() override;

private:
    bool IsOrphaned() const override;
    std::optional<double> Run(double seconds) override;
    void RunToEnd() override;

    std::vector<Ref<TweenState>> _members; // those that had not ended after the last round
    Order _order;
};

} // namespace Internal
