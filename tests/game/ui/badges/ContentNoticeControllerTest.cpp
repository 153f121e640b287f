/*
 * Changes a demo player's data step by step and checks which notices and warnings the controller
 * turns on or off in response. Most tests hand a list of steps to Walk, which applies a change,
 * asks the controller over the message bus and compares the difference from the previous answer
 * with an expected string. The steps build on each other, so their order matters and a step
 * inserted in the middle can alter the ones after it. Tables are replaced before the walk with a
 * few rows, partly to set thresholds and partly to keep unrelated notices out of the strings. The
 * last two tests look at when the controller broadcasts and at how a badge displays the result.
 */
#include "game/ui/badges/ContentNoticeController.h"

#include <set>

#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/ServerSetting.h"
#include "game/net/records/ShopRecords.h"
#include "game/net/records/UserRecords.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/AccountTables.h"
#include "game/tables/ArenaTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EventTables.h"
#include "game/tables/GuildTables.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/MissionTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StoryTables.h"
#include "game/ui/badges/UICommonContentNotice.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Tables.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Saved = SaveManager::Key;
using Visited = UIStateInfoManager::Key;

class Notices : public testing::Test {
protected:
    /// Announces a change of the data, and gives the kinds that have turned pending ("+Mail") or checked ("-Mail")
    /// since the last call. Warnings stand behind a "!".
    std::string Changes() {
        // Both events carry the player: one hands over the record, the other tells that it has
        // changed. The log is opened after them, so it holds just what the two requests bring. The
        // answers are read without stepping a frame, so the controller has to reply within Send.
        Send(Event_Info_UserData, user);
        Send(Event_InfoUpdate_UserData, user);
        const BusLog answers;
        Send(Request_Notice_ContentInfo);
        Send(Request_Notice_ContentWarningInfo);

        std::vector<std::string> changes;
        const auto note = [&](const std::string& name, bool checked) {
            // Reports transitions only. Erase returns 1 if the kind was pending, and insert yields
            // true if it was not, so a kind that keeps its state adds nothing. With one gift
            // waiting, the first call gives "+Mail" and the next gives an empty string.
            if (checked ? _pending.erase(name) : _pending.insert(name).second)
                changes.push_back((checked ? "-" : "+") + name);
        };
        const auto notices = answers.Last(Response_Notice_ContentInfo).As<ContentNoticeController::ContentNoticeInfo>();
        // The names come out in the order of the enumerators, notices before warnings, and not in
        // the order in which things happened. Expected strings have to be written in that order.
        for (const auto kind : EnumValues<Type_ContentNotice>()) note(EnumName(kind), notices->IsChecked(kind));
        const auto warnings =
            answers.Last(Response_Notice_ContentWarningInfo).As<ContentNoticeController::ContentNoticeWarningInfo>();
        for (const auto kind : EnumValues<Type_ContentWarningNotice>())
            note("!" + EnumName(kind), warnings->IsChecked(kind));
        return fmt::format("{}", fmt::join(changes, " "));
    }

    // The default of place is evaluated where the step is written in the list, so a failure names
    // the line of that step instead of a line inside Walk.
    struct Step {
        std::function<void()> change;
        std::string expected;
        std::source_location place = std::source_location::current();
    };

    /// One after the other, from the state that the test has set up.
    void Walk(const std::vector<Step>& steps) {
        // Swallows what the demo player and the test's setup have pending from the start. That is
        // why a first step can expect "-Gacha_Free" without an earlier "+Gacha_Free".
        Changes();
        for (const Step& step : steps) {
            step.change();
            EXPECT_EQ(Changes(), step.expected) << "in line " << step.place.line();
        }
    }

    // Members are built in this order: the controller is there before any data is sent, and user
    // has to precede activity, which refers into it. Both references stay bound to the objects
    // found here, so a test may change those records but must not replace them.
    const Ref<ContentNoticeController> controller =
        GameObject::Create("Notices")->AddComponent<ContentNoticeController>();
    const Ref<Data_User> user = DemoPlayer();
    Network::UserActivityInfo& activity = *user->ActivityInfo;
    Network::ServerSetting& server = *GameDefine::Instance()->ServerSetting;

private:
    // Empty at first, so the first call of Changes lists all that is pending with a "+".
    std::set<std::string> _pending;
};

} // namespace

