#pragma once

#include <cstring>

#include "engine/object/Error.h"
#include "engine/object/TypeInfo.h"

namespace Internal {

template <class T>
constexpr bool IsHandle = std::is_base_of_v<RefBase, T>;
template <class T>
constexpr bool IsHandle<List<T>> = true;
template <class K, class V>
constexpr bool IsHandle<Map<K, V>> = true;
template <class Signature>
constexpr bool IsHandle<Callback<Signature>> = true;

template <class T>
concept Boxable = !std::is_same_v<T, Any> && !std::is_pointer_v<T> && !std::is_array_v<T> && !std::is_function_v<T> &&
                  !std::is_base_of_v<Object, T> && !std::is_null_pointer_v<T> && !std::is_same_v<T, std::string_view>;

} // namespace Internal

/// A value of any type, or none: a message's payload, an argument of a call by name.
///
/// An empty optional, a `String` that is none and a link that is not set all box as none.
/// Copies of an `Any` that holds a struct share that struct.
class Any {
public:
    Any() = default;
    Any(std::nullptr_t) {}
    Any(const char* text) : Any(String(text)) {}
    Any(std::string_view text) : Any(String(text)) {}
    Any(const Object* object);

    template <Internal::Boxable T>
    Any(const T& value) {
        if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
            _type = &TypeOf<T>();
            std::memcpy(&_bits, &value, sizeof value);
        } else {
            *this = TypeOf<T>().Box(&value);
        }
    }

    /// A number or an enum member of the given type; what does not fit wraps.
    static Any FromInteger(const TypeInfo& type, int64_t value);

    /// True also for a destroyed object.
    bool IsNone() const { return !_type || (_type->IsHandle() && !_link); }
    explicit operator bool() const { return !IsNone(); }

    /// For an object its own class. Null when nothing was ever put in.
    const TypeInfo* GetType() const { return _type; }

    /// Tests exactly: an enum member is no int, a float no double, an object of a subclass not its base.
    template <class T>
    bool Is() const {
        return _type == &TypeOf<std::conditional_t<std::is_same_v<T, std::string>, String, T>>();
    }

    /// The value as a `T`, or none: a `Ref<T>` for a class (subclasses count), a `String`, list, map or callback as
    /// itself, anything else as an optional. Converts between numbers, and between an enum and a whole number.
    template <class T>
    auto As() const {
        if constexpr (Internal::HasIdentity<T>) {
            return AsObject().template As<T>();
        } else if constexpr (Internal::IsHandle<T> || std::is_same_v<T, String>) {
            T value = nullptr;
            TypeOf<T>().TryUnbox(*this, &value);
            return value;
        } else {
            T value{};
            return _type && TypeOf<T>().TryUnbox(*this, &value) ? std::optional<T>(std::move(value)) : std::nullopt;
        }
    }

    /// As `As`, but the value itself; throws `InvalidCast` when it does not fit.
    template <class T>
    auto To() const {
        std::conditional_t<Internal::HasIdentity<T>, Ref<T>, T> value{};
        TypeOf<T>().Unbox(*this, &value);
        return value;
    }

    /// The object held; for a list, a map or a callback its `UntypedList`, `UntypedMap` or `CallbackBody`.
    Ref<Object> AsObject() const { return _type && _type->IsHandle() ? Ref<Object>::Unchecked(_link) : nullptr; }

    /// Where the value stands, laid out as its type says. Null for none.
    void* GetAddress() const;

    /// A text as itself, an enum member by name, "True" and "False", an object by its `ToString`, none as empty.
    String ToString() const;

    /// Values of the same type by content; objects, lists and maps by identity.
    bool Equals(const Any& other) const;
    bool operator==(const Any& other) const { return Equals(other); }
    size_t GetHash() const;

private:
    friend class TypeInfo;

    const TypeInfo* _type = nullptr;
    uint64_t _bits = 0; // a number, a bool or an enum member
    RefBase _link;      // a handle, or the box around a text or a struct
};

// A template, so that a value of another type is never boxed just to be printed.
std::ostream& operator<<(std::ostream& stream, const std::same_as<Any> auto& value) {
    return stream << value.ToString();
}

template <>
struct std::hash<Any> {
    size_t operator()(const Any& value) const { return value.GetHash(); }
};

/// Raw memory for one value of a type chosen at run time.
class ValueRoom {
public:
    explicit ValueRoom(const TypeInfo& type) {
        if (type.GetOperations().size > sizeof _inPlace) _heap.reset(new std::byte[type.GetOperations().size]);
    }

    void* GetAddress() const { return _heap ? _heap.get() : _inPlace; }

private:
    std::unique_ptr<std::byte[]> _heap;
    alignas(16) mutable std::byte _inPlace[48];
};

/// A value of a type chosen at run time.
class TypedValue {
public:
    /// Starts as the type's default; handles start as none.
    explicit TypedValue(const TypeInfo& type);

    /// Throws `InvalidCast` for a value that does not fit.
    TypedValue(const TypeInfo& type, const Any& value);

    /// Takes over what `construct(memory)` builds.
    TypedValue(const TypeInfo& type, std::in_place_t, auto construct) : _type(type), _room(type) {
        construct(GetAddress());
    }

    TypedValue(const TypedValue&) = delete;
    ~TypedValue() { _type.GetOperations().destruct(GetAddress()); }

    void* GetAddress() const { return _room.GetAddress(); }
    Any Box() const { return _type.Box(GetAddress()); }

private:
    const TypeInfo& _type;
    ValueRoom _room;
};

/// Constructs a value in raw memory from a box; throws `InvalidCast`, with nothing constructed, if it does not fit.
void ConstructFrom(const TypeInfo& type, const Any& value, void* memory);
