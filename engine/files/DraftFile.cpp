#include "engine/files/DraftFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

#include "engine/files/Files.h"

namespace {

/// Its name holds the number of its writer. One with this process's own is from an earlier process of that number.
bool IsAbandoned(const std::filesystem::path& file) {
    pid_t writer = 0;
    return std::sscanf(file.filename().c_str(), ".draft-%d-", &writer) == 1 &&
           (writer == getpid() || kill(writer, 0) != 0);
}

} // namespace

void DraftFile::DeleteAbandoned(const String& folder) {
    std::error_code failure; // what cannot be deleted now may be at the next start
    std::filesystem::recursive_directory_iterator entry(Files::ToNative(folder), failure);
    for (const std::filesystem::recursive_directory_iterator end; entry != end; entry.increment(failure))
        if (IsAbandoned(entry->path())) unlink(entry->path().c_str());
}

DraftFile::DraftFile(const String& file, Readers readers) : _file(file) {
    const std::filesystem::path path = Files::ToNative(file);
    if (!path.has_filename() || Files::FolderExists(file)) throw FileError(file, "written", "this names no file");
    if (path.has_parent_path()) Files::MakeFolder(path.parent_path().string());

    static std::atomic<int> count = 0;
    do {
        _draft = path.parent_path() / fmt::format(".draft-{}-{}", getpid(), ++count);
        const mode_t mode = readers == Readers::UserAlone ? 0600 : 0666;
        _descriptor = open(_draft.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    } while (_descriptor < 0 && errno == EEXIST);
    if (_descriptor < 0) throw FileError::FromSystem(file, "written");
}

DraftFile::~DraftFile() {
    close(_descriptor);
    if (!_draft.empty()) unlink(_draft.c_str());
}

void DraftFile::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(_descriptor, bytes.data(), bytes.size());
        if (written >= 0) bytes.remove_prefix(written);
        else if (errno != EINTR) throw FileError::FromSystem(_file, "written");
    }
}

void DraftFile::Commit() {
    // The bytes must be on the disk before the name is, or a loss of power leaves an empty file under it.
    if (fdatasync(_descriptor) != 0 || std::rename(_draft.c_str(), Files::ToNative(_file).c_str()) != 0)
        throw FileError::FromSystem(_file, "written");
    _draft.clear();
}
