// The way from the start of the program to the lobby, in the real game.

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/net/Http.h"
#include "engine/object/RunInstance.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/ErrorCode.h"
#include "game/net/ServerMgr.h"
#include "game/net/packets/MailPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/UserController.h"
#include "game/screens/title/UIIntro.h"
#include "tests/support/Game.h"

using enum MessageID;
using Fault = StandInServer::Fault;
using testing::HasSubstr;

namespace {

// Each case runs the game against a local server that outlives a restart. Settings changed there
// stay in force until they are changed back, which the cases with several rounds rely on and clean
// up after.
class Road : public testing::Test, protected Game {
protected:
    // The flag is given to players yet to be created, so this must run before the first login;
    // playing to the lobby is what creates the account.
    void MakeDeveloper() {
        server.ChangeNewPlayers(R"({"developer": true})");
        PlayToLobby();
    }

    // Looks at the latest request for a scene only, so a lobby that was asked for before another
    // scene no longer counts.
    bool HasLeftTheLogo() const { return bus.Last(Call_Scene_Load) == Any(SceneName::LobbyScene); }

    /// From the start to the frame in which the title has been made; its request for the settings is still to go.
    void PlayToContentChecked() {
        Start();
        ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Call_Intro_Show) > 0; }));
    }

    /// The title cannot be touched, and the button quits.
    void ExpectLastWord(const String& button, const std::string& picture) {
        // Gives the title three seconds in which it might still become touchable. That the game is
        // not yet quitting is checked first, so that the quitting can be put down to the button.
        StepSeconds(3);
        EXPECT_FALSE(IsShown("TouchToStart"));
        TakePicture(picture);
        ASSERT_FALSE(Application::IsQuitting());
        Tap(button);
        EXPECT_TRUE(StepUntil(Application::IsQuitting));
    }
};

} // namespace

TEST_F(Road, LeadsToTheLobbyAndAfterQuittingToTheSamePlayer) {
    PlayToTitle();
    EXPECT_EQ(TextOf("Version"), "v" + Application::GetVersion());
    EXPECT_EQ(bus.Last(Call_Audio_PlayBGM_Intro), Any(Audio::Intro));
    // No account is asked for until the title has been touched.
    EXPECT_TRUE(server.GetRequests("/accounts/guest").empty());
    LogIn();
    EXPECT_EQ(bus.Count(Event_Intro_TouchToStart_Ready), 1);
    EXPECT_EQ(bus.Count(Call_Option_Save), 1);
    const String player = UserController::Instance()->UserData->UserId();

    // The name is changed behind the game's back. The next run must find the same player and show
    // the new name, so the id is remembered while the name comes from the server.
    server.ChangePlayer(R"({"name": "Back again"})");
    PlayToLobby();
    EXPECT_EQ(UserController::Instance()->UserData->UserId(), player);
    EXPECT_EQ(UserController::Instance()->UserData->UserName, "Back again");

    MessageManager::SendMessage(Call_Scene_ResetReady);
    WaitFor("StartButton");
    LogIn();
    EXPECT_EQ(UserController::Instance()->UserData->UserName, "Back again");
}

// Counted in frames, with a server that answers within one. The rest of the time is for the window and the files.
TEST_F(Road, ReachesTheTitleWithinTwoSeconds) {
    Start();
    int frames = 0;
    // Each pass steps one frame and lets pending requests proceed. The bound of 600 frames ends
    // the loop if the title does not come.
    for (; !IsShown("Scenery") && frames < 600; ++frames) {
        StepFrames();
        Http::Drain(5);
    }
    EXPECT_LT(frames * FrameSeconds, 1.85f);
}

