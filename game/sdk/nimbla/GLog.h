#pragma once

#include "engine/object/Any.h"

namespace Nimbla {

enum class LogLevel { Debug, Info, Warning, Error, None };

/// The services' log. The formats are those of `Format`.
class GLog {
public:
    using GlogOutpoutDelegate = Callback<void(const String& line)>;

    static inline LogLevel Level = LogLevel::Info;
    static inline String prefix = "[Nimbla]:";
    static inline GlogOutpoutDelegate OutputDelegate; // gets the lines of `LogDebug`

    static void LogDebug(const Any& message);
    static void LogDebugFormat(const String& format, const List<Any>& args);
    static void LogInfo(const Any& message);
    static void LogInfoFormat(const String& format, const List<Any>& args);
    static void LogWarning(const Any& message);
    static void LogWarningFormat(const String& format, const List<Any>& args);
    static void LogError(const Any& message);
    static void LogErrorFormat(const String& format, const List<Any>& args);
    static void LogException(const Error& exception);

    // These write nothing.
    static void Assert(bool condition, const Any& message = nullptr);
    static void AssertFormat(bool condition, const String& format, const List<Any>& args);
    static void LogAssertion(const Any& message);
    static void LogAssertionFormat(const String& format, const List<Any>& args);
};

} // namespace Nimbla
