/*
 * Checks how opening, closing and replacing screens changes the stack, which events go out in
 * which order, and how input, game time, scenes and the transition take part. The stage's Open and
 * OpenAsPopup settle before they return, while OpenScreen, OpenPopup, SetScreen and CloseScreen
 * only start a change, which is how the tests make changes overlap. WindowStack looks at single
 * situations through Screens() and TakeEvents(). RandomMoves fires bursts of random moves and
 * checks after each that one screen is on top and no question is unanswered, and at the end that
 * no closed screen is still held.
 */
#include <random>

#include "engine/scene/Scenes.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/dialogs/PopupDialogBase.h"
#include "tests/game/ui/stack/StackTest.h"
#include "tests/support/AnalyticsLog.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

class WindowStack : public StackTest {
protected:
    /// The events about screens since the last call, as "Show:UIA Showed:UIA".
    std::string TakeEvents() {
        std::vector<std::string> lines;
        // std::size counts the closing zero of the literal, so "Event_UI" gives 9, the length of
        // "Event_UI_". Event_UI_Show with the data "UIA" thus becomes "Show:UIA".
        for (const BusLog::Delivery& event : events.All())
            lines.push_back(EnumName(event.id).Str().substr(std::size("Event_UI")) + ":" + event.data.ToString().Str());
        events.Clear();
        return fmt::format("{}", fmt::join(lines, " "));
    }

    BusLog events{Event_UI_Show, Event_UI_Showed, Event_UI_Hide, Event_UI_Hidden};
};

} // namespace

TEST_F(WindowStack, AWindowHidesTheScreenBelowAndAPopupLeavesIt) {
    EXPECT_EQ(stage.Open("UIA")->GetName(), "UIA_1");
    EXPECT_EQ(TakeEvents(), "Show:UIA Showed:UIA");

    stage.OpenAsPopup("UIB");
    EXPECT_EQ(Screens(), "UIA UIB");
    EXPECT_EQ(TakeEvents(), "Show:UIB Showed:UIB");

    // The number counts openings and not copies of a window: this is the second UIA but the third
    // screen. It hides only the popup directly below it; the first UIA stays switched on.
    EXPECT_EQ(stage.Open("UIA")->GetName(), "UIA_3");
    EXPECT_EQ(Screens(), "UIA (UIB) UIA");
    EXPECT_EQ(TakeEvents(), "Hide:UIB Hidden:UIB Show:UIA Showed:UIA");

    Close();
    EXPECT_EQ(Screens(), "UIA UIB");
    EXPECT_EQ(TakeEvents(), "Hide:UIA Hidden:UIA Show:UIB Showed:UIB");

    Close();
    Close();
    EXPECT_EQ(Screens(), "");
    // UIA is sent a Show when the popup above it closes, although it was never switched off.
    EXPECT_EQ(TakeEvents(), "Hide:UIB Hidden:UIB Show:UIA Showed:UIA Hide:UIA Hidden:UIA");
}

TEST_F(WindowStack, AScreenGetsTheDataThenItsMessagesThenItsShow) {
    MessageManager::Instance()->AddListener(
        Call_Info_UserData, {nullptr, [](MessageID, const Any&, const Any&) { Probe::Note("data-asked"); }});
    // Page 1 is queued before the push and page 2 comes with it, so they must arrive in that
    // order, and both before the screen's init.
    Send(Call_UI_MessageAfterPush, New<Msg_DeliveryData>(Event_Help_Tab_Change, 1));
    stage.Open("UIProbe", {{Event_Help_Tab_Change, 2}});
    EXPECT_EQ(Probe::TakeJournal(), "data-asked page1 page2 init");

    stage.Open("UIA");
    EXPECT_EQ(Probe::TakeJournal(), "data-asked");
}

TEST_F(WindowStack, OfTwoPushesThatOverlapEachGetsItsOwnMessages) {
    // Neither call waits, so the second push starts while the first is under way. UIA keeps no
    // journal; if it got the message meant for UIProbe, "page1" would be missing.
    OpenScreen("UIA");
    OpenPopup("UIProbe", {{Event_Help_Tab_Change, 1}});
    stage.Settle();
    EXPECT_EQ(Screens(), "UIA UIProbe");
    EXPECT_EQ(Probe::TakeJournal(), "page1 init");
}

