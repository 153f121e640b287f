#include "engine/object/Callback.h"

#include <cstring>

// On this machine such a pointer is the address, or one more than the place in the table of virtual methods, and then
// the distance to the part of the object that is meant.
const void* Internal::FindBodyOf(const void* object, const void* memberPointer) {
    struct {
        uintptr_t place;
        ptrdiff_t distance;
    } method;
    std::memcpy(&method, memberPointer, sizeof method);
    if (method.place % 2 == 0) return reinterpret_cast<const void*>(method.place);

    const auto* table =
        *reinterpret_cast<const void* const* const*>(static_cast<const char*>(object) + method.distance);
    return table[method.place / sizeof(void*)];
}
