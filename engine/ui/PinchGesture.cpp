/*
 * Measures each frame how the line between the first two fingers has changed, or how far the wheel
 * has turned, and applies that to the target as a factor and an angle. `_span` carries the last
 * measure from one frame to the next.
 */
#include "engine/ui/PinchGesture.h"

#include <numbers>

#include "engine/device/Input.h"
#include "engine/ui/Pointer.h"

namespace {

constexpr float FactorPerNotch = 1.1f;
constexpr float DegreesPerNotch = 5;

/// Fingers that are closer, in pixels, give no steady measure.
constexpr float ShortestSpan = 8;

float DegreesOf(Vector2 span) {
    return std::atan2(span.y, span.x) * 180 / std::numbers::pi_v<float>;
}

bool IsHeld(const Touch& touch) {
    return touch.phase != TouchPhase::Ended;
}

} // namespace

void PinchGesture::OnFrame() {
    // Forgetting the span keeps what the fingers do meanwhile from arriving as one jump later.
    if (!Pointer::IsEnabled()) return _span.reset();
    FollowFingers();
    FollowWheel();
}

void PinchGesture::FollowFingers() {
    const List<Touch> touches = Input::GetTouches();
    const bool isPair = touches.Count() >= 2 && IsHeld(touches[0]) && IsHeld(touches[1]);
    const Vector2 span = isPair ? touches[1].position - touches[0].position : Vector2();
    if (span.Length() < ShortestSpan) return _span.reset();
    // The first frame of a pair only stores its span. After that, 100 pixels growing to 110 give a
    // factor of 1.1.
    if (const std::optional<Vector2> before = std::exchange(_span, span))
        Apply(span.Length() / before->Length(), ShortestTurn(DegreesOf(span) - DegreesOf(*before)));
}

void PinchGesture::FollowWheel() {
    for (const InputEvent& event : Input::ViewEvents()) {
        if (event.kind != InputEvent::Kind::Wheel) continue;
        if (event.shift) Apply(1, DegreesPerNotch * event.wheel.y);
        else Apply(std::pow(FactorPerNotch, event.wheel.y), 0);
    }
}

void PinchGesture::Apply(float factor, float degrees) {
    const Ref<Transform> target = Target ? Target : GetTransform();
    if (Scales) target->SetLocalScale(target->GetLocalScale() * factor);
    if (Turns) target->SetLocalRotation(target->GetLocalRotation() + Vector3{0, 0, degrees});
}
