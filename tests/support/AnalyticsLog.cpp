/*
 * Turns each analytics event into one line of text, so that a test can compare plain strings in
 * the order of the events. Listen attaches the log and starts the reporting; the overrides then
 * add to the same list.
 */
#include "tests/support/AnalyticsLog.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/player/analytics/GameAnalyticsManager.h"

namespace {

// The test is for presence, not for the value: 0 gives " =0" and only a missing number gives
// nothing.
String Suffix(std::optional<int> number) {
    return number ? Format(" ={0}", *number) : "";
}

} // namespace

Ref<AnalyticsLog> AnalyticsLog::Listen() {
    const auto log = New<AnalyticsLog>();
    // Attached before Init, so that reports made during the start are noted too.
    Attach(log);
    GameAnalyticsManager::Instance()->Init(true);
    return log;
}

void AnalyticsLog::SetUserId(const String& userId) {
    _lines.push_back("user " + userId);
}

void AnalyticsLog::AddDesignEvent(const String& eventId, std::optional<int> value) {
    _lines.push_back(Format("design {0}{1}", eventId, Suffix(value)));
}

void AnalyticsLog::AddProgressionEvent(ProgressionStatus status, const List<String>& steps, std::optional<int> score) {
    _lines.push_back(Format("{0} {1}{2}", status, Strings::Join(steps, "/"), Suffix(score)));
}

// The amount is written before the currency, although the parameters come the other way round.
void AnalyticsLog::AddResourceEvent(ResourceFlow flow, const String& currency, int amount, const String& itemType,
                                    const String& itemId) {
    _lines.push_back(Format("{0} {1} {2} {3}/{4}", flow, amount, currency, itemType, itemId));
}

void AnalyticsLog::AddBusinessEvent(const String& currency, int amount, const String& itemType, const String& itemId,
                                    const String& cartType) {
    _lines.push_back(Format("business {0} {1} {2}/{3}/{4}", amount, currency, itemType, itemId, cartType));
}
