/*
 * Plays the gacha window, its rewards, rates, wish and diamond trade popups by taps and bus
 * messages, and checks the texts, pictures and packets that come of it. The screen samples at the
 * top pair a window with the messages that fill it. In the fixture's tests a request stays open
 * until the test answers or refuses it, so the state between asking and answering can be examined
 * at leisure. Prices and rates come from small tables that a test sets before it opens the window.
 * Two tests near the end run against the server of a Session instead, and the last two try the
 * reward video parts without a window.
 */
#include "game/screens/gacha/Gacha.h"

#include "engine/anim/Skeleton.h"
#include "engine/device/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/events/EventController.h"
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"
#include "game/screens/gacha/UIDiamondTrade.h"
#include "game/screens/gacha/UIGacha.h"
#include "game/screens/gacha/UIGachaPercentage.h"
#include "game/screens/gacha/UIGachaReward.h"
#include "game/screens/gacha/UIGacha_Item.h"
#include "game/sdk/RewardVideoController.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GachaTables.h"
#include "game/tables/GuideTables.h"
#include "tests/support/Game.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

using CharInfo = UICommonGachaCharacterProduction::CharInfo;
using Fault = StandInServer::Fault;
using Name = WindowUIName;

// The draw is fixed at banner 1 and ten characters. The production slot trade uses the same
// message, although it ends in a packet for a slot and not in a draw.
Ref<Msg_DiamondTradeInfo> TradeFor(UIDiamondTrade::Type_Trade type, int diamonds) {
    const auto info = New<Msg_DiamondTradeInfo>();
    info->TradeType = type;
    info->NeedDiamond = diamonds;
    info->GachaID = 1;
    info->GachaCount = 10;
    return info;
}

const ScreenSample banners(Name::Gacha, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    const auto answer = New<Packet_Gachas>();
    answer->SetResponseJsonText(R"({"gachas":[{"gacha":1,"gacha_groups":[{"count":8,"max_count":50}]}]})");
    return {{Response_Net_Packet, answer}};
});

const ScreenSample cards(Name::GachaReward, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    List<Ref<CharInfo>> drawn;
    // The flag is true for ids above 6, here 34, 8 and 27. The ids 4 and 5 come twice, so the
    // sample also holds repeated characters.
    for (const int id : {4, 1, 34, 5, 2, 8, 4, 6, 5, 27})
        drawn.Add(New<CharInfo>(Table_Manager::Instance()->GetData<Table_Character>(id), id > 6));
    return {{Event_Gacha_Reward, drawn}};
});

const ScreenSample rates(Name::GachaPercentage,
                         [](const Ref<Data_User>&) -> List<ScreenMessage> { return {{Evnet_Gacha_Percentage, 1}}; });

const ScreenSample wishes(Name::GachaCustomPopup, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Event_Gacha_SelectionCustomGachaID, 2}};
});

const ScreenSample trade(Name::DiamondTrade, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    // The price is taken from the user's own balance, so the user is 180 diamonds short whatever
    // that balance is.
    return {{Call_DiamondTrade_SetInfo, TradeFor(UIDiamondTrade::Type_Trade::Gacha10, user->Diamond + 180)}};
});

/// The test plays the server.
class GachaScreen : public testing::Test {
protected:
    GachaScreen() {
        // The tests compare whole texts such as "2,700" or "Moss", so the language has to be fixed
        // before a window writes its labels.
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        stage.services->AddComponent<EventController>();
        // Tests about a shortage overwrite this balance before they press a button.
        user->Diamond = 5000;
    }

    // Filters the recorded requests by packet type and keeps their order, so Last() is the newest
    // of its kind. Requests from before a bus.Clear() are no longer found.
    template <class Packet>
    List<Ref<Packet>> Requests() const {
        List<Ref<Packet>> packets;
        for (const Any& request : bus.Payloads(Request_Net_Packet))
            if (const auto packet = request.As<Packet>()) packets.Add(packet);
        return packets;
    }

    template <class Packet>
    void Answer(const String& json) {
        // Waits for a request that has no response yet, so one that was answered earlier is not
        // answered again by mistake. A failed ASSERT leaves this helper only; the test itself runs
        // on.
        ASSERT_TRUE(
            StepUntil([this] { return !Requests<Packet>().IsEmpty() && !Requests<Packet>().Last()->Response; }, 1));
        Deliver(Requests<Packet>().Last(), json);
        // Gives the window two frames to act on the answer, such as by sending its next request.
        StepFrames(2);
    }

