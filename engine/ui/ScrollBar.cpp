/*
 * Clamps the handle's share, then refreshes what is shown.
 */
#include "engine/ui/ScrollBar.h"

#include "engine/math/Numbers.h"

void ScrollBar::SetSize(float size) {
    _size = Clamp01(size);
    ShowValue();
}
