#include "engine/text/Font.h"

#include "engine/object/Log.h"
#include "engine/text/DescriptionFile.h"
#include "engine/text/Typesetter.h"

namespace {

std::vector<Ref<Font>> fallbacks;
int fallbackRevision = 0;

} // namespace

Ref<Font> Font::Load(const String& path) {
    return Resources::Load<Font>(path, {".font.json"}, [&](const std::filesystem::path& file) {
        const auto face = Internal::ReadDescription<FontFace>(file);
        if (!Internal::Typesetter::HasFamily(face.Family))
            Log::Error("{}.font.json: the device has no font \"{}\"", path, face.Family);
        return New<Font>(face);
    });
}

List<Ref<Font>> Font::GetFallbacks() {
    return {fallbacks.begin(), fallbacks.end()};
}

void Font::SetFallbacks(const List<Ref<Font>>& fonts) {
    fallbacks.assign(fonts.begin(), fonts.end());
    std::erase(fallbacks, nullptr);
    ++fallbackRevision;
}

int Font::GetFallbackRevision() {
    return fallbackRevision;
}
