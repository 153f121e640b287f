/*
 * Counts time in ticks from the year 1, leaves the calendar to `std::chrono`, which counts from
 * 1970, and reads and writes dates as text. The parsing functions share one path: `DateReader`
 * takes the text apart, `Compose` checks the parts, and the written offset is kept beside the
 * time, so that each function can use it in its own way. `WallClock` puts a setting in place of
 * the device's clock and zone; it is shared between threads and touched only under its mutex.
 */
#include "engine/text/DateTime.h"

#include <chrono>
#include <ctime>
#include <mutex>

#include "engine/math/Numbers.h"
#include "engine/object/Error.h"
#include "engine/text/Strings.h"

namespace chrono = std::chrono;

namespace {

// Days from the start of the year 1 to the start of 1970.
constexpr int64_t DaysBefore1970 = 719'162;
constexpr DateTime UnixEpoch{DaysBefore1970 * TimeSpan::TicksPerDay};
constexpr int64_t LastTick = 3'652'059 * TimeSpan::TicksPerDay - 1;
constexpr int FractionDigits = 7;

/// A reading of a clock, and how far that clock is ahead of UTC, if that is known.
struct ZonedTime {
    DateTime time;
    std::optional<TimeSpan> offset;
};

// Log lines and the bridge's timer ask for the time on other threads.
std::mutex settingMutex;
// `WallClock::Set` fills in the offset too, so `ZoneOffsetAt` reads it without a test.
std::optional<ZonedTime> setting;

std::optional<ZonedTime> GetSetting() {
    const std::scoped_lock lock(settingMutex);
    return setting;
}

TimeSpan ZoneOffsetAt(DateTime utc) {
    if (const std::optional<ZonedTime> set = GetSetting()) return *set->offset;
    const time_t seconds = utc.ToUnixSeconds();
    tm local{};
    // `tm_gmtoff` holds the seconds ahead of UTC at that moment, daylight saving included.
    localtime_r(&seconds, &local);
    return TimeSpan::FromSeconds(local.tm_gmtoff);
}

/// Whole units are multiplied as integers: a double has too few digits for the ticks of a long span.
TimeSpan SpanOf(double count, int64_t ticksPerUnit) {
    // The limit keeps the product within 64 bits. 1.5 seconds become 1 * 10,000,000 + 5,000,000
    // ticks; for -1.5 `std::modf` gives both parts the minus sign.
    const double most = static_cast<double>(LastTick / ticksPerUnit + 1);
    double whole = 0;
    const double fraction = std::modf(std::clamp(count, -most, most), &whole);
    return {ToInt<int64_t>(whole) * ticksPerUnit + ToInt<int64_t>(std::round(fraction * ticksPerUnit))};
}

chrono::sys_days DayOf(DateTime time) {
    return chrono::sys_days(chrono::days(time.Ticks / TimeSpan::TicksPerDay - DaysBefore1970));
}

std::optional<DateTime> Compose(int year, int month, int day, int hour, int minute, int second) {
    // A month that does not exist has 0 days, so no day passes. The 0 for a date part and the -1
    // for an hour or minute that `DateReader` could not read are refused here as well.
    if (year < 1 || year > 9999 || day < 1 || day > DateTime::DaysInMonth(year, month)) return std::nullopt;
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return std::nullopt;
    const chrono::sys_days date = chrono::year(year) / month / day;
    return UnixEpoch + TimeSpan::FromDays(date.time_since_epoch().count()) +
           TimeSpan::FromSeconds(hour * 3600 + minute * 60 + second);
}

// Each method takes what it knows off the front of `_rest`. A missing number sets `_damaged` and
// counts as 0, so reading runs on to the end, and only `Read` decides whether the text was a date.
class DateReader {
public:
    explicit DateReader(std::string_view text) : _rest(text) {}