    // The code is written on the packet itself and the packet is sent back as an error, so the
    // window that asked can recognise its own request and read the reason from it.
    void Refuse(const Ref<Packet_Base>& packet, int code) {
        packet->ResponseCode = code;
        Send(Response_Net_Error, packet);
        stage.Settle();
    }

    void Open(const String& gachas = "[]") {
        OpenScreen(Name::Gacha);
        // Opening the window makes it ask for the state of the banners. `gachas` is the JSON array
        // for the answer; the default tells the window nothing about draws already made.
        Answer<Packet_Gachas>(R"({"gachas":)" + gachas + "}");
        stage.Settle();
    }

    void Press(const String& path) {
        Tap(path);
        // Outlasts the moment in which a button is deaf after a click, so that two presses in a
        // row both count.
        StepSeconds(0.6f);
    }

    /// Up to the start of the production. `newcomer` is a character whom the player did not have.
    void Draw(const std::string& ids, int newcomer = 0) {
        Tap("Multy");
        // With 0 the list of updated heroes stays empty. With 34 it becomes
        // {"hero_id":34,"level":1}; the doubled braces are how fmt writes a single one.
        const std::string heroes = newcomer ? fmt::format(R"({{"hero_id":{},"level":1}})", newcomer) : "";
        Answer<Packet_Gacha>(fmt::format(R"({{"gacha_hero_ids":[{}],"updated_heroes":[{}]}})", ids, heroes));
        // After a draw the window asks for the banners again. The empty answer brings no new
        // counts, so what is shown afterwards rests on what the game counted itself.
        Answer<Packet_Gachas>("{}");
    }

    void LeaveRewards() {
        // The rewards have to come to rest first, or the exit button may not be there to press.
        stage.Settle();
        Press("Button_Exit");
    }

    // The gacha sounds in the order in which they were asked for, since the bus was last cleared.
    std::vector<Audio> Sounds() const {
        std::vector<Audio> sounds;
        for (const Any& sound : bus.Payloads(Call_Audio_PlayGacha)) sounds.push_back(sound.To<Audio>());
        return sounds;
    }

    /// The single prices of all banners, which the tests use as their names, from the one that is shown on.
    std::vector<std::string> Banners() {
        std::vector<std::string> prices;
        // Ends when a price comes round again: 11, 12, 14, 13 and then 11 stops it, with the first
        // banner back on show. A lone banner has no Next button and ends the loop on its second
        // look. Two banners of equal price would cut the round short, so the tables give each its
        // own.
        while (IsShown("TMP_SingleCost") && !std::ranges::count(prices, TextOf("TMP_SingleCost"))) {
            prices.push_back(TextOf("TMP_SingleCost"));
            if (IsShown("Banners/Next")) Press("Banners/Next");
        }
        return prices;
    }

    // Members are built in the order of their declaration: the user is logged in before the stage
    // exists, and the bus log starts last. Moving this line would build the stage without a user.
    const Ref<Data_User> user = LogInOffline();
    ScreenStage stage;
    BusLog bus;
};

} // namespace

TEST_F(GachaScreen, ShowsTheBannersThatThePlayerMayDrawFrom) {
    // Row 2 marks the edges of the level rules: a limit of 12 and a condition of 11 let this
    // player in, while a limit of 11 in row 6 or a condition of 12 in row 7 keeps the player out.
    // Row 4 shows that dates which cannot be read do not hide a banner.
    SetTable<Table_Gacha_basic>({
        "id,cost_value,order_num,open_option,gacha_type,limit_account_lv,condition_account_lv,gacha_limit_num,ticket_"
        "id,open_tim,close_time",
        "1,11,10,1,1,0,0,0,0,,", "2,12,30,1,1,12,11,0,0,,", "3,13,20,1,1,0,0,2,0,2001-01-01,2999-01-01",
        "4,14,25,1,1,0,0,0,0,soon,later",
        "5,15,1,0,1,0,0,0,0,,",                      // switched off
        "6,16,1,1,1,11,0,0,0,,",                     // for lower levels
        "7,17,1,1,1,0,12,0,0,,",                     // for higher ones
        "8,18,1,1,1,0,0,2,0,,",                      // used up
        "9,19,1,1,3,0,0,0,6003,,",                   // no ticket
        "10,20,1,1,1,0,0,0,0,2001-01-01,2002-01-01", // over
    });
    // Banners 3 and 8 both allow two draws. One is used of the first, which stays, and two of the
    // second, which goes.
    Open(R"([{"gacha":3,"count":1},{"gacha":8,"count":2}])");
    // The window starts at the lowest order_num, 10, and Next then leads to 30, 25 and 20. The
    // prices therefore do not come in the order of the table.
    EXPECT_THAT(Banners(), ElementsAre("11", "12", "14", "13"));

    // The threshold lies between 39 and 41 pixels. 39 to the right leaves banner 11 in place, 41
    // goes back to 13, the last of the round, and 41 to the left returns to 11.
    for (const auto& [pixels, shown] : {std::pair(39.0f, "11"), {41, "13"}, {-41, "11"}}) {
        Drag("Banners", {pixels, 0});
        StepSeconds(0.6f);
        EXPECT_EQ(TextOf("TMP_SingleCost"), shown);
    }
}

