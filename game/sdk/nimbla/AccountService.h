#pragma once

#include "game/sdk/nimbla/ServiceProvider.h"
#include "game/sdk/quillon/records/AccountResults.h"

namespace Nimbla {

enum class AccountType {
    None,
    Auto,
    Guest,
    Phone,
    Pelmora,
    Zib,
    Google,
    Facebook,
    Twitter,
    Line,
    KakaoTalk,
    VK,
    Apple,
};

enum class BindOrUnbindOperation { Bind, Unbind };
enum class AgeGateWindowType { Undefined, Date, Age, BirthYear, CheckedPassAgeGate, NotCheckedPassAgeGate };
enum class AccountActionType { EnableFacebook = 1 };
enum class RealNameAuthLevel { Default, Low, Medium, High };
enum class RealNameAuthType { DeterminedByServer, CanSkipAuth = 2, EnforceAuth };

/// An account of another platform that is linked to the publisher's.
class UserDetailInfo : public Object {
public:
    int64_t PassportUserID = 0;
    Nimbla::AccountType AccountType{};
    String NickName;
    String AvatarUrl;
};

class AccountInfo : public Object {
public:
    Nimbla::AccountType AccountType{};
    String OpenID;
    String Token; // never to be logged
    String UserID;
    bool IsVerified = false;
    bool IsGuest = false;
    List<Ref<UserDetailInfo>> BindedUserInfoCollection = nullptr;
};

class RealNameAuthResult : public Object {
public:
    RealNameAuthLevel AuthLevel{};
    int Age = 0;
    String AntiAdditionTips;
};

class RealNameStatus : public Object {
public:
    bool IsVerified = false;
    String RealName;
    String IdentityNumber;
};

class AccountAction : public Object {
public:
    AccountActionType ActionType{};
};

class EnableFacebookAction : public AccountAction {
public:
    explicit EnableFacebookAction(bool enable) : Enable(enable) { ActionType = AccountActionType::EnableFacebook; }

    bool Enable;
};

using AccountLoginEventHandler = ResultCallback<const Ref<AccountInfo>&>; // none after a failure
using AccountLogoutEventHandler = ResultCallback<>;
using AccountFetchSuccessionCodeDelegate = ResultCallback<const String&, const String&>; // id and code
using AccountFetchHistoryUsersDelegate = ResultCallback<const List<Ref<AccountInfo>>&>;
using AccountBindAccountDelegate = ResultCallback<const Ref<AccountInfo>&, AccountType, BindOrUnbindOperation>;
/// The time, the kind of window, the least age, and whether the player must wait before trying again.
using AccountFetchCheckAgeGateInfoDelegate = ResultCallback<int64_t, AgeGateWindowType, int, bool>;
using AccountShowAgeGatePanelDelegate = ResultCallback<bool>;
using QueryOpenIDDelegate = ResultCallback<const String&>;
using AccountBindAccountEventHandler = ResultCallback<AccountType>;
using AccountUnbindAccountEventHandler = ResultCallback<AccountType>;
using AccountShowUserCenterDelegate = ResultCallback<>;
using AccountRealNameAuthEventHandler = ResultCallback<const Ref<RealNameAuthResult>&>;
using AccountFetchRealNameStatusDelegate = ResultCallback<const Ref<RealNameStatus>&>;

/// Logins, and bindings without a callback, are answered through the login event.
class IAccountService {
public:
    virtual ~IAccountService() = default;
    virtual void AddLoginEvent(const AccountLoginEventHandler& handler) = 0;
    virtual void RemoveLoginEvent(const AccountLoginEventHandler& handler) = 0;
    virtual void AddLogoutEvent(const AccountLogoutEventHandler& handler) = 0;
    virtual void RemoveLogoutEvent(const AccountLogoutEventHandler& handler) = 0;

    virtual void LoginWithUI() = 0;
    virtual void Logout() = 0;
    virtual Ref<AccountInfo> GetLoginRecord() = 0;
    virtual bool HasLogined() = 0;
    virtual void DoAction(const Ref<AccountAction>& accountAction) = 0;
    virtual bool CanAutoLogin() = 0;
    virtual void LoginWithoutUI(AccountType accountType) = 0;
    virtual void GuestLogin(bool resetGuestAccount) = 0;
    virtual void LoginWithSuccessionCode(const String& successionID, const String& successionCode) = 0;
    virtual void SwitchLogin(const String& userID) = 0;

    virtual void GenerateSuccessionCode(const String& successionCode,
                                        const AccountFetchSuccessionCodeDelegate& callback) = 0;
    virtual void ChangeSuccessionCode(const String& successionCode,
                                      const AccountFetchSuccessionCodeDelegate& callback) = 0;
    virtual void QuerySuccessionCode(const AccountFetchSuccessionCodeDelegate& callback) = 0;
    virtual void GetHistoryUsers(const AccountFetchHistoryUsersDelegate& callback) = 0;
    virtual bool DeleteHistoryUser(const String& userID) = 0;

