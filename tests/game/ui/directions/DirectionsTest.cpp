#include "engine/device/Device.h"
#include "engine/types/Replacements.h"
#include "engine/ui/Button.h"
#include "game/core/SaveManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/GameNimblaSurveyInfo.h"
#include "game/ui/directions/SimpleDirections.h"
#include "game/ui/directions/UIDirection_Intro.h"
#include "game/ui/directions/UIDirection_Lobby.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/Players.h"

using enum MessageID;

namespace {

// TopLeft alone has a place of its own, so a move relative to that place, (5, 7) to (5, 1007), can
// be told from a move to a fixed point. The null beside "Speech" makes every lobby built from this
// source cope with an empty entry.
constexpr auto Lobby = R"({
    "UIDirection_Lobby": { "Ignores": [], "HideWhenDeactiveObjects": [null, "Speech"] },
    "+TopLeft": { "position": [5, 7] }, "+TopRight": {}, "+Right": {}, "+Left": {}, "+BottomLeft": {}, "+Speech": {},
    "+btnWenJuanRoot": { "+btnWenJuanNew": {} },
})";

constexpr auto Intro = R"({
    "UIDirection_Intro": { "Ignores": [] }, "+TouchToStart": { "look": "Text" }, "+Button": { "Button": {} },
})";

using Answers = List<Ref<GameNimblaSurveyInfoWrap>>;

/// Takes the place of the request for the surveys, and answers after half a second.
class SurveyService : public Replacement {
public:
    // This and the error are read after the wait, not at the call, so a value set while a request
    // is pending still gets into its answer.
    int unfinished = 0;
    int error = 0;
    std::vector<bool> asked; // whether each was to open a survey

    Any Call(const MethodInfo&, const Any&, std::span<Any> arguments) override {
        // Noted before the wait begins, so a test can count requests that have not been answered
        // yet.
        asked.push_back(arguments[1].To<bool>());
        return Answer(arguments[0].To<Answers>());
    }

private:
    // The list is taken by value because the coroutine outlives the call that started it, and a
    // reference to the caller's temporary could dangle after the wait. The task yields no value:
    // the answer is the entry added to the list.
    Task Answer(Answers answers) {
        co_await RealSeconds(0.5f);
        answers.Add(New<GameNimblaSurveyInfoWrap>());
        answers.Last()->ec = error;
        answers.Last()->data->unfinished_count = unfinished;
        // There is one survey in the list whatever the count says, so the cases vary the count
        // alone.
        answers.Last()->data->survey_info = {New<GameNimblaSurveyInfo>()};
    }
};

// Members are initialised before the constructor's body runs, so the lobby already exists when the
// player, platform and replacement are set up. The service is declared first and is ready when
// Install takes it.
class LobbySurveys : public testing::Test {
protected:
    LobbySurveys() {
        DemoPlayer(); // for whom the count of opened surveys is kept
        Device::SetPlatform(Platform::Android);
        Replacements::Install(*TypeOf<GameNimblaMgr>().FindMethods("GetWenJuan").at(0), ReplacementLayer::Patch,
                              service);
    }
    // Clears the whole layer, so that later tests do not reach this fixture's service.
    ~LobbySurveys() override { Replacements::RemoveAll(ReplacementLayer::Patch); }

    const Ref<SurveyService> service = New<SurveyService>();
    const Ref<UIDirection_Lobby> lobby = MakeWidget<UIDirection_Lobby>(Lobby);
};

} // namespace

