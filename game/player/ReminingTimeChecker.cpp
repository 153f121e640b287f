/*
 * Computes a refilling quantity from the clock at the moment it is read or changed. The value, the
 * seconds left and the instant they are counted from form one state, which the readers and the
 * setters of value and limit bring up to date first. A countdown is the same counter with a limit
 * of 1.
 */
#include "game/player/ReminingTimeChecker.h"

#include "engine/text/Format.h"
#include "game/core/LogManager.h"

ReminingTimeChecker::ReminingTimeChecker(int leftSecond) : ReminingTimeChecker(0, 1, 1, 0, leftSecond) {}

ReminingTimeChecker::ReminingTimeChecker(int value, int maxCount, int intervalValue, int intervalSecond, int leftSecond)
    : MaxValue(maxCount), IntervalSecond(intervalSecond), IntervalValue(intervalValue), _value(value),
      _leftChargeSecond(leftSecond) {}

Ref<ReminingTimeChecker> ReminingTimeChecker::FromEta(int eta) {
    // 90 starts at 0 of 1 and fills after 90 seconds. 0 starts full, and a negative number gets a
    // refill of 0, so its value stays 0.
    if (eta > 0) return New<ReminingTimeChecker>(eta);
    return eta == 0 ? New<ReminingTimeChecker>(1, 1, 1, 0, 0) : New<ReminingTimeChecker>(0, 1, 0, 0, 0);
}

int ReminingTimeChecker::Value() {
    UpdateValueCountAndLeftSeconds();
    return _value;
}

int ReminingTimeChecker::RemainingTime() {
    UpdateValueCountAndLeftSeconds();
    return _leftChargeSecond;
}

void ReminingTimeChecker::SetRemainingTime(int second) {
    _leftChargeSecond = second;
    _leftChargeDateTime = DateTime::UtcNow();
}

void ReminingTimeChecker::SetValue(int value) {
    SettleElapsedTime();
    _value = value;
}

void ReminingTimeChecker::SetMax(int max) {
    if (max < 1) return LogManager::LogError(Format("SetMax:{0}", max));
    SettleElapsedTime();
    MaxValue = max;
}

void ReminingTimeChecker::SpandValue() {
    if (Value() == 0) return;
    // The timer starts only on leaving the full state: from 5 of 5 to 4 it restarts, while from 4
    // to 3 the running one goes on.
    if (--_value == MaxValue - 1) SetRemainingTime(IntervalSecond);
}

void ReminingTimeChecker::UpdateValueCountAndLeftSeconds() {
    if (_value >= MaxValue) return;
    const int64_t elapsed = (DateTime::UtcNow() - _leftChargeDateTime).Ticks / TimeSpan::TicksPerSecond;
    if (elapsed < 1) return;

    // Only by the seconds that are counted, so that the rest of a second is there for the next reading.
    _leftChargeDateTime = _leftChargeDateTime + TimeSpan{elapsed * TimeSpan::TicksPerSecond};
    if (elapsed < _leftChargeSecond) {
        _leftChargeSecond -= static_cast<int>(elapsed);
        return;
    }

    // The first refill uses up the seconds left, the rest go by the interval. With 10 left, an
    // interval of 60 and 75 elapsed, 65 remain: two refills, and 55 seconds to the next.
    int64_t refills = 1;
    if (IntervalSecond >= 1) {
        const int64_t rest = elapsed - _leftChargeSecond;
        refills += rest / IntervalSecond;
        _leftChargeSecond = IntervalSecond - static_cast<int>(rest % IntervalSecond);
    }
    // Computed in 64 bits and capped before the cast, so a long absence cannot overflow the value.
    _value = static_cast<int>(std::min<int64_t>(_value + refills * IntervalValue, MaxValue));
    if (_value == MaxValue) _leftChargeSecond = IntervalSecond;
}

Ref<ReminingTimeChecker> ReminingTimeChecker::Copy() const {
    return New<ReminingTimeChecker>(_value, MaxValue, IntervalValue, IntervalSecond, _leftChargeSecond);
}

/// Before the value or its limit changes: the time that the counter has stood full earns nothing afterwards.
void ReminingTimeChecker::SettleElapsedTime() {
    UpdateValueCountAndLeftSeconds();
    if (_value >= MaxValue) _leftChargeDateTime = DateTime::UtcNow();
}
