/*
 * Makes tweens and the handles that steer them. The methods for values go through `Property` or
 * `Run` with a function that, once called, reads the starting state and returns the writer, which
 * then gets a share of the way. `Run` enters the state and wraps it in a `Tween`; the `With` and
 * `On` methods change that shared state and return the handle, so that calls can be chained. A
 * handle without a state, as some methods return for a null target or setter, accepts every call
 * and does nothing.
 */
#include "engine/anim/Tween.h"

#include "engine/anim/Route.h"
#include "engine/anim/TweenState.h"
#include "engine/math/Numbers.h"
#include "engine/object/Log.h"
#include "engine/ui/Image.h"

using Internal::TweenGroup;
using Internal::TweenState;

namespace {

/// A length that is worked out from a speed of 0 must not make anybody wait for ever.
float CheckedSeconds(float seconds) {
    // Negative lengths become 0 without a word. Infinity and NaN, such as 5 units at a speed of 0,
    // are logged first.
    if (std::isfinite(seconds)) return std::max(seconds, 0.0f);
    Log::Error("A tween or a delayed call cannot take {} seconds; it takes none", seconds);
    return 0;
}

/// One number of a vector or a colour. The others stay free for other tweens.
template <class Target, class Whole>
Tween TweenPart(const Ref<Target>& target, auto get, auto set, float Whole::* part, float to, float seconds) {
    const auto getPart = [=](const Target& object) { return (object.*get)().*part; };
    const auto setPart = [=](Target& object, float value) {
        // The whole is read afresh for each write and only one number in it replaced. Thus `MoveX`
        // and `MoveY` can run on the same target without undoing each other.
        Whole whole = (object.*get)();
        whole.*part = value;
        (object.*set)(whole);
    };
    return Tween::Property(target, getPart, setPart, to, seconds);
}

} // namespace

Tween Tween::Fade(const Ref<Graphic>& target, float alpha, float seconds) {
    return Property(target, &Graphic::GetAlpha, &Graphic::SetAlpha, alpha, seconds);
}

Tween Tween::Tint(const Ref<Graphic>& target, Color color, float seconds) {
    return Property(target, &Graphic::GetColor, &Graphic::SetColor, color, seconds);
}

Tween Tween::Fill(const Ref<Image>& target, float amount, float seconds) {
    // `FillAmount` is a plain field, so it needs a function to serve as the setter.
    const auto set = [](Image& image, float value) { image.FillAmount = value; };
    return Property(target, &Image::FillAmount, set, amount, seconds);
}

Tween Tween::Move(const Ref<Transform>& target, Vector3 position, float seconds) {
    return Property(target, &Transform::GetPosition, &Transform::SetPosition, position, seconds);
}

Tween Tween::MoveX(const Ref<Transform>& target, float x, float seconds) {
    return TweenPart(target, &Transform::GetPosition, &Transform::SetPosition, &Vector3::x, x, seconds);
}

Tween Tween::MoveY(const Ref<Transform>& target, float y, float seconds) {
    return TweenPart(target, &Transform::GetPosition, &Transform::SetPosition, &Vector3::y, y, seconds);
}

Tween Tween::MoveAlong(const Ref<Transform>& target, const List<Vector3>& points, float seconds) {
    if (!target) return {};
    // The points are copied, so the caller may go on changing the list. The path starts at the
    // first point, not where the target stands.
    return Run(target.Get(), seconds, [transform = target.Get(), points = points.Copy()]() -> Writer {
        // A curve needs at least one point; with none given, the target stays where it is.
        if (points.IsEmpty()) points.Add(transform->GetPosition());
        return [transform, route = Internal::Route::Curve(points.View())](float share) {
            transform->SetPosition(route.At(share));
        };
    });
}

Tween Tween::MoveLocal(const Ref<Transform>& target, Vector3 position, float seconds) {
    return Property(target, &Transform::GetLocalPosition, &Transform::SetLocalPosition, position, seconds);
}

Tween Tween::MoveLocalX(const Ref<Transform>& target, float x, float seconds) {
    return TweenPart(target, &Transform::GetLocalPosition, &Transform::SetLocalPosition, &Vector3::x, x, seconds);
}

Tween Tween::MoveLocalY(const Ref<Transform>& target, float y, float seconds) {
    return TweenPart(target, &Transform::GetLocalPosition, &Transform::SetLocalPosition, &Vector3::y, y, seconds);
}

Tween Tween::MoveAnchoredX(const Ref<Transform>& target, float x, float seconds) {
    return TweenPart(target, &Transform::GetAnchoredPosition, &Transform::SetAnchoredPosition, &Vector2::x, x, seconds);
}

Tween Tween::MoveAnchoredY(const Ref<Transform>& target, float y, float seconds) {
    return TweenPart(target, &Transform::GetAnchoredPosition, &Transform::SetAnchoredPosition, &Vector2::y, y, seconds);
}

Tween Tween::Scale(const Ref<Transform>& target, Vector3 scale, float seconds) {
    return Property(target, &Transform::GetLocalScale, &Transform::SetLocalScale, scale, seconds);
}

Tween Tween::ScaleX(const Ref<Transform>& target, float x, float seconds) {
    return TweenPart(target, &Transform::GetLocalScale, &Transform::SetLocalScale, &Vector3::x, x, seconds);
}

Tween Tween::Width(const Ref<Transform>& target, float width, float seconds) {
    return Property(target, &Transform::GetWidth, &Transform::SetWidth, width, seconds);
}

