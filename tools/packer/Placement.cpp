/*
 * Collects an object's placement key by key and turns it into transform properties. Set stores
 * most values per axis, and GetValues works out size and position from them at the end. The order
 * of calls matters: an anchor discards the margins, position and pivot set before it, while sizes
 * and margins are checked against the anchor in force when they arrive.
 */
#include "tools/packer/Placement.h"

namespace Packer {

namespace {

/// Left, bottom, right and top, as shares of the parent.
const json::object& NamedAnchors() {
    // Parsed once and kept for the whole run, so the returned reference stays valid.
    static const json::value anchors = ParseJsonDocument(R"({
        "top-left":    [0, 1,   0, 1  ], "top":    [0.5, 1,   0.5, 1  ], "top-right":    [1, 1,   1, 1  ],
        "left":        [0, 0.5, 0, 0.5], "center": [0.5, 0.5, 0.5, 0.5], "right":        [1, 0.5, 1, 0.5],
        "bottom-left": [0, 0,   0, 0  ], "bottom": [0.5, 0,   0.5, 0  ], "bottom-right": [1, 0,   1, 0  ],

        "fill":      [0, 0, 1, 1],
        "fill-top":  [0, 1, 1, 1], "fill-width":  [0, 0.5, 1, 0.5], "fill-bottom": [0, 0, 1, 0],
        "fill-left": [0, 0, 0, 1], "fill-height": [0.5, 0, 0.5, 1], "fill-right":  [1, 0, 1, 1]
    })");
    return anchors.get_object();
}

Vector2 PairOf(const json::value& value) {
    const std::vector<float> numbers = NumbersOf(value, 2, 2);
    return {numbers[0], numbers[1]};
}

// A single number fills only x and y, and z stays usual: a scale of 2 becomes 2, 2, 1.
Vector3 TripleOf(const json::value& value, float usualZ) {
    const std::vector<float> numbers = NumbersOf(value, 2, 3);
    return {numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : usualZ};
}

} // namespace

// Starts the axis afresh, keeping only its size. The pivot goes to the anchor itself, so an object
// anchored at 1 has pivot 1; a stretched axis gets the middle.
void Placement::Axis::Anchor(float min, float max) {
    *this = {.anchorMin = min, .anchorMax = max, .pivot = min == max ? min : 0.5f, .size = size};
}

// On a stretched axis GetSizeDelta uses the margins alone, so a length would have no effect there.
void Placement::Axis::Resize(float length, std::string_view name) {
    if (IsStretched())
        throw FormatError(fmt::format("the anchor stretches the {}; give a margin, or another anchor", name));
    size = length;
}

float Placement::Axis::GetAnchoredPosition() const {
    // The position is that of the pivot, so it depends on both margins. With margins 10 and 30 and
    // pivot 0.5 the size delta is -40, and the result is 10 - 20 = -10.
    if (IsStretched()) return position + marginMin + GetSizeDelta() * pivot;
    // Only the margin on the anchored edge counts. At the far edge it is negative, since it leads
    // inwards.
    return position + (anchorMin == 0 ? marginMin : anchorMin == 1 ? -marginMax : 0);
}

void Placement::Set(std::string_view key, const json::value& value) {
    if (key == "anchor") {
        SetAnchor(value);
    } else if (key == "margin") {
        SetMargin(InsetsOf(value));
    } else if (key == "position") {
        const Vector3 position = TripleOf(value, 0);
        // Replaces the depth too: a position of two numbers sets it to 0.
        std::tie(_x.position, _y.position, _z) = std::tie(position.x, position.y, position.z);
    } else if (key == "size") {
        _x.Resize(PairOf(value).x, "width");
        _y.Resize(PairOf(value).y, "height");
    } else if (key == "width" || key == "height") {
        (key == "width" ? _x : _y).Resize(NumbersOf(value, 1, 1)[0], key);
    } else if (key == "pivot") {
        _x.pivot = PairOf(value).x;
        _y.pivot = PairOf(value).y;
    } else if (key == "scale") {
        _scale = TripleOf(value, 1);
    } else {
        // Takes whatever key is left, so callers must pass only names from Keys. A lone number
        // turns the object about the z axis.
        _rotation = value.is_array() ? TripleOf(value, 0) : Vector3{0, 0, NumbersOf(value, 1, 1)[0]};
    }
}

void Placement::SetAnchor(const json::value& value) {
    const json::value* shares = value.is_string() ? NamedAnchors().if_contains(value.get_string()) : &value;
    // The pointer is null only for a string that names no anchor, so the value can be read as a
    // string here.
    if (!shares) throw Unknown("anchor", value.get_string(), KeysOf(NamedAnchors()));
    const std::vector<float> edges = NumbersOf(*shares, 4, 4);
    _x.Anchor(edges[0], edges[2]);
    _y.Anchor(edges[1], edges[3]);
}

void Placement::SetMargin(Insets margin) {
    // One axis with an edge is enough. On an axis anchored elsewhere, the margin is stored but
    // moves nothing.
    if (!_x.HasEdge() && !_y.HasEdge())
        throw FormatError("the object is anchored to no edge; give an anchor, or a position");
    // The upright axis counts from the bottom, so the bottom margin is its min and the top its
    // max.
    std::tie(_x.marginMin, _y.marginMax, _x.marginMax, _y.marginMin) =
        std::tie(margin.left, margin.top, margin.right, margin.bottom);
}

json::object Placement::GetValues() const {
    json::object values;
    const auto addTriple = [&](const char* name, Vector3 value, Vector3 usual) {
        if (value != usual) values[name] = {{"x", value.x}, {"y", value.y}, {"z", value.z}};
    };
    const auto addPair = [&](const char* name, auto part, std::optional<float> usual) {
        const Vector2 value = {std::invoke(part, _x), std::invoke(part, _y)};
        // Without a usual value the comparison never holds, so the pair is written in any case.
        if (value.x != usual || value.y != usual) values[name] = {{"x", value.x}, {"y", value.y}};
    };
    // The depth can only be set with a whole position, so it comes before all that moves the object.
    addTriple("LocalPosition", {0, 0, _z}, {});
    addPair("AnchorMin", &Axis::anchorMin, 0.5f);
    addPair("AnchorMax", &Axis::anchorMax, 0.5f);
    addPair("Pivot", &Axis::pivot, 0.5f);
    addPair("SizeDelta", &Axis::GetSizeDelta, 0);
    // With a depth, LocalPosition has been written above with x and y at 0. The anchored position
    // must then follow even if it is zero, to put the object back in its place.
    addPair("AnchoredPosition", &Axis::GetAnchoredPosition, _z == 0 ? std::optional(0.0f) : std::nullopt);
    addTriple("LocalScale", _scale, {1, 1, 1});
    addTriple("LocalRotation", _rotation, {});
    return values;
}

} // namespace Packer
