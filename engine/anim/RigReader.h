#pragma once

#include "engine/anim/Rig.h"

namespace Internal {

/// Throws `FormatError`, naming the place, for what is written wrongly. A picture that is missing is only logged,
/// under `fileName`, and left out.
Ref<Rig> ReadRig(std::string_view text, const String& fileName);

} // namespace Internal
