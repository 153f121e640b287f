/*
 * Passes events, uploads, exceptions and log lines to the publisher's SDK, and scene marks to the
 * performance monitor. `Init` fetches the SDK and subscribes to the log; from then on a line runs
 * through `OnLogLine` and `SDKRecordLog`, and errors and exceptions also through `ReportError`.
 * While there is no SDK, the report methods do nothing.
 */
#include "game/sdk/managers/ReportManagers.h"

#include "engine/text/Strings.h"
#include "game/core/LogManager.h"
#include "game/sdk/quillon/MainSDK.h"

namespace Quillon::SDKManagement {

namespace {

using enum QLDevLogLevel;

// Pairs each engine level with its native one. A level without a row here is not passed to
// `SdkLog`.
constexpr std::pair<LogLevel, QLDevLogLevel> NativeLevels[] = {
    {LogLevel::Warning, QLDevLogLevelWarn},        {LogLevel::Error, QLDevLogLevelError},
    {LogLevel::Exception, QLDevLogLevelException}, {LogLevel::Assert, QLDevLogLevelAssert},
    {LogLevel::Info, QLDevLogLevelProcessInfo},
};

// Holds the function, not its result, so the service is looked up at each use and not while the
// statics are set up.
constexpr auto Monitor = Nimbla::VexaMonitor::Service;

} // namespace

bool SDKReportManager::Init() {
    // An SDK once found is kept. If there was none yet, a later `Init` looks again.
    if (!m_SDK) m_SDK = QuillonMgr::instance()->SDK;
    Log::AddMainThreadListener({this, &SDKReportManager::OnLogLine});
    return true;
}

void SDKReportManager::InitTagList(const Map<String, String>& info) {
    if (m_SDK) m_SDK->SdkAddTags(info);
}

void SDKReportManager::InitCustomInfo(const Map<String, String>& info) {
    if (m_SDK) m_SDK->SdkAddCustomInfo(info);
}

void SDKReportManager::SDKTrackEvent(const String& eventName, const String& eventParams) {
    // Empty parameters go as none, not as an empty text.
    if (m_SDK) m_SDK->SdkTrackEvent(eventName, eventParams.IsEmpty() ? nullptr : eventParams);
}

void SDKReportManager::SDKCustomEvent(const String& eventName, const String& metric, const String& category,
                                      const String& extraValue) {
    if (m_SDK) m_SDK->SdkLogEvent(eventName, metric, category, extraValue);
}

void SDKReportManager::SDKUploadFile(const String& path, const String& type, const String& scene,
                                     const String& extraInfo,
                                     const Callback<void(const Ref<Model::SDKCallbackResult>& result)>& callback) {
    // The callback is copied into the lambda, since the answer can come after this method has
    // returned.
    const auto answer = [callback](int code, const String& message) {
        callback(New<Model::SDKCallbackResult>(code, message));
    };
    // The type is spelled out to choose the overload that takes a code and a message, which does
    // the upload.
    SDKUploadFile(path, type, scene, extraInfo, Callback<void(int, const String&)>(this, answer));
}

void SDKReportManager::SDKUploadFile(const String& path, const String& type, const String& scene,
                                     const String& extraInfo,
                                     const Callback<void(int code, const String& message)>& callback) {
    const auto answer = [callback](const Ref<CallbackResult>& result) { callback(result->code, result->message); };
    // Without an SDK the callback gets no answer.
    if (m_SDK) m_SDK->SdkUploadFile(path, type, scene, extraInfo, {this, answer});
}

void SDKReportManager::SDKLogException(const String& name, const String& reason, const String& stack) {
    if (m_SDK) m_SDK->SdkLogException(name, reason, stack, nullptr, nullptr);
}

void SDKReportManager::SDKLogExceptionSync(const String& name, const String& reason, const String& stack) {
    if (m_SDK) m_SDK->SdkLogExceptionSyn(name, reason, stack);
}

void SDKReportManager::OnLogLine(const LogLine& line) {
    SDKRecordLog(line.text, line.stackText, line.level);
}

void SDKReportManager::SDKRecordLog(const String& info, const String& stacktrace, LogLevel type) {
    // The text `boom` with the stack `f` becomes `boom:`, a line break and `f`.
    const String content = info + ":\n" + stacktrace;
    // An error's stack is the whole content, text included, while an exception passes its stack
    // alone. Both are reported in addition to the plain log entry below.
    if (type == LogLevel::Error) ReportError("Game Error", info, content);
    if (type == LogLevel::Exception) ReportError("Game Exception", info, stacktrace.Str());
    for (const auto& [level, nativeLevel] : NativeLevels)
        if (level == type && m_SDK) m_SDK->SdkLog(int(nativeLevel), content);
}

// Sorts out script errors, which arrive as ordinary log lines with their traceback inside the
// text. For them the given name and stack are put aside in favour of what the text holds.
void SDKReportManager::ReportError(const String& name, const String& info, const String& stack) {
    const String marker = "stack traceback:";
    const int at = Strings::IndexOf(info, marker);
    // For `oops stack traceback: f` the marker is at 5 and 16 long: `oops ` becomes the reason,
    // and the text from 21 on, ` f`, the stack.
    if (at > 0)
        SDKLogException("Lua Exception", Strings::Left(info, at), Strings::Substring(info, at + marker.Length()));
    else if (at == 0 || info.Str().starts_with("LuaException:")) SDKLogException("Lua Exception", "lua", info);
    else SDKLogException(name, info, stack);
}

void SDKVexaManager::OnSceneStart(const String& sceneName) {
    LogManager::Log("SDKVexaManager.OnSceneStart: " + sceneName);
    Monitor()->OnSceneStart(sceneName);
}

void SDKVexaManager::OnSceneLoadFinish() {
    LogManager::Log("SDKVexaManager.OnSceneLoadFinish");
    Monitor()->OnSceneLoadFinish();
}

// Whether a scene was started is not checked here; the caller keeps the order.
void SDKVexaManager::OnSceneEnd() {
    LogManager::Log("SDKVexaManager.OnSceneEnd");
    Monitor()->OnSceneEnd();
}

Nimbla::GraphicLevel SDKVexaManager::GetGraphicLevel() {
    LogManager::Log("SDKVexaManager.GetGraphicLevel");
    return Monitor()->GetGraphicLevel();
}

void SDKVexaManager::AddGlobalInfo(const String& key, const String& value) {
    Monitor()->AddGlobalInfo(key, value);
}

// The number is passed on as a number, through the monitor's own overload.
void SDKVexaManager::AddGlobalInfo(const String& key, int value) {
    Monitor()->AddGlobalInfo(key, value);
}

// Goes to the monitor's scene information, apart from what `AddGlobalInfo` sets.
void SDKVexaManager::LogSceneInfo(const String& key, const String& value) {
    Monitor()->AddSceneInfo(key, value);
}

void SDKVexaManager::LogSceneInfo(const String& key, int value) {
    Monitor()->AddSceneInfo(key, value);
}

} // namespace Quillon::SDKManagement
