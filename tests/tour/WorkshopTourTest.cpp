#include "game/player/Data_User.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

/// Taps each once it can be tapped, with a breath after it.
void Go(std::initializer_list<String> paths) {
    for (const String& path : paths) {
        WaitFor(path);
        Tap(path);
        StepSeconds(0.6f);
    }
}

void Arrive(const String& path) {
    WaitFor(path);
    StepSeconds(0.6f);
}

Ref<Data_User> PlayerOf(const Game& game) {
    return game.bus.Last(Event_Info_UserData).As<Data_User>();
}

} // namespace

TEST_F(Tour, Teams) {
    EnterLobby();
    Go({"Teams"});
    Arrive("Place1/TeamEditButton");
    Look("team");
    LookOnOtherScreens("team");
    Go({"Strip/Slot_4"});
    Look("placing");
    Go({"Place2/SelectionButton", "Place2/TeamEditButton"});
    Look("editing");
    Go({"Lead", "Team3"});
    Arrive("Place1/Empty");
    Look("empty-team");
    Go({"Auto", "WindowBack"});
    Arrive("Workshop");
    ASSERT_TRUE(StepWhileWaiting([&] { return PlayerOf(_game)->GetTeamByIndex(2)->EnableZovurariCount() == 4; }));

    EXPECT_EQ(_game.server.GetNumber("teams/0/leader_hero_id"), 30);
    for (int team = 0; team < 3; ++team)
        for (int slot = 0; slot < 4; ++slot)
            EXPECT_EQ(PlayerOf(_game)->GetTeamByIndex(team)->ZovurariIDs[slot],
                      _game.server.GetNumber(fmt::format("teams/{}/hero_ids/{}", team, slot)));
}
