#pragma once

#include "engine/script/Conversions.h"

// The metamethods of lists and maps; the box stands at index 1. Lists count from 1, so that `ipairs` and the rest of
// Lua's library see all of their items.

namespace Internal {

int IndexList(lua_State* lua);
int AssignInList(lua_State* lua);
int IndexMap(lua_State* lua);
int AssignInMap(lua_State* lua);

int CountItems(lua_State* lua);

/// As in C++, a walk sees what was there when it began.
int WalkItems(lua_State* lua);

/// Calls every callback of a list, as an `Event` does.
int RaiseEvent(lua_State* lua);

/// To the type registry an `Event` is a list of callbacks.
bool IsCallbackList(const TypeInfo& type);

} // namespace Internal
