#pragma once

#include "engine/object/Ref.h"

namespace Internal {

/// Newest first, so that an instance may still use an older one as it ends.
void DropRunInstances();

} // namespace Internal

/// Has `Engine::Shutdown` set a static link to none.
void DropAtEndOfRun(RefBase& link);

/// The one `T` of this run: made at its first use, on the main thread, and dropped by `Engine::Shutdown`. State that
/// would be static belongs in such an object, so that a second run in the same process begins afresh.
template <class T>
Ref<T> RunInstance() {
    static Ref<T>& instance = *new Ref<T>; // never destructed: at exit its class's own statics may be gone
    if (!instance) {
        instance = New<T>();
        DropAtEndOfRun(instance);
    }
    return instance;
}
