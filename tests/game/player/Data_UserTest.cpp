/*
 * Tests the player's state by feeding it JSON shaped like the server's answers and reading back
 * what follows from it: characters, teams, clocks, rewards, purchases and messages. Many tests
 * start from DemoPlayer, whose argument replaces or adds fields of the demo login, then call
 * setters and compare getters. Time is set and advanced by hand through WallClock, so exact
 * seconds can be expected. Tests that need particular tables install them with SetTable before the
 * calls that read them, and those that watch the bus step frames so that pending messages are
 * delivered.
 */
#include "game/player/Data_User.h"

#include "engine/types/Json.h"
#include "game/content/audio/Audio.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/MissionRecords.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Building.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/AccountTables.h"
#include "game/tables/GuideTables.h"
#include "game/tables/MissionTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StageTables.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Players.h"
#include "tests/support/Tables.h"

using namespace Network;
using testing::ElementsAre;

namespace {

template <class T>
List<Ref<T>> ReadList(std::string_view text) {
    return Json::Read<List<Ref<T>>>(text);
}

// Gives the answer to a player that already exists, so a repeated login can be tested on one that
// holds data.
void LogIn(const Ref<Data_User>& player, const String& answer) {
    const auto packet = New<Packet_Login>();
    packet->SetResponseJsonText(answer);
    player->SetLoginData(packet);
}

// A null entry is written as 0, so a gap shows up in the comparison instead of shortening the
// list.
std::vector<int> IDs(const List<Ref<Data_Character_Zovurari>>& characters) {
    std::vector<int> ids;
    for (const auto& character : characters) ids.push_back(character ? character->ID() : 0);
    return ids;
}

TEST(Player, TheLoginFillsEveryPart) {
    WallClock::Set(DateTime::FromParts(2025, 3, 1));
    // World 55 is not known, which is logged, and the rest of the login must still be read.
    ExpectError("Not found worldID:F55");
    const auto player = DemoPlayer(R"({"developer":true, "guild_name":"Lamplighters", "tower_level":3, "team_index":1,
        "house_reward_progress":[0,1], "worlds":[{"world_id":2,"progress":70,"progress_reward":1,"eta":90},{"world_id":55}],
        "guild_total_exp":1, "daily_play_guild_stage":2, "daily_play_event_stage":3, "point":4, "daily_point":5,
        "s_pass_point":6, "astron_progress":7, "gift_count":8, "welcome_back_reward":9, "level_reward":10,
        "level_preward_ids":[11], "s_pass_reward_ids":[12], "s_pass_premium_reward_ids":[13], "story_reward_ids":[14],
        "complete_stage_missions":[15], "complete_achievements":[16]})");

