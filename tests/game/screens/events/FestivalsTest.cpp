// The pages to which no tab leads.

#include "engine/ui/Pointer.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/screens/events/festivals/EventShops.h"
#include "game/screens/events/festivals/TradePanels.h"
#include "game/screens/events/festivals/UIEventPanel_PumpkinMission.h"
#include "game/screens/events/festivals/UIEventPanel_Roulette.h"
#include "game/screens/missions/AchievementTermsController.h"
#include "game/tables/EventTables.h"
#include "game/tables/ShopTables.h"
#include "game/ui/widgets/UICommonRewardSlot.h"
#include "tests/game/screens/events/EventPages.h"
#include "tests/game/screens/missions/RewardScreens.h"
#include "tests/support/Screens.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

// Opens the events screen once for each test, so that ShowEventPage has a screen to send its
// made-up tab to. Trades and Cells turn the rows of a page into short texts, which lets one
// comparison check order, stock and buttons together.
class Festivals : public RewardScreens {
protected:
    Festivals() {
        // Added before the messages below, so that it is there to receive them.
        stage.services->AddComponent<AchievementTermsController>();
        Send(Call_Intro_Show);
        AnnounceChange();
        stage.OpenAsPopup(WindowUIName::Event);
    }

    // A row reads like "Left: 1 EnableButton". Where the count is switched off the text starts
    // with the space, as in " SoldOutButton".
    Texts Trades() const {
        return Describe<EventTradeRow>([](auto& row) {
            const std::string left = row.TMP_LeftCout->IsEnabled() ? row.TMP_LeftCout->GetText().Str() : "";
            return left + " " + Shown({row.EnableButton, row.NotEnoughButton, row.SoldOutButton});
        });
    }

    // Adds the overlays without a space, as in "Bought 2/2SoldOut"; a cell that can be bought has
    // neither and ends after its count.
    Texts Cells() const {
        return Describe<EventShopCell>(
            [](auto& cell) { return cell.ItemStock->GetText().Str() + Shown({cell.SoldOut, cell.Disable}); });
    }
};

} // namespace

TEST_F(Festivals, EveryPageHasTextsThatFit) {
    for (const int item : {20001, 20003, 20004, 20005}) user->SetItem(item, item == 20005 ? 5 : 40);
    // An id stands in the list once per purchase, so this is three purchases of 10402.
    user->ActivityInfo->exchange_shop_purchases = {10402, 10402, 10402};
    user->ActivityInfo->event_shop_purchases = {4, 4, 4, 2};
    user->ActivityInfo->event_shop_point_reward = 50;
    user->EventPoint = 300;
    using enum TextManager::Language;
    // English comes last and is the language in which the pictures are taken; the fit of the texts
    // is checked in all three.
    for (const TextManager::Language language : {CN, KO, EN}) {
        TextManager::ChangeLanguage(language, true);
        for (const String page : {"event_Tessaria", "event_HalloweenShop", "Summer", "100DaysShop", "PumpkinShop",
                                  "PumpkinMission", "Roulette", "Roulette_MoonStone", "AccountReward"}) {
            SCOPED_TRACE(page.Str());
            ShowEventPage(page);
            // This page asks the server for its missions when it is shown, so it has nothing to
            // list until the request is answered.
            if (page == "PumpkinMission")
                Answer<Packet_EventMissions>(R"({"event_missions": [{"mission_id": 1, "value": 10},
                    {"mission_id": 4, "value": 2}, {"mission_id": 6, "completed": true}]})");
            ExpectTextsFit();
            if (language == EN) TakePicture("festivals/" + page);
        }
    }
}

TEST_F(Festivals, AMissingPageIsNamedAndLeavesTheOthersWorking) {
    AllowMissingContent();
    // Announced before the page is asked for, since the error arises while it is being shown.
    ExpectError("UIEventPanel_Nothing");
    ShowEventPage("Nothing");
    ShowEventPage("Roulette_MoonStone");
    Click({"ToShop"});
    EXPECT_EQ(bus.Last(Event_UI_Showed).ToString(), WindowUIName::ShopPopup);
}

