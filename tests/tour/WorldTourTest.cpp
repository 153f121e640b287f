/*
 * Plays the routes that lead from the lobby to battles, sweeps, the tower, caverns and
 * expeditions, and checks what each one costs and unlocks. The tests share a fixture whose Go
 * waits on both sides of a tap, and whose WinBattle and LeaveResult end on the screen with the
 * start button, where the next checks are made. Server numbers are read before and after an
 * action, so the checks rest on the change where the starting amount doesn't matter.
 */
#include "game/core/SaveManager.h"
#include "tests/support/Differences.h"
#include "tests/tour/Tour.h"

namespace {

class WorldTour : public Tour {
protected:
    /// Every road ends with the same player here and on the server.
    void TearDown() override {
        // After a failure the walk may have stopped halfway, where differences are to be expected
        // and would only bury the first message.
        if (HasFailure()) return;
        EXPECT_THAT(Differences(_game), testing::IsEmpty());
    }

    // Hides any other Go inside the fixture and its tests, so the form that takes a list isn't
    // available here without qualification. `next` should be something that the tap brings up.
    void Go(const String& button, const String& next) {
        WaitFor(button);
        Tap(button);
        WaitFor(next);
        StepSeconds(1);
    }

    void Back() {
        PressKey(KeyCode::Escape);
        StepSeconds(1);
    }

    /// Starts the stage that is shown, lets the team fight by itself, and leaves the result.
    void WinBattle() {
        // Set before the start button is tapped, so that the battle finds them when it begins.
        for (const auto key :
             {SaveManager::Key::InGameToolTip, SaveManager::Key::InGame_Auto_v2, SaveManager::Key::InGame_SpeedUp})
            SaveManager::SetInt(key, 1);
        Tap("ButtonStartBattle");
        WaitFor("AutoPlay");
        // A failed ASSERT leaves only this helper, not the test that called it, so LeaveResult is
        // skipped and the test runs on.
        ASSERT_TRUE(StepUntil([] { return IsShown("BattleResultCharacterInfos"); }, 300));
        LeaveResult("Leave");
    }

    // `exit` names the button that closes the result: "Leave" after a fought battle, "EndSweep"
    // after a sweep.
    void LeaveResult(const String& exit) {
        WaitFor("Next");
        StepSeconds(2);
        Look("result");
        Go("Next", exit);
        StepSeconds(2);
        Go(exit, "ButtonStartBattle");
    }
};

} // namespace

TEST_F(WorldTour, Places) {
    EnterLobby();
    Go("Worlds/World1", "AdventureGroup");
    Look("map");
    LookOnOtherScreens("map");
    Go("Site2/Enter", "Difficulties");
    Look("stages");
    LookOnOtherScreens("stages");
    Go("Slot_5/Button_Enter", "ReadyBattle");
    Look("ready");
    // Aims at a point 110 to the side of the list's middle, which has to hit a monster for the
    // description to open.
    TapAt(MiddleOf("MonsterList") - Vector2{110, 0});
    WaitFor("Description");
    StepSeconds(1);
    Look("monster");
    EXPECT_THAT(TextOf("SkillInfo"), testing::HasSubstr("%"));
    // One step back each for the description, the ready screen and the stage list, which ends on
    // the map where Caverns is.
    Back();
    Back();
    Back();

    Go("Caverns", "Entrances");
    Look("caverns");
    Go("Entrances/Treasure", "ListStage");
    Look("treasure");
    Back();
    Back();

    Go("Places/Tower", "TowerScroll");
    Look("tower");
    Go("Ranking", "Climbers/Slot_0");
    Look("ranking");
}

TEST_F(WorldTour, StageAndBack) {
    EnterLobby();
    Go("Worlds/World1", "AdventureGroup");
    Go("Site2/Enter", "Difficulties");
    Go("Slot_5/Button_Enter", "ReadyBattle");
    const int hearts = _game.server.GetNumber("heart");
    WinBattle();
    EXPECT_EQ(_game.server.GetNumber("heart"), hearts - 6);
    // Slots count from zero, so Slot_5 is stage 2 - 6, and Slot_6 below is the stage that this
    // victory opens.
    EXPECT_EQ(TextOf("Portrait/TMP_StageName"), "2 - 6");

    Back();
    Look("next-stage");
    EXPECT_TRUE(IsShown("Slot_5/Clear"));
    EXPECT_TRUE(IsShown("Slot_6/CharacterInfo"));
    Back();
    WaitFor("AdventureGroup");
}

