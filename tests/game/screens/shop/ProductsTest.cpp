/*
 * Drives the shop's screens through a test stage and checks what the player would see and what
 * goes out on the bus. Most tests follow one path: fill the tables and the user's data, open a
 * screen with its message, click or send an event, then read labels, screens, toasts and packets.
 * Rows and user data are put in place before the screen that shows them is opened. The server and
 * the store are played by hand, through answers, deliveries and response events, so a test can
 * also look at the time in between.
 */
#include "game/screens/shop/products/Products.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/Type_Navigation.h"
#include "game/net/packets/RewardPackets.h"
#include "game/screens/shop/InducementPurchaseChecker.h"
#include "game/screens/shop/StorePurchaseController.h"
#include "tests/game/screens/shop/ShopScreens.h"
#include "tests/support/AnalyticsLog.h"
#include "tests/support/ScreenSamples.h"

namespace {

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using Tab = UIShopWindow_Tap;

// Saves an offer as though it had begun that long ago, so a larger span leaves less time on it.
// Both keys are written together because the offer is judged by its product and its start.
void NoteOffer(int shopID, TimeSpan ago) {
    SaveManager::SetInt(SaveManager::Key::Inducement_ID, shopID);
    SaveManager::SetString(SaveManager::Key::Inducement_Time, (DateTime::Now() - ago).ToString());
}

// The time is counted in seconds still to run, not as a date: the deliveries test shows 86'400 as
// one day and 90'000 as two, so a started day counts as a whole one.
void Subscribe(const Ref<Data_User>& user, int id, int expires, bool hasReward) {
    const auto subscription = New<SubscriptionInfo>();
    subscription->subscription_id = id;
    subscription->expires = expires;
    subscription->has_reward = hasReward;
    user->SubscriptionInfos.Add(subscription);
}

const ScreenSample detail(WindowUIName::ShopDetail, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Event_Shop_Production_Detail, Product(7)}};
});
const ScreenSample result(WindowUIName::ShopResultPopup,
                          [](const Ref<Data_User>&) -> List<ScreenMessage> { return {{Event_Shop_Result, 20}}; });
// One hour of the offer's four has gone, so the popup is shown with time still on it.
const ScreenSample offer(WindowUIName::FirstPurchasePopup, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    NoteOffer(2, TimeSpan::FromHours(1));
    return {{Event_Shop_FirstPurchase, New<InducementPurchaseChecker>(user, 2)}};
});
// This window takes no message, as it draws on the user's subscriptions. At 900'000 seconds, a
// little over ten days are left.
const ScreenSample promotions(WindowUIName::LobbyPromotion, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    Subscribe(user, 2, 900'000, true);
    return {};
});

class Shop : public ShopScreens {
protected:
    // The shop is opened first so that the popup has a screen beneath it. Tests rely on this when
    // they expect a count of one screen after the popup has closed.
    void OpenProduct(int id) {
        OpenShop(Tab::Package);
        stage.OpenAsPopup(WindowUIName::ShopDetail, {{Event_Shop_Production_Detail, Product(id)}});
    }
};

using ShopOffers = ShopScreens;

} // namespace

