/*
 * Checks the currency bar: how it writes amounts and times, when it refreshes them, and which
 * group it puts in front of gold and diamonds. Each test gets a new bar from the fixture and
 * drives it mostly by messages. The group depends on the messages that came before, so the order
 * of the steps is part of the test.
 */
#include "game/ui/widgets/UIUserCurrency.h"

#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ShopTables.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/Players.h"

using enum MessageID;

namespace {

class CurrencyBar : public testing::Test {
protected:
    /// The group before the three that are always there.
    std::string FirstGroup() const {
        // The text searched for begins with a space, so it matches only behind another name:
        // "ActivePointWindow GoldWindow ..." gives "ActivePointWindow". Without a match the whole
        // list comes back, so an empty result means that no names were listed.
        const std::string shown = ShownChildren(bar->GetGameObject());
        return shown.substr(0, shown.find(" GoldWindow DiamondWindow PDiamondWindow"));
    }

    const Ref<UIUserCurrency> bar = ShowWidget<UIUserCurrency>("CurrencyBar");
};

// Fills in just the kind of offer and the currency of its price, which are what the steps below
// vary.
Any Offer(UIShop_TradePopup::PopupType type, int currency) {
    const auto offer = New<UIShop_TradePopup::ProductionInfo>();
    offer->Type = type;
    offer->TableShop = New<Table_Shop_exchange>();
    offer->TableShop->price_type = currency;
    return offer;
}

} // namespace

TEST_F(CurrencyBar, WritesHeartsAndTheirTime) {
    Send(Event_UI_Show, "UILobby");
    // Minutes are not folded into hours: 7500 seconds are 125 full minutes, hence "125:00".
    for (const auto& [seconds, text] : {std::pair(59, "00:59"), {60, "01:00"}, {61, "01:01"}, {7500, "125:00"}}) {
        bar->SetActivePoint(23, 1200, seconds);
        EXPECT_EQ(bar->ActivePointTime->GetText(), text);
    }
    EXPECT_EQ(bar->ActivePoint->GetText(), "23 / 1,200");
    EXPECT_TRUE(IsShown(bar->ActivePointTime));
    // At 120 of 120 the count gets a colour tag, and with no seconds left the time is hidden.
    bar->SetActivePoint(120, 120, 0);
    EXPECT_EQ(bar->ActivePoint->GetText(), "<color=#E7759E>120</color> / 120");
    EXPECT_FALSE(IsShown(bar->ActivePointTime));
}

TEST_F(CurrencyBar, FollowsThePlayerAndReadsTheHeartsEachRealSecond) {
    const Ref<Data_User> user = DemoPlayer(R"({"gold":1234567})");
    user->Heart = New<ReminingTimeChecker>(5, 60, 1, 300, 300);
    Send(Event_Info_UserData, user);
    EXPECT_EQ(bar->Gold->GetText(), "1,234,567");
    StepFrames();

    // With the time scale at 0 only real time passes. After 0.5 seconds the old hearts still
    // stand; after 1.1 in all, the second is over and 6 is read. Gold is not polled like this: its
    // 9 appears only with the update message.
    Time::SetScale(0);
    user->Heart->SetValue(6);
    user->Gold = 9;
    StepSeconds(0.5f);
    EXPECT_EQ(bar->ActivePoint->GetText(), "5 / 60");
    StepSeconds(0.6f);
    EXPECT_EQ(bar->ActivePoint->GetText(), "6 / 60");
    EXPECT_EQ(bar->Gold->GetText(), "1,234,567");
    Send(Event_InfoUpdate_UserData, user);
    EXPECT_EQ(bar->Gold->GetText(), "9");
}

TEST_F(CurrencyBar, ShowsTheTicketsOfTheArenaThatIsOpen) {
    using enum UIShop_TradePopup::PopupType;
    EXPECT_EQ(FirstGroup(), "");
    // Help neither brings a group nor takes one away, and hiding the arena leaves its tickets in
    // place. An ItemExchange offer changes nothing even when its price is in gold, while a Comomon
    // offer in gold brings the hearts back.
    const std::tuple<MessageID, Any, const char*> steps[] = {
        {Event_UI_Show, "UILobby", "ActivePointWindow"},
        {Event_UI_Show, "UIReadyPvP", "PvPTicketWindow"},
        {Event_UI_Hide, "UIHelp", "PvPTicketWindow"},
        {Event_UI_Show, "UIHelp", "PvPTicketWindow"},
        {Event_UI_Show, "UIPvP3vs3", "PvP3vs3TicketWindow"},
        {Event_UI_Hide, "UIPvP3vs3", "PvP3vs3TicketWindow"},
        {Event_UI_Show, "UILobby", "ActivePointWindow"},
        {Event_Shop_TradePopUp_Enter, Offer(Comomon, ID_Currency::Arena3Coin), "PvP3vs3TicketWindow"},
        {Event_Shop_TradePopUp_Enter, Offer(ItemExchange, ID_Currency::Gold), "PvP3vs3TicketWindow"},
        {Event_Shop_TradePopUp_Enter, Offer(Comomon, ID_Currency::PvPCoin), "PvPTicketWindow"},
        {Event_Shop_TradePopUp_Enter, Offer(Comomon, ID_Currency::Gold), "ActivePointWindow"},
    };
    for (const auto& [msgID, data, group] : steps) {
        Send(msgID, data);
        EXPECT_EQ(FirstGroup(), group) << EnumName(msgID) << " " << data;
    }
}

TEST_F(CurrencyBar, OpensTheDevelopersPageOnlyOnTheirServer) {
    Send(Event_UI_Show, "UILobby");
    const BusLog bus;
    // The log keeps counting through the loop, so 10 has to come last: the count is 0 after
    // servers 0 and 1, and the comparison with true then asks for exactly 1.
    for (const int server : {0, 1, 10}) {
        GameDefine::Instance()->ServerType = server;
        Tap("GoldWindow");
        StepFrames();
        EXPECT_EQ(bus.Count(Call_UI_Push_Popup), server == 10);
    }
    EXPECT_EQ(bus.Last(Call_UI_Push_Popup), Any("UIOnlyDevPage"));
}
