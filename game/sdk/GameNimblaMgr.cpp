/*
 * Connects the game to the publisher's SDK: start-up, login, event reports, web pages and surveys.
 * Start-up runs in passes: the first waits until the SDK has answered its initialisation, and the
 * third checks for a forced update, loads the bulletins and asks for the logo scene. SDK callbacks
 * merely store their answer, and coroutines look for it frame by frame. A login result is sent to
 * the game server and kept in `s_sdkResult`, which the user info and the surveys read later. Away
 * from a mobile device the start-up steps take short branches of their own, so the sequence still
 * runs through.
 */
#include "game/sdk/GameNimblaMgr.h"

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/net/HttpRequest.h"
#include "engine/net/Url.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/Settings.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/start/ClientConfig.h"
#include "game/core/start/InitMgr.h"
#include "game/net/ServerMgr.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/UserController.h"
#include "game/sdk/GameNimblaSurveyInfo.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/sdk/managers/SDKManager.h"
#include "game/sdk/managers/StoreManagers.h"
#include "game/sdk/nimbla/ReportServices.h"
#include "game/sdk/quillon/MainSDK.h"

using namespace Quillon;
using namespace Quillon::SDKManagement;
using GantrelLib::JsonObject;

namespace {

constexpr int InitFailedCode = 201;
constexpr int UpdateDueCode = 202;
// Points to the getter and not to the SDK, so each `Sdk()` fetches the object at the moment of use
// and nothing is fetched during static initialisation.
constexpr auto Sdk = Nimbla::InnerTools::GetMainSDK;

String AccountId() {
    return SaveManager::GetString(SaveManager::Key::AccountID);
}

String RoleId() {
    return SaveManager::GetString(SaveManager::Key::UserID);
}

// Both values are escaped, so a "&" or "=" inside one cannot split the query. Role 7 on server s1
// gives "role_id=7&server_id=s1"; the caller puts the "?" or "&" in front.
String RoleQuery() {
    return Format("role_id={0}&server_id={1}", Url::Escape(RoleId()), Url::Escape(ServerMgr::GetServerId()));
}

/// The bridge answers every call in the end, if only with a time-out.
template <class T>
Task WaitForAnswer(List<T> answers) {
    while (answers.IsEmpty()) co_await NextFrame();
}

// Both ends of the period count as valid: with a start of 1000 and an expiry of 2000, the times
// 1000 and 2000 pass, while 999 and 2001 fail. The log names only the first flaw found, in the
// order scene, start, expiry.
bool IsValid(const QLBulletinItem& item, int scene, int64_t now) {
    const char* flaw = item.scene != scene     ? "elsewhere"
                       : now < item.startTime  ? "not yet started"
                       : item.expireTime < now ? "expired"
                                               : nullptr;
    LogManager::Log(Format("Bulletin, {0}: {1}", flaw ? flaw : "valid", Json::Write(&item)));
    return !flaw;
}

Ref<QLBulletinItem> FirstOf(const List<Ref<QLBulletinItem>>& bulletins) {
    return bulletins.IsEmpty() ? nullptr : bulletins.First();
}
} // namespace

Task GameNimblaMgr::CRStartupPass1() {
    // These marks are static and may hold an earlier run's answer. Left as they were, the wait in
    // `CRSdkInit` would end at once on that old answer.
    ResetState();
    s_SdkInitStartTime = TimeManager::GetRealTimeSec();
    co_await CRSdkInit();
    // Flags are applied only after `CRSdkInit` has finished, as they call into the SDK.
    if (const auto config = ClientConfig::Instance(); config && !config->NimblaFlag.IsEmpty())
        ApplyFlags(config->NimblaFlag);
    LogManager::Log("GameNimblaMgr: pass 1 is done");
}

Task GameNimblaMgr::CRStartupPass2() {
    co_await NextFrame();
    LogManager::Log("GameNimblaMgr: pass 2 is done");
}

Task GameNimblaMgr::CRStartupPass3() {
    // Awaited first, so no bulletin is requested before the update check has ended.
    co_await CRCheckForceUpdate();
    co_await CRLoadBulletNotice();
    LogManager::Log("GameNimblaMgr: pass 3 is done");
}