TEST_F(GachaScreen, AnAllowanceIsUsedUpByRequestsAndOutlastsTheWindow) {
    // Banner 2 costs 12, comes first by its order_num and allows two draws; banner 1 has no limit
    // and remains when the other is used up.
    SetTable<Table_Gacha_basic>({"id,cost_value,chain_cost_value,order_num,open_option,gacha_type,gacha_limit_num",
                                 "1,11,1,2,1,1,0", "2,12,1,1,1,1,2"});
    Open();
    // After the first request one of two draws is left and 12 is still shown; after the second the
    // window falls back to 11. A draw with the Multy button counts as one request here, not as
    // ten.
    for (const char* shown : {"12", "11"}) {
        Draw("999");
        Press("Skip");
        LeaveRewards();
        EXPECT_EQ(TextOf("TMP_SingleCost"), shown);
    }
    // The answer again says nothing of draws made, yet banner 2 stays away, so the count must live
    // longer than the window that was open before.
    Open();
    EXPECT_THAT(Banners(), ElementsAre("11"));
}

TEST_F(GachaScreen, ATutorialShowsItsOneBannerWithoutAskingTheServer) {
    user->SetItem(6005, 1);
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    TutorialDataManager::Instance()->CurrentTutorial = New<Table_Tutorial>();
    TutorialDataManager::Instance()->CurrentTutorial->start_event_key = "gacha_ready";
    // Opened directly, because Open() would wait for a request that a tutorial does not send.
    stage.Open(Name::Gacha);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
    EXPECT_FALSE(IsShown("Banners/Next") || IsShown("Multy"));
    Press("Single");
    // The tutorial's banner is number 3, although nobody has chosen or paged to it.
    EXPECT_EQ(Requests<Packet_Gacha>().Last()->GachaId, 3);
}

TEST_F(GachaScreen, ThePriceThatIsShownIsThePriceThatIsChecked) {
    SetTable<Table_Gacha_basic>(
        {"id,open_option,gacha_type,ticket_id,chain_ticket_id,cost_type,cost_value,chain_cost_value",
         "1,1,1,6001,6002,1,300,2950"});
    Open();
    const auto banner = FindActive("ItemParent")->GetComponentInChildren<UIGacha_Item>();
    const struct {
        int diamonds, tickets, tenTickets, discount;
        const char* prices;
        int single, ten;
    } cases[] = {
        {299, 0, 0, 0, "300 2,950", 0, 0},
        {2949, 9, 0, 0, "1 2,950", 1, 0},
        {2507, 0, 0, 15, "300 2,950 2,507", 1, 1},
        {2506, 0, 0, 15, "300 2,950 2,507", 1, 0},
        {0, 12, 0, 15, "1 10", 1, 1},
        {0, 10, 1, 15, "1 1", 1, 1},
    };
    Send(Event_Gacha_Single, 1); // unanswered, so that the window sends no more
    for (const auto& each : cases) {
        // `each` refers into the array, so the difference of the addresses is the number of the
        // row, which a failure then reports.
        SCOPED_TRACE(&each - cases);
        user->Diamond = each.diamonds;
        user->SetItem(6001, each.tickets);
        user->SetItem(6002, each.tenTickets);
        banner->SetItemInfo(Table_Manager::Instance()->GetData<Table_Gacha_basic>(1), user, nullptr);
        banner->SetDiscountRate(each.discount);
        EXPECT_EQ(TextOf("TMP_SingleCost") + " " + TextOf("TMP_MultyCost") +
                      (IsShown("DisCount") ? " " + TextOf("TMP_DiscountCost") : ""),
                  each.prices);
        if (&each == cases + 2) TakePicture("gacha/discount");

        // Drops what earlier rows and the message above the loop have left, so that the counts
        // below belong to this row alone.
        bus.Clear();
        banner->OnClickSingle();
        banner->OnClickMulty();
        StepFrames(2);
        EXPECT_EQ(bus.Count(Event_Gacha_Single), each.single);
        EXPECT_EQ(bus.Count(Event_Gacha_Multy), each.ten);
        // Each of the two clicks ends either in a draw event or in one toast. In row 1 nothing can
        // be paid, which makes two toasts.
        EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 2 - each.single - each.ten);
    }
}

