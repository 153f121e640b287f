/*
 * Turns the JSON answers and events of the native side into typed records and hands them to the
 * game's callbacks. The bridge calls a handler's `OnSuccess`, which is one of the methods here;
 * typically that method has `Deliver` read the record and pass it to a slot, to a listener object
 * or to both. Failures and time-outs take the same path: they become a small JSON object with a
 * code and a message, which is given to `OnSuccess`. So the slot and `OnSuccess` must be set
 * before the handler goes to the bridge.
 */
#include "game/sdk/quillon/QLGTCallbackHandler.h"

#include "engine/text/Format.h"
#include "engine/types/Json.h"
#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/quillon/SDKMethodName.h"
#include "game/sdk/quillon/SdkUtil.h"

using namespace GantrelLib;

namespace Quillon {

namespace {

// Reads `data` once and gives the one record to `slot` first, then to `others` in the order
// written. The receivers share it, so what one changes in the record the next one sees.
template <class Record, class... Others>
void Deliver(const Any& data, const Reply<Record>& slot, const Others&... others) {
    // `ToObject` takes text, so the value is written out as JSON first.
    const Ref<Record> record = SdkUtil::ToObject<Record>(Json::Write(data));
    // The braces copy the replies before the first is called, so a receiver that refills a slot
    // changes nothing in this round. Empty ones are not left out; they go to `InvokeAction` like
    // the rest.
    for (const Reply<Record>& receiver : {slot, others...}) SdkUtil::InvokeAction(receiver, record);
}

// Makes a listener's method look like an ordinary slot, so that `Deliver` can serve both alike.
template <class Listener, class Record>
Reply<Record> ReplyOf(const Ref<Listener>& listener, void (Listener::*method)(const Ref<Record>&)) {
    // With no listener the reply is empty, which keeps the lambda from calling a method on
    // nothing.
    if (!listener) return nullptr;
    // The lambda keeps its own `Ref` to the listener, so a `userCenter` replaced meanwhile does
    // not affect a reply already made.
    return {listener, [listener, method](const Ref<Record>& record) { ((*listener).*method)(record); }};
}

// Must run before the handler is in use, hence the calls from the constructors; without it
// failures and time-outs have no method to go to. `PushCallbackHandler` does not call it.
template <class Handler>
void HearFailures(Handler* handler) {
    handler->OnFailed = {handler, &Handler::OnFailCallBack};
    handler->OnTimeout = {handler, &Handler::OnTimeoutCallBack};
}

/// The start-up and the logout wait for their answers, so a call that has failed gets one all the same.
void Fail(const BridgeCallBack& handler, int code, const String& message, void (*log)(const String&)) {
    log(Format("接口访问失败 {0} {1}", code, message));
    // Code 7 with the message "no net" becomes an object with `code` 7 and `message` "no net",
    // read by the same method as a true answer. The record's other fields get nothing from it.
    handler.OnSuccess(JsonObject{{"code", code}, {"message", message}});
}

// Gives the caller a code to test, since no answer came that could hold one.
void TimeOut(const BridgeCallBack& handler) {
    handler.OnSuccess(JsonObject{{"code", CallbackResult::TimedOut}, {"message", "request time out"}});
}

} // namespace

QLGTCallbackHandler::QLGTCallbackHandler() {
    HearFailures(this);
}

// Logged through `E` here, while the share and upgrade handlers log their failures through `D`.
void QLGTCallbackHandler::OnFailCallBack(int code, const String& failMsg) {
    Fail(*this, code, failMsg, LogUtils::E);
}

void QLGTCallbackHandler::OnTimeoutCallBack() {
    TimeOut(*this);
}

void QLGTCallbackHandler::OnInitCallBack(const Any& jd) {
    LogUtils::D("OnInitCallBack: " + Json::Write(jd));
    Deliver(jd, initCallback);
}

void QLGTCallbackHandler::OnTriggerBridgeInitCallBack(const Any& jd) {
    LogUtils::D("OnTriggerBridgeInitCallBack: " + Json::Write(jd));
    Deliver(jd, triggerInitCallback);
}

// This method and the privacy one have no slot of their own: only the listener in
// `permissionRequestCallback` hears.
void QLGTCallbackHandler::OnPermissionCallBack(const Any& jd) {
    LogUtils::D("OnPermissionCallBack: " + Json::Write(jd));
    Deliver(jd, ReplyOf(permissionRequestCallback, &IRequestPermissionCallback::OnPermissionResult));
}

void QLGTCallbackHandler::OnPrivacyCallBack(const Any& jd) {
    LogUtils::D("OnPrivacyCallBack: " + Json::Write(jd));
    Deliver(jd, ReplyOf(permissionRequestCallback, &IRequestPermissionCallback::onPrivacyResult));
}

void QLGTCallbackHandler::OnLoginCallBack(const Any& jd) {
    LogUtils::D("OnLoginCallBack:");
    Deliver(jd, loginCallback);
}

// The slot hears before the user centre; the real-name answer below goes to the two in the
// opposite order.
void QLGTCallbackHandler::OnLogoutCallBack(const Any& jd) {
    LogUtils::D("OnLogoutCallBack:" + Json::Write(jd));
    Deliver(jd, logoutCallback, ReplyOf(userCenter, &IUserCenter::logoutCallback));
    // One logout, one answer: listening ends after the delivery. A failure or time-out passed on
    // through `OnSuccess` ends it too, because it runs this same method.
    Gantrel::UnListen(SDKResultName::SDKLogoutResult);
}

void QLGTCallbackHandler::OnRealNameAuthCallBack(const Any& jd) {
    LogUtils::D("OnRealNameAuthCallBack:" + Json::Write(jd));
    Deliver(jd, ReplyOf(userCenter, &IUserCenter::realNameCallback), realNameCallback);
}

void QLGTCallbackHandler::OnCheckRealNameResultCallBack(const Any& jd) {
    LogUtils::D("OnCheckRealNameResultCallBack:" + Json::Write(jd));
    Deliver(jd, checkRealNameCallback);
    // Dropped after one answer, as with the logout; `OnRealNameAuthCallBack` leaves its listener
    // in place.
    Gantrel::UnListen(SDKResultName::SDKCheckRealNameResult);
}

void QLGTCallbackHandler::OnChannelLogoutCallBack(const Any& jd) {
    LogUtils::D("OnChannelLogoutCallBack:" + Json::Write(jd));
    Deliver(jd, ReplyOf(channelExtraCallbackCenter, &IChannelExtraCallbackCenter::logoutChannelCallback));
}

void QLGTCallbackHandler::OnChannelSwicthAccountCallBack(const Any& jd) {
    LogUtils::D("OnChannelSwitchAccountCallBack:");
    Deliver(jd, ReplyOf(channelExtraCallbackCenter, &IChannelExtraCallbackCenter::switchAccountChannelCallback));
}

void QLGTCallbackHandler::OnChannelExitCallBack(const Any& jd) {
    LogUtils::D("OnChannelBindSuccessCallBack:" + Json::Write(jd));
    Deliver(jd, ReplyOf(channelExtraCallbackCenter, &IChannelExtraCallbackCenter::onExitChannelCallback));
}

void QLGTCallbackHandler::OnIsVerifiedCallBack(const Any& jd) {
    LogUtils::D("OnIsVerifiedCallBack --- ");
    Deliver(jd, isVerifiedCallBack);
}

void QLGTCallbackHandler::OnChannelGeneralCallback(const Any& jd) {}

void QLGTCallbackHandler::OnExitCallBack(const Any& jd) {
    LogUtils::D("OnExitCallBack --- ");
    Deliver(jd, onExitCallBack);
}

void QLGTCallbackHandler::OnBindInUserCenterCallBack(const Any& jd) {
    LogUtils::D("OnBindInUserCenterCallBack:" + Json::Write(jd));
    Deliver(jd, ReplyOf(userCenter, &IUserCenter::bindCallback));
}

void QLGTCallbackHandler::OnRequestBulletinCallBack(const Any& jd) {
    LogUtils::D("OnRequestBulletinCallBack --- " + DataUtils::ToText(jd));
    Deliver(jd, bulletinCallBack);
}

void QLGTCallbackHandler::OnRequestProductCallBack(const Any& jd) {
    LogUtils::D("OnRequestProductCallBack --- ");
    Deliver(jd, requestProductCallBack);
}

void QLGTCallbackHandler::OnBuyProductCallBack(const Any& jd) {
    LogUtils::D("OnBuyProductCallBack --- ");
    Deliver(jd, buyProductCallBack);
}

void QLGTCallbackHandler::OnLocationCallBack(const Any& jd) {
    LogUtils::D("OnLocationCallBack --- ");
    // The place stands beside the code, not in a record of its own.
    const auto result = New<LocationResult>(SdkUtil::ToObject<QLLocationModel>(Json::Write(jd)));
    // A second reading of the same text, for the code and message. A failure with code 3 and the
    // message "denied" has no place in it, yet the caller still gets 3 and "denied".
    const auto verdict = SdkUtil::ToObject<CallbackResult>(Json::Write(jd));
    result->code = verdict->code;
    result->message = verdict->message;
    // `Deliver` does not fit here, as it reads a record straight from the JSON and this one is put
    // together from two.
    SdkUtil::InvokeAction(LocationCallBack, result);
}

void QLGTCallbackHandler::OnGetZoneListCallBack(const Any& jd) {
    LogUtils::D("OnGetZoneListCallBack");
    Deliver(jd, zoneListCallBack);
}

void QLGTCallbackHandler::OnGetRoleListCallBack(const Any& jd) {
    LogUtils::D("OnGetRoleListCallBack");
    Deliver(jd, roleListCallBack);
}

void QLGTCallbackHandler::OnServersAndRolesListCallBack(const Any& jd) {
    LogUtils::D("OnServersAndRolesListCallBack");
    Deliver(jd, serverAndRoleCallBack);
}

void QLGTCallbackHandler::OnPingSeversListCallBack(const Any& jd) {
    LogUtils::D("OnPingSeversListCallBack");
    Deliver(jd, pingCallBack);
}

void QLGTCallbackHandler::OnCDKInfoCallBack(const Any& jd) {
    Deliver(jd, cdKeyCallBack);
}

void QLGTCallbackHandler::OnGiftExchangeCallBack(const Any& jd) {
    Deliver(jd, giftExchangeCallBack);
}

void QLGTCallbackHandler::OnUploadFileCallBack(const Any& jd) {
    Deliver(jd, uploadFileCallBack);
}

void QLGTCallbackHandler::OnShowPrivacyCallBack(const Any& jd) {
    Deliver(jd, showPrivacyCallBack);
}

void QLGTCallbackHandler::OnWebViewExitCallback(const Any& jd) {
    Deliver(jd, webViewExitCallback);
}

// The common end of several account answers: the auth login, auth bind, bind error, unbind and
// connect methods below call it, so a change here reaches them too.
void QLGTCallbackHandler::OnLoginInterfaceCallBack(const Any& jd) {
    LogUtils::D("OnLoginCallBack:");
    Deliver(jd, loginCallback);
}

void QLGTCallbackHandler::OnBindInterfaceCallBack(const Any& jd) {
    LogUtils::D("OnLoginCallBack:");
    Deliver(jd, bindLoginCallback);
}

void QLGTCallbackHandler::OnBindCallBack(const Any& jd) {
    OnBindInterfaceCallBack(jd);
}

void QLGTCallbackHandler::OnLoginWithpoorNetworkInterfaceCallBack(const Any& jd) {
    LogUtils::D("OnLoginpoorNetworkCallBack:");
    Deliver(jd, loginWithPoorNetworkCallback);
}

void QLGTCallbackHandler::OnIndependentBindPhoneCallBack(const Any& jd) {
    LogUtils::D("OnIndependentBindPhoneCallBack:" + Json::Write(jd));
    Deliver(jd, bindPhoneCallback);
}

void QLGTCallbackHandler::OnIndependentAccountManagementCallBack(const Any& jd) {
    LogUtils::D("OnIndependentAccountManagementCallBack:" + Json::Write(jd));
    Deliver(jd, bindAuthCallback);
}

void QLGTCallbackHandler::OnHasOpenFriendChainPermissionCallback(const Any& jd) {
    LogUtils::D("OnHasOpenFriendChainPermissionCallback:" + Json::Write(jd));
    Deliver(jd, hasOpenFriendChainPermissionCallback);
}

void QLGTCallbackHandler::OnProtocolAddressCallBack(const Any& jd) {}

void QLGTCallbackHandler::OnAuthLoginInterfaceCallBack(const Any& jd) {
    OnLoginInterfaceCallBack(jd);
    // Each of the three `Auth` methods stops listening for its own event only, after the slot has
    // heard.
    Gantrel::UnListen(SDKResultName::SDKAuthLoginResult);
}

void QLGTCallbackHandler::OnAuthBindInterfaceCallBack(const Any& jd) {
    OnLoginInterfaceCallBack(jd);
    Gantrel::UnListen(SDKResultName::SDKAuthBindResult);
}

void QLGTCallbackHandler::OnHandleBindErrorInterfaceCallBack(const Any& jd) {
    OnLoginInterfaceCallBack(jd);
}

void QLGTCallbackHandler::OnUnBindInterfaceCallBack(const Any& jd) {
    OnLoginInterfaceCallBack(jd);
}

void QLGTCallbackHandler::OnAuthConnectInterfaceCallBack(const Any& jd) {
    OnLoginInterfaceCallBack(jd);
    Gantrel::UnListen(SDKResultName::SDKAuthConnectResult);
}

void QLGTCallbackHandler::OnCreateSuccessionCallback(const Any& jd) {
    Deliver(jd, createSuccessionCallback);
}

void QLGTCallbackHandler::OnQuerySuccessionCallback(const Any& jd) {
    Deliver(jd, querySuccessionCallback);
}

void QLGTCallbackHandler::OnChangeSuccessionCallback(const Any& jd) {
    Deliver(jd, changeSuccessionCallback);
}

void QLGTCallbackHandler::OnHistoryUserInterfaceCallback(const Any& jd) {
    Deliver(jd, historyUserCallback);
}

void QLGTCallbackHandler::OnQueryProductCallback(const Any& jd) {
    Deliver(jd, queryProductCallback);
}

void QLGTCallbackHandler::OnExtraPayCallback(const Any& jd) {
    Deliver(jd, extraPayCallback);
}

// Setting and fetching the limit answer with the same record type, so the slot is what tells them
// apart.
void QLGTCallbackHandler::OnSetPayLimitCallback(const Any& jd) {
    Deliver(jd, setPayLimitCallback);
}

void QLGTCallbackHandler::OnFetchPayLimitCallback(const Any& jd) {
    Deliver(jd, fetchPayLimitCallback);
}

void QLGTCallbackHandler::OnReceivePreregisterAwardsCallback(const Any& jd) {
    Deliver(jd, preregisterAwardsCallback);
}

void QLGTCallbackHandler::OnQuerySdkOpenIdCallback(const Any& jd) {
    Deliver(jd, querySdkOpenIdCallback);
}

void QLGTCallbackHandler::OnJudgeAgeGateCallback(const Any& jd) {
    LogUtils::D("judgeAgeGateCallback:" + Json::Write(jd));
    Deliver(jd, judgeAgeGateCallback);
}

void QLGTCallbackHandler::OnAgeGateCallback(const Any& jd) {
    Deliver(jd, ageGateCallback);
}

void QLGTCallbackHandler::OnBatteryInfoCallBack(const Any& jd) {
    LogUtils::D("OnBatteryInfoCallBack:" + Json::Write(jd));
    Deliver(jd, batteryCallbackResult);
}

void QLGTCallbackHandler::OnHeadsetInfoCallBack(const Any& jd) {
    LogUtils::D("OnHeadsetInfoCallBack:" + Json::Write(jd));
    Deliver(jd, headsetCallbackResult);
}

QLShareCallbackHandler::QLShareCallbackHandler() {
    HearFailures(this);
}

void QLShareCallbackHandler::OnFailCallBack(int code, const String& failMsg) {
    Fail(*this, code, failMsg, LogUtils::D);
}

void QLShareCallbackHandler::OnTimeoutCallBack() {
    TimeOut(*this);
}

// Serves both ways of sharing, with and without leaving the game, as `Share` registers it for
// either event.
void QLShareCallbackHandler::OnShareContentCallBack(const Any& jd) {
    Deliver(jd, shareCallback);
}

UpgradeCallbackHandler::UpgradeCallbackHandler() {
    HearFailures(this);
}

void UpgradeCallbackHandler::OnFailCallBack(int code, const String& failMsg) {
    Fail(*this, code, failMsg, LogUtils::D);
}

void UpgradeCallbackHandler::OnTimeoutCallBack() {
    TimeOut(*this);
}

void UpgradeCallbackHandler::OnCheckUpgradeCallback(const Any& data) {
    LogUtils::D("onCheckUpgradeCallback");
    Deliver(data, checkUpgradeCallback);
}

// No `UnListen` here: the listener stays after a report, so one start can bring many calls of the
// slot.
void UpgradeCallbackHandler::OnUpgradeDownloadCallback(const Any& data) {
    LogUtils::D("onUpgradeDownloadCallback");
    Deliver(data, downloadUpgradeCallback);
}

// With no failure hooks set by a constructor, the slot hears only what the bridge gives to
// `OnSuccess`.
void PushCallbackHandler::OnLocalPushCallBack(const Any& data) {
    LogUtils::D("OnLocalPushCallBack ---");
    Deliver(data, localPushResult);
}

} // namespace Quillon
