#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Label;

/// How often something may be bought, and how often it has been. It is the server that begins a new period.
struct PurchaseLimit {
    int period = 0; // a `Type_PurchaseAble`
    int limit = 0;  // 0 for none
    int bought = 0;

    bool IsReached() const { return limit != 0 && bought >= limit; }

    /// "Today 1/3"; empty for an unknown period.
    String ToText() const;

    /// Hides the label where there is no limit.
    void ShowOn(const Ref<Label>& label) const;
};

/// A new list with what is sold out at its end, and otherwise in the same order.
template <class Item>
List<Item> SoldOutLast(const List<Item>& items, auto isSoldOut) {
    const List<Item> sorted = items.FindAll([&](const Item& item) { return !isSoldOut(item); });
    sorted.AddRange(items.FindAll(isSoldOut));
    return sorted;
}

/// The rows of a shop's table, from the highest `order_num` down.
template <class Row>
List<Ref<Row>> InShelfOrder(const List<Ref<Row>>& rows) {
    rows.Sort([](const Ref<Row>& left, const Ref<Row>& right) { return left->order_num > right->order_num; });
    return rows;
}
