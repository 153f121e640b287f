/*
 * Reads values out of parsed JSON while keeping the path to each, so that an error names the spot.
 * A place points into the document and does not own it, so the document must outlive its places.
 * Typed reading goes through `As`, which adds the path to errors from the readers above it. The
 * timeline reader collects the latest time over all the keys it reads, and `Finish` then adds
 * events and settles the length.
 */
#include "engine/anim/JsonPlace.h"

#include "engine/math/Color.h"
#include "engine/scene/Recipe.h"
#include "engine/types/JsonReader.h"

namespace json = boost::json;

namespace Internal {

namespace {

float ReadNumber(const json::value& value) {
    // Anything that is no number becomes NaN, so the one check below rejects both a wrong type and
    // a number too large for a float.
    const float number = value.is_number() ? float(value.to_number<double>()) : NAN;
    if (!std::isfinite(number)) throw FormatError("a number is expected");
    return number;
}

// A single number fills all axes: 2 becomes {2, 2, 2}. A list needs at least two numbers, and a
// missing third one is 0.
Vector3 ReadVector(const json::value& value, size_t most) {
    if (!value.is_array()) return Vector3{1, 1, 1} * ReadNumber(value);
    const json::array& numbers = value.get_array();
    if (numbers.size() < 2 || numbers.size() > most) throw FormatError("this is not one number for each axis");
    return {ReadNumber(numbers[0]), ReadNumber(numbers[1]), numbers.size() > 2 ? ReadNumber(numbers[2]) : 0};
}

Color ReadColor(const json::value& value) {
    const std::optional<Color> color = value.is_string() ? Color::Parse(value.get_string().c_str()) : std::nullopt;
    if (!color) throw FormatError("a colour is \"#RRGGBB\" or \"#RRGGBBAA\"");
    return *color;
}

Any ReadValue(const json::value& value, const TypeInfo& type) {
    if (type == TypeOf<float>()) return ReadNumber(value);
    if (type == TypeOf<Vector2>()) return ReadVector(value, 2).XY();
    if (type == TypeOf<Vector3>()) return ReadVector(value, 3);
    if (type == TypeOf<Color>()) return ReadColor(value);
    // A value of such a type that is no text falls through to the general reader.
    if (IsLoadedByPath(type) && value.is_string()) return LoadByPath(type, value.get_string().c_str());

    const TypedValue read(type);
    JsonReader().Read(value, type, read.GetAddress());
    return read.Box();
}

} // namespace

void JsonPlace::Reject(const std::string& reason) const {
    throw FormatError(_path.empty() ? reason : fmt::format("{}: {}", _path, reason));
}

void JsonPlace::AllowOnly(std::initializer_list<std::string_view> names) const {
    // `GetMembers` also rejects a place that is no object.
    for (const JsonPlace& member : GetMembers())
        if (std::ranges::count(names, member._name) == 0)
            member.Reject(fmt::format("the keys here are {}", fmt::join(names, ", ")));
}

std::optional<JsonPlace> JsonPlace::Find(std::string_view name) const {
    const json::value* member = AsObject().if_contains(name);
    if (!member) return std::nullopt;
    // The path grows by a dot and the name, as in "Idle.objects"; at the root, where the path is
    // empty, the dot is left out.
    return JsonPlace(*member, fmt::format("{}{}{}", _path, _path.empty() ? "" : ".", name), std::string(name));
}

std::vector<JsonPlace> JsonPlace::GetMembers() const {
    std::vector<JsonPlace> members;
    for (const json::key_value_pair& member : AsObject()) members.push_back(*Find(member.key()));
    return members;
}

std::vector<JsonPlace> JsonPlace::GetMembersOf(std::string_view name) const {
    const std::optional<JsonPlace> member = Find(name);
    return member ? member->GetMembers() : std::vector<JsonPlace>();
}

std::vector<JsonPlace> JsonPlace::GetItems(size_t fewest, size_t most) const {
    const json::array* values = _value->if_array();
    if (!values) Reject("a list is expected");
    if (values->size() < fewest) Reject("the list is too short");
    if (values->size() > most) Reject("the list is too long");

    std::vector<JsonPlace> items;
    // The size before the item is added is its index, so the first is "[0]".
    for (const json::value& value : *values) items.emplace_back(value, fmt::format("{}[{}]", _path, items.size()));
    return items;
}

Any JsonPlace::As(const TypeInfo& type) const {
    try {
        return ReadValue(*_value, type);
    } catch (const FormatError& error) {
        // The readers know nothing of the path, so their error is thrown anew with it.
        Reject(error.GetMessage());
    }
}

const json::object& JsonPlace::AsObject() const {
    if (!_value->is_object()) Reject("an object is expected");
    return _value->get_object();
}

// Call this after all keys have been read. An event is [time, name] or [time, name, argument], and
// its time may equal that of the event before but not precede it.
void TimelineReader::Finish(Timeline& timeline) {
    if (const std::optional<JsonPlace> events = _place.Find("events"))
        for (const JsonPlace& event : events->GetItems()) {
            const std::vector<JsonPlace> parts = event.GetItems(2, 3);
            timeline.cues.push_back({ReadTime(parts[0], timeline.cues.empty() ? 0 : timeline.cues.back().time),
                                     parts[1].As<String>(), parts.size() > 2 ? parts[2].As(TypeOf<Any>()) : Any()});
        }
    // A given length may extend the timeline but not cut it: with a last key at 0.8, a length of 1
    // is taken and 0.5 is rejected.
    if (const std::optional<JsonPlace> length = _place.Find("length")) ReadTime(*length, _latest);
    timeline.name = _place.GetName();
    timeline.length = _latest;
}

// Callers pass 0 for the first entry of a list, which rules out negative times. `_latest` runs
// across all lists of the timeline.
float TimelineReader::ReadTime(const JsonPlace& place, float earliest) {
    const float time = place.As<float>();
    if (time < earliest) place.Reject(fmt::format("{} s comes before {} s", time, earliest));
    _latest = std::max(_latest, time);
    return time;
}

} // namespace Internal
