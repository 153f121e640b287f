/*
 * Turns game values into the texts, text keys and icon names that screens show. Stats are
 * described by one table, which supplies their keys and tells whether a number is a plain amount
 * or a rate. Graded values go through short literal lists, step counts or a division, and an index
 * outside a list gets a default instead of an error. Many keys are put together from a prefix and
 * a number, so a search for the full key will not find its use here.
 */
#include "game/core/GameUtil.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "game/core/TextManager.h"

namespace {

// A null formationKey means that the stat has no formation text; isRate selects percent
// formatting.
struct Stat {
    Type_Attribution kind;
    const char* nameKey;
    const char* formationKey;
    bool isRate;
};

constexpr Stat Stats[] = {
    {Type_Attribution::Attack, "ui_attack", "state_info_attack", false},
    {Type_Attribution::Physics_Defence, "ui_defence", "state_info_defence", false},
    {Type_Attribution::Magic_Defence, "ui_magic_defence", "state_info_magic_defence", false},
    {Type_Attribution::HP, "ui_hp", "state_info_hp", false},
    {Type_Attribution::Critical, "ui_critical", "state_info_critical", true},
    {Type_Attribution::Critical_Value, "ui_critical_value", "state_info_critical_value", true},
    {Type_Attribution::Critical_Defence, "ui_critical_defence", "state_info_critical_defence", true},
    {Type_Attribution::Resist, "ui_dodge", "state_info_critical_dodge", true},
    {Type_Attribution::Focus, "ui_hit", "state_info_critical_hit", true},
    {Type_Attribution::Luck, "ui_blance", "state_info_balance_hit", true},
    {Type_Attribution::Add_Exp, "ui_add_exp", nullptr, true},
    {Type_Attribution::Add_Gold, "ui_add_gold", nullptr, true},
};

constexpr int GradesPerTier = 5;
constexpr int TopTier = 8; // it has no grades

// The pointer leads into the constant table and so stays valid. It is null for a stat without a
// row.
const Stat* FindStat(Type_Attribution kind) {
    const auto found = std::ranges::find(Stats, kind, &Stat::kind);
    return found != std::end(Stats) ? found : nullptr;
}

// With nullptr as the fallback, the result is a String that answers true to IsNone.
String Pick(std::initializer_list<const char*> texts, int index, const char* otherwise) {
    return index >= 0 && index < std::ssize(texts) ? texts.begin()[index] : otherwise;
}

} // namespace

String GameUtil::GetStatName(Type_Attribution att) {
    const Stat* stat = FindStat(att);
    return stat ? TextManager::GetText(stat->nameKey) : "";
}

String GameUtil::GetFormationStatText(Type_Attribution attribution, int value) {
    const Stat* stat = FindStat(attribution);
    if (!stat || !stat->formationKey) return "";
    // Formatted as a percentage for every stat, whatever isRate says.
    return Format(TextManager::GetText(stat->formationKey), ToPercentString_Float1(value));
}

String GameUtil::ToStatValueString(Type_Attribution att, int value, bool point) {
    const Stat* stat = FindStat(att);
    if (!stat) return "";
    if (!stat->isRate) return ToNumberText(value);
    return point ? ToPercentString_Float2(value) : ToPercentString_Int(value);
}

// Puts the enchant part in coloured brackets behind the value: 100 and 20 give the text of 100,
// then "(+" and the text of 20. Two zeros give an empty text, whereas the overload with point does
// format a zero.
String GameUtil::ToStatValueString(Type_Attribution att, int value, int enchant) {
    if (!FindStat(att) || (value == 0 && enchant == 0)) return "";
    // The literal false selects the bool overload; an int in its place would call this function
    // again.
    const auto text = [&](int number) { return ToStatValueString(att, number, false); };
    // With one part zero, the sum is simply the other part. An enchant on its own is therefore
    // shown without colour.
    if (value == 0 || enchant == 0) return text(value + enchant);
    return fmt::format("{} <color=#E86071>({}{})</color>", text(value), enchant > 0 ? "+" : "", text(enchant));
}

String GameUtil::GetEncantColorAppliedName(int index, const String& stringKey) {
    const String name = TextManager::GetText(stringKey);
    // Indexes 0 and 1 have a colour; any other leaves the name plain.
    const String pattern = Pick({"<color=#FF9955>{0}</color>", "<color=#E86071>{0}</color>"}, index, nullptr);
    return pattern.IsNone() ? name : Format(pattern, name);
}

