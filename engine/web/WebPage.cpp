/*
 * Turns the source of an HTML page into a laid-out document that can be drawn into a bitmap and
 * searched for links and places. Litehtml does the parsing and layout and calls back into the same
 * page object for fonts, text widths, pictures and painting. Update drives it all: it reads the
 * page when the view changes, takes in pictures that have arrived and lays the page out again. It
 * has to come before the height or a named place is asked for, since those use the document
 * unchecked. Drawing goes through one cairo pen, which the painting callbacks share.
 */
#include "engine/web/WebPage.h"

#include <litehtml/litehtml.h>
#include <pango/pangocairo.h>

#include <numbers>

#include "engine/draw/Texture.h"
#include "engine/math/Numbers.h"
#include "engine/net/HttpRequest.h"
#include "engine/net/Url.h"
#include "engine/text/Strings.h"
#include "engine/text/Typesetter.h"
#include "engine/web/PageLimits.h"

namespace Internal {

namespace {

namespace html = litehtml;

// The em sizes in the default styles build on this: an h1 of 1.7em comes to 34 pixels.
constexpr int DefaultFontSize = 20;
constexpr int LargestFontSize = 200;
constexpr int LongestWord = 2000; // the rest is left out, since nothing can end the measuring of a word
// Counts addresses, not pictures still loading: an entry stays after its request has ended.
constexpr size_t MostPictures = 32;
constexpr int MostPictureBytes = 8 << 20;
// 33,554,432 pixels, which is 128 MiB at four bytes each.
constexpr int64_t MostPixels = 32 << 20; // of all pictures together

// Stands in for a browser's built-in styles. An element without a display here is laid out inline,
// the initial value in CSS, so anything whose text must not show, such as script or style, has to
// be listed under "display: none".
constexpr auto DefaultStyles = R"(
    html, body, div, p, h1, h2, h3, h4, h5, h6, ul, ol, dl, dt, dd, hr, pre, blockquote, center, br, header, footer,
    section, article, main, figure { display: block }
    head, meta, title, link, style, script, template, iframe, object, input, select, textarea { display: none }
    html { height: 100%; width: 100% }  body { margin: 16px; color: #222 }
    p, ul, ol, dl, pre, blockquote, figure { margin: 0.7em 0 }  blockquote, dd { margin-left: 2em }
    h1, h2, h3, h4, h5, h6 { margin: 0.6em 0 0.4em; font-weight: bold }
    h1 { font-size: 1.7em }  h2 { font-size: 1.35em }  h3 { font-size: 1.15em }  small { font-size: 0.85em }
    b, strong, th { font-weight: bold }  i, em { font-style: italic }  u { text-decoration: underline }
    s, del { text-decoration: line-through }  pre { white-space: pre }  center, th { text-align: center }
    a[href] { color: #1a5fb4; text-decoration: underline }  img { display: inline-block; max-width: 100% }
    hr { margin: 0.7em 0; border-top: 1px solid #bbb }
    ul, ol { padding-left: 1.8em }  ul { list-style-type: disc }  ol { list-style-type: decimal }  li { display: list-item }
    table { display: table; border-spacing: 2px }  tbody, thead, tfoot { display: table-row-group }
    tr { display: table-row }  td, th { display: table-cell; padding: 4px; vertical-align: middle }
)";

// Built on the first call and then shared by the pages, so the default styles are parsed once.
// Documents are given its address, and being static it outlives the call that made them.
html::context& SharedContext() {
    static html::context context = [] {
        html::context made;
        made.load_master_stylesheet(DefaultStyles);
        return made;
    }();
    return context;
}

// Fills whatever path has been gathered so far, then leaves the path empty, as cairo_fill does.
// Callers can therefore add several shapes and colour them in one go.
void Fill(cairo_t* pen, html::web_color color) {
    cairo_set_source_rgba(pen, color.red / 255.0, color.green / 255.0, color.blue / 255.0, color.alpha / 255.0);
    cairo_fill(pen);
}

void FillBox(cairo_t* pen, const html::position& box, html::web_color color) {
    cairo_rectangle(pen, box.x, box.y, box.width, box.height);
    Fill(pen, color);
}

// Adds to the path without painting, so that the caller can fill it or clip to it. The radius is
// held to half the shorter side: a box of 40 by 10 with radius 8 gets 5. A radius of 0 gives
// square corners.
void AddRoundBox(cairo_t* pen, const html::position& box, int radius) {
    constexpr double Quarter = std::numbers::pi / 2;
    const double round = std::max(0.0, std::min<double>(radius, std::min(box.width, box.height) / 2.0));
    // Otherwise cairo_arc would draw a line from the last point of an earlier shape to this one.
    cairo_new_sub_path(pen);
    cairo_arc(pen, box.right() - round, box.bottom() - round, round, 0, Quarter);
    cairo_arc(pen, box.left() + round, box.bottom() - round, round, Quarter, 2 * Quarter);
    cairo_arc(pen, box.left() + round, box.top() + round, round, 2 * Quarter, 3 * Quarter);
    cairo_arc(pen, box.right() - round, box.top() + round, round, 3 * Quarter, 4 * Quarter);
    cairo_close_path(pen);
}

// Copies no pixels: the surface works on the bitmap's own memory, so the bitmap must outlive it
// and whatever still refers to it. The stride of four bytes per pixel needs rows that follow each
// other without gaps. The const is cast away because cairo takes only a mutable pointer; a pen
// made on the surface does write to the bitmap.
std::shared_ptr<cairo_surface_t> SurfaceOver(const Bitmap& bitmap) {
    auto* pixels = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(bitmap.View().data()));
    return {cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_ARGB32, bitmap.GetWidth(), bitmap.GetHeight(),
                                                bitmap.GetWidth() * 4),
            cairo_surface_destroy};
}

/// One size and style of the game's fonts, whatever family the page asks for.
struct PageFont {
    PageFont(int size, bool bold, bool italic, unsigned decoration)
        : size(std::clamp(size, 1, LargestFontSize)), decoration(decoration),
          layout(pango_layout_new(Typesetter::GetContext()), g_object_unref) {
        PangoFontDescription* face = pango_font_description_from_string("Noto Sans,Noto Sans CJK SC");
        // The member, not the parameter of the same name, which has not been clamped.
        pango_font_description_set_absolute_size(face, this->size * PANGO_SCALE);
        pango_font_description_set_weight(face, bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
        pango_font_description_set_style(face, italic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL);
        pango_layout_set_font_description(layout.get(), face);
        // The layout has made its own copy of the description by now.
        pango_font_description_free(face);
    }

    // The handle is the pointer that create_font gave out, valid until delete_font.
    static PageFont& Of(html::uint_ptr handle) { return *reinterpret_cast<PageFont*>(handle); }

    // Reckoned from the size, not from the face, so that line height does not depend on the
    // letters. Layout and draw_text must agree on it, or text would sit off its line.
    int GetAscent() const { return size * 21 / 20; }

    /// Gives its width.
    int Set(const char* text) const {
        // The text stays in the layout afterwards, and draw_text relies on that to show what it
        // has just measured.
        pango_layout_set_text(layout.get(), Strings::Left(text, LongestWord).Str().c_str(), -1);
        int width = 0;
        pango_layout_get_pixel_size(layout.get(), &width, nullptr);
        return width;
    }

    const int size;
    const unsigned decoration;
    const std::shared_ptr<PangoLayout> layout;
};

/// What can be seen first from the element on that bears the name, since one in a line has no place of its own.
html::element::ptr FindFrom(const html::element::ptr& element, std::string_view name, bool& isReached) {
    // Walks the tree in document order. Once the name is met, isReached stays true for the rest of
    // the walk, so the result may be a later element: for an empty anchor before a heading, the
    // anchor has no height and the search goes on to the heading. Null if the name is missing or
    // nothing with a height follows it.
    const bool isAnchor = element->get_tagName() == std::string_view("a");
    isReached |= name == element->get_attr("id", "") || (isAnchor && name == element->get_attr("name", ""));
    if (isReached && element->get_placement().height > 0 && !element->is_white_space()) return element;
    for (size_t index = 0; index < element->get_children_count(); ++index)
        if (const auto found = FindFrom(element->get_child(int(index)), name, isReached)) return found;
    return nullptr;
}

// It is both the page and the library's host. The host side is inherited privately, so users of
// WebPage do not see the callbacks, while the library reaches them through the pointer passed in
// Read.
class LitePage final : public WebPage, html::document_container {
public:
    LitePage(const String& source, const String& url) : _source(source), _url(url) {}

