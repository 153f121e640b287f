#pragma once

#include <filesystem>

/// Makes a folder the process's working folder for as long as this lives.
class WorkingFolder {
public:
    explicit WorkingFolder(const std::filesystem::path& folder) { std::filesystem::current_path(folder); }
    WorkingFolder(const WorkingFolder&) = delete;
    ~WorkingFolder() { std::filesystem::current_path(_earlier); }

private:
    std::filesystem::path _earlier = std::filesystem::current_path();
};
