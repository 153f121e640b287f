#pragma once

#include "engine/object/Any.h"

namespace Sutrane::Core {

/// What a slot holds. From `FieldReference` on, a slot has a managed entry, and that is always its own.
enum class ValueType : int32_t {
    Integer, // also a bool, a character and a narrower number
    Long,
    Float,
    Double,
    StackReference,       // `Value1`: the place of a slot in the thread's stack
    StaticFieldReference, // `Value1`: a field id, or the complement of the index of a static field of the patch
    FieldReference,       // the entry owns field `Value2`; the complement of a field's number for a patch's object
    ChainFieldReference,  // the entry is a `FieldAddr`
    Object,
    ValueType,      // the entry is a boxed value that no other slot shares
    ArrayReference, // item `Value2` of the entry
};

namespace Internal {

/// One place on the evaluation stack. A 64-bit number lies across both words.
struct Value {
    ValueType Type = ValueType::Integer;
    int32_t Value1 = 0;
    int32_t Value2 = 0;

    template <class T>
    static Value Of(T number) {
        constexpr bool wide = sizeof(T) == 8;
        Value value{std::is_integral_v<T> ? (wide ? ValueType::Long : ValueType::Integer)
                                          : (wide ? ValueType::Double : ValueType::Float)};
        if constexpr (sizeof(T) < 4) value.Value1 = number;
        else std::memcpy(reinterpret_cast<std::byte*>(&value) + sizeof Type, &number, sizeof number);
        return value;
    }

    /// The bits of the payload, whatever the kind.
    template <class T>
    T Read() const {
        T number;
        std::memcpy(&number, reinterpret_cast<const std::byte*>(this) + sizeof Type, sizeof number);
        return number;
    }

    int64_t ReadWhole() const { return Type == ValueType::Long ? Read<int64_t>() : Value1; }

    bool IsWhole() const { return Type <= ValueType::Long; }
    bool IsNumber() const { return Type <= ValueType::Double; }
    bool IsObject() const { return Type == ValueType::Object || Type == ValueType::ValueType; }
    bool IsReference() const { return !IsNumber() && !IsObject(); }
    bool HasEntry() const { return Type >= ValueType::FieldReference; }
};

static_assert(sizeof(Value) == 12);

/// A value together with its managed entry, away from the stack.
struct Slot : Value {
    Slot(Value value = {}, Any entry = {}) : Value(value), entry(std::move(entry)) {}

    static Slot OfObject(Any object) { return {{ValueType::Object}, std::move(object)}; }

    /// For a second holder: a value type's instance is cloned.
    Slot Copy() const;

    /// For messages.
    String KindName() const { return Any(Type).ToString(); }

    Any entry;
};

/// A type in the hands of a patch, and what `Ldtoken` gives for it.
struct TypeObject {
    const TypeInfo* type = &TypeOf<void>();
    bool operator==(const TypeObject&) const = default;
};

struct TypeHandle {
    const TypeInfo* type = &TypeOf<void>();
};

/// Errors and types are structs to the registry, but a patch shares them as it does objects.
bool IsValueType(const TypeInfo& type);

/// None is an instance of nothing.
bool IsInstance(const Any& object, const TypeInfo& type);

/// A boxed struct in a box of its own; anything else as it is.
Any Clone(const Any& object);

/// What a variable of the type starts as.
Any DefaultOf(const TypeInfo& type);

/// The slot for an object whose declared type is `type`.
Slot PushObject(const Any& object, const TypeInfo& type);

/// The slot for a boxed number, by its own type. Throws `NotImplemented` for anything else.
Slot UnboxPrimitive(const Any& object, const TypeInfo& type);

} // namespace Internal

} // namespace Sutrane::Core
