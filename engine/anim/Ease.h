#pragma once

/// How a change is spread over its time. Scripts and records carry the numbers, so they must not change.
enum class Ease {
    Default = 0, // OutQuad, as is every number that stands for no curve
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InBack = 14,
    OutBack = 15, // overshoots by a tenth, then settles
    InOutBack = 16,
    Jump = 17, // nothing until the end
};

/// The share of the change that is done at a share of the time: exactly 0 at the start and 1 at the end.
float ApplyEase(Ease ease, float share);
