#pragma once

#include "engine/object/Any.h"

namespace Internal {
class Interpreter;
} // namespace Internal

/// A script's table, function or coroutine in the hands of C++; the same one is always the same object here.
/// Using it after its environment was closed throws `ScriptError`.
class ScriptValue : public Object {
public:
    ScriptValue(Internal::Interpreter& interpreter, const void* key);
    ~ScriptValue() override;

protected:
    friend class Internal::Interpreter;
    friend class ScriptRoutine;

    const Ref<Internal::Interpreter> _interpreter;
    const void* const _key;
};

class ScriptTable final : public ScriptValue {
public:
    using ScriptValue::ScriptValue;

    Any Get(const Any& key) const;
    void Set(const Any& key, const Any& value);
};

class ScriptFunction final : public ScriptValue {
public:
    using ScriptValue::ScriptValue;

    /// Gives the first result. The function cannot wait; for that, make a `ScriptRoutine` of it.
    Any Call(const List<Any>& arguments = {}) const;
};
