/*
 * Holds a test to the error lines it announced. The listener strikes an announcement off as its
 * line comes and fails the test on a line that matches none; the end of the watch fails it for
 * each one left. BeginLogWatch must come before the code under test and EndLogWatch after it.
 */
#include "tests/support/LogWatch.h"

#include <gtest/gtest.h>

#include <mutex>

#include "engine/files/Missing.h"
#include "engine/object/Log.h"

namespace {

struct Announcement {
    std::vector<std::string> texts;
    std::source_location place;
};

std::mutex mutex;
std::vector<Announcement> announced;

void Watch(const LogLine& line) {
    if (line.level == LogLevel::Info || line.level == LogLevel::Warning) return;
    const auto isInLine = [&](const std::string& text) { return line.text.Str().find(text) != text.npos; };

    const std::scoped_lock lock(mutex);
    // One line uses up one announcement, the oldest that fits, so an error that comes twice must
    // be announced twice.
    const auto match = std::ranges::find_if(
        announced, [&](const Announcement& one) { return std::ranges::all_of(one.texts, isInLine); });
    if (match != announced.end()) announced.erase(match);
    else ADD_FAILURE() << "An error line that the test did not announce:\n" << line.text;
}

const Log::Listener& Watcher() {
    // Adding and removing must name the same listener, so there is just one.
    static const Log::Listener watcher(nullptr, Watch);
    return watcher;
}

} // namespace

void ExpectError(std::initializer_list<std::string> texts, std::source_location place) {
    const std::scoped_lock lock(mutex);
    announced.push_back({texts, place});
}

void AllowMissingContent() {
    Missing::Reported.Clear();
}

void BeginLogWatch() {
    Missing::Reported.Clear();
    Missing::Reported.Add(nullptr, [](const String& what) { Log::Error("Missing: {}", what); });
    Log::AddListener(Watcher());
}

void EndLogWatch() {
    Log::RemoveListener(Watcher());
    for (const auto& [texts, place] : std::exchange(announced, {}))
        ADD_FAILURE_AT(place.file_name(), place.line()) << "No error line held " << testing::PrintToString(texts);
}
