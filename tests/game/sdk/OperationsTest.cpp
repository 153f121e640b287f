// What reaches the native side is a contract with the publisher, down to each key and its place.

#include "engine/types/Types.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleFacades.h"
#include "game/sdk/quillon/ModuleManagers.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Phone.h"

using namespace Quillon;

namespace {

// One row of the contract: a facade method, what it must send when called with the arguments from
// SampleFor, and the record its callback must get. Steps in `sends` are parted by "; " and begin
// with a verb: "call" is answered through a callback, "listen" waits for a named event, "sync"
// returns a value at once and "send" expects nothing. A key without a value holds its own name as
// text, so {userId} means userId:userId, while gameServerId:serverId shows a parameter sent under
// another key.
struct NativeOperation {
    // Need not be unique: SdkRequestProduct stands twice, once for each overload, and the two are
    // told apart by their position.
    const char* name;
    // Must contain no spaces inside the braces, because Expect splits it at spaces to find the
    // method names.
    const char* sends;       // as `Phone::Take` writes it
    // Stays empty where no callback is expected to fire.
    const char* record = ""; // what the callback gets
};

// clang-format off
constexpr NativeOperation MainOperations[] = {
    {"SdkInit", "call requestSDKInit", "CallbackResult"},
    {"SdkLogin", "listen requestLoginResult; send requestLogin", "LoginResultRet"},
    {"SdkAutoLoginInterface", "call autoLoginInterface", "LoginResultRet"},
    {"SdkLastLoginInterface", "call lastLoginInterface", "LoginResultRet"},
    {"SdkGuestLoginInterface", "call guestLoginInterface", "LoginResultRet"},
    {"SdkMultiGuestLoginInterface", "call multiGuestLoginInterface", "LoginResultRet"},
    {"SdkSwitchLoginInterface", "call switchLoginInterface {userId}", "LoginResultRet"},
    {"SDKAutoLoginPoorNetworkInterface", "call autoLoginWithPoorNetworkInterface", "LoginWithPoorNetworkResultRet"},
    {"SdkAuthLoginInterface", "listen authLoginInterfaceResult; send authLoginInterface {type:0}", "LoginResultRet"},
    {"SdkSuccessionCodeLoginInterface", "listen successionLoginInterfaceResult; send successionLoginInterface {successionId,successionCode}", "LoginResultRet"},
    {"SdkLogoutAccount", "call requestLogout", "CallbackResult"},
    {"SdkGetLoginState", "sync requestLoginState"},
    {"SdkGetLoginResult", "sync getLoginResultSync {}"},
    {"SdkIsFirstLogin", "sync isFirstLogin"},
    {"SdkCanAutoLogin", "sync canAutoLoginInterface"},
    {"SdkGetSdkOpenId", "sync requestSdkOpenId"},
    {"SdkBind", "listen requestBindResult; sync requestBind", "BindLoginResultRet"},
    {"SdkAuthBindInterface", "listen authBindInterfaceResult; send authBindInterface {type:0}", "LoginResultRet"},
    {"SdkHandleMultipleBindError", "call handleBindErrorInterface {type:0,force:true}", "LoginResultRet"},
    {"SdkUnbindInterface", "call unBindInterface {type:0}", "LoginResultRet"},
    {"SdkAuthConnectInterface", "listen authConnectInterfaceResult; send authConnectInterface {type:0}", "LoginResultRet"},
    {"SdkCreateSuccessionCodeInterface", "call createSuccessionCodeInterface {successionCode}", "CreateSuccessionResult"},
    {"SdkChangeSuccessionCodeInterface", "listen changeSuccessionCodeInterfaceResult; send changeSuccessionCodeInterface {successionCode}", "ChangeSuccessionResult"},
    {"SdkQuerySuccessionCodeInterface", "call querySuccessionCodeInterface", "QuerySuccessionResult"},
    {"SdkHistoryUsers", "call historyUsersInterface", "HistoryUserResult"},
    {"SdkDeleteUser", "sync deleteUserInterface {userId}"},
    {"SdkQuerySdkOpenId", "call querySdkOpenId {userId}", "QuerySdkOpenIdResult"},
    {"SdkQueryAgeGateStatus", "sync queryAgeGateStatusInterface"},
    {"SdkModifyAgeGateStatus", "send modifyAgeGateStatusInterface {status:true}"},
    {"SdkJudgeAgeGate", "call judgeAgeGateInterface", "JudgeAgeGateResult"},
    {"SdkAgeGateInterface", "listen ageGateResult; send ageGateInterface", "AgeGateResult"},
    {"SdkDeviceIsVerifedV2", "call requestIsVerifyV2", "VerifiedResult"},
    {"SdkHasOpenFriendChainPermission", "call hasOpenFriendChainPermission {type:0}", "HasOpenFriendChainPermissionResultRet"},
    {"SdkSetupFacebookAutoEnabled", "send setupFacebookAutoEnabled {autoEnabled:true}"},
    {"SdkRequestProduct", "call requestProduct {data:{sdkOpenId,gameServerId:serverId,roleId}}", "PayRequestProductResult"},
    {"SdkRequestProduct", "call requestProduct {data:{sdkOpenId,gameServerId:serverId,roleId,doCurrencyAdapt:true}}", "PayRequestProductResult"},
    {"SdkPay", "listen requestBuyProductResult; send requestPay {data:{sdkOpenId,productId,serverId,currency,roleId,roleName,roleLevel,roleVipLevel:7,extraInfo,activity,goodsType:10}}", "PayBuyProductResult"},
    {"SdkCheckLeftOrder", "send requestCheckLeftOrder"},
    {"SdkQueryProducts", "call requestQueryProducts {productIds:[productIds]}", "QueryProductResult"},
    {"SdkRegisterExtraPayCallback", "listen requestExtraBuyProductResult", "PayBuyProductResult"},
    {"SdkSetPayLimit", "call requestSetPayLimit {country,serverId,content:[content]}", "PayLimitResult"},
    {"SdkFetchPayLimit", "call requestFetchPayLimit {country,serverId}", "PayLimitResult"},
    {"SdkPreregisterAwards", "listen requestPreregisterAwardResult; send requestPreregisterAwards {data:{sdkOpenId,serverId,currency,roleId,roleName,roleLevel,roleVipLevel:6,extraInfo,activity,goodsType:9}}", "PayBuyProductResult"},
    {"SdkGetZonesList", "call requestZoneList {accessToken,gameVersion}", "ZonesListResult"},
    {"SdkGetRolesList", "call requestRoleList {accessToken}", "RolesListResult"},
    {"SdkGetServersAndRolesList", "call requestServerAndRole {accessToken,gameVersion}", "ServersAndRolesResult"},
    {"SdkPingServerList", "listen requestPingResult; send requestPing {servers:[]}", "PingServersResult"},
    {"StartRecyclePing", "send requestRecyclePing {host,serverType}"},
    {"SdkGetCDKeyInfo", "call requestCDKey {data:{role_id:roleId,server_id:serverId,cdKey,access_token:accessToken}}", "CallbackResult"},
    {"SdkGetGiftInfo", "call requestGiftExchange {data:{access_token:accessToken,activity_id:activityId,process_id:processId,from_H5:true,server_id:serverId,role_id:roleId,from_source:fromSource}}", "GiftExchangeResult"},
    {"SetUserInfo", "send setUserInfo {userType:0,roleId,serverId}"},
    {"SdkTrackEvent", "send requestTrackEvent {eventName,eventParams:[eventParams]}"},
    {"SdkTrackSDKEvent", "send requestTrackSDKEvent {eventName,eventParams:[eventParams]}"},
    {"SDKLaunchEvent", "send requestLaunchEvent"},
    {"SdkLog", "send requestQLLog {level:0,content}"},
    {"SdkLogException", "send requestQLLogException {name,reason,stack,filters:[filter],params:[extraParams]}"},
    {"SdkLogExceptionSyn", "send requestQLLogExceptionSyn {name,reason,stack}"},
    {"SdkAddTags", "send requestQLAddTags {data:{key:tagInfo}}"},
    {"SdkAddCustomInfo", "send requestQLAddCustomInfo {data:{key:customInfo}}"},
    {"SdkUploadFile", "call requestQLUploadFile {data:{path,type,scene,params:[extraInfo]}}", "CallbackResult"},
    {"SdkLogEvent", "send requestQLLogEvent {data:{event:eventName,metric:[metric],category:[category],extraValue:[extraValue]}}"},
    {"SetQLPatchVersion", "send setQLPatchVersion {version}"},
    {"SDKStartTrace", "send startTrace"},
    {"SDKEndTrace", "send endTrace {launchTag,endActivityName,maxTimeMs:2}"},
    {"SDKCancelTrace", "send cancelTrace"},
    {"SDKStartSpan", "send startSpan {moduleName,taskName}"},
    {"SDKEndSpan", "send endSpan {moduleName,taskName}"},
    {"SDKReportTrace", "send reportThreadCount {scene}"},
    {"SDKStartCollectCurrent", "send startCollectCurrent {scene}"},
    {"SDKStopCollectCurrent", "send stopCollectCurrent {scene}"},
    {"SdkGetDeviceId", "sync requestDeviceId"},
    {"SdkGetInstallId", "sync requestInstallId"},
    {"SdkGetChannel", "sync getChannel"},
    {"SdkGetChannelOp", "sync getChannelOp"},
    {"SdkGetSDKVersion", "sync getNimblaVersion"},
    {"SDKRequestPermission", "listen requestPermissionsResult; listen privacyResult; send requestPermission {permissions:[permissions]}"},
    {"ListenPermissionResult", "listen requestPermissionsResult"},
    {"ListenPrivacyResult", "listen privacyResult"},
    {"SDKRequestAppTracking", "send nimblaRequestTrackingAuthorization"},
    {"SDKIsAvailable", "sync requestiIsAvailable {apiName}"},
    {"SDKSetGameInfo", "send setGameInfo {gameInfo:[gameInfo]}"},
    {"SdkChangeLanguage", "send requestSetLanguage {language}"},
    {"SdkOnExit", "call requestOnExit", "OnExitResult"},
    {"SdkSetDebugMode", "send requestSetDebugMode {debug:true}"},
    {"SdksetDebug", "send setDebug {enable:true}"},
    {"SdksetKeshEnable", "send setKeshEnable {enable:true,keshHeader}"},
    {"SdksetSandboxEnable", "send setSandboxEnable {enable:true}"},
    {"SdkIsDebugEnable", "sync SdkIsDebugEnable"},
    {"SdkIsKeshEnable", "sync SdkIsKeshEnable"},
    {"SdkIsSandboxEnable", "sync SdkIsSandboxEnable"},
    {"SdkFetchNetState", "sync requestCurrentNetState"},
    {"SdkBatteryRegisterReceiver", "listen batteryRegisterResult; send batteryRegisterReceiver", "BatteryInfoCallbackResult"},
    {"SdkBatteryUnregisterReceiver", "send batteryUnregisterReciver; unlisten batteryRegisterResult"},
    {"SdkIsCharging", "sync isCharging"},
    {"SdkBatteryLevel", "sync getBatteryLevel"},
    {"SdkHeadsetRegisterReceiver", "listen headsetRegisterResult; send headsetRegisterReceiver", "HeadsetInfoCallbackResult"},
    {"SdkHeadsetUnregisterReceiver", "send headsetUnregisterReciver; unlisten headsetRegisterResult"},
    {"SdkIsHeadsetPlugged", "sync isHeadsetPlugged"},
    {"SdkScreenBrightness", "sync getScreenBrightness"},
    {"SdkSetScreenBrightness", "send setScreenBrightness {brightness:0.5}"},
    {"SdkShowWebViewController", "listen requestExitResult; send requestShowWebViewWithCallbackController {data:{title,url,fromSource:source,orientation:3}}", "CallbackResult"},
    {"SdkGetBulletins", "call requestBulletins {data:{openId,serverId,zoneId,language,scene:3,region,extraInfo:[\\extraInfo\\],roleId}}", "BulletinRet"},
    {"SdkRegisterDeepLink", "send requestRegisterDeepLink {url}"},
    {"SdkGetLocation", "sync requestGetLocation"},
    {"SdkGetLocationByIp", "call requestGetLocationByIp {}", "LocationResult"},
    {"SdkRegisterExperiment", "sync requestRegisterExperiment {data:{key,description,owner,defaultValue}}"},
    {"SdkGetExperimentValue", "sync requestGetExperiment {key,withExposure:true}"},
    {"SdkShowFloatingView", "send requestShowFloating"},
    {"SdkHideFloatingView", "send requestHideFloating"},
};

// The numbers are places counted from 0: contentType is the ninth parameter of SdkShareContent and
// so gets 8, and shareSource after it gets 9. Were the two swapped on their way, the row would
// fail.
constexpr NativeOperation ShareOperations[] = {
    {"SdkSetNeedUsePanel", "send requestNeedUsePanel {need:true,panelId}"},
    {"SdkShareContent", "listen requestShareContentResult; send requestShareContent {data:{title,desc,imagePath,thumbImagePath,imageUrl,webPageUrl,videoUrl,videoPath,contentType:8,shareSource:9,zibUniqueId,zibHashtag,zibExtraJson}}", "QLShareResult"},
    {"SdkShareBehindEnable", "sync requestShareBehindEnable {}"},
    {"SdkShareContentBehind", "listen requestShareContentBehindResult; send requestShareContentBehind {data:{title,videoUrl,videoPath,zibHashtag,zibExtraJson,withAnchor:true}}", "QLShareResult"},
};

// The check is answered directly, whereas the download reports through an event of its own, so its
// row listens before it sends.
constexpr NativeOperation UpgradeOperations[] = {
    {"CheckForceUpgrade", "call checkUpgrade {withUI:true}", "CheckUpgradeResult"},
    {"StartCustomUpgrade", "listen upgradeDownloadResult; send startCustomUpgrade", "DownloadUpdateResult"},
    {"CancelCustomUpgrade", "send cancelCustomUpgrade"},
};

// Both return their result at once, but the walk drops return values, so these rows fix only the
// name, the keys and their order. The 0.5 is the sample for a float.
constexpr NativeOperation AdjustOperations[] = {
    {"sendAnalyticsEvent", "sync sendAnalyticsEvent {event:customEvent,params:[customParams]}"},
    {"sendPayAnalyticsEvent", "sync sendPayAnalyticsEvent {event:customEvent,value:0.5,currency}"},
};

// Except for the removal, these methods take one object, which SampleFor creates with its default
// values. The rows therefore pin down the keys, their order and the defaults: texts are sent as
// null, numbers as 0 and the identifier as an empty text. A mix-up between two fields with equal
// defaults would show only in the order of the keys.
constexpr NativeOperation PushOperations[] = {
    {"SDKAddLocalPushCountdownOnce", "call localPushCountdownOnce {title:null,subTitle:null,body:null,timeInterval:0,identifier:}", "LocalPushResult"},
    {"SDKAddLocalPushCountdownRepeat", "call localPushCountdownRepeat {title:null,subTitle:null,body:null,timeInterval:0,identifier:}", "LocalPushResult"},
    {"SDKAddLocalPushTimingOnce", "call localPushTimingOnce {title:null,subTitle:null,body:null,year:0,month:0,day:0,hour:0,minute:0,second:0,identifier:}", "LocalPushResult"},
    {"SDKAddLocalPushTimingRepeatDay", "call localPushTimingRepeatDay {title:null,subTitle:null,body:null,hour:0,minute:0,second:0,identifier:}", "LocalPushResult"},
    {"SDKAddLocalPushTimingRepeatWeek", "call localPushTimingRepeatWeek {title:null,subTitle:null,body:null,weekday:0,hour:0,minute:0,second:0,identifier:}", "LocalPushResult"},
    {"SDKAddLocalPushTimingRepeatMonth", "call localPushTimingRepeatMonth {title:null,subTitle:null,body:null,day:0,week:0,weekday:0,hour:0,minute:0,second:0,year:0,month:0,identifier:}", "LocalPushResult"},
    {"SDKRemoveLocalPush", "send localPushRemoveIdentifier {identifier}"},
};
// clang-format on

class Operations : public testing::Test, protected Phone {
protected:
    // The Phone base is complete before this body runs, so Init already finds the native side in
    // place.
    Operations() { QuillonMgr::instance()->Init(); }

