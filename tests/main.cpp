/*
 * Starts the test program and surrounds each test with the same setup and teardown: content
 * folders, a fixed random seed, an empty user folder and a watch on the log.
 */
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "engine/math/Random.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Payloads.h"
#include "tests/support/Probe.h"
#include "tests/support/TempFolder.h"

namespace {

/// Every test gets a world of its own, and fails on an error line that it did not announce.
class FreshWorld : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        Resources::SetFolder(BUILD_FOLDER "/content/resources");
        Folders::SetReadOnly(BUILD_FOLDER "/content/data");
        Random::Seed(1);
        Probe::TakeJournal();
        Folders::SetUser(_userFolder.emplace().GetPath().string());
        // Begins last, so that only lines written after the setup count against the test.
        BeginLogWatch();
    }

    void OnTestEnd(const testing::TestInfo&) override {
        // The engine goes down while the watch still runs and the user folder still exists; the
        // folder is removed last.
        Engine::Shutdown();
        EndLogWatch();
        _userFolder.reset();
    }

    std::optional<TempFolder> _userFolder;
};

} // namespace

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    CheckPayloadsOfAllMessages();
    // The listener list takes ownership, so this object is not deleted here.
    testing::UnitTest::GetInstance()->listeners().Append(new FreshWorld);
    return RUN_ALL_TESTS();
}
