// What answers do beside changing the player, and what they do with values that a good server never sends.

#include <gmock/gmock.h>

#include "engine/object/Enum.h"
#include "engine/text/Format.h"
#include "game/battle/messages/Msg_BattleResultPreInfos.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/lobby/GuildPackets.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/RankingPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StoryTables.h"
#include "tests/game/net/AllPackets.h"
#include "tests/support/AnalyticsLog.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Players.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"

using namespace Network;
using enum MessageID;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Lines = std::vector<std::string>;
using State = UIStateInfoManager::Key;

namespace {

// A row for Expect: the packet as it was asked, the JSON that answers it and the lines that
// Effects must return, in the same order.
struct Case {
    Ref<Packet_Base> packet;
    const char* answer;
    Lines effects;
};

/// Wren has 52,000 gold, 1,300 diamonds, 200 paid ones, 45 hearts, 70 guild coins and 80 arena coins.
class Answers : public testing::Test {
protected:
    /// The reports to analytics, then the events for the account platform ("event ..."), then the achievements that
    /// have been counted ("Awaken 1"). Every answer meets the player as she was after the login.
    Lines Effects(const Ref<Packet_Base>& packet, const String& answer) {
        // Each call starts from a new demo player, so gold spent by one answer is not missing for
        // the next. prepare comes afterwards because what it sets in the player would otherwise be
        // thrown away with the old one.
        user = UserController::Instance()->UserData = DemoPlayer();
        if (prepare) prepare();
        // Listens only from here on, so that account events caused by prepare are not taken for
        // effects of the answer.
        const BusLog events{Call_Corvane_Event};
        Deliver(packet, answer);
        StepFrames();

        Lines lines = reports->Take();
        for (const Any& name : events.Payloads(Call_Corvane_Event)) lines.push_back("event " + name.ToString());
        // A daily count other than 0 is taken as the work of this answer. Zovuraris is left out
        // because it follows the characters that the player owns, five from the start, and would
        // turn up whatever the packet was.
        for (const auto& counts : user->AchievementInfos)
            if (const auto type = Type_Achievement(counts->achievement_type);
                counts->daily && type != Type_Achievement::Zovuraris)
                lines.push_back(Format("{0} {1}", type, counts->daily));
        return lines;
    }

    // The player is new for each row, but the analytics manager is not: what a test puts into
    // noted stays there for the following rows unless an answer clears it.
    void Expect(std::initializer_list<Case> cases) {
        for (const auto& [packet, answer, effects] : cases)
            EXPECT_EQ(Effects(packet, answer), effects) << packet->WebPath << " " << answer;
    }

    // Adds the power of a team to a line. The tests read it from the player's team, so that they
    // do not depend on how it is worked out.
    static String Scored(const char* line, int power) { return Format("{0} ={1}", line, power); }

    // The order of these members matters: the login comes before the log starts to listen, so
    // reports made by the login do not appear among the first effects.
    Ref<Data_User> user = LogInOffline();
    Ref<AnalyticsLog> reports = AnalyticsLog::Listen();
    Ref<GameAnalyticsManager> noted = GameAnalyticsManager::Instance();
    // Run by Effects for each new player when it is set. Tests use it for what an answer uses up
    // or what lives in the player's own data.
    std::function<void()> prepare;
};

} // namespace

TEST_F(Answers, AreAppliedBeforeTheScreensHearOfThemAndAnnouncedAFrameLater) {
    const BusLog bus{Event_InfoUpdate_UserData};
    Deliver(New<Packet_UserEmergency>(), R"({"gold":0})");
    // The new value is there as soon as the answer is delivered, while the announcement waits for
    // the next frame. A screen that hears it can therefore read the player's data as they now are.
    EXPECT_EQ(user->Gold, 0);
    EXPECT_THAT(bus.All(), IsEmpty());
    StepFrames();
    EXPECT_THAT(bus.Payloads(Event_InfoUpdate_UserData), ElementsAre(Any(user)));
}

TEST_F(Answers, OneOfAnotherClassThanItsIdNamesIsOnlyAnnounced) {
    const BusLog bus{Event_InfoUpdate_UserData, Call_Scene_Load};
    // Runs through the ids from one below zero up to and including End, so numbers that name no
    // packet are tried too. That makes End + 2 packets, and as many announcements.
    for (int id = -1; id <= static_cast<int>(PacketID::End); ++id) {
        // The class never fits what the id promises, except at its own id. An answer must
        // therefore be handled by its actual class, or it would be read as something that it is
        // not.
        const auto stranger = New<Packet_RankingTower>();
        stranger->PacketID = PacketID(id);
        Deliver(stranger, "{}");
    }
    StepFrames();
    EXPECT_EQ(bus.Ids(), std::vector(static_cast<int>(PacketID::End) + 2, Event_InfoUpdate_UserData));
    EXPECT_EQ(user->Gold, 52000);
    EXPECT_THAT(reports->Take(), IsEmpty());
}

