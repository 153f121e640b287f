#pragma once

#include <algorithm>
#include <vector>

#include "engine/anim/Ease.h"
#include "engine/math/Geometry.h"

namespace Internal {

template <class T>
struct Key {
    float time;
    T value;
    Ease ease; // of the way here from the key before
};

/// In the order of time.
template <class T>
using Keys = std::vector<Key<T>>;

template <class T>
size_t CountKeysPassed(const Keys<T>& keys, float time) {
    return std::ranges::upper_bound(keys, time, {}, &Key<T>::time) - keys.begin();
}

/// There must be a key. The first value holds before its time, the last one after.
template <class T>
T ValueAt(const Keys<T>& keys, float time) {
    const size_t passed = CountKeysPassed(keys, time);
    if (passed == 0) return keys.front().value;
    if (passed == keys.size()) return keys.back().value;
    const Key<T>& from = keys[passed - 1];
    const Key<T>& to = keys[passed];
    return Lerp(from.value, to.value, ApplyEase(to.ease, (time - from.time) / (to.time - from.time)));
}

} // namespace Internal