    /// A text holds the parameter's name and a number its place, so that no two can be mixed up.
    Any SampleFor(const ParameterInfo& parameter, int place) {
        // The tests below run from exact types to general kinds, and the order matters at the end:
        // whatever is neither a known type, a number nor a callback must be gone before the
        // callback is made.
        const TypeInfo& type = *parameter.type;
        if (type == TypeOf<String>()) return parameter.name;
        // Two bools of one method look alike here; only their keys tell them apart.
        if (type == TypeOf<bool>()) return true;
        // One half is exact in binary, so it is written as 0.5 without rounding.
        if (type == TypeOf<float>()) return 0.5f;
        // An untyped parameter gets a list too, so it appears in brackets, as in
        // params:[extraInfo].
        if (type == TypeOf<Any>() || type == TypeOf<List<String>>()) return List<String>{parameter.name};
        // The fixed key "key" shows in the rows as data:{key:tagInfo}.
        if (type == TypeOf<Map<String, String>>()) return Map<String, String>{{"key", parameter.name}};
        // The place is converted to the parameter's own type, so an enum in first place becomes
        // its value 0, as in type:0, and one in the eleventh place becomes 10, as in goodsType:10
        // of SdkPay.
        if (type.IsInteger() || type.GetKind() == TypeKind::Enum) return Any::FromInteger(type, place);
        // An interface cannot be created, so it is passed as none; other types come with their
        // default contents.
        if (type.GetKind() != TypeKind::Callback) return type.IsInterface() ? Any() : type.Create();
        // The comma stores the first argument in `answer` and then returns an empty value. The
        // callback must therefore have at least one parameter.
        return MakeCallback(type, nullptr, [this](std::span<Any> values) { return answer = values[0], Any(); });
    }

