/*
 * Holds the records and codes for sharing, local notifications and app updates. `LocalPushModel`
 * describes a notification, while the `CallbackResult` types carry answers back. The enums give
 * names to plain numbers: an answer's `code` is an int and has to be converted before it is
 * compared with them.
 */
#pragma once

#include "game/sdk/quillon/records/CallbackResult.h"

namespace Quillon {

// The value 2 is left out: text is 0, image 1, web page 3 and video 4. Closing the gap would
// change the last two.
enum class QLShareContentType {
    QLShareContentTypeText,
    QLShareContentTypeImage,
    QLShareContentTypeWebPage = 3,
    QLShareContentTypeVideo,
};

// The values count up from 0, so Facebook is 7 and the last one 16. A new source belongs at the
// end, as one put in between would shift those after it.
enum class QLUGShareSource {
    QLUGShareSourceNone,
    QLUGShareSourceQQZone,
    QLUGShareSourceQQFriend,
    QLUGShareSourceWeChatFriend,
    QLUGShareSourceWeChatTimeLine,
    QLUGShareSourceWeibo,
    QLUGShareSourceZib,
    QLUGShareSourceFacebook,
    QLUGShareSourceMessenger,
    QLUGShareSourceInstagram,
    QLUGShareSourceWhatsApp,
    QLUGShareSourceLine,
    QLUGShareSourceKakao,
    QLUGShareSourceKavrin,
    QLUGShareSourceTwitter,
    QLUGShareSourceSnapChat,
    QLUGShareSourceZibIM,
};

/// The codes of a `QLShareResult`.
enum class QLShareErrorType {
    // No member is 0, since that is the code of a success. From 1001 on the values count up by
    // one: a cancel by the user is 1009, and `IsSuccess` is false for it as for a real error.
    QLShareErrorTypeNotSupportApp = -1,
    QLShareErrorTypeAppNotInstalled = 1001,
    QLShareErrorTypeAppNotSupportAPI,
    QLShareErrorTypeAppNotSupportShareType,
    QLShareErrorTypeInvalidContent,
    QLShareErrorTypeNoTitle,
    QLShareErrorTypeNoWebPageURL,
    QLShareErrorTypeNoImage,
    QLShareErrorTypeNoVideo,
    QLShareErrorTypeUserCancel,
    QLShareErrorTypeNoValidItemInPanel,
    QLShareErrorTypeExceedMaxVideoSize,
    QLShareErrorTypeExceedMaxImageSize,
    QLShareErrorTypeExceedMaxTitleSize,
    QLShareErrorTypeExceedMaxDescSize,
    QLShareErrorTypeExceedMaxWebPageURLSize,
    QLShareErrorTypeExceedMaxFileSize,
    QLShareErrorTypeOther,
    QLShareErrorTypeDataNull,
    QLShareErrorTypeContextNull,
    QLShareErrorTypeIconNull,
    QLShareErrorTypeImageError,
    QLShareErrorTypeImageNull,
    QLShareErrorTypeFilePathNull,
    QLShareErrorTypeFileNameNull,
    QLShareErrorTypeNotSupportH5,
    QLShareErrorTypeNotSupporttwTW,
    QLShareErrorTypeNotSupportText,
    QLShareErrorTypeNotSupportImage,
    QLShareErrorTypeNotSupportVideo,
    QLShareErrorTypeNotSupportFile,
    QLShareErrorTypeLocalImagePathError,
    QLShareErrorTypeNotSupportImageUrl,
    QLShareErrorTypeNotSupportAppVersion,
    QLShareErrorTypeNotAppInit,
    QLShareErrorTypeImageFetchFailed,
    QLShareErrorTypeVideoTitleEmpty,
    QLShareErrorTypeTargetUrlEmpty,
    QLShareErrorTypeVideoFetchFailed,
    QLShareErrorTypeBehindAuthError,
    QLShareErrorTypeBehindCreateVideo,
    QLShareErrorTypeBehindUploadVideo,
    QLShareErrorTypeNotPelmoraChannel,
    QLShareErrorTypeNotQuessaLogin,
};

/// A notification that the device is to show later.
class LocalPushModel : public Object {
public:
    String title;
    String subTitle;
    String body;
    int64_t timeInterval = 0;
    // A month or day of 0 is no calendar date and can only mean unset, but an hour, minute or
    // second of 0 is also a valid time.
    int year = 0;
    int month = 0;
    int day = 0;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int weekday = 0;
    int week = 0;
    String identifier;
    Any userInfo;
};

// `needUpgrade` starts false, so a failed check reads as no update unless `code` is looked at
// first.
class CheckUpgradeResult : public CallbackResult {
public:
    bool needUpgrade = false;
    String channelId;
    String url;
    String backUrl;
    int urlType = 0; // 1 a web page, 2 a package
    String text;
    // The versions are text and must be compared part by part: as plain strings, 1.10 would come
    // before 1.9.
    String minVersion;
    String maxVersion;
    String targetVersion;
    bool isForceUpgrade = false;
    int forceUpdateType = 0; // 0 for all versions, 1 for those from `minVersion` to `maxVersion`
};

class DownloadUpdateResult : public CallbackResult {
public:
    int downloadStatus = 0;
    // 64 bits, as a package of 2 GB or more would overflow an int. For a percentage, multiply
    // first: 50 of 200 bytes is 50 * 100 / 200 = 25, while 50 / 200 is 0. The total starts at 0
    // and must be checked before dividing.
    int64_t curBytes = 0;
    int64_t totalBytes = 0;
};

class LocalPushResult : public CallbackResult {
public:
    String identifier;
};

class QLShareResult : public CallbackResult {
public:
    String channel;
};

} // namespace Quillon
