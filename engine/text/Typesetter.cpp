#include "engine/text/Typesetter.h"

#include <cstring>
#include <set>

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>

#include "engine/math/Numbers.h"

namespace Internal {

namespace {

/// How far the baseline lies below the middle of a line: capitals and ideographs then stand centred.
constexpr float BaselineDrop = 0.37f;

/// What a text may be larger than its room, so that one which has been measured for it still fits after rounding.
constexpr float Slack = 0.05f;

constexpr float WidestLine = 1e6f;

// Only the fonts that the set-up installs, and none of the machine's or the user's rules: that is quick to start, and
// a text takes the same room everywhere.
constexpr auto FontRules = R"(<fontconfig>
    <dir>/usr/share/fonts/truetype/noto</dir>
    <dir>/usr/share/fonts/opentype/noto</dir>
    <cachedir>/var/cache/fontconfig</cachedir>
    <cachedir prefix="xdg">fontconfig</cachedir>
    <selectfont>
        <acceptfont>
            <glob>*-Regular.tt?</glob> <glob>*-Bold.tt?</glob> <glob>*-Italic.ttf</glob> <glob>*-BoldItalic.ttf</glob>
        </acceptfont>
        <rejectfont><glob>*.ttf</glob> <glob>*.ttc</glob> <glob>*.otf</glob></rejectfont>
    </selectfont>
    <match target="font">
        <test name="slant"><const>roman</const></test>
        <test target="pattern" name="slant" compare="not_eq"><const>roman</const></test>
        <edit name="matrix" mode="assign">
            <matrix><double>1</double><double>0.2</double><double>0</double><double>1</double></matrix>
        </edit>
    </match>
</fontconfig>)";

constexpr auto LastResortFamilies = "Noto Sans,Noto Sans CJK SC";

template <class T>
using Owned = std::unique_ptr<T, void (*)(void*)>;

void UseOwnFonts() {
    [[maybe_unused]] static const bool inUse = [] {
        FcConfig* config = FcConfigCreate();
        FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(FontRules), true);
        return FcConfigSetCurrent(config);
    }();
}

PangoContext* MakeContext() {
    UseOwnFonts();
    PangoContext* context = pango_font_map_create_context(pango_cairo_font_map_new());
    pango_context_set_language(context, pango_language_from_string("en"));
    pango_context_set_round_glyph_positions(context, false);

    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_SLIGHT);
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);
    return context;
}

float FromPango(int units) {
    return static_cast<float>(units) / PANGO_SCALE;
}

int ToPango(float length) {
    return RoundToInt(length * PANGO_SCALE);
}

/// All but the index.
Glyph GlyphOf(PangoFont* font) {
    static auto* keptFaces = new std::set<cairo_font_face_t*>;
    cairo_scaled_font_t* scaled = font ? pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font)) : nullptr;
    if (!scaled) return {};

    cairo_font_face_t* face = cairo_scaled_font_get_font_face(scaled);
    if (keptFaces->insert(face).second) cairo_font_face_reference(face);
    cairo_matrix_t matrix;
    cairo_scaled_font_get_font_matrix(scaled, &matrix);
    return {.face = face, .size = static_cast<float>(matrix.yy), .slant = static_cast<float>(-matrix.xy / matrix.yy)};
}

std::string FamiliesFor(const FontFace& face) {
    std::string families = face.Family;
    for (const Ref<Font>& fallback : Font::GetFallbacks()) families += "," + fallback->GetFace().Family.Str();
    return families + "," + LastResortFamilies;
}

void AddAttribute(PangoAttrList* list, PangoAttribute* attribute, int start, int end) {
    attribute->start_index = start;
    attribute->end_index = end;
    pango_attr_list_insert(list, attribute);
}

/// Korean may be broken after any syllable, but reads far better when it is broken at spaces.
void KeepKoreanWordsWhole(PangoAttrList* list, const StyledText& text, float widthInSizes) {
    const char* const all = text.text.c_str();
    for (const char* word = all; *word; word += std::strspn(word, " \t\r\n")) {
        const char* const end = word + std::strcspn(word, " \t\r\n");
        bool korean = false;
        float mostWidth = 0;
        for (const char* at = word; at < end; at = g_utf8_next_char(at)) {
            korean |= g_unichar_get_script(g_utf8_get_char(at)) == G_UNICODE_SCRIPT_HANGUL;
            mostWidth += text.spans[text.SpanAt(at - all)].size;
        }
        if (korean && mostWidth <= widthInSizes)
            AddAttribute(list, pango_attr_allow_breaks_new(false), word - all, end - all);
        word = end;
    }
}

