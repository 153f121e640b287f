#pragma once

#include "engine/ui/Axis.h"
#include "engine/ui/Control.h"

/// A value from 0 (left, bottom) to 1 that the player sets by moving a handle. One that is not interactable only shows
/// its value, and leaves the pointer to what is around it.
class TrackControl : public Control {
public:
    /// Its parent is the track. The control sets its anchors along the direction, and nothing else of it.
    Ref<GameObject> Handle;
    Axis Direction = Axis::Horizontal;

    /// For each real change, by the player or by code.
    Event<void(float)> Changed;

    /// Before the press changes the value.
    Event<void()> Pressed;

    float GetValue() const { return _value; }
    void SetValue(float value);

    bool Takes(PointerAction action, const PointerEvent& event) const override;
    bool DragsAtOnce() const override { return true; }
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void OnCreate() override;

    /// How much of the track lies between the handle's anchors.
    virtual float GetHandleShare() const { return 0; }
    virtual void ShowValue();

    void Span(const Ref<GameObject>& part, float from, float to) const;

private:
    float ValueAt(Vector2 screenPosition) const;

    float _value = 0;
    float _grip = 0; // the value less that under the pointer, so that a handle taken off its middle does not jump
};
