/*
 * Tests a purchase from the request to the store until the player has been told of it. A fake
 * phone records each payment call and stays silent, and the test then sends the store's answer as
 * an event, in time or late, with any code and any product. After an answer the server's open
 * requests are answered too, so the screens settle before they are checked. What the tests compare
 * is what the store was asked for, what was announced, and which screens remain. The last tests
 * mix all of this at random and then return to the first offer.
 */
#include "engine/math/Random.h"
#include "game/core/SaveManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/SceneName.h"
#include "game/screens/shop/InducementPurchaseChecker.h"
#include "game/screens/shop/StorePurchaseController.h"
#include "game/ui/stack/UILoader.h"
#include "tests/game/screens/shop/ShopScreens.h"
#include "tests/support/Phone.h"

namespace {

using ::Random;
using enum MessageID;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Festival = 2;
constexpr int Pinch = 10;
constexpr int Post = 20;

constexpr auto InTime = "requestBuyProductResult";
constexpr auto Late = "requestExtraBuyProductResult";

/// The shop on a phone whose store stays silent until the test answers for it.
class StorePurchase : public ShopScreens {
protected:
    // The phone is made silent before the controller joins the services, so no payment can be
    // answered on its own. Both logs are members and exist before this body runs, so the requests
    // of the opening shop are recorded as well.
    StorePurchase() {
        phone.native->SetAnswer("getLoginResultSync", R"({"code": 0, "sdkOpenId": "open", "userInfo": {}})");
        phone.native->Spoil("requestPay", StandInSdk::Fault::Silence);
        stage.services->AddComponent<StorePurchaseController>();
        OpenShop(UIShopWindow_Tap::Package);
    }

    void OpenProduct(int id) {
        stage.OpenAsPopup(WindowUIName::ShopDetail, {{Event_Shop_Production_Detail, Product(id)}});
    }

    void Buy(int id) {
        OpenProduct(id);
        Click({"Buy"});
    }

    /// An order that is finished after its call has its own event.
    void AnswerStore(const std::string& json, const char* event = InTime) {
        phone.native->Emit(event, json);
        StepSeconds(1);
        AnswerServer();
    }

    /// It has nothing new to tell.
    void AnswerServer() {
        for (const auto& request : _requests.All()) Deliver(request.data.As<Network::Packet_Base>(), "{}");
        // Without this the next call would answer the same requests again.
        _requests.Clear();
        stage.Settle();
    }

    void Credit(int id, int order, const char* event = InTime) {
        // Doubled braces come out as single ones. For Post and order 1 the store says {"code": 0,
        // "orderId": "1", "productId": "lantern.post"}.
        AnswerStore(fmt::format(R"({{"code": 0, "orderId": "{}", "productId": "{}"}})", order, Product(id)->product_id),
                    event);
    }

    void Refuse(int id, int code, const char* event = InTime) {
        AnswerStore(fmt::format(R"({{"code": {}, "productId": "{}"}})", code, Product(id)->product_id), event);
    }

    /// Whether the store is asked for it.
    bool CanBuy(int id) {
        const size_t orders = Orders().size();
        Buy(id);
        stage.PressBack();
        return Orders().size() > orders;
    }

    /// What the store has been asked for.
    std::vector<std::string> Orders() const {
        std::vector<std::string> products;
        for (const auto& call : phone.CallsOf("requestPay"))
            products.push_back(call["data"].As<Phone::Members>()["productId"].ToString());
        return products;
    }

    /// The ids of the products that have been presented, and the names of those that a dialog has told of.
    std::vector<std::string> Announcements() const {
        std::vector<std::string> sales;
        for (const auto& message : bus.All()) {
            if (message.id == Event_Shop_Result || message.id == Event_Shop_Result_First)
                sales.push_back(message.data.ToString());
            if (message.id == Call_Popup_ShowDialog_OK)
                sales.push_back(Strings::Split(message.data.As<Msg_Popup>()->Text, "\n").First());
        }
        return sales;
    }

    // Listed from the bottom up. Dialogs are not among them.
    std::vector<std::string> Screens() const {
        std::vector<std::string> names;
        for (const auto& screen : stage.GetScreens()) names.push_back(UILoader::GetWindowName(screen->GetName()));
        return names;
    }

    static std::string Name(int id) { return TextManager::GetText(Product(id)->name); }

    const Phone phone;

private:
    // Kept apart from the fixture's bus log, so that a test may clear that one without losing
    // requests that still need an answer, and answering them leaves its counts alone.
    BusLog _requests{Request_Net_Packet};
};

} // namespace

