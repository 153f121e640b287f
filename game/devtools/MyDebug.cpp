/*
 * Turns button presses and typed words into trial calls on the SDK and its managers, and logs what
 * comes back. The buttons and DoGMSend meet in the same helpers, so a command and its button
 * behave alike. Bulletin requests run through GetBulletin, whose answer is logged item by item
 * before the first item goes to WebViewLoadHtml. The helpers that need the Quillon SDK get it from
 * Sdk(), which initialises the manager first. ShowLoginError and ShowTipAndExit are static and
 * work without a panel.
 */
#include "game/devtools/MyDebug.h"

#include "engine/device/Application.h"
#include "engine/net/Url.h"
#include "engine/object/Enum.h"
#include "engine/scene/Template.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/web/WebView.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/Settings.h"
#include "game/core/TextManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/ServerMgr.h"
#include "game/net/records/UserInfo.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/sdk/managers/StoreManagers.h"
#include "game/sdk/nimbla/ReportServices.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleManagers.h"

using namespace Quillon::SDKManagement;
using Quillon::BulletinRet;

namespace {

/// A desktop's start-up does not make it; there nobody answers its calls.
Ref<Quillon::MainSDK> Sdk() {
    const auto manager = Quillon::QuillonMgr::instance();
    // Init runs on every call, before SDK is read, so callers need no set-up of their own and may
    // come in any order.
    manager->Init();
    return manager->SDK;
}

// Gives the language and region codes that GetBulletin sends. Korean gives "ko" and "KR"; Taiwan's
// Chinese has its own language code as well as its own region. A language without a case here asks
// for English bulletins.
std::pair<String, String> LanguageAndRegion() {
    switch (TextManager::CurrentLanguage()) {
    case TextManager::Language::CN: return {"zh", "CN"};
    case TextManager::Language::TW: return {"zh_tw", "TW"};
    case TextManager::Language::JA: return {"ja", "JP"};
    case TextManager::Language::KO: return {"ko", "KR"};
    default: return {"en", "US"};
    }
}

void LogBulletin(const Quillon::QLBulletinItem& item) {
    Log::Info("bulletinItem id:{}, title:{}, content:{}, language:{}, times:{}, scene:{}, targetUrl:{}, priority:{}, "
              "imageUrl:{},encoding:{}, buttonText:{}, startTime:{}, expireTime:{}",
              item.bID, item.title, item.content, item.language, item.times, item.scene, item.targetURL, item.priority,
              item.imageURL, item.encoding, item.buttonText, item.startTime, item.expireTime);
}

} // namespace

void MyDebug::AfterFirstScene() {
    // The setting has to be exactly "on"; with any other value no panel is made.
    if (Application::GetSetting("sdk-panel") == "on") Instantiate(Template::Load("DevTools/SdkPanel"));
}

void MyDebug::OnFirstFrame() {
    // uinfo is static and may be none, and then the labels keep the text they were laid out with.
    if (uinfo && uid) uid->SetText(Format("uid: {0}", uinfo->user_id));
    if (uinfo && nic) nic->SetText(Format("nic: {0}", uinfo->name));
    // Fills in a command that DoGMSend knows, so pressing send at once runs the "getwj2" branch.
    if (input) input->SetText("getwj2");
}

void MyDebug::OnClickLogout() {
    // Clears the shared user before the SDK logs out. Labels already filled keep their text,
    // because only OnFirstFrame writes them.
    uinfo = nullptr;
    SDKLoginManager::GameWrapCallSDKLogout();
}

void MyDebug::OnClickLogin() {
    Log::Info("OnClickLogin: version={}, identifier={}", Application::GetVersion(), Application::GetIdentifier());
    GetBulletLogin();
}

void MyDebug::onClickBindThirdParty() {
    Log::Info("onClickBindThirdParty");
    SDKLoginManager::instance()->SDKBindThirdPartyWithUI();
}

