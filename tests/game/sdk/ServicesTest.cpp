#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/object/Enum.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/types/Types.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/managers/ReportManagers.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/sdk/managers/SDKManager.h"
#include "game/sdk/managers/StoreManagers.h"
#include "game/sdk/nimbla/DeviceServices.h"
#include "game/sdk/nimbla/PushService.h"
#include "game/sdk/nimbla/RoleServices.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Phone.h"

using namespace Nimbla;
using namespace Quillon::SDKManagement;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr auto Ann = R"({"code": 0, "token": "secret", "sdkOpenId": "open",
    "userInfo": {"userId": "ann", "userType": 5, "connectInfos": [{"puid": 8, "user_type": 6, "avatar_url": "a"}]}})";

List<String> vexaCalls = nullptr;

void NoteVexa(const String& call) {
    if (vexaCalls) vexaCalls.Add(call);
}

class Services : public testing::Test, protected Phone {
protected:
    /// A callback of any kind. It notes the error and the other values as JSON, without quotes.
    struct AnyCallback {
        template <class... Values>
        operator Callback<void(Values...)>() const {
            return {nullptr,
                    [&heard = heard](Values... values) { heard.push_back(Strings::Join({Describe(values)...}, " ")); }};
        }
        std::vector<std::string>& heard;
    };

    static String Describe(const Any& value) {
        const auto result = value.As<Result>();
        return result ? Format("{0}/{1}", result->Error, result->ExtraCode1)
                      : Strings::Replace(Json::Write(value, {.omitNone = true}), "\"", "");
    }

    /// What the callbacks have got by the next frame.
    std::string Heard() {
        StepFrames();
        const List<String> lines(heard.begin(), heard.end());
        heard.clear();
        return Strings::Join(lines, "; ");
    }

    void LogIn() { native->SetAnswer("getLoginResultSync", Ann); }

    /// An operation, the call that it must make, and how the answer to that must reach its callback.
    struct Exchange {
        std::function<void()> operation;
        std::string call; // the method, and perhaps the beginning of its parameters
        const char* answer = nullptr;
        const char* outcome = "";
    };

    void Expect(std::initializer_list<Exchange> exchanges) {
        for (const auto& [operation, call, answer, outcome] : exchanges) {
            SCOPED_TRACE(call);
            if (answer) native->SetAnswer(call.substr(0, call.find(' ')), answer);
            Take();
            operation();
            EXPECT_THAT(Take(), HasSubstr(call));
            EXPECT_EQ(Heard(), outcome);
        }
    }

    std::vector<std::string> heard;
    const AnyCallback note{heard};
};

} // namespace

// The performance library.
extern "C" {
void Vexa_CXX_LogSceneStart(const char* name) {
    NoteVexa(name);
}

void Vexa_CXX_LogSceneLoaded() {
    NoteVexa("loaded");
}

void Vexa_CXX_LogSceneEnd() {
    NoteVexa("end");
}

void Vexa_CXX_LogCPUUsage() {
    NoteVexa("cpu");
}

void Vexa_CXX_LogMemoryUsage() {
    NoteVexa("memory");
}

void Vexa_CXX_LogSceneInfoInt(const char* key, int32_t value, int32_t global) {
    NoteVexa(global ? "global" : "info");
}
}

TEST_F(Services, EachOfSixteenIsMadeOnce) {
    int count = 0;
    for (const ServiceType type : EnumValues<ServiceType>()) {
        const Ref<IService> service = ServiceProvider::Instance()->GetService(type);
        EXPECT_TRUE(service == ServiceProvider::Instance()->GetService(type));
        count += bool(service);
    }
    EXPECT_EQ(count, 16);
    EXPECT_FALSE(ServiceProvider::Instance()->GetService(ServiceType(22)));
    EXPECT_EQ(InnerTools::ConvertErrorCode(-1001), "PayInvalidArguments");
    EXPECT_TRUE(InnerTools::ConvertErrorCode(12345).IsNone());
}

