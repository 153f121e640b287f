/*
 * Packs the folder into its own "packed" subfolder and shortens the faults' paths.
 */
#include "tests/support/TempContent.h"

Packer::Outcome TempContent::Pack(uint64_t toolStamp) const {
    Packer::Outcome outcome = Packer::Pack(GetPath(), GetPacked(""), toolStamp);
    for (std::string& fault : outcome.faults) fault.erase(0, Packer::FaultLine(GetPath(), "", "").size() - 1);
    return outcome;
}
