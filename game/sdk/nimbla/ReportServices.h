/*
 * Declares how the game reports on itself: tracking, attribution, monitoring, diagnosis and scene
 * performance. Report leads to the first three, whose objects are created and held by one
 * ReportService, while Diagnosis and VexaMonitor are entry points of their own. The classes behind
 * the interfaces hold or look up the SDK that does the work. Small data classes carry the values
 * of a single report from the game to these services. Diagnosis events end in
 * IMonitorService::LogEvent, so they need the Report service to be available.
 */
#pragma once

#include "game/sdk/nimbla/PageServices.h"

namespace Quillon {
// A declaration is enough here because the class below holds just a Ref; code that calls the SDK
// needs the full type, so ReportServices.cpp includes more headers.
class BaseVexaSDK;
}

namespace Nimbla {

// What the publisher is told. A parameter that holds JSON throws `FormatError` if it cannot be read.

/// Event tracking.
class IETService {
public:
    virtual ~IETService() = default;
    virtual void ReportLaunchEvent() = 0;
    // Neither argument may be empty: ETService then logs an error and sends no event.
    virtual void ReportTrackEvent(const String& eventName, const String& jsonParams) = 0;
};

class ETService : public Object, public IETService {
public:
    void ReportLaunchEvent() override;
    void ReportTrackEvent(const String& eventName, const String& jsonParams) override;

private:
    // Fetched once, when the object is built, so the main SDK has to be obtainable by then.
    Ref<Quillon::MainSDK> _sdk = InnerTools::GetMainSDK();
};

/// Attribution.
class IAdjustService {
public:
    virtual ~IAdjustService() = default;
    virtual void SendAnalyticsEvent(const String& eventName, const String& jsonParams) = 0;
    virtual void SendPayAnalyticsEvent(const String& eventName, float paymentAmount, const String& currency) = 0;
};

class AdjustService : public Object, public IAdjustService {
public:
    // Initialises QLAdjustMgr. The class has no SDK member because its methods look the SDK up
    // through that manager on each call.
    AdjustService();

    void SendAnalyticsEvent(const String& eventName, const String& jsonParams) override;
    void SendPayAnalyticsEvent(const String& eventName, float paymentAmount, const String& currency) override;
};

// Sent to the SDK as an int, from 0 for Warn to 4 for ProcessInfo, so reordering or inserting
// values changes what the SDK receives.
enum class MonitorLogLevel { Warn, Error, Exception, Assert, ProcessInfo };

class ExceptionInfo : public Object {
public:
    String Name;
    String Reason;
    String Stack;
    // Holds JSON, as ExtraParamsJson does. Either may be empty and then reaches the SDK as an
    // empty value.
    String FilterJson;
    String ExtraParamsJson;

    ExceptionInfo(const String& name, const String& reason, const String& stack, const String& filterJson,
                  const String& extraParamsJson)
        : Name(name), Reason(reason), Stack(stack), FilterJson(filterJson), ExtraParamsJson(extraParamsJson) {}
};

class UploadFileInfo : public Object {
public:
    String Path;
    String Type;
    String Scene;

