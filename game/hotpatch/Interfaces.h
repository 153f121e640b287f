#pragma once

#include "engine/object/Any.h"

// What a class of a patch can implement. A patch lists its bodies in the order in which the methods stand here.

namespace Sutrane::Core {

class IDisposable {
public:
    virtual void Dispose() = 0;
};

/// An object of a patch that implements this is a `Routine` too, and so can be the body of a task.
class IEnumerator {
public:
    virtual bool MoveNext() = 0;
    virtual Any get_Current() = 0;
    virtual void Reset() = 0;
};

class IEnumerable {
public:
    virtual Ref<IEnumerator> GetEnumerator() = 0;
};

// The generic forms of the two, over objects.

class IObjectEnumerator {
public:
    virtual Any get_Current() = 0;
};

class IObjectEnumerable {
public:
    virtual Ref<IEnumerator> GetEnumerator() = 0;
};

} // namespace Sutrane::Core
