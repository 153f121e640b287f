/*
 * Tests the shop's exchanges: coin shops, the guild's shop, the trade popup, the random shop and
 * the trade of spare copies for tokens. Most tests put rows into the exchange table or offers into
 * a server answer, open the window and read a column of the list as texts. Table rows have to be
 * set before an offer is built from them. Purse, purchases and items come from the shared user,
 * and the random shop also depends on the wall clock.
 */
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/screens/shop/pieces/PieceTrade.h"
#include "game/tables/LobbyTables.h"
#include "tests/game/screens/shop/ShopScreens.h"
#include "tests/support/AnalyticsLog.h"
#include "tests/support/ScreenSamples.h"

namespace {

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using Kind = UIShopWindow_Trade_ListCommon_TradeType;
using Tab = UIShopWindow_Tap;

// The order of the fields in the rows below. "2,1,9,2,1,13,0,22,1" is offer 2 on page 1 with order
// 9: one of goods type 2 for 22 of price type 13, sold once at most. A sell_count of 0 sets no
// limit.
constexpr char ExchangeColumns[] =
    "index,page_type,order_num,goods_type,goods_count,price_type,price_id,price_count,sell_count";

// Looks the row up when called, so a test that replaces the table has to do so first.
List<ScreenMessage> Exchange(int index) {
    const auto info = New<UIShop_TradePopup::ProductionInfo>();
    info->Type = UIShop_TradePopup::PopupType::Comomon;
    info->TableShop = Table_Manager::Instance()->GetData<Table_Shop_exchange>(index);
    info->CostType = info->TableShop->price_type;
    info->CostID = info->TableShop->price_id;
    return {{Event_Shop_TradePopUp_Enter, info}};
}

// Raises the experience in steps of 100 until the level is reached, so both fit together. The
// level must be one that experience can reach, or the loop does not end.
Ref<Data_Guild> GuildOf(const Ref<Data_User>& user, int level) {
    const auto guild = New<Data_Guild>();
    while (guild->Level() < level) guild->SetTotalExp(guild->TotalExp + 100);
    guild->Members.Add(New<Data_GuildUser>());
    // The user has to be among the members: the shop treats a guild without them as one they were
    // removed from.
    guild->Members.Last()->UserID = user->UserId();
    return guild;
}

/// Of grades SR, N and R.
List<ScreenMessage> WithSpares(const Ref<Data_User>& user) {
    // Clears the copies of all characters first, so that exactly the three below have spares.
    for (const auto& character : user->Zovuraris) character->Avatar = 0;
    for (const auto [id, copies] : {std::pair(1, 2), {2, 3}, {4, 1}}) user->GetZovurari(id)->Avatar = copies;
    return {};
}

const ScreenSample trade(WindowUIName::ShopTradePopup, [](const Ref<Data_User>&) { return Exchange(102); });
const ScreenSample spares(WindowUIName::ShopTokenTradePopup, WithSpares);
const ScreenSample coins(WindowUIName::ShopPopup, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    user->ActivityInfo->exchange_shop_purchases = {202, 202};
    return {{Event_Shop_Popup_Set_Type, Kind::Guild}, {Event_Shop_Popup_Set_Guild, GuildOf(user, 3)}};
});

class Exchanges : public ShopScreens {
protected:
    // Puts the shop popup beneath and lets it settle before the trade popup opens over it. Tests
    // call this repeatedly in a loop.
    void OpenTrade(const List<ScreenMessage>& offer) {
        SetScreen(WindowUIName::ShopPopup);
        stage.Settle();
        stage.OpenAsPopup(WindowUIName::ShopTradePopup, offer);
    }

    void OpenRandomShop(int duration) {
        // The clock is fixed before the offers arrive, because the end of the set is counted from
        // it.
        WallClock::Set(DateTime::FromParts(2030, 5, 1, 12));
        OpenShop(Tab::Random);
        AnswerOffers(duration);
    }

