/*
 * Loads an SVG file, brings the content of other files that it links to into the same document,
 * and renders the result with librsvg. The constructor does the work in a fixed order: links are
 * gathered first, then the document is saved as text, since that text is what the renderer sees.
 * `_size` is the drawing's extent in interface units and `_viewBox` its extent in its own
 * coordinates; rendering and ToUnits rely on both.
 */
#include "tools/packer/Drawing.h"

#include <librsvg/rsvg.h>

#include <regex>
#include <sstream>

#include "engine/math/Numbers.h"

namespace Packer {

namespace {

constexpr float UsualDensity = 2;

// Takes over the error: the message is copied before the GError that holds it is freed.
void ThrowIfFailed(GError* failure) {
    if (!failure) return;
    const std::string message = failure->message;
    g_error_free(failure);
    throw FormatError(message);
}

/// Copies the files that a drawing refers to into its definitions, their ids made unique. The renderer by itself
/// follows no link out of the drawing's folder, and loses the paints of what it fetches.
class Gatherer {
public:
    // The drawing itself is entered with an empty prefix, so its own ids stay as they are, while
    // imported files get "file1-", "file2-" and so on.
    Gatherer(Job& job, pugi::xml_node root, const fs::path& file) : _job(job), _root(root), _prefixes{{file, ""}} {
        Rewrite(root, file);
        // Checked at the very end, because a link may come before the element that it names.
        for (const auto& [id, written] : _links)
            if (!_ids.contains(id)) throw FormatError(fmt::format("nothing has the id that \"{}\" names", written));
    }

private:
    void Rewrite(pugi::xml_node element, const fs::path& file) {
        // Listed before the attributes are handled, since a link found there can make Import
        // append definitions to the root. Those are rewritten by Import with their own file's
        // prefix and need no second visit.
        const std::vector<pugi::xml_node> children(element.begin(), element.end());
        for (pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            const std::string value = attribute.value();
            if (name == "id") attribute = _ids.insert(_prefixes[file] + value).first->c_str();
            else if (!name.ends_with("href")) attribute = RelinkPaints(value, file).c_str();
            else if (value.starts_with("data:")) continue;
            else if (value.find('#') != value.npos) attribute = Relink(value, file).c_str();
            else throw FormatError(fmt::format("\"{}\" names no id; write file#id", value));
        }
        for (const pugi::xml_node child : children) Rewrite(child, file);
    }

    // Handles values with several paints or text around them by taking one url at a time and going
    // on with the rest. If paints.svg is the first file imported, "url('paints.svg#red') 2"
    // becomes "url(#file1-red) 2".
    std::string RelinkPaints(std::string value, const fs::path& file) {
        static const std::regex paint(R"(url\(['"]?([^'")]*#[^'")]+)['"]?\))");
        std::string done;
        for (std::smatch match; value.find("url(") != value.npos && std::regex_search(value, match, paint);
             value = match.suffix())
            done += fmt::format("{}url({})", match.prefix().str(), Relink(match[1], file));
        return done + value;
    }

    // A link is resolved from the folder of the file it stands in, not from the drawing's: within
    // "art/a.svg", "../kit/b.svg#x" leads to "kit/b.svg". The normal form makes different
    // spellings of one path share a prefix and a single import.
    std::string Relink(const std::string& link, const fs::path& file) {
        const size_t mark = link.find('#');
        const fs::path other = mark == 0 ? file : (file.parent_path() / link.substr(0, mark)).lexically_normal();
        // The prefix is entered before the import starts, so two files that link to each other do
        // not import one another without end.
        if (_prefixes.try_emplace(other, fmt::format("file{}-", _prefixes.size())).second) Import(other);
        const std::string id = _prefixes[other] + link.substr(mark + 1);
        _links.try_emplace(id, link);
        return "#" + id;
    }

    void Import(const fs::path& file) {
        pugi::xml_document document;
        ReadDocument(_job, file, document);
        pugi::xml_node definitions = _root.append_child("defs");
        // The imported file's root element is not copied, so the namespaces it declares, such as
        // the one for xlink, have to move to the new `defs`.
        for (const pugi::xml_attribute attribute : document.document_element().attributes())
            if (std::string_view(attribute.name()).starts_with("xmlns:")) definitions.append_copy(attribute);
        for (const pugi::xml_node child : document.document_element()) definitions.append_copy(child);
        Rewrite(definitions, file);
    }

