#pragma once

#include "engine/object/Object.h"
#include "engine/object/String.h"

/// The speed of game time, pauses that nest, and readings of the device's clock.
class TimeManager : public Object {
public:
    // These three end every open pause.
    static void SetBaseSpeed(float speed);
    static void SetOrigin();
    static void SetNormal();

    /// For a moment, as in a slow motion: the next `Resume` or `SetNormal` brings the stored speed back.
    static void SetSpeed(float speed);

    /// Time runs again when every pause has had its `Resume`.
    static void Pause();
    static void Resume();

    /// Stops time without counting a pause.
    static void Lock();

    static bool IsPause();

    /// By the speed at which time runs right now.
    static bool IsFast();

    /// The stored speed, whatever pause or slow motion is under way.
    static float CurrentTimeScale();

    // Since the start of 1970.
    static int64_t GetRealTimeMS();
    static int64_t GetRealTimeSec();

    // In the device's zone.
    static String GetTimeString();
    static String GetDateString();
    static String GetFullString();
    static String GetDateHourSec(int64_t ts);

private:
    int _timeRef = 0; // open pauses
    float _currentTimeScale = 1;
    float _baseTimeScale = 1;
};
