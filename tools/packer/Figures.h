#pragma once

#include "tools/packer/Job.h"

namespace Packer {

/// Makes every file that the figure's kit lists, each by the converter of its own ending.
void ConvertFigure(Job& job);

} // namespace Packer
