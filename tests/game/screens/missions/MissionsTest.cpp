/*
 * Tests the mission book, the account level screens and the counting of event missions. The tests
 * replace game tables, write progress straight into the user's data, then open a screen or send a
 * message and play the server's answer. Results are mostly read back as short strings, so one
 * comparison covers order, progress and state together. Tables have to be set before the screen or
 * controller that reads them is started, and AnnounceChange has to follow a direct change to the
 * user before an open screen is checked again.
 */
#include "game/core/Type_Navigation.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/skills/Data_Skill.h"
#include "game/screens/missions/AchievementPages.h"
#include "game/screens/missions/AchievementTermsController.h"
#include "game/screens/missions/account/LevelTrack.h"
#include "game/tables/AccountTables.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/EventTables.h"
#include "game/tables/MissionTables.h"
#include "game/tables/StageTables.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "tests/game/screens/missions/RewardScreens.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Kind = MissionBook::Kind;

class Missions : public RewardScreens {
protected:
    /// "102 15/20", with "!" while it can be claimed and "+" once it is.
    Texts Entries(Kind kind) const {
        Texts lines;
        for (const Ref<MissionEntry>& entry : MissionBook::Describe(kind, user)) {
            // Finish is tested first because a claimed entry can have a full gauge too: it has to
            // read "1 1/1+", not "1 1/1!".
            const char* mark = entry->Finish ? "+" : entry->Complete ? "!" : "";
            lines.push_back(fmt::format("{} {}/{}{}", entry->ID, entry->CurGage, entry->MaxGage, mark));
        }
        return lines;
    }

    // Takes the counters as a JSON array. The book asks for them when it opens, and its tabs
    // appear only after the answer.
    void OpenBook(const String& counters = "[]") {
        stage.Open(WindowUIName::Achievement);
        Answer<Packet_Achievements>(R"({"achievements": )" + counters + "}");
    }
};

class EventMissionTerms : public RewardScreens {
protected:
    EventMissionTerms() {
        // Stage 70 uses placement 7, where enemy 50 stands twice and enemy 51 once; the row of
        // placement 8 must not be counted. Among the missions, 1 and 2 name each other as next, 3
        // names 99, which has no row, and 7 has the term 555, which never makes progress here.
        SetTable<Table_Stage_enemy_placement>({"stage_id,enemy_id", "7,50", "7,50", "8,50", "7,51"});
        SetTable<Table_Stage>({"id,world_id,stage_enemy_data", "70,3,7"});
        SetTable<Table_Achievement_terms>({"id,terms_1,terms_1_param_1,terms_1_param_2,achievement_count,next_id",
                                           "1,102,50,0,1,2", "2,102,50,0,9,1", "3,100,3,2,9,99", "4,2,101,0,9,0",
                                           "5,1,3,101,9,0", "6,200,1,0,99,0", "7,555,0,0,9,0", "8,203,2,0,9,0"});
        // Sent twice on purpose: a repeated start must not list or count a mission twice, as the
        // summaries with one line for each id show.
        Send(Call_Intro_Show);
        Send(Call_Intro_Show);
        AnnounceChange();
    }

    Texts Summary() const {
        Texts lines;
        const Ref<Msg_EventMissionInfo> summary = terms->CreateEventMissionInfo();
        for (const auto& mission : summary->ProgressMissions)
            lines.push_back(
                fmt::format("{}:{}{}", mission->TableData->id, mission->Value, mission->Complete ? "+" : ""));
        return lines;
    }

    // A member initializer runs before the constructor's body, so the controller already exists
    // when the body sends its messages.
    const Ref<AchievementTermsController> terms = stage.services->AddComponent<AchievementTermsController>();
};

} // namespace

