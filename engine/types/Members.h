#pragma once

#include "engine/object/Any.h"

/// One field of a class or struct. An owner is an object, a boxed struct (changed in its box), or none if static.
class FieldInfo {
public:
    /// Without the underscore that a field named like a C++ keyword ends in.
    const std::string& GetName() const { return _name; }
    const TypeInfo& GetType() const { return *_type; }
    const TypeInfo& GetDeclaringType() const { return *_declaringType; }
    bool IsPublic() const { return _public; }
    bool IsStatic() const { return _staticAddress != nullptr; }
    bool IsReadOnly() const { return _readOnly; }

    Any Get(const Any& owner) const;

    /// As `Get`, for code that may go on to add a handler: an event has no list before its first, and gets one here.
    Any Reach(const Any& owner) const;

    /// Throws `InvalidCast` for a value that does not fit.
    void Set(const Any& owner, const Any& value) const;

    /// Where the field stands in an owner; throws when the owner is none or of another class.
    void* GetAddress(const Any& owner) const;

    /// The same without a check, from the start of an `Object` or a struct.
    void* AddressIn(void* instance) const { return static_cast<std::byte*>(instance) + _offset; }

private:
    friend class Internal::TypeBuilder;

    std::string _name;
    const TypeInfo* _type = nullptr;
    const TypeInfo* _declaringType = nullptr;
    size_t _offset = 0;
    void* _staticAddress = nullptr;
    bool _public = false;
    bool _readOnly = false;
};

/// Which body a call reaches.
enum class Dispatch {
    Virtual,  // what `object->Method()` would run
    Direct,   // this class's own method, as in a call to a base; a replacement of it counts
    Original, // this class's compiled body, past any replacement
};

namespace Internal {

/// The compiled code for one way of passing arguments, shared by all methods that pass theirs alike.
/// `arguments` holds `this`, if there is one, and then the address of each argument. `result` is raw memory.
struct Calling {
    void (*call)(void* function, void* const* arguments, void* result);
    void* entry;
};

} // namespace Internal

/// One method or constructor.
class MethodInfo {
public:
    /// ".ctor" for a constructor.
    std::string_view GetName() const { return _name; }
    const TypeInfo& GetDeclaringType() const { return *_declaringType; }
    const TypeInfo& GetResult() const { return *_result; }
    std::span<const ParameterInfo> GetParameters() const { return _parameters; }
    bool IsPublic() const { return _public; }
    bool IsStatic() const { return _static; }
    bool IsConstant() const { return _constant; }
    bool IsVirtual() const { return _slot >= 0; }
    bool IsConstructor() const { return _construct != nullptr; }

    /// Counts the methods of one name in one class from 0, in the order of declaration.
    int GetOverloadNumber() const { return _overloadNumber; }

    /// The base's or the interface's method that this one overrides, or null.
    const MethodInfo* GetOverridden() const;

    /// False for one that is only declared, or abstract.
    bool HasBody() const { return _address || _construct; }

    /// Whether `Replacements` can take it over: true for the game's methods with a body in a source file.
    bool IsReplaceable() const { return _replaceable && _address; }

    /// "Int32 Shop.GetPrice(Int32, String)".
    std::string ToString() const;

    /// `self` is none for a static method or a constructor. Missing arguments take their defaults; by-reference
    /// ones come back in `arguments`. Throws `InvalidCast` or `ArgumentError` for arguments that do not fit; an
    /// error of the method itself arrives as it was thrown.
    Any Invoke(const Any& self, std::span<Any> arguments = {}, Dispatch dispatch = Dispatch::Virtual) const;

    /// The code that a call of this method of an object would run.
    const void* FindBodyFor(const Any& self, Dispatch dispatch) const;

private:
    friend class Internal::TypeBuilder;
    friend class PropertyInfo;
    friend class Replacements;

    void* FindBody(void* self, Dispatch dispatch) const;

    /// For a method of one parameter or none. `result` is raw memory.
    void CallUnboxed(Object& self, void* argument, void* result) const;

    const char* _name = "";
    const TypeInfo* _declaringType = nullptr;
    const TypeInfo* _result = nullptr;
    std::vector<ParameterInfo> _parameters;
    const Internal::Calling* _calling = nullptr;
    void* _address = nullptr;
    Any (*_construct)(void* const* arguments) = nullptr;
    int _slot = -1;
    int _selfOffset = 0; // of the base that declares the method, when that is not the first
    int _overloadNumber = 0;
    bool _public = false;
    bool _static = false;
    bool _constant = false;
    bool _replaceable = false;
    bool _resultIsPlainObject = false;
    bool _resultByAddress = false;
};

/// A public pair of `GetX()` or `IsX()` and `SetX(value)`, under the name X. This is how templates and tools reach
/// the state of the engine's components.
class PropertyInfo {
public:
    PropertyInfo(std::string_view name, const MethodInfo& getter, const MethodInfo& setter)
        : _name(name), _getter(&getter), _setter(&setter) {}

    std::string_view GetName() const { return _name; }
    const TypeInfo& GetType() const { return _getter->GetResult(); }

    Any Get(const Any& owner) const { return _getter->Invoke(owner); }
    void Set(const Any& owner, Any value) const { _setter->Invoke(owner, {&value, 1}); }

    // The same without boxes, for numbers and structs that change in every frame. `Read` constructs in raw memory;
    // `Write` may move from the value.
    void Read(Object& owner, void* room) const;
    void Write(Object& owner, void* value) const;

private:
    std::string_view _name;
    const MethodInfo* _getter;
    const MethodInfo* _setter;
};
