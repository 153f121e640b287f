/*
 * Runs logins, logouts, succession codes and the age check through the account service, and turns
 * its answers into the game's callbacks. A login or logout subscribes to an event, starts the
 * request, and unsubscribes when the answer comes. Its callback waits in a member meanwhile, as
 * does that of the age check, while the other requests carry theirs inside a lambda. Several
 * failures are only logged or dropped, so a caller cannot count on an answer each time.
 */
#include "game/sdk/managers/SDKLoginManager.h"

#include "engine/device/Device.h"
#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/nimbla/DeviceServices.h"

using Nimbla::Account;
using Nimbla::AccountType;

namespace Quillon::SDKManagement {

// The logins below go through `Account::Service()` and do not wait for this.
bool SDKLoginManager::Init() {
    if (!m_SDK) m_SDK = QuillonMgr::instance()->SDK;
    return true;
}

bool SDKLoginManager::SDKCanAutoLogin() {
    return Account::Service()->CanAutoLogin();
}

void SDKLoginManager::SDKLoginWithUI(const Reply<Model::SDKLoginResult>& loginCallback) {
    Log::Info("SDKLoginWithUI");
    // Stored before the login starts, in case the answer comes at once. The other logins take no
    // callback, and their success is told to the one left here.
    m_LoginCallback = loginCallback;
    Subscribe()->LoginWithUI();
}

void SDKLoginManager::SDKAutoLoginWithoutUI() {
    Subscribe()->LoginWithoutUI(AccountType::Auto);
}

void SDKLoginManager::SDKLoginWithoutUI(const String& accountType) {
    // The spelling must match exactly: `KaKao` gives `KakaoTalk`, but `Kakao` gives `None`, and
    // the login is requested with that.
    const Map<String, AccountType> kinds{{"Facebook", AccountType::Facebook}, {"Google", AccountType::Google},
                                         {"LINE", AccountType::Line},         {"VK", AccountType::VK},
                                         {"KaKao", AccountType::KakaoTalk},   {"Twitter", AccountType::Twitter}};
    Subscribe()->LoginWithoutUI(kinds.Get(accountType, AccountType::None));
}

void SDKLoginManager::SDKSwitchLogin(const String& userId) {
    Subscribe()->SwitchLogin(userId);
}

void SDKLoginManager::SDKSuccessionCodeLogin(const String& succesionID, const String& successionCode) {
    Subscribe()->LoginWithSuccessionCode(succesionID, successionCode);
}

void SDKLoginManager::SDKGuestLogin() {
    Subscribe()->GuestLogin(false);
}

void SDKLoginManager::GuestLoginCallback(const Ref<LoginResultRet>& ret) {
    Log::Info("The guest login has {}", ret->IsSuccess() ? "succeeded" : "failed");
}

// Adds the handler before it hands out the service, so a login started on the result cannot be
// answered unheard. Call it once for each login, as `OnSDKLogin` takes the handler off again.
Ref<Nimbla::IAccountService> SDKLoginManager::Subscribe() {
    Account::Service()->AddLoginEvent({this, &SDKLoginManager::OnSDKLogin});
    return Account::Service();
}

void SDKLoginManager::OnSDKLogin(const Ref<Nimbla::Result>& ret, const Ref<Nimbla::AccountInfo>& info) {
    // Comes before every return, so a failure leaves no handler behind. It also comes before the
    // callback, which may start a new login whose handler must stay.
    Account::Service()->RemoveLoginEvent({this, &SDKLoginManager::OnSDKLogin});
    // A failed login ends in the log; the callback is not told.
    if (!ret->IsSuccess()) return Log::Info("OnSDKLogin: {}", ret->ToString());
    Log::Info("OnSDKLogin: userId={}", info->UserID);
    if (!m_LoginCallback) return;

    const auto app = Nimbla::App::Service();
    // The first argument marks success, the only case that gets here. The channel values come from
    // the app service, the rest from the account.
    const auto result = New<Model::SDKLoginResult>(true, info->OpenID, info->Token, int(info->AccountType),
                                                   info->IsGuest, info->IsVerified, info->UserID, app->Channel(),
                                                   app->ChannelOp(), info->BindedUserInfoCollection);
    Log::Info("{}", result->ToString());
    // The callback stays stored, so a later `SDKSwitchLogin` reports to it as well.
    m_LoginCallback(result);
}

void SDKLoginManager::SDKLogout(const Callback<void(bool)>& logoutCallback) {
    Log::Info("SDKLogout: HasLogined={}", Account::Service()->HasLogined());
    m_LogoutCallback = logoutCallback;
    // Subscribed before the request, for the same reason as in `Subscribe`.
    Account::Service()->AddLogoutEvent({this, &SDKLoginManager::OnSDKLogout});
    Account::Service()->Logout();
}

void SDKLoginManager::OnSDKLogout(const Ref<Nimbla::Result>& result) {
    Account::Service()->RemoveLogoutEvent({this, &SDKLoginManager::OnSDKLogout});
    Log::Info("OnSDKLogout: {}", result->ToString());
    // Unlike a login, a failed logout is reported too, as false.
    m_LogoutCallback(result->IsSuccess());
}

void SDKLoginManager::SDKGetHistoryUser(const Callback<void(const List<Ref<Nimbla::AccountInfo>>&)>& onGetHistoryUser) {
    const auto answer = [onGetHistoryUser](const Ref<Nimbla::Result>& result,
                                           const List<Ref<Nimbla::AccountInfo>>& accounts) {
        // A failure is dropped: the caller gets no list, not even an empty one.
        if (result->IsSuccess()) onGetHistoryUser(accounts);
    };
    Account::Service()->GetHistoryUsers({this, answer});
}

void SDKLoginManager::DeleteHistoryUser(const String& userId) {
    Account::Service()->DeleteHistoryUser(userId);
}

void SDKLoginManager::SDKGenerateSuccessionCode(
    const String& successionCode, const CodeCallback& onGenerateCodeSuccess,
    const Callback<void(int code, const String& message)>& onGenerateCodeFailed) {
    // Each answer runs exactly one of the two callbacks. They are copied in, because the request
    // can outlive this call.
    const auto answer = [=](const Ref<Nimbla::Result>& result, const String& id, const String& code) {
        if (result->IsSuccess()) onGenerateCodeSuccess(id, code);
        else onGenerateCodeFailed(result->Error, result->Message);
    };
    Account::Service()->GenerateSuccessionCode(successionCode, {this, answer});
}

void SDKLoginManager::SDKQuerySuccessionCode(
    const Callback<void(bool success, const String& id, const String& code, int error, const String& message)>&
        onQuerySuccessionCode) {
    const auto answer = [=](const Ref<Nimbla::Result>& result, const String& id, const String& code) {
        // Success and failure share one callback, so `success` has to be read before `id` and
        // `code` are used.
        onQuerySuccessionCode(result->IsSuccess(), id, code, result->Error, result->Message);
    };
    Account::Service()->QuerySuccessionCode({this, answer});
}

void SDKLoginManager::SDKChangeSuccessionCode(const String& successionCode,
                                              const CodeCallback& onChangeSuccessionCode) {
    const auto answer = [=](const Ref<Nimbla::Result>& result, const String& id, const String& code) {
        // Only a successful change is told.
        if (result->IsSuccess()) onChangeSuccessionCode(id, code);
    };
    Account::Service()->ChangeSuccessionCode(successionCode, {this, answer});
}

void SDKLoginManager::SDKBindThirdPartyWithUI() {
    // The outcome goes to the log alone; no caller learns of it.
    const auto answer = [](const Ref<Nimbla::Result>& result, const Ref<Nimbla::AccountInfo>& info, AccountType type,
                           Nimbla::BindOrUnbindOperation operation) {
        Log::Info("{} {} for the user {}: {}", EnumName(operation), EnumName(type), info->UserID, result->ToString());
    };
    Account::Service()->BindThirdPartyWithUI({this, answer});
}

void SDKLoginManager::SDKBindThirdPartyWithoutUI() {}

// Lets the callback run only for a player who has passed the age gate. If that is already known,
// it runs at once, inside this call. Otherwise `OnAgeGateInfo` and then `OnAgeGatePanel` must both
// succeed first, and the callback waits in a member across these two answers.
void SDKLoginManager::CheckHasPassedAgeGate(const Callback<void()>& checkAgeCallback) {
    if (Account::Service()->HasPassedAgeGate()) return checkAgeCallback();
    m_checkAgeCallback = checkAgeCallback;
    Account::Service()->FetchCheckAgeGateInfo({this, &SDKLoginManager::OnAgeGateInfo});
}

void SDKLoginManager::OnAgeGateInfo(const Ref<Nimbla::Result>& result, int64_t timestamp,
                                    Nimbla::AgeGateWindowType windowType, int limitAge, bool isCooling) {
    if (!result->IsSuccess()) return Log::Info("The age check has failed: {}", result->ToString());
    Log::Info("Age check: time={}, window={}, limitAge={}, cooling={}", timestamp, EnumName(windowType), limitAge,
              isCooling);
    // With no kind of window, or while cooling, no panel is shown and the check ends without the
    // callback.
    if (windowType == Nimbla::AgeGateWindowType::Undefined || isCooling) return;
    Account::Service()->ShowAgeGatePanel({this, &SDKLoginManager::OnAgeGatePanel});
}

void SDKLoginManager::OnAgeGatePanel(const Ref<Nimbla::Result>& ret, bool isPassAgeGate) {
    if (!ret->IsSuccess()) return Log::Info("The age panel has failed: {}", ret->ToString());
    // Both outcomes are recorded, a refusal too. This comes before the callback, so what that
    // starts finds the status already handed over.
    Account::Service()->ModifyAgeGateStatus(isPassAgeGate);
    if (isPassAgeGate) m_checkAgeCallback();
}

void SDKLoginManager::logoutCallback(const Ref<CallbackResult>& ret) {}

void SDKLoginManager::realNameCallback(const Ref<RealNameAuthRet>& ret) {}

void SDKLoginManager::bindCallback(const Ref<BindIndependentResult>& ret) {}

// Logs out of the SDK on a phone or tablet, then out of the game. Elsewhere the SDK's part is left
// out and the game's follows at once.
void SDKLoginManager::GameWrapCallSDKLogout() {
    LogManager::Log("SDKLoginManager.GameWrapCallSDKLogout");
    if (!Device::IsMobile()) return OnGameWrapCallSDKLogout();
    // Goes on after a failed SDK logout as well, so the player still leaves the game. It captures
    // nothing and so needs no owner.
    const auto goOn = [](bool isLoggedOut) {
        LogManager::Log(isLoggedOut ? "The account is logged out" : "The account could not be logged out");
        GameNimblaMgr::SetUserInfo();
        OnGameWrapCallSDKLogout();
    };
    instance()->SDKLogout({nullptr, goOn});
}

// The shared end of both ways: the lobby is told to disconnect first, then the logout packet is
// requested.
void SDKLoginManager::OnGameWrapCallSDKLogout() {
    MessageManager::SendMessageImmediate(MessageID::Call_Net_Disconnect_Lobby);
    MessageManager::SendMessageImmediate(MessageID::Request_Net_Packet, New<Network::Packet_UserLogout>());
}

// A finished logout closes the whole application, not just the session.
void SDKLoginManager::OnGameWrapUserLogoutFinish() {
    LogManager::Log("SDKLoginManager.OnGameWrapUserLogoutFinish");
    GameUtil::ApplicationQuit();
}

} // namespace Quillon::SDKManagement