TEST_F(Answers, NullInPlaceOfAnyRecordOrListDoesNoHarm) {
    for (const auto& packet : MakeAllPackets()) {
        // Creates the response first, since the names of its fields are read from that object
        // below.
        packet->SetResponseJsonText("{}");
        std::string nulls;
        // Collects the fields that hold a record or a list and sets each to null in the JSON.
        // Numbers and other plain values are left out, so they keep their defaults.
        for (const FieldInfo* field : Any(packet->ResponseData()).GetType()->GetFields())
            if (field->GetType().IsHandle())
                nulls += fmt::format("{}\"{}\":null", nulls.empty() ? "" : ",", field->GetName());
        if (packet->PacketID == PacketID::Login) continue;

        // A character that is null ends up as one with the id 0, which is refused with an error.
        // Two of the packets update the character twice and so log it twice. The errors have to be
        // announced beforehand, and in the right number.
        const int heroUpdates = nulls.find("\"hero\"") == nulls.npos                                     ? 0
                                : packet.As<Packet_HeroRecruit>() || packet.As<Packet_HeroAwakeReward>() ? 2
                                                                                                         : 1;
        for (int update = 0; update < heroUpdates; ++update) ExpectError("SetZovurariInfo:0");
        if (packet->PacketID == PacketID::StageStart) ExpectError("Data_Stage NULL");
        EXPECT_NO_THROW(Deliver(packet, "{" + nulls + "}")) << packet->WebPath;
    }
    // None of the empty answers has added a character or taken one away.
    EXPECT_EQ(user->ZovurariCount(), 5);
}

TEST_F(Answers, ADeltaChangesOnlyWhatItNames) {
    // A 0 is a value and empties the diamonds, while null counts as not sent and leaves the 200
    // paid ones. The empty lists take nothing away either. This packet does not apply
    // updated_items, so item 1 stays at 12 and does not become 99.
    Deliver(New<Packet_UserEmergency>(), R"({"cash":0, "pcash":null, "ticket2":9, "arena_coin2":8, "items":[],
        "enchant_ids":[], "wallpaper_ids":[], "updated_items":[{"item_id":1, "quantity":99}]})");
    EXPECT_THAT((std::array{user->Gold, user->Diamond, user->PDiamond, user->PvPTicket, user->PvP3vs3Ticket,
                            user->PvPCoin, user->PvP3vs3Coin}),
                ElementsAre(52000, 0, 200, 5, 9, 80, 8));
    EXPECT_EQ(user->GetItemCount(1), 12);
    EXPECT_TRUE(user->HasEnchant(2));
    EXPECT_EQ(user->WallpaperIDs.Count(), 1);
    EXPECT_EQ(user->GetAchievementInfo(static_cast<int>(Type_Achievement::Zovuraris))->weekly, 5);

    // A list with something in it replaces the whole inventory, so item 2 is the only kind left.
    // The character 6 is new to the player and is noted as such in the saved settings.
    Deliver(New<Packet_UserEmergency>(),
            R"({"items":[{"item_id":2, "quantity":1}], "updated_heroes":[{"hero_id":6, "level":1}]})");
    EXPECT_THAT(user->Items.Keys(), ElementsAre(2));
    EXPECT_EQ(SaveManager::GetString(SaveManager::Key::NewZovuraris), "6");
}

TEST_F(Answers, AMissingInventoryIsAnEmptyOneOnlyWhereItIsAlwaysSent) {
    // The demo player has four kinds of items. The first three packets leave them alone when the
    // answer has no inventory; the other four take the missing one for an empty one and clear it.
    const std::pair<Ref<Packet_Base>, int> cases[] = {
        {New<Packet_Gacha>(1), 4},         {New<Packet_GiftReceive>("7"), 4},    {New<Packet_HeroesSell>(), 4},
        {New<Packet_UserCheckDaily>(), 0}, {New<Packet_ShopExchangeItem>(1), 0}, {New<Packet_HouseRunes>(111), 0},
        {New<Packet_HeroAwake>(1), 0},
    };
    for (const auto& [packet, kindsLeft] : cases) {
        // The character is there for Packet_HeroAwake, whose answer is about one. The other
        // packets get the same text, so that the missing inventory is what they are compared by.
        Effects(packet, R"({"hero":{"hero_id":1, "level":12}})");
        EXPECT_EQ(user->Items.Count(), kindsLeft) << packet->WebPath;
    }
}

TEST_F(Answers, AchievementsAreCountedEachByItsRule) {
    using enum Type_Achievement;
    // Awaken adds one per call whatever the value, Potion adds the value, so twice 3 makes 6, and
    // AccountLevel takes it over. LunchReward and StageClear2 are not counted by this call, nor is
    // 41, which is no named type. A StageClearCheck counts for another achievement, chosen by the
    // stage: 1022 for StageClear1, 5034 for StageClear10, 1023 for neither.
    const struct {
        Type_Achievement type;
        int value;
        Type_Achievement counter;
        int afterTwice;
    } cases[] = {
        {Awaken, 3, Awaken, 2},
        {Visit, 0, Visit, 2},
        {Potion, 3, Potion, 6},
        {AccountLevel, 7, AccountLevel, 7},
        {TowerLevel, 3, TowerLevel, 11},
        {LunchReward, 1, LunchReward, 0},
        {StageClear2, 1, StageClear2, 0},
        {StageClearCheck, 1023, StageClear1, 0},
        {StageClearCheck, 1022, StageClear1, 2},
        {StageClearCheck, 5034, StageClear10, 2},
        {StageClearCheck, 1034, StageClearCheck, 0},
        {Type_Achievement(41), 1, Type_Achievement(41), 0},
    };
    // TowerLevel is expected to end at this level and not at the 3 that it is called with.
    user->SetTowerClearedLevel(11);
    // The rows share one player and the counts add up. The row with 1023 has to stay before the
    // one with 1022, as both look at StageClear1 and the first expects it at 0.
    for (const auto& [type, value, counter, afterTwice] : cases) {
        for (int time = 0; time < 2; ++time) UserController::Instance()->UpdateLocalAchievement(type, value);
        const auto counts = user->GetAchievementInfo(static_cast<int>(counter));
        // Lifetime, daily and weekly counts move together, so one number stands for the three.
        EXPECT_THAT((std::array{counts->lifetime, counts->daily, counts->weekly}), testing::Each(afterTwice))
            << EnumName(type) << value;
    }
}

