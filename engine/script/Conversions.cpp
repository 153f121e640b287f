/*
 * Converts values between Lua and `Any`, and manages the userdata boxes that carry C++ values
 * inside Lua. Push gives simple values as Lua's own and boxes the rest, while Read goes back
 * without a wanted type. TryConvert and Convert aim at a stated type through ConvertAt, which
 * descends into tables for lists, maps and structs. Userdata is recognised by metatables kept in
 * the registry under the addresses of BoxMetatable and TypeMetatable, so these have to be there
 * before the first box or type is pushed.
 */
#include "engine/script/Conversions.h"

#include "engine/script/Calls.h"
#include "engine/script/ScriptRoutine.h"
#include "engine/types/Types.h"

namespace Internal {

namespace {

// A table can contain itself, so the descent needs an end; beyond this depth the conversion fails.
constexpr int DeepestTable = 64;

// Only its address matters, as a registry key.
const char KnownBoxes = 0;

void* UserdataAt(lua_State* lua, int index, const char& metatable) {
    // Light userdata is refused here, since it has no block of its own to hold a box. Lack of
    // stack space counts as no match instead of raising an error.
    if (lua_type(lua, index) != LUA_TUSERDATA || !lua_checkstack(lua, 2)) return nullptr;
    void* data = lua_touserdata(lua, index);
    if (!lua_getmetatable(lua, index)) return nullptr;
    lua_rawgetp(lua, LUA_REGISTRYINDEX, &metatable);
    // A raw comparison runs no metamethod. This identity is what justifies the casts in BoxAt and
    // TypeAt.
    const bool matches = lua_rawequal(lua, -1, -2);
    lua_pop(lua, 2);
    return matches ? data : nullptr;
}

void PushNewBox(lua_State* lua, const Box& content) {
    const int placeSlots = content.value.GetType()->GetKind() == TypeKind::Struct ? 2 : 0; // see Places.h
    ::new (lua_newuserdatauv(lua, sizeof(Box), placeSlots)) Box(content);
    // From here on BoxAt takes the userdata for a Box, so the Box has to be constructed first.
    lua_rawgetp(lua, LUA_REGISTRYINDEX, &BoxMetatable);
    lua_setmetatable(lua, -2);
}

/// The table that finds a box again for as long as a script holds it.
void PushKnownBoxes(lua_State* lua) {
    if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &KnownBoxes) == LUA_TTABLE) return;
    lua_pop(lua, 1);
    lua_newtable(lua);
    lua_newtable(lua);
    // With weak values the table does not keep a box alive; its entry goes once no script holds
    // the box.
    lua_pushliteral(lua, "v");
    lua_setfield(lua, -2, "__mode");
    lua_setmetatable(lua, -2);
    lua_pushvalue(lua, -1);
    lua_rawsetp(lua, LUA_REGISTRYINDEX, &KnownBoxes);
}

void PushIdentity(lua_State* lua, const Any& value) {
    const TypeInfo* type = value.GetType();
    // Handles go by the object's identity, so two handles to one object find the same box.
    if (type->IsHandle()) return lua_pushlightuserdata(lua, const_cast<Object*>(value.AsObject().Identity()));
    // The type is part of the key, so equal bytes of different types stay apart. The zero fills
    // what a value shorter than 8 bytes leaves open; without it equal values could give different
    // keys.
    uint64_t words[] = {reinterpret_cast<uintptr_t>(type), 0};
    // The value must fit into the second word. PushBox keeps structs away from here.
    std::memcpy(&words[1], value.GetAddress(), type->GetOperations().size);
    lua_pushlstring(lua, reinterpret_cast<const char*>(words), sizeof words);
}

/// An error as a struct of the nearest class that scripts know.
Any BoxError(const std::exception_ptr& exception) {
    try {
        // Rethrowing is how the exception's class can be got at, as the pointer alone does not
        // tell it.
        std::rethrow_exception(exception);
    } catch (const Error& error) {
        const TypeInfo* type = Types::FindNearest(typeid(error));
        return (type ? *type : TypeOf<Error>()).Box(&error);
    } catch (const std::exception& error) {
        return Error(error.what());
    }
}

// Declared ahead because the table conversions below call it and are called by it. `index` must be
// absolute, as values are pushed on the way; `depth` counts the tables entered.
std::optional<Any> ConvertAt(lua_State* lua, int index, const TypeInfo& type, int depth);

