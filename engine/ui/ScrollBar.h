#pragma once

#include "engine/ui/TrackControl.h"

/// Also a gauge: not interactable and at value 0, its size is how full it is.
class ScrollBar final : public TrackControl {
public:
    ScrollBar() { DisabledTint = Color::White; }

    /// The handle's share of the track, kept within 0 to 1.
    float GetSize() const { return _size; }
    void SetSize(float size);

protected:
    float GetHandleShare() const override { return _size; }

private:
    float _size = 0;
};