TEST_F(Shop, WhatIsSoldOutStandsLastAndCannotBeOpened) {
    // A higher order_num stands further ahead, unless the row is used up. On the event shelf that
    // gives 33 (7), then 11 (5), and 22 last in spite of its 9, because its single sale is spent.
    SetTable<Table_Shop>({"id,place_type,order_num,sell_type,sell_count,money_type,price,recommend,name,expain",
                          "1,1,5,0,0,1,11,1,shop_new,shop_new", "2,1,9,1,1,1,22,1,shop_new,shop_new",
                          "3,1,7,2,2,1,33,0,shop_new,shop_new", "4,4,9,0,1,1,44,0,shop_new,shop_new",
                          "5,4,1,0,1,1,55,0,shop_new,shop_new"});
    // Each id counts as one purchase. Row 3 allows two and so stays open, row 2 allows one and is
    // sold out, and row 1 has a sell_count of 0, which means no limit.
    user->ActivityInfo->shop_purchases = {1, 2, 3, 4};
    OpenShop(Tab::Lobby);
    EXPECT_THAT(Column("Featured", "TMP_Cost"), ElementsAre("11", "22"));
    EXPECT_FALSE(IsShown("Slot_0/Stamp")) << "it has no limit";

    Click({"PackageTab"});
    EXPECT_THAT(Column("EventShelf", "TMP_Value"), ElementsAre("33", "11", "22"));
    // Slot_1 holds row 1, which has no limit and therefore no count to show.
    EXPECT_FALSE(IsShown("Slot_1/TMP_EnableCount"));
    EXPECT_EQ(TextOf("Slot_2/TMP_EnableCount"), Text("ui_day_purchaseable_count", 1, 1));
    EXPECT_TRUE(IsUsable("Slot_0"));
    EXPECT_FALSE(IsUsable("Slot_2"));

    Click({"AwakeningTab"});
    // On this shelf order_num alone decides: 44 with its 9 stays ahead of 55 with its 1, although
    // it has been bought and carries the stamp.
    EXPECT_THAT(Column("AwakeningShelf", "TMP_Value"), ElementsAre("44", "55"));
    EXPECT_TRUE(IsShown("Slot_0/Stamp"));
}

// A product loses its double mark in two ways: its id is among the bonus purchases, or a parcel of
// it still waits in the locker. One slot is set up for each, and Slot_0 is left as the one that
// still doubles.
TEST_F(Shop, MarksWhatIsNewOnceAndWhatIsDoubledOrOwned) {
    PutInLocker(user, "lantern.pouch");
    user->ActivityInfo->shop_double_bonus_purchases = {12};
    // Ten seconds are enough to count as owned, which locks the second booster.
    Subscribe(user, 1, 10, false);
    OpenShop(Tab::Lobby);
    Click({"DiamondTab"});
    EXPECT_TRUE(IsShown("Slot_0/NewMark"));
    EXPECT_TRUE(IsShown("Slot_0/Event"));
    EXPECT_FALSE(IsShown("Slot_1/Event"));
    EXPECT_FALSE(IsShown("Slot_2/Event"));

    Click({"BoosterTab"});
    EXPECT_THAT(Column("Boosters", "TMP_Value"), ElementsAre("$2.99", "$4.99"));
    EXPECT_FALSE(IsUsable("Slot_1"));
    Click({"StarTab"});
    // Having been seen once is enough: the mark is gone on the next tab and stays gone on the way
    // back.
    EXPECT_FALSE(IsShown("Slot_0/NewMark"));
    Click({"DiamondTab"});
    EXPECT_FALSE(IsShown("Slot_0/NewMark"));
}

TEST_F(Shop, ARecommendationLeadsToItsShelf) {
    // Only the first entry spells out std::pair, and the braced ones take their type from it. The
    // rows differ in place_type alone: 3 leads to growth, 7 to boosters, and 13 stays in the lobby
    // tab.
    for (const auto& [place, shelf] : {std::pair("1,3,1,shop_new,shop_new", "GrowthTab/On"),
                                       {"1,7,1,shop_new,shop_new", "BoosterTab/On"},
                                       {"1,13,1,shop_new,shop_new", "LobbyTab/On"}}) {
        // The table has to be replaced before the screen is set, so that each round opens a shop
        // built on its own row.
        SetTable<Table_Shop>({"id,place_type,recommend,name,expain", place});
        SetScreen(WindowUIName::Shop);
        stage.Settle();
        Click({"Button_ShortCut"});
        EXPECT_TRUE(IsShown(shelf)) << shelf;
        EXPECT_TRUE(IsShown("Slot_0"));
    }
}

