/*
 * Follows an account from signing in, through refreshes and setting checks, to logging out. The
 * first tests play whole games against a server, through a Session or an Application, and look at
 * the requests it received. Those on the Login fixture put a controller alone on the message bus:
 * they send the events of the screens, deliver the answers as packets and read from a BusLog what
 * the controller sent in return. Much of that is sent with a frame's delay, so frames are stepped
 * before the logs are read. The saved settings and the wall clock take part too, and are set where
 * a test depends on them.
 */
#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/files/Folders.h"
#include "engine/net/Http.h"
#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "engine/text/Format.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/rewards/Data_Vault.h"
#include "tests/support/AnalyticsLog.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Players.h"
#include "tests/support/Session.h"

using namespace Network;
using enum MessageID;
using testing::ElementsAre;
using testing::IsEmpty;
using Key = SaveManager::Key;

namespace {

// The controller has dealt with the message by the time this returns, so its own state can be
// checked at once. What it sends on in turn may need a frame.
void Send(MessageID id, const Any& data = nullptr) {
    MessageManager::SendMessageImmediate(id, data);
}

/// The player's controller alone on the bus; the test plays the server.
class Login : public testing::Test {
protected:
    // Tests that count days reckon from this hour: 13 hours later it is 23:00 on the same day, and
    // two more lead into April. Members are initialized before this body runs, so the controller
    // is created before the clock is set.
    Login() { WallClock::Set(DateTime::FromParts(2031, 3, 31, 10)); }

    // Delivers the answers in the order in which the chain asks for them, but leaves out the links
    // in between, such as heroes and vaults. The answer with the event missions is the last link,
    // and ends the login.
    void LogIn(const String& loginAnswer = DemoAnswers().login) {
        Send(Event_Logo_DirectionEnd);
        Deliver(New<Packet_Guest>(), R"({"user_id":"wren-1", "credential":"c"})");
        Deliver(New<Packet_Login>(), loginAnswer);
        Deliver(New<Packet_EventMissions>(), "{}");
        StepFrames();
    }

    /// The paths that have been asked for since the last call.
    std::vector<std::string> Requests() {
        // Requests sent since the last frame are not in the log yet, so a frame has to pass first.
        // The log is emptied afterwards, or the next call would give the same paths again.
        StepFrames();
        std::vector<std::string> paths;
        for (const Any& packet : _requests.Payloads(Request_Net_Packet))
            paths.push_back(packet.As<Packet_Base>()->WebPath);
        _requests.Clear();
        return paths;
    }

    // Focus events are taken in by a frame, hence the step here and in ComeBack. Without it the
    // controller would not know of the change when the test goes on.
    static void Leave() {
        Input::Post({InputEvent::Kind::FocusLost});
        StepFrames();
    }

    static void ComeBack() {
        Input::Post({InputEvent::Kind::FocusGained});
        StepFrames();
    }

    Ref<UserController> controller = GameObject::Create("UserController")->AddComponent<UserController>();

private:
    // Declared after the controller, so it listens only once the controller exists.
    BusLog _requests{Request_Net_Packet};
};

} // namespace