TEST_F(StorePurchase, IsPresentedToWhoeverHasWaited) {
    Buy(Post);
    Credit(Post, 1);
    // The same order number again is the same sale, and must not be presented or counted twice.
    Credit(Post, 1);
    EXPECT_THAT(Announcements(), ElementsAre("20"));
    EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Shop, WindowUIName::ShopResultPopup));
    EXPECT_EQ(bus.Count(Response_Shop_Commodity), 1);
    EXPECT_EQ(bus.Count(Call_Net_PurchaseInfoUpdate), 1);
}

TEST_F(StorePurchase, IsToldToWhoeverHasGoneOn) {
    // Each way leaves the popup that started the purchase: back in the shop, on another product,
    // on a parcel of the very same product, or in the bag. The parcel's popup shows that product
    // too but has not asked for it, so it must stay open.
    const struct {
        std::function<void()> goOn;
        std::vector<std::string> screens;
    } ways[] = {
        {[] {}, {WindowUIName::Shop}},
        {[&] { OpenProduct(Pinch); }, {WindowUIName::Shop, WindowUIName::ShopDetail}},
        {[&] {
             stage.OpenAsPopup(WindowUIName::ShopDetail,
                               {{Event_Shop_Vault_Detail, PutInLocker(user, "lantern.post")}});
         },
         {WindowUIName::Shop, WindowUIName::ShopDetail}},
        {[&] { stage.Open(WindowUIName::Bag); }, {WindowUIName::Shop, WindowUIName::Bag}},
    };
    int order = 0;
    for (const auto& way : ways) {
        SetScreen(WindowUIName::Shop);
        stage.Settle();
        Buy(Post);
        stage.PressBack();
        way.goOn();
        // Cleared after the player has gone on, so that just the effects of the sale are counted.
        bus.Clear();
        // Each round needs a new order number, since one that is already known would be taken for
        // a repeat.
        Credit(Post, ++order);
        EXPECT_THAT(Announcements(), ElementsAre(Name(Post)));
        EXPECT_EQ(Screens(), way.screens);
        EXPECT_EQ(bus.Count(Response_Shop_Commodity), 1);
        EXPECT_EQ(Sent<Network::Packet_GetVaults>().Count(), 1);
        // The dialog has to go before the next round, which clicks through the shop again.
        Click({"OKButton"});
    }
}

TEST_F(StorePurchase, EndsItsPopupAndNotWhatLiesOnThat) {
    Buy(Post);
    Click({"Contents/Slot_0/Slot"});
    Credit(Post, 1);
    // The product popup lies under the item info and cannot close yet without taking that along.
    // It is gone as soon as the player goes back, which the single back press below shows.
    EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Shop, WindowUIName::ShopDetail, WindowUIName::ItemInfo));
    Click({"OKButton"});
    stage.PressBack();
    EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Shop));
}

TEST_F(StorePurchase, WaitsForASilentStoreAndHoldsUpOthersForAMinute) {
    Buy(Post);
    Click({"Buy"});
    EXPECT_EQ(LastToast(), Text("nimbla_pay_open"));
    stage.PressBack();
    // While the store is silent, even a different product has to wait.
    EXPECT_FALSE(CanBuy(Pinch));
    StepSeconds(60);
    // The minute frees other products only. This one's payment may still come through, and a
    // second order could charge the player twice.
    EXPECT_FALSE(CanBuy(Post));
    Buy(Pinch);
    EXPECT_THAT(Orders(), ElementsAre("lantern.post", "lantern.pinch"));

    // The sale that was given up waiting for still counts. The open popup belongs to the other
    // product, so this one is told by a dialog, and the popup's own product is presented
    // afterwards.
    Credit(Post, 1);
    EXPECT_THAT(Announcements(), ElementsAre(Name(Post)));
    Click({"OKButton"});
    Credit(Pinch, 2);
    EXPECT_THAT(Announcements(), ElementsAre(Name(Post), "10"));
}

TEST_F(StorePurchase, ThatIsSwitchedOffCanBeTriedAgain) {
    // The answer is a JSON string that itself holds a JSON array, hence the escaped quotes inside.
    phone.native->SetAnswer("requestGetExperiment", R"("[\"requestPay\"]")");
    Buy(Post);
    Click({"Buy"});
    // Two toasts for two clicks: the first attempt left no open payment behind that would block
    // the second.
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 2);
    EXPECT_EQ(LastToast(), Text("nimbla_pay_failed"));
}

TEST_F(StorePurchase, CountsOnlyWithTheCodeZero) {
    // A missing code and a null one must not be read as 0, which would turn a failed payment into
    // a sale. The third is an ordinary failure.
    for (const char* code : {"", R"("code": null,)", R"("code": 203,)"}) {
        Buy(Post);
        AnswerStore(fmt::format(R"({{{} "orderId": "1", "productId": "lantern.post"}})", code));
        EXPECT_EQ(LastToast(), Text("nimbla_pay_failed")) << code;
        stage.PressBack();
    }
    // Three orders for three rounds, so each failure has freed the product again.
    EXPECT_EQ(Orders().size(), 3u);
    EXPECT_THAT(Announcements(), IsEmpty());
}

