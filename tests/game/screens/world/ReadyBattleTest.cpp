/*
 * Checks the panel shown before a battle and the windows around it: quick battle, monsters, first
 * rewards and drops, and the notice that starts the fight. Most tests prepare the player or
 * replace a table first, then open a window, click, and read the labels or the last request on the
 * bus. The order matters because the windows take their contents from that data as they open. The
 * quick battle also keeps its queue in UIStateInfoManager, outside any window, so the tests look
 * there as well as on the screen.
 */
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/core/Identifiers.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/world/UIStage_StageWindow.h"
#include "game/screens/world/details/StageRewardPopups.h"
#include "game/screens/world/details/UIMonsterInformation.h"
#include "game/screens/world/ready/ReadyBattleParts.h"
#include "game/screens/world/ready/UICommonSDReadyBattle.h"
#include "tests/game/screens/world/WorldScreens.h"

using enum MessageID;
using namespace Network;

namespace {

constexpr int BossStage = 1022;

// Gives back a function rather than the messages, since a sample has no player until it is shown.
// A test that has one can call the result at once.
ScreenSample::Arguments WithBossStage(MessageID message) {
    return
        [=](const Ref<Data_User>& user) -> List<ScreenMessage> { return {{message, user->GetStageData(BossStage)}}; };
}

const ScreenSample ready(WindowUIName::Stage_Ready,
                         [](const Ref<Data_User>& user) { return AboutStage(user, BossStage); });
const ScreenSample firstReward(WindowUIName::StageReward, WithBossStage(Event_StageReward_StageInfo));
const ScreenSample rewards(UIStageRewardWindow::ScreenName, WithBossStage(Event_StageReward_StageInfo));
const ScreenSample monsters(WindowUIName::StageMonster, WithBossStage(Event_StageMonster_StageInfo));
const ScreenSample boss(WindowUIName::MonsterInformation, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    return {{Call_MonsterInfomation_SetInfo, user->GetStageData(BossStage)->BossMonsterData()}};
});
// The window gets no message; what it lists comes from the stages that the player has cleared.
const ScreenSample quick(WindowUIName::FastMission, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    ClearStages(user, 1011, 1016);
    return {};
});

/// The stages that the quick battle fights after its first.
List<int> Queue() {
    return UIStateInfoManager::GetInfo(UIStateInfoManager::Key::StageRequests).As<List<int>>();
}

class ReadyBattle : public WorldScreens {
protected:
    // Returns the panel inside the popup, so that a test can also call it directly, past its
    // buttons.
    Ref<UICommonSDReadyBattle> Open(int id) {
        return stage.OpenAsPopup(WindowUIName::Stage_Ready, AboutStage(user, id))
            ->GetComponentInChildren<UICommonSDReadyBattle>();
    }

    // A sweep wants both a cleared stage and a ticket; with these two in place, only the team or
    // the hearts can still prevent it.
    void AllowSweeps() {
        user->SetStageState(1011, 1);
        user->SetItem(ID_Item::Sweep_Ticket, 2);
    }
};

} // namespace

TEST_F(ReadyBattle, TheBattleStartsWithTheTeamOnTheScreen) {
    Open(1011);
    // Going back from the first team wraps around to the fourth, which is empty. Two steps forward
    // then lead over the first to the second, whose index is 1 and which the fixture gave one
    // member, so the battle may start.
    Click({"ButtonPreTeam"});
    EXPECT_EQ(TextOf("TeamName"), "Team 4");
    EXPECT_FALSE(IsShown("Member1"));
    Click({"ButtonNextTeam", "ButtonNextTeam"});
    PressAndWait("ButtonStartBattle");
    const auto start = Asked<Packet_StageStart>();
    ASSERT_TRUE(start);
    EXPECT_EQ(start->StageId, 1011);
    EXPECT_EQ(start->Request->team_index, 1);
}

TEST_F(ReadyBattle, AnEmptyTeamNeitherStartsNorSweeps) {
    AllowSweeps();
    Open(1011);
    Click({"ButtonPreTeam"});
    for (const char* button : {"ButtonStartBattle", "Sweep"}) {
        // Each button is judged only by what it sends itself.
        bus.Clear();
        Click({button});
        EXPECT_TRUE(WasTold("ready_team_empty")) << button;
        EXPECT_EQ(bus.Count(Request_Net_Packet), 0) << button;
    }
}

