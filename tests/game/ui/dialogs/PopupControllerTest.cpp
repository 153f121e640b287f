/*
 * Checks how dialogs and toasts are opened, stacked, answered and closed. Show sends a message,
 * lets the stage settle and returns the labels of the topmost dialog as one string, while Answer
 * taps a button and settles again. Requests carry a callback that writes yes or no into the probe
 * journal, so each test can see how often and in what order answers came. The later tests cover
 * purchases that depend on the player's means, and the timing and pooling of toasts.
 */
#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/tables/GuideTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/dialogs/PopupController.h"
#include "game/ui/dialogs/PopupToast.h"
#include "game/ui/dialogs/StandardDialogs.h"
#include "tests/support/Probe.h"
#include "tests/support/ScreenStage.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

class Popups : public testing::Test {
protected:
    // The expected texts below are written in English, so the language is fixed here.
    Popups() { TextManager::ChangeLanguage(TextManager::Language::EN, false); }

    static PopupResult Noted() {
        return {nullptr, [](bool yes, int) { Probe::Note(yes ? "yes" : "no"); }};
    }

    static Ref<Msg_Popup> Request(const String& text, const String& title = nullptr, const String& yesText = nullptr) {
        const auto request = New<Msg_Popup>();
        request->Title = title;
        request->Text = text;
        request->YesText = yesText;
        request->CallBack = Noted();
        return request;
    }

    /// Gives all that the topmost dialog then reads.
    std::string Show(MessageID msgID, const Any& data = nullptr) {
        Send(msgID, data);
        stage.Settle();
        return ReadDialog();
    }

    std::string ReadDialog() const {
        // No open dialog reads as an empty string, which the tests use to tell that nothing was
        // shown.
        if (stage.GetDialogs().IsEmpty()) return "";
        std::vector<String> texts;
        // Inactive labels are left out by the search, so hidden buttons don't appear in the text.
        // Labels named Count are skipped by name.
        for (const auto& label : stage.GetDialogs().Last()->GetComponentsInChildren<Label>())
            if (label->GetGameObject()->GetName() != "Count") texts.push_back(label->GetText());
        return fmt::format("{}", fmt::join(texts, "|"));
    }

    void Answer(const String& button) {
        Tap(button);
        stage.Settle();
    }

    std::vector<String> Toasts() const {
        std::vector<String> texts;
        // The search skips inactive toasts, so those waiting in the pool don't count.
        for (const auto& toast : stage.services->GetComponentsInChildren<PopupToast>())
            texts.push_back(toast->Text->GetText());
        return texts;
    }

    // Declared before the stage, which takes the user when it is built.
    const Ref<Data_User> user = New<Data_User>();
    ScreenStage stage{user};
};

} // namespace

TEST_F(Popups, OneDialogObjectShowsEachRequestAfresh) {
    EXPECT_EQ(Show(Call_Popup_ShowDialog_OK, Request("Done", "News", "Fine")), "News|Done|Fine");
    const Ref<GameObject> dialog = stage.GetDialogs().Last();
    // On a dialog with a single choice the close button counts as yes, which is the first word of
    // the journal below.
    Answer("CloseButton");
    EXPECT_EQ(Show(Call_Popup_ShowDialog_YesNo, Request("Sure?")), "Sure?|Cancel|OK");
    EXPECT_EQ(stage.GetDialogs().Last(), dialog);
    // The object is the one used before, so the close button of the first request must have been
    // hidden again.
    EXPECT_THROW(FindActive("CloseButton"), Error);
    Answer("NoButton");
    EXPECT_EQ(Show(Call_Popup_ShowDialog_LackGold), "You don't have enough gold.|OK");
    Answer("OKButton");
    EXPECT_EQ(Probe::TakeJournal(), "yes no");
    // Nothing invisible may be left over the middle of the screen to catch the pointer.
    EXPECT_TRUE(Pointer::Raycast({640, 360}).IsEmpty());
    // A request is required for this message. Without one an error is logged and no dialog opens.
    ExpectError("carries none");
    EXPECT_EQ(Show(Call_Popup_ShowDialog_OK), "");
}

