#pragma once

#include "tools/packer/Ledger.h"

namespace Packer {

struct Outcome {
    std::vector<std::string> packed; // the sources that were not up to date
    std::vector<std::string> faults;
};

/// Brings the packed folder up to date with the content folder. Everything is made anew when `toolStamp` is not that of
/// the last run. The packed resources become the resource folder.
Outcome Pack(const fs::path& contentFolder, const fs::path& packedFolder, uint64_t toolStamp);

} // namespace Packer
