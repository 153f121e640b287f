/*
 * Declares the handlers that stand between the bridge and the game's callbacks. A handler has
 * typed slots on one side and, on the other, methods that take the raw answer; `Handle` makes a
 * fresh handler and pairs one slot with one method. The slots left out of that pairing stay empty
 * unless someone fills them. The method chosen must be one that delivers to the chosen slot, and
 * the compiler cannot check this, as the reading methods have the same signature.
 */
#pragma once

#include "game/sdk/bridge/BridgeCore.h"
#include "game/sdk/quillon/records/AccountResults.h"
#include "game/sdk/quillon/records/DeviceResults.h"
#include "game/sdk/quillon/records/ModuleResults.h"
#include "game/sdk/quillon/records/ServerResults.h"
#include "game/sdk/quillon/records/StoreResults.h"

namespace Quillon {

// Lets the game hear of account matters in one object, beside or instead of the slot of a single
// call.
class IUserCenter {
public:
    virtual ~IUserCenter() = default;
    virtual void logoutCallback(const Ref<CallbackResult>& ret) = 0;
    virtual void realNameCallback(const Ref<RealNameAuthRet>& ret) = 0;
    // The only receiver of the bind answer meant for the user centre; logout and real-name answers
    // go to a slot as well.
    virtual void bindCallback(const Ref<BindIndependentResult>& ret) = 0;
};

// Hears of a channel's logout, account switch and exit, which the handler delivers to no slot.
class IChannelExtraCallbackCenter {
public:
    virtual ~IChannelExtraCallbackCenter() = default;
    virtual void logoutChannelCallback(const Ref<CallbackResult>& ret) = 0;
    // A switch brings the same record type as a login, not just a code.
    virtual void switchAccountChannelCallback(const Ref<LoginResultRet>& ret) = 0;
    virtual void onExitChannelCallback(const Ref<ExitResult>& ret) = 0;
};

class IRequestPermissionCallback {
public:
    virtual ~IRequestPermissionCallback() = default;
    virtual void OnPermissionResult(const Ref<PermissionRequestResult>& result) = 0;
    virtual void onPrivacyResult(const Ref<PrivacyResult>& result) = 0;
};

/// Waits for one answer or event of `MainSDK`, reads it into its record and hands that to the caller's slot.
///
/// A failure, a time-out and an answer that cannot be read arrive there too, as a record whose code is not 0.
class QLGTCallbackHandler : public GantrelLib::BridgeCallBack {
public:
    // Connects failure and time-out to the methods below, so that a new handler already answers
    // them.
    QLGTCallbackHandler();

