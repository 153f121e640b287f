#pragma once

#include "engine/object/String.h"

/// Where the game's files are, as full paths. The resource folder belongs to `Resources`.
class Folders {
public:
    /// All that the game keeps on this device: the writable folder, and beside it the preferences, where no download
    /// can replace them. The folder need not exist yet. Asking for it before it is set throws.
    static void SetUser(const String& folder);
    static String GetUser();

    /// For downloads, caches and logs. It comes with the first file that is written there.
    static String GetWritable();

    /// Files that are shipped as they are, such as the configuration and the films.
    static void SetReadOnly(const String& folder);
    static String GetReadOnly();

    /// The working folder of the process.
    static String GetWorking();
};