TEST_F(Popups, ErrorsAreLoggedAndPricesFilledIn) {
    ExpectError("PopupError: PopMsg[Ti:");
    ShowErrorDialog("Lost", 502);
    stage.Settle();
    EXPECT_EQ(ReadDialog(), "Lost|code:502|OK");

    const Ref<Msg_Popup> request = Request("Pay {0}?", "Unused");
    // Value1 goes into the {0} of the text and also onto the price label. The title given with the
    // request gives way to Notice.
    request->Value1 = 120;
    EXPECT_EQ(Show(Call_Popup_ShowDialog_ImmediatelyComplete, request), "Notice|Pay 120?|120|Cancel|OK");
    EXPECT_THAT(Show(Call_Popup_ShowDialog_Unlock, request), testing::StartsWith("Notice|Unlock this now for"));
}

TEST_F(Popups, TheFirstAnswerWinsAndTheDialogBelowIsUntouched) {
    using Road = void (*)(PopupDialogBase&);
    const Road yes = [](PopupDialogBase& dialog) { dialog.OnClickYes(); };
    const Road hide = [](PopupDialogBase& dialog) { dialog.OnClickHide(); };
    const Road back = [](PopupDialogBase&) { Send(Call_BackKey_PopBack); };
    const Road last = [](PopupDialogBase&) { Send(Call_Popup_HideLastPopup); };
    // Each row holds the first way to close, the second, and the answer expected. The second comes
    // two frames later, while the dialog is still leaving, and must neither answer again nor reach
    // the dialog below.
    const std::tuple<Road, Road, const char*> cases[] = {
        {yes, yes, "yes"}, {yes, back, "yes"}, {yes, last, "yes"}, {yes, hide, "yes"},
        {back, yes, "no"}, {last, yes, "no"},  {hide, yes, "no"},
    };
    Show(Call_Popup_ShowDialog_OK, Request("Below"));
    for (const auto& [first, second, answer] : cases) {
        Show(Call_Popup_ShowDialog_YesNo, Request("Sure?"));
        // Held by reference, so that the second call can still be made on a dialog that is on its
        // way out.
        const Ref<PopupDialogBase> dialog = stage.GetDialogs().Last()->GetComponent<PopupDialogBase>();
        first(*dialog);
        StepFrames(2);
        second(*dialog);
        stage.Settle();
        EXPECT_EQ(Probe::TakeJournal(), answer);
        EXPECT_EQ(ReadDialog(), "Below|OK");
    }

    // The back key has exactly one entry left.
    const BusLog log{Show_Battle_Pause};
    // The first press closes Below with a no. The second finds no dialog left and goes on to ask
    // for the battle pause.
    stage.PressBack();
    stage.PressBack();
    EXPECT_EQ(Probe::TakeJournal(), "no");
    EXPECT_EQ(log.Count(Show_Battle_Pause), 1);
}

TEST_F(Popups, APressWhileADialogLeavesClosesNothingElse) {
    Show(Call_Popup_ShowDialog_OK, Request("Below"));
    Show(Call_Popup_ShowDialog_OK, Request("Above"));
    PressKey(KeyCode::Escape);
    // Above is still on its way out at this moment, so the next press must be swallowed instead of
    // closing Below.
    StepSeconds(0.12f);
    stage.PressBack();
    EXPECT_EQ(ReadDialog(), "Below|OK");
    stage.PressBack();
    EXPECT_TRUE(stage.GetDialogs().IsEmpty());
}

