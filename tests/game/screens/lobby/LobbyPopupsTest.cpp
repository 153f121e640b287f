// What opens over the lobby: the trade, the scenery, the unlocking and the sleep screen.
#include "engine/text/DateTime.h"
#include "engine/ui/Pointer.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/records/UserRecords.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/lobby/UILobby_TradePopup.h"
#include "game/screens/options/UISleepModeContoller.h"
#include "tests/support/InterfaceServices.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"

using enum MessageID;
using namespace Network;

namespace {

using Kind = UILobby_TradePopup::PopupType;

const ScreenSample trade(WindowUIName::LobbyTradePopup, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Event_Lobby_TradePopUp_Enter, Kind::Active}};
});

class LobbyTrade : public OfflineScreen {
protected:
    void Open(Kind kind, int boughtToday = 0) {
        // The list holds one entry for each purchase made today, and five are allowed: 2 entries
        // leave 3, and 5 leave none. It has to be filled before the popup opens and reads it.
        user->ActivityInfo->exchange_shop_purchases = List<int>::Filled(boughtToday, 801);
        stage.Open(WindowUIName::LobbyTradePopup, {{Event_Lobby_TradePopUp_Enter, kind}});
    }
};

using Scenery = OfflineScreen;
using Unlocking = OfflineScreen;

} // namespace

TEST_F(LobbyTrade, TheQuantityStaysWithinWhatIsLeftToday) {
    Open(Kind::Active, 2);
    EXPECT_EQ(TextOf("TMP_MaxQuantity"), "Max 3");
    // The quantity starts at 1 and must not drop below it. Further down, Maximum takes it to 3 and
    // Add must not pass that: 150 is three times 50.
    Click({"Button_Minus"});
    EXPECT_EQ(TextOf("TMP_Quantity"), "1");
    Click({"Button_Maximum", "Button_Add"});
    EXPECT_EQ(TextOf("TMP_CostValue"), "150");
    // Typed numbers are brought into the range 1 to 3: 0 becomes 1, 10 becomes 3, and 2 stays.
    for (const auto& [typed, taken] : {std::pair(0, "1"), {10, "3"}, {2, "2"}}) {
        Send(Event_NumberPad_InputNumber, typed);
        EXPECT_EQ(TextOf("TMP_Quantity"), taken);
    }

    // The quantity is still 2, which costs 100. With 99 diamonds there is only a toast, with
    // exactly 100 the trade goes out; the single packet shows that the first click sent none.
    user->Diamond = 99;
    Click({"Button_Trade"});
    EXPECT_EQ(LastToast().Str(), Text("ui_popup_lackdia"));
    user->Diamond = 100;
    Click({"Button_Trade"});
    ASSERT_EQ(Sent<Packet_ShopExchange>().Count(), 1);
    EXPECT_EQ(Sent<Packet_ShopExchange>().Last()->Request->count, 2);
}

TEST_F(LobbyTrade, ATripleTapOnThePadsEnterDoesNotBuy) {
    // With 0 all three taps are posted before a frame runs. The longer gaps let the later taps
    // fall while the pad is closing or after it has gone.
    for (const int frames : {0, 3, 6, 9, 12, 15, 17}) {
        Open(Kind::Active);
        Click({"Button_KeyPad"});
        // The place is taken while the pad is open, since the later taps must hit the same spot
        // even when Enter is no longer there.
        const Vector2 enter = MiddleOf("Enter");
        for (int tap = 0; tap < 3; ++tap) {
            PostTap(enter);
            StepFrames(frames);
        }
        stage.Settle();
        EXPECT_FALSE(IsShown("Enter"));
        EXPECT_TRUE(Sent<Packet_ShopExchange>().IsEmpty()) << frames << " frames between the taps";
    }
    // An ordinary click still buys, so the empty lists above do not come from a popup that has
    // stopped working.
    Click({"Button_Trade"});
    EXPECT_EQ(Sent<Packet_ShopExchange>().Count(), 1);
}

TEST_F(LobbyTrade, NothingCanBeBoughtOnceTheLimitIsReached) {
    Open(Kind::Active, 5);
    // Taps the place and not the button itself, which ButtonDim may cover by now.
    TapAt(MiddleOf("Button_Trade"));
    stage.Settle();
    EXPECT_TRUE(IsShown("ButtonDim"));
    EXPECT_TRUE(Sent<Packet_ShopExchange>().IsEmpty());
}