std::optional<Any> ToWholeNumber(lua_State* lua, int index, const TypeInfo& type) {
    int isWhole = 0;
    const int64_t number = lua_tointegerx(lua, index, &isWhole);
    const Any value = Any::FromInteger(type, number);
    // The way there and back shows whether the number fits: 300 cannot come back as 300 from a
    // one-byte type. Floats pass only if whole, such as 3.0.
    return isWhole && value.To<int64_t>() == number ? std::optional(value) : std::nullopt;
}

/// Calls `visit` with the indexes of each key and value of a table, until that gives false. True if it never did.
bool AllEntries(lua_State* lua, int table, auto visit) {
    luaL_checkstack(lua, LUA_MINSTACK, nullptr);
    const int top = lua_gettop(lua);
    bool all = true;
    // lua_next needs the previous key on top, so only the value is popped after each visit. A
    // visitor must leave the stack level and must not turn a number key into a string in place,
    // which would confuse lua_next.
    for (lua_pushnil(lua); all && lua_next(lua, table); lua_pop(lua, 1)) all = visit(top + 1, top + 2);
    // After an early stop the last key is still there.
    lua_settop(lua, top);
    return all;
}

/// From 0, for a key from 1 to `count`; else -1.
int PositionOf(lua_State* lua, int key, size_t count) {
    const lua_Integer number = lua_isinteger(lua, key) ? lua_tointeger(lua, key) : 0;
    // With a count of 3, key 3 gives position 2 and key 4 gives -1.
    return number >= 1 && std::cmp_less_equal(number, count) ? static_cast<int>(number - 1) : -1;
}

std::optional<Any> ToList(lua_State* lua, int table, const TypeInfo& type, int depth) {
    size_t count = 0;
    AllEntries(lua, table, [&](int, int) { return ++count; });
    // The list gets its full length first, because lua_next visits entries in no fixed order and
    // each goes straight to its position.
    const Any result = type.Create();
    const Ref<UntypedList> list = result.AsObject().As<UntypedList>();
    while (std::cmp_less(list->Count(), count)) list->InsertDefault(list->Count());

    // As many entries as `count`, all with different keys from 1 to `count`, leave no gap. In `{1,
    // nil, 3}` there are two entries, so key 3 is out of range and the table is refused.
    const bool fits = AllEntries(lua, table, [&](int key, int value) {
        const int position = PositionOf(lua, key, count);
        const std::optional<Any> item = ConvertAt(lua, value, *type.GetElement(), depth);
        return position >= 0 && item && type.GetElement()->TryUnbox(*item, list->ItemAddress(position));
    });
    return fits ? std::optional(result) : std::nullopt;
}

std::optional<Any> ToMap(lua_State* lua, int table, const TypeInfo& type, int depth) {
    std::vector<MapEntry<Any, Any>> entries;
    const bool fits = AllEntries(lua, table, [&](int keyIndex, int valueIndex) {
        const std::optional<Any> key = ConvertAt(lua, keyIndex, *type.GetKey(), depth);
        const std::optional<Any> value = ConvertAt(lua, valueIndex, *type.GetElement(), depth);
        if (key && value) entries.push_back({*key, *value});
        return key && value;
    });
    if (!fits) return std::nullopt;

    // A map keeps its order, and that of a Lua table differs from run to run.
    std::ranges::sort(entries, {}, [](const MapEntry<Any, Any>& entry) {
        // The number comes first because by text alone 10 would stand before 2.
        return std::pair(entry.key.As<int64_t>(), entry.key.ToString());
    });
    const Any result = type.Create();
    const Ref<UntypedMap> map = result.AsObject().As<UntypedMap>();
    for (const auto& [key, value] : entries)
        type.GetElement()->Unbox(value, map->FindOrInsert(TypedValue(*type.GetKey(), key).GetAddress()));
    return result;
}

