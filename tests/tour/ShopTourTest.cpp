#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "tests/support/ScreenStage.h"
#include "tests/tour/Tour.h"

namespace {

class ShopTour : public Tour {
protected:
    void Go(std::initializer_list<String> paths) {
        for (const String& path : paths) {
            WaitFor(path);
            Tap(path);
            StepSeconds(0.4f);
        }
    }

    /// Taps a second time while the slow answer is awaited, and takes the rewards.
    void Pay(const String& button, const std::string& route) {
        _game.server.InjectFault(route, {.kind = StandInServer::Fault::Delay, .seconds = 0.3f});
        WaitFor(button);
        const Vector2 point = MiddleOf(button);
        TapAt(point);
        TapAt(point);
        WaitFor("YesButton");
        StepSeconds(1);
        Go({"YesButton"});
        EXPECT_EQ(_game.server.GetRequests(route).size(), 1) << route;
        ExpectTheServersData();
    }

    void ExpectTheServersData() {
        Send(MessageID::Call_Info_UserData);
        const auto user = _game.bus.Last(MessageID::Event_Info_UserData).As<Data_User>();
        const std::pair<const char*, int> balances[] = {
            {"gold", user->Gold},          {"cash", user->Diamond},
            {"pcash", user->PDiamond},     {"guild_coin", user->GuildCoin},
            {"arena_coin", user->PvPCoin}, {"arena_coin2", user->PvP3vs3Coin},
        };
        for (const auto& [field, balance] : balances) EXPECT_EQ(balance, _game.server.GetNumber(field)) << field;
        for (const int item : user->Items.Keys())
            EXPECT_EQ(user->GetItemCount(item), _game.server.GetNumber(fmt::format("items/{}", item))) << item;
        for (const auto& hero : user->Zovuraris)
            EXPECT_EQ(hero->Avatar, _game.server.GetNumber(fmt::format("heroes/{}/avatar", hero->ID())));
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
    EXPECT_EQ(_game.server.GetNumber("cash"), 12'000 - 300);
    Look("sold-out");
    Go({"StarTab", "Slot_1"});
    Pay("Buy", "/shop/general/31");

    Go({"DiamondTab"});
    Look("diamonds");
    Go({"Slot_0", "Buy"});
    Look("no-store");
    Go({"Cancel", "LockerTab"});
    WaitFor("Button_Get");
    Look("locker");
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
    Pay("Button_Trade", fmt::format("/shop/random/{}", _game.server.GetNumber("random_shop/items/0/data_id")));
    Look("pedlar");

    Go({"BarterTab"});
    Look("barter");
    Go({"Barter/Slot_0"});
    Pay("Button_Trade", "/shop/exchange-item/1");
    Go({"WindowBack"});
    WaitFor("Dock");
}

TEST_F(ShopTour, ArenaCoinsAndADelivery) {
    using Kind = UIShopWindow_Trade_ListCommon_TradeType;
    _game.server.ChangeNewPlayers(
        R"({"subscriptions": [{"id": 1, "from": 0, "until": 2000000000, "rewarded_at": 0}]})");
    EnterLobby();
    Go({"Left/Offers"});
    Pay("Deliveries/Slot_0", "/user/subscriptions/1");
    EXPECT_TRUE(IsShown("Slot_0/Complete"));
    Go({"PopupClose"});

    for (const auto& [kind, route] :
         {std::pair(Kind::Arena, "/shop/exchange/102"), {Kind::Arena_33, "/shop/exchange/902"}}) {
        OpenPopup(WindowUIName::ShopPopup, {{MessageID::Event_Shop_Popup_Set_Type, kind}});
        StepSeconds(1);
        Look("coins");
        Go({"Offers/Slot_1"});
        Pay("Button_Trade", route);
        Go({"PopupClose"});
    }
}
