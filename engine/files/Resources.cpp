/*
 * Finds files below the resource folder and keeps what was loaded from them in one table, by kind
 * and path. `Load` looks in the table first, then finds the file, lets the caller's function read
 * it and keeps the result. `ReleaseUnused` takes out what has been neither held nor asked for in a
 * while. `SetFolder` comes first, as paths are looked up below its folder.
 */
#include "engine/files/Resources.h"

#include <map>

#include "engine/object/Log.h"

namespace fs = std::filesystem;

namespace {

/// A screen that has just been closed is the likeliest to be opened next, and decoding its pictures takes many frames.
constexpr double GraceSeconds = 30;

struct Kept {
    Ref<Asset> asset;
    double lastWanted = Time::GetNow(Clock::Real);

    // One link is the table's own; a second means that somebody else holds the asset.
    bool IsHeld() const { return Internal::HeaderOf(asset.Identity()).links > 1; }
};

struct Store {
    fs::path folder;
    // The kind is part of the key, so one path can stand for two assets, such as a picture and a
    // text.
    std::map<std::pair<const TypeInfo*, std::string>, Kept> loaded;
};

Store& TheStore() {
    static auto* store = new Store;
    return *store;
}

class Finished final : public Operation {
public:
    bool IsDone() const override { return true; }
};

} // namespace

void Resources::SetFolder(const fs::path& folder) {
    // Only the table's links go: an asset that is held elsewhere lives on, but the next `Load`
    // reads a new one.
    TheStore() = {folder, {}};
}

const fs::path& Resources::GetFolder() {
    return TheStore().folder;
}

std::optional<fs::path> Resources::FindFile(const String& path, Endings endings) {
    // The joined path is not used; only its being none matters, which tells that the path leads
    // out.
    if (path.IsEmpty() || Files::JoinInside(GetFolder().string(), path).IsNone()) return std::nullopt;
    for (const std::string_view ending : endings) {
        const fs::path file = GetFolder() / (path + ending).Str();
        if (std::error_code ignored; fs::is_regular_file(file, ignored)) return file;
    }
    return std::nullopt;
}

List<String> Resources::FindAll(const String& folder, Endings endings) {
    List<String> paths;
    if (Files::JoinInside(GetFolder().string(), folder).IsNone()) return paths;
    std::error_code missing;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(GetFolder() / folder.Str(), missing)) {
        // Relative to the resource folder, not to the one searched, so that the result fits
        // `Load`: "ui/ok.png" with the ending ".png" becomes "ui/ok".
        const std::string file = entry.path().lexically_relative(GetFolder()).generic_string();
        const auto ending = std::ranges::find_if(endings, [&](std::string_view text) { return file.ends_with(text); });
        if (ending != endings.end() && entry.is_regular_file()) paths.Add(file.substr(0, file.size() - ending->size()));
    }
    paths.Sort();
    return paths;
}

Ref<Operation> Resources::ReleaseUnused() {
    // One asset may be the last to hold another, as a sprite its texture.
    const auto unused = [now = Time::GetNow(Clock::Real)](const auto& entry) {
        return !entry.second.IsHeld() &&
               std::abs(now - entry.second.lastWanted) >= GraceSeconds; // the clock may have been reset
    };
    // Dropping a sprite may take the second link from a texture that this pass has already gone
    // by. So passes are repeated until one removes nothing.
    while (std::erase_if(TheStore().loaded, unused) > 0) {}
    return New<Finished>();
}

Ref<Asset> Resources::Load(const TypeInfo& kind, const String& path, Endings endings,
                           const std::function<Ref<Asset>(const fs::path&)>& read) {
    const std::pair key(&kind, path.Str());
    if (const auto kept = TheStore().loaded.find(key); kept != TheStore().loaded.end()) {
        kept->second.lastWanted = Time::GetNow(Clock::Real);
        return kept->second.asset;
    }
    const std::optional<fs::path> file = FindFile(path, endings);
    if (!file) return nullptr;

    try {
        const Ref<Asset> asset = read(*file);
        if (!asset) return nullptr;
        // A name that `read` has given is kept; otherwise "ui/ok" is named "ok".
        if (asset->GetName().IsNone()) asset->SetName(fs::path(path.Str()).filename().string());
        // The entry is made only after `read` has succeeded. A failure is not remembered, and the
        // next call tries the file again.
        return TheStore().loaded[key].asset = asset;
    } catch (const std::exception& error) {
        Log::Error("{}: {}", file->lexically_relative(GetFolder()).generic_string(), error.what());
        return nullptr;
    }
}

List<Ref<Asset>> Resources::GetLoaded() {
    List<Ref<Asset>> assets;
    for (const auto& [key, kept] : TheStore().loaded) assets.Add(kept.asset);
    return assets;
}