/// Fields by name or in their order; those that the table leaves out keep their defaults.
std::optional<Any> ToStruct(lua_State* lua, int table, const TypeInfo& type, int depth) {
    if (!type.GetOperations().construct) return std::nullopt;
    const Any result = type.Create();
    const bool fits = AllEntries(lua, table, [&](int key, int value) {
        const int position = PositionOf(lua, key, type.GetFields().size());
        const FieldInfo* field = position >= 0 ? type.GetFields()[position] : nullptr;
        // The type is tested first because lua_tostring would change a number key in place and
        // upset the walk.
        if (lua_type(lua, key) == LUA_TSTRING) field = type.FindField(lua_tostring(lua, key));
        // An unknown name refuses the whole table instead of being ignored, so a misspelt field
        // does not pass unnoticed.
        if (!field || field->IsStatic() || field->IsReadOnly()) return false;
        const std::optional<Any> content = ConvertAt(lua, value, field->GetType(), depth);
        if (content) field->Set(result, *content);
        return content.has_value();
    });
    return fits ? std::optional(result) : std::nullopt;
}

std::optional<Any> Fitted(const Any& value, const TypeInfo& type) {
    // A struct must already be of the type or derive from it, and then passes as it is.
    if (type.GetKind() == TypeKind::Struct)
        return value.GetType() && value.GetType()->IsA(type) ? std::optional(value) : std::nullopt;
    // Other values are unboxed into storage of the wanted type and boxed again, so the result has
    // exactly that type.
    const TypedValue fitted(type);
    return type.TryUnbox(value, fitted.GetAddress()) ? std::optional(fitted.Box()) : std::nullopt;
}

std::optional<Any> ConvertAt(lua_State* lua, int index, const TypeInfo& type, int depth) {
    const TypeKind kind = type.GetKind();
    if (depth > DeepestTable) return std::nullopt;
    // A value is converted as the element type, at the same depth since no table was entered. Nil
    // goes on to Fitted.
    if (kind == TypeKind::Optional && !lua_isnoneornil(lua, index))
        return ConvertAt(lua, index, *type.GetElement(), depth);

    // Handles what depends on the script's own kind of value; the cases that break off, and all
    // other kinds, end in Read and Fitted.
    switch (lua_type(lua, index)) {
    case LUA_TNUMBER:
        if (type.IsInteger() || kind == TypeKind::Enum || kind == TypeKind::Char)
            return ToWholeNumber(lua, index, type);
        break;
    case LUA_TSTRING:
        // Text may name an enum member; any other text is treated as an ordinary string below.
        if (const EnumMember* member = type.FindEnumMember(lua_tostring(lua, index)))
            return Any::FromInteger(type, member->value);
        break;
    case LUA_TTABLE:
        if (kind == TypeKind::List) return ToList(lua, index, type, depth + 1);
        if (kind == TypeKind::Map) return ToMap(lua, index, type, depth + 1);
        if (kind == TypeKind::Struct) return ToStruct(lua, index, type, depth + 1);
        break;
    case LUA_TFUNCTION:
        if (kind == TypeKind::Callback) return ToCallback(lua, index, type);
        if (type == TypeOf<Task>()) return Any(Task::From(New<ScriptRoutine>(Read(lua, index).As<ScriptFunction>())));
        break;
    }
    return Fitted(Read(lua, index), type);
}

} // namespace

Box* BoxAt(lua_State* lua, int index) {
    // A table with weak keys can still show a box that the collector has emptied.
    auto* box = static_cast<Box*>(UserdataAt(lua, index, BoxMetatable));
    return box && box->value.GetType() ? box : nullptr;
}

const TypeInfo* TypeAt(lua_State* lua, int index) {
    auto* type = static_cast<const TypeInfo**>(UserdataAt(lua, index, TypeMetatable));
    return type ? *type : nullptr;
}

void Push(lua_State* lua, const Any& value) {
    // Callers such as WalkItems count on exactly one new value, which for an empty `Any` is a nil.
    luaL_checkstack(lua, LUA_MINSTACK, nullptr);
    const TypeInfo* type = value.GetType();
    if (!type) return lua_pushnil(lua);
    if (type->IsInteger() || type->GetKind() == TypeKind::Char) return lua_pushinteger(lua, value.To<int64_t>());
    if (type->IsNumber()) return lua_pushnumber(lua, value.To<double>());
    if (type->GetKind() == TypeKind::Bool) return lua_pushboolean(lua, value.To<bool>());
    if (type->GetKind() == TypeKind::String) {
        const std::string& text = static_cast<const String*>(value.GetAddress())->Str();
        lua_pushlstring(lua, text.data(), text.size());
        return;
    }
    // Tables, functions and threads that C++ held for a script go back as themselves; a box is the
    // fallback.
    const Ref<ScriptValue> held = value.As<ScriptValue>();
    if (!held || !Interpreter::Of(lua).PushHeld(lua, *held)) PushBox(lua, value);
}