TEST_F(GachaScreen, ADiscountEndsAtItsSecond) {
    SetTable<Table_Gacha_basic>(
        {"id,open_option,gacha_type,cost_type,cost_value,chain_cost_value", "1,1,1,1,300,3000"});
    // The clock is set before the window opens, ten minutes before the event ends. The event takes
    // 10 percent off, which turns 3,000 into 2,700.
    WallClock::Set(DateTime::FromParts(2024, 5, 1, 12));
    Deliver(New<Packet_GameEvents>(), R"({"game_events":[
        {"type":6, "value":10, "from":"2024-05-01T00:00:00Z", "until":"2024-05-01T12:10:00Z"}]})");
    Open();
    EXPECT_EQ(TextOf("TMP_DiscountCost"), "2,700");
    // One second past the end. A single frame has to be enough for the open window to take the
    // discount away.
    WallClock::Set(DateTime::FromParts(2024, 5, 1, 12, 10, 1));
    StepFrames();
    EXPECT_FALSE(IsShown("DisCount"));
    // This would have paid the reduced price, so the toast proves that the full 3,000 is checked
    // again and not merely shown.
    user->Diamond = 2700;
    Press("Multy");
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 1);
}

TEST_F(GachaScreen, TheCheaperPriceLiesOnItsOwnButton) {
    Open();
    FindActive("ItemParent")->GetComponentInChildren<UIGacha_Item>()->SetDiscountRate(10);
    // Taps the place on the screen where the label is, not the button itself. The test fails if
    // the label, or anything else above the button, swallows the tap.
    TapAt(MiddleOf("TMP_DiscountCost"));
    StepFrames(2);
    EXPECT_EQ(bus.Count(Event_Gacha_Multy), 1);
}

TEST_F(GachaScreen, TheFreeDrawIsAskedForOnceAndAgainAfterARefusal) {
    Open();
    // Three clicks with a pause after each, so that all of them reach the button. It is then up to
    // the window to ask only once.
    const auto hammer = [] {
        for (int tap = 0; tap < 3; ++tap) {
            FindActive("Button_Ad")->GetComponent<Button>()->Click();
            StepSeconds(0.6f); // a button is deaf for a moment
        }
    };
    // The number of requests rises by one for each round and not for each click. The second round
    // also needs the refusal of the first to have freed the button.
    for (const int tries : {1, 2}) {
        hammer();
        ASSERT_EQ(Requests<Packet_UserAdvertisement>().Count(), tries);
        Refuse(Requests<Packet_UserAdvertisement>().Last(), -3);
    }
    hammer();
    // An accepted advertisement is followed by the request for the free draw itself. While that
    // one is open, more clicks send nothing; its refusal lets the whole course begin again with a
    // fourth advertisement.
    Answer<Packet_UserAdvertisement>("{}");
    hammer();
    EXPECT_EQ(Requests<Packet_UserAdvertisement>().Count(), 3);
    ASSERT_EQ(Requests<Packet_GachaFree>().Count(), 1);
    Refuse(Requests<Packet_GachaFree>().Last(), -3);
    hammer();
    EXPECT_EQ(Requests<Packet_UserAdvertisement>().Count(), 4);
}