// Pairs of steps enclose a threshold: 9999 is too little for AstronReward and 10000 is enough, and
// two event plays keep the warning that the third removes. A subscription with a reward stays
// silent until it also has an expiry.
TEST_F(Notices, FollowCountersAndFlags) {
    const auto subscription = New<Network::SubscriptionInfo>();
    subscription->has_reward = true;
    Walk({
        {[&] { user->RankingInfo->user_reward_avail = true; }, "+UserRankReward"},
        {[&] { user->GiftCount = 1; }, "+Mail"},
        {[&] { user->SetZovurariProductionInfo(0, 0, 3600, false, 2); }, "+ZovurariProduction"},
        {[&] { user->AstronProgress = 9999; }, ""},
        {[&] { user->AstronProgress = 10000; }, "+AstronReward"},
        {[&] { activity.daily_play_free_gacha = true; }, "-Gacha_Free"},
        {[&] { user->VaultData->AddCount(); }, "+VaultCount"},
        {[&] { user->SubscriptionInfos.Add(subscription); }, ""},
        {[&] { subscription->expires = 1; }, "+Subscription"},
        {[&] { user->PvPTicket = 0; }, "-!PvPPlay"},
        {[&] { user->AstronTicket = 0; }, "-!DailyDungeonPlay"},
        {[&] { user->DailyPlayEventStage = 2; }, ""},
        {[&] { user->DailyPlayEventStage = 3; }, "-!DailyHalloweenPlay"},
    });
}

// Covers the rewards for reaching a level and those of a bought package, which share the one
// notice UserReward.
TEST_F(Notices, OfLevelRewardsCountOnlyThePackageOfThePlayersLevel) {
    SetTable<Table_Account_reward>({"account_level", "13", "14", "90", "15"});
    SetTable<Table_Package_account_reward>({"account_level", "5", "40"});
    SetTable<Table_Shop>({"id,product_id", "1000,first", "1001,second"});
    // A story without conditions keeps the Story notices out of the strings when the level rises.
    SetTable<Table_Story>({"id", "1"});
    // The walk passes level 20, where the 3vs3 arena starts to count. No tickets and a play count
    // below zero keep its warning and its daily reward out of the strings.
    user->PvP3vs3Ticket = 0;
    user->PvP3vs3Data->PvPDailyPlayCount = -1;
    const auto inLocker = New<Network::VaultInfo>();
    inLocker->product_id = "second";
    // At level 30 the purchase of 1000 counts, at level 31 that of 1001 is asked for. Taking level
    // reward 14 changes nothing at 30, because package reward 5 still waits. At 31 the notice goes
    // although reward 15 is not taken: its row stands behind 90, which is out of reach, and is not
    // counted. A product still in the vault counts as not bought. Once 5 is taken, 40 is too high
    // for level 31.
    Walk({
        {[&] { activity.shop_purchases.Add(1000); }, ""}, // below the first reward
        {[&] { user->Level = 30; }, "+UserReward"},
        {[&] { user->LevelReward = 14; }, ""},
        {[&] { user->Level = 31; }, "-UserReward"},
        {[&] { activity.shop_purchases.Add(1001); }, "+UserReward"},
        {[&] { user->VaultData->Vaults.Add(inLocker); }, "-UserReward"},
        {[&] { user->VaultData->Vaults.Clear(); }, "+UserReward"},
        {[&] { user->LevelPRewardIds.Add(5); }, "-UserReward"},
    });
}

