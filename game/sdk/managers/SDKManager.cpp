/*
 * Starts the SDK, then brings up the login and report managers, and gives the game one answer for
 * all three. SDKInit has to come first: its answer fills m_SDK, which the user, device and
 * brightness calls test before they act. The login path asks about an update, goes on to the login
 * manager when none is needed, and hands a successful result to GameNimblaMgr. Exceptions caught
 * in the SDK come back here and go to the report manager.
 */
#include "game/sdk/managers/SDKManager.h"

#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/managers/ReportManagers.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/sdk/nimbla/DeviceServices.h"
#include "game/sdk/nimbla/GameSDK.h"
#include "game/sdk/nimbla/PageServices.h"
#include "game/sdk/quillon/MainSDK.h"

namespace Quillon::SDKManagement {

void SDKManager::SDKInit(const Callback<void(bool success)>& initCallback) {
    Log::Info("SDKInit");
    // Set before Initialize, so that an exception during the start already has a listener.
    QuillonMgr::instance()->exceptionCallback = this;
    m_InitCallback = initCallback;
    Nimbla::GameSDK::Instance()->Initialize({this, &SDKManager::OnSDKInit});
}

void SDKManager::OnSDKInit(const Ref<Nimbla::Result>& ret) {
    Log::Info("OnSDKInit: success={}, {}", ret->IsSuccess(), ret->ToString());
    m_SDK = QuillonMgr::instance()->SDK;
    // Two statements rather than one && chain: the report manager has to be initialised even if
    // the login manager fails, or if the SDK itself did.
    const bool canLogIn = SDKLoginManager::instance()->Init();
    const bool canReport = SDKReportManager::instance()->Init();
    m_InitCallback(ret->IsSuccess() && canLogIn && canReport);
}

void SDKManager::onQLExceptionCallback(const Ref<QLExeption>& e) {
    SDKReportManager::instance()->SDKLogExceptionSync("SDK", "SDKException",
                                                      e->exception.ToString() + "\n" + e->exception.GetStackText());
}

void SDKManager::SdkDeviceIsVerifed(const Callback<void(bool isVerified)>& callback) {
    if (!m_SDK) return;
    // There is one slot, so a second query before the first answer takes over the callback, and
    // both answers go to it. Without an SDK the callback is not called.
    m_SdkDeviceIsVerifedCallback = callback;
    m_SDK->SdkDeviceIsVerifedV2({this, &SDKManager::OnSdkDeviceIsVerifed});
}

void SDKManager::OnSdkDeviceIsVerifed(const Ref<VerifiedResult>& result) {
    m_SdkDeviceIsVerifedCallback(result->isVerified);
}

void SDKManager::SetUserInfo(int userType, const String& roleId, const String& serverId) {
    if (!m_SDK) return;
    Log::Info("SetUserInfo: userType={}, roleId={}, serverId={}", userType, roleId, serverId);
    m_SDK->SetUserInfo(userType, roleId, serverId);
}

void SDKManager::SetLanguage(const String& language) {
    Nimbla::App::Service()->SetLanguage(language);
}

double SDKManager::GetScreenBrightness() {
    return m_SDK ? m_SDK->SdkScreenBrightness() : 0;
}

void SDKManager::SetScreenBrightness(float value) {
    if (m_SDK) m_SDK->SdkSetScreenBrightness(value);
}

bool SDKManager::IsAgreedSdkPrivacyProtection() {
    // The answer is fixed, but the first call without an SDK has an effect: it fetches the main
    // SDK and makes this object the exception listener.
    if (m_SDK) return false;
    m_SDK = Nimbla::InnerTools::GetMainSDK();
    QuillonMgr::instance()->exceptionCallback = this;
    return false;
}

void SDKManager::SdkShowPrivacy(const Callback<void()>& callback) {}

void SDKManager::OnOpenLumbra() {}

void SDKManager::OnHideLumbra() {}

void SDKManager::CallSDKLoginWithUI() {
    Log::Info("CallSDKLoginWithUI");
    const auto answer = [this](const Ref<Nimbla::Result>& result, const Ref<Nimbla::UpgradeInfo>& info) {
        Log::Info("CheckForceUpgrade: success={}, NeedUpgrade={}, IsForceUpgrade={}", result->IsSuccess(),
                  info->NeedUpgrade, info->IsForceUpgrade);
        // An optional update holds the login back as well, since IsForceUpgrade is only logged.
        if (!info->NeedUpgrade) DoCallSDKLoginWithUI();
    };
    Nimbla::Upgrade::Service()->CheckForceUpgrade({this, answer}, true);
}

void SDKManager::DoCallSDKLoginWithUI() {
    Log::Info("DoCallSDKLoginWithUI");
    const auto answer = [](const Ref<Model::SDKLoginResult>& result) {
        if (!result->isSuccess) return Log::Info("The login has failed");
        Log::Info("Logged in: openId={}, userId={}", result->openId, result->userId);
        GameNimblaMgr::PresentToServer(result);
    };
    // The login manager keeps this callback for later logins too, so the lambda may run again, for
    // instance after a switch of account, and must not rely on running once.
    SDKLoginManager::instance()->SDKLoginWithUI({this, answer});
}

void SDKManager::CheckForceUpgradeCallback(const String& str) {
    Log::Info("CheckForceUpgradeCallback: {}", str);
}

} // namespace Quillon::SDKManagement