TEST_F(Answers, OfCharacters) {
    // Index 1 is the second piece of equipment. It is reported as EquipType2, and its new level 10
    // is read from the second entry of the equips in the answer.
    const auto enhance = [] {
        return Asking<Packet_HeroEquipment>(R"({"index":1, "items":[{"item_id":100, "quantity":3}]})", 1);
    };
    // The type chooses the wording, 1 for the head and 0 for the tail. The doubled braces are
    // those that Format turns into single ones.
    const auto enchant = [](int type) {
        return Asking<Packet_HeroEquipmentEnchant>(Format(R"({{"enchant_type":{0}, "enchant_id":4}})", type), 1);
    };
    const BusLog results{Event_Lab_Equipment_EnhanceResult, Event_CharacterInfo_Equipment_Enchant_Result};
    // What was spent is the difference from the player before the answer: 51,000 gold instead of
    // 52,000 gives a sink of 1000, and an unchanged 52,000 gives none. An answer without
    // is_success is a failure; for equipment that has a count of its own, for an enchantment it
    // has not. Skill index 1 finds level 4 in the list, while index 3 lies past its three entries,
    // so the training is counted without an event.
    Expect({
        {New<Packet_HeroAwake>(1),
         R"({"gold":51000, "hero":{"hero_id":1, "level":60, "awake":2}})",
         {"Sink 1000 Gold Manager/Advancement", "event Levelup_Lv2", "Awaken 1"}},
        {New<Packet_HeroRebirth>(1), R"({"hero":{"hero_id":1, "level":1, "rebirth":3}})", {"event Eat_self_3"}},
        {New<Packet_HeroAwakeReward>(1),
         R"({"hero":{"hero_id":1}, "rewards":[{"type":1, "amount":100}]})",
         {"Source 100 Meteor Reward/Book"}},
        {enhance(),
         R"({"is_success":true, "gold":52000, "hero":{"hero_id":1, "level":1, "equips":[{}, {"level":10}]}})",
         {"Start Equip/CharacterID0/EquipType2 =0", "Start Equip/EquipType2/EnchantItem100 =3",
          "Complete Equip/CharacterID0/EquipType2 =0", "Complete Equip/EquipType2/EnchantItem100 =3",
          "event equipment_en_Lv10", "Enhancement 1"}},
        {enhance(),
         R"({"gold":51990, "hero":{"hero_id":1, "level":1, "equips":[{}, {"level":10}]}})",
         {"Start Equip/CharacterID0/EquipType2 =0", "Start Equip/EquipType2/EnchantItem100 =3",
          "Fail Equip/CharacterID0/EquipType2 =0", "Fail Equip/EquipType2/EnchantItem100 =3",
          "Sink 10 Gold Equip/Enhance", "EnhancementFailure 1"}},
        {enchant(1),
         R"({"gold":51999, "hero":{"hero_id":1}})",
         {"Start Equip/CharacterID0/EnchantHead4 =0", "Fail Equip/CharacterID0/EnchantHead4 =0",
          "Sink 1 Gold Equip/ScrollHead"}},
        {enchant(0),
         R"({"is_success":true, "gold":51999, "hero":{"hero_id":1}})",
         {"Start Equip/CharacterID0/EnchantTail4 =0", "Complete Equip/CharacterID0/EnchantTail4 =0",
          "Sink 1 Gold Equip/ScrollTail", "event equipment_magic_tail", "Enchantment 1"}},
        {Asking<Packet_ResearchSkill>(R"({"skill_index":1})", 1),
         R"({"hero":{"hero_id":1, "skill_levels":[1,4,1]}})",
         {"event skill_strengthen_Lv4", "SkillTraining 1"}},
        {Asking<Packet_ResearchSkill>(R"({"skill_index":3})", 1),
         R"({"hero":{"hero_id":1, "skill_levels":[1,4,1]}})",
         {"SkillTraining 1"}},
        {Asking<Packet_ResearchBreakHero>(R"({"hero_id":3, "amount":2})"),
         R"({"gold":52000, "hero":{"hero_id":3}, "rewards":[{"type":6, "id":1, "amount":9}, {"type":6, "id":4000, "amount":1}]})",
         {"Source 1 MakeKit Decomposition/Result", "design Lab:Decomposition:CharacterID3", "event break_down",
          "ZovurariGrind 2"}},
        {Asking<Packet_HeroConsumable>(R"({"items":[{"item_id":1001, "quantity":3}]})", 1),
         R"({"hero":{"hero_id":1}, "items":[{"item_id":1001, "quantity":5}]})",
         {"design Item:1001 =3", "Potion 3"}},
    });
    // The results follow the order of the rows above: the enhancement that succeeds comes first,
    // but among the enchantments the failing one does.
    EXPECT_THAT(results.Payloads(Event_Lab_Equipment_EnhanceResult), ElementsAre(Any(true), Any(false)));
    EXPECT_THAT(results.Payloads(Event_CharacterInfo_Equipment_Enchant_Result), ElementsAre(Any(false), Any(true)));
}

