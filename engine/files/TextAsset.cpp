/*
 * Loads files unchanged through `Resources`, which keeps them, and converts the stored bytes to
 * text or `Bytes` anew at each request.
 */
#include "engine/files/TextAsset.h"

namespace {

const Resources::Endings Endings = {".txt", ".json", ".tsv", ".csv", ".lua", ".bytes"};

} // namespace

Ref<TextAsset> TextAsset::Load(const String& path) {
    return Resources::Load<TextAsset>(
        path, Endings, [](const std::filesystem::path& file) { return New<TextAsset>(ReadWholeFile(file)); });
}

List<Ref<TextAsset>> TextAsset::LoadAll(const String& folder) {
    List<Ref<TextAsset>> assets;
    for (const String& path : Resources::FindAll(folder, Endings)) {
        // Two files that differ only in their endings are one asset.
        const Ref<TextAsset> asset = Load(path);
        // The paths are sorted, so equal ones are neighbours, and the second `Load` gives the
        // asset that was kept by the first. Comparing with the last one is enough.
        if (asset && (assets.IsEmpty() || assets.Last() != asset)) assets.Add(asset);
    }
    return assets;
}

String TextAsset::GetText() const {
    return DecodeText(_content);
}

Bytes TextAsset::GetBytes() const {
    return ToBytes(_content);
}