// Lifetime, daily and weekly progress of the same counter feed three separate notices, and the
// marks of what has been completed are kept apart in the same way.
TEST_F(Notices, OfAchievementsAndMissionsGoWhenTheRewardIsTaken) {
    SetTable<Table_Achievement>({"id,achievement_type,achievement_count", "1,38,5", "2,38,9", "3,39,1"});
    SetTable<Table_Daily_mission>({"id,achievement_type,achievement_count", "1,38,2"});
    SetTable<Table_Weekly_mission>({"id,achievement_type,achievement_count", "1,38,2"});
    SetTable<Table_Mission>({"id,mission_stage_id,mission_count", "1,777,0", "2,1011,2"});
    // Day 99 is never reached here, so the counters raised below cannot bring up the goal notices.
    SetTable<Table_Goal_event>({"id,day", "1,99"});
    const auto counter = user->GetAchievementInfo(38);
    // Type 39 reaches its count of 1 in the first step and still raises nothing, nor does it hold
    // the notice once achievement 1 is taken. With a lifetime of 5, achievement 2 is short of its
    // 9. For missions the stage's state is compared with the count: 1 of 2 is silent, 2 of 2 is
    // pending. The row for stage 777 asks for 0 and raises nothing.
    Walk({
        {[&] { user->GetAchievementInfo(39)->lifetime = 1; }, ""},
        {[&] { counter->lifetime = 4; }, ""},
        {[&] { counter->lifetime = 5; }, "+Achievement"},
        {[&] { user->CompleteAchievements.Add(1); }, "-Achievement"},
        {[&] { counter->daily = 2; }, "+DailyMission"},
        {[&] { counter->weekly = 2; }, "+WeeklyMission"},
        {[&] { activity.daily_complete_missions.Add(1); }, "-DailyMission"},
        {[&] { activity.weekly_complete_missions.Add(1); }, "-WeeklyMission"},
        {[&] { user->SetStageState(1011, 1); }, ""},
        {[&] { user->SetStageState(1011, 2); }, "+Mission"},
        {[&] { user->CompleteStageMissions.Add(2); }, "-Mission"},
    });
}

TEST_F(Notices, OfExplorationsAndBuildingsNeedTheContent) {
    SetTable<Table_Mission>({"id", "1"});
    SetTable<Table_Account_reward>({"account_level", "99"});
    SetTable<Table_Story>({"id", "1"});
    // Without tickets these two warnings are off from the start, so they cannot turn up in the
    // step that lowers the level.
    user->PvPTicket = user->AstronTicket = 0;
    server.world_daily_limit = 2;
    const Ref<Data_World> world = user->GetWorldData(2);
    // The search warning needs the Beginner stages of world 2 to be played and a search left for
    // the day. At 2 of 2 it goes; at 1 of 2 it stays away while a search runs for 60 and also
    // while a finished one waits to be collected. The "_2" in SearchFinish_2 is the number of the
    // world.
    Walk({
        {[&] {
             for (const auto& stage : world->GetStages(Type_Stage::Beginner)) stage->PlayCount = 1;
         },
         "+!SearchEnable"},
        {[&] { activity.daily_world_count = 2; }, "-!SearchEnable"},
        {[&] { activity.daily_world_count = 1, world->SetSearchRemainingTime(60); }, ""},
        {[&] { world->SetSearchRemainingTime(0); }, "+SearchFinish +SearchFinish_2"},
        {[&] { activity.building_rewards = {0, 1, 2}; },
         "-BuildingReward_Mine -BuildingReward_Key -BuildingReward_Factory"},
        {[&] { activity.building_rewards.Add(3); }, "-BuildingReward -BuildingReward_Energy"},
        {[&] { activity.building_rewards.Remove(1); }, "+BuildingReward +BuildingReward_Key"},
        {[&] { user->Level = 3; }, "-SearchFinish -BuildingReward -BuildingReward_Key -SearchFinish_2"},
    });
}

// Both arenas use the same kind of record, so the numbers are chosen to expose a mix-up of tables:
// 19 wins would satisfy both weekly rows of the single arena, 5 and 10, but fall short of the
// group's 20.
TEST_F(Notices, OfEachArenaFollowItsOwnTablesAndRecord) {
    SetTable<Table_Pvp_reward_week>({"index,pvp_point", "1,5", "2,10"});
    SetTable<Table_Pvp_reward_daily>({"index,pvp_play_count", "1,1", "2,3"});
    SetTable<Table_Pvp_TtT_reward_week>({"index,pvp_point", "1,20"});
    SetTable<Table_Pvp_TtT_reward_daily>({"index,pvp_play_count", "1,7"});
    SetTable<Table_Account_reward>({"account_level", "99"});
    SetTable<Table_Story>({"id", "1"});
    Data_PvPStanding& single = *user->PvPData;
    Data_PvPStanding& group = *user->PvP3vs3Data;
    // A taken reward is stored as the index of its row. With daily reward 1 taken, 3 plays reach
    // row 2 and the notice comes. The group's progress is complete except for the weekly wins, yet
    // nothing shows until level 20 opens that arena; the twentieth win then adds the weekly
    // notice.
    Walk({
        {[&] { single.PvPWeeklyWinCount = 5; }, "+PvPWeekyReward"},
        {[&] { single.PvPWeeklyPlayReward = 1; }, "-PvPWeekyReward"},
        {[&] { single.PvPDailyPlayCount = 3, single.PvPDailyPlayReward = 1; }, "+PvPDailyReward"},
        {[&] { single.IsEnablePvPWeeklyGradeReward = true; }, "+PvPGradeReward"},
        {[&] { group.PvPWeeklyWinCount = 19, group.PvPDailyPlayCount = 7, group.IsEnablePvPWeeklyGradeReward = true; },
         ""},
        {[&] { user->Level = 20; }, "+PvP3vs3DailyReward +PvP3vs3GradeReward +!PvP3vs3Play"},
        {[&] { group.PvPWeeklyWinCount = 20; }, "+PvP3vs3WeekyReward"},
    });
}