TEST_F(Services, OnlyALoginWithAUserReachesTheGameAndOnlyOnce) {
    const auto logins = SDKLoginManager::instance();
    native->SetAnswer("requestSdkOpenId", R"("open")");
    native->SetAnswer("requestLoginState", "true");
    for (const char* answer : {R"({"code": -1011})", R"({"code": 0, "token": "t"})", R"({"userInfo": 3})"}) {
        ExpectError("Login");
        native->SetAnswer("requestLogin", answer);
        logins->SDKLoginWithUI(note);
        EXPECT_EQ(Heard(), "") << answer;
        EXPECT_FALSE(Account::Service()->HasLogined());
    }
    native->SetAnswer("requestLogin", Ann);
    logins->SDKLoginWithUI(note);
    native->Emit("requestLoginResult", Ann);
    EXPECT_EQ(Heard(),
              "{isSuccess:true,sdkToken:secret,userType:6,isGuest:false,isVerified:false,userId:ann,channel:stand-in,"
              "channelId:stand-in,openId:open,detailInfos:[{PassportUserID:8,AccountType:7,AvatarUrl:a}]}");
    EXPECT_TRUE(Account::Service()->HasLogined());

    ExpectError("接口访问失败");
    ExpectError("Logout Failed.");
    native->Spoil("requestLogout", StandInSdk::Fault::Failure);
    logins->SDKLogout(note);
    EXPECT_EQ(Heard(), "false");
    EXPECT_FALSE(Account::Service()->HasLogined());
}

TEST_F(Services, AccountKindsAreCountedOneLowerOnTheWire) {
    SDKLoginManager::instance()->SDKLoginWithoutUI("LINE");
    EXPECT_THAT(Take(), HasSubstr("authLoginInterface {type:8}"));
    SDKLoginManager::instance()->SDKLoginWithoutUI("Line");
    EXPECT_THAT(Take(), HasSubstr("authLoginInterface {type:0}"));
    Account::Service()->BindThirdPartyWithoutUI(AccountType::Facebook);
    Account::Service()->ForceMultipleBind(true);
    EXPECT_THAT(Take(), HasSubstr("handleBindErrorInterface {type:6,force:true}"));
}

TEST_F(Services, AccountsAreSwitchedListedAndTakenAlong) {
    const auto logins = SDKLoginManager::instance();
    const auto noteUser = [&](const auto& result) { heard.push_back(result->userId); };
    const auto codes = R"({"successionId": "id", "successionCode": "code"})";
    // clang-format off
    Expect({
        {[&] { logins->SDKGuestLogin(); }, "guestLoginInterface", Ann, ""}, // nobody has asked to hear of logins yet
        {[&] { logins->SDKLoginWithUI({nullptr, noteUser}); }, "requestLogin", Ann, "ann"},
        {[&] { logins->SDKAutoLoginWithoutUI(); }, "autoLoginInterface", Ann, "ann"},
        {[&] { logins->SDKSwitchLogin("bob"); }, "switchLoginInterface {userId:bob}", R"({"token": "t", "userInfo": {"userId": "bob"}})", "bob"},
        {[&] { logins->SDKSuccessionCodeLogin("id", "code"); native->Emit("successionLoginInterfaceResult", Ann); },
         "successionLoginInterface {successionId:id,successionCode:code}", nullptr, "ann"},
        {[&] { Account::Service()->GuestLogin(true); }, "multiGuestLoginInterface", Ann, ""},
        {[&] { Account::Service()->Unbind(AccountType::Apple); }, "unBindInterface {type:11}", Ann, ""},
        {[&] { logins->SDKGetHistoryUser(note); }, "historyUsersInterface", R"({"userInfos": [{"userId": "bob", "userType": 1}]})",
         "[{AccountType:2,UserID:bob,IsVerified:false,IsGuest:false,BindedUserInfoCollection:[]}]"},
        {[&] { logins->SDKGetHistoryUser(note); }, "historyUsersInterface", R"({"code": 1})", ""},
        {[&] { logins->DeleteHistoryUser("bob"); }, "deleteUserInterface {userId:bob}"},
        {[&] { logins->SDKGenerateSuccessionCode("new", note, note); }, "createSuccessionCodeInterface {successionCode:new}", codes, "id code"},
        {[&] { logins->SDKGenerateSuccessionCode("new", note, note); }, "createSuccessionCodeInterface", R"({"code": 4, "message": "no"})", "4 no"},
        {[&] { logins->SDKQuerySuccessionCode(note); }, "querySuccessionCodeInterface", codes, "true id code 0 null"},
        {[&] { Account::Service()->BindThirdPartyWithUI(note); native->Emit("requestBindResult", R"({"bindType": 5, "bindStatus": 1})"); },
         "requestBind", nullptr, "0/0 {AccountType:0,OpenID:,UserID:,IsVerified:false,IsGuest:false,BindedUserInfoCollection:[]} 6 1"},
    });
    // clang-format on
}

