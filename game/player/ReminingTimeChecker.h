#pragma once

#include "engine/object/Ref.h"
#include "engine/text/DateTime.h"

/// A quantity that refills with the time of day, or a countdown, which is over when its value reads 1.
/// Nothing ticks it: reading it first adds what the whole seconds since the last reading have earned.
class ReminingTimeChecker : public Object {
public:
    int MaxValue;
    int IntervalSecond;
    int IntervalValue;

    /// A countdown.
    explicit ReminingTimeChecker(int leftSecond);
    ReminingTimeChecker(int value, int maxCount, int intervalValue, int intervalSecond, int leftSecond);

    /// A countdown for seconds as the server gives them: with 0 it is over, and with less it never ends.
    static Ref<ReminingTimeChecker> FromEta(int eta);

    int Value();

    /// Seconds until the next refill, or until the countdown is over.
    int RemainingTime();

    /// Does not restart a counter that is full: that takes `SetValue` too.
    void SetRemainingTime(int second);
    void SetValue(int value);
    void SetMax(int max);

    /// Spends one, if there is one.
    void SpandValue();

    void UpdateValueCountAndLeftSeconds();

    /// Starts from what was last read, and counts from now.
    Ref<ReminingTimeChecker> Copy() const;

private:
    void SettleElapsedTime();

    int _value;
    int _leftChargeSecond;
    DateTime _leftChargeDateTime = DateTime::UtcNow(); // the seconds left are counted from here
};
