#pragma once

// What the readers of hand-written files share. All of it throws `FormatError` for what does not fit.

#include "engine/math/Geometry.h"
#include "engine/types/JsonReader.h"
#include "tools/packer/Job.h"

namespace Packer {

namespace json = boost::json;

/// With comments and trailing commas. A damaged text is reported and gives an empty object; a key that stands twice in
/// one object is reported too.
json::object ParseSource(Job& job, const fs::path& file, std::string_view text);

template <class T>
T ValueAs(const json::value& value) {
    if (value.is_null()) throw FormatError(fmt::format("null where {} is expected", TypeOf<T>().GetName()));
    T result{};
    JsonReader().Read(value, TypeOf<T>(), &result);
    return result;
}

const json::object& ObjectOf(const json::value& value);
const json::array& ArrayOf(const json::value& value);

/// The items of an array; anything else counts as its only item.
std::span<const json::value> OneOrMany(const json::value& value);

/// From `fewest` to `most` numbers in an array, or a single one for all `fewest`.
std::vector<float> NumbersOf(const json::value& value, size_t fewest, size_t most);

/// One number, [across, upright] or [left, top, right, bottom].
Insets InsetsOf(const json::value& value);

/// `there is no <what> "<name>"`, with the nearest of the known names if one is near.
FormatError Unknown(std::string_view what, std::string_view name, const std::vector<std::string>& known);

std::vector<std::string> KeysOf(const json::object& object);

} // namespace Packer