TEST_F(WindowStack, TheInputIsLockedUntilTheDirectionIsThrough) {
    stage.Open("UIA");
    TakeEvents();
    OpenPopup("UISlow", {}, Timing::AtOnce);
    // The direction ends between 0.2 and 0.4 seconds. After this step only the Show is out and the
    // pointer is off; after the next one the Showed has followed and the pointer is on.
    StepSeconds(0.2f);
    EXPECT_FALSE(Pointer::IsEnabled());
    EXPECT_EQ(TakeEvents(), "Show:UISlow");
    StepSeconds(0.2f);
    EXPECT_TRUE(Pointer::IsEnabled());
    EXPECT_EQ(TakeEvents(), "Showed:UISlow");

    // The screen below waits for a popup's exit, but not for a window's.
    Close();
    EXPECT_EQ(TakeEvents(), "Hide:UISlow Hidden:UISlow Show:UIA Showed:UIA");
    stage.Open("UISlow");
    TakeEvents();
    Close();
    EXPECT_EQ(TakeEvents(), "Hide:UISlow Show:UIA Showed:UIA Hidden:UISlow");
}

TEST_F(WindowStack, SetReplacesEverythingAndTheMailSwapsWithTheAchievements) {
    stage.Open("UIA");
    stage.OpenAsPopup("UISlow");
    TakeEvents();
    SetScreen("UILobby");
    stage.Settle();
    EXPECT_EQ(Screens(), "UILobby");
    // The new screen is shown first and the old ones go afterwards, from the bottom of the stack
    // up.
    EXPECT_EQ(TakeEvents(), "Show:UILobby Showed:UILobby Hide:UIA Hidden:UIA Hide:UISlow Hidden:UISlow");

    stage.Open("UIB");
    // Each of these two replaces the other when that is on top, so three openings leave one entry.
    // The two presses then take the mail and UIB.
    for (const char* name : {"UIMail", "UIAchievement", "UIMail"}) stage.Open(name);
    EXPECT_EQ(Screens(), "(UILobby) (UIB) UIMail");
    stage.PressBack();
    stage.PressBack();
    EXPECT_EQ(Screens(), "UILobby");
}

TEST_F(WindowStack, TheLobbySceneIsNeverLeftEmpty) {
    // The screen that is closed, whether it was opened as a popup, and the screen that should
    // stand there afterwards. The popup flag matters: UIStage leads to UIWorld as a window but to
    // UILobby as a popup.
    const std::tuple<const char*, bool, const char*> cases[] = {
        {"UIStage", false, "UIWorld"},         {"UIStage", true, "UILobby"},
        {"UIFastMission", true, "UIWorld"},    {"UICharacterInfo", true, "UICharacterManagement"},
        {"UICharacterInfo", false, "UILobby"}, {"UISearchRewardLobby", false, "UIWorld"},
        {"UILobby", false, "UILobby"},
    };
    const BusLog tabs{Event_World_Tab_Change};
    for (const auto& [closed, popup, next] : cases) {
        popup ? stage.OpenAsPopup(closed) : stage.Open(closed);
        Send(Event_SceneChange_End, "LobbyScene");
        Close();
        EXPECT_EQ(Screens(), next) << closed;
        // Once the scene counts as a battle, nothing takes the place of the last screen, so the
        // second Close empties the stack for the next case.
        Send(Event_SceneChange_End, "BattleStageScene");
        Close();
    }
    // Over all the cases the tab message goes out once, with false.
    EXPECT_THAT(tabs.Payloads(Event_World_Tab_Change), ElementsAre(Any(false)));
}

TEST_F(WindowStack, AMissingOrFailingScreenLeavesTheStackUsable) {
    AllowMissingContent();
    stage.Open("UIProbe");
    Probe::TakeJournal();
    for (const auto open : {OpenScreen, OpenPopup, SetScreen}) {
        // Draws the curtain before the opening that will fail. The failure has to take it away
        // again, or it would go on covering the screen that is still there.
        Send(Call_ChangeAction_Show);
        stage.Settle();
        open("UINowhere", {{Event_Help_Tab_Change, 1}}, Timing::NextFrame);
        stage.Settle();
        EXPECT_EQ(Screens(), "UIProbe");
        EXPECT_FALSE(stage.scene->FindDescendant("ScreenFx")->IsActive());
    }

    ExpectError("no such page");
    // Page -1 raises the expected error, and the message behind it must be delivered all the same.
    // UIA is bare, so the "page2" in the journal comes from the UIProbe below, which a popup
    // leaves switched on.
    stage.OpenAsPopup("UIA", {{Event_Help_Tab_Change, -1}, {Event_Help_Tab_Change, 2}});
    EXPECT_EQ(Screens(), "UIProbe UIA");
    EXPECT_EQ(Probe::TakeJournal(), "page2");
}