TEST_F(ReadyBattle, AStartAndASweepCostWhatTheLastRunningEventMakesOfThem) {
    AllowSweeps();
    // Of the two events for ordinary stages the later one, with 20 percent, decides. The 50
    // percent before it and the tower's 90 are left out, which is how the price comes to 5.
    RunEvents(
        {{Type_GameEvent::HeartReduceTower, 90}, {Type_GameEvent::HeartReduce, 50}, {Type_GameEvent::HeartReduce, 20}});
    // One heart short of the price of 5. With exactly 5, further down, the battle starts.
    user->SetHeartInfo(4, 300);
    Open(1011);
    EXPECT_EQ(TextOf("EventCost"), "5");

    for (const char* button : {"ButtonStartBattle", "Sweep"}) {
        bus.Clear();
        Click({button});
        EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackHeart), 1) << button;
        EXPECT_EQ(bus.Count(Request_Net_Packet), 0) << button;
        while (!stage.GetDialogs().IsEmpty() || stage.GetScreens().Count() > 1) stage.PressBack();
    }
    user->SetHeartInfo(5, 300);
    PressAndWait("ButtonStartBattle");
    EXPECT_TRUE(Asked<Packet_StageStart>());
}

TEST_F(ReadyBattle, ASweepNeedsAClearedStageAndATicket) {
    // There are tickets in plenty here, but the stage is not cleared, so the button is dim. The
    // label stops counting at 9,999.
    user->SetItem(ID_Item::Sweep_Ticket, 10000);
    Open(1011);
    EXPECT_EQ(TextOf("Sweep/Cost"), "9,999+");
    EXPECT_TRUE(IsShown("Sweep/Dim"));
    Click({"Sweep"});

    user->SetStageState(1011, 1);
    user->SetItem(ID_Item::Sweep_Ticket, 0);
    // The panel is already open and has to be told that the player's data changed.
    Send(Event_InfoUpdate_UserData, user);
    Click({"Sweep"});
    EXPECT_TRUE(WasTold("ui_popup_no_sweep_ticket"));
    // Covers both clicks, since the bus is not cleared between them.
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
}

TEST_F(ReadyBattle, MonstersThatAreAlikeAreCountedTogetherAndTheBossComesFirst) {
    // Three plain monsters agree in kind and level, two in the first wave and one in the second;
    // one differs by its level and one by being the boss.
    SetTable<Table_Stage_enemy_placement>({"stage_id,wave,enemy_id,boss_check,level,enemy_formation_info",
                                           "1011,1,10000,0,0,1.1", "1011,1,10000,0,0,2.1", "1011,1,10000,0,5,3.1",
                                           "1011,2,10000,0,0,1.1", "1011,2,10000,1,0,2.1"});
    user->GetStageData(1011)->PlayReady(1011, "ai_pve_enemy_base", 100, 1, 1, 0);
    std::vector<std::string> shown;
    for (const auto& slot : Open(1011)->GetComponentsInChildren<UIReadyBattle_EnermySlot>())
        shown.push_back(fmt::format("{} {}{}", slot->Level->GetText(), slot->Count->GetText(),
                                    slot->Boss->IsActive() ? " boss" : ""));
    // Waves do not separate monsters, so the three plain ones become one slot with x3. The boss
    // keeps its own slot though kind and level are the same. Levels are shown one higher than in
    // the table: 0 as 1, and 5 as 6.
    EXPECT_THAT(shown, testing::ElementsAre("1 x1 boss", "1 x3", "6 x1"));
}

TEST_F(ReadyBattle, ATeamOfEqualPowerStrikesFirst) {
    const int power = user->LastPlayedTeam()->Power();
    const Ref<Table_Stage> row = user->GetStageData(1011)->TableData;
    const auto panel = Open(1011);
    for (const int enemy : {power, power + 1}) {
        // The row is shared with the stage's data and changed in place, so the panel has to be
        // given it again before it compares. Equal power still earns the first attack; one point
        // more on the enemy's side loses it.
        row->stage_atkpower = enemy;
        panel->SetStageInfo(row, nullptr, true);
        StepFrames(2);
        EXPECT_EQ(IsShown("FirstAttack"), enemy == power);
    }
}

TEST_F(ReadyBattle, TheRecommendedCharacterTakesASlotAndTheHighestLevelLeads) {
    user->GetStageData(1011)->TableData->need_character_id = 5;
    // Characters 3 and 5 tie at the highest level, and the lead goes to 5, which stands in the
    // earlier slot after the swap.
    user->GetZovurari(3)->Level = user->GetZovurari(5)->Level = 50;
    Open(1011);
    TakePicture("world-recommended");
    PressAndWait("Swap1");
    const auto change = Asked<Packet_Team>();
    ASSERT_TRUE(change);
    // Character 5 replaces 1 in the first slot and the other three stay where they are.
    EXPECT_THAT(change->Request->team->hero_ids, testing::ElementsAre(5, 2, 3, 4));
    EXPECT_EQ(change->Request->team->leader_hero_id, 5);
    EXPECT_EQ(user->LastPlayedTeam()->ZovurariIDs[0], 1); // until the server agrees
}