    void AnswerOffers(int duration) {
        // Offer 1 is already sold out, with its stock of 1 bought, and offer 3 costs more gold
        // than the user has. The duration is in seconds.
        Answer<Packet_ShopRandomInfo>(fmt::format(R"({{"random_shop":{{"duration":{}, "items":[
            {{"data_id":1, "stock":1, "purchase":1, "gold":10, "reward":{{"type":6,"id":1,"amount":1}}}},
            {{"data_id":2, "stock":2, "gold":20, "reward":{{"type":6,"id":2,"amount":1}}}},
            {{"data_id":3, "stock":2, "gold":900000, "reward":{{"type":6,"id":3,"amount":1}}}}]}}}})",
                                                  duration));
    }
};

class PieceTrade : public ShopScreens {
protected:
    PieceTrade() { stage.Open(WindowUIName::ShopTokenTradePopup, WithSpares(user)); }
};

} // namespace

TEST_F(Exchanges, EachCoinShopListsItsPageWithWhatIsSoldOutLast) {
    SetTable<Table_Shop_exchange>({ExchangeColumns, "1,1,1,2,1,13,0,11,0", "2,1,9,2,1,13,0,22,1", "3,1,5,2,1,13,0,33,1",
                                   "4,9,1,2,1,15,0,44,0", "5,102,1,2,1,6,20002,55,0", "6,4,1,2,1,15,0,66,0"});
    user->ActivityInfo->exchange_shop_purchases = {1, 2};
    user->SetItem(20002, 12345);
    stage.Open(WindowUIName::ShopPopup, {{Event_Shop_Popup_Set_Type, Kind::Arena}});
    // Higher order numbers come first, so 33 with order 5 stands before 11 with order 1. The 22
    // has order 9 but is sold out and goes last. Offer 1 was bought too, yet has no limit and
    // stays on sale.
    EXPECT_THAT(Column("Offers", "TMP_Cost"), ElementsAre("33", "11", "22"));
    EXPECT_FALSE(IsUsable("Slot_2"));
    EXPECT_EQ(TextOf("Purse/TMP_Count"), "80");

    // Each kind has its page number: this one lists page 9 and not page 4, and the next lists page
    // 102, where the purse switches to item 20002.
    Send(Event_Shop_Popup_Set_Type, Kind::Arena_33);
    EXPECT_THAT(Column("Offers", "TMP_Cost"), ElementsAre("44"));
    Send(Event_Shop_Popup_Set_Type, Kind::ThanksGiving);
    EXPECT_THAT(Column("Offers", "TMP_Cost"), ElementsAre("55"));
    EXPECT_EQ(TextOf("Purse/TMP_Count"), "12345");
}

TEST_F(Exchanges, TheGuildsShopFollowsItsLevelAndItsMembers) {
    const auto guild = GuildOf(user, 3);
    OpenShop(Tab::Package);
    stage.OpenAsPopup(WindowUIName::ShopPopup,
                      {{Event_Shop_Popup_Set_Type, Kind::Guild}, {Event_Shop_Popup_Set_Guild, guild}});
    Click({"Level5"});
    // The offers of a level not yet reached are listed, but locked.
    EXPECT_THAT(Column("Offers", "TMP_Cost"), ElementsAre("400", "900"));
    EXPECT_TRUE(IsShown("Offers/Slot_0/LockSign"));
    EXPECT_FALSE(IsUsable("Offers/Slot_0"));

    Send(Event_Guild_Popup, guild);
    EXPECT_FALSE(IsUsable("Level5"));
    Click({"Level3"});
    EXPECT_TRUE(IsUsable("Offers/Slot_0"));
    Send(Event_Guild_Popup, GuildOf(user, 5));
    EXPECT_FALSE(IsShown("Level5/Disable"));

    // This guild has no members, so the user is taken to have been removed: a toast tells them,
    // the popup closes and only the shop beneath remains.
    Send(Event_Guild_Popup, New<Data_Guild>());
    stage.Settle();
    EXPECT_EQ(LastToast(), Text("ui_alarm_kick_guild"));
    EXPECT_EQ(stage.GetScreens().Count(), 1);
}