TEST_F(Answers, OfTheWorkshop) {
    const BusLog results{Event_Workshop_Affiliation_RuneUpgradeResult};
    // The cash tells how a recruit was completed. At 1300 nothing was paid and it is only counted;
    // at 1270 the missing 30 are reported as the price of hiring at once. The runes with unchanged
    // gold were merely looked at, so just the visit is reported.
    Expect({
        {New<Packet_ResearchHero>(),
         "{}",
         {"design Item:4000 =1", "Sink 1 Gold Recruit/Start", "design Recruit:Start:On", "event use_composite"}},
        {New<Packet_ResearchHeroComplete>(), R"({"cash":1300})", {"ZovurariProduction 1"}},
        {New<Packet_ResearchHeroComplete>(),
         R"({"cash":1270})",
         {"Sink 30 Meteor Recruit/HireImmediately", "design Recruit:Immediately:On", "ZovurariProduction 1"}},
        {New<Packet_ResearchHeroCompleteAll>(),
         R"({"cash":1270})",
         {"Sink 30 Meteor Recruit/HireImmediately", "ZovurariProduction 1"}},
        {New<Packet_ResearchHeroSlotUnlock>(), R"({"cash":1000})", {"Sink 300 Meteor Recruit/HireSlotPurchase"}},
        {New<Packet_HouseRunes>(111), R"({"gold":52000})", {"design Lab:House:In"}},
    });

    // The answer does not tell which page of which affiliation was open, so the report takes it
    // from what has been noted here.
    noted->LabRuneAffiliation = Type_Affiliation::Rosemary;
    noted->LabRunePage = 1;
    noted->LabRuneID = 111;
    // The answer gives the level after the upgrade, 3. The start is therefore reported with the
    // level before it, 2, and the completion with 3.
    Expect({{New<Packet_HouseRunes>(111),
             R"({"is_success":true, "gold":51000, "runes":[{"rune_id":111, "level":3}]})",
             {"Start Lab/Rosemary1/RuneId111 =2", "Complete Lab/Rosemary1/RuneId111 =3", "Sink 1000 Gold House/Start",
              "design Lab:House:In", "event use_research", "AffiliationRune 1"}}});
    // The runes were asked for twice in this test, first without is_success and then with it, and
    // the screen is told the result both times.
    EXPECT_THAT(results.Payloads(Event_Workshop_Affiliation_RuneUpgradeResult), ElementsAre(Any(false), Any(true)));
}

TEST_F(Answers, OfRewards) {
    // One answer serves all rows of the first table. Each packet picks its own part, such as
    // attendance day 5 for the monthly event and 6 for the newcomers, and the reward is 9 gold
    // throughout. What differs between the rows is thus due to the packet alone.
    const char* const paid =
        R"({"level_reward":10, "attendance_day":5, "newbie_attendance_day":6, "period_attendance_day":7,
                                 "world":{"world_id":2}, "rewards":[{"type":2, "amount":9}]})";
    const auto gold = [](const char* reason) { return fmt::format("Source 9 Gold Reward/{}", reason); };
    // The building is named in the report by this index, 2 being the Hangar. The answer itself
    // does not carry it.
    noted->BuildingIndex = 2;
    // The reason in the gold line tells where a reward came from, so two packets that shared one
    // could not be told apart later. Packet_StageMissions and Packet_GroupArenaDailyReward report
    // nothing, though they are paid as well.
    Expect({
        {New<Packet_LevelReward>(),
         paid,
         {gold("AccountLevel"), "design Event:AccountLevelUp:get10", "event activity_level"}},
        {New<Packet_UserLevelPremiumReward>(1), paid, {gold("AccountLevelPass")}},
        {New<Packet_UserRankingReward>(), paid, {gold("AccountRank")}},
        {New<Packet_GiftReceive>("7"), paid, {gold("Mail"), "event open_mailbox"}},
        {New<Packet_WorldSearchComplete>(2), paid, {gold("LocalSearch"), "event search_Complete_2", "WorldSearch 1"}},
        {New<Packet_BuildingReward>(2), paid, {gold("LocalBuilding"), "design SearchReward:Hangar:On"}},
        {New<Packet_StageMission>(1), paid, {gold("Mission"), "event mission_Complete"}},
        {New<Packet_StageMissions>(), paid, {}},
        {New<Packet_UserAchievement>(1), paid, {gold("Achievement"), "event achievement_Complete"}},
        {New<Packet_UserDailyMission>(1), paid, {gold("DailyMission"), "event day_mission_Complete"}},
        {New<Packet_UserWeeklyMission>(1), paid, {gold("WeeklyMission"), "event week_mission_Complete"}},
        {New<Packet_UserAttendancesDefault>(),
         paid,
         {gold("EventAttendance"), "design Event:MonthAttend:get5", "event activity_month"}},
        {New<Packet_UserAttendancesNewbie>(),
         paid,
         {gold("EventNewbie"), "design Event:Newbie:get6", "event activity_new"}},
        {New<Packet_UserAttendancesPeriod>(),
         paid,
         {gold("EventPeriodATD"), "design Event:PeriodAttend:get7", "event activity_0729"}},
        {New<Packet_GoalPoint>(50), paid, {gold("EventGoal")}},
        {New<Packet_GuildDailyMission>(1), paid, {gold("GuildDaily"), "design Guild:DailyMisstion:On"}},
        {New<Packet_GuildAttendance>(), paid, {gold("GuildATDBox"), "design Guild:AttendReward:On"}},
        {New<Packet_GuildMissionReward>(),
         paid,
         {gold("GuildDailyBox"), "design Guild:PersonReward:On", "event guild_mission_Complete"}},
        {New<Packet_GuildDonation>(1), paid, {gold("GuildDonation")}},
        {New<Packet_PvP_DailyReward>(), paid, {gold("PvPPlayCount")}},
        {New<Packet_PvP_WeeklyReward>(), paid, {gold("PvPPoint")}},
        {New<Packet_PvP_GradeReward>(), paid, {gold("PvPWeek")}},
        {New<Packet_GroupArenaDailyReward>(), paid, {}},
    });

    // With index 4 and no rewards in the answer, a building reports nothing at all.
    noted->BuildingIndex = 4;
    // Has to be done in prepare, since each row gets a new player. The goal of 100 points sends an
    // event of its own, which the claim for 50 in the table above does not.
    prepare = [&] { user->AttendanceInfo->goal_point = 100; };
    Expect({{New<Packet_BuildingReward>(4), "{}", {}},
            {New<Packet_GoalPoint>(100), "{}", {"event goal_completion_point100"}}});
}

