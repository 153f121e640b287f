#pragma once

#include "engine/script/Conversions.h"

// A script holds a copy of a struct. So that `hero.stats.attack = 5` is not lost in one, a copy that was read from a
// field, a list or a map remembers that place, and changes go back there.

namespace Internal {

/// Tells the value on top, if it is a struct, that it stands at `holder[key]`; both are indexes from the bottom.
void RememberPlace(lua_State* lua, int holder, int key);

/// Runs `change` on the object or struct at an index from the bottom, and on a struct's place too.
void ChangeInPlace(lua_State* lua, int index, const std::function<void(const Any&)>& change);

} // namespace Internal
