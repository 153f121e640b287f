#include "engine/device/Application.h"
#include "engine/web/WebView.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/managers/SDKLoginResult.h"
#include "tests/support/Differences.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Phone.h"
#include "tests/tour/Tour.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class AndroidTour : public Tour {
protected:
    /// The SDK's screens take taps while the game's input is locked.
    static void Await(const String& path) {
        // An ASSERT here ends only Await, so the calling test runs on after a timeout with the
        // failure recorded.
        ASSERT_TRUE(StepWhileWaiting([&] { return IsShown(path); })) << path;
        const auto page = FindActive(path)->GetComponentInChildren<WebView>();
        // Not every screen that is awaited need hold a WebView: without one page is null, the wait
        // ends at once and the failure check below passes.
        ASSERT_TRUE(StepWhileWaiting([&] { return !page || !page->IsLoading(); }));
        EXPECT_FALSE(page && page->HasFailed()) << path;
        StepFrames(2);
    }

    static void Go(std::initializer_list<String> paths) {
        for (const String& path : paths) {
            WaitFor(path);
            // The button has to be there still after three frames. One that vanishes or is rebuilt
            // while its screen opens is waited for again, so that the tap does not fall on
            // nothing.
            StepFrames(3);
            WaitFor(path);
            Tap(path);
            StepSeconds(0.4f);
        }
    }

    static void GoBack() {
        PressKey(KeyCode::Escape);
        StepSeconds(0.4f);
    }

    // The platform has to be chosen before Start. The order after that follows the screens:
    // bulletin, title button, the SDK's question, its browser, then the game's event popup, each
    // closed before the next is awaited.
    void SignIn() {
        _game.options.platform = Platform::Android;
        _game.Start();
        _phone.emplace();
        WaitFor("TouchToStart/StartButton");
        Await("LoginNotice/root");
        Look("bulletin");
        Go({"LoginNotice/Close", "TouchToStart/StartButton"});
        Await("NativeQuestion");
        Look("sign-in");
        UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Notice, true); // so that none pops up
        Tap("Agree");
        Await("NativeBrowser");
        Look("survey");
        Tap("Dismiss");
        TextManager::ChangeLanguage(TextManager::Language::EN, true);
        StepSeconds(1);
        Go({"PopupClose"}); // of the events
    }

    std::optional<Phone> _phone;
};

} // namespace