TEST_F(Shop, TabsReportTheirSwitchAndAForcedOneSwallowsTheNext) {
    stage.Open(WindowUIName::Shop);
    // Listening starts after the shop has opened, so that the log holds just what the clicks
    // cause.
    const auto analytics = AnalyticsLog::Listen();
    Click({"LobbyTab"});
    // The lobby tab is already on, and clicking it again is no switch.
    EXPECT_EQ(bus.Count(Event_Shop_Click_Tap), 0);
    Click({"PackageTab"});
    EXPECT_EQ(bus.Last(Call_Corvane_Event), Any("open_payment"));
    EXPECT_THAT(analytics->Take(), testing::Contains("design Shop:Lobby:On"));

    // After a forced switch the next tab event still changes the shelf but not the lit tab, hence
    // the star tab over the boosters. Sending the same event once more brings the two together.
    Send(Event_Shop_ForceClick_Tap, Tab::Meteor);
    Send(Event_Shop_Click_Tap, Tab::Bosster);
    EXPECT_TRUE(IsShown("StarTab/On"));
    EXPECT_TRUE(IsShown("Boosters"));
    Send(Event_Shop_Click_Tap, Tab::Bosster);
    EXPECT_TRUE(IsShown("BoosterTab/On"));
}

TEST_F(Shop, TheDiamondPanelShowsTruePricesAndThanksOnlyForPurchases) {
    stage.Open(WindowUIName::Shop);
    for (const char* tab : {"StarTab", "LobbyTab"}) {
        Click({tab});
        // Wrapping one side in String compares the text, where two bare char pointers would
        // compare addresses.
        EXPECT_EQ(IsShown("DiamondPanel/Window"), tab == String("LobbyTab"));
    }
    // Hiding and showing the panel again must not set it up a second time.
    EXPECT_EQ(bus.Count(Call_Shop_Init_DiaWindow), 1);
    EXPECT_THAT(Column("DiamondPanel", "Price"), ElementsAre("$0.99", "$4.99", "$9.99", "$49.99"));

    // Both packets get the same empty answer, so the thanks can depend on nothing but the kind of
    // packet.
    Deliver(New<Packet_GetVaults>(), "{}");
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 0);
    Deliver(New<Packet_ShopGeneral>(8), "{}");
    EXPECT_EQ(LastToast(), Text("ui_shop_purchase_succeed"));
}

TEST_F(Shop, AProductIsPaidOnceAndOnlyWithEnoughDiamonds) {
    // One diamond short is the nearest failing case, and the increment below makes it exactly
    // enough.
    user->Diamond = Product(8)->price - 1;
    OpenProduct(8);
    Click({"Buy", "ToShelf"});
    EXPECT_TRUE(Sent<Packet_ShopGeneral>().IsEmpty());
    EXPECT_EQ(stage.GetScreens().Count(), 1);

    ++user->Diamond;
    Click({"SuppliesShelf/Slot_0"});
    // The first pair of clicks falls into one frame, the second comes some frames later while the
    // answer is still out. Four clicks make one packet.
    ClickTwice("Buy");
    ClickTwice("Buy");
    ASSERT_EQ(Sent<Packet_ShopGeneral>().Count(), 1);
    // A refusal has to release the button, or the player could not try again. The next pair of
    // clicks therefore sends the second packet.
    Refuse<Packet_ShopGeneral>();
    ClickTwice("Buy");
    ASSERT_EQ(Sent<Packet_ShopGeneral>().Count(), 2);
    Answer<Packet_ShopGeneral>(R"({"rewards":[{"type":2,"amount":20000}]})");
    EXPECT_EQ(stage.GetScreens().Count(), 1);
    EXPECT_EQ(stage.GetDialogs().Count(), 1);
}

// The Latin name ends in a space to part it from the number that follows, while the Chinese one
// runs straight into it.
TEST_F(Shop, OnlyANameInLatinLettersStandsApartFromItsCount) {
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    EXPECT_EQ(NameBeforeCount(int(ID_Currency::Gold), 0), "Gold ");
    TextManager::ChangeLanguage(TextManager::Language::CN, false);
    EXPECT_EQ(NameBeforeCount(int(ID_Currency::Gold), 0), "金币");
}

