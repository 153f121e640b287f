/*
 * Scrolls by setting the local position of `Content`, which `GetRange` limits along each axis.
 * Drags go through `Pull`, which moves the content at once and adds the way to `_dragged`.
 * `OnLateFrame` makes a speed of that while the drag lasts, and afterwards lets `Coast` glide or
 * spring back with it. The wheel and the bars set the offset directly and stop the movement. At
 * the end of the frame the bars are set from the content, and their listeners tell that echo from
 * a player's move.
 */
#include "engine/ui/ScrollView.h"

#include "engine/math/Numbers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace {

constexpr Axis Axes[] = {Axis::Horizontal, Axis::Vertical};

constexpr float Give = 0.4f;         // how much of a pull beyond an end the content follows
constexpr float SpringRate = 14;     // per second
constexpr float Friction = 2;        // per second
constexpr float FlingMemory = 0.04f; // the seconds of a drag that decide its speed
constexpr float RestingSpeed = 10;   // units per second
constexpr float RestingDistance = 0.5f;

struct Motion {
    float distance;
    float speed;
};

Motion Glide(float speed, float seconds) {
    // The distance is the sum of the decaying speed over the whole frame, so the frame rate does
    // not change the way. At 1000 units per second, half a second leaves 368 and covers 316.
    if (std::abs(speed) < RestingSpeed) return {};
    const float left = speed * std::exp(-Friction * seconds);
    return {(speed - left) / Friction, left};
}

/// A critically damped spring, solved exactly so that long frames cannot make it swing.
Motion SpringBack(float overshoot, float speed, float seconds) {
    if (std::abs(overshoot) < RestingDistance && std::abs(speed) < RestingSpeed) return {};
    // The distance returned is the overshoot that remains, not the way covered. From 40 at rest,
    // 0.1 seconds make a push of 56 and a decay of 0.247, which leaves 23.7.
    const float push = (speed + SpringRate * overshoot) * seconds;
    const float decay = std::exp(-SpringRate * seconds);
    return {(overshoot + push) * decay, (speed - SpringRate * push) * decay};
}

bool IsInsideVerticalView(const GameObject& object) {
    const Ref<ScrollView> outer = object.GetParent() ? object.GetParent()->GetComponentInParent<ScrollView>() : nullptr;
    return outer && outer->IsRunning() && outer->Vertical;
}

} // namespace

bool ScrollView::Takes(PointerAction action, const PointerEvent& event) const {
    if (!HasContent()) return false;
    // A wheel that would move nothing here is refused, and so rises to a view further out.
    if (action == PointerAction::Wheel) return WheelTravel(event.wheel) != Vector2();
    // The larger part of the way since the press decides: (3, 12) is a vertical drag, which a view
    // that only scrolls sideways refuses.
    const Vector2 way = WayInView(event.pressPosition, event.position);
    return action == PointerAction::Drag && (std::abs(way.x) > std::abs(way.y) ? Horizontal : Vertical);
}

void ScrollView::OnDragBegin(const PointerEvent& event) {
    // Starting from the press, not from where the drag was noticed, lets the first `OnDrag` make
    // up for the way to the threshold.
    _grip = event.pressPosition;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!HasContent() || !_grip) return;
    const Vector2 way = WayInView(*_grip, event.position);
    _grip = event.position;
    for (const Axis axis : Axes)
        if (Scrolls(axis)) Pull(axis, Along(axis, way));
}

void ScrollView::OnDragEnd(const PointerEvent& event) {
    _grip.reset();
    if (event.cancelled || !Inertia) StopMovement();
}

void ScrollView::OnWheel(const PointerEvent& event) {
    StopMovement();
    const Vector2 travel = WheelTravel(event.wheel);
    // Confined even when the movement is elastic, so the wheel does not pull beyond an end.
    for (const Axis axis : Axes)
        if (Scrolls(axis)) SetOffset(axis, Confine(axis, GetOffset(axis) + Along(axis, travel)));
}

void ScrollView::OnFirstFrame() {
    Layout::UpdateNow(GetGameObject()); // the bars are first set before the frame's own layout step
    for (const Axis axis : Axes) {
        if (!GetBar(axis)) continue;
        GetBar(axis)->Changed.Add(this, [this, axis](float value) {
            if (HasContent() && value != ReadPosition(axis)) SetPosition(axis, value); // else it echoes `UpdateBar`
        });
    }
}

void ScrollView::OnLateFrame() {
    const float seconds = Time::GetDelta(Clock::Real);
    if (!HasContent() || seconds <= 0) return;

    // The second test catches a drag that ended within this frame, whose last stretch still
    // counts.
    if (_grip || _dragged != Vector2()) {
        // At 60 frames per second the old speed keeps a weight of about 0.66 each frame, so
        // fingers that rest before they lift leave hardly any fling.
        _velocity = Lerp(std::exchange(_dragged, {}) / seconds, _velocity, std::exp(-seconds / FlingMemory));
    } else {
        for (const Axis axis : Axes) Coast(axis, seconds);
    }
    for (const Axis axis : Axes) UpdateBar(axis);
}

void ScrollView::OnDisable() {
    PointerHandler::OnDisable();
    // Needed besides the cancelled drag, since content that coasts has no drag to end.
    StopMovement();
}

float ScrollView::GetOffset(Axis axis) const {
    return Along(axis, Content->GetTransform()->GetLocalPosition().XY());
}

