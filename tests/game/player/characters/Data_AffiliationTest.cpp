/*
 * Checks a rune board built from small house tables: the stats its runes and pages give, page
 * completion and rewards, and the price of the next level. The fixture fills the tables before it
 * creates the boards, because the boards are made from those rows. Each test then sets rune levels
 * through the board and reads the results from the board or from a rune it holds.
 */
#include "game/player/characters/Data_Affiliation.h"

#include "game/tables/HouseTables.h"
#include "tests/support/Tables.h"

using enum Type_Attribution;

namespace {

class RuneBoard : public testing::Test {
protected:
    RuneBoard() {
        // Rune 91 belongs to another affiliation and must never count here. Rune 12 has a position
        // that cannot be parsed.
        SetTable<Table_House>({"id,affiliation,page_number,attribution,attribution_value,position,house_type",
                               "11,1,1,1,4,3_2,1", "91,2,1,1,900,1_1,1", "12,1,1,13,10,nowhere,2", "21,1,2,1,5,1_1,1"});
        // The last row gives a bonus to page 3, which has no runes.
        SetTable<Table_House_step_bonus>(
            {"affiliation,page_number,attribution,addition_value", "1,1,4,100", "2,1,4,7000", "1,3,2,50"});
        // The row of nines shares level 1 with the wanted row but has another house_type, so a
        // lookup by level alone would find it first.
        SetTable<Table_House_type_cost>({"house_type,house_lv,base_item_count,material_item_id,material_count,gold",
                                         "2,1,9,9,9,9", "1,0,1,2,3,400", "1,1,5,6,7,800"});
        board = Data_Affiliation::CreateBoards({})[Type_Affiliation::Rosemary];
    }

    Ref<Data_Affiliation> board;
};

TEST_F(RuneBoard, APageAddsItsBonusByItsWeakestRune) {
    EXPECT_FALSE(board->SetRuneLevel(91, 7));
    EXPECT_TRUE(board->SetRuneLevel(11, 5));
    board->SetRuneLevel(21, 1);
    // 4 x 5 from rune 11 plus 5 x 1 from rune 21. The page bonus is still missing because rune 12
    // is at level 0.
    EXPECT_EQ(board->GetStat(Attack), 25);
    EXPECT_EQ(board->GetStat(HP), 0);
    EXPECT_FALSE(board->CheckNextPageEnable(1));

    board->SetRuneLevel(12, 3);
    EXPECT_EQ(board->GetStat(Attack), 25);
    EXPECT_EQ(board->GetStat(Add_Gold), 30);
    // The bonus of 100 times the lower of levels 5 and 3.
    EXPECT_EQ(board->GetStat(HP), 300);
    EXPECT_TRUE(board->CheckNextPageEnable(1));
}

TEST_F(RuneBoard, APageThatItDoesNotHaveGivesNothing) {
    board->SetRuneLevel(11, 1);
    EXPECT_EQ(board->MaxPage(), 2);
    EXPECT_FALSE(board->GetRunes(3));
    EXPECT_FALSE(board->CheckNextPageEnable(3));
    EXPECT_EQ(board->GetUpgradeRatePerPage(3), 0);
    // A page without runes has this high minimum, so the page 3 bonus must be skipped rather than
    // multiplied by it.
    EXPECT_EQ(board->GetMinLevelByPage(3), 10000);
    EXPECT_EQ(board->GetStat(Physics_Defence), 0);
}

TEST_F(RuneBoard, ACompletePageRewardsOnce) {
    board->SetRuneLevel(11, 7);
    EXPECT_EQ(board->GetUpgradeRatePerPage(1), 0.5f);
    EXPECT_FALSE(board->EnableReward(1));

    board->SetRuneLevel(12, 7);
    // One bit per page, counted from page 1 in the lowest bit: 0b10 marks page 2 and leaves page 1
    // open. Page 0 counts as rewarded, page 33 does not.
    board->SetRewardedPages(0b10);
    EXPECT_TRUE(board->EnableReward(1));
    board->SetRewardedPages(0b01);
    EXPECT_FALSE(board->EnableReward(1));
    EXPECT_TRUE(board->CheckRewarded(0));
    EXPECT_FALSE(board->CheckRewarded(33));
}

TEST_F(RuneBoard, ARuneKnowsItsPlaceAndTheCostOfItsNextLevel) {
    const auto rune = board->GetRune(11);
    const auto cost = [&] {
        return std::vector{rune->UpgardeMaterial1Count(), rune->UpgardeMaterial2ID(), rune->UpgardeMaterial2Count(),
                           rune->UpgardeGold()};
    };
    board->SetRuneLevel(11, 1);
    EXPECT_THAT(cost(), testing::ElementsAre(5, 6, 7, 800));
    // The stat at level 2: 4 x 2.
    EXPECT_EQ(rune->NextStat(), 8);
    board->SetRuneLevel(11, 7);
    EXPECT_THAT(cost(), testing::Each(0));

    // The text 3_2 counts from one, the result from zero; unreadable text gives the zero vector.
    EXPECT_EQ(rune->Pos(), (Vector2{2, 1}));
    EXPECT_EQ(board->GetRune(12)->Pos(), Vector2());
}

} // namespace
