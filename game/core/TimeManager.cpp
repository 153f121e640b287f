/*
 * Steers the engine's time scale from three values on one shared instance. `SetNormal` copies the
 * base speed into the stored speed, applies it and clears the count of pauses; `Resume` goes back
 * to the stored speed. `SetSpeed` and `Lock` change only the engine's scale, which is why a later
 * `Resume` can undo them. The clock readings do not depend on any of this.
 */
#include "game/core/TimeManager.h"

#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/task/Time.h"
#include "engine/text/DateTime.h"

namespace {

Ref<TimeManager> State() {
    return RunInstance<TimeManager>();
}

} // namespace

void TimeManager::SetBaseSpeed(float speed) {
    // Stored first, because `SetNormal` takes the speed from it.
    State()->_baseTimeScale = speed;
    SetNormal();
}

void TimeManager::SetOrigin() {
    SetBaseSpeed(1);
}

void TimeManager::SetNormal() {
    const auto state = State();
    state->_timeRef = 0;
    state->_currentTimeScale = state->_baseTimeScale;
    Time::SetScale(state->_currentTimeScale);
}

void TimeManager::SetSpeed(float speed) {
    Time::SetScale(speed);
}

void TimeManager::Pause() {
    ++State()->_timeRef;
    Time::SetScale(0);
}

void TimeManager::Resume() {
    const auto state = State();
    // Two calls of `Pause` need two of `Resume`: 2, 1, 0. One too many stays at 0 instead of using
    // up the next pause, and still applies the stored speed, which also ends a `Lock`.
    state->_timeRef = std::max(state->_timeRef - 1, 0);
    if (state->_timeRef == 0) Time::SetScale(state->_currentTimeScale);
}

void TimeManager::Lock() {
    Time::SetScale(0);
}

bool TimeManager::IsPause() {
    return State()->_timeRef > 0;
}

// False during a pause, even if the stored speed is 2, since the scale is 0 then.
bool TimeManager::IsFast() {
    return Time::GetScale() > 1;
}

float TimeManager::CurrentTimeScale() {
    return State()->_currentTimeScale;
}

int64_t TimeManager::GetRealTimeMS() {
    return DateTime::UtcNow().ToUnixMilliseconds();
}

int64_t TimeManager::GetRealTimeSec() {
    return DateTime::UtcNow().ToUnixSeconds();
}

String TimeManager::GetTimeString() {
    return DateTime::Now().ToString("HH:mm:ss.fff");
}

String TimeManager::GetDateString() {
    return DateTime::Now().ToString("yyyy-MM-dd");
}

String TimeManager::GetFullString() {
    return DateTime::Now().ToString("yyyy-MM-dd HH:mm:ss.fff");
}

// `ts` is in seconds since 1970, and the text ends with the minutes.
String TimeManager::GetDateHourSec(int64_t ts) {
    const String text = DateTime::FromUnixSeconds(ts).ToLocal().ToString("yyyy-MM-dd HH:mm");
    Log::Info("GetDateHourSec: ts[{}], s=[{}]", ts, text);
    return text;
}
