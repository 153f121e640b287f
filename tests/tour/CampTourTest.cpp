/*
 * Tours the camp around the lobby: notices, the player's profile, the oil trade and the decoration
 * of the scene. The tests use the Tour fixture directly and drive the screens by presses, drags
 * and typed text. What they change is then read back from the screen, from SaveManager for
 * settings kept on the device, or from the server for the player's data.
 */
#include "engine/text/DateTime.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/TextInput.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "tests/support/ScreenStage.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

namespace {

// Shifts the clock to the given hour of the present day and keeps the minutes. At 09:20 UTC, 14
// gives a shift of 5 hours and so 14:20; at 16:20 the shift is -2. The reset comes first so that
// an earlier shift is not counted in.
void SetHour(int hour) {
    WallClock::Reset();
    const DateTime now = DateTime::UtcNow();
    WallClock::Set(now, TimeSpan::FromHours(hour - now.GetHour()));
}

} // namespace

TEST_F(Tour, ReadsTheNotices) {
    // Has to be set before the lobby is entered, as the notices pop up on arrival.
    _game.meetsNotices = true;
    EnterLobby();
    EXPECT_FALSE(IsShown("Decorate/Mark")) << "the first music is nothing new";
    WaitForPage();
    Look("popup");
    Press({"Button_DailyStop"});

    WaitFor("Carousel");
    Drag("Carousel", {80, 0});
    // The banner is looked up afresh at each poll, and its texture stays null until the picture
    // has loaded.
    const auto banner = [] { return FindActive("Previous/RawImage_Banner")->GetComponent<RawImage>()->Texture; };
    ASSERT_TRUE(StepWhileWaiting([&] { return bool(banner()); }));
    StepSeconds(0.3f);
    Look("banner");

    EXPECT_TRUE(IsShown("Notices/WarningMark"));
    Press({"Left/Notices"});
    WaitForPage();
    Look("events");
    Press({"GeneralTab", "Slot_1"});
    WaitForPage();
    Look("news");
    Press({"PopupClose"});
    WaitFor("Dock");
    StepSeconds(0.5f);
    EXPECT_FALSE(IsShown("Notices/WarningMark"));

    // Enters a second time to show that Button_DailyStop has kept the popup away for the day.
    EnterLobby();
    StepSeconds(1);
    WaitFor("Dock");
    EXPECT_FALSE(IsShown("Button_DailyStop")) << "not again today";
}

TEST_F(Tour, ChangesTheProfileAndBuysOil) {
    EnterLobby();
    Press({"TopLeft/Profile", "Rename", "Input"});
    TypeText("Tallow");
    Look("name");
    Press({"ChangeButton1", "ChangePortrait", "Slot_2"});
    Look("portraits");
    Press({"Confirm"});
    Press({"ChangeGreeting"});
    FindActive("Message/Input")->GetComponent<TextInput>()->SetText("Mind the step.");
    Press({"YesButton"});
    EXPECT_EQ(TextOf("GreetingText"), "Mind the step.");
    StepSeconds(3);
    Look("profile");
    Press({"HistoryTab"});
    Look("history");
    Press({"PopupClose"});
    EXPECT_EQ(TextOf("UserName"), "Tallow");
    EXPECT_EQ(_game.server.GetPlayer("name"), Any("Tallow"));
    // The portrait in Slot_2 belongs to hero 3, and the server has to hold that choice.
    EXPECT_EQ(_game.server.GetNumber("profile_hero_id"), 3);

    // Read just before the trade, so that the cost of 100 is measured against the balance of that
    // moment.
    const int diamonds = _game.server.GetNumber("cash");
    Press({"ActivePointWindow", "Button_Add", "Button_KeyPad", "Enter"});
    Look("trade");
    Press({"Button_Trade"});
    EXPECT_EQ(_game.server.GetNumber("cash"), diamonds - 100);
    EXPECT_EQ(_game.bus.Count(MessageID::Call_Popup_ShowDialog_Reward), 1);
}

TEST_F(Tour, DressesTheCamp) {
    using Key = SaveManager::Key;
    // Scenery 4 is left out on purpose, so that the steps below meet one the player does not own.
    _game.server.ChangeNewPlayers(R"({"wallpaper_ids": [1, 2, 3, 5]})");
    EnterLobby();
    Press({"Decorate", "NextMusic"});
    EXPECT_EQ(SaveManager::GetInt(Key::Lobby_BGM), 2);
    // Dragging to the right goes back one piece, from 2 to 1.
    Drag("MusicName", {60, 0});
    StepSeconds(0.5f);
    EXPECT_EQ(SaveManager::GetInt(Key::Lobby_BGM), 1);
    Press({"Choices/Slot_0", "Small"});
    PressAt({400, 400});
    MovePointer({-100, 20}, 4);
    ReleasePointer();
    // The position is stored as an offset: the pointer moved by -100 and 20, and just that is
    // saved.
    EXPECT_EQ(SaveManager::GetString(Key::MainCharacterPos), "(-100.0, 20.0, 0.0)");
    EXPECT_EQ(SaveManager::GetString(Key::MainCharacterSize), "0.7");

    // The fourth is not the player's: it can be looked at, and the third stays.
    for (const int stored : {2, 3, 3, 5}) {
        Press({"NextScenery"});
        EXPECT_EQ(SaveManager::GetInt(Key::Lobby_Image), stored);
    }
    Drag("UILoader/Scenery/Carousel", {-41, 0});
    StepSeconds(0.5f);
    Press({"UILoader/Scenery/Carousel"});
    EXPECT_EQ(_game.bus.Last(MessageID::Call_Popup_ShowToast), Any(TextManager::GetText("scenery_1_locked")));
    Look("window");
    Press({"WindowBack"});
    // The hero reaches the server by a request of its own. It is awaited first, as the comparison
    // below would otherwise see the old number.
    ASSERT_TRUE(StepWhileWaiting([&] { return !_game.server.GetRequests("/user/profile/hero").empty(); }));
    WaitFor("Dock");
    EXPECT_EQ(_game.server.GetNumber("profile_hero_id"), SaveManager::GetInt(Key::Lobby_Character));

    for (int background = 2; background <= 5; ++background) {
        for (const auto& [hour, part] : {std::pair(14, "day"), {22, "night"}}) {
            SetHour(hour);
            // Writes the setting directly and announces it, so that scenery 4 can be shown too
            // without being owned. Four backgrounds at two hours give eight pictures, and the moon
            // belongs only to those at 22.
            SaveManager::SetInt(Key::Lobby_Image, background);
            Send(MessageID::Event_LobbyChange_ChangeBackground);
            StepSeconds(0.5f);
            EXPECT_EQ(IsShown("Moon"), hour > 19);
            Look(fmt::format("background-{}-{}", background, part));
        }
    }
}
