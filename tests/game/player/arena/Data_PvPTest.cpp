/*
 * Checks how arena standings, team lists and opponents are built from network records. The
 * standing and team tests start from a demo player, push records or edits through setters and read
 * the objects back, so what a call leaves alone matters as much as what it changes. The opponent
 * tests build a Data_PvPEnemy straight from JSON and compare it with a character the player owns,
 * or with the order of heroes in the record.
 */
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"

#include "engine/types/Json.h"
#include "game/net/records/ArenaRecords.h"
#include "game/net/records/HeroInfo.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Players.h"

using namespace Network;
using testing::ElementsAre;

namespace {

std::vector<int> Indexes(const List<Ref<Data_Team_Zovurari>>& teams) {
    std::vector<int> indexes;
    for (const auto& team : teams) indexes.push_back(team->Index);
    return indexes;
}

TEST(Arena, EachAnswerReplacesTheWholeStanding) {
    const auto player = DemoPlayer();
    // A null record is ignored: the demo's single enemy must survive both null calls. Without this
    // starting state, the empty enemy list expected further down would prove nothing.
    EXPECT_EQ(player->PvPData->DefenseTeam->Leader(), player->GetZovurari(3));
    player->SetPvPInfo(nullptr);
    player->SetPvP3vs3Info(nullptr);
    EXPECT_EQ(player->PvPData->Enemies.Count(), 1);

    constexpr char Answer[] =
        R"({"rating":1,"grade":2,"rank":3,"best_rank":4,"best_grade":5,"weekly_rank":6,"weekly_grade":7,
        "weekly_rating":8,"daily_enemy_refresh":9,"daily_ticket_purchase":10,"daily_play_count":11,"daily_play_reward":12,
        "weekly_win":13,"weekly_rating_reward":14,"weekly_grade_reward_avail":true,"token":"t","attack_team":null})";
    player->SetPvPInfo(Json::Read<PVPUserInfo>(Answer));
    player->SetPvP3vs3Info(Json::Read<GroupArenaUserInfo>(Answer));
    // Both standings are compared as text, so field order counts too. Rating and grade appear
    // twice, the second time as PvPRating and PvPGarde, and both copies must follow the record.
    // Only the shared beginning is compared; whatever follows the token is left open.
    for (const auto& arena : List<Ref<Data_PvPStanding>>{player->PvPData, player->PvP3vs3Data})
        EXPECT_THAT(
            Json::Write(arena).Str(),
            testing::StartsWith(
                R"({"Rating":1,"Grade":2,"Rank":3,"BestRank":4,"BestGrade":5,"WeeklyRank":6,"WeeklyGrade":7,"WeeklyRating":8,)"
                R"("IsEnablePvPWeeklyGradeReward":true,"Enemies":[],"DailyEnemyRefreshCount":9,"PvPDailyTicketPurchaseCount":10,)"
                R"("PvPDailyPlayCount":11,"PvPDailyPlayReward":12,"PvPWeeklyWinCount":13,"PvPWeeklyPlayReward":14,)"
                R"("PvPGarde":2,"PvPRating":1,"Token":"t")"));
    // A null attack_team gives an empty team object rather than a null one, so it can still be
    // asked for its count.
    EXPECT_EQ(player->PvPData->AttackTeam->EnableZovurariCount(), 0);
    EXPECT_TRUE(player->PvP3vs3Data->AttackTeams.IsEmpty());
    EXPECT_TRUE(player->PvP3vs3Data->DefenseTeams.IsEmpty());
}

TEST(GroupArena, TeamsAreMovedOnlyWithinTheirList) {
    // A move takes the team out and inserts it at the target: 0 to 2 turns 0,1,2 into 1,2,0, where
    // a swap would give 2,1,0. A position outside 0 to 2 on either side leaves the order alone.
    const struct {
        int from, to;
        std::vector<int> order;
    } cases[] = {{0, 2, {1, 2, 0}}, {2, 0, {2, 0, 1}}, {0, 3, {0, 1, 2}}, {3, 0, {0, 1, 2}}, {-1, 1, {0, 1, 2}}};
    for (const auto& [from, to, order] : cases) {
        // A new player for each case, since a move changes the lists in place.
        const auto arena = DemoPlayer()->PvP3vs3Data;
        arena->ChangeAttackTeamPosition(from, to);
        EXPECT_EQ(Indexes(arena->AttackTeams), order);
        EXPECT_THAT(Indexes(arena->DefenseTeams), ElementsAre(0, 1, 2));
        arena->ChangeDefenceTeamPosition(from, to);
        EXPECT_EQ(Indexes(arena->DefenseTeams), order);
    }
}

