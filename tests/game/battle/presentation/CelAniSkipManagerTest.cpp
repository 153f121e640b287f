/*
 * Checks that a cut-in marked as shown stays skipped for a second manager, through the saved data,
 * until the saved day no longer matches.
 */
#include "game/battle/presentation/CelAniSkipManager.h"

#include <gtest/gtest.h>

#include "game/core/SaveManager.h"

TEST(CelAniSkipManager, OnceShowsEachCharactersCutInOnceADay) {
    SaveManager::SetString(SaveManager::Key::UserID, "ann");
    const auto first = New<CelAniSkipManager>();
    first->Set(Value_Produce::Once);
    EXPECT_FALSE(first->IsSkip(30));
    first->CheckSkip(30);

    const auto nextRun = New<CelAniSkipManager>();
    nextRun->Set(Value_Produce::Off);
    EXPECT_FALSE(nextRun->IsSkip(30));
    nextRun->Set(Value_Produce::Once);
    EXPECT_TRUE(nextRun->IsSkip(30));
    EXPECT_FALSE(nextRun->IsSkip(34));

    // Moving the saved day on by one has the same effect as a new day.
    SaveManager::SetInt(SaveManager::Key::CellSkipDay, SaveManager::GetInt(SaveManager::Key::CellSkipDay) + 1);
    EXPECT_FALSE(nextRun->IsSkip(30));
}
