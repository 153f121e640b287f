// The lobby in the real game, by taps.

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/text/DateTime.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "tests/support/Game.h"
#include "tests/support/ScreenStage.h"

using enum MessageID;

namespace {

/// Moves the device to the zone that has this hour now, and has the background made anew.
void SetHour(int hour) {
    // An earlier call may have left the clock set, so it is reset before the present hour is read.
    WallClock::Reset();
    const DateTime now = DateTime::UtcNow();
    // The offset is the difference between the hours: if it is 20 in UTC and 3 is wanted, it is
    // -17 hours, and the local time reads 3 with the minutes unchanged.
    WallClock::Set(now, TimeSpan::FromHours(hour - now.GetHour()));
    Send(Event_LobbyChange_ChangeBackground);
}

bool IsSpeaking() {
    // Only full alpha counts, so a line that is still there but fading gives false.
    return FindActive("Speech")->GetComponent<Label>()->GetAlpha() == 1;
}

/// Until the character has begun to greet the player. On a slow line it may have ended by now.
void AwaitGreeting() {
    WaitFor("Dock");
    // A failed ASSERT leaves only this function; the test that called it goes on to its own
    // checks.
    ASSERT_TRUE(StepUntil([] { return !TextOf("Speech").empty(); }));
    StepSeconds(0.5f);
}

void Enter(Game& game) {
    game.PlayToLobby();
    AwaitGreeting();
}

/// Until the toast of the last tap has gone and the input is free.
void Settle() {
    StepSeconds(4);
    WaitFor("UILoader");
}

/// The texts in Chinese or Korean, of the labels that are seen or wait to be switched on.
std::vector<std::string> FindAsianTexts() {
    std::vector<std::string> found;
    // Inactive labels are searched too, so a text left in the old language is found even on a
    // panel that is not open.
    for (const Ref<Label>& label : Scenes::FindComponents<Label>(Search::IncludeInactive)) {
        // One unit from 0x3000 up is enough. Chinese characters, Hangul syllables and full-width
        // forms lie there, Latin and Cyrillic letters below. An emoji would count as well, as its
        // surrogates start at 0xD800.
        const bool isAsian =
            std::ranges::any_of(ToUtf16(label->GetText()), [](char16_t unit) { return unit >= 0x3000; });
        if (isAsian) found.push_back(label->GetGameObject()->GetPath());
    }
    return found;
}

} // namespace

TEST(LobbyPlay, GreetsThePlayerInASquareThatFollowsTheDay) {
    Game game;
    Enter(game);
    EXPECT_EQ(TextOf("UserName"), "Wick");
    EXPECT_EQ(TextOf("UserLevel"), "30");
    EXPECT_EQ(TextOf("GoldWindow/Gold"), "500,000");
    EXPECT_EQ(TextOf("Speech"), TextManager::GetText("ui_lobby_rowan_lines_0").Str());
    EXPECT_TRUE(IsShown("EventUI/StageGold"));
    EXPECT_TRUE(IsShown("GlobalButtons/Mail/Mark"));
    EXPECT_EQ(game.bus.Count(Call_Popup_ShowToast), 0);
    EXPECT_TRUE(StepWhileWaiting([&] { return game.server.CountLobbyConnections() == 1; }));

    Tap("SpeechButton");
    StepSeconds(2.5f);
    EXPECT_EQ(TextOf("Speech"), TextManager::GetText("ui_lobby_rowan_lines_2").Str());
    EXPECT_TRUE(IsSpeaking()) << "the voice gives time to read";
    TakePicture("lobby");

    for (const auto& [hour, part] :
         {std::pair(3, "dawn"), {9, "morning"}, {14, "afternoon"}, {18, "evening"}, {22, "night"}}) {
        SetHour(hour);
        // The new background gets time to arrive before its sprite is read and the picture is
        // taken.
        StepSeconds(5);
        EXPECT_EQ(FindActive("Square/New")->GetComponent<SpriteRenderer>()->Sprite->GetName(),
                  String("square_") + part);
        TakePicture(std::string("lobby-") + part);
    }
}

TEST(LobbyPlay, EveryButtonLeadsSomewhereAndBack) {
    Game game;
    Enter(game);
    // Each pair holds the path of a button under UILoader and the name that Event_UI_Showed must
    // carry after the tap. Where buttons share a screen, as Profile and Rank do, the test does not
    // tell apart which part of it was opened.
    const std::pair<const char*, const char*> buttons[] = {
        {"Profile", "UIUserInfo"},
        {"Rank", "UIUserInfo"},
        {"StageGold", "UIGameEvent"},
        {"Achievements", "UIAchievement"},
        {"Mail", "UIMail"},
        {"Options", "UISetting"},
        {"Notices", "UINotice"},
        {"Pass", "UILustrelPass"},
        {"Offers", "UILobbyPromotion"},
        {"Decorate", "UILobby_Change"},
        {"Companions", "UICharacterManagement"},
        {"Teams", "UITeam_Main"},
        {"Bag", "UIBag"},
        {"Workshop", "UIWorkshop_Main"},
        {"Stories", "UIStory"},
        {"Guild", "UIGuild"},
        {"Shop", "UIShop"},
        {"Calling", "UIGacha"},
        {"Events", "UIEvent"},
        {"Arena", "UIPvP"},
        {"TeamArena", "UIPvP3vs3"},
        {"Expeditions", "UIWorld"},
        {"SearchCheck", "UIStage_SearchCheck"},
        {"Tower", "UIPhantomTower"},
        {"Adventure/Symbol", "UIWorld"},
        {"World1", "UIWorld"},
        {"World2", "UIWorld"},
        {"World3", "UIWorld"},
    };
    for (const auto& [button, screen] : buttons) {
        SCOPED_TRACE(button);
        // With an empty bus, the last screen shown can only be one that this button has caused.
        game.bus.Clear();
        TapAt(MiddleOf(String("UILoader/") + button));
        ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Last(Event_UI_Showed) == Any(screen); }));
        Settle();

        // One Escape is enough for most screens. The two cases below need a second one, each after
        // a pause, because input is not free while the screens change.
        PressKey(KeyCode::Escape);
        if (String(button) == "Rank") { // the board lies over the profile
            Settle();
            PressKey(KeyCode::Escape);
        }
        if (String(screen) == "UIPhantomTower") { // the way back leads over the map
            WaitFor("AdventureGroup");
            Settle();
            PressKey(KeyCode::Escape);
        }
        ASSERT_TRUE(StepUntil([&] { return game.bus.Last(Event_UI_Showed) == Any("UILobby"); }));
        Settle();
    }

    Tap("GlobalButtons/Menu");
    Settle();
    TakePicture("lobby-menu");
    Tap("UIMegaMenu/Close");
    Settle();

    Tap("HidePanels");
    StepSeconds(1);
    // Tap throws when its target cannot be reached, so the error proves that the dock is gone. The
    // same tap at the end, without an error, proves that it is back.
    EXPECT_THROW(Tap("Dock/Bag"), Error);
    TakePicture("lobby-bare");
    Tap("OnButton");
    StepSeconds(1);
    EXPECT_FALSE(IsShown("OnButton"));
    Tap("Dock/Bag");
}

