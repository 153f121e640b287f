/*
 * Walks a table of roads, each a list of buttons to press and one last button, and checks that a
 * second tap on that button's spot sends no further POST.
 */
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

TEST_F(Tour, ASecondTapInOnePlacePaysForNothing) {
    const std::pair<List<String>, String> roads[] = {
        {{}, "Calling"},
        {{"Calling", "Single", "Skip", "SkipOld"}, "Button_Exit"},
        {{"Worlds/World1"}, "Places/Tower"},
        {{"Worlds/World1", "Site2/Enter", "Slot_4/Button_Enter", "Sweep", "Next"}, "EndSweep"},
        {{"ActivePointWindow", "Button_Add", "Button_KeyPad"}, "Enter"},
        {{"Dock/Bag", "UseTab", "UsesTab"}, "UseNaviList/Slot_0"},
        {{"Dock/Guild", "ConditionSearchButton", "Slot_0/ButtonJoint", "ApplyJoin", "YesButton"}, "Donate"},
    };
    const auto countChanges = [&] {
        return std::ranges::count(_game.server.GetRequests(), "POST", &StandInServer::Request::method);
    };
    for (const auto& [way, button] : roads) {
        EnterLobby();
        Press(way);
        WaitFor(button);
        // The spot is measured before the press, as the button may be gone afterwards.
        const Vector2 place = MiddleOf(button);
        Press({button});
        // Counted after Press has waited for the server, so the first tap's own POST is already
        // included.
        const auto changes = countChanges();
        TapAt(place);
        StepSeconds(2);
        EXPECT_EQ(countChanges(), changes) << button;
    }
}