    Job& _job;
    pugi::xml_node _root;
    std::map<fs::path, std::string> _prefixes;
    std::set<std::string> _ids;
    std::map<std::string, std::string> _links; // the ids referred to, and how that was written
};

} // namespace

Drawing::Drawing(Job& job, const fs::path& file) {
    ReadDocument(job, file, _document);
    // All the work happens in the constructor, which changes the document in place. The path is
    // put into normal form to equal what Relink computes; otherwise a link back to the drawing
    // would import a second copy of it.
    Gatherer(job, GetRoot(), file.lexically_normal());
    std::ostringstream stream;
    _document.save(stream, "", pugi::format_raw);

    GError* failure = nullptr;
    const std::string text = stream.str();
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &failure);
    ThrowIfFailed(failure);
    // Taken over after the check, as a failed load leaves no handle to release.
    _handle = {handle, g_object_unref};

    const std::vector<float> box = NumbersIn(GetRoot(), "viewBox", 4);
    if (!box.empty()) _viewBox = {box[0], box[1], box[2], box[3]};
    double width, height;
    const bool hasSize = rsvg_handle_get_intrinsic_size_in_pixels(handle, &width, &height);
    // Either extent can stand in for the other: without a size in pixels the viewBox gives it, and
    // without a viewBox the box runs from zero to the size. An empty box is refused below because
    // ToUnits divides by its width and height.
    _size = hasSize ? Vector2{float(width), float(height)} : _viewBox.Size();
    if (box.empty()) _viewBox = Rect::Between({}, _size);
    if (_viewBox.IsEmpty()) throw FormatError("the drawing needs a width and a height, or a viewBox");
}

float Drawing::GetDensity() const {
    const std::vector<float> density = NumbersIn(GetRoot(), "data-density", 1);
    return density.empty() ? UsualDensity : density[0];
}

Picture Drawing::Render(float density, const std::string& id) const {
    const Picture picture(RoundToInt(_size.x * density), RoundToInt(_size.y * density));
    const std::shared_ptr<cairo_t> pen = picture.Open();
    // Scaled by the rounded picture, not by `density`, so the drawing fills it to the edge: 10.3
    // units at density 2 give 21 pixels and a scale of 21 / 10.3.
    cairo_scale(pen.get(), picture.GetWidth() / _size.x, picture.GetHeight() / _size.y);

    GError* failure = nullptr;
    const RsvgRectangle whole = {0, 0, _size.x, _size.y};
    rsvg_handle_render_layer(_handle.get(), pen.get(), id.empty() ? nullptr : ("#" + id).c_str(), &whole, &failure);
    ThrowIfFailed(failure);
    return picture;
}

// With a viewBox of "10 10 50 50" and a size of 100 by 100, the point (20, 10) becomes (10, 0)
// times 2, which is (20, 0).
Vector2 Drawing::ToUnits(Vector2 point) const {
    return (point - _viewBox.Min()) * Vector2{_size.x / _viewBox.width, _size.y / _viewBox.height};
}

void ReadDocument(Job& job, const fs::path& file, pugi::xml_document& document) {
    if (!fs::is_regular_file(file)) throw FormatError(fmt::format("there is no file {}", file.filename().string()));
    const std::string text = job.Read(file);
    // Text made of nothing but white space is kept, since a space between two pieces of SVG text
    // can be visible.
    const pugi::xml_parse_result result =
        document.load_string(text.c_str(), pugi::parse_default | pugi::parse_ws_pcdata);
    if (result) return;
    const auto line = std::ranges::count(text.substr(0, result.offset), '\n') + 1;
    const std::string which = file == job.GetSource() ? "" : file.filename().string() + ", ";
    throw FormatError(fmt::format("{}line {}: {}", which, line, result.description()));
}

std::vector<float> NumbersIn(pugi::xml_node element, const char* attribute, size_t count) {
    if (!element.attribute(attribute)) return {};
    std::string text = element.attribute(attribute).value();
    // Commas count as spaces, so "0,0,10,10" and "0 0 10 10" read alike. The count must match
    // exactly: a missing number fails the stream, and anything left over is caught by reading
    // `rest`.
    std::ranges::replace(text, ',', ' ');
    std::istringstream stream(text);
    std::vector<float> numbers(count);
    for (float& number : numbers) stream >> number;
    if (std::string rest; !stream || stream >> rest)
        throw FormatError(
            fmt::format("{} takes {} number{}, not \"{}\"", attribute, count, count == 1 ? "" : "s", text));
    return numbers;
}

} // namespace Packer