    /// The rows follow the order in which the class declares its methods, and leave none out.
    void Walk(const Ref<Object>& facade, std::span<const NativeOperation> operations) {
        // Only the methods the class declares itself are compared; a method added to it without a
        // row fails the count below.
        const auto methods = facade->GetType().GetDeclaredMethods();
        // Guards the indexing in the loop, which trusts that there is a method for each row. A
        // failure leaves this walk only, and the test goes on with the next facade.
        ASSERT_EQ(methods.size(), operations.size());
        for (int row = 0; const auto& [name, sends, record] : operations) {
            SCOPED_TRACE(name);
            const MethodInfo& method = methods[row++];
            // Stops at the first row out of place, since each later row would be held against the
            // wrong method as well.
            ASSERT_EQ(method.GetName(), name);
            std::vector<Any> arguments;
            // The size before the push is the place of the new argument, so counting starts at 0.
            for (const ParameterInfo& parameter : method.GetParameters())
                arguments.push_back(SampleFor(parameter, int(arguments.size())));
            Expect(method, facade, arguments, sends, record);
        }
    }

    void Expect(const MethodInfo& method, const Any& facade, std::span<Any> arguments, const String& sends,
                const String& record) {
        // "listen requestLoginResult; send requestLogin" becomes listen, requestLoginResult, send,
        // requestLogin: the first name is at index 1 and the name in the second step at index 3.
        const List<String> words = Strings::Split(Strings::Replace(sends, ";", ""), " ");
        // Prepared before the method runs, since the call takes its answer from here. The 7 is
        // looked for again in the record at the end.
        if (words[0] == "call") native->SetAnswer(words[1], R"({"code": 7})");
        if (words[0] == "listen" && words.HasIndex(3)) native->Spoil(words[3], StandInSdk::Fault::Silence);
        texts.Clear();
        // Without this, a row that expects no record would find the one left by the row before.
        answer = nullptr;
        // The return value is dropped, so a "sync" row checks what is sent and not what comes
        // back.
        method.Invoke(facade, arguments);
        // Compares the whole text, so an extra step, a missing key or a changed order fails as
        // much as a wrong name.
        EXPECT_EQ(Take(), sends.Str());

        // Only now has the method registered its listener; an event emitted earlier would find
        // nobody. Rows that end a listening start with "send" and get no event.
        if (words[0] == "listen") native->Emit(words[1], R"({"code": 7})");
        // Gives the answer time to arrive, as callbacks may wait for the next frames.
        StepFrames();
        // No answer is written as an empty name, which matches the default of `record`.
        EXPECT_EQ(answer ? answer.GetType()->GetName() : "", record.Str());
        // Holds for each record type in the tables, as they can all be read as a CallbackResult.
        if (answer) EXPECT_EQ(answer.As<CallbackResult>()->code, 7);
    }

