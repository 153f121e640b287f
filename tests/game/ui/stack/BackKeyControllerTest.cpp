/*
 * Presses the back key in many situations and checks the one thing it should do: answer a dialog,
 * close a menu, panel or screen, end typing, send a message, or ask about quitting. Screens are
 * opened on the stage, a press goes through stage.PressBack, PressKey or a message, and the
 * outcome is read from Screens(), the dialog count, the time scale and the messages in a BusLog.
 * Where no screen is open, as in a battle, the press asks for the pause instead.
 */
#include "engine/device/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/AccountPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "tests/game/ui/stack/StackTest.h"

using enum MessageID;

namespace {

class BackKey : public StackTest {
protected:
    // One open dialog could also be a question raised by Ask, so the stopped game time is checked
    // as well.
    bool AsksToQuit() const { return stage.GetDialogs().Count() == 1 && Time::GetScale() == 0; }

    // Only the second callback is given, and it writes the name to the journal, which so tells
    // which questions were answered and in what order. The callback keeps the bare pointer, so the
    // name must outlive the dialog, as a string literal does.
    void Ask(const char* name) {
        ShowYesNoDialog(name, nullptr, Callback(nullptr, [name] { Probe::Note(name); }));
        stage.Settle();
    }
};

} // namespace

TEST_F(BackKey, ClosesTheNewestThingAndThenAsksToQuit) {
    stage.Open("UILobby");
    stage.Open("UIA");
    Ask("first");
    Ask("second");
    Send(Call_MegaMenu_Show);
    const BusLog log{Call_MegaMenu_Hide};

    // One press for each thing on top of the screens: the menu came last and goes first, then
    // "second", then "first". UIA is not touched until the fourth press.
    for (int press = 0; press < 3; ++press) stage.PressBack();
    EXPECT_EQ(log.Count(Call_MegaMenu_Hide), 1);
    EXPECT_EQ(Probe::TakeJournal(), "second first");
    EXPECT_EQ(Screens(), "(UILobby) UIA");
    stage.PressBack();
    EXPECT_EQ(Screens(), "UILobby");

    // UILobby is the last screen and is not closed. The press asks about quitting and stops time;
    // the next one removes the question and lets time run.
    stage.PressBack();
    EXPECT_TRUE(AsksToQuit());
    stage.PressBack();
    EXPECT_TRUE(stage.GetDialogs().IsEmpty());
    EXPECT_EQ(Time::GetScale(), 1);
}

TEST_F(BackKey, LeavesAScreenAloneThatHasDrawnTheCurtainForTheNext) {
    stage.Open("UILobby");
    stage.Open("UIA");
    Send(Call_ChangeAction_Show);
    StepSeconds(1);
    // With the input unlocked by hand, it is the drawn curtain and not the lock that must keep UIA
    // open.
    Send(Call_InputEvent_Unlock);
    stage.PressBack();
    EXPECT_EQ(Screens(), "(UILobby) UIA");

    stage.Open("UIB");
    // The curtain is still drawn although UIB has opened, so this press closes nothing either. The
    // same press works once the curtain is hidden.
    stage.PressBack();
    EXPECT_EQ(Screens(), "(UILobby) (UIA) UIB");
    Send(Call_ChangeAction_Hide);
    stage.Settle();
    stage.PressBack();
    EXPECT_EQ(Screens(), "(UILobby) UIA");
}

TEST_F(BackKey, GoesByWhatLiesInFrontRatherThanByAge) {
    stage.Open("UILobby");
    Ask("question");
    stage.OpenAsPopup("UIA");
    Send(Call_Popup_ToPopuppCanvas, stage.OpenAsPopup("UIB")->GetTransform());

    // By age the order would be UIB, UIA, question. UIB was moved to the popup canvas and lies in
    // front, and UIA lies behind the question, so the second press takes the dialog count from 1
    // to 0 while UIA stays.
    for (const char* left : {"UILobby UIA, 1", "UILobby UIA, 0", "UILobby, 0"}) {
        stage.PressBack();
        EXPECT_EQ(fmt::format("{}, {}", Screens(), stage.GetDialogs().Count()), left);
    }
}

