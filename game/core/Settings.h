#pragma once

#include "engine/object/String.h"

/// The keys and addresses that a build is shipped with. `--set NAME=VALUE` gives another for one run.
class Settings {
public:
    /// "data-key", 32 characters: what the tables and content lists were encrypted with.
    static String DataKey();

    /// "log-key", 32 characters: it must stay the same for the log files of earlier runs to be read.
    static String LogKey();
};