    UploadFileInfo(const String& path, const String& type, const String& scene)
        : Path(path), Type(type), Scene(scene) {}
};

using UploadFileDelegate = ResultCallback<>;

class IMonitorService {
public:
    virtual ~IMonitorService() = default;
    virtual void ReportException(const Ref<ExceptionInfo>& exceptionInfo) = 0;
    virtual void AddTags(const Map<String, String>& tagMap) = 0;
    virtual void AddCustomInfo(const Map<String, String>& customInfo) = 0;
    virtual void Log(MonitorLogLevel level, const String& content) = 0;
    /// `metric` and `category` are JSON or none; `extraValue` goes as a text.
    virtual void LogEvent(const String& eventName, const String& metric, const String& category,
                          const String& extraValue) = 0;
    // The info must not be null. The callback gets a Result and no further value.
    virtual void UploadFile(const Ref<UploadFileInfo>& uploadFileInfo, const Map<String, String>& extraInfo,
                            const UploadFileDelegate& callback) = 0;
    virtual void ReportPatchVersion(const String& version) = 0;
    virtual void StartTrace() = 0;
    virtual void StopTrace(const String& launchTag, int64_t maxTimeMs, const String& endActivityName) = 0;
    virtual void CancelTrace() = 0;
    // No handle comes back, so the module and task names are what StopSpan has to identify the
    // span by; pass it the same pair.
    virtual void StartSpan(const String& moduleName, const String& taskName) = 0;
    virtual void StopSpan(const String& moduleName, const String& taskName) = 0;
    virtual void ReportThreadCount(const String& scene) = 0;
    virtual void StartReportCurrent(const String& scene) = 0;
    virtual void StopReportCurrent(const String& scene) = 0;
};

class MonitorService : public Object, public IMonitorService {
public:
    void ReportException(const Ref<ExceptionInfo>& exceptionInfo) override;
    void AddTags(const Map<String, String>& tagMap) override;
    void AddCustomInfo(const Map<String, String>& customInfo) override;
    void Log(MonitorLogLevel level, const String& content) override;
    void LogEvent(const String& eventName, const String& metric, const String& category,
                  const String& extraValue) override;
    void UploadFile(const Ref<UploadFileInfo>& uploadFileInfo, const Map<String, String>& extraInfo,
                    const UploadFileDelegate& callback) override;
    void ReportPatchVersion(const String& version) override;
    void StartTrace() override;
    void StopTrace(const String& launchTag, int64_t maxTimeMs, const String& endActivityName) override;
    void CancelTrace() override;
    void StartSpan(const String& moduleName, const String& taskName) override;
    void StopSpan(const String& moduleName, const String& taskName) override;
    void ReportThreadCount(const String& scene) override;
    void StartReportCurrent(const String& scene) override;
    void StopReportCurrent(const String& scene) override;

private:
    Ref<Quillon::MainSDK> _mainSDK = InnerTools::GetMainSDK();
};

class IReportService {
public:
    virtual ~IReportService() = default;
    // Like the two getters below, returns the object made with the service, so repeated calls give
    // the same one.
    virtual Ref<IETService> ET() = 0;
    virtual Ref<IMonitorService> Monitor() = 0;
    virtual Ref<IAdjustService> Adjust() = 0;
};

class ReportService : public Object, public IReportService, public IService {
public:
    Ref<IETService> ET() override;
    Ref<IMonitorService> Monitor() override;
    Ref<IAdjustService> Adjust() override;

private:
    // Members are built in this order. Building the last one initialises the Adjust manager, so
    // creating a ReportService has that effect before any report is sent.
    Ref<IETService> _et = New<ETService>();
    Ref<IMonitorService> _monitor = New<MonitorService>();
    Ref<IAdjustService> _adjust = New<AdjustService>();
};

class Report : public ServicePoint<IReportService, ServiceType::Report> {};

class GameNetQuality : public Object {
public:
    String ServerIP;
    String ServerType;
    // This and the four figures below go into the event's metric, the two texts above into its
    // category. A figure that is left unset is reported as 0.
    double PingAverage = 0;
    double PingMinimum = 0;
    double PingMaximum = 0;
    double PingStdDev = 0;
    double PacketLossRate = 0;

    static constexpr auto EventName = "game_net_quality";
};

class StartUpdateCdnResource : public Object {
public:
    String ResourceVersion;

    // The resource classes share this member name whatever they report: in the next ones it holds
    // the finish and failure events, not a start.
    static constexpr auto StartEventName = "cdn_res_update_start";
};

class UpdateSuccessCdnResource : public Object {
public:
    String BundleVersion;
    double SuccessRate = 0;
    double Duration = 0;
    double Size = 0;
    int FileCount = 0;

    static constexpr auto StartEventName = "cdn_res_update_finish";
};

class UpdateCdnResourceFail : public Object {
public:
    String ResourceVersion;
    // An int here but a String in DownloadCdnResourceFail; both are sent as error_code, in the
    // category.
    int ErrorCode = 0;
    String ErrorMessage;

    static constexpr auto StartEventName = "cdn_res_update_fail";
};

class DownloadCdnResourceFail : public Object {
public:
    String CdnIP;
    String URL;
    String ErrorCode;
    String ErrorMessage;