TEST_F(Popups, AForcedCloseAnswersWhenTheDialogHasGoneAndClosingAllAnswersNothing) {
    Show(Call_Popup_ShowDialog_OK, Request("One"));
    Send(Call_Popup_HideLastPopup);
    // The answer waits for the closing animation, so the journal is still empty right after the
    // message.
    EXPECT_EQ(Probe::TakeJournal(), "");
    stage.Settle();
    EXPECT_EQ(Probe::TakeJournal(), "no");

    Show(Call_Popup_ShowDialog_OK, Request("One"));
    Show(Call_Popup_ShowDialog_OK, Request("Two"));
    EXPECT_EQ(Show(Call_Popup_HideAllPopup), "");
    EXPECT_EQ(Probe::TakeJournal(), "");
}

TEST_F(Popups, TheLastWordIsInFrontOfWhateverCoversTheScreenAndCanBeAnswered) {
    const auto step = New<Table_Tutorial>();
    step->guide_ui = "anywhere";
    // Piles up what can lie over a dialog: the tutorial, moved to the global canvas, and the
    // curtain between scenes, which also holds back input.
    for (const MessageID id :
         {Call_UI_Push_Tutorial, Call_UI_Tutorial_MoveToGlobalCanvas, Event_SceneChange_Start_ActionBegin})
        Send(id);
    Send(Event_Tutorial_CurrentInfo, step);
    StepSeconds(1);

    // Has to come before the dialog is asked for. The tap on OK then proves that the dialog is in
    // front and that input reaches it.
    InputEventController::ClearWayForLastDialog();
    Send(Call_Popup_ShowDialog_OK, Request("Over"));
    StepSeconds(1);
    TakePicture("ui-last-word");
    Tap("OKButton");
    EXPECT_EQ(Probe::TakeJournal(), "yes");

    OpenPopup(WindowUIName::Inspection, {{Event_Inspection_SetInfo, "Closed"}});
    StepSeconds(1);
    TakePicture("ui-last-word-maintenance");
    Tap("Button_HomePage");
    // Quitting need not follow in the same frame as the tap, so the test steps until it does.
    EXPECT_TRUE(StepUntil(Application::IsQuitting));
}

TEST_F(Popups, ADialogWithoutAnimatorAppearsAndAnswersAtOnce) {
    const auto dialog = GameObject::Create("Dialog")->AddComponent<PopupDialogBase>();
    const BusLog log{Call_Popup_HidePopup};
    // No frame is stepped between Show, the answer and the checks, so nothing here may wait for an
    // animation.
    dialog->Show(Callback(nullptr, [] { Probe::Note("shown"); }));
    dialog->OnClickNo();
    EXPECT_EQ(Probe::TakeJournal(), "shown");
    EXPECT_EQ(log.Count(Call_Popup_HidePopup), 1);
}

TEST_F(Popups, LackingPaidDiamondsLeadsToTheShopAndLackingHeartsToTheTrade) {
    stage.scene->SetActive(false);
    const BusLog log{Call_Navigation_Goto, Call_UI_Push_Popup, Call_UI_MessageAfterPush};
    // Refusing must send nothing: the log below holds one Goto for the two rounds, and it comes
    // from the yes.
    for (const char* button : {"NoButton", "YesButton"}) {
        Show(Call_Popup_ShowDialog_LackPDiamond);
        Answer(button);
    }
    // Lacking hearts opens no dialog but pushes the trade window directly.
    EXPECT_EQ(Show(Call_Popup_ShowDialog_LackHeart), "");
    EXPECT_THAT(log.Ids(), ElementsAre(Call_Navigation_Goto, Call_UI_Push_Popup, Call_UI_MessageAfterPush));
    EXPECT_EQ(log.Last(Call_Navigation_Goto), Any(Type_Navigation::Shop_Comet));
    EXPECT_EQ(log.Last(Call_UI_Push_Popup), Any("UILobby_Trade"));
}