    ~LitePage() override {
        _document.reset(); // it gives its fonts back
        for (const auto& [address, picture] : _pictures)
            if (picture.request) picture.request->Abort();
    }

    // True if the page was laid out anew and has to be drawn again. A new picture needs only
    // another layout, which asks for picture sizes again; a new view needs the source read again.
    bool Update(Vector2 view) override {
        const bool hasNewPicture = TakePicture(), isRead = _document && _view == view;
        if (isRead && !hasNewPicture) return false;
        // Set before reading, since the library asks for the view's size through get_client_rect
        // and get_media_features.
        _view = view;
        if (!isRead) Read();
        // Reading has used up some of its own span, and layout is a separate call into the
        // library.
        _limits.Renew();
        _document->render(ToInt(view.x));
        return true;
    }

    // Also true before the first Update, and while a finished picture still waits for TakePicture,
    // which takes one per call.
    bool IsLoading() const override {
        return !_document ||
               std::ranges::any_of(_pictures, [](const auto& entry) { return bool(entry.second.request); });
    }

    float GetHeight() const override { return float(_document->height()); }

    // Stretches the given part of the page over the whole bitmap. With a part from y 300 that is
    // 400 high and a bitmap 800 high, the page's y 350 lands at (350 - 300) * 2 = 100.
    void Draw(Bitmap& bitmap, Rect part) override {
        if (!_document) return;
        _limits.Renew();
        const std::shared_ptr<cairo_t> pen(cairo_create(SurfaceOver(bitmap).get()), cairo_destroy);
        cairo_scale(pen.get(), bitmap.GetWidth() / part.width, bitmap.GetHeight() / part.height);
        cairo_translate(pen.get(), -part.x, -part.y);
        // Rounded outwards, so that no edge is missed: from 10.5 with width 20 the part ends at
        // 30.5, and the clip runs from 10 to 31.
        const html::position clip(FloorToInt(part.x), FloorToInt(part.y), CeilToInt(part.width) + 1,
                                  CeilToInt(part.height) + 1);
        // The painting callbacks use this member and ignore the handle they are given.
        _pen = pen.get();
        _document->draw(reinterpret_cast<html::uint_ptr>(_pen), 0, 0, &clip);
        _pen = nullptr;
    }

