#pragma once

#include "engine/Engine.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "engine/math/Random.h"
#include "tests/support/TempFolder.h"

/// The demo's content, and a device of its own that is thrown away afterwards. Nothing is left of earlier benchmarks,
/// which run in any order.
struct World {
    World() {
        Engine::Shutdown();
        Resources::SetFolder(BUILD_FOLDER "/content/resources");
        Folders::SetReadOnly(BUILD_FOLDER "/content/data");
        Folders::SetUser(userFolder.GetPath().string());
        Random::Seed(1);
    }
    ~World() { Engine::Shutdown(); }

    TempFolder userFolder;
};