TEST(GuestLogin, AsksForTheWholeAccountLinkByLink) {
    Session game{Session::AtTitle()};
    const auto reports = AnalyticsLog::Listen();
    const BusLog bus{Event_Login_SyncEnd};
    game.LogIn();
    StepFrames(5);

    std::vector<std::string> paths;
    for (const auto& request : game.Server.GetRequests()) paths.push_back(request.path);
    EXPECT_THAT(paths,
                ElementsAre("/accounts/guest", "/user/login", "/heroes", "/stage/v1", "/missions/achievements",
                            "/notices", "/user/attendances", "/game-events", "/vaults", "/missions/event-missions"));
    // The server hands out the id, so the expected line is built from what it has stored.
    const std::string userId = game.Server.GetPlayer("user_id").ToString();
    EXPECT_THAT(reports->Take(), ElementsAre("Start Login", "user " + userId, "Complete Login"));
    EXPECT_EQ(game.Controller->UserInfo->user_id, userId);
    EXPECT_EQ(game.User()->VaultData->Count, 1);
    EXPECT_EQ(SaveManager::GetString(Key::NewNotice), "welcome#guilds#harvest");
    EXPECT_EQ(SaveManager::GetString(Key::NewZovuraris), "");
    EXPECT_EQ(TutorialDataManager::Instance()->FirstTutorialType, 8);

    // Both packets are links of the login chain as well. Asked for on their own they must not set
    // the chain going again, so the end of the login is still announced once and the notices are
    // still requested once.
    ASSERT_TRUE(game.Ask(New<Packet_EventMissions>()));
    ASSERT_TRUE(game.Ask(New<Packet_Achievements>()));
    StepFrames(5);
    EXPECT_EQ(bus.Count(Event_Login_SyncEnd), 1);
    EXPECT_EQ(game.Server.GetRequests("/notices").size(), 1u);
}

TEST(GuestLogin, FindsTheSamePlayerAgainThoughTheCredentialIsGone) {
    Session game;
    const String userId = game.User()->UserId();
    EXPECT_EQ(SaveManager::GetString(Key::DID), Device::GetUniqueId());

    // The first controller leaves the bus before its successor is made. Otherwise both would react
    // to the messages of the next login.
    game.Controller->RemoveMessageListener();
    game.Controller = GameObject::Create("NextRun")->AddComponent<UserController>();
    // With no credential saved, it is the DID that leads back to the same player. Another DID, as
    // set below, leads to a different one.
    EXPECT_EQ(SaveManager::GetString(Key::Credential), "");
    game.LogIn();
    EXPECT_EQ(game.User()->UserId(), userId);

    SaveManager::SetString(Key::DID, "an older id");
    game.LogIn();
    EXPECT_NE(game.User()->UserId(), userId);
}

TEST(GuestLogin, BeginsAfreshAfterAChainThatBrokeOff) {
    AllowMissingContent();
    Session game{Session::AtTitle()};
    // By the time the notices are refused, the heroes, the stages and the achievements have been
    // answered, so there is data that could be left over for the second try.
    game.Server.InjectFault("/notices", {.kind = StandInServer::Fault::Code, .status = -7});
    ExpectError("[RES] Error:-7");
    EXPECT_THROW(game.LogIn(), Error);
    // Counts one achievement in the data of the broken login. Its lifetime count has to be 0 at
    // the end, which shows that the second login began with new data.
    game.Controller->UpdateLocalAchievement(Type_Achievement::Request, 0);

    game.LogIn();
    // Lists that were added to by both logins would be longer than four.
    EXPECT_EQ(game.User()->ZovurariTeamList.Count(), 4);
    EXPECT_EQ(game.User()->ZovurariProductionList.Count(), 4);
    EXPECT_EQ(game.User()->GetBuilding(4), nullptr);
    EXPECT_EQ(game.User()->GetAchievementInfo(static_cast<int>(Type_Achievement::Request))->lifetime, 0);
}