    // Starts at the element under the point and climbs to the nearest one with an href, so text
    // within a link also finds it. A link within the page comes back as it stands, ready for
    // FindPlace; others are resolved against the base address.
    String FindLink(Vector2 point) override {
        const int x = ToInt(point.x), y = ToInt(point.y);
        html::element::ptr element = _document ? _document->root()->get_element_by_point(x, y, x, y) : nullptr;
        for (; element; element = element->parent())
            if (const char* link = element->get_attr("href"))
                return *link == '#' ? String(link) : Url::ResolveHttp(_base, link);
        return nullptr;
    }

    // Expects a link that starts with "#", whose first character is dropped unread. "#" and "#top"
    // mean the top of the page, whatever its elements are called.
    std::optional<float> FindPlace(const String& link) override {
        if (link == "#" || link == "#top") return 0;
        bool isReached = false;
        const html::element::ptr element = FindFrom(_document->root(), link.Str().substr(1), isReached);
        return element ? std::optional(float(element->get_placement().y)) : std::nullopt;
    }

private:
    // Holds a request while the picture is on its way, and a texture once it is decoded. With
    // neither, it draws nothing and takes no room, but its entry still keeps load_image from
    // fetching it again.
    struct Picture {
        Ref<HttpRequest> request;
        Ref<Texture> texture;
    };

    /// For the size of the view, since a page can have styles that depend on it.
    void Read() {
        // An earlier reading may have changed it through set_base_url.
        _base = _url;
        _limits.Renew();
        _limits.CheckSource(_source);
        // Pictures are kept from one reading to the next, so only addresses not met before are
        // fetched.
        _document = html::document::createFromUTF8(_source.c_str(), this, &SharedContext());
    }

    /// One at a time, since a large picture can take longer than a frame.
    bool TakePicture() {
        // First adds up the pixels already held and stops downloads that have grown too large,
        // then takes the first finished request in order of address. True even if that picture was
        // left out for want of room, as its request is gone either way.
        int64_t pixels = 0;
        for (auto& [address, picture] : _pictures) {
            if (picture.texture) pixels += picture.texture->GetBitmap().View().size();
            if (picture.request && picture.request->GetReceivedBytes() > MostPictureBytes) picture.request->Abort();
        }
        const auto come = std::ranges::find_if(
            _pictures, [](const auto& entry) { return entry.second.request && entry.second.request->IsDone(); });
        if (come == _pictures.end()) return false;
        // Taken out before decoding, so that the entry no longer counts as loading whatever comes
        // of it.
        const Ref<HttpRequest> request = std::exchange(come->second.request, nullptr);
        if (pixels < MostPixels) come->second.texture = Texture::Decode(request->GetBytes());
        return true;
    }

