#pragma once

#include "tests/support/TempFolder.h"
#include "tools/packer/Packing.h"

/// A content folder of a test's own: `Write("resources/A.template.json", ...)`, then `Pack()`.
class TempContent : public TempFolder {
public:
    /// What is packed becomes the resource folder. Files in the faults are given from the content folder.
    Packer::Outcome Pack(uint64_t toolStamp = 1) const;

    std::filesystem::path GetPacked(const std::filesystem::path& file) const { return GetPath() / "packed" / file; }
};
