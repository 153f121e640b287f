/*
 * Sets a text into lines and paints it, keeping each result until something it depends on changes.
 * `_derived` holds the chain: the styled text, its measures, the block set for one room, and the
 * mesh rasterised from that block. Setters that affect the layout drop all of it through `Change`,
 * and those of effects drop only the mesh. `Paint` asks `GetBlock` for the lines first, and then
 * has `FollowScale` provide a mesh that suits the current scale.
 */
#include "engine/ui/Label.h"

#include "engine/math/Numbers.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"

using Internal::StyledText;
using Internal::TextBlock;

namespace {

constexpr auto StyleFolder = "TextStyles/";
constexpr float WidestLineSpacing = 10;

/// Not-a-number becomes the least.
float Within(float value, float least, float most) {
    return value > least ? std::min(value, most) : least;
}

float AsFontSize(float size) {
    return Within(size, StyledText::SmallestSize, StyledText::LargestSize);
}

/// 0 for the first of three alignments, 1 for the last.
float ShareOf(auto alignment) {
    // Rests on the order of the enumerators: the middle one is 1, which gives 0.5.
    return static_cast<float>(alignment) / 2;
}

float AsRoom(float length) {
    return length > 0 ? length : INFINITY;
}

bool AreAlike(float scale, float other) {
    // The tolerance is relative to the first argument, so a scale of 0 is like nothing, not even
    // 0.
    return std::abs(scale - other) < scale * 1e-4f;
}

} // namespace

// An equal value leaves everything worked out in place, so setting the same text each frame costs
// no new layout.
template <class T>
void Label::Change(T& setting, const T& value) {
    if (setting == value) return;
    setting = value;
    _derived.reset();
}

// Effects take no room, so the measures and the block remain valid.
template <class T>
void Label::ChangeEffect(T& setting, const T& value) {
    if (std::exchange(setting, value) != value && _derived) _derived->mesh.reset();
}

void Label::SetText(const String& text) {
    Change(_text, String(text.Str()));
}

void Label::SetFont(const Ref<Font>& font) {
    if (font) Change(_font, font);
}

void Label::SetFontSize(float size) {
    // Limited before it is compared: at 500, setting 900 changes nothing.
    Change(_fontSize, AsFontSize(size));
}

void Label::SetBold(bool bold) {
    Change(_bold, bold);
}

void Label::SetAlignment(TextAlignment alignment) {
    Change(_alignment, alignment);
}

void Label::SetWrapping(bool wrapping) {
    Change(_wrapping, wrapping);
}

void Label::SetLineSpacing(float spacing) {
    Change(_lineSpacing, Within(spacing, 0, WidestLineSpacing));
}

void Label::SetOverflow(TextOverflow overflow) {
    Change(_overflow, overflow);
}

void Label::SetLeastFontSize(float size) {
    Change(_leastFontSize, AsFontSize(size));
}

void Label::SetOutlineColor(Color color) {
    ChangeEffect(_effects.OutlineColor, color);
}

void Label::SetOutlineWidth(float width) {
    ChangeEffect(_effects.OutlineWidth, width);
}

void Label::SetShadowColor(Color color) {
    ChangeEffect(_effects.ShadowColor, color);
}

void Label::SetShadowOffset(Vector2 offset) {
    ChangeEffect(_effects.ShadowOffset, offset);
}

float Label::MeasureWidth() const {
    Derived& derived = Derive();
    // Set without wrapping. It is rounded up, so that a rectangle of this width does not fall
    // short by a fraction.
    if (!derived.naturalWidth) derived.naturalWidth = std::ceil(MakeTypesetter(INFINITY).Set(derived.text).size.x);
    return *derived.naturalWidth;
}

float Label::MeasureHeight(float width) const {
    Derived& derived = Derive();
    width = AsRoom(width);
    // Only the height for the last width is kept; asking for two widths in turn sets the text each
    // time.
    if (!derived.measuredSize || derived.measuredSize->x != width)
        derived.measuredSize = {width, std::ceil(MakeTypesetter(width).Set(derived.text).size.y)};
    return derived.measuredSize->y;
}

bool Label::IsCut() const {
    return GetBlock(GetTransform()->GetRect().Size()).isCut;
}

List<float> Label::MeasureCaretPlaces() const {
    const Rect rect = GetTransform()->GetRect();
    const TextBlock& block = GetBlock(rect.Size());
    const std::string& text = Derive().text.text;
    std::vector<float> advanceByByte(text.size());
    // Glyphs are added up at the byte where their character starts, since several may belong to
    // one. Those placed beyond the text's end are passed over.
    for (const Internal::PlacedGlyph& placed : block.glyphs)
        if (placed.offset < std::ssize(text)) advanceByByte[placed.offset] += placed.advance;

    // The origin is the aligned point of the lines, so the left edge lies the aligned share of
    // their width before it.
    const List<float> places = {GetOrigin(rect).x - block.size.x * ShareOf(_alignment)};
    for (size_t offset = 0; offset < text.size(); ++offset) {
        const auto byte = static_cast<unsigned char>(text[offset]);
        // Bytes of the form 10xxxxxx continue a UTF-8 character and start no place of their own.
        if ((byte & 0xC0) == 0x80) continue;
        const float behind = places.Last() + advanceByByte[offset];
        // Four bytes in UTF-8 are two units in UTF-16. An "a" and one such character make three
        // units, and so four places, the last two alike.
        if (byte >= 0xF0) places.Add(behind); // a pair of units
        places.Add(behind);
    }
    return places;
}

StyledText Label::ReadText() const {
    // `Derive` keeps the result, so an override is asked again only once a layout setting or the
    // fallback fonts have changed.
    return StyledText::Plain(_text, _fontSize);
}