Task GameNimblaMgr::CRStartupPass4() {
    co_await NextFrame();
    LogManager::Log("GameNimblaMgr: pass 4 is done");
}

void GameNimblaMgr::ResetState() {
    s_SdkInitCBTime = 0;
    s_SdkInitCBResult = false;
}

Task GameNimblaMgr::CRSdkInit() {
    if (Device::IsMobile()) {
        SDKManager::instance()->SDKInit({nullptr, OnCallbackSDKInit});
    } else {
        co_await NextFrame();
        // Stands in for the SDK's answer, so the wait and the result check below work the same on
        // both kinds of device.
        OnCallbackSDKInit(true);
    }
    while (s_SdkInitCBTime < 1) co_await NextFrame();
    // `s_SdkInitCBTime` serves as the sign that an answer has come, whether good or bad;
    // `s_SdkInitCBResult` tells which. A refusal therefore ends the wait too and is dealt with
    // here.
    if (!s_SdkInitCBResult) co_await InitMgr::Halt("框架消息", "初始化异常，请尝试重启游戏！", InitFailedCode);

    SDKManager::instance()->SetLanguage(GetSdkUILang());
    SDKShareManager::instance()->SetOrientationSupport();
}

void GameNimblaMgr::OnCallbackSDKInit(bool isSuccess) {
    LogManager::Log(Format("OnCallbackSDKInit: {0}", isSuccess));
    s_SdkInitCBResult = isSuccess;
    // Set after the result, because the waiting loop tests this value and reads the result as soon
    // as it is no longer zero.
    s_SdkInitCBTime = TimeManager::GetRealTimeMS();
}

// The flags are one free text searched for words, so they can be combined in any order:
// "debug,sandbox" turns on both of those modes and leaves the third alone.
void GameNimblaMgr::ApplyFlags(const String& flags) {
    LogManager::Log("NimblaFlag: " + flags);
    if (!Device::IsMobile()) return;
    if (Strings::Contains(flags, "debug")) Sdk()->SdkSetDebugMode(true);
    if (Strings::Contains(flags, "kesh")) Sdk()->SdksetKeshEnable(true, "prod");
    if (Strings::Contains(flags, "sandbox")) Sdk()->SdksetSandboxEnable(true);
}

Task GameNimblaMgr::CRCheckForceUpdate() {
    if (!Device::IsMobile()) {
        co_await NextFrame();
        co_return;
    }
    // A `List` is a handle to shared entries. The copy captured by the callback and the one given
    // to `WaitForAnswer` are the same list, so the answer added by the one ends the wait of the
    // other.
    const List<Ref<Nimbla::UpgradeInfo>> answers;
    const auto note = [answers](const Ref<Nimbla::Result>& result, const Ref<Nimbla::UpgradeInfo>& info) {
        LogManager::Log(Format("CheckForceUpgrade: {0}{1}", result, Json::Write(info)));
        answers.Add(info);
    };
    Nimbla::Upgrade::Service()->CheckForceUpgrade({nullptr, note}, true);
    co_await WaitForAnswer(answers);
    if (answers.First()->NeedUpgrade)
        co_await InitMgr::Halt(TextManager::GetText("nimbla_init_tip"), TextManager::GetText("nimbla_init_update"),
                               UpdateDueCode);
}

Task GameNimblaMgr::CRLoadBulletNotice() {
    // Cleared before the loading starts, so bulletins of an earlier run cannot be seen while the
    // new ones are under way.
    loginBulletin = maintainBulletin = nullptr;
    const List<Ref<QLBulletinItem>> forLogin;
    const List<Ref<QLBulletinItem>> forMaintenance;
    // Both loads are started before either is awaited, so they overlap: if one takes one second
    // and the other three, the wait is about three seconds and not four.
    const TaskHandle login = InitMgr::MyStartCoroutine(CRLoadBullet(BulletSceneLogin, forLogin));
    const TaskHandle maintenance = InitMgr::MyStartCoroutine(CRLoadBullet(BulletSceneMaintain, forMaintenance));
    co_await login;
    co_await maintenance;

    loginBulletin = FirstOf(forLogin);
    maintainBulletin = FirstOf(forMaintenance);
    DropAtEndOfRun(loginBulletin);
    DropAtEndOfRun(maintainBulletin);
    // Sent last, so both bulletins are in place when the scene change is asked for. Either may be
    // null if nothing valid was found.
    MessageManager::SendMessage(MessageID::Call_Scene_Load, SceneName::LogoScene);
}

