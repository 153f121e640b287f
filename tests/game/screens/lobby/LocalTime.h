#pragma once

#include "engine/text/DateTime.h"

/// Stops the device's clock on a day of May 2024, in a zone far from UTC.
inline void SetLocalTime(int hour, int minute = 0, int day = 15) {
    const TimeSpan zone = TimeSpan::FromHours(9);
    WallClock::Set(DateTime::FromParts(2024, 5, day, hour, minute) - zone, zone);
}
