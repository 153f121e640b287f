/*
 * Holds, as compile-time constants, the strings that name calls to the native side and the events
 * that come back; nothing here runs or keeps state. The structs serve as scopes: a MethodName
 * struct holds the calls of one module and a ResultName struct holds events, so a short name such
 * as SDKInit or Init can stand for a different string in each. The constant's name matters only to
 * C++ code, while its value is what the native side knows. A wrong value therefore still compiles,
 * and the mismatch shows only at run time.
 */
#pragma once

// What the native side calls its methods and events. The odd spellings are its own.

namespace Quillon {

/// The calls of `MainSDK`.
struct SDKMethodName {
    // With auto the type is const char*, so == between two of these constants compares addresses
    // and not text. Wrap one side in a String or std::string before comparing. The literals live
    // as long as the program, so nobody owns or frees them.
    static constexpr auto SDKInit = "requestSDKInit";
    // The value cannot be worked out from the constant's name: here "Bridge" is left out of the
    // string.
    static constexpr auto SDKTriggerBridgeInit = "requestTriggerInit";
    static constexpr auto SDKLogin = "requestLogin";
    static constexpr auto SDKCloudGameLogin = "requestCloudGameLogin";
    // The "request" prefix is not a rule either. This value and some others go without it, so code
    // must not add or strip it to get from one name to another.
    static constexpr auto SDKIsCloudRuntime = "isCloudRuntime";
    static constexpr auto SDKGetDeviceId = "requestDeviceId";
    // This string is also the beginning of "getChannelOp", so names must be matched whole. A
    // starts-with test for "getChannel" would accept both calls.
    static constexpr auto SDKGetChannel = "getChannel";
    static constexpr auto SDKGetChannelOp = "getChannelOp";
    static constexpr auto SDKGetSDKVersion = "getNimblaVersion";
    // Not interchangeable with SdkQuerySdkOpenId, whose value is "querySdkOpenId": the native side
    // is given two different names.
    static constexpr auto SDKGetSdkOpenId = "requestSdkOpenId";
    static constexpr auto SDKGetInstallId = "requestInstallId";
    static constexpr auto SDKLogout = "requestLogout";
    // Singular here, plural in the event "requestPermissionsResult". Adding "Result" to this value
    // gives "requestPermissionResult", which matches no event below.
    static constexpr auto SDKRequestPermissions = "requestPermission";
    static constexpr auto SDKLoginState = "requestLoginState";
    static constexpr auto SDKShowUserCenter = "requestShowUserCenter";
    static constexpr auto SDKSetDebugMode = "requestSetDebugMode";
    static constexpr auto SDKRealNameAuth = "requestRealNameAuth";
    static constexpr auto SDKRealNameAuthWithoutUI = "requestRealNameAuthWithoutUI";
    // A separate call from SDKRealNameAuthWithoutUI, although the two constants read alike: this
    // one sends "requestRealNameVerifyNoUI", the other "requestRealNameAuthWithoutUI". Swapping
    // the constants changes which native call is named.
    static constexpr auto SDKRealNameAuthNoUI = "requestRealNameVerifyNoUI";
    static constexpr auto SDKIsVerified = "requestIsVerified";
    static constexpr auto SDKShowWebViewController = "requestShowWebViewController";
    static constexpr auto SDKShowWebViewWithCallbackController = "requestShowWebViewWithCallbackController";
    static constexpr auto SDKGetBulletins = "requestBulletins";
    static constexpr auto SDKRequestProduct = "requestProduct";
    // No event below is called "requestPayResult". The events about buying are
    // "requestBuyProductResult" and "requestExtraBuyProductResult", so the link between call and
    // event has to be written out by hand.
    static constexpr auto SDKPay = "requestPay";
    // The one call in this struct whose string starts with "nimbla".
    static constexpr auto SDKRequestAppTracking = "nimblaRequestTrackingAuthorization";
    // Differs from the next constant by "Sync" alone, and both are close to the event
    // "requestLoginResult". Take care to pick the right one of the three, since a mix-up compiles.
    static constexpr auto SDKGetLoginResultSync = "getLoginResultSync";
    static constexpr auto SDKGetLoginResult = "getLoginResult";
    static constexpr auto SDKCheckUnverifiedTransactionIfNeeded = "checkUnverifiedTransactionIfNeeded";
    static constexpr auto SDKConfigShowErrorTip = "configShowErrorTip";
    // From here on the prefixes SDK and Sdk are mixed. C++ tells them apart, so SDKCheckLeftOrder
    // would not compile; the prefix says nothing about the value.
    static constexpr auto SdkCheckLeftOrder = "requestCheckLeftOrder";
    static constexpr auto SdkTrackEvent = "requestTrackEvent";
    static constexpr auto SdkTrackSDKEvent = "requestTrackSDKEvent";
    static constexpr auto SdkRegisterDeepLink = "requestRegisterDeepLink";
    static constexpr auto SdkGetLocation = "requestGetLocation";
    static constexpr auto SdkGetLocationByIp = "requestGetLocationByIp";
    static constexpr auto SdkRegisterExperiment = "requestRegisterExperiment";
    static constexpr auto SdkGetExperiment = "requestGetExperiment";
    static constexpr auto SdkShowFloating = "requestShowFloating";
    static constexpr auto SdkHideFloating = "requestHideFloating";
    // Three further calls begin with this whole string: "requestQLLogException",
    // "requestQLLogExceptionSyn" and "requestQLLogEvent". Only a full comparison separates them.
    static constexpr auto SdkQLLog = "requestQLLog";
    static constexpr auto SdkQLLogException = "requestQLLogException";
    static constexpr auto SdkQLLogExceptionSyn = "requestQLLogExceptionSyn";
    static constexpr auto SdkQLUploadFile = "requestQLUploadFile";
    static constexpr auto SdkQLAddTags = "requestQLAddTags";
    static constexpr auto SdkQLAddCustomInfo = "requestQLAddCustomInfo";
    static constexpr auto SdkQLLogEvent = "requestQLLogEvent";
    static constexpr auto SdkZoneList = "requestZoneList";
    static constexpr auto SdkRoleList = "requestRoleList";
    static constexpr auto SdkServerAndRole = "requestServerAndRole";
    static constexpr auto SdkPing = "requestPing";
    static constexpr auto SdkGetCDKey = "requestCDKey";
    // The value says "GiftExchange" where the constant says "GetGift"; search for both when
    // tracing this call across the two sides.
    static constexpr auto SdkGetGift = "requestGiftExchange";
    static constexpr auto SdkSetLanguage = "requestSetLanguage";
    static constexpr auto SDKRegisterAccountStatusChangedListener = "requestRegisterAccountStatusChangedListener";
    static constexpr auto SDKEnterGameUpload = "requestEnterGameUpload";
    static constexpr auto SDKCreateNewRoleUpload = "requestCreateNewRoleUpload";
    // "Upload" in the constant becomes "Up" in the string, here and in SDKRoleExitUpload, while
    // the two calls above keep "Upload" in full.
    static constexpr auto SDKRoleLevelUpload = "requestRoleLevelUp";
    static constexpr auto SDKRoleExitUpload = "requestRoleExitUp";
    static constexpr auto SdkOnExit = "requestOnExit";
    // The small "i" after "request" belongs to the native name and has to stay. The spelling of
    // the constant itself has no effect at run time.
    static constexpr auto SDKIsAvaliable = "requestiIsAvailable";
    // Not the older string with a suffix: SDKIsVerified sends "requestIsVerified", this one
    // "requestIsVerifyV2". Adding "V2" to the first would give a name that is not in this list.
    static constexpr auto SDKIsVerifiedV2 = "requestIsVerifyV2";
    static constexpr auto SDKFetchNetState = "requestCurrentNetState";
    static constexpr auto SdkIsFirstLogin = "isFirstLogin";
    static constexpr auto SDKStartRecyclePing = "requestRecyclePing";
    static constexpr auto SDKSetUserInfo = "setUserInfo";
    static constexpr auto SDKSetPatchVersion = "setQLPatchVersion";
    static constexpr auto SDKGetSDKURLType = "getSDKURLType";
    static constexpr auto SDKSetGameInfo = "setGameInfo";
    // The string has "With" and "Interface" where the constant has neither.
    static constexpr auto SDKAutoLoginPoorNetwork = "autoLoginWithPoorNetworkInterface";
    static constexpr auto SDKLaunchEvent = "requestLaunchEvent";
    static constexpr auto SDKStartTrace = "startTrace";
    static constexpr auto SDKStartSpan = "startSpan";
    static constexpr auto SDKEndSpan = "endSpan";
    static constexpr auto SDKEndTrace = "endTrace";
    static constexpr auto SDKCancelTrace = "cancelTrace";
    static constexpr auto SDKReportThreadCount = "reportThreadCount";
    static constexpr auto SDKStartCollectCurrent = "startCollectCurrent";
    static constexpr auto SDKStopCollectCurrent = "stopCollectCurrent";
    static constexpr auto SdkHasOpenFriendChainPermission = "hasOpenFriendChainPermission";
    static constexpr auto SdkBatteryRegister = "batteryRegisterReceiver";
    // The last word is spelled differently from the one in SdkBatteryRegister. Replacing
    // "Register" by "Unregister" in that value would give "batteryUnregisterReceiver", which is
    // not this string. The headset pair below differs in the same way.
    static constexpr auto SdkBatteryUnregister = "batteryUnregisterReciver";
    static constexpr auto SdkIsCharging = "isCharging";
    static constexpr auto SdkBatteryLevel = "getBatteryLevel";
    static constexpr auto SdkHeadsetRegister = "headsetRegisterReceiver";
    static constexpr auto SdkHeadsetUnregister = "headsetUnregisterReciver";
    static constexpr auto SdkIsHeadsetPlugged = "isHeadsetPlugged";
    static constexpr auto SdkScreenBrightness = "getScreenBrightness";
    static constexpr auto SdkSetScreenBrightness = "setScreenBrightness";
    static constexpr auto SdksetDebug = "setDebug";
    static constexpr auto SdksetKeshEnable = "setKeshEnable";
    static constexpr auto SdksetSandboxEnable = "setSandboxEnable";
    // This value and the next two repeat the constant's own name, prefix included, whereas the
    // three setters above drop "Sdk" from theirs. Renaming the constant must leave the string as
    // it is.
    static constexpr auto SdkIsDebugEnable = "SdkIsDebugEnable";
    static constexpr auto SdkIsKeshEnable = "SdkIsKeshEnable";
    static constexpr auto SdkIsSandboxEnable = "SdkIsSandboxEnable";
    static constexpr auto SDKBind = "requestBind";
    // From here to SDKCanAutoLogin the strings end in "Interface" and the constants do not. The
    // suffix also decides the event: "authLoginInterface" is answered under
    // "authLoginInterfaceResult".
    static constexpr auto SDKAutoLogin = "autoLoginInterface";
    static constexpr auto SDKGuestLogin = "guestLoginInterface";
    static constexpr auto SDKAuthLogin = "authLoginInterface";
    static constexpr auto SDKLastLogin = "lastLoginInterface";
    static constexpr auto SDKSwitchLogin = "switchLoginInterface";
    static constexpr auto SDKAuthBind = "authBindInterface";
    static constexpr auto SDKUnBind = "unBindInterface";
    static constexpr auto SDKHandleBindError = "handleBindErrorInterface";
    static constexpr auto SDKCreateSuccessionCode = "createSuccessionCodeInterface";
    static constexpr auto SDKSuccessionLogin = "successionLoginInterface";
    static constexpr auto SDKAuthConnect = "authConnectInterface";
    static constexpr auto SDKDeleteUser = "deleteUserInterface";
    static constexpr auto SDKHistoryUsers = "historyUsersInterface";
    static constexpr auto SDKCanAutoLogin = "canAutoLoginInterface";
    static constexpr auto SdkQueryProducts = "requestQueryProducts";
    static constexpr auto SdkSetPayLimit = "requestSetPayLimit";
    static constexpr auto SdkFetchPayLimit = "requestFetchPayLimit";
    static constexpr auto SdkPreregisterAwards = "requestPreregisterAwards";
    static constexpr auto SdkSetupFacebookAutoEnabled = "setupFacebookAutoEnabled";
    // Here the constant keeps "Interface" as well, unlike the login calls above. Some of the age
    // gate constants below leave it out again, so read the value, not the constant.
    static constexpr auto SdkMultiGuestLoginInterface = "multiGuestLoginInterface";
    static constexpr auto SdkQuerySdkOpenId = "querySdkOpenId";
    static constexpr auto SdkQueryAgeGateStatus = "queryAgeGateStatusInterface";
    static constexpr auto SdkModifyAgeGateStatus = "modifyAgeGateStatusInterface";
    static constexpr auto SdkJudgeAgeGate = "judgeAgeGateInterface";
    static constexpr auto SdkQuerySuccessionCodeInterface = "querySuccessionCodeInterface";
    static constexpr auto SdkChangeSuccessionCodeInterface = "changeSuccessionCodeInterface";
    static constexpr auto SdkAgeGateInterface = "ageGateInterface";
};

/// The events that answer them.
struct SDKResultName {
    // An event is recognised by its text, and no table in this header ties it to a call. Some
    // values are the call plus "Result", as "requestLogin" and "requestLoginResult"; others are
    // not, so a new event needs its exact string here.
    static constexpr auto SDKRequestPermissionsResult = "requestPermissionsResult";
    static constexpr auto SDKPrivacyResult = "privacyResult";
    static constexpr auto SDKLoginResult = "requestLoginResult";
    static constexpr auto SDKLogoutResult = "requestLogoutResult";
    static constexpr auto SDKRealNameResult = "requestRealNameResult";
    static constexpr auto SdkPingResult = "requestPingResult";
    static constexpr auto SDKBuyProductResult = "requestBuyProductResult";
    static constexpr auto SDKChannelLogoutResult = "requestChannelLogoutResult";
    static constexpr auto SDKChannelSwitchAccountResult = "requestChannelSwitchAccountResult";
    static constexpr auto SDKChannelBindSuccessResult = "requestChannelBindSuccessResult";
    static constexpr auto SDKChannelOnExitResult = "requestChannelExitResult";
    // Easily confused with the event above: "requestExitResult" is the web view's,
    // "requestChannelExitResult" the channel's.
    static constexpr auto SDKWebViewExitResult = "requestExitResult";
    static constexpr auto SDKCheckRealNameResult = "requestCheckRealNameResult";
    static constexpr auto SDKBindInUserCenterResult = "bindInUserCenterResult";
    // "Result" takes the place of "Receiver" instead of following it: the call is
    // "batteryRegisterReceiver".
    static constexpr auto SdkBatteryRegisterResult = "batteryRegisterResult";
    static constexpr auto SdkHeadsetRegisterResult = "headsetRegisterResult";
    static constexpr auto SDKBindResult = "requestBindResult";
    static constexpr auto SDKAuthLoginResult = "authLoginInterfaceResult";
    static constexpr auto SDKAuthBindResult = "authBindInterfaceResult";
    static constexpr auto SDKAuthConnectResult = "authConnectInterfaceResult";
    static constexpr auto SdkExtraPayResult = "requestExtraBuyProductResult";
    static constexpr auto SdkPreregisterAwardResult = "requestPreregisterAwardResult";
    static constexpr auto SDKSuccessionLoginInterfaceResult = "successionLoginInterfaceResult";
    static constexpr auto SDKChangeSuccessionCodeInterfaceResult = "changeSuccessionCodeInterfaceResult";
    // The matching call is "ageGateInterface", yet this event lacks "Interface", unlike the two
    // before it. Deriving it from the call would give "ageGateInterfaceResult", which is not this
    // string.
    static constexpr auto SDKAgeGateResult = "ageGateResult";
};

// The calls for sharing. SDKInit is "registerShare" here and "requestSDKInit" in SDKMethodName, so
// the struct's name in front of the constant decides which module is set up.
struct SDKShareMethodName {
    static constexpr auto SDKInit = "registerShare";
    static constexpr auto SDKNeedUsePanel = "requestNeedUsePanel";
    // This string is the beginning of "requestShareContentBehind", so the two have to be told
    // apart by their full length.
    static constexpr auto SDKShareContent = "requestShareContent";
    static constexpr auto SDKShareContentBehind = "requestShareContentBehind";
    static constexpr auto SDKShareSupportAutoRotate = "requestShareAutoRotate";
    static constexpr auto SDKShareSupportOrientation = "requestShareOrientation";
    static constexpr auto SDKShareBehindEnable = "requestShareBehindEnable";
};

// Both events are the call's string plus "Result". The other five share calls have no event of
// their own in this struct.
struct SDKShareResultName {
    static constexpr auto SDKShareContentResult = "requestShareContentResult";
    static constexpr auto SDKShareContentBehindResult = "requestShareContentBehindResult";
};

// There is no ResultName struct to go with these calls, nor with the push and upgrade calls below.
// Apart from Init, the value is the constant with its first letter in lower case.
struct AdjustMethodName {
    static constexpr auto Init = "registerAdjust";
    static constexpr auto SendAnalyticsEvent = "sendAnalyticsEvent";
    static constexpr auto SendPayAnalyticsEvent = "sendPayAnalyticsEvent";
};

// Timing and countdown pushes are separate calls, and so are the repeating and the one-time kinds.
// The interval of a repeating timing push is part of the name: month, week and day have a string
// each.
struct PushMethodName {
    static constexpr auto Init = "registerPush";
    static constexpr auto LocalPushRemoveIdentifier = "localPushRemoveIdentifier";
    static constexpr auto LocalPushTimingRepeatMonth = "localPushTimingRepeatMonth";
    static constexpr auto LocalPushTimingRepeatWeek = "localPushTimingRepeatWeek";
    static constexpr auto LocalPushTimingRepeatDay = "localPushTimingRepeatDay";
    static constexpr auto LocalPushTimingOnce = "localPushTimingOnce";
    static constexpr auto LocalPushCountdownRepeat = "localPushCountdownRepeat";
    static constexpr auto LocalPushCountdownOnce = "localPushCountdownOnce";
};

// Init follows the pattern of the other modules, "register" plus the module's word. The custom
// upgrade has one call to start it and another to cancel it.
struct UpgradeMethodName {
    static constexpr auto Init = "registerUpgrade";
    static constexpr auto CheckUpgrade = "checkUpgrade";
    static constexpr auto StartCustomUpgrade = "startCustomUpgrade";
    static constexpr auto CancelCustomUpgrade = "cancelCustomUpgrade";
};

/// What a distribution channel may offer; see `MainSDK::SDKIsAvailable`.
struct ChannelMethod {
    // These are values to ask about, not calls to make, hence the lower-case style with
    // underscores.
    static constexpr auto Nimbla_API_SWITCH_LOGIN = "nimbla_api_switch_login";
    static constexpr auto Nimbla_API_USER_CENTER = "nimbla_api_open_user_center";
    static constexpr auto Nimbla_API_SETTING_PASSWORD = "nimbla_api_set_password";
    // The letters of the last word must stay as they are. A value ending in "verify" would be a
    // different name.
    static constexpr auto Nimbla_API_REAL_NAME_VERIFY = "nimbla_api_real_name_verfiy";
    static constexpr auto Nimbla_API_IS_VERIFY = "nimbla_api_is_verify";
    static constexpr auto Nimbla_API_CHECK_REALNAME_RESULT = "nimbla_api_check_realname_result";
};

} // namespace Quillon