void SetAttributes(PangoLayout* layout, const StyledText& text, const Typesetter& setter) {
    PangoAttrList* list = pango_attr_list_new();
    pango_attr_list_insert(list, pango_attr_family_new(FamiliesFor(setter.face).c_str()));
    pango_attr_list_insert(list, pango_attr_insert_hyphens_new(false));
    pango_attr_list_insert(list, pango_attr_font_features_new("liga=0")); // a colour or a caret may part "fi"

    int start = 0;
    for (const TextSpan& span : text.spans) {
        AddAttribute(list, pango_attr_size_new_absolute(ToPango(span.size * setter.scale)), start, span.end);
        if (span.bold || setter.face.Bold)
            AddAttribute(list, pango_attr_weight_new(PANGO_WEIGHT_BOLD), start, span.end);
        if (span.italic || setter.face.Italic)
            AddAttribute(list, pango_attr_style_new(PANGO_STYLE_ITALIC), start, span.end);
        start = span.end;
    }
    if (setter.wrapWidth)
        KeepKoreanWordsWhole(list, text, setter.breaksLongWords ? *setter.wrapWidth / setter.scale : WidestLine);

    pango_layout_set_attributes(layout, list);
    pango_attr_list_unref(list);
}

/// Whether there is a place where a line may end though no character does, such as between a space and its accent.
bool HasBreakWithinCharacter(PangoLayout* layout) {
    int count = 0;
    const PangoLogAttr* const places = pango_layout_get_log_attrs_readonly(layout, &count);
    return std::any_of(places, places + count - 1,
                       [](const PangoLogAttr& place) { return place.is_line_break && !place.is_char_break; });
}

/// Pango ends the program if a word that it has to break anywhere has a break within a character. In such a text all
/// words may be broken.
void BreakLongWords(PangoLayout* layout) {
    int width = 0;
    pango_layout_get_size(layout, &width, nullptr);
    if (width <= pango_layout_get_width(layout)) return;
    pango_layout_set_wrap(layout, HasBreakWithinCharacter(layout) ? PANGO_WRAP_CHAR : PANGO_WRAP_WORD_CHAR);
}

Owned<PangoLayout> MakeLayout(const StyledText& text, const Typesetter& setter) {
    PangoContext* const context = Typesetter::GetContext();
    Owned<PangoLayout> layout(pango_layout_new(context), g_object_unref);
    pango_layout_set_text(layout.get(), text.text.data(), static_cast<int>(text.text.size()));
    SetAttributes(layout.get(), text, setter);
    if (setter.wrapWidth) {
        pango_layout_set_width(layout.get(), ToPango(std::min(*setter.wrapWidth + Slack, WidestLine)));
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD);
        if (setter.breaksLongWords) BreakLongWords(layout.get());
    }
    return layout;
}

/// Adds the glyphs of a run at `x` on a baseline through the origin, and gives the x behind them.
float AddRun(TextBlock& block, const StyledText& text, const PangoGlyphItem& run, float x) {
    const Glyph shared = GlyphOf(run.item->analysis.font);
    for (int i = 0; i < run.glyphs->num_glyphs; ++i) {
        const auto& [index, geometry, ignored] = run.glyphs->glyphs[i];
        const int offset = run.item->offset + run.glyphs->log_clusters[i];
        PlacedGlyph placed{.position = {x + FromPango(geometry.x_offset), -FromPango(geometry.y_offset)},
                           .advance = FromPango(geometry.width),
                           .offset = offset,
                           .span = text.SpanAt(offset)};
        if (index & PANGO_GLYPH_UNKNOWN_FLAG) {
            char bytes[6];
            block.missingCharacters.emplace_back(bytes, g_unichar_to_utf8(index & ~PANGO_GLYPH_UNKNOWN_FLAG, bytes));
        } else if (index != PANGO_GLYPH_EMPTY) {
            placed.glyph = shared;
            placed.glyph.index = index;
        }
        block.glyphs.push_back(placed);
        x += placed.advance;
    }
    return x;
}