// Needs a value that has a type. The same object or equal small value gives the same userdata
// while that lives, so scripts can compare boxes and use them as table keys.
void PushBox(lua_State* lua, const Any& value) {
    // Each struct gets its own box, with its own place to remember.
    if (value.GetType()->GetKind() == TypeKind::Struct) return PushNewBox(lua, {value});
    PushKnownBoxes(lua);
    PushIdentity(lua, value);
    if (lua_rawget(lua, -2) == LUA_TNIL) {
        lua_pop(lua, 1);
        PushNewBox(lua, {value});
        // lua_rawget used up the first identity. The stack is now table, box, identity, and the
        // copy of the box makes the table -4.
        PushIdentity(lua, value);
        lua_pushvalue(lua, -2);
        lua_rawset(lua, -4);
    }
    lua_remove(lua, -2);
}

void PushType(lua_State* lua, const TypeInfo& type) {
    // Unlike boxes, types are held strongly under their own address, so a type keeps one userdata
    // for as long as the state lives.
    if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &type) != LUA_TNIL) return;
    lua_pop(lua, 1);
    *static_cast<const TypeInfo**>(lua_newuserdatauv(lua, sizeof &type, 0)) = &type;
    lua_rawgetp(lua, LUA_REGISTRYINDEX, &TypeMetatable);
    lua_setmetatable(lua, -2);
    lua_pushvalue(lua, -1);
    lua_rawsetp(lua, LUA_REGISTRYINDEX, &type);
}

void PushException(lua_State* lua, const std::exception_ptr& exception) {
    // The box carries the exception next to the value that scripts see. It bypasses PushBox, which
    // takes only a value.
    PushNewBox(lua, {BoxError(exception), exception});
}

Any Read(lua_State* lua, int index) {
    switch (lua_type(lua, index)) {
    case LUA_TBOOLEAN: return bool(lua_toboolean(lua, index));
    case LUA_TNUMBER: {
        if (!lua_isinteger(lua, index)) return lua_tonumber(lua, index);
        const int64_t number = lua_tointeger(lua, index);
        // 2147483647 gives an int, 2147483648 an int64_t.
        return std::in_range<int>(number) ? Any(static_cast<int>(number)) : Any(number);
    }
    // The length is passed along because Lua strings may contain zero bytes.
    case LUA_TSTRING: return std::string_view(lua_tostring(lua, index), lua_rawlen(lua, index));
    case LUA_TTABLE:
    case LUA_TFUNCTION:
    case LUA_TTHREAD: return Interpreter::Of(lua).Hold(lua, index);
    }
    if (const TypeInfo* type = TypeAt(lua, index)) return type->GetFullName();
    const Box* box = BoxAt(lua, index);
    // Nil and foreign userdata read as an empty `Any`.
    if (!box) return {};
    const TypeInfo& type = *box->value.GetType();
    return type.GetKind() == TypeKind::Struct ? type.Box(box->value.GetAddress()) : box->value;
}

std::optional<Any> TryConvert(lua_State* lua, int index, const TypeInfo& type) {
    // Table walks push values, which would shift what a negative index such as MakeValue's -1
    // refers to.
    return ConvertAt(lua, lua_absindex(lua, index), type, 0);
}

Any Convert(lua_State* lua, int index, const TypeInfo& type) {
    if (std::optional<Any> value = TryConvert(lua, index, type)) return *value;
    throw InvalidCast(fmt::format("{}{} is no {}", PlaceIn(lua), DescribeValue(lua, index), type.GetName()));
}

std::string DescribeValue(lua_State* lua, int index) {
    if (const Box* box = BoxAt(lua, index)) return box->value.GetType()->GetName();
    if (lua_type(lua, index) == LUA_TNUMBER) return Read(lua, index).ToString();
    // Lua would call a missing argument "no value".
    return lua_isnone(lua, index) ? "nil" : luaL_typename(lua, index);
}

} // namespace Internal
