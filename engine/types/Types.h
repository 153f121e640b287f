#pragma once

#include <functional>

#include "engine/types/Members.h"

/// All types that the scanner has read from the headers of the engine and the game.
class Types {
public:
    /// By full name, "Space.Outer+Inner" ("." may stand for "+"), or by a built-in name such as "Int32".
    /// Lists, maps and callbacks are found as `GetFullName` writes them, if the program uses them. Else null.
    static const TypeInfo* Find(std::string_view fullName);

    /// By the compiler's own record of a class, as for a caught error.
    static const TypeInfo* Find(const std::type_info& native);

    /// The same, or for a class that the scanner has not seen, its nearest base that it has.
    static const TypeInfo* FindNearest(const std::type_info& native);

    /// The registered classes, structs and enums, ordered by full name.
    static std::vector<const TypeInfo*> GetAll();
};

/// How much has to be done to a value for a parameter of this type to take it: 0 for nothing, none if it cannot.
std::optional<int> ConversionCost(const Any& value, const TypeInfo& type);

/// Of several overloads the one that takes these arguments with the least conversion, or null.
const MethodInfo* ChooseOverload(std::span<const MethodInfo* const> overloads, std::span<const Any> arguments);

/// Calls a method of an object or a boxed struct, public or not. Throws `MissingMember` when none fits.
Any CallByName(const Any& self, std::string_view method, std::span<Any> arguments = {});
Any CallByName(const TypeInfo& type, std::string_view staticMethod, std::span<Any> arguments = {});

/// A callback of the given callback type that hands its arguments, boxed, to `function`. What that writes to
/// by-reference arguments goes back to the caller. `owner` may be null.
Any MakeCallback(const TypeInfo& type, const Object* owner, std::function<Any(std::span<Any>)> function);

/// Calls a boxed callback of any signature.
Any InvokeCallback(const Any& callback, std::span<Any> arguments = {});
