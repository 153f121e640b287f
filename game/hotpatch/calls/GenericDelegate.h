#pragma once

#include "game/hotpatch/machine/Value.h"

namespace Sutrane::Core::Internal {

class VirtualMachine;

/// A callback of the given type for `Newobj`. `method` is the index of an interpreted method, or a `MethodPointer`.
///
/// It keeps its target, which may be a closure that nobody else has, and falls silent if that is destroyed.
Any NewDelegate(const TypeInfo& type, const Any& target, const Slot& method, VirtualMachine& machine, int managerIndex);

} // namespace Sutrane::Core::Internal