    // The answer numbers these fields 1 to 16, so two mixed-up fields would change the order here.
    EXPECT_THAT(
        (std::vector{player->GuildTotalExp, player->DailyPlayGuildStage, player->DailyPlayEventStage,
                     player->EventPoint, player->EventDailyPoint, player->LustrelPassPoint, player->AstronProgress,
                     player->GiftCount, player->WelcomeBackReward, player->LevelReward, player->LevelPRewardIds[0],
                     player->LustrelPassRewardIDs[0], player->LustrelPassPremiumRewardIDs[0], player->StoryRewardIds[0],
                     player->CompleteStageMissions[0], player->CompleteAchievements[0]}),
        ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16));
    EXPECT_EQ(player->UserName, "Wren");
    EXPECT_EQ(player->ResourceKey(), "rowan");
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::Developer), 1);
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::Lobby_Character), 1);
    EXPECT_EQ(UIStateInfoManager::GetInfo(UIStateInfoManager::Key::GuildName), Any("Lamplighters"));

    EXPECT_THAT(IDs(player->GetTeamByIndex(0)->Zovuraris()), ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(player->LastPlayedTeam()->Index, 1);
    EXPECT_EQ(player->GetBuilding(0)->Exp, 10);
    EXPECT_EQ(player->GetAffiliationData(Type_Affiliation::Rosemary)->GetRune(111)->Level, 2);
    // house_reward_progress goes by position: the first house has 0 and nothing rewarded, the
    // second has 1 and so counts reward 1 as taken.
    EXPECT_FALSE(player->GetAffiliationData(Type_Affiliation::Rosemary)->CheckRewarded(1));
    EXPECT_TRUE(player->GetAffiliationData(Type_Affiliation::Dornmark)->CheckRewarded(1));
    // The progress_reward of 1 in the answer stands for the first grade, not for a percentage.
    EXPECT_EQ(player->GetWorldData(2)->RewardedProgress, Data_World::RewardGrade::Grade30);
    EXPECT_TRUE(player->GetWorldData(100));
    EXPECT_TRUE(player->GetStageData(50002)->IsCleared());
    EXPECT_FALSE(player->GetStageData(50003)->IsCleared());

    // Seven minutes on, the hearts have grown from 45 to 47, the production has 180 of its 600
    // seconds left, and the exploration with an eta of 90 is over.
    WallClock::Advance(TimeSpan::FromSeconds(420));
    EXPECT_EQ(player->Heart->Value(), 47);
    EXPECT_EQ(player->GetZovurariProduction(0)->LeftSecond(), 180);
    EXPECT_TRUE(player->GetWorldData(2)->IsSearchComplete());
}

TEST(Player, ASecondLoginLeavesNothingOfTheFirst) {
    const auto player = DemoPlayer(R"({"developer":true, "subscriptions":[{"expires":10}]})");
    // Clears a stage first, so that the check below can tell a reset from a stage that was never
    // played.
    player->SetStageState(1011, 3);
    LogIn(player, R"({"level":1, "teams":[{"hero_ids":[1]}], "buildings":[{}], "research_heroes":[{}]})");

    EXPECT_EQ(player->ZovurariTeamList.Count(), 1);
    EXPECT_EQ(player->ZovurariProductionList.Count(), 1);
    EXPECT_FALSE(player->GetBuilding(1));
    // The team names hero 1, but the login brings no character with it, so none may be left over
    // from the first login.
    EXPECT_FALSE(player->GetZovurari(1));
    EXPECT_FALSE(player->GetStageData(1011)->IsCleared());
    EXPECT_EQ(player->GetAffiliationData(Type_Affiliation::Rosemary)->GetStat(Type_Attribution::Attack), 0);
    EXPECT_EQ(player->Gold, 0);
    EXPECT_TRUE(player->Items.IsEmpty());
    EXPECT_TRUE(player->SubscriptionInfos.IsEmpty());
    // The developer flag lives in the save, not in the player, and an answer without the field
    // leaves it as it was.
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::Developer), 1);

    // Teams hold ids and look the characters up when asked, so the hero appears in its slot as
    // soon as it is known, without the team being set again.
    player->SetZovurariInfo(Json::Read<HeroInfo>(R"({"hero_id":1,"level":1})"), false);
    EXPECT_THAT(IDs(player->GetTeamByIndex(0)->Zovuraris()), ElementsAre(1));
}

TEST(Player, NullsInAnAnswerAreReadAsEmpty) {
    // A null in a list of teams keeps its place as an empty team, so the team after it is still
    // found at index 1. A null record or list becomes an empty one that can be used at once.
    const auto player =
        DemoPlayer(R"({"activity":null, "ranking":null, "pvp_user":null, "enchant_ids":null, "items":[null],
        "teams":[null,{"hero_ids":null}], "buildings":[null], "research_heroes":[null], "runes":[null], "worlds":[null],
        "subscriptions":[null]})");
    player->SetAttendanceInfo(nullptr);
    // Adding would fail if the null in the answer had replaced the list itself.
    player->EnchantIDs.Add(1);
    EXPECT_TRUE(player->IsEnableBuildingReward(0));
    EXPECT_FALSE(player->RankingInfo->user_reward_avail);
    EXPECT_FALSE(player->IsAttendanceAvail());
    EXPECT_FALSE(player->PvPData->AttackTeam);
    EXPECT_EQ(player->GetTeamByIndex(1)->Power(), 0);
}

