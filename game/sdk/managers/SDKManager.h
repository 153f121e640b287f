#pragma once

#include "game/sdk/nimbla/Result.h"
#include "game/sdk/quillon/ModuleManagers.h"
#include "game/sdk/quillon/records/AccountResults.h"

namespace Quillon::SDKManagement {

/// Starts the SDK, and reports the errors that are caught in it. Until it has started, the calls below do nothing.
class SDKManager : public MonoSingleton<SDKManager>, public QLExeptionInterface {
public:
    void SDKInit(const Callback<void(bool success)>& initCallback);
    void onQLExceptionCallback(const Ref<QLExeption>& e) override;

    /// Whether the player has proved who they are.
    void SdkDeviceIsVerifed(const Callback<void(bool isVerified)>& callback);
    void SetUserInfo(int userType, const String& roleId, const String& serverId);
    void SetLanguage(const String& language);
    double GetScreenBrightness();
    void SetScreenBrightness(float value);

    /// Always false, and the next three do nothing: the SDK has no such modules in this build.
    bool IsAgreedSdkPrivacyProtection();
    void SdkShowPrivacy(const Callback<void()>& callback);
    void OnOpenLumbra();
    void OnHideLumbra();

    /// The login, unless an update is due. The title takes `GameNimblaMgr`'s, since the start-up has checked that.
    void CallSDKLoginWithUI();
    void DoCallSDKLoginWithUI();
    static void CheckForceUpgradeCallback(const String& str);

private:
    void OnSDKInit(const Ref<Nimbla::Result>& ret);
    void OnSdkDeviceIsVerifed(const Ref<VerifiedResult>& result);

    Ref<MainSDK> m_SDK;
    Callback<void(bool)> m_InitCallback;
    Callback<void(bool)> m_SdkDeviceIsVerifedCallback;
};

class SDKIOSNativeInterfaceManager : public MonoSingleton<SDKIOSNativeInterfaceManager> {};

} // namespace Quillon::SDKManagement
