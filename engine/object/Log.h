#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Error.h"

/// The numbers are those that the game's log files and reports carry.
enum class LogLevel { Error, Assert, Warning, Info, Exception };

struct LogLine {
    LogLevel level = LogLevel::Info;
    String text;
    String stackText;
};

/// The engine's log: every line goes to the console and to the listeners. Any thread may write.
class Log {
public:
    using Listener = Callback<void(const LogLine&)>;

    static void Write(LogLevel level, const String& text, const String& stackText = nullptr);

    template <class... Arguments>
    static void Info(fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        Write(LogLevel::Info, fmt::format(format, std::forward<Arguments>(arguments)...));
    }

    template <class... Arguments>
    static void Warning(fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        Write(LogLevel::Warning, fmt::format(format, std::forward<Arguments>(arguments)...));
    }

    template <class... Arguments>
    static void Error(fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        Write(LogLevel::Error, fmt::format(format, std::forward<Arguments>(arguments)...));
    }

    /// An error that nobody caught, with its stack.
    static void Exception(const std::exception& error);

    /// The listener is called on the thread that writes. Lines written from inside a listener reach no listener.
    /// One that is added again is still called once.
    static void AddListener(const Listener& listener);

    /// The listener is called on the main thread; lines of other threads wait for the next frame.
    static void AddMainThreadListener(const Listener& listener);

    static void RemoveListener(const Listener& listener);

    /// The frame's step that hands on the lines of other threads.
    static void DeliverWaitingLines();

    static void SetConsoleEnabled(bool enabled);
};

/// Runs one hook, click, task step or delivery: an error ends that one thing and is logged. False if one did.
bool Guarded(auto&& action) {
    try {
        action();
        return true;
    } catch (const std::exception& error) {
        Log::Exception(error);
        return false;
    }
}
