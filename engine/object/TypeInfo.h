#pragma once

#include <optional>
#include <span>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/Map.h"
#include "engine/object/String.h"

class Error;
class FieldInfo;
class MethodInfo;
class PropertyInfo;

/// How the values of a type are stored.
enum class TypeKind : uint8_t {
    Void,
    Bool,
    Char, // one UTF-16 unit
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Enum, // the element type is the underlying number
    String,
    StdString, // boxes as a String, and takes none as empty
    Optional,  // boxes as its element, or as none
    Weak,      // boxes as its element, or as none
    Any,
    Struct,   // any other value; one that the scanner has not seen has no members
    Class,    // a value is a Ref to an object of the class or interface
    List,     // a value is a Ref to an UntypedList; an Event is a list of callbacks
    Map,      // a value is a Ref to an UntypedMap
    Callback, // a value is a Ref to a CallbackBody
};

/// Marks a by-reference parameter that the method only writes. Scripts get it as a further result.
template <class T>
using Out = T&;

struct ParameterInfo {
    const TypeInfo* type = nullptr;
    const char* name = "";
    bool byReference = false; // the caller sees what the callee writes
    bool out = false;
    bool plainObject = false; // declared as a plain reference or pointer to the object, not as a Ref
    Any (*defaultValue)() = nullptr;
};

struct EnumMember {
    std::string name;
    int64_t value;
};

namespace Internal {

/// What must be compiled for a type so that code without templates can handle its values.
struct ValueOperations {
    size_t size = 0;
    void (*construct)(void* at) = nullptr;
    void (*copy)(void* at, const void* from) = nullptr;
    void (*assign)(void* to, const void* from) = nullptr;
    void (*destruct)(void* at) = nullptr;
    bool (*equal)(const void* a, const void* b) = nullptr;
    void* (*content)(void* optional, bool make) = nullptr;
    void (*raise)(const void* error) = nullptr;
};

struct TypeMembers;
class TypeBuilder;

/// Gives a class that the scanner never saw, such as one local to a source file, its nearest registered base.
void AdoptBase(const TypeInfo& type, const std::type_info& native);

} // namespace Internal

/// One type, known at run time. There is one per type for the whole run, so they are compared by address.
///
/// `TypeOf<T>()` gives it for any type; names, bases and members are there for what the scanner has read.
/// The members' own classes are in engine/types/Members.h, the search by name in engine/types/Types.h.
class TypeInfo {
public:
    TypeInfo(const TypeInfo&) = delete;
    bool operator==(const TypeInfo& other) const { return this == &other; }

    TypeKind GetKind() const { return _kind; }
    bool IsNumber() const { return _kind >= TypeKind::Int8 && _kind <= TypeKind::Double; }
    bool IsInteger() const { return _kind >= TypeKind::Int8 && _kind <= TypeKind::UInt64; }
    bool IsScalar() const { return _kind >= TypeKind::Bool && _kind <= TypeKind::Enum; }
    bool IsHandle() const { return _kind >= TypeKind::Class; }
    bool IsRegistered() const { return _registered; }
    bool IsInterface() const { return _interface; }

    /// "Inner", "Int32", "List<String>": never the compiler's spelling.
    std::string GetName() const;

    /// "Space.Outer+Inner".
    std::string GetFullName() const;
    const std::string& GetNamespace() const;

    /// "Game" or "Engine"; empty for numbers, texts, lists and the like.
    const std::string& GetModule() const;

    /// The type that this one is nested in, or null.
    const TypeInfo* GetOuter() const;

    /// Class templates among the bases are left out: their members count as the derived class's own.
    const TypeInfo* GetBase() const { return _base; }
    std::span<const TypeInfo* const> GetInterfaces() const;

    /// Whether this is `other`, derives from it or implements it.
    bool IsA(const TypeInfo& other) const;

    /// A list's items, a map's values, a callback's result, what an optional or a weak link holds, an enum's number.
    const TypeInfo* GetElement() const { return _element; }
    const TypeInfo* GetKey() const { return _key; }
    std::span<const ParameterInfo> GetParameters() const { return _parameters; }

    /// The fields of an instance, those of the bases first, each class's in the order of declaration.
    std::span<const FieldInfo* const> GetFields() const;

