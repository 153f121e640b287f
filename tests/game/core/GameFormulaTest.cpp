/*
 * Fixes the results of the price, damage, condition and experience formulas through inputs with
 * exact outputs. Many inputs sit on both sides of a step, so that a changed rounding or limit
 * shows at once. The experience lookup reads a table, which its test has to set before the call.
 */
#include "game/core/GameFormula.h"

#include "game/tables/CharacterTables.h"
#include "tests/support/Tables.h"

TEST(GameFormula, EndingATimerCostsMoreTheLongerItRuns) {
    // A negative time still costs 10, and one second past an hour or a day adds nothing.
    const std::pair<int, int> prices[] = {{-5, 10},    {60, 10},    {61, 10},      {3539, 190},   {3600, 200},
                                          {3601, 200}, {7200, 300}, {86400, 2600}, {86401, 2600}, {7 * 86400, 10000}};
    for (const auto& [seconds, diamonds] : prices)
        EXPECT_EQ(GameFormula::GetImmediatelyCompleteDiaValue(seconds), diamonds) << seconds;
}

TEST(GameFormula, ABoxSlotCostsMoreBelowItsLevel) {
    EXPECT_EQ(GameFormula::GetBoxUnlockJewel(300, 30, 20), 305);
    EXPECT_EQ(GameFormula::GetBoxUnlockJewel(300, 30, 40), 294);
    EXPECT_EQ(GameFormula::GetBoxUnlockJewel(30, 30, 20), 30);
}

TEST(GameFormula, OnlyANegativeDefenceChangesTheDamage) {
    // The factors fit 100 / (100 + defence), rounded up: -51 gives 100 / 49 = 2.04, so 3. From -99
    // down the factor stays at 100, since the divisor would otherwise reach zero.
    const std::pair<int, int> factors[] = {{5000, 1}, {50, 1},    {0, 1},      {-1, 2},    {-50, 2},
                                           {-51, 3},  {-99, 100}, {-100, 100}, {-500, 100}};
    for (const auto& [defence, factor] : factors) EXPECT_EQ(GameFormula::GetDamage(7, defence), 7 * factor) << defence;
}

TEST(GameFormula, StacksAndResearchLevelsWeaken) {
    EXPECT_EQ(GameFormula::GetCondition_StatInt(1000, 1.5f, 1), 500);
    EXPECT_EQ(GameFormula::GetCondition_StatInt(1000, 1.5f, 2), 481);
    EXPECT_EQ(GameFormula::GetCondition_StatPercent(0.5f, 0.25f, 26), 625);
    EXPECT_EQ(GameFormula::GetCondition_StatSpecial(999, 101, 26), 51);
    EXPECT_FLOAT_EQ(GameFormula::CalculateHouseResarch(5, 5000), 0.35f);
}

TEST(GameFormula, OfTwoRowsForALevelTheLastCounts) {
    SetTable<Table_Sorvel_lv_exp>({"level,account_exp_maximum", "1,10", "2,20", "1,15"});
    EXPECT_EQ(GameFormula::GetZovurariExp(1), 15);
    // A level without a row gives 0 and does not throw.
    EXPECT_EQ(GameFormula::GetZovurariExp(3), 0);
}
