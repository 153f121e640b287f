#pragma once

#include "tools/packer/Job.h"

namespace Packer {

/// The folder "texts".
void ConvertTexts(Job& job);

} // namespace Packer