TEST_F(WorldTour, Sweep) {
    EnterLobby();
    Go("Worlds/World1", "AdventureGroup");
    Go("Site2/Enter", "Difficulties");
    Go("Slot_4/Button_Enter", "ReadyBattle");

    // The fault and both expected errors are set up before the tap that causes them. The second
    // sweep below relies on one request using up the fault.
    _game.server.InjectFault("/stage/v1/2015/quick", {.kind = StandInServer::Fault::Code, .status = -3});
    ExpectError("Error:-3");
    ExpectError("PopupError");
    Go("Sweep", "UIPopDialog_Error");
    Look("refused");
    Tap("UIPopDialog_Error/OKButton");
    StepSeconds(1);
    Go("EndSweep", "ReadyBattle");
    // A refused sweep must not be charged: the number is still 20 here and drops to 19 after the
    // one that succeeds.
    EXPECT_EQ(TextOf("Sweep/Cost"), "20");

    Tap("Sweep");
    LeaveResult("EndSweep");
    EXPECT_EQ(TextOf("Sweep/Cost"), "19");
    EXPECT_EQ(_game.server.GetNumber("stages/2015/victory"), 2);
}

TEST_F(WorldTour, TowerFloor) {
    EnterLobby();
    Go("Tiles/Tower", "TowerScroll");
    WinBattle();
    Look("next-floor");
    // The level is the highest floor won, so level 4 goes with Floor5 as the current one.
    EXPECT_EQ(_game.server.GetNumber("tower_level"), 4);
    EXPECT_TRUE(IsShown("Sector1/Floor5/Current"));
}

TEST_F(WorldTour, TowerReplay) {
    EnterLobby();
    Go("Tiles/Tower", "TowerScroll");
    Go("Sector1/Floor1/BackImage", "ui_free");
    Go("RepeatOn", "ui_free");
    Look("free");
    const int hearts = _game.server.GetNumber("heart");
    WinBattle();
    // Repeating a floor that is already won costs no hearts and leaves the level at 3.
    EXPECT_EQ(_game.server.GetNumber("heart"), hearts);
    EXPECT_EQ(_game.server.GetNumber("tower_level"), 3);
    EXPECT_TRUE(IsShown("Sector1/Floor4/Selected"));
}

TEST_F(WorldTour, Cavern) {
    EnterLobby();
    Go("Worlds/World1", "AdventureGroup");
    Go("Caverns", "Entrances");
    Go("Entrances/Treasure", "ListStage");
    WinBattle();
    Look("next-depth");
    EXPECT_TRUE(IsShown("Slot_2/Selected"));
    EXPECT_EQ(TextOf("TMP_DailyCount"), "Plays left 2/3");
}

TEST_F(WorldTour, QuickBattle) {
    EnterLobby();
    Go("Worlds/World1", "AdventureGroup");
    Go("QuickBattle", "Choice");
    Go("Choice/Slot_0", "Choice/Slot_0/Check");
    Go("Choice/Slot_1", "Choice/Slot_1/Check");
    Look("choice");
    SaveManager::SetInt(SaveManager::Key::InGameToolTip, 1);
    // Starts the count at zero, so that the two results awaited below belong to the two stages
    // chosen above.
    _game.bus.Clear();
    Tap("ButtonStartBattle");
    ASSERT_TRUE(
        StepWhileWaiting([&] { return _game.bus.Count(MessageID::Event_Battle_GameResult_NetInfo) == 2; }, 120));
    EXPECT_EQ(_game.server.GetNumber("stages/1011/victory"), 2);
    EXPECT_EQ(_game.server.GetNumber("stages/1012/victory"), 2);

    WaitFor("Battles/CountValue");
    StepSeconds(1);
    Look("totals");
    Go("Done", "Next");
    LeaveResult("Leave");
    EXPECT_EQ(TextOf("TMP_Count"), "Selected : 0");
    Back();
    WaitFor("AdventureGroup");
}

TEST_F(WorldTour, Expedition) {
    EnterLobby();
    Go("Tiles/Expeditions", "Camps");
    Go("Camp1/Search", "Roster");
    Go("AutoForming", "Place1/EnrolledSlot");
    StepSeconds(1);
    Look("party");
    Go("StartSearchButton", "Camp1/ImmediComplete");
    Look("under-way");

    // Moves the server's time instead of waiting, then enters the lobby afresh, where the finished
    // search is offered.
    _game.server.SkipTime(10 * 60);
    EnterLobby();
    Go("SearchCheck", "Ground/Worlds");
    Look("back");
    const int gold = _game.server.GetNumber("gold");
    Go("Worlds/Slot_0", "DialogFrame");
    Look("rewards");
    Back();
    Look("result");
    // Only an increase is checked, so the test doesn't depend on the exact reward.
    EXPECT_GT(_game.server.GetNumber("gold"), gold);

    Go("Chest1", "DialogFrame");
    EXPECT_EQ(_game.server.GetNumber("worlds/1/progress_reward"), 1);
}