TEST_F(Exchanges, TheQuantityIsBoundByThePurseAndTheLimit) {
    // Each row stands with the most that can be traded. The purse of 80 pays for 3 at 25 each. A
    // limit of 4 with two bought leaves 2, although the purse would pay for 8. A limit of 1 with
    // two bought gives 0 and not a negative number, and a price of 0 gives 0 as well.
    const std::pair<const char*, const char*> cases[] = {
        {"1,1,1,2,1,13,0,25,0", "3"}, {"1,1,1,2,1,13,0,10,4", "2"},  {"1,1,1,2,1,13,0,10,1", "0"},
        {"1,1,1,2,1,13,0,0,0", "0"},  {"1,1,1,2,1,101,0,50,0", "4"}, {"1,1,1,2,1,6,1,5,0", "2"},
        {"1,1,1,2,1,11,0,1,0", "0"},
    };
    user->ActivityInfo->exchange_shop_purchases = {1, 1};
    for (const auto& [row, most] : cases) {
        SCOPED_TRACE(row);
        SetTable<Table_Shop_exchange>({ExchangeColumns, row});
        OpenTrade(Exchange(1));
        Tap("Button_Maximum");
        Tap("Button_Add");
        EXPECT_EQ(TextOf("TMP_Quantity"), most);
        // A typed number is cut to the same bound as the buttons.
        Send(Event_NumberPad_InputNumber, 99);
        EXPECT_EQ(TextOf("TMP_Quantity"), most);
    }
    // The popup of the last case is still open. Its price cannot be paid, so the trade names what
    // is lacking and sends nothing.
    Click({"Button_Trade"});
    EXPECT_EQ(LastToast(), Text("ui_popup_lackmaterial", GameUtil::GetRewardName(11, 0)));
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
}

TEST_F(Exchanges, TheQuantityCanBeTypedOnTheNumberPad) {
    SetTable<Table_Shop_exchange>({ExchangeColumns, "1,1,1,2,1,13,0,1,0"});
    OpenTrade(Exchange(1));
    // Reset empties the pad first, so the keys 1 and 2 make 12, which a purse of 80 covers at a
    // price of 1.
    Click({"Button_KeyPad", "Reset", "Key1", "Key2", "Enter"});
    EXPECT_EQ(TextOf("TMP_Quantity"), "12");
}

TEST_F(Exchanges, TheQuantityShownIsTradedOnce) {
    user->SetItem(ID_Item::Event_Watermelon, 100);
    OpenTrade(Exchange(10103));
    const auto analytics = AnalyticsLog::Listen();
    Click({"Button_Minus", "Button_Add"});
    EXPECT_EQ(TextOf("TMP_CostValue"), "40");
    // Four clicks before the server answers may send only one request; the refusal below makes the
    // button work again.
    ClickTwice("Button_Trade");
    ClickTwice("Button_Trade");
    ASSERT_EQ(Sent<Packet_ShopExchange>().Count(), 1);
    EXPECT_EQ(Sent<Packet_ShopExchange>().Last()->Request->count, 2);
    EXPECT_THAT(analytics->Take(), ElementsAre("design Event:Exchnage:2020Tessaria:1003"));

    Refuse<Packet_ShopExchange>();
    Click({"Button_Trade"});
    EXPECT_EQ(Sent<Packet_ShopExchange>().Count(), 2);
}

TEST_F(Exchanges, AnEventOfferCountsEachOfItsPurchases) {
    const auto info = New<UIShop_TradePopup::ProductionInfo>();
    info->Type = UIShop_TradePopup::PopupType::HolloweenPumpkin;
    info->TablePumpkinShop = Table_Manager::Instance()->GetData<Table_Shop_select>(2);
    user->SetItem(20004, 500);
    // One entry stands for each purchase, so offer 2 counts as bought twice, and the 1 between
    // them belongs to another offer.
    user->ActivityInfo->event_shop_purchases = {2, 1, 2};
    OpenTrade({{Event_Shop_TradePopUp_Enter, info}});
    Click({"Button_Maximum", "Button_Trade"});
    EXPECT_EQ(Sent<Packet_ShopEvent>().Last()->Request->count, 3);
}