TEST_F(GachaScreen, ManyTapsAskOnceAndARefusalFreesTheButtons) {
    ExpectError("code:-3");
    Open();
    for (const auto& [button, code] : {std::pair("Single", -103), {"Multy", -3}}) {
        bus.Clear();
        const auto click = [path = button] { FindActive(path)->GetComponent<Button>()->Click(); };
        // Two clicks in the same frame and a third after two seconds. The third comes when the
        // button itself listens again, so the window must hold it back because its request is
        // still open.
        click(), click();
        StepSeconds(2);
        click();
        StepFrames(3);
        ASSERT_EQ(Requests<Packet_Gacha>().Count(), 1);

        Refuse(Requests<Packet_Gacha>().Last(), code);
        // The comparison counts as 1 or 0: code -103 ends in one toast and no error dialog, code
        // -3 the other way round.
        EXPECT_EQ(bus.Count(Call_Popup_ShowToast), code == -103);
        EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Error), code != -103);
        // Whatever the refusal was, the last word on the common error popup must be that it is
        // enabled.
        EXPECT_EQ(bus.Last(Call_Net_Error_PopupEnable), Any(true));
    }
}

TEST_F(GachaScreen, ADrawThatIsLeftDoesNotSilenceLaterErrors) {
    Open();
    FindActive("Single")->GetComponent<Button>()->Click();
    // The request goes out before the window closes, so its answer is still due when nobody is
    // left to receive it. The popup must be enabled again all the same.
    StepFrames();
    CloseScreen();
    stage.Settle();
    EXPECT_EQ(Requests<Packet_Gacha>().Count(), 1);
    EXPECT_EQ(bus.Last(Call_Net_Error_PopupEnable), Any(true));
}

TEST_F(GachaScreen, TheBestCharacterDecidesTheProductionAlsoAfterASkip) {
    using enum Audio;
    Open();
    const struct {
        const char* ids;
        std::vector<Audio> sounds;
        const char* effect;
    } cases[] = {
        {"1", {ui_gacha_norne_1, ui_gacha_light_once_2}, "Effect_End_2"},
        {"2,3,4,5,8,2,3,4,1,6", {ui_gacha_norne_2, ui_gacha_light_ten_3}, "Effect_End_3"},
        {"4,999", {ui_gacha_norne_1, ui_gacha_light_ten_1}, "Effect_End_1"},
    };
    for (const auto& each : cases) {
        bus.Clear();
        Draw(each.ids);
        // The end effect follows the start effect, and the light sound needs a little longer,
        // hence the further 1.1 seconds before the sounds are compared.
        ASSERT_TRUE(StepUntil([] { return !IsShown("Effect_Start"); }));
        StepSeconds(1.1f);
        EXPECT_EQ(Sounds(), each.sounds);
        for (const std::string effect : {"Effect_End_1", "Effect_End_2", "Effect_End_3"})
            EXPECT_EQ(IsShown(effect), effect == each.effect);
        TakePicture(fmt::format("gacha/{}", each.effect));
        // The rest is skipped to get back to the banner. Every round after the first therefore
        // starts from a production that was cut short, and must not inherit its effects.
        Press("Skip");
        Press("SkipOld");
        LeaveRewards();
    }
}

TEST_F(GachaScreen, ANewCharacterMakesOneEntranceThatNothingCutsShort) {
    Open();
    // Only 34 is new, and it is drawn twice, third and last. The order matters for the names and
    // tokens below.
    Draw("4,5,34,1,34", 34);
    // The back key must not end the production, or the player would miss what was drawn.
    stage.PressBack();
    EXPECT_TRUE(IsShown("Skip"));
    ASSERT_TRUE(StepUntil([] { return IsShown("Result/Name"); }));
    EXPECT_EQ(TextOf("Result/Name"), "Moss");

    // Jumps over the characters whom the player already had and halts at the entrance of the new
    // one.
    Press("SkipOld");
    // The entrance has four moments, and each press moves on by just one of them. The name appears
    // after the fourth.
    for (const char* moment : {"seal", "feet", "middle", "head"}) {
        TakePicture(fmt::format("gacha/entrance-{}", moment));
        EXPECT_FALSE(IsShown("Result/Name"));
        Press("Button_SKip");
    }
    EXPECT_EQ(TextOf("Result/Name"), "Kaida");
    // The second 34 in the same draw is no longer new and gets no entrance of its own.
    EXPECT_EQ(std::ranges::count(Sounds(), Audio::ui_gacha_get_first), 1);

    Press("Button_SKip");
    // Input is off while the cards are dealt, so the test lets time pass instead of pressing on.
    EXPECT_FALSE(Pointer::IsEnabled());
    StepSeconds(1.8f);
    std::vector<bool> tokens;
    for (const auto& card : FindActive("Items")->GetComponentsInChildren<UIGachaReward_Slot>())
        tokens.push_back(card->Image_Token->GetGameObject()->IsActiveInTree());
    // A token marks a character whom the player already had. The first 34 is the one card without
    // it; the second 34 has one, because the first has made it a duplicate.
    EXPECT_THAT(tokens, ElementsAre(true, true, false, true, true));

    stage.PressBack();
    EXPECT_FALSE(IsShown("Items") || IsShown("Button_SKip"));
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::EvaluationCount), 1);

    // The same day brings no second chance to ask for a review.
    Send(Call_Gacha_Force, List<int>{8});
    Press("Skip");
    StepSeconds(3);
    Press("Button_SKip");
    LeaveRewards();
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::EvaluationCount), 1);
}

