#include "engine/text/TextStyle.h"

#include "engine/text/DescriptionFile.h"

Ref<TextStyle> TextStyle::Load(const String& path) {
    return Resources::Load<TextStyle>(path, {".textstyle.json"}, [](const std::filesystem::path& file) {
        return New<TextStyle>(Internal::ReadDescription<TextEffects>(file));
    });
}
