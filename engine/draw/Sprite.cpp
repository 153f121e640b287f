/*
 * Makes sprites and atlases from pictures and their JSON descriptions, and computes where a sprite
 * lands and which part of the texture it shows. Sprite::Load sends a path with a '#' to its atlas
 * and any other to ReadSprite. The readers check only the form of a description and throw
 * FormatError; the constructor of Sprite checks the values against the picture, so every sprite
 * that exists has a usable cut. Errors are caught where the least is lost: at one sprite of an
 * atlas, or at the cut of a single picture.
 */
#include "engine/draw/Sprite.h"

#include <bit>

#include "engine/object/Log.h"
#include "engine/types/JsonReader.h"

namespace json = boost::json;

namespace {

const json::object& AsObject(const json::value& value, std::string_view name) {
    if (!value.is_object()) throw FormatError(fmt::format("{} must be an object", name));
    return value.get_object();
}

float AsNumber(const json::value& value, std::string_view name) {
    if (!value.is_number()) throw FormatError(fmt::format("{} takes only numbers", name));
    return static_cast<float>(value.to_number<double>());
}

/// A struct of nothing but floats, from a list of them.
template <class T>
T AsNumbers(const json::value& value, std::string_view name) {
    // Comes to four for a Rect and two for a Vector2. The list must follow the order of the
    // struct's members, since the bits are taken over as they are.
    std::array<float, sizeof(T) / sizeof(float)> numbers;
    if (!value.is_array() || value.get_array().size() != numbers.size())
        throw FormatError(fmt::format("{} must be a list of {} numbers", name, numbers.size()));
    for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = AsNumber(value.get_array()[i], name);
    return std::bit_cast<T>(numbers);
}

// What the description leaves out keeps its value from `cut`, which is how an atlas passes on its
// Density. An unknown name throws, so a misspelt one does not pass in silence.
SpriteCut ReadCut(const json::value& description, SpriteCut cut = {}) {
    for (const json::key_value_pair& member : AsObject(description, "a sprite")) {
        const std::string_view name = member.key();
        if (name == "Region") cut.Region = AsNumbers<Rect>(member.value(), name);
        else if (name == "Border") cut.Border = AsNumbers<Insets>(member.value(), name);
        else if (name == "Pivot") cut.Pivot = AsNumbers<Vector2>(member.value(), name);
        else if (name == "Density") cut.Density = AsNumber(member.value(), name);
        else if (name == "Painted") cut.Painted = AsNumbers<Rect>(member.value(), name);
        else throw FormatError(fmt::format("a sprite has no {}", name));
    }
    return cut;
}

json::value ReadDocument(const std::filesystem::path& file) {
    return ParseJsonDocument(ReadWholeFile(file), true);
}

/// A faulty description costs the picture its cut, not its showing.
Ref<Sprite> ReadSprite(const String& path) {
    if (Resources::FindFile(path, {".atlas.json"})) return nullptr; // the sheet of an atlas is no sprite
    const Ref<Texture> texture = Texture::Load(path);
    if (!texture) return nullptr;
    try {
        // The sprite is made within the try, so a cut that reads well but does not fit the picture
        // also ends in the plain sprite below.
        if (const auto file = Resources::FindFile(path, {".sprite.json"}))
            return New<Sprite>(texture, ReadCut(ReadDocument(*file)));
    } catch (const Error& error) {
        Log::Error("{}.sprite.json: {}", path, error.GetMessage());
    }
    return New<Sprite>(texture);
}

/// A faulty sprite is left out, and the others stay.
Map<String, Ref<Sprite>> ReadAtlas(const String& path, const json::object& description) {
    const Ref<Texture> texture = Texture::Load(path);
    if (!texture) throw FormatError("its picture is missing");
    if (!description.contains("Sprites")) throw FormatError("it has no Sprites");

    SpriteCut common;
    // Stands outside the loop's try, so a faulty common Density gives up the whole atlas. If it is
    // 2, a sprite without a Density gets 2, and one that says 4 keeps 4.
    if (const json::value* density = description.if_contains("Density")) common.Density = AsNumber(*density, "Density");

    Map<String, Ref<Sprite>> sprites;
    for (const json::key_value_pair& member : AsObject(description.at("Sprites"), "Sprites")) {
        const String name = std::string(member.key());
        try {
            const Ref<Sprite> sprite = New<Sprite>(texture, ReadCut(member.value(), common));
            sprite->SetName(name);
            sprites.Set(name, sprite);
        } catch (const Error& error) {
            Log::Error("{}.atlas.json: {}: {}", path, name, error.GetMessage());
        }
    }
    return sprites;
}

} // namespace

