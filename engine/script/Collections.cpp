/*
 * Makes boxed lists and maps behave like Lua tables: reading, assigning, counting, walking, and
 * calling the handlers of an event. A function wraps the box at index 1 in a Subject, which checks
 * it and finds its item types, then converts the script's values and unboxes them into the
 * container's own memory. Conversions and index checks come before a change, so a script error in
 * them leaves the container as it was. Script indexes start at 1 and positions at 0; PositionIn is
 * where they are translated.
 */
#include "engine/script/Collections.h"

#include "engine/script/Calls.h"
#include "engine/script/Places.h"

namespace Internal {

namespace {

/// The list or the map that a function was called on.
template <class Body>
struct Subject {
    explicit Subject(lua_State* lua) {
        const Box* box = BoxAt(lua, 1);
        if (box) body = box->value.AsObject().template As<Body>();
        // Also catches a method called with a dot: in `list.Add(3)` the 3 stands where the list
        // should be.
        if (!body) throw InvalidCast(fmt::format("{}{} has no items", PlaceIn(lua), DescribeValue(lua, 1)));
        element = box->value.GetType()->GetElement();
        key = box->value.GetType()->GetKey();
    }

    Ref<Body> body;
    const TypeInfo* element;
    const TypeInfo* key;
};

using ListSubject = Subject<UntypedList>;
using MapSubject = Subject<UntypedMap>;

Any ItemOf(const ListSubject& list, int position) {
    return list.element->Box(list.body->ItemAddress(position));
}

/// From 0, for the script's index at 2, which may be at most `last`.
int PositionIn(lua_State* lua, const ListSubject& list, int last) {
    // A whole float such as 2.0 passes as 2, while 1.5 is refused.
    const int index = Convert(lua, 2, TypeOf<int>()).To<int>();
    if (index >= 1 && index <= last) return index - 1;
    throw IndexOutOfRange(
        fmt::format("{}index {} is outside a list from 1 to {}", PlaceIn(lua), index, list.body->Count()));
}

// Gives the first equal item, or -1. Callers convert to the element type first, so that both sides
// of the comparison have the same type.
int Find(const ListSubject& list, const Any& item) {
    for (int position = 0; position < list.body->Count(); ++position)
        if (ItemOf(list, position) == item) return position;
    return -1;
}

int Add(lua_State* lua) {
    const ListSubject list(lua);
    const Any item = Convert(lua, 2, *list.element);
    // InsertDefault makes the slot and gives its address, and Unbox fills it.
    list.element->Unbox(item, list.body->InsertDefault(list.body->Count()));
    return 0;
}

int Insert(lua_State* lua) {
    const ListSubject list(lua);
    const Any item = Convert(lua, 3, *list.element);
    // One past the end is allowed and appends: in a list of 3, index 4 becomes position 3.
    list.element->Unbox(item, list.body->InsertDefault(PositionIn(lua, list, list.body->Count() + 1)));
    return 0;
}

int Remove(lua_State* lua) {
    const ListSubject list(lua);
    const int position = Find(list, Convert(lua, 2, *list.element));
    // Only the first equal item goes; the result tells the script whether there was one.
    if (position >= 0) list.body->RemoveAt(position);
    lua_pushboolean(lua, position >= 0);
    return 1;
}

int RemoveAt(lua_State* lua) {
    const ListSubject list(lua);
    list.body->RemoveAt(PositionIn(lua, list, list.body->Count()));
    return 0;
}

int Contains(lua_State* lua) {
    const ListSubject list(lua);
    lua_pushboolean(lua, Find(list, Convert(lua, 2, *list.element)) >= 0);
    return 1;
}

int Clear(lua_State* lua) {
    ListSubject(lua).body->Clear();
    return 0;
}

int PushListMethod(lua_State* lua, std::string_view name) {
    constexpr luaL_Reg Methods[] = {{"Add", Bridged<Add>},           {"Insert", Bridged<Insert>},
                                    {"Remove", Bridged<Remove>},     {"RemoveAt", Bridged<RemoveAt>},
                                    {"Contains", Bridged<Contains>}, {"Clear", Bridged<Clear>}};
    const auto* method = std::ranges::find(Methods, name, &luaL_Reg::name);
    if (method == std::end(Methods)) throw MissingMember(fmt::format("{}a list has no member {}", PlaceIn(lua), name));
    // The function has no upvalues and does not know its list, so scripts have to pass it, as
    // `list:Add(x)` does.
    lua_pushcfunction(lua, method->func);
    return 1;
}

// Collects all entries up front, so that WalkItems and RaiseEvent do not depend on later changes
// to the container. A list's keys are its indexes from 1.
std::vector<MapEntry<Any, Any>> EntriesOf(lua_State* lua) {
    std::vector<MapEntry<Any, Any>> entries;
    if (const Box* box = BoxAt(lua, 1); box && box->value.GetType()->GetKind() == TypeKind::Map) {
        const MapSubject map(lua);
        for (int i = 0; i < map.body->Count(); ++i)
            entries.push_back({map.key->Box(map.body->KeyAddress(i)), map.element->Box(map.body->ValueAddress(i))});
        return entries;
    }
    const ListSubject list(lua);
    for (int i = 0; i < list.body->Count(); ++i) entries.push_back({i + 1, ItemOf(list, i)});
    return entries;
}

/// Its upvalues are a table of keys and values in turn, and how many of those it has handed out.
int NextEntry(lua_State* lua) {
    // With two entries the table holds four values, and the calls start from 0, 2 and 4. The last
    // reads two nils, and a nil key ends Lua's `for`.
    const lua_Integer done = lua_tointeger(lua, lua_upvalueindex(2));
    lua_pushinteger(lua, done + 2);
    lua_replace(lua, lua_upvalueindex(2));
    lua_rawgeti(lua, lua_upvalueindex(1), done + 1);
    lua_rawgeti(lua, lua_upvalueindex(1), done + 2);
    return 2;
}

} // namespace

int IndexList(lua_State* lua) {
    if (lua_type(lua, 2) == LUA_TSTRING) return PushListMethod(lua, lua_tostring(lua, 2));
    const ListSubject list(lua);
    const int position = PositionIn(lua, list, list.body->Count() + 1); // `ipairs` stops at the nil behind the end
    // The index just behind the end gives nil; the one after that is already an error.
    Push(lua, position < list.body->Count() ? ItemOf(list, position) : Any());
    // Takes the indexes of the container and the key, and has to come while the item is on top.
    RememberPlace(lua, 1, 2);
    return 1;
}

int AssignInList(lua_State* lua) {
    const ListSubject list(lua);
    const Any item = Convert(lua, 3, *list.element);
    const int position = PositionIn(lua, list, list.body->Count() + 1);
    // Assigning just behind the end appends, by making the slot first. Nil is converted like any
    // other value here and removes nothing, unlike in a map.
    if (position == list.body->Count()) list.body->InsertDefault(position);
    list.element->Unbox(item, list.body->ItemAddress(position));
    return 0;
}

int IndexMap(lua_State* lua) {
    const MapSubject map(lua);
    // The map looks keys up by address, so the key needs storage of its own type. This temporary
    // lives until the end of the statement.
    const int position = map.body->PositionOf(TypedValue(*map.key, Convert(lua, 2, *map.key)).GetAddress());
    Push(lua, position >= 0 ? map.element->Box(map.body->ValueAddress(position)) : Any());
    RememberPlace(lua, 1, 2);
    return 1;
}

int AssignInMap(lua_State* lua) {
    const MapSubject map(lua);
    const TypedValue key(*map.key, Convert(lua, 2, *map.key));
    // As in a Lua table, assigning nil removes the key, and does nothing if it is absent.
    if (!lua_isnil(lua, 3)) {
        const Any value = Convert(lua, 3, *map.element);
        map.element->Unbox(value, map.body->FindOrInsert(key.GetAddress()));
    } else if (const int position = map.body->PositionOf(key.GetAddress()); position >= 0) {
        map.body->RemoveAt(position);
    }
    return 0;
}

int CountItems(lua_State* lua) {
    const Box* box = BoxAt(lua, 1);
    const Ref<UntypedMap> map = box ? box->value.AsObject().As<UntypedMap>() : nullptr;
    lua_pushinteger(lua, map ? map->Count() : ListSubject(lua).body->Count());
    return 1;
}

int WalkItems(lua_State* lua) {
    lua_newtable(lua);
    const int table = lua_gettop(lua);
    int count = 0;
    for (const auto& [key, value] : EntriesOf(lua)) {
        Push(lua, key);
        Push(lua, value);
        // The value is on top and its key right below, at `table + 1`.
        RememberPlace(lua, 1, table + 1);
        // The value is on top, so it is stored first. For the second entry `count` is 2: the value
        // goes to 4 and the key to 3.
        lua_rawseti(lua, table, count + 2);
        lua_rawseti(lua, table, count + 1);
        count += 2;
    }
    lua_pushinteger(lua, 0);
    lua_pushcclosure(lua, NextEntry, 2);
    return 1;
}

int RaiseEvent(lua_State* lua) {
    // Drops the handler's results: for two of them this is `lua_settop(lua, -3)`. Without it the
    // next handler would receive them as further arguments, since CallCallback takes everything up
    // to the top. Empty handlers are skipped.
    for (const auto& [index, handler] : EntriesOf(lua))
        if (handler) lua_settop(lua, -1 - CallCallback(lua, handler));
    return 0;
}

bool IsCallbackList(const TypeInfo& type) {
    return type.GetKind() == TypeKind::List && type.GetElement()->GetKind() == TypeKind::Callback;
}

} // namespace Internal
