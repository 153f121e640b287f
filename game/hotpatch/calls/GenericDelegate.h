#pragma once

#include "game/hotpatch/machine/Value.h"

namespace Sutrane::Core::Internal {

class VirtualMachine;

/// A callback of the given type for `Newobj`. `method` is the index of an interpreted method, or a `MethodPointer`.
///
/// It keeps its target, which may be a closure that nobody else has, and falls silent if that is destroyed.
Any NewDelegate(const TypeInfo& type, const Any& target, const Slot& method, VirtualMachine& machine, int managerIndex);

/// The type of a callback that takes so many of one item, such as a list's `Sort` wants. Compiled code need not have
/// it.
const TypeInfo& CallbackOn(const TypeInfo& item, int count, const TypeInfo& result);

} // namespace Sutrane::Core::Internal