TEST_F(WindowStack, OverlappingChangesCloseTheRightScreenAndCoverNoneForGood) {
    stage.Open("UIA");
    stage.Open("UIB");
    stage.OpenAsPopup("UISlow");
    // The second close comes while UISlow is still on its way out. It must not be passed on to
    // UIB.
    CloseScreen();
    CloseScreen();
    stage.Settle();
    EXPECT_EQ(Screens(), "(UIA) UIB");

    OpenScreen("UIC");
    // Far enough for the opening of UIC to be under way, but without settling, so the close meets
    // a change in progress.
    StepFrames(4);
    Close();
    EXPECT_EQ(Screens(), "(UIA) UIB");

    // UIA_1 lies below UIB. A back message for a screen that is not on top changes nothing.
    Send(Call_BackKey_Back, "UIA_1");
    stage.Settle();
    EXPECT_EQ(Screens(), "(UIA) UIB");
}

TEST_F(WindowStack, AScreenThatIsClosedTwiceAtOnceLeavesTheOneBelowAlone) {
    stage.Open("UIA");
    stage.Open("UIB");
    // Pointers to members let a window and a popup run through the same steps; default arguments
    // do not work through them, so the call passes {} itself. UIB is hidden under the window but
    // visible under the popup, and in neither case may the second close reach it.
    for (const auto open : {&ScreenStage::Open, &ScreenStage::OpenAsPopup}) {
        (stage.*open)("UIC", {});
        CloseScreen();
        CloseScreen();
        stage.Settle();
        EXPECT_EQ(Screens(), "(UIA) UIB");
    }
}

TEST_F(WindowStack, WhileTimeStandsStillScreensOpenButCoverNothing) {
    stage.Open("UIA");
    Time::SetScale(0);
    stage.Open("UIB");
    // UIB has opened, but hiding UIA waits for game time, so both are on until the scale is 1
    // again.
    EXPECT_EQ(Screens(), "UIA UIB");
    Time::SetScale(1);
    stage.Settle();
    EXPECT_EQ(Screens(), "(UIA) UIB");
}

TEST_F(WindowStack, TheTransitionCoversWindowsOnly) {
    const Ref<UILoader> loader = UseTransition();
    const Ref<GameObject> curtain = loader->ScreenFx->GetGameObject();
    OpenScreen("UIA", {}, Timing::AtOnce);
    OpenScreen("UIB", {}, Timing::AtOnce);
    // Waits for the moment when the loading sign is up. Neither window may be there yet, though
    // both have been asked for.
    ASSERT_TRUE(StepUntil([&] { return loader->Loading->IsActive(); }));
    EXPECT_EQ(Screens(), "");
    stage.Settle();
    EXPECT_EQ(Screens(), "(UIA) UIB");
    EXPECT_FALSE(curtain->IsActive() || loader->Loading->IsActive());

    CloseScreen(Timing::AtOnce);
    // Three frames into the close the curtain is already drawn while UIB is still on: the screens
    // change behind it.
    StepFrames(3);
    EXPECT_TRUE(curtain->IsActive());
    EXPECT_EQ(Screens(), "(UIA) UIB");
    stage.Settle();

    OpenPopup("UIC", {}, Timing::AtOnce);
    // The same three frames are enough for a popup to be there, with no curtain drawn.
    StepFrames(3);
    EXPECT_FALSE(curtain->IsActive());
    EXPECT_EQ(Screens(), "UIA UIC");
}

TEST_F(WindowStack, ThereIsOneTutorialOverlayWhichCanMoveAboveTheDialogs) {
    const BusLog log{Event_Tutorial_CreatedTutorialUI};
    Send(Call_UI_Push_Tutorial);
    // A second push before the first is through must not make a second overlay; the log would show
    // two entries.
    Send(Call_UI_Push_Tutorial);
    StepFrames(2);
    ASSERT_EQ(log.All().size(), 1u);
    const Ref<GameObject> overlay = log.All()[0].data.As<GameObject>();
    EXPECT_EQ(overlay->GetPath(), "Scene/UITutorial");
    EXPECT_FALSE(Pointer::IsEnabled());

    ShowOKDialog("Below", nullptr, Timing::AtOnce);
    Send(Call_UI_Tutorial_MoveToGlobalCanvas);
    // The ray meets the overlay before the dialog, so the overlay now lies in front of it.
    EXPECT_EQ(Pointer::Raycast({640, 360}).First(), overlay);

    // Pop and push follow each other without a frame between. The push must not be taken for a
    // repeat: the old overlay is destroyed and a second one reported.
    Send(Call_UI_Pop_Tutorial);
    Send(Call_UI_Push_Tutorial);
    StepFrames(2);
    EXPECT_FALSE(overlay);
    EXPECT_EQ(log.All().size(), 2u);
}

