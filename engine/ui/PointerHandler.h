#pragma once

#include "engine/scene/GameObject.h"

/// Positions are screen pixels from the bottom left corner, as those of `Input`.
struct PointerEvent {
    Vector2 position;
    Vector2 pressPosition;
    Vector2 wheel; // in notches: y away from the player, x to the right

    /// The front-most object under the press or the wheel.
    Ref<GameObject> hit;

    /// A release or a drag's end that the player did not make: the input was switched off, the focus lost, the handler
    /// hidden or destroyed, or another object has taken the drag.
    bool cancelled = false;
};

enum class PointerAction { Press, Click, Drag, Wheel };

/// A component that hears the pointer. Each action rises from the front-most graphic that takes touches to the
/// nearest object with a running handler that takes it, and goes to all such handlers of that object.
class PointerHandler : public Component {
public:
    /// A drag that nobody takes is offered again with each further move.
    virtual bool Takes(PointerAction action, const PointerEvent& event) const = 0;

    /// Whether a drag begins with the first move, rather than after `Pointer::DragThreshold`.
    virtual bool DragsAtOnce() const { return false; }

    /// For every press on or below the object, before it goes to whoever takes it.
    virtual void OnPointerDownWithin(const PointerEvent& event) {}

    /// Each is followed by exactly one `OnPointerUp`, at the latest before `OnDestroy`.
    virtual void OnPointerDown(const PointerEvent& event) {}
    virtual void OnPointerUp(const PointerEvent& event) {}

    /// After the release, if that was over the same object as the press and nothing was dragged.
    virtual void OnPointerClick(const PointerEvent& event) {}

    /// Each is followed by an `OnDrag` at once, and by exactly one `OnDragEnd`.
    virtual void OnDragBegin(const PointerEvent& event) {}
    virtual void OnDrag(const PointerEvent& event) {}
    virtual void OnDragEnd(const PointerEvent& event) {}

    virtual void OnWheel(const PointerEvent& event) {}

protected:
    /// Cancels the handler's press and drag; an override calls it.
    void OnDisable() override;
};
