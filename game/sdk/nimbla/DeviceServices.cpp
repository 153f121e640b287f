#include "game/sdk/nimbla/DeviceServices.h"

#include "engine/types/Json.h"
#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/MainSDK.h"

using namespace Quillon;

namespace Nimbla {

namespace {

constexpr std::string_view Languages[] = {
    Language::Arabic,  Language::German,     Language::English,           Language::Spanish,
    Language::French,  Language::Indonesian, Language::Italian,           Language::Japanese,
    Language::Korean,  Language::Portuguese, Language::Russian,           Language::Thai,
    Language::Turkish, Language::Vietnamese, Language::ChineseSimplified, Language::ChineseTraditional};

/// Tells whether the event has just got its first handler.
bool AddFirst(Event<void(bool)>& event, const Callback<void(bool)>& handler, const char* complaint) {
    const bool isFirst = event.GetHandlers().IsEmpty();
    if (handler) event.Add(handler);
    else if (isFirst) GLog::LogError(complaint);
    return isFirst && handler;
}

/// Tells whether the event has no handler left.
bool RemoveLast(Event<void(bool)>& event, const Callback<void(bool)>& handler) {
    event.Remove(handler);
    return event.GetHandlers().IsEmpty();
}

} // namespace

String AppService::DeviceID() {
    return _nimbla->SdkGetDeviceId();
}

String AppService::InstalledID() {
    return _nimbla->SdkGetInstallId();
}

String AppService::ChannelOp() {
    return _nimbla->SdkGetChannelOp();
}

String AppService::Channel() {
    return _nimbla->SdkGetChannel();
}

void AppService::SetEnableDebugMode(bool value) {
    _nimbla->SdksetDebug(value);
}

bool AppService::EnableDebugMode() {
    return _nimbla->SdkIsDebugEnable();
}

void AppService::SetKeshHeader(const String& value) {
    _keshHeader = value;
}

String AppService::KeshHeader() {
    return _keshHeader;
}

void AppService::SetEnableKeshMode(bool value) {
    _nimbla->SdksetKeshEnable(value, _keshHeader);
}

bool AppService::EnableKeshMode() {
    return _nimbla->SdkIsKeshEnable();
}

void AppService::SetEnableSandboxMode(bool value) {
    _nimbla->SdksetSandboxEnable(value);
}

bool AppService::EnableSandboxMode() {
    return _nimbla->SdkIsSandboxEnable();
}

String AppService::NimblaNativeVersion() {
    return _nimbla->SdkGetSDKVersion();
}

void AppService::SetLanguage(const String& language) {
    if (!std::ranges::count(Languages, std::string_view(language)))
        return GLog::LogErrorFormat("Internationalization not support language:{0}", {language});
    _nimbla->SdkChangeLanguage(language);
    GLog::LogInfoFormat("Internationalization SetLanguage to {0}", {language});
}

void AppService::RequestPermission(const List<String>& permissions, const RequestPermissionDelegate& callback,
                                   const String& extraJsonData) {
    _permissionDelegate = callback;
    if (!extraJsonData.IsNone()) _nimbla->SDKSetGameInfo(Json::Parse(extraJsonData));
    _nimbla->SDKRequestPermission(permissions, this);
}

void AppService::OnPermissionResult(const Ref<Quillon::PermissionRequestResult>& result) {
    _permissionDelegate(InnerTools::ConvertToResult(result), InnerTools::ConvertPermissionResult(result));
}

void AppService::onPrivacyResult(const Ref<Quillon::PrivacyResult>& result) {}

void SystemService::AddChargingEvent(const SystemFetchChargingStatusEventHandler& handler) {
    if (AddFirst(ChargingEvent, handler, "FetchChargingStatusEvent is null at RegisterChargingReceiver"))
        _sdk->SdkBatteryRegisterReceiver({this, [this](const auto& answer) { ChargingEvent(answer->status); }});
}

void SystemService::RemoveChargingEvent(const SystemFetchChargingStatusEventHandler& handler) {
    if (RemoveLast(ChargingEvent, handler)) _sdk->SdkBatteryUnregisterReceiver();
}

void SystemService::AddHeadsetEvent(const SystemFetchHeadsetStatusEventHandler& handler) {
    if (AddFirst(HeadsetEvent, handler, "FetchHeadsetStatusEvent is null at RegisterHeadsetReceiver"))
        _sdk->SdkHeadsetRegisterReceiver({this, [this](const auto& answer) { HeadsetEvent(answer->status); }});
}

void SystemService::RemoveHeadsetEvent(const SystemFetchHeadsetStatusEventHandler& handler) {
    if (RemoveLast(HeadsetEvent, handler)) _sdk->SdkHeadsetUnregisterReceiver();
}

NetworkState SystemService::GetNetworkState() {
    return NetworkState(_sdk->SdkFetchNetState());
}

bool SystemService::IsCharging() {
    return _sdk->SdkIsCharging();
}

double SystemService::GetElectricity() {
    return _sdk->SdkBatteryLevel();
}

bool SystemService::IsHeadsetPlugged() {
    return _sdk->SdkIsHeadsetPlugged();
}

double SystemService::GetScreenBrightness() {
    return _sdk->SdkScreenBrightness();
}

bool SystemService::SetScreenBrightness(float brightness) {
    const bool fits = 0 <= brightness && brightness <= 1;
    if (fits) _sdk->SdkSetScreenBrightness(brightness);
    else GLog::LogError("Brightness should be between 0 ~ 1 at SetScreenBrightness()");
    return fits;
}

String LocationInfo::ToString() const {
    return CopyAs<QLLocationModel>(this)->ToString();
}

void LocationService::FetchLocationInfoByIp(const LocationFetchLocationInfoByIpDelegate& callback) {
    const auto onAnswer = [callback](const Ref<LocationResult>& answer) {
        callback(InnerTools::ConvertToResult(answer), LocationUtils::Convert(answer->Location));
    };
    InnerTools::GetMainSDK()->SdkGetLocationByIp({this, onAnswer});
}

Ref<LocationInfo> LocationService::GetLocalLocationInfo() {
    return LocationUtils::Convert(InnerTools::GetMainSDK()->SdkGetLocation());
}

Ref<LocationInfo> LocationUtils::Convert(const Ref<Quillon::QLLocationModel>& locationModel) {
    return CopyAs<LocationInfo>(locationModel);
}

} // namespace Nimbla
