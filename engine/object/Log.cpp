/*
 * Prints a line to stderr, then runs the listeners on the writing thread. Main-thread listeners
 * get it at once on the main thread, otherwise through a queue that `DeliverWaitingLines` empties
 * on its caller's thread. One mutex guards both listener lists and the queue.
 */
#include "engine/object/Log.h"

#include <unistd.h>

#include <cstdio>
#include <mutex>

namespace {

struct LogState {
    std::mutex mutex;
    std::vector<Log::Listener> listeners;
    std::vector<Log::Listener> mainThreadListeners;
    std::vector<LogLine> waitingLines;
};

// Never destructed: threads and static objects may write until the very end.
LogState& State() {
    static auto* state = new LogState;
    return *state;
}

std::atomic<bool> consoleEnabled = true;
thread_local bool insideListener = false;

// On Linux the first thread's id equals the process id.
bool OnMainThread() {
    return gettid() == getpid();
}

void Print(const LogLine& line) {
    // Indexed by `LogLevel`, so the order must match: Warning is 2 and gives "warning: ".
    constexpr const char* Prefixes[] = {"error: ", "assertion: ", "warning: ", "", "exception: "};
    const std::string text = fmt::format("{}{}\n{}", Prefixes[int(line.level)], line.text, line.stackText);
    std::fwrite(text.data(), 1, text.size(), stderr);
}

void Deliver(const std::vector<Log::Listener>& registered, const LogLine& line) {
    std::unique_lock lock(State().mutex);
    // Called from a copy without the lock, so a listener may add or remove listeners.
    const std::vector<Log::Listener> listeners = registered;
    lock.unlock();

    // If a listener throws, `Guarded` logs that through `Write`, which this flag stops after
    // printing; otherwise the failing listener would be called again without end.
    insideListener = true;
    for (const Log::Listener& listener : listeners) Guarded([&] { listener(line); });
    insideListener = false;
}

void AddOnce(std::vector<Log::Listener>& listeners, const Log::Listener& listener) {
    const std::scoped_lock lock(State().mutex);
    // Adding a listener again moves it to the end.
    std::erase_if(listeners, [&](const Log::Listener& other) { return !other || other == listener; });
    listeners.push_back(listener);
}

} // namespace

void Log::Write(LogLevel level, const String& text, const String& stackText) {
    const LogLine line{level, text, stackText};
    if (consoleEnabled) Print(line);
    if (insideListener) return;

    Deliver(State().listeners, line);
    if (OnMainThread()) return Deliver(State().mainThreadListeners, line);
    const std::scoped_lock lock(State().mutex);
    if (!State().mainThreadListeners.empty()) State().waitingLines.push_back(line);
}

void Log::Exception(const std::exception& error) {
    // Inside `Log`, plain `Error` names the logging method.
    if (const auto* own = dynamic_cast<const ::Error*>(&error))
        Write(LogLevel::Exception, own->ToString(), own->GetStackText());
    else Write(LogLevel::Exception, error.what());
}

void Log::AddListener(const Listener& listener) {
    AddOnce(State().listeners, listener);
}

void Log::AddMainThreadListener(const Listener& listener) {
    AddOnce(State().mainThreadListeners, listener);
}

void Log::RemoveListener(const Listener& listener) {
    const std::scoped_lock lock(State().mutex);
    std::erase(State().listeners, listener);
    std::erase(State().mainThreadListeners, listener);
}

void Log::DeliverWaitingLines() {
    std::unique_lock lock(State().mutex);
    // Lines queued during delivery wait for the next call.
    const std::vector<LogLine> lines = std::exchange(State().waitingLines, {});
    lock.unlock();
    for (const LogLine& line : lines) Deliver(State().mainThreadListeners, line);
}

void Log::SetConsoleEnabled(bool enabled) {
    consoleEnabled = enabled;
}