void ScrollView::SetOffset(Axis axis, float offset) {
    Transform& content = *Content->GetTransform();
    const Vector3 position = content.GetLocalPosition();
    content.SetLocalPosition(WithZ(WithPart(position.XY(), axis, offset), position.z));
}

ScrollView::Range ScrollView::GetRange(Axis axis) const {
    const Transform& content = *Content->GetTransform();
    const Vector2 scale = content.GetLocalScale().XY();
    const Rect rect = Rect::Between(content.GetRect().Min() * scale, content.GetRect().Max() * scale);
    const Rect view = Content->GetParent()->GetTransform()->GetRect();

    // A view from 0 to 100 with content from 0 to 300 gives -200 to 0. Content from 0 to 60 gives
    // 40 and 0, the wrong way round: it fits, and a pivot of 1 rests it at 40, against the far
    // edge.
    const Range range = {Along(axis, view.Max() - rect.Max()), Along(axis, view.Min() - rect.Min())};
    if (range.low < range.high) return range;
    const float rest = Lerp(range.high, range.low, Along(axis, content.GetPivot()));
    return {rest, rest};
}

float ScrollView::Confine(Axis axis, float offset) const {
    if (Movement == ScrollMovement::Unrestricted) return offset;
    const Range range = GetRange(axis);
    return std::max(range.low, std::min(range.high, offset));
}

float ScrollView::GetPosition(Axis axis) const {
    if (!HasContent()) return axis == Axis::Vertical ? 1 : 0;
    Layout::UpdateNow(GetGameObject());
    return ReadPosition(axis);
}

void ScrollView::SetPosition(Axis axis, float position) {
    if (!HasContent()) return;
    Layout::UpdateNow(GetGameObject());
    const Range range = GetRange(axis);
    SetOffset(axis, Lerp(range.high, range.low, Clamp01(position)));
    // Otherwise the content would coast on from the place just set.
    _velocity = WithPart(_velocity, axis, 0);
}

float ScrollView::ReadPosition(Axis axis) const {
    const Range range = GetRange(axis);
    // Content that fits has no range to divide by.
    if (range.low == range.high) return axis == Axis::Vertical ? 1 : 0;
    return Clamp01((range.high - GetOffset(axis)) / (range.high - range.low));
}

Vector2 ScrollView::WayInView(Vector2 screenFrom, Vector2 screenTo) const {
    const Ref<GameObject> view = Content->GetParent();
    // Both points are converted, so the way is in the units of the view in which the content's
    // offset is measured.
    return Canvas::ScreenToLocal(view, screenTo) - Canvas::ScreenToLocal(view, screenFrom);
}

Vector2 ScrollView::WheelTravel(Vector2 notches) const {
    // Most wheels turn one way only, so that way moves a sideways list unless a list around it has a use for it.
    if (!Vertical && !IsInsideVerticalView(*GetGameObject())) notches.x -= notches.y;
    // The sign turns the wheel into a movement of the content: one notch away from the player
    // moves it down by 80 and shows what is above.
    return Vector2{Horizontal ? notches.x : 0, Vertical ? notches.y : 0} * -WheelStep;
}

void ScrollView::Pull(Axis axis, float distance) {
    const float before = GetOffset(axis);
    const float give = Movement == ScrollMovement::Elastic ? Give : 0;
    // The offset already has the resistance in it, so it is undone before the new way is added, or
    // it would be applied again with each move. With the end at 0, an offset of 40 stands for a
    // pull of 100; 50 more make 150, shown as 60.
    const float unresisted = Lerp(Confine(axis, before), before, 1 / Give) + distance;
    const float after = Lerp(Confine(axis, unresisted), unresisted, give);
    SetOffset(axis, after);
    // Counts the way the content really went, so a pull against an end gives no more speed than it
    // shows.
    _dragged += WithPart({}, axis, after - before);
}

void ScrollView::Coast(Axis axis, float seconds) {
    const float speed = Along(axis, _velocity);
    // Cleared first and written back below if the movement goes on, so the early returns leave the
    // axis at rest.
    _velocity = WithPart(_velocity, axis, 0);
    if (!Scrolls(axis)) return;

    // What lies beyond an end may only seem to, because the content has grown since the last layout.
    const float offset = GetOffset(axis);
    if (Confine(axis, offset) != offset) Layout::UpdateNow(Content);
    const float inside = Confine(axis, offset);
    if (inside == offset && speed == 0) return;

    // An elastic glide may run past the end; the next frame's spring then takes over its speed.
    const Motion motion = inside == offset ? Glide(speed, seconds) : SpringBack(offset - inside, speed, seconds);
    const float reached = inside + motion.distance;
    const bool stopped = Movement == ScrollMovement::Clamped && Confine(axis, reached) != reached;
    SetOffset(axis, stopped ? Confine(axis, reached) : reached);
    if (!stopped) _velocity = WithPart(_velocity, axis, motion.speed);
}

void ScrollView::UpdateBar(Axis axis) {
    const Ref<ScrollBar> bar = GetBar(axis);
    if (!bar) return;
    const Range range = GetRange(axis);
    const float view = Along(axis, Content->GetParent()->GetTransform()->GetSize());
    // A view of 100 with a range of 200 gives a third, and content that fits gives 1.
    bar->SetSize(view / (view + range.high - range.low));
    bar->SetValue(ReadPosition(axis));
    bar->GetGameObject()->SetActive(range.high - range.low >= 1); // else there is nothing to scroll to
}