TEST_F(WindowStack, OnlyAScreenOnTheGlobalCanvasOutlivesItsScene) {
    const Ref<GameObject> screen = stage.OpenAsPopup("UIA");
    // UIA, UIB and the overlay each leave the scene's tree by a different message. When the scene
    // is destroyed, the popup canvas and the overlay are cleared all the same, and only UIB, sent
    // to the global canvas, stays.
    Send(Call_Popup_ToPopuppCanvas, screen->GetTransform());
    EXPECT_EQ(screen->GetPath(), "Services/PopupController/UIA_1");
    const Ref<GameObject> loading = stage.OpenAsPopup("UIB");
    Send(Call_Canvas_MoveToGlobal, loading->GetTransform());
    Send(Call_UI_Push_Tutorial);
    Send(Call_UI_Tutorial_MoveToGlobalCanvas);
    const Ref<GameObject> overlay = stage.services->FindDescendant("UITutorial");
    ASSERT_TRUE(overlay);

    stage.scene->Destroy();
    StepFrames(2);
    EXPECT_FALSE(screen);
    EXPECT_FALSE(overlay);
    ASSERT_TRUE(loading);
    EXPECT_TRUE(loading->IsActiveInTree());
}

TEST_F(WindowStack, AScreenIsReportedWhenItIsMadeAndNotWhenItIsRevealed) {
    AllowMissingContent();
    const Ref<AnalyticsLog> analytics = AnalyticsLog::Listen();
    stage.Open("UILobby");
    stage.OpenAsPopup("UIMail");
    OpenScreen("UINowhere");
    stage.Settle();
    Close();
    // Neither the failed opening of UINowhere nor the return to UILobby adds a line.
    EXPECT_THAT(analytics->Take(), ElementsAre("design UI:Lobby:In", "design UI:Mail:In"));
}

TEST_F(WindowStack, TheLoaderOfAHiddenSceneLeavesTheMessagesAlone) {
    stage.Open("UIA");
    // With its scene switched off the loader must ignore both messages below, so UIA is neither
    // covered nor closed.
    stage.scene->SetActive(false);
    OpenScreen("UIB");
    Close();
    EXPECT_EQ(Screens(), "UIA");
}

namespace {

/// Bursts of moves that overlap in every way, in the lobby scene, with and without the transition.
class RandomMoves : public StackTest, public testing::WithParamInterface<bool> {
protected:
    // The remainder lies between 0 and limit - 1, so the limit must be above 0.
    int Draw(int limit) { return int(_chance() % limit); }

    String AnyScreen() {
        constexpr const char* names[] = {"UIA", "UIB", "UISlow", "UIStory", "UIMail", "UIAchievement", "UIStage"};
        return names[Draw(std::size(names))];
    }

    // Makes one move out of 16 draws, weighted by the width of the cases: a window opens on 3 of
    // them, a popup on 2, and a close comes on 3. A draw of 9 makes no move.
    void Move() {
        const Timing timing = Draw(2) ? Timing::AtOnce : Timing::NextFrame;
        // Serves as both answers of the question, so the count goes down whichever way the dialog
        // ends.
        const Callback<void()> answered(nullptr, [this] { --unanswered; });
        switch (Draw(16)) {
        case 0 ... 2: return OpenScreen(AnyScreen(), {}, timing);
        case 3 ... 4: return OpenPopup(AnyScreen(), {}, timing);
        case 5 ... 7: return CloseScreen(timing);
        // Two times in three this names UIA_0, which no screen bears since the numbers start at 1,
        // so the message must do nothing. Otherwise the whole stack is replaced.
        case 8: return Draw(3) ? Send(Call_BackKey_Back, "UIA_0") : SetScreen(AnyScreen(), {}, timing);
        case 10: return PressKey(KeyCode::Escape);
        case 11: return Send(Call_BackKey_PopBack);
        case 12: ++unanswered; return ShowYesNoDialog("Really?", answered, answered, timing);
        case 13: return Send(Call_Popup_HideLastPopup);
        case 14: return ShowToast("Meanwhile", timing);
        case 15:
            // Picks any open dialog and not just the front one, so dialogs also vanish from the
            // middle of the pile. With none open the move does nothing.
            if (const auto dialogs = stage.GetDialogs(); !dialogs.IsEmpty())
                dialogs[Draw(dialogs.Count())]->GetComponent<PopupDialogBase>()->OnClickNo();
        }
    }

