#pragma once

#include "engine/object/List.h"

// The server may send null where a record or a list belongs, and means an empty one.

template <class T>
Ref<T> OrDefault(const Ref<T>& record) {
    return record ? record : New<T>();
}

/// The list itself, not a copy.
template <class T>
List<T> OrDefault(const List<T>& list) {
    return list ? list : List<T>();
}