TEST_F(ReadyBattle, RepeatingIsOffWheneverThePanelOpens) {
    const auto repeats = [] {
        return UIStateInfoManager::GetInfo(UIStateInfoManager::Key::StageAutoNextPlay).As<bool>() == true;
    };
    Open(1011);
    Click({"RepeatOn"});
    EXPECT_TRUE(repeats());
    // The setting lives outside the panel and is still on when the panel closes, so it is the
    // opening that has to switch it off.
    stage.PressBack();
    Open(1011);
    EXPECT_FALSE(repeats());
}

TEST_F(ReadyBattle, TheDropsAreListedOnceWithTheShareOfTheirGrade) {
    // Reward 2 is listed twice but gets one slot, and its grade shows 30 percent, not 60. The row
    // of grade 7 adds nothing to the three shares.
    SetTable<Table_Stage_reward>({"id,reward_type,reward_id,reward_percent,reward_grade", "101,6,1,20,1",
                                  "101,6,2,30,2", "101,6,2,30,2", "101,6,3,50,3", "101,6,4,99,7"});
    Open(1011);
    Click({"Portrait/Rewards"});
    EXPECT_EQ(TextOf("Grade1/Percent") + TextOf("Grade2/Percent") + TextOf("Grade3/Percent"), "20%30%50%");
    EXPECT_TRUE(IsShown("Grade2/Slot1"));
    EXPECT_FALSE(IsShown("Grade2/Slot2"));
}

TEST_F(ReadyBattle, AMonsterShowsACardForEachRankAndDescribesTheChosenOne) {
    const Ref<Data_Character_Monster> monster = user->GetStageData(BossStage)->BossMonsterData();
    const auto popup = stage.OpenAsPopup(WindowUIName::MonsterInformation, {{Call_MonsterInfomation_SetInfo, monster}})
                           ->GetComponent<UIMonsterInformation>();
    EXPECT_TRUE(IsShown("Card1/Selection"));
    Click({"Card5"});
    EXPECT_FALSE(IsShown("Card1/Selection"));
    // The popup does not know the text of a skill. It asks over the bus with a skill and a rank,
    // and writes whatever the callback is given; here the test plays the one who answers.
    const auto question = bus.Last(Call_Info_GetSkillValue).As<Msg_BattleGetSkillValue>();
    // The fifth card stands for the second active skill at its second rank.
    EXPECT_EQ(question->SkillID, monster->GetSkillDataByType(Type_Skill::Active)[1]->ID());
    EXPECT_EQ(question->SkillRank, 2);
    question->Callback("Hurts.");
    EXPECT_EQ(popup->SkillInfo->GetText(), "Hurts.");
}

TEST_F(ReadyBattle, TheQuickBattleStartsTheFirstCheckedStageAndQueuesTheRest) {
    ClearStages(user, 1011, 1013);
    stage.Open(WindowUIName::FastMission);
    const Ref<Toggle> all = FindActive("Toggle_All")->GetComponent<Toggle>();
    // The order of the clicks counts: the third row, stage 1013, is checked first and becomes the
    // battle to start, while 1011 and 1012 wait in the queue.
    for (const char* row : {"Slot_2", "Slot_0", "Slot_1"}) Click({row});
    // The toggle was not touched; it turns on by itself once every row is checked, and off again
    // when one is left out.
    EXPECT_TRUE(all->IsOn());
    EXPECT_EQ(TextOf("DefaultCost"), "18");
    EXPECT_THAT(Queue(), testing::ElementsAre(1011, 1012));

    Click({"Slot_0"});
    EXPECT_FALSE(all->IsOn());
    EXPECT_THAT(Queue(), testing::ElementsAre(1012));
    PressAndWait("ButtonStartBattle");
    ASSERT_TRUE(Asked<Packet_StageStart>());
    EXPECT_EQ(Asked<Packet_StageStart>()->StageId, 1013);

    Refuse<Packet_StageStart>();
    stage.Settle();
    // Leaving the window must clear the shared state, or a later battle would find the remains of
    // this queue.
    stage.PressBack();
    EXPECT_TRUE(Queue().IsEmpty());
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(UIStateInfoManager::Key::Battle_Type));
}

TEST_F(ReadyBattle, TheQuickBattleFightsAllStagesInTheOrderOfItsList) {
    // One stage of the first difficulty, one of the next and one of another land, so that each
    // sorting puts a different stage in front.
    for (const int id : {1011, 1023, 2011}) user->SetStageState(id, 1);
    stage.Open(WindowUIName::FastMission);
    Click({"Toggle_All"});
    // The first stage of the list is the one to start and therefore missing from the queue: 1011
    // here, 2011 after one change of order, 1023 after two more. The checks survive each change
    // and only the queue is built anew.
    EXPECT_THAT(Queue(), testing::ElementsAre(1023, 2011));
    Click({"Order"}); // the last land first
    EXPECT_THAT(Queue(), testing::UnorderedElementsAre(1011, 1023));
    Click({"Order", "Order"}); // the hardest first
    EXPECT_THAT(Queue(), testing::UnorderedElementsAre(1011, 2011));

    Click({"Toggle_All"});
    EXPECT_TRUE(Queue().IsEmpty() && !IsShown("Slot_0/Check"));
}

