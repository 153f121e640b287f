#pragma once

#include "game/core/bus/MessageListener.h"

/// Moves its camera once, so that the picture keeps clear of a cut-out at the left or the bottom of the screen.
class InGameResolutionCamreaPos : public MessageListener {
public:
    /// `rect` is the safe area, in pixels from the bottom left.
    void UpdateResolution(Rect rect);

protected:
    void OnFirstFrame() override;

private:
    float _width = 0;
    float _height = 0;
};
