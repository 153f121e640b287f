/*
 * Fetches zones and roles, pings servers, redeems gift codes and asks for the friend chain
 * permission. Each request hands the SDK a lambda; when the answer comes, the lambda translates
 * the native code into a Result, converts native models into the game's types and tells the
 * callback. Every service has its own table of code pairs for that translation. The zone and role
 * requests first need a login token, which RequireToken supplies or reports as missing.
 */
#include "game/sdk/nimbla/RoleServices.h"

#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/MainSDK.h"

using namespace Quillon;

namespace Nimbla {

namespace {

// Native code on the left, the game's ErrorCode on the right: -1002 becomes
// RoleAccessTokenInvalid. For a code that is not listed, ConvertRoleError passes RoleUnknownError
// along.
constexpr CodePair RoleCodes[] = {
    {-1001, ErrorCode::RoleInvalidArguments},   {-1002, ErrorCode::RoleAccessTokenInvalid},
    {-1003, ErrorCode::RoleAccessTokenExpired}, {-1601, ErrorCode::RoleZonesListIsEmpty},
    {-2016, ErrorCode::OpenIDInvalidInRole},    {-4001, ErrorCode::RoleHitServerSecurityPolicy},
    {-5000, ErrorCode::RoleSystemError},
};

constexpr CodePair CdKeyCodes[] = {
    {1, ErrorCode::CdKeyParamsError},   {2, ErrorCode::CdKeyServerError},    {3, ErrorCode::CdKeyValidateError},
    {4, ErrorCode::CdKeyUseError},      {5, ErrorCode::CdKeyTemporaryError}, {100, ErrorCode::CdKeyIsUsed},
    {101, ErrorCode::CdKeyIsSameBatch}, {102, ErrorCode::CdKeyNotStarted},   {103, ErrorCode::CdKeyAlreadyEnded},
    {104, ErrorCode::CdKeyNotExist},    {105, ErrorCode::CdKeyShark},
};

// The codes -1001 and -5000 also occur in RoleCodes with other results, so the two tables cannot
// be merged.
constexpr CodePair FriendChainCodes[] = {
    {-1001, ErrorCode::FriendChainParamsError},      {-1201, ErrorCode::FriendChainNoUserData},
    {-1202, ErrorCode::FriendChainAccessTokenError}, {-1204, ErrorCode::FriendChainUnBound},
    {-5000, ErrorCode::FriendChainServerError},      {-109800, ErrorCode::FriendChainNotLogin},
};

/// Empty, with the callback told, while nobody is logged in.
template <class Handler, class... Nothing>
String RequireToken(const Handler& callback, int error, Nothing... nothing) {
    // The login record itself must not be null. The nothing arguments fill the values a callback
    // takes after its Result, so FetchZonesAndRolesList gives two nullptr and the requests for a
    // single list give one.
    const String token = Account::Service()->GetLoginRecord()->Token;
    if (!token.IsEmpty()) return token;
    const String complaint = "AccessToken is null or empty in RoleService";
    GLog::LogError(complaint);
    Tell(callback, New<Result>(error, complaint), nothing...);
    return token;
}

Ref<Result> ResultOf(const Ref<CallbackResult>& answer) {
    return RoleInnerTools::ConvertRoleError(answer->code, answer->message);
}

constexpr auto ZonesOf = RoleInnerTools::ConvertZones;
using Roles = List<Ref<RoleInfo>>;

} // namespace

void RoleService::FetchZonesList(const String& gameVersion, const FetchZonesListDelegate& callback) {
    // Captures by value, so the lambda has its own copy of the callback for an answer that comes
    // after this method has returned.
    const auto onAnswer = [=](const Ref<ZonesListResult>& answer) {
        Tell(callback, ResultOf(answer), ZonesOf(answer->zoneList));
    };
    // When the token is empty, RequireToken has already told the callback, so sending the request
    // as well could tell it twice.
    if (const String token = RequireToken(callback, ErrorCode::AccountAccessTokenInvalid, nullptr); !token.IsEmpty())
        _sdk->SdkGetZonesList(token, gameVersion, {this, onAnswer});
}

void RoleService::FetchRolesList(const FetchRolesListDelegate& callback) {
    const auto onAnswer = [=](const Ref<RolesListResult>& answer) {
        Tell(callback, ResultOf(answer), CopyAs<Roles>(answer->roleList));
    };
    if (const String token = RequireToken(callback, ErrorCode::AccountAccessTokenInvalid, nullptr); !token.IsEmpty())
        _sdk->SdkGetRolesList(token, {this, onAnswer});
}

void RoleService::FetchZonesAndRolesList(const String& gameVersion, const FetchZonesAndRolesListDelegate& callback) {
    const auto onAnswer = [=](const Ref<ServersAndRolesResult>& answer) {
        // An answer without the combined model gets an empty one, so both lists can be read and
        // the callback still hears the Result.
        const auto both = answer->serverAndRole ? answer->serverAndRole : New<QLServerAndRoleModel>();
        Tell(callback, ResultOf(answer), ZonesOf(both->zones), CopyAs<Roles>(both->roles));
    };
    if (const String token = RequireToken(callback, ErrorCode::RoleUnknownError, nullptr, nullptr); !token.IsEmpty())
        _sdk->SdkGetServersAndRolesList(token, gameVersion, {this, onAnswer});
}

void RoleService::PingServerList(const List<Ref<ServerInfo>>& servers, const PingServerListDelegate& callback) {
    const auto onAnswer = [=](const Ref<PingServersResult>& answer) {
        Tell(callback, ResultOf(answer), RoleInnerTools::ConvertServer(answer->server), answer->finish);
    };
    // The status field is named differently on the two sides, so the copy is told that opStatus
    // and ServerStatus belong together.
    _sdk->SdkPingServerList(CopyAs<List<Ref<QLServerModel>>>(servers, {{"opStatus", "ServerStatus"}}),
                            {this, onAnswer});
}

Ref<Result> RoleInnerTools::ConvertRoleError(int error, const String& message) {
    return Translate(error, message, RoleCodes, ErrorCode::RoleUnknownError);
}

Ref<ServerInfo> RoleInnerTools::ConvertServer(const Ref<Quillon::QLServerModel>& model) {
    if (!model) return nullptr;
    // The three enum fields are set again after the copy, from the raw native values, each with a
    // range and a fallback: a status not between Online and Offline becomes ServerStatus::None.
    const auto server = CopyAs<ServerInfo>(model);
    server->ServerType = Within(model->serverType, ServerType::Formal, ServerType::Test, ServerType::None);
    server->ServerStatus = Within(model->opStatus, ServerStatus::Online, ServerStatus::Offline, ServerStatus::None);
    server->OnlineLoad =
        Within(model->onlineLoad, ServerOnlineLoad::Idle, ServerOnlineLoad::Full, ServerOnlineLoad::Auto);
    return server;
}

List<Ref<ZoneInfo>> RoleInnerTools::ConvertZones(const List<Ref<Quillon::QLZoneModel>>& models) {
    // The servers in the copied zones are then replaced by ConvertServer's results, since that is
    // where the enum ranges are applied. This relies on the copy having the same count and order
    // as the models, because both are read with the same indexes. A null zone is skipped by the
    // inner loop's condition.
    const auto zones = CopyAs<List<Ref<ZoneInfo>>>(models);
    for (int zone = 0; zone < zones.Count(); ++zone)
        for (int server = 0; zones[zone] && server < zones[zone]->Servers.Count(); ++server)
            zones[zone]->Servers[server] = ConvertServer(models[zone]->servers[server]);
    return zones;
}

void CdKeyService::ExchangeGift(const String& roleId, int serverId, const String& cdKey,
                                const CdKeyDelegate& callback) {
    // Whoever reads a code that has not been redeemed can take its gift.
    GLog::LogInfoFormat("ExchangeGift ,roleId:{0} ,serverId:{1} ,cdKey:{2}", {roleId, serverId, "***"});
    // The callback is checked only when the answer arrives, so a code is sent for redemption even
    // if nobody listens for the result.
    const auto onAnswer = [=](const Ref<CallbackResult>& answer) {
        const Ref<Result> result = CdKeyInnerTools::ConvertCdKeyError(answer);
        GLog::LogInfo("Perform CdKeyDelegate, Result====" + result->ToString());
        if (callback) Tell(callback, result);
        else GLog::LogWarning("CdKeyDelegate is null");
    };
    _sdk->SdkGetCDKeyInfo(roleId, std::to_string(serverId), cdKey, {this, onAnswer},
                          _account->GetLoginRecord()->Token.Str());
}

Ref<Result> CdKeyInnerTools::ConvertCdKeyError(const Ref<Quillon::CallbackResult>& answer) {
    return Translate(answer->code, answer->message, CdKeyCodes, ErrorCode::CdKeyUnknownError);
}

void FriendChainService::QueryFriendChainPermission(AuthType userType,
                                                    const QueryFriendChainPermissionDelegate& callback) {
    GLog::LogInfoFormat("Perform QueryFriendChainPermission ,userType:{0}", {userType});
    const auto onAnswer = [=](const Ref<HasOpenFriendChainPermissionResultRet>& answer) {
        // The query has already been sent by now; without a callback its answer is dropped before
        // it is converted.
        if (!callback) return GLog::LogWarning("QueryFriendChainPermissionCallback is null");
        const Ref<Result> result = FriendChainInnerTools::ConvertFriendChainError(answer);
        GLog::LogInfoFormat("Perform QueryFriendChainPermissionCallback, Result===={0}", {result});
        Tell(callback, result, answer->havePermission);
    };
    // Facebook is the one type mapped to a native counterpart; any other AuthType is sent as
    // QLUserTypeNone.
    const QLUserType type =
        userType == AuthType::Facebook ? QLUserType::QLUserTypeFacebook : QLUserType::QLUserTypeNone;
    InnerTools::GetMainSDK()->SdkHasOpenFriendChainPermission(int(type), {this, onAnswer});
}

Ref<Result> FriendChainInnerTools::ConvertFriendChainError(const Ref<Quillon::CallbackResult>& answer) {
    return Translate(answer->code, answer->message, FriendChainCodes, ErrorCode::FriendChainUnknownError);
}

} // namespace Nimbla