TEST_F(ReadyBattle, ASummedCostFollowsOnlyTheTowersEvent) {
    RunEvents({{Type_GameEvent::HeartReduce, 50}, {Type_GameEvent::HeartReduceTower, 25}});
    // A sum set from outside ignores the event for ordinary stages, which would have made it 9.
    // The tower's 25 percent leaves 13.5, shown as 14.
    Open(1011)->SetMissionCost(18);
    EXPECT_EQ(TextOf("DefaultCost"), "18");
    EXPECT_EQ(TextOf("EventCost"), "14");
}

TEST_F(ReadyBattle, TheFirstRewardsScrollOnlyWhenTheyDoNotFit) {
    const auto popup = stage.OpenAsPopup(WindowUIName::StageReward, WithBossStage(Event_StageReward_StageInfo)(user))
                           ->GetComponent<UIStageFirstReward>();
    const Ref<Table_Stage> row = user->GetStageData(BossStage)->TableData;
    row->first_reward_table_id = 7;
    for (const int count : {18, 19}) {
        const char* g = "7,2,100";
        // The table always has 19 rows. For the count of 18 the last one carries another id and so
        // does not belong to this stage's rewards.
        const char* last = count == 19 ? g : "8,2,100";
        SetTable<Table_Stage_reward>(
            {"id,reward_type,reward_count", g, g, g, g, g, g, g, g, g, g, g, g, g, g, g, g, g, g, last});
        // The same popup is filled twice, so the second call must replace the slots of the first,
        // or there would be 37.
        popup->Show(row);
        StepFrames(2);
        EXPECT_EQ(popup->Items->GetChildCount(), count);
        // Eighteen rewards just fit without scrolling; the nineteenth makes the content taller
        // than its view.
        EXPECT_EQ(popup->ScrollView->Vertical, count == 19);
        EXPECT_EQ(popup->Items->GetTransform()->GetHeight() > popup->ScrollView->GetTransform()->GetHeight(),
                  count == 19);
    }
}

TEST_F(ReadyBattle, TheListOfDropsFillsTwoRows) {
    List<Ref<UIReadyBattle_List_ItemReward::ItemIfo>> drops;
    for (const int currency : {ID_Currency::Diamond, ID_Currency::Gold, ID_Currency::Heart}) {
        drops.Add(New<UIReadyBattle_List_ItemReward::ItemIfo>());
        drops.Last()->ItemType = currency;
    }
    // The strip is 150 high and a slot 72, which leaves room for two slots above each other.
    Place(R"({
        "look": "SlotStrip", "size": [300, 150],
        "UIReadyBattle_ListReward": { "SlotObject": {
            "UIReadyBattle_List_ItemReward": { "Button": null, "AutoFindButton": false },
            "+Slot": { "template": "UI/Widgets/RewardSlot", "size": 72 },
        } },
    })")
        ->GetComponent<UIReadyBattle_ListReward>()
        ->CreateSlots(drops);
    StepFrames(2);
    // The slots run down before they run right: the second lies below the first, and the third
    // starts a new column beside it.
    EXPECT_EQ(MiddleOf("Slot_1").x, MiddleOf("Slot_0").x);
    EXPECT_EQ(MiddleOf("Slot_2").y, MiddleOf("Slot_0").y);
    EXPECT_GT(MiddleOf("Slot_2").x, MiddleOf("Slot_0").x);
}

TEST(StageNotice, LetsTheBattleBeginOnceItHasComeAndGone) {
    BusLog bus;
    const Ref<GameObject> banner = GameObject::Create("Banner");
    const auto notice = New<UIStageNotice>();
    // The image is assigned before the notice is attached to its object, so that it is there from
    // the notice's first frame.
    notice->NoticeImage = banner->AddComponent<Image>();
    banner->Attach(notice);

    // Halfway the notice is fully visible and the battle still waits. After three seconds in all
    // it has faded out and the start has been sent, exactly once.
    StepSeconds(1.5f);
    EXPECT_EQ(notice->NoticeImage->GetAlpha(), 1);
    EXPECT_EQ(bus.Count(Event_Battle_Start), 0);
    StepSeconds(1.5f);
    EXPECT_EQ(notice->NoticeImage->GetAlpha(), 0);
    EXPECT_EQ(bus.Count(Event_Battle_Start), 1);
}
