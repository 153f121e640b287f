#pragma once

#include <filesystem>
#include <string_view>

/// A folder that is empty at first and gone with this object.
class TempFolder {
public:
    TempFolder();
    TempFolder(const TempFolder&) = delete;
    ~TempFolder();

    const std::filesystem::path& GetPath() const { return _path; }

    /// Makes the folders on the way too, and gives the file's full path.
    std::filesystem::path Write(const std::filesystem::path& file, std::string_view content) const;

private:
    std::filesystem::path _path;
};

/// A temporary folder that is the resource folder for as long as it lives.
class TempResources : public TempFolder {
public:
    TempResources();
    ~TempResources();

private:
    std::filesystem::path _earlier;
};
