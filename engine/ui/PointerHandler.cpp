/*
 * Disabling a handler withdraws it from the press under way.
 */
#include "engine/ui/PointerHandler.h"

#include "engine/ui/Pointer.h"

void PointerHandler::OnDisable() {
    Pointer::Drop(*this);
}
