#include "game/sdk/quillon/MainSDK.h"

#include "engine/device/Application.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/quillon/ModuleManagers.h"
#include "game/sdk/quillon/SDKMethodName.h"
#include "game/sdk/quillon/SdkUtil.h"

using namespace GantrelLib;

namespace Quillon {

namespace {

using Handler = QLGTCallbackHandler;
using Method = SDKMethodName;

JsonObject InData(const JsonObject& members) {
    return {{"data", members}};
}

/// Any other member without a value is sent as `null`.
JsonObject OmitNone(const JsonObject& members, const List<String>& keys) {
    for (const String& key : keys)
        if (!members[key]) members.Remove(key);
    return members;
}

List<String> Required(const List<String>& texts) {
    if (!texts) throw ArgumentError("The list must be given");
    return texts;
}

/// For what waits for the player or the device, and so has no time limit: the answers come as an event. While either is
/// switched off, nobody must be left waiting, nor pay unheard.
void CallForEvent(const String& method, const Any& param, const String& event, const Ref<BridgeCallBack>& handler) {
    for (const String& name : {event, method})
        if (!Gantrel::checkMethodEnable(name)) return Gantrel::callbackRecovery(handler);
    Gantrel::Listen(event, handler);
    Gantrel::Call(method, param);
}

void EndEvents(const String& method, const String& event) {
    Gantrel::Call(method);
    Gantrel::UnListen(event);
}

/// Throws `InvalidCast` for a value of another kind than the fallback's.
template <class T>
T Ask(const String& method, const Any& param, const T& fallback) {
    const Any value = Gantrel::CallSync(method, param);
    if (value && !value.Is<T>()) throw InvalidCast("The answer to " + method + " is of the wrong kind");
    return value ? value.To<T>() : fallback;
}

String AskText(const String& method, const Any& param) {
    return DataUtils::ToText(Gantrel::CallSync(method, param));
}

double AskNumber(const String& method) {
    const Any value = Gantrel::CallSync(method, nullptr);
    if (!value) return 0;
    const std::optional<double> number = Strings::ParseDouble(DataUtils::ToText(value));
    if (!number) throw InvalidCast("The answer to " + method + " is no number");
    return *number;
}

} // namespace

void MainSDK::SdkInit(const Reply<CallbackResult>& callback) {
    const auto reportVersion = [callback](const Ref<CallbackResult>& answer) {
        const JsonObject versions{{"platform", "zemra"},
                                  {"component_name", "zemra"},
                                  {"component_version", Version},
                                  {"game_version", Application::GetVersion()}};
        QuillonMgr::instance()->SDK->SdkTrackSDKEvent("nimbla_version_upload", versions);
        callback(answer);
    };
    Gantrel::Call(Method::SDKInit, nullptr,
                  Handle(&Handler::initCallback, &Handler::OnInitCallBack, {nullptr, reportVersion}));
}

void MainSDK::SdkLogin(const Reply<LoginResultRet>& callback) {
    CallForEvent(Method::SDKLogin, nullptr, SDKResultName::SDKLoginResult,
                 Handle(&Handler::loginCallback, &Handler::OnLoginCallBack, callback));
}

void MainSDK::SdkAutoLoginInterface(const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SDKAutoLogin, nullptr,
                  Handle(&Handler::loginCallback, &Handler::OnLoginInterfaceCallBack, callback));
}

void MainSDK::SdkLastLoginInterface(const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SDKLastLogin, nullptr,
                  Handle(&Handler::loginCallback, &Handler::OnLoginInterfaceCallBack, callback));
}

void MainSDK::SdkGuestLoginInterface(const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SDKGuestLogin, nullptr,
                  Handle(&Handler::loginCallback, &Handler::OnLoginInterfaceCallBack, callback));
}

void MainSDK::SdkMultiGuestLoginInterface(const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SdkMultiGuestLoginInterface, nullptr,
                  Handle(&Handler::loginCallback, &Handler::OnLoginInterfaceCallBack, callback));
}

void MainSDK::SdkSwitchLoginInterface(const String& userId, const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SDKSwitchLogin, JsonObject{{"userId", userId}},
                  Handle(&Handler::loginCallback, &Handler::OnLoginInterfaceCallBack, callback));
}