TEST(Player, NoValueLeavesANumberAndZeroSetsIt) {
    using U = Data_User;
    // Each row pairs a setter with the field it must change. A new setter that takes an optional
    // number is covered by adding a row.
    const std::pair<void (U::*)(std::optional<int>), int U::*> setters[] = {
        {&U::SetLevel, &U::Level},
        {&U::SetExp, &U::Exp},
        {&U::SetGold, &U::Gold},
        {&U::SetDiamond, &U::Diamond},
        {&U::SetPDiamond, &U::PDiamond},
        {&U::SetPvPTicket, &U::PvPTicket},
        {&U::SetPvP3vs3Ticket, &U::PvP3vs3Ticket},
        {&U::SetAstronTicket, &U::AstronTicket},
        {&U::SetEventPoint, &U::EventPoint},
        {&U::SetEventDailyPoint, &U::EventDailyPoint},
        {&U::SetLustrelPassPoint, &U::LustrelPassPoint},
        {&U::SetAstronProgress, &U::AstronProgress},
        {&U::SetTowerClearedLevel, &U::TowerClearedLevel},
        {&U::SetWelcomeBackReward, &U::WelcomeBackReward},
        {&U::SetGuildCoin, &U::GuildCoin},
        {&U::SetGuildTotalExp, &U::GuildTotalExp},
        {&U::SetDailyPlayGuildStage, &U::DailyPlayGuildStage},
        {&U::SetDailyPlayEventStage, &U::DailyPlayEventStage},
        {&U::SetPvPCoin, &U::PvPCoin},
        {&U::SetPvP3vs3Coin, &U::PvP3vs3Coin},
    };
    // SetLevel looks up the level and logs an error for one without a row, so the table needs both
    // levels used below, 0 and 7.
    SetTable<Table_Account_exp>({"level", "0", "7"});
    for (const auto& [set, field] : setters) {
        // A new player for each row keeps one setter's effects out of the next check.
        const auto player = New<Data_User>();
        ((*player).*set)(7);
        ((*player).*set)(std::nullopt);
        EXPECT_EQ((*player).*field, 7);
        ((*player).*set)(0);
        EXPECT_EQ((*player).*field, 0);
    }
}

TEST(Player, CoinsClinkOnlyWhenGoldIsSpent) {
    // The log is opened before the player is made, so a sound caused by the login itself would be
    // noticed too.
    BusLog sounds({MessageID::Call_Audio_PlayFX});
    const auto player = DemoPlayer(R"({"gold":300})");
    player->SetGold(500);
    player->SetGold(500);
    player->SetGold(std::nullopt);
    player->AddGold(-100);
    EXPECT_EQ(player->Gold, 400);
    // Gold falls twice, from 500 to 400 and from 400 to 0, before any frame is stepped, and a
    // single sound is expected for both.
    player->SetGold(0);
    StepFrames(2);
    EXPECT_THAT(sounds.Payloads(MessageID::Call_Audio_PlayFX), ElementsAre(Any(Audio::ui_effect_gold)));
}