    /// Without the place in it, so that each picture is fetched once.
    std::string AddressOf(const std::string& source) const {
        // "a.png#x" and "a.png#y" thus share one entry. Lookups must use the same form as
        // load_image, or they would miss it.
        const std::string address = Url::ResolveHttp(_base, source);
        return address.substr(0, address.find('#'));
    }

    // Null while the picture is loading, was left out or was not asked for. An empty source, as
    // for a box with only a colour, is not looked up at all.
    Ref<Texture> FindTexture(const std::string& source) const {
        const auto found = source.empty() ? _pictures.end() : _pictures.find(AddressOf(source));
        return found == _pictures.end() ? nullptr : found->second.texture;
    }

    // What the library asks of its host.

    html::element::ptr create_element(const char* tag, const html::string_map&,
                                      const html::document::ptr& document) override {
        return _limits.CreateElement(tag, document);
    }

    // The library holds the font until it calls delete_font. Weights from 600 up are bold, so 500
    // looks normal. The metrics follow the clamped size: a request for 300 becomes 200, with
    // ascent 210, descent 70 and height 280.
    html::uint_ptr create_font(const char*, int size, int weight, html::font_style style, unsigned decoration,
                               html::font_metrics* metrics) override {
        const auto* font = new PageFont(size, weight >= 600, style == html::fontStyleItalic, decoration);
        metrics->ascent = font->GetAscent();
        metrics->descent = font->size * 7 / 20;
        metrics->height = metrics->ascent + metrics->descent;
        metrics->x_height = font->size / 2;
        return reinterpret_cast<html::uint_ptr>(font);
    }

    void delete_font(html::uint_ptr font) override { delete &PageFont::Of(font); }

    // Layout measures its text through here, which makes it a place where a layout that takes too
    // long can be stopped.
    int text_width(const char* text, html::uint_ptr font) override {
        _limits.CheckTime();
        return PageFont::Of(font).Set(text);
    }

    // The place gives the top of the text, while pango draws from the baseline. For size 20 at y
    // 100 the baseline is 121, an underline lies at 123 and a line through at 115.
    void draw_text(html::uint_ptr, const char* text, html::uint_ptr handle, html::web_color color,
                   const html::position& place) override {
        const PageFont& font = PageFont::Of(handle);
        const int width = font.Set(text), baseline = place.y + font.GetAscent();
        if (font.decoration & html::font_decoration_underline) cairo_rectangle(_pen, place.x, baseline + 2, width, 1);
        if (font.decoration & html::font_decoration_linethrough)
            cairo_rectangle(_pen, place.x, baseline - font.size / 3, width, 1);
        // Needed even without decoration, since it also sets the colour that the text is drawn in.
        Fill(_pen, color);
        cairo_move_to(_pen, place.x, baseline);
        pango_cairo_show_layout_line(_pen, pango_layout_get_line_readonly(font.layout.get(), 0));
        // Drops the point that cairo_move_to left behind, so that the next shape starts from an
        // empty path.
        cairo_new_path(_pen);
    }

    // The radius is cut to half the box, which makes a disc of a square one, whatever kind of
    // marker the style names.
    void draw_list_marker(html::uint_ptr, const html::list_marker& marker) override {
        AddRoundBox(_pen, marker.pos, marker.pos.width);
        Fill(_pen, marker.color);
    }

    // Only starts the download; TakePicture collects the result in a later Update.
    void load_image(const char* source, const char*, bool) override {
        const std::string address = AddressOf(source);
        if (!address.empty() && _pictures.size() < MostPictures && !_pictures.contains(address))
            _pictures[address].request = HttpRequest::Get(address);
    }

    // Zero until the picture is there. The layout that follows its arrival then makes room for it.
    void get_image_size(const char* source, const char*, html::size& size) override {
        const Ref<Texture> texture = FindTexture(source);
        size.width = texture ? texture->GetWidth() : 0;
        size.height = texture ? texture->GetHeight() : 0;
    }

