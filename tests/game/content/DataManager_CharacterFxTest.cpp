/*
 * Checks the table that ties effects to a character's animations, in both directions between
 * comma-separated lines and records. Records are grouped by character name and then by animation,
 * and each holds a list of effects, one for each accepted line. All tests reach the same instance
 * through Effects, loading text straight into it or from a temporary resource folder.
 */
#include "game/content/DataManager_CharacterFx.h"

#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

namespace {

using Placement = Data_Character_Fx::Type_Placement;

const std::string Spark = "Idle,0,1,fx_spark,0,0,,0,0,0,0,0,0,1,1,1,0\n";

Ref<DataManager_CharacterFx> Effects() {
    return DataManager_CharacterFx::Instance();
}

TEST(CharacterFx, ReadsLinesIntoAnimationsAndWritesThemBack) {
    Effects()->Load("sd_fox", "Skill_1,1,7,fx_slash,12,1,hand,0.5,-2,3,4,5,6,7,8,0.123456789,2\r\n\r\n"
                              "Idle,5,1,fx_glow,0,0,,0,0,0,0,0,0,1,1,1\r\n"
                              "Skill_1,2,8,fx_dust,3,5,,0,0,0,0,0,0,1,1,1,1,ignored");
    const auto skill = Effects()->GetDataByCharacterSDName("sd_fox")["Skill_1"];
    EXPECT_EQ(skill->CharacterSDName, "sd_fox");
    EXPECT_EQ(skill->FxInfoList[0]->ActiveFrame, 12);
    EXPECT_EQ(skill->FxInfoList[0]->Position, Vector3(0.5f, -2, 3));
    EXPECT_EQ(Effects()->GetFxCount("sd_fox"), 3);
    // The second cell belongs to the whole animation: the 1 and the 2 of Skill_1 both come out as
    // the later 2, and the 5 of Idle falls back to 0. A missing last cell is written as 0, a
    // surplus one is dropped, and floats keep seven significant digits.
    EXPECT_EQ(Effects()->GetSaveText("sd_fox"), "Skill_1,2,7,fx_slash,12,1,hand,0.5,-2,3,4,5,6,7,8,0.1234568,2\n"
                                                "Skill_1,2,8,fx_dust,3,5,,0,0,0,0,0,0,1,1,1,1\n"
                                                "Idle,0,1,fx_glow,0,0,,0,0,0,0,0,0,1,1,1,0\n");
}

TEST(CharacterFx, ABadLineIsLeftOutWithoutATrace) {
    // The expected errors are announced before the load that logs them. Cells count from 1, which
    // makes "soon" the fifth.
    ExpectError("fx_short");
    ExpectError("cell 5 is no number");
    Effects()->Load("sd_fox", "Run,0,1,fx_short\nWalk,0,1,fx,soon,0,,0,0,0,0,0,0,1,1,1\n" + Spark);
    EXPECT_THAT(Effects()->GetDataByCharacterSDName("sd_fox").Keys(), testing::ElementsAre("Idle"));
}

TEST(CharacterFx, LoadsTheFolderOnceAndAgainOnRequest) {
    const TempResources resources;
    resources.Write("Data/Fx/sd_fox.csv", Spark);
    resources.Write("Data/Fx/sd_owl.csv", Spark);
    Effects()->Init();
    Effects()->Init();
    EXPECT_EQ(Effects()->GetFxCount("sd_fox"), 1);

    // Reloading one character replaces its effects, so the count is 2 and not 3, and an empty text
    // removes the character altogether.
    Effects()->Reload("sd_fox", Spark + Spark);
    Effects()->Reload("sd_owl", "");
    EXPECT_EQ(Effects()->GetFxCount("sd_fox"), 2);
    EXPECT_FALSE(Effects()->GetDataByCharacterSDName("sd_owl"));

    Effects()->Reload();
    EXPECT_EQ(Effects()->GetFxCount("sd_fox"), 1);
    EXPECT_THAT(Effects()->GetCharacterNameList(), testing::ElementsAre("sd_fox", "sd_owl"));
}

TEST(CharacterFx, RecordsAreMadeAndRemoved) {
    Effects()->RemoveData("sd_fox", "Idle");
    EXPECT_TRUE(Effects()->CreateData("sd_fox", "Run", Placement::Always)->AnimationName.IsNone());
    EXPECT_EQ(Effects()->CreateData("sd_fox", "Walk", Placement::Always)->PlacementType, Placement::Always);
    EXPECT_TRUE(Effects()->HasData("sd_fox", "Run"));
    Effects()->RemoveData("sd_fox", "Run");
    EXPECT_FALSE(Effects()->HasData("sd_fox", "Run"));

    Effects()->Load("sd_fox", Spark + Spark);
    const auto effects = Effects()->GetData("sd_fox", "Idle", Placement::Track0)->FxInfoList;
    const auto first = effects[0], second = effects[1];
    // Both effects have the same content, so the removal must go by identity. The list held here
    // is the record's own and shrinks with it.
    Effects()->RemoveFxInfoData("sd_fox", "Idle", Placement::Track0, second);
    EXPECT_THAT(effects, testing::ElementsAre(first));

    // Merely asking with an empty character name must not leave a record behind.
    Effects()->GetData("", "Idle", Placement::Track0);
    EXPECT_FALSE(Effects()->HasData("", "Idle"));
}

} // namespace
