/*
 * Checks how pauses, base speed and temporary speeds together set the engine's time scale, and how
 * times are written. Pauses are counted, and the scale returns to the stored base speed when the
 * last one ends. SetSpeed and Lock change the scale without touching that store.
 */
#include "game/core/TimeManager.h"

#include "engine/task/Time.h"
#include "engine/text/DateTime.h"

TEST(TimeManager, PausesNestAndNeverGoBelowNone) {
    TimeManager::SetBaseSpeed(2);
    // Must not count below zero: at -1, the two pauses and one resume that follow would end at 0,
    // unpaused.
    TimeManager::Resume();
    TimeManager::Pause();
    TimeManager::Pause();
    TimeManager::Resume();
    EXPECT_TRUE(TimeManager::IsPause());
    EXPECT_EQ(Time::GetScale(), 0);
    EXPECT_FALSE(TimeManager::IsFast());

    TimeManager::Resume();
    EXPECT_EQ(Time::GetScale(), 2);
    EXPECT_TRUE(TimeManager::IsFast());

    TimeManager::Pause();
    // Drops both the open pause and the base speed, so the scale is 1 and not 2.
    TimeManager::SetOrigin();
    EXPECT_FALSE(TimeManager::IsPause());
    EXPECT_EQ(Time::GetScale(), 1);
}

TEST(TimeManager, ASlowMotionAndALockLeaveTheStoredSpeedAlone) {
    TimeManager::SetBaseSpeed(1.5f);
    TimeManager::SetSpeed(0.1f);
    EXPECT_EQ(Time::GetScale(), 0.1f);
    EXPECT_EQ(TimeManager::CurrentTimeScale(), 1.5f);

    TimeManager::Lock();
    EXPECT_EQ(Time::GetScale(), 0);
    // A lock stops time but is no pause, so it needs no Resume; SetNormal ends it.
    EXPECT_FALSE(TimeManager::IsPause());
    TimeManager::SetNormal();
    EXPECT_EQ(Time::GetScale(), 1.5f);
}

TEST(TimeManager, CountsInUtcAndWritesInTheDevicesZone) {
    WallClock::Set(DateTime::FromUnixMilliseconds(1999), TimeSpan::FromHours(9));
    // Part seconds are cut off, not rounded: 1999 ms gives 1.
    EXPECT_EQ(TimeManager::GetRealTimeSec(), 1);
    EXPECT_EQ(TimeManager::GetRealTimeMS(), 1999);
    EXPECT_EQ(TimeManager::GetFullString(), "1970-01-01 09:00:01.999");
    EXPECT_EQ(TimeManager::GetDateString() + " " + TimeManager::GetTimeString(), TimeManager::GetFullString());
    // 16:00 UTC is 25 hours after local midnight counted from 9, so it falls on the next day at
    // 01:00.
    EXPECT_EQ(TimeManager::GetDateHourSec(16 * 3600), "1970-01-02 01:00");
}