float LargestSizeIn(const StyledText& text, const PangoLayoutLine& line) {
    const int first = text.SpanAt(line.start_index);
    const int last = std::max(text.SpanAt(line.start_index + line.length - 1), first);
    return std::ranges::max(std::span(text.spans).subspan(first, last - first + 1), {}, &TextSpan::size).size;
}

void AddLine(TextBlock& block, const StyledText& text, const PangoLayoutLine& line, const Typesetter& setter) {
    const size_t firstGlyph = block.glyphs.size();
    float width = 0;
    for (const GSList* run = line.runs; run; run = run->next)
        width = AddRun(block, text, *static_cast<PangoGlyphItem*>(run->data), width);

    const float size = LargestSizeIn(text, line) * setter.scale;
    const float height = size * Typesetter::LineHeight;
    block.size.x = std::max(block.size.x, width);
    block.size.y += block.lineCount++ == 0 ? height : height * setter.lineSpacing;

    const Vector2 start = {-width * setter.alignment, height / 2 - size * BaselineDrop - block.size.y};
    for (PlacedGlyph& placed : std::span(block.glyphs).subspan(firstGlyph)) placed.position += start;
}

bool Fits(const TextBlock& block, Vector2 room) {
    return block.size.x <= room.x + Slack && block.size.y <= room.y + Slack;
}

/// Of the numbers from `first` to `last` the greatest that `holds`, which is true up to some number; `first` if none.
int Greatest(int first, int last, auto holds) {
    while (first < last) {
        const int middle = (first + last + 1) / 2;
        if (holds(middle)) first = middle;
        else last = middle - 1;
    }
    return first;
}

} // namespace

TextBlock Typesetter::Set(const StyledText& text) const {
    TextBlock block;
    if (text.text.empty()) return block;
    const Owned<PangoLayout> layout = MakeLayout(text, *this);
    for (const GSList* line = pango_layout_get_lines_readonly(layout.get()); line; line = line->next)
        AddLine(block, text, *static_cast<PangoLayoutLine*>(line->data), *this);
    return block;
}

TextBlock Typesetter::SetShrunk(const StyledText& text, Vector2 room, float size, float leastSize) const {
    Typesetter trial = *this;
    trial.breaksLongWords = false;
    if (TextBlock block = trial.Set(text); Fits(block, room)) return block;

    const auto scaleFor = [&](int wholeSize) { return std::min(static_cast<float>(wholeSize) / size, 1.0f); };
    const int best = Greatest(CeilToInt(leastSize), CeilToInt(size) - 1, [&](int wholeSize) {
        trial.scale = scaleFor(wholeSize);
        return Fits(trial.Set(text), room);
    });
    trial.scale = scaleFor(best);
    if (TextBlock block = trial.Set(text); Fits(block, room)) return block;

    trial.breaksLongWords = true;
    return trial.SetCut(text, room);
}

TextBlock Typesetter::SetCut(const StyledText& text, Vector2 room) const {
    const auto fits = [&](const TextBlock& block) {
        return Fits(block, {room.x, block.lineCount > 1 ? room.y : block.size.y});
    };
    TextBlock whole = Set(text);
    if (fits(whole)) return whole;

    std::vector<int> cuts = {0};
    for (const PlacedGlyph& placed : whole.glyphs) cuts.push_back(placed.offset);
    std::ranges::sort(cuts);
    const auto setCut = [&](int index) { return Set(text.CutAt(cuts[index])); };
    TextBlock cut =
        setCut(Greatest(0, static_cast<int>(cuts.size()) - 1, [&](int index) { return fits(setCut(index)); }));
    cut.isCut = true;
    return cut;
}

PangoContext* Typesetter::GetContext() {
    static PangoContext* const context = MakeContext();
    return context;
}

bool Typesetter::HasFamily(const String& family) {
    UseOwnFonts();
    FcPattern* pattern = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.Str().c_str(), nullptr);
    FcObjectSet* asked = FcObjectSetBuild(FC_FAMILY, nullptr);
    FcFontSet* found = FcFontList(nullptr, pattern, asked);
    const bool present = found && found->nfont > 0;
    FcFontSetDestroy(found);
    FcObjectSetDestroy(asked);
    FcPatternDestroy(pattern);
    return present;
}

} // namespace Internal
