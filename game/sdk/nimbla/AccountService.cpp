/*
 * Sends account requests to the native SDK and translates its records into the types the game
 * uses. Logins of whichever kind, and also binding without UI, forced binding and unbinding, share
 * one reply: OnLogin stores the account in _accountInfo and tells LoginEvent. Logout works
 * likewise through OnLogout and LogoutEvent, so subscribers have to be added before the request.
 * The other queries answer the delegate passed to them and leave _accountInfo alone. The
 * converters at the end map native numbers and records, with a fallback for numbers out of range.
 */
#include "game/sdk/nimbla/AccountService.h"

#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/MainSDK.h"

using namespace Quillon;

namespace Nimbla {

namespace {

using Tools = AccountInnerTools;

int NativeNumber(AccountType type) {
    return int(Tools::Convert(type));
}

// Token and OpenID can be written without a check because Convert returns an account even for a
// null user. Records that bring no open ID leave it null, and the caller has to ask the SDK for
// it.
Ref<AccountInfo> AccountOf(const Ref<QLUserInfo>& user, const String& token, const String& openId = nullptr) {
    const Ref<AccountInfo> account = Tools::Convert(user);
    account->Token = token;
    account->OpenID = openId;
    return account;
}

// A template because creating, changing and querying a code answer with three different record
// types that share these two field names.
template <class Record>
Reply<Record> ForwardCode(const AccountFetchSuccessionCodeDelegate& callback) {
    return Forward<Record>(callback, &Record::successionId, &Record::successionCode);
}

} // namespace

void AccountService::AddLoginEvent(const AccountLoginEventHandler& handler) {
    LoginEvent.Add(handler);
}

void AccountService::RemoveLoginEvent(const AccountLoginEventHandler& handler) {
    LoginEvent.Remove(handler);
}

void AccountService::AddLogoutEvent(const AccountLogoutEventHandler& handler) {
    LogoutEvent.Add(handler);
}

void AccountService::RemoveLogoutEvent(const AccountLogoutEventHandler& handler) {
    LogoutEvent.Remove(handler);
}

void AccountService::LoginWithUI() {
    GLog::LogInfo("LoginWithUI");
    nimbla->SdkLogin(AsLogin());
}

void AccountService::Logout() {
    GLog::LogInfo("Logout");
    nimbla->SdkLogoutAccount({this, &AccountService::OnLogout});
}

// Reads the SDK's own record and does not touch _accountInfo, so calling it does not make
// HasLogined true.
Ref<AccountInfo> AccountService::GetLoginRecord() {
    return Tools::Convert(nimbla->SdkGetLoginResult());
}

bool AccountService::HasLogined() {
    // The SDK is asked only when all three values are there. After OnLogout has emptied them the
    // answer is false, whatever state the SDK reports. _accountInfo itself is read unchecked here
    // and in OnLogout, so it must not be null.
    if (_accountInfo->OpenID.IsEmpty() || _accountInfo->UserID.IsEmpty() || _accountInfo->Token.IsEmpty()) return false;
    return nimbla->SdkGetLoginState();
}

void AccountService::DoAction(const Ref<AccountAction>& accountAction) {
    // Other kinds of action are ignored without an error.
    if (const auto action = accountAction.As<EnableFacebookAction>())
        nimbla->SdkSetupFacebookAutoEnabled(action->Enable);
}

bool AccountService::CanAutoLogin() {
    return nimbla->SdkCanAutoLogin();
}

void AccountService::LoginWithoutUI(AccountType accountType) {
    // Auto must be dealt with before NativeNumber, since the native side has no such type and
    // offers a call of its own for it.
    if (accountType == AccountType::Auto) {
        GLog::LogInfo("AutoLogin");
        return nimbla->SdkAutoLoginInterface(AsLogin());
    }
    GLog::LogInfoFormat("ThirdPartyAuthLogin: {0}", {accountType});
    nimbla->SdkAuthLoginInterface(NativeNumber(accountType), AsLogin());
}

void AccountService::GuestLogin(bool resetGuestAccount) {
    GLog::LogInfo(resetGuestAccount ? "resetGuestAccount" : "GuestLogin");
    // The two cases are separate native calls, not one call with a flag, but both answer through
    // OnLogin.
    if (resetGuestAccount) nimbla->SdkMultiGuestLoginInterface(AsLogin());
    else nimbla->SdkGuestLoginInterface(AsLogin());
}

void AccountService::LoginWithSuccessionCode(const String& successionID, const String& successionCode) {
    // Only the ID is logged. The code is the other half of what it takes to log in, so it stays
    // out of the log.
    GLog::LogInfo("LoginWithSuccessionCode, successionID: " + successionID);
    nimbla->SdkSuccessionCodeLoginInterface(successionID, successionCode, AsLogin());
}

void AccountService::SwitchLogin(const String& userID) {
    GLog::LogInfo("Switch Account Login, userID: " + userID);
    nimbla->SdkSwitchLoginInterface(userID, AsLogin());
}

void AccountService::GenerateSuccessionCode(const String& successionCode,
                                            const AccountFetchSuccessionCodeDelegate& callback) {
    GLog::LogDebug("GenerateSuccessionCode");
    nimbla->SdkCreateSuccessionCodeInterface(successionCode, ForwardCode<CreateSuccessionResult>(callback));
}

void AccountService::ChangeSuccessionCode(const String& successionCode,
                                          const AccountFetchSuccessionCodeDelegate& callback) {
    GLog::LogDebug("ChangeSuccessionCode");
    nimbla->SdkChangeSuccessionCodeInterface(successionCode, ForwardCode<ChangeSuccessionResult>(callback));
}

void AccountService::QuerySuccessionCode(const AccountFetchSuccessionCodeDelegate& callback) {
    GLog::LogDebug("QuerySuccessionCode");
    nimbla->SdkQuerySuccessionCodeInterface(ForwardCode<QuerySuccessionResult>(callback));
}

void AccountService::GetHistoryUsers(const AccountFetchHistoryUsersDelegate& callback) {
    GLog::LogInfo("GetHistoryUsers");
    const auto onAnswer = [callback](const Ref<HistoryUserResult>& answer) {
        const List<Ref<AccountInfo>> accounts;
        // These accounts have neither Token nor OpenID, because converting a bare user sets
        // neither. To use one, pass its UserID to SwitchLogin.
        for (const Ref<QLUserInfo>& user : answer->userInfos) accounts.Add(Tools::Convert(user));
        Tell(callback, InnerTools::ConvertToResult(answer), accounts);
    };
    nimbla->SdkHistoryUsers({this, onAnswer});
}

bool AccountService::DeleteHistoryUser(const String& userID) {
    GLog::LogInfo("Delete user: " + userID);
    return nimbla->SdkDeleteUser(userID);
}

void AccountService::BindThirdPartyWithoutUI(AccountType type) {
    GLog::LogInfoFormat("ThirdPartyAuthBind: {0}", {type});
    // Remembered for ForceMultipleBind, which is given only the player's decision and not the type
    // it concerns.
    _lastBindType = type;
    // The answer is handled as a login: on success it replaces _accountInfo, and LoginEvent
    // subscribers hear of it.
    nimbla->SdkAuthBindInterface(NativeNumber(type), AsLogin());
}

void AccountService::BindThirdPartyWithUI(const AccountBindAccountDelegate& callback) {
    GLog::LogInfo("bind");
    // Unlike the binding without UI, this answer goes to the caller's delegate alone: LoginEvent
    // stays silent and _accountInfo is not replaced.
    const auto onAnswer = [this, callback](const Ref<BindLoginResultRet>& answer) {
        const Ref<AccountInfo> account = Tools::Convert(answer);
        // The bind record brings no open ID, so Convert leaves it null and it is fetched from the
        // SDK.
        account->OpenID = nimbla->SdkGetSdkOpenId();
        // The native bindType is shifted by one on the way, so 3 becomes 4. A bindStatus of 1
        // means an unbinding, and other values count as a binding.
        Tell(callback, InnerTools::ConvertToResult(answer), account, Tools::Convert(QLUserType(answer->bindType)),
             answer->bindStatus == 1 ? BindOrUnbindOperation::Unbind : BindOrUnbindOperation::Bind);
    };
    // The binding itself is started inside this log statement, so removing the line would remove
    // the call.
    GLog::LogInfoFormat("SdkBind: {0}", {nimbla->SdkBind({this, onAnswer})});
}

// Follows a BindThirdPartyWithoutUI that ran into an account bound elsewhere, and uses the type
// stored there. Binding with UI does not set that type.
void AccountService::ForceMultipleBind(bool force) {
    GLog::LogInfo("ForceMultipleBind");
    GLog::LogInfoFormat("User type: {0}, force bind: {1}", {_lastBindType, force});
    nimbla->SdkHandleMultipleBindError(NativeNumber(_lastBindType), force, AsLogin());
}

void AccountService::Unbind(AccountType type) {
    GLog::LogInfoFormat("User type: {0}", {type});
    nimbla->SdkUnbindInterface(NativeNumber(type), AsLogin());
}

bool AccountService::HasPassedAgeGate() {
    return nimbla->SdkQueryAgeGateStatus();
}

void AccountService::FetchCheckAgeGateInfo(const AccountFetchCheckAgeGateInfoDelegate& callback) {
    GLog::LogDebug("FetchCheckAgeGateInfo");
    using Answer = JudgeAgeGateResult;
    // The window type needs converting, so a function stands where the other values use a plain
    // field. The order below has to match the delegate's parameters: timestamp, window type, age
    // limit, cooling period.
    const auto window = [](const Answer& answer) { return Tools::ConvertAgeGateWindowType(answer.windowType); };
    nimbla->SdkJudgeAgeGate(ForwardSafely<Answer>(callback, &Answer::currentTimestamp, window, &Answer::limitAge,
                                                  &Answer::isInCoolingPeriod));
}

void AccountService::ModifyAgeGateStatus(bool status) {
    nimbla->SdkModifyAgeGateStatus(status);
}

void AccountService::ShowAgeGatePanel(const AccountShowAgeGatePanelDelegate& callback) {
    nimbla->SdkAgeGateInterface(ForwardSafely<AgeGateResult>(callback, &AgeGateResult::result));
}

void AccountService::QueryOpenIDByUserID(const String& userID, const QueryOpenIDDelegate& callback) {
    nimbla->SdkQuerySdkOpenId(userID, ForwardSafely<QuerySdkOpenIdResult>(callback, &QuerySdkOpenIdResult::sdkOpenId));
}

Quillon::Reply<Quillon::LoginResultRet> AccountService::AsLogin() {
    return {this, &AccountService::OnLogin};
}

// Tells LoginEvent exactly once on each of its three paths. On both error paths the account passed
// is null and _accountInfo keeps its earlier value, so a failed switch does not wipe the current
// account.
void AccountService::OnLogin(const Ref<Quillon::LoginResultRet>& ret) {
    GLog::LogInfo("LoginResult: " + ret->ToString());
    if (!ret->IsSuccess()) {
        GLog::LogError("Login Failed");
        return Tell(LoginEvent, InnerTools::ConvertToResult(ret), nullptr);
    }
    const Ref<QLUserInfo> user = ret->userInfo;
    // A success without a user is turned into an error, so subscribers who see a success can count
    // on an account.
    if (!user) {
        const String complaint = "Login success, but ret.userInfo == null";
        GLog::LogError(complaint);
        return Tell(LoginEvent, New<Result>(ErrorCode::AccountUserInfoNullError, complaint), nullptr);
    }
    // Stored before the event is raised, so that a subscriber who calls HasLogined is answered for
    // the new account.
    _accountInfo = AccountOf(user, ret->token, nimbla->SdkGetSdkOpenId());
    GLog::LogDebug("Login Success. UserID:" + user->userId + " OpenID:" + _accountInfo->OpenID);
    GLog::LogDebugFormat("==userInfo==: {{isGuest:{0}, userType:{1}, isVerified:{2}, channel:{3}, channelId:{4}}}",
                         {user->isGuest, user->userType, user->isVerified, user->channel, user->channelId});
    Tell(LoginEvent, New<Result>(ErrorCode::Success, "Login Success!"), _accountInfo);
}

void AccountService::OnLogout(const Ref<Quillon::CallbackResult>& ret) {
    GLog::LogInfo("LogoutResult: " + ret->ToString());
    if (ret->IsSuccess()) GLog::LogDebug("Logout Success.");
    else GLog::LogError("Logout Failed.");
    // Runs after a failed logout too. The object is emptied in place, not replaced, so anyone who
    // kept the reference passed at login sees it go blank as well.
    _accountInfo->OpenID = _accountInfo->UserID = _accountInfo->Token = nullptr;
    _accountInfo->BindedUserInfoCollection = nullptr;
    Tell(LogoutEvent, InnerTools::ConvertToResult(ret));
}

// The native side has no `Auto`, and so counts one lower.
AccountType AccountInnerTools::Convert(Quillon::QLUserType old) {
    // Native number 3 becomes 4 here, for example. A result outside Guest to Apple becomes None
    // instead of an undefined enum value.
    return Within(int(old) + 1, AccountType::Guest, AccountType::Apple, AccountType::None);
}

// The reverse shift, so 4 goes back to 3. The two conversions must be changed together.
Quillon::QLUserType AccountInnerTools::Convert(AccountType type) {
    using enum QLUserType;
    return Within(int(type) - 1, QLUserTypeGuest, QLUsertypeApple, QLUserTypeNone);
}

// Does not return null: without a user the account has an empty UserID and an empty list of linked
// accounts, so callers can fill in further fields directly.
Ref<AccountInfo> AccountInnerTools::Convert(const Ref<Quillon::QLUserInfo>& ret) {
    const auto account = New<AccountInfo>();
    account->UserID = ret ? ret->userId : "";
    account->BindedUserInfoCollection = {};
    if (!ret) return account;
    account->AccountType = Convert(ret->userType);
    account->IsGuest = ret->isGuest;
    account->IsVerified = ret->isVerified;
    // Null entries are skipped because the conversion of a link reads its fields unchecked.
    for (const Ref<QLConnectInfo>& linked : ret->connectInfos)
        if (linked) account->BindedUserInfoCollection.Add(Convert(linked));
    return account;
}

Ref<AccountInfo> AccountInnerTools::Convert(const Ref<Quillon::LoginResultRet>& ret) {
    return AccountOf(ret->userInfo, ret->token);
}

Ref<AccountInfo> AccountInnerTools::Convert(const Ref<Quillon::BindLoginResultRet>& ret) {
    return AccountOf(ret->userInfo, ret->token);
}

Ref<AccountInfo> AccountInnerTools::Convert(const Ref<Quillon::LoginResultFullRet>& ret) {
    // The only one of the four login record conversions that accepts a null record, for which it
    // gives a blank account.
    return ret ? AccountOf(ret->userInfo, ret->token, ret->sdkOpenId) : New<AccountInfo>();
}

Ref<AccountInfo> AccountInnerTools::Convert(const Ref<Quillon::LoginWithPoorNetworkResultRet>& ret) {
    return AccountOf(ret->userInfo, ret->token, ret->sdkOpenId);
}

Ref<UserDetailInfo> AccountInnerTools::Convert(const Ref<Quillon::QLConnectInfo>& info) {
    // The pairs join fields whose names differ on the two sides. The account type is set apart
    // from them, since its number has to be shifted.
    const auto detail = CopyAs<UserDetailInfo>(info, {{"PassportUserID", "puid"}, {"AvatarUrl", "avatar_url"}});
    detail->AccountType = Convert(info->user_type);
    return detail;
}

RealNameAuthLevel AccountInnerTools::Convert(Quillon::RealNameAuthLevel level) {
    // No shift here, as both enums use the same numbers; a level outside Low to High becomes
    // Default.
    return Within(int(level), RealNameAuthLevel::Low, RealNameAuthLevel::High, RealNameAuthLevel::Default);
}

Ref<RealNameAuthResult> AccountInnerTools::Convert(const Ref<Quillon::RealNameAuthRet>& ret) {
    const auto result = New<RealNameAuthResult>();
    result->AuthLevel = Convert(ret->authLevel);
    result->Age = ret->age;
    result->AntiAdditionTips = ret->anti_addiction_tips;
    return result;
}

Ref<RealNameStatus> AccountInnerTools::Convert(const Ref<VerifiedResult>& ret) {
    return CopyAs<RealNameStatus>(ret);
}

Ref<Result> AccountInnerTools::ConvertAccountError(int error, const String& message) {
    return New<Result>(error, message);
}

Ref<Result> AccountInnerTools::ConvertAccountServerError(int error, const String& message) {
    return New<Result>(error, message);
}

void AccountInnerTools::ConvertBindAccountType(int type, Out<AccountType> bindAccountType,
                                               Out<BindOrUnbindOperation> operation) {
    using enum AccountType;
    using enum BindOrUnbindOperation;
    // The position in the list is the native number. So 0 is Phone with Bind, 2 is Zib with Unbind
    // and 3 is Pelmora with Bind, while 7 lies past the end and gives None with Bind. A new pair
    // has to extend both this list and the test for unbinding.
    const List<AccountType> kinds{Phone, Zib, Zib, Pelmora, Pelmora, Apple, Apple};
    bindAccountType = kinds.HasIndex(type) ? kinds[type] : None;
    operation = type == 2 || type == 4 || type == 6 ? Unbind : Bind;
}

AgeGateWindowType AccountInnerTools::ConvertAgeGateWindowType(int oldWindowType) {
    using enum AgeGateWindowType;
    // Numbers are taken as they are from Date to NotCheckedPassAgeGate, and others become
    // Undefined.
    return Within(oldWindowType, Date, NotCheckedPassAgeGate, Undefined);
}

} // namespace Nimbla
