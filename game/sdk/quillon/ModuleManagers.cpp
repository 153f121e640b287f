/*
 * Makes the SDK's facades on demand and tells which optional modules the program contains. Each
 * `Init` makes its facade the first time and leaves it alone afterwards, so what a facade's
 * constructor sends goes out once per manager. `QLPushMgr` alone makes its facade in `OnCreate`.
 * The module tests look a class up by its full name, and neither make a facade nor need one.
 */
#include "game/sdk/quillon/ModuleManagers.h"

#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/quillon/InvokeClassStaticMethodResult.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleFacades.h"
#include "game/sdk/quillon/Vexa.h"

using GantrelLib::Gantrel;

namespace Quillon {

namespace {

// 60,000 ms is one minute: the time a call may wait for its answer before it counts as timed out.
constexpr int64_t AnswerMilliseconds = 60'000;
constexpr auto Has = InvokeClassStaticMethodResult::existClass;

} // namespace

void QuillonMgr::Init() {
    // Also keeps the time-out from being set again by later calls.
    if (SDK) return;
    SDK = New<MainSDK>();
    Gantrel::setCallBackTimeout(AnswerMilliseconds);
}

bool QuillonMgr::IsReplayWork() {
    return Has("Quillon.BaseReplaySDK");
}

bool QuillonMgr::IsVoiceWork() {
    return Has("Quillon.BaseVoiceSDK");
}

bool QuillonMgr::IsAdjustWork() {
    return Has("Quillon.BaseAdjustSDK");
}

bool QuillonMgr::IsPushWork() {
    return Has("Quillon.BasePushSDK");
}

bool QuillonMgr::IsShareWork() {
    return Has("Quillon.ShareSDK");
}

bool QuillonMgr::IsTranslateWork() {
    return Has("Quillon.BaseTranslateSDK");
}

bool QuillonMgr::IsForceUpgradeWork() {
    return Has("Quillon.BaseUpgradeSDK");
}

bool QuillonMgr::IsOrvikWork() {
    return Has("Quillon.BaseOrvikSDK");
}

bool QuillonMgr::IsLocationWork() {
    return Has("Quillon.BaseLocationSDK");
}

bool QuillonMgr::IsDownloadWork() {
    return Has("Quillon.BaseDownloadSDK");
}

bool QuillonMgr::IsPointsSystemWork() {
    return Has("Quillon.PointsSDK");
}

bool QuillonMgr::IsRatingWork() {
    return Has("Quillon.BaseRatingSDK");
}

bool QuillonMgr::IsPosterWork() {
    return Has("Quillon.BasePosterSDK");
}

bool QuillonMgr::IsReactNativeWork() {
    return Has("Quillon.BaseReactNativeSDK");
}

bool QuillonMgr::IsVexaMonitorWork() {
    return Has("Quillon.BaseVexaSDK");
}

bool QuillonMgr::IsMediaUploadWork() {
    return Has("Quillon.BaseMediaUploadSDK");
}

bool QuillonMgr::IsLumbraWork() {
    return Has("Quillon.BaseLumbraSDK");
}

bool QuillonMgr::IsIMWork() {
    return Has("Quillon.BaseIMSDK");
}

bool QuillonMgr::IsRecommendContactWork() {
    return Has("Quillon.BaseRecommendContactSDK");
}

bool QuillonMgr::IsOptimizationWork() {
    // The class asked for is the diagnosis one; the names of test and class do not always match.
    return Has("Quillon.BaseDiagnosisSDK");
}

bool QuillonMgr::IsAdWork() {
    return Has("Quillon.BaseAdSDK");
}

bool QuillonMgr::IsLiveWork() {
    return Has("Quillon.BaseLiveSDK");
}

bool QuillonMgr::IsIEmoticonWork() {
    // The one test here for a class outside the `Quillon` namespace.
    return Has("Nimbla.IEmoticonService");
}

void QLAdjustMgr::Init() {
    if (!m_sdk) m_sdk = New<BaseAdjustSDK>();
}

void QLPushMgr::OnCreate() {
    m_sdk = New<BasePushSDK>();
}

void QLShareMgr::Init() {
    if (!shareSdk) shareSdk = New<ShareSDK>();
}

void QLUpgradeMgr::Init() {
    if (!m_sdk) m_sdk = New<BaseUpgradeSDK>();
}

void VexaSDKMgr::Init() {
    // Whether the method is enabled is asked just once, when the facade is made; a later `Init`
    // does not ask again.
    if (!SDK) SDK = New<BaseVexaSDK>(Gantrel::checkMethodEnable("VexaMonitor"));
}

} // namespace Quillon
