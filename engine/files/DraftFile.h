#pragma once

#include "engine/object/String.h"

/// A file that is written piece by piece beside its place, and takes its name only when it is whole. One that is
/// never committed leaves nothing behind. Every step can throw a `FileError`.
class DraftFile {
public:
    enum class Readers { Anyone, UserAlone };

    /// At the start of a run: deletes what writers that were killed have left in the folder and below it.
    static void DeleteAbandoned(const String& folder);

    explicit DraftFile(const String& file, Readers readers = Readers::Anyone);
    DraftFile(const DraftFile&) = delete;
    ~DraftFile();

    void Write(std::string_view bytes);

    /// Replaces the file that has the name now.
    void Commit();

private:
    String _file;
    std::string _draft; // empty once committed
    int _descriptor = -1;
};