void MainSDK::SDKAutoLoginPoorNetworkInterface(const Reply<LoginWithPoorNetworkResultRet>& callback) {
    Gantrel::Call(
        Method::SDKAutoLoginPoorNetwork, nullptr,
        Handle(&Handler::loginWithPoorNetworkCallback, &Handler::OnLoginWithpoorNetworkInterfaceCallBack, callback));
}

void MainSDK::SdkAuthLoginInterface(int type, const Reply<LoginResultRet>& callback) {
    CallForEvent(Method::SDKAuthLogin, JsonObject{{"type", type}}, SDKResultName::SDKAuthLoginResult,
                 Handle(&Handler::loginCallback, &Handler::OnAuthLoginInterfaceCallBack, callback));
}

void MainSDK::SdkSuccessionCodeLoginInterface(const String& successionId, const String& successionCode,
                                              const Reply<LoginResultRet>& callback) {
    const JsonObject param{{"successionId", successionId}, {"successionCode", successionCode}};
    CallForEvent(Method::SDKSuccessionLogin, param, SDKResultName::SDKSuccessionLoginInterfaceResult,
                 Handle(&Handler::loginCallback, &Handler::OnLoginInterfaceCallBack, callback));
}

void MainSDK::SdkLogoutAccount(const Reply<CallbackResult>& callback) {
    LogUtils::D("Sdk -- Zemra -- Logout");
    Gantrel::Call(Method::SDKLogout, nullptr, Handle(&Handler::logoutCallback, &Handler::OnLogoutCallBack, callback));
}

bool MainSDK::SdkGetLoginState() {
    return Ask(Method::SDKLoginState, nullptr, false);
}

Ref<LoginResultFullRet> MainSDK::SdkGetLoginResult() {
    const Any value = Gantrel::CallSync(Method::SDKGetLoginResultSync, JsonObject());
    return value ? SdkUtil::ToObject<LoginResultFullRet>(Json::Write(value.To<JsonObject>()))
                 : New<LoginResultFullRet>();
}

bool MainSDK::SdkIsFirstLogin() {
    return Ask(Method::SdkIsFirstLogin, nullptr, false);
}

bool MainSDK::SdkCanAutoLogin() {
    return Ask(Method::SDKCanAutoLogin, nullptr, false);
}

String MainSDK::SdkGetSdkOpenId() {
    return AskText(Method::SDKGetSdkOpenId, nullptr);
}

int MainSDK::SdkBind(const Reply<BindLoginResultRet>& callback) {
    Gantrel::Listen(SDKResultName::SDKBindResult,
                    Handle(&Handler::bindLoginCallback, &Handler::OnBindCallBack, callback));
    return Ask(Method::SDKBind, nullptr, 0);
}

void MainSDK::SdkAuthBindInterface(int type, const Reply<LoginResultRet>& callback) {
    CallForEvent(Method::SDKAuthBind, JsonObject{{"type", type}}, SDKResultName::SDKAuthBindResult,
                 Handle(&Handler::loginCallback, &Handler::OnAuthBindInterfaceCallBack, callback));
}

void MainSDK::SdkHandleMultipleBindError(int type, bool force, const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SDKHandleBindError, JsonObject{{"type", type}, {"force", force}},
                  Handle(&Handler::loginCallback, &Handler::OnHandleBindErrorInterfaceCallBack, callback));
}

void MainSDK::SdkUnbindInterface(int type, const Reply<LoginResultRet>& callback) {
    Gantrel::Call(Method::SDKUnBind, JsonObject{{"type", type}},
                  Handle(&Handler::loginCallback, &Handler::OnUnBindInterfaceCallBack, callback));
}

void MainSDK::SdkAuthConnectInterface(int type, const Reply<LoginResultRet>& callback) {
    CallForEvent(Method::SDKAuthConnect, JsonObject{{"type", type}}, SDKResultName::SDKAuthConnectResult,
                 Handle(&Handler::loginCallback, &Handler::OnAuthConnectInterfaceCallBack, callback));
}