    /// What the type itself declares, static or not, public or not, in the order of declaration.
    std::span<const FieldInfo> GetDeclaredFields() const;
    std::span<const MethodInfo> GetDeclaredMethods() const;
    std::span<const MethodInfo> GetConstructors() const;

    /// Public pairs of `GetX()` or `IsX()` and `SetX(value)`, those of the bases first.
    std::span<const PropertyInfo> GetProperties() const;

    /// These look in the bases too, nearest first, and give null or nothing for an unknown name.
    const FieldInfo* FindField(std::string_view name) const;
    const PropertyInfo* FindProperty(std::string_view name) const;
    std::vector<const MethodInfo*> FindMethods(std::string_view name) const;

    /// In the order of declaration.
    std::span<const EnumMember> GetEnumMembers() const;

    /// The first member with this value or the member of this exact name; null when there is none.
    const EnumMember* FindEnumMember(int64_t value) const;
    const EnumMember* FindEnumMember(std::string_view name) const;

    /// A new object, struct, list or map, through the constructor that fits. Throws `MissingMember` if none does.
    Any Create(std::span<Any> arguments = {}) const;

    /// The value that stands at an address.
    Any Box(const void* address) const;

    /// Assigns to the value at an address. Numbers and enums convert as in `Any::As`, and none goes where none can
    /// stand. Gives false, and changes nothing, for a value that does not fit.
    bool TryUnbox(const Any& value, void* address) const;

    /// The same, but throws `InvalidCast`.
    void Unbox(const Any& value, void* address) const;

    /// Where the methods of this class or interface find `this` in an object; null when the object is not one.
    void* Cast(Object* object) const;

    const Internal::ValueOperations& GetOperations() const { return _operations; }

private:
    friend class Internal::TypeBuilder;

    TypeInfo() = default;

    TypeKind _kind = TypeKind::Void;
    bool _registered = false;
    bool _interface = false;
    std::string_view _spelling;
    const TypeInfo* _base = nullptr;
    const TypeInfo* _element = nullptr;
    const TypeInfo* _key = nullptr;
    std::vector<ParameterInfo> _parameters;
    Internal::ValueOperations _operations;
    void* (*_cast)(Object*) = nullptr;
    Internal::TypeMembers* _members = nullptr;
};

template <class T>
const TypeInfo& TypeOf();