TEST_F(Road, ADeveloperPicksTheServerTypeAndIsLetInDuringMaintenance) {
    server.ChangeSettings(R"({"client_custom_data": "1#1.7.4 mirel=1"})");
    // The first run creates the player, and no choice of server is offered in it. Only the second
    // start meets a known developer.
    MakeDeveloper();
    EXPECT_EQ(bus.Count(Call_Logo_ShowServerSelection), 0);
    EXPECT_EQ(GameDefine::Instance()->ServerType, 1);

    server.ChangeSettings(R"({"service_maintenance": "Closed"})");
    Start();
    WaitFor("ServerSelection");
    // The logo must wait for the developer's choice, even while the server is closed, and the
    // ordinary server list stays empty meanwhile.
    StepSeconds(3);
    EXPECT_FALSE(HasLeftTheLogo());
    EXPECT_EQ(FindActive("ContentParent")->GetChildCount(), 0);
    Tap("SkipTutorial");
    TakePicture("logo-server-types");
    EXPECT_TRUE(TutorialDataManager::Instance()->SkipTutorial);

    Tap("Alpha");
    WaitFor("StartButton");
    EXPECT_EQ(GameDefine::Instance()->ServerType, 10);
    LogIn();
}

TEST_F(Road, NoServerIsChosenForAPlayerWhoSeesTheList) {
    // At 200 or more to either side the list counts as out of sight and a server is chosen by
    // itself; at 199.9 the player can see it, and the logo waits for a tap.
    for (const auto& [y, isChosen] : {std::pair(200.0f, true), {-200, true}, {199.9f, false}, {-199.9f, false}}) {
        Start();
        WaitFor("ContentParent/URL");
        FindActive("ServerList")->GetTransform()->SetLocalPosition({0, y, 0});
        StepSeconds(1.1f);
        EXPECT_EQ(HasLeftTheLogo(), isChosen) << y;
    }
}

TEST_F(Road, ThePlayerChoosesWhereTheConfiguredServerIsNotInTheList) {
    Start();
    ASSERT_TRUE(StepUntil([] { return IsShown("UILogo"); }));
    // The name is replaced once the logo is up, so that no entry of the list matches it and the
    // choice falls to the player.
    ServerMgr::OnSelectGameName("None of them");
    WaitFor("ContentParent/URL");
    StepSeconds(1.1f);
    TakePicture("logo-server-list");
    TapAt(MiddleOf("ContentParent/URL"));
    WaitFor("StartButton");
    EXPECT_EQ(ServerMgr::GetServerName(), "Lantern");
    EXPECT_EQ(bus.Last(Event_Net_SetLobbyServerURL).As<String>(), server.GetUrl());
}

TEST_F(Road, ALoginThatEndedCostsThePlayerNoScenery) {
    PlayToLobby();
    SaveManager::SetInt(SaveManager::Key::Lobby_Image, 2);
    // A refused request ends the login and brings up the error dialog. The chosen scenery was
    // saved before that and has to survive the new login.
    server.InjectFault("/notices", {.kind = Fault::Code, .status = Network::ErrorCode::kUnauthorized});
    ExpectError("[RES] Error");
    ExpectError("PopupError");
    MessageManager::SendMessage(Request_Net_Packet, New<Network::Packet_Notices>());
    WaitFor("UIPopDialog_Error/OKButton");

    PlayToLobby();
    EXPECT_TRUE(IsShown("LobbyBackground_02"));
    EXPECT_FALSE(IsShown("LobbyBackground_01"));
}

TEST_F(Road, ShowsEachBulletinOnceInARun) {
    // The platform has to be set before the start.
    options.platform = Platform::Android;
    Start();
    WaitFor("StartButton");
    StepSeconds(3);
    EXPECT_TRUE(IsShown("LoginNotice/web")) << "it waits to be read";
    EXPECT_FALSE(IsShown("MaintainNotice/root"));
    // The key closes the bulletin and goes no further: the question whether to quit must not open
    // as well.
    PressKey(KeyCode::Escape);
    StepSeconds(0.5f);
    EXPECT_FALSE(IsShown("LoginNotice/root"));
    EXPECT_FALSE(IsShown("YesButton")) << "the title has taken the key";

    MessageManager::SendMessage(Call_Scene_ResetReady);
    // Waiting for the logo first makes sure that the start button found next belongs to the new
    // title and not to the old one.
    WaitFor("UILogo");
    WaitFor("StartButton");
    EXPECT_FALSE(IsShown("LoginNotice/root"));
}

TEST_F(Road, MaintenanceStopsThePlayerWhereverItIsFoundOut) {
    // In this raw string the doubled backslash reaches the game as a backslash and an "n"; the
    // game turns them into the line break expected below.
    const auto announce = [&] { server.ChangeSettings(R"({"service_maintenance": "Back at noon.\\nThank you!"})"); };
    // The key must not get the player past the notice, and the button may only quit. Afterwards
    // the notice is lifted on the server, so that the next start gets beyond this point.
    const auto expectStop = [&](const String& text, const std::string& picture) {
        WaitFor("Text_Contents");
        EXPECT_EQ(TextOf("Text_Contents"), text) << picture;
        StepSeconds(0.5f);
        PressKey(KeyCode::Escape);
        EXPECT_FALSE(IsShown("TitleStart")) << picture;
        ExpectLastWord("Button_HomePage", picture);
        server.ChangeSettings(R"({"service_maintenance": ""})");
    };

    announce();
    Start();
    expectStop("Back at noon.\nThank you!", "maintenance-at-the-content-check");

    // The announcement comes after the title has been made but before it has asked for the
    // settings, so it is the title that finds out.
    PlayToContentChecked();
    announce();
    expectStop("Back at noon.\nThank you!", "maintenance-at-the-title");
    const String usualText = TextManager::GetErrorText(503);

    // A bare refusal with status 503 brings no text of its own, so the usual text for that status
    // is shown.
    ExpectError("503");
    server.InjectFault("/setting", {.kind = Fault::Code, .status = 503});
    Start();
    expectStop(usualText, "maintenance-at-the-logo");

    PlayToLobby();
}

TEST_F(Road, AClientThatIsTooOldCanOnlyQuit) {
    for (const bool isAtTitle : {false, true}) {
        // The new version is announced either right after the start or when the title already
        // stands. Version 44 shuts this client out and 43 lets it in again, so the setting is
        // restored after each round.
        if (isAtTitle) PlayToContentChecked();
        else Start();
        server.ChangeSettings(R"({"latest_version": 44})");
        WaitFor("OKButton");
        EXPECT_EQ(TextOf("DialogFrame/Text"), TextManager::GetText("ui_different_server_version"));
        ExpectLastWord("OKButton", isAtTitle ? "too-old-at-the-title" : "too-old-at-the-content-check");
        server.ChangeSettings(R"({"latest_version": 43})");
    }
    PlayToLobby();
}

TEST_F(Road, WithoutTheServersSettingsThereIsOnlyQuitting) {
    for (const bool isAtTitle : {false, true}) {
        // The fault has to be in place before the settings are requested: at the title that means
        // after the content check, at the logo before the start.
        if (isAtTitle) PlayToContentChecked();
        server.InjectFault("/setting", {.kind = Fault::Code, .status = Network::ErrorCode::kInternalServerError});
        ExpectError("[RES] Error");
        ExpectError("PopupError");
        if (!isAtTitle) Start();
        WaitFor("UIPopDialog_Error/OKButton");
        ExpectLastWord("OKButton", isAtTitle ? "no-settings-at-the-title" : "no-settings-at-the-logo");
    }
}

TEST_F(Road, ABlockedPlayerCanOnlyQuit) {
    PlayToTitle();
    server.InjectFault("/user/login", {.kind = Fault::Code, .status = Network::ErrorCode::kBlockedUser});
    ExpectError("[RES] Error");
    ExpectError("PopupError");
    Tap("StartButton");
    WaitFor("UIPopDialog_Error/OKButton");
    StepSeconds(0.5f);
    TakePicture("login-refused");
    EXPECT_THAT(TextOf("DialogFrame/Text"), HasSubstr(TextManager::GetErrorText(Network::ErrorCode::kBlockedUser)));
    Tap("OKButton");
    EXPECT_TRUE(StepUntil(Application::IsQuitting));
    // The refusal applied to a single login, so the next run gets through.
    PlayToLobby();
}

TEST_F(Road, AfterAnyOtherRefusalTheTitleCanBeTouchedAgain) {
    PlayToTitle();
    // The three requests are in the order of the login. Each fault is spent after one use, so
    // every round gets one request further than the last before it fails.
    for (const char* path : {"/accounts/guest", "/user/login", "/vaults"}) {
        server.InjectFault(path, {.kind = Fault::Code, .status = -3});
        ExpectError("[RES] Error");
        ExpectError("PopupError");
        Tap("StartButton");
        WaitFor("UIPopDialog_Error/OKButton");
        StepSeconds(0.5f);
        Tap("OKButton");
        StepSeconds(1);
        EXPECT_FALSE(IsShown("Loading")) << path;
    }
    LogIn();
}

TEST_F(Road, ABriefOutageIsBridgedAndALongOneEndsInADialog) {
    // Two cut connections are made up for by repeated attempts, without a dialog.
    server.InjectFault("/setting", {.kind = Fault::Closed, .count = 2});
    PlayToLobby();

    server.Kill();
    Start();
    WaitFor("OKButton");
    EXPECT_EQ(TextOf("DialogFrame/Text"), TextManager::GetText("ui_check_network"));
    ExpectLastWord("OKButton", "server-down");

    // The replacement has an address of its own, so the settings must point to it before the next
    // start.
    const StandInServer repaired;
    options.settings.Set("server", repaired.GetUrl());
    PlayToLobby();
    // The local server is destroyed at the end of this body, before the fixture, so the game that
    // talks to it is ended first.
    Application::End();
}

TEST_F(Road, TheTitlesSmallButtonsWorkWithoutALogin) {
    PlayToTitle();
    Tap("Options");
    WaitFor("PopupClose");
    StepSeconds(0.5f);
    TakePicture("title-options");
    Tap("PopupClose");
    StepSeconds(1);

    Tap("Quit");
    WaitFor("YesButton");
    StepSeconds(0.5f);
    Tap("YesButton");
    EXPECT_TRUE(StepWhileWaiting(Application::IsQuitting));
    EXPECT_TRUE(server.GetRequests("/accounts/guest").empty());
}

TEST_F(Road, ClosingTheOptionsByKeyAndTapAtOnceDoesNotSkipTheLogin) {
    PlayToTitle();
    // The pointer is held on the close button while the key closes the options, and is let go one
    // to six frames later. Wherever the release falls in the closing, it must not reach the title
    // beneath.
    for (int frames = 1; frames <= 6; ++frames) {
        Tap("Options");
        WaitFor("PopupClose");
        StepSeconds(0.5f);
        PressOn("PopupClose");
        PressKey(KeyCode::Escape);
        StepFrames(frames);
        ReleasePointer();
        StepSeconds(1);
        ASSERT_TRUE(IsShown("StartButton")) << frames;
        ASSERT_FALSE(IsShown("PopupClose")) << frames;
    }
}

TEST_F(Road, TheClosingPlaysOnceAndTakesTheArtworkAway) {
    PlayToTitle();
    const Ref<GameObject> artwork = FindActive("TitleStart")->GetParent();
    // The same message arrives twice, 1.3 seconds apart. The second must not start the closing
    // anew, or the artwork would still be there at the end; the reference turns empty once the
    // object is gone.
    for (int time = 0; time < 2; ++time) {
        artwork->GetComponent<MessageListener>()->DirectMessage(Event_Login_SyncEnd, nullptr, nullptr);
        EXPECT_FALSE(IsShown("TitleStart"));
        EXPECT_TRUE(IsShown("TitleEnd"));
        StepSeconds(1.3f);
    }
    EXPECT_FALSE(artwork);
}

TEST_F(Road, AReturnToTheGameWhileTheTitleClosesInvitesNoSecondTouch) {
    PlayToTitle();
    Tap("StartButton");
    WaitFor("TitleEnd");
    // Only answers that arrive after the return to the game are to count. The wait lets the
    // requests proceed in each frame and then looks for one.
    bus.Clear();
    Input::Post({.kind = InputEvent::Kind::FocusLost});
    Input::Post({.kind = InputEvent::Kind::FocusGained});
    ASSERT_TRUE(StepUntil([&] { return Http::Drain(5), bus.Count(Response_Net_Packet) > 0; }));
    EXPECT_TRUE(IsShown("TitleEnd"));
    EXPECT_FALSE(IsShown("TouchToStart"));
}

TEST_F(Road, TheTestPanelLogsInAndResetsOrStartsTheTutorials) {
    const auto choose = [&](const String& button) {
        PlayToTitle();
        // The panel is inactive, so it cannot be found by name; it is reached through the
        // component above the version label.
        FindActive("Version")->GetComponentInParent<UIIntro>()->TutorialTest->SetActive(true);
        StepFrames();
        TakePicture("title-test-panel");
        Tap(button);
    };

    choose("Tutorial3");
    ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Call_Tutorial_FirstTutorialStart_Manual) > 0; }));
    EXPECT_EQ(TutorialDataManager::Instance()->FirstTutorialType, 3);
    EXPECT_FALSE(server.GetPlayer("tutorials/0").IsNone());

    // The first choice has left a tutorial record on the server. Without it the check for its
    // absence would hold before anything was reset.
    choose("ResetTutorials");
    EXPECT_TRUE(StepWhileWaiting([&] { return server.GetPlayer("tutorials/0").IsNone(); }));
}