void MainSDK::SdkCreateSuccessionCodeInterface(const String& successionCode,
                                               const Reply<CreateSuccessionResult>& callback) {
    Gantrel::Call(Method::SDKCreateSuccessionCode, JsonObject{{"successionCode", successionCode}},
                  Handle(&Handler::createSuccessionCallback, &Handler::OnCreateSuccessionCallback, callback));
}

void MainSDK::SdkChangeSuccessionCodeInterface(const String& successionCode,
                                               const Reply<ChangeSuccessionResult>& callback) {
    CallForEvent(Method::SdkChangeSuccessionCodeInterface, JsonObject{{"successionCode", successionCode}},
                 SDKResultName::SDKChangeSuccessionCodeInterfaceResult,
                 Handle(&Handler::changeSuccessionCallback, &Handler::OnChangeSuccessionCallback, callback));
}

void MainSDK::SdkQuerySuccessionCodeInterface(const Reply<QuerySuccessionResult>& callback) {
    Gantrel::Call(Method::SdkQuerySuccessionCodeInterface, nullptr,
                  Handle(&Handler::querySuccessionCallback, &Handler::OnQuerySuccessionCallback, callback));
}

void MainSDK::SdkHistoryUsers(const Reply<HistoryUserResult>& callback) {
    Gantrel::Call(Method::SDKHistoryUsers, nullptr,
                  Handle(&Handler::historyUserCallback, &Handler::OnHistoryUserInterfaceCallback, callback));
}

bool MainSDK::SdkDeleteUser(const String& userId) {
    return Ask(Method::SDKDeleteUser, JsonObject{{"userId", userId}}, false);
}

void MainSDK::SdkQuerySdkOpenId(const String& userId, const Reply<QuerySdkOpenIdResult>& callback) {
    Gantrel::Call(Method::SdkQuerySdkOpenId, JsonObject{{"userId", userId}},
                  Handle(&Handler::querySdkOpenIdCallback, &Handler::OnQuerySdkOpenIdCallback, callback));
}

bool MainSDK::SdkQueryAgeGateStatus() {
    return Ask(Method::SdkQueryAgeGateStatus, nullptr, false);
}

void MainSDK::SdkModifyAgeGateStatus(bool status) {
    Gantrel::Call(Method::SdkModifyAgeGateStatus, JsonObject{{"status", status}});
}

void MainSDK::SdkJudgeAgeGate(const Reply<JudgeAgeGateResult>& callback) {
    Gantrel::Call(Method::SdkJudgeAgeGate, nullptr,
                  Handle(&Handler::judgeAgeGateCallback, &Handler::OnJudgeAgeGateCallback, callback));
}

void MainSDK::SdkAgeGateInterface(const Reply<AgeGateResult>& callback) {
    CallForEvent(Method::SdkAgeGateInterface, nullptr, SDKResultName::SDKAgeGateResult,
                 Handle(&Handler::ageGateCallback, &Handler::OnAgeGateCallback, callback));
}

void MainSDK::SdkDeviceIsVerifedV2(const Reply<VerifiedResult>& callback) {
    LogUtils::D("Sdk -- Zemra -- IsVerifedV2");
    Gantrel::Call(Method::SDKIsVerifiedV2, nullptr,
                  Handle(&Handler::isVerifiedCallBack, &Handler::OnIsVerifiedCallBack, callback));
}

void MainSDK::SdkHasOpenFriendChainPermission(int type, const Reply<HasOpenFriendChainPermissionResultRet>& callback) {
    Gantrel::Call(Method::SdkHasOpenFriendChainPermission, JsonObject{{"type", type}},
                  Handle(&Handler::hasOpenFriendChainPermissionCallback,
                         &Handler::OnHasOpenFriendChainPermissionCallback, callback));
}

void MainSDK::SdkSetupFacebookAutoEnabled(bool autoEnabled) {
    Gantrel::Call(Method::SdkSetupFacebookAutoEnabled, JsonObject{{"autoEnabled", autoEnabled}});
}

void MainSDK::SdkRequestProduct(const String& sdkOpenId, const String& serverId, const String& roleId,
                                const Reply<PayRequestProductResult>& callback) {
    const JsonObject param = InData({{"sdkOpenId", sdkOpenId}, {"gameServerId", serverId}, {"roleId", roleId}});
    Gantrel::Call(Method::SDKRequestProduct, param,
                  Handle(&Handler::requestProductCallBack, &Handler::OnRequestProductCallBack, callback));
}

