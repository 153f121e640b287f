#pragma once

#include "engine/script/Interpreter.h"

// Values on their way between Lua's stack and `Any`.

namespace Internal {

/// What Lua holds for a value that it has no kind of its own for: an object, a struct, an enum member, a list, a map,
/// a callback, or a number whose type a script has stated.
struct Box {
    Any value;
    std::exception_ptr exception; // of an error that was thrown, so that it can go on as the very same
};

// The metatables of boxes and of types stand in the registry under the addresses of these.
inline const char BoxMetatable = 0;
inline const char TypeMetatable = 0;

/// Null when something else stands there.
Box* BoxAt(lua_State* lua, int index);
const TypeInfo* TypeAt(lua_State* lua, int index);

/// Makes room on the stack by itself.
void Push(lua_State* lua, const Any& value);

/// As a box, also a number. There is one box at a time for an object or an enum member, so that they can be keys.
void PushBox(lua_State* lua, const Any& value);

void PushType(lua_State* lua, const TypeInfo& type);
void PushException(lua_State* lua, const std::exception_ptr& exception);

/// The value as what it is by itself: a whole number is an int if it fits, a fraction a double, a type its name.
Any Read(lua_State* lua, int index);

/// The value in a form that `type` takes without loss, or none when there is no such form.
std::optional<Any> TryConvert(lua_State* lua, int index, const TypeInfo& type);

/// The same, but throws `InvalidCast`.
Any Convert(lua_State* lua, int index, const TypeInfo& type);

/// What stands there, for a message: "nil", "table", "1.5", "Hero".
std::string DescribeValue(lua_State* lua, int index);

} // namespace Internal
