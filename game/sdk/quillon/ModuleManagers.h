/*
 * Holds the SDK's facades, one manager for each, with each manager a singleton reached through
 * `instance()`. Call `Init` before asking for the facade; a further call keeps the one there is.
 * For sharing, `IsShareWork` tells whether the module is in the program, and then `Init` on the
 * instance of `QLShareMgr` makes what `sSDK()` returns.
 */
#pragma once

#include "game/sdk/quillon/MonoSingleton.h"

namespace Quillon {

// The names alone are enough here, as the managers only hold and return a `Ref`; code that calls a
// facade must include its own header.
class BaseAdjustSDK;
class BasePushSDK;
class BaseUpgradeSDK;
class BaseVexaSDK;
class MainSDK;
class QLExeptionInterface;
class ShareSDK;

// Each manager holds one facade, which is none until `Init` has made it.

class QuillonMgr : public MonoSingleton<QuillonMgr> {
public:
    Ref<MainSDK> SDK;
    Ref<QLExeptionInterface> exceptionCallback; // hears of the errors on an answer's way up

    // Also sets how long a bridge call waits for its answer.
    void Init();

    // Whether the program has a module.
    static bool IsReplayWork();
    static bool IsVoiceWork();
    static bool IsAdjustWork();
    static bool IsPushWork();
    static bool IsShareWork();
    static bool IsTranslateWork();
    static bool IsForceUpgradeWork();
    static bool IsOrvikWork();
    static bool IsLocationWork();
    static bool IsDownloadWork();
    static bool IsPointsSystemWork();
    static bool IsRatingWork();
    static bool IsPosterWork();
    static bool IsReactNativeWork();
    static bool IsVexaMonitorWork();
    static bool IsMediaUploadWork();
    static bool IsLumbraWork();
    static bool IsIMWork();
    static bool IsRecommendContactWork();
    static bool IsOptimizationWork();
    static bool IsAdWork();
    static bool IsLiveWork();
    static bool IsIEmoticonWork();
};

class QLAdjustMgr : public MonoSingleton<QLAdjustMgr> {
public:
    void Init();
    Ref<BaseAdjustSDK> SDK() const { return m_sdk; }

private:
    Ref<BaseAdjustSDK> m_sdk;
};

/// This one has its facade from the start.
class QLPushMgr : public MonoSingleton<QLPushMgr> {
public:
    Ref<BasePushSDK> SDK() const { return m_sdk; }

protected:
    // Takes the place of `Init`, which this manager does not have.
    void OnCreate() override;

private:
    Ref<BasePushSDK> m_sdk;
};

class QLShareMgr : public MonoSingleton<QLShareMgr> {
public:
    void Init();
    Ref<ShareSDK> sSDK() const { return shareSdk; }

private:
    Ref<ShareSDK> shareSdk;
};

class QLUpgradeMgr : public MonoSingleton<QLUpgradeMgr> {
public:
    void Init();
    Ref<BaseUpgradeSDK> SDK() const { return m_sdk; }

private:
    Ref<BaseUpgradeSDK> m_sdk;
};

class VexaSDKMgr : public MonoSingleton<VexaSDKMgr> {
public:
    Ref<BaseVexaSDK> SDK;

    void Init();
};

} // namespace Quillon