TEST_F(Exchanges, ABackgroundIsPresentedByItsOwnPopupIfItHasOne) {
    // Only background 2 names a popup of its own; background 3 is shown in the common reward
    // dialog.
    SetTable<Table_Background_img_info>({"index,reward_effect_name", "2,UIShop_Lack_Popup"});
    for (const int background : {2, 3}) {
        OpenTrade(Exchange(103));
        Click({"Button_Trade"});
        Answer<Packet_ShopExchange>(
            fmt::format(R"({{"arena_coin":80, "rewards":[{{"type":16,"id":{},"amount":1}}]}})", background));
        stage.Settle();
        EXPECT_EQ(IsShown("ToShelf"), background == 2);
        EXPECT_EQ(stage.GetDialogs().Count(), background == 3);
    }
}

TEST_F(Exchanges, EachGradeHasItsShelf) {
    user->SetItem(ID_Item::CommonToken_SR, 17);
    OpenShop(Tab::Token);
    EXPECT_THAT(Column("ShelfN", "TMP_Cost"), ElementsAre("3", "3", "1", "2", "2"));
    Click({"GradeSR"});
    EXPECT_THAT(Column("ShelfSR", "TMP_Cost"), ElementsAre("15", "15", "15", "5", "8", "6"));
    EXPECT_FALSE(IsShown("ShelfN"));
    EXPECT_EQ(TextOf("GradeSR/Held"), "17");
}

TEST_F(Exchanges, TheWindowOfAllExchangesOpensOnTheRandomShop) {
    ShowTemplate("UI/Shop/TradeWindow");
    Send(Call_Info_UserData);
    StepFrames(3);
    EXPECT_TRUE(IsShown("RandomTab/On"));
    AnswerOffers(600);
    stage.Settle();
    Click({"GuildTab"});
    // Stands in for a tap on the guild level and brings the same two offers as in the guild's own
    // shop.
    Send(Event_shop_Click_GuildLevel_Tap, 5);
    EXPECT_THAT(Column("Guild", "TMP_Cost"), ElementsAre("400", "900"));
    Click({"SparesTab"});
    EXPECT_EQ(Column("Spares", "TMP_Name").at(4), Text("item_5005_name"));
    Click({"Spares/Slot_0"});
    EXPECT_TRUE(IsShown("AddAll"));
}

TEST_F(Exchanges, TheRandomShopAsksAgainOnceWhenItsTimeIsUp) {
    OpenRandomShop(125);
    // 125 seconds are shown as 2 minutes and 5 seconds.
    EXPECT_EQ(TextOf("TMP_Duration"), Text("ui_random_shop_duration", 2, 5));
    AnswerOffers(2);
    bus.Clear();
    // Six seconds run well past the two that are left, and still only one request may go out while
    // no answer has come.
    StepSeconds(6);
    EXPECT_EQ(TextOf("TMP_Duration"), Text("ui_random_shop_duration", 0, 0));
    ASSERT_EQ(Sent<Packet_ShopRandomInfo>().Count(), 1);

    // The device has slept.
    AnswerOffers(600);
    // The clock jumps by the full 600 seconds without any frames passing. The next update of the
    // user makes the shop notice that its set is over.
    WallClock::Advance(TimeSpan::FromMinutes(10));
    Send(Event_InfoUpdate_UserData, user);
    StepFrames(3);
    EXPECT_EQ(Sent<Packet_ShopRandomInfo>().Count(), 2);

    // An answer with no time left must not lead straight to another request, or the shop would go
    // on asking without end.
    AnswerOffers(0);
    Send(Event_InfoUpdate_UserData, user);
    StepSeconds(5);
    EXPECT_EQ(Sent<Packet_ShopRandomInfo>().Count(), 2) << "the server has nothing new yet";
}