TEST(GuestLogin, WorksInTheGameThatAResetBeginsAnewWhereverItCutTheLastOne) {
    StandInServer server;
    LaunchOptions options;
    options.userFolder = Folders::GetUser();
    options.settings.Set("server", server.GetUrl());
    Application::Start(options);

    // The loop plays 21 games. Run 0 is reset at once, run 19 after 19 frames, and run 20 is left
    // alone to finish its login.
    constexpr int Resets = 20; // one in each frame of the first answers
    Ref<UserController> controller;
    const BusLog bus{Event_Login_SyncEnd};
    for (int run = 0; run <= Resets; ++run) {
        // The reference turns false when its object is destroyed, so this waits until the old
        // controller is gone and a new one is there. Checking Instance alone could pick up the old
        // one.
        ASSERT_TRUE(StepUntil([&] { return !controller && UserController::Instance(); }));
        controller = UserController::Instance();
        GameObject::Find("GameInit")->Destroy(); // the first scene's services alone
        StepFrames(2);
        // The two frames give late answers of the previous game time to arrive. Applied to this
        // one they would raise the level above 0.
        EXPECT_EQ(controller->UserData->Level, 0) << "what came late was meant for the last game";

        Send(Event_Net_UpdateServerURL);
        Send(Event_Intro_OnClick_TouchToStart);
        if (run == Resets) break;
        for (int frame = 0; frame < run; ++frame) {
            // Lets answers come in before each frame, so that the number of the run decides how
            // far the login has got when the reset cuts it.
            Http::Drain(5);
            StepFrames();
        }
        Send(Call_Scene_Reset);
    }
    ASSERT_TRUE(StepWhileWaiting([&] { return !bus.All().empty(); }));
    EXPECT_EQ(controller->UserData->Level, server.GetNumber("level"));
    // Each of the resets has logged out, and none of those logouts may end the application.
    EXPECT_EQ(server.GetRequests("/user/logout").size(), Resets);
    EXPECT_FALSE(Application::IsQuitting());
    Application::End();
}

TEST_F(Login, GoesOnFromAnAccountOnlyAsItsRoadAllows) {
    // A guest goes on even without a credential, while Nimbla needs one besides the code 0. Code 9
    // stops both of them with an error dialog, but sends Corvane on to its server check. The
    // account id and the credential are saved in each case, after a refusal too.
    const struct {
        Ref<Packet_Base> packet;
        int code;
        const char* credential;
        std::vector<MessageID> follows;
    } cases[] = {
        {New<Packet_Guest>(), 0, "", {Request_Net_Packet, Event_InfoUpdate_UserData}},
        {New<Packet_Guest>(), 9, "c", {}},
        {New<Packet_AccountNimbla>(), 0, "c", {Request_Net_Packet, Event_InfoUpdate_UserData}},
        {New<Packet_AccountNimbla>(), 0, "", {Event_InfoUpdate_UserData}},
        {New<Packet_AccountNimbla>(), 9, "c", {}},
        {New<Packet_AccountCorvane>(), 9, "c", {Call_Corvane_CheckServer, Event_InfoUpdate_UserData}},
    };
    for (int user = 0; const auto& [packet, code, credential, follows] : cases) {
        SCOPED_TRACE(++user);
        const BusLog bus{Request_Net_Packet, Call_Corvane_CheckServer, Event_InfoUpdate_UserData};
        const BusLog dialogs{Call_Popup_ShowDialog_Error};
        if (follows.empty()) ExpectError("error: code:9");
        // The number of the row goes into both ids, so the saved "a3" can only come from the third
        // answer and not from an earlier one.
        Deliver(packet, Format(R"({{"user_id":"u{0}", "account_id":"a{0}", "code":{1}, "credential":"{2}"}})", user,
                               code, credential));
        StepFrames();
        EXPECT_EQ(bus.Ids(), follows);
        EXPECT_EQ(dialogs.All().size(), follows.empty() ? 1u : 0u);
        EXPECT_EQ(SaveManager::GetString(Key::AccountID), Format("a{0}", user));
        EXPECT_EQ(SaveManager::GetString(Key::Credential), credential);
    }
}

TEST_F(Login, APhoneDoesNotLogInAsAGuest) {
    Device::SetPlatform(Platform::Android);
    // The touch that starts a guest login elsewhere asks for nothing here. The login waits for the
    // server check of Corvane and then skips the guest account.
    Send(Event_Intro_OnClick_TouchToStart);
    EXPECT_THAT(Requests(), IsEmpty());
    Send(Event_Corvane_CheckServer_Succeed);
    EXPECT_THAT(Requests(), ElementsAre("/user/login"));
}

TEST_F(Login, StartsTheFirstTutorialForANewPlayer) {
    const auto reports = AnalyticsLog::Listen();
    // Neither 3 nor 105 in the finished tutorials moves the player past the first one, so it
    // starts at 1.
    LogIn(R"({"level":1, "tutorials":[3, 105]})");
    EXPECT_EQ(TutorialDataManager::Instance()->FirstTutorialType, 1);
    EXPECT_THAT(reports->Take(), testing::Contains("Start Tutorial/Tutorial01/play"));
}