String GameUtil::ToSpeedText(int speed) {
    constexpr int Steps[] = {20000, 24000, 28000, 32000, 40000};
    // Counts the steps reached: 28000 reaches three and is grade 4. Below 20000 it is grade 1,
    // from 40000 on grade 6.
    const auto grade = 1 + std::ranges::count_if(Steps, [&](int step) { return speed >= step; });
    return TextManager::GetText(fmt::format("ui_speed_grade{}", grade));
}

String GameUtil::ToAwakenText(int awaken) {
    // By index: 0-1 N, 2-3 C, 4-6 R, 7-9 U, 10-12 S, 13 L.
    return Pick({"N", "N", "C", "C", "R", "R", "R", "U", "U", "U", "S", "S", "S", "L"}, awaken, "N");
}

int GameUtil::PvPGradeToNumber(int grade) {
    // Grades count from 0 and tiers from 1: grades 0 to 4 are tier 1, grade 35 is tier 8.
    return grade / GradesPerTier + 1;
}

String GameUtil::PvPGradeToText(int grade) {
    const int tier = PvPGradeToNumber(grade);
    const String name = TextManager::GetText(fmt::format("ui_pvp_grade_{}", tier));
    return tier == TopTier ? name : name + "-" + Pick({"I", "V", "IV", "III", "II"}, (grade + 1) % GradesPerTier, "");
}

String GameUtil::GetTrophyIconName(int index) {
    return Pick({"icon_rotation_point_bronze", "icon_rotation_point_silver", "icon_rotation_point_gold",
                 "icon_rotation_point_diamond"},
                index, "");
}

int GameUtil::GetSweepCheckPower(int power) {
    // The part taken off is rounded down, so the rest is rounded up: 1001 loses 300 and leaves
    // 701.
    return power - FloorToInt(float(power) * 0.3f);
}

int GameUtil::GetEquipmentImageGradeFromLevel(int level) {
    return level / 3;
}

String GameUtil::GetZovurari_SpeechTextKey(const String& imageKey) {
    // Ends in an underscore because the number of the line is to follow; the login line is number
    // 0.
    return "ui_lobby_" + imageKey + "_lines_";
}

String GameUtil::GetZovurari_LoginSpeechTextKey(const String& imageKey) {
    return GetZovurari_SpeechTextKey(imageKey) + "0";
}

String GameUtil::GetSkillSoundName(const String& imageKey) {
    return imageKey;
}

String GameUtil::GetStageDifficulty(int stagedegree) {
    // Degrees count from 1 but the keys from 0.
    return TextManager::GetText(fmt::format("ui_stage_difficulty{}", stagedegree - 1));
}

String GameUtil::GetCardAttributionToIconName(Type_SkillAttribution skillAttribution) {
    switch (skillAttribution) {
    case Type_SkillAttribution::Attack: return "ui_card_type_attack";
    case Type_SkillAttribution::Buff: return "ui_card_type_buffs";
    case Type_SkillAttribution::Debuff: return "ui_card_type_debuffs";
    case Type_SkillAttribution::Recovery: return "ui_card_type_recovery";
    // Awaken ends up here as well; it has a picture only among the card icons below.
    default: return nullptr;
    }
}

String GameUtil::GetCardAttributionToCardIconName(Type_SkillAttribution skillAttribution, int rank) {
    switch (skillAttribution) {
    case Type_SkillAttribution::Attack: return fmt::format("icon_skill_ui_attack_{}", rank);
    case Type_SkillAttribution::Buff: return fmt::format("icon_skill_ui_buff_{}", rank);
    case Type_SkillAttribution::Debuff: return fmt::format("icon_skill_ui_debuff_{}", rank);
    case Type_SkillAttribution::Recovery: return fmt::format("icon_skill_ui_recovery_{}", rank);
    // One picture serves every rank.
    case Type_SkillAttribution::Awaken: return "icon_skill_ui_awaken";
    default: return nullptr;
    }
}

String GameUtil::GetSkillTypeName(Type_Skill skillType) {
    switch (skillType) {
    case Type_Skill::Active: return TextManager::GetText("ui_skilltype_normal");
    case Type_Skill::Awaken: return TextManager::GetText("ui_skilltype_awaken");
    case Type_Skill::Leader: return TextManager::GetText("ui_skilltype_leader");
    case Type_Skill::Passive: return TextManager::GetText("ui_passive");
    default: return "";
    }
}
