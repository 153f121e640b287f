/*
 * Declares the one class through which the game reaches a native SDK: accounts, store, servers,
 * tracking, device state and web content. Answers come back in two ways. Quick queries return a
 * value, while longer requests take a `Reply` typed for their own result, so a reply made for one
 * kind of result can't be handed to a request of another kind. The class declares no fields, so a
 * login, a trace or a receiver started by one call leaves nothing here for a later call to check.
 * Any required order between calls is therefore up to the caller.
 */
#pragma once

#include "game/sdk/quillon/QLGTCallbackHandler.h"

namespace Quillon {

/// One method for each of the native SDK's. It keeps nothing and checks nothing; `QuillonMgr` has the one that is used.
///
/// A method with a result asks at once, and gives false, empty or 0 where nobody answers. An `Any` is JSON.
class MainSDK : public Object {
public:
    // A compile-time constant that can be read without an object, whereas `SdkGetSDKVersion` has
    // to be called on an instance and returns a `String`.
    static constexpr auto Version = "2.10.0.0";

    void SdkInit(const Reply<CallbackResult>& callback);

    // Account and login. A `type` is the number of a `QLUserType`.
    void SdkLogin(const Reply<LoginResultRet>& callback);
    void SdkAutoLoginInterface(const Reply<LoginResultRet>& callback);
    void SdkLastLoginInterface(const Reply<LoginResultRet>& callback);
    void SdkGuestLoginInterface(const Reply<LoginResultRet>& callback);
    void SdkMultiGuestLoginInterface(const Reply<LoginResultRet>& callback);
    void SdkSwitchLoginInterface(const String& userId, const Reply<LoginResultRet>& callback);
    // Answers with its own result type, so the reply used for the other login methods doesn't fit
    // here.
    void SDKAutoLoginPoorNetworkInterface(const Reply<LoginWithPoorNetworkResultRet>& callback);
    void SdkAuthLoginInterface(int type, const Reply<LoginResultRet>& callback);
    void SdkSuccessionCodeLoginInterface(const String& successionId, const String& successionCode,
                                         const Reply<LoginResultRet>& callback);
    void SdkLogoutAccount(const Reply<CallbackResult>& callback);
    bool SdkGetLoginState();
    // Returns a fuller type than the login replies carry. Test the `Ref` before reading through
    // it, since it is empty when nobody answers.
    Ref<LoginResultFullRet> SdkGetLoginResult();
    // False is also the answer when nobody replies, so it doesn't prove that the player has logged
    // in before.
    bool SdkIsFirstLogin();
    bool SdkCanAutoLogin();
    String SdkGetSdkOpenId();
    // Gives an immediate int as well as a later reply. The 0 for no answer arrives through the
    // return value, so don't treat the call itself as the outcome of the bind.
    int SdkBind(const Reply<BindLoginResultRet>& callback);
    void SdkAuthBindInterface(int type, const Reply<LoginResultRet>& callback);
    // `type` and `force` convert into each other silently, so swapped arguments still compile:
    // passing `true, 3` arrives as type 1 with force true.
    void SdkHandleMultipleBindError(int type, bool force, const Reply<LoginResultRet>& callback);
    void SdkUnbindInterface(int type, const Reply<LoginResultRet>& callback);
    void SdkAuthConnectInterface(int type, const Reply<LoginResultRet>& callback);
    void SdkCreateSuccessionCodeInterface(const String& successionCode, const Reply<CreateSuccessionResult>& callback);
    void SdkChangeSuccessionCodeInterface(const String& successionCode, const Reply<ChangeSuccessionResult>& callback);
    void SdkQuerySuccessionCodeInterface(const Reply<QuerySuccessionResult>& callback);
    void SdkHistoryUsers(const Reply<HistoryUserResult>& callback);
    // There is no reply to wait for. False covers the case where nobody answered, so it can't be
    // read as a definite refusal.
    bool SdkDeleteUser(const String& userId);
    void SdkQuerySdkOpenId(const String& userId, const Reply<QuerySdkOpenIdResult>& callback);
    bool SdkQueryAgeGateStatus();
    void SdkModifyAgeGateStatus(bool status);
    void SdkJudgeAgeGate(const Reply<JudgeAgeGateResult>& callback);
    void SdkAgeGateInterface(const Reply<AgeGateResult>& callback);
    void SdkDeviceIsVerifedV2(const Reply<VerifiedResult>& callback);
    void SdkHasOpenFriendChainPermission(int type, const Reply<HasOpenFriendChainPermissionResultRet>& callback);
    void SdkSetupFacebookAutoEnabled(bool autoEnabled);

