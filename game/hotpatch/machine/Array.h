#pragma once

#include "game/hotpatch/code/Code.h"
#include "game/hotpatch/machine/Value.h"

namespace Sutrane::Core::Internal {

/// What a patch calls an array is one of the game's lists.
class Array {
public:
    /// Throws `NullReference` for none, and `InvalidCast` for what is no list.
    explicit Array(const Any& list);

    /// Without a `listType` it is a list that only patches can read, since no compiled code has one of these items.
    static Any Create(const TypeInfo& element, const TypeInfo* listType, int length);
    static Any Create(const TypeInfo& element, const TypeInfo* listType, const std::vector<Any>& items);

    const TypeInfo& GetElement() const { return *_element; }
    int Count() const { return _items->Count(); }
    UntypedList& GetItems() const { return *_items; }

    /// Both throw `IndexOutOfRange`; a value that does not fit is an `ArrayTypeMismatch`.
    Any Get(int index) const;
    void Set(int index, const Any& value) const;

    /// Throws unless this form of `Ldelem` or `Stelem` is for such items.
    void RequireForm(Code code) const;

private:
    Ref<UntypedList> _items;
    const TypeInfo* _element;
};

/// The items of a list in boxes, which count as work. None has no items.
std::vector<Any> ItemsOf(const Any& list);

/// The program's type for a list of these items, or null.
const TypeInfo* FindListOf(const TypeInfo& element);

} // namespace Sutrane::Core::Internal