TEST_F(GachaScreen, AWishIsShownWithItsProgressAndChangedOnlyAfterAYes) {
    Open(R"([{"gacha":2,"custom_group":2,"gacha_groups":[{"count":7,"max_count":30},{"count":3,"max_count":10}]}])");
    Press("Banners/Pre");
    EXPECT_EQ(TextOf("CustomSelectionCharacterName"), "Liora");
    // The progress adds up the groups of the banner: 7 and 3 of 30 and 10 make 10 of 40.
    EXPECT_THAT(TextOf("CustomProgressValue"), testing::EndsWith("10 / 40"));
    ExpectTextsFit();
    TakePicture("gacha/wish");

    for (const char* answer : {"NoButton", "YesButton"}) {
        // Checked at the start of both rounds, so the second time it shows that the No sent
        // nothing. The request after the Yes is the one that is answered below.
        EXPECT_TRUE(Requests<Packet_GachaCustomReset>().IsEmpty());
        Press("CustomReselection");
        Press(answer);
    }
    // The answer names no custom group, so the banner has no wish any more: it offers the
    // selection, and neither a draw nor the rates.
    Answer<Packet_GachaCustomReset>(R"({"gacha":{"gacha":2}})");
    EXPECT_TRUE(IsShown("CustomSelection"));
    EXPECT_FALSE(IsShown("Single") || IsShown("Percentage"));
}

TEST_F(GachaScreen, AWishIsPagedToAndSentOnce) {
    const auto popup = stage.OpenAsPopup(Name::GachaCustomPopup, {{Event_Gacha_SelectionCustomGachaID, 2}});
    EXPECT_TRUE(IsShown("Wish3") && !IsShown("Wish4"));
    // The same character 1 is sent with every turn, yet the pages differ. The popup goes by its
    // own position in the list and not by the character in the message.
    for (const auto& [turn, shown] : {std::pair(Event_CollectionCharacterInfo_PrevCharacter, 8),
                                      {Event_CollectionCharacterInfo_NextCharacter, 34},
                                      {Event_CollectionCharacterInfo_NextCharacter, 30}}) {
        Send(turn, user->GetZovurari(1));
        StepFrames();
        EXPECT_EQ(bus.Last(Call_CollectionCharacterInfo_SetZovurariData).As<Data_Character_Zovurari>()->ID(), shown);
    }

    stage.OpenAsPopup(Name::RewardInfo); // stands in for the character's page
    Send(Event_Gacha_OnClick_Character);
    Send(Event_Gacha_OnClick_Character);
    Answer<Packet_GachaCustomGroup>("{}");
    ASSERT_EQ(Requests<Packet_GachaCustomGroup>().Count(), 1);
    EXPECT_EQ(Requests<Packet_GachaCustomGroup>().Last()->Request->custom_group, 2);
    stage.Settle();
    // The answer closes the page on top but leaves the popup, which goes only when it hears that
    // the character's page is hidden.
    EXPECT_THAT(stage.GetScreens(), ElementsAre(popup));
    Send(Event_UI_Hidden, Name::Collection_CharacterInfo);
    stage.Settle();
    EXPECT_TRUE(stage.GetScreens().IsEmpty());
}