    // The store.
    void SdkRequestProduct(const String& sdkOpenId, const String& serverId, const String& roleId,
                           const Reply<PayRequestProductResult>& callback);
    // The overload is picked by argument count: four arguments reach the one above, five reach
    // this one. The flag sits before the reply, not after it.
    void SdkRequestProduct(const String& sdkOpenId, const String& serverId, const String& roleId, bool doCurrencyAdapt,
                           const Reply<PayRequestProductResult>& callback);
    // Most parameters are strings in a row, so the compiler won't notice two that are swapped.
    // Check the order at each call site, above all `productId`, `serverId` and `currency`.
    void SdkPay(const String& sdkOpenId, const String& productId, const String& serverId, const String& currency,
                const String& roleId, const String& roleName, const String& roleLevel, int roleVipLevel,
                const String& extraInfo, const String& activity, int goodsType,
                const Reply<PayBuyProductResult>& callback);
    void SdkCheckLeftOrder();
    void SdkQueryProducts(const List<String>& productIds, const Reply<QueryProductResult>& callback);
    // Takes the same result type as `SdkPay` but no order or product, so the handler has to tell
    // from the result itself which purchase it concerns.
    void SdkRegisterExtraPayCallback(const Reply<PayBuyProductResult>& callback);
    void SdkSetPayLimit(const String& country, const String& serverId, const Any& content,
                        const Reply<PayLimitResult>& callback);
    void SdkFetchPayLimit(const String& country, const String& serverId, const Reply<PayLimitResult>& callback);
    // Nearly the list of `SdkPay`, but without `productId`, so the positions shift: the second
    // argument is the server here and the product there. Arguments copied from one call to the
    // other need realigning.
    void SdkPreregisterAwards(const String& sdkOpenId, const String& serverId, const String& currency,
                              const String& roleId, const String& roleName, const String& roleLevel, int roleVipLevel,
                              const String& extraInfo, const String& activity, int goodsType,
                              const Reply<PayBuyProductResult>& callback);

    // Servers, roles and gifts.
    void SdkGetZonesList(const String& accessToken, const String& gameVersion, const Reply<ZonesListResult>& callback);
    void SdkGetRolesList(const String& accessToken, const Reply<RolesListResult>& callback);
    void SdkGetServersAndRolesList(const String& accessToken, const String& gameVersion,
                                   const Reply<ServersAndRolesResult>& callback);
    void SdkPingServerList(const List<Ref<QLServerModel>>& servers, const Reply<PingServersResult>& callback);
    // Returns nothing and takes no reply, so the caller learns no ping times from this call;
    // `SdkPingServerList` is the one that reports a result.
    void StartRecyclePing(const String& host, const String& serverType);
    // The reply isn't the last parameter: `accessToken` follows it. `SdkGetGiftInfo` and
    // `SdkGetBulletins` also have strings after the reply.
    void SdkGetCDKeyInfo(const String& roleId, const String& serverId, const String& cdKey,
                         const Reply<CallbackResult>& callback, const String& accessToken);
    void SdkGetGiftInfo(const String& activityId, const String& processId, bool fromH5,
                        const Reply<GiftExchangeResult>& callback, const String& accessToken, const String& serverId,
                        const String& roleId, const String& fromSource);
    void SetUserInfo(int userType, const String& roleId, const String& serverId);