TEST_F(Missions, ALadderShowsItsFirstOpenStepCountedFromTheOneBefore) {
    SetTable<Table_Achievement>({"id,achievement_type,achievement_count,next_id,achievenemt_title,achievement_explain",
                                 "1,9,10,2,ui_ok,ui_ok", "2,9,30,3,ui_ok,ui_ok", "3,9,60,0,ui_ok,ui_ok"});
    // The counts in the table are totals, while a step shows its own share. With 25 done and step
    // 1 claimed, step 2 shows 25 - 10 = 15 of 30 - 10 = 20. With 70 done, step 3 would have 70 -
    // 30 = 40 and is capped at 30. Claiming 2 without 1 still lists step 1. The field canClaimAll
    // is compared with the result of CanClaimAny.
    const struct {
        int lifetime;
        List<int> claimed;
        Texts shown;
        bool canClaimAll;
    } cases[] = {
        {4, {}, {"1 4/10"}, false},     {25, {1}, {"2 15/20"}, false}, {70, {1, 2}, {"3 30/30!"}, true},
        {30, {2}, {"1 10/10!"}, false}, {70, {1, 2, 3}, {}, false},
    };
    for (const auto& [lifetime, claimed, shown, canClaimAll] : cases) {
        user->GetAchievementInfo(9)->lifetime = lifetime;
        user->CompleteAchievements = claimed;
        EXPECT_EQ(Entries(Kind::Achievement), shown);
        EXPECT_EQ(MissionBook::CanClaimAny(Kind::Achievement, user), canClaimAll) << lifetime;
    }
}

TEST_F(Missions, FloorsAndCompanionsAreNotCountedLikeDeeds) {
    SetTable<Table_Achievement>({"id,achievement_type,achievement_count,achievenemt_title,achievement_explain",
                                 "1,4,10,ui_ok,deed_floor_explain", "2,12,3,ui_ok,ui_ok"});
    user->GetAchievementInfo(4)->lifetime = 9;
    // A floor is reached or not, so 9 towards floor 10 gives 0/1 instead of 9/10. Entry 2 stands
    // at 3/3 although no counter is set here for type 12. Being claimable, it moves ahead of entry
    // 1.
    EXPECT_THAT(Entries(Kind::Achievement), ElementsAre("2 3/3!", "1 0/1"));
    EXPECT_EQ(MissionBook::Describe(Kind::Achievement, user).Last()->Explanation, "Clear floor 10 of the tower");
}

TEST_F(Missions, DailyOnesAreListedFromClaimableToClaimed) {
    user->ActivityInfo->daily_complete_missions = {1};
    user->GetAchievementInfo(10)->daily = 4;
    // A weekly count must not leak into the daily list: apart from the claimable 6 and the claimed
    // 1, the entries stay at 0/1.
    user->GetAchievementInfo(9)->weekly = 4;
    EXPECT_THAT(Entries(Kind::DailyMission), ElementsAre("6 1/1!", "4 0/1", "3 0/1", "5 0/1", "2 0/1", "1 3/3+"));
}

TEST_F(Missions, EachLeadsToAPlaceWhereItIsDone) {
    for (const Kind kind : {Kind::Achievement, Kind::DailyMission, Kind::WeeklyMission})
        for (const Ref<MissionEntry>& entry : MissionBook::Describe(kind, user)) {
            // Cleared for each entry, so that the count of 1 below belongs to this entry alone.
            bus.Clear();
            MissionBook::GoToPlaceOf(entry->Type);
            StepFrames();
            EXPECT_EQ(bus.Count(Call_Navigation_Goto), 1) << entry->Name;
        }
}

TEST_F(Missions, StageMissionsEndWithTheFirstUnplayedStageAndStayInPlaceWhenClaimed) {
    user->SetStageState(1011, 5);
    user->SetStageState(1013, 1);
    user->SetStageState(1019, 1);
    user->CompleteStageMissions = {1};
    EXPECT_THAT(Entries(Kind::StageMission), ElementsAre("3 0/1", "2 1/1!", "1 1/1+"));

    user->SetStageState(1019, 0);
    OpenBook();
    Click({"Slot_1"});
    // A refusal has to leave the mission claimable, so the second click sends a second request.
    Refuse<Packet_StageMission>();
    Click({"Slot_1"});
    ASSERT_EQ(Sent<Packet_StageMission>().Count(), 2);
    Answer<Packet_StageMission>(R"({"complete_stage_missions": [1, 2], "rewards": [{"type": 2, "amount": 8}]})");
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x8"));
    // The claimed mission keeps its slot while the book is open, although a newly built list could
    // place it elsewhere. With nothing left to claim, ClaimAll is disabled.
    EXPECT_TRUE(IsShown("Slot_1/Complete"));
    EXPECT_TRUE(IsShown("ClaimAll/Disable"));
}