TEST_F(StorePurchase, EndsWithoutAWordWhenThePlayerCancels) {
    for (const int code : {2, 206}) {
        // A new order in every round, and one more after the loop, proves that both codes close
        // the payment.
        EXPECT_TRUE(CanBuy(Post));
        Refuse(Post, code);
    }
    EXPECT_TRUE(CanBuy(Post));
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 0);
}

TEST_F(StorePurchase, IsToldOfOnceTheStoreHasFinishedTheOrder) {
    Send(Event_Login_SyncEnd);
    int order = 0;
    // These codes leave the order unfinished. The player is told that it is still open, its
    // product stays closed, and other products can be bought at once, without the minute's wait.
    for (const int code : {101, 204, 205, 207, 208}) {
        bus.Clear();
        EXPECT_TRUE(CanBuy(Post)) << code;
        Refuse(Post, code);
        EXPECT_EQ(LastToast(), Text("nimbla_pay_open"));
        EXPECT_TRUE(CanBuy(Pinch));
        // An answer without a product belongs to the call that is waiting, which is Pinch. It must
        // not end the unfinished order for Post.
        AnswerStore(R"({"code": 206})");
        EXPECT_TRUE(CanBuy(Pinch)) << "nothing else was open";
        Refuse(Pinch, 206);
        EXPECT_FALSE(CanBuy(Post)) << code;

        // The order is finished through the late event and then repeated through the other one.
        // Both carry the same number, so a single announcement follows.
        Credit(Post, ++order, Late);
        Credit(Post, order);
        EXPECT_THAT(Announcements(), ElementsAre(Name(Post)));
        Click({"OKButton"});
    }
}

TEST_F(StorePurchase, OfAnEarlierRunIsToldOfOrKept) {
    Send(Event_Login_SyncEnd);
    // The end of the login is when the store is asked, once, for orders left from before.
    EXPECT_EQ(phone.CallsOf("requestCheckLeftOrder").size(), 1u);
    Credit(Post, 1, Late);
    Click({"OKButton"});
    // With no product named there is no name to show, so the dialog falls back to the general
    // words of thanks.
    AnswerStore(R"({"code": 0, "orderId": "2"})", Late);
    Click({"OKButton"});
    EXPECT_THAT(Announcements(), ElementsAre(Name(Post), Text("ui_shop_purchase_succeed")));

    Refuse(Pinch, 204, Late);
    EXPECT_FALSE(CanBuy(Pinch));
    // A late failure without a product cannot be matched to the unfinished order, so Pinch stays
    // closed until an answer names it.
    AnswerStore(R"({"code": 203})", Late);
    EXPECT_FALSE(CanBuy(Pinch));
    Refuse(Pinch, 203, Late);
    EXPECT_TRUE(CanBuy(Pinch));
}

TEST_F(StorePurchase, IsToldOfUntilThePlayerHasReadIt) {
    EXPECT_TRUE(CanBuy(Post));
    Send(Call_ChangeAction_Show);
    // The sale arrives while a change is being shown, and the popups are hidden before it ends.
    // The dialog still has to be there afterwards.
    Credit(Post, 1);
    Send(Call_Popup_HideAllPopup);
    Send(Call_ChangeAction_Hide);
    stage.Settle();
    EXPECT_EQ(stage.GetDialogs().Count(), 1);

    // Loading a scene takes the dialogs away, and they may come back only once the change has
    // ended and input is unlocked.
    const auto changeScene = [&] {
        Send(Call_Scene_Load, SceneName::BattleStageScene);
        StepSeconds(2);
        EXPECT_EQ(stage.GetDialogs().Count(), 0);
        Send(Event_SceneChange_End);
        StepFrames(2);
        Send(Call_InputEvent_Unlock);
        stage.Settle();
    };
    changeScene();
    EXPECT_EQ(stage.GetDialogs().Count(), 1);
    Send(Call_Popup_HideAllPopup);
    stage.Settle();
    // One sale told three times, because the dialog was taken away before the player pressed OK.
    // After that click another scene change brings nothing back.
    EXPECT_THAT(Announcements(), ElementsAre(Name(Post), Name(Post), Name(Post)));
    Click({"OKButton"});
    changeScene();
    EXPECT_EQ(stage.GetDialogs().Count(), 0);
    // However often it is told, the sale itself is reported once.
    EXPECT_EQ(bus.Count(Response_Shop_Commodity), 1);
}

