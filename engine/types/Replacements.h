#pragma once

#include "engine/types/Members.h"

/// A body that takes the place of one of the game's methods.
class Replacement : public Object {
public:
    /// `self` is none for a static method. What is written to by-reference `arguments` goes back to the caller, and
    /// an error arrives where the game would catch the method's own. For a task method the result is a `Task` or a
    /// `Routine`. The compiled body stays callable: `method.Invoke(self, arguments, Dispatch::Original)`.
    virtual Any Call(const MethodInfo& method, const Any& self, std::span<Any> arguments) = 0;
};

/// Who replaces. A method that both have replaced runs the script's body.
enum class ReplacementLayer { Script, Patch };

/// Replaces methods of the running game. Any thread may be calling the method meanwhile; a call that has begun ends
/// in the body in which it began.
class Replacements {
public:
    /// Takes the place of the layer's earlier replacement. Throws `ArgumentError` if the method is not replaceable.
    static void Install(const MethodInfo& method, ReplacementLayer layer, const Ref<Replacement>& replacement);

    static void Remove(const MethodInfo& method, ReplacementLayer layer);
    static void RemoveAll(ReplacementLayer layer);

    static Ref<Replacement> Find(const MethodInfo& method, ReplacementLayer layer);

    /// Where the entry of a replaced method leads; not for other callers.
    static void Divert(void* const* arguments, void* result);
};
