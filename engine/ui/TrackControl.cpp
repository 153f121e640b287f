/*
 * Turns a value from 0 to 1 into anchors for the handle, and pointer positions back into values;
 * both ways use the same handle share, so they must change together.
 */
#include "engine/ui/TrackControl.h"

#include "engine/math/Numbers.h"
#include "engine/ui/Canvas.h"

void TrackControl::SetValue(float value) {
    value = Clamp01(value);
    if (value == _value) return;
    _value = value;
    ShowValue();
    Report(Changed, value);
}

bool TrackControl::Takes(PointerAction action, const PointerEvent&) const {
    return Interactable && action != PointerAction::Wheel;
}

void TrackControl::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    Report(Pressed);
    const bool onHandle =
        Handle && Handle->GetTransform()->GetRect().Contains(Canvas::ScreenToLocal(Handle, event.position));
    // Pressed off its middle, say at 0.45 for a value of 0.5, the handle keeps the 0.05 through
    // the drag; a press beside it moves it there at once.
    _grip = onHandle ? _value - ValueAt(event.position) : 0;
    if (!onHandle) OnDrag(event);
}

void TrackControl::OnDrag(const PointerEvent& event) {
    if (IsUsable()) SetValue(ValueAt(event.position) + _grip);
}

void TrackControl::OnCreate() {
    ShowValue();
}

void TrackControl::ShowValue() {
    // The value moves the handle over what it leaves free: 0.5 with a share of 0.25 spans 0.375 to
    // 0.625.
    const float start = _value * (1 - GetHandleShare());
    Span(Handle, start, start + GetHandleShare());
}

void TrackControl::Span(const Ref<GameObject>& part, float from, float to) const {
    if (!part) return;
    Transform& transform = *part->GetTransform();
    transform.SetAnchorMin(WithPart(transform.GetAnchorMin(), Direction, from));
    transform.SetAnchorMax(WithPart(transform.GetAnchorMax(), Direction, to));
}

float TrackControl::ValueAt(Vector2 screenPosition) const {
    const Ref<GameObject> track = Handle && Handle->GetParent() ? Handle->GetParent() : GetGameObject();
    const Rect rect = track->GetTransform()->GetRect();
    const float length = Along(Direction, rect.Size());
    const float handleLength = length * GetHandleShare();
    // A handle as long as the track leaves nothing to divide by.
    if (handleLength >= length) return _value;
    const float fromStart = Along(Direction, Canvas::ScreenToLocal(track, screenPosition) - rect.Min());
    // For a track of 200 and a handle of 50, 100 from the start gives (100 - 25) / 150 = 0.5.
    return (fromStart - handleLength / 2) / (length - handleLength);
}
