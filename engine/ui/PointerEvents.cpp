/*
 * Answers which actions an object takes by looking at which events have handlers.
 */
#include "engine/ui/PointerEvents.h"

namespace {

bool IsHeard(const auto&... events) {
    return (!events.GetHandlers().IsEmpty() || ...);
}

} // namespace

bool PointerEvents::Takes(PointerAction action, const PointerEvent&) const {
    switch (action) {
    // `Released` alone is enough, since a release reaches only those who took the press.
    case PointerAction::Press: return IsHeard(Pressed, Released);
    case PointerAction::Click: return IsHeard(Clicked);
    case PointerAction::Drag: return IsHeard(DragBegan, DragMoved, DragEnded);
    default: return false;
    }
}