TEST_F(Missions, AStageMissionLeadsToItsBattleOnlyIfThatIsWithinReach) {
    user->SetStageState(1011, 1);
    user->SetStageState(1013, 0);
    user->CompleteStageMissions = {1};
    // Stage 1013 is unplayed in both passes, and only the state of 1012 differs. At 0 the click
    // ends at the stage list, at 1 it goes on to Stage_Ready.
    for (const int victoriesBefore : {0, 1}) {
        user->SetStageState(1012, victoriesBefore);
        OpenBook();
        Click({"Slot_0"});
        StepSeconds(2);
        EXPECT_EQ(bus.Last(Event_UI_Showed), Any(victoriesBefore ? WindowUIName::Stage_Ready : WindowUIName::Stage));
    }
}

TEST_F(Missions, TheChosenTabClaimsOrLeadsOnAndShowsTheFreshCounters) {
    stage.Open(WindowUIName::Achievement);
    Send(Call_Achievement_Complete, 1);
    Send(Event_Achievement_Click_Tap, UIAchievement_Tap::Tap4_WeeklyMission);
    // The tab was chosen before the counters came, so it stays hidden until they do and then opens
    // as the chosen one.
    EXPECT_FALSE(IsShown("WeeklyTab"));
    Answer<Packet_Achievements>(R"({"achievements": [{"achievement_type": 10, "weekly": 12}]})");

    Click({"Slot_1", "Slot_0"});
    // One request is for the counters and the other claims weekly mission 3. Of the two slots
    // clicked, one therefore claims and the other only navigates, and the
    // Call_Achievement_Complete sent before the counters came causes no request.
    EXPECT_EQ(bus.Count(Request_Net_Packet), 2);
    EXPECT_EQ(Sent<Packet_UserWeeklyMission>().Last()->WeeklyMissionId, 3);
    EXPECT_EQ(bus.Last(Call_Navigation_Goto), Any(Type_Navigation::World));
}

TEST_F(Missions, TrophiesAddUpToALevel) {
    SetTable<Table_Trophy_exp>(
        {"level,trophy_exp_maximum,trophy_image,trophy_name", "1,100,icon_medal_1,ui_ok", "2,200,icon_medal_2,ui_ok"});
    OpenBook();
    const std::tuple<List<int>, const char*, const char*> cases[] = {
        {{101, 99999}, "Lv.1", "15%"}, {{101, 103}, "Lv.2", "2%"}, {{101, 102, 103, 104}, "Lv.2", "100%"}};
    for (const auto& [claimed, level, rate] : cases) {
        user->CompleteAchievements = claimed;
        // The open screen works out level and rate again only when the change is announced. In the
        // last case the level stays at 2, the last row, with the bar at 100%.
        AnnounceChange();
        EXPECT_THAT(TextOf("TorphyName"), testing::HasSubstr(level));
        EXPECT_EQ(TextOf("ProgressRate"), rate);
    }
}

TEST_F(Missions, ALevelUpShowsWhatTheLevelLeftHasPaid) {
    // The user is at level 12 but is shown 35, the diamonds of row 11: a row holds what is paid
    // for leaving its level.
    SetTable<Table_Account_exp>({"level,diamond", "11,35", "12,99"});
    stage.Open(WindowUIName::AccountLevelUp);
    EXPECT_THAT((Texts{TextOf("LevelValue"), TextOf("HeartMaxValue"), TextOf("Diamonds/Count")}),
                ElementsAre("Lv12", "82", "35"));
    Click({"OKButton"});
    EXPECT_EQ(bus.Last(Event_UI_Hidden).ToString(), WindowUIName::AccountLevelUp);
}