    // Filled by the callbacks that SampleFor makes and cleared by Expect before each invocation.
    Any answer;
};

} // namespace

TEST_F(Operations, EachSendsItsNameAndKeysAndIsAnsweredWithItsRecord) {
    Walk(QuillonMgr::instance()->SDK, MainOperations);

    // Braced elements are created from left to right, and each constructor registers its module,
    // which fixes the order of the four messages expected next.
    const Ref<Object> modules[] = {New<ShareSDK>(), New<BaseUpgradeSDK>(), New<BaseAdjustSDK>(), New<BasePushSDK>()};
    EXPECT_EQ(Take(), "send registerShare; send registerUpgrade; send registerAdjust; send registerPush");
    Walk(modules[0], ShareOperations);
    Walk(modules[1], UpgradeOperations);
    Walk(modules[2], AdjustOperations);
    Walk(modules[3], PushOperations);
}

TEST_F(Operations, WhatIsNoneIsLeftOutSentAsNullOrSentEmpty) {
    const auto sdk = QuillonMgr::instance()->SDK;
    // The none values fall into two groups: region is sent as null, while the server, zone, extra
    // info and role are left out altogether.
    sdk->SdkGetBulletins("o", "en", nullptr, 6, nullptr, nullptr, nullptr, nullptr, nullptr);
    EXPECT_EQ(Take(), "call requestBulletins {data:{openId:o,language:en,scene:6,region:null}}");
    // Here none becomes an empty text for type and scene and an empty object for params, so the
    // keys stay. A missing callback does not stop the call.
    sdk->SdkUploadFile("p", nullptr, nullptr, nullptr, nullptr);
    EXPECT_EQ(Take(), "call requestQLUploadFile {data:{path:p,type:,scene:,params:{}}}");
    sdk->SdkTrackEvent("e", nullptr);
    // An empty map sends nothing, so the next Take must show no trace of it.
    sdk->SdkAddTags({});
    // A list of products is required: none is refused with an exception before anything is sent.
    EXPECT_THROW(sdk->SdkQueryProducts(nullptr, nullptr), ArgumentError);
    // Without a callback a different native method is used, one without "WithCallback" in its
    // name, and no listener is registered.
    sdk->SdkShowWebViewController("t", "u", "s", 1, nullptr);
    // Four methods were called since the last Take, yet only the event and the web view leave a
    // message.
    EXPECT_EQ(Take(), "send requestTrackEvent {eventName:e}; send requestShowWebViewController "
                      "{data:{title:t,url:u,fromSource:s,orientation:1}}");
}

