/*
 * Checks how a stage is built from its tables: monsters placed in waves, gold and boxes dealt out
 * among them, and what happens when rows or cells are lacking. The Stage fixture fills the stage,
 * enemy and placement tables before each test. A stage row leads through stage_enemy_data to its
 * placements, and these lead to the enemies; OfAll then gathers one field over the waves for
 * comparison.
 */
#include "game/player/world/Data_Stage.h"

#include <set>

#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/tables/BattleTables.h"
#include "game/tables/StageTables.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Tables.h"

using testing::ElementsAre;
using MonsterInfo = Data_Team_Monster::MonsterInfo;

namespace {

class Stage : public testing::Test {
protected:
    Stage() {
        SetTable<Table_Stage>(
            {"id,world_id,stage_type,stage_level,skill_level,stage_atkpower,stage_enemy_data,phase_ai_type,gold",
             "1,4,2,10,3,2500,50,a#b,100", "2,4,2,10,3,2500,60,a,100", "3,4,2,10,3,2500,70,,100"});
        SetTable<Table_Enemy>({"id,image_key,hp,skill_id", "1,slime,50,101", "2,boar,80,101", "3,wyrm,90,101"});
        // The rows are out of wave order on purpose. Placement 50 has two monsters in wave 1 and
        // one each in waves 2 and 3. Placement 60 names enemy 404, which has no row, and "front"
        // is no readable position.
        SetTable<Table_Stage_enemy_placement>(
            {"stage_id,wave,enemy_id,level,boss_check,enemy_formation_info,passive_id", "50,1,1,2,0,3.2,104#x#204",
             "60,1,1,0,0,1.1,", "50,1,2,0,1,front,", "50,3,3,0,2,1.1,", "50,2,1,0,0,1.1,", "60,1,1,0,0,1.1,",
             "60,1,404,0,0,1.1,"});
    }

