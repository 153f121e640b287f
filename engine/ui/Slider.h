#pragma once

#include "engine/ui/TrackControl.h"

class Slider final : public TrackControl {
public:
    /// Its anchors reach from the start of its parent up to the value.
    Ref<GameObject> Fill;

protected:
    void ShowValue() override;
};
