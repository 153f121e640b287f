#pragma once

#include <filesystem>

#include "engine/object/Any.h"

namespace Internal {

void ReadDescription(const std::filesystem::path& file, const TypeInfo& type, void* address);

/// A struct from a JSON file that people write: comments are allowed, a colour is "#RRGGBB" or "#RRGGBBAA", and a
/// vector is [x, y]. Throws `FormatError`, also for an unknown member.
template <class T>
T ReadDescription(const std::filesystem::path& file) {
    T description;
    ReadDescription(file, TypeOf<T>(), &description);
    return description;
}

} // namespace Internal
