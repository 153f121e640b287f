/*
 * Turns whole amounts and rates into display text, scaled floats and whole percents. The plain
 * amounts share one number format, to which a few add a suffix. Most rate helpers take
 * ten-thousandths, where 10000 stands for 100%, and differ mainly in whether they round up, round
 * down or keep decimals.
 */
#include "game/core/GameUtil.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"

String GameUtil::ToNumberText(int number) {
    return FormatValue(number, "N0");
}

String GameUtil::NumberToText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToPowerText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToGoldText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToDiamondText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToKeyText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToPieceText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToHeartText(int number) {
    return ToNumberText(number);
}

String GameUtil::ToPvPRatingText(int number) {
    return ToNumberText(number) + "P";
}

String GameUtil::ToRankText(int rank) {
    return ToNumberText(rank) + TextManager::GetText("ui_ranking_suffix");
}

String GameUtil::ToLevelText(int level) {
    return fmt::format("Lv{}", level);
}

String GameUtil::ToSweepTicket(int count) {
    // 9999 still goes through the shared format; from 10000 on the text is fixed and no longer
    // grows.
    return count > 9999 ? "9,999+" : ToNumberText(count);
}

float GameUtil::ToRate(int value) {
    return float(value) * 0.0001f;
}

float GameUtil::ToSeconds(int ms) {
    return float(ms) * 0.0001f;
}

// Rounds up, so a small rate does not show as zero: 1250 is 12.5 and gives 13, and 1 gives 1.
int GameUtil::ToPercent(int tenThousandValue) {
    return CeilToInt(ToPercent_Float(tenThousandValue));
}

float GameUtil::ToPercent_Float(int tenThousandValue) {
    return float(tenThousandValue) * 0.01f;
}

int GameUtil::ToRate_CeilPercent(int value) {
    return CeilToInt(ToRate(value) * 100);
}

// Takes a share of the value and drops the fraction: a rate of 2500 on 50 is 12.5 and gives 12.
int GameUtil::ConvertRate(int value, int rate) {
    return FloorToInt(ToRate(rate) * float(value));
}

// Rounds to ten-thousandths before the floor, so a value just short of a whole percent is not cut
// down: 0.49999 becomes 5000, then 50 instead of 49.
int GameUtil::FloatToInt_F2(float value) {
    return FloorToInt(ToPercent_Float(RoundToInt(value * 10000)));
}

// Takes a fraction, not ten-thousandths: 0.256 gives "25%".
String GameUtil::RateToPercentString(float rate) {
    return fmt::format("{}%", FloorToInt(rate * 100));
}

String GameUtil::ToPercentString_Int(int tenThousandValue) {
    return fmt::format("{}%", ToPercent(tenThousandValue));
}

String GameUtil::ToPercentString_Float1(int tenThousandValue) {
    // The floor cuts to tenths of a percent before formatting, so 9999 shows as 99.9% and is not
    // rounded to 100.0%.
    return Format("{0:F1}%", std::floor(float(tenThousandValue) * 0.1f) * 0.1f);
}

String GameUtil::ToPercentString_Float2(int tenThousandValue) {
    // Two decimals hold a ten-thousandth in full, so 1234 shows as 12.34% without a cut.
    return Format("{0:F2}%", ToPercent_Float(tenThousandValue));
}

float GameUtil::BlockToSpace(float block) {
    return block * GameDefine::Zovurari_SpaceX;
}

float GameUtil::ConvertPixelToSpace(float px) {
    return px * 0.01f;
}
