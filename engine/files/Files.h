#pragma once

#include <filesystem>

#include "engine/object/Error.h"
#include "engine/object/List.h"

/// The file system refused something. The message reads "<path> cannot be <done>: <reason>".
class FileError : public Error {
public:
    FileError(const String& path, std::string_view done, const String& reason);

    /// With the reason that `errno` gives.
    static FileError FromSystem(const String& path, std::string_view done);
};

/// Files and folders by their full paths, in which "/" and "\" mean the same. What fails throws a `FileError`.
/// Whatever writes a file makes the folders on the way to it.
class Files {
public:
    /// False for a folder.
    static bool Exists(const String& file);
    static bool FolderExists(const String& folder);
    static int64_t GetLength(const String& file);

    /// As `DecodeText` reads it.
    static String ReadText(const String& file);
    static Bytes ReadBytes(const String& file);

    /// The file is replaced as a whole, or else stays as it was.
    static void WriteText(const String& file, const String& text);
    static void WriteBytes(const String& file, const Bytes& bytes);

    static void AppendText(const String& file, const String& text);

    /// False if there was no such file.
    static bool Delete(const String& file);

    /// Replaces a file that stands at the target.
    static void Move(const String& file, const String& target);

    static void MakeFolder(const String& folder);

    /// With everything in it. False if there was no such folder.
    static bool DeleteFolder(const String& folder);

    /// The full paths of the files that stand right in a folder, sorted.
    static List<String> ListFiles(const String& folder);

    /// Puts exactly one "/" between the two; if one is empty, gives the other.
    static String Join(const String& folder, const String& name);

    /// For names that come from outside: none for one that is absolute or has a ".." among its steps.
    static String JoinInside(const String& folder, const String& name);

    /// The path as the system wants it. One with a zero byte in it becomes the empty path, which names nothing.
    static std::filesystem::path ToNative(const String& path);
};

/// A whole file, byte for byte; for the engine's loaders.
std::string ReadWholeFile(const std::filesystem::path& file);
