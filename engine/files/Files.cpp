/*
 * Reads, writes, lists, moves and deletes files and folders, and turns what the system refuses
 * into a `FileError`. Paths pass through `ToNative` before they reach the system. Whole files are
 * written to a `DraftFile` that takes the name at the end, while appending works on the file
 * itself. The methods share no state, so each result holds only for the moment of the call.
 */
#include "engine/files/Files.h"

#include <unistd.h>

#include <cstdio>
#include <cstring>

#include "engine/files/DraftFile.h"

namespace fs = std::filesystem;

namespace {

using Stream = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

void Check(const std::error_code& failure, const String& path, std::string_view done) {
    if (failure) throw FileError(path, done, failure.message());
}

std::string WithForwardSlashes(std::string path) {
    std::ranges::replace(path, '\\', '/');
    return path;
}

// If a step throws, the draft's destructor deletes what was written, and the old file stays as it
// was.
void Replace(const String& file, std::string_view content) {
    DraftFile draft(file);
    draft.Write(content);
    draft.Commit();
}

} // namespace

FileError::FileError(const String& path, std::string_view done, const String& reason)
    : Error(fmt::format("{} cannot be {}: {}", path, done, reason)) {}

// To be called straight after the call that failed, since another one may change `errno`.
FileError FileError::FromSystem(const String& path, std::string_view done) {
    return FileError(path, done, std::strerror(errno));
}

bool Files::Exists(const String& file) {
    // A path that cannot be examined, for lack of rights for example, counts as not there.
    std::error_code ignored;
    return fs::is_regular_file(ToNative(file), ignored);
}

bool Files::FolderExists(const String& folder) {
    std::error_code ignored;
    return fs::is_directory(ToNative(folder), ignored);
}

int64_t Files::GetLength(const String& file) {
    std::error_code failure;
    const uintmax_t length = fs::file_size(ToNative(file), failure);
    // On failure the length is the largest `uintmax_t`, so this must come before it is used.
    Check(failure, file, "measured");
    return static_cast<int64_t>(length);
}

String Files::ReadText(const String& file) {
    return DecodeText(ReadWholeFile(ToNative(file)));
}

Bytes Files::ReadBytes(const String& file) {
    return ToBytes(ReadWholeFile(ToNative(file)));
}

void Files::WriteText(const String& file, const String& text) {
    Replace(file, text);
}

void Files::WriteBytes(const String& file, const Bytes& bytes) {
    Replace(file, AsText(bytes));
}

void Files::AppendText(const String& file, const String& text) {
    const fs::path path = ToNative(file);
    if (path.has_parent_path()) MakeFolder(path.parent_path().string());
    // "a" puts each write at the end of the file, "b" is for binary, and "e" keeps a child program
    // from inheriting the descriptor. A write that fails halfway can leave a part of the text in
    // the file.
    const Stream stream(std::fopen(path.c_str(), "abe"), std::fclose);
    const std::string_view content = text;
    // The text may still be in the stream's buffer after `fwrite`. Flushing brings a full disk to
    // light here; the result of `fclose` is dropped by the pointer.
    if (!stream || std::fwrite(content.data(), 1, content.size(), stream.get()) < content.size() ||
        std::fflush(stream.get()) != 0)
        throw FileError::FromSystem(file, "written");
}

bool Files::Delete(const String& file) {
    if (unlink(ToNative(file).c_str()) == 0) return true;
    if (errno == ENOENT) return false;
    throw FileError::FromSystem(file, "deleted");
}

void Files::Move(const String& file, const String& target) {
    const fs::path path = ToNative(target);
    if (path.has_parent_path()) MakeFolder(path.parent_path().string());
    std::error_code failure;
    // A rename does not cross from one file system to another; such a move ends in the error.
    fs::rename(ToNative(file), path, failure);
    Check(failure, file, "moved to " + target);
}

void Files::MakeFolder(const String& folder) {
    std::error_code failure;
    // A folder that already exists is no failure.
    fs::create_directories(ToNative(folder), failure);
    Check(failure, folder, "made");
}

bool Files::DeleteFolder(const String& folder) {
    // `remove_all` takes a missing folder for a success, so the answer has to be found first.
    if (!FolderExists(folder)) return false;
    std::error_code failure;
    fs::remove_all(ToNative(folder), failure);
    Check(failure, folder, "deleted");
    return true;
}

List<String> Files::ListFiles(const String& folder) {
    List<String> files;
    std::error_code failure;
    // A failure turns the iterator into the end, which leaves the loop with the reason still in
    // `failure` for the check below. An entry that cannot be examined is merely left out.
    for (fs::directory_iterator entry(ToNative(folder), failure), end; entry != end; entry.increment(failure))
        if (std::error_code ignored; entry->is_regular_file(ignored)) files.Add(entry->path().string());
    Check(failure, folder, "listed");
    files.Sort();
    return files;
}

String Files::Join(const String& folder, const String& name) {
    std::string left = WithForwardSlashes(folder);
    std::string right = WithForwardSlashes(name);
    if (left.empty() || right.empty()) return left + right;
    // "a/" and "//b" give "a/b". A left side of "/" alone is erased whole, as `npos` + 1 is 0, and
    // gets its slash back in the last line.
    left.erase(left.find_last_not_of('/') + 1);
    right.erase(0, right.find_first_not_of('/'));
    return left + '/' + right;
}

String Files::JoinInside(const String& folder, const String& name) {
    // Comparing step by step lets "a..b" pass and refuses "a/../b", even though that one would
    // stay inside. The slashes are turned first, so that "..\b" is seen as two steps.
    const fs::path steps = WithForwardSlashes(name);
    if (steps.is_absolute() || std::ranges::count(steps, "..") > 0) return nullptr;
    return Join(folder, name);
}

fs::path Files::ToNative(const String& path) {
    // The system's calls stop at a zero byte: "a.txt", a zero and ".png" would open "a.txt".
    return path.Str().find('\0') == std::string::npos ? WithForwardSlashes(path) : "";
}

std::string ReadWholeFile(const fs::path& file) {
    std::error_code failure;
    const uintmax_t length = fs::file_size(file, failure);
    Check(failure, file.string(), "read");

    std::string content(length, '\0');
    const Stream stream(std::fopen(file.c_str(), "rbe"), std::fclose);
    // The file may have shrunk since it was measured, so the text is cut to what was really read.
    // What has been added since then is not read.
    if (stream) content.resize(std::fread(content.data(), 1, content.size(), stream.get()));
    if (!stream || std::ferror(stream.get())) throw FileError::FromSystem(file.string(), "read");
    return content;
}
