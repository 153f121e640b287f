#pragma once

#include "tools/packer/Sheet.h"

namespace Packer {

/// Copies a Lua script that compiles. The shared graphs that it includes must be there.
void ConvertScript(Job& job);

/// The graphs that skills, stages and waves name must be there. `tables` are by name.
void NeedGraphs(Job& job, const std::map<std::string, Sheet>& tables);

} // namespace Packer