    virtual void BindThirdPartyWithoutUI(AccountType type) = 0;
    virtual void BindThirdPartyWithUI(const AccountBindAccountDelegate& callback) = 0;
    /// Settles the conflict that the last binding has run into.
    virtual void ForceMultipleBind(bool force) = 0;
    virtual void Unbind(AccountType type) = 0;

    virtual bool HasPassedAgeGate() = 0;
    virtual void FetchCheckAgeGateInfo(const AccountFetchCheckAgeGateInfoDelegate& callback) = 0;
    virtual void ModifyAgeGateStatus(bool status) = 0;
    virtual void ShowAgeGatePanel(const AccountShowAgeGatePanelDelegate& callback) = 0;
    virtual void QueryOpenIDByUserID(const String& userID, const QueryOpenIDDelegate& callback) = 0;
};

class AccountService : public Object, public IAccountService, public IService {
public:
    void AddLoginEvent(const AccountLoginEventHandler& handler) override;
    void RemoveLoginEvent(const AccountLoginEventHandler& handler) override;
    void AddLogoutEvent(const AccountLogoutEventHandler& handler) override;
    void RemoveLogoutEvent(const AccountLogoutEventHandler& handler) override;
    void LoginWithUI() override;
    void Logout() override;
    Ref<AccountInfo> GetLoginRecord() override;
    bool HasLogined() override;
    void DoAction(const Ref<AccountAction>& accountAction) override;
    bool CanAutoLogin() override;
    void LoginWithoutUI(AccountType accountType) override;
    void GuestLogin(bool resetGuestAccount) override;
    void LoginWithSuccessionCode(const String& successionID, const String& successionCode) override;
    void SwitchLogin(const String& userID) override;
    void GenerateSuccessionCode(const String& successionCode,
                                const AccountFetchSuccessionCodeDelegate& callback) override;
    void ChangeSuccessionCode(const String& successionCode,
                              const AccountFetchSuccessionCodeDelegate& callback) override;
    void QuerySuccessionCode(const AccountFetchSuccessionCodeDelegate& callback) override;
    void GetHistoryUsers(const AccountFetchHistoryUsersDelegate& callback) override;
    bool DeleteHistoryUser(const String& userID) override;
    void BindThirdPartyWithoutUI(AccountType type) override;
    void BindThirdPartyWithUI(const AccountBindAccountDelegate& callback) override;
    void ForceMultipleBind(bool force) override;
    void Unbind(AccountType type) override;
    bool HasPassedAgeGate() override;
    void FetchCheckAgeGateInfo(const AccountFetchCheckAgeGateInfoDelegate& callback) override;
    void ModifyAgeGateStatus(bool status) override;
    void ShowAgeGatePanel(const AccountShowAgeGatePanelDelegate& callback) override;
    void QueryOpenIDByUserID(const String& userID, const QueryOpenIDDelegate& callback) override;

private:
    Quillon::Reply<Quillon::LoginResultRet> AsLogin();
    void OnLogin(const Ref<Quillon::LoginResultRet>& ret);
    void OnLogout(const Ref<Quillon::CallbackResult>& ret);

    Ref<Quillon::MainSDK> nimbla = InnerTools::GetMainSDK();
    Ref<AccountInfo> _accountInfo = New<AccountInfo>();
    Event<void(const Ref<Result>&, const Ref<AccountInfo>&)> LoginEvent;
    Event<void(const Ref<Result>&)> LogoutEvent;
    AccountType _lastBindType = AccountType::None;
};

class Account : public ServicePoint<IAccountService, ServiceType::Account> {};

class AccountInnerTools {
public:
    static AccountType Convert(Quillon::QLUserType old);
    static Quillon::QLUserType Convert(AccountType type);
    static Ref<AccountInfo> Convert(const Ref<Quillon::QLUserInfo>& ret);
    static Ref<AccountInfo> Convert(const Ref<Quillon::LoginResultRet>& ret);
    static Ref<AccountInfo> Convert(const Ref<Quillon::BindLoginResultRet>& ret);
    static Ref<AccountInfo> Convert(const Ref<Quillon::LoginResultFullRet>& ret);
    static Ref<AccountInfo> Convert(const Ref<Quillon::LoginWithPoorNetworkResultRet>& ret);
    static Ref<UserDetailInfo> Convert(const Ref<Quillon::QLConnectInfo>& info);
    static RealNameAuthLevel Convert(Quillon::RealNameAuthLevel level);
    static Ref<RealNameAuthResult> Convert(const Ref<Quillon::RealNameAuthRet>& ret);
    static Ref<RealNameStatus> Convert(const Ref<Quillon::VerifiedResult>& ret);
    static Ref<Result> ConvertAccountError(int error, const String& message);
    static Ref<Result> ConvertAccountServerError(int error, const String& message);
    static void ConvertBindAccountType(int type, Out<AccountType> bindAccountType,
                                       Out<BindOrUnbindOperation> operation);
    static AgeGateWindowType ConvertAgeGateWindowType(int oldWindowType);
};

} // namespace Nimbla
