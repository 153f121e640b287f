/*
 * Lets patch code make, read and write arrays, which here are the program's own lists. `Array` is
 * a short-lived view that finds the items and their type, and `Create` makes a list of a compiled
 * type or, without one, an `ItemsOfAnyType` that boxes each item. Making a list and copying one
 * out are charged to the thread's `ThreadStackInfo` before the work is done. `RequireForm` is a
 * separate check that `Get` and `Set` do not make themselves.
 */
#include "game/hotpatch/machine/Array.h"

#include "engine/types/Types.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"

namespace Sutrane::Core::Internal {

namespace {

// 16777216 items. `Create` reports more than that, or a negative length, as `Overflow`.
constexpr int LongestArray = 1 << 24;

// Each item is allocated on its own, so its address stays the same while others are inserted or
// removed.
class ItemsOfAnyType final : public UntypedList {
public:
    explicit ItemsOfAnyType(const TypeInfo& element) : element(element) {}

    int Count() const override { return _items.Count(); }
    void* ItemAddress(int index) override { return _items[index]->GetAddress(); }
    void RemoveAt(int index) override { _items.RemoveAt(index); }
    void Clear() override { _items.Clear(); }

    void* InsertDefault(int index) override {
        _items.Insert(index, std::make_shared<TypedValue>(element));
        return ItemAddress(index);
    }

    // Public so that `Array` can learn the item type, which this list's own type does not tell.
    // The type must outlive the list.
    const TypeInfo& element;

private:
    List<std::shared_ptr<TypedValue>> _items;
};

bool FormFits(Code code, const TypeInfo& element) {
    using enum Code;
    using enum TypeKind;
    // An enum is judged by the whole number beneath it.
    const TypeKind kind = (element.GetKind() == Enum ? *element.GetElement() : element).GetKind();
    switch (code) {
    // Loads of 8 and 16 bits depend on the sign, since widening the item differs. Stores only keep
    // the low bits, so they take both.
    case Ldelem_I1: return kind == Int8 || kind == Bool;
    case Ldelem_U1: return kind == UInt8 || kind == Bool;
    case Stelem_I1: return kind == Int8 || kind == UInt8 || kind == Bool;
    case Ldelem_I2: return kind == Int16 || kind == Char;
    case Ldelem_U2: return kind == UInt16 || kind == Char;
    case Stelem_I2: return kind == Int16 || kind == UInt16 || kind == Char;
    case Ldelem_I4:
    case Ldelem_U4:
    case Stelem_I4: return kind == Int32 || kind == UInt32;
    case Ldelem_I:
    case Ldelem_I8:
    case Stelem_I:
    case Stelem_I8: return kind == Int64 || kind == UInt64;
    case Ldelem_R4:
    case Stelem_R4: return kind == Float;
    case Ldelem_R8:
    case Stelem_R8: return kind == Double;
    case Ldelem_Ref:
    case Stelem_Ref: return !IsValueType(element);
    default: return true;
    }
}

} // namespace

Array::Array(const Any& list) : _items(list.AsObject().As<UntypedList>()) {
    // Must come before the lines that ask the type for its kind.
    if (!list.GetType()) throw NullReference();
    if (list.GetType()->GetKind() == TypeKind::List) _element = list.GetType()->GetElement();
    else if (const auto own = _items.As<ItemsOfAnyType>()) _element = &own->element;
    else throw InvalidCast(fmt::format("{} is no list", list.GetType()->GetName()));
}

Any Array::Create(const TypeInfo& element, const TypeInfo* listType, int length) {
    if (length < 0 || length > LongestArray) throw Overflow();
    // Charged after the length is known to be in range and before any memory is taken.
    ThreadStackInfo::Stack().Spend(length);
    const Any list = listType ? listType->Create() : Any(New<ItemsOfAnyType>(element));
    const Array array(list);
    // `array` looks at the same list, so filling it fills what is returned. Each insertion is at
    // the end.
    for (int index = 0; index < length; ++index) array._items->InsertDefault(index);
    return list;
}

Any Array::Create(const TypeInfo& element, const TypeInfo* listType, const std::vector<Any>& items) {
    const Any list = Create(element, listType, int(items.size()));
    // The list already holds default items, which are overwritten one by one. An item that does
    // not fit ends the call with `ArrayTypeMismatch`.
    for (size_t index = 0; index < items.size(); ++index) Array(list).Set(int(index), items[index]);
    return list;
}

Any Array::Get(int index) const {
    return _element->Box(_items->ItemAddress(index));
}

void Array::Set(int index, const Any& value) const {
    const Any old = Get(index); // ending it may run code that changes this list, so it ends last
    if (!_element->TryUnbox(value, _items->ItemAddress(index))) throw ArrayTypeMismatch("");
}

void Array::RequireForm(Code code) const {
    using enum Code;
    constexpr Code FailAsNull[] = {Ldelem_I4, Ldelem_U4, Ldelem_R4, Ldelem_R8, Ldelem_Ref, Stelem_R4, Stelem_R8};
    if (FormFits(code, *_element)) return;
    // The forms above fail as if there were no array; others that do not fit are an
    // `ArrayTypeMismatch`.
    if (std::ranges::count(FailAsNull, code) > 0) throw NullReference();
    throw ArrayTypeMismatch(fmt::format("{} on a list of {}", Any(code).ToString(), _element->GetName()));
}

std::vector<Any> ItemsOf(const Any& list) {
    std::vector<Any> items;
    // Asked first because `Array` throws for none, while none is to give no items here.
    const int count = list ? Array(list).Count() : 0;
    ThreadStackInfo::Stack().Spend(count);
    for (int index = 0; index < count; ++index) items.push_back(Array(list).Get(index));
    return items;
}

const TypeInfo* FindListOf(const TypeInfo& element) {
    // Finds only lists that the program has a type for. Null is a normal answer, and `Create`
    // takes it as its `listType`.
    const TypeInfo* list = Types::Find(fmt::format("List<{}>", element.GetFullName()));
    return list && list->GetKind() == TypeKind::List ? list : nullptr;
}

} // namespace Sutrane::Core::Internal