namespace Internal {

struct TypeShape {
    TypeKind kind;
    const TypeInfo* element = nullptr;
    const TypeInfo* key = nullptr;
    std::vector<ParameterInfo> parameters = {};
};

TypeInfo& MakeType(std::string_view spelling, TypeShape shape, const ValueOperations& operations);

/// Those of every `Ref`, which all look alike; `construct` leaves none.
ValueOperations HandleOperations();

template <class T>
constexpr ValueOperations OperationsOf() {
    ValueOperations operations{.size = sizeof(T), .destruct = [](void* at) { static_cast<T*>(at)->~T(); }};
    if constexpr (std::is_default_constructible_v<T>) operations.construct = [](void* at) { ::new (at) T(); };
    if constexpr (std::is_copy_constructible_v<T>)
        operations.copy = [](void* at, const void* from) { ::new (at) T(*static_cast<const T*>(from)); };
    if constexpr (std::is_copy_assignable_v<T>)
        operations.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (std::is_base_of_v<std::exception, T>)
        operations.raise = [](const void* error) { throw *static_cast<const T*>(error); };
    // The standard containers claim to be comparable whatever they hold, so only plain structs are asked.
    if constexpr (!requires { typename T::value_type; })
        if constexpr (requires(const T& value) { value.operator==(value); })
            operations.equal = [](const void* a, const void* b) {
                return *static_cast<const T*>(a) == *static_cast<const T*>(b);
            };
    return operations;
}

template <class T>
constexpr TypeKind PlainKindOf() {
    if constexpr (std::is_same_v<T, bool>) return TypeKind::Bool;
    else if constexpr (std::is_same_v<T, char16_t>) return TypeKind::Char;
    else if constexpr (std::is_integral_v<T>)
        return TypeKind(int(TypeKind::Int8) + 2 * __builtin_ctz(sizeof(T)) + std::is_unsigned_v<T>);
    else if constexpr (std::is_same_v<T, float>) return TypeKind::Float;
    else if constexpr (std::is_same_v<T, double>) return TypeKind::Double;
    else if constexpr (std::is_same_v<T, String>) return TypeKind::String;
    else if constexpr (std::is_same_v<T, std::string>) return TypeKind::StdString;
    else if constexpr (std::is_same_v<T, Any>) return TypeKind::Any;
    else return TypeKind::Struct;
}

/// Numbers, texts, `Any` and void exist once, whichever of C++'s names for them is used.
TypeInfo& BuiltInType(TypeKind kind);

/// An object of a class with identity, or of an interface, as opposed to a value.
template <class T>
concept HasIdentity = std::is_base_of_v<Object, T> || std::is_abstract_v<T>;

template <class T>
ParameterInfo ParameterOf() {
    constexpr bool writable = std::is_lvalue_reference_v<T> && !std::is_const_v<std::remove_reference_t<T>>;
    using Value = std::remove_cvref_t<T>;
    return {
        .type = &TypeOf<Value>(), .byReference = writable && !HasIdentity<Value>, .plainObject = HasIdentity<Value>};
}

template <class T>
struct Describe {
    static TypeInfo& Type() {
        if constexpr (HasIdentity<T>) return ClassType<T>();
        else if constexpr (std::is_enum_v<T>)
            return MakeType(SpellingOf<T>(), {TypeKind::Enum, &TypeOf<std::underlying_type_t<T>>()},
                            TypeOf<std::underlying_type_t<T>>().GetOperations());
        else if constexpr (PlainKindOf<T>() != TypeKind::Struct) return BuiltInType(PlainKindOf<T>());
        else return MakeType(SpellingOf<T>(), {TypeKind::Struct}, OperationsOf<T>());
    }
};

template <>
struct Describe<void> {
    static TypeInfo& Type() { return BuiltInType(TypeKind::Void); }
};

template <class T>
struct Describe<Ref<T>> {
    static TypeInfo& Type() { return ClassType<T>(); }
};

template <class T>
struct Describe<Weak<T>> {
    static TypeInfo& Type() { return MakeType("Weak", {TypeKind::Weak, &ClassType<T>()}, OperationsOf<WeakBase>()); }
};

template <class T>
struct Describe<std::optional<T>> {
    static TypeInfo& Type() {
        ValueOperations operations = OperationsOf<std::optional<T>>();
        operations.content = [](void* address, bool make) -> void* {
            auto& optional = *static_cast<std::optional<T>*>(address);
            if (make && !optional) optional = T();
            return optional ? &*optional : nullptr;
        };
        return MakeType("Nullable", {TypeKind::Optional, &TypeOf<T>()}, operations);
    }
};

template <class Handle>
ValueOperations CollectionOperations() {
    ValueOperations operations = HandleOperations();
    operations.construct = [](void* at) { ::new (at) Handle(); };
    return operations;
}

template <class T>
struct Describe<List<T>> {
    static TypeInfo& Type() {
        return MakeType("List", {TypeKind::List, &TypeOf<T>()}, CollectionOperations<List<T>>());
    }
};

template <class K, class V>
struct Describe<Map<K, V>> {
    static TypeInfo& Type() {
        return MakeType("Map", {TypeKind::Map, &TypeOf<V>(), &TypeOf<K>()}, CollectionOperations<Map<K, V>>());
    }
};

template <class Result, class... Parameters>
struct Describe<Callback<Result(Parameters...)>> {
    static TypeInfo& Type() {
        return MakeType("Callback", {TypeKind::Callback, &TypeOf<Result>(), nullptr, {ParameterOf<Parameters>()...}},
                        HandleOperations());
    }
};

template <class Signature>
struct Describe<Event<Signature>> {
    static const TypeInfo& Type() { return TypeOf<List<Callback<Signature>>>(); }
};

} // namespace Internal

/// A class and a `Ref` to it are one type here; `TypeOf<Ref<T>>()` also works where `T` is merely declared.
template <class T>
const TypeInfo& TypeOf() {
    static const TypeInfo& type = Internal::Describe<std::remove_cv_t<T>>::Type();
    return type;
}