TEST_F(Missions, LevelRewardsAreClaimedInOrderAndPremiumOnesTakeACharm) {
    SetTable<Table_Account_reward>({"account_level,reward_type,reward_count", "5,2,10000", "10,2,1", "15,2,1"});
    // These rows are out of order and share level 10 with the normal rewards. The track has to
    // merge both tables into one step for each level: 5, 10, 15, 20.
    SetTable<Table_Package_account_reward>({"account_level,reward_type,reward_count", "20,1,1", "10,1,1"});
    const auto steps = [&] {
        return Describe<UIAccountReward_Reward>([](auto& step) {
            const bool isTaken = step.GetBadge->IsActive();
            return fmt::format("{}{}{}{}", step.Text_rewardLevel->GetText(), isTaken ? "+" : "",
                               step.RewardFX->IsActive() ? " free" : "", step.SpRewardFX->IsActive() ? " premium" : "");
        });
    };
    const auto track =
        stage.OpenAsPopup(WindowUIName::AccountReward)->GetComponentInChildren<UIAccountReward_ProgressBar>();
    EXPECT_THAT(steps(), ElementsAre("Lv5 free", "Lv10", "Lv15", "Lv20"));
    EXPECT_EQ(TextOf("Level5/NormalReward/Amount"), "10000");
    EXPECT_EQ(track->ProgressbarFront->GetWidth(), 320);

    // Level 10 is reached, but the reward of level 5 has to be claimed first; level 15 is not
    // reached yet. The two cases give different warnings, and neither sends a request.
    Click({"Level10/NormalReward"});
    EXPECT_EQ(LastToast(), Text("ui_account_reward_warning_2"));
    Click({"Level15/NormalReward"});
    EXPECT_EQ(LastToast(), Text("ui_account_reward_warning_1"));
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);

    Click({"Level5/NormalReward"});
    Answer<Packet_LevelReward>(
        R"({"level_reward": 5, "rewards": [{"type": 2, "amount": 1}], "items": [{"item_id": 10000, "quantity": 1}]})");
    // The answer moves the claimed level to 5, which frees level 10, and also brings item 10000,
    // the charm that lights the premium reward there. Level 20 has a premium reward too but stays
    // dark because it is not reached.
    EXPECT_THAT(steps(), ElementsAre("Lv5+", "Lv10 free premium", "Lv15", "Lv20"));
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x1"));
}

TEST_F(Missions, TheLevelTrackScrollsToTheNextRewardAndOffersWhatIsMissing) {
    user->Level = 30;
    user->LevelReward = 20;
    stage.OpenAsPopup(WindowUIName::AccountReward);
    Click({"ToNextReward"});
    StepSeconds(2);
    // The scroll is animated, hence the two seconds before this check. The expected position is
    // 640 - 800 - 400 = -560.
    EXPECT_EQ(FindActive("ContentWindow")->GetTransform()->GetAnchoredPosition().x, 640 - 5 * 160 - 400);

    Click({"Pre", "Button_Buy", "Next", "Button_Buy"});
    EXPECT_THAT(bus.Payloads(Request_Shop_Commodity),
                ElementsAre(Any(String("lantern.charm_2")), Any(String("lantern.charm_1"))));
    // Holding the item takes away the offer on the "Next" page. The second offer is settled by the
    // purchase record 1001, and only then does "AllBuy" appear.
    user->SetItem(10000, 1);
    AnnounceChange();
    EXPECT_FALSE(IsShown("Next"));
    user->ActivityInfo->shop_purchases = {1001};
    AnnounceChange();
    EXPECT_TRUE(IsShown("AllBuy"));
}

