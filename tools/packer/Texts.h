#pragma once

#include "tools/packer/Job.h"

namespace Packer {

/// The folder "texts".
void ConvertTexts(Job& job);

/// For the job of another source, which then depends on the texts.
std::set<std::string> ReadTextKeys(Job& job);

} // namespace Packer