// The controller is present but no phone is set up for it. The attempt ends in a toast, without a
// response or a packet, and the popup stays open.
TEST_F(Shop, WithoutAStoreNothingIsBought) {
    stage.services->AddComponent<StorePurchaseController>();
    OpenProduct(1);
    Click({"Buy"});
    EXPECT_EQ(LastToast(), Text("shop_no_store"));
    EXPECT_EQ(bus.Count(Response_Shop_Commodity), 0);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
    EXPECT_TRUE(IsShown("Buy"));
}

TEST_F(Shop, AControlNamesItsProductToTheStoreByItsRow) {
    stage.services->AddComponent<StorePurchaseController>();
    const auto control = stage.services->AddComponent<UIShop_Button_Commodity>();
    // The toast count runs on through both rounds, so the unknown id has to come first: 777 has no
    // row and leaves it at 0, then 1 raises it to 1.
    for (const int id : {777, 1}) {
        control->SendCommodity(id);
        StepFrames(3);
        EXPECT_EQ(bus.Count(Call_Popup_ShowToast), id == 1) << id;
    }
}

TEST_F(Shop, APaidProductIsPresentedAndLeadsToTheLocker) {
    OpenProduct(20);
    Click({"Buy"});
    EXPECT_EQ(bus.Last(Request_Shop_Commodity), Any("lantern.post"));
    // A response that names no product must not close the popup. The one that names the product on
    // show does.
    Send(Response_Shop_Commodity);
    stage.Settle();
    EXPECT_TRUE(IsShown("Buy"));
    Send(Response_Shop_Commodity, "lantern.post");
    stage.Settle();
    EXPECT_EQ(stage.GetScreens().Count(), 1);

    OpenScreen(WindowUIName::ShopResultPopup, {{Event_Shop_Result, 20}});
    ASSERT_TRUE(StepUntil([] { return IsShown("Stall"); }));
    // The way out is held back while the presentation runs.
    EXPECT_FALSE(IsShown("Button_Exit"));
    StepSeconds(1.5f);
    EXPECT_TRUE(IsShown("Goods1/Image_SubDays"));
    EXPECT_FALSE(IsShown("Goods2/Image_SubDays"));
    EXPECT_FALSE(IsShown("Goods3"));
    // Two clicks in one frame must still lead to the locker just once.
    ClickTwice("Button_Locker");
    stage.Settle();
    EXPECT_TRUE(IsShown("Parcels"));
    EXPECT_EQ(bus.Count(Call_Net_PurchaseInfoUpdate), 1);
}

TEST_F(Shop, TheResultShowsTheFirstGoodsDoubledWhileTheBonusLasts) {
    // Four rows with equal goods, each in a different state: 1 still has its bonus, 2 has spent
    // it, 3 has a parcel waiting in the locker, and 4 has no double event. Only row 1 turns 100
    // into 200, and the second goods stay at 7 throughout.
    SetTable<Table_Shop>({"id,name,product_id,double_event,goods1_type,goods1_count,goods2_type,goods2_count",
                          "1,shop_new,a,1,1,100,2,7", "2,shop_new,b,1,1,100,2,7", "3,shop_new,c,1,1,100,2,7",
                          "4,shop_new,d,0,1,100,2,7"});
    user->ActivityInfo->shop_double_bonus_purchases = {2};
    PutInLocker(user, "c");
    for (const int id : {1, 2, 3, 4}) {
        SetScreen(WindowUIName::ShopResultPopup, {{Event_Shop_Result, id}});
        StepSeconds(3);
        EXPECT_THAT(TextOf("Goods1/Count"), testing::EndsWith(id == 1 ? "200" : "100")) << id;
        EXPECT_THAT(TextOf("Goods2/Count"), testing::EndsWith("7")) << id;
    }
}

