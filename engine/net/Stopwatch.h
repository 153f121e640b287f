#pragma once

#include <algorithm>
#include <chrono>

namespace Internal {

/// Measures how long a peer has been waited for. It runs on the device's clock but skips long gaps between two looks:
/// while the game loads or is paused, nobody is listening, and that is not the peer's fault.
class Stopwatch {
public:
    bool Passed(float seconds) {
        const auto now = std::chrono::steady_clock::now();
        _seconds += std::min(std::chrono::duration<double>(now - _lastLook).count(), LongestGap);
        _lastLook = now;
        return !(_seconds < seconds); // so that a limit which is no number ends the wait too
    }

private:
    static constexpr double LongestGap = 0.1;

    std::chrono::steady_clock::time_point _lastLook = std::chrono::steady_clock::now();
    double _seconds = 0;
};

} // namespace Internal
