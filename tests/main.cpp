#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/math/Random.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"

namespace {

/// Every test gets a world of its own, and fails on an error line that it did not announce.
class FreshWorld : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        Random::Seed(1);
        Probe::TakeJournal();
        BeginLogWatch();
    }

    void OnTestEnd(const testing::TestInfo&) override {
        Engine::Shutdown();
        EndLogWatch();
    }
};

} // namespace

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshWorld);
    return RUN_ALL_TESTS();
}