TEST_F(BackKey, ClosesAPanelByItsButtonOnceNothingLiesOverIt) {
    stage.Open("UILobby");
    const Ref<GameObject> screen = stage.Open("UIA");
    // The button's one action switches the panel off, so a panel that is inactive after a press
    // was closed through its button.
    const Template panel = TemplateFrom(R"-({
        "name": "Panel", "Button": { "Clicked": "Panel.SetActive(false)" }, "BackKeyButton": {}
    })-");
    const Ref<GameObject> lower = Instantiate(panel, screen);
    const Ref<GameObject> upper = Instantiate(panel, screen);
    stage.OpenAsPopup("UIB");
    Ask("question");

    // Presses once and compares what is left. The first three calls take the question, UIB and the
    // upper panel; UIC then covers the lower panel and has to go before it.
    const auto expectLeft = [&](const char* screens, bool isLowerOpen, bool isUpperOpen) {
        stage.PressBack();
        EXPECT_EQ(Screens(), screens);
        EXPECT_EQ(lower->IsActive(), isLowerOpen);
        EXPECT_EQ(upper->IsActive(), isUpperOpen);
    };
    expectLeft("(UILobby) UIA UIB", true, true);
    expectLeft("(UILobby) UIA", true, true);
    expectLeft("(UILobby) UIA", true, false);
    stage.Open("UIC");
    expectLeft("(UILobby) UIA", true, false);
    expectLeft("(UILobby) UIA", false, false);

    // The upper panel is closed by a click instead of the key, and the lower one is still open
    // when its screen closes. Neither may leave an entry behind, or the press below would be spent
    // on it and no question would come.
    upper->SetActive(true);
    upper->GetComponent<Button>()->Click();
    lower->SetActive(true);
    Close();
    stage.PressBack();
    EXPECT_TRUE(AsksToQuit());
}

TEST_F(BackKey, EndsTheTypingBeforeItClosesTheScreen) {
    stage.Open("UILobby");
    const auto input = GameObject::Create("Draft", stage.Open("UIA"))->AddComponent<TextInput>();
    input->BeginEdit();
    stage.PressBack();
    // Taking the focus away uses up the press, so the screen needs a second one.
    EXPECT_FALSE(input->HasFocus());
    EXPECT_EQ(Screens(), "(UILobby) UIA");
    stage.PressBack();
    EXPECT_EQ(Screens(), "UILobby");
}

