/*
 * Checks how characters turn table rows, levels, items, enchants and runes into stats, power and
 * names, and how a fight changes their health. Plain Data_Character objects cover conditions and
 * arena health; a fixture with one table row covers owned characters, and monsters are built from
 * their own table. Lookups go through shared tables, so each test fills those it depends on before
 * making a character. Owned characters keep UI stats current through their setters, while in-game
 * stats are filled by UpdateStat.
 */
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/skills/Data_Skill.h"

#include "game/core/TextManager.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/HouseTables.h"
#include "game/tables/SkillTables.h"
#include "tests/support/Tables.h"

using enum Type_Attribution;

namespace {

// Reads attributions 1 to 10 in order, so expected lists run attack, defence, magic defence, HP,
// the three critical values, dodge, hit and balance.
std::vector<int> UIStats(const Ref<Data_Character>& character) {
    std::vector<int> stats;
    for (int stat = 1; stat <= 10; ++stat) stats.push_back(character->GetUIStat(Type_Attribution(stat)));
    return stats;
}

TEST(Character, ConditionsReplaceEachOtherAndOnlyEverLowerTheHealth) {
    const auto fighter = New<Data_Character>();
    fighter->SetInGameStat(HP, 1000);
    // Fills CurrentHp from the stat set just before; the later checks measure against this 1000.
    fighter->Reset();

    fighter->SetAddConditionValue(HP, 200);
    EXPECT_EQ(fighter->MaxHp(), 1200);
    EXPECT_EQ(fighter->CurrentHp, 1000);
    // Replaces the +200 instead of adding to it: the maximum is 1000 - 300 = 700, not 900, and
    // current health is cut down to it.
    fighter->SetAddConditionValue(HP, -300);
    EXPECT_EQ(fighter->CurrentHp, 700);
    // Raising the maximum again does not heal, so health stays at 700.
    fighter->ResetConditionValue();
    EXPECT_EQ(fighter->MaxHp(), 1000);
    EXPECT_EQ(fighter->CurrentHp, 700);
    fighter->SetCurrentStat(HP, 500);
    EXPECT_EQ(fighter->CurrentHp, 500);
}

TEST(Character, TheArenaGivesExtraHealthWhateverTheLastBattleLeft) {
    // Both arena resets must act alike. The figures fit 1.7 times the health, rounded up: 1701.7
    // becomes 1702 and 5.1 becomes 6, where rounding to nearest would give 5.
    for (const auto reset : {&Data_Character::ResetPvP, &Data_Character::ResetPvP3vs3})
        for (const auto& [hp, inArena] : {std::pair{1001, 1702}, {3, 6}}) {
            const auto fighter = New<Data_Character>();
            fighter->SetInGameStat(HP, hp);
            // Stands for a condition left from an earlier battle; the reset has to drop it before
            // the arena health is worked out.
            fighter->SetAddConditionValue(HP, 5000);
            ((*fighter).*reset)();
            EXPECT_EQ(fighter->CurrentHp, inArena);
            EXPECT_EQ(fighter->MaxHp(), inArena);
            // The arena extra is kept apart from the stat itself, which is why a plain Reset can
            // take it away again.
            EXPECT_EQ(fighter->GetCurrentStat(HP), hp);

            fighter->Reset();
            EXPECT_EQ(fighter->MaxHp(), hp);
            EXPECT_EQ(fighter->CurrentHp, hp);
        }
}

TEST(Character, PowerIsWeighedInSinglePrecision) {
    // Weights are percentages. 109 percent of 3700 lands just above 4033 in float, and rounding up
    // then makes it 4034. Switching to double or to integers would change the power shown.
    SetTable<Table_Attack_power>({"attribution_type,attribution_value", "1,109", "101,500"});
    const auto fighter = New<Data_Character>();
    fighter->SetUIStat(Attack, 3700);
    fighter->UpdatePower();
    EXPECT_EQ(fighter->Power, 4034); // 4033 in exact numbers
}

class OwnedCharacter : public testing::Test {
protected:
    OwnedCharacter() {
        SetTable<Table_Character>(
            {"id,grade,affiliation,image_key,else_sd_key,attack,defence,magic_defence,hp,critical,"
             "critical_value,critical_defence,dodge,hit,balance,attack_up,defence_up,magic_defence_up,hp_up,"
             "skill_id,skill2_id,special_skill_id,passive_id,leader_skill_id,item1_eqip,item2_eqip",
             "1,3,1,fox,lamp,101,200,300,400,500,600,700,800,900,1000,10,20,30,40,101,102,103,104,105,1,2"});
        // The grade 4 row comes first with large rates, so a lookup that ignores the grade would
        // be noticed.
        SetTable<Table_Breaking_limits>({"char_grade,rebirth_grade,attack_up,defence_up,magic_defence_up,hp_up,"
                                         "critical_up,attribution,attribution_value",
                                         "4,1,9000,9000,9000,9000,9000,10,900", "3,1,1500,1010,2010,3010,4010,10,5",
                                         "3,2,0,0,0,0,0,10,7", "3,3,0,0,0,0,0,10,-20"});
        // Item 1 lists HP twice, as 50 and 70, to show that entries of one kind are summed. Item 2
        // has a value of 99 under attribution 0, which must not count.
        SetTable<Table_Equipment>({"id,equip_name,attribution1,attribution1_value,attribution2,attribution2_value,"
                                   "attribution3,attribution3_value",
                                   "1,character_rowan_name,4,50,1,100,4,70", "2,,13,30,0,99,0,0"});
        // Level 1 appears twice, and the later row, 333, is the one that counts. Increases are in
        // ten-thousandths, so 333 means 3.33 percent.
        SetTable<Table_Enhancement>({"enhancement_level,increase_percent", "1,9000", "1,333", "2,1000"});
        SetTable<Table_Enchant>({"id,enchant_name,attribution1,attribution1_value,attribution4,attribution4_value",
                                 "5,enchant_1_name,1,7,9,11"});
        SetTable<Table_Advancement>(
            {"advancement_id,max_level,equip_enhancement,open_ability", "0,20,1,0", "1,30,2,1", "2,40,3,4"});
        SetTable<Table_Attack_power>({"attribution_type,attribution_value", "1,200", "100,100"});
        SetTable<Table_House>({"id,affiliation,page_number,attribution,attribution_value", "11,1,1,1,4"});
        SetTable<Table_House_step_bonus>({"affiliation", "2"});
    }

