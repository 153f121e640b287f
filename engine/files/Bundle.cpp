/*
 * Opens a zip archive and makes an asset from an entry each time one is asked for, without keeping
 * it. Open returns a bundle only once its archive is in place, so the other methods use that
 * unchecked.
 */
#include "engine/files/Bundle.h"

#include "engine/draw/Texture.h"
#include "engine/files/TextAsset.h"
#include "engine/files/Zip.h"

namespace {

/// None for what is damaged.
Ref<Asset> Read(const ZipFile& archive, const std::filesystem::path& name) {
    try {
        const Bytes bytes = archive.Read(name.string());
        // The case of the ending counts: "A.PNG" becomes a TextAsset.
        if (name.extension() == ".png" || name.extension() == ".jpg") return Texture::Decode(bytes);
        return New<TextAsset>(std::string(AsText(bytes)));
    } catch (const Error&) {
        return nullptr;
    }
}

} // namespace

bool Bundle::Request::IsDone() const {
    // A request made in frame 7 is done from frame 8 on.
    return Time::GetFrame() > _frame;
}

Ref<Bundle> Bundle::Open(const String& file) {
    const auto bundle = New<Bundle>();
    try {
        bundle->_archive = New<ZipFile>(file);
    } catch (const Error&) {
        return nullptr;
    }
    return bundle;
}

List<String> Bundle::GetAssetNames() const {
    return _archive->GetNames();
}

Ref<Asset> Bundle::Load(const String& name, const TypeInfo& kind) const {
    for (const String& fullName : GetAssetNames()) {
        const std::filesystem::path path = fullName.Str();
        if (fullName != name && path.stem() != name.Str()) continue;

        const Ref<Asset> asset = Read(*_archive, path);
        // The search goes on after a damaged entry or one of another kind, so "Gold" as a Texture
        // finds Gold.png even behind Gold.txt.
        if (!asset || !asset->GetType().IsA(kind)) continue;
        asset->SetName(path.stem().string());
        return asset;
    }
    return nullptr;
}

Ref<Bundle::Request> Bundle::LoadAsync(const String& name, const TypeInfo& kind) const {
    const auto request = New<Request>();
    // The work is done at once; only the report of it waits a frame.
    request->asset = Load(name, kind);
    return request;
}
