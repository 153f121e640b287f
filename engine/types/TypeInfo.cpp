/*
 * Describes the program's types at run time and answers questions about them. `TypeBuilder::Make`
 * creates a type with its kind and operations, and lists it in the registry. `Register` may later
 * give it its names and members from a table row, after which it can be found by name or by native
 * record. Questions about members read `_members`. Fields and properties that take in the bases
 * are gathered at first use, so the bases must be registered by then. One mutex guards the
 * registry, while types and their member records are never freed, so pointers to them stay good.
 */
#include "engine/object/TypeInfo.h"

#include <cxxabi.h>

#include <map>
#include <mutex>
#include <typeindex>

#include "engine/types/Registration.h"
#include "engine/types/Types.h"

namespace Internal {

// What registration adds to a type. Pointers into `declaredFields`, `methods` and `constructors`
// are handed out and kept in `fields`, so these vectors must not grow or move once the type can be
// found.
struct TypeMembers {
    std::string module;
    std::string space;
    std::string fullName;
    const TypeInfo* outer = nullptr;
    std::vector<const TypeInfo*> interfaces;
    std::vector<FieldInfo> declaredFields;
    std::vector<MethodInfo> methods;
    std::vector<MethodInfo> constructors;
    std::vector<EnumMember> enumMembers;

    // These take in the bases, which may be registered later than this type, so they are gathered at first use.
    std::once_flag gathered;
    // The base's fields come first, then the type's own, without static ones.
    std::vector<const FieldInfo*> fields;
    std::vector<PropertyInfo> properties;
};

} // namespace Internal

namespace {

using Internal::TypeMembers;

/// The names that files, tools and logs use, in the order of `TypeKind`.
constexpr const char* BuiltInNames[] = {"Void",   "Boolean", "Char",  "SByte",  "Byte",   "Int16",  "UInt16",
                                        "Int32",  "UInt32",  "Int64", "UInt64", "Single", "Double", nullptr,
                                        "String", "String",  nullptr, nullptr,  "Any"};

// `everyType` has each type from the moment it is made, while the two maps have only what
// `Register` entered.
struct Registry {
    // Recursive because `AdoptBase` holds it while `Types::FindNearest` calls `Find`, which locks
    // it again.
    std::recursive_mutex mutex;
    std::vector<const TypeInfo*> everyType;
    std::map<std::string, const TypeInfo*> byName; // with "." for "+"
    std::unordered_map<std::type_index, const TypeInfo*> byNative;
};

// Never destructed, like the types themselves: static objects hold boxed values until the very end.
Registry& TheRegistry() {
    static auto* registry = new Registry;
    return *registry;
}

// The empty record that unregistered types share, so that accessors need no test for null. Nothing
// may be written to it, or the change would show in all those types.
TypeMembers& NoMembers() {
    static auto* members = new TypeMembers;
    return *members;
}

// "Space.Outer+Inner" becomes "Space.Outer.Inner", so that both ways of writing a nested type meet
// in one key.
std::string Dotted(std::string_view name) {
    std::string dotted(name);
    std::ranges::replace(dotted, '+', '.');
    return dotted;
}

/// The name of a type that the scanner has not seen, from the compiler's spelling.
std::string NameFromSpelling(std::string_view spelling) {
    std::string name(spelling);
    // This has to go before "::" is replaced, because it ends in "::" itself and would no longer
    // be found. "A::(anonymous namespace)::B" becomes "A::B" and then "A.B".
    constexpr std::string_view Anonymous = "(anonymous namespace)::";
    for (size_t at; (at = name.find(Anonymous)) != name.npos;) name.erase(at, Anonymous.size());
    for (size_t at; (at = name.find("::")) != name.npos;) name.replace(at, 2, ".");
    return name;
}

/// "Map<String, Int32>", "Callback<Void(Boolean)>".
std::string ComposedName(const TypeInfo& type, std::string_view family, std::string (TypeInfo::*name)() const) {
    // `name` is either `GetName` or `GetFullName`, and is applied to the inner types too, so the
    // whole text is in one style. The element is a map's value type or a callback's result type,
    // which is why the key goes in front and the parameters behind.
    std::string inner = (type.GetElement()->*name)();
    if (type.GetKey()) inner = (type.GetKey()->*name)() + ", " + inner;
    if (type.GetKind() == TypeKind::Callback) {
        std::vector<std::string> parameters;
        for (const ParameterInfo& parameter : type.GetParameters())
            parameters.push_back((parameter.type->*name)() + (parameter.byReference ? "&" : ""));
        inner += fmt::format("({})", fmt::join(parameters, ", "));
    }
    return fmt::format("{}<{}>", family, inner);
}

// An enum may have an element as well, but goes by a name of its own.
bool IsComposed(const TypeInfo& type) {
    return type.GetElement() && type.GetKind() != TypeKind::Enum;
}

/// The first base in the compiler's own records, which is the one that leads to `Object`.
const std::type_info* FirstNativeBase(const std::type_info& native) {
    // The C++ ABI has one record for a class with a single plain base and another for several or
    // virtual bases. A class without a base has neither, which ends the walk in `FindNearest`.
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&native)) return single->__base_type;
    const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&native);
    return several ? several->__base_info[0].__base_type : nullptr;
}

