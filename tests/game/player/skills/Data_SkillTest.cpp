/*
 * Checks skill data: the entries for each rank, the cost of the next level, the values put into
 * description texts, copying, and the sound record read from a line of cells. Most tests fill the
 * skill tables first and then build a skill with the Skill helper, whose id selects the row.
 * Messages that a lookup is to log are announced with ExpectError before the call that causes
 * them.
 */
#include "game/player/skills/Data_SkillSound.h"
#include "game/player/skills/Data_Skill_Monster.h"
#include "game/player/skills/Data_Skill_Zovurari.h"

#include "engine/text/Strings.h"
#include "game/core/TextManager.h"
#include "game/tables/SkillTables.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Tables.h"

using testing::ElementsAre;

namespace {

// Makes a skill of character 7 at skill index 0; only id, type and level vary between the tests.
Ref<Data_Skill_Zovurari> Skill(int id, Type_Skill type = Type_Skill::Active, int level = 1) {
    return New<Data_Skill_Zovurari>(7, type, id, 0, level, nullptr);
}

TEST(SkillData, EachRankHasItsEntryOrTheDefault) {
    // A cell holds one entry for each rank, parted by #, and rank 1 is the first. In row 1 rank 2
    // therefore reads 0, 2, 5, 6 and 1, while the blank cells of row 2 give the defaults.
    SetTable<Table_Skill_info>({"id,each_select,skill_type,condition_type,ai_condition_type,end_coerce_use",
                                "1,1#0#1,1#2#4,3#5#x,101#6#2,0#1", "2,,,,,"});
    const auto entries = [](int id, int rank) {
        const auto skill = Skill(id);
        return std::vector<int>{skill->CheckNeedTarget(rank), int(skill->GetSkillAttribution(rank)),
                                int(skill->GetSkillCondition(rank)), int(skill->GetAISkillCondition(rank)),
                                skill->IsUseRemainingCard(rank)};
    };
    const auto defaults = ElementsAre(0, 0, 1, 1, 0);
    EXPECT_THAT(entries(1, 1), ElementsAre(1, 1, 3, 101, 0));
    EXPECT_THAT(entries(1, 2), ElementsAre(0, 2, 5, 6, 1));
    EXPECT_THAT(entries(1, 0), defaults);
    EXPECT_THAT(entries(2, 2), defaults);

    // The message gives the number of entries and then the rank asked for. Only end_coerce_use has
    // two entries, so it alone is overrun at rank 3; the x in the condition cell lies within range
    // and just falls back to 1. Rank 4 overruns all five cells.
    ExpectError("IsUseRemainingCard:2/3");
    EXPECT_THAT(entries(1, 3), ElementsAre(1, 4, 1, 2, 0));
    for (const char* line : {"CheckNeedTarget:3/4", "GetSkillAttribution:3/4", "GetSkillCondition:3/4",
                             "GetAISkillCondition:3/4", "IsUseRemainingCard:2/4"})
        ExpectError(line);
    EXPECT_THAT(entries(1, 4), defaults);
}

TEST(SkillData, OneWithoutARowIsLoggedAndHarmless) {
    ExpectError("Data_Skill NULL :7/99999");
    const auto skill = Skill(99999);
    EXPECT_TRUE(skill->Empty());
    EXPECT_TRUE(skill->Name().IsNone());
    EXPECT_TRUE(skill->MacroPath().IsNone());
    EXPECT_FALSE(skill->GetSkillExplication(1));
    EXPECT_FALSE(skill->CheckNeedTarget(1));
    // Without a row even @0@ stays as it is, although for a known skill it becomes the level.
    EXPECT_EQ(skill->ConvertEffectValue(3, "@0@"), "@0@");
}

TEST(SkillData, TheNextLevelCostsWhatTheTableOfItsKindSays) {
    SetTable<Table_Basic_skill>({"skill_level,needitem_id,needitem_count,gold", "1,10,2,500", "2,11,4,900", "3,0,0,0"});
    SetTable<Table_Awakening_skill>({"skill_level,needitem_id,needitem_count,gold", "1,20,1,7000", "2,0,0,0"});
    // The expected numbers are the highest level, whether it is reached, then item, count and
    // gold. The row of the present level holds the price of leaving it, so an active skill at
    // level 2 costs 4 of item 11 and 900 gold. Level 4 lies beyond the table and is not taken for
    // the highest; a leader skill has no cost table here and gives zeros.
    const struct {
        Type_Skill type;
        int level;
        std::vector<int> expected;
    } cases[] = {
        {Type_Skill::Active, 2, {3, false, 11, 4, 900}}, {Type_Skill::Active, 3, {3, true, 0, 0, 0}},
        {Type_Skill::Active, 4, {3, false, 0, 0, 0}},    {Type_Skill::Awaken, 1, {2, false, 20, 1, 7000}},
        {Type_Skill::Leader, 1, {0, false, 0, 0, 0}},
    };
    for (const auto& [type, level, expected] : cases) {
        const auto skill = Skill(101, type, level);
        EXPECT_EQ((std::vector<int>{skill->MaxLevel(), skill->IsMaxLevel(), skill->NextLevel_RequiredItemID(),
                                    skill->NextLevel_RequiredItemCount(), skill->NextLevel_RequiredGold()}),
                  expected);
    }
}

TEST(SkillData, MarkersTakeTheValuesOfALevel) {
    SetTable<Table_Skill_info>({"id,skill_prefab_name", "1,Fox_Full", "2,Fox_Plain", "3,Fox_Bare"});
    SetTable<Table_Skill_values>({"char_key,bolt_key,value", "Fox_Full,스킬 기본 값_1,1500",
                                  "Fox_Full,스킬 성장 값_1,100", "Fox_Full,스킬 기본 값_2,3333",
                                  "Fox_Full,스킬 성장 값_2,0", "Fox_Full,지속 시간_1,15000",
                                  "Fox_Full,성장 시간_1,5000", "Fox_Plain,스킬 기본 값_1,9000",
                                  "Fox_Plain,스킬 기본 값,450", "Fox_Plain,스킬 기본 값_2,100"});
    const String text = "@0@ @1@ @2_1@ @2_2@ @3@ @4@ @0@";
    // Growth counts once for each level above the first. At level 3 the first value is 1500 + 2 *
    // 100 = 1700, shown as 17, and 3333 is shown as 34 because hundredths are rounded up. The time
    // is 15000 + 2 * 5000 = 25000, which @3@ shows as 2.5 and @4@ as 250. @1@ is left alone.
    EXPECT_EQ(Skill(1)->ConvertEffectValue(3, text), "3 @1@ 17 34 2.5 250 3");
    // Fox_Plain has no growth rows. Its 5 comes from the unnumbered 450, 4.5 rounded up, and not
    // from the numbered 9000.
    EXPECT_EQ(Skill(2)->ConvertEffectValue(3, text), "3 @1@ 5 @2_2@ @3@ @4@ 3");
    EXPECT_EQ(Skill(3)->ConvertEffectValue(3, text), "3 @1@ 0 @2_2@ @3@ @4@ 3");
    EXPECT_EQ(Skill(1)->MacroPath(), "Fox/Fox_Full");
}

TEST(SkillData, OnlyAnActiveSkillHasADescriptionForEachRank) {
    AllowMissingContent();
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    const auto info = Skill(101)->GetSkillExplication(2);
    EXPECT_EQ(info->Text, TextManager::GetText("skill_strike_explain2"));
    ASSERT_EQ(info->ChangeValueList.Count(), 1);
    EXPECT_EQ(info->ChangeValueList[0]->ReplaceKey, "@1@");
    EXPECT_EQ(info->ChangeValueList[0]->ValueID, 1);

    // Rank 9 has no text for the active skill, so nothing is returned; the awakening skill gives
    // its description whatever the rank.
    EXPECT_FALSE(Skill(101)->GetSkillExplication(9));
    EXPECT_TRUE(Skill(101, Type_Skill::Awaken)->GetSkillExplication(9));
}

TEST(SkillData, ACopyKeepsItsKind) {
    // The four numbers differ, so a copy that mixed up two fields would be noticed.
    const auto copy = New<Data_Skill_Monster>(7, Type_Skill::Awaken, 103, 2, 5, nullptr)->Copy();
    EXPECT_TRUE(copy.As<Data_Skill_Monster>());
    EXPECT_THAT((std::vector{copy->CharacterID, copy->ID(), copy->SkillIndex, copy->Level}), ElementsAre(7, 103, 2, 5));
    EXPECT_TRUE(Skill(101)->Copy().As<Data_Skill_Zovurari>());
}

TEST(SkillSound, IsReadFromTheCellsOfALine) {
    // The first cell is a key and is passed over. The numbers after it differ from one another, so
    // a shifted column shows up.
    const auto sound = New<Data_SkillSound>(Strings::Split("k,1,2,4,5,6,3,250,800,1000,atk_01.wav", ","));
    sound->UpdateResourceName();
    EXPECT_THAT((std::vector{sound->Type, sound->AudioType, sound->Random, sound->AudiotypeOverlap, sound->FileOverlap,
                             sound->PlayEvent, sound->PlayDelay, sound->Volume, sound->Pitch}),
                ElementsAre(1, 2, 4, 5, 6, 3, 250, 800, 1000));
    // UpdateResourceName cuts the file extension off.
    EXPECT_EQ(sound->Resource, "atk_01");
    EXPECT_THROW(New<Data_SkillSound>(List<String>{""}), FormatError);
}

} // namespace