TEST_F(Services, TheStoreAndThePublishersListsAreHandedOn) {
    LogIn();
    const auto store = SDKPayManager::instance();
    const auto notePlace = [&](const auto&, const auto& place) {
        heard.push_back(Strings::Left(place->ToString(), 60));
    };
    const auto extra = New<PayExtraInfo>();
    extra->RoleLevel = "30";
    // clang-format off
    Expect({
        {[&] { store->SDKSetPayLimit(3, "1", note); }, "requestSetPayLimit {country:JP,serverId:1,content:{age_enum:3}}", R"({"code": 2, "message": "no"})", "false 2 no"},
        {[&] { store->SDKFetchPayLimit("1", note); }, "requestFetchPayLimit {country:JP,serverId:1}", R"({"result": "5000"})", "5000"},
        {[&] { store->SDKFetchPayLimit("1", note); }, "requestFetchPayLimit", R"({"code": 2})", ""},
        {[&] { store->SDKRuquestProduct("1", "ann", note); }, "requestProduct {data:{sdkOpenId:open,gameServerId:1,roleId:ann}}", R"({"product": {"products": []}})", "[] null"},
        {[&] { Pay::Service()->RequestProductWithoutLocalization("1", "ann", note); }, "requestProduct {data:{sdkOpenId:open,gameServerId:1,roleId:ann,doCurrencyAdapt:false}}",
         R"({"code": -321})", "-321/0 null null"},
        {[&] { Pay::Service()->ReceivePreregisterAwards("1", "ann", extra, note); native->Emit("requestPreregisterAwardResult", R"({"code": 0, "orderId": "7"})"); },
         "currency:null,roleId:ann,roleName:null,roleLevel:30,roleVipLevel:0,extraInfo:null,activity:null,goodsType:4", nullptr, "0/0 7 null"},
        {[&] { store->SDKRedeemPrevOrders(note); native->Emit("requestExtraBuyProductResult", R"({"code": 0, "productId": "gem"})"); },
         "listen requestExtraBuyProductResult; send requestCheckLeftOrder", nullptr, "true 0 null null gem"},
        {[&] { Role::Service()->FetchRolesList(note); }, "requestRoleList {accessToken:secret}", R"({"roleList": [{"roleId": "r"}]})", "0/0 [{RoleId:r,RealServerId:0,LoginTime:0}]"},
        {[&] { Bulletin::Service()->FetchBulletins(New<BulletinConfig>("en", "CN", 6), note); }, "requestBulletins {data:{openId:null,language:en,scene:6,region:CN}}",
         R"({"bulletin": {"bulletinItems": [null, {"bID": "b"}], "totalPage": 2, "filters": [1]}})",
         "0/0 {BulletinItems:[{BID:b,Scene:0,Priority:0,StartTime:0,ExpireTime:0,Times:0}],TotalPage:2,CurrentPage:0,PageSize:0,Filters:[1]}"},
        {[&] { Location::Service()->FetchLocationInfoByIp({nullptr, notePlace}); }, "requestGetLocationByIp {}", R"({"city": "Mirel"})",
         "{country= , countryCode= , administrativeArea= , city= Mirel"},
        {[&] { App::Service()->RequestPermission({"camera", "files"}, note, "[1]"); native->Emit("requestPermissionsResult", R"({"permissions": ["camera", "files"], "grantResults": [0]})"); },
         "setGameInfo {gameInfo:[1]}", nullptr, "0/0 {IsAllGranted:false,GrantResults:{camera:0,files:-1}}"},
        {[&] { Upgrade::Service()->StartCustomUpgrade(note); native->Emit("upgradeDownloadResult", R"({"downloadStatus": 2, "curBytes": 1, "totalBytes": 4})"); },
         "startCustomUpgrade", nullptr, "0/0 {Status:2,CurBytes:1,TotalBytes:4}"},
        {[&] { SDKShareManager::instance()->SDKShareLink("t", "d", "w", "i", note); }, "requestShareContent {data:{title:t,desc:d,imagePath:,thumbImagePath:i,imageUrl:i,webPageUrl:w,",
         R"({"channel": "LINE"})", "true 12 0 null"},
    });
    // clang-format on
}

