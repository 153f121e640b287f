#pragma once

#include "game/sdk/nimbla/PageServices.h"
#include "game/sdk/nimbla/PayService.h"
#include "game/sdk/nimbla/ShareService.h"
#include "game/sdk/quillon/MonoSingleton.h"

namespace Quillon::SDKManagement {

// Plain forms of three services, for the game's screens.

class SDKPayManager : public MonoSingleton<SDKPayManager> {
public:
    using PayCallback =
        Callback<void(bool success, int code, const String& message, const String& orderId, const String& productId)>;

    /// The publisher has the game server credit the product. There is no time limit, since the player has to agree.
    void SDKPurchaseProduct(const String& productId, const String& serverId, const String& roleId, int goodsType,
                            const PayCallback& payCallback);

    /// Tells of the orders that are finished later than their call, from now on, and has the store look for those of
    /// earlier runs.
    void SDKRedeemPrevOrders(const PayCallback& payCallback);

    /// What minors may spend in Japan.
    void SDKSetPayLimit(int ageEnum, const String& serverId,
                        const Callback<void(bool success, int code, const String& message)>& setPayLimitCallback);

    // These two only log a failure.
    void SDKFetchPayLimit(const String& serverId, const Callback<void(const String& limit)>& fetchPayLimitCallback);
    void SDKRuquestProduct(
        const String& serverId, const String& roleId,
        const Callback<void(const Nimbla::Products&, const Nimbla::Accumulations&)>& requestProductCallback);
};

/// Shares through the SDK's panel. All answers go to the latest callback; where no app is named, the source is `Panel`.
class SDKShareManager : public MonoSingleton<SDKShareManager> {
public:
    using ShareCallback = Callback<void(bool success, Nimbla::ShareSource source, int code, const String& message)>;

    void SDKShareImage(const String& title, bool usePath, const String& imagePathOrUrl, const ShareCallback& callback);
    void SDKShareVideo(bool usePath, const String& videoPathOrUrl, const ShareCallback& callback);
    void SDKShareText(const String& content, const ShareCallback& callback);
    void SDKShareLink(const String& title, const String& description, const String& webPageUrl, const String& imageUrl,
                      const ShareCallback& callback);
    void SetOrientationSupport();

private:
    void Share(const Ref<Nimbla::ShareData>& data, const ShareCallback& callback);
    void OnSDKShare(const Ref<Nimbla::Result>& result, std::optional<Nimbla::ShareSource> source);

    ShareCallback m_shareCallback;
};

class SDKUpgradeManager : public MonoSingleton<SDKUpgradeManager> {
public:
    /// The UI is the game's: the callback gets the text to show, if there is an update.
    void CheckForceUpgradeWithUI(const Callback<void(const String& text)>& checkForceUpgradeCallback);
    /// The SDK shows a dialog of its own.
    void CheckForceUpgradeWithoutUI();

    void StartCustomUpgrade();
    /// Ends the game if the update is a forced one.
    void CancelCustomUpgrade();

private:
    Ref<Nimbla::UpgradeInfo> m_UpgradeInfo;
};

} // namespace Quillon::SDKManagement