TEST_F(GachaScreen, RatesAreSharesOfTheCharactersThatCanCome) {
    // For gacha 2 with custom group 1 the weights are 100, 50, 100 and 50, together 300. The row
    // of 999 adds neither a line nor its 77, and the row of custom group 2 is left out. So 34 gets
    // 50 of 300, or 16.67%, and the two R characters together 150 of 300, or 50.00%.
    SetTable<Table_Gacha_step_sorvel_rate>({"id,custom_group,sorvel_id,sorvel_rate,recommend", "2,0,2,100,0",
                                            "2,0,4,50,0", "2,0,5,100,0", "2,0,999,77,0", "2,1,34,50,1", "2,2,8,500,1",
                                            "3,0,4,0,0"});
    const auto lines = [this](const ScreenMessage& message) {
        std::vector<std::string> texts;
        // Takes just the labels inside the grade and character rows, in the order of the tree, so
        // titles and buttons do not disturb the comparison.
        for (const auto& label : stage.OpenAsPopup(Name::GachaPercentage, {message})->GetComponentsInChildren<Label>())
            if (label->GetComponentInParent<UIGachaPercentage_Grade>() ||
                label->GetComponentInParent<UIGachaPercentage_Slot>())
                texts.push_back(label->GetText());
        return texts;
    };
    const auto group = Table_Manager::Instance()->GetDataList<Table_Gacha_custom_group>().First();
    EXPECT_THAT(lines({Evnet_Gacha_Percentage_CustomGacha, group}),
                ElementsAre("UR-grade", "16.67%", "R-grade", "50.00%", "UR Kaida", "Featured", "16.67%", "R Tansy",
                            "33.33%", "R Moss", "16.67%", "N Pip", "33.33%"));
    // The only weight is 0 and so is the sum. The share has to read 0.00% and not the result of a
    // division by zero, and no line for the grade appears.
    EXPECT_THAT(lines({Evnet_Gacha_Percentage, 3}), ElementsAre("R Moss", "0.00%"));
}

TEST_F(GachaScreen, PaidDiamondsAreExchangedOnceHoweverOftenThePlayerConfirms) {
    GameDefine::Instance()->ServerSetting = New<ServerSetting>();
    GameDefine::Instance()->ServerSetting->cash_per_pcash = 10;
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::UnlockProductionSlotIndex, 2);
    user->Diamond = 120;
    user->PDiamond = 18;
    // 305 are needed and 120 are there, so 185 are lacking. At 10 diamonds for each star diamond
    // that is 18.5, rounded up to 19, which buys 190. The 18 that the user owns are one too few.
    stage.OpenAsPopup(Name::DiamondTrade,
                      {{Call_DiamondTrade_SetInfo, TradeFor(UIDiamondTrade::Type_Trade::ProductionSlot, 305)}});
    EXPECT_THAT(TextOf("Notice"), testing::HasSubstr("19 star diamonds for 190 diamonds"));
    Press("Ok");
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackPDiamond), 1);
    stage.PressBack();

    user->PDiamond = 19;
    // Two confirmations before any answer must lead to one exchange.
    Send(Event_DiamondTrade_Ok);
    Send(Event_DiamondTrade_Ok);
    // The new balance of 310 covers the price, so the slot is asked for at once. When that is
    // refused, the next Ok repeats the slot request alone and does not exchange again.
    Answer<Packet_ShopPCashToCash>(R"({"pcash":100,"cash":310})");
    Refuse(Requests<Packet_ResearchHeroSlotUnlock>().Last(), -3);
    Press("Ok");
    Answer<Packet_ResearchHeroSlotUnlock>("{}");

    ASSERT_EQ(Requests<Packet_ShopPCashToCash>().Count(), 1);
    EXPECT_EQ(Requests<Packet_ShopPCashToCash>().Last()->Request->amount, 19);
    // The index is not part of the trade message; it comes from the state info that was set at the
    // start.
    EXPECT_EQ(Requests<Packet_ResearchHeroSlotUnlock>().Last()->Request->index, 2);
    EXPECT_TRUE(stage.GetScreens().IsEmpty());
}