TEST_F(Services, ReportsGoOutAsTextOrAsJson) {
    const auto manager = SDKReportManager::instance();
    const auto reports = Report::Service();
    const auto download = New<UpdateSuccessCdnResource>();
    download->FileCount = 12;
    download->SuccessRate = 0.5;
    manager->Init();
    // clang-format off
    Expect({
        {[&] { manager->SDKTrackEvent("e", R"({"k":1})"); }, R"(requestTrackEvent {eventName:e,eventParams:{\k\:1}})"},
        {[&] { manager->SDKTrackEvent("e", ""); }, "requestTrackEvent {eventName:e}"},
        {[&] { reports->ET()->ReportTrackEvent("e", R"({"k":1})"); }, "requestTrackEvent {eventName:e,eventParams:{k:1}}"},
        {[&] { reports->Adjust()->SendAnalyticsEvent("e", R"({"k":1})"); }, "sendAnalyticsEvent {event:e,params:{k:1}}"},
        {[&] { reports->Adjust()->SendPayAnalyticsEvent("e", 1.5f, "USD"); }, "sendPayAnalyticsEvent {event:e,value:1.5,currency:USD}"},
        {[&] { reports->Monitor()->ReportException(New<ExceptionInfo>("n", "r", "s", "", "[1]")); }, "requestQLLogException {name:n,reason:r,stack:s,params:[1]}"},
        {[&] { reports->Monitor()->UploadFile(New<UploadFileInfo>("p", "t", nullptr), nullptr, note); }, "requestQLUploadFile {data:{path:p,type:t,scene:,params:{}}}", R"({"code": 1})", "1/0"},
        {[&] { manager->SDKUploadFile("p", "t", "s", "x", Quillon::Reply<Model::SDKCallbackResult>(note)); }, "requestQLUploadFile {data:{path:p,type:t,scene:s,params:x}}", "{}", "{code:0}"},
        {[&] { Diagnosis::Service()->ReportCdnResourceUpdateSuccess(download, "x"); }, "requestQLLogEvent {data:{event:cdn_res_update_finish,metric:{success_rate:0.5,"},
    });
    // clang-format on
}