    static constexpr auto StartEventName = "cdn_file_download_fail";
};

class IDiagnosisService {
public:
    virtual ~IDiagnosisService() = default;
    virtual void OpenDiagnosisWebPage(const Ref<WebviewParameter>& webviewParameter,
                                      const WebviewExitDelegate& webviewExitDelegate) = 0;
    // A null object is logged as an error and nothing is sent, here and in the four methods below.
    // The extraValueJson is passed on as text without being parsed.
    virtual void ReportGameNetQualityEvent(const Ref<GameNetQuality>& quality, const String& extraValueJson) = 0;
    virtual void ReportStartCdnResourceUpdate(const Ref<StartUpdateCdnResource>& resource,
                                              const String& extraValueJson) = 0;
    virtual void ReportCdnResourceUpdateSuccess(const Ref<UpdateSuccessCdnResource>& resource,
                                                const String& extraValueJson) = 0;
    virtual void ReportCdnResourceUpdateFail(const Ref<UpdateCdnResourceFail>& resource,
                                             const String& extraValueJson) = 0;
    virtual void ReportCdnResourceDownloadFail(const Ref<DownloadCdnResourceFail>& resource,
                                               const String& extraValueJson) = 0;
};

class DiagnosisService : public Object, public IDiagnosisService, public IService {
public:
    void OpenDiagnosisWebPage(const Ref<WebviewParameter>& webviewParameter,
                              const WebviewExitDelegate& webviewExitDelegate) override;
    void ReportGameNetQualityEvent(const Ref<GameNetQuality>& quality, const String& extraValueJson) override;
    void ReportStartCdnResourceUpdate(const Ref<StartUpdateCdnResource>& resource,
                                      const String& extraValueJson) override;
    void ReportCdnResourceUpdateSuccess(const Ref<UpdateSuccessCdnResource>& resource,
                                        const String& extraValueJson) override;
    void ReportCdnResourceUpdateFail(const Ref<UpdateCdnResourceFail>& resource, const String& extraValueJson) override;
    void ReportCdnResourceDownloadFail(const Ref<DownloadCdnResourceFail>& resource,
                                       const String& extraValueJson) override;

private:
    // Common last step of the five event reports. The metric may be nullptr when there are no
    // figures; the category is written as JSON in either case.
    void ReportCdnExtraValueEvent(const String& eventName, const Map<String, Any>& metric,
                                  const Map<String, Any>& category, const String& extraValueJson);
};

class Diagnosis : public ServicePoint<IDiagnosisService, ServiceType::Diagnosis> {};

// NotMatch is 0 and Level1 to Level7 are 1 to 7, one unbroken range that GetGraphicLevel checks
// the native value against. A level added after Level7 also needs the upper bound there to be
// moved.
enum class GraphicLevel { NotMatch, Level1, Level2, Level3, Level4, Level5, Level6, Level7 };

/// Measures the performance of each scene.
class IVexaMonitorService {
public:
    virtual ~IVexaMonitorService() = default;
    // The calls for the end of loading and the end of the scene carry no name, so they have to
    // follow the start of the scene they are about.
    virtual void OnSceneStart(const String& sceneName) = 0;
    virtual void OnSceneLoadFinish() = 0;
    virtual void OnSceneEnd() = 0;
    virtual void AddSceneInfo(const String& key, const String& value) = 0;
    // A separate overload lets a number reach the SDK as an int instead of a text.
    virtual void AddSceneInfo(const String& key, int value) = 0;
    virtual void AddGlobalInfo(const String& key, const String& value) = 0;
    virtual void AddGlobalInfo(const String& key, int value) = 0;
    // NotMatch is also the answer when the SDK gives a value outside the seven levels.
    virtual GraphicLevel GetGraphicLevel() = 0;
};

class VexaMonitorService : public Object, public IVexaMonitorService, public IService {
public:
    VexaMonitorService();

    void OnSceneStart(const String& sceneName) override;
    void OnSceneLoadFinish() override;
    void OnSceneEnd() override;
    void AddSceneInfo(const String& key, const String& value) override;
    void AddSceneInfo(const String& key, int value) override;
    void AddGlobalInfo(const String& key, const String& value) override;
    void AddGlobalInfo(const String& key, int value) override;
    GraphicLevel GetGraphicLevel() override;

private:
    // Set in the constructor's body and not here, because the manager has to be initialised before
    // its SDK is read.
    Ref<Quillon::BaseVexaSDK> _sdk;
};

class VexaMonitor : public ServicePoint<IVexaMonitorService, ServiceType::VexaMonitor> {};

} // namespace Nimbla
