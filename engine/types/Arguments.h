#pragma once

#include "engine/object/Any.h"

// Arguments cross between compiled code and calls by name in two directions; both ways stand here.

namespace Internal {

/// The object that a plain pointer to one of its classes or interfaces points into.
inline const Object* ObjectAround(const void* part) {
    return part ? static_cast<const Object*>(dynamic_cast<const void*>(static_cast<const Object*>(part))) : nullptr;
}

/// Boxed arguments, laid out for a compiled callee.
class UnboxedArguments {
public:
    /// `self`, when given, takes the first address.
    UnboxedArguments(std::span<const ParameterInfo> parameters, std::span<Any> arguments, void* self = nullptr);

    void* const* GetAddresses() const { return _addresses.data(); }

    /// Hands what the callee wrote to by-reference parameters back to the boxes.
    void WriteBack() const;

private:
    std::span<const ParameterInfo> _parameters;
    std::span<Any> _arguments;
    std::vector<std::optional<TypedValue>> _values;
    std::vector<void*> _addresses;
};

/// The arguments of a compiled caller, boxed.
class BoxedArguments {
public:
    BoxedArguments(std::span<const ParameterInfo> parameters, void* const* addresses);

    std::span<Any> GetValues() { return _values; }

    /// Hands what the callee left in the boxes of by-reference parameters back to the caller's variables.
    void WriteBack() const;

private:
    std::span<const ParameterInfo> _parameters;
    void* const* _addresses;
    std::vector<Any> _values;
};

} // namespace Internal