TEST(LobbyPlay, ANewcomerFindsLocks) {
    Game game;
    // The newcomer must be set up before Enter, which plays through the login to the lobby.
    game.server.ChangeNewPlayers(R"({"level": 4, "name": "Willowherb12", "tutorials": [1008], "profile_hero_id": 5})");
    Enter(game);
    TakePicture("lobby-locks");
    EXPECT_TRUE(IsShown("Expeditions/OpenReady"));
    Tap("Arena/Cover/Window");
    StepFrames(2);
    EXPECT_EQ(game.bus.Last(Call_Popup_ShowToast), Any(TextManager::GetText("opens_at_level%8")));
}

TEST(LobbyPlay, TheMotesRestUnderOtherScreens) {
    Game game;
    Enter(game);
    for (const auto& [screen, shown] :
         {std::pair("UISetting", false), {"UILobby_Change", true}, {"UIWorld", false}, {"UILobby", true}}) {
        // No frame is stepped between the message and the check, so the motes have to switch while
        // the message is being delivered. The decorating screen keeps them because it leaves the
        // lobby in view.
        Send(Event_UI_Show, screen);
        EXPECT_EQ(IsShown("Motes"), shown) << screen;
    }
}

TEST(LobbyPlay, ALanguageChosenInTheOptionsReachesEveryTextAndTheNextStart) {
    Game game;
    game.server.ChangeNewPlayers(R"({"level": 4})");
    Enter(game);
    // Guards the checks below: without Asian texts at the start, finding none after the change
    // would prove nothing.
    ASSERT_GT(FindAsianTexts().size(), 20u);
    for (const char* button : {"GlobalButtons/Options", "LanguageTab", "Languages/EN", "PopupClose"}) {
        Tap(button);
        StepSeconds(0.5f);
        WaitFor("Dock");
    }
    TakePicture("lobby-language-changed");
    EXPECT_THAT(FindAsianTexts(), testing::IsEmpty());

    // Starts again without choosing a language, so English can only come from the stored choice.
    // It is checked at the title, before any login, and once more in the lobby.
    game.PlayToTitle();
    EXPECT_THAT(FindAsianTexts(), testing::IsEmpty());
    game.LogIn();
    AwaitGreeting();
    EXPECT_THAT(FindAsianTexts(), testing::IsEmpty());
}

TEST(LobbyPlay, FitsOtherLanguagesAndScreens) {
    using Language = TextManager::Language;
    // Each case changes everything at once: the language, the shape of the screen (16:9, 4:3 and a
    // wide 13:6), the hour and the character.
    const struct {
        const char* name;
        Language language;
        int width, height, hour, character;
    } cases[] = {
        {"EN", Language::EN, 1280, 720, 18, 6},
        {"KO-4x3", Language::KO, 1024, 768, 10, 30},
        {"EN-wide", Language::EN, 1560, 720, 22, 34},
    };
    // The camera fills with this magenta wherever nothing is drawn, so a single pixel of it in the
    // picture reveals a gap at the edge of the square.
    const Color uncovered = {1, 0, 1, 1};
    Game game;
    for (const auto& device : cases) {
        game.PlayToTitle();
        // The size changes at the title, before the login, so that the lobby is entered at the new
        // size.
        Display::SetNativeSize(device.width, device.height);
        game.LogIn();
        WaitFor("Dock");
        SetHour(device.hour);
        TextManager::ChangeLanguage(device.language, true);
        Camera::GetMain()->Background = uncovered;
        Send(Event_LobbyChange_Click_SelectionZovurari, device.character);
        StepSeconds(1.5f);

        const Picture picture = TakePicture(std::string("lobby-") + device.name);
        EXPECT_EQ(picture.Count(IsColor(uncovered)), 0) << "the square covers the screen";
        for (const char* corner : {"Rank", "GlobalButtons/Menu", "Dock/Companions", "World3"}) {
            PressOn(corner); // throws unless it can be reached
            // The pointer is let go far from the button, so the press does not become a tap that
            // would open a screen and hide the next corner.
            MovePointer({0, -2000});
            ReleasePointer();
        }
    }
}
