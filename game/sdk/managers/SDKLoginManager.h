#pragma once

#include "game/sdk/managers/SDKLoginResult.h"
#include "game/sdk/nimbla/AccountService.h"
#include "game/sdk/quillon/ModuleManagers.h"
#include "game/sdk/quillon/QLGTCallbackHandler.h"

namespace Quillon::SDKManagement {

/// The player's session with the publisher's account.
class SDKLoginManager : public MonoSingleton<SDKLoginManager>, public IUserCenter {
public:
    using CodeCallback = Callback<void(const String& id, const String& code)>;

    bool Init();
    bool SDKCanAutoLogin();

    /// The callback hears of every later login that succeeds, of whichever kind, and of none that fails.
    void SDKLoginWithUI(const Reply<Model::SDKLoginResult>& loginCallback);
    void SDKAutoLoginWithoutUI();
    void SDKLoginWithoutUI(const String& accountType);
    void SDKSwitchLogin(const String& userId);
    void SDKSuccessionCodeLogin(const String& succesionID, const String& successionCode);
    void SDKGuestLogin();
    void GuestLoginCallback(const Ref<LoginResultRet>& ret);
    void SDKLogout(const Callback<void(bool)>& logoutCallback);

    void SDKGetHistoryUser(const Callback<void(const List<Ref<Nimbla::AccountInfo>>&)>& onGetHistoryUser);
    void DeleteHistoryUser(const String& userId);

    void SDKGenerateSuccessionCode(const String& successionCode, const CodeCallback& onGenerateCodeSuccess,
                                   const Callback<void(int code, const String& message)>& onGenerateCodeFailed);
    void SDKQuerySuccessionCode(const Callback<void(bool success, const String& id, const String& code, int error,
                                                    const String& message)>& onQuerySuccessionCode);
    /// Calls back only if the code has been changed.
    void SDKChangeSuccessionCode(const String& successionCode, const CodeCallback& onChangeSuccessionCode);

    void SDKBindThirdPartyWithUI();
    void SDKBindThirdPartyWithoutUI();

    /// Calls back once the player is known to be old enough, and otherwise never.
    void CheckHasPassedAgeGate(const Callback<void()>& checkAgeCallback);

    void logoutCallback(const Ref<CallbackResult>& ret) override;
    void realNameCallback(const Ref<RealNameAuthRet>& ret) override;
    void bindCallback(const Ref<BindIndependentResult>& ret) override;

    /// Logs the player out: of the account on a phone, and then of the game's own servers.
    static void GameWrapCallSDKLogout();
    static void OnGameWrapCallSDKLogout();
    /// The game server has confirmed it: the game ends.
    static void OnGameWrapUserLogoutFinish();

private:
    /// Gives the account service, with one more subscription that its next answer ends.
    Ref<Nimbla::IAccountService> Subscribe();
    void OnSDKLogin(const Ref<Nimbla::Result>& ret, const Ref<Nimbla::AccountInfo>& info);
    void OnSDKLogout(const Ref<Nimbla::Result>& result);
    void OnAgeGateInfo(const Ref<Nimbla::Result>& result, int64_t timestamp, Nimbla::AgeGateWindowType windowType,
                       int limitAge, bool isCooling);
    void OnAgeGatePanel(const Ref<Nimbla::Result>& ret, bool isPassAgeGate);

    Ref<MainSDK> m_SDK;
    Reply<Model::SDKLoginResult> m_LoginCallback;
    Callback<void(bool)> m_LogoutCallback;
    Callback<void()> m_checkAgeCallback;
};

} // namespace Quillon::SDKManagement
