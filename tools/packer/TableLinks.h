#pragma once

#include "tools/packer/Sheet.h"

namespace Packer {

/// Reports every cell that names a row of another table, a text, a map, an effect, a sound or a portrait which is not
/// there. `tables` are by name.
void CheckLinks(Job& job, const std::map<std::string, Sheet>& tables, const std::set<std::string>& textKeys);

} // namespace Packer
