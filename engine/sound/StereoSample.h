#pragma once

/// One moment of sound; full scale is -1 to 1.
struct StereoSample {
    float left = 0;
    float right = 0;
};
