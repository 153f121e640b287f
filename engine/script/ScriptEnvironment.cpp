/*
 * Loads and runs Lua chunks and reaches their globals, each time by handing a function to the one
 * interpreter, which calls it with a Lua state. Values cross over through `Push` and `Read`, and a
 * result leaves through a captured variable, since it has to be read while the state is still at
 * hand.
 */
#include "engine/script/ScriptEnvironment.h"

#include "engine/script/Conversions.h"
#include "engine/script/Library.h"

using namespace Internal;

ScriptEnvironment::ScriptEnvironment() : _interpreter(New<Interpreter>()) {
    _interpreter->Enter(OpenLibrary);
}

ScriptEnvironment::~ScriptEnvironment() {
    Close();
}

Any ScriptEnvironment::Run(const String& source, const String& chunkName, const Ref<ScriptTable>& scope) {
    Any result;
    _interpreter->Enter([&](lua_State* lua) {
        LoadChunk(lua, source, chunkName);
        if (scope) {
            Push(lua, scope);
            if (!lua_istable(lua, -1)) throw ArgumentError("the scope belongs to another environment");
            // The first upvalue of a loaded chunk is `_ENV`, the table in which its globals are
            // looked up. Setting it pops the scope and leaves the chunk on top for the call.
            lua_setupvalue(lua, -2, 1);
        }
        lua_call(lua, 0, 1);
        result = Read(lua, -1);
    });
    return result;
}

void ScriptEnvironment::Compile(const String& source, const String& chunkName) const {
    _interpreter->Enter([&](lua_State* lua) { LoadChunk(lua, source, chunkName); });
}

Ref<ScriptTable> ScriptEnvironment::CreateScope() {
    Ref<ScriptTable> scope;
    _interpreter->Enter([&](lua_State* lua) {
        lua_newtable(lua);
        lua_newtable(lua);
        lua_pushglobaltable(lua);
        // The upper table becomes the metatable of the lower. A name that the scope lacks is then
        // read from the shared globals, while an assignment stays in the scope, because there is
        // no `__newindex`.
        lua_setfield(lua, -2, "__index");
        lua_setmetatable(lua, -2);
        scope = Read(lua, -1).As<ScriptTable>();
    });
    return scope;
}

Any ScriptEnvironment::GetGlobal(const String& name) const {
    Any value;
    _interpreter->Enter([&](lua_State* lua) {
        lua_getglobal(lua, name.Str().c_str());
        value = Read(lua, -1);
    });
    return value;
}

void ScriptEnvironment::SetGlobal(const String& name, const Any& value) {
    _interpreter->Enter([&](lua_State* lua) {
        Push(lua, value);
        lua_setglobal(lua, name.Str().c_str());
    });
}

void ScriptEnvironment::SetTimeLimit(float seconds) {
    // Put as a negation so that NaN, which fails every comparison, is refused along with zero and
    // less.
    if (!(seconds > 0)) throw ArgumentError(fmt::format("{} seconds are no time limit", seconds));
    _interpreter->timeLimit = seconds;
}

void ScriptEnvironment::Close() {
    _interpreter->Close();
}
