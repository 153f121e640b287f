#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

struct ZipEntry {
    String name; // with its folders, as "root/a.lua"
    Bytes bytes;
};

/// Zip archives. One that is damaged, if only in one checksum, throws `FormatError`.
class Zip {
public:
    /// The files in the archive's order; folders are left out.
    static List<ZipEntry> Read(const Bytes& archive);

    /// Replaces each file as a whole, and can throw `FileError` too. An entry whose name leads out of the folder is
    /// logged and left out, and the result is then false.
    [[nodiscard]] static bool Unpack(const String& archiveFile, const String& folder);

    /// The same entries always give the same bytes. Throws `ArgumentError` for no entries and for a name given twice.
    static Bytes Write(const List<ZipEntry>& entries);
};
