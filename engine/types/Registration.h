#pragma once

// What the scanner's output is made of. Nothing written by hand needs this header.

#include "engine/types/Replacements.h"

namespace Internal {

using TypeGetter = const TypeInfo& (*)();

enum MemberFlag : unsigned {
    Public = 1 << 0,
    Static = 1 << 1,
    ReadOnly = 1 << 2,
    Replaceable = 1 << 3,
    ByReference = 1 << 4,
    OutOnly = 1 << 5,
    PlainObject = 1 << 6,     // an object that travels as a plain reference or pointer instead of a Ref
    ResultByAddress = 1 << 7, // a value that is returned by reference
};

struct FieldRow {
    const char* name;
    TypeGetter type;
    unsigned flags;
    size_t offset;
    const void* staticAddress = nullptr;
};

struct ParameterRow {
    const char* name;
    TypeGetter type;
    unsigned flags;
    Any (*defaultValue)() = nullptr;
};

struct MethodRow {
    const char* name;
    TypeGetter result;
    unsigned flags;
    std::span<const ParameterRow> parameters;
    const Calling* calling;
    void (*address)();
    int slot;
    int selfOffset;
};

struct ConstructorRow {
    std::span<const ParameterRow> parameters;
    Any (*construct)(void* const* arguments);
};

struct EnumRow {
    const char* name;
    int64_t value;
};

struct TypeRow {
    TypeGetter type;
    const char* module;
    const char* space;
    const char* fullName;
    const std::type_info* native;
    TypeGetter outer = nullptr;
    TypeGetter base = nullptr;
    void* (*cast)(Object*) = nullptr;
    bool isInterface = false;
    std::span<const TypeGetter> interfaces = {};
    std::span<const FieldRow> fields = {};
    std::span<const MethodRow> methods = {};
    std::span<const ConstructorRow> constructors = {};
    std::span<const EnumRow> members = {};
};

struct Registrar {
    explicit Registrar(std::span<const TypeRow> rows);
};

template <class T>
void* CastTo(Object* object) {
    return dynamic_cast<T*>(object);
}

/// In a signature `void*` stands for whatever the machine passes as an address: `this`, references, and values with
/// a destructor. That is why thousands of methods get by with a few hundred signatures.
template <class T>
decltype(auto) ArgumentAt(void* address) {
    if constexpr (std::is_same_v<T, void*>) return address;
    else return *static_cast<T*>(address);
}

template <class T>
void* AddressOfArgument(T& argument) {
    if constexpr (std::is_same_v<T, void*>) return argument;
    else return &argument;
}

/// Stands for every result that the callee builds in memory of the caller's, whatever its real type and size.
struct ResultInPlace {
    explicit ResultInPlace(void* const* arguments) { Replacements::Divert(arguments, this); }
    ResultInPlace(const ResultInPlace&) = delete;
    ~ResultInPlace() {}

    std::byte first;
};

template <class Result, class... Parameters>
struct Signature {
    static void Call(void* function, void* const* arguments, void* result) {
        [&]<size_t... I>(std::index_sequence<I...>) {
            const auto typed = reinterpret_cast<Result (*)(Parameters...)>(function);
            if constexpr (std::is_void_v<Result>) typed(ArgumentAt<Parameters>(arguments[I])...);
            else ::new (result) Result(typed(ArgumentAt<Parameters>(arguments[I])...));
        }(std::index_sequence_for<Parameters...>());
    }

    /// Entered in place of a replaced method, with registers and stack as that method's caller left them.
    static Result Entry(Parameters... parameters) {
        void* const arguments[] = {AddressOfArgument(parameters)..., nullptr};
        if constexpr (std::is_void_v<Result>) {
            Replacements::Divert(arguments, nullptr);
        } else if constexpr (std::is_same_v<Result, ResultInPlace>) {
            return ResultInPlace(arguments);
        } else {
            alignas(Result) std::byte result[sizeof(Result)];
            Replacements::Divert(arguments, result);
            return *std::launder(reinterpret_cast<Result*>(result));
        }
    }

    static inline const Calling calling{&Call, reinterpret_cast<void*>(&Entry)};
};

template <class T, class... Parameters>
Any Construct(void* const* arguments) {
    return [&]<size_t... I>(std::index_sequence<I...>) -> Any {
        if constexpr (HasIdentity<T>) return New<T>(*static_cast<Parameters*>(arguments[I])...);
        else return T(*static_cast<Parameters*>(arguments[I])...);
    }(std::index_sequence_for<Parameters...>());
}

} // namespace Internal
