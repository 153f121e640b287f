/*
 * Checks two things a world keeps track of: the time of an exploration, measured against a
 * WallClock moved by hand, and which stage to suggest next as stages are cleared.
 */
#include "game/player/world/Data_World.h"

#include "engine/text/DateTime.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/StageTables.h"
#include "tests/support/Tables.h"

namespace {

TEST(World, AnExplorationIsSeenToFinishWithoutItsTimeBeingRead) {
    WallClock::Set(DateTime::FromParts(2025, 3, 1));
    const auto world = New<Data_World>(1);
    // Time passing without an exploration must not be taken for a finished one.
    WallClock::Advance(TimeSpan::FromSeconds(500));
    EXPECT_TRUE(world->IsSearchEmpty());
    EXPECT_FALSE(world->IsSearchComplete());

    // The second round shows that setting a new time clears the finished state of the first. Of
    // 120 seconds 70 are left after 50, and completion is then asked for without reading the time
    // again.
    for (int exploration = 0; exploration < 2; ++exploration) {
        world->SetSearchRemainingTime(120);
        WallClock::Advance(TimeSpan::FromSeconds(50));
        EXPECT_EQ(world->SearchRemainingTime(), 70);
        EXPECT_FALSE(world->IsSearchComplete());
        WallClock::Advance(TimeSpan::FromSeconds(70));
        EXPECT_TRUE(world->IsSearchComplete());
    }
}

TEST(World, SuggestsTheFirstStageThatIsNotClearedAndElseTheLast) {
    // The ids are out of order, and stages 5 and 99, of types 1 and 7, are not to be suggested.
    // World 2 has only a stage of type 1.
    SetTable<Table_Stage>({"id,world_id,stage_type,phase_ai_type", "30,1,4,a", "5,1,1,a", "12,1,2,a", "11,1,2,a",
                           "20,1,3,a", "99,1,7,a", "1,2,1,a"});
    const auto world = New<Data_World>(1);
    // The last id comes twice because a world with everything cleared goes on suggesting its last
    // stage. The beginner stages are 11 and 12, so they are done once 20 is suggested.
    for (const int id : {11, 12, 20, 30, 30}) {
        EXPECT_EQ(world->GetNotClearedStage()->StageID, id);
        EXPECT_EQ(world->IsBeginnerAllCleared(), id >= 20);
        world->SetStageClear(id, 1);
    }

    const auto storyOnly = New<Data_World>(2);
    EXPECT_FALSE(storyOnly->GetNotClearedStage());
    EXPECT_FALSE(storyOnly->IsBeginnerAllCleared());
}

} // namespace
