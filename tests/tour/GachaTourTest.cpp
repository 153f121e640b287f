#include "game/core/messages/GoodsMessages.h"
#include "game/screens/gacha/UIDiamondTrade.h"
#include "game/ui/stack/OpenScreen.h"
#include "tests/support/Differences.h"
#include "tests/tour/Tour.h"

namespace {

class GachaTour : public Tour {
protected:
    void EnterGacha() {
        EnterLobby();
        Tap("Calling");
        WaitFor("Single");
        StepSeconds(1);
    }

    /// Through the reveal to the cards, and back to the banners.
    void Collect(int cards, std::string_view picture) {
        // Which widgets turn up depends on the draw, so each pass taps whichever skip button is
        // shown until the exit appears. Button_SKip counts only together with the name of a
        // result.
        ASSERT_TRUE(StepWhileWaiting([] {
            if (IsShown("Button_Exit")) return true;
            if (IsShown("SkipOld")) Tap("SkipOld");
            else if (IsShown("Button_SKip") && IsShown("Result/Name")) Tap("Button_SKip");
            StepFrames(3);
            return false;
        }));
        WaitFor("Button_Exit");
        EXPECT_EQ(FindActive("Items")->GetChildCount(), cards);
        Look(picture);
        Tap("Button_Exit");
        StepSeconds(0.6f);
    }
};

} // namespace

TEST_F(GachaTour, OneCallAndTen) {
    // Comes before EnterGacha, since the login there is what brings the new player into being.
    _game.server.ChangeNewPlayers(
        R"({"items": {"6004": 0}, "gachas": {"1": {"count": 50, "custom_group": 0, "misses": 50}}})");
    EnterGacha();
    Look("banner");
    LookOnOtherScreens("banner");

    Tap("Single");
    WaitFor("Skip");
    StepSeconds(2.8f);
    Look("omen");
    StepSeconds(1.9f);
    Look("light");
    WaitFor("Result/Name");
    StepSeconds(1.2f);
    Look("reveal");
    Collect(1, "one");

    Tap("Multy");
    WaitFor("Skip");
    Tap("Skip");
    Collect(10, "ten");
    // One call costs 120 and ten cost 1080, the price of nine, so 10,800 are left.
    EXPECT_EQ(_game.server.GetNumber("cash"), 12'000 - 120 - 1080);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());

    PressKey(KeyCode::Escape);
    WaitFor("Calling");
}

TEST_F(GachaTour, TheFreeCallOfTheDay) {
    EnterGacha();
    // The first tap on Button_Ad is refused with -3, which logs the two lines announced below. The
    // second tap, after the message is closed, relies on the fault being used up.
    _game.server.InjectFault("/user/advertisement", {.kind = StandInServer::Fault::Code, .status = -3});
    ExpectError("[RES] Error:-3");
    ExpectError("code:-3");
    Tap("Button_Ad");
    WaitFor("OKButton");
    StepSeconds(0.5f);
    Tap("OKButton");
    StepSeconds(0.5f);

    // Looked up while the button is in sight, because the loop below taps the spot without
    // searching for it again.
    const Vector2 wayOut = MiddleOf("WindowBack");
    Tap("Button_Ad");
    EXPECT_TRUE(StepWhileWaiting([&] {
        PostTap(wayOut); // also between the answer to the video and the draw that follows
        return IsShown("Skip");
    }));
    Tap("Skip");
    Collect(1, "free");
    EXPECT_TRUE(IsShown("AdOff"));
    // The full starting sum is still there: the draw was free.
    EXPECT_EQ(_game.server.GetNumber("cash"), 12'000);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
    Look("used");

    for (const char* banner : {"starlight", "full-moon", "wish"}) {
        Tap("Banners/Next");
        StepSeconds(0.6f);
        Look(banner);
    }
}

TEST_F(GachaTour, AWish) {
    EnterGacha();
    for (const char* button : {"Banners/Pre", "CustomSelection", "Wish1", "Previous"}) {
        Tap(button);
        StepSeconds(0.7f);
    }
    Look("choosing");
    Tap("Choose");
    WaitFor("CustomReselection");
    StepSeconds(1);
    EXPECT_EQ(TextOf("CustomSelectionCharacterName"), "Sable");
    EXPECT_EQ(_game.server.GetNumber("gachas/2/custom_group"), 3);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
    Look("chosen");

    Tap("Banners/Help");
    WaitFor("Topics");
    StepSeconds(0.5f);
    Look("help");
    PressKey(KeyCode::Escape);
    StepSeconds(0.5f);

    Tap("Percentage");
    WaitFor("Pickup");
    StepSeconds(0.5f);
    Look("rates");
}

TEST_F(GachaTour, PaidDiamondsMakeUpForMissingOnes) {
    // The ten calls need 1080 and cash holds 10, so 1070 are missing. The trade must still go
    // through and leave cash at exactly 0.
    _game.server.ChangeNewPlayers(R"({"cash": 10, "pcash": 5000, "items": {"6004": 0}})");
    EnterGacha();
    const auto trade = New<Msg_DiamondTradeInfo>(); // no button leads there
    trade->TradeType = UIDiamondTrade::Type_Trade::Gacha10;
    trade->NeedDiamond = 1080;
    trade->GachaID = 1;
    trade->GachaCount = 10;
    OpenPopup(WindowUIName::DiamondTrade, {{MessageID::Call_DiamondTrade_SetInfo, trade}});
    WaitFor("Ok");
    StepSeconds(0.6f);
    Look("exchange");
    Tap("Ok");
    WaitFor("Skip");
    Tap("Skip");
    Collect(10, "ten");
    EXPECT_EQ(_game.server.GetNumber("cash"), 0);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}