    Reply<CallbackResult> initCallback;
    Reply<CallbackResult> triggerInitCallback;
    // Also filled by bind, unbind and connect answers, so a record here does not by itself tell
    // what was asked.
    Reply<LoginResultRet> loginCallback;
    Reply<BindLoginResultRet> bindLoginCallback;
    Reply<LoginWithPoorNetworkResultRet> loginWithPoorNetworkCallback;
    Reply<CallbackResult> logoutCallback;
    Reply<BindIndependentResult> bindCallback;
    Reply<RealNameAuthRet> realNameCallback;
    Reply<BulletinRet> bulletinCallBack;
    Reply<CallbackResult> webViewExitCallback;
    Reply<BindIndependentResult> bindPhoneCallback;
    Reply<BindIndependentResult> bindAuthCallback;
    Reply<HasOpenFriendChainPermissionResultRet> hasOpenFriendChainPermissionCallback;
    Reply<VerifiedResult> isVerifiedCallBack;
    Reply<OnExitResult> onExitCallBack;
    Reply<PayRequestProductResult> requestProductCallBack;
    Reply<PayBuyProductResult> buyProductCallBack;
    // Put together from two readings of one answer, unlike the slots that take a record as read.
    Reply<LocationResult> LocationCallBack;
    Reply<ZonesListResult> zoneListCallBack;
    Reply<RolesListResult> roleListCallBack;
    Reply<ServersAndRolesResult> serverAndRoleCallBack;
    Reply<PingServersResult> pingCallBack;
    Reply<CallbackResult> cdKeyCallBack;
    Reply<GiftExchangeResult> giftExchangeCallBack;
    Reply<CallbackResult> uploadFileCallBack;
    Reply<QLShowPrivacyResult> showPrivacyCallBack;
    // `Handle` can fill a listener like this as well as a `Reply`, since it takes the slot's type
    // from the member pointer.
    Ref<IUserCenter> userCenter;
    Ref<IChannelExtraCallbackCenter> channelExtraCallbackCenter;
    Ref<IRequestPermissionCallback> permissionRequestCallback;
    Reply<RealNameResultRet> checkRealNameCallback;
    Reply<BatteryInfoCallbackResult> batteryCallbackResult;
    Reply<HeadsetInfoCallbackResult> headsetCallbackResult;
    Reply<HistoryUserResult> historyUserCallback;
    Reply<QueryProductResult> queryProductCallback;
    Reply<PayBuyProductResult> extraPayCallback;
    Reply<PayLimitResult> setPayLimitCallback;
    Reply<PayLimitResult> fetchPayLimitCallback;
    Reply<PayBuyProductResult> preregisterAwardsCallback;
    Reply<CreateSuccessionResult> createSuccessionCallback;
    Reply<QuerySdkOpenIdResult> querySdkOpenIdCallback;
    Reply<JudgeAgeGateResult> judgeAgeGateCallback;
    Reply<QuerySuccessionResult> querySuccessionCallback;
    Reply<ChangeSuccessionResult> changeSuccessionCallback;
    Reply<AgeGateResult> ageGateCallback;

    // Passes through `OnSuccess`, so it must not come before `Handle` has set that.
    void OnFailCallBack(int code, const String& failMsg);
    void OnTimeoutCallBack();

    // One of these is the handler's `OnSuccess`.
    void OnInitCallBack(const Any& jd);
    void OnTriggerBridgeInitCallBack(const Any& jd);
    void OnPermissionCallBack(const Any& jd);
    void OnPrivacyCallBack(const Any& jd);
    void OnLoginCallBack(const Any& jd);
    void OnLogoutCallBack(const Any& jd);
    void OnRealNameAuthCallBack(const Any& jd);
    void OnCheckRealNameResultCallBack(const Any& jd);
    void OnChannelLogoutCallBack(const Any& jd);
    void OnChannelSwicthAccountCallBack(const Any& jd);
    void OnChannelExitCallBack(const Any& jd);
    void OnIsVerifiedCallBack(const Any& jd);
    void OnChannelGeneralCallback(const Any& jd);
    void OnExitCallBack(const Any& jd);
    void OnBindInUserCenterCallBack(const Any& jd);
    void OnRequestBulletinCallBack(const Any& jd);
    void OnRequestProductCallBack(const Any& jd);
    void OnBuyProductCallBack(const Any& jd);
    void OnLocationCallBack(const Any& jd);
    void OnGetZoneListCallBack(const Any& jd);
    void OnGetRoleListCallBack(const Any& jd);
    void OnServersAndRolesListCallBack(const Any& jd);
    void OnPingSeversListCallBack(const Any& jd);
    void OnCDKInfoCallBack(const Any& jd);
    void OnGiftExchangeCallBack(const Any& jd);
    void OnUploadFileCallBack(const Any& jd);
    void OnShowPrivacyCallBack(const Any& jd);
    void OnWebViewExitCallback(const Any& jd);
    void OnLoginInterfaceCallBack(const Any& jd);
    void OnBindInterfaceCallBack(const Any& jd);
    // The same as `OnBindInterfaceCallBack` under a second name; both fill `bindLoginCallback`.
    void OnBindCallBack(const Any& jd);
    void OnLoginWithpoorNetworkInterfaceCallBack(const Any& jd);
    void OnIndependentBindPhoneCallBack(const Any& jd);
    void OnIndependentAccountManagementCallBack(const Any& jd);
    void OnHasOpenFriendChainPermissionCallback(const Any& jd);
    void OnProtocolAddressCallBack(const Any& jd);
    // Good for one answer only: it ends the listening for its event, so a handler has to be
    // registered anew for the next.
    void OnAuthLoginInterfaceCallBack(const Any& jd);
    void OnAuthBindInterfaceCallBack(const Any& jd);
    void OnHandleBindErrorInterfaceCallBack(const Any& jd);
    void OnUnBindInterfaceCallBack(const Any& jd);
    void OnAuthConnectInterfaceCallBack(const Any& jd);
    void OnCreateSuccessionCallback(const Any& jd);
    void OnQuerySuccessionCallback(const Any& jd);
    void OnChangeSuccessionCallback(const Any& jd);
    void OnHistoryUserInterfaceCallback(const Any& jd);
    void OnQueryProductCallback(const Any& jd);
    void OnExtraPayCallback(const Any& jd);
    void OnSetPayLimitCallback(const Any& jd);
    void OnFetchPayLimitCallback(const Any& jd);
    void OnReceivePreregisterAwardsCallback(const Any& jd);
    void OnQuerySdkOpenIdCallback(const Any& jd);
    void OnJudgeAgeGateCallback(const Any& jd);
    void OnAgeGateCallback(const Any& jd);
    void OnBatteryInfoCallBack(const Any& jd);
    void OnHeadsetInfoCallBack(const Any& jd);
};

// The same for the modules.

class QLShareCallbackHandler : public GantrelLib::BridgeCallBack {
public:
    QLShareCallbackHandler();