TEST_F(Festivals, TradesShowWhatIsLeftAndWhatCanBePaid) {
    // Rows 1 to 3 are on page 101 and rows 4 and 5 on page 103. Row 3 stands before row 2 on
    // purpose, to tell sorting from table order. A sell_count of 0 means no limit on the first
    // page, and row 4 isn't open yet.
    SetTable<Table_Shop_exchange>({"index,page_type,goods_type,goods_count,price_type,price_id,price_count,sell_count,"
                                   "goods_open,goods_open_string",
                                   "1,101,2,1,6,20001,5,2,1,", "3,101,2,1,6,110,30,0,1,", "2,101,2,1,6,20001,11,4,1,",
                                   "4,103,2,1,6,20003,1,7,0,ui_ok", "5,103,2,1,6,20003,1,8,1,"});
    user->SetItem(20001, 10);
    user->ActivityInfo->exchange_shop_purchases = {1, 2};
    ShowEventPage("event_Tessaria");
    // With 10 of item 20001, row 1 costs 5 and can be paid, while row 2 costs 11 and can't. One
    // purchase of each leaves 1 of 2 and 3 of 4.
    EXPECT_THAT(Trades(), ElementsAre("Left: 1 EnableButton", "Left: 3 NotEnoughButton", "Left: ∞ EnableButton"));

    user->ActivityInfo->exchange_shop_purchases.Add(1);
    AnnounceChange();
    // The second purchase uses up row 1, which moves behind the others, so Slot_1 is now the
    // unlimited row 3.
    EXPECT_THAT(Trades(), ElementsAre("Left: 3 NotEnoughButton", "Left: ∞ EnableButton", "Left: 0 SoldOutButton"));
    Click({"List/Slot_1"});
    EXPECT_EQ(bus.Last(Event_UI_Showed).ToString(), WindowUIName::ShopTradePopup);
    stage.PressBack();

    ShowEventPage("Summer");
    // This page keeps the table's order 1, 3, 2, and shows the row with sell_count 0 as sold out
    // without a count.
    EXPECT_THAT(Trades(), ElementsAre("Left: 0 SoldOutButton", " SoldOutButton", "Left: 3 NotEnoughButton"));
    ShowEventPage("event_HalloweenShop");
    // The open row 5 comes before row 4, which is still closed and therefore covered in Slot_1.
    EXPECT_THAT(Trades(), ElementsAre("Left: 8 NotEnoughButton", "Left: 7 NotEnoughButton"));
    EXPECT_TRUE(IsShown("Slot_1/Disable"));
}

TEST_F(Festivals, AShopSellsWhatHasNoLimitAndNothingThatIsGoneOrTooDear) {
    // Row 1 is bought out by two purchases, row 2 costs 31 with 30 tickets at hand, and row 3 has
    // no limit. They appear in the order 2, 3, 1, the sold out one last.
    SetTable<Table_Shop_exchange>({"index,page_type,goods_type,goods_count,price_type,price_id,price_count,sell_count",
                                   "1,104,2,1,6,110,1,2", "2,104,2,1,6,110,31,1", "3,104,2,1,6,110,1,0"});
    user->ActivityInfo->exchange_shop_purchases = {1, 1};
    ShowEventPage("100DaysShop");
    EXPECT_THAT(Cells(), ElementsAre("Bought 0/1Disable", "Bought 0/∞", "Bought 2/2SoldOut"));
    EXPECT_EQ(TextOf("Tickets"), "Tickets: 30");
    // Too dear, sold out, then free to buy: the single message comes from the third tap.
    Click({"List/Slot_0", "List/Slot_2", "List/Slot_1"});
    EXPECT_EQ(bus.Count(Event_Shop_TradePopUp_Enter), 1);
}

TEST_F(Festivals, PumpkinPointsAreRewardedInTheirOrder) {
    SetTable<Table_Shop_select_mileage>({"point,reward_type,reward_count", "100,2,1", "300,2,1", "600,2,1"});
    ShowEventPage("PumpkinShop");
    const auto shop = stage.scene->GetComponentInChildren<UIEventPanel_PumpkinShop>();
    for (const auto [purchases, fill] : {std::pair(0, 0.f), {2, 0.5f}, {6, 1.f}}) {
        // The purchases are replaced as a whole, so the bar has to follow from the new list alone,
        // once the change is announced.
        user->ActivityInfo->event_shop_purchases = List<int>::Filled(purchases, 5);
        AnnounceChange();
        EXPECT_NEAR(FillOf(shop->PointProgressBar), fill, 1e-4);
    }
    // Six purchases have filled the bar, so the points suffice for Marker2 too; it is held back
    // because Marker1 hasn't been taken.
    Click({"Marker2"});
    EXPECT_EQ(LastToast(), Text("ui_reward_check_notice"));
    Click({"Marker1"});
    ASSERT_EQ(Sent<Packet_ShopEventPoint>().Count(), 1);
    // The 100 is the point value of the first reward, and puts the check on Marker1.
    Answer<Packet_ShopEventPoint>(R"({"rewards": [{"type": 2, "amount": 1}],
        "activity": {"event_shop_purchases": [5], "event_shop_point_reward": 100}})");
    EXPECT_TRUE(IsShown("Marker1/Check"));
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x1"));
}