// For "SetVolume" this tries "GetVolume" and then "IsVolume", inherited ones included. The result
// must be exactly the type that the setter takes. Call it only for a method that passed
// `IsSetter`, since it cuts off three letters and reads the first parameter.
const MethodInfo* FindGetter(const TypeInfo& type, const MethodInfo& setter) {
    const std::string name(setter.GetName().substr(3));
    for (const char* verb : {"Get", "Is"})
        for (const MethodInfo* getter : type.FindMethods(verb + name))
            if (getter->IsPublic() && !getter->IsStatic() && getter->GetParameters().empty() &&
                getter->GetResult() == *setter.GetParameters()[0].type)
                return getter;
    return nullptr;
}

bool IsSetter(const MethodInfo& method) {
    return method.GetName().starts_with("Set") && method.IsPublic() && !method.IsStatic() &&
           method.GetParameters().size() == 1;
}

// Each parameter keeps the order of its row, which is the order in which arguments are matched to
// it.
std::vector<ParameterInfo> MakeParameters(std::span<const Internal::ParameterRow> rows) {
    std::vector<ParameterInfo> parameters;
    for (const Internal::ParameterRow& row : rows)
        parameters.push_back({.type = &row.type(),
                              .name = row.name,
                              .byReference = bool(row.flags & Internal::ByReference),
                              .out = bool(row.flags & Internal::OutOnly),
                              .plainObject = bool(row.flags & Internal::PlainObject),
                              .defaultValue = row.defaultValue});
    return parameters;
}

} // namespace

namespace Internal {

/// The one place that writes to types and their members.
class TypeBuilder {
public:
    // The type starts out unregistered, without a base and with the shared empty members. It is
    // filled in before it is listed, so a search through `everyType` does not meet it half made.
    static TypeInfo& Make(std::string_view spelling, TypeShape shape, const ValueOperations& operations) {
        auto* type = new TypeInfo;
        type->_spelling = spelling;
        type->_kind = shape.kind;
        type->_element = shape.element;
        type->_key = shape.key;
        type->_parameters = std::move(shape.parameters);
        type->_operations = operations;
        type->_members = &NoMembers();
        const std::scoped_lock lock(TheRegistry().mutex);
        TheRegistry().everyType.push_back(type);
        return *type;
    }

