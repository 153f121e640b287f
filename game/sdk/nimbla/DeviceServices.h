#pragma once

#include "game/sdk/nimbla/ServiceProvider.h"
#include "game/sdk/quillon/QLGTCallbackHandler.h"

namespace Nimbla {

/// The languages that the SDK speaks.
struct Language {
    static constexpr auto Arabic = "ar";
    static constexpr auto German = "de";
    static constexpr auto English = "en";
    static constexpr auto Spanish = "es";
    static constexpr auto French = "fr";
    static constexpr auto Indonesian = "id";
    static constexpr auto Italian = "it";
    static constexpr auto Japanese = "ja";
    static constexpr auto Korean = "ko";
    static constexpr auto Portuguese = "pt";
    static constexpr auto Russian = "ru";
    static constexpr auto Thai = "th";
    static constexpr auto Turkish = "tr";
    static constexpr auto Vietnamese = "vi";
    static constexpr auto ChineseSimplified = "zh-Hans";
    static constexpr auto ChineseTraditional = "zh-Hant";
};

enum class PermissionCode { AlwaysAllow, Deny = -1, DenyWithoutPromp = -2 };

class PermissionInfo : public Object {
public:
    bool IsAllGranted = false;
    Map<String, PermissionCode> GrantResults;
};

using RequestPermissionDelegate = ResultCallback<const Ref<PermissionInfo>&>;

class IAppService {
public:
    virtual ~IAppService() = default;
    virtual String DeviceID() = 0;
    virtual String InstalledID() = 0;
    virtual String ChannelOp() = 0;
    virtual String Channel() = 0;
    virtual void SetEnableDebugMode(bool value) = 0;
    virtual bool EnableDebugMode() = 0;
    /// Kesh is the publisher's test environment. A new header counts when that is next switched.
    virtual void SetKeshHeader(const String& value) = 0;
    virtual String KeshHeader() = 0;
    virtual void SetEnableKeshMode(bool value) = 0;
    virtual bool EnableKeshMode() = 0;
    virtual void SetEnableSandboxMode(bool value) = 0;
    virtual bool EnableSandboxMode() = 0;
    virtual String NimblaNativeVersion() = 0;
    /// One of `Language`; any other is logged and left.
    virtual void SetLanguage(const String& language) = 0;
    /// All answers go to the latest callback.
    virtual void RequestPermission(const List<String>& permissions, const RequestPermissionDelegate& callback,
                                   const String& extraJsonData) = 0;
};

class AppService : public Object, public IAppService, public IService, public Quillon::IRequestPermissionCallback {
public:
    String DeviceID() override;
    String InstalledID() override;
    String ChannelOp() override;
    String Channel() override;
    void SetEnableDebugMode(bool value) override;
    bool EnableDebugMode() override;
    void SetKeshHeader(const String& value) override;
    String KeshHeader() override;
    void SetEnableKeshMode(bool value) override;
    bool EnableKeshMode() override;
    void SetEnableSandboxMode(bool value) override;
    bool EnableSandboxMode() override;
    String NimblaNativeVersion() override;
    void SetLanguage(const String& language) override;
    void RequestPermission(const List<String>& permissions, const RequestPermissionDelegate& callback,
                           const String& extraJsonData) override;
    void OnPermissionResult(const Ref<Quillon::PermissionRequestResult>& result) override;
    void onPrivacyResult(const Ref<Quillon::PrivacyResult>& result) override;

private:
    Ref<Quillon::MainSDK> _nimbla = InnerTools::GetMainSDK();
    String _keshHeader = "prod";
    RequestPermissionDelegate _permissionDelegate;
};

class App : public ServicePoint<IAppService, ServiceType::App> {};

enum class NetworkState { Unknown = -1, NotReachable, Wifi, _2G, _3G, _4G, _5G };

using SystemFetchChargingStatusEventHandler = Callback<void(bool status)>;
using SystemFetchHeadsetStatusEventHandler = Callback<void(bool status)>;

/// The native side watches the battery or the headset for as long as its event has a handler.
class ISystemService {
public:
    virtual ~ISystemService() = default;
    virtual void AddChargingEvent(const SystemFetchChargingStatusEventHandler& handler) = 0;
    virtual void RemoveChargingEvent(const SystemFetchChargingStatusEventHandler& handler) = 0;
    virtual void AddHeadsetEvent(const SystemFetchHeadsetStatusEventHandler& handler) = 0;
    virtual void RemoveHeadsetEvent(const SystemFetchHeadsetStatusEventHandler& handler) = 0;
    virtual NetworkState GetNetworkState() = 0;
    virtual bool IsCharging() = 0;
    virtual double GetElectricity() = 0;
    virtual bool IsHeadsetPlugged() = 0;
    virtual double GetScreenBrightness() = 0;
    /// False for a value outside 0 to 1.
    virtual bool SetScreenBrightness(float brightness) = 0;
};

class SystemService : public Object, public ISystemService, public IService {
public:
    void AddChargingEvent(const SystemFetchChargingStatusEventHandler& handler) override;
    void RemoveChargingEvent(const SystemFetchChargingStatusEventHandler& handler) override;
    void AddHeadsetEvent(const SystemFetchHeadsetStatusEventHandler& handler) override;
    void RemoveHeadsetEvent(const SystemFetchHeadsetStatusEventHandler& handler) override;
    NetworkState GetNetworkState() override;
    bool IsCharging() override;
    double GetElectricity() override;
    bool IsHeadsetPlugged() override;
    double GetScreenBrightness() override;
    bool SetScreenBrightness(float brightness) override;

private:
    Ref<Quillon::MainSDK> _sdk = InnerTools::GetMainSDK();
    Event<void(bool)> ChargingEvent;
    Event<void(bool)> HeadsetEvent;
};

class System : public ServicePoint<ISystemService, ServiceType::System> {};

class LocationInfo : public Object {
public:
    String Country = "";
    String CountryAsci = "";
    String CountryCode = "";
    String AdministrativeArea = "";
    String AdministrativeAreaAsci = "";
    String City = "";
    String CityAsci = "";
    String District = "";
    String DistrictAsci = "";
    double Latitude = 0;
    double Longitude = 0;
    int64_t CountryGeoNameId = 0;
    int64_t AdministrativeAreaGeoNameId = 0;
    int64_t CityGeoNameId = 0;
    int64_t DistrictGeoNameId = 0;
    bool IsDisputed = false;

    String ToString() const override;
};

using LocationFetchLocationInfoByIpDelegate = ResultCallback<const Ref<LocationInfo>&>;

class ILocationService {
public:
    virtual ~ILocationService() = default;
    virtual void FetchLocationInfoByIp(const LocationFetchLocationInfoByIpDelegate& callback) = 0;
    virtual Ref<LocationInfo> GetLocalLocationInfo() = 0;
};

class LocationService : public Object, public ILocationService, public IService {
public:
    void FetchLocationInfoByIp(const LocationFetchLocationInfoByIpDelegate& callback) override;
    Ref<LocationInfo> GetLocalLocationInfo() override;
};

class Location : public ServicePoint<ILocationService, ServiceType::Location> {};

class LocationUtils {
public:
    static Ref<LocationInfo> Convert(const Ref<Quillon::QLLocationModel>& locationModel);
};

} // namespace Nimbla
