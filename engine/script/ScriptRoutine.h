#pragma once

#include "engine/script/ScriptValue.h"
#include "engine/task/Routine.h"

struct lua_State;

/// A script's function run as a coroutine: stepped by hand, or by the frames through `Task::From`.
/// Nothing runs before the first step, and a routine that is no longer stepped simply goes with its last link.
class ScriptRoutine final : public Routine {
public:
    explicit ScriptRoutine(const Ref<ScriptFunction>& function, const List<Any>& arguments = {});

    bool MoveNext() override;

    /// As `MoveNext`, and the `coroutine.yield` at which the script stands gives it these values.
    /// An error ends the routine and is thrown. A routine cannot be stepped from inside its own step.
    bool Resume(const List<Any>& values);

    /// The first value of the last `coroutine.yield`.
    Any GetCurrent() const override { return _current; }

    bool IsDone() const;

private:
    void CountStep(lua_State* thread);
    lua_State* PrepareThread(lua_State* lua);

    const Ref<ScriptFunction> _function;
    List<Any> _arguments;     // none once the function has them
    Ref<ScriptValue> _thread; // from the first step to the last
    Any _current;
    int _frame = 0;
    int _stepsInFrame = 0;
};
