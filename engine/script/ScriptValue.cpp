/*
 * Lets C++ use a script's tables and functions. Each call enters the interpreter, pushes this
 * value first and the operands above it, and reads any result from the top of the stack. The
 * destructor hands the key back to the interpreter.
 */
#include "engine/script/ScriptValue.h"

#include "engine/script/Conversions.h"

using namespace Internal;

ScriptValue::ScriptValue(Interpreter& interpreter, const void* key) : _interpreter(&interpreter), _key(key) {}

ScriptValue::~ScriptValue() {
    _interpreter->Release(_key);
}

Any ScriptTable::Get(const Any& key) const {
    Any value;
    _interpreter->Enter([&](lua_State* lua) {
        Push(lua, this);
        Push(lua, key);
        // This honours metatables, so a scope from `CreateScope` answers for the shared globals
        // too.
        lua_gettable(lua, -2);
        value = Read(lua, -1);
    });
    return value;
}

void ScriptTable::Set(const Any& key, const Any& value) {
    _interpreter->Enter([&](lua_State* lua) {
        Push(lua, this);
        Push(lua, key);
        Push(lua, value);
        lua_settable(lua, -3);
    });
}

Any ScriptFunction::Call(const List<Any>& arguments) const {
    Any result;
    _interpreter->Enter([&](lua_State* lua) {
        Push(lua, this);
        for (const Any& argument : arguments) Push(lua, argument);
        // Asks for exactly one result: Lua drops further ones and puts nil where there is none.
        lua_call(lua, arguments.Count(), 1);
        result = Read(lua, -1);
    });
    return result;
}
