#pragma once

#include "game/sdk/quillon/records/CallbackResult.h"

namespace Quillon {

enum class QLUserType {
    QLUserTypeNone,
    QLUserTypeGuest,
    QLUserTypePhone,
    QLUserTypeXV,
    QLUserTypeZib,
    QLUserTypeGoogle,
    QLUserTypeFacebook,
    QLUserTypeTwitter,
    QLUserTypeLine,
    QLUserTypeKakaoTalk,
    QLUserTypeVK,
    QLUsertypeApple,
};

enum class RealNameAuthLevel {
    RealNameAuthLevelDefault,
    RealNameAuthLevelLow,
    RealNameAuthLevelMedium,
    RealNameAuthLevelHigh,
};

/// An account of another platform that is linked to the publisher's.
class QLConnectInfo : public Object {
public:
    int64_t puid = 0;
    QLUserType user_type{};
    String nickname;
    String avatar_url;
};

class QLUserInfo : public Object {
public:
    QLUserType userType{};
    bool isGuest = false;
    bool isVerified = false;
    String userId;
    String channel;
    String channelId;
    List<Ref<QLConnectInfo>> connectInfos = nullptr;
    String conflictUserId; // whom a binding conflicts with
};

/// The login that the native side holds right now.
class LoginResultFullRet : public Object {
public:
    String token; // never to be logged
    String sdkOpenId;
    Ref<QLUserInfo> userInfo;
};

/// The answer to every kind of login, and to binding and unbinding without a screen.
class LoginResultRet : public CallbackResult {
public:
    String token; // never to be logged
    Ref<QLUserInfo> userInfo;
};

class BindLoginResultRet : public CallbackResult {
public:
    String token; // never to be logged
    Ref<QLUserInfo> userInfo;
    int bindType = 0;
    int bindStatus = 0; // 1 is an unbinding
};

class LoginWithPoorNetworkResultRet : public CallbackResult {
public:
    String token; // never to be logged
    String sdkOpenId;
    Ref<QLUserInfo> userInfo;
};

/// The accounts that have been used on this device.
class HistoryUserResult : public CallbackResult {
public:
    List<Ref<QLUserInfo>> userInfos = nullptr;
};

/// A succession code takes an account to another device.
class CreateSuccessionResult : public CallbackResult {
public:
    String successionId;
    String successionCode;
};

class QuerySuccessionResult : public CallbackResult {
public:
    String successionId;
    String successionCode;
};

class ChangeSuccessionResult : public CallbackResult {
public:
    String successionId;
    String successionCode;
};

class QuerySdkOpenIdResult : public CallbackResult {
public:
    String sdkOpenId;
};

class HasOpenFriendChainPermissionResultRet : public CallbackResult {
public:
    bool havePermission = false;
};

/// A binding that was made on one of the SDK's own pages.
class BindIndependentResult : public CallbackResult {
public:
    int type = 0;

    String ToString() const override;
};

class LogoutRet : public CallbackResult {
public:
    int success = 0;
    int errorCode = 0;
    String errorMessage;
};

class AgeGateResult : public CallbackResult {
public:
    bool result = false;
};

class JudgeAgeGateResult : public CallbackResult {
public:
    int64_t currentTimestamp = 0;
    int windowType = 0;
    int limitAge = 0;
    bool isInCoolingPeriod = false;
};

class RealNameAuthRet : public CallbackResult {
public:
    RealNameAuthLevel authLevel{};
    int age = 0;
    String anti_addiction_tips;

    String ToString() const override;
};

class RealNameResultRet : public CallbackResult {
public:
    bool hasRealName = false;
    int age = 0;

    String ToString() const override;
};

/// Its text holds personal data, and must reach no log.
class VerifiedResult : public CallbackResult {
public:
    bool isVerified = false;
    String realName;
    String identityNumber;

    String ToString() const override;
};

} // namespace Quillon