TEST_F(Answers, OfStoriesNameTheChapterOrTheCharacter) {
    // The last column lists episodes separated by #. Episode 2 stands in rows 1 and 2, and the
    // later row decides. The 12 is there to show that numbers are compared whole: looked for as
    // text, episode 1 would be found in it and end up in chapter 2.
    SetTable<Table_Story>(
        {"id,image,story_low_num", "1,,1#2", "2,,2#12", "11,pip,101#102", "12,nobody,103", "13,,104"});
    // An episode of the main story without a row is still reported, as chapter 0. Those of
    // characters are not: 103 has an image that matches no character, 104 has no image and 105 has
    // no row.
    const std::pair<int, Lines> cases[] = {
        {1, {"design Story:Main1:SubStory1"}},
        {2, {"design Story:Main2:SubStory2"}},
        {9, {"design Story:Main0:SubStory9"}},
        {102, {"design Story:CharacterID2:SubStory102"}},
        {103, {}},
        {104, {}},
        {105, {}},
    };
    for (const auto& [episode, effects] : cases) {
        // The episode in the report comes from this note, so it is set to match the one in the
        // packet.
        noted->StoryID = episode;
        EXPECT_EQ(Effects(New<Packet_UserStories>(episode), "{}"), effects) << episode;
    }
}

TEST_F(Answers, OfANewDealTellWhatPaidForIt) {
    // The answer resets the noted item to 0, as checked at the end, so it has to be noted anew for
    // each row.
    prepare = [&] { noted->Request_ItemID = 3000; };
    // The cash decides who paid. Unchanged at 1300, the item did; at 1299 one diamond was spent,
    // and both the sink and the event name say so.
    Expect({
        {New<Packet_ItemUse>(3000), R"({"cash":1300})", {"design Item:3000 =1", "design Battle:RecallItem:On"}},
        {New<Packet_ItemUse>(3000),
         R"({"cash":1299})",
         {"design Item:3000 =1", "Sink 1 Meteor Play/BattleRecall", "design Battle:RecallMeteor:On"}},
    });
    EXPECT_EQ(noted->Request_ItemID, 0);
}

TEST_F(Answers, OfShops) {
    // Most lines follow from the difference to the demo player: guild coins from 70 to 60 are a
    // sink of 10, and hearts from 45 to 75 a source of 30. A rise is not reported everywhere, as
    // the 100 diamonds gained with Packet_ShopGeneral show. A subscription reports its paid
    // diamonds, but not the ticket that comes with them.
    Expect({
        {New<Packet_HeroesSell>(),
         R"({"updated_items":[{"item_id":5001, "quantity":6}]})",
         {"Source 6 CommonToken PurchaseNormal/Exchange"}},
        {New<Packet_ShopGeneral>(1), R"({"gold":51000, "cash":1400})", {"Sink 1000 Gold PurchaseNormal/Goods"}},
        {New<Packet_ShopExchange>(1),
         R"({"guild_coin":60, "arena_coin":75})",
         {"Sink 10 GuildCoin PurchaseNormal/Exchange", "Sink 5 ArenaCoin PurchaseNormal/Exchange"}},
        {New<Packet_ShopRandom>(1), "{}", {"event Buy_money"}},
        {New<Packet_ShopPCashToCash>(),
         R"({"pcash":190, "cash":1320})",
         {"Sink 10 Comet Purchase/Meteor", "Source 20 Meteor Purchase/CometExchange"}},
        {New<Packet_ShopPCashToHeart>(),
         R"({"pcash":190, "heart":75})",
         {"Sink 10 Comet Purchase/Stamina", "Source 30 Stamina Purchase/CometExchange"}},
        {New<Packet_UserSubscriptions>(1),
         R"({"rewards":[{"type":101, "amount":5}, {"type":6, "id":2000, "amount":1}]})",
         {"Source 5 Comet Purchase/Period"}},
    });
}