TEST(Player, CountsEveryKindOfReward) {
    const auto player = DemoPlayer();
    player->GetZovurari(2)->SetAvatar(6);
    const struct {
        // Counts are those of the demo player, such as 1300 diamonds for kind 1, 52000 gold for
        // kind 2, 45 hearts for kind 3 and 30 of item 110 for kind 6. Kinds with one balance are
        // asked with id 0; for the others, an id the player does not have gives 0.
        int kind, id, count;
    } cases[] = {
        {1, 0, 1300}, {2, 0, 52000}, {3, 0, 45}, {4, 1, 0},  {6, 110, 30},  {6, 0, 0},   {7, 2, 1},
        {7, 3, 0},    {8, 6, 10},    {8, 7, 0},  {9, 2, 6},  {11, 0, 5},    {12, 0, 70}, {13, 0, 80},
        {14, 0, 3},   {15, 0, 90},   {16, 1, 1}, {16, 2, 0}, {101, 0, 200}, {999, 6, 1}, {999, 7, 0},
    };
    for (const auto& [kind, id, count] : cases)
        EXPECT_EQ(player->GetCurrentcyCount(kind, id), count) << kind << " " << id;
    EXPECT_EQ(player->Key(), 4);
    // Nothing has set the hearts of a player who never logged in, and asking for them must give 0.
    EXPECT_EQ(New<Data_User>()->GetCurrentcyCount(ID_Currency::Heart, 0), 0);
}

TEST(Player, ItsLevelKnowsWhetherItIsTheLast) {
    // Level 1 needs 200 experience, so 50 gives a rate of 0.25. A maximum of 0 marks level 2 as
    // the last, with a full rate of 1. Level 3 has no row, so it is logged and is neither the last
    // nor in progress.
    SetTable<Table_Account_exp>({"level,account_exp_maximum", "1,200", "2,0"});
    const auto player = New<Data_User>();
    player->SetExp(50);
    ExpectError("SetLevel:3");
    for (const auto& [level, last, rate] : {std::tuple{1, false, 0.25f}, {2, true, 1}, {3, false, 0}}) {
        player->SetLevel(level);
        EXPECT_EQ(player->IsMaxLevel, last) << level;
        EXPECT_EQ(player->ExpRate(), rate) << level;
    }
}

TEST(Player, ItsClocksRunWithTheTimeOfDay) {
    WallClock::Set(DateTime::FromParts(2025, 3, 1));
    const auto player = DemoPlayer();
    // The clock stands at midnight, so a whole day is left.
    EXPECT_EQ(player->TimeLeftUntilMidnight(), 86400);
    EXPECT_EQ(player->TimeLeftUntilGuildRestrict(), 0);

    // The two values are independent: the first call keeps the 45 hearts and sets the wait to 10
    // seconds, the second empties the hearts and keeps the wait.
    player->SetHeartInfo(std::nullopt, 10);
    EXPECT_EQ(player->Heart->Value(), 45);
    player->SetHeartInfo(0, std::nullopt);
    EXPECT_EQ(player->Heart->Value(), 0);
    EXPECT_EQ(player->Heart->RemainingTime(), 10);

    // The second round shows that the restriction can be set again after it has run out. 100
    // seconds pass in each round against a limit of 60, and the rest must stop at 0 instead of
    // reaching -40.
    for (int round = 0; round < 2; ++round) {
        player->SetTimeLeftUntilGuildRestrict(60);
        WallClock::Advance(TimeSpan::FromSeconds(20));
        EXPECT_EQ(player->TimeLeftUntilGuildRestrict(), 40);
        WallClock::Advance(TimeSpan::FromSeconds(80));
        EXPECT_EQ(player->TimeLeftUntilGuildRestrict(), 0);
    }
    // The rounds above took 200 seconds, so this brings the clock to half a second before
    // midnight. The fraction is cut off, which reads as 0 seconds left.
    WallClock::Advance(TimeSpan::FromSeconds(86399.5 - 200));
    EXPECT_EQ(player->TimeLeftUntilMidnight(), 0);
}