TEST_F(BackKey, QuittingLogsOutFirst) {
    stage.Open("UILobby");
    stage.PressBack();
    const BusLog log{Request_Net_Packet};
    Tap("YesButton");
    EXPECT_TRUE(log.Last(Request_Net_Packet).As<Network::Packet_UserLogout>());
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(BackKey, TimeRunsAgainHoweverTheQuestionEnds) {
    // Two requests before the stage settles must give one question; AsksToQuit would fail on a
    // count of 2.
    Send(Call_PopupDialog_Exit);
    Send(Call_PopupDialog_Exit);
    stage.Settle();
    EXPECT_TRUE(AsksToQuit());
    // This removes the question without an answer, and the time scale must return to 1 on that
    // path too.
    Send(Call_Popup_HideAllPopup);
    EXPECT_EQ(Time::GetScale(), 1);

    Send(Call_PopupDialog_Exit);
    stage.Settle();
    const BusLog log{Request_Net_Packet};
    // Raised by message instead of by the key, the question still logs out on Yes, but the
    // application does not quit. Time therefore has to be started again here.
    Tap("YesButton");
    EXPECT_TRUE(log.Last(Request_Net_Packet).As<Network::Packet_UserLogout>());
    EXPECT_FALSE(Application::IsQuitting());
    EXPECT_EQ(Time::GetScale(), 1);
}

TEST_F(BackKey, IsDeafWhileLockedAndTakesQuickPressesAsOne) {
    const BusLog log{Show_Battle_Pause};
    // A press during the lock is dropped and not kept for later, so the unlock must not bring up
    // the pause.
    Send(Call_InputEvent_BackKey_Lock);
    stage.PressBack();
    Send(Call_InputEvent_BackKey_Unlock);

    const auto packet = New<Network::Packet_UserLogout>();
    // The hold begins after the press but before the stage moves on, and it must still stop that
    // press. The error response for the same packet ends the hold.
    PressKey(KeyCode::Escape);
    InputEventController::HoldForRequest(packet);
    stage.Settle();
    Send(Response_Net_Error, packet);
    // The flag sits in a shared instance, so it is set back right after the press; left on, it
    // would affect the presses below.
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    stage.PressBack();
    TutorialDataManager::Instance()->IsTutorialPlay = false;
    EXPECT_EQ(log.Count(Show_Battle_Pause), 0);

    // Two presses with no settling in between count as one, so the log goes from 0 to 1 and not to
    // 2.
    PressKey(KeyCode::Escape);
    stage.PressBack();
    EXPECT_EQ(log.Count(Show_Battle_Pause), 1);

    // The pause screen is the battle's only one: the key closes it, and then opens it again.
    stage.OpenAsPopup("UIInGamePause");
    stage.PressBack();
    EXPECT_EQ(Screens(), "");
    stage.PressBack();
    EXPECT_EQ(log.Count(Show_Battle_Pause), 2);
}

TEST_F(BackKey, PausesAgainAfterAStoryInABattle) {
    const BusLog log{Show_Battle_Pause};
    for (const bool overWindow : {false, true}) {
        if (overWindow) stage.OpenAsPopup("UIInGamePause");
        stage.OpenAsPopup("UIStoryViewer");
        Close();
        stage.PressBack();
        EXPECT_EQ(Screens(), "");
        EXPECT_TRUE(stage.GetDialogs().IsEmpty());
        // The log spans both rounds. In the first, the press finds no screen and asks for the
        // pause, 0 to 1; in the second it closes the pause window that lay under the story, and
        // the count stays at 1.
        EXPECT_EQ(log.Count(Show_Battle_Pause), 1);
    }
}

TEST_F(BackKey, AManualScreenIsOnlyToldAndTakesNoOtherEntryWithIt) {
    stage.Open("UILobby");
    stage.Open("UIA");
    const String name = stage.OpenAsPopup("UIB")->GetName();
    Send(Call_BackKey_SetManual, name);
    const BusLog log{Event_BackKey_Back};
    stage.PressBack();
    stage.PressBack();
    // Both presses report the full name, number included, and leave UIB open.
    EXPECT_THAT(log.Payloads(Event_BackKey_Back), testing::ElementsAre(Any(name), Any(name)));
    EXPECT_EQ(Screens(), "(UILobby) UIA UIB");

    Send(Call_BackKey_Unregister, name);
    Close();
    const BusLog backs{Call_BackKey_Back};
    stage.PressBack();
    // Screens are numbered as they open, so UIA is UIA_2 after UILobby. Closing the unregistered
    // UIB must not have taken UIA's entry along, or the press would name another screen.
    EXPECT_EQ(backs.Last(Call_BackKey_Back).ToString(), "UIA_2");
}

TEST_F(BackKey, ResultsTutorialsAndStoriesAreNotClosed) {
    const auto expectOnlyTheQuestion = [&] {
        const std::string before = Screens();
        stage.PressBack();
        EXPECT_TRUE(AsksToQuit()) << before;
        stage.PressBack();
        EXPECT_TRUE(stage.GetDialogs().IsEmpty()) << before;
        EXPECT_EQ(Screens(), before);
    };
    // The screens are not closed between rounds and pile up, so the press concerns whichever was
    // opened last.
    for (const char* name : {"UIStoryViewer", "UIBattleResult_Success", "UIPvPBattleResult_Success"}) {
        stage.Open(name);
        expectOnlyTheQuestion();
    }

    using Key = UIStateInfoManager::Key;
    // With PvP_Quick set the key does close the PvP result. It also removes that entry and takes
    // the previous grade from 4 to 0.
    UIStateInfoManager::SetInfo(Key::PvP_Quick, 1);
    UIStateInfoManager::SetInfo(Key::PvP_Result_PrevGrade, 4);
    stage.PressBack();
    EXPECT_EQ(Screens(), "(UIStoryViewer) UIBattleResult_Success");
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(Key::PvP_Quick));
    EXPECT_EQ(UIStateInfoManager::GetInfo(Key::PvP_Result_PrevGrade), Any(0));

    // A plain screen that the key would otherwise close; the running tutorial alone makes it ask
    // instead.
    stage.Open("UIA");
    Send(Event_Tutorial_Begin);
    expectOnlyTheQuestion();
}

TEST_F(BackKey, DialogsOutliveNewScreensButNotTheScene) {
    stage.Open("UIA");
    Ask("first");
    Ask("second");
    Ask("third");
    SetScreen("UIB");
    stage.Settle();
    stage.PressBack();
    EXPECT_EQ(Probe::TakeJournal(), "third");

    Send(Call_Scene_Load, SceneName::LobbyScene);
    StepSeconds(1);
    // Loading the scene answers the two questions that are left. Their order is not fixed, so both
    // are accepted.
    EXPECT_THAT(Probe::TakeJournal(), testing::AnyOf("second first", "first second"));
}

TEST_F(BackKey, AMenuLeftOpenInTheLastSceneSwallowsNoPress) {
    Send(Call_MegaMenu_Show);
    Send(Call_Scene_Load, SceneName::BattleStageScene);
    const BusLog log{Show_Battle_Pause};
    // No screen is open here, so an entry of the menu that had survived the load would take this
    // press and no pause would be asked for.
    Send(Call_BackKey_PopBack);
    EXPECT_EQ(log.Count(Show_Battle_Pause), 1);
}