    // Monitoring and tracking.
    void SdkTrackEvent(const String& eventName, const Any& eventParams);
    void SdkTrackSDKEvent(const String& eventName, const Any& eventParams);
    void SDKLaunchEvent();
    void SdkLog(int level, const String& content);
    void SdkLogException(const String& name, const String& reason, const String& stack, const Any& filter,
                         const Any& extraParams);
    // Takes the same three strings as `SdkLogException` but has no place for the filter or the
    // extra parameters.
    void SdkLogExceptionSyn(const String& name, const String& reason, const String& stack);
    void SdkAddTags(const Map<String, String>& tagInfo);
    void SdkAddCustomInfo(const Map<String, String>& customInfo);
    void SdkUploadFile(const String& path, const String& type, const String& scene, const Any& extraInfo,
                       const Reply<CallbackResult>& callback);
    void SdkLogEvent(const String& eventName, const Any& metric, const Any& category, const Any& extraValue);
    void SetQLPatchVersion(const String& version);
    void SDKStartTrace();
    // The limit is in milliseconds, so two and a half seconds is passed as 2500. No trace handle
    // exists to pass in, as `SDKStartTrace` returns none.
    void SDKEndTrace(const String& launchTag, const String& endActivityName, int64_t maxTimeMs);
    void SDKCancelTrace();
    // No span handle is returned, so the module and task names are all that `SDKEndSpan` gets to
    // identify the span. Pass the same pair to both.
    void SDKStartSpan(const String& moduleName, const String& taskName);
    void SDKEndSpan(const String& moduleName, const String& taskName);
    void SDKReportTrace(const String& scene);
    void SDKStartCollectCurrent(const String& scene);
    void SDKStopCollectCurrent(const String& scene);

    // The application and the device.
    String SdkGetDeviceId();
    String SdkGetInstallId();
    String SdkGetChannel();
    String SdkGetChannelOp();
    String SdkGetSDKVersion();
    // Permission results go to a callback object held by `Ref`, not to a `Reply`; the two
    // listening methods below take the same interface.
    void SDKRequestPermission(const List<String>& permissions, const Ref<IRequestPermissionCallback>& callback);
    void ListenPermissionResult(const Ref<IRequestPermissionCallback>& callback);
    void ListenPrivacyResult(const Ref<IRequestPermissionCallback>& callback);
    void SDKRequestAppTracking();
    bool SDKIsAvailable(const String& apiName);
    void SDKSetGameInfo(const Any& gameInfo);
    void SdkChangeLanguage(const String& language);
    void SdkOnExit(const Reply<OnExitResult>& callback);
    void SdkSetDebugMode(bool debug);
    void SdksetDebug(bool enable);
    void SdksetKeshEnable(bool enable, const String& keshHeader);
    void SdksetSandboxEnable(bool enable);
    bool SdkIsDebugEnable();
    bool SdkIsKeshEnable();
    bool SdkIsSandboxEnable();
    int SdkFetchNetState();
    void SdkBatteryRegisterReceiver(const Reply<BatteryInfoCallbackResult>& callback);
    // Takes no argument, so a caller can't say which registered reply it means to drop. The
    // headset pair has the same shape.
    void SdkBatteryUnregisterReceiver();
    bool SdkIsCharging();
    // A 0 may mean that nobody answered, so don't act on it as a flat battery without another
    // sign.
    double SdkBatteryLevel();
    void SdkHeadsetRegisterReceiver(const Reply<HeadsetInfoCallbackResult>& callback);
    void SdkHeadsetUnregisterReceiver();
    bool SdkIsHeadsetPlugged();
    double SdkScreenBrightness();
    // Takes a float while `SdkScreenBrightness` returns a double, so saving and restoring a value
    // narrows it: 0.1 becomes about 0.1000000015. Compare with a tolerance, not for equality.
    void SdkSetScreenBrightness(float brightness);

    // Web pages, bulletins, the location and experiments.
    void SdkShowWebViewController(const String& title, const String& url, const String& source, int orientation,
                                  const Reply<CallbackResult>& callback);
    void SdkGetBulletins(const String& openId, const String& language, const String& region, int scene,
                         const Reply<BulletinRet>& callback, const String& serverId, const String& zoneId,
                         const String& roleId, const Any& extraInfo);
    void SdkRegisterDeepLink(const String& url);
    // Answers at once and may give an empty `Ref`, which must be tested before use.
    // `SdkGetLocationByIp` delivers its result through a reply instead.
    Ref<QLLocationModel> SdkGetLocation();
    void SdkGetLocationByIp(const Reply<LocationResult>& callback);
    bool SdkRegisterExperiment(const String& key, const String& description, const String& owner,
                               const String& defaultValue);
    // An empty string is what comes back when nobody answers, and no default can be passed here,
    // so a caller that needs a fallback must supply its own.
    String SdkGetExperimentValue(const String& key, bool withExposure);
    void SdkShowFloatingView();
    void SdkHideFloatingView();
};

} // namespace Quillon
