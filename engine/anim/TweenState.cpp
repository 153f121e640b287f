/*
 * Moves delayed calls and tweens on by one round at a time, from two rosters. Advance adds the
 * time and, once the delay is over, begins the state, lets Run do its work, calls onUpdate and
 * finally ends it. Callbacks may stop or complete the state that is calling them, so IsOver is
 * asked again after them. A group hands time to its members through the same Advance and uses the
 * leftover seconds it returns.
 */
#include "engine/anim/TweenState.h"

#include "engine/object/Log.h"

namespace Internal {

namespace {

struct Rosters {
    std::vector<Ref<TweenState>> delayedCalls;
    std::vector<Ref<TweenState>> tweens;
};

Rosters& TheRosters() {
    // Never deleted, so it is still there while other statics are destroyed at exit.
    static auto* rosters = new Rosters;
    return *rosters;
}

void Call(const Callback<void()>& callback) {
    if (callback) Guarded(callback);
}

} // namespace

TweenState::TweenState(const Object* target) : _target(target), _firstFrame(Time::GetFrame()) {}

void TweenState::Enter(const Ref<TweenState>& state) {
    (state->IsDelayedCall() ? TheRosters().delayedCalls : TheRosters().tweens).push_back(state);
}

void TweenState::AdvanceAll() {
    const auto advance = [](std::vector<Ref<TweenState>>& roster, size_t count) {
        for (size_t i = 0; i < count; ++i) {
            // Callbacks may append to the roster and make it reallocate, so this refers to the
            // state itself and not to its slot.
            TweenState& state = *roster[i];
            // A state gets no time in the frame that made it, however long that frame was.
            if (!state.grouped) state.Advance(state._firstFrame == Time::GetFrame() ? 0 : Time::GetDelta(state.clock));
        }
        std::erase_if(roster, [](const Ref<TweenState>& state) { return state->IsOver(); });
    };

    // What the callbacks make stands behind these counts, and waits for the next round.
    auto& [delayedCalls, tweens] = TheRosters();
    const size_t tweenCount = tweens.size();
    advance(delayedCalls, delayedCalls.size());
    advance(tweens, tweenCount);
}

// A group has no target, so a given target never matches it; it ends through IsOrphaned once all
// its members have dropped out.
void TweenState::StopTweens(const Object* target) {
    for (const Ref<TweenState>& state : TheRosters().tweens)
        if (!target || state->_target.Identity() == target) state->Stop();
}

void TweenState::Reset() {
    const auto [delayedCalls, tweens] = std::exchange(TheRosters(), {});
    for (const Ref<TweenState>& state : delayedCalls) state->Stop();
    for (const Ref<TweenState>& state : tweens) state->Stop();
}

std::optional<double> TweenState::Advance(double seconds) {
    if (paused || IsOver()) return std::nullopt;
    _time += seconds;
    if (_time < delay - Time::Slack) return std::nullopt;

    BeginIfDue();
    if (IsOver()) return std::nullopt;
    // Only the time after the delay counts: with a delay of 0.5, a step of 0.3 from 0.4 to 0.7
    // runs just 0.2.
    const std::optional<double> left = Run(std::min(seconds, GetElapsed()));
    if (!IsOver()) Call(onUpdate);
    if (!left || IsOver()) return std::nullopt;
    End();
    return left;
}

void TweenState::Complete() {
    if (!IsOver()) BeginIfDue();
    if (IsOver()) return;
    // This stage already counts as over, so a callback that calls Stop or Complete again changes
    // nothing and onComplete still follows.
    _stage = Stage::Completing;
    RunToEnd();
    Call(onUpdate);
    End();
}

void TweenState::Stop() {
    if (_stage > Stage::Running) return;
    _stage = Stage::Stopped;
    onStart = onUpdate = onComplete = nullptr; // a handle may be kept for long, and what they hold is free now
}

// For a length of 0.3 and 0.35 elapsed, 0.05 is returned and the time is set back, so that
// GetElapsed gives 0.3.
std::optional<double> TweenState::TakeTimeBeyond(double length) {
    if (GetElapsed() < length - Time::Slack) return std::nullopt;
    const double left = std::max(GetElapsed() - length, 0.0);
    _time = delay + length;
    return left;
}

void TweenState::BeginIfDue() {
    if (_stage != Stage::Waiting) return;
    // Set before the calls below, so that a Complete from within onStart does not begin it twice.
    _stage = Stage::Running;
    Begin();
    Call(onStart);
}

void TweenState::End() {
    _stage = Stage::Completed;
    Call(std::exchange(onComplete, nullptr));
}

void ValueTween::Begin() {
    // If this throws, _write stays empty and Write does nothing.
    Guarded([this] { _write = _begin(); });
}

std::optional<double> ValueTween::Run(double) {
    if (plays != Tween::Endless)
        if (const std::optional<double> left = TakeTimeBeyond(double(_seconds) * plays)) {
            RunToEnd();
            return left;
        }
    // Only an endless tween gets here with no length; it writes its end value each round, and the
    // division below is avoided.
    if (_seconds == 0) {
        RunToEnd();
        return std::nullopt;
    }
    double play = 0;
    // At 0.7 elapsed of 0.5 a play, 1.4 splits into play 1 and share 0.4; going back and forth,
    // that play writes share 0.6.
    const double share = std::modf(GetElapsed() / _seconds, &play);
    Write(play, float(share));
    return std::nullopt;
}

void ValueTween::RunToEnd() {
    // Plays count from 0, so with BackAndForth an even number of plays ends on a way back, at the
    // start value.
    Write(plays == Tween::Endless ? 0 : plays - 1, 1);
}

void ValueTween::Write(double play, float share) {
    const bool backwards = repeat == Repeat::BackAndForth && std::fmod(play, 2) == 1;
    if (_write) Guarded([&] { _write(ApplyEase(ease, backwards ? 1 - share : share)); });
}

TweenGroup::TweenGroup(std::vector<Ref<TweenState>> members, Order order)
    : TweenState(nullptr), _members(std::move(members)), _order(order) {
    for (const Ref<TweenState>& member : _members) member->grouped = true;
    if (!_members.empty()) clock = _members.front()->clock;
}

void TweenGroup::Stop() {
    TweenState::Stop();
    for (const Ref<TweenState>& member : _members) member->Stop();
}

bool TweenGroup::IsOrphaned() const {
    const auto droppedOut = [](const Ref<TweenState>& member) { return member->IsOver() && !member->IsCompleted(); };
    // Without the check for empty, all_of would hold for a group whose members have all completed,
    // and its onComplete would be lost.
    return !_members.empty() && std::ranges::all_of(_members, droppedOut);
}

std::optional<double> TweenGroup::Run(double seconds) {
    std::erase_if(_members, [](const Ref<TweenState>& member) { return member->IsOver(); });
    double left = seconds;
    for (const Ref<TweenState>& member : _members) {
        // In sequence, a member that ends with 0.03 to spare passes 0.03 to the next. Together,
        // each gets the full step and the smallest remainder counts, which is 0 while one still
        // runs.
        left = std::min(left, member->Advance(_order == Order::Together ? seconds : left).value_or(0));
        if (paused || (_order == Order::InSequence && !member->IsOver())) break;
    }
    // Stopped members stay until the next round, so that IsOrphaned can tell a group that was left
    // with nothing from one that completed.
    std::erase_if(_members, [](const Ref<TweenState>& member) { return member->IsCompleted(); });
    return _members.empty() ? std::optional(left) : std::nullopt;
}

void TweenGroup::RunToEnd() {
    for (const Ref<TweenState>& member : _members) member->Complete();
}

} // namespace Internal