TEST(LobbyDirection, ClearsItsPanelsAwayWhileTheBackgroundIsChosen) {
    const auto lobby = MakeWidget<UIDirection_Lobby>(Lobby);
    const auto change = MakeWidget<UIDirection_LobbyChange>(R"({ "UIDirection_LobbyChange": { "Ignores": [] } })");
    const auto places = [&] {
        std::vector<Vector2> found;
        for (const auto& panel : {lobby->TopLeft, lobby->TopRight, lobby->Right, lobby->Left, lobby->BottomLeft})
            found.push_back(panel->GetLocalPosition().XY());
        return found;
    };
    const std::vector<Vector2> inPlace = places();
    // 1000 units from each panel's own place: the first two go up, Right goes right, and Left and
    // BottomLeft go left.
    const std::vector<Vector2> away = {{5, 1007}, {0, 1000}, {1000, 0}, {-1000, 0}, {-1000, 0}};

    change->Show(nullptr, false);
    StepFrames();
    EXPECT_EQ(places(), away);
    // The panels have to come back even while the lobby itself is inactive, since the change may
    // end below another window.
    lobby->GetGameObject()->SetActive(false); // as below a window
    change->Hide(nullptr);
    StepFrames();
    EXPECT_EQ(places(), inPlace);
    EXPECT_FALSE(IsShown(change));
    // Speech is absent because the source names it among the objects to hide when the lobby is
    // deactivated.
    EXPECT_EQ(ShownChildren(lobby->GetGameObject()), "TopLeft TopRight Right Left BottomLeft");

    // No frame is stepped between these messages and the checks, so the moves must be complete
    // when Send returns. The refreshing message leaves the panels away; it takes ShowUIAndMove to
    // bring them back.
    Send(Call_Lobby_HideUIAndMove);
    Send(Call_Lobby_ShowUIAndRefreshWenJuan);
    EXPECT_EQ(places(), away);
    Send(Call_Lobby_ShowUIAndMove);
    EXPECT_EQ(places(), inPlace);
}

TEST(LobbyDirection, AsksForTheNewcomersEvent) {
    using enum Data_EventBase::EventTag;
    const BusLog bus;
    MakeWidget<UIDirection_Lobby>(Lobby)->onClickEventShiLian();
    StepFrames();
    EXPECT_EQ(bus.Count(Call_Event_Show), 1);
    // The tag is static and would outlast this test, so it is reset in the same step that reads
    // it.
    EXPECT_EQ(std::exchange(UIDirection_Lobby::s_TargetTag, NULL_), Attendance_Newbie);
}