void MyDebug::onClickPay() {
    Log::Info("onClickPay");
    // Only a failure is logged here; a successful purchase leaves no line of its own.
    const auto onAnswer = [](bool success, int code, const String& message, const String&, const String&) {
        if (!success) Log::Info("onClickPay failed: code={}, message={}", code, message);
    };
    // The setting "test-role" lets a tester buy for another role without a rebuild; the number is
    // the fallback.
    const String role = Application::GetSetting("test-role", "1000000000000000001");
    SDKPayManager::instance()->SDKPurchaseProduct("10", "996", role, 1, {this, onAnswer});
}

void MyDebug::OnClickShare() {
    Log::Info("OnClickShare");
    const auto onAnswer = [](bool success, Nimbla::ShareSource source, int code, const String& message) {
        if (success) Log::Info("OnClickShare succeeded: source={}", EnumName(source));
        else Log::Info("OnClickShare failed: code={}, message={}", code, message);
    };
    SDKShareManager::instance()->SDKShareText("test text share", {this, onAnswer});
}

void MyDebug::OnClickTest() {
    MessageManager::SendMessageImmediate(MessageID::Call_Show_Fix_Bulletin, 0);
}

void MyDebug::OnClickSend() {
    // Without an input field a null text goes on, and the check for empty text at the top of
    // DoGMSend stops it.
    DoGMSend(input ? input->GetText() : nullptr);
}

void MyDebug::OnClickEventSDK() {
    TestSDKEvent();
}

void MyDebug::OnClickEventAdjust() {
    TestAdjust();
}

void MyDebug::GetBulletLogin() {
    GetBulletin(GameNimblaMgr::BulletSceneLogin);
}

void MyDebug::GetBulletFix() {
    GetBulletin(GameNimblaMgr::BulletSceneFix);
}

void MyDebug::GetBulletMain() {
    GetBulletin(GameNimblaMgr::BulletSceneMaintain);
}

// Asks for one scene's bulletins and handles the answer later, in the callback. Off a phone it
// returns before touching the SDK, so neither a request nor a log line appears. The web field has
// to be set, since an answer with items uses it unchecked.
void MyDebug::GetBulletin(int scene) {
    if (!Device::IsMobile()) return;
    const auto onAnswer = [this](const Ref<BulletinRet>& answer) {
        Log::Info("get bulletin, result:{}", answer->ToString());
        // An answer can come without a bulletin; then there are no items, and the web view is left
        // as it was.
        const auto items = answer->bulletin ? answer->bulletin->bulletinItems : nullptr;
        for (const auto& item : items) LogBulletin(*item);
        if (!items.IsEmpty()) WebViewLoadHtml(web, items.First()->content);
    };
    const auto [language, region] = LanguageAndRegion();
    Sdk()->SdkGetBulletins(SaveManager::GetString(SaveManager::Key::AccountID), language, region, scene,
                           {this, onAnswer}, "10001", "101", SaveManager::GetString(SaveManager::Key::UserID), nullptr);
}

// Being static, it works on the view it is given, not on the panel's field. The view's object is
// switched on before the page is loaded, and nothing here switches it off again.
void MyDebug::WebViewLoadHtml(const Ref<WebView>& web, const String& html) {
    Log::Info("WebViewLoadHtml load 1: html={}", html);
    web->GetGameObject()->SetActive(true);
    web->LoadHtml(html);
    Log::Info("WebViewLoadHtml load 2: html={}", html);
}

// Compares the whole text with each command in turn, case and spaces included. The commands differ
// from one another, so at most one branch runs although there is no else between them.
void MyDebug::DoGMSend(const String& txt) {
    if (txt.IsEmpty()) return Log::Info("DoGMSend: txt empty");

    // One line serves both words: "sdkdebugon" passes true, "sdkdebugoff" passes false.
    if (txt == "sdkdebugon" || txt == "sdkdebugoff") Sdk()->SdksetDebug(txt == "sdkdebugon");
    if (txt == "print") Log::Info("DoGMSend: test hello");
    if (txt == "error") Log::Error("DoGMSend: test error text");
    if (txt == "crash") TestCrash();
    if (txt == "tuset") SetTutorial();
    if (txt == "sdkevent") TestSDKEvent();
    // "getwj1" passes false and "getwj2" passes true; Start runs what GetWenJuan returns.
    if (txt == "getwj1" || txt == "getwj2") Start(GameNimblaMgr::GetWenJuan(nullptr, txt == "getwj2"));
    if (txt == "adjust") TestAdjust();
    if (txt == "device") TestDeviceInfo();
    if (txt == "kefu") OpenNimblaKeFu();
    // Only the listed scenes can be typed: "bull_12" matches at 12 and calls GetBulletin(12),
    // while "bull_7" matches nothing. A new scene needs its number added here.
    for (const int scene : {6, 10, 12, 13, 20, 21})
        if (txt == Format("bull_{0}", scene)) GetBulletin(scene);
}

