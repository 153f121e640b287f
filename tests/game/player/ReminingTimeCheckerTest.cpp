/*
 * Checks a counter that gains units as the wall clock moves on, up to a maximum. The fixture sets
 * the clock and the tests advance it by hand, so that values and remaining seconds come out exact.
 */
#include "game/player/ReminingTimeChecker.h"

#include "tests/support/LogWatch.h"

namespace {

class RechargeCounter : public testing::Test {
protected:
    RechargeCounter() { WallClock::Set(DateTime::FromParts(2025, 3, 1)); }

    static void Wait(double seconds) { WallClock::Advance(TimeSpan::FromSeconds(seconds)); }

    /// One every 300 seconds, up to 10.
    static Ref<ReminingTimeChecker> Hearts(int value, int leftSecond) {
        return New<ReminingTimeChecker>(value, 10, 1, 300, leftSecond);
    }
};

TEST_F(RechargeCounter, EarnsWhatTheTimeSinceTheLastReadingGives) {
    // With 100 seconds left, 1000 seconds give one unit after the first 100 and three more for the
    // other 900: 4 becomes 8, with a full interval ahead. A clock that is set back changes
    // nothing, and neither does waiting with 25, which is above the maximum.
    const struct {
        int start;
        double waited;
        int value, left;
    } cases[] = {
        {4, 0.9, 4, 100},   {4, 99, 4, 1},     {4, 100, 5, 300},  {4, 399, 5, 1},      {4, 1000, 8, 300},
        {4, 1750, 10, 300}, {4, 3e9, 10, 300}, {4, -500, 4, 100}, {25, 1000, 25, 100},
    };
    for (const auto& [start, waited, value, left] : cases) {
        const auto hearts = Hearts(start, 100);
        Wait(waited);
        EXPECT_EQ(hearts->Value(), value) << waited;
        EXPECT_EQ(hearts->RemainingTime(), left) << waited;
    }
}

TEST_F(RechargeCounter, LosesNoTimeByBeingRead) {
    const auto countdown = New<ReminingTimeChecker>(90);
    // Twenty readings 1.5 seconds apart make 30 seconds. Dropping the half second at each reading
    // would count only 20.
    for (int reading = 0; reading < 20; ++reading) {
        Wait(1.5);
        countdown->Value();
    }
    EXPECT_EQ(countdown->RemainingTime(), 60);
    Wait(70);
    EXPECT_EQ(countdown->Value(), 1);
    EXPECT_EQ(countdown->RemainingTime(), 0);
}

TEST_F(RechargeCounter, EarnsNothingForTheTimeItStoodFull) {
    // The second one is full after 10 seconds, though nobody reads it then. The other 4990 seconds
    // must not be paid out once its value is lowered.
    const auto spent = Hearts(10, 300), filledUnread = Hearts(9, 10), raised = Hearts(10, 300);
    Wait(5000);
    spent->SetValue(4);
    filledUnread->SetValue(4);
    raised->SetMax(20);
    Wait(301);
    EXPECT_EQ(spent->Value(), 5);
    EXPECT_EQ(filledUnread->Value(), 5);
    EXPECT_EQ(raised->Value(), 11);
}

TEST_F(RechargeCounter, SpendingStartsAnIntervalOnlyFromFull) {
    const struct {
        // Going from 10 to 9 starts 300 new seconds. Elsewhere the 40 already running are kept,
        // and 0 stays 0.
        int start, value, left;
    } cases[] = {{10, 9, 300}, {5, 4, 40}, {12, 11, 40}, {0, 0, 40}};
    for (const auto& [start, value, left] : cases) {
        const auto hearts = Hearts(start, 40);
        hearts->SpandValue();
        EXPECT_EQ(hearts->Value(), value) << start;
        EXPECT_EQ(hearts->RemainingTime(), left) << start;
    }
}

TEST_F(RechargeCounter, RefusesAMaximumBelowOne) {
    const auto hearts = Hearts(4, 100);
    ExpectError("SetMax:0");
    hearts->SetMax(0);
    EXPECT_EQ(hearts->MaxValue, 10);
}

TEST_F(RechargeCounter, ACopyCountsOnItsOwn) {
    // Two units per interval: 400 seconds complete two intervals, which adds 4 to each.
    const auto hearts = New<ReminingTimeChecker>(4, 20, 2, 300, 100);
    const auto copy = hearts->Copy();
    hearts->SetValue(0);
    Wait(400);
    EXPECT_EQ(copy->Value(), 8);
    EXPECT_EQ(hearts->Value(), 4);
}

} // namespace