TEST_F(Operations, AValueIsConvertedRefusedOrReplacedByItsFallback) {
    const auto sdk = QuillonMgr::instance()->SDK;
    // The same number 4 goes to four getters, and each deals with it in its own way: two accept it
    // and two throw.
    for (const char* method : {"requestDeviceId", "getChannel", "isCharging", "requestCurrentNetState"})
        native->SetAnswer(method, "4");
    // The other way round, a number that arrives as text is converted; 0.25 is exact in binary, so
    // plain equality will do.
    native->SetAnswer("getBatteryLevel", R"("0.25")");
    EXPECT_EQ(sdk->SdkGetDeviceId(), "4");
    EXPECT_EQ(sdk->SdkFetchNetState(), 4);
    EXPECT_EQ(sdk->SdkBatteryLevel(), 0.25);
    // Unlike the device id, the channel is not converted from a number to text.
    EXPECT_THROW(sdk->SdkGetChannel(), InvalidCast);
    EXPECT_THROW(sdk->SdkIsCharging(), InvalidCast);

    ExpectError("cannot be read");
    native->Spoil("requestLoginState", StandInSdk::Fault::Nonsense);
    // An unreadable answer is logged and replaced by false instead of throwing.
    EXPECT_FALSE(sdk->SdkGetLoginState());

    // Off the phone the fallbacks apply and the native answers are ignored: getChannel is still
    // set to 4, yet there is an empty text now and no exception. The login result is an object
    // even here, not null.
    Device::SetPlatform(Platform::Desktop);
    EXPECT_EQ(sdk->SdkGetChannel(), "");
    EXPECT_EQ(sdk->SdkFetchNetState(), -1);
    EXPECT_TRUE(sdk->SdkGetLoginResult());
}

