#include "game/sdk/nimbla/ShareService.h"

#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/ModuleManagers.h"

using namespace Quillon;

namespace Nimbla {

namespace {

constexpr CodePair ShareCodes[] = {
    {-1, ErrorCode::ShareAppNotSupported},
    {1001, ErrorCode::ShareAppNotInstalled},
    {1002, ErrorCode::ShareAppAPINotSupported},
    {1003, ErrorCode::ShareAppNotSupportShareType},
    {1004, ErrorCode::ShareInvalidContent},
    {1005, ErrorCode::ShareNoTitle},
    {1006, ErrorCode::ShareNoWebPageUrl},
    {1007, ErrorCode::ShareNoImage},
    {1008, ErrorCode::ShareNoVideo},
    {1009, ErrorCode::ShareUserCancel},
    {1010, ErrorCode::ShareNoValidPanel},
    {1011, ErrorCode::ShareExceedMaxVideoSize},
    {1012, ErrorCode::ShareExceedMaxImageSize},
    {1013, ErrorCode::ShareExceedMaxTitleSize},
    {1014, ErrorCode::ShareExceedMaxDescriptionSize},
    {1015, ErrorCode::ShareExceedMaxWebPageUrlSize},
    {1018, ErrorCode::ShareDataNil},
    {1019, ErrorCode::ShareContextNil},
    {1020, ErrorCode::ShareIconNil},
    {1021, ErrorCode::ShareImageError},
    {1022, ErrorCode::ShareVideoNil},
    {1025, ErrorCode::ShareLinkNotSupported},
    {1027, ErrorCode::ShareTextNotSupported},
    {1028, ErrorCode::ShareImageNotSupported},
    {1029, ErrorCode::ShareVideoNotSupported},
    {1031, ErrorCode::ShareLocalImagePathError},
    {1032, ErrorCode::ShareImageUrlNotSupported},
    {1033, ErrorCode::ShareAppVersionNotSupported},
    {1034, ErrorCode::ShareAppInitFailed},
    {1035, ErrorCode::ShareImageDownloadFailed},
    {1036, ErrorCode::ShareVideoTitleNil},
    {1037, ErrorCode::ShareTargetUrlNil},
    {1038, ErrorCode::ShareVideoDownloadFailed},
    {1039, ErrorCode::ShareSilentlyAuthError},
    {1040, ErrorCode::ShareSilentlyCreateVideoError},
    {1041, ErrorCode::ShareSilentlyUploadError},
    {1042, ErrorCode::ShareSilentlyNotXvLogin},
    {1043, ErrorCode::ShareSilentlyNotZibLogin},
};

QLShareContentType NativeType(ShareType type) {
    using enum QLShareContentType;
    const Map<ShareType, QLShareContentType> types{{ShareType::Text, QLShareContentTypeText},
                                                   {ShareType::Link, QLShareContentTypeWebPage},
                                                   {ShareType::Image, QLShareContentTypeImage},
                                                   {ShareType::Video, QLShareContentTypeVideo}};
    return types[type];
}

/// The native side counts the apps one lower.
QLUGShareSource NativeSource(ShareSource source) {
    return source == ShareSource::Panel ? QLUGShareSource::QLUGShareSourceNone : QLUGShareSource(int(source) - 1);
}

/// An answer names the app in capitals.
std::optional<ShareSource> SourceOf(const String& channel) {
    for (const ShareSource source : EnumValues<ShareSource>())
        if (source != ShareSource::Panel && Strings::ToUpper(EnumName(source)) == channel) return source;
    return std::nullopt;
}

} // namespace

ShareService::ShareService() {
    QLShareMgr::instance()->Init();
    _sdk = QLShareMgr::instance()->sSDK();
}

void ShareService::Share(const Ref<ShareData>& shareData, const ShareDelegate& callback) {
    const ShareData& data = *shareData;
    _shareCallback = callback;
    _sdk->SdkSetNeedUsePanel(data.ShareSource == ShareSource::Panel, "");
    GLog::LogInfoFormat("Share ,ShareData:{0}", {Json::Write(shareData)});
    const String thumbnail = data.ImageUrl.IsEmpty() ? data.ImagePath : data.ImageUrl;
    _sdk->SdkShareContent(data.Title, data.Description, data.ImagePath, thumbnail, data.ImageUrl, data.WebPageUrl,
                          data.VideoUrl, data.VideoPath, NativeType(data.ShareType), NativeSource(data.ShareSource),
                          {this, &ShareService::HandleShareCallback}, nullptr, data.ZibHashtag, data.ZibExtraJson);
}

void ShareService::HandleShareCallback(const Ref<Quillon::QLShareResult>& answer) {
    if (!_shareCallback) return GLog::LogWarning("ShareCallback is null");
    const Ref<Result> result = ShareInnerTools::ConvertShareError(answer);
    const std::optional<ShareSource> source = SourceOf(answer->channel);
    GLog::LogInfoFormat("Perform ShareCallback, channel:{0}, Result===={1}", {source, result});
    Tell(_shareCallback, result, source);
}

Ref<Result> ShareInnerTools::ConvertShareError(const Ref<Quillon::CallbackResult>& answer) {
    return Translate(answer->code, answer->message, ShareCodes, ErrorCode::ShareUnknownError);
}

} // namespace Nimbla