    // Filled by share results that come as events, so it may be called after the method that set
    // it has returned.
    Reply<QLShareResult> shareCallback;

    void OnFailCallBack(int code, const String& failMsg);
    void OnTimeoutCallBack();
    void OnShareContentCallBack(const Any& jd);
};

class UpgradeCallbackHandler : public GantrelLib::BridgeCallBack {
public:
    UpgradeCallbackHandler();

    // `BaseUpgradeSDK` fills one of these two in a handler: the check comes as a call's own
    // answer, the download as an event.
    Reply<CheckUpgradeResult> checkUpgradeCallback;
    Reply<DownloadUpdateResult> downloadUpgradeCallback;

    void OnFailCallBack(int code, const String& failMsg);
    void OnTimeoutCallBack();
    void OnCheckUpgradeCallback(const Any& data);
    void OnUpgradeDownloadCallback(const Any& data);
};

/// This one hears of neither a failure nor a time-out.
class PushCallbackHandler : public GantrelLib::BridgeCallBack {
public:
    Reply<LocalPushResult> localPushResult;

    void OnLocalPushCallBack(const Any& data);
};

/// A new handler with `callback` in one slot, which reads its answers with `parse`.
template <class Handler, class Slot>
Ref<GantrelLib::BridgeCallBack> Handle(Slot Handler::* slot, void (Handler::*parse)(const Any&),
                                       const std::type_identity_t<Slot>& callback) {
    // `New` runs the constructor, so a handler that has failure hooks already has them in place.
    // `std::type_identity_t` leaves `Slot` to be worked out from the member pointer alone, so
    // `callback` may be anything that converts to it, such as `nullptr`.
    const auto handler = New<Handler>();
    (*handler).*slot = callback;
    // From here on answers reach `parse`. With `shareCallback` and `OnShareContentCallBack`, an
    // answer is read into a `QLShareResult` and goes to the caller's callback.
    handler->OnSuccess = {handler, parse};
    // Goes back as the base type, so the slots are out of sight from here and have to be filled
    // before.
    return handler;
}

} // namespace Quillon