Sprite::Sprite(const Ref<Texture>& texture, const SpriteCut& cut) : _texture(texture), _cut(cut) {
    const Rect whole = Rect::Between({}, texture->GetSize());
    // The replacement goes into `_cut` alone; the checks and GetSize must read the region from
    // there, as `cut` may still hold the empty one.
    if (cut.Region == Rect()) _cut.Region = whole;
    if (_cut.Region.IsEmpty() || !whole.Contains(_cut.Region.Min()) || !whole.Contains(_cut.Region.Max()))
        throw ArgumentError("the Region is not within the picture");
    // The negation lets NaN fail as well. This check and the next must precede GetSize below,
    // which divides by both values.
    if (!(cut.Density > 0) || !std::isfinite(cut.Density)) throw ArgumentError("the Density must be above 0");
    if (cut.Painted.IsEmpty()) throw ArgumentError("what is Painted must not be empty");

    const Insets border = cut.Border;
    // A region 64 pixels wide at Density 2 measures 32 units: borders of 16 left and right leave 0
    // and pass, while 20 each leave -8 and throw.
    const Rect middle = border.Shrink(Rect::Between({}, GetSize()));
    if (!(std::min({border.left, border.top, border.right, border.bottom, middle.width, middle.height}) >= 0))
        throw ArgumentError("the Border is not within the sprite");
}

Ref<Sprite> Sprite::Load(const String& path) {
    // The first mark splits the path, so a sprite's name may hold more of them: "A#B#C" is "B#C"
    // in the atlas "A".
    if (const size_t mark = path.Str().find('#'); mark != std::string::npos) {
        const Ref<Atlas> atlas = Atlas::Load(path.Str().substr(0, mark));
        return atlas ? atlas->Find(path.Str().substr(mark + 1)) : nullptr;
    }
    // The file that was found is ignored, since ReadSprite needs the bare path to look for the
    // description as well as the picture.
    return Resources::Load<Sprite>(path, {".png", ".jpg"}, [&](const auto&) { return ReadSprite(path); });
}

Vector2 Sprite::GetSize() const {
    // Counts the clear rest too: a region 50 pixels wide that covers half the sprite's width, at
    // Density 2, gives 50 / 0.5 / 2 = 50 units.
    return Vector2{_cut.Region.width / _cut.Painted.width, _cut.Region.height / _cut.Painted.height} / _cut.Density;
}

Rect Sprite::GetPaintedIn(Rect area) const {
    // With Painted = {0.25, 0, 0.5, 1}, an area of {10, 20, 100, 50} gives {35, 20, 50, 50}.
    const Vector2 corner = area.Min() + area.Size() * _cut.Painted.Min();
    const Vector2 size = area.Size() * _cut.Painted.Size();
    return {corner.x, corner.y, size.x, size.y};
}

Vector2 Sprite::GetUv(Vector2 point) const {
    // The point counts y upwards and the region downwards, hence 1 - y. For the region {16, 0, 32,
    // 32} of a texture 64 by 64, (0, 0) is the pixel (16, 32) and so (0.25, 0.5).
    const Vector2 pixel = _cut.Region.Min() + _cut.Region.Size() * Vector2{point.x, 1 - point.y};
    return {pixel.x / _texture->GetWidth(), pixel.y / _texture->GetHeight()};
}

Ref<Atlas> Atlas::Load(const String& path) {
    // An error in ReadAtlas leaves before the atlas is returned, so a half-filled one never gets
    // out.
    return Resources::Load<Atlas>(path, {".atlas.json"}, [&](const std::filesystem::path& file) {
        const Ref<Atlas> atlas = New<Atlas>();
        atlas->_sprites = ReadAtlas(path, AsObject(ReadDocument(file), "an atlas"));
        return atlas;
    });
}
