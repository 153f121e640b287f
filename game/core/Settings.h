#pragma once

#include "engine/object/String.h"

/// The keys and addresses that a build is shipped with. `--set NAME=VALUE` gives another for one run.
class Settings {
public:
};