TEST_F(Shop, AResultWithoutAProductClosesItself) {
    OpenShop(Tab::Package);
    // No row has this id, so the popup gives way to the shop beneath it. The purchase info is
    // still asked for, since that does not depend on the row.
    stage.Open(WindowUIName::ShopResultPopup, {{Event_Shop_Result, 777}});
    EXPECT_TRUE(IsShown("EventShelf"));
    EXPECT_EQ(bus.Count(Call_Net_PurchaseInfoUpdate), 1);
}

TEST_F(Shop, AParcelIsCollectedOnceFromItsRowOrItsPopup) {
    OpenShop(Tab::Locker);
    ASSERT_EQ(Sent<Packet_GetVaults>().Count(), 1);
    Answer<Packet_GetVaults>(R"({"vaults":[
        {"_id":"a", "product_id":"lantern.pinch", "string_id":"shop_pinch_name", "rewards":[{"type":1,"amount":200}]},
        {"_id":"b", "product_id":"gone", "string_id":"shop_new", "rewards":[]}]})");
    Click({"Slot_1/Button_Detail"});
    Send(Response_Shop_Commodity, "lantern.pinch");
    stage.PressBack();
    Click({"Slot_0/Button_Detail"});
    EXPECT_TRUE(IsShown("DoubleEvent"));
    // The popup and the row send the same packet, and each has to hold against a double click. The
    // id shows that the popup collects the parcel it was opened for.
    ClickTwice("Collect");
    stage.Settle();
    ASSERT_EQ(Sent<Packet_Vaults>().Count(), 1);
    EXPECT_EQ(Sent<Packet_Vaults>().Last()->Id, "a");

    // Two double clicks on the second row, one before and one after the first parcel's answer, may
    // add just one request to the one already sent.
    ClickTwice("Slot_1/Button_Get");
    Answer<Packet_Vaults>(R"({"rewards":[{"type":2,"amount":5}]})");
    ClickTwice("Slot_1/Button_Get");
    EXPECT_EQ(Sent<Packet_Vaults>().Count(), 2);
    EXPECT_EQ(stage.GetDialogs().Count(), 1);
    Answer<Packet_GetVaults>(R"({"vaults":[]})");
    EXPECT_TRUE(IsShown("Parcels/Empty"));
}

TEST_F(ShopOffers, TheFirstOfferRunsForFourHoursUnlessItIsBought) {
    // A fixed clock makes the remaining time exact: 239 of 240 minutes gone reads as 00:01.
    WallClock::Set(DateTime::FromParts(2030, 5, 1, 12));
    stage.Open(WindowUIName::Lobby);
    // Ways to end an offer: time exactly up, more than a day gone, a product without a row, an
    // unreadable start, a purchase, and a waiting parcel. The 26 hours catch a reading that drops
    // whole days, which would see two hours and keep the offer. The parcel has to stay last,
    // because the loop clears purchases but not the locker.
    const std::function<void()> endings[] = {
        [] { NoteOffer(1, TimeSpan::FromHours(4)); },
        [] { NoteOffer(1, TimeSpan::FromHours(26)); },
        [] { NoteOffer(777, {}); },
        [] { SaveManager::SetString(SaveManager::Key::Inducement_Time, "soon"); },
        [&] { user->ActivityInfo->shop_purchases.Add(1); },
        [&] { PutInLocker(user, "lantern.knapsack"); },
    };
    for (const auto& end : endings) {
        user->ActivityInfo->shop_purchases.Clear();
        NoteOffer(1, TimeSpan::FromMinutes(239));
        Send(Event_InfoUpdate_UserData, user);
        EXPECT_EQ(TextOf("FirstButton/TMP_Time"), "00:01");
        end();
        Send(Event_InfoUpdate_UserData, user);
        EXPECT_FALSE(IsShown("FirstButton"));
        // Hiding the button is not enough. The saved id is also reset to 0, so the ended offer
        // cannot return.
        EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::Inducement_ID), 0);
    }
}

