// What the player reads last, when the server has left nothing to do but to quit.

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/net/Http.h"
#include "engine/object/Log.h"
#include "game/core/Type_Navigation.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/UserPackets.h"
#include "game/ui/stack/OpenScreen.h"
#include "tests/support/Game.h"

using enum MessageID;
using Fault = StandInServer::Fault;

namespace {

class LastWord : public testing::Test, protected Game {
protected:
    static void LoadScene() { MessageManager::SendMessage(Call_Scene_Load, SceneName::LoginScene); }

    /// Up to the frame before the old scene goes.
    static void SwapScenes() {
        // The log has to exist before the load is asked for, or an event sent at once would be
        // missed.
        const BusLog curtain{Event_SceneChange_Start_ActionEnd};
        LoadScene();
        ASSERT_TRUE(StepUntil([&] { return !curtain.All().empty(); }));
    }

    static void Navigate() { MessageManager::SendMessage(Call_Navigation_Goto, Type_Navigation::Shop); }

    /// The back key leaves the dialog alone, and its button quits.
    static void ExpectLastWord(const char* button) {
        // If the game were quitting already, the tap below would prove nothing.
        ASSERT_FALSE(Application::IsQuitting());
        PressKey(KeyCode::Escape);
        StepSeconds(1);
        Tap(button);
        EXPECT_TRUE(StepUntil(Application::IsQuitting));
    }

    /// Two requests get the answer, and something else may be under way before or come right behind it.
    void HearAnswer(const Fault& fault, void (*before)(), void (*after)()) {
        PlayToLobby();
        if (before) before();
        server.InjectFault("/user/check-daily", fault);
        for (int time = 0; time < 2; ++time)
            MessageManager::SendMessageImmediate(Request_Net_Packet, New<Network::Packet_UserCheckDaily>());
        Http::Drain(5);
        // A sum above zero means that one of the three last words was sent, so every kind of fault
        // can share this wait.
        ASSERT_TRUE(StepWhileWaiting([&] {
            return bus.Count(Event_Net_ServiceMaintenance) + bus.Count(Call_Popup_ShowDialog_Error) +
                   bus.Count(Call_Popup_ShowDialog_OK);
        }));
        if (after) after();
        Http::Drain(5);
        // Gives whatever was started around the answer the time to sweep the dialog away, if it
        // could.
        StepSeconds(3);
    }
};

} // namespace

TEST_F(LastWord, NoNavigationSweepsItAway) {
    const Fault closed = {.kind = Fault::Code, .count = 2, .status = 503};
    const Fault fatal = {.kind = Fault::Code, .status = -2};
    // One request is tried five times, so five failures use it up and bring the dialog.
    const Fault lost = {.kind = Fault::BadGateway, .count = 5};
    const struct {
        const char* name;
        Fault fault;
        const char* button;
        void (*before)();
        void (*after)();
    } cases[] = {
        {"closed, then a window", closed, "Button_HomePage", nullptr, [] { OpenScreen(WindowUIName::Bag); }},
        {"closed, then other screens", closed, "Button_HomePage", nullptr, [] { SetScreen(WindowUIName::Bag); }},
        {"closed, then a scene", closed, "Button_HomePage", nullptr, LoadScene},
        {"closed between two scenes", closed, "Button_HomePage", SwapScenes, nullptr},
        {"fatal during a navigation", fatal, "UIPopDialog_Error/OKButton", Navigate, nullptr},
        {"fatal, then a scene", fatal, "UIPopDialog_Error/OKButton", nullptr, LoadScene},
        {"lost, then a navigation", lost, "UIPopDialog/OKButton", nullptr, Navigate},
    };
    for (const auto& [name, fault, button, before, after] : cases) {
        SCOPED_TRACE(name);
        // The closed case has a status of 503 and a count of 2, so it announces two errors and no
        // PopupError. The fatal one is negative and announces PopupError as well. The lost one
        // sets no status and announces nothing.
        for (int time = 0; fault.status != 0 && time < fault.count; ++time) ExpectError("[RES] Error");
        if (fault.status < 0) ExpectError("PopupError");
        HearAnswer(fault, before, after);
        ExpectLastWord(button);
    }
}

TEST_F(LastWord, AFaultBetweenTwoScenesLeavesItOnAnOpenScreen) {
    PlayToLobby();
    SwapScenes();
    ExpectError("NullReference");
    // Nothing null is touched: the exception is logged directly, in the frame in which SwapScenes
    // stopped, so that the fault falls between the two scenes.
    Log::Exception(NullReference());
    ASSERT_TRUE(StepUntil([&] { return bus.Count(Call_Popup_ShowDialog_YesNo); }, 20));
    StepSeconds(2);
    TakePicture("last-word-between-scenes");
    // The effect of the scene change must have ended although the fault came in the middle of it.
    EXPECT_FALSE(IsShown("UISceneChangeAction/ScreenFx"));
    ExpectLastWord("NoButton");
}

TEST_F(LastWord, WhoeverIsKickedOffStaysOut) {
    PlayToLobby();
    // The kickoff is pushed over the lobby connection, so there has to be one before the push.
    ASSERT_TRUE(StepWhileWaiting([&] { return server.CountLobbyConnections() == 1; }));
    Navigate();
    ExpectError("PopupError");
    server.Push("kickoff", R"([{"punish_code": 1009}])");
    ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Call_Popup_ShowDialog_Error); }));
    StepSeconds(3);
    // The dialog has to outlast both the navigation that was under way when the kickoff came and
    // this later scene.
    LoadScene();
    StepSeconds(3);
    ExpectLastWord("UIPopDialog_Error/OKButton");
}