TEST(Player, AnAttendanceRewardWaitsOnlyWhileItsEventRuns) {
    const auto player = New<Data_User>();
    // A flag alone is not enough: the newbie event has no info at all, and the info of the period
    // event lacks the start date.
    player->SetAttendanceInfo(
        Json::Read<UserAttendanceInfo>(R"({"newbie_attendance_has_reward":true, "newbie_attendance_info":null,
        "period_attendance_has_reward":true, "period_attendance_info":{"rewards":[{}]}})"));
    EXPECT_FALSE(player->IsNewbieAttendanceAvail());
    EXPECT_FALSE(player->IsPeriodAttendanceAvail());
    // Now the newbie event has both its flag and its info. The period event has a start date,
    // which makes it active, but no flag, so there is nothing to collect.
    player->SetAttendanceInfo(Json::Read<UserAttendanceInfo>(R"({"newbie_attendance_has_reward":true,
        "newbie_attendance_info":{"rewards":[{}]}, "period_attendance_info":{"from":"2025-03-01"}})"));
    EXPECT_TRUE(player->IsNewbieAttendanceAvail());
    EXPECT_TRUE(player->IsPeriodAttendanceActive());
    EXPECT_FALSE(player->IsPeriodAttendanceAvail());
}

TEST(Player, ContentsOpenByLevelOrByStage) {
    // Limit type 1 compares the player's level, which is 12: content 1 opens at 12 and content 2
    // stays shut at 13. Type 2 asks for a cleared stage, so 1011 opens content 3. The unknown type
    // 3 keeps content 6 shut. Of the two without a row, content 0 is open and content 7 is not.
    SetTable<Table_Contents_open_info>(
        {"id,limit_type,limit_value", "1,1,12", "2,1,13", "3,2,1011", "4,2,1012", "5,2,7", "6,3,0"});
    const auto player = DemoPlayer();
    player->SetStageState(1011, 1);
    std::vector<int> open;
    for (int content = 0; content <= 7; ++content)
        if (player->IsEnableContents(Type_Contents(content))) open.push_back(content);
    EXPECT_THAT(open, ElementsAre(0, 1, 3));
}

TEST(Player, TellsWhichCharactersAreNew) {
    const auto player = DemoPlayer();
    // Lets the messages of the login go out before the log is opened, so that only those of the
    // update are heard.
    StepFrames(2);
    BusLog bus;
    ExpectError("SetZovurariInfo:777");
    // Hero 1 is already held, 7 comes without a level, and 777 is unknown, so it is logged and
    // skipped.
    player->SetZovurariInfos(ReadList<HeroInfo>(R"([{"hero_id":1,"level":13}, {"hero_id":6,"level":1}, {"hero_id":7},
        {"hero_id":777,"level":1}, {"hero_id":8,"level":1}])"),
                             true);
    StepFrames(2);

    const auto update = bus.Last(MessageID::Event_InfoUpdate_Zovuraris).As<Msg_ZovurariInfos>();
    std::vector<int> listed;
    // A minus sign marks an entry flagged as new. Hero 6 is listed twice, once among the ordinary
    // entries and once as new, while 8 appears only as new.
    for (const auto& entry : update->ZovurariInfos) listed.push_back(entry->ZovurariData->ID() * (entry->New ? -1 : 1));
    EXPECT_THAT(listed, ElementsAre(1, 2, 3, 4, 5, 6, -6, -8));
    EXPECT_THAT(update->NewZovuraris, ElementsAre(6, 8));
    EXPECT_THAT(SaveManager::GetStringList(SaveManager::Key::NewZovuraris), ElementsAre("6", "8"));
    EXPECT_THAT(IDs(player->Zovuraris), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
    // Hero 7 is in the player's list above but has no level, so it is not counted: seven of the
    // eight remain.
    EXPECT_EQ(player->ZovurariCount(), 7);
    EXPECT_EQ(player->GetZovurari("sable"), player->GetZovurari(8));
}

