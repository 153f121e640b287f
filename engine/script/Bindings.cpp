/*
 * Lets Lua scripts use the engine's types and values by name. Values travel as boxes and types as
 * objects of their own, each with a metatable whose functions look members up in the type
 * information and pass calls, conversions and collections on to helpers. The global table gets a
 * lookup that turns unknown names into types or nested namespace tables and stores what it finds.
 * Mistakes of a script are thrown as C++ exceptions, so each function is registered through
 * Bridged. OpenBindings sets all this up for one Lua state.
 */
#include "engine/script/Bindings.h"

#include <set>

#include "engine/script/Calls.h"
#include "engine/script/Collections.h"
#include "engine/script/Places.h"
#include "engine/types/Types.h"

namespace Internal {

namespace {

// Metamethods find the box or the type at index 1, the member's name at 2 and a value to assign at 3.

Any ValueOf(lua_State* lua) {
    const Box* box = BoxAt(lua, 1);
    if (!box) throw NullReference();
    return box->value;
}

std::string_view MemberName(lua_State* lua, const TypeInfo& type) {
    // The type is tested exactly because lua_isstring also accepts numbers, and lua_tostring would
    // turn the number on the stack into text. The view points into Lua's own string, so it holds
    // while that stays at index 2.
    if (lua_type(lua, 2) == LUA_TSTRING) return lua_tostring(lua, 2);
    throw MissingMember(fmt::format("{}{} has no member {}", PlaceIn(lua), type.GetFullName(), DescribeValue(lua, 2)));
}

MissingMember CannotAssign(lua_State* lua, const TypeInfo& type) {
    return MissingMember(
        fmt::format("{}{} has no member {} to assign to", PlaceIn(lua), type.GetFullName(), MemberName(lua, type)));
}

void PushField(lua_State* lua, const FieldInfo& field, const Any& owner) {
    Push(lua, field.Reach(owner));
    // The place is the owner at index 1 and the field's name at index 2. A read-only field gets
    // none, as nothing may be written back to it.
    if (!field.IsReadOnly()) RememberPlace(lua, 1, 2);
}

/// For an enum member or a number of a stated type.
void PushPlainNumber(lua_State* lua, const Any& value) {
    // An enum member is turned into its integer; a number is pushed as it is.
    Push(lua, value.GetType()->IsNumber() ? value : Any(value.To<int64_t>()));
}

int IndexBox(lua_State* lua) {
    const Any value = ValueOf(lua);
    const TypeInfo& type = *value.GetType();
    // Lists and maps go first because their index is a position or a key, not a member's name.
    if (type.GetKind() == TypeKind::List) return IndexList(lua);
    if (type.GetKind() == TypeKind::Map) return IndexMap(lua);

    const std::string_view name = MemberName(lua, type);
    // The comparison relies on the order of TypeKind, in which the plain numbers and Enum come
    // first. Names that are neither field nor property end up in PushMethod, including those that
    // do not exist.
    if (type.GetKind() <= TypeKind::Enum && name == "Value") PushPlainNumber(lua, value);
    else if (const FieldInfo* field = type.FindField(name)) PushField(lua, *field, value);
    else if (const PropertyInfo* property = type.FindProperty(name)) Push(lua, property->Get(value));
    else PushMethod(lua, type, name, CallForm::OnValue);
    return 1;
}

int AssignInBox(lua_State* lua) {
    const TypeInfo& type = *ValueOf(lua).GetType();
    if (type.GetKind() == TypeKind::List) return AssignInList(lua);
    if (type.GetKind() == TypeKind::Map) return AssignInMap(lua);

    const auto assign = [&](const auto& member) {
        // Converted before the owner is touched, so a value of the wrong type throws and changes
        // nothing.
        const Any value = Convert(lua, 3, member.GetType());
        ChangeInPlace(lua, 1, [&](const Any& owner) { member.Set(owner, value); });
        return 0;
    };
    const std::string_view name = MemberName(lua, type);
    // A read-only field does not end the search: a property may still take the name, and otherwise
    // the error below is thrown.
    if (const FieldInfo* field = type.FindField(name); field && !field->IsReadOnly()) return assign(*field);
    if (const PropertyInfo* property = type.FindProperty(name)) return assign(*property);
    throw CannotAssign(lua, type);
}

int CallBox(lua_State* lua) {
    const Any value = ValueOf(lua);
    if (value.GetType()->GetKind() == TypeKind::Callback) return CallCallback(lua, value);
    if (IsCallbackList(*value.GetType())) return RaiseEvent(lua);
    throw InvalidCast(fmt::format("{}{} cannot be called", PlaceIn(lua), DescribeValue(lua, 1)));
}

int AreEqual(lua_State* lua) {
    const Box* left = BoxAt(lua, 1);
    const Box* right = BoxAt(lua, 2);
    // Lua may call this with something else than a box on one side, which then counts as unequal.
    lua_pushboolean(lua, left && right && left->value == right->value);
    return 1;
}

/// Enum members compare by their numbers, with each other and with plain numbers.
template <int Comparison>
int Compare(lua_State* lua) {
    // Both operands are pushed as plain numbers, so lua_compare does not come back to this
    // metamethod. A member of value 2 against the number 3 compares 2 with 3. What cannot be
    // converted to a number throws.
    for (const int index : {1, 2}) {
        const Box* box = BoxAt(lua, index);
        if (box && box->value.GetType()->GetKind() <= TypeKind::Enum) PushPlainNumber(lua, box->value);
        else Push(lua, Convert(lua, index, TypeOf<double>()));
    }
    lua_pushboolean(lua, lua_compare(lua, -2, -1, Comparison));
    return 1;
}

int ToText(lua_State* lua) {
    Push(lua, Read(lua, 1).ToString().Str());
    return 1;
}

int Join(lua_State* lua) {
    // Turns boxes into text through their `__tostring`, and leaves the operands themselves alone.
    // Two strings are then on top, so lua_concat does not call `__concat` again.
    luaL_tolstring(lua, 1, nullptr);
    luaL_tolstring(lua, 2, nullptr);
    lua_concat(lua, 2);
    return 1;
}

int Collect(lua_State* lua) {
    // The box is emptied rather than destroyed, as another finaliser may still reach it. The old
    // value dies after the box is already empty, so code run by its destructor does not find it
    // half gone.
    if (Box* box = BoxAt(lua, 1)) (void)std::exchange(*box, {});
    return 0;
}

const FieldInfo* FindStaticField(const TypeInfo& type, std::string_view name) {
    const FieldInfo* field = type.FindField(name);
    // An instance field needs an owner, which a type cannot supply, so it counts as not found.
    return field && field->IsStatic() ? field : nullptr;
}

const TypeInfo* FindNestedType(const TypeInfo& outer, std::string_view name) {
    // Nested types are listed as "Outer+Inner". If the type itself has none of that name, its
    // bases are tried: `Derived.Kind` looks for "Derived+Kind" and then "Base+Kind".
    const TypeInfo* nested = Types::Find(fmt::format("{}+{}", outer.GetFullName(), name));
    return nested || !outer.GetBase() ? nested : FindNestedType(*outer.GetBase(), name);
}

int IndexType(lua_State* lua) {
    const TypeInfo& type = *TypeAt(lua, 1);
    const std::string_view name = MemberName(lua, type);
    if (const EnumMember* member = type.FindEnumMember(name)) Push(lua, Any::FromInteger(type, member->value));
    else if (const FieldInfo* field = FindStaticField(type, name)) PushField(lua, *field, nullptr);
    else if (const TypeInfo* nested = type.FindMethods(name).empty() ? FindNestedType(type, name) : nullptr)
        PushType(lua, *nested);
    else PushMethod(lua, type, name, CallForm::OnType);
    return 1;
}

int AssignInType(lua_State* lua) {
    const TypeInfo& type = *TypeAt(lua, 1);
    const FieldInfo* field = FindStaticField(type, MemberName(lua, type));
    if (!field || field->IsReadOnly()) throw CannotAssign(lua, type);
    // Static fields have no owner, hence the null.
    field->Set(nullptr, Convert(lua, 3, field->GetType()));
    return 0;
}

int CallType(lua_State* lua) {
    return Construct(lua, *TypeAt(lua, 1));
}

// True if a type lives in this namespace or deeper: with "Game.UI." in the set, "Game" matches
// although no type is directly in it. The added dot keeps "Ga" from matching. The set is gathered
// at the first call, so types added later are not seen. The empty name is ruled out because types
// without a namespace put a bare "." into the set.
bool IsNamespace(const std::string& name) {
    static const std::set<std::string> spaces = [] {
        std::set<std::string> found;
        for (const TypeInfo* type : Types::GetAll()) found.insert(type->GetNamespace() + ".");
        return found;
    }();
    const auto next = spaces.lower_bound(name + ".");
    return !name.empty() && next != spaces.end() && next->starts_with(name + ".");
}

void MakeNamespace(lua_State* lua, const std::string& prefix);

int IndexNamespace(lua_State* lua) {
    // Returning no value reads as nil in the script, so an unknown global is nil as in plain Lua.
    if (!lua_istable(lua, 1) || lua_type(lua, 2) != LUA_TSTRING) return 0;
    // The upvalue holds the prefix with its dot: "Game." and "UI" give "Game.UI".
    const std::string name = fmt::format("{}{}", lua_tostring(lua, lua_upvalueindex(1)), lua_tostring(lua, 2));
    if (const TypeInfo* type = Types::Find(name)) {
        PushType(lua, *type);
    } else if (IsNamespace(name)) {
        lua_newtable(lua);
        MakeNamespace(lua, name + ".");
    } else {
        return 0;
    }
    // Stores the result under the name, so the next access finds it without this function. The raw
    // write avoids a metamethod, and the value stays on top as the result. Unknown names are not
    // stored.
    lua_pushvalue(lua, 2);
    lua_pushvalue(lua, -2);
    lua_rawset(lua, 1);
    return 1;
}

/// Lets the table on top find the types and namespaces whose names begin with `prefix`.
void MakeNamespace(lua_State* lua, const std::string& prefix) {
    lua_newtable(lua);
    lua_pushstring(lua, prefix.c_str());
    lua_pushcclosure(lua, Bridged<IndexNamespace>, 1);
    lua_setfield(lua, -2, "__index");
    lua_setmetatable(lua, -2);
}

/// Scripts cannot get at it, so its functions are never called with anything but what they expect.
void AddMetatable(lua_State* lua, const char& key, std::initializer_list<luaL_Reg> functions) {
    lua_newtable(lua);
    for (const auto& [name, function] : functions) {
        lua_pushcfunction(lua, function);
        lua_setfield(lua, -2, name);
    }
    lua_pushboolean(lua, false);
    // With this field set, getmetatable gives a script false, and setmetatable refuses to replace
    // the table.
    lua_setfield(lua, -2, "__metatable");
    // The key's address identifies the table in the registry, and storing it leaves the stack as
    // it was.
    lua_rawsetp(lua, LUA_REGISTRYINDEX, &key);
}

} // namespace

void OpenBindings(lua_State* lua) {
    AddMetatable(lua, BoxMetatable,
                 {{"__index", Bridged<IndexBox>},
                  {"__newindex", Bridged<AssignInBox>},
                  {"__call", Bridged<CallBox>},
                  {"__len", Bridged<CountItems>},
                  {"__pairs", Bridged<WalkItems>},
                  {"__eq", Bridged<AreEqual>},
                  {"__lt", Bridged<Compare<LUA_OPLT>>},
                  {"__le", Bridged<Compare<LUA_OPLE>>},
                  {"__tostring", Bridged<ToText>},
                  {"__concat", Bridged<Join>},
                  {"__gc", Bridged<Collect>}});
    AddMetatable(lua, TypeMetatable,
                 {{"__index", Bridged<IndexType>},
                  {"__newindex", Bridged<AssignInType>},
                  {"__call", Bridged<CallType>},
                  {"__tostring", Bridged<ToText>}});
    lua_pushglobaltable(lua);
    // An empty prefix makes globals the outermost namespace. `__index` runs for absent keys, so a
    // script's own global hides a type of the same name.
    MakeNamespace(lua, "");
    lua_pop(lua, 1);
}

} // namespace Internal
