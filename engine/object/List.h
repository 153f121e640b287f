#pragma once

#include <algorithm>
#include <initializer_list>
#include <iterator>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/object/Ref.h"

namespace Internal {

[[noreturn]] void ThrowIndexOutOfRange(int index, int count);

// The game names thousands of kinds of list, and the compiler pays for each in every file that sees it. So the block of
// items is held without its type, and naming a list instantiates neither of the next two classes.

/// A walk over a block of items, which it holds on to.
template <class T>
class ItemWalk {
public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = T;
    using difference_type = std::ptrdiff_t;
    using pointer = const T*;
    using reference = const T&;

    ItemWalk() = default;
    ItemWalk(std::shared_ptr<void> block, const T* first, int count)
        : _block(std::move(block)), _item(first), _left(count) {}

    const T& operator*() const { return *_item; }
    const T* operator->() const { return _item; }
    ItemWalk& operator++() {
        ++_item;
        --_left;
        return *this;
    }
    ItemWalk operator++(int) {
        ItemWalk before = *this;
        ++*this;
        return before;
    }
    bool operator==(const ItemWalk& other) const { return _left == other._left; }

private:
    std::shared_ptr<void> _block;
    const T* _item = nullptr;
    int _left = 0;
};

/// The standard vector packs bools into bits, which have no address.
struct FlagItem {
    FlagItem(bool value = false) : value(value) {}
    bool value;
};

std::shared_ptr<void> ShareBlock(void* block, void (*drop)(void*));

/// Items that can be walked while they change: a change of length or order that finds the block held goes to a copy.
template <class T>
class SharedItems {
public:
    using Block = std::vector<std::conditional_t<std::is_same_v<T, bool>, FlagItem, T>>;

    int Count() const { return _block ? static_cast<int>(Items().size()) : 0; }
    T* Data() const { return _block ? reinterpret_cast<T*>(Items().data()) : nullptr; }
    ItemWalk<T> Walk() const { return {_block, Data(), Count()}; }
    void Clear() { _block = nullptr; }

    Block& Change() {
        if (_block.use_count() != 1) _block = ShareBlock(_block ? new Block(Items()) : new Block, Drop);
        return Items();
    }

private:
    static void Drop(void* block) { delete static_cast<Block*>(block); }
    Block& Items() const { return *static_cast<Block*>(_block.get()); }

    std::shared_ptr<void> _block;
};

} // namespace Internal

/// A list as code sees it that learns the type of the items only at run time, from the list's `TypeInfo`.
class UntypedList : public Object {
public:
    virtual int Count() const = 0;
    virtual void* ItemAddress(int index) = 0;

    /// Puts in an item with its type's default value and gives its address.
    virtual void* InsertDefault(int index) = 0;
    virtual void RemoveAt(int index) = 0;
    virtual void Clear() = 0;
};

namespace Internal {

template <class T>
class ListBody final : public UntypedList {
public:
    int Count() const override { return items.Count(); }
    void* ItemAddress(int index) override { return &items.Data()[Checked(index, Count())]; }
    void* InsertDefault(int index) override {
        auto& block = items.Change();
        return &*block.emplace(block.begin() + Checked(index, Count() + 1));
    }
    void RemoveAt(int index) override {
        // Ending an item may run code that changes this list, so the list is put in order first.
        auto& block = items.Change();
        [[maybe_unused]] const auto leaving = std::move(block[Checked(index, Count())]);
        block.erase(block.begin() + index);
    }
    void Clear() override { items.Clear(); }

    int Checked(int index, int limit) const {
        if (index < 0 || index >= limit) ThrowIndexOutOfRange(index, Count());
        return index;
    }

    SharedItems<T> items;
};

} // namespace Internal

/// A handle to a shared list: copying the handle shares the list, `Copy()` copies it.
///
/// A new handle holds an empty list; write `= nullptr` where "no list" has a meaning, as in the server's records.
/// None reads as empty, and changing it throws. A walk sees the items that were there when it began.
template <class T>
class List {
public:
    using value_type = T;
    using const_iterator = Internal::ItemWalk<T>;
    using iterator = const_iterator;

