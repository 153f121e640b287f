/*
 * Runs work on a Lua state, one thread at a time and within limits of memory and processor time,
 * and carries errors across the border between Lua and C++. An entry waits for its turn, then
 * `RunProtected` calls the work through `RunWork`, with `OnError` turning a Lua error into an
 * exception where it is raised. Functions that scripts call come back through `RunBridged`, which
 * notes the running coroutine, so that a nested entry goes on in it and shares the outermost one's
 * time.
 */
#include "engine/script/Interpreter.h"

#include "engine/script/Conversions.h"
#include "engine/script/ScriptEnvironment.h"
#include "engine/task/ProcessorTime.h"

namespace Internal {

namespace {

constexpr size_t MostBytes = size_t(256) << 20;
constexpr int InstructionsPerCheck = 2000;
// A count of instructions does not show how long bridged calls take, so these lead to a look at
// the clock too.
constexpr unsigned BridgedCallsPerCheck = 64;
constexpr int DeepestStack = 32;

// A script may be waiting for the very thread that asks for its turn.
constexpr std::chrono::seconds LongestWaitForTurn(30);

/// The calls of scripts' functions that are under way, innermost first.
std::vector<lua_Debug> ScriptCalls(lua_State* lua) {
    std::vector<lua_Debug> calls;
    lua_Debug call;
    // Functions written in C have no current line and are left out. They still use up levels, so
    // fewer than `DeepestStack` calls may be found in a deeper stack.
    for (int level = 0; level < DeepestStack && lua_getstack(lua, level, &call); ++level)
        if (lua_getinfo(lua, "Sln", &call) && call.currentline > 0 && call.short_src != PreludeName)
            calls.push_back(call);
    return calls;
}

} // namespace

// Lua allocates during this very call, so `_bytesInUse` must be declared before `_main` to be zero
// by then.
Interpreter::Interpreter() : _main(lua_newstate(Allocate, this)) {
    if (!_main) throw std::bad_alloc();
    *static_cast<Interpreter**>(lua_getextraspace(_main)) = this;
    // Coroutines made later inherit the hook, and with the extra space the pointer that `Of`
    // reads.
    lua_sethook(_main, OnInstructions, LUA_MASKCOUNT, InstructionsPerCheck);
}

Interpreter::~Interpreter() {
    EndState();
}

void Interpreter::Enter(const Work& work) {
    if (!TryEnter(work)) throw ScriptError("the script environment is closed");
}

bool Interpreter::TryEnter(const Work& work) {
    // Declared before the lock, so that the mutex is unlocked before the last reference can go,
    // even if `work` drops all others.
    const Ref<Interpreter> self = this;
    const std::unique_lock turn(_turn, LongestWaitForTurn);
    if (!turn) throw ScriptError("the scripts stay busy on another thread");
    // Asked only once the turn is ours, as another thread may have closed the interpreter during
    // the wait.
    if (IsDestroyed()) return false;

    const bool outermost = !_running;
    if (outermost) {
        _beganAt.reset();
        _outOfTime = false;
    }
    // Going on in the running coroutine lets Lua count the depth of calls that lead through the game and back.
    const std::exception_ptr failure = RunProtected(outermost ? _main : _running, work);
    // Lets go of the error, and lets a later entry add its own calls if the same one is raised
    // again.
    if (outermost) _lastTraced = nullptr;
    // A script may have closed the interpreter while it ran; the state can end only now that
    // nothing of it is on the C++ stack.
    if (outermost && IsDestroyed()) EndState();
    if (failure) std::rethrow_exception(failure);
    return true;
}

void Interpreter::Close() {
    const Ref<Interpreter> self = this;
    const std::scoped_lock turn(_turn);
    // Comes before the loop, because `Install` refuses from here on and cannot refill the map.
    MarkDestroyed(this);
    while (!_installed.empty()) Uninstall(*_installed.begin()->first);
    if (!_running) EndState();
}

int Interpreter::RunBridged(lua_State* lua, lua_CFunction function) {
    std::exception_ptr failure;
    try {
        const Temporarily running(_running, lua);
        const int results = function(lua);
        // Whoever has caught the error that ends a script, `pcall` or the game, it is raised again here.
        if (_outOfTime || ++_bridgedCalls % BridgedCallsPerCheck == 0) CheckTime(lua);
        return results;
    } catch (const std::exception&) {
        // Lua's own errors are not caught here and pass on. The failure is raised only after the
        // handler has ended, and its calls are collected before that, while they are still on the
        // Lua stack.
        failure = std::current_exception();
    }
    AddScriptCalls(failure, lua);
    lua_settop(lua, 0);
    PushException(lua, failure);
    return lua_error(lua);
}

std::exception_ptr Interpreter::ToException(lua_State* lua, lua_State* origin) {
    const Box* box = BoxAt(lua, -1);
    // An error that has crossed the border before keeps its identity and type.
    if (box && box->exception) return box->exception;

    std::exception_ptr failure;
    try {
        if (const auto raise = box ? box->value.GetType()->GetOperations().raise : nullptr)
            raise(box->value.GetAddress());
        const std::string place = lua_type(lua, -1) == LUA_TSTRING ? "" : PlaceIn(origin);
        throw ScriptError(place + luaL_tolstring(lua, -1, nullptr));
    } catch (const std::exception&) {
        failure = std::current_exception();
    }
    AddScriptCalls(failure, origin);
    return failure;
}

Ref<ScriptValue> Interpreter::Hold(lua_State* lua, int index) {
    // The object's address is the key both in the registry, whose entry keeps it alive, and in
    // `_held`, through which the same object gives the same `ScriptValue` while one lives.
    const void* key = lua_topointer(lua, index);
    if (const auto known = _held.find(key); known != _held.end())
        if (Ref<ScriptValue> value = known->second.Lock()) return value;

    lua_pushvalue(lua, index);
    lua_rawsetp(lua, LUA_REGISTRYINDEX, key);
    Ref<ScriptValue> value;
    if (lua_istable(lua, index)) value = New<ScriptTable>(*this, key);
    else if (lua_isfunction(lua, index)) value = New<ScriptFunction>(*this, key);
    else value = New<ScriptValue>(*this, key);
    _held[key] = value;
    return value;
}

bool Interpreter::PushHeld(lua_State* lua, const ScriptValue& value) const {
    if (value._interpreter != this) return false;
    lua_rawgetp(lua, LUA_REGISTRYINDEX, value._key);
    return true;
}

void Interpreter::Install(const MethodInfo& method, const Ref<Replacement>& replacement) {
    if (IsDestroyed()) return;
    Replacements::Install(method, ReplacementLayer::Script, replacement);
    _installed[&method] = replacement;
}

void Interpreter::Uninstall(const MethodInfo& method) {
    const auto own = _installed.extract(&method);
    // Another interpreter may have put its own replacement into this layer since; that one stays.
    if (own && Replacements::Find(method, ReplacementLayer::Script) == own.mapped().Identity())
        Replacements::Remove(method, ReplacementLayer::Script);
}

void Interpreter::Release(const void* key) {
    // Has a mutex of its own rather than the turn, so it does not wait for a running script.
    const std::scoped_lock lock(_releasedMutex);
    _released.push_back(key);
}

void* Interpreter::Allocate(void* self, void* block, size_t oldSize, size_t newSize) {
    size_t& inUse = static_cast<Interpreter*>(self)->_bytesInUse;
    // Without a block, `oldSize` tells the kind of object and is no size. With 1000 bytes in use,
    // growing a block from 200 to 500 leaves 800 for the others and makes 1300.
    const size_t others = inUse - (block ? oldSize : 0);
    if (newSize == 0) {
        std::free(block);
        inUse = others;
        return nullptr;
    }
    // The total never exceeds `MostBytes`, so the subtraction cannot wrap and shrinking is never
    // refused. On failure the old block and the count stay as they were.
    void* moved = newSize <= MostBytes - others ? std::realloc(block, newSize) : nullptr;
    if (moved) inUse = others + newSize;
    return moved;
}

void Interpreter::OnInstructions(lua_State* lua, lua_Debug*) {
    Of(lua).CheckTime(lua);
}

/// Runs where the error was raised, while the calls that led there can still be seen.
int Interpreter::OnError(lua_State* lua) {
    PushException(lua, Of(lua).ToException(lua, lua));
    return 1;
}

int Interpreter::RunWork(lua_State* lua) {
    const Work& work = *static_cast<const Work*>(lua_touserdata(lua, 1));
    lua_pop(lua, 1);
    Of(lua).DropReleased(lua);
    work(lua);
    return 0;
}

/// Calls nothing of Lua's, outside the protected call, that could raise an error.
std::exception_ptr Interpreter::RunProtected(lua_State* lua, const Work& work) {
    if (!lua_checkstack(lua, 4)) return std::make_exception_ptr(ScriptError("stack overflow"));
    // A nested entry finds the coroutine's values on the stack. They must be there unchanged
    // afterwards, and the handler's index counts from them.
    const int top = lua_gettop(lua);
    lua_pushcfunction(lua, OnError);
    lua_pushcfunction(lua, Bridged<RunWork>);
    lua_pushlightuserdata(lua, const_cast<Work*>(&work));

    std::exception_ptr failure;
    if (lua_pcall(lua, 1, 0, top + 1) != LUA_OK) {
        // Lua tells of a lack of memory, and of an error inside `OnError`, with a plain text.
        const Box* box = BoxAt(lua, -1);
        const char* text = lua_type(lua, -1) == LUA_TSTRING ? lua_tostring(lua, -1) : "unknown error";
        failure = box && box->exception ? box->exception : std::make_exception_ptr(ScriptError(text));
    }
    lua_settop(lua, top);
    return failure;
}

/// Only once for an error, however many scripts it passes: the innermost sees the calls of the others too.
void Interpreter::AddScriptCalls(const std::exception_ptr& failure, lua_State* origin) {
    if (std::exchange(_lastTraced, failure) == failure) return;
    std::string text;
    for (const lua_Debug& call : ScriptCalls(origin))
        text += fmt::format("  at {}:{}{}{}\n", call.short_src, call.currentline, call.name ? " in " : "",
                            call.name ? call.name : "");
    try {
        std::rethrow_exception(failure);
    } catch (std::exception& error) {
        if (auto* own = dynamic_cast<Error*>(&error); own && !text.empty()) own->PrependStackText(text);
    }
}

void Interpreter::CheckTime(lua_State* lua) {
    const double now = GetProcessorSeconds();
    if (!_beganAt) _beganAt = now;
    // Stays set until the next outermost entry. The clock starts at the first check, so what ran
    // before it is not counted.
    _outOfTime |= now - *_beganAt > timeLimit;

    // Once the time is up, not one more instruction may run, or handlers that raise anew could go on for ever.
    const int instructions = _outOfTime ? 1 : InstructionsPerCheck;
    // Each coroutine has its own hook, so this also brings back the normal count where an earlier
    // entry left it at 1.
    if (lua_gethookcount(lua) != instructions) lua_sethook(lua, OnInstructions, LUA_MASKCOUNT, instructions);
    if (!_outOfTime) return;
    lua_pushstring(lua, fmt::format("{}the script ran for more than {} s", PlaceIn(lua), timeLimit.load()).c_str());
    lua_error(lua);
}

void Interpreter::DropReleased(lua_State* lua) {
    std::unique_lock lock(_releasedMutex);
    const std::vector<const void*> keys = std::exchange(_released, {});
    // `Release` locks the same mutex, which is not recursive, so it is not held while Lua is at
    // work.
    lock.unlock();
    for (const void* key : keys) {
        const auto entry = _held.find(key);
        if (entry == _held.end() || entry->second) continue; // held anew meanwhile
        _held.erase(entry);
        lua_pushnil(lua);
        lua_rawsetp(lua, LUA_REGISTRYINDEX, key);
    }
}

void Interpreter::EndState() {
    // `_main` is null from here on, so a second call does nothing.
    if (_main) lua_close(std::exchange(_main, nullptr));
    _held.clear();
}

void LoadChunk(lua_State* lua, std::string_view source, std::string_view name) {
    source = WithoutByteOrderMark(source);
    // Compiled chunks begin with this character. The byte order mark has to be gone first, or it
    // would hide it.
    if (source.starts_with(LUA_SIGNATURE[0])) throw ScriptError(fmt::format("{}: a script must be source text", name));
    if (luaL_loadbufferx(lua, source.data(), source.size(), fmt::format("@{}", name).c_str(), "t") != LUA_OK)
        lua_error(lua);
}

std::string PlaceIn(lua_State* lua) {
    const std::vector<lua_Debug> calls = ScriptCalls(lua);
    return calls.empty() ? "" : fmt::format("{}:{}: ", calls[0].short_src, calls[0].currentline);
}

} // namespace Internal
