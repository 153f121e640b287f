#pragma once

#include "tools/packer/Job.h"

namespace Packer {

struct Converter {
    std::string_view ending;
    void (*convert)(Job& job);

    /// What it writes depends on the game's classes, and is made again when those change.
    bool readsTypes = false;
};

/// Each takes one folder of the content folder as a whole; its ending is that folder's name.
std::span<const Converter> GetFolderConverters();

/// For a file or a folder, given from the content folder; the one that copies has the empty ending.
const Converter& FindConverter(std::string_view source);

} // namespace Packer