/// The store ends each payment once, and some of them late. It does not always name the product when it answers a call,
/// and never for an order of an earlier run.
TEST_F(StorePurchase, IsPaidForAndToldOfOnceInWhateverOrderTheStoreAnswers) {
    struct Payment {
        int product, order;
        bool isLate = false;
    };
    std::vector<Payment> open;
    std::string lastSale;
    int orders = 0, sales = 0;

    // Returns false when the store was not asked, which is a valid result while something is open.
    // If it was asked, no payment for that product may be open, and this is checked before the new
    // one is added.
    const auto buy = [&](int product) {
        const size_t calls = Orders().size();
        Send(Request_Shop_Commodity, product);
        if (Orders().size() == calls) return false;
        EXPECT_EQ(std::ranges::count(open, product, &Payment::product), 0) << "order " << orders;
        open.push_back({product, ++orders});
        return true;
    };
    const auto answer = [&](const Payment& payment, int code, const String& product) {
        const std::string json =
            fmt::format(R"({{"code": {}, "orderId": "{}", "productId": "{}"}})", code, payment.order, product);
        // The upper bound is exclusive, so the answer is sent once or twice. A success still adds
        // one sale, whatever the number of repeats.
        for (int times = Random::Range(1, 3); times > 0; --times)
            phone.native->Emit(payment.isLate ? Late : InTime, json);
        if (code != 0) return;
        lastSale = json;
        ++sales;
    };
    const auto goOn = [&](int place) {
        Payment& payment = open[place];
        // An in-time answer draws from all five codes, a late one from the first three, which are
        // final. So no payment can be put off twice.
        const int code = std::array{0, 203, 206, 101, 204}[Random::Range(0, payment.isLate ? 3 : 5)];
        const bool isNamed = payment.isLate || Random::Range(0, 2) == 0;
        answer(payment, code, isNamed ? Product(payment.product)->product_id : "");
        // Marked as late only after its answer has gone out, because that answer still belongs to
        // the original call. The next one then uses the late event and names the product.
        if (code == 101 || code == 204) payment.isLate = true;
        else open.erase(open.begin() + place);
    };

    // A fixed seed repeats the same sequence of steps, so a failure can be reproduced.
    Random::Seed(1);
    Send(Event_Login_SyncEnd);
    for (int step = 0; step < 300; ++step) {
        // Of ten values, 0 to 4 buy, 5 to 7 answer an open payment, 8 brings an unnamed order of
        // an earlier run, and 9 repeats the last sale. With no payment open, 5 to 7 fall through
        // to that repeat as well.
        const int chance = Random::Range(0, 10);
        if (chance < 5) buy(std::array{Festival, Pinch, Post}[Random::Range(0, 3)]);
        else if (chance < 8 && !open.empty()) goOn(Random::Range(0, int(open.size())));
        else if (chance == 8) answer({0, ++orders, true}, 0, "");
        else if (sales > 0) phone.native->Emit(Random::Range(0, 2) ? Late : InTime, lastSale);
        StepFrames(Random::Range(1, 30));
    }
    while (!open.empty()) goOn(0);
    // The loop above comes to an end because each payment needs at most two answers: one that may
    // put it off, and a late one that is final.
    StepSeconds(1);
    EXPECT_EQ(bus.Count(Response_Shop_Commodity), sales);
    for (const int product : {Festival, Pinch, Post}) {
        // Nothing may be left blocked after all this. Each payment is cancelled with 206 before
        // the next product is tried, since a waiting call would hold that one up.
        ASSERT_TRUE(buy(product)) << product << " stays closed";
        answer(open.back(), 206, "");
        StepFrames(2);
    }
}

TEST_F(StorePurchase, TakesTheFirstOfferAway) {
    SaveManager::SetInt(SaveManager::Key::Inducement_ID, Festival);
    SaveManager::SetString(SaveManager::Key::Inducement_Time, DateTime::Now().ToString());
    SetScreen(WindowUIName::Lobby);
    StepSeconds(1);
    AnswerServer();
    int order = 0;
    // Once with the offer's popup left open, which presents the sale by its id, and once after
    // going back, which tells it by name. Both rounds have to end with the lobby alone.
    for (const bool waits : {true, false}) {
        bus.Clear();
        Click({"FirstButton"});
        StepSeconds(2);
        Click({"Button_Buy"});
        if (!waits) stage.PressBack();
        Credit(Festival, ++order);
        EXPECT_THAT(Announcements(), ElementsAre(waits ? "2" : Name(Festival)));
        StepSeconds(3);
        // Only the presentation has a screen of its own to leave. The dialog of the other round
        // does not count among the screens.
        if (waits) Tap("Button_Exit");
        StepSeconds(1);
        AnswerServer();
        EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Lobby));
    }
}