TEST_F(LobbyTrade, ABackgroundAmongTheRewardsGetsItsOwnPopup) {
    Open(Kind::Active);
    Click({"Button_Trade"});
    // After a refusal the popup must be ready to trade again: the second click has to send a new
    // packet for the answer to belong to.
    Refuse<Packet_ShopExchange>();
    Click({"Button_Trade"});
    Answer<Packet_ShopExchange>(R"({"rewards": [{"type": 16, "id": 5, "amount": 1}]})");
    stage.Settle();
    EXPECT_TRUE(IsShown("Use"));
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 0);
}

TEST_F(LobbyTrade, PaidDiamondsAreTradedOneForOne) {
    Open(Kind::Meteor);
    Click({"Button_Maximum", "Button_Trade"});
    // Maximum takes the player's whole stock of paid diamonds.
    EXPECT_EQ(Sent<Packet_ShopPCashToCash>().Last()->Request->amount, user->PDiamond);
    Answer<Packet_ShopPCashToCash>(R"({"rewards": [{"type": 1, "amount": 200}]})");
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);
}

TEST_F(Scenery, OnlyAChosenCharacterBecomesThePortrait) {
    // The first round closes the popup without a choice and must send nothing. The second picks a
    // slot, and the count over both rounds is then 1.
    for (const char* choice : {"", "Slot_0"}) {
        stage.OpenAsPopup("UILobby_Change");
        if (*choice) Click({choice});
        Send(Call_UI_Pop);
        stage.Settle();
        EXPECT_EQ(Sent<Packet_ProfileHero>().Count(), *choice != 0);
    }
}

TEST_F(Unlocking, HoldsTheInputUntilTheLockHasSprungAndThenOpensTheHelp) {
    stage.Open(WindowUIName::Bag);
    // Page 0 stands for no help, so only the second round may end with the help popup.
    for (const int page : {0, 20}) {
        bus.Clear();
        OpenPopup(WindowUIName::ContentsUnlock, {{Call_ContentUnlock_SetTooltip, page}});
        StepSeconds(1.5f);
        EXPECT_FALSE(Pointer::IsEnabled());
        stage.Settle();
        EXPECT_FALSE(IsShown("UnlockAnimator"));
        EXPECT_EQ(bus.Count(Call_UI_Pop), 1);
        EXPECT_EQ(bus.Last(Call_UI_Push_Popup) == Any(WindowUIName::Help), page > 0);
    }
}

TEST(SleepScreen, ComesAfterTheIdleTimeAndGivesTheFrameRateBack) {
    const Ref<GameObject> services = CreateInterfaceServices();
    const auto pressBack = [] {
        PressKey(KeyCode::Escape);
        StepSeconds(0.2f);
    };
    BusLog bus;
    const Ref<GameObject> screen = Instantiate(Template::Load("UI/Camp/Sleep"));
    const auto options = New<Data_Option>();
    // At ten times the speed, the 30 seconds of the option pass in 3 stepped seconds.
    Time::SetScale(10);
    Send(Event_Option_Data, options);
    StepSeconds(20);
    EXPECT_FALSE(IsShown("TimeText")) << "it is off at first";

    options->SavingPower = Data_Option::Value_SavingPower::Sec30;
    Send(Event_Option_Data, options);
    StepSeconds(2.9f);
    // This tap at 29 seconds starts the count anew. The next 28 seconds are too short again,
    // though 57 have passed in all; the 4 after them reach 32 and bring on the sleep.
    TapAt({10, 10});
    StepSeconds(2.8f);
    EXPECT_FALSE(IsShown("TimeText"));
    WallClock::Set(DateTime::FromParts(2024, 5, 1, 21, 7));
    StepSeconds(0.4f);
    EXPECT_EQ(TextOf("TimeText"), "21:07");
    EXPECT_EQ(bus.Count(Call_Option_OnSleepMode), 1);
    TakePicture("sleep");
    // The back key is pressed once asleep and once awake, and only the second press may reach the
    // pause.
    pressBack();
    EXPECT_EQ(bus.Count(Show_Battle_Pause), 0) << "what lies beneath is hidden";

    Tap("Window");
    StepFrames();
    EXPECT_EQ(bus.Count(Call_Option_OffSleepMode), 1);
    pressBack();
    EXPECT_EQ(bus.Count(Show_Battle_Pause), 1);
    // Another 31 seconds put it to sleep again, so that it is destroyed while asleep.
    StepSeconds(3.1f);
    screen->Destroy();
    StepFrames(2);
    EXPECT_EQ(bus.Count(Call_Option_OffSleepMode), 2) << "also when it goes while asleep";
}