void MainSDK::SdkRequestProduct(const String& sdkOpenId, const String& serverId, const String& roleId,
                                bool doCurrencyAdapt, const Reply<PayRequestProductResult>& callback) {
    const JsonObject param = InData({{"sdkOpenId", sdkOpenId},
                                     {"gameServerId", serverId},
                                     {"roleId", roleId},
                                     {"doCurrencyAdapt", doCurrencyAdapt}});
    Gantrel::Call(Method::SDKRequestProduct, param,
                  Handle(&Handler::requestProductCallBack, &Handler::OnRequestProductCallBack, callback));
}

void MainSDK::SdkPay(const String& sdkOpenId, const String& productId, const String& serverId, const String& currency,
                     const String& roleId, const String& roleName, const String& roleLevel, int roleVipLevel,
                     const String& extraInfo, const String& activity, int goodsType,
                     const Reply<PayBuyProductResult>& callback) {
    const JsonObject param = InData({{"sdkOpenId", sdkOpenId},
                                     {"productId", productId},
                                     {"serverId", serverId},
                                     {"currency", currency},
                                     {"roleId", roleId},
                                     {"roleName", roleName},
                                     {"roleLevel", roleLevel},
                                     {"roleVipLevel", roleVipLevel},
                                     {"extraInfo", extraInfo},
                                     {"activity", activity},
                                     {"goodsType", goodsType}});
    CallForEvent(Method::SDKPay, param, SDKResultName::SDKBuyProductResult,
                 Handle(&Handler::buyProductCallBack, &Handler::OnBuyProductCallBack, callback));
}

void MainSDK::SdkCheckLeftOrder() {
    Gantrel::Call(Method::SdkCheckLeftOrder);
}

void MainSDK::SdkQueryProducts(const List<String>& productIds, const Reply<QueryProductResult>& callback) {
    Gantrel::Call(Method::SdkQueryProducts, JsonObject{{"productIds", Required(productIds)}},
                  Handle(&Handler::queryProductCallback, &Handler::OnQueryProductCallback, callback));
}

void MainSDK::SdkRegisterExtraPayCallback(const Reply<PayBuyProductResult>& callback) {
    Gantrel::Listen(SDKResultName::SdkExtraPayResult,
                    Handle(&Handler::extraPayCallback, &Handler::OnExtraPayCallback, callback));
}

void MainSDK::SdkSetPayLimit(const String& country, const String& serverId, const Any& content,
                             const Reply<PayLimitResult>& callback) {
    const JsonObject param{{"country", country}, {"serverId", serverId}, {"content", content}};
    Gantrel::Call(Method::SdkSetPayLimit, param,
                  Handle(&Handler::setPayLimitCallback, &Handler::OnSetPayLimitCallback, callback));
}

void MainSDK::SdkFetchPayLimit(const String& country, const String& serverId, const Reply<PayLimitResult>& callback) {
    const JsonObject param{{"country", country}, {"serverId", serverId}};
    Gantrel::Call(Method::SdkFetchPayLimit, param,
                  Handle(&Handler::fetchPayLimitCallback, &Handler::OnFetchPayLimitCallback, callback));
}

void MainSDK::SdkPreregisterAwards(const String& sdkOpenId, const String& serverId, const String& currency,
                                   const String& roleId, const String& roleName, const String& roleLevel,
                                   int roleVipLevel, const String& extraInfo, const String& activity, int goodsType,
                                   const Reply<PayBuyProductResult>& callback) {
    const JsonObject param = InData({{"sdkOpenId", sdkOpenId},
                                     {"serverId", serverId},
                                     {"currency", currency},
                                     {"roleId", roleId},
                                     {"roleName", roleName},
                                     {"roleLevel", roleLevel},
                                     {"roleVipLevel", roleVipLevel},
                                     {"extraInfo", extraInfo},
                                     {"activity", activity},
                                     {"goodsType", goodsType}});
    CallForEvent(Method::SdkPreregisterAwards, param, SDKResultName::SdkPreregisterAwardResult,
                 Handle(&Handler::preregisterAwardsCallback, &Handler::OnReceivePreregisterAwardsCallback, callback));
}