    // Turns a type that `Make` created into a registered one. The cast is sound because `Make`
    // allocates types as non-const objects.
    static void Register(const TypeRow& row) {
        auto& type = const_cast<TypeInfo&>(row.type());
        type._registered = true;
        type._interface = row.isInterface;
        // Only the address is taken, as the base itself may not be registered yet.
        type._base = row.base ? &row.base() : nullptr;
        type._cast = row.cast;

        // A record of its own has to replace the shared empty one before anything is written.
        TypeMembers& members = *(type._members = new TypeMembers);
        members.module = row.module;
        members.space = row.space;
        members.fullName = row.fullName;
        members.outer = row.outer ? &row.outer() : nullptr;
        for (const TypeGetter implemented : row.interfaces) members.interfaces.push_back(&implemented());
        for (const FieldRow& field : row.fields) members.declaredFields.push_back(MakeField(type, field));
        // `Append` numbers overloads in the order of the rows, so changing that order changes the
        // numbers.
        for (const MethodRow& method : row.methods) Append(members.methods, MakeMethod(type, method));
        for (const ConstructorRow& constructor : row.constructors)
            Append(members.constructors, MakeConstructor(type, constructor));
        for (const EnumRow& member : row.members) members.enumMembers.push_back({member.name, member.value});

        // The maps are written last, so whoever finds the type through them finds its members
        // filled in. A later type with the same dotted name takes over the entry.
        const std::scoped_lock lock(TheRegistry().mutex);
        TheRegistry().byName[Dotted(row.fullName)] = &type;
        TheRegistry().byNative[*row.native] = &type;
    }

    // Gives a type without a base the nearest registered class, starting from `native`. A base
    // that is already set stays. If none is found the base remains null, and a later call tries
    // again.
    static void AdoptBase(const TypeInfo& type, const std::type_info& native) {
        const std::scoped_lock lock(TheRegistry().mutex);
        if (!type._base) const_cast<TypeInfo&>(type)._base = Types::FindNearest(native);
    }

    /// A class that the scanner has not seen has the fields and properties of its base.
    static const TypeMembers& Gathered(const TypeInfo& type) {
        // Climbs to the nearest registered ancestor, or ends at the empty record if there is none.
        if (!type._registered) return type._base ? Gathered(*type._base) : NoMembers();
        TypeMembers& members = *type._members;
        // Threads that arrive during the first gathering wait for it. The result is final: a base
        // registered afterwards would not be taken in. Nothing called in here may ask for the
        // gathered members of the same type, or it would wait for itself; `FindGetter` keeps to
        // declared methods for that reason.
        std::call_once(members.gathered, [&] {
            if (type._base) {
                // The base gathers under its own flag first. The pointers copied here lead into
                // the base's record, which is never freed.
                members.fields = Gathered(*type._base).fields;
                members.properties = Gathered(*type._base).properties;
            }
            // Static fields are left out here but can still be reached through `GetDeclaredFields`
            // and `FindField`.
            for (const FieldInfo& field : members.declaredFields)
                if (!field.IsStatic()) members.fields.push_back(&field);
            // A property needs both halves: "SetVolume" with a matching "GetVolume" or "IsVolume"
            // gives "Volume". A setter without a getter gives nothing.
            for (const MethodInfo& setter : members.methods) {
                const MethodInfo* getter = IsSetter(setter) ? FindGetter(type, setter) : nullptr;
                const std::string_view name = setter.GetName().substr(getter ? 3 : 0);
                // The first entry of a name stays, so an overridden setter or a second overload
                // does not list the property twice.
                if (getter && std::ranges::count(members.properties, name, &PropertyInfo::GetName) == 0)
                    members.properties.emplace_back(name, *getter, setter);
            }
        });
        return members;
    }

private:
    static FieldInfo MakeField(const TypeInfo& type, const FieldRow& row) {
        FieldInfo field;
        field._name = row.name;
        field._type = &row.type();
        field._declaringType = &type;
        field._offset = row.offset;
        field._staticAddress = const_cast<void*>(row.staticAddress);
        field._public = row.flags & Public;
        field._readOnly = row.flags & ReadOnly;
        return field;
    }

