/*
 * Checks calendar arithmetic, formatting, parsing and zone conversion of DateTime, mostly by
 * comparing text in a fixed pattern where "none" stands for a failed parse. Some tests set the
 * wall clock or the TZ variable, which are shared by the whole process. The zone is put back by a
 * guard object, and shutting down the engine returns the clock to the device's time.
 */
#include "engine/text/DateTime.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/object/Error.h"

namespace {

String Show(std::optional<DateTime> time) {
    return time ? time->ToString("yyyy-MM-dd HH:mm:ss.fff") : "none";
}

/// The device's zone, for as long as this lives.
class DeviceZone {
public:
    explicit DeviceZone(const char* rule) { Use(rule); }
    ~DeviceZone() { Use(_earlier); }

private:
    static void Use(const String& rule) {
        // A None text means that the variable was not set before, so it is removed and not set to
        // an empty value. The C library takes up the change with tzset.
        rule.IsNone() ? unsetenv("TZ") : setenv("TZ", rule.Str().c_str(), true);
        tzset();
    }

    // Initialised before the constructor's body runs, so it holds the value from before the
    // change.
    String _earlier = getenv("TZ");
};

} // namespace

TEST(DateTime, CountsTicksAndUnixTime) {
    const DateTime time = DateTime::FromUnixMilliseconds(1'600'000'000'999);
    EXPECT_EQ(Show(time), "2020-09-13 12:26:40.999");
    // A tick is 100 nanoseconds, so the 999 milliseconds are the 9'990'000 at the end. Converting
    // to whole seconds drops them without rounding up.
    EXPECT_EQ(time.Ticks, 637'355'968'009'990'000);
    EXPECT_EQ(time.ToUnixSeconds(), 1'600'000'000);
    EXPECT_EQ(Show(DateTime()), "0001-01-01 00:00:00.000");
    // Results beyond either end of the range stay at that end and do not wrap around.
    EXPECT_EQ(Show(DateTime() - TimeSpan::FromHours(9)), "0001-01-01 00:00:00.000");
    EXPECT_EQ(Show(DateTime::FromUnixSeconds(std::numeric_limits<int64_t>::max())), "9999-12-31 23:59:59.999");
}

TEST(DateTime, KnowsTheCalendar) {
    // 2000 can be divided by 400 and has a leap day; 2100 can be divided only by 100 and has none.
    EXPECT_EQ(DateTime::DaysInMonth(2000, 2), 29);
    EXPECT_EQ(DateTime::DaysInMonth(2100, 2), 28);
    EXPECT_THROW(DateTime::FromParts(2023, 2, 29), ArgumentError);

    const DateTime time = DateTime::FromParts(2024, 3, 1, 0, 4, 5);
    // The span crosses February 29: two days lead to 21:00 on the 29th, and 3:04:05 are left. The
    // 245 below are the 4 minutes and 5 seconds since midnight.
    const TimeSpan span = time - DateTime::FromParts(2024, 2, 27, 21);
    EXPECT_EQ(std::tuple(span.GetDays(), span.GetHours(), span.GetMinutes(), span.GetSeconds()),
              std::tuple(2, 3, 4, 5));
    EXPECT_EQ((time.GetDate() + TimeSpan::FromDays(1) - time).InSeconds(), 86400 - 245);
    EXPECT_EQ(time.ToString("yy.MM.dd hh:mm, M月d日 yyyyMMddHHmm"), "24.03.01 12:04, 3月1日 202403010004");
}

TEST(DateTime, IsReadAsWrittenOrConverted) {
    WallClock::Set({}, TimeSpan::FromHours(8));
    // Each row gives the time as written, in UTC and in the zone eight hours ahead set above.
    // 23:00 at -0330 is 02:30 UTC on the next day and 10:30 there. Without an offset in the text
    // the three are the same.
    const std::array<const char*, 4> cases[] = {
        {"2024-05-01T09:30:00+09:00", "05-01 09:30", "05-01 00:30", "05-01 08:30"},
        {"2024-05-01 23:00:00 -0330", "05-01 23:00", "05-02 02:30", "05-02 10:30"},
        {"2024-05-01T09:30:00.123456789Z", "05-01 09:30", "05-01 09:30", "05-01 17:30"},
        {" 2024/5/1 9:30\r", "05-01 09:30", "05-01 09:30", "05-01 09:30"},
        {"2024.05.01", "05-01 00:00", "05-01 00:00", "05-01 00:00"},
    };
    for (const auto& [text, written, utc, local] : cases) {
        EXPECT_EQ(DateTime::Parse(text).value().ToString("MM-dd HH:mm"), written) << text;
        EXPECT_EQ(DateTime::ParseToUtc(text).value().ToString("MM-dd HH:mm"), utc) << text;
        EXPECT_EQ(DateTime::ParseToLocal(text).value().ToString("MM-dd HH:mm"), local) << text;
    }
    EXPECT_EQ(Show(DateTime::Parse("2024-05-01T09:30:07.25")), "2024-05-01 09:30:07.250");

    // One moment in several notations; 06:30 on May 2 in GMT+9 is 21:30 UTC on May 1.
    for (const char* text : {"2024-05-01 21:30:00 UTC", "Wed, 01 May 2024 21:30:00 GMT", "05/01/2024 21:30:00",
                             "5/1/2024 9:30 PM", "Wednesday, May 1, 2024 9:30:00 PM", "02-May-2024 06:30 GMT+9"})
        EXPECT_EQ(Show(DateTime::ParseToUtc(text)), "2024-05-01 21:30:00.000") << text;

    // A text that is wrong in part is refused as a whole: an impossible date, an hour of 24, a
    // missing minute, an unfinished offset or anything left over at the end.
    for (const char* text : {"", "soon", "13/01/2024", "1 Mai 2024", "2024-05-01 13:00 PM", "2024-05", "2024-13-01",
                             "2023-02-29", "2024-05-01T24:00", "2024-05-01T09", "2024-05-01T09:30:00.",
                             "2024-05-01T09:30+", "2024-05-01T09:30+15:00", "2024-05-01x"})
        EXPECT_EQ(Show(DateTime::Parse(text)), "none") << text;
}

TEST(DateTime, FollowsTheDevicesZoneThroughSummerTime) {
    // One hour ahead of UTC, two in summer. On this day clocks jump from 2:00 to 3:00 at 01:00
    // UTC, so the two times lie one hour apart in UTC and two on the local clock.
    const DeviceZone zone("CET-1CEST,M3.5.0,M10.5.0/3");
    for (const auto& [utc, local] : {std::pair("2024-03-31 00:30:00", "2024-03-31 01:30:00"),
                                     std::pair("2024-03-31 01:30:00", "2024-03-31 03:30:00")}) {
        EXPECT_EQ(DateTime::Parse(utc)->ToLocal().ToString(), local);
    }
}

TEST(WallClock, StaysAsItIsSetUntilTheEngineShutsDown) {
    // The time is given in UTC: 14:59 plus 60.5 seconds is half a second past 15:00, which nine
    // hours further east is already the new year.
    WallClock::Set(DateTime::FromParts(2001, 12, 31, 14, 59), TimeSpan::FromHours(9));
    WallClock::Advance(TimeSpan::FromSeconds(60.5));
    EXPECT_EQ(Show(DateTime::Now()), "2002-01-01 00:00:00.500");

    Engine::Shutdown();
    EXPECT_NEAR(DateTime::UtcNow().ToUnixSeconds(), time(nullptr), 5);
}
