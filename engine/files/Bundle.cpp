#include "engine/files/Bundle.h"

#include "engine/draw/Texture.h"
#include "engine/files/TextAsset.h"
#include "engine/files/Zip.h"

namespace {

Ref<Asset> Decode(const std::filesystem::path& name, const Bytes& bytes) {
    if (name.extension() == ".png" || name.extension() == ".jpg") return Texture::Decode(bytes);
    return New<TextAsset>(std::string(AsText(bytes)));
}

} // namespace

bool Bundle::Request::IsDone() const {
    return Time::GetFrame() > _frame;
}

Ref<Bundle> Bundle::Open(const String& file) {
    const auto bundle = New<Bundle>();
    try {
        for (const ZipEntry& entry : Zip::Read(Files::ReadBytes(file))) bundle->_files.Set(entry.name, entry.bytes);
    } catch (const Error&) {
        return nullptr;
    }
    return bundle;
}

List<String> Bundle::GetAssetNames() const {
    return _files.Keys();
}

Ref<Asset> Bundle::Load(const String& name, const TypeInfo& kind) const {
    for (const auto& [fullName, bytes] : _files) {
        const std::filesystem::path path = fullName.Str();
        if (fullName != name && path.stem() != name.Str()) continue;

        const Ref<Asset> asset = Decode(path, bytes);
        if (!asset || !asset->GetType().IsA(kind)) continue;
        asset->SetName(path.stem().string());
        return asset;
    }
    return nullptr;
}

Ref<Bundle::Request> Bundle::LoadAsync(const String& name, const TypeInfo& kind) const {
    const auto request = New<Request>();
    request->asset = Load(name, kind);
    return request;
}