TEST_F(AndroidTour, FromTheLogoToACollectedPurchase) {
    SignIn();
    // Gathers the guide_id of each tracked event in the order of the calls, so a step that is
    // missing, repeated or out of turn fails the comparison with 1, 2, 3, 4.
    std::vector<int> steps;
    for (const auto& event : _phone->CallsOf("requestTrackEvent"))
        steps.push_back(event["eventParams"].As<Phone::Members>()["guide_id"].To<int>());
    EXPECT_THAT(steps, testing::ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(_phone->CallsOf("requestCheckLeftOrder").size(), 1u);

    // With no vaults to begin with, anything found later at vaults/0 comes from the purchase made
    // here.
    _game.server.ChangePlayer(R"({"vaults": []})");
    const int diamonds = _game.server.GetNumber("cash");
    Go({"Shop", "PackageTab", "DiamondTab", "Slot_0", "Buy"});
    Await("NativeQuestion");
    Look("store");
    GoBack();
    EXPECT_FALSE(IsShown("NativeQuestion"));
    EXPECT_TRUE(IsShown("Buy")) << "the key has gone on to the game";
    EXPECT_TRUE(_game.server.GetRequests("/publisher/orders").empty());

    // The first order meets a bad gateway: the game has to show the failure toast, answer no
    // purchase and store no vault. The same purchase is then made again without a new fault and
    // has to succeed.
    _game.server.InjectFault("/publisher/orders", {.kind = StandInServer::Fault::BadGateway});
    Go({"Buy", "Agree"});
    ASSERT_TRUE(StepWhileWaiting([&] {
        return _game.bus.Last(MessageID::Call_Popup_ShowToast) == Any(TextManager::GetText("nimbla_pay_failed"));
    }));
    EXPECT_EQ(_game.bus.Count(MessageID::Response_Shop_Commodity), 0);
    EXPECT_FALSE(_game.server.GetPlayer("vaults/0"));

    Go({"Buy", "Agree"});
    WaitFor("Button_Locker");
    StepSeconds(3);
    EXPECT_THAT(TextOf("Goods1/Count"), HasSubstr("200"));
    Look("bought");
    Go({"Button_Locker", "Button_Get"});
    WaitFor("YesButton");
    StepSeconds(1);
    Look("collected");
    // The first purchase is doubled, so 100 diamonds become 200, the number also looked for in
    // Goods1/Count. They reach the balance only after the vault has been opened and collected.
    EXPECT_EQ(_game.server.GetNumber("cash"), diamonds + 2 * 100) << "the first one counts twice";
    EXPECT_THAT(Differences(_game), testing::IsEmpty());

    // The session token must turn up neither in the game's log nor in the texts the phone has
    // recorded. This stands at the end so that sign-in and both orders are covered.
    const std::string token = GameNimblaMgr::s_sdkResult->sdkToken;
    EXPECT_THAT(LogManager::Instance()->GetLog().Str(), Not(HasSubstr(token)));
    for (const String& text : _phone->texts) EXPECT_THAT(text.Str(), Not(HasSubstr(token)));
}

TEST_F(AndroidTour, ASaleCountsAfterItsPopupHasBeenClosed) {
    SignIn();
    _game.server.ChangePlayer(R"({"vaults": [], "activity": {"shop_purchases": []}})");
    // Two seconds of delay leave room for GoBack to close the purchase popup while the order is
    // still under way.
    _game.server.InjectFault("/publisher/orders", {.kind = StandInServer::Fault::Delay, .seconds = 2});
    Go({"Shop", "PackageTab", "EventShelf/Slot_0", "Buy", "Agree"});
    GoBack();
    EXPECT_FALSE(IsShown("Buy"));
    WaitFor("OKButton");
    StepSeconds(1);
    Look("sold");
    Go({"OKButton"});
    // Polled instead of checked once, because the game may take in the sale some frames after OK
    // is tapped.
    EXPECT_TRUE(StepWhileWaiting([&] { return Differences(_game).empty(); }));
    Look("shelf");
}

TEST_F(AndroidTour, TheBoardAndThePublishersPages) {
    SignIn();
    WaitFor("btnWenJuanRoot");
    Look("lobby");
    Go({"Left/Board"});
    Await("BulletinBoard/root");
    Look("board");
    Go({"BulletinBoard/Close"});
    // Closing the first bulletin brings up another on the same root, hence the second wait for the
    // same path.
    Await("BulletinBoard/root");
    Look("next-bulletin");
    GoBack();
    StepSeconds(1);
    EXPECT_FALSE(IsShown("BulletinBoard/root"));
    EXPECT_FALSE(IsShown("YesButton"));

    // From here the bulletins come back as nonsense. The board still has to open and to close with
    // the back key.
    _phone->native->Spoil("requestBulletins", StandInSdk::Fault::Nonsense);
    Go({"Left/Board"});
    Await("BulletinBoard/root");
    Look("empty-board");
    GoBack();

    Go({"btnWenJuanRoot"});
    Await("NativeBrowser");
    Look("second-survey");
    GoBack();
    // Index 1 is the second finished survey, as the first was dismissed during SignIn. Leaving the
    // browser with the back key is enough for it to count.
    EXPECT_EQ(_game.server.GetPlayer("finished_surveys/1"), Any("battles"));
    EXPECT_FALSE(IsShown("btnWenJuanRoot")) << "none is left";

    Go({"GlobalButtons/Options", "AccountTab", "Help/Action"});
    Await("NativeBrowser");
    Look("customer-service");
    Go({"Dismiss", "Bind/Action"});
    Await("NativeMessage");
    Look("link");
    Go({"Agree", "Exit/Action", "YesButton"});
    // Confirming the exit makes the application quit, which takes some frames; only then is the
    // single logout call counted.
    EXPECT_TRUE(StepWhileWaiting(Application::IsQuitting));
    EXPECT_EQ(_phone->CallsOf("requestLogout").size(), 1u);
}

TEST_F(AndroidTour, ThePassOpensItsPremiumRowOnceItIsPaidFor) {
    SignIn();
    Go({"UILoader/Pass", "Buy", "Agree", "Button_Exit", "Slot_4/Premium/Enable", "YesButton"});
    Look("pass");
    EXPECT_TRUE(IsShown("Buy/Dim"));
    EXPECT_FALSE(IsShown("DisableLock"));
    EXPECT_EQ(_game.server.GetNumber("s_pass_premium_reward_ids/0"), 250);
}
