/*
 * Makes textures from files, from bytes in memory or as empty targets, and finds shared ones by
 * name.
 */
#include "engine/draw/Texture.h"

#include "engine/object/RunInstance.h"

namespace {

struct GlobalTextures : Object {
    std::map<std::string, Weak<Texture>> byName;
};

} // namespace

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

Ref<Texture> Texture::CreateTarget(int width, int height) {
    const auto target = New<Texture>(Bitmap());
    // At least 1, because IsTarget tells a target by its width being above 0.
    target->_targetWidth = std::max(width, 1);
    target->_targetHeight = std::max(height, 1);
    return target;
}

Ref<Texture> Texture::GetGlobal(const String& name) {
    // An unknown name gets an empty entry here, and locking that gives none.
    return RunInstance<GlobalTextures>()->byName[name].Lock();
}

void Texture::SetGlobal(const String& name, const Ref<Texture>& texture) {
    RunInstance<GlobalTextures>()->byName[name] = texture;
}

Bitmap& Texture::ChangeBitmap() {
    // Marks the copies of every size before the caller changes a pixel, so call this again after a
    // draw instead of keeping the reference.
    for (auto& [halvings, copy] : _copies) copy.isCurrent = false;
    return _bitmap;
}
