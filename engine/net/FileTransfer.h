#pragma once

#include "engine/net/Transfer.h"

namespace Internal {

/// Reads a file in pieces, so that a large one shows progress and holds up no frame. Throws if it cannot be opened.
std::unique_ptr<Transfer> ReadFile(const String& file, HttpAnswer& answer);

} // namespace Internal