TEST_F(EventMissionTerms, AreCountedFromAnswersUntilTheServerTellsOtherwise) {
    EXPECT_THAT(Summary(), ElementsAre("1:0", "3:0", "4:0", "5:0", "6:0", "7:0", "8:0"));

    Send(Response_Net_Packet,
         Asking<Packet_StageComplete>(R"({"final_skill_id": 101, "skills": [{"skill_id": 101, "count": 4}, {}]})", 70));
    for (const char* answer : {R"({"is_success": true})", R"({"is_success": false})"}) {
        const auto enchant = New<Packet_HeroEquipmentEnchant>(2);
        enchant->SetResponseJsonText(answer);
        Send(Response_Net_Packet, enchant);
    }
    // Enemy 50 was met twice, but mission 1 stops at its count of 1, while mission 2 holds both in
    // the background. Mission 1 gets no "+" yet, since reaching the count does not complete it
    // before the server says so. Mission 4 takes the skill's count of 4, and mission 8 counts only
    // the successful one of the two enchantments.
    EXPECT_THAT(Summary(), ElementsAre("1:1", "3:1", "4:4", "5:1", "6:12", "7:0", "8:1"));
    EXPECT_EQ(terms->GetEventMissionInfo(2)->value, 2);

    Deliver(New<Packet_EventMissions>(), R"({"event_missions": [{"mission_id": 1, "completed": true},
        {"mission_id": 2, "value": 3}, {"mission_id": 3, "completed": true}, {"mission_id": 7, "value": 5}]})");
    // The server's list replaces the local counts, so missions it leaves out return to 0. The
    // completed mission 1 gives way to 2. Mission 3 has no row to follow it, so it stays, filled
    // up to 9 and marked. Mission 7 stays at 0 although the server sends 5.
    EXPECT_THAT(Summary(), ElementsAre("2:3", "3:9+", "4:0", "5:0", "6:0", "7:0", "8:0"));
    EXPECT_EQ(bus.Count(Event_EventMission_Infos), 1);
}

TEST_F(EventMissionTerms, FollowTheGrowthOfACharacter) {
    const auto hero = user->GetZovurari(1);
    const auto item = hero->GetEquipment(1);
    const auto skill = hero->GetSkillDataByIndex(1);
    SetTable<Table_Achievement_terms>({"id,terms_1,terms_1_param_1,achievement_count", "1,200,1,99", "2,201,1,99",
                                       fmt::format("3,202,{},99", item->TableData->id),
                                       fmt::format("4,204,{},99", skill->ID()), "5,200,2,99"});
    // Loads the missions again, because the fixture's constructor had already started the
    // controller with the earlier table.
    Send(Call_Intro_Show);
    hero->Awaken = 3;
    item->Level = 4;
    skill->Level = 5;

    const auto enhance = [](const char* answer) {
        const auto packet = Asking<Packet_HeroEquipment>(R"({"index": 1})", 1);
        packet->SetResponseJsonText(answer);
        Send(Response_Net_Packet, packet);
    };
    // Neither a failed enhancement nor an awakening of 999, which no mission names, may count,
    // although the new levels are already in the user's data.
    enhance(R"({"is_success": false})");
    Send(Response_Net_Packet, New<Packet_HeroAwake>(999));
    EXPECT_THAT(Summary(), ElementsAre("1:0", "2:0", "3:0", "4:0", "5:0"));

    enhance(R"({"is_success": true})");
    Send(Response_Net_Packet, New<Packet_HeroConsumable>(1));
    Send(Response_Net_Packet, New<Packet_HeroAwake>(1));
    Send(Response_Net_Packet, Asking<Packet_ResearchSkill>(R"({"skill_index": 1})", 1));
    // The packets carry no levels: 3, 4 and 5 are the values written into the user's data above,
    // read when a fitting answer arrives. Mission 5 asks about character 2 and stays at 0.
    EXPECT_THAT(Summary(), ElementsAre("1:12", "2:3", "3:4", "4:5", "5:0"));
}

TEST_F(EventMissionTerms, AreAskedForOnceAtATimeAndAgainAfterAnError) {
    // Two requests in a row give one packet while it is open. The refusal in the first pass has to
    // release that lock, or the second pass would still count 1.
    for (const int requests : {1, 2}) {
        Send(Request_EventMission_Infos);
        Send(Request_EventMission_Infos);
        StepFrames(2);
        ASSERT_EQ(Sent<Packet_EventMissions>().Count(), requests);
        if (requests == 1) Refuse<Packet_EventMissions>();
    }
    Answer<Packet_EventMissions>("{}");
    EXPECT_EQ(bus.Count(Response_EventMission_Infos), 1);
}
