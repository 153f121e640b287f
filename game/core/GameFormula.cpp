/*
 * Plain arithmetic on the arguments, except that experience comes from a table; nothing is
 * remembered between calls.
 */
#include "game/core/GameFormula.h"

#include "engine/math/Numbers.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

/// Beyond `after` seconds the price, in tens of diamonds, climbs from `base` by `slope` a second.
struct PriceStretch {
    int after;
    float base;
    float slope;
};

// Longest stretch first, because the first match wins: 7200 seconds must meet 3600 before 60.
constexpr PriceStretch CompletionPrices[] = {
    {86400, 260, 0.0014274692f},
    {3600, 20, 0.0028985508f},
    {60, 1, 0.0053672316f},
};

// One stack gives exactly 1, two give 50 / 52, about 0.96.
float StackFactor(float count) {
    return 50 / (count + count + 48);
}

} // namespace

int GameFormula::GetBoxUnlockJewel(int jewel, int openLevel, int userLevel) {
    // Equal values would make the next line divide by zero.
    if (jewel == openLevel) return jewel;
    const float perLevel = 150 / (float(jewel) - float(openLevel));
    // With `jewel` 50 and `openLevel` 20, a level costs 5, so a user at level 14 pays 80.
    return FloorToInt(perLevel * (float(openLevel) - float(userLevel)) + float(jewel));
}

int GameFormula::GetZovurariExp(int level) {
    const auto rows = Table_Manager::Instance()->GetDataList(&Table_Sorvel_lv_exp::level, level);
    return rows.IsEmpty() ? 0 : rows.Last()->account_exp_maximum;
}

int GameFormula::GetImmediatelyCompleteDiaValue(int second) {
    // 7200 seconds: 20 + 3600 * 0.0029 is about 30.4, cut to 30, so 300 diamonds.
    for (const auto& [after, base, slope] : CompletionPrices)
        if (second > after) return 10 * ToInt(base + slope * float(second - after));
    return 10;
}

int GameFormula::GetDamage(int attakerValue, int guardDefence) {
    // The limit of -99 keeps the divisor at least 1. Defence -50 doubles the damage; 50 gives
    // 0.67, rounded up to 1.
    return attakerValue * CeilToInt(100 / (float(std::max(guardDefence, -99)) + 100));
}

int GameFormula::GetCondition_StatInt(float baseValue, float changeStatValue, float count) {
    return CeilToInt((baseValue * changeStatValue - baseValue) * StackFactor(count));
}

int GameFormula::GetCondition_StatPercent(float baseValue, float changeStatValue, float count) {
    return CeilToInt(baseValue * changeStatValue * StackFactor(count) * 10000);
}

int GameFormula::GetCondition_StatSpecial(float, float changeStatValue, float count) {
    return CeilToInt(StackFactor(count) * changeStatValue);
}

float GameFormula::CalculateHouseResarch(int Level, int DefaultPercent) {
    // Each level takes 6 percent of the default: 5000 at level 5 gives 0.35.
    return (float(DefaultPercent) + float(DefaultPercent) * -0.06f * float(Level)) * 0.0001f;
}