TEST(Player, AHeroRecordMakesOrRefreshesACharacterAlike) {
    const auto record =
        Json::Read<HeroInfo>(R"({"hero_id":1, "level":21, "max_level":25, "exp":30, "rebirth":2, "awake":1,
        "soul":40, "avatar":5, "awake_reward":true, "max_equip_level":9, "skill_levels":[2,3,4,1,1,9],
        "equips":[{"level":3,"prefix":1,"suffix":2,"upgrade_bonus":15},{"level":1},{"level":9}]})");
    // One player already has hero 1 and gets it refreshed, the other has no characters and gets it
    // created. Both paths must lead to the same values.
    const auto holding = DemoPlayer(), lacking = MakePlayer({DemoAnswers().login, "{}"});
    for (const auto& player : {holding, lacking}) {
        player->SetZovurariInfo(record, false);
        const auto hero = player->GetZovurari(1);
        const auto item = hero->GetEquipment(0);
        EXPECT_THAT((std::vector<int>{hero->Level, hero->MaxLevel, hero->Exp, hero->Rebirth, hero->Awaken, hero->Piece,
                                      hero->Avatar, hero->AwakenReward, hero->Active1Skill->Level,
                                      hero->Active2Skill->Level, hero->AwakenSkill->Level, item->Level, item->Enchant1,
                                      item->Enchant2, item->UpgradeBonusRate}),
                    ElementsAre(21, 25, 30, 2, 1, 40, 5, true, 2, 3, 4, 3, 1, 2, 15));
    }
    // The one difference between the two paths: max_equip_level is taken over when the character
    // is created, while a refresh leaves the 3 that the held character had.
    EXPECT_EQ(holding->GetZovurari(1)->MaxEquipmentLevel, 3);
    EXPECT_EQ(lacking->GetZovurari(1)->MaxEquipmentLevel, 9);

    const int asSet = lacking->GetZovurari(1)->Power;
    EXPECT_EQ(holding->GetZovurari(1)->Power, asSet);
    // This player has just the one character, so their power is the same number.
    EXPECT_EQ(lacking->Power(), asSet);
}

TEST(Player, ARaisedRuneStrengthensItsAffiliationAtOnce) {
    const auto player = DemoPlayer();
    const auto rowan = player->GetZovurari(1), pip = player->GetZovurari(2);
    // These values are read before the change. The gain in particular must be worked out while the
    // rune is still at its old level, as NextStat refers to the level after the current one.
    const int attack = rowan->GetUIStat(Type_Attribution::Attack), power = rowan->Power, othersPower = pip->Power;
    const auto rune = rowan->AffiliationData->GetRune(111);
    const int gain = rune->NextStat() - rune->Stat();
    // An unknown rune must be ignored without disturbing the one raised next.
    player->SetRuneLevel(9999, 3);
    player->SetRuneLevel(111, 3);
    EXPECT_EQ(rowan->GetUIStat(Type_Attribution::Attack), attack + gain);
    EXPECT_GT(rowan->Power, power);
    // Only the characters of the rune's affiliation profit from it.
    EXPECT_EQ(pip->Power, othersPower);
}

TEST(Player, ExplorersAreNotFreeForAnotherExploration) {
    const auto player = DemoPlayer();
    // The 0 for an empty place and the unknown 777 are both left out of the explorers, and the
    // order sent by the server is kept.
    player->SetWorldInfo(Json::Read<WorldInfo>(R"({"world_id":3,"eta":60,"search_hero_ids":[4,0,777,2]})"));
    EXPECT_THAT(IDs(player->ZovurariExplorers()), ElementsAre(4, 2));
    EXPECT_THAT(IDs(player->SearchEanbleZovurariList()), ElementsAre(1, 3, 5));
    // An eta of -1 means that no exploration is running, which frees its characters.
    player->SetWorldInfo(Json::Read<WorldInfo>(R"({"world_id":3,"eta":-1})"));
    EXPECT_TRUE(player->ZovurariExplorers().IsEmpty());
}

TEST(Player, ItemsAreReplacedOrUpdated) {
    const auto player = DemoPlayer();
    const auto items = ReadList<ItemInfo>(R"([{"item_id":7,"quantity":2},{"item_id":110,"quantity":0}])");
    // Updating keeps the items not mentioned, adds item 7 at the end and removes 110, as its
    // quantity is 0.
    player->SetItems(items, true);
    EXPECT_THAT(player->Items.Keys(), ElementsAre(1, 1001, 9000, 7));
    // Replacing keeps nothing of the old items, and a quantity of 0 does not create an entry, so
    // only item 7 is left.
    player->SetItems(items, false);
    EXPECT_THAT(player->Items.Keys(), ElementsAre(7));
    EXPECT_EQ(player->GetItemCount(7), 2);
}

