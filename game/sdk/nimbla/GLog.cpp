#include "game/sdk/nimbla/GLog.h"

#include "engine/object/Log.h"
#include "engine/text/Format.h"

namespace Nimbla {

namespace {

void Write(LogLevel level, ::LogLevel engineLevel, const String& text) {
    if (GLog::Level <= level) Log::Write(engineLevel, GLog::prefix + text);
}

} // namespace

void GLog::LogDebug(const Any& message) {
    if (Level == LogLevel::Debug) OutputDelegate(prefix + message.ToString());
    Write(LogLevel::Debug, ::LogLevel::Info, message.ToString());
}

void GLog::LogDebugFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Debug, ::LogLevel::Info, FormatAll(format, args.View()));
}

void GLog::LogInfo(const Any& message) {
    Write(LogLevel::Info, ::LogLevel::Info, message.ToString());
}

void GLog::LogInfoFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Info, ::LogLevel::Info, FormatAll(format, args.View()));
}

void GLog::LogWarning(const Any& message) {
    Write(LogLevel::Warning, ::LogLevel::Warning, message.ToString());
}

void GLog::LogWarningFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Warning, ::LogLevel::Warning, FormatAll(format, args.View()));
}

void GLog::LogError(const Any& message) {
    Write(LogLevel::Error, ::LogLevel::Error, message.ToString());
}

void GLog::LogErrorFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Error, ::LogLevel::Error, FormatAll(format, args.View()));
}

void GLog::LogException(const Error& exception) {
    if (Level <= LogLevel::Error) Log::Exception(exception);
}

void GLog::Assert(bool condition, const Any& message) {}

void GLog::AssertFormat(bool condition, const String& format, const List<Any>& args) {}

void GLog::LogAssertion(const Any& message) {}

void GLog::LogAssertionFormat(const String& format, const List<Any>& args) {}

} // namespace Nimbla
