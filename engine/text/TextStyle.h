#pragma once

#include "engine/files/Resources.h"
#include "engine/math/Color.h"
#include "engine/math/Geometry.h"

/// What is drawn behind the characters. Lengths are interface units, and at 0 the effect is off.
struct TextEffects {
    Color OutlineColor = Color::Black;
    float OutlineWidth = 0;
    Color ShadowColor = Color::Black.WithAlpha(0.5f);
    Vector2 ShadowOffset; // y up
};

/// Effects under a name, from a file "Name.textstyle.json": `{"OutlineColor": "#000000", "OutlineWidth": 2}`.
class TextStyle final : public Asset {
public:
    explicit TextStyle(const TextEffects& effects) : _effects(effects) {}

    static Ref<TextStyle> Load(const String& path);

    TextEffects GetEffects() const { return _effects; }

private:
    TextEffects _effects;
};
