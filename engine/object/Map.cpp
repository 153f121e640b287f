/*
 * Keeps positions in the hash index matching the entries, and throws the key errors.
 */
#include "engine/object/Map.h"

#include "engine/object/Error.h"

void UntypedMap::ForgetPosition(int position) {
    std::erase_if(_positionsByHash, [&](const auto& entry) { return entry.second == position; });
    // After forgetting 1, position 2 becomes 1.
    for (auto& [hash, later] : _positionsByHash)
        if (later > position) --later;
}

void Internal::ThrowKeyNotFound() {
    throw KeyNotFound("the map has no such key");
}

void Internal::ThrowDuplicateKey() {
    throw ArgumentError("the map already has this key");
}
