#pragma once

#include <cstdint>
#include <optional>

#include "engine/object/String.h"

/// A length of time, which may be negative.
struct TimeSpan {
    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    /// Of 100 ns.
    int64_t Ticks = 0;

    static TimeSpan FromMilliseconds(double milliseconds);
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromDays(double days);

    // The whole length in one unit, with the fraction.
    double InMilliseconds() const { return static_cast<double>(Ticks) / TicksPerMillisecond; }
    double InSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }
    double InHours() const { return static_cast<double>(Ticks) / TicksPerHour; }

    // The parts of "2 days, 3 hours, 4 minutes and 5 seconds".
    int GetDays() const { return static_cast<int>(Ticks / TicksPerDay); }
    int GetHours() const { return static_cast<int>(Ticks / TicksPerHour % 24); }
    int GetMinutes() const { return static_cast<int>(Ticks / TicksPerMinute % 60); }
    int GetSeconds() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }

    bool operator==(const TimeSpan&) const = default;
    auto operator<=>(const TimeSpan&) const = default;
    TimeSpan operator+(TimeSpan other) const { return {Ticks + other.Ticks}; }
    TimeSpan operator-(TimeSpan other) const { return {Ticks - other.Ticks}; }
};

/// What a calendar and a clock show, from the year 1 to 9999; sums stop at those ends. It does not know its zone:
/// whoever holds one knows whether it is UTC, the device's time or the server's.
struct DateTime {
    /// Of 100 ns, since the year 1 began.
    int64_t Ticks = 0;

    /// In the device's zone.
    static DateTime Now();
    static DateTime UtcNow();

    /// Throws `ArgumentError` for a day or a time that does not exist.
    static DateTime FromParts(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    // Counted from the start of 1970, with no change of zone. Fractions are cut.
    static DateTime FromUnixSeconds(int64_t seconds);
    static DateTime FromUnixMilliseconds(int64_t milliseconds);
    int64_t ToUnixSeconds() const;
    int64_t ToUnixMilliseconds() const;

    /// The date and time as they are written, whatever offset follows them; none for a text that is no date.
    /// Reads "2024-05-01", "2024/5/1 9:30", "2024-05-01T09:30:00.250Z", "2024-05-01 09:30:00 +09:00",
    /// "05/01/2024 9:30 PM", "Wed, 01 May 2024 09:30:00 GMT" and the like.
    static std::optional<DateTime> Parse(const String& text);

    /// The same moment in UTC; a text without an offset is taken to be in UTC.
    static std::optional<DateTime> ParseToUtc(const String& text);

    /// The same moment in the device's zone; a text without an offset is taken to be in that zone.
    static std::optional<DateTime> ParseToLocal(const String& text);

    /// 0 for a month that does not exist.
    static int DaysInMonth(int year, int month);

    int GetYear() const;
    int GetMonth() const;
    int GetDay() const;
    int GetHour() const { return GetTimeOfDay().GetHours(); }
    int GetMinute() const { return GetTimeOfDay().GetMinutes(); }
    int GetSecond() const { return GetTimeOfDay().GetSeconds(); }

    /// The midnight at which the day began, and the time since.
    DateTime GetDate() const { return *this - GetTimeOfDay(); }
    TimeSpan GetTimeOfDay() const { return {Ticks % TimeSpan::TicksPerDay}; }

    /// From UTC to the device's zone.
    DateTime ToLocal() const;

    /// "2024-05-01 09:30:00", which `Parse` reads back.
    String ToString() const;

    /// Fills in yyyy, yy, MM, dd, HH, hh (1 to 12), mm, ss and f to fffffff. A single letter gives no leading zero.
    String ToString(const String& pattern) const;

    bool operator==(const DateTime&) const = default;
    auto operator<=>(const DateTime&) const = default;
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + TimeSpan{-span.Ticks}; }
    TimeSpan operator-(DateTime earlier) const { return {Ticks - earlier.Ticks}; }
};

/// Where `DateTime` gets the time of day and the zone: from the device, unless a test has set them.
class WallClock {
public:
    /// Stops the clock at a moment, in a zone that is so far ahead of UTC all year.
    static void Set(DateTime utc, TimeSpan zoneOffset = {});

    /// Moves a clock that has been set.
    static void Advance(TimeSpan span);

    static void Reset();
};