    std::optional<ZonedTime> Read() {
        const auto [year, month, day] = Date();

        const bool hasTime = Skip("T ");
        int hour = hasTime ? Number(1, 2) : 0;
        // An hour needs its minutes: "2024-05-01 9" gives -1, which `Compose` refuses.
        const int minute = !hasTime ? 0 : Skip(":") ? Number(2, 2) : -1;
        const int second = hasTime && Skip(":") ? Number(2, 2) : 0;
        const TimeSpan fraction = hasTime && Skip(".,") ? Fraction() : TimeSpan();
        Skip(" ");
        // 12 AM is 12 % 12 + 0 = 0, 9 PM is 9 + 12 = 21, and 13 PM becomes -1, which is refused.
        if (const int half = Word({"AM", "PM"})) hour = hour > 12 ? -1 : hour % 12 + 12 * (half - 1);
        const std::optional<TimeSpan> offset = Offset();

        const std::optional<DateTime> time = Compose(year, month, day, hour, minute, second);
        if (!time || _damaged || !_rest.empty()) return std::nullopt;
        return ZonedTime{*time + fraction, offset};
    }

private:
    /// "2024-05-01", "05/01/2024", "Wed, 01 May 2024" or "May 1, 2024".
    std::array<int, 3> Date() {
        // The weekday is not compared with the date.
        if (Word({"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"})) SkipGap();
        if (const int month = Month()) {
            const int day = Number(1, 2);
            SkipGap();
            return {Number(4, 4), month, day};
        }
        const std::string_view digits = Digits(1, 4);
        const int first = Strings::ParseInt(digits).value_or(0);
        // A braced list is evaluated from left to right, so the month is read before the day. A
        // missing separator gives 0, which `Compose` refuses.
        if (digits.size() == 4) return {first, Skip("-/.") ? Number(1, 2) : 0, Skip("-/.") ? Number(1, 2) : 0};
        // With slashes and no year in front, the month comes first: "05/01/2024" is 1 May.
        if (Skip("/")) {
            const int day = Number(1, 2);
            return {Skip("/") ? Number(4, 4) : 0, first, day};
        }
        SkipGap();
        const int month = Month();
        return {Number(4, 4), month, first};
    }

    int Month() {
        const int month = Word({"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"});
        if (month) SkipGap();
        return month;
    }

    /// Takes a word with one of these beginnings, and tells which, from 1. Else 0.
    int Word(std::initializer_list<std::string_view> beginnings) {
        const auto found =
            std::ranges::find_if(beginnings, [&](std::string_view one) { return _rest.starts_with(one); });
        if (found == beginnings.end()) return 0;
        _rest.remove_prefix(found->size());
        // The rest of a longer word goes too, such as "tember" after "Sep". Capitals count: "pm"
        // is not taken, and the text is refused.
        while (Skip("abcdefghijklmnopqrstuvwxyz")) {}
        return static_cast<int>(found - beginnings.begin()) + 1;
    }

    void SkipGap() {
        while (Skip(" ,-")) {}
    }

    // Takes a single character, which may be any of these. At the end of the text the search finds
    // nothing, and the result is false.
    bool Skip(std::string_view anyOf) {
        if (_rest.find_first_of(anyOf) != 0) return false;
        _rest.remove_prefix(1);
        return true;
    }

    std::string_view Digits(size_t least, size_t most) {
        // Digits beyond `most` stay in the text: "2024-05-123" gives the day 12 and leaves the 3,
        // for which `Read` refuses it.
        const std::string_view digits = _rest.substr(0, std::min(_rest.find_first_not_of("0123456789"), most));
        _rest.remove_prefix(digits.size());
        if (digits.size() < least) _damaged = true;
        return digits;
    }

    int Number(size_t least, size_t most) { return Strings::ParseInt(Digits(least, most)).value_or(0); }

    TimeSpan Fraction() {
        std::string digits(Digits(1, _rest.size()));
        // "25" is filled up to "2500000", which is 0.25 s in ticks; digits after the seventh are
        // cut.
        digits.resize(FractionDigits, '0');
        return {std::stoi(digits)};
    }

    std::optional<TimeSpan> Offset() {
        Skip(" ");
        if (Skip("Zz")) return TimeSpan();
        const bool isNamed = Word({"UTC", "GMT"});
        const int sign = Skip("+") ? 1 : Skip("-") ? -1 : 0;
        // "GMT" alone means an offset of 0, while no zone at all gives none, and the caller
        // decides what that means.
        if (sign == 0) return isNamed ? std::optional(TimeSpan()) : std::nullopt;

        const int hours = Number(1, 2);
        // Takes "+09:00", "+0900" and "+9".
        const int minutes = Skip(":") || !_rest.empty() ? Number(2, 2) : 0;
        if (hours > 14 || minutes > 59) _damaged = true;
        return TimeSpan::FromMinutes(sign * (hours * 60 + minutes));
    }

    std::string_view _rest;
    bool _damaged = false;
};

std::optional<ZonedTime> ReadDate(const String& text) {
    return DateReader(Strings::Trim(text)).Read();
}

/// `run` is one character of a pattern, as often as it stands there in a row.
std::string WriteField(DateTime time, std::string_view run) {
    const auto padded = [&](int number) { return fmt::format("{:0{}}", number, run.size()); };
    switch (run.front()) {
    case 'y': return padded(run.size() <= 2 ? time.GetYear() % 100 : time.GetYear());
    case 'M': return padded(time.GetMonth());
    case 'd': return padded(time.GetDay());
    case 'H': return padded(time.GetHour());
    // Midnight gives (0 + 11) % 12 + 1 = 12, and 13 gives 24 % 12 + 1 = 1.
    case 'h': return padded((time.GetHour() + 11) % 12 + 1);
    case 'm': return padded(time.GetMinute());
    case 's': return padded(time.GetSecond());
    // Written with all seven digits and then cut, not rounded: 2,500,000 ticks give "250" for fff.
    case 'f': return fmt::format("{:0{}}", time.Ticks % TimeSpan::TicksPerSecond, FractionDigits).substr(0, run.size());
    default: return std::string(run);
    }
}

} // namespace