TEST_F(Notices, WarnOfEmptySlots) {
    // Puts 1 to 4 into the four slots. A slot set to 0 is empty.
    const auto fill = [](const List<Ref<Data_Team_Zovurari>>& teams) {
        for (const auto& team : teams)
            for (int slot = 0; slot < 4; ++slot) team->SetSlot(slot, slot + 1);
    };
    // A newly added team whose slots have not been set raises no warning, while a single gap in
    // the team at index 3 does. The arenas look at attack and defence together: filling the 3vs3
    // attack teams alone changes nothing, and a null entry in the list counts as a gap.
    Walk({
        {[&] { fill(user->ZovurariTeamList); }, "-!TeamWarning"},
        {[&] { user->ZovurariTeamList.Add(New<Data_Team_Zovurari>(4)); }, ""},
        {[&] { user->GetTeamByIndex(3)->SetSlot(2, 0); }, "+!TeamWarning"},
        {[&] { fill({user->PvPData->DefenseTeam}); }, "-!TeamWarning_PvP"},
        {[&] { user->PvPData->AttackTeam->SetSlot(0, 0); }, "+!TeamWarning_PvP"},
        {[&] { fill(user->PvP3vs3Data->AttackTeams); }, ""},
        {[&] { fill(user->PvP3vs3Data->DefenseTeams); }, "-!TeamWarning_PvP3vs3"},
        {[&] { user->PvP3vs3Data->AttackTeams.Add(nullptr); }, "+!TeamWarning_PvP3vs3"},
    });
}

TEST_F(Notices, OfCharactersAreAlsoStoredForTheList) {
    // The third character's cost names no item for its affiliation.
    SetTable<Table_Advancement_cost>(
        {"grade_id,advancement_id,need_main_item_id,need_main_item_count,need_item1,need_item2,need_item3,gold",
         "3,1,9,999,0,0,0,0", "3,0,70#71,2,1,3,1,9999999", "1,0,70#71,2,0,0,0,0"});
    SetTable<Table_Story>({"id", "1"});
    for (const int id : {1, 2, 3}) user->GetZovurari(id)->Level = 20;
    // Two of each is enough except for item 21, of which the grade 3 row asks for three through
    // need_item2. The first step supplies the missing one.
    for (const int item : {20, 21, 22, 70}) user->SetItem(item, 2);
    // Item 71 changes no notice, since the awakening warning is already on. Rebirth needs an owned
    // character and ends at the maximum. Pieces matter for characters not yet owned: 40 for
    // character 1, who is owned, are silent, while character 6 is silent at 39 and ready at 40.
    Walk({
        {[&] { user->SetItem(21, 3); }, "+!Sorvel_Awake"},
        {[&] { user->SetItem(71, 2); }, ""},
        {[&] { user->GetZovurari(6)->Avatar = 1; }, ""}, // not owned
        {[&] { user->GetZovurari(4)->Avatar = 1; }, "+!Sorvel_Rebirth"},
        {[&] { user->GetZovurari(4)->Rebirth = GameDefine::Zovurari_MaxRebirth; }, "-!Sorvel_Rebirth"},
        {[&] { user->GetZovurari(5)->Awaken = 5; }, "+ZovurariReward"},
        {[&] { user->GetZovurari(5)->AwakenReward = true; }, "-ZovurariReward"},
        {[&] { user->GetZovurari(6)->Piece = 39, user->GetZovurari(1)->Piece = 40; }, ""},
        {[&] { user->GetZovurari(6)->Piece = 40; }, "+ReadyZovurari"},
        {[&] { SaveManager::AddStringListItem(Saved::NewZovuraris, "5"); }, "+!NewZovurari"},
    });
    // The notice alone cannot tell how many characters are ready, so the stored list is checked: 1
    // and 2 are in it, joined by "#", and 3 is not.
    EXPECT_EQ(SaveManager::GetString(Saved::ReadyAwakeZovuraris), "1#2");
    // Character 4 was ready for rebirth for one step only. Afterwards the key itself is gone, not
    // just its content.
    EXPECT_FALSE(SaveManager::HasKey(Saved::ReadyRebirthZovuraris));
}

