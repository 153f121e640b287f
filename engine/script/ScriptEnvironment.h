#pragma once

#include "engine/script/ScriptRoutine.h"

/// A fault in a script: it does not compile, raised an error of its own, or ran for too long. The message begins
/// with chunk and line. An error of the game that passes through a script keeps its class instead.
class ScriptError : public Error {
public:
    using Error::Error;
};

/// A world of Lua scripts that reach the game's types and can replace its methods; README.md shows their side.
///
/// Every error that leaves a script has the script's calls at the top of its stack text. Threads take turns.
class ScriptEnvironment final : public Object {
public:
    ScriptEnvironment();
    ~ScriptEnvironment() override;

    /// Runs source text and gives what it returns. With a scope, that is where the chunk's globals live.
    Any Run(const String& source, const String& chunkName, const Ref<ScriptTable>& scope = nullptr);

    /// Throws `ScriptError` for source text that does not compile. Runs nothing.
    void Compile(const String& source, const String& chunkName) const;

    /// Globals of their own for one chunk or a few: what a scope lacks is read from the shared ones.
    Ref<ScriptTable> CreateScope();

    Any GetGlobal(const String& name) const;
    void SetGlobal(const String& name, const Any& value);

    /// The seconds of processor time after which one call into the scripts is ended with an error.
    void SetTimeLimit(float seconds);

    /// Gives the replaced methods their own bodies back; the scripts' callbacks do nothing from now on and their
    /// routines are at their end. A script that is running goes on until it returns; running another throws.
    /// Letting go of the last link to the environment closes it too.
    void Close();

private:
    const Ref<Internal::Interpreter> _interpreter;
};
