#pragma once

#include "engine/ui/ScrollBar.h"

/// What happens at the ends of a scroll view's content.
enum class ScrollMovement {
    Elastic, // it can be pulled beyond them, and springs back
    Clamped,
    Unrestricted,
};

/// Moves its content within the content's parent, which usually carries the mask. Content that is smaller than the
/// view rests where its pivot says: with (0, 1) in the upper left corner. All movement runs on real time.
class ScrollView final : public PointerHandler {
public:
    Ref<GameObject> Content;

    /// Along an axis that is off the content stays where code puts it, and drags are left to a view further out.
    bool Horizontal = false;
    bool Vertical = true;

    ScrollMovement Movement = ScrollMovement::Elastic;
    bool Inertia = true;

    /// Units for one notch of the wheel.
    float WheelStep = 80;

    Ref<ScrollBar> HorizontalBar;
    Ref<ScrollBar> VerticalBar;

    // From 0 (left, bottom) to 1 (right, top); content that fits reads as left and top. The content is laid out first,
    // so rows that were just added count.
    float GetHorizontalPosition() const { return GetPosition(Axis::Horizontal); }
    void SetHorizontalPosition(float position) { SetPosition(Axis::Horizontal, position); }
    float GetVerticalPosition() const { return GetPosition(Axis::Vertical); }
    void SetVerticalPosition(float position) { SetPosition(Axis::Vertical, position); }

    void StopMovement() { _velocity = _dragged = {}; }

    bool Takes(PointerAction action, const PointerEvent& event) const override;
    void OnPointerDownWithin(const PointerEvent& event) override { StopMovement(); }
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    /// The local positions of the content at which its far edge and its near edge meet those of the view.
    struct Range {
        float low;
        float high;
    };

    bool HasContent() const { return Content && Content->GetParent(); }
    bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? Horizontal : Vertical; }
    Ref<ScrollBar> GetBar(Axis axis) const { return axis == Axis::Horizontal ? HorizontalBar : VerticalBar; }

    float GetOffset(Axis axis) const;
    void SetOffset(Axis axis, float offset);
    Range GetRange(Axis axis) const;
    float Confine(Axis axis, float offset) const;

    float GetPosition(Axis axis) const;
    void SetPosition(Axis axis, float position);
    float ReadPosition(Axis axis) const;

    Vector2 WayInView(Vector2 screenFrom, Vector2 screenTo) const;
    Vector2 WheelTravel(Vector2 notches) const;
    void Pull(Axis axis, float distance);
    void Coast(Axis axis, float seconds);
    void UpdateBar(Axis axis);

    std::optional<Vector2> _grip; // the pointer's last screen position, during a drag
    Vector2 _dragged;             // in this frame
    Vector2 _velocity;
};
