#pragma once

#include "game/content/ResourceLoad.h"

// What the source files of `ResourceLoad` share.
namespace Internal {

template <class Loaded>
Loaded Reported(const Loaded& asset, const String& path) {
    ResourceLoad::NULLCheck(asset ? Any(asset) : nullptr, path);
    return asset;
}

/// None for an empty name; a miss is reported. `folder` ends in "/".
template <class Kind>
auto LoadFrom(const String& folder, const String& name) -> decltype(Kind::Load(name)) {
    if (name.IsEmpty()) return nullptr;
    return Reported(Kind::Load(folder + name), folder + name);
}

inline String CharacterFolder(const String& key) {
    return "Characters/" + key + "/";
}

} // namespace Internal