TimeSpan TimeSpan::FromMilliseconds(double milliseconds) {
    return SpanOf(milliseconds, TicksPerMillisecond);
}

TimeSpan TimeSpan::FromSeconds(double seconds) {
    return SpanOf(seconds, TicksPerSecond);
}

TimeSpan TimeSpan::FromMinutes(double minutes) {
    return SpanOf(minutes, TicksPerMinute);
}

TimeSpan TimeSpan::FromHours(double hours) {
    return SpanOf(hours, TicksPerHour);
}

TimeSpan TimeSpan::FromDays(double days) {
    return SpanOf(days, TicksPerDay);
}

DateTime DateTime::Now() {
    return UtcNow().ToLocal();
}

DateTime DateTime::UtcNow() {
    if (const std::optional<ZonedTime> set = GetSetting()) return set->time;
    // A tick is 100 ns, hence the division.
    return UnixEpoch + TimeSpan{chrono::nanoseconds(chrono::system_clock::now().time_since_epoch()).count() / 100};
}

DateTime DateTime::FromParts(int year, int month, int day, int hour, int minute, int second) {
    if (const std::optional<DateTime> time = Compose(year, month, day, hour, minute, second)) return *time;
    throw ArgumentError(fmt::format("there is no {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second));
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    return UnixEpoch + TimeSpan::FromSeconds(static_cast<double>(seconds));
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    return UnixEpoch + TimeSpan::FromMilliseconds(static_cast<double>(milliseconds));
}

int64_t DateTime::ToUnixSeconds() const {
    return (*this - UnixEpoch).Ticks / TimeSpan::TicksPerSecond;
}

int64_t DateTime::ToUnixMilliseconds() const {
    return (*this - UnixEpoch).Ticks / TimeSpan::TicksPerMillisecond;
}

std::optional<DateTime> DateTime::Parse(const String& text) {
    const std::optional<ZonedTime> written = ReadDate(text);
    if (!written) return std::nullopt;
    return written->time;
}

std::optional<DateTime> DateTime::ParseToUtc(const String& text) {
    const std::optional<ZonedTime> written = ReadDate(text);
    if (!written) return std::nullopt;
    // 09:30 at +09:00 is 00:30 in UTC, so the offset is taken off.
    return written->time - written->offset.value_or(TimeSpan());
}

std::optional<DateTime> DateTime::ParseToLocal(const String& text) {
    const std::optional<ZonedTime> written = ReadDate(text);
    if (!written) return std::nullopt;
    return written->offset ? (written->time - *written->offset).ToLocal() : written->time;
}

int DateTime::DaysInMonth(int year, int month) {
    if (month < 1 || month > 12) return 0;
    return static_cast<unsigned>((chrono::year(year) / month / chrono::last).day());
}

int DateTime::GetYear() const {
    return static_cast<int>(chrono::year_month_day(DayOf(*this)).year());
}

int DateTime::GetMonth() const {
    return static_cast<unsigned>(chrono::year_month_day(DayOf(*this)).month());
}

int DateTime::GetDay() const {
    return static_cast<unsigned>(chrono::year_month_day(DayOf(*this)).day());
}

DateTime DateTime::ToLocal() const {
    return *this + ZoneOffsetAt(*this);
}

String DateTime::ToString() const {
    return ToString("yyyy-MM-dd HH:mm:ss");
}

String DateTime::ToString(const String& pattern) const {
    std::string text;
    for (std::string_view rest = pattern; !rest.empty();) {
        // "yyyy-MM" falls into "yyyy", "-" and "MM". For the last run the search finds nothing,
        // and `substr` takes all that is left.
        const std::string_view run = rest.substr(0, rest.find_first_not_of(rest.front()));
        text += WriteField(*this, run);
        rest.remove_prefix(run.size());
    }
    return text;
}

DateTime DateTime::operator+(TimeSpan span) const {
    // The sum is formed before it is clamped. A time in range and a span from `FromDays` or its
    // like are each about 3.2e18 ticks at most, so their sum still fits into 64 bits.
    return {std::clamp<int64_t>(Ticks + span.Ticks, 0, LastTick)};
}

void WallClock::Set(DateTime utc, TimeSpan zoneOffset) {
    const std::scoped_lock lock(settingMutex);
    setting = {utc, zoneOffset};
}

void WallClock::Advance(TimeSpan span) {
    const std::scoped_lock lock(settingMutex);
    // Without a setting there is nothing to move, and the device's clock stays in use.
    if (setting) setting->time = setting->time + span;
}

void WallClock::Reset() {
    const std::scoped_lock lock(settingMutex);
    setting.reset();
}
