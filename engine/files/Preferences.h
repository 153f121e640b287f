#pragma once

#include "engine/object/String.h"

/// Small values that outlast the run. They live in memory; changes reach the disk at the end of their frame, in a
/// file of the user's folder that nobody else can read. A key holds a text or an int, and reads as absent for the
/// other.
class Preferences {
public:
    static String GetString(const String& key, const String& fallback = "");
    static void SetString(const String& key, const String& value);

    static int GetInt(const String& key, int fallback = 0);
    static void SetInt(const String& key, int value);

    static bool Has(const String& key);
    static void Delete(const String& key);
    static void DeleteAll();

    /// The frame's last step. A failure is logged, and tried again with the next change and at `Close`.
    static void SaveChanges();

    /// Saves and forgets: the next use reads the file anew.
    static void Close();
};