TEST_F(Notices, OfStoriesSkipWhatCannotBeRead) {
    // Parts and their conditions are matched by position between two "#" lists. In story 4 the
    // part "x" is no number, 41 has the unreadable condition "y" and 42 has none at all. Story 3
    // names a character that does not exist, and story 5 has a type without a notice.
    SetTable<Table_Story>({"id,image,story_type,story_condition,story_low_num,low_condition", "1,,1,13,10#11,1#14",
                           "2,pip,2,1,20#21,0#3", "3,nobody,2,0,30,0", "4,,1,0,x#41#42,1#y", "5,,3,0,50,0"});
    SetTable<Table_Account_reward>({"account_level", "99"});
    // Walk would swallow whatever is pending at the start, so the unreadable rows are checked
    // here, before it runs.
    EXPECT_THAT(Changes(), testing::Not(testing::HasSubstr("Story")));
    // Level 13 opens story 1 with part 10, while part 11 waits for level 14. Awakening character 2
    // opens part 20, but part 21 needs 3. Taking 10 removes only Story_Main because 20 still holds
    // the general notice; level 14 then brings up part 11.
    Walk({
        {[&] { user->Level = 13; }, "+Story +Story_Main"},
        {[&] { user->GetZovurari(2)->Awaken = 1; }, "+Story_Zovurari"},
        {[&] { user->StoryRewardIds.Add(10); }, "-Story_Main"},
        {[&] { user->StoryRewardIds.Add(20); }, "-Story -Story_Zovurari"},
        {[&] { user->Level = 14; }, "+Story +Story_Main"},
    });
}

TEST_F(Notices, OfTheGuildGoWhenThePlayerLeavesIt) {
    SetTable<Table_Guild_mission>({"id,achievement_type,achievement_count,exp", "1,25,1,10", "2,9,3,20"});
    // The walk raises a daily counter, and a mission row without a type keeps DailyMission out of
    // the strings.
    SetTable<Table_Daily_mission>({"id", "1"});
    server.guild_stage_free_play = 1;
    const auto guild = New<Data_Guild>();
    guild->WaitingMembers.Add(nullptr);
    // Sent once. The steps below change the same guild object, and the controller sees the changes
    // without another event.
    Send(Event_Net_UpdateGuildData, guild);
    // The owner alone is told of waiting members, and only their number counts, so null entries
    // will do. Leaving the guild is done by emptying the name: the notice goes although the
    // waiting list still has an entry.
    Walk({
        {[&] { user->GuildName = "Wicks"; }, "+Guild +!DailyGuildQuestPlay"},
        {[&] { activity.guild_attendance_reward = true; }, ""}, // the visit needs no progress
        {[&] { activity.daily_guild_complete_missions.Add(1); }, "-Guild"},
        {[&] { user->GetAchievementInfo(9)->daily = 3; }, "+Guild"},
        {[&] { activity.daily_guild_complete_missions.Add(2); }, ""}, // the reward for all of them waits
        {[&] { activity.guild_mission_reward = true; }, "-Guild"},
        {[&] { guild->OwnerID = user->UserId(); }, "+WaitingMembers"},
        {[&] { guild->WaitingMembers.Clear(); }, "-WaitingMembers"},
        {[&] { guild->WaitingMembers.Add(nullptr); }, "+WaitingMembers"},
        {[&] { user->GuildName = ""; }, "-WaitingMembers -!DailyGuildQuestPlay"},
    });
}