TEST(GachaDraw, ARefusalThatLeavesTheGameOutOfStepEndsIt) {
    Session game(R"({"cash": 5000})");
    ScreenStage stage;
    stage.Open(Name::Gacha);
    WaitFor("Single");
    // Code -3 closes the dialog and lets the game go on, the others quit it. The positive 401 is
    // sent as an HTTP status and not as a code inside an answer, which also changes the first
    // error that is logged.
    for (const int code : {-3, -1, -2, -12, 401}) {
        ExpectError(code > 0 ? "HTTP status code: 401/401" : fmt::format("[RES] Error:{}", code));
        ExpectError(fmt::format("code:{}", code));
        game.Server.InjectFault("", {.kind = code > 0 ? Fault::HttpStatus : Fault::Code, .status = code});
        stage.Settle();
        Tap("Single");
        WaitFor("OKButton");
        StepSeconds(0.5f);
        Tap("OKButton");
        EXPECT_TRUE(StepUntil([&] { return Application::IsQuitting() == (code != -3); }, 1)) << code;
        // Takes back the quitting, which would otherwise carry over into the next code.
        Application::Reset();
    }
}

TEST(GachaRates, AreThoseByWhichTheServerDraws) {
    constexpr int Draws = 1500;
    Session game(R"({"items": {"6003": 1500}})");
    std::map<std::string, int> drawn;
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    // 150 requests of ten characters each, paid for with exactly the 1,500 items that the session
    // starts with. Characters are counted by their English names, because the popup shows names
    // and not ids.
    for (int round = 0; round < Draws / 10; ++round) {
        const auto packet = Asking<Packet_Gacha>(R"({"count":10})", 4);
        ASSERT_TRUE(game.Ask(packet));
        for (const int id : packet->Response->gacha_hero_ids)
            ++drawn[TextManager::GetText(Table_Manager::Instance()->GetData<Table_Character>(id)->name)];
    }

    const auto popup = ShowTemplate("UI/UIGachaPercentage");
    Send(Evnet_Gacha_Percentage, 4);
    const auto lines = popup->GetComponentsInChildren<UIGachaPercentage_Slot>();
    // Has to come before the loop, since looking up a name in the map adds it. It also demands
    // that every listed character was drawn at least once.
    EXPECT_EQ(lines.Count(), drawn.size());
    for (const auto& line : lines) {
        const std::string name = line->Names.First()->GetText();
        // The label reads like "R Moss", and the part after the first blank is the name. For 1,500
        // draws the standard deviation is at most about 1.3 points, at a share of one half, so a
        // margin of 3.5 leaves room for chance.
        EXPECT_NEAR(100.0 * drawn[name.substr(name.find(' ') + 1)] / Draws,
                    std::stod(line->Percents.First()->GetText().Str()), 3.5)
            << name;
    }
}

TEST(RewardVideo, EachViewingIsReportedAndTheFirstAnswerUncoversTheScreen) {
    const ScreenStage stage;
    const auto videoBack = GameObject::Create("VideoBack");
    stage.services->AddComponent<RewardVideoController>()->VideoBack = videoBack;
    const BusLog bus;
    for (int viewing = 0; viewing < 2; ++viewing) Send(Call_RewardVideo_Play);
    StepFrames();
    ASSERT_EQ(bus.Count(Request_Net_Packet), 2);
    EXPECT_TRUE(videoBack->IsActive());
    // Answers only the second of the two requests. That is enough to hide the cover and to report
    // one end, while the first request stays open.
    Send(Response_Net_Packet, bus.Last(Request_Net_Packet));
    StepFrames();
    EXPECT_FALSE(videoBack->IsActive());
    EXPECT_EQ(bus.Count(Event_RewardVideo_End), 1);
}

TEST(RewardVideo, APlatformsResultReachesTheLatestCallerAsANumber) {
    const ScreenStage stage;
    const Ref<RewardVideo_Base> players[] = {stage.services->AddComponent<RewardVideo_Android>(),
                                             stage.services->AddComponent<RewardVideo_IOS>()};
    for (const auto& player : players) {
        std::vector<int> results;
        // A result that comes before anyone has asked must pass without effect.
        player->RewardVideoCallBack("1"); // nobody has asked yet
        // Replaced by the next call before a result arrives; if it were called after all, the test
        // would fail.
        player->ShowVideo(Callback(player, [](int) { ADD_FAILURE(); }));
        player->ShowVideo(Callback(player, [&](int result) { results.push_back(result); }));
        // The platform sends texts. Numbers are passed on, negative ones too, and a word that is
        // no number becomes 0. The same callback takes all three results.
        for (const char* result : {"2", "-1", "closed"}) player->RewardVideoCallBack(result);
        EXPECT_EQ(results, (std::vector{2, -1, 0}));
    }
}
