/*
 * Gives the game one class for each of the share, upgrade, adjust and push modules. A method that
 * takes a `Reply` returns nothing itself; its outcome comes to that callback as a record. The
 * managers make the facades and hand them out, and since each construction sends an init call, a
 * second facade would send it again.
 */
#pragma once

#include "game/sdk/quillon/records/ModuleResults.h"

namespace Quillon {

// What `MainSDK` is to the SDK's core, these are to its modules. Making one announces the module to the native side.

class ShareSDK : public Object {
public:
    ShareSDK();

    void SdkSetNeedUsePanel(bool need, const String& panelId);
    // Any of the texts may be null here; such a one is sent as an empty text.
    void SdkShareContent(const String& title, const String& desc, const String& imagePath, const String& thumbImagePath,
                         const String& imageUrl, const String& webPageUrl, const String& videoUrl,
                         const String& videoPath, QLShareContentType contentType, QLUGShareSource shareSource,
                         const Reply<QLShareResult>& callback, const String& zibUniqueId, const String& zibHashtag,
                         const String& zibExtraJson);

    // Sharing without leaving the game.
    bool SdkShareBehindEnable();
    void SdkShareContentBehind(const String& videoUrl, const String& videoPath, const Reply<QLShareResult>& callback,
                               const String& title, const String& zibHashtag, const String& zibExtraJson,
                               bool withAnchor);
};

class BaseUpgradeSDK : public Object {
public:
    // The event that brings download reports, not a method to call; `StartCustomUpgrade` listens
    // for it.
    static constexpr auto UpgradeDownloading = "upgradeDownloadResult";

    BaseUpgradeSDK();

    void CheckForceUpgrade(const Reply<CheckUpgradeResult>& callBack, bool withUI);
    void StartCustomUpgrade(const Reply<DownloadUpdateResult>& callBack);
    void CancelCustomUpgrade();
};

/// Tells which advertisement has brought the player.
class BaseAdjustSDK : public Object {
public:
    BaseAdjustSDK();

    void sendAnalyticsEvent(const String& customEvent, const Any& customParams);
    void sendPayAnalyticsEvent(const String& customEvent, float value, const String& currency);
};

class BasePushSDK : public Object {
public:
    BasePushSDK();

    void SDKAddLocalPushCountdownOnce(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback);
    // Both countdown kinds read the model's `timeInterval` alone for their timing.
    void SDKAddLocalPushCountdownRepeat(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback);
    void SDKAddLocalPushTimingOnce(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback);
    void SDKAddLocalPushTimingRepeatDay(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback);
    void SDKAddLocalPushTimingRepeatWeek(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback);
    void SDKAddLocalPushTimingRepeatMonth(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback);
    // Takes the same `identifier` that the model carried when the push was added.
    void SDKRemoveLocalPush(const String& identifier);
};

} // namespace Quillon
