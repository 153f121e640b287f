/*
 * Follows the player from the world map into a world's list of stages and on to the panel before a
 * battle. The tests set which stages are cleared, open a screen with the messages that would lead
 * there, and read which slots, difficulties and announcements appear. Clearing must come first,
 * because the list picks its difficulty and its announcement as it opens. WorldMap and StageList
 * are the same fixture under two names, which only group the tests.
 */
#include "engine/ui/Button.h"
#include "game/core/GameDefine.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/screens/world/UIStage_List.h"
#include "game/screens/world/UIStage_List_Item.h"
#include "tests/game/screens/world/WorldScreens.h"

using enum MessageID;

namespace {

List<ScreenMessage> AboutWorld(int id) {
    const auto world = New<UIStage_List::WorldInfo>();
    world->WorldID = id;
    return {{Event_StageLobby_Enter, world}};
}

const ScreenSample forest(WindowUIName::Stage, [](const Ref<Data_User>& user) {
    ClearStages(user, 1011, 1012);
    return AboutWorld(1);
});

const ScreenSample coast(WindowUIName::StageOpen, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    return {{Event_StageOpen_Info, user->GetStageData(2011)->TableData}};
});

using WorldMap = WorldScreens;
using StageList = WorldScreens;

} // namespace

TEST_F(WorldMap, AWorldOpensWithItsLevelAndTheEndOfTheOneBefore) {
    stage.Open(WindowUIName::World);
    // The second world asks for level 8 and for stage 1022, the end of the first. The first two
    // cases lack one of these each, and only the third has both.
    const struct {
        int level;
        bool forestDone;
        bool open;
    } cases[] = {{8, false, false}, {7, true, false}, {8, true, true}};
    for (const auto& [level, forestDone, open] : cases) {
        user->Level = level;
        user->SetStageState(1022, forestDone);
        Send(Event_InfoUpdate_UserData, user);
        EXPECT_EQ(IsShown("Site2/Enter"), open) << level;
        // The needed level is red only if the level is what is missing: at 7 it is, while at 8
        // with the forest unfinished it is not.
        if (!open)
            EXPECT_EQ(FindActive("Site2/NeededLevel")->GetComponent<Label>()->GetColor() == Color::Red, level < 8);
    }
    Click({"Site3/Button_Lock"});
    EXPECT_TRUE(WasTold("world_3_locked"));
}

TEST_F(WorldMap, AWorldOpensThoughTheMapIsClosedMeanwhile) {
    stage.Open(WindowUIName::World);
    // The button is pressed directly and the map closed with no frame between, so the change of
    // screen is still under way when its origin goes.
    FindActive("Site1/Enter")->GetComponent<Button>()->Click();
    CloseScreen();
    stage.Settle();
    Click({"Slot_0/Button_Enter"});
    EXPECT_TRUE(IsShown("Portrait/TMP_StageName"));
}

TEST_F(StageList, OnlyClearedStagesAndTheNextCanBeEntered) {
    // Slots count from zero: the first two are cleared, Slot_2 is the next stage and may be
    // entered, and Slot_3 is still shut.
    ClearStages(user, 1011, 1012);
    stage.Open(WindowUIName::Stage, AboutWorld(1));
    EXPECT_TRUE(IsShown("Slot_1/Clear"));
    EXPECT_TRUE(IsShown("Slot_2/CharacterInfo"));
    EXPECT_FALSE(FindActive("Slot_3/Button_Enter")->GetComponent<Button>()->IsUsable());

    TapAt(MiddleOf("Expert"));
    stage.Settle();
    EXPECT_EQ(bus.Count(Event_Stage_Filter), 0);
    EXPECT_TRUE(WasTold("stage_difficulty_locked"));

    Click({"Slot_2/Button_Enter"});
    EXPECT_EQ(TextOf("Portrait/TMP_StageName"), "1 - 3");
}

TEST_F(StageList, OpensOnTheNextDifficultyAndAnnouncesItOnce) {
    // Stages 1011 to 1022 make up the first difficulty, so clearing them opens the next one. The
    // announcement comes on the first visit only; the second round finds the list without it.
    ClearStages(user, 1011, 1022);
    for (const bool announced : {true, false}) {
        stage.Open(WindowUIName::Stage, AboutWorld(1));
        ASSERT_EQ(IsShown("Medallion"), announced);
        if (announced) Click({"OK"});
        EXPECT_TRUE(IsShown("Expert/On"));
        EXPECT_TRUE(IsShown("Veteran/Lock"));
        stage.PressBack();
    }
}

