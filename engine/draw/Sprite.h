#pragma once

#include "engine/draw/Texture.h"
#include "engine/object/Map.h"

/// How a sprite is cut from its texture.
struct SpriteCut {
    /// In pixels from the top left; empty for the whole texture.
    Rect Region;

    /// In interface units: the rim that keeps its size when the sprite is stretched.
    Insets Border;

    /// (0, 0) is the lower left corner, (1, 1) the upper right one.
    Vector2 Pivot = {0.5f, 0.5f};

    /// Pixels to an interface unit.
    float Density = 1;

    /// What of the sprite the region covers, given as the pivot is. The rest is clear and takes no room in the texture.
    Rect Painted = {0, 0, 1, 1};
};

/// A texture or a part of one, with the size that it has in the interface.
class Sprite final : public Asset {
public:
    /// Throws `ArgumentError` for a cut that does not fit the texture.
    explicit Sprite(const Ref<Texture>& texture, const SpriteCut& cut = {});

    /// "UI/Frame" is the picture of that path, cut as a file Frame.sprite.json beside it says, if there is one:
    /// {"Border": [left, top, right, bottom], "Pivot": [x, y], "Density": 2}.
    /// "UI/Icons#Gold" is a sprite of an atlas.
    static Ref<Sprite> Load(const String& path);

    Ref<Texture> GetTexture() const { return _texture; }
    Insets GetBorder() const { return _cut.Border; }
    Vector2 GetPivot() const { return _cut.Pivot; }
    float GetDensity() const { return _cut.Density; }

    /// In interface units.
    Vector2 GetSize() const;

    /// Where the region goes when the sprite is drawn in `area`.
    Rect GetPaintedIn(Rect area) const;

    /// The texture coordinates of a point of the region, given as the pivot is.
    Vector2 GetUv(Vector2 point) const;

private:
    Ref<Texture> _texture;
    SpriteCut _cut;
};

/// Sprites by name that share one picture. Beside Name.png stands Name.atlas.json:
/// {"Density": 2, "Sprites": {"Gold": {"Region": [x, y, width, height], "Border": ..., "Pivot": ...}}}.
class Atlas final : public Asset {
public:
    static Ref<Atlas> Load(const String& path);

    /// None for an unknown name.
    Ref<Sprite> Find(const String& name) const { return _sprites.Get(name); }

private:
    Map<String, Ref<Sprite>> _sprites;
};