TEST(GroupArena, IsReadyWhileThreeTeamsHaveSomebody) {
    const auto player = DemoPlayer();
    const auto arena = player->PvP3vs3Data;
    EXPECT_TRUE(arena->IsBattleReady());
    EXPECT_EQ(arena->AttackTeamPower(), player->Power());
    // Spoils only the third team; one team without a usable character is enough to make the whole
    // line-up unready.
    arena->AttackTeams[2]->SetSlot(0, 777);
    EXPECT_FALSE(arena->IsBattleReady());

    const auto edited = Json::Read<UITeamWindow_TeamInfo>(
        R"({"SlotList":[{},{"CharacterInfo":{"Leader":true}},{"CharacterInfo":{}},{}]})");
    // The characters are attached by hand after reading, as the JSON only fixes the slots and the
    // leader flag.
    edited->SlotList[1]->CharacterInfo->ZovurariData = player->GetZovurari(5);
    edited->SlotList[2]->CharacterInfo->ZovurariData = player->GetZovurari(4);
    // The first number is the position in the list, the second the Index the team takes on.
    // Position 2 is replaced and becomes 7; position 3 does not exist, so the defence list stays
    // 0,1,2.
    arena->SetAttackBattleTeam(2, 7, edited);
    arena->SetDefenseBattleTeam(3, 7, edited);
    EXPECT_TRUE(arena->IsBattleReady());
    EXPECT_THAT(arena->AttackTeams[2]->ZovurariIDs, ElementsAre(0, 5, 4, 0));
    EXPECT_EQ(arena->AttackTeams[2]->Leader(), player->GetZovurari(5));
    EXPECT_THAT(Indexes(arena->AttackTeams), ElementsAre(0, 1, 7));
    EXPECT_THAT(Indexes(arena->DefenseTeams), ElementsAre(0, 1, 2));
}

TEST(Opponent, ItsCharactersAreAsStrongAsThePlayersWouldBe) {
    constexpr char Hero[] = R"({"hero_id":1,"level":15,"rebirth":2,"awake":1,"skill_levels":[2,3,4],
        "equips":[{"level":3,"prefix":1},{"level":2,"suffix":2}]})";
    const auto player = DemoPlayer(R"({"runes":[{"rune_id":111,"level":6}]})");
    player->SetZovurariInfo(Json::Read<HeroInfo>(Hero), false);
    const auto powerWith = [&](int runeLevel) {
        // Rune 9999 comes first to show that a rune without a match does not stop the ones after
        // it from counting. Doubled braces are literal ones for fmt.
        const auto info = Json::Read<PVPEnemyInfo>(fmt::format(
            R"({{"runes":[{{"rune_id":9999,"level":1}},{{"rune_id":111,"level":{}}}],"battle_teams":[{{"battle_heroes":[{}]}}]}})",
            runeLevel, Hero));
        return New<Data_PvPEnemy>(info)->GetEnemyData(1, 0)->Power;
    };
    EXPECT_EQ(powerWith(6), player->GetZovurari(1)->Power);
    EXPECT_LT(powerWith(0), player->GetZovurari(1)->Power);
}

TEST(Opponent, KeepsThePlacesOfCharactersThatCannotBeMade) {
    // Has to be announced before the enemy is built, since id 777 is expected to log this error.
    ExpectError("Data_PvPEnemy:777");
    const auto enemy =
        New<Data_PvPEnemy>(Json::Read<PVPEnemyInfo>(R"({"profile_hero_id":777, "battle_result":2, "battle_teams":[
        {"leader_hero_id":2, "attack_power":1200, "battle_heroes":[{"hero_id":0}, {"hero_id":777}, {},
            {"hero_id":2, "level":3, "skill_levels":[2], "equips":[{},{},{"level":5}]}]},
        {"attack_power":800}]})"));
    // Heroes that cannot be made leave null in their place instead of moving the others up, so
    // hero 2 stays fourth.
    EXPECT_THAT(enemy->MainTeam()->Zovuraris, ElementsAre(nullptr, nullptr, nullptr, enemy->GetEnemyData(2, 0)));
    EXPECT_EQ(enemy->LeaderResourceKey(), "pip");
    EXPECT_EQ(enemy->ProfileResourceKey(), "");
    // The sum of the teams' attack_power, 1200 + 800, not of the heroes' own strength.
    EXPECT_EQ(enemy->Power(), 2000);
    EXPECT_FALSE(enemy->IsEnable());
    EXPECT_FALSE(enemy->GetEnemyData(2, 5));

    const auto teamless = New<Data_PvPEnemy>(New<PVPEnemyInfo>());
    EXPECT_FALSE(teamless->MainTeam());
    EXPECT_EQ(teamless->LeaderResourceKey(), "");
}

} // namespace