Tween Tween::Rotate(const Ref<Transform>& target, Vector3 degrees, float seconds) {
    if (!target) return {};
    return Run(target.Get(), seconds, [degrees, transform = target.Get()]() -> Writer {
        const Vector3 apart = degrees - transform->GetLocalRotation();
        // Each angle takes its shorter way. From 350 to 10 degrees the turn is 20, so the writer
        // starts at -10, which is the same direction as 350, and ends at exactly 10.
        const Vector3 turn = {ShortestTurn(apart.x), ShortestTurn(apart.y), ShortestTurn(apart.z)};
        return [=](float share) { transform->SetLocalRotation(degrees - turn * (1 - share)); };
    });
}

Tween Tween::Shake(const Ref<Transform>& target, float strength, float seconds, int swingsPerSecond,
                   float randomDegrees, bool fadesOut) {
    if (!target) return {};
    // Half a second at 10 swings a second makes 5. Two is the least that leads away from the rest
    // position at all, and the upper limit bounds the number of stops.
    const int swings = std::clamp(RoundToInt(seconds * swingsPerSecond), 2, 10'000);
    const auto begin = [=, transform = target.Get()]() -> Writer {
        // The rest position is read once. The route ends at the origin, so the target comes back
        // to exactly this place.
        return [transform, rest = transform->GetLocalPosition(),
                route = Internal::Route::Shake(strength, swings, randomDegrees, fadesOut)](float share) {
            transform->SetLocalPosition(rest + route.At(share));
        };
    };
    // The stretches of the route take equal times, which another ease would distort. A later
    // `WithEase` still replaces this one.
    return Run(target.Get(), seconds, begin).WithEase(Ease::Linear);
}

Tween Tween::Float(float from, float to, float seconds, const Callback<void(float)>& setter) {
    if (!setter) return {};
    // The setter's owner serves as the target. At a share of 1 the setter gets `to` itself, free
    // of rounding.
    return Run(setter.GetOwner().Get(), seconds,
               [=]() -> Writer { return [=](float share) { setter(share == 1 ? to : Lerp(from, to, share)); }; });
}

Tween Tween::Int(int from, int to, float seconds, const Callback<void(int)>& setter) {
    if (!setter) return {};
    return Run(setter.GetOwner().Get(), seconds, [=]() -> Writer {
        // Worked out in double, because a float cannot hold every whole number above 16,777,216.
        // From 0 to 3, a share of 0.5 gives 1.5 and is passed on as 2.
        return [=](float share) { setter(ToInt(std::round(Lerp<double>(from, to, share)))); };
    });
}

Tween Tween::Together(const List<Tween>& members) {
    // The members were entered on their own when they were made; the group gets the same states,
    // so their handles still refer to them.
    return Run(New<TweenGroup>(StatesOf(members), TweenGroup::Order::Together));
}

Tween Tween::Sequence(const List<Tween>& members) {
    return Run(New<TweenGroup>(StatesOf(members), TweenGroup::Order::InSequence));
}

void Tween::StopAllOf(const Ref<Object>& target) {
    // For `StopTweens`, null means all tweens, so a null target must not get through.
    if (target) TweenState::StopTweens(target.Get());
}

void Tween::StopAll() {
    TweenState::StopTweens(nullptr);
}

Tween Tween::WithDelay(float seconds) const {
    // Goes through the same check as a length, so a delay that is not finite counts as none.
    if (_state) _state->delay = CheckedSeconds(seconds);
    return *this;
}

Tween Tween::WithEase(Ease ease) const {
    if (_state) _state->ease = ease;
    return *this;
}

Tween Tween::WithClock(Clock clock) const {
    if (_state) _state->clock = clock;
    return *this;
}

Tween Tween::WithRepeat(Repeat repeat, int plays) const {
    if (!_state) return *this;
    _state->repeat = repeat;
    // Any negative number means without end, while 0 still plays once.
    _state->plays = plays < 0 ? Endless : std::max(plays, 1);
    return *this;
}

Tween Tween::OnStart(const Callback<void()>& callback) const {
    // There is room for one callback of each kind; a second call replaces the first.
    if (_state) _state->onStart = callback;
    return *this;
}

Tween Tween::OnUpdate(const Callback<void()>& callback) const {
    if (_state) _state->onUpdate = callback;
    return *this;
}

Tween Tween::OnComplete(const Callback<void()>& callback) const {
    if (_state) _state->onComplete = callback;
    return *this;
}

bool Tween::IsPlaying() const {
    return _state && !_state->paused && !_state->IsOver();
}

float Tween::GetElapsed() const {
    return _state ? float(_state->GetElapsed()) : 0;
}

void Tween::Pause() const {
    if (_state) _state->paused = true;
}

void Tween::Resume() const {
    if (_state) _state->paused = false;
}

void Tween::Stop() const {
    if (_state) _state->Stop();
}

void Tween::Complete() const {
    if (_state) _state->Complete();
}

Tween Tween::Run(const Object* target, float seconds, std::function<Writer()> begin) {
    // Each tween of a value gets its length checked here, so the methods above can pass on what
    // they are given.
    return Run(New<Internal::ValueTween>(target, CheckedSeconds(seconds), std::move(begin)));
}

Tween Tween::Run(const Ref<TweenState>& state) {
    TweenState::Enter(state);
    Tween tween;
    tween._state = state;
    return tween;
}

std::vector<Ref<TweenState>> Tween::StatesOf(const List<Tween>& tweens) {
    std::vector<Ref<TweenState>> states;
    // Tweens without a state, as made for a null target, are left out of the group.
    for (const Tween& tween : tweens)
        if (tween._state) states.push_back(tween._state);
    return states;
}

Tween After(const Object* owner, float seconds, Clock clock, const Callback<void()>& callback) {
    // Clock and callback are set after the state has been entered, which works because the handle
    // shares that state.
    return Tween::Run(New<Internal::DelayedCall>(owner, CheckedSeconds(seconds))).WithClock(clock).OnComplete(callback);
}
