#pragma once

#include "engine/math/Numbers.h"
#include "game/core/GameUtil.h"

/// So many ten-thousandths of a value, rounded up. The server takes the same single-precision steps.
inline int RatedShare(int rate, int value) {
    return CeilToInt(GameUtil::ToRate(rate) * static_cast<float>(value));
}
