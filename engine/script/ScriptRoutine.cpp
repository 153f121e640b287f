/*
 * Steps a Lua coroutine from C++. `Resume` gets the coroutine from `PrepareThread`, which makes it
 * on the first step, moves the values over to it, runs it to its next yield and keeps the first
 * yielded value. `_arguments` stands for a routine not yet begun and `_thread` for one under way,
 * so with both gone it is done.
 */
#include "engine/script/ScriptRoutine.h"

#include "engine/script/Conversions.h"
#include "engine/script/ScriptEnvironment.h"

using namespace Internal;

namespace {

// Waiting for what is already over takes no frame, so a loop around such a wait would never let the frame end.
constexpr int MostStepsInFrame = 10'000;

} // namespace

ScriptRoutine::ScriptRoutine(const Ref<ScriptFunction>& function, const List<Any>& arguments) : _function(&*function) {
    _arguments.AddRange(arguments);
}

bool ScriptRoutine::MoveNext() {
    return Resume(nullptr);
}

bool ScriptRoutine::Resume(const List<Any>& values) {
    if (IsDone()) return false;
    // The script may let go of the last link to this routine while it runs; this one lasts until
    // the step is over.
    const Ref<ScriptRoutine> self = this;
    Interpreter& interpreter = *_function->_interpreter;
    interpreter.TryEnter([&](lua_State* lua) {
        // Taken before `PrepareThread`, which clears `_arguments`. The first step thus passes the
        // constructor's arguments and ignores `values`; later steps pass `values`.
        const List<Any> given = _arguments ? _arguments : values;
        lua_State* thread = PrepareThread(lua);
        CountStep(thread);
        if (!lua_checkstack(thread, given.Count())) throw ScriptError("too many values for a routine");
        for (const Any& value : given) Push(lua, value);
        lua_xmove(lua, thread, given.Count());

        int count = 0;
        const int status = lua_resume(thread, lua, given.Count(), &count);
        _current = nullptr;
        // Any end, good or bad, lets go of the thread before an error is thrown, so `IsDone` is
        // already true for whoever catches it. The pointer stays usable below, as the thread still
        // lies on the stack of `lua`.
        if (status != LUA_YIELD) _thread = nullptr;
        if (status != LUA_YIELD && status != LUA_OK) {
            lua_xmove(thread, lua, 1);
            std::rethrow_exception(interpreter.ToException(lua, thread));
        }
        if (status == LUA_OK || count == 0) return;
        // The first yielded value lies deepest: of three, two are popped and the first is moved
        // over.
        lua_pop(thread, count - 1);
        lua_xmove(thread, lua, 1);
        _current = Read(lua, -1);
    });
    return !IsDone();
}

bool ScriptRoutine::IsDone() const {
    return !_function->_interpreter || (!_arguments && !_thread);
}

void ScriptRoutine::CountStep(lua_State* thread) {
    if (std::exchange(_frame, Time::GetFrame()) != Time::GetFrame()) _stepsInFrame = 0;
    // Step 10,000 within one frame still runs; the next one ends the routine. The count starts
    // again when the frame number changes.
    if (++_stepsInFrame <= MostStepsInFrame) return;
    _thread = nullptr;
    throw ScriptError(PlaceIn(thread) + "a routine waits again and again without letting a frame pass");
}

/// Leaves the thread on the stack, which keeps it for the length of the step.
lua_State* ScriptRoutine::PrepareThread(lua_State* lua) {
    if (_thread) {
        Push(lua, _thread);
        lua_State* thread = lua_tothread(lua, -1);
        // A coroutine that is running has the status `LUA_OK`, so a step from inside its own step
        // is refused here.
        if (!thread || lua_status(thread) != LUA_YIELD) throw ScriptError("the routine is not waiting");
        return thread;
    }
    lua_State* thread = lua_newthread(lua);
    Push(lua, _function);
    lua_xmove(lua, thread, 1);
    _thread = Read(lua, -1).As<ScriptValue>();
    _arguments = nullptr;
    return thread;
}