TEST_F(Answers, OfVaultsTellWhatKindOfProductItWas) {
    // The monthly product is listed twice, at place 1 and at place 7. It counts as a subscription
    // all the same, so the lookup must not stop at the first row of that name.
    SetTable<Table_Shop>({"id,product_id,place_type", "1,monthly,1", "2,monthly,7", "3,chest,1"});
    const char* const one = R"({"rewards":[{"type":3, "amount":5}]})";
    const char* const two = R"({"rewards":[{"type":3, "amount":5}, {"type":12, "amount":1}]})";
    // A product from the chest row is called Goods with one reward and Package with more. In the
    // package only the stamina is reported, the guild coin is not. A product that is missing from
    // the table reports nothing.
    const std::tuple<const char*, const char*, Lines> cases[] = {
        {"monthly", one, {"Source 5 Stamina Purchase/Period"}},
        {"chest", one, {"Source 5 Stamina Purchase/Goods"}},
        {"chest", two, {"Source 5 Stamina Purchase/Package"}},
        {"unlisted", one, {}},
    };
    for (const auto& [product, answer, effects] : cases) {
        // The vault has to be in the new player's data before it is opened, since the answer to
        // Packet_Vaults does not name the product. That is found through the noted vault id.
        prepare = [&] {
            Deliver(New<Packet_GetVaults>(), Format(R"({{"vaults":[{{"_id":"v", "product_id":"{0}"}}]}})", product));
        };
        noted->Request_VaultID = "v";
        EXPECT_EQ(Effects(New<Packet_Vaults>("v"), answer), effects) << product;
        // The id is used up by the answer and must not be left for the next purchase.
        EXPECT_TRUE(noted->Request_VaultID.IsNone());
    }

    const BusLog bus{Request_Net_Packet};
    // Each of these two messages makes the controller ask for the vaults again. The one that the
    // player holds stays in place while the answers are outstanding.
    MessageManager::SendMessageImmediate(Response_Shop_Commodity);
    MessageManager::SendMessageImmediate(Call_Net_PurchaseInfoUpdate);
    StepFrames();
    EXPECT_EQ(user->VaultData->Count, 1);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 2);
    EXPECT_TRUE(bus.Last(Request_Net_Packet).As<Packet_GetVaults>());
}

TEST_F(Answers, OfDrawsGoByWhatTheScreenHasNoted) {
    const struct {
        Any id, type, advertised;
        int count, cash;
        Lines effects;
    } cases[] = {
        {1, nullptr, 0, 1, 1000, {"Sink 300 Meteor Scout/BasicOne"}},
        {1,
         3,
         0,
         10,
         300,
         {"Sink 1000 Meteor Scout/BasicTen", "design Gacha:3 =10", "design Scout:NormalTen:On", "event 10gacha"}},
        {1, 3, nullptr, 1, 1300, {"design Gacha:3 =1", "design Scout:NormalOne:On", "event gacha"}},
        {5, 3, 0, 10, 1300, {"design Gacha:3 =10", "design Scout:Limit:On", "event gacha_SR"}},
        {2, 3, 0, 1, 1300, {"design Gacha:3 =1", "design Scout:Limit:On", "event 10gacha_1-12"}},
        {5, 3, 1, 1, 1300, {"design Gacha:3 =1", "design ADGacha:3 =1", "design Scout:Free:On", "event ad_completion"}},
    };
    for (const auto& [id, type, advertised, count, cash, effects] : cases) {
        // All three are written for each row, null included, so that nothing noted for the
        // previous draw carries over.
        UIStateInfoManager::SetInfo(State::GachaID, id);
        UIStateInfoManager::SetInfo(State::GachaType, type);
        UIStateInfoManager::SetInfo(State::Gacha_AD, advertised);
        EXPECT_EQ(
            Effects(Asking<Packet_Gacha>(Format(R"({{"count":{0}}})", count), 1), Format(R"({{"cash":{0}}})", cash)),
            effects);
    }
}