// Fills the caller's list, which works although it is passed by value because the copies share
// their entries. The list is emptied first and stays empty if the answer holds no page or no valid
// item.
Task GameNimblaMgr::CRLoadBullet(int scene, List<Ref<Quillon::QLBulletinItem>> list) {
    list.Clear();
    if (!Device::IsMobile()) {
        // Away from a mobile device only this scene gets a sample entry; other scenes leave the
        // list empty.
        if (scene == BulletSceneFix) {
            list.Add(New<QLBulletinItem>());
            list.Last()->content = Format("<p>测试公告内容：{0}</p>", "游戏");
        }
        co_await NextFrame();
        co_return;
    }
    // Taken once, before the request, so all items are measured against the same moment however
    // long the answer takes.
    const int64_t now = TimeManager::GetRealTimeMS();
    const List<Ref<BulletinRet>> answers;
    const Reply<BulletinRet> note(nullptr, [answers](const Ref<BulletinRet>& answer) { answers.Add(answer); });
    Sdk()->SdkGetBulletins(AccountId(), GetSdkLang(), GetSdkRegion(), scene, note, ServerMgr::GetServerId(),
                           ServerMgr::GetZoneId(), RoleId(), nullptr);
    co_await WaitForAnswer(answers);

    // Inserting at the front reverses the order: valid items A, B, C end up as C, B, A. `FirstOf`
    // therefore picks the last valid item of the page.
    if (const Ref<QLBulletin> page = answers.First()->bulletin)
        for (const Ref<QLBulletinItem>& item : page->bulletinItems)
            if (item && IsValid(*item, scene, now)) list.Insert(0, item);
}

String GameNimblaMgr::GetSdkLang() {
    return ClientConfig::Instance()->Lang;
}

String GameNimblaMgr::GetSdkRegion() {
    return ClientConfig::Instance()->Region;
}

// Turns the game's language code into the one given to `SetLanguage`: "zh_tw" becomes "zh-Hant",
// "ko" stays as it is, and a code not listed here, such as "fr", becomes "en". The bulletin
// request uses the unconverted code of `GetSdkLang`.
String GameNimblaMgr::GetSdkUILang() {
    const String language = GetSdkLang();
    if (language == "zh_tw") return "zh-Hant";
    if (language == "zh") return "zh-Hans";
    return List<String>{"ja", "ko", "th", "vi", "ru", "de", "pt"}.Contains(language) ? language : "en";
}

void GameNimblaMgr::CallSDKLoginWithUI() {
    s_SdkLoginStartTime = TimeManager::GetRealTimeSec();
    LogManager::Log("CallSDKLoginWithUI");
    s_sdkResult = nullptr; // after a refusal or a reset the title is touched again, and that is no repeat
    SDKLoginManager::instance()->SDKLoginWithUI({nullptr, OnSDKLogin});
}

void GameNimblaMgr::OnSDKLogin(const Ref<SDKLoginResult>& result) {
    if (!result->isSuccess) return LogManager::Log("The publisher's login has failed");
    // Must be worked out before `PresentToServer`, which overwrites `s_sdkResult`; afterwards
    // every successful login would look like a repeat. A repeat is logged and otherwise ignored,
    // so the token is not sent twice and the steps below are not reported again.
    const bool isRepeat = s_sdkResult && s_sdkResult->isSuccess;
    LogManager::Log(Format("Logged in: openId={0}, userId={1}, repeat={2}", result->openId, result->userId, isRepeat));
    if (isRepeat) return;

    PresentToServer(result);
    s_NetLoginStartTime = TimeManager::GetRealTimeSec();
    // Each step ends where the next begins. With SDK start at second 103, login at 110 and the
    // server request at 125, step 2 reports 7 seconds and step 3 reports 15.
    SendSDKGuildFlow(1, s_AppStartTime, s_SdkInitStartTime);
    SendSDKGuildFlow(2, s_SdkInitStartTime, s_SdkLoginStartTime);
    SendSDKGuildFlow(3, s_SdkLoginStartTime, s_NetLoginStartTime);
    // Needs the `s_sdkResult` that `PresentToServer` has just stored; without it nothing but the
    // log line would happen.
    SetUserInfo();
}

