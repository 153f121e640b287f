/*
 * Builds the login result that is handed to the game, and turns it and the plain code-and-message
 * result into text.
 */
#include "game/sdk/managers/SDKLoginResult.h"

#include "engine/text/Format.h"

namespace Quillon::SDKManagement::Model {

bool SDKCallbackResult::IsSuccess() const {
    return code == 0;
}

String SDKCallbackResult::ToString() const {
    return Format("{{code = {0}message = {1}}}", code, message);
}

SDKLoginResult::SDKLoginResult(bool isSuccess, const String& openId, const String& accessToken, int sdkUserType,
                               bool sdkIsGuest, bool sdkIsVerified, const String& sdkUserId, const String& sdkChannel,
                               const String& sdkChannelId, const List<Ref<Nimbla::UserDetailInfo>>& sdkDetailInfos)
    : isSuccess(isSuccess), sdkToken(accessToken), openId(openId) {
    // The token and the open ID are already stored by now, so a failed login still carries
    // whatever was passed for them. The other fields keep their defaults, such as a userType of 0
    // and a null detailInfos.
    if (!isSuccess || accessToken.IsEmpty()) return;
    userType = sdkUserType;
    isGuest = sdkIsGuest;
    isVerified = sdkIsVerified;
    userId = sdkUserId;
    channel = sdkChannel;
    channelId = sdkChannelId;
    detailInfos = sdkDetailInfos;
}

String SDKLoginResult::ToString() const {
    // The token is left out, and must stay out when fields are added here.
    return Format("{{userType = {0}\nisGuest = {1}\nisVerified = {2}\nuserId = {3}\nchannel = {4}\nchannelId = "
                  "{5}\nopenId = {6}\n}}",
                  userType, isGuest, isVerified, userId, channel, channelId, openId);
}

} // namespace Quillon::SDKManagement::Model