TEST_F(Login, JudgesTheSettingOnceTheLogoIsOver) {
    enum Stage { Logo, Title, Playing };
    const std::vector<MessageID> refresh = {Event_InfoUpdate_UserData};
    // During the logo a setting is neither judged nor kept. At the title it is kept whatever it
    // says, but version 44 brings up a dialog and a maintenance text a popup; with both, the popup
    // alone appears. In play, a setting that stops the player is not kept and there is no refresh
    // of the user data. A developer is not held up by maintenance.
    const struct {
        Stage stage;
        int version;
        const char* maintenance;
        int developer;
        bool kept;
        std::vector<MessageID> follows;
    } cases[] = {
        {Logo, 44, "Closed", 0, false, refresh},
        {Title, 43, "", 0, true, refresh},
        {Title, 44, "", 0, true, {Call_Popup_ShowDialog_OK, Event_InfoUpdate_UserData}},
        {Title, 44, "Closed", 0, true, {Call_UI_Push_Popup, Event_Net_ServiceMaintenance, Event_InfoUpdate_UserData}},
        {Title, 43, "Closed", 1, true, refresh},
        {Playing, 43, "", 0, true, refresh},
        {Playing, 44, "", 0, false, {Call_Popup_ShowDialog_OK}},
        {Playing, 43, "Closed", 0, false, {Call_UI_Push_Popup, Event_Net_ServiceMaintenance}},
        {Playing, 43, "Closed", 1, true, refresh},
    };
    for (int number = 0; const auto& [stage, version, maintenance, developer, kept, follows] : cases) {
        SCOPED_TRACE(++number);
        // The stages are reached one after the other by the same controller, so the rows have to
        // stay in the order Logo, Title, Playing. A Title row after a Playing one would run in a
        // game that is logged in.
        if (stage == Title) Send(Event_Logo_DirectionEnd);
        if (stage == Playing) LogIn();
        SaveManager::SetInt(Key::Developer, developer);

        const BusLog bus{Call_Popup_ShowDialog_OK, Call_UI_Push_Popup, Event_Net_ServiceMaintenance,
                         Event_InfoUpdate_UserData};
        const BusLog screen{Call_UI_MessageAfterPush};
        const auto setting = New<Packet_Setting>();
        // The asset version is the number of the row, so a match below shows that it was taken
        // from this answer. That happens only in play, and only for a setting that is kept.
        Deliver(setting, Format(R"({{"latest_version":{0}, "service_maintenance":"{1}", "android_asset_ver":"{2}"}})",
                                version, maintenance, number));
        StepFrames();
        EXPECT_EQ(bus.Ids(), follows);
        EXPECT_EQ(GameDefine::Instance()->ServerSetting == setting->Response, kept);
        EXPECT_EQ(GameDefine::Instance()->AssetVer == FormatValue(number), kept && stage == Playing);
        if (bus.Count(Call_UI_Push_Popup) > 0)
            EXPECT_EQ(screen.Last(Call_UI_MessageAfterPush).As<Msg_DeliveryData>()->SendMessageData, Any("Closed"));
        // Without a dialog the cast gives null and the block is skipped. Closing the dialog quits
        // the application, so that state is reset before the next row.
        if (const auto dialog = bus.Last(Call_Popup_ShowDialog_OK).As<Msg_Popup>()) {
            dialog->CallBack(false, 0);
            EXPECT_TRUE(Application::IsQuitting());
            Application::Reset();
        }
    }
}

