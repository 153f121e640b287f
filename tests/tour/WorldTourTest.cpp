#include "tests/tour/Tour.h"

namespace {

class WorldTour : public Tour {
protected:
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
};

} // namespace

TEST_F(WorldTour, Places) {
    EnterLobby();
    Go("Worlds/World1", "AdventureGroup");
    Look("map");
    LookOnOtherScreens("map");
    Go("Site1/Enter", "Difficulties");
    Look("stages");
    LookOnOtherScreens("stages");
    Go("Slot_5/Button_Enter", "ReadyBattle");
    Look("ready");
    Back();
    Back();

    Go("Caverns", "Entrances");
    Look("caverns");
    Go("Entrances/Treasure", "ListStage");
    Look("treasure");
    Back();

    Go("Places/Tower", "TowerScroll");
    Look("tower");
    Go("Ranking", "Climbers/Slot_0");
    Look("ranking");
}

TEST_F(WorldTour, Expedition) {
    _game.server.ChangeNewPlayers(R"({"stages": {"1022": {"stage_id": 1022, "play": 1, "victory": 1}}})");
    EnterLobby();
    Go("Tiles/Expeditions", "Camps");
    Go("Camp1/Search", "Roster");
    Go("AutoForming", "Place1/EnrolledSlot");
    StepSeconds(1);
    Look("party");
    Go("StartSearchButton", "Camp1/ImmediComplete");
    Look("under-way");

    _game.server.SkipTime(10 * 60);
    EnterLobby();
    Go("SearchCheck", "Ground/Worlds");
    Look("back");
    const int gold = _game.server.GetNumber("gold");
    Go("Worlds/Slot_0", "DialogFrame");
    Look("rewards");
    Back();
    Look("result");
    EXPECT_GT(_game.server.GetNumber("gold"), gold);

    Go("Chest1", "DialogFrame");
    EXPECT_EQ(_game.server.GetNumber("worlds/1/progress_reward"), 1);
}
