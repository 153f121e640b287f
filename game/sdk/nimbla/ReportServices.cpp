/*
 * Passes the game's reports on to the native SDKs: events, exceptions, logs, traces, diagnosis
 * figures and scene performance. JSON parameters are parsed here before they are handed over,
 * except an event's extra value, which stays a text. Diagnosis reports take a longer path: their
 * fields are gathered into maps, written as JSON and sent through the monitor of Report, whose
 * LogEvent parses them again. ETService and MonitorService keep the main SDK they got on
 * construction, while AdjustService asks its manager on each call.
 */
#include "game/sdk/nimbla/ReportServices.h"

#include "engine/types/Json.h"
#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleFacades.h"
#include "game/sdk/quillon/ModuleManagers.h"
#include "game/sdk/quillon/Vexa.h"

using Quillon::QLAdjustMgr;
using Quillon::VexaSDKMgr;

namespace Nimbla {

namespace {

// Doubled braces give literal ones: key map with value 3 is logged as AddSceneInfo:{key:map,
// value:3}.
constexpr auto SceneInfoLine = "AddSceneInfo:{{key:{0}, value:{1}}}";
constexpr auto GlobalInfoLine = "AddGlobalInfo:{{key:{0}, value:{1}}}";

// Tests for none and not for emptiness, because none is how ReportCdnExtraValueEvent marks an
// event without a metric.
Any ParseUnlessNone(const String& json) {
    return json.IsNone() ? Any() : Json::Parse(json);
}

// Lets the JSON of an exception be left out: an empty text becomes a default Any instead of going
// to the parser.
Any ParseUnlessEmpty(const String& json) {
    return json.IsEmpty() ? Any() : Json::Parse(json);
}

} // namespace

void ETService::ReportLaunchEvent() {
    _sdk->SDKLaunchEvent();
}

// Both texts are required. If either is empty, the event is dropped with an error in the log and
// the SDK is not called.
void ETService::ReportTrackEvent(const String& eventName, const String& jsonParams) {
    if (eventName.IsEmpty() || jsonParams.IsEmpty())
        return GLog::LogError("eventName or jsonParams is null in ReportTrackEvent.");
    _sdk->SdkTrackEvent(eventName, Json::Parse(jsonParams));
}

// Init has to run before the methods below ask the manager for its SDK. ReportService creates this
// object as a member, so building that service is enough to trigger it.
AdjustService::AdjustService() {
    QLAdjustMgr::instance()->Init();
}

void AdjustService::SendAnalyticsEvent(const String& eventName, const String& jsonParams) {
    if (eventName.IsEmpty() || jsonParams.IsEmpty())
        return GLog::LogError("customEvent or jsonParams is null in SendAnalyticsEvent.");
    QLAdjustMgr::instance()->SDK()->sendAnalyticsEvent(eventName, Json::Parse(jsonParams));
}

void AdjustService::SendPayAnalyticsEvent(const String& eventName, float paymentAmount, const String& currency) {
    QLAdjustMgr::instance()->SDK()->sendPayAnalyticsEvent(eventName, paymentAmount, currency);
}

// The info must not be null, as it is dereferenced at once. Both JSON texts are parsed before the
// SDK is called, so if one cannot be read, the parser throws and nothing is sent.
void MonitorService::ReportException(const Ref<ExceptionInfo>& exceptionInfo) {
    const ExceptionInfo& info = *exceptionInfo;
    _mainSDK->SdkLogException(info.Name, info.Reason, info.Stack, ParseUnlessEmpty(info.FilterJson),
                              ParseUnlessEmpty(info.ExtraParamsJson));
}

void MonitorService::AddTags(const Map<String, String>& tagMap) {
    _mainSDK->SdkAddTags(tagMap);
}

void MonitorService::AddCustomInfo(const Map<String, String>& customInfo) {
    _mainSDK->SdkAddCustomInfo(customInfo);
}

// The level crosses over as its position in MonitorLogLevel: Warn is 0, Error is 1 and ProcessInfo
// is 4.
void MonitorService::Log(MonitorLogLevel level, const String& content) {
    _mainSDK->SdkLog(int(level), content);
}

// The metric and category are parsed here, but extraValue goes through untouched, so its JSON is
// not checked at this point.
void MonitorService::LogEvent(const String& eventName, const String& metric, const String& category,
                              const String& extraValue) {
    _mainSDK->SdkLogEvent(eventName, ParseUnlessNone(metric), ParseUnlessNone(category), extraValue);
}

// The info must not be null, as its three fields are read right away. Forward turns the delegate
// into a reply that takes the SDK's CallbackResult.
void MonitorService::UploadFile(const Ref<UploadFileInfo>& uploadFileInfo, const Map<String, String>& extraInfo,
                                const UploadFileDelegate& callback) {
    _mainSDK->SdkUploadFile(uploadFileInfo->Path, uploadFileInfo->Type, uploadFileInfo->Scene, extraInfo,
                            Forward<Quillon::CallbackResult>(callback));
}

void MonitorService::ReportPatchVersion(const String& version) {
    if (version.IsEmpty()) return GLog::LogError("version is null at SetPatchVersion.");
    _mainSDK->SetQLPatchVersion(version);
}

void MonitorService::StartTrace() {
    _mainSDK->SDKStartTrace();
}

// The SDK takes the activity name before the time limit, so the last two arguments change places.
void MonitorService::StopTrace(const String& launchTag, int64_t maxTimeMs, const String& endActivityName) {
    _mainSDK->SDKEndTrace(launchTag, endActivityName, maxTimeMs);
}

void MonitorService::CancelTrace() {
    _mainSDK->SDKCancelTrace();
}

void MonitorService::StartSpan(const String& moduleName, const String& taskName) {
    _mainSDK->SDKStartSpan(moduleName, taskName);
}

void MonitorService::StopSpan(const String& moduleName, const String& taskName) {
    _mainSDK->SDKEndSpan(moduleName, taskName);
}

void MonitorService::ReportThreadCount(const String& scene) {
    _mainSDK->SDKReportTrace(scene);
}

void MonitorService::StartReportCurrent(const String& scene) {
    _mainSDK->SDKStartCollectCurrent(scene);
}

void MonitorService::StopReportCurrent(const String& scene) {
    _mainSDK->SDKStopCollectCurrent(scene);
}

Ref<IETService> ReportService::ET() {
    return _et;
}

Ref<IMonitorService> ReportService::Monitor() {
    return _monitor;
}

Ref<IAdjustService> ReportService::Adjust() {
    return _adjust;
}

void DiagnosisService::OpenDiagnosisWebPage(const Ref<WebviewParameter>& webviewParameter,
                                            const WebviewExitDelegate& webviewExitDelegate) {
    Webview::Service()->OpenWebviewWithUrl(webviewParameter, webviewExitDelegate);
}

// Measured numbers go into the metric, and the texts that identify the server go into the
// category.
void DiagnosisService::ReportGameNetQualityEvent(const Ref<GameNetQuality>& quality, const String& extraValueJson) {
    if (!quality) return GLog::LogError("GameNetQuality is null.");
    ReportCdnExtraValueEvent(GameNetQuality::EventName,
                             {{"ping_avg", quality->PingAverage},
                              {"ping_min", quality->PingMinimum},
                              {"ping_max", quality->PingMaximum},
                              {"ping_stddev", quality->PingStdDev},
                              {"packet_loss_rate", quality->PacketLossRate}},
                             {{"server_ip", quality->ServerIP}, {"server_type", quality->ServerType}}, extraValueJson);
}

// A start has no figures to report, so the metric is nullptr and the version goes out alone as
// category.
void DiagnosisService::ReportStartCdnResourceUpdate(const Ref<StartUpdateCdnResource>& resource,
                                                    const String& extraValueJson) {
    if (!resource) return GLog::LogError("CdnResourceUpdate is null.");
    ReportCdnExtraValueEvent(resource->StartEventName, nullptr, {{"res_version", resource->ResourceVersion}},
                             extraValueJson);
}

void DiagnosisService::ReportCdnResourceUpdateSuccess(const Ref<UpdateSuccessCdnResource>& resource,
                                                      const String& extraValueJson) {
    if (!resource) return GLog::LogError("UpdateSuccessCdnResource is null.");
    ReportCdnExtraValueEvent(resource->StartEventName,
                             {{"success_rate", resource->SuccessRate},
                              {"duration", resource->Duration},
                              {"size", resource->Size},
                              {"file_count", resource->FileCount}},
                             {{"bundle_version", resource->BundleVersion}}, extraValueJson);
}

void DiagnosisService::ReportCdnResourceUpdateFail(const Ref<UpdateCdnResourceFail>& resource,
                                                   const String& extraValueJson) {
    if (!resource) return GLog::LogError("UpdateCdnResourceFail is null.");
    ReportCdnExtraValueEvent(resource->StartEventName, nullptr,
                             {{"res_version", resource->ResourceVersion},
                              {"error_code", resource->ErrorCode},
                              {"error_msg", resource->ErrorMessage}},
                             extraValueJson);
}

void DiagnosisService::ReportCdnResourceDownloadFail(const Ref<DownloadCdnResourceFail>& resource,
                                                     const String& extraValueJson) {
    if (!resource) return GLog::LogError("DownloadCdnResourceFail is null.");
    ReportCdnExtraValueEvent(resource->StartEventName, nullptr,
                             {{"cdn_ip", resource->CdnIP},
                              {"url", resource->URL},
                              {"error_code", resource->ErrorCode},
                              {"error_msg", resource->ErrorMessage}},
                             extraValueJson);
}

// A metric of nullptr is kept as none instead of being written as JSON, and LogEvent then turns it
// into an empty Any. Otherwise the map makes a round trip: a packet_loss_rate of 0.5 becomes JSON
// text here and is read back by LogEvent. The category is written unconditionally, so callers pass
// a map for it.
void DiagnosisService::ReportCdnExtraValueEvent(const String& eventName, const Map<String, Any>& metric,
                                                const Map<String, Any>& category, const String& extraValueJson) {
    Report::Service()->Monitor()->LogEvent(eventName, metric ? Json::Write(metric) : nullptr, Json::Write(category),
                                           extraValueJson);
}

// Init comes first because the manager's SDK is read straight after it and kept; the other methods
// use that reference and do not ask the manager again.
VexaMonitorService::VexaMonitorService() {
    VexaSDKMgr::instance()->Init();
    _sdk = VexaSDKMgr::instance()->SDK;
    GLog::LogInfo("VexaMonitorService Initialize");
}

void VexaMonitorService::OnSceneStart(const String& sceneName) {
    _sdk->LogSceneStart(sceneName);
    GLog::LogInfoFormat("OnSceneStart,sceneName:{0}", {sceneName});
}

void VexaMonitorService::OnSceneLoadFinish() {
    _sdk->LogSceneLoaded();
    GLog::LogInfo("OnSceneLoadFinish");
}

void VexaMonitorService::OnSceneEnd() {
    _sdk->LogSceneEnd();
    GLog::LogInfo("OnSceneEnd");
}

void VexaMonitorService::AddSceneInfo(const String& key, const String& value) {
    _sdk->LogSceneInfo(key, value);
    GLog::LogInfoFormat(SceneInfoLine, {key, value});
}

// The value stays a number on its way to the SDK, where the overload above sends a text. Both use
// the same log format.
void VexaMonitorService::AddSceneInfo(const String& key, int value) {
    _sdk->LogSceneInfo(key, value);
    GLog::LogInfoFormat(SceneInfoLine, {key, value});
}

void VexaMonitorService::AddGlobalInfo(const String& key, const String& value) {
    _sdk->LogGlobalInfo(key, value);
    GLog::LogInfoFormat(GlobalInfoLine, {key, value});
}

void VexaMonitorService::AddGlobalInfo(const String& key, int value) {
    _sdk->LogGlobalInfo(key, value);
    GLog::LogInfoFormat(GlobalInfoLine, {key, value});
}

// Level1 to Level7 are given as the accepted range and NotMatch as the answer outside it: a native
// 3 gives Level3, and 8 gives NotMatch.
GraphicLevel VexaMonitorService::GetGraphicLevel() {
    const auto level = Within(_sdk->GraphicLevel(), GraphicLevel::Level1, GraphicLevel::Level7, GraphicLevel::NotMatch);
    GLog::LogInfoFormat("GetGraphicLevel:{0}", {level});
    return level;
}

} // namespace Nimbla
