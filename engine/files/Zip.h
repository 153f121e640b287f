#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Internal {
class Archive;
}

struct ZipEntry {
    String name; // with its folders, as "root/a.lua"
    Bytes bytes;
};

/// Zip archives. One that is damaged, if only in one checksum, throws `FormatError`, as does one that would
/// unpack to more than it may.
class Zip {
public:
    /// What one call unpacks into memory at the most.
    static constexpr int64_t MostInMemory = 256 << 20;

    /// The files in the archive's order; folders are left out.
    static List<ZipEntry> Read(const Bytes& archive);

    /// Replaces each file as a whole, and can throw `FileError` too. An entry whose name leads out of the folder is
    /// logged and left out, and the result is then false.
    [[nodiscard]] static bool Unpack(const String& archiveFile, const String& folder, int64_t mostBytes);

    /// The same entries always give the same bytes. Throws `ArgumentError` for no entries and for a name given twice.
    static Bytes Write(const List<ZipEntry>& entries);
};

/// An archive that stays on the disk, open, and whose files are unpacked when they are asked for. It throws as `Zip`
/// does.
class ZipFile : public Object {
public:
    explicit ZipFile(const String& archiveFile);

    /// In the archive's order; folders are left out.
    List<String> GetNames() const;
    Bytes Read(const String& name) const;

private:
    std::shared_ptr<const Internal::Archive> _archive;
};