TEST(Player, PositionsFromTheServerThatLieOutsideChangeNothing) {
    const auto player = DemoPlayer(R"({"team_index":-1})");
    const auto team = Json::Read<TeamInfo>(R"({"name":"Owls","leader_hero_id":5,"hero_ids":[5,0,1,2,3]})");
    // One index below the range and one above it. The calls must neither fail nor extend the
    // lists.
    for (const int outside : {-1, 4}) {
        player->UpdateTeamData(outside, team);
        player->SetBuilding(outside, 9, 9);
        player->SetZovurariProductionInfo(outside, 1, 1, false, 1);
    }
    EXPECT_FALSE(player->LastPlayedTeam());

    player->UpdateTeamData(3, team);
    EXPECT_EQ(player->GetTeamByIndex(3)->Name(), "Owls");
    EXPECT_EQ(player->GetTeamByIndex(3)->Leader()->ID(), 5);
    // A team has four slots, so the fifth id is dropped. The 0 stays, because the position of a
    // hero in the team matters.
    EXPECT_THAT(player->GetTeamByIndex(3)->ZovurariIDs, ElementsAre(5, 0, 1, 2));
    // An eta of -1 leaves the place empty, and 0 means that the production is finished. The fourth
    // record is one more than the player has places for and is ignored.
    player->SetZovurariProductionInfos(ReadList<ResearchHeroInfo>(R"([{"eta":-1},{"eta":0},{},{}])"));
    EXPECT_TRUE(player->GetZovurariProduction(0)->IsEmpty);
    EXPECT_TRUE(player->GetZovurariProduction(1)->IsDone());
    EXPECT_EQ(player->ZovurariProductionList.Count(), 3);
}

TEST(Player, TheNextMissionIsTheFirstThatIsOpenAndNeedsAVictory) {
    SetTable<Table_World>({"id,local_enter_level", "1,12", "2,13"});
    // Missions 1 and 2 are passed over: there is no stage 7 to play, and world 2 asks for level 13
    // while the player has 12. Mission 3 is already in the list of completed ones.
    SetTable<Table_Mission>(
        {"id,mission_stage_id,mission_count", "1,7,1", "2,2011,1", "3,1011,1", "4,1012,2", "5,1013,1"});
    const auto player = DemoPlayer(R"({"complete_stage_missions":[3]})");
    // Mission 4 asks for 2, so a result of 1 does not finish it and it is still the next one. With
    // 2 the search moves on to mission 5.
    player->SetStageState(1012, 1);
    EXPECT_EQ(player->GetNextMissionStage()->StageID, 1012);
    player->SetStageState(1012, 2);
    EXPECT_EQ(player->GetNextMissionStage()->StageID, 1013);
    player->SetStageState(1013, 1);
    EXPECT_FALSE(player->GetNextMissionStage());
}

TEST(Player, AchievementCountersAreMergedByType) {
    const auto player = New<Data_User>();
    // Asking for a type that is not held creates its record. The list therefore grows to three
    // here: 3 and 4 by asking, 8 from the answer.
    const auto held = player->GetAchievementInfo(3);
    player->GetAchievementInfo(4)->daily = 9;
    player->SetAchievementInfos(ReadList<AchievementInfo>(
        R"([{"achievement_type":3,"lifetime":5,"daily":1,"weekly":2},{"achievement_type":8}])"));
    // The record handed out earlier is filled in place, so whoever holds it sees the new numbers.
    EXPECT_THAT((std::vector{held->lifetime, held->daily, held->weekly}), ElementsAre(5, 1, 2));
    EXPECT_EQ(player->GetAchievementInfo(4)->daily, 9);
    EXPECT_EQ(player->AchievementInfos.Count(), 3);
}