void MainSDK::SdkGetZonesList(const String& accessToken, const String& gameVersion,
                              const Reply<ZonesListResult>& callback) {
    const JsonObject param{{"accessToken", accessToken}, {"gameVersion", gameVersion}};
    Gantrel::Call(Method::SdkZoneList, param,
                  Handle(&Handler::zoneListCallBack, &Handler::OnGetZoneListCallBack, callback));
}

void MainSDK::SdkGetRolesList(const String& accessToken, const Reply<RolesListResult>& callback) {
    Gantrel::Call(Method::SdkRoleList, JsonObject{{"accessToken", accessToken}},
                  Handle(&Handler::roleListCallBack, &Handler::OnGetRoleListCallBack, callback));
}

void MainSDK::SdkGetServersAndRolesList(const String& accessToken, const String& gameVersion,
                                        const Reply<ServersAndRolesResult>& callback) {
    const JsonObject param{{"accessToken", accessToken}, {"gameVersion", gameVersion}};
    Gantrel::Call(Method::SdkServerAndRole, param,
                  Handle(&Handler::serverAndRoleCallBack, &Handler::OnServersAndRolesListCallBack, callback));
}

void MainSDK::SdkPingServerList(const List<Ref<QLServerModel>>& servers, const Reply<PingServersResult>& callback) {
    CallForEvent(Method::SdkPing, JsonObject{{"servers", Json::Write(servers)}}, SDKResultName::SdkPingResult,
                 Handle(&Handler::pingCallBack, &Handler::OnPingSeversListCallBack, callback));
}

void MainSDK::StartRecyclePing(const String& host, const String& serverType) {
    Gantrel::Call(Method::SDKStartRecyclePing, JsonObject{{"host", host}, {"serverType", serverType}});
}

void MainSDK::SdkGetCDKeyInfo(const String& roleId, const String& serverId, const String& cdKey,
                              const Reply<CallbackResult>& callback, const String& accessToken) {
    const JsonObject param =
        InData({{"role_id", roleId}, {"server_id", serverId}, {"cdKey", cdKey}, {"access_token", accessToken}});
    Gantrel::Call(Method::SdkGetCDKey, param, Handle(&Handler::cdKeyCallBack, &Handler::OnCDKInfoCallBack, callback));
}

void MainSDK::SdkGetGiftInfo(const String& activityId, const String& processId, bool fromH5,
                             const Reply<GiftExchangeResult>& callback, const String& accessToken,
                             const String& serverId, const String& roleId, const String& fromSource) {
    const JsonObject param = InData({{"access_token", accessToken},
                                     {"activity_id", activityId},
                                     {"process_id", processId},
                                     {"from_H5", fromH5},
                                     {"server_id", serverId},
                                     {"role_id", roleId},
                                     {"from_source", fromSource}});
    Gantrel::Call(Method::SdkGetGift, param,
                  Handle(&Handler::giftExchangeCallBack, &Handler::OnGiftExchangeCallBack, callback));
}

void MainSDK::SetUserInfo(int userType, const String& roleId, const String& serverId) {
    const JsonObject param{{"userType", userType}, {"roleId", roleId}, {"serverId", serverId}};
    Gantrel::Call(Method::SDKSetUserInfo, param);
}

void MainSDK::SdkTrackEvent(const String& eventName, const Any& eventParams) {
    const JsonObject param = OmitNone({{"eventName", eventName}, {"eventParams", eventParams}}, {"eventParams"});
    Gantrel::Call(Method::SdkTrackEvent, param);
}

void MainSDK::SdkTrackSDKEvent(const String& eventName, const Any& eventParams) {
    const JsonObject param = OmitNone({{"eventName", eventName}, {"eventParams", eventParams}}, {"eventParams"});
    Gantrel::Call(Method::SdkTrackSDKEvent, param);
}

void MainSDK::SDKLaunchEvent() {
    Gantrel::Call(Method::SDKLaunchEvent);
}

void MainSDK::SdkLog(int level, const String& content) {
    Gantrel::Call(Method::SdkQLLog, JsonObject{{"level", level}, {"content", content}});
}