TEST_F(Login, CountsEachDayOnce) {
    BusLog bus{Call_Corvane_NewRole, Call_Corvane_SaveRole, Call_Corvane_Event};
    LogIn();
    // The first login creates the role and sends two events, one for the new account and one for
    // the first active day.
    EXPECT_THAT(bus.Ids(), ElementsAre(Call_Corvane_NewRole, Call_Corvane_Event, Call_Corvane_Event));
    EXPECT_THAT(bus.Payloads(Call_Corvane_Event), ElementsAre(Any("create_corvaneaccount"), Any("active_days#1")));

    bus.Clear();
    // From 10:00 this leads to 23:00 on the same day, so the role is saved but no further active
    // day is counted.
    WallClock::Advance(TimeSpan::FromHours(13));
    LogIn();
    EXPECT_THAT(bus.Ids(), ElementsAre(Call_Corvane_SaveRole));

    SaveManager::SetInt(Key::EvaluationDayComplete, 1);
    // It is now 01:00 on the next day. Two logins follow, but the second active day is counted
    // once, and the mark for the evaluation, set to 1 above, goes back to 0.
    WallClock::Advance(TimeSpan::FromHours(2));
    LogIn();
    LogIn();
    EXPECT_THAT(bus.Payloads(Call_Corvane_Event), ElementsAre(Any("active_days#2")));
    EXPECT_EQ(SaveManager::GetInt(Key::EvaluationDayComplete), 0);
}

TEST_F(Login, RefreshesOnComingBackAndForgetsTheNoticesOfYesterday) {
    constexpr auto Mark = UIStateInfoManager::Key::Notice_Event_MonthAttendance;
    // Before a login there is no account to refresh, so coming back asks for nothing.
    Leave();
    ComeBack();
    EXPECT_THAT(Requests(), IsEmpty());

    LogIn();
    // Empties the log of what the login has asked for, so that the next reading holds only the
    // requests made on coming back.
    Requests();
    UIStateInfoManager::SetInfo(Mark, true);
    Leave();
    // Two minutes before midnight the day is still the same, so the mark survives this return.
    // Three minutes later it is 00:01 on the first of April, and the next return removes it.
    WallClock::Set(DateTime::FromParts(2031, 3, 31, 23, 58));
    ComeBack();
    EXPECT_THAT(Requests(), ElementsAre("/setting", "/user/check-daily", "/game-events"));
    Leave();
    EXPECT_THAT(Requests(), IsEmpty());
    EXPECT_TRUE(UIStateInfoManager::ContainsKey(Mark));

    WallClock::Advance(TimeSpan::FromMinutes(3));
    ComeBack();
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(Mark));
    EXPECT_EQ(SaveManager::GetInt(Key::Count), 2);
}

TEST_F(Login, OnlyALogoutThatThePlayerAskedForQuits) {
    LogIn();
    const BusLog bus{Request_Net_Packet};
    // Stops the time as a paused game does. The reset has to set it going again, or the next game
    // would stand still.
    Time::SetScale(0);
    Send(Call_Scene_Reset);
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_EQ(controller->UserData->Level, 0);
    controller->GetGameObject()->Destroy();
    StepFrames();

    GameObject::Create("AfterTheReset")->AddComponent<UserController>();
    ASSERT_EQ(bus.Count(Request_Net_Packet), 2);
    // Answers the two packets that were sent without the player asking, and does so when a
    // different controller is on the bus. The new packet delivered below, which no reset has sent,
    // does quit.
    for (const Any& logout : bus.Payloads(Request_Net_Packet)) Deliver(logout.As<Packet_UserLogout>(), "{}");
    EXPECT_FALSE(Application::IsQuitting());

    Deliver(New<Packet_UserLogout>(), "{}");
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(Login, MakesUpANameOfEightCharacters) {
    const BusLog bus{Request_Net_Packet};
    // The digits vary from call to call. Thirty names make it likely that a small number turns up,
    // which has to be padded with zeros to keep the length, as in Test0007.
    for (int count = 0; count < 30; ++count) controller->ChangeTempName();
    StepFrames();
    ASSERT_EQ(bus.Count(Request_Net_Packet), 30);
    for (const Any& packet : bus.Payloads(Request_Net_Packet))
        EXPECT_THAT(std::string(packet.As<Packet_Name>()->Request->name), testing::MatchesRegex("Test0[0-9]{3}"));
}
