#pragma once

/// The formulas that the server works out alike: each step is rounded to a float, in the order written.
class GameFormula {
public:
    /// The diamonds for opening a box slot, more below its level and fewer above.
    static int GetBoxUnlockJewel(int jewel, int openLevel, int userLevel);

    /// The experience that a character's level takes; 0 for an unknown level.
    static int GetZovurariExp(int level);

    /// The diamonds for ending a timer that has so many seconds left.
    static int GetImmediatelyCompleteDiaValue(int second);

    /// Only a negative defence changes the damage: the factor is rounded up by itself, and the balance rests on that.
    static int GetDamage(int attakerValue, int guardDefence);

    // The strength of a condition that is stacked `count` times.
    static int GetCondition_StatInt(float baseValue, float changeStatValue, float count);
    static int GetCondition_StatPercent(float baseValue, float changeStatValue, float count);
    static int GetCondition_StatSpecial(float baseValue, float changeStatValue, float count);

    /// The chance, 0 to 1, that researching a rune succeeds. `DefaultPercent` counts parts of 10,000.
    static float CalculateHouseResarch(int Level, int DefaultPercent);
};