    // Only copies the row. Classes that inherit from one class template may get the same
    // `_address` in different methods, so a method is told apart by its `MethodInfo` and not by
    // its address.
    static MethodInfo MakeMethod(const TypeInfo& type, const MethodRow& row) {
        MethodInfo method;
        method._name = row.name;
        method._declaringType = &type;
        method._result = &row.result();
        method._parameters = MakeParameters(row.parameters);
        method._calling = row.calling;
        method._address = reinterpret_cast<void*>(row.address);
        method._slot = row.slot;
        // `Replacements::Divert` subtracts this from the self pointer it receives to reach the
        // start of the instance.
        method._selfOffset = row.selfOffset;
        method._public = row.flags & Public;
        method._static = row.flags & Static;
        // On a method, `ReadOnly` means that it leaves its object unchanged.
        // `Replacements::Divert` then does not write a boxed struct back after the call.
        method._constant = row.flags & ReadOnly;
        method._replaceable = row.flags & Replaceable;
        method._resultIsPlainObject = row.flags & PlainObject;
        method._resultByAddress = row.flags & ResultByAddress;
        return method;
    }

    // A constructor is kept as a method whose result is its own type. It has `_construct` in place
    // of an address and calling data, and counts as public because its row has no flags.
    static MethodInfo MakeConstructor(const TypeInfo& type, const ConstructorRow& row) {
        MethodInfo constructor;
        constructor._name = ".ctor";
        constructor._declaringType = constructor._result = &type;
        constructor._parameters = MakeParameters(row.parameters);
        constructor._construct = row.construct;
        constructor._public = true;
        return constructor;
    }

    // The number is how many methods of that name came before: the first "Move" gets 0 and the
    // second gets 1. It must be counted before the method is added.
    static void Append(std::vector<MethodInfo>& methods, MethodInfo method) {
        method._overloadNumber = static_cast<int>(std::ranges::count(methods, method.GetName(), &MethodInfo::GetName));
        methods.push_back(std::move(method));
    }
};

// Rows reach the types they mention through getters and not through the registry, so a row does
// not depend on an earlier one.
Registrar::Registrar(std::span<const TypeRow> rows) {
    for (const TypeRow& row : rows) TypeBuilder::Register(row);
}

void AdoptBase(const TypeInfo& type, const std::type_info& native) {
    TypeBuilder::AdoptBase(type, native);
}

TypeInfo& MakeType(std::string_view spelling, TypeShape shape, const ValueOperations& operations) {
    return TypeBuilder::Make(spelling, std::move(shape), operations);
}

// A value of a class type is a handle to an object, not the object, so class types made here share
// the operations of `RefBase`.
TypeInfo& MakeClassType(std::string_view spelling) {
    return MakeType(spelling, {TypeKind::Class}, HandleOperations());
}

ValueOperations HandleOperations() {
    return OperationsOf<RefBase>();
}

// The first call makes all built-in types at once, and later calls only read the table. A kind
// without a name in `BuiltInNames` has no type here and must not be asked for.
TypeInfo& BuiltInType(TypeKind kind) {
    static const auto types =
        []<class... T>(std::tuple<T...>*) {
            std::array<TypeInfo*, std::size(BuiltInNames)> made{};
            const auto make = [&](TypeKind kind, const ValueOperations& operations) {
                made[size_t(kind)] = &MakeType(BuiltInNames[size_t(kind)], {kind}, operations);
            };
            // Void gets operations that do nothing, so that storage for a result can be set up and
            // cleared in the same way when there is no result.
            make(TypeKind::Void, {.construct = [](void*) {}, .destruct = [](void*) {}});
            (make(PlainKindOf<T>(), OperationsOf<T>()), ...);
            return made;
        }(static_cast<std::tuple<bool, char16_t, int8_t, uint8_t, int16_t, uint16_t, int32_t, uint32_t, int64_t,
                                 uint64_t, float, double, String, std::string, Any>*>(nullptr));
    return *types[size_t(kind)];
}

} // namespace Internal

