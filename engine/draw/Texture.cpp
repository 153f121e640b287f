#include "engine/draw/Texture.h"

Ref<Texture> Texture::Load(const String& path) {
    return Resources::Load<Texture>(path, {".png", ".jpg"}, [](const std::filesystem::path& file) {
        return New<Texture>(Bitmap::Decode(ReadWholeFile(file)));
    });
}

Ref<Texture> Texture::Decode(const Bytes& bytes) {
    try {
        return New<Texture>(Bitmap::Decode(AsText(bytes)));
    } catch (const FormatError&) {
        return nullptr;
    }
}

Bitmap& Texture::ChangeBitmap() {
    for (auto& [halvings, copy] : _copies) copy.isCurrent = false;
    return _bitmap;
}
