/*
 * Formats durations and keeps the server's clock running between syncs. UpdateServerTime stores a
 * pair in GameDefine, the server's time and the device's time at that moment. GetServerTime adds
 * the device time that has passed since, so a sync must come first.
 */
#include "game/core/GameUtil.h"

#include <charconv>

#include "engine/text/Strings.h"
#include "game/core/GameDefine.h"
#include "game/net/records/ServerSetting.h"

namespace {

/// The hours between "+" and the last ":".
std::optional<int> ZoneHoursOf(const std::string& date) {
    const size_t plus = date.find('+');
    const size_t colon = date.rfind(':');
    // A missing plus is npos, which is above any colon position, so it ends here too. In
    // "10:00:00+09:00" the part cut out is "+09".
    if (plus == 0 || colon == date.npos || colon < plus) return std::nullopt;
    return Strings::ParseInt(date.substr(plus, colon - plus));
}

/// Of a date that cannot be read, the zone may still be of use.
DateTime WallTimeOf(const String& serverDate, DateTime deviceTime) {
    if (const std::optional<DateTime> written = DateTime::Parse(serverDate)) return *written;
    const std::optional<int> hours = ZoneHoursOf(serverDate);
    return hours ? DateTime::UtcNow() + TimeSpan::FromHours(*hours) : deviceTime;
}

} // namespace

String GameUtil::ToTimeString_Type1(int second) {
    return fmt::format("{}:{:02}", ToTimeString_Type2(second), std::max(second, 0) % 60);
}

String GameUtil::ToTimeString_Type2(int second) {
    // Hours do not wrap at a day: 90000 seconds give "25:00". Negative input counts as zero.
    const int minutes = std::max(second, 0) / 60;
    return fmt::format("{:02}:{:02}", minutes / 60, minutes % 60);
}

String GameUtil::ToTimeString_Type3(int second) {
    if (second < 0 || second >= 60) return ToTimeString_Type2(second);
    return fmt::format("{:02}", second);
}

void GameUtil::UpdateServerTime() {
    const Ref<GameDefine> shared = GameDefine::Instance();
    shared->ServerSettingUpdateTime = DateTime::Now();
    // If neither date nor zone can be read, both fields hold the device time and GetServerTime
    // follows the device clock.
    shared->ServerDateTime_LastSync = WallTimeOf(shared->ServerSetting->server_date, shared->ServerSettingUpdateTime);
}

DateTime GameUtil::GetServerTime() {
    const Ref<GameDefine> shared = GameDefine::Instance();
    return shared->ServerDateTime_LastSync + (DateTime::Now() - shared->ServerSettingUpdateTime);
}

int GameUtil::GetTimestamp() {
    return static_cast<int>(DateTime::UtcNow().ToUnixSeconds());
}

DateTime GameUtil::UnixTimeToDateTime(const String& gameID) {
    constexpr size_t Digits = 8;
    const char* first = gameID.Str().data();
    uint32_t seconds = 0;
    // The size is tested first to stay inside the string. All eight digits must be hexadecimal:
    // "65000000" gives 1694498816 seconds.
    const bool readable =
        gameID.Str().size() >= Digits && std::from_chars(first, first + Digits, seconds, 16).ptr == first + Digits;
    return DateTime::FromUnixSeconds(readable ? seconds : 0);
}