    List() : _body(New<Internal::ListBody<T>>()) {}
    List(std::nullptr_t) {}
    List(std::initializer_list<T> items) : List(items.begin(), items.end()) {}

    template <std::input_iterator Iterator>
    List(Iterator first, Iterator last) : List() {
        Change().assign(first, last);
    }

    /// A list of `count` times the same item.
    static List Filled(int count, const T& item = T()) {
        List list;
        list.Change().assign(std::max(count, 0), item);
        return list;
    }

    explicit operator bool() const { return _body.Identity() != nullptr; }

    /// Whether both are handles to the very same list.
    bool operator==(const List& other) const { return _body == other._body; }

    int Count() const { return *this ? Body().Count() : 0; }
    bool IsEmpty() const { return Count() == 0; }
    bool HasIndex(int index) const { return index >= 0 && index < Count(); }

    T& operator[](int index) const {
        if (!HasIndex(index)) Internal::ThrowIndexOutOfRange(index, Count());
        return View()[index];
    }
    T& First() const { return (*this)[0]; }
    T& Last() const { return (*this)[Count() - 1]; }

    /// The items in place, until the list next changes.
    std::span<T> View() const { return {*this ? Body().items.Data() : nullptr, size_t(Count())}; }

    iterator begin() const { return *this ? Body().items.Walk() : iterator(); }
    iterator end() const { return {}; }

    void Add(T item) const { Change().push_back(std::move(item)); }
    void AddRange(const List& items) const {
        for (const T& item : items) Add(item);
    }
    void Insert(int index, T item) const { *static_cast<T*>(Body().InsertDefault(index)) = std::move(item); }
    void RemoveAt(int index) const { Body().RemoveAt(index); }
    void Clear() const { Body().Clear(); }

    /// Removes the first equal item; false when there is none.
    bool Remove(const T& item) const {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }

    /// Gives the number of items removed.
    int RemoveAll(auto matches) const {
        // Held meanwhile, the items end when the list is in order, as in `RemoveAt`.
        const iterator held = begin();
        return static_cast<int>(std::erase_if(Change(), matches));
    }

    /// Equal items keep their order.
    template <class Less = std::less<>>
    void Sort(Less less = {}) const {
        Change();
        std::ranges::stable_sort(View(), less);
    }
    void Reverse() const { std::ranges::reverse(Change()); }

    /// -1 when no item matches.
    int FindIndex(auto matches) const {
        for (int index = 0; index < Count(); ++index)
            if (matches(View()[index])) return index;
        return -1;
    }
    int IndexOf(const T& item) const {
        return FindIndex([&](const T& other) { return other == item; });
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    bool Exists(auto matches) const { return FindIndex(matches) >= 0; }

    /// The first item that matches, else `T()`.
    T Find(auto matches) const {
        const int index = FindIndex(matches);
        return index >= 0 ? View()[index] : T();
    }

    List FindAll(auto matches) const {
        List found;
        for (const T& item : *this)
            if (matches(item)) found.Add(item);
        return found;
    }

    /// A new list of the same items; none stays none.
    List Copy() const { return *this ? List(View().begin(), View().end()) : List(nullptr); }

private:
    Internal::ListBody<T>& Body() const {
        if (!*this) Internal::ThrowNullReference();
        return *static_cast<Internal::ListBody<T>*>(const_cast<Object*>(_body.Identity()));
    }
    auto& Change() const { return Body().items.Change(); }

    RefBase _body;
};

using Bytes = List<uint8_t>;

inline Bytes ToBytes(std::string_view text) {
    return Bytes(text.begin(), text.end());
}

/// The bytes in place, until the list next changes.
inline std::string_view AsText(const Bytes& bytes) {
    return {reinterpret_cast<const char*>(bytes.View().data()), bytes.View().size()};
}
