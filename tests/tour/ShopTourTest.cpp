#include "game/player/guild/Data_Guild.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "tests/support/Differences.h"
#include "tests/support/ScreenStage.h"
#include "tests/tour/Tour.h"

namespace {

class ShopTour : public Tour {
protected:
    /// Lists are rebuilt a frame after an answer has freed the input, which would take a slot from under the finger.
    static void WaitUntilStill(const String& path) {
        // The second round catches a slot that was there at first but vanished during the three
        // frames after it.
        for (int round = 0; round < 2; ++round) {
            WaitFor(path);
            StepFrames(3);
        }
    }

    void Go(std::initializer_list<String> paths) {
        for (const String& path : paths) {
            WaitUntilStill(path);
            Tap(path);
            StepSeconds(0.4f);
        }
    }

    /// Taps a second time while the slow answer is awaited, and takes the rewards.
    void Pay(const String& button, const std::string& route) {
        // The delay has to be set before the taps: it keeps the request open for 0.3 seconds, so
        // the second tap falls into the wait.
        _game.server.InjectFault(route, {.kind = StandInServer::Fault::Delay, .seconds = 0.3f});
        WaitUntilStill(button);
        const Vector2 point = MiddleOf(button);
        TapAt(point);
        TapAt(point);
        WaitFor("YesButton");
        StepSeconds(1);
        Go({"YesButton"});
        // Counts the requests logged for the route, not those since the taps, so a test should pay
        // by one route only once.
        EXPECT_EQ(_game.server.GetRequests(route).size(), 1) << route;
        EXPECT_THAT(Differences(_game), testing::IsEmpty()) << route;
    }
};

} // namespace

TEST_F(ShopTour, BundlesAndTheLocker) {
    EnterLobby();
    Go({"Shop"});
    WaitFor("Featured");
    StepSeconds(1);
    Look("featured");
    LookOnOtherScreens("featured");

    Go({"PackageTab", "GrowthTab", "Slot_1"});
    Pay("Buy", "/shop/general/6");
    // The player starts with 12,000, so a bundle at 300 must leave 11,700.
    EXPECT_EQ(_game.server.GetNumber("cash"), 12'000 - 300);
    Look("sold-out");
    Go({"BoosterTab"});
    Look("deliveries");
    Go({"StarTab"});
    Look("stars");
    Go({"Slot_1"});
    Pay("Buy", "/shop/general/31");

    Go({"DiamondTab"});
    Look("diamonds");
    Go({"Slot_0", "Buy"});
    Look("no-store");
    Go({"Cancel", "LockerTab"});
    WaitFor("Button_Get");
    Look("locker");
    // The route ends in the id of the player's first vault entry, read before the entry is
    // collected.
    Pay("Button_Get", "/vaults/" + _game.server.GetPlayer("vaults/0/_id").ToString().Str());
    WaitFor("Parcels/Empty");

    PressKey(KeyCode::Escape);
    WaitFor("Dock");
}

TEST_F(ShopTour, KeepsakesThePedlarAndBarter) {
    EnterLobby();
    Go({"Shop", "TokenTab", "GradeSR"});
    Look("keepsakes");
    Go({"ShelfSR/Slot_3", "Button_Add"});
    Pay("Button_Trade", "/shop/exchange/504");
    EXPECT_EQ(TextOf("GradeSR/Held"), "30");

    Go({"TradeSpares", "AddAll"});
    Look("spares");
    Pay("CanTrade/Trade", "/heroes/sell");
    Go({"PopupClose", "RandomTab", "Offers/Slot_0"});
    // The offer's id is asked of the server, so the test holds whichever ware was drawn.
    Pay("Button_Trade", fmt::format("/shop/random/{}", _game.server.GetNumber("random_shop/items/0/data_id")));
    Look("pedlar");

    Go({"BarterTab"});
    Look("barter");
    Go({"Barter/Slot_0"});
    Pay("Button_Trade", "/shop/exchange-item/1");
    Go({"WindowBack"});
    WaitFor("Dock");
}

TEST_F(ShopTour, CoinsAndADelivery) {
    using Kind = UIShopWindow_Trade_ListCommon_TradeType;
    _game.server.ChangeNewPlayers(
        R"({"subscriptions": [{"id": 1, "from": 0, "until": 2000000000, "rewarded_at": 0}]})");
    _game.server.ChangeNewPlayers(
        fmt::format(R"({{"guild_id": "{}"}})", _game.server.GetPlayer("guild_id", "rival1").ToString()));
    EnterLobby();
    Go({"Left/Offers"});
    Pay("Deliveries/Slot_0", "/user/subscriptions/1");
    EXPECT_TRUE(IsShown("Slot_0/Complete"));
    Go({"PopupClose"});

    for (const auto& [kind, route] : {std::pair(Kind::Arena, "/shop/exchange/102"),
                                      {Kind::Arena_33, "/shop/exchange/902"},
                                      {Kind::Guild, "/shop/exchange/202"}}) {
        WaitUntilStill("Dock");
        OpenPopup(WindowUIName::ShopPopup, {{MessageID::Event_Shop_Popup_Set_Type, kind}});
        StepSeconds(1);
        // The guild's shop needs a guild as well as its type, sent once the popup is open.
        if (kind == Kind::Guild) Send(MessageID::Event_Shop_Popup_Set_Guild, New<Data_Guild>());
        Look("coins");
        Go({"Offers/Slot_1"});
        Pay("Button_Trade", route);
        Go({"PopupClose"});
    }
}
