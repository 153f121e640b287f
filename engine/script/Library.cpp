/*
 * Gives a Lua state its global functions: a choice of the standard libraries, the engine's own
 * functions and the `Script` table, through which scripts replace methods and ask about types.
 * `OpenLibrary` puts them in place in layers, where later ones overwrite earlier ones, and runs
 * the prelude last to wrap what is there by then. The functions may throw C++ exceptions as well
 * as raise Lua errors, since `Bridged` stands between them and the script.
 */
#include "engine/script/Library.h"

#include "engine/math/Random.h"
#include "engine/object/Log.h"
#include "engine/script/Bindings.h"
#include "engine/script/Calls.h"
#include "engine/task/Task.h"
#include "engine/types/Types.h"

namespace Internal {

namespace {

// Closes the ways around the time limit. `pass` hands on its arguments, and like every bridged function raises the
// error anew once the time is up. Lua counts no instructions in a finalizer, nor in what handles or closes after that
// error, so none of those may run a script's code.
constexpr std::string_view Prelude = R"(
local pass, isOutOfTime = ...
local rawpcall, rawxpcall, rawsetmetatable = pcall, xpcall, setmetatable
local create, rawresume, error, rawget, type = coroutine.create, coroutine.resume, error, rawget, type

load, loadfile, dofile, warn, string.dump, math.randomseed, coroutine.close = nil

function pcall(...) return pass(rawpcall(...)) end

function xpcall(body, handler, ...)
    local function handle(failure)
        if isOutOfTime() then return failure end
        return handler(failure)
    end
    return pass(rawxpcall(body, handle, ...))
end

function coroutine.resume(...) return pass(rawresume(...)) end

local function unwrap(succeeded, ...)
    if succeeded then return ... end
    error(..., 0)
end

function coroutine.wrap(body)
    local thread = create(body)
    return function(...) return unwrap(pass(rawresume(thread, ...))) end
end

function setmetatable(object, metatable)
    if type(metatable) == "table" and rawget(metatable, "__gc") ~= nil then error("__gc is not available", 2) end
    return rawsetmetatable(object, metatable)
end
)";

// Returns as many values as it was given, which are its arguments in their order. The check of the
// time is done by `RunBridged` around it.
int Pass(lua_State* lua) {
    return lua_gettop(lua);
}

int IsOutOfTime(lua_State* lua) {
    lua_pushboolean(lua, Interpreter::Of(lua).IsOutOfTime());
    return 1;
}

int Print(lua_State* lua) {
    std::vector<std::string> texts;
    for (int index = 1; index <= lua_gettop(lua); ++index) {
        // Honours `__tostring`, and pushes its text. The pop below is needed for the loop too,
        // whose bound is the height of the stack.
        texts.emplace_back(luaL_tolstring(lua, index, nullptr));
        lua_pop(lua, 1);
    }
    Log::Info("{}", fmt::join(texts, "\t"));
    return 0;
}

int Draw(lua_State* lua) {
    constexpr int FractionSteps = 1 << 30;
    // Without arguments the result is a multiple of 1/2^30, which a double holds exactly. One
    // argument is the upper end of an interval from 1, two are both ends, and further ones are
    // ignored.
    const int count = lua_gettop(lua);
    if (count == 0) {
        lua_pushnumber(lua, static_cast<double>(Random::Range(0, FractionSteps)) / FractionSteps);
        return 1;
    }
    const lua_Integer low = count > 1 ? luaL_checkinteger(lua, 1) : 1;
    const lua_Integer high = luaL_checkinteger(lua, count > 1 ? 2 : 1);
    luaL_argcheck(lua, low <= high, 1, "interval is empty");
    // `high` must stay below `INT_MAX` because 1 is added to it: `random(3, 5)` asks for `Range(3,
    // 6)`, so that 5 can come up.
    luaL_argcheck(lua, low >= INT_MIN && high < INT_MAX, 1, "interval is too large");
    lua_pushinteger(lua, Random::Range(static_cast<int>(low), static_cast<int>(high) + 1));
    return 1;
}

// Serves makers without a parameter and those that take a time. For the latter, a first argument
// that has no form as a float throws `InvalidCast`.
template <auto Make>
int PushWait(lua_State* lua) {
    if constexpr (std::invocable<decltype(Make)>) Push(lua, Make());
    else Push(lua, Make(Convert(lua, 1, TypeOf<float>()).To<float>()));
    return 1;
}

/// A type itself, or its full name.
const TypeInfo& TypeArgument(lua_State* lua, int index) {
    const TypeInfo* type = TypeAt(lua, index);
    // Anything that is neither a type nor usable as a string is raised as a Lua error by
    // `luaL_checkstring`.
    if (!type) type = Types::Find(luaL_checkstring(lua, index));
    if (!type) throw MissingMember(fmt::format("{}there is no type {}", PlaceIn(lua), lua_tostring(lua, index)));
    return *type;
}

/// Only the class's own: replacing an inherited method would hit every other heir too.
std::vector<const MethodInfo*> MethodsArgument(lua_State* lua) {
    const TypeInfo& type = TypeArgument(lua, 1);
    const char* selector = luaL_checkstring(lua, 2);
    // One selector may match several methods. The result is never empty, so callers need not check
    // for a name that matched nothing.
    std::vector<const MethodInfo*> methods = SelectMethods(type, selector);
    std::erase_if(methods, [&](const MethodInfo* method) { return method->GetDeclaringType() != type; });
    if (!methods.empty()) return methods;
    throw MissingMember(fmt::format("{}{} declares no method {}", PlaceIn(lua), type.GetFullName(), selector));
}

int Replace(lua_State* lua) {
    const std::vector<const MethodInfo*> methods = MethodsArgument(lua);
    luaL_checktype(lua, 3, LUA_TFUNCTION);
    // All methods are checked before the first is installed, so that an error does not leave only
    // some of them replaced.
    for (const MethodInfo* method : methods)
        if (!method->IsReplaceable())
            throw ArgumentError(fmt::format("{}{} cannot be replaced", PlaceIn(lua), method->ToString()));
    // Each method gets a replacement of its own, made from the same function.
    for (const MethodInfo* method : methods) Interpreter::Of(lua).Install(*method, ToReplacement(lua, 3));
    return 0;
}

int Restore(lua_State* lua) {
    // Methods that this interpreter has not replaced are passed over without an error.
    for (const MethodInfo* method : MethodsArgument(lua)) Interpreter::Of(lua).Uninstall(*method);
    return 0;
}

int Original(lua_State* lua) {
    const TypeInfo& type = TypeArgument(lua, 1);
    PushMethod(lua, type, luaL_checkstring(lua, 2), CallForm::Original);
    return 1;
}

int FindType(lua_State* lua) {
    PushType(lua, TypeArgument(lua, 1));
    return 1;
}

int Is(lua_State* lua) {
    const TypeInfo& type = TypeArgument(lua, 2);
    const Any value = Read(lua, 1);
    // An object is tested itself, by a cast, while other values are judged by the type they are
    // read as. A value without a type is no instance of anything, so the answer is false.
    const bool isObject = value.GetType() && value.GetType()->GetKind() == TypeKind::Class;
    lua_pushboolean(lua, isObject ? type.Cast(value.AsObject().Readable()) != nullptr
                                  : value.GetType() && value.GetType()->IsA(type));
    return 1;
}

int IsNone(lua_State* lua) {
    lua_pushboolean(lua, Read(lua, 1).IsNone());
    return 1;
}

/// Into the global table of this name, which is made if need be.
void AddFunctions(lua_State* lua, const char* table, std::initializer_list<luaL_Reg> functions) {
    // For `_G` the lookup finds the field in which the base library keeps the global table itself,
    // so that library must be open already.
    lua_pushglobaltable(lua);
    luaL_getsubtable(lua, -1, table);
    for (const auto& [name, function] : functions) {
        lua_pushcfunction(lua, function);
        lua_setfield(lua, -2, name);
    }
    lua_pop(lua, 2);
}

} // namespace