void MainSDK::SdkLogException(const String& name, const String& reason, const String& stack, const Any& filter,
                              const Any& extraParams) {
    const JsonObject param =
        OmitNone({{"name", name}, {"reason", reason}, {"stack", stack}, {"filters", filter}, {"params", extraParams}},
                 {"filters", "params"});
    Gantrel::Call(Method::SdkQLLogException, param);
}

void MainSDK::SdkLogExceptionSyn(const String& name, const String& reason, const String& stack) {
    const JsonObject param{{"name", name}, {"reason", reason}, {"stack", stack}};
    Gantrel::Call(Method::SdkQLLogExceptionSyn, param);
}

void MainSDK::SdkAddTags(const Map<String, String>& tagInfo) {
    if (!tagInfo.IsEmpty()) Gantrel::Call(Method::SdkQLAddTags, JsonObject{{"data", tagInfo}});
}

void MainSDK::SdkAddCustomInfo(const Map<String, String>& customInfo) {
    if (!customInfo.IsEmpty()) Gantrel::Call(Method::SdkQLAddCustomInfo, JsonObject{{"data", customInfo}});
}

void MainSDK::SdkUploadFile(const String& path, const String& type, const String& scene, const Any& extraInfo,
                            const Reply<CallbackResult>& callback) {
    const JsonObject data{{"path", path},
                          {"type", type.Str()},
                          {"scene", scene.Str()},
                          {"params", extraInfo ? extraInfo : Any(JsonObject())}};
    Gantrel::Call(Method::SdkQLUploadFile, InData(data),
                  Handle(&Handler::uploadFileCallBack, &Handler::OnUploadFileCallBack, callback));
}

void MainSDK::SdkLogEvent(const String& eventName, const Any& metric, const Any& category, const Any& extraValue) {
    const JsonObject param =
        InData({{"event", eventName}, {"metric", metric}, {"category", category}, {"extraValue", extraValue}});
    Gantrel::Call(Method::SdkQLLogEvent, param);
}

void MainSDK::SetQLPatchVersion(const String& version) {
    Gantrel::Call(Method::SDKSetPatchVersion, JsonObject{{"version", version}});
}

void MainSDK::SDKStartTrace() {
    Gantrel::Call(Method::SDKStartTrace);
}

void MainSDK::SDKEndTrace(const String& launchTag, const String& endActivityName, int64_t maxTimeMs) {
    const JsonObject param{{"launchTag", launchTag}, {"endActivityName", endActivityName}, {"maxTimeMs", maxTimeMs}};
    Gantrel::Call(Method::SDKEndTrace, param);
}

void MainSDK::SDKCancelTrace() {
    Gantrel::Call(Method::SDKCancelTrace);
}

void MainSDK::SDKStartSpan(const String& moduleName, const String& taskName) {
    const JsonObject param{{"moduleName", moduleName}, {"taskName", taskName}};
    Gantrel::Call(Method::SDKStartSpan, param);
}

void MainSDK::SDKEndSpan(const String& moduleName, const String& taskName) {
    const JsonObject param{{"moduleName", moduleName}, {"taskName", taskName}};
    Gantrel::Call(Method::SDKEndSpan, param);
}

void MainSDK::SDKReportTrace(const String& scene) {
    Gantrel::Call(Method::SDKReportThreadCount, JsonObject{{"scene", scene}});
}

void MainSDK::SDKStartCollectCurrent(const String& scene) {
    Gantrel::Call(Method::SDKStartCollectCurrent, JsonObject{{"scene", scene}});
}

void MainSDK::SDKStopCollectCurrent(const String& scene) {
    Gantrel::Call(Method::SDKStopCollectCurrent, JsonObject{{"scene", scene}});
}

String MainSDK::SdkGetDeviceId() {
    return AskText(Method::SDKGetDeviceId, nullptr);
}

String MainSDK::SdkGetInstallId() {
    return AskText(Method::SDKGetInstallId, nullptr);
}

String MainSDK::SdkGetChannel() {
    LogUtils::D("Sdk -- Zemra -- SdkGetChannel");
    return Ask(Method::SDKGetChannel, nullptr, String(""));
}

String MainSDK::SdkGetChannelOp() {
    LogUtils::D("Sdk -- Zemra -- SdkGetChannelOp");
    return Ask(Method::SDKGetChannelOp, nullptr, String(""));
}

