#pragma once

#include "game/sdk/nimbla/AccountService.h"
#include "game/sdk/quillon/records/ServerResults.h"

namespace Nimbla {

// What belongs to a player's roles in the game: their servers, gift codes and friends.

enum class ServerType { None, Formal, Experience, Audit, Test };
enum class ServerStatus { None, Online, InMaintenance, Offline };
enum class ServerOnlineLoad { Idle = 1, Busy, Full, Auto = 9 };

class ServerTag : public Object {
public:
    String TagName;
    int TagValue = 0;
};

class ServerInfo : public Object {
public:
    int ServerId = 0;
    String ServerName;
    Nimbla::ServerType ServerType{};
    String ServerEntry;
    int RealServerId = 0;
    bool IsMerged = false;
    Nimbla::ServerStatus ServerStatus{};
    ServerOnlineLoad OnlineLoad{};
    String ExtraInfo;
    List<Ref<ServerTag>> Tags = nullptr;
    int OpenTimestamp = 0;
    Map<String, String> ExtraKV = nullptr;
    String PingAddr;
    int Time = 0;
};

class ZoneInfo : public Object {
public:
    String ZoneName;
    int ZoneID = 0;
    String ChannelID;
    String ExtraInfo;
    Map<String, String> ExtraKV = nullptr;
    List<Ref<ServerInfo>> Servers = nullptr;
};

class RoleInfo : public Object {
public:
    String RoleId;
    String RoleName;
    String RoleLevel;
    int RealServerId = 0;
    String ServerName;
    int64_t LoginTime = 0;
    String AvatarUrl;
    String Job;
    String Extra;
};

using FetchZonesListDelegate = ResultCallback<const List<Ref<ZoneInfo>>&>;
using FetchRolesListDelegate = ResultCallback<const List<Ref<RoleInfo>>&>;
using FetchZonesAndRolesListDelegate = ResultCallback<const List<Ref<ZoneInfo>>&, const List<Ref<RoleInfo>>&>;
using PingServerListDelegate = ResultCallback<const Ref<ServerInfo>&, bool>; // once for each server; true with the last

class IRoleService {
public:
    virtual ~IRoleService() = default;
    virtual void FetchZonesList(const String& gameVersion, const FetchZonesListDelegate& callback) = 0;
    virtual void FetchRolesList(const FetchRolesListDelegate& callback) = 0;
    virtual void FetchZonesAndRolesList(const String& gameVersion, const FetchZonesAndRolesListDelegate& callback) = 0;
    virtual void PingServerList(const List<Ref<ServerInfo>>& servers, const PingServerListDelegate& callback) = 0;
};

class RoleService : public Object, public IRoleService, public IService {
public:
    void FetchZonesList(const String& gameVersion, const FetchZonesListDelegate& callback) override;
    void FetchRolesList(const FetchRolesListDelegate& callback) override;
    void FetchZonesAndRolesList(const String& gameVersion, const FetchZonesAndRolesListDelegate& callback) override;
    void PingServerList(const List<Ref<ServerInfo>>& servers, const PingServerListDelegate& callback) override;

private:
    Ref<Quillon::MainSDK> _sdk = InnerTools::GetMainSDK();
};

class Role : public ServicePoint<IRoleService, ServiceType::Role> {};

class RoleInnerTools {
public:
    static Ref<Result> ConvertRoleError(int error, const String& message);
    static Ref<ServerInfo> ConvertServer(const Ref<Quillon::QLServerModel>& model);
    static List<Ref<ZoneInfo>> ConvertZones(const List<Ref<Quillon::QLZoneModel>>& models);
};

using CdKeyDelegate = ResultCallback<>;

/// Redeems gift codes.
class ICdKeyService {
public:
    virtual ~ICdKeyService() = default;
    virtual void ExchangeGift(const String& roleId, int serverId, const String& cdKey,
                              const CdKeyDelegate& callback) = 0;
};

class CdKeyService : public Object, public ICdKeyService, public IService {
public:
    void ExchangeGift(const String& roleId, int serverId, const String& cdKey, const CdKeyDelegate& callback) override;

private:
    Ref<Quillon::MainSDK> _sdk = InnerTools::GetMainSDK();
    Ref<IAccountService> _account = Account::Service();
};

class CdKey : public ServicePoint<ICdKeyService, ServiceType::CdKey> {};

class CdKeyInnerTools {
public:
    static Ref<Result> ConvertCdKeyError(const Ref<Quillon::CallbackResult>& answer);
};

enum class AuthType { Facebook };

using QueryFriendChainPermissionDelegate = ResultCallback<bool>;

class IFriendChainService {
public:
    virtual ~IFriendChainService() = default;
    /// Whether the game may read the friends of a linked account.
    virtual void QueryFriendChainPermission(AuthType userType, const QueryFriendChainPermissionDelegate& callback) = 0;
};

class FriendChainService : public Object, public IFriendChainService, public IService {
public:
    void QueryFriendChainPermission(AuthType userType, const QueryFriendChainPermissionDelegate& callback) override;
};

class FriendChain : public ServicePoint<IFriendChainService, ServiceType::FriendChain> {};

class FriendChainInnerTools {
public:
    static Ref<Result> ConvertFriendChainError(const Ref<Quillon::CallbackResult>& answer);
};

} // namespace Nimbla