void GameNimblaMgr::PresentToServer(const Ref<SDKLoginResult>& result) {
    const auto packet = New<Network::Packet_AccountNimbla>();
    packet->Request->token = result->sdkToken;
    // Stored before the packet is sent, so whatever the message sets off already finds the new
    // login.
    s_sdkResult = result;
    DropAtEndOfRun(s_sdkResult);
    MessageManager::SendMessage(MessageID::Request_Net_Packet, packet);
}

void GameNimblaMgr::SetUserInfo() {
    LogManager::Log(Format("SetUserInfo: roleId={0}, serverId={1}", RoleId(), ServerMgr::GetServerId()));
    if (Device::IsMobile() && s_sdkResult && s_sdkResult->isSuccess)
        Sdk()->SetUserInfo(s_sdkResult->userType, RoleId(), ServerMgr::GetServerId());
}

void GameNimblaMgr::SDKBindThirdPartyWithUI() {
    if (Device::IsMobile()) SDKLoginManager::instance()->SDKBindThirdPartyWithUI();
    else Tips(TextManager::GetText("nimbla_bind_elsewhere"));
}

void GameNimblaMgr::SendSDKGuildFlow(int guid_id, int64_t start, int64_t end) {
    const JsonObject flow{
        {"time", TimeManager::GetRealTimeSec()},
        {"app_id", AppId},
        {"event", "guide_flow"},
        {"user_unique_id", AccountId()},
        {"real_package_name", Application::GetIdentifier()},
        {"guide_id", guid_id},
        {"duration", end - start},
    };
    SendSdkEvent("guide_flow", flow);
}

// Unlike the guide and story flows, this report goes to the game server as a packet and not
// through the SDK, so it is sent on every kind of device.
void GameNimblaMgr::SendSDKTutorialFlow(int tutorial_id, int action, int duration) {
    const auto packet = New<Network::Packet_NimblaTutorialFlow>();
    packet->Request->tutorial_id = tutorial_id;
    packet->Request->action = action;
    packet->Request->duration = duration;
    LogManager::Log(Format("SendSDKTutorialFlow: tid:{0}, action:{1}, duration:{2}", tutorial_id, action, duration));
    MessageManager::SendMessage(MessageID::Request_Net_Packet, packet);
}

void GameNimblaMgr::SendSDKStoryFlow(int story_id, int skip, int64_t start, int64_t end) {
    const auto user = UserController::Instance();
    // The event needs the player's name, level and totals. Leaving here, before
    // `StoryFlowEventSeq` is raised, means that a dropped event uses up no sequence number.
    if (!user || !user->UserData || !user->UserInfo) return;
    const auto info = user->UserInfo;
    const JsonObject flow{
        {"event", "story_flow"},
        {"time", TimeManager::GetRealTimeSec()},
        {"user_unique_id", AccountId()},
        {"app_id", AppId},
        {"server_id", ServerMgr::GetServerId()},
        {"role_id", RoleId()},
        {"role_name", info->name},
        {"role_level", info->level},
        {"event_seq", StoryFlowEventSeq++},
        {"create_role_time", info->create_user_time},
        {"role_active_days", info->role_active_days},
        {"total_cost", info->pay_total_amount},
        {"story_id", story_id},
        {"skip", skip},
        {"during_time", end - start},
    };
    SendSdkEvent("story_flow", flow);
}

// The log line is written on every device, but the event leaves only a mobile one. A null `param`
// is logged as empty text.
void GameNimblaMgr::SendSdkEvent(const String& ev, const Any& param) {
    LogManager::Log(Format("SendSdkEvent: {0} {1}", ev, param ? Json::Write(param) : ""));
    if (Device::IsMobile()) Sdk()->SdkTrackEvent(ev, param);
}