String MainSDK::SdkGetSDKVersion() {
    LogUtils::D("Sdk -- Zemra -- SdkGetSDKVersion");
    return Ask(Method::SDKGetSDKVersion, nullptr, String(""));
}

void MainSDK::SDKRequestPermission(const List<String>& permissions, const Ref<IRequestPermissionCallback>& callback) {
    LogUtils::D("SDKRequestPermission");
    const JsonObject param{{"permissions", Required(permissions)}};
    ListenPermissionResult(callback);
    ListenPrivacyResult(callback);
    Gantrel::Call(Method::SDKRequestPermissions, param);
}

void MainSDK::ListenPermissionResult(const Ref<IRequestPermissionCallback>& callback) {
    Gantrel::Listen(SDKResultName::SDKRequestPermissionsResult,
                    Handle(&Handler::permissionRequestCallback, &Handler::OnPermissionCallBack, callback));
}

void MainSDK::ListenPrivacyResult(const Ref<IRequestPermissionCallback>& callback) {
    Gantrel::Listen(SDKResultName::SDKPrivacyResult,
                    Handle(&Handler::permissionRequestCallback, &Handler::OnPrivacyCallBack, callback));
}

void MainSDK::SDKRequestAppTracking() {
    LogUtils::D("SDKRequestAppTracking");
    Gantrel::Call(Method::SDKRequestAppTracking);
}

bool MainSDK::SDKIsAvailable(const String& apiName) {
    LogUtils::D("Sdk -- Zemra --IsAvaliable");
    return Ask(Method::SDKIsAvaliable, JsonObject{{"apiName", apiName}}, false);
}

void MainSDK::SDKSetGameInfo(const Any& gameInfo) {
    LogUtils::D("Sdk -- Zemra --SDKSetGameInfo");
    Gantrel::Call(Method::SDKSetGameInfo, JsonObject{{"gameInfo", gameInfo}});
}

void MainSDK::SdkChangeLanguage(const String& language) {
    Gantrel::Call(Method::SdkSetLanguage, JsonObject{{"language", language}});
}

void MainSDK::SdkOnExit(const Reply<OnExitResult>& callback) {
    LogUtils::D("Sdk -- Zemra -- onExit");
    Gantrel::Call(Method::SdkOnExit, nullptr, Handle(&Handler::onExitCallBack, &Handler::OnExitCallBack, callback));
}

void MainSDK::SdkSetDebugMode(bool debug) {
    Gantrel::Call(Method::SDKSetDebugMode, JsonObject{{"debug", debug}});
}

void MainSDK::SdksetDebug(bool enable) {
    Gantrel::Call(Method::SdksetDebug, JsonObject{{"enable", enable}});
}

void MainSDK::SdksetKeshEnable(bool enable, const String& keshHeader) {
    const JsonObject param{{"enable", enable}, {"keshHeader", keshHeader}};
    Gantrel::Call(Method::SdksetKeshEnable, param);
}

void MainSDK::SdksetSandboxEnable(bool enable) {
    Gantrel::Call(Method::SdksetSandboxEnable, JsonObject{{"enable", enable}});
}

bool MainSDK::SdkIsDebugEnable() {
    return Ask(Method::SdkIsDebugEnable, nullptr, false);
}

bool MainSDK::SdkIsKeshEnable() {
    return Ask(Method::SdkIsKeshEnable, nullptr, false);
}

bool MainSDK::SdkIsSandboxEnable() {
    return Ask(Method::SdkIsSandboxEnable, nullptr, false);
}

int MainSDK::SdkFetchNetState() {
    return Ask(Method::SDKFetchNetState, nullptr, -1);
}

void MainSDK::SdkBatteryRegisterReceiver(const Reply<BatteryInfoCallbackResult>& callback) {
    CallForEvent(Method::SdkBatteryRegister, nullptr, SDKResultName::SdkBatteryRegisterResult,
                 Handle(&Handler::batteryCallbackResult, &Handler::OnBatteryInfoCallBack, callback));
}

void MainSDK::SdkBatteryUnregisterReceiver() {
    EndEvents(Method::SdkBatteryUnregister, SDKResultName::SdkBatteryRegisterResult);
}