    // The 20 is the level at which experience counts as full, 50 the experience gained, and 3, 4
    // and 5 the skill levels that enter the power. Items add nothing until they are given a level
    // or an enchant.
    static Ref<Data_Character_Zovurari> Make(int level, int rebirth = 0, int awaken = 0) {
        const auto row = Table_Manager::Instance()->GetData<Table_Character>(1);
        return New<Data_Character_Zovurari>(row, level, 20, 3, 50, rebirth, awaken, 3, 4, 5, 8, 9, true);
    }
};

TEST_F(OwnedCharacter, StatsGrowWithLevelAndRebirth) {
    // Growth counts from level 1, so level 0 loses one step: 101 - 10 = 91. Rebirth 1 raises the
    // growth part, rounded up: defence gains 200 x 1.101 = 220.2, taken as 221, and ends at 421.
    // Critical has no growth, so its whole value is raised: 500 x 1.401 = 700.5 becomes 701.
    const struct {
        int level, rebirth;
        std::vector<int> stats;
    } cases[] = {
        {0, 0, {91, 180, 270, 360, 500, 600, 700, 800, 900, 1000}},
        {11, 0, {201, 400, 600, 800, 500, 600, 700, 800, 900, 1000}},
        {11, 1, {217, 421, 661, 921, 701, 600, 700, 800, 900, 1005}},
        {1, 2, {101, 200, 300, 400, 500, 600, 700, 800, 900, 1012}}, // the rates are of one step, the extras of all
        {1, 3, {101, 200, 300, 400, 500, 600, 700, 800, 900, 1000}}, // extras never take away
    };
    for (const auto& [level, rebirth, stats] : cases) {
        EXPECT_EQ(UIStats(Make(level, rebirth)), stats);

        // Starts from another level and a rebirth without a row, so each setter must recompute
        // everything instead of adjusting the old figures.
        const auto changed = Make(5, 5);
        changed->SetLevel(level);
        changed->SetRebirth(rebirth);
        EXPECT_EQ(UIStats(changed), stats);
        // Attack weighs 200 percent and the skill levels 100 percent, as set in the fixture.
        EXPECT_EQ(changed->Power, 2 * stats[0] + 3 + 4 + 5);
    }
}

TEST_F(OwnedCharacter, EachValueOfAnItemIsRaisedOnItsOwnAndEnchantsAreNot) {
    const auto character = Make(1);
    const auto item = character->GetEquipment(0);
    // Each entry is rounded up before summing. At level 1 the HP is 51.665 and 72.331, so 52 + 73
    // = 125; rounding the sum would give 124. Level -1 is refused and the item stays at level 2.
    for (const auto& [level, attack, hp] : {std::tuple{0, 100, 120}, {1, 104, 125}, {2, 110, 132}, {-1, 110, 132}}) {
        character->SetEquipmentLevel(0, level);
        EXPECT_EQ(character->GetUIStat(Attack), 101 + attack) << level;
        EXPECT_EQ(character->GetUIStat(HP), 400 + hp) << level;
    }

    // One bad enchant id rejects the whole call, the valid 5 included, and item position 2 does
    // not exist. Neither call may leave a trace.
    character->SetEquipmentEnchant(0, 5, -1);
    character->SetEquipmentEnchant(2, 5, 5);
    EXPECT_EQ(item->GetValue_OnlyEnchant(Attack), 0);
    character->SetEquipmentEnchant(0, 5, 5);
    EXPECT_EQ(item->GetValue_OnlyEquipment(Attack), 110);
    // Twice 7, although the item is at level 2: the 10 percent raise applies to the item's own
    // values only.
    EXPECT_EQ(item->GetValue_OnlyEnchant(Attack), 14);
    EXPECT_EQ(character->GetUIStat(Focus), 922);
    EXPECT_EQ(character->Power, 2 * (101 + 124) + 12);

    character->SetEquipmentLevel(1, 0);
    EXPECT_EQ(character->GetEquipmentValue(Add_Gold), 30);
    EXPECT_EQ(character->GetEquipmentValue(None), 0);
}

TEST_F(OwnedCharacter, AnItemIsNamedAfterItsEnchants) {
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    const auto character = Make(1);
    const auto item = character->GetEquipment(0);
    EXPECT_EQ(item->Name(), "Rowan");
    // The first id is the prefix and the second the suffix; 0 means none. Each has its own colour,
    // and the prefix is written first.
    item->SetEnchant(0, 5);
    EXPECT_EQ(item->Name(), "<color=#E86071>Blazing</color> Rowan");
    item->SetEnchant(5, 5);
    EXPECT_EQ(item->Name(), "<color=#FF9955>Blazing</color> <color=#E86071>Blazing</color> Rowan");
}

TEST_F(OwnedCharacter, AwakeningOpensAbilitiesAndEquipmentLevels) {
    const struct {
        // The item is at level 2 in every case, against limits of 1, 2 and 3 from the rows.
        // Awakening 9 has no row: abilities stay open, but neither the character nor the item
        // counts as being at its maximum.
        int awaken;
        bool leader, passive, last, itemAtMax;
    } cases[] = {{0, false, false, false, true},
                 {1, true, false, false, true},
                 {2, true, true, true, false},
                 {9, true, true, false, false}};
    for (const auto& [awaken, leader, passive, last, itemAtMax] : cases) {
        SCOPED_TRACE(awaken);
        const auto character = Make(1, 0, awaken);
        character->SetEquipmentLevel(0, 2);
        EXPECT_EQ(character->IsEnableAbility(Type_OpenAbility_Awake::LeaderSkill), leader);
        EXPECT_EQ(character->IsEnableAbility(Type_OpenAbility_Awake::PassiveSkill), passive);
        EXPECT_EQ(character->IsMaxAwaken(), last);
        EXPECT_EQ(character->GetEquipment(0)->IsMaxLevel(), itemAtMax);
    }
}

TEST_F(OwnedCharacter, LevelAndAwakeningAreMadeToFit) {
    // An awakening spans from the maximum level of the step before it to its own. Awakening 1
    // covers 20 to 30, so 5 is raised to 20 and 35 lowered to 30, while 35 fits awakening 2 as it
    // is.
    for (const auto& [level, awaken, fitted] : {std::tuple{5, 1, 20}, {35, 1, 30}, {35, 2, 35}, {35, 9, 20}}) {
        const auto character = Make(level, 0, awaken);
        character->UpdateLevelAwakeRebirthFromAwake();
        EXPECT_EQ(character->Level, fitted) << level << " " << awaken;
    }
    const auto character = Make(35, 0, 2);
    character->UpdateLevelAwakeRebirthFromLevel();
    EXPECT_EQ(character->Awaken, 1);
}

TEST_F(OwnedCharacter, ACopyIsAsStrongAndGoesItsOwnWay) {
    const auto rune = New<Network::RuneInfo>();
    rune->rune_id = 11;
    rune->level = 3;
    const auto character = Make(11, 1, 2);
    character->SetEquipmentLevel(0, 2);
    character->SetEquipmentEnchant(1, 0, 5);
    character->SetEquipmentUpgradeBonusPercent(1, 40);
    character->SetAffiliationData(Data_Affiliation::CreateBoards({rune})[Type_Affiliation::Rosemary]);
    // The in-game stats are brought up to date here, after the board is attached. The sum is 217
    // from level and rebirth, 110 from the item, 7 from the enchant and 4 x 3 from the rune.
    character->UpdateStat();
    ASSERT_EQ(character->GetInGameStat(Attack), 217 + 110 + 7 + 12);

    const auto copy = character->Copy().As<Data_Character_Zovurari>();
    EXPECT_EQ(UIStats(copy), UIStats(character));
    EXPECT_EQ(copy->Power, character->Power);
    EXPECT_EQ(copy->GetEquipment(1)->UpgradeBonusRate, 40);
    // In-game stats are not copied, so a copy needs its own UpdateStat before it can be used in a
    // fight.
    EXPECT_EQ(copy->GetInGameStat(Attack), 0);

    // Skills are duplicated rather than shared; levelling one must not reach the other.
    character->AwakenSkill->SetLevel(6);
    EXPECT_EQ(copy->AwakenSkill->Level, 5);
}

TEST_F(OwnedCharacter, HasItsSkillsInSlotOrderAndItsFigures) {
    const auto character = Make(1);
    EXPECT_EQ(character->GetSkillIndexFromID(105), Data_Character_Zovurari::SkillIndex_Leader);
    EXPECT_EQ(character->GetSkillDataByID(104), character->PassiveSkill);
    EXPECT_THAT(character->GetSkillDataByType(Type_Skill::Active),
                testing::ElementsAre(character->Active1Skill, character->Active2Skill));
    // The five skills take indexes 0 to 4, so 5 is the first one outside.
    EXPECT_FALSE(character->GetSkillDataByIndex(5));
    EXPECT_FALSE(character->GetSkillDataByID(999));
    EXPECT_EQ(character->SDSubResourceName1(), "sd_ally_fox_normal_lamp");
    EXPECT_TRUE(character->SDSubResourceName2().IsNone());
}

TEST_F(OwnedCharacter, MissingRowsGiveNeutralValues) {
    SetTable<Table_Sorvel_lv_exp>({"level,account_exp_maximum", "1,200"});
    // 50 of 200 experience. Level 2 has no row and gives 0, while level 20 is full without needing
    // one.
    EXPECT_EQ(Make(1)->ExpRate(), 0.25f);
    EXPECT_EQ(Make(2)->ExpRate(), 0);
    EXPECT_EQ(Make(20)->ExpRate(), 1);

    SetTable<Table_Advancement>({"advancement_id"});
    SetTable<Table_Equipment>({"id"});
    const auto character = Make(1);
    character->SetEquipmentLevel(0, 2);
    character->UpdateLevelAwakeRebirthFromAwake();
    // An item whose row is gone adds nothing, leaving the base attack.
    EXPECT_EQ(character->GetUIStat(Attack), 101);
    EXPECT_FALSE(character->IsMaxAwaken());

    // A character without a row must still survive updating, copying and naming.
    const auto nobody = New<Data_Character_Zovurari>(nullptr);
    nobody->UpdateStat();
    EXPECT_EQ(nobody->Copy()->ID(), 0);
    EXPECT_EQ(nobody->Name(), "");
}

TEST(Monster, IsReadyToFightOnceMade) {
    SetTable<Table_Enemy>(
        {"id,monster_type,image_key,size,sd_touch_area_size,attack,defence,magic_defence,hp,critical,critical_value,"
         "critical_defence,dodge,hit,balance,attack_up,defence_up,magic_defence_up,hp_up,skill_id,skill2_id,special_"
         "skill_id",
         "1,0,slime,15000,1.2#0.8,10,20,30,40,5,6,7,8,9,11,1,2,3,4,0,102,103",
         "2,1,rowan,0,wide,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0"});
    SetTable<Table_Attack_power>({"attribution_type,attribution_value", "4,100", "100,100"});
    const auto make = [](int id) {
        return New<Data_Character_Monster>(Table_Manager::Instance()->GetData<Table_Enemy>(id), 10, 3, "", "");
    };

    const auto slime = make(1);
    // Same growth rule as for owned characters: at level 10 the attack is 10 + 9 x 1 = 19 and the
    // HP 40 + 9 x 4 = 76. Construction already fills current health and power.
    EXPECT_THAT(UIStats(slime), testing::ElementsAre(19, 38, 57, 76, 5, 6, 7, 8, 9, 11));
    EXPECT_EQ(slime->CurrentHp, 76);
    // Only HP is weighted here, at 100 percent. The level 3 skills add nothing, although the table
    // has a row for 100.
    EXPECT_EQ(slime->Power, 76);
    // Attack, hit and balance; the defence figure below takes both defences, dodge and critical
    // defence.
    EXPECT_EQ(slime->AttackAbility_Current(), 19 + 9 + 11);
    EXPECT_EQ(slime->DefenceAbility_UI(), 38 + 57 + 8 + 7);
    EXPECT_EQ(slime->SDResourceName(), "sd_enemy_slime");
    EXPECT_FLOAT_EQ(slime->Scale(), 1.5f);
    EXPECT_EQ(slime->GetCollisionSizeRate(), (Vector2{1.2f, 0.8f}));

    slime->AddPassiveSkill(104);
    slime->AddPassiveSkill(204);
    std::vector<std::tuple<int, int, int>> skills;
    for (const auto& skill : slime->SkillList) skills.emplace_back(skill->ID(), skill->SkillIndex, skill->Level);
    // The skill_id of 0 is left out but keeps its index, so the list starts at 1. Added passives
    // continue the count and start at level 1, not at the monster's 3.
    EXPECT_EQ(skills, (decltype(skills){{102, 1, 3}, {103, 2, 3}, {104, 3, 1}, {204, 4, 1}}));

    EXPECT_EQ(make(2)->SDResourceName(), "sd_ally_rowan_normal");
    // The size text wide cannot be read as two numbers, so the rate falls back to 1 by 1.
    EXPECT_EQ(make(2)->GetCollisionSizeRate(), (Vector2{1, 1}));
    EXPECT_EQ(make(3)->ID(), 0);
}

} // namespace
