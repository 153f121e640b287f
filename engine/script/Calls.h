#pragma once

#include "engine/script/Conversions.h"

// Calls in both directions. Either way an out parameter takes no argument, and the values of all by-reference
// parameters follow the result.

namespace Internal {

/// What scripts write before a method's arguments.
enum class CallForm {
    OnValue,  // value:Method(...), as C++ would call it
    OnType,   // Type.Method(self, ...), that class's own; no `self` for a static one
    Original, // the same, past any replacement
};

/// The methods that "Describe" or, for one overload, "Describe(Int32, String)" names; those of the bases too.
std::vector<const MethodInfo*> SelectMethods(const TypeInfo& type, std::string_view selector);

/// A function that calls whichever of the selected methods fits its arguments best.
void PushMethod(lua_State* lua, const TypeInfo& type, std::string_view selector, CallForm form);

// These two take their arguments from index 2 on, push their results and give the number of those.
int Construct(lua_State* lua, const TypeInfo& type);
int CallCallback(lua_State* lua, const Any& callback);

/// The function at an index as a callback of the given type. All that are made of one function are equal.
Any ToCallback(lua_State* lua, int index, const TypeInfo& type);

/// The function at an index as the body of a method.
Ref<Replacement> ToReplacement(lua_State* lua, int index);

} // namespace Internal