TEST_F(Services, EachModuleIsAnnouncedOnceAndTheMonitorCanBeSwitchedOff) {
    native->SetAnswer("requestGetExperiment", R"("[\"VexaMonitor\"]")");
    vexaCalls = {};
    for (int use = 0; use < 2; ++use) {
        Quillon::QLAdjustMgr::instance()->Init();
        Quillon::QLPushMgr::instance();
        Quillon::QLShareMgr::instance()->Init();
        Quillon::QLUpgradeMgr::instance()->Init();
        SDKVexaManager::instance()->AddGlobalInfo("unheard", 1);
        SDKVexaManager::instance()->OnSceneStart("Logo");
    }
    EXPECT_EQ(Take(), "send registerAdjust; send registerPush; send registerShare; send registerUpgrade");
    EXPECT_TRUE(std::exchange(vexaCalls, nullptr).IsEmpty());
}

TEST_F(Services, TheAgeGateAndAChangedCodeCallBackOnlyWhenPassed) {
    const std::tuple<const char*, const char*, bool> cases[] = {
        {R"({"windowType": 2})", R"({"result": true})", true},
        {R"({"windowType": 2})", R"({"result": false})", false},
        {R"({"windowType": 2})", R"({"code": 1, "result": true})", false},
        {R"({"windowType": 9})", R"({"result": true})", false},
        {R"({"windowType": 2, "isInCoolingPeriod": true})", R"({"result": true})", false},
    };
    for (const auto& [verdict, panel, passes] : cases) {
        native->SetAnswer("judgeAgeGateInterface", verdict);
        bool passed = false;
        SDKLoginManager::instance()->CheckHasPassedAgeGate({nullptr, [&] { passed = true; }});
        StepFrames();
        if (Strings::Contains(Take(), "send ageGateInterface")) native->Emit("ageGateResult", panel);
        StepFrames();
        EXPECT_EQ(passed, passes) << verdict << panel;
    }

    SDKLoginManager::instance()->SDKChangeSuccessionCode("new", note);
    native->Emit("changeSuccessionCodeInterfaceResult", R"({"code": 3, "successionId": "refused"})");
    native->Emit("changeSuccessionCodeInterfaceResult", R"({"successionId": "id", "successionCode": "new"})");
    EXPECT_EQ(Heard(), "id new");
}

TEST_F(Services, ACallbackThatThrowsOrIsMissingBreaksNothing) {
    native->SetAnswer("querySdkOpenId", R"({"sdkOpenId": "open"})");
    ExpectError("oops");
    Account::Service()->QueryOpenIDByUserID("ann", {nullptr, [](auto&...) { throw Error("oops"); }});
    ExpectError("no callback");
    ExpectError("A null delegate exists in this callback.");
    Account::Service()->QueryOpenIDByUserID("ann", nullptr);
    Account::Service()->QueryOpenIDByUserID("ann", note);
    EXPECT_EQ(Heard(), "0/0 open");
}

TEST_F(Services, APurchaseNeedsALoginAndAReadableAnswer) {
    const auto buy = [&] { SDKPayManager::instance()->SDKPurchaseProduct("gem", "1", "ann", 1, note); };
    buy();
    EXPECT_EQ(Heard(), "false -2016 open id is null or empty! null null");
    EXPECT_THAT(CallsOf("requestPay"), IsEmpty());

    LogIn();
    native->Spoil("requestPay", StandInSdk::Fault::Nonsense);
    buy();
    EXPECT_THAT(Take(), HasSubstr("{sdkOpenId:open,productId:gem,serverId:1,currency:,roleId:ann,roleName:null,"));
    EXPECT_EQ(Heard(), "false -322 unreadable answer null null");
    native->SetAnswer("requestPay", R"({"code": 0, "orderId": "7", "productId": "gem"})");
    buy();
    EXPECT_EQ(Heard(), "true 0 null 7 gem");
}

TEST_F(Services, RecordsAreCopiedAllTheWayDown) {
    LogIn();
    native->SetAnswer(
        "requestProduct",
        R"({"product": {"products": [{"appid": "a", "activities": [{"activityId": 3, "giftType": "coin"}]}]}})");
    Products products;
    Pay::Service()->RequestProduct(
        "1", "ann", {nullptr, [&](auto&, auto& found, auto& gifts) { products = gifts ? nullptr : found; }});
    StepFrames();
    EXPECT_EQ(products[0]->AppID, "a");
    EXPECT_EQ(products[0]->Activities[0]->ActivityID, 3);
    EXPECT_EQ(products[0]->Activities[0]->GiftType->GetValue(), GiftType::Coin->GetValue());
    EXPECT_EQ(products[0]->Activities[0]->ActivityType->GetValue(), nullptr);

    native->SetAnswer(
        "requestQueryProducts",
        R"({"productInfos": [{"productId": "p", "price": "$1", "currency": "USD", "priceAmount": 5000000000}]})");
    Pay::Service()->QueryProductsPrice({"p"}, note);
    EXPECT_EQ(Heard(), "0/0 [{ProductID:p,PriceDesc:$1,CurrencyType:USD,Price:5000000000}]");

    native->SetAnswer("checkUpgrade", R"({"needUpgrade": true, "backUrl": "b", "urlType": 7, "forceUpdateType": 1})");
    Upgrade::Service()->CheckForceUpgrade(note, false);
    EXPECT_EQ(Heard(), "0/0 {NeedUpgrade:true,BackupUrl:b,UrlType:7,IsForceUpgrade:false,UpgradeType:1}");

    native->SetAnswer(
        "requestZoneList",
        R"({"zoneList": [null, {"servers": [{"serverType": 7, "opStatus": 2, "onlineLoad": 5, "tags": [{"tagName": "new"}], "extraKV": {"k": "v"}}]}]})");
    List<Ref<ServerInfo>> servers;
    Role::Service()->FetchZonesList("1", {nullptr, [&](auto&, auto& zones) { servers = zones[1]->Servers; }});
    StepFrames();
    Role::Service()->PingServerList(servers, note);
    EXPECT_EQ(Strings::Replace(CallsOf("requestPing").at(0)["servers"].ToString(), "\"", ""),
              "[{serverId:0,serverName:null,serverType:0,serverEntry:null,opStatus:2,realServerId:0,isMerged:false,"
              "onlineLoad:9,extraInfo:null,tags:[{tagName:new,tagValue:0}],openTimestamp:0,extraKV:{k:v},pingAddr:null,"
              "time:0}]");
}

TEST_F(Services, EachAreaHasItsOwnCodesAndKeepsTheNativeOne) {
    LogIn();
    const auto fail = [&](const char* method, int code) {
        native->SetAnswer(method, Format(R"({{"code": {0}}})", code));
    };
    for (const int code : {-5000, -1002}) {
        fail("requestBulletins", code);
        Bulletin::Service()->FetchBulletins(New<BulletinConfig>("en", "CN", 6), note);
    }
    EXPECT_EQ(Heard(), "-85000/-5000 null; -1002/-1002 null");
    fail("requestServerAndRole", -1601);
    Role::Service()->FetchZonesAndRolesList("1", note);
    EXPECT_EQ(Heard(), "-131601/-1601 null null");
    for (const int code : {0, 100, 6}) {
        fail("requestCDKey", code);
        CdKey::Service()->ExchangeGift("ann", 1001, "GIFT", note);
    }
    EXPECT_EQ(Heard(), "0/0; -20002/100; -29999/6");
    fail("hasOpenFriendChainPermission", -1204);
    FriendChain::Service()->QueryFriendChainPermission(AuthType::Facebook, note);
    fail("requestShowWebViewWithCallbackController", -8888);
    Webview::Service()->OpenWebviewWithUrl(New<WebviewParameter>("Help", "http://host/"), note);
    EXPECT_EQ(Heard(), "-290004/-1204 false; -148888/-8888 true");
}

TEST_F(Services, AShareNamesItsAppBothWays) {
    native->SetAnswer("requestShareContent", R"({"code": 1009, "channel": "WHATSAPP"})");
    Share::Service()->Share(New<KavrinShare::Video>(false, "v", "tag", "x"), note);
    EXPECT_THAT(
        Take(),
        testing::AllOf(HasSubstr("{need:false,panelId:}"),
                       HasSubstr("videoUrl:v,videoPath:,contentType:4,shareSource:13,zibUniqueId:,zibHashtag:tag")));
    EXPECT_EQ(Heard(), "-50001/1009 11");

    native->SetAnswer("requestShareContent", R"({"code": 1016})");
    SDKShareManager::instance()->SDKShareImage("t", true, "p", note);
    EXPECT_THAT(Take(), testing::AllOf(HasSubstr("{need:true,"), HasSubstr("imagePath:p,thumbImagePath:p,imageUrl:,")));
    EXPECT_EQ(Heard(), "false 0 -59999 null");
}

TEST_F(Services, ANotificationIsScheduledByItsClock) {
    const auto content = New<PushContent>("t", "b");
    const auto noon = New<PushTime>(12, 1, 2);
    const std::pair<Ref<Notification>, const char*> cases[] = {
        {OneTimeNotification::CreateOncePush(content, New<PushDate>(2030, 5, 6), noon),
         "TimingOnce {title:t,subTitle:null,body:b,year:2030,month:5,day:6,hour:12,minute:1,second:2,"},
        {RepeatNotification::CreateIntervalRepeat(content, 60, false),
         "CountdownRepeat {title:t,subTitle:null,body:b,timeInterval:60,"},
        {RepeatNotification::CreateWeeklyRepeat(content, 3, noon),
         "RepeatWeek {title:t,subTitle:null,body:b,weekday:3,"},
        {RepeatNotification::CreateMonthlyRepeat(content, 2, 3, noon), "day:0,week:2,weekday:3,"},
        {RepeatNotification::CreateMonthlyRepeat(content, 9, noon), "day:9,week:0,weekday:0,"},
    };
    native->SetAnswer("localPushTimingOnce", R"({"code": -1004, "identifier": "i"})");
    for (const auto& [notification, call] : cases) {
        Push::Service()->SendNotification(notification, note);
        EXPECT_THAT(Take(), HasSubstr(call));
    }
    EXPECT_EQ(Heard(), "-151004/-1004 i");

    content->UserInfo = "{";
    ExpectError("Convert to JsonData Error");
    Push::Service()->SendNotification(cases[0].first, note);
    EXPECT_EQ(Heard(), "151005/0 ");
    EXPECT_EQ(Take(), "");
}

TEST_F(Services, TheBatteryIsWatchedWhileSomebodyListens) {
    const Callback<void(bool)> first = note;
    const Callback<void(bool)> second = note;
    System::Service()->AddChargingEvent(first);
    System::Service()->AddChargingEvent(second);
    native->Emit("batteryRegisterResult", R"({"status": true})");
    EXPECT_EQ(Heard(), "true; true");
    System::Service()->RemoveChargingEvent(first);
    EXPECT_EQ(Take(), "listen batteryRegisterResult; send batteryRegisterReceiver");
    System::Service()->RemoveChargingEvent(second);
    EXPECT_EQ(Take(), "send batteryUnregisterReciver; unlisten batteryRegisterResult");
}

TEST_F(Services, WhatCannotBeRightIsNotSent) {
    for (const char* complaint : {"language:EN", "Brightness", "ReportTrackEvent", "SetPatchVersion"})
        ExpectError(complaint);
    const auto reports = Report::Service();
    Take();
    App::Service()->SetLanguage("EN");
    EXPECT_FALSE(System::Service()->SetScreenBrightness(1.01f));
    reports->ET()->ReportTrackEvent("", "{}");
    reports->Monitor()->ReportPatchVersion("");
    for (const char* metric : {"{", ""})
        EXPECT_THROW(reports->Monitor()->LogEvent("e", metric, nullptr, nullptr), FormatError);
    EXPECT_EQ(Take(), "");

    reports->Monitor()->StopTrace("T", 5000, "A");
    Diagnosis::Service()->ReportCdnResourceUpdateFail(New<UpdateCdnResourceFail>(), "x");
    EXPECT_EQ(Take(), "send endTrace {launchTag:T,endActivityName:A,maxTimeMs:5000}; send requestQLLogEvent "
                      "{data:{event:cdn_res_update_fail,metric:null,category:{res_version:null,error_code:0,error_msg:"
                      "null},extraValue:x}}");
}

TEST_F(Services, TheManagerWorksAfterItsFirstStartAndReportsWhatACallbackThrows) {
    const auto manager = SDKManager::instance();
    manager->SDKInit(note);
    EXPECT_EQ(Heard(), "true");
    native->SetAnswer("getScreenBrightness", "0.5");
    EXPECT_EQ(manager->GetScreenBrightness(), 0.5);

    native->SetAnswer("requestIsVerifyV2", R"({"isVerified": true, "realName": "Ann Other"})");
    manager->SdkDeviceIsVerifed({nullptr, [](bool) { throw Error("oops"); }});
    StepFrames();
    EXPECT_THAT(Take(), testing::AllOf(HasSubstr("{name:SDK,reason:SDKException,stack:Error: oops"),
                                       testing::Not(HasSubstr("Ann Other"))));
}

TEST_F(Services, TheManagersLoginIsHeldBackOnlyByADueUpdate) {
    native->SetAnswer("requestLogin", Ann);
    for (const auto& [verdict, logsIn] : {std::pair{R"({"needUpgrade": true})", false}, {R"({"code": -321})", true}}) {
        native->SetAnswer("checkUpgrade", verdict);
        SDKManager::instance()->CallSDKLoginWithUI();
        StepFrames(3);
        EXPECT_EQ(bool(GameNimblaMgr::s_sdkResult), logsIn) << verdict;
    }
}

TEST_F(Services, CancellingTheFirstForcedUpdateEndsTheGame) {
    native->SetAnswer("checkUpgrade", R"({"needUpgrade": true, "isForceUpgrade": true})");
    const auto upgrades = SDKUpgradeManager::instance();
    upgrades->CancelCustomUpgrade();
    EXPECT_FALSE(Application::IsQuitting());
    upgrades->CheckForceUpgradeWithUI({nullptr, [&](const String& text) { upgrades->CancelCustomUpgrade(); }});
    StepFrames();
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(Services, PerformanceIsSampledOnlyWithinAScene) {
    WallClock::Set(DateTime::UtcNow());
    const auto wait = [](int milliseconds) {
        WallClock::Advance(TimeSpan::FromMilliseconds(milliseconds));
        StepFrames();
    };
    const auto monitor = SDKVexaManager::instance();
    vexaCalls = {};
    monitor->LogSceneInfo("early", 1);
    monitor->AddGlobalInfo("always", 1);
    monitor->OnSceneStart("Logo");
    monitor->OnSceneStart("Lobby");
    monitor->OnSceneLoadFinish();
    for (const int milliseconds : {1000, 1, 1001}) wait(milliseconds);
    monitor->OnSceneEnd();
    monitor->OnSceneLoadFinish();
    wait(9000);
    EXPECT_THAT(std::exchange(vexaCalls, nullptr),
                ElementsAre("global", "Logo", "end", "Lobby", "loaded", "cpu", "memory", "cpu", "end"));
    EXPECT_EQ(monitor->GetGraphicLevel(), GraphicLevel::NotMatch);
}