TEST_F(Notices, OfWhatIsNewGoOnceItHasBeenSeen) {
    SetTable<Table_Shop>({"id,place_type", "1,1", "2,6", "3,6", "4,9"});
    SetTable<Table_Lobby_back_info>({"index", "1", "4"});
    // The controller compares this text with the current time, so the tests use years far from the
    // present on either side.
    const auto nextOffers = [](const String& date) { SaveManager::SetString(Saved::RandomShopNextOpenDate, date); };
    // The saved lists hold what has been seen, in any order: "1#2" leaves product 3 of the Comet
    // shop new, while "3#2" covers both of its products. The row with place type 9 raises nothing.
    // A date that cannot be read leaves the pending notice as it is. Ids in the read list that
    // were never announced, such as 7, do no harm.
    Walk({
        {[&] { Send(Call_Intro_Show); }, "+Shop_Package_Special +Shop_Comet -NewLobbyItem_BGM"},
        {[&] { SaveManager::SetString(Saved::New_ShopGoods_Comet, "1#2"); }, ""},
        {[&] { SaveManager::SetString(Saved::New_ShopGoods_Comet, "3#2"); }, "-Shop_Comet"},
        {[&] { user->WallpaperIDs = {1, 2, 3, 4}; }, ""},
        {[&] { user->WallpaperIDs.Add(5); }, "+NewLobbyItem"},
        {[&] { SaveManager::SetString(Saved::New_LobbyBack, "5"); }, "-NewLobbyItem"},
        {[&] { nextOffers("2999-01-01 00:00:00"); }, "-RandomShopNewOpen"},
        {[&] { nextOffers("2001-01-01 00:00:00"); }, "+RandomShopNewOpen"},
        {[&] { nextOffers("some day"); }, ""},
        {[&] { SaveManager::SetString(Saved::NewNotice, "5#6"); }, "+!Notice"},
        {[&] { SaveManager::SetString(Saved::ReadNotice, "6#5#7"); }, "-!Notice"},
    });
}

TEST_F(Notices, OfEventsFollowTheServerAndTheDaysVisits) {
    const auto contents = New<Network::Packet_GameContens>();
    contents->SetResponseJsonText(R"({"lustrel_pass":{"contents":[{"id":10},{"id":20}]}})");
    // An event can be silenced by the server's switch or by a visit noted in the UI state. The
    // pass needs both the points and the contents from the packet, so 10 points alone are silent.
    // Id 10 is then reached and 20 is not. Item 10003 opens a second, premium reward for the same
    // id, which is taken separately.
    Walk({
        {[&] { user->AttendanceInfo->attendance_has_reward = true; }, "+MonthAttendance"},
        {[&] { server.disable_attendance = true; }, "-MonthAttendance"},
        {[&] { server.disable_exchange_shop_101 = true; }, "-Event_Trade"},
        {[&] { UIStateInfoManager::SetInfo(Visited::Notice_Event_Halloween_Trade, true); }, "-Event_Halloween_Trade"},
        {[&] { user->EventPoint = 99; }, ""},
        {[&] { user->EventPoint = 100; }, "+Event_Roulette"},
        {[&] { UIStateInfoManager::SetInfo(Visited::Notice_Event_Roulette, true); }, "-Event_Roulette"},
        {[&] { user->LustrelPassPoint = 10; }, ""},
        {[&] { Send(Response_Net_Packet, contents); }, "+Event_LustrelPass"},
        {[&] { user->LustrelPassRewardIDs.Add(10); }, "-Event_LustrelPass"},
        {[&] { user->SetItem(10003, 1); }, "+Event_LustrelPass"},
        {[&] { user->LustrelPassPremiumRewardIDs.Add(10); }, "-Event_LustrelPass"},
    });
}

TEST_F(Notices, OfGoalsCountUpToToday) {
    SetTable<Table_Goal_event>({"id,day,achievement_type,achievement_value", "1,1,28,1", "2,2,40,5", "3,9,40,5"});
    SetTable<Table_Goal_event_reward>({"point", "100", "200"});
    Network::UserAttendanceInfo& event = *user->AttendanceInfo;
    // Progress made early waits for its day: goal 2 is fulfilled on day 1 but shows up once the
    // day is 9. Goal 3 has no notice of its own in the strings and holds just the general one.
    // Points count in the same general notice: 150 reach the reward at 100 but not the one at 200.
    Walk({
        {[&] { event.goal_day = 1; }, "+Event_Goal +Event_Goal_1"},
        {[&] { event.goal_reward_ids.Add(1); }, "-Event_Goal -Event_Goal_1"},
        {[&] { user->GetAchievementInfo(40)->lifetime = 5; }, ""},
        {[&] { event.goal_day = 9; }, "+Event_Goal +Event_Goal_2"},
        {[&] { event.goal_reward_ids.Add(2); }, "-Event_Goal_2"},
        {[&] { event.goal_reward_ids.Add(3); }, "-Event_Goal"},
        {[&] { event.goal_point = 150; }, "+Event_Goal"},
        {[&] { event.goal_point_ids.Add(100); }, "-Event_Goal"},
    });
}