void MyDebug::TestCrash() {
    Log::Info("DoGMSend: TestCrash 1");
    // s_goEmpty is never set, so this line throws and the second log line is not reached. Giving
    // it a value would turn the test into a no-op.
    s_goEmpty->SetActive(true);
    Log::Info("DoGMSend: TestCrash 2");
}

void MyDebug::SetTutorial() {
    GameNimblaMgr::SendSDKTutorialFlow(997, GameNimblaMgr::TuStart, 0);
}

void MyDebug::TestSDKEvent() {
    Log::Info("TestSDKEvent 1");
    Sdk()->SdkTrackEvent("test_mysdkevent", Map<String, Any>{{"testkey1", "testval1"}});
    Log::Info("TestSDKEvent 2");
}

void MyDebug::TestAdjust() {
    Log::Info("TestAdjust 1");
    // This service takes its parameters as JSON text, where SdkTrackEvent takes a map. The raw
    // literal keeps the quotes readable.
    Nimbla::Report::Service()->Adjust()->SendAnalyticsEvent("test_myadjust", R"({"testkey":"testval"})");
    Log::Info("TestAdjust 2");
}

void MyDebug::TestDeviceInfo() {
    // Held in a local so that the manager's Init runs once for the five reads, not once for each.
    const auto sdk = Sdk();
    Log::Info("TestDeviceInfo: devid:{}, chop:{}, ch:{}, ver:{}, openid:{}", sdk->SdkGetDeviceId(),
              sdk->SdkGetChannelOp(), sdk->SdkGetChannel(), sdk->SdkGetSDKVersion(), sdk->SdkGetSdkOpenId());
}

void MyDebug::OpenNimblaKeFu() {
    // Both ids are escaped, since a character such as "&" inside one would otherwise start a new
    // query parameter.
    const String url =
        Format("{0}/chat?role_id={1}&server_id={2}", Settings::CustomerService(),
               Url::Escape(SaveManager::GetString(SaveManager::Key::UserID)), Url::Escape(ServerMgr::GetServerId()));
    OpenNimblaBrowser("游戏客服", url, "KeFu");
}

void MyDebug::OpenNimblaBrowser(const String& title, const String& url, const String& src) {
    if (!Device::IsMobile()) return;
    // The address is captured by value because the callback runs after this function has returned.
    // It is static, so there is no panel to hand over with the callback.
    const auto onClosed = [url](const Ref<Quillon::CallbackResult>&) { Log::Info("Nimbla.WebView back: url={}", url); };
    Sdk()->SdkShowWebViewController(title, url, src, 1, {nullptr, onClosed});
}

// Puts the code and message into the dialog's text; the packet is not used.
void MyDebug::ShowLoginError(int code, const String& msg, const Ref<Network::Packet_AccountNimbla>&) {
    ShowTipAndExit("登录失败", Format("登录失败: code:{0}, {1}", code, msg));
}

void MyDebug::ShowTipAndExit(const String& title, const String& text) {
    const auto popup = New<Msg_Popup>();
    popup->Title = title;
    popup->Text = text;
    // Both arguments are ignored, so the game quits whichever answer the dialog reports.
    popup->CallBack = {nullptr, [](bool, int) { GameUtil::ApplicationQuit(); }};
    MessageManager::SendMessageImmediate(MessageID::Call_Popup_ShowDialog_OK, popup);
}
