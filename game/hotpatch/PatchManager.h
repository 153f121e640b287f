#pragma once

#include "engine/object/List.h"

/// Takes the files of the downloaded code patches.
class PatchManager {
public:
    static void Load(const Bytes& patchContent);
};