    /// Replaced screens may still be there: they wait for game time, which the question about quitting stops.
    void ExpectBackToCloseOneDialog() {
        // One press must cost exactly one dialog and must not bring up a screen. The log starts
        // before the press so that it holds only what the press causes.
        const int dialogs = stage.GetDialogs().Count();
        const BusLog shown{Event_UI_Show};
        stage.PressBack();
        ASSERT_EQ(stage.GetDialogs().Count(), dialogs - 1);
        ASSERT_TRUE(shown.All().empty());
    }

    void ExpectBackToCloseTheTopScreen() {
        const List<Ref<GameObject>> screens = stage.GetScreens();
        // What should be left are the same objects in the same order without the last one, which
        // is stricter than comparing names.
        screens.RemoveAt(screens.Count() - 1);
        stage.PressBack();
        ASSERT_THAT(stage.GetScreens(), testing::ElementsAreArray(screens.begin(), screens.end()));
    }

    // Looks at the top from three sides: a screen exists, a ray at 640, 360 meets the newest one
    // with nothing in front, and the last Show named that same window.
    void ExpectOneScreenOnTop(const BusLog& shown) {
        const List<Ref<GameObject>> screens = stage.GetScreens();
        ASSERT_FALSE(screens.IsEmpty());
        ASSERT_EQ(Pointer::Raycast({640, 360}).First(), screens.Last()) << Screens();
        ASSERT_EQ(shown.Last(Event_UI_Show).ToString(), UILoader::GetWindowName(screens.Last()->GetName()));
    }

    int unanswered = 0;

private:
    // The fixed seed draws the same moves on each run, so a failing burst can be repeated. Each
    // test has its own fixture, so both values of the parameter start from the same draws.
    std::mt19937 _chance{7};
};

} // namespace

TEST_P(RandomMoves, AlwaysSettleWithOneScreenOnTopAndNothingLeftOver) {
    if (GetParam()) UseTransition();
    const BusLog shown{Event_UI_Show};
    Send(Event_SceneChange_End, "LobbyScene");
    stage.Open("UILobby");
    // Weak references, so that the map itself keeps no screen alive and the check at the end means
    // something.
    Map<int, Weak<GameObject>> everOpen;

    for (int burst = 0; burst < 150; ++burst) {
        SCOPED_TRACE(burst);
        for (int moves = 1 + Draw(8); moves > 0; --moves) {
            Move();
            // Half the time 0 to 2 frames, otherwise 0 to 24, so that the next move meets a change
            // at its start, in its middle or after its end.
            StepFrames(Draw(2) ? Draw(3) : Draw(25));
            for (const Ref<GameObject>& screen : stage.GetScreens()) everOpen.Set(screen->GetInstanceId(), screen);
        }
        stage.Settle();
        while (!stage.GetDialogs().IsEmpty()) ASSERT_NO_FATAL_FAILURE(ExpectBackToCloseOneDialog());
        ASSERT_EQ(unanswered, 0);
        ASSERT_EQ(Time::GetScale(), 1);
        // With the dialogs gone time runs again, and changes that had waited for it are finished
        // here, before the top screen is checked.
        stage.Settle();
        ASSERT_NO_FATAL_FAILURE(ExpectOneScreenOnTop(shown));

        // A screen that the stack had lost would stay behind here.
        while (burst % 5 == 4 && stage.GetScreens().Count() > 1) {
            // Reached after bursts 4, 9, 14 and so on up to 149, the last one, so the test ends
            // with a single screen.
            ASSERT_NO_FATAL_FAILURE(ExpectBackToCloseTheTopScreen());
            ASSERT_NO_FATAL_FAILURE(ExpectOneScreenOnTop(shown));
        }
    }
    // True for a reference that counts as empty because its object was destroyed, while Lock()
    // still finds the object in memory. Something must then be holding on to a closed screen.
    const auto isStillHeld = [](const Weak<GameObject>& screen) {
        return !screen && screen.Lock().Identity() != nullptr;
    };
    EXPECT_EQ(everOpen.Values().FindAll(isStillHeld).Count(), 0) << "of " << everOpen.Count();
    EXPECT_EQ(stage.services->FindChild("PopupController")->GetComponentsInChildren<Graphic>().Count(), 0);
    // A bare screen has one Graphic, and the last burst ran the stack down to one screen, so a
    // second Graphic would be a leftover.
    EXPECT_EQ(stage.scene->GetComponentsInChildren<Graphic>().Count(), 1);
}

// Runs the bursts first without and then with the transition.
INSTANTIATE_TEST_SUITE_P(WindowStack, RandomMoves, testing::Bool());
