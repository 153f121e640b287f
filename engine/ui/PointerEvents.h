#pragma once

#include "engine/object/Callback.h"
#include "engine/ui/PointerHandler.h"

/// Hands the pointer to methods of other components, on an object that is no control or beside one.
/// It takes only what has handlers, so a row that listens for presses leaves the drag to its list.
class PointerEvents final : public PointerHandler {
public:
    Event<void(const PointerEvent&)> Pressed;
    Event<void(const PointerEvent&)> Released;
    Event<void(const PointerEvent&)> Clicked;
    Event<void(const PointerEvent&)> DragBegan;
    Event<void(const PointerEvent&)> DragMoved;
    Event<void(const PointerEvent&)> DragEnded;

    bool Takes(PointerAction action, const PointerEvent& event) const override;
    void OnPointerDown(const PointerEvent& event) override { Pressed(event); }
    void OnPointerUp(const PointerEvent& event) override { Released(event); }
    void OnPointerClick(const PointerEvent& event) override { Clicked(event); }
    void OnDragBegin(const PointerEvent& event) override { DragBegan(event); }
    void OnDrag(const PointerEvent& event) override { DragMoved(event); }
    void OnDragEnd(const PointerEvent& event) override { DragEnded(event); }
};