TEST_F(ShopOffers, ItsPopupClosesWhenTheTimeIsUpOrItIsPaid) {
    WallClock::Set(DateTime::FromParts(2030, 5, 1, 12));
    // Just the second and fifth goods are filled, and each keeps the slot of its own number:
    // goods2 in Slot_1, goods5 in Slot_4. Empty goods leave their slots hidden instead of moving
    // the others up.
    SetTable<Table_Shop>(
        {"id,name,product_id,goods2_type,goods2_count,goods5_type,goods5_count", "1,shop_new,first,1,5,2,9"});
    // Four seconds are left of the four hours, which the step below uses up while the popup is
    // open.
    NoteOffer(1, TimeSpan::FromSeconds(4 * 3600 - 4));
    stage.Open(WindowUIName::Lobby);
    Click({"FirstButton"});
    EXPECT_TRUE(IsShown("Slot_1") && IsShown("Slot_4") && !IsShown("Slot_0"));
    StepSeconds(4);
    EXPECT_EQ(stage.GetScreens().Count(), 1);

    New<InducementPurchaseChecker>(user, 1)->ShowAfterPopup();
    stage.Settle();
    Click({"Button_Buy"});
    // The request's own payload is sent back as the response, so the product matches whatever form
    // the popup asked for it in.
    Send(Response_Shop_Commodity, bus.Last(Request_Shop_Commodity));
    stage.Settle();
    EXPECT_EQ(stage.GetScreens().Count(), 1);

    stage.Open(WindowUIName::ShopResultPopup, {{Event_Shop_Result_First, 1}});
    StepSeconds(3);
    Tap("Button_Locker");
    EXPECT_EQ(bus.Last(Call_Navigation_Goto), Any(Type_Navigation::Shop_Locker_Storage));
}

TEST_F(ShopOffers, DeliveriesStandByTheirStateAndKeepTheirPlaces) {
    SetTable<Table_Repeat_goods>(
        {"id,name,repeat_goods_type", "1,shop_new,1", "2,shop_new,1", "3,shop_new,1", "4,shop_new,1", "5,shop_new,1"});
    // Delivery 4 has no row in the shop and is shown through its subscription. Delivery 5 has two
    // rows, the first with a place_type of 0.
    SetTable<Table_Shop>({"id,product_id,place_type,goods1_type,goods1_id", "1,a,7,4,1", "2,b,7,4,2", "3,c,7,4,3",
                          "4,d,0,4,5", "5,e,7,4,5"});
    Subscribe(user, 2, 86'400, false);
    Subscribe(user, 4, 90'000, true);
    PutInLocker(user, "c");
    stage.Open(WindowUIName::LobbyPromotion);
    // Slots are ordered by state: a reward to collect (4), a parcel in the locker (3), a running
    // subscription (2), then what is on sale. Four of the five deliveries get a slot.
    for (const char* state : {"Slot_0/Reward", "Slot_1/Locker", "Slot_2/Complete", "Slot_3/Shop"})
        EXPECT_TRUE(IsShown(state)) << state;
    EXPECT_FALSE(IsShown("Slot_4"));
    EXPECT_THAT(TextOf("Slot_0/TMP_LeftTime"), testing::EndsWith(Text("ui_time_day", 2)));
    EXPECT_THAT(TextOf("Slot_2/TMP_LeftTime"), testing::EndsWith(Text("ui_time_day", 1)));

    Click({"Slot_1"});
    ClickTwice("Slot_0");
    ASSERT_EQ(Sent<Packet_UserSubscriptions>().Count(), 1);
    Answer<Packet_UserSubscriptions>(
        R"({"rewards":[{"type":1,"amount":60}], "subscriptions":[{"subscription_id":4,"expires":90000}]})");
    // By its new state the delivery would belong further back, but it stays in Slot_0, so nothing
    // moves under the player's finger while the window is open.
    EXPECT_TRUE(IsShown("Slot_0/Complete"));
    EXPECT_EQ(stage.GetDialogs().Count(), 1);
}