void Label::Paint(Painter& painter) {
    // A scale that is zero, infinite or not a number gives no size to rasterise at.
    if (_text.IsEmpty() || !std::isnormal(painter.GetPixelsPerUnit())) return;
    // Has to come before `FollowScale`, which builds the mesh from this block; a changed rectangle
    // also drops the old mesh here.
    const Vector2 size = GetBlock(painter.GetRect().Size()).size;
    const Vector2 origin = GetOrigin(painter.GetRect());
    const Rect lines = {origin.x - size.x * ShareOf(_alignment), origin.y - size.y, size.x, size.y};
    const float reach = -_fontSize; // accents and effects stand out of the lines
    if (!painter.CanSee(Insets{reach, reach, reach, reach}.Shrink(lines))) return;

    // Afterwards there is a mesh in any case: it returns early only if one is there.
    FollowScale(painter.GetPixelsPerUnit());
    _derived->mesh->Paint(painter, origin, GetColor());
}

void Label::OnDisable() {
    // The mesh keeps pages of glyphs alive that the atlas may long have given up.
    if (_derived) _derived->mesh.reset();
}

Label::Derived& Label::Derive() const {
    // Other fallback fonts can change glyphs and widths, so everything is worked out anew.
    // References handed out before are then out of date.
    if (!_derived || _derived->fallbackRevision != Font::GetFallbackRevision())
        _derived = Derived{ReadText(), Font::GetFallbackRevision()};
    return *_derived;
}

Internal::Typesetter Label::MakeTypesetter(float width) const {
    Internal::Typesetter setter{.lineSpacing = _lineSpacing, .alignment = ShareOf(_alignment)};
    if (_font) setter.face = _font->GetFace();
    // Adds to the face's own boldness, so a bold font stays bold with `_bold` off.
    setter.face.Bold |= _bold;
    if (_wrapping && std::isfinite(width)) setter.wrapWidth = width;
    return setter;
}

const TextBlock& Label::GetBlock(Vector2 size) const {
    Derived& derived = Derive();
    const bool runsOver = _overflow == TextOverflow::RunOver;
    // Holds only the limits that matter, so that other changes of size keep the block. Running
    // over with wrapping, 200 by 50 becomes 200 by infinity; without wrapping both are infinite.
    const Vector2 room = {AsRoom(runsOver && !_wrapping ? 0 : size.x), AsRoom(runsOver ? 0 : size.y)};
    // Stores the new room and compares the old one in one step. At first there is none, which
    // equals no room, so the block gets set.
    if (std::exchange(derived.room, room) == room) return derived.block;

    const Internal::Typesetter setter = MakeTypesetter(room.x);
    derived.mesh.reset();
    if (runsOver) derived.block = setter.Set(derived.text);
    else if (_overflow == TextOverflow::Ellipsis) derived.block = setter.SetCut(derived.text, room);
    else derived.block = setter.SetShrunk(derived.text, room, _fontSize, _leastFontSize);

    for (const std::string& character : derived.block.missingCharacters)
        if (_missingCharacters.insert(character).second)
            Log::Warning("{}: no font has U+{:04X} \"{}\"", ToString(), Strings::GetCodePoints(character).First(),
                         character);
    return derived.block;
}

Vector2 Label::GetOrigin(Rect rect) const {
    const float spareHeight = rect.height - GetBlock(rect.Size()).size.y;
    return {rect.x + rect.width * ShareOf(_alignment), rect.Max().y - spareHeight * ShareOf(_verticalAlignment)};
}

std::vector<Internal::TextMesh::SpanLook> Label::GetLooks() const {
    std::vector<Internal::TextMesh::SpanLook> looks;
    // One look for each span, in the order of the spans.
    for (const Internal::TextSpan& span : Derive().text.spans) looks.push_back({span.color, GetEffects(span.style)});
    return looks;
}

TextEffects Label::GetEffects(const String& style) const {
    if (style.IsNone()) return _effects;
    // A failed load is stored as well, so it is reported once, and the label's own effects stand
    // in from then on.
    if (!_styles.contains(style) && !(_styles[style] = TextStyle::Load(StyleFolder + style)))
        Log::Error("{}: there is no text style \"{}{}\"", ToString(), StyleFolder, style);
    return _styles[style] ? _styles[style]->GetEffects() : _effects;
}

/// A label at rest is rasterised for exactly its scale. While that changes from frame to frame, what is there is
/// stretched for as long as that looks well, and then replaced at a power of two, which other labels share.
void Label::FollowScale(float pixelsPerUnit) {
    // Must be worked out before the two fields below are overwritten. The first painting never
    // counts as moving. Two cameras that show the label at different scales in one frame do.
    const bool moving = _paintedFrame >= Time::GetFrame() - 1 && !AreAlike(_paintedScale, pixelsPerUnit);
    _paintedFrame = Time::GetFrame();
    _paintedScale = pixelsPerUnit;

    std::optional<Internal::TextMesh>& mesh = _derived->mesh;
    // 0 stands for no mesh, and fails both tests below.
    const float stretch = mesh ? pixelsPerUnit / mesh->GetPixelsPerUnit() : 0;
    if (moving ? stretch >= 0.5f && stretch <= 1.3f : AreAlike(stretch, 1)) return;
    // Rounded up: a scale of 3 is rasterised at 4 and shown at a stretch of 0.75. That mesh serves
    // from 2 to 5.2 while moving. Once the scale rests, the next painting replaces it with an
    // exact one.
    mesh.emplace(_derived->block, GetLooks(), moving ? std::exp2(std::ceil(std::log2(pixelsPerUnit))) : pixelsPerUnit);
}
