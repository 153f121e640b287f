#pragma once

/// Where one day of a calendar stands. Days count from 1, and one of them can be claimed each day.
enum class AttendanceDayState { Ahead, Claimable, Done };

inline AttendanceDayState StateOfDay(int day, int claimedDays, bool isClaimOpen) {
    if (day <= claimedDays) return AttendanceDayState::Done;
    return isClaimOpen && day == claimedDays + 1 ? AttendanceDayState::Claimable : AttendanceDayState::Ahead;
}
