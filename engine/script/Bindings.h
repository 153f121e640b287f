#pragma once

struct lua_State;

namespace Internal {

/// Gives boxes and types their behaviour, and lets every global that scripts have not set stand for the type or the
/// namespace of its name.
void OpenBindings(lua_State* lua);

} // namespace Internal