TEST_F(Answers, OfAStageStartLoadTheBattle) {
    // The hearts fall from 45 to 39, which is reported as 6 stamina. The token ends in a letter
    // and has to arrive unchanged, so it cannot be handled as a number.
    const char* const answer = R"({"heart":39, "stage":{"stage_id":1012, "victory":2, "token":"12000000x"}})";
    const BusLog bus{Call_Scene_MesssageAfterLoad, Call_Scene_Load};
    const Lines effects = Effects(New<Packet_StageStart>(1012), answer);
    EXPECT_THAT(effects, ElementsAre("Sink 6 Stamina Play/BasicStartGame",
                                     Scored("Start World01/Beginner/Stage2", user->LastPlayedTeam()->Power()),
                                     "event battle_start"));
    // The message for the battle is handed over before the scene is loaded. The other way round
    // the scene could be there without the data that it starts with.
    EXPECT_THAT(bus.Ids(), ElementsAre(Call_Scene_MesssageAfterLoad, Call_Scene_Load));
    EXPECT_EQ(bus.Last(Call_Scene_Load), Any(SceneName::BattleStageScene));
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::LastPlayedWorldID), 1);

    const auto delivery = bus.Last(Call_Scene_MesssageAfterLoad).As<Msg_DeliveryData>();
    const auto ready = delivery->SendMessageData.As<Msg_BattleStageReady>();
    EXPECT_EQ(delivery->SendMessageID, Call_Battle_LoadingStart);
    // The answer names no team, so the first one is taken. Its hit points must be filled by now,
    // or the battle would begin with a beaten team.
    EXPECT_EQ(ready->AllyTeamData, user->GetTeamByIndex(0));
    EXPECT_GT(ready->AllyTeamData->CurrentHp(), 0);
    EXPECT_EQ(ready->StageData->Token, "12000000x");

    // From here on battles load the tutorial scene instead. This is checked once, after the last
    // start.
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    // The event goes by the range of the stage: 30001 is a daily dungeon and 50001 a floor of the
    // tower.
    EXPECT_THAT(Effects(New<Packet_StageStart>(1), R"({"stage":{"stage_id":30001}})"),
                Contains("event daily_battle_money"));
    EXPECT_THAT(Effects(New<Packet_StageStart>(1), R"({"stage":{"stage_id":50001}})"), Contains("event tower_battle"));
    EXPECT_EQ(bus.Last(Call_Scene_Load), Any(SceneName::BattleTutorialScene));
}

TEST_F(Answers, OfAStageStartWithoutItsTeamLoadNothing) {
    const BusLog bus{Call_Scene_MesssageAfterLoad, Call_Scene_Load, Response_Net_Error, Call_Popup_ShowDialog_OK};
    // Neither index names a team of the player. The error is expected anew for each, as each start
    // logs it once.
    for (const int team : {-1, 4}) {
        ExpectError("there is no team");
        Effects(New<Packet_StageStart>(1012), Format(R"({{"team_index":{0}, "stage":{{"stage_id":1012}}}})", team));
        // The refused start must not be remembered as the last played team, or that would be null
        // from now on.
        EXPECT_NE(user->LastPlayedTeam(), nullptr);
    }
    // An error and a dialog for each of the two starts, and no message about a scene among them.
    EXPECT_THAT(bus.Ids(), ElementsAre(Response_Net_Error, Call_Popup_ShowDialog_OK, Response_Net_Error,
                                       Call_Popup_ShowDialog_OK));
}

TEST_F(Answers, OfAStageEndCountOnlyVictories) {
    // The stars are passed as text so that a row can also ask with null, which stands for a lost
    // battle.
    const auto ending = [](const char* star) {
        return Asking<Packet_StageComplete>(Format(R"({{"star":{0}}})", star), 1);
    };
    // Can be read once for all rows, because each new demo player has the same team.
    const int power = user->LastPlayedTeam()->Power();
    // The 100 gold are reported twice after a victory, as pay for playing and as a reward, and not
    // at all after a defeat. Packet_StageQuick has no stars but counts as won. The tower takes its
    // level from the answer, here 4. Stage 999999 is unknown, so it has no line of its own, yet
    // reaching account level 13 is still counted.
    Expect({
        {ending("1"),
         R"({"gold":52100, "stage":{"stage_id":1012}})",
         {"Source 100 Gold PlayReward/BasicBattle", "Source 100 Gold Reward/BasicBattle",
          Scored("Complete World01/Beginner/Stage2", power), "event battle_completion", "AdventureProgress 1"}},
        {ending("null"),
         R"({"gold":52100, "stage":{"stage_id":1012}})",
         {Scored("Fail World01/Beginner/Stage2", power), "event battle_completion"}},
        {ending("1"),
         R"({"tower_level":4, "stage":{"stage_id":50004}})",
         {Scored("Complete Tower/Normal/Floor4", power), "event battle_completion", "TowerClear 1", "TowerLevel 4"}},
        {New<Packet_StageQuick>(1),
         R"({"stage":{"stage_id":40001}})",
         {Scored("Complete DailyDungeon/Fountain/Floor1", power), "event battle_completion", "AstronHealthClear 1",
          "AstronClear 1"}},
        {ending("1"),
         R"({"level":13, "stage_result":{"is_level_up":true}, "stage":{"stage_id":999999}})",
         {"event battle_completion", "AccountLevel 13"}},
    });
}

TEST_F(Answers, OfABattleFirstTellWhereEverybodyStood) {
    // Both kinds of battle go through the same checks, so the result screen can rely on one form
    // of message.
    for (const auto& packet : List<Ref<Packet_Base>>{New<Packet_StageComplete>(1), New<Packet_PvP_BattleComplete>()}) {
        const BusLog bus{Event_Battle_ResultPreInfo};
        Effects(packet, R"({"level":13, "updated_heroes":[{"hero_id":8, "level":1}, {"hero_id":2, "level":11}]})");
        // The message was sent before the answer was applied, so it says level 12 although the
        // answer brings 13. Character 8 is missing from it because the player did not own it
        // before the battle.
        const auto before = bus.Last(Event_Battle_ResultPreInfo).As<Msg_BattleResultPreInfos>();
        EXPECT_EQ(before->UserLevel, 12);
        ASSERT_EQ(before->ZovurariInfos.Count(), 1);
        // The level is a copy from before the battle. CurrentData belongs to the player and has
        // moved on to 11 by now, so the screen can show the step from 10 to 11.
        EXPECT_EQ(before->ZovurariInfos[0]->Level, 10);
        EXPECT_EQ(before->ZovurariInfos[0]->CurrentData->Level, 11);
    }
}