TEST_F(LobbySurveys, TheButtonShowsWhileASurveyIsLeftUnopened) {
    // A request asks to open a survey if none was opened before or if the button was tapped. The
    // button then shows if there was no error and a survey is left: 3 unfinished with one opened
    // leaves 2, so it shows; 1 with one opened leaves 0, so it does not.
    const struct {
        int openedBefore, unfinished, error;
        bool tapped, opens, button;
    } cases[] = {{0, 1, 0, false, true, false}, {0, 3, 0, false, true, true},   {1, 0, 0, false, false, false},
                 {1, 1, 0, false, false, true}, {1, 3, 7, false, false, false}, {1, 2, 0, true, true, true},
                 {1, 1, 0, true, true, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        // Lobby, service and save live through all the cases, so count, answer and record are set
        // afresh for each.
        SaveManager::SetInt(SaveManager::Key::WenJuanOpenCount, c.openedBefore);
        service->unfinished = c.unfinished;
        service->error = c.error;
        service->asked.clear();
        if (c.tapped) lobby->onClickWenJuan();
        else Send(Event_UI_Showed, "UILobby");
        // Long enough for the service's half second to pass and the answer to reach the button.
        StepSeconds(1);
        EXPECT_EQ(service->asked, std::vector{c.opens});
        EXPECT_EQ(IsShown(lobby->btnWenJuanNew), c.button);
    }
}

TEST_F(LobbySurveys, AreAskedForOneAtATimeAndAgainAfterAnInterruption) {
    // Neither message may lead to a request: the first names another screen, and the second comes
    // during a tutorial.
    Send(Event_UI_Showed, "UIMail");
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    Send(Event_UI_Showed, "UILobby");
    StepFrames(2);
    EXPECT_EQ(service->asked.size(), 0);

    // The tutorial flag is still set, yet a direct call asks: the flag holds back the message
    // alone. The second call finds a request pending and is dropped.
    lobby->RefreshWenJuan();
    lobby->RefreshWenJuan();
    EXPECT_EQ(service->asked.size(), 1);
    // Deactivating the lobby gives up the pending request. Of the two calls that follow, one gets
    // through, which makes 1 + 1 = 2.
    lobby->GetGameObject()->SetActive(false);
    lobby->RefreshWenJuan();
    lobby->GetGameObject()->SetActive(true);
    lobby->RefreshWenJuan();
    EXPECT_EQ(service->asked.size(), 2);

    // Lets the pending request finish first, so that the platform is what stops the next call.
    StepSeconds(1);
    Device::SetPlatform(Platform::Desktop);
    lobby->RefreshWenJuan();
    EXPECT_EQ(service->asked.size(), 2);
}

TEST(Directions, SomeTakeAFrameAndLeaveTheScreenOn) {
    // With game time stopped, the callbacks must still come.
    Time::SetScale(0);
    for (const char* source : {Lobby, R"({ "UIDirection_MoveInOut": { "Ignores": [] } })",
                               R"({ "UIDirection_PvPQuickResult": { "Ignores": [] } })"}) {
        const auto direction = MakeWidget<UIDirection_Base>(source);
        std::vector<int> frames;
        const Callback<void()> note(nullptr, [&] { frames.push_back(Time::GetFrame()); });
        const int start = Time::GetFrame();
        direction->Show(note, false);
        StepFrames(5);
        direction->Hide(note);
        StepFrames(5);
        // Show is called at the start frame and calls back one frame later; Hide is called five
        // frames after Show, so its callback falls on start + 6. The object stays active even
        // after Hide.
        EXPECT_EQ(frames, (std::vector{start + 1, start + 6})) << source;
        EXPECT_TRUE(IsShown(direction));
    }
}

TEST(IntroDirection, InvitesATouchOnceItIsReady) {
    const auto intro = MakeWidget<UIDirection_Intro>(Intro);
    StepSeconds(1);
    EXPECT_EQ(intro->TouchToStart->GetAlpha(), 0);
    EXPECT_FALSE(IsShown(intro->Button));

    Send(Event_Intro_TouchToStart_Ready);
    EXPECT_TRUE(IsShown(intro->Button));
    Send(Event_Intro_OnClick_TouchToStart);
    EXPECT_FALSE(IsShown(intro->Button));
    // The alpha swings between 1 and 0.2, half a second each way. The tolerance allows for frames
    // that do not land exactly on a turning point.
    for (const float alpha : {1.0f, 0.2f, 1.0f, 0.2f}) {
        StepSeconds(0.5f);
        EXPECT_NEAR(intro->TouchToStart->GetAlpha(), alpha, 0.06f);
    }
}

TEST(IntroDirection, MovesOnOnceTwoSecondsAfterTheLogin) {
    // Test mode wins over the tutorial number: 8 would otherwise lead to Call_UI_Set. 7 and 8 lie
    // on either side of the limit up to which the first tutorial starts, and skipping overrides
    // even number 1.
    const struct {
        bool testMode, skip;
        int nextTutorial;
        MessageID sent;
    } cases[] = {{true, false, 8, Call_Tutorial_FirstTutorialStart_Manual},
                 {false, false, 1, Call_Tutorial_FirstTutorialStart},
                 {false, false, 7, Call_Tutorial_FirstTutorialStart},
                 {false, true, 1, Call_UI_Set},
                 {false, false, 8, Call_UI_Set}};
    for (const auto& c : cases) {
        const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
        tutorials->IsTestMode = c.testMode;
        tutorials->SkipTutorial = c.skip;
        tutorials->FirstTutorialType = c.nextTutorial;
        const auto intro = MakeWidget<UIDirection_Intro>(Intro);
        const BusLog bus{Call_Tutorial_FirstTutorialStart_Manual, Call_Tutorial_FirstTutorialStart, Call_UI_Set};
        Send(Event_Login_SyncEnd);
        StepSeconds(1.9f);
        // A second wait begun here would end at 3.9 s, within the 4.9 s that the test covers. A
        // single message in the log therefore shows that the repeated login sends nothing of its
        // own.
        Send(Event_Login_SyncEnd);
        EXPECT_TRUE(bus.All().empty());
        StepSeconds(3);
        EXPECT_EQ(bus.Ids(), std::vector{c.sent});
    }
}
