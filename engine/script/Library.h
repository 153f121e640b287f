#pragma once

struct lua_State;

namespace Internal {

/// Fills a new state with all that scripts find there: the harmless part of Lua's library, the game's types, the
/// waits and the table `Script`.
void OpenLibrary(lua_State* lua);

} // namespace Internal