bool MainSDK::SdkIsCharging() {
    return Ask(Method::SdkIsCharging, nullptr, false);
}

double MainSDK::SdkBatteryLevel() {
    return AskNumber(Method::SdkBatteryLevel);
}

void MainSDK::SdkHeadsetRegisterReceiver(const Reply<HeadsetInfoCallbackResult>& callback) {
    CallForEvent(Method::SdkHeadsetRegister, nullptr, SDKResultName::SdkHeadsetRegisterResult,
                 Handle(&Handler::headsetCallbackResult, &Handler::OnHeadsetInfoCallBack, callback));
}

void MainSDK::SdkHeadsetUnregisterReceiver() {
    EndEvents(Method::SdkHeadsetUnregister, SDKResultName::SdkHeadsetRegisterResult);
}

bool MainSDK::SdkIsHeadsetPlugged() {
    return Ask(Method::SdkIsHeadsetPlugged, nullptr, false);
}

double MainSDK::SdkScreenBrightness() {
    return AskNumber(Method::SdkScreenBrightness);
}

void MainSDK::SdkSetScreenBrightness(float brightness) {
    Gantrel::Call(Method::SdkSetScreenBrightness, JsonObject{{"brightness", double(brightness)}});
}

void MainSDK::SdkShowWebViewController(const String& title, const String& url, const String& source, int orientation,
                                       const Reply<CallbackResult>& callback) {
    const JsonObject param =
        InData({{"title", title}, {"url", url}, {"fromSource", source}, {"orientation", orientation}});
    if (!callback) return Gantrel::Call(Method::SDKShowWebViewController, param);
    CallForEvent(Method::SDKShowWebViewWithCallbackController, param, SDKResultName::SDKWebViewExitResult,
                 Handle(&Handler::webViewExitCallback, &Handler::OnWebViewExitCallback, callback));
}

void MainSDK::SdkGetBulletins(const String& openId, const String& language, const String& region, int scene,
                              const Reply<BulletinRet>& callback, const String& serverId, const String& zoneId,
                              const String& roleId, const Any& extraInfo) {
    const JsonObject param = InData(OmitNone({{"openId", openId},
                                              {"serverId", serverId},
                                              {"zoneId", zoneId},
                                              {"language", language},
                                              {"scene", scene},
                                              {"region", region},
                                              {"extraInfo", extraInfo ? Json::Write(extraInfo) : nullptr},
                                              {"roleId", roleId}},
                                             {"serverId", "zoneId", "extraInfo", "roleId"}));
    Gantrel::Call(Method::SDKGetBulletins, param,
                  Handle(&Handler::bulletinCallBack, &Handler::OnRequestBulletinCallBack, callback));
}

void MainSDK::SdkRegisterDeepLink(const String& url) {
    Gantrel::Call(Method::SdkRegisterDeepLink, JsonObject{{"url", url}});
}

Ref<QLLocationModel> MainSDK::SdkGetLocation() {
    return SdkUtil::ToObject<QLLocationModel>(AskText(Method::SdkGetLocation, nullptr));
}

void MainSDK::SdkGetLocationByIp(const Reply<LocationResult>& callback) {
    Gantrel::Call(Method::SdkGetLocationByIp, JsonObject(),
                  Handle(&Handler::LocationCallBack, &Handler::OnLocationCallBack, callback));
}

bool MainSDK::SdkRegisterExperiment(const String& key, const String& description, const String& owner,
                                    const String& defaultValue) {
    const JsonObject param =
        InData({{"key", key}, {"description", description}, {"owner", owner}, {"defaultValue", defaultValue}});
    return Ask(Method::SdkRegisterExperiment, param, false);
}

String MainSDK::SdkGetExperimentValue(const String& key, bool withExposure) {
    const JsonObject param{{"key", key}, {"withExposure", withExposure}};
    return AskText(Method::SdkGetExperiment, param);
}

void MainSDK::SdkShowFloatingView() {
    Gantrel::Call(Method::SdkShowFloating);
}

void MainSDK::SdkHideFloatingView() {
    Gantrel::Call(Method::SdkHideFloating);
}

} // namespace Quillon
