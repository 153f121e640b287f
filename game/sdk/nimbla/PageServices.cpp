/*
 * Brings the SDK's bulletins, updates and web pages to the game. Each service passes a lambda
 * along with its request; when the SDK answers, the lambda converts the answer into a `Result` and
 * the game's own record and calls the game's callback. Bulletin and web page codes go through the
 * tables below, while upgrade answers take the plain `InnerTools::ConvertToResult`.
 */
#include "game/sdk/nimbla/PageServices.h"

#include "engine/net/Url.h"
#include "engine/types/Json.h"
#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleFacades.h"
#include "game/sdk/quillon/ModuleManagers.h"

using namespace Quillon;

namespace Nimbla {

namespace {

// Each pair has the SDK's code first and the game's `ErrorCode` second, so an answer of -1001 is
// `BulletinParamsError` to the game.
constexpr CodePair BulletinCodes[] = {{-5000, ErrorCode::BulletinServerError}, {-1001, ErrorCode::BulletinParamsError}};
constexpr CodePair WebviewCodes[] = {{-8888, ErrorCode::WebviewError}};

} // namespace

void BulletinService::FetchBulletins(const Ref<BulletinConfig>& bulletinConfig,
                                     const FetchBulletinsDelegate& callback) {
    // The callback is captured by copy, since the caller's reference may be gone when the answer
    // arrives.
    const auto onAnswer = [callback](const Ref<BulletinRet>& answer) {
        callback(BulletinInnerTools::ConvertBulletinRet(answer),
                 BulletinInnerTools::ConvertQLBulletin(answer->bulletin));
    };
    const BulletinConfig& config = *bulletinConfig;
    // Extra info that is none goes as an empty `Any`. Other text is parsed while the arguments are
    // made, so text that fails to parse stops the request before the SDK sees it.
    InnerTools::GetMainSDK()->SdkGetBulletins(config.OpenId, config.Language, config.Region, config.Scene,
                                              {this, onAnswer}, config.ServerId, config.ZoneId, config.RoleId,
                                              config.ExtraInfo.IsNone() ? Any() : Json::Parse(config.ExtraInfo));
}

int BulletinInnerTools::Convert(int ret) {
    // A whole `Result` is built just to read its code, which keeps this in step with
    // `ConvertBulletinRet`: same table, same last argument.
    return Translate(ret, nullptr, BulletinCodes, ret)->Error;
}

Ref<Result> BulletinInnerTools::ConvertBulletinRet(const Ref<Quillon::BulletinRet>& ret) {
    return Translate(ret->code, ret->message, BulletinCodes, ret->code);
}

Ref<BulletinInfo> BulletinInnerTools::ConvertQLBulletin(const Ref<Quillon::QLBulletin>& bulletin) {
    // An answer without a bulletin gives the game a null page beside the result.
    if (!bulletin) return nullptr;
    const auto page = New<BulletinInfo>();
    // Null items are left out, so the page may hold fewer items than the SDK sent.
    for (const Ref<QLBulletinItem>& item : bulletin->bulletinItems)
        if (item) page->BulletinItems.Add(ConvertQLBulletinItem(item));
    page->TotalPage = bulletin->totalPage;
    page->CurrentPage = bulletin->currentPage;
    page->PageSize = bulletin->pageSize;
    // The game gets the filters as JSON text; without filters the field is left alone.
    if (bulletin->filters) page->Filters = Json::Write(bulletin->filters);
    return page;
}

Ref<BulletinItem> BulletinInnerTools::ConvertQLBulletinItem(const Ref<Quillon::QLBulletinItem>& item) {
    return CopyAs<BulletinItem>(item);
}

UpgradeService::UpgradeService() {
    // The manager is set up here because the methods below go straight to its `SDK()`.
    QLUpgradeMgr::instance()->Init();
}

void UpgradeService::CheckForceUpgrade(const CheckForceUpgradeDelegate& checkForceUpgradeDelegate, bool withUI) {
    // The renames pair the game's field with the SDK's: `BackupUrl` is read from `backUrl`, and
    // `UpgradeType` from `forceUpdateType`.
    const auto onAnswer = [=](const Ref<CheckUpgradeResult>& answer) {
        checkForceUpgradeDelegate(
            InnerTools::ConvertToResult(answer),
            CopyAs<UpgradeInfo>(answer, {{"BackupUrl", "backUrl"}, {"UpgradeType", "forceUpdateType"}}));
    };
    QLUpgradeMgr::instance()->SDK()->CheckForceUpgrade({this, onAnswer}, withUI);
}

void UpgradeService::StartCustomUpgrade(const DownloadUpdateDelegate& callBack) {
    // As above, `Status` is read from `downloadStatus`.
    const auto onProgress = [=](const Ref<DownloadUpdateResult>& answer) {
        callBack(InnerTools::ConvertToResult(answer),
                 CopyAs<UpgradeDownloadInfo>(answer, {{"Status", "downloadStatus"}}));
    };
    QLUpgradeMgr::instance()->SDK()->StartCustomUpgrade({this, onProgress});
}

void UpgradeService::CancelCustomUpgrade() {
    QLUpgradeMgr::instance()->SDK()->CancelCustomUpgrade();
}

void WebviewService::OpenWebviewWithUrl(const Ref<WebviewParameter>& parameter,
                                        const WebviewExitDelegate& webviewExitCallback) {
    // Answered on the spot with false, before the parameter is read and without a call to the SDK.
    if (!parameter) {
        GLog::LogError("parameter is null.");
        return webviewExitCallback(New<Result>(ErrorCode::WebviewParameterError, "WebviewParameter is null."), false);
    }
    // This only logs: the URL goes to the SDK all the same.
    if (!Url::IsHttp(parameter->URL)) GLog::LogError("url is not valid in HTTP or HTTPS .");
    // An answer from the SDK comes with true whatever its code; false is kept for the refusal
    // above.
    const auto onClosed = [=](const Ref<CallbackResult>& answer) {
        webviewExitCallback(WebviewInnerTools::ConvertWebviewResult(answer->code, answer->message), true);
    };
    InnerTools::GetMainSDK()->SdkShowWebViewController(parameter->Title, parameter->URL, parameter->Source,
                                                       parameter->Orientation, {this, onClosed});
}

Ref<Result> WebviewInnerTools::ConvertWebviewResult(int error, const String& message) {
    return Translate(error, message, WebviewCodes, ErrorCode::WebviewUnknownError);
}

} // namespace Nimbla