TEST_F(Operations, NoBrokenAnswerCountsAsSuccess) {
    const auto sdk = QuillonMgr::instance()->SDK;
    std::vector<int> codes;
    // Generic because the two methods below hand over different record types that share only the
    // code.
    const auto note = [&](const auto& record) { codes.push_back(record->code); };
    // A code sent as the text "0" must not pass for 0, and in the last case a readable code 0 does
    // not save the record, because userInfo is a text where an object belongs.
    for (const char* data :
         {"null", "[]", R"("ok")", R"({"code": "0"})", R"({"code": null})", R"({"code": 0, "userInfo": "ann"})"}) {
        native->SetAnswer("guestLoginInterface", data);
        sdk->SdkGuestLoginInterface({nullptr, note});
    }
    StepFrames();
    // Parentheses make six copies of the value, one for each answer above; braces would make a
    // list of two numbers. The exchange also empties `codes` for the failure that follows.
    EXPECT_EQ(std::exchange(codes, {}), std::vector(6, CallbackResult::Unreadable));

    ExpectError("接口访问失败 5 spoilt");
    native->Spoil("requestGetLocationByIp", StandInSdk::Fault::Failure);
    sdk->SdkGetLocationByIp({nullptr, note});
    StepFrames();
    // An outright failure keeps its own code, 5, and is not turned into Unreadable.
    EXPECT_EQ(codes, std::vector{5});
}
