/*
 * Adds a bar that grows with the value to the track control.
 */
#include "engine/ui/Slider.h"

void Slider::ShowValue() {
    TrackControl::ShowValue();
    Span(Fill, 0, GetValue());
}
