#pragma once

#include "tools/packer/Job.h"

namespace Packer {

struct Converter {
    std::string_view ending;
    void (*convert)(Job& job);

    /// What it writes depends on the game's classes, and is made again when those change.
    bool readsTypes = false;
};

/// For a file or a folder of this name; the one that copies has the empty ending.
const Converter& FindConverter(std::string_view name);

} // namespace Packer