    // The colour goes first, so that it shows through clear parts of a picture and while one is
    // loading. The top left radius serves for all four corners. Saving and restoring keeps the
    // clip and the scale from reaching later drawing.
    void draw_background(html::uint_ptr, const html::background_paint& paint) override {
        cairo_save(_pen);
        if (!paint.is_root) {
            AddRoundBox(_pen, paint.clip_box, paint.border_radius.top_left_x);
            cairo_clip(_pen);
        }
        FillBox(_pen, paint.clip_box, paint.color);
        if (const Ref<Texture> texture = FindTexture(paint.image);
            texture && paint.image_size.width > 0 && paint.image_size.height > 0) {
            // From here on one unit is one pixel of the picture: 100 pixels shown 50 wide give a
            // scale of 0.5. The check for sizes above 0 matters, since a scale of 0 would put the
            // pen into an error state that ends all its drawing.
            cairo_translate(_pen, paint.position_x, paint.position_y);
            cairo_scale(_pen, paint.image_size.width / texture->GetSize().x,
                        paint.image_size.height / texture->GetSize().y);
            cairo_set_source_surface(_pen, SurfaceOver(texture->GetBitmap()).get(), 0, 0);
            // Filter and repetition belong to the source pattern, so they must be set after the
            // source. Only repetition both ways is followed; with the other kinds the picture
            // appears once.
            cairo_pattern_set_filter(cairo_get_source(_pen), CAIRO_FILTER_BILINEAR);
            if (paint.repeat == html::background_repeat_repeat)
                cairo_pattern_set_extend(cairo_get_source(_pen), CAIRO_EXTEND_REPEAT);
            cairo_paint(_pen);
        }
        cairo_restore(_pen);
    }

    // Each side is a solid strip, also where the style is dotted or dashed. A bottom border of 2
    // on a box from y 10 with height 50 starts at y 58. Left and right are painted last and so
    // cover the corners.
    void draw_borders(html::uint_ptr, const html::borders& borders, const html::position& box, bool) override {
        const std::pair<const html::border&, html::position> sides[] = {
            {borders.top, {box.x, box.y, box.width, borders.top.width}},
            {borders.bottom, {box.x, box.bottom() - borders.bottom.width, box.width, borders.bottom.width}},
            {borders.left, {box.x, box.y, borders.left.width, box.height}},
            {borders.right, {box.right() - borders.right.width, box.y, borders.right.width, box.height}},
        };
        for (const auto& [border, side] : sides)
            if (border.style > html::border_style_hidden) FillBox(_pen, side, border.color);
    }

    // Saves the pen's state for del_clip to bring back, so the two must come in pairs. Clips
    // within clips narrow each other.
    void set_clip(const html::position& box, const html::border_radiuses& radius, bool, bool) override {
        cairo_save(_pen);
        AddRoundBox(_pen, box, radius.top_left_x);
        cairo_clip(_pen);
    }

    void del_clip() override { cairo_restore(_pen); }

    /// Old pages leave out the "#".
    std::string resolve_color(const std::string& name) const override { return '#' + name; }

    void transform_text(std::string& text, html::text_transform kind) override {
        if (kind == html::text_transform_uppercase) text = Strings::ToUpper(text);
        if (kind == html::text_transform_lowercase) text = Strings::ToLower(text);
    }

    // The size that the library measures the page against, rounded as in Update, so that both use
    // the same width.
    void get_client_rect(html::position& client) const override { client = {0, 0, ToInt(_view.x), ToInt(_view.y)}; }

    void get_media_features(html::media_features& media) const override {
        media.type = html::media_type_screen;
        media.width = media.device_width = ToInt(_view.x);
        media.height = media.device_height = ToInt(_view.y);
    }

    // In whole pixels: 12 points give 16, and 10 give 13.
    int pt_to_px(int points) const override { return points * 4 / 3; }
    int get_default_font_size() const override { return DefaultFontSize; }
    const char* get_default_font_name() const override { return "sans-serif"; }
    // Resolved against the page's own address, not the current base, so a second call does not
    // build on the first.
    void set_base_url(const char* url) override { _base = Url::ResolveHttp(_url, url ? url : ""); }

    // What a page within a game has no use for, style sheets in other files among it.
    void set_caption(const char*) override {}
    void set_cursor(const char*) override {}
    void link(const html::document::ptr&, const html::element::ptr&) override {}
    void on_anchor_click(const char*, const html::element::ptr&) override {}
    void import_css(std::string&, const std::string&, std::string&) override {}
    void get_language(std::string&, std::string&) const override {}

    // Kept for as long as the page lives, since each change of the view reads it again.
    const std::string _source;
    const String _url;
    String _base; // what the page's own addresses begin at
    Vector2 _view;
    PageLimits _limits;
    std::map<std::string, Picture> _pictures; // by address
    cairo_t* _pen = nullptr;                  // while it draws
    // Null until the first Update. It calls back into this object, even while it is being
    // destroyed, so it must not outlive it.
    html::document::ptr _document;
};

} // namespace

// Only stores the source and address; the first Update reads the page, as the view's size is
// needed for that.
std::shared_ptr<WebPage> WebPage::Create(const String& source, const String& url) {
    return std::make_shared<LitePage>(source, url);
}

} // namespace Internal
