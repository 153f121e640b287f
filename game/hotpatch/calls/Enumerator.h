#pragma once

#include "game/hotpatch/Interfaces.h"

namespace Sutrane::Core {

/// One entry of a map.
class KeyValuePair : public Object {
public:
    KeyValuePair(const Any& key, const Any& value) : _key(key), _value(value) {}

    Any get_Key() const { return _key; }
    Any get_Value() const { return _value; }

private:
    Any _key;
    Any _value;
};

/// What `GetEnumerator` of a list or a map gives. It walks what was there when it was made.
class Enumerator : public Object, public IEnumerator, public IDisposable {
public:
    explicit Enumerator(const List<Any>& items) : _items(items) {}

    bool MoveNext() override { return ++_position < _items.Count(); }
    Any get_Current() override { return _items[_position]; }
    void Reset() override { _position = -1; }
    void Dispose() override {}

private:
    List<Any> _items;
    int _position = -1;
};

} // namespace Sutrane::Core