TEST_F(StageList, AnnouncesADifficultyAlsoInPlaceOfAnotherWorldsList) {
    ClearStages(user, 2011, 2022);
    for (const int world : {1, 2}) {
        // The second list replaces the first directly, without going back to the map, and must
        // still announce its own world.
        SetScreen(WindowUIName::Stage, AboutWorld(world));
        stage.Settle();
    }
    EXPECT_EQ(TextOf("PopupBody/Name"), "[Lighthouse Coast] Hard stages are open!");
}

TEST_F(StageList, ATabSwitchesTheDifficultyAndAChestTellsTheFirstRewards) {
    ClearStages(user, 1011, 1023);
    stage.Open(WindowUIName::Stage, AboutWorld(1));
    // The list opens on the second difficulty, which begins at 1023, so Slot_1 is stage 1024.
    Click({"Slot_1/Box_Down"});
    EXPECT_EQ(bus.Last(Event_StageReward_StageInfo).As<Data_Stage>()->StageID, 1024);

    Click({"YesButton", "Beginner"});
    EXPECT_TRUE(IsShown("Beginner/On") && IsShown("Expert/Off") && !IsShown("Veteran/Off"));
    EXPECT_EQ(TextOf("Slot_7/TMP_Rareness"), "Normal");

    // The chosen difficulty must reach the next window too: the same slot number has to lead to
    // the boss of 1024, not to that of a beginner's stage.
    Click({"Expert", "Slot_1/Button_Enter", "Portrait/Monsters"});
    EXPECT_EQ(TextOf("BossInfo/MonsterName"), user->GetStageData(1024)->BossMonsterData()->Name());
}

TEST_F(StageList, TheAnnouncementAfterAWorldsLastBattleIsNotLeftEmpty) {
    ClearStages(user, 1011, 1022);
    const List<ScreenMessage> back = AboutWorld(1);
    // These messages rebuild the way back from a battle: the list is set to the old difficulty and
    // the panel of stage 1022 is pushed over it. The announcement has to keep its text through all
    // this.
    back.AddRange(
        {{Event_Stage_Filter, Type_Stage::Beginner},
         {Call_UI_Push_Popup, WindowUIName::Stage_Ready},
         {Call_UI_MessageAfterPush, New<Msg_DeliveryData>(Event_Stage_Info, AboutStage(user, 1022)[0].data)}});
    stage.Open(WindowUIName::Stage, back);
    EXPECT_EQ(TextOf("PopupBody/Name"), "[Firefly Forest] Hard stages are open!");
}

TEST_F(StageList, TheEventWorldHasNamedStagesAndOneDifficulty) {
    stage.Open(WindowUIName::Stage, AboutWorld(GameDefine::WorldID_Halloween));
    EXPECT_EQ(TextOf("Slot_0/TMP_StageName"), "The Pumpkin Patch");
    EXPECT_FALSE(IsShown("Expert"));
    TakePicture("world-event-stages");

    // With the day's plays used up the stage can still be looked at, but starting it only brings a
    // toast and no request.
    user->DailyPlayEventStage = GameDefine::MaxHalloweenEventPlayCount;
    Click({"Slot_0/Button_Enter"});
    EXPECT_FALSE(IsShown("Sweep"));
    Click({"ButtonStartBattle"});
    EXPECT_TRUE(WasTold("ui_event_halloween_cantenter"));
    EXPECT_FALSE(Asked<Network::Packet_StageStart>());
}

TEST_F(StageList, TheTutorialShowsItsOneStage) {
    stage.Open(WindowUIName::Stage, {{Event_Stage_Tutorial, user->GetStageData(1011)->TableData}});
    EXPECT_EQ(TextOf("Tutorial/TMP_StageName"), "The Village Gate");
    Send(Event_Stage_Tutorial_Info);
    stage.Settle();
    EXPECT_TRUE(IsShown("ReadyBattle"));
}

TEST_F(StageList, AStageCanTakeThePlaceOfTheList) {
    // Both windows are placed side by side with the stage hidden, and the two events swap them, so
    // that exactly one is visible after each.
    Place(R"({ "UIStage_Window": {}, "+ListWindow": {}, "+StageWindow": { "active": false } })");
    for (const bool atStage : {true, false}) {
        // Only the payload of the message is wanted here, since the event is sent by hand.
        if (atStage) Send(Event_Stage_Info, AboutStage(user, 1011)[0].data);
        else Send(Event_Stage_Back);
        EXPECT_EQ(IsShown("StageWindow"), atStage);
        EXPECT_EQ(IsShown("ListWindow"), !atStage);
    }
}