    /// One number of every monster, wave after wave.
    static std::vector<int> OfAll(const Ref<Data_Stage>& stage, int MonsterInfo::* field) {
        std::vector<int> values;
        // Phases count from 1, so the loop includes PhaseCount itself.
        for (int phase = 1; phase <= stage->PhaseCount(); ++phase)
            for (const auto& info : stage->GetPhaseMonsterTeam(phase)->Monsters) values.push_back((*info).*field);
        return values;
    }
};

TEST_F(Stage, PlacesItsMonstersWaveByWave) {
    const auto stage = New<Data_Stage>(1, nullptr, 0);
    // Two monsters are marked in boss_check, the boar with 1 in wave 1 and the wyrm with 2 in wave
    // 3; the stage goes by the wyrm.
    EXPECT_EQ(stage->BossType, Type_Boss::Main);
    EXPECT_EQ(stage->BossResouceKey, "wyrm");
    EXPECT_EQ(stage->MonsterPower(), 2500);
    EXPECT_EQ(stage->BossMonsterData(), stage->GetPhaseMonsterTeam(3)->GetCharacterDataByIndex(0));
    EXPECT_FALSE(stage->GetPhaseMonsterTeam(2)->HasBoss());
    EXPECT_FALSE(stage->IsLastPhase(2));
    EXPECT_TRUE(stage->IsLastPhase(3));
    // The index counts from zero here: 1 is the second part of "a#b", and 2 is past its end.
    EXPECT_EQ(stage->GetPhaseMonsterAIMacroFileName(1), "b");
    EXPECT_TRUE(stage->GetPhaseMonsterAIMacroFileName(2).IsNone());

    // The table names wave 2 last, so the odd coin goes there.
    EXPECT_THAT(OfAll(stage, &MonsterInfo::RewardGold), ElementsAre(16, 17, 34, 33));
    // Positions in the table count from one, so "3.2" becomes 2 and 1. "1.1" and the unreadable
    // "front" both give 0 and 0.
    EXPECT_THAT(OfAll(stage, &MonsterInfo::X), ElementsAre(2, 0, 0, 0));
    EXPECT_THAT(OfAll(stage, &MonsterInfo::Z), ElementsAre(1, 0, 0, 0));

    const auto wave = stage->GetPhaseMonsterTeam(1);
    const auto slime = wave->SlotCharacterList()[0];
    // The stage's level 10 and the placement's 2 add up. The skill level 3 comes from the stage
    // row.
    EXPECT_EQ(slime->Level, 12);
    EXPECT_EQ(slime->SkillList[0]->Level, 3);
    // The enemy's own skill comes first and 104 second. The x among the passives is skipped
    // without leaving a gap, so 204 stands at index 2.
    EXPECT_EQ(slime->GetSkillIndexFromID(204), 2);
    slime->CurrentHp = 0;
    wave->PlayReady();
    EXPECT_EQ(slime->CurrentHp, 50);
}

TEST_F(Stage, EachDigitOfTheTokenIsABoxOnAnotherMonster) {
    // Only the first eight digits count, so the 5 in ninth place gives no box. Five boxes are too
    // many for four monsters, and then none is dealt. A sign that is no digit is skipped, as in
    // "2x".
    const std::pair<const char*, std::vector<int>> cases[] = {
        {"30000020", {3, 2, 0, 0}}, {"12340000", {1, 2, 3, 4}}, {"000000005", {0, 0, 0, 0}},
        {"11111000", {0, 0, 0, 0}}, {"2x", {2, 0, 0, 0}},       {"", {0, 0, 0, 0}},
    };
    for (const auto& [token, grades] : cases)
        for (int battle = 0; battle < 10; ++battle)
            EXPECT_THAT(OfAll(New<Data_Stage>(1, token, 0), &MonsterInfo::RewardBoxGrade),
                        testing::UnorderedElementsAreArray(grades))
                << token;

    std::set<std::vector<int>> deals;
    for (int battle = 0; battle < 40; ++battle)
        deals.insert(OfAll(New<Data_Stage>(1, "70000000", 0), &MonsterInfo::RewardBoxGrade));
    // One box on four monsters allows four different deals; with even odds, forty draws staying
    // within two of them is all but impossible.
    EXPECT_GT(deals.size(), 2u);
}

TEST_F(Stage, GoesOnWithoutWhatTheTablesLack) {
    ExpectError("ENEMY ID:404");
    // The unknown enemy is left out but still counts in the split: 100 over three rows is 33 each,
    // and the rest goes with the third row.
    EXPECT_THAT(OfAll(New<Data_Stage>(2, nullptr, 0), &MonsterInfo::RewardGold), ElementsAre(33, 33));

    // Stage 3 has a blank phase_ai_type and stage 9 has no row. Both end up without phases, even
    // though the token asks for a box.
    for (const auto& [id, error] : {std::pair{3, "phase_ai_type EMPTY!!"}, {9, "Data_Stage NULL :9"}}) {
        ExpectError(error);
        const auto stage = New<Data_Stage>(id, "10000000", 0);
        EXPECT_EQ(stage->PhaseCount(), 0);
        EXPECT_EQ(stage->MonsterPower(), 0);
        EXPECT_FALSE(stage->GetPhaseMonsterTeam(1));
    }
}

TEST_F(Stage, BattlesOutsideTheWorldsBringTheirOwnNumbers) {
    // Power and level come from the arguments in place of a stage row; the boss adds 0 of its own
    // to the 30. No gold is given, so the monsters carry none.
    const auto story = New<Data_Stage>(50, "Map_Forest", "a", 10000000, 30, 2, 0, Type_Stage::StoryStage);
    EXPECT_EQ(story->MonsterPower(), 10000000);
    EXPECT_EQ(story->BossMonsterData()->Level, 30);
    EXPECT_THAT(OfAll(story, &MonsterInfo::RewardGold), ElementsAre(0, 0, 0, 0));

    const auto monster =
        New<Data_Character_Monster>(Table_Manager::Instance()->GetData<Table_Enemy>(1), 1, 1, "", "104");
    // Positions given directly are cut to whole numbers, 2.9 to 2, and count from zero, unlike
    // those in the table.
    const auto wave = New<Data_Team_Monster>(List<Ref<Data_Character_Monster>>{monster}, List<Vector2>{{2.9f, 1.2f}});
    EXPECT_EQ(wave->GetMonsterInfo(0)->X, 2);
    EXPECT_EQ(wave->GetMonsterInfo(0)->Z, 1);
    EXPECT_TRUE(monster->GetSkillDataByID(104));
}

} // namespace
