/*
 * Declares two singletons that report to outside services: one sends events, files, exceptions and
 * log lines through an SDK it holds, the other asks its monitor service anew at each call. The
 * first needs `Init` before anything reaches the SDK; the second has no set-up of its own.
 */
#pragma once

#include "engine/object/Log.h"
#include "game/sdk/managers/SDKLoginResult.h"
#include "game/sdk/nimbla/ReportServices.h"
#include "game/sdk/quillon/ModuleManagers.h"

namespace Quillon::SDKManagement {

/// Feeds the publisher's monitoring. From `Init` on it forwards every line of the engine's log; before, nothing is
/// sent.
class SDKReportManager : public MonoSingleton<SDKReportManager> {
public:
    // Returns true even if no SDK was found.
    bool Init();
    void InitTagList(const Map<String, String>& info);
    void InitCustomInfo(const Map<String, String>& info);

    // The texts go as texts, also where they hold JSON.
    void SDKTrackEvent(const String& eventName, const String& eventParams);
    void SDKCustomEvent(const String& eventName, const String& metric, const String& category,
                        const String& extraValue);
    void SDKUploadFile(const String& path, const String& type, const String& scene, const String& extraInfo,
                       const Callback<void(const Ref<Model::SDKCallbackResult>& result)>& callback);
    // The other overload ends in this one, so changes to the upload belong here.
    void SDKUploadFile(const String& path, const String& type, const String& scene, const String& extraInfo,
                       const Callback<void(int code, const String& message)>& callback);

    void SDKLogException(const String& name, const String& reason, const String& stack);
    void SDKLogExceptionSync(const String& name, const String& reason, const String& stack);
    // Can be called directly too; the log's listener uses the same path, so a line given to both
    // is recorded twice.
    void SDKRecordLog(const String& info, const String& stacktrace, LogLevel type);

private:
    void OnLogLine(const LogLine& line);
    // Expects the log text in `info`, because it searches that for a script traceback.
    void ReportError(const String& name, const String& info, const String& stack);

    // Null until `Init` finds it, so each use is guarded.
    Ref<MainSDK> m_SDK;
};

/// Tells the performance monitor of the scenes.
class SDKVexaManager : public MonoSingleton<SDKVexaManager> {
public:
    void OnSceneStart(const String& sceneName);
    void OnSceneLoadFinish();
    void OnSceneEnd();
    Nimbla::GraphicLevel GetGraphicLevel();
    void AddGlobalInfo(const String& key, const String& value);
    void AddGlobalInfo(const String& key, int value);
    void LogSceneInfo(const String& key, const String& value);
    void LogSceneInfo(const String& key, int value);
};

} // namespace Quillon::SDKManagement
