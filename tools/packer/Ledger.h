#pragma once

#include "tools/packer/Job.h"

namespace Packer {

/// The receipts of a run, by source.
using Ledger = std::map<std::string, Receipt>;

/// Empty when the file is missing or damaged, so that everything is made anew.
Ledger ReadLedger(const fs::path& file);

void WriteLedger(const fs::path& file, const Ledger& ledger);

} // namespace Packer
