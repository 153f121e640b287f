#include "game/core/SaveManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/screens/shop/InducementPurchaseChecker.h"
#include "game/screens/shop/StorePurchaseController.h"
#include "game/ui/stack/UILoader.h"
#include "tests/game/screens/shop/ShopScreens.h"
#include "tests/support/Phone.h"

namespace {

using enum MessageID;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Festival = 2;
constexpr int Pinch = 10;
constexpr int Post = 20;

/// The shop on a phone whose store stays silent until the test answers for it.
class StorePurchase : public ShopScreens {
protected:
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

    void AnswerStore(const std::string& json) {
        phone.native->Emit("requestBuyProductResult", json);
        StepSeconds(1);
        AnswerServer();
    }

    /// It has nothing new to tell.
    void AnswerServer() {
        for (const auto& request : _requests.All()) Deliver(request.data.As<Network::Packet_Base>(), "{}");
        _requests.Clear();
        stage.Settle();
    }

    void Credit(int id, int order) {
        AnswerStore(
            fmt::format(R"({{"code": 0, "orderId": "{}", "productId": "{}"}})", order, Product(id)->product_id));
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

    std::vector<std::string> Screens() const {
        std::vector<std::string> names;
        for (const auto& screen : stage.GetScreens()) names.push_back(UILoader::GetWindowName(screen->GetName()));
        return names;
    }

    static std::string Name(int id) { return TextManager::GetText(Product(id)->name); }

    const Phone phone;

private:
    BusLog _requests{Request_Net_Packet};
};

} // namespace

TEST_F(StorePurchase, IsPresentedToWhoeverHasWaited) {
    Buy(Post);
    Credit(Post, 1);
    Credit(Post, 1);
    EXPECT_THAT(Announcements(), ElementsAre("20"));
    EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Shop, WindowUIName::ShopResultPopup));
    EXPECT_EQ(bus.Count(Response_Shop_Commodity), 1);
    EXPECT_EQ(bus.Count(Call_Net_PurchaseInfoUpdate), 1);
}

TEST_F(StorePurchase, IsToldToWhoeverHasGoneOn) {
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
        bus.Clear();
        Credit(Post, ++order);
        EXPECT_THAT(Announcements(), ElementsAre(Name(Post)));
        EXPECT_EQ(Screens(), way.screens);
        EXPECT_EQ(bus.Count(Response_Shop_Commodity), 1);
        EXPECT_EQ(Sent<Network::Packet_GetVaults>().Count(), 1);
        Click({"OKButton"});
    }
}

TEST_F(StorePurchase, EndsItsPopupAndNotWhatLiesOnThat) {
    Buy(Post);
    Click({"Contents/Slot_0/Slot"});
    Credit(Post, 1);
    EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Shop, WindowUIName::ShopDetail, WindowUIName::ItemInfo));
    Click({"OKButton"});
    stage.PressBack();
    EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Shop));
}

TEST_F(StorePurchase, WaitsForASilentStoreWithoutHoldingUpOthers) {
    Buy(Post);
    for (const char* answer : {"", R"({"code": 101})"}) {
        if (*answer) AnswerStore(answer);
        Click({"Buy"});
        EXPECT_EQ(LastToast(), Text("nimbla_pay_open"));
    }
    stage.PressBack();
    Buy(Pinch);
    EXPECT_THAT(Orders(), ElementsAre("lantern.post", "lantern.pinch"));

    Credit(Post, 1);
    EXPECT_THAT(Announcements(), ElementsAre(Name(Post)));
    Click({"OKButton"});
    Credit(Pinch, 2);
    EXPECT_THAT(Announcements(), ElementsAre(Name(Post), "10"));
}

TEST_F(StorePurchase, ThatIsSwitchedOffCanBeTriedAgain) {
    phone.native->SetAnswer("requestGetExperiment", R"("[\"requestPay\"]")");
    Buy(Post);
    Click({"Buy"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 2);
    EXPECT_EQ(LastToast(), Text("nimbla_pay_failed"));
}

TEST_F(StorePurchase, CountsOnlyWithTheCodeZero) {
    for (const char* code : {"null", "203"}) {
        Buy(Post);
        AnswerStore(fmt::format(R"({{"code": {}, "orderId": "1", "productId": "lantern.post"}})", code));
        EXPECT_EQ(LastToast(), Text("nimbla_pay_failed")) << code;
        stage.PressBack();
    }
    EXPECT_EQ(Orders().size(), 2u);
    EXPECT_THAT(Announcements(), IsEmpty());
}

TEST_F(StorePurchase, TakesTheFirstOfferAway) {
    SaveManager::SetInt(SaveManager::Key::Inducement_ID, Festival);
    SaveManager::SetString(SaveManager::Key::Inducement_Time, DateTime::Now().ToString());
    SetScreen(WindowUIName::Lobby);
    StepSeconds(1);
    AnswerServer();
    int order = 0;
    for (const bool waits : {true, false}) {
        bus.Clear();
        Click({"FirstButton"});
        StepSeconds(2);
        Click({"Button_Buy"});
        if (!waits) stage.PressBack();
        Credit(Festival, ++order);
        EXPECT_THAT(Announcements(), ElementsAre(waits ? "2" : Name(Festival)));
        StepSeconds(3);
        if (waits) Tap("Button_Exit");
        StepSeconds(1);
        AnswerServer();
        EXPECT_THAT(Screens(), ElementsAre(WindowUIName::Lobby));
    }
}
