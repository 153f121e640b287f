/*
 * Reports a click on the button to listeners while it is usable.
 */
#include "engine/ui/Button.h"

void Button::Click() {
    if (IsUsable()) Report(Clicked);
}