TEST_F(Road, TheLoginScenesControlsAskForAGuestANameAndTheLobby) {
    PlayToLobby();
    MessageManager::SendMessage(Call_Scene_Load, SceneName::LoginScene);
    WaitFor("NameInput");
    StepSeconds(1);
    // The controls are hidden when the scene opens, so they are found below the scene's root and
    // switched on by hand.
    for (const char* name : {"Guest", "Start", "Window"}) {
        EXPECT_FALSE(IsShown(String("LoginScene/") + name)) << name;
        FindActive("LoginScene")->FindDescendant(name)->SetActive(true);
    }
    StepFrames();
    TakePicture("login-scene");

    const auto submit = [&](const String& letters) {
        Tap("Window/Name");
        TypeText(letters);
        Tap("Confirm");
        StepFrames(2);
    };
    bus.Clear();
    // A single letter is turned down without asking the server. The second name is sent and
    // refused as taken, and the player keeps the generated name.
    submit("W");
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
    server.InjectFault("/user/name", {.kind = Fault::Code, .status = Network::ErrorCode::kNameAlreadyTaken});
    ExpectError("[RES] Error");
    submit("ren");
    ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Response_Net_Packet) > 0; }));
    EXPECT_THAT(server.GetPlayer("name").As<String>().Str(), testing::MatchesRegex("Test0[0-9]{3}"));

    WaitFor("Guest");
    Tap("Guest");
    EXPECT_TRUE(StepWhileWaiting([&] { return HasLeftTheLogo(); }));
    // The first request came from the way to the lobby; the button asks for a guest account a
    // second time.
    EXPECT_EQ(server.GetRequests("/accounts/guest").size(), 2u);
}