TEST_F(Notices, AreBroadcastAFrameLaterAndKeepToTheFirstPlayer) {
    BusLog sent{Event_Notice_ContentInfo, Event_Notice_ContentWarningInfo};
    // Checks first that nothing is sent within Send itself, then steps a frame and gives what has
    // arrived by then.
    const auto sentAfter = [&](MessageID id, const Any& data) {
        sent.Clear();
        Send(id, data);
        EXPECT_THAT(sent.Ids(), IsEmpty());
        StepFrames();
        return sent.Ids();
    };
    const auto both = ElementsAre(Event_Notice_ContentInfo, Event_Notice_ContentWarningInfo);
    // Before the controller has a player an update is ignored, and receiving the player does not
    // broadcast by itself either. Only the events after that do.
    EXPECT_THAT(sentAfter(Event_InfoUpdate_UserData, user), IsEmpty());
    EXPECT_THAT(sentAfter(Event_Info_UserData, user), IsEmpty());
    EXPECT_THAT(sentAfter(Event_UI_Show, "UILobby"), both);
    EXPECT_THAT(sentAfter(Call_ContentNotice_Update, nullptr), ElementsAre(Event_Notice_ContentInfo));

    // This second player has three gifts, so a controller that switched to it would show Mail as
    // pending.
    const Ref<Data_User> other = DemoPlayer(R"({"gift_count":3})");
    Send(Event_Info_UserData, other);
    EXPECT_THAT(sentAfter(Event_InfoUpdate_UserData, other), both);
    const auto notices = sent.Last(Event_Notice_ContentInfo).As<ContentNoticeController::ContentNoticeInfo>();
    EXPECT_TRUE(notices->IsChecked(Type_ContentNotice::Mail));

    // The object from the earlier broadcast is asked again, without a new one being fetched. The
    // controller keeps updating the same object, and the end of the login sync does so at once,
    // without a frame in between.
    user->GiftCount = 1;
    Send(Event_Login_SyncEnd);
    EXPECT_FALSE(notices->IsChecked(Type_ContentNotice::Mail));
}

TEST_F(Notices, ABadgeShowsWhatItWatchesUnlessItsOwnerTakesOver) {
    const Template look =
        TemplateFrom(R"({ "look": "NoticeBadge", "notices": ["VaultCount", "Mail"], "warnings": ["PvPPlay"] })");
    const auto badge = Instantiate(look)->GetComponent<UICommonContentNotice>();
    const auto marks = [&] { return std::pair(badge->Mark->IsActive(), badge->WarningMark->IsActive()); };
    const auto marksAfterChange = [&] {
        Send(Event_InfoUpdate_UserData, user);
        StepFrames();
        return marks();
    };
    // No player has been sent yet, so there is nothing to show.
    EXPECT_EQ(marks(), std::pair(false, false));

    // Any badge that appears refreshes the first mark of all.
    user->GiftCount = 1;
    Send(Event_Info_UserData, user);
    Instantiate(look);
    EXPECT_EQ(marks(), std::pair(true, false));

    user->GiftCount = 0;
    EXPECT_EQ(marksAfterChange(), std::pair(false, true));

    badge->AddNotice({Type_ContentNotice::Mail, Type_ContentNotice::Gacha_Free});
    // Mail is already watched and is not added twice: VaultCount, Mail and Gacha_Free make three.
    // The mark comes on through Gacha_Free, which the demo player has pending, since the gift
    // count is back at 0.
    EXPECT_EQ(badge->CheckRewards.Count(), 3);
    EXPECT_EQ(marksAfterChange(), std::pair(true, true));

    // While forced, the marks follow the owner's wishes, so the warning stays off although PvPPlay
    // is pending. Ending the force brings back what the badge watches, including the warning that
    // was switched off.
    badge->SetForceVisible(true);
    badge->SetVisibleWarning(false);
    EXPECT_EQ(marksAfterChange(), std::pair(true, false));
    badge->SetForceVisible(false);
    EXPECT_EQ(marksAfterChange(), std::pair(true, true));
}
