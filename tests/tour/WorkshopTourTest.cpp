/*
 * Walks through the team, production, rune and album screens as a player would, by tapping objects
 * named by their paths. Each test enters the lobby, moves on with Go, and waits with Arrive or
 * WaitFor until the next screen stands before it reads or captures anything. Results are then read
 * from the screen, from the game's message bus or from the server, and Differences must find
 * nothing between the two sides.
 */
#include "game/core/Type_Navigation.h"
#include "game/player/Data_User.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "tests/support/Differences.h"
#include "tests/support/Reveal.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

// Lets 0.6 seconds pass after the key before the wait begins, so that the key has time to act.
// `to` must name something on the screen underneath.
void GoBack(const String& to) {
    PressKey(KeyCode::Escape);
    StepSeconds(0.6f);
    WaitFor(to);
}

// Takes the player from the latest Event_Info_UserData on the bus, so one must have been sent
// before this is called.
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
    Go({"Strip/Slot_4", "CharacterDetailButton"});
    Arrive("Page1");
    EXPECT_EQ(TextOf("Nameplate/Name"), "Liora");
    GoBack("Place1/TeamEditButton");
    Go({"Strip/Slot_4"});
    Look("placing");
    Go({"Place2/SelectionButton", "Place2/TeamEditButton"});
    Look("editing");
    Go({"Lead", "Place2/TeamEditButton", "Details"});
    StepSeconds(1);
    GoBack("Team3");
    // The third team starts empty, which is why an empty first place marks the arrival.
    Go({"Team3"});
    Arrive("Place1/Empty");
    Look("empty-team");
    Go({"Auto", "WindowBack"});
    Arrive("Workshop");
    // Team3 on the screen is index 2 here. The player is fetched again at each poll, so a later
    // message with the four filled places is noticed.
    ASSERT_TRUE(StepWhileWaiting([&] { return PlayerOf(_game)->GetTeamByIndex(2)->EnableZovurariCount() == 4; }));

    EXPECT_EQ(_game.server.GetNumber("teams/0/leader_hero_id"), 30);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

TEST_F(Tour, Production) {
    EnterLobby();
    Go({"Menu", "SorvelProduction", "Slot1", "Seal2"});
    Look("seal");
    Go({"Material1", "ToMost", "Material2", "Material3"});
    Look("recipe");
    LookOnOtherScreens("recipe");
    Go({"Produce"});
    Arrive("Slot1/ProductWindow");
    Look("producing");

    Go({"Slot1", "YesButton"});
    WaitFor("CharacterProduction");
    WatchReveal("CharacterProduction");
    Arrive("Slot1/EmptyWindow");
    Look("produced");
    GoBack("Slot1/EmptyWindow");
    Go({"Slot2", "History"});
    Arrive("Recipes/Slot_0");
    Look("history");
    Go({"Recipes/Slot_0"});
    EXPECT_EQ(TextOf("Material1/Count"), "500");
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
    GoBack("Slot2/EmptyWindow");
    GoBack("Workshop");
}

TEST_F(Tour, GrinderAndRunes) {
    EnterLobby();
    Go({"Workshop", "Spares/Slot_2", "Spares/Slot_1", "Plus"});
    Look("grinder");
    LookOnOtherScreens("grinder");
    Go({"Grind"});
    Arrive("YesButton");
    Look("ground");
    Go({"YesButton", "RuneTab", "Column1/Rune"});
    Look("rune");
    LookOnOtherScreens("rune");

    Go({"Study"});
    // Nothing in this test clears the bus, so this wait suits only the first study: a second one
    // would find the count above zero at once.
    ASSERT_TRUE(StepWhileWaiting([&] { return _game.bus.Count(Event_EnhanceDirection_End) > 0; }));
    StepSeconds(1);
    Look("studied");
    Go({"Close", "AutoStudy"});
    Look("automatic-study");
    Go({"Begin"});
    Look("studying");
    // The window closes by itself when the automatic study ends, so its absence is the signal to
    // go on.
    ASSERT_TRUE(StepWhileWaiting([] { return !IsShown("AutoStudyingWindow"); }));
    Go({"CloseRune"});
    Look("bonuses");

    EXPECT_EQ(_game.server.GetNumber("heroes/2/avatar"), 2);
    EXPECT_EQ(_game.server.GetNumber("runes/111"), 3);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
    Go({"WindowBack"});
    WaitFor("Workshop");

    // An item's shortcut names the house, which must win over the one that the board opens on.
    MessageManager::SendMessage(Call_Navigation_Goto, Type_Navigation::Research_Affiliation_Fernsong);
    // The message opens the board without a tap, so the name is read only after the board has
    // appeared.
    Arrive("Board/Circle");
    EXPECT_EQ(TextOf("Board/AffiliationName"), "Riverwood");
}

TEST_F(Tour, Collection) {
    EnterLobby();
    Go({"Menu", "Collection"});
    Arrive("Characters");
    Look("album");
    LookOnOtherScreens("album");
    Go({"GetSorvel"});
    WaitFor("Reveal");
    WatchReveal("Reveal");
    Arrive("Characters");
    GoBack("Characters");
    // Read after the reveal has been left, so that the count includes what it brought.
    EXPECT_EQ(TextOf("TMP_Count"), "9/12");

    Go({"Slot_0/Entry1/Button_Info"});
    Arrive("StoryScroll");
    Look("profile");
    LookOnOtherScreens("profile");
    Go({"SkillTab", "Next"});
    Look("skills-of-a-stranger");
    GoBack("Characters");
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
    GoBack("Workshop");
}
