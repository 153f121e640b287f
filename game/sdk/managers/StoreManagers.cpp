/*
 * Puts plain callbacks in front of the payment, share and upgrade services, so that the game's
 * screens need not handle the SDK's result objects. Payment answers travel inside lambdas, each
 * with its own copy of the callback, so several requests can be open at once. Shares go through
 * one stored callback instead. The upgrade manager remembers the last update it announced, because
 * cancelling has to know whether that one was forced.
 */
#include "game/sdk/managers/StoreManagers.h"

#include "engine/device/Application.h"
#include "engine/object/Log.h"

using Nimbla::PanelShare;
using Nimbla::Pay;
using Nimbla::Upgrade;

namespace Quillon::SDKManagement {

namespace {

// Both pay limit calls pass this country, so a limit is read back from where it was set.
constexpr auto LimitedCountry = "JP";

// Unpacks the SDK's result into separate values. A failure is passed on as well, with success
// false and the error code, so a purchase screen can stop waiting. The callback is captured by
// value because the answer may come after the caller's own copy is gone.
Nimbla::PayPaymentDelegate AsDelegate(const SDKPayManager::PayCallback& payCallback) {
    const auto answer = [payCallback](const Ref<Nimbla::Result>& result, const String& orderId,
                                      const String& boughtId) {
        payCallback(result->IsSuccess(), result->Error, result->Message, orderId, boughtId);
    };
    // A free function has no `this` to give, so no target is named, unlike in the managers' own
    // answers below.
    return {nullptr, answer};
}

} // namespace

void SDKPayManager::SDKPurchaseProduct(const String& productId, const String& serverId, const String& roleId,
                                       int goodsType, const PayCallback& payCallback) {
    Log::Info("SDKPurchaseProduct: productId={}, serverId={}", productId, serverId);
    Pay::Service()->Pay(productId, goodsType, serverId, roleId, AsDelegate(payCallback));
}

void SDKPayManager::SDKRedeemPrevOrders(const PayCallback& payCallback) {
    // Registered before the check, since an order found by CheckLeftOrder could otherwise be
    // reported with nobody listening.
    Pay::Service()->RegisterCallbackForRedeemPrevOrder(AsDelegate(payCallback));
    Pay::Service()->CheckLeftOrder();
}

void SDKPayManager::SDKSetPayLimit(
    int ageEnum, const String& serverId,
    const Callback<void(bool success, int code, const String& message)>& setPayLimitCallback) {
    const auto answer = [=](const Ref<Nimbla::Result>& result) {
        setPayLimitCallback(result->IsSuccess(), result->Error, result->Message);
    };
    Pay::Service()->SetPayLimit(LimitedCountry, serverId, {{"age_enum", ageEnum}}, {this, answer});
}

void SDKPayManager::SDKFetchPayLimit(const String& serverId,
                                     const Callback<void(const String& limit)>& fetchPayLimitCallback) {
    const auto answer = [=](const Ref<Nimbla::Result>& result, const String& limit) {
        // A screen that shows a waiting state needs its own way out of it, because a failure does
        // not reach the callback.
        if (result->IsSuccess()) fetchPayLimitCallback(limit);
        else Log::Info("SDKFetchPayLimit has failed: {}", result->ToString());
    };
    Pay::Service()->FetchPayLimit(LimitedCountry, serverId, {this, answer});
}

void SDKPayManager::SDKRuquestProduct(
    const String& serverId, const String& roleId,
    const Callback<void(const Nimbla::Products&, const Nimbla::Accumulations&)>& requestProductCallback) {
    const auto answer = [=](const Ref<Nimbla::Result>& result, const Nimbla::Products& products,
                            const Nimbla::Accumulations& accumulations) {
        if (result->IsSuccess()) requestProductCallback(products, accumulations);
        else Log::Info("SDKRuquestProduct has failed: {}{}", result->ToString(), result->ExtraMessage2);
    };
    Pay::Service()->RequestProduct(serverId, roleId, {this, answer});
}

void SDKShareManager::SDKShareImage(const String& title, bool usePath, const String& imagePathOrUrl,
                                    const ShareCallback& callback) {
    Share(New<PanelShare::Image>(title, usePath, imagePathOrUrl), callback);
}

void SDKShareManager::SDKShareVideo(bool usePath, const String& videoPathOrUrl, const ShareCallback& callback) {
    Share(New<PanelShare::Video>(usePath, videoPathOrUrl, "", ""), callback);
}

void SDKShareManager::SDKShareText(const String& content, const ShareCallback& callback) {
    Share(New<PanelShare::Text>(content), callback);
}

void SDKShareManager::SDKShareLink(const String& title, const String& description, const String& webPageUrl,
                                   const String& imageUrl, const ShareCallback& callback) {
    Share(New<PanelShare::Link>(title, description, webPageUrl, imageUrl), callback);
}

void SDKShareManager::SetOrientationSupport() {}

// The four public forms differ only in the data object they build, and all of them end here.
void SDKShareManager::Share(const Ref<Nimbla::ShareData>& data, const ShareCallback& callback) {
    // Stored before the call, so that an answer given from within Share already finds the right
    // callback.
    m_shareCallback = callback;
    Nimbla::Share::Service()->Share(data, {this, &SDKShareManager::OnSDKShare});
}

void SDKShareManager::OnSDKShare(const Ref<Nimbla::Result>& result, std::optional<Nimbla::ShareSource> source) {
    m_shareCallback(result->IsSuccess(), source.value_or(Nimbla::ShareSource::Panel), result->Error, result->Message);
}

void SDKUpgradeManager::CheckForceUpgradeWithUI(const Callback<void(const String& text)>& checkForceUpgradeCallback) {
    const auto answer = [=, this](const Ref<Nimbla::Result>& result, const Ref<Nimbla::UpgradeInfo>& info) {
        // Success is tested first, so the info of a failed check is not read. On a failure, or
        // with no update, the callback stays silent and m_UpgradeInfo keeps what an earlier check
        // left in it.
        if (!result->IsSuccess() || !info->NeedUpgrade) return;
        m_UpgradeInfo = info; // first, since the callback may cancel
        checkForceUpgradeCallback(info->Text);
    };
    // With false the dialog is left to the game; the check without UI passes true and has the SDK
    // show its own.
    Upgrade::Service()->CheckForceUpgrade({this, answer}, false);
}

void SDKUpgradeManager::CheckForceUpgradeWithoutUI() {
    const auto answer = [](const Ref<Nimbla::Result>& result, const Ref<Nimbla::UpgradeInfo>& info) {
        Log::Info("CheckForceUpgrade: success={}, NeedUpgrade={}, IsForceUpgrade={}", result->IsSuccess(),
                  info->NeedUpgrade, info->IsForceUpgrade);
    };
    // This check does not fill m_UpgradeInfo, so a later CancelCustomUpgrade still goes by the
    // last update that CheckForceUpgradeWithUI announced.
    Upgrade::Service()->CheckForceUpgrade({this, answer}, true);
}

void SDKUpgradeManager::StartCustomUpgrade() {
    const auto progress = [](const Ref<Nimbla::Result>& result, const Ref<Nimbla::UpgradeDownloadInfo>& info) {
        Log::Info("StartCustomUpgrade: success={}, {}", result->IsSuccess(), result->ToString());
    };
    // Progress only reaches the log; a screen that is to show it has to be wired in here.
    Upgrade::Service()->StartCustomUpgrade({this, progress});
}

void SDKUpgradeManager::CancelCustomUpgrade() {
    Upgrade::Service()->CancelCustomUpgrade();
    // The info is null until CheckForceUpgradeWithUI has found an update, and cancelling then only
    // stops the SDK's work. After a forced update was announced, the game quits as well.
    if (m_UpgradeInfo && m_UpgradeInfo->IsForceUpgrade) Application::Quit();
}

} // namespace Quillon::SDKManagement