std::string TypeInfo::GetName() const {
    if (IsComposed(*this)) return ComposedName(*this, _spelling, &TypeInfo::GetName);
    const std::string fullName = GetFullName();
    // The search for the last separator starts at "<" and goes backwards, so dots in template
    // arguments do not count: "Game.Pool<Game.Shot>" gives "Pool<Game.Shot>". Without a separator,
    // `npos` + 1 is 0 and the whole name stays.
    return fullName.substr(fullName.find_last_of(".+", fullName.find('<')) + 1);
}

std::string TypeInfo::GetFullName() const {
    if (IsComposed(*this)) return ComposedName(*this, _spelling, &TypeInfo::GetFullName);
    return _registered ? _members->fullName : NameFromSpelling(_spelling);
}

// Empty for an unregistered type, as is the module.
const std::string& TypeInfo::GetNamespace() const {
    return _members->space;
}

const std::string& TypeInfo::GetModule() const {
    return _members->module;
}

const TypeInfo* TypeInfo::GetOuter() const {
    return _members->outer;
}

// Only those that the type itself declares; `IsA` and `FindMethods` reach the inherited ones
// through the base.
std::span<const TypeInfo* const> TypeInfo::GetInterfaces() const {
    return _members->interfaces;
}

bool TypeInfo::IsA(const TypeInfo& other) const {
    if (this == &other || (_base && _base->IsA(other))) return true;
    // Interfaces are searched only if `other` is one. The recursion also covers interfaces that
    // extend others.
    return other._interface &&
           std::ranges::any_of(GetInterfaces(), [&](const TypeInfo* implemented) { return implemented->IsA(other); });
}

// The first call gathers the list, which does not change afterwards, so the span stays good.
std::span<const FieldInfo* const> TypeInfo::GetFields() const {
    return Internal::TypeBuilder::Gathered(*this).fields;
}

std::span<const FieldInfo> TypeInfo::GetDeclaredFields() const {
    return _members->declaredFields;
}

std::span<const MethodInfo> TypeInfo::GetDeclaredMethods() const {
    return _members->methods;
}

// Constructors are not inherited, so an unregistered class has none even if its base has some.
std::span<const MethodInfo> TypeInfo::GetConstructors() const {
    return _members->constructors;
}

std::span<const PropertyInfo> TypeInfo::GetProperties() const {
    return Internal::TypeBuilder::Gathered(*this).properties;
}

// The type's own fields are searched first, so a field hides one of the same name in a base.
// Unlike `GetFields`, this finds static fields too.
const FieldInfo* TypeInfo::FindField(std::string_view name) const {
    for (const FieldInfo& field : GetDeclaredFields())
        if (field.GetName() == name) return &field;
    return _base ? _base->FindField(name) : nullptr;
}

const PropertyInfo* TypeInfo::FindProperty(std::string_view name) const {
    for (const PropertyInfo& property : GetProperties())
        if (property.GetName() == name) return &property;
    return nullptr;
}

// The order matters: own methods, then the base's, then those of the interfaces. `ChooseOverload`
// keeps the first of equally good ones, so an override wins over what it overrides. A method may
// appear twice if an interface is reached by two ways.
std::vector<const MethodInfo*> TypeInfo::FindMethods(std::string_view name) const {
    std::vector<const MethodInfo*> found;
    for (const MethodInfo& method : GetDeclaredMethods())
        if (method.GetName() == name) found.push_back(&method);
    if (_base) std::ranges::copy(_base->FindMethods(name), std::back_inserter(found));
    for (const TypeInfo* implemented : GetInterfaces())
        std::ranges::copy(implemented->FindMethods(name), std::back_inserter(found));
    return found;
}

std::span<const EnumMember> TypeInfo::GetEnumMembers() const {
    return _members->enumMembers;
}

