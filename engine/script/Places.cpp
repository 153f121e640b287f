#include "engine/script/Places.h"

namespace Internal {

namespace {

constexpr int HolderSlot = 1;
constexpr int KeySlot = 2;

/// Of the holder and the key on top: whether the object has ended, or the list become shorter.
bool IsGone(lua_State* lua) {
    const Box* holder = BoxAt(lua, -2);
    if (!holder || !holder->value.GetType()->IsHandle()) return false;
    if (holder->value.GetType()->GetKind() == TypeKind::List) return lua_tointeger(lua, -1) > luaL_len(lua, -2);
    return !holder->value.AsObject().Readable();
}

/// Pushes the holder and the key, and brings the copy up to date. False when it has no place, or none any more.
bool Revisit(lua_State* lua, int index) {
    if (lua_getiuservalue(lua, index, HolderSlot) != LUA_TUSERDATA) return false;
    lua_getiuservalue(lua, index, KeySlot);
    if (IsGone(lua)) return false;
    lua_pushvalue(lua, -1);
    lua_gettable(lua, -3);
    Any& copy = BoxAt(lua, index)->value;
    const Box* present = BoxAt(lua, -1);
    const bool found = present && present->value.GetType() == copy.GetType();
    if (found) copy = present->value;
    lua_pop(lua, 1);
    return found;
}

} // namespace

void RememberPlace(lua_State* lua, int holder, int key) {
    const Box* box = BoxAt(lua, -1);
    if (!box || box->value.GetType()->GetKind() != TypeKind::Struct) return;
    lua_pushvalue(lua, holder);
    lua_setiuservalue(lua, -2, HolderSlot);
    lua_pushvalue(lua, key);
    lua_setiuservalue(lua, -2, KeySlot);
}

void ChangeInPlace(lua_State* lua, int index, const std::function<void(const Any&)>& change) {
    const int top = lua_gettop(lua);
    const bool placed = Revisit(lua, index);
    change(Any(BoxAt(lua, index)->value));
    if (placed) {
        lua_pushvalue(lua, index);
        lua_settable(lua, -3);
    }
    lua_settop(lua, top);
}

} // namespace Internal