TEST_F(Exchanges, ARandomOfferKeepsItsPlaceAndEndsWithItsSet) {
    OpenRandomShop(600);
    EXPECT_THAT(Column("Offers", "TMP_Cost"), ElementsAre("20", "900,000", "10"));
    Click({"Offers/Slot_1", "Button_Trade"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackGold), 1);
    // One step back closes the dialog about the gold, the other the trade popup.
    stage.PressBack();
    stage.PressBack();

    // The popup keeps the old offer while the set runs out and a new one arrives, so the trade
    // must be refused on the device and not sent.
    Click({"Offers/Slot_0"});
    WallClock::Advance(TimeSpan::FromMinutes(10));
    AnswerOffers(600);
    Click({"Button_Trade"});
    EXPECT_EQ(LastToast(), Text("ui_randomshop_end"));
    EXPECT_TRUE(Sent<Packet_ShopRandom>().IsEmpty());

    Click({"Offers/Slot_0", "Button_Maximum", "Button_Trade"});
    // The answer brings only the traded offer, now bought 2 times out of 2. It is marked as sold
    // out but keeps its place, and the other offers stay as they were.
    Answer<Packet_ShopRandom>(
        R"({"random_shop":{"items":[{"data_id":2, "stock":2, "purchase":2, "gold":20, "reward":{"type":6,"id":2,"amount":1}}]}})");
    EXPECT_THAT(Column("Offers", "TMP_Cost"), ElementsAre("20", "900,000", "10"));
    EXPECT_TRUE(IsShown("Offers/Slot_0/SoldOut"));
}

TEST_F(PieceTrade, CopiesMoveBetweenTheListsAndAreSoldOnce) {
    // Slots 0, 1 and 2 hold characters 1, 4 and 2 with 2, 1 and 3 copies. The second click on slot
    // 1 finds nothing left. Chosen then lists 4, 2, 1 in the order of picking, and the last click
    // gives the copy of 2 back.
    Click({"Spares/Slot_1", "Spares/Slot_1", "Spares/Slot_2", "Spares/Slot_0", "Spares/Slot_0", "Chosen/Slot_1"});
    EXPECT_THAT(Column("Spares", "TMP_Amount"), ElementsAre("0", "0", "3"));
    EXPECT_THAT(Column("Chosen", "TMP_Amount"), ElementsAre("1", "2"));
    EXPECT_EQ(TextOf("Gain"), "12");

    ClickTwice("CanTrade/Trade");
    ASSERT_EQ(Sent<Packet_HeroesSell>().Count(), 1);
    EXPECT_EQ(Json::Write(Sent<Packet_HeroesSell>().Last()->Request->heroes),
              R"([{"hero_id":4,"avatar":1},{"hero_id":1,"avatar":2}])");
    EXPECT_TRUE(IsShown("shop_spares_hint"));
    // The chosen copies return to the spares when the server refuses.
    Refuse<Packet_HeroesSell>();
    EXPECT_THAT(Column("Spares", "TMP_Amount"), ElementsAre("2", "1", "3"));
}

TEST_F(PieceTrade, AddAllTakesTheTickedGradesAndThoseWithoutABox) {
    // The click takes the tick off SR, stored as 1, while R keeps its tick, stored as 2. So the
    // two SR copies stay behind, and the R copy and the three N copies go, since N has no box. The
    // second AddAll finds nothing more to add.
    Click({"BoxSR", "AddAll", "AddAll"});
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::TradeToken_Check_SR), 1);
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::TradeToken_Check_R), 2);
    EXPECT_THAT(Column("Chosen", "TMP_Amount"), ElementsAre("1", "3"));

    Click({"ReleaseAll", "BoxR", "BoxSSR"});
    EXPECT_THAT(Column("Spares", "TMP_Amount"), ElementsAre("2", "1", "3"));
    // AddAll cannot be used once these boxes are changed, although the three N copies would need
    // no box.
    EXPECT_FALSE(IsUsable("AddAll"));
}

TEST_F(PieceTrade, TheButtonWithoutRecordsMovesNothingAndIsFreedByARelease) {
    const Ref<GameObject> object = FindActive("CannotTrade");
    // The component is added by hand and its fields are set here, without a record. Choosing a
    // copy and giving it back must leave it free to click.
    const auto button = object->AddComponent<UIShopTrade_Button_AllAdd>();
    button->Button = object->GetComponent<Button>();
    button->Dim = object->GetChildren().First();
    Click({"Spares/Slot_0", "Chosen/Slot_0"});
    EXPECT_FALSE(button->Dim->IsActive());

    Click({"CannotTrade"});
    // The click still sends its message, but no copy may change lists.
    EXPECT_EQ(bus.Count(Event_Shop_Trade_AllAdd), 1);
    EXPECT_THAT(Column("Spares", "TMP_Amount"), ElementsAre("2", "1", "3"));
    EXPECT_FALSE(IsShown("Chosen/Slot_0"));
}