// If several members have the same value, the first one declared is given.
const EnumMember* TypeInfo::FindEnumMember(int64_t value) const {
    const auto found = std::ranges::find(_members->enumMembers, value, &EnumMember::value);
    return found != _members->enumMembers.end() ? &*found : nullptr;
}

const EnumMember* TypeInfo::FindEnumMember(std::string_view name) const {
    const auto found = std::ranges::find(_members->enumMembers, name, &EnumMember::name);
    return found != _members->enumMembers.end() ? &*found : nullptr;
}

// Without arguments, a parameterless constructor is tried first, then the plain default value.
// What is left goes through `ChooseOverload`, which can still pick a constructor whose parameters
// all have defaults.
Any TypeInfo::Create(std::span<Any> arguments) const {
    if (arguments.empty()) {
        for (const MethodInfo& constructor : GetConstructors())
            if (constructor.GetParameters().empty()) return constructor.Invoke(nullptr);
        // Classes are kept out because their operations would make only an empty handle and no
        // object.
        if (_kind != TypeKind::Class && _operations.construct)
            return TypedValue(*this, std::in_place, _operations.construct).Box();
    }
    std::vector<const MethodInfo*> constructors;
    for (const MethodInfo& constructor : GetConstructors()) constructors.push_back(&constructor);
    if (const MethodInfo* chosen = ChooseOverload(constructors, arguments)) return chosen->Invoke(nullptr, arguments);
    throw MissingMember(fmt::format("{} has no constructor for these {} arguments", GetFullName(), arguments.size()));
}

// A class is reached at the object's own address. An interface can lie elsewhere within the
// object, so only the registered cast can find it. Null in gives null out, as does a type that has
// neither way.
void* TypeInfo::Cast(Object* object) const {
    if (!object) return nullptr;
    if (!_interface && object->GetType().IsA(*this)) return object;
    return _cast ? _cast(object) : nullptr;
}

const TypeInfo* Types::Find(std::string_view fullName) {
    // Makes sure that the built-in types are listed. It has to come before the lock: a thread
    // making them waits for the mutex in `Make`, and would wait forever for one that held the
    // mutex and waited for them.
    Internal::BuiltInType(TypeKind::Void);
    const std::scoped_lock lock(TheRegistry().mutex);
    const std::string dotted = Dotted(fullName);
    if (const auto found = TheRegistry().byName.find(dotted); found != TheRegistry().byName.end()) return found->second;
    // Built-in and composed types are made without an entry in `byName`, so their names are
    // written out and compared. The cheap test on the left spares most of that work.
    for (const TypeInfo* type : TheRegistry().everyType) {
        const bool builtIn = type->GetKind() <= TypeKind::Any && type->GetKind() != TypeKind::Enum;
        if ((IsComposed(*type) ? dotted.ends_with('>') : builtIn) && Dotted(type->GetFullName()) == dotted) return type;
    }
    return nullptr;
}

const TypeInfo* Types::Find(const std::type_info& native) {
    const std::scoped_lock lock(TheRegistry().mutex);
    const auto found = TheRegistry().byNative.find(native);
    return found != TheRegistry().byNative.end() ? found->second : nullptr;
}

// Starts with the class itself. If C derives from B and B from A, and only A is registered, the
// answer for C is A.
const TypeInfo* Types::FindNearest(const std::type_info& native) {
    for (const std::type_info* level = &native; level; level = FirstNativeBase(*level))
        if (const TypeInfo* type = Find(*level)) return type;
    return nullptr;
}

// A copy, so the caller can go through it without the lock while more types are registered. Types
// without an entry in `byName`, such as lists and callbacks, are missing.
std::vector<const TypeInfo*> Types::GetAll() {
    const std::scoped_lock lock(TheRegistry().mutex);
    std::vector<const TypeInfo*> types;
    for (const auto& [name, type] : TheRegistry().byName) types.push_back(type);
    return types;
}
