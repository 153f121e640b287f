#pragma once

#include "engine/Engine.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "tests/support/Players.h"
#include "tests/support/TempFolder.h"

/// The demo's tables, and settings that are thrown away afterwards.
struct LargePlayer {
    LargePlayer() {
        Engine::Shutdown();
        Resources::SetFolder(BUILD_FOLDER "/content/resources");
        Folders::SetUser(userFolder.GetPath().string());
        answers = LargeAnswers();
    }
    ~LargePlayer() { Engine::Shutdown(); }

    TempFolder userFolder;
    PlayerAnswers answers;
};
