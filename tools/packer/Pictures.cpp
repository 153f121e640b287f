/*
 * Renders drawings into pictures and writes each result as a PNG with a JSON description. The
 * converters at the end make Cutouts, from a whole drawing or from its groups, and hand them to
 * WriteSprite one by one or to WriteAtlas all together. Describe works out border and pivot before
 * anything is trimmed or moved, so these refer to the sprite's full region. A FormatError in one
 * group or one file of a folder is reported there and the rest go on; other errors leave the
 * converter.
 */
#include "tools/packer/Pictures.h"

#include <boost/json/serialize.hpp>
#include <boost/json/value.hpp>

#include "engine/math/Numbers.h"
#include "tools/packer/Drawing.h"

namespace json = boost::json;

namespace Packer {

namespace {

/// Pixels around each sprite of an atlas that repeat its edge, so that smoothing takes in nothing of its neighbour.
constexpr int Padding = 2;

// A sprite on its way to the output. x and y are where the picture itself goes on the sheet,
// inside its padding, and mean nothing until Arrange has set them.
struct Cutout {
    std::string name;
    Picture picture;
    json::object description;
    int x = 0;
    int y = 0;

    int GetPaddedWidth() const { return picture.GetWidth() + 2 * Padding; }
    int GetPaddedHeight() const { return picture.GetHeight() + 2 * Padding; }
};

/// Border and pivot of the sprite that takes up `region` of a drawing's pixels.
json::object Describe(const Drawing& drawing, pugi::xml_node element, Rect region, float density) {
    json::object description = {{"Border", {0, 0, 0, 0}}, {"Pivot", {0.5, 0.5}}};
    if (const std::vector<float> border = NumbersIn(element, "data-border", 4); !border.empty()) {
        // The border is given in units and the region in pixels. At density 2 a region of 200 x
        // 100 pixels is 100 x 50 units, so the first and third numbers may add up to 100 at most,
        // the second and fourth to 50.
        const Vector2 size = region.Size() / density;
        if (std::ranges::min(border) < 0 || border[0] + border[2] > size.x || border[1] + border[3] > size.y)
            throw FormatError(fmt::format("the data-border is not within the sprite's {} x {}", size.x, size.y));
        description["Border"] = json::array(border.begin(), border.end());
    }
    if (const std::vector<float> pivot = NumbersIn(element, "data-pivot", 2); !pivot.empty()) {
        // The pivot is given in the drawing's coordinates, and becomes pixels from the region's
        // top left corner.
        const Vector2 inside = drawing.ToUnits({pivot[0], pivot[1]}) * density - region.Min();
        // Pixels count downwards but the pivot counts upwards, as shares of the region. In a
        // region of 40 x 80 pixels, a point 10 across and 20 down gives 0.25 and 0.75.
        description["Pivot"] = json::array{inside.x / region.width, 1 - inside.y / region.height};
    }
    return description;
}

Cutout CutWhole(const Drawing& drawing, const std::string& name, float density) {
    const Picture picture = drawing.Render(density);
    const Rect whole = {0, 0, float(picture.GetWidth()), float(picture.GetHeight())};
    return {name, picture, Describe(drawing, drawing.GetRoot(), whole, density)};
}

/// A clear pixel all round keeps the outline smooth when the sprite turns; a border counts from the paint.
Rect FindPaint(pugi::xml_node group, const Picture& painted) {
    const Rect region = painted.FindPainted();
    if (region.IsEmpty()) throw FormatError("the group paints nothing");
    // Negative insets make the region one pixel larger on every side. It may then begin at -1,
    // outside the rendered picture; CutGroup copies with clipping, so that pixel stays clear.
    return group.attribute("data-border") ? region : Insets{-1, -1, -1, -1}.Shrink(region);
}

// The region is data-box, given as x, y, width and height, or else what the group paints. With a
// box, a group that paints nothing is accepted unless it is to be trimmed.
Rect FindRegion(const Drawing& drawing, pugi::xml_node group, const Picture& painted) {
    if (const std::vector<float> box = NumbersIn(group, "data-box", 4); !box.empty()) {
        const auto toPixel = [&](float x, float y) {
            const Vector2 point = drawing.ToUnits({x, y}) * drawing.GetDensity();
            // The corners are rounded, not the size, so two boxes that share an edge in the
            // drawing share it in pixels too. CutGroup also counts on whole numbers here.
            return Vector2{std::round(point.x), std::round(point.y)};
        };
        return Rect::Between(toPixel(box[0], box[1]), toPixel(box[0] + box[2], box[1] + box[3]));
    }
    return FindPaint(group, painted);
}

Cutout CutGroup(const Drawing& drawing, pugi::xml_node group) {
    const std::string name = group.attribute("id").value();
    const Picture painted = drawing.Render(drawing.GetDensity(), name);
    const Rect region = FindRegion(drawing, group, painted);
    json::object description = Describe(drawing, group, region, drawing.GetDensity());

    // The mere presence of data-trim counts, not its value. Without a data-box the region is the
    // paint already, and trimming changes nothing.
    const Rect kept = group.attribute("data-trim") ? FindPaint(group, painted) : region;
    // Tells where the kept pixels lie in the region, as shares: left, bottom, width, height. If
    // the region is 100 x 50 at the origin and the kept part 50 x 25 at (20, 10), this gives 0.2,
    // (50 - 35) / 50 = 0.3, 0.5 and 0.5.
    if (kept != region)
        description["Painted"] = {(kept.x - region.x) / region.width, (region.Max().y - kept.Max().y) / region.height,
                                  kept.width / region.width, kept.height / region.height};
    const Picture picture(ToInt(kept.width), ToInt(kept.height));
    // Moves the kept part's top left corner to the origin; the new picture's edges cut off the
    // rest.
    picture.Put(painted, -ToInt(kept.x), -ToInt(kept.y));
    return {name, picture, description};
}

// Unlike CutGroup this keeps the full size of the drawing, so that all layers of one drawing still
// line up when laid over each other.
Cutout CutLayer(const Drawing& drawing, pugi::xml_node group) {
    const std::string name = group.attribute("id").value();
    const Picture picture = drawing.Render(drawing.GetDensity(), name);
    if (picture.FindPainted().IsEmpty()) throw FormatError("the group paints nothing");
    const Rect whole = {0, 0, float(picture.GetWidth()), float(picture.GetHeight())};
    return {name, picture, Describe(drawing, group, whole, drawing.GetDensity())};
}

/// The top-level groups that have an id. A fault in one is reported under that id, and the others go on.
void ForEachGroup(Job& job, const Drawing& drawing, auto visit) {
    for (const pugi::xml_node group : drawing.GetRoot().children("g")) {
        try {
            if (group.attribute("id")) visit(group);
        } catch (const FormatError& error) {
            job.Report(group.attribute("id").value(), error.what());
        }
    }
}

/// In rows, the tallest first, on a sheet that is about square.
Picture Arrange(std::vector<Cutout>& cutouts) {
    // The sort is stable, so sprites of equal height keep their order and the same input gives the
    // same sheet.
    std::ranges::stable_sort(cutouts, std::greater(), &Cutout::GetPaddedHeight);
    float area = 0;
    for (const Cutout& cutout : cutouts) area += cutout.GetPaddedWidth() * cutout.GetPaddedHeight();
    // The 1.3 leaves room for gaps. Four padded sprites of 50 x 50 have an area of 10000, which
    // gives a row width of 115: two in a row, and a sheet of 100 x 100.
    const int rowWidth = std::min(CeilToInt(std::sqrt(area * 1.3f)), Picture::LongestSide);

    int x = 0, y = 0, width = 0, height = 0;
    for (Cutout& cutout : cutouts) {
        // A new row starts below everything placed so far. A sprite wider than rowWidth gets a row
        // to itself and widens the sheet.
        if (x + cutout.GetPaddedWidth() > rowWidth) x = 0, y = height;
        cutout.x = x + Padding;
        cutout.y = y + Padding;
        x += cutout.GetPaddedWidth();
        width = std::max(width, x);
        height = std::max(height, y + cutout.GetPaddedHeight());
    }
    // If the rows need more than LongestSide, the constructor throws and no atlas is written.
    return Picture(width, height);
}

void WriteAtlas(Job& job, std::vector<Cutout> cutouts, float density) {
    if (cutouts.empty()) throw FormatError("the atlas has no sprite");
    json::object sprites;
    // Runs before Arrange sorts the cutouts, so the sprites are listed in the order they came in,
    // not by height.
    for (const Cutout& cutout : cutouts)
        if (!sprites.emplace(cutout.name, cutout.description).second)
            job.Report(cutout.name, "two sprites have this name");

    // Sets x and y in the cutouts, so it must come before the loop that draws them.
    const Picture sheet = Arrange(cutouts);
    for (const auto& [name, picture, description, x, y] : cutouts) {
        sheet.Put(picture, x, y, Padding);
        // The region leaves out the padding, and is in pixels from the sheet's top left.
        sprites[name].as_object()["Region"] = {x, y, picture.GetWidth(), picture.GetHeight()};
    }
    job.Write(".png", sheet.ToPng());
    job.Write(".atlas.json", json::serialize(json::object{{"Density", density}, {"Sprites", sprites}}));
}

void WriteSprite(Job& job, Cutout sprite, float density) {
    sprite.description["Density"] = density;
    job.Write(".png", sprite.picture.ToPng());
    job.Write(".sprite.json", json::serialize(sprite.description));
}

} // namespace

void ConvertSprite(Job& job) {
    const Drawing drawing(job, job.GetSource());
    WriteSprite(job, CutWhole(drawing, "", drawing.GetDensity()), drawing.GetDensity());
}

void ConvertSpriteLayers(Job& job) {
    const Drawing drawing(job, job.GetSource());
    std::set<std::string> names;
    ForEachGroup(job, drawing, [&](pugi::xml_node group) {
        const Cutout sprite = CutLayer(drawing, group);
        // Checked before writing, as the second sprite would go to the same files as the first.
        // ForEachGroup catches the error and reports it under the group's id.
        if (!names.insert(sprite.name).second) throw FormatError("two sprites have this name");
        Job writing = job.Derive(job.GetSource(), fs::path(job.GetStem()).replace_filename(sprite.name), {});
        WriteSprite(writing, sprite, drawing.GetDensity());
        job.Include(writing);
    });
}

void ConvertAtlasFolder(Job& job) {
    std::vector<Cutout> cutouts;
    std::optional<float> common;
    // A directory is listed in no certain order. The set sorts the paths, which settles both the
    // order of the sprites and whose density becomes the common one.
    for (const fs::path& file : std::set<fs::path>(fs::directory_iterator(job.GetSource()), {})) {
        if (file.extension() != ".svg" || file.native().ends_with(".parts.svg")) continue;
        try {
            const Drawing drawing(job, file);
            const float density = drawing.GetDensity();
            cutouts.push_back(CutWhole(drawing, file.stem(), density));
            // The first drawing that succeeds sets the atlas's density, and only sprites that
            // differ carry their own. With densities 2, 2 and 3, just the third gets an entry.
            if (!common) common = density;
            if (density != common) cutouts.back().description["Density"] = density;
        } catch (const FormatError& error) {
            job.ReportIn(file, "", error.what());
        }
    }
    // The density is missing only when there are no cutouts, and then WriteAtlas throws before
    // using it.
    WriteAtlas(job, std::move(cutouts), common.value_or(0));
}

void ConvertAtlasDrawing(Job& job) {
    const Drawing drawing(job, job.GetSource());
    std::vector<Cutout> cutouts;
    ForEachGroup(job, drawing, [&](pugi::xml_node group) { cutouts.push_back(CutGroup(drawing, group)); });
    WriteAtlas(job, std::move(cutouts), drawing.GetDensity());
}

} // namespace Packer