void OpenLibrary(lua_State* lua) {
    // The libraries for files, the operating system, packages and debugging are not among these,
    // so scripts do not find their globals.
    constexpr luaL_Reg Standard[] = {{LUA_GNAME, luaopen_base},       {LUA_COLIBNAME, luaopen_coroutine},
                                     {LUA_TABLIBNAME, luaopen_table}, {LUA_STRLIBNAME, luaopen_string},
                                     {LUA_MATHLIBNAME, luaopen_math}, {LUA_UTF8LIBNAME, luaopen_utf8}};
    // Each call leaves its module on the stack, six in all, which are not popped here.
    for (const auto& [name, open] : Standard) luaL_requiref(lua, name, open, true);

    // Has to follow the loop above, which would otherwise put Lua's own `random` and `print` back.
    AddFunctions(lua, LUA_MATHLIBNAME, {{"random", Bridged<Draw>}});
    AddFunctions(lua, LUA_GNAME,
                 {{"print", Bridged<Print>},
                  {"NextFrame", Bridged<PushWait<NextFrame>>},
                  {"Seconds", Bridged<PushWait<Seconds>>},
                  {"RealSeconds", Bridged<PushWait<RealSeconds>>},
                  {"EndOfFrame", Bridged<PushWait<EndOfFrame>>}});
    AddFunctions(lua, "Script",
                 {{"Replace", Bridged<Replace>},
                  {"Restore", Bridged<Restore>},
                  {"Original", Bridged<Original>},
                  {"Type", Bridged<FindType>},
                  {"Is", Bridged<Is>},
                  {"IsNone", Bridged<IsNone>}});
    OpenBindings(lua);

    // The prelude keeps the raw functions in locals and puts wrappers in their places, so it needs
    // the libraries open and must run before any script can take hold of the originals.
    LoadChunk(lua, Prelude, PreludeName);
    lua_pushcfunction(lua, Bridged<Pass>);
    // Not bridged on purpose: a bridged function raises once the time is up, and `xpcall`'s
    // handler could then never learn that it is.
    lua_pushcfunction(lua, IsOutOfTime);
    // The two arguments arrive as the prelude's `...`, in this order. The call is unprotected, so
    // an error in it goes on to the caller.
    lua_call(lua, 2, 0);
}

} // namespace Internal