TEST_F(Answers, OfTheArenas) {
    // The single arena and the one with three teams report different powers, so both are needed
    // for the lines below.
    const int power = user->PvPData->AttackTeam->Power();
    const int groupPower = user->PvP3vs3Data->AttackTeamPower();
    // With null for both records the player keeps those of the demo, and the reports come from the
    // packet and the rest of the answer.
    const char* const same = R"({"pvp_user":null, "group_pvp_user":null})";
    // One star wins in the single arena, but with three teams it takes two, so the same star 1 is
    // a defeat there. The 20 coins, from 80 to 100, are reported as pay for playing and as a
    // reward. A quick battle reports its start and its completion together and counts as one
    // challenge. A battle of revenge reports nothing when it starts.
    Expect({
        {New<Packet_PvP_Battle>(),
         same,
         {"Sink 1 ArenaTicket Play/PvPPlay", Scored("Start Arena/Fight/CenterEnemy", power), "event arena_battle",
          "ArenaChallenge 1"}},
        {New<Packet_PvP_BattleRevenge>(), same, {}},
        {Asking<Packet_PvP_BattleComplete>(R"({"star":1})"),
         R"({"pvp_user":null, "arena_coin":100, "highest_grade_reward_cash":50})",
         {"Source 50 Meteor Reward/PvPRankAchive", Scored("Complete Arena/Fight/CenterEnemy", power),
          "Source 20 ArenaCoin PlayReward/PvPPlay", "Source 20 ArenaCoin Reward/PvPPlay", "ArenaVictory 1"}},
        {New<Packet_PvP_BattleComplete>(), same, {Scored("Fail Arena/Fight/CenterEnemy", power), "ArenaDefeat 1"}},
        {New<Packet_PvP_Quick>(),
         same,
         {"Sink 1 ArenaTicket Play/PvPPlay", Scored("Start Arena/Sweep/CenterEnemy", power),
          Scored("Complete Arena/Sweep/CenterEnemy", power), "event arena_battle", "ArenaChallenge 1"}},
        {New<Packet_GroupArenaBattleStart>(), "{}", {Scored("Start Arena3vs3/Fight/CenterEnemy", groupPower)}},
        {Asking<Packet_GroupArenaBattleComplete>(R"({"star":1})"),
         same,
         {Scored("Fail Arena3vs3/Fight/CenterEnemy", groupPower)}},
        {Asking<Packet_GroupArenaBattleComplete>(R"({"star":2})"),
         same,
         {Scored("Complete Arena3vs3/Fight/CenterEnemy", groupPower)}},
    });
}

TEST_F(Answers, OfTheArenasLeaveTheGradesForTheResultScreen) {
    // Reads several keys into one list, so that the old grade, the new one and the reward are
    // compared together.
    const auto left = [](auto... keys) { return std::vector{UIStateInfoManager::GetInfo(keys)...}; };
    Deliver(New<Packet_PvP_Quick>(), R"({"pvp_user":{"grade":5}, "highest_grade_reward_cash":0})");
    Deliver(New<Packet_GroupArenaBattleComplete>(), R"({"group_pvp_user":{"grade":7}, "highest_grade_reward_cash":9})");
    // The old grade has to be kept before the answer replaces it in the player's data. A reward of
    // 0 is stored as 0, since the answer did name it.
    EXPECT_THAT(left(State::PvP_Result_PrevGrade, State::PvP_Result_CurrentGrade, State::PvP_Result_GradeReward),
                ElementsAre(Any(2), Any(5), Any(0)));
    EXPECT_THAT(
        left(State::PvP3vs3_Result_PrevGrade, State::PvP3vs3_Result_CurrentGrade, State::PvP3vs3_Result_GradeReward),
        ElementsAre(Any(1), Any(7), Any(9)));

    // This answer names no reward, so the 0 left by the quick battle is removed. The result screen
    // would otherwise find a value from an earlier battle.
    Deliver(New<Packet_PvP_BattleComplete>(), "{}");
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(State::PvP_Result_GradeReward));
}

TEST_F(Answers, OfTheGuildCountVisitsAndClearItsName) {
    const auto visits = [&] { return user->GetAchievementInfo(static_cast<int>(Type_Achievement::GuildVisit))->daily; };
    const auto signIn = New<GuildPacket_LogIn>();
    // Signing in without a guild id means that the player has no guild, which is not a visit.
    MessageManager::SendMessageImmediate(Response_Net_Guild, signIn);
    EXPECT_EQ(visits(), 0);

    // The same packet now carries an id and counts as the first visit. Creating a guild counts as
    // the second.
    signIn->Response->Guild->guild_id = "g";
    MessageManager::SendMessageImmediate(Response_Net_Guild, signIn);
    MessageManager::SendMessageImmediate(Response_Net_Guild, New<GuildPacket_Create>());
    EXPECT_EQ(visits(), 2);

    // A name has to be set first, or its absence after leaving would prove nothing.
    user->SetGuildName("Lamplit");
    MessageManager::SendMessageImmediate(Response_Net_Guild, New<GuildPacket_Leave>());
    EXPECT_TRUE(user->GuildName.IsEmpty());
}