TEST_F(Popups, ATicketIsBoughtOnlyWithinTheLimitAndTheMeans) {
    GameDefine::Instance()->ServerSetting->ticket_purchasable_count = 3;
    GameDefine::Instance()->ServerSetting->ticket_price_cash = 50;
    user->PvPData = New<Data_PvP>();
    user->PvP3vs3Data = New<Data_PvP3vs3>();
    // Two of three tickets are bought in the first mode and all three in the second, and 49
    // diamonds are one short of the price of 50. Each refusal below thus has a single cause.
    user->PvPData->PvPDailyTicketPurchaseCount = 2;
    user->PvP3vs3Data->PvPDailyTicketPurchaseCount = 3;
    user->Diamond = 49;
    const BusLog log{Request_Net_Packet};
    const auto buy = [&](MessageID lack) {
        Send(Response_Net_Packet, New<Network::Packet_PvP_Ticket>());
        // Takes away the dialogs of an earlier purchase, so that the text returned is what this
        // yes led to, or empty if no dialog followed.
        Show(Call_Popup_HideAllPopup);
        Show(lack);
        Answer("YesButton");
        return ReadDialog();
    };

    EXPECT_THAT(Show(Call_Popup_ShowDialog_LackPvPTicket), testing::HasSubstr("(2/3 bought today)|50|"));
    EXPECT_EQ(buy(Call_Popup_ShowDialog_LackPvPTicket), "You don't have enough diamonds.|OK");
    user->Diamond = 50;
    EXPECT_EQ(buy(Call_Popup_ShowDialog_LackPvP3vs3Ticket), "You can buy this only 3 times a day.|OK");
    // Neither refusal may have sent a request.
    EXPECT_TRUE(log.All().empty());

    // Two of three bought and exactly 50 diamonds are enough, so both limits are met at their
    // edge.
    buy(Call_Popup_ShowDialog_LackPvPTicket);
    EXPECT_TRUE(log.Last(Request_Net_Packet).As<Network::Packet_PvP_Ticket>());
    user->PvP3vs3Data->PvPDailyTicketPurchaseCount = 0;
    buy(Call_Popup_ShowDialog_LackPvP3vs3Ticket);
    // The two modes share the rules for buying but send different packets.
    EXPECT_TRUE(log.Last(Request_Net_Packet).As<Network::Packet_GroupArenaTicket>());
}

TEST_F(Popups, AToastRunsItsCourseOnRealTimeUnlessAnotherFollows) {
    Time::SetScale(0);
    ShowToast("one", Timing::AtOnce);
    StepSeconds(0.9f);
    EXPECT_EQ(stage.services->GetComponentInChildren<PopupToast>()->Text->GetAlpha(), 1);
    // A toast must not catch the pointer, so what lies behind it stays usable.
    EXPECT_TRUE(Pointer::Raycast(MiddleOf("Dialog")).IsEmpty());
    StepSeconds(0.55f);
    // Still there at 1.45 seconds and gone at 1.55, so it lasts about one and a half seconds while
    // the game clock stands still.
    EXPECT_THAT(Toasts(), ElementsAre("one"));
    StepSeconds(0.1f);
    EXPECT_THAT(Toasts(), ElementsAre());

    ShowToast("two", Timing::AtOnce);
    StepSeconds(0.3f);
    ShowToast("three", Timing::AtOnce);
    StepSeconds(0.55f);
    // At this point "two" is 0.85 seconds old and would have time left, but the toast that
    // followed has driven it out.
    EXPECT_THAT(Toasts(), ElementsAre("three"));
}

TEST_F(Popups, ASixthToastDrivesOutTheOldestAndThePoolServesTheNext) {
    // The second round must fare like the first, now with toasts taken from the pool.
    for (int round = 0; round < 2; ++round) {
        for (int number = 1; number <= 6; ++number) Send(Call_Popup_ShowToast, std::to_string(number));
        StepSeconds(0.1f);
        EXPECT_THAT(Toasts(), ElementsAre("2", "3", "4", "5", "6"));
        StepSeconds(1.5f);
        EXPECT_THAT(Toasts(), ElementsAre());
    }
    // Twelve toasts were shown with six objects, so the second round created none.
    EXPECT_EQ(stage.services->GetComponentsInChildren<PopupToast>(Search::IncludeInactive).Count(), 6);
}
