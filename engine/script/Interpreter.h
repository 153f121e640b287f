#pragma once

#include <lua.hpp>
#include <map>
#include <mutex>

#include "engine/script/ScriptValue.h"
#include "engine/types/Replacements.h"

// Lua raises its errors as C++ exceptions of its own, and swallows any other that reaches it. So there are exactly two
// gates: C++ gets to Lua only through `Enter`, which lets no Lua error out, and Lua gets to C++ only through
// functions made by `Bridged`, which let no C++ error in. Between a gate and Lua, both kinds may be thrown freely.

namespace Internal {

/// Gives a variable a value for the length of a scope.
template <class T>
class Temporarily {
public:
    Temporarily(T& variable, std::type_identity_t<T> value)
        : _variable(variable), _earlier(std::exchange(variable, value)) {}
    Temporarily(const Temporarily&) = delete;
    ~Temporarily() { _variable = _earlier; }

private:
    T& _variable;
    T _earlier;
};

/// The Lua state behind a `ScriptEnvironment`. Once closed it counts as destroyed, which silences the callbacks that
/// have it as their owner.
class Interpreter final : public Object {
public:
    using Work = std::function<void(lua_State*)>;

    /// A call of the game that a script is answering in place of the method.
    struct ReplacedCall {
        const MethodInfo* method = nullptr;
        std::span<const Any> arguments;
    };

    Interpreter();
    ~Interpreter() override;

    static Interpreter& Of(lua_State* lua) { return **static_cast<Interpreter**>(lua_getextraspace(lua)); }

    /// Runs `work` with an empty Lua stack. Throws what went wrong in it, and `ScriptError` when closed.
    void Enter(const Work& work);

    /// The same, but gives false when closed.
    bool TryEnter(const Work& work);

    void Close();

    // What follows up to `Release` is for code inside the gates.

    int RunBridged(lua_State* lua, lua_CFunction function);

    /// The C++ form of the error value on top of `lua`, which was raised in `origin`.
    std::exception_ptr ToException(lua_State* lua, lua_State* origin);

    bool IsOutOfTime() const { return _outOfTime; }

    /// Keeps a table, a function or a coroutine from the collector for as long as the result lives.
    Ref<ScriptValue> Hold(lua_State* lua, int index);

    /// False, with nothing pushed, for a value of another interpreter.
    bool PushHeld(lua_State* lua, const ScriptValue& value) const;

    void Install(const MethodInfo& method, const Ref<Replacement>& replacement);

    /// Does nothing unless the method's present replacement is this interpreter's.
    void Uninstall(const MethodInfo& method);

    /// Safe on any thread and inside the collector: it takes effect at the next entry.
    void Release(const void* key);

    std::atomic<float> timeLimit = 10;
    ReplacedCall replacedCall;

private:
    static void* Allocate(void* self, void* block, size_t oldSize, size_t newSize);
    static void OnInstructions(lua_State* lua, lua_Debug*);
    static int OnError(lua_State* lua);
    static int RunWork(lua_State* lua);

    std::exception_ptr RunProtected(lua_State* lua, const Work& work);
    void AddScriptCalls(const std::exception_ptr& failure, lua_State* origin);
    void CheckTime(lua_State* lua);
    void DropReleased(lua_State* lua);
    void EndState();

    std::recursive_timed_mutex _turn;
    size_t _bytesInUse = 0;
    lua_State* _main = nullptr;
    lua_State* _running = nullptr; // the coroutine that has called into C++; null outside all scripts

    std::optional<double> _beganAt; // the clock is first read when a script has run for a while
    unsigned _bridgedCalls = 0;
    bool _outOfTime = false;

    std::exception_ptr _lastTraced;
    std::map<const MethodInfo*, Weak<Replacement>> _installed;
    std::unordered_map<const void*, Weak<ScriptValue>> _held;
    std::mutex _releasedMutex;
    std::vector<const void*> _released;
};

template <lua_CFunction Function>
int Bridged(lua_State* lua) {
    return Interpreter::Of(lua).RunBridged(lua, Function);
}

/// The engine's own Lua code, which places and stack texts leave out, goes by this name.
constexpr std::string_view PreludeName = "(prelude)";

/// Pushes source text as a function.
void LoadChunk(lua_State* lua, std::string_view source, std::string_view name);

/// "chunk:line: " of the innermost script, to begin a message with; empty when there is none.
std::string PlaceIn(lua_State* lua);

} // namespace Internal