TEST_F(Festivals, TheNearestMissionComesFirstAndARefusedClaimCanBeRepeated) {
    ShowEventPage("PumpkinMission");
    Answer<Packet_EventMissions>(R"({"event_missions": [{"mission_id": 1, "value": 5}, {"mission_id": 4, "value": 3},
                                                        {"mission_id": 6, "value": 4}]})");
    Texts progress =
        Describe<UIEventPanel_PumpkinMission_List_Item>([](auto& row) { return row.ProgressValue->GetText().Str(); });
    // Further missions of the table follow these, so the comparison is cut to the ones the answer
    // reported.
    progress.resize(3);
    // Sorted by the share that is done: 3 of 3, then 4 of 5 (80%), then 5 of 10 (50%).
    EXPECT_THAT(progress, ElementsAre("3/3", "4/5", "5/10"));
    EXPECT_FALSE(IsShown("ClaimAll/Disable"));

    Click({"List/Slot_0"});
    ClickMeanwhile("List/Slot_0");
    Refuse<Packet_EventMission>();
    Click({"List/Slot_0"});
    // The first tap and the one after the refusal; the tap made meanwhile sent nothing.
    ASSERT_EQ(Sent<Packet_EventMission>().Count(), 2);
    Answer<Packet_EventMission>(
        R"({"event_missions": [{"mission_id": 4, "completed": true}], "rewards": [{"type": 2, "amount": 6}]})");
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x6"));
    // Mission 4 was the only finished one, so nothing is left to claim at once.
    EXPECT_TRUE(IsShown("ClaimAll/Disable"));
}

TEST_F(Festivals, TheReelStopsOnEachPrizeEvenWithATableTooShortForIt) {
    // Three rows must fill a reel of at least eight slots, so the table has to be used over again
    // without showing the prize twice.
    SetTable<Table_Random_box>({"id,goods_type,goods_count", "1,2,11", "2,2,22", "3,2,33"});
    user->EventPoint = 599;
    ShowEventPage("Roulette");
    Tap("Button_Multy");
    StepFrames(2);
    // A spin costs 100 points, so 599 pay for five and leave the 99 of the answer.
    EXPECT_EQ(Sent<Packet_GachaPoint>().Last()->Request->count, 5);
    Answer<Packet_GachaPoint>(R"({"point": 99, "point_gacha_ids": [2, 2, 3],
        "rewards": [{"type": 2, "amount": 22}, {"type": 2, "amount": 22}, {"type": 2, "amount": 33}]})");

    const auto reel = [&] {
        return Describe<UIEventPanel_Roulette_Slot>([](auto& slot) { return slot.Slot->Count->GetText().Str(); });
    };
    // The reel follows the ids in the answer, three of them, and not the count asked for. After
    // 1.2 seconds it rests with the prize in slot 7, and a further second leads on to the next.
    for (const char* prize : {"22", "22", "33"}) {
        StepSeconds(1.2f);
        EXPECT_EQ(reel()[7], prize);
        EXPECT_EQ(std::ranges::count(reel(), prize), 1);
        EXPECT_FALSE(Pointer::IsEnabled());
        // The old points stay on show until the reel is done, although the answer with 99 is
        // already here.
        EXPECT_EQ(TextOf("TMP_HasPoint"), "Points: 599P");
        StepSeconds(1);
    }
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x22 2x22 2x33"));
    CloseRewards();
    // With 99 points not even a single spin can be paid.
    EXPECT_TRUE(IsShown("Button_Single/Cover"));
}

TEST_F(Festivals, ASpinWithoutResultsLocksNothing) {
    user->EventPoint = 100;
    ShowEventPage("Roulette");
    EXPECT_TRUE(IsShown("Button_Multy/Cover"));
    Click({"Button_Single"});
    // Without point_gacha_ids there is nothing for the reel to stop on, so the input that a spin
    // switches off must be free after the dialog.
    Answer<Packet_GachaPoint>(R"({"rewards": [{"type": 2, "amount": 1}]})");
    CloseRewards();
    EXPECT_TRUE(Pointer::IsEnabled());
}
