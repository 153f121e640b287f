#pragma once

#include <unordered_map>

#include "engine/object/List.h"

template <class K, class V>
struct MapEntry {
    K key;
    V value;
};

/// A map as code sees it that learns the types of keys and values only at run time, from the map's `TypeInfo`.
class UntypedMap : public Object {
public:
    virtual int Count() const = 0;
    virtual const void* KeyAddress(int position) = 0;
    virtual void* ValueAddress(int position) = 0;

    /// The place of a key in the order of insertion, or -1.
    virtual int PositionOf(const void* key) const = 0;

    /// The address of the key's value; a new key gets its type's default value.
    virtual void* FindOrInsert(const void* key) = 0;
    virtual void RemoveAt(int position) = 0;
    virtual void Clear() = 0;

protected:
    void ForgetPosition(int position);

    std::unordered_multimap<size_t, int> _positionsByHash;
};

namespace Internal {

[[noreturn]] void ThrowKeyNotFound();
[[noreturn]] void ThrowDuplicateKey();

template <class K, class V>
class MapBody final : public UntypedMap {
public:
    int Count() const override { return entries.Count(); }
    const void* KeyAddress(int position) override { return &At(position).key; }
    void* ValueAddress(int position) override { return &At(position).value; }

    int PositionOf(const void* key) const override {
        const K& wanted = *static_cast<const K*>(key);
        for (auto [at, end] = _positionsByHash.equal_range(std::hash<K>()(wanted)); at != end; ++at)
            if (entries.Data()[at->second].key == wanted) return at->second;
        return -1;
    }

    void* FindOrInsert(const void* key) override {
        if (const int position = PositionOf(key); position >= 0) return ValueAddress(position);
        MapEntry<K, V> entry{*static_cast<const K*>(key), V()};
        _positionsByHash.emplace(std::hash<K>()(entry.key), Count());
        return &entries.Change().emplace_back(std::move(entry)).value;
    }

    void RemoveAt(int position) override {
        // Ending a value may run code that looks into this map, so the map is put in order first.
        [[maybe_unused]] const MapEntry<K, V> leaving = At(position);
        ForgetPosition(position);
        auto& block = entries.Change();
        block.erase(block.begin() + position);
    }

    void Clear() override {
        _positionsByHash.clear();
        entries.Clear();
    }

    SharedItems<MapEntry<K, V>> entries;

private:
    MapEntry<K, V>& At(int position) {
        if (position < 0 || position >= Count()) ThrowIndexOutOfRange(position, Count());
        return entries.Data()[position];
    }
};

} // namespace Internal

/// A handle to a shared map that keeps the order of insertion. Sharing, none and walks are as for `List`.
template <class K, class V>
class Map {
public:
    using value_type = MapEntry<K, V>;
    using const_iterator = Internal::ItemWalk<value_type>;
    using iterator = const_iterator;

    Map() : _body(New<Internal::MapBody<K, V>>()) {}
    Map(std::nullptr_t) {}
    Map(std::initializer_list<value_type> entries) : Map() {
        for (const auto& [key, value] : entries) Add(key, value);
    }

    explicit operator bool() const { return _body.Identity() != nullptr; }

    /// Whether both are handles to the very same map.
    bool operator==(const Map& other) const { return _body == other._body; }

    int Count() const { return *this ? Body().Count() : 0; }
    bool IsEmpty() const { return Count() == 0; }
    bool ContainsKey(const K& key) const { return PositionOf(key) >= 0; }

    /// The value in place, until the map next changes; null for an unknown key.
    V* Find(const K& key) const {
        const int position = PositionOf(key);
        return position >= 0 ? &Body().entries.Data()[position].value : nullptr;
    }

    /// Throws `KeyNotFound` for an unknown key, also on the left of an assignment: `Set` is what inserts.
    V& operator[](const K& key) const {
        V* value = Find(key);
        if (!value) Internal::ThrowKeyNotFound();
        return *value;
    }

    V Get(const K& key, V fallback = V()) const {
        const V* value = Find(key);
        return value ? *value : std::move(fallback);
    }

    V& GetOrAdd(const K& key) const { return *static_cast<V*>(Body().FindOrInsert(&key)); }

    /// A key that is already there keeps its place.
    void Set(const K& key, V value) const { GetOrAdd(key) = std::move(value); }

    /// Leaves a key that is already there as it is, and then gives false.
    bool TryAdd(const K& key, V value) const {
        if (ContainsKey(key)) return false;
        Set(key, std::move(value));
        return true;
    }

    /// Throws `ArgumentError` for a key that is already there.
    void Add(const K& key, V value) const {
        if (!TryAdd(key, std::move(value))) Internal::ThrowDuplicateKey();
    }

    bool Remove(const K& key) const {
        const int position = PositionOf(key);
        if (position >= 0) Body().RemoveAt(position);
        return position >= 0;
    }

    void Clear() const { Body().Clear(); }

    iterator begin() const { return *this ? Body().entries.Walk() : iterator(); }
    iterator end() const { return {}; }

    List<K> Keys() const {
        List<K> keys;
        for (const value_type& entry : *this) keys.Add(entry.key);
        return keys;
    }

    List<V> Values() const {
        List<V> values;
        for (const value_type& entry : *this) values.Add(entry.value);
        return values;
    }

    /// A new map of the same entries; none stays none.
    Map Copy() const {
        if (!*this) return nullptr;
        Map copy;
        for (const auto& [key, value] : *this) copy.Set(key, value);
        return copy;
    }

private:
    Internal::MapBody<K, V>& Body() const {
        if (!*this) Internal::ThrowNullReference();
        return *static_cast<Internal::MapBody<K, V>*>(const_cast<Object*>(_body.Identity()));
    }
    int PositionOf(const K& key) const { return *this ? Body().PositionOf(&key) : -1; }

    RefBase _body;
};
