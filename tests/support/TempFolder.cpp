/*
 * Makes uniquely named folders that are deleted with their objects, and can lend one to the engine
 * as its resource folder.
 */
#include "tests/support/TempFolder.h"

#include <cstdlib>
#include <fstream>

#include "engine/files/Resources.h"
#include "tests/support/LogWatch.h"

namespace fs = std::filesystem;

TempFolder::TempFolder() {
    // `mkdtemp` overwrites the six X in this buffer with the name it has chosen.
    std::string pattern = fs::temp_directory_path() / "client-test-XXXXXX";
    if (!mkdtemp(pattern.data())) throw Error("no temporary folder can be made");
    _path = pattern;
}

TempFolder::~TempFolder() {
    // With an error code `remove_all` reports failure without throwing, which a destructor must
    // not do.
    std::error_code ignored;
    fs::remove_all(_path, ignored);
}

fs::path TempFolder::Write(const fs::path& file, std::string_view content) const {
    const fs::path whole = _path / file;
    fs::create_directories(whole.parent_path());
    std::ofstream(whole, std::ios::binary) << content;
    return whole;
}

TempResources::TempResources() : _earlier(Resources::GetFolder()) {
    Resources::SetFolder(GetPath());
    AllowMissingContent();
}

TempResources::~TempResources() {
    Resources::SetFolder(_earlier);
}