void GameNimblaMgr::SendAdjustEvent(const String& ev, const String& json) {
    LogManager::Log(Format("SendAdjustEvent: {0} {1}", ev, json));
    Nimbla::Report::Service()->Adjust()->SendAnalyticsEvent(ev, json);
}

void GameNimblaMgr::OpenNimblaBrowser(const String& title, const String& url, const String& src,
                                      const Callback<void(const Ref<Quillon::CallbackResult>& ret)>& callback) {
    LogManager::Log(Format("OpenNimblaBrowser: title={0}, src={1}, url={2}", title, src, url));
    // Returns without calling `callback`, so a caller must not depend on it being called away from
    // a mobile device.
    if (!Device::IsMobile()) return;
    // The address and the callback are captured by value, because the page is closed long after
    // this method has returned.
    const auto onClosed = [url, callback](const Ref<CallbackResult>& result) {
        LogManager::Log("Nimbla.WebView back: url=" + url);
        callback(result);
    };
    Sdk()->SdkShowWebViewController(title, url, src, int(Nimbla::WebConstants::Landscape), {nullptr, onClosed});
}

void GameNimblaMgr::ShowKefu() {
    OpenNimblaBrowser(TextManager::GetText("nimbla_kefu_title"), Settings::CustomerService() + "/chat?" + RoleQuery(),
                      "KeFu", nullptr);
}

Task GameNimblaMgr::GetWenJuan(List<Ref<GameNimblaSurveyInfoWrap>> list, bool autoOpen) {
    // `list` may be null when the caller only wants a survey opened. It is emptied before the
    // checks, so after a web error it holds nothing rather than old entries.
    if (list) list.Clear();
    if (!Device::IsMobile() || !s_sdkResult) co_return;

    // The address holds the token, so it is not logged.
    const auto request = HttpRequest::Get(
        Format("{0}/qls_survey_user/list?access_token={1}&{2}&device_id={3}&app_id={4}", Settings::ActivityService(),
               Url::Escape(s_sdkResult->sdkToken), RoleQuery(), Url::Escape(Sdk()->SdkGetDeviceId()), AppId));
    co_await request;
    if (!request->GetError().IsEmpty()) co_return LogManager::Log("GetWenJuan web error: " + request->GetError());
    LogManager::Log("GetWenJuan get ok: " + request->GetText());

    const auto answer = GameNimblaSurveyInfoWrap::FromJson(request->GetText());
    if (answer && list) list.Add(answer);
    // The condition of the choice is `answer && autoOpen` as a whole: without an answer, or
    // without `autoOpen`, no unfinished survey is looked for and nothing opens.
    if (const auto survey = answer && autoOpen ? answer->FindLastUnfinished() : nullptr) ShowWenJuan(survey->page_url);
}

void GameNimblaMgr::ShowWenJuan(const String& wjUrl) {
    // Counted before the page is opened, so the number tells how often opening was asked for, also
    // where `OpenNimblaBrowser` returns early.
    SaveManager::SetInt(SaveManager::Key::WenJuanOpenCount,
                        SaveManager::GetInt(SaveManager::Key::WenJuanOpenCount) + 1);
    // The query is joined on with a "?", so `wjUrl` has to come without a query of its own.
    OpenNimblaBrowser(TextManager::GetText("nimbla_wenjuan_title"), wjUrl + "?" + RoleQuery(), "wenjuan",
                      {nullptr, OnWenJuanCloseCB});
}

void GameNimblaMgr::OnWenJuanCloseCB(const Ref<Quillon::CallbackResult>& ret) {
    LogManager::Log(Format("OnWenJuanCloseCB: {0}", ret));
    // Sent whatever `ret` says, so the lobby is told after each closing and not just after a
    // completed survey.
    MessageManager::SendMessage(MessageID::Call_Lobby_ShowUIAndRefreshWenJuan);
}

void GameNimblaMgr::Tips(const String& tip) {
    MessageManager::SendMessageImmediate(MessageID::Call_Popup_ShowToast, tip);
}

void GameNimblaMgr::TestCrash() {
    LogManager::Log("TestCrash before");
    goNull->SetActive(true);
    LogManager::Log("TestCrash after, this line will not seen!");
}