TEST(Player, KnowsWhatItHasBought) {
    // Goods of type 7 are counted by what the player has, not by the purchases: offer 1 gives 1
    // without a purchase, offer 2 gives 0 despite one. Offer 3 counts its three entries in the
    // purchase list, and offer 4 has no row and gives 0.
    SetTable<Table_Shop_exchange>({"index,goods_type,goods_id", "1,7,2", "2,7,3", "3,6,2"});
    const auto player = DemoPlayer(R"({"activity":{"shop_purchases":[3,4,3],"exchange_shop_purchases":[2,3,3,3]},
        "subscriptions":[{"subscription_id":1,"expires":0},{"subscription_id":2,"expires":10}]})");
    EXPECT_EQ(player->GetShopPurchaseCount(3), 2);
    for (const auto& [offer, count] : {std::pair{1, 1}, {2, 0}, {3, 3}, {4, 0}})
        EXPECT_EQ(player->GetExchangeShopPurchaseCount(offer), count) << offer;

    // Setting nothing keeps the subscription that is held. The one with an expiry of 0 was not
    // taken over at login.
    player->SetSubscriptionInfos({});
    ASSERT_EQ(player->SubscriptionInfos.Count(), 1);
    EXPECT_EQ(player->SubscriptionInfos[0]->subscription_id, 2);
}

TEST(Player, ASnapshotStaysAsItWas) {
    const auto player = DemoPlayer();
    const int power = player->Power();
    // From here on the original is changed in every part the snapshot should have its own copy of:
    // balances, items, hearts, a building, a team and a character.
    const auto before = player->Copy();
    player->SetGold(1);
    player->SetItem(110, 0);
    player->SetHeartInfo(0, 300);
    player->SetBuilding(0, 9, 0);
    player->GetTeamByIndex(0)->SetSlot(1, 5);
    player->GetZovurari(1)->SetLevel(20);

    EXPECT_THAT(
        (std::vector{before->Level, before->Exp, before->Gold, before->Diamond, before->PDiamond, before->PvPTicket,
                     before->PvP3vs3Ticket, before->AstronTicket, before->GuildCoin, before->PvPCoin,
                     before->GetItemCount(110), before->Heart->Value(), before->GetBuilding(0)->Level}),
        ElementsAre(12, 40, 52000, 1300, 200, 5, 3, 2, 70, 80, 30, 45, 2));
    EXPECT_EQ(before->Power(), power);
    EXPECT_THAT(IDs(before->GetTeamByIndex(0)->Zovuraris()), ElementsAre(1, 2, 3, 4));
    // The copied team must look up its leader among the copied characters, or changes to the
    // original would show through.
    EXPECT_EQ(before->GetTeamByIndex(0)->Leader(), before->GetZovurari(1));
    // The ranking record is shared by both, and the stages are not copied at all, so a snapshot
    // cannot answer questions about either state of its own.
    EXPECT_EQ(before->RankingInfo, player->RankingInfo);
    EXPECT_FALSE(before->GetStageData(1011));
    EXPECT_FALSE(New<Data_User>()->Copy()->Heart);
}

TEST(Player, ADroppedOneFreesEverything) {
    // Goes through the parts that link objects to one another, where a circle of references would
    // keep them alive after the player is dropped.
    const auto play = [] {
        const auto player = DemoPlayer();
        player->Copy();
        player->PvPData->AttackTeam->PlayPvPReady();
        player->GetStageData(1011)->MonsterTeams();
        StepFrames(2);
    };
    play(); // loads what stays for the run
    // Counting starts after a first run, so whatever is loaded once does not look like a leftover.
    // If the second run adds even one object, the player left it behind.
    const int objects = CountObjects();
    play();
    EXPECT_EQ(CountObjects(), objects);
}

} // namespace
