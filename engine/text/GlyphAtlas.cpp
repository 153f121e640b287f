#include "engine/text/GlyphAtlas.h"

#include <cairo.h>

#include "engine/math/Numbers.h"

namespace Internal {

namespace {

// Small pages, since a new glyph sends its whole page to the graphics processor again.
constexpr int PageSize = 512;
constexpr int MostPages = 24;
constexpr int ShelfStep = 8;

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Pen = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;
using Key = std::tuple<Glyph, float, int>;

struct Place {
    int x = 0;
    int y = 0;
};

/// Glyphs of about the same height stand side by side on a shelf.
struct Page {
    Ref<Texture> texture;
    std::map<int, Place> freePlaceByHeight;
    int usedHeight = 0;

    std::optional<Place> Reserve(int width, int height) {
        height = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
        const auto shelf = freePlaceByHeight.find(height);
        if (shelf == freePlaceByHeight.end() || shelf->second.x + width > texture->GetWidth()) {
            if (width > texture->GetWidth() || usedHeight + height > texture->GetHeight()) return std::nullopt;
            freePlaceByHeight[height] = {0, std::exchange(usedHeight, usedHeight + height)};
        }
        Place& free = freePlaceByHeight[height];
        return std::exchange(free, {free.x + width, free.y});
    }
};

struct Store {
    std::map<Key, GlyphPicture> pictures;
    Page page; // the one that is being filled
    int pageCount = 0;
};

Store& TheStore() {
    static auto* store = new Store;
    return *store;
}

int rasterised = 0;

Place Reserve(int width, int height) {
    Store& store = TheStore();
    if (const std::optional<Place> place = store.page.texture ? store.page.Reserve(width, height) : std::nullopt)
        return *place;

    if (store.pageCount == MostPages) GlyphAtlas::Clear();
    ++store.pageCount;
    store.page = {New<Texture>(Bitmap(std::max(width, PageSize), std::max(height + ShelfStep, PageSize)))};
    return *store.page.Reserve(width, height);
}

/// A pen whose path is the glyph's edge, with the glyph's origin at a point of the surface.
Pen Trace(const Surface& surface, const Glyph& glyph, Vector2 origin) {
    Pen pen(cairo_create(surface.get()), cairo_destroy);
    const cairo_matrix_t matrix = {glyph.size, 0, -glyph.slant * glyph.size, glyph.size, 0, 0};
    const cairo_glyph_t placed = {glyph.index, origin.x, origin.y};
    cairo_set_font_face(pen.get(), glyph.face);
    cairo_set_font_matrix(pen.get(), &matrix);
    cairo_glyph_path(pen.get(), &placed, 1);
    return pen;
}

/// In whole pixels with y down, and with an empty rim so that smoothing never reaches a neighbour.
Rect MeasureInk(const Glyph& glyph, float outline, float shift) {
    const Surface boundless(cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr), cairo_surface_destroy);
    double left, top, right, bottom;
    cairo_path_extents(Trace(boundless, glyph, {shift, 0}).get(), &left, &top, &right, &bottom);
    if (left >= right) return {};
    const float rim = outline + 1;
    return Rect::Between({std::floor(float(left) - rim), std::floor(float(top) - rim)},
                         {std::ceil(float(right) + rim), std::ceil(float(bottom) + rim)});
}

void Ink(const Pen& pen, float outline) {
    cairo_set_source_rgb(pen.get(), 1, 1, 1);
    cairo_fill_preserve(pen.get());
    if (outline == 0) return;
    cairo_set_line_width(pen.get(), 2 * outline);
    cairo_set_line_join(pen.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(pen.get());
}

GlyphPicture Rasterise(const Glyph& glyph, float outline, int phase) {
    ++rasterised;
    const float shift = static_cast<float>(phase) / GlyphAtlas::Phases;
    const Rect ink = MeasureInk(glyph, outline, shift);
    if (ink.IsEmpty()) return {};

    const int width = ToInt(ink.width);
    const int height = ToInt(ink.height);
    const auto [x, y] = Reserve(width, height);
    const Ref<Texture> page = TheStore().page.texture;
    auto* corner = reinterpret_cast<unsigned char*>(&page->ChangeBitmap().View()[y * page->GetWidth() + x]);
    const int stride = page->GetWidth() * sizeof(uint32_t);
    const Surface room(cairo_image_surface_create_for_data(corner, CAIRO_FORMAT_ARGB32, width, height, stride),
                       cairo_surface_destroy);
    Ink(Trace(room, glyph, {shift - ink.x, -ink.y}), outline);

    const Vector2 size = page->GetSize();
    return {.page = page,
            .part = {x / size.x, y / size.y, width / size.x, height / size.y},
            .area = {ink.x, -ink.Max().y, ink.width, ink.height}};
}

/// Sizes that the eye cannot tell apart share their pictures.
float Coarse(float pixels) {
    return std::round(pixels * 16) / 16;
}

} // namespace

GlyphPicture GlyphAtlas::Get(const Glyph& glyph, float outline, int phase) {
    const Glyph coarse = {glyph.face, glyph.index, Coarse(glyph.size), Coarse(glyph.slant)};
    if (!coarse.face || coarse.size == 0) return {};

    const Key key = {coarse, Coarse(outline), phase};
    if (const auto kept = TheStore().pictures.find(key); kept != TheStore().pictures.end()) return kept->second;
    const GlyphPicture picture = Rasterise(coarse, Coarse(outline), phase);
    return TheStore().pictures[key] = picture;
}

int GlyphAtlas::CountRasterised() {
    return rasterised;
}

void GlyphAtlas::Clear() {
    TheStore() = {};
}

} // namespace Internal
