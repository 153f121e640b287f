#pragma once

#include <ctime>

/// What this thread has used so far. Unlike the time of day, it stands still while the device sleeps or is busy with
/// other programs.
inline double GetProcessorSeconds() {
    timespec time = {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}
