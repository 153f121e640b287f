#pragma once

#include "tools/packer/Job.h"

namespace Packer {

/// A drawing whose layers move becomes an MP4 file.
void ConvertFilm(Job& job);

} // namespace Packer
