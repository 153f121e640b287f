#pragma once

#include "engine/files/Resources.h"

/// A new one is the default font.
struct FontFace {
    String Family = "Noto Sans";
    bool Bold = false;
    bool Italic = false;
};

/// One of the device's typefaces, from a file "Name.font.json": `{"Family": "Noto Serif CJK KR", "Bold": true}`.
/// A character that it lacks is taken from the fallback fonts, and else from any font that has it.
class Font final : public Asset {
public:
    explicit Font(const FontFace& face) : _face(face) {}

    /// A family that the device does not have is logged, and the other fonts stand in for it.
    static Ref<Font> Load(const String& path);

    /// Asked in their order, for all labels. They choose between the Chinese, Japanese and Korean shapes of one
    /// character, so they change with the language. Only their families count.
    static List<Ref<Font>> GetFallbacks();
    static void SetFallbacks(const List<Ref<Font>>& fonts);

    /// Another number after each change of the fallback fonts.
    static int GetFallbackRevision();

    FontFace GetFace() const { return _face; }

private:
    FontFace _face;
};
