#pragma once

#include "engine/object/Any.h"

namespace Nimbla {
class UserDetailInfo;
}

namespace Quillon::SDKManagement::Model {

class SDKCallbackResult : public Object {
public:
    SDKCallbackResult(int code, const String& message) : code(code), message(message) {}

    int code;
    String message;

    bool IsSuccess() const;
    String ToString() const override;
};

/// What the game learns of a login with the publisher.
class SDKLoginResult : public Object {
public:
    SDKLoginResult() = default;
    /// The account is taken only with success and a token.
    SDKLoginResult(bool isSuccess, const String& openId, const String& accessToken, int sdkUserType, bool sdkIsGuest,
                   bool sdkIsVerified, const String& sdkUserId, const String& sdkChannel, const String& sdkChannelId,
                   const List<Ref<Nimbla::UserDetailInfo>>& sdkDetailInfos);

    bool isSuccess = false;
    String sdkToken; // for the game server, and never for a log
    int userType = 0;
    bool isGuest = false;
    bool isVerified = false;
    String userId;
    String channel;
    String channelId;
    String openId;
    List<Ref<Nimbla::UserDetailInfo>> detailInfos = nullptr;

    String ToString() const override;
};

} // namespace Quillon::SDKManagement::Model
