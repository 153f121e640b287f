#pragma once

#include "engine/net/Transfer.h"

namespace Internal {

struct HttpLimits {
    float connectSeconds;
    float stallSeconds;
};

/// Throws for a question that cannot be sent.
std::unique_ptr<Transfer> AskServer(const HttpQuestion& question, HttpLimits limits, HttpAnswer& answer);

} // namespace Internal
