#pragma once

#include "game/hotpatch/machine/Value.h"

// From slots to objects, and through the slots that are references.

namespace Sutrane::Core::Internal {

class VirtualMachine;

/// What a slot holds or refers to, as a `type`; none for a number of another kind. A bool is true only for 1.
/// The instance of a value type is the slot's own unless `valueTypeClone` is set.
Any ToObject(const Slot& slot, const TypeInfo& type, VirtualMachine& machine, bool valueTypeClone = false);

/// The same for an item of a list or a result: a copy, and a bool is true for all but 0.
Any ToValue(const Slot& slot, const TypeInfo& type, VirtualMachine& machine);

/// Stores an object where a reference points. Nothing happens for a slot that is no reference.
void UpdateReference(const Slot& reference, const Any& object, const TypeInfo& type, VirtualMachine& machine);

/// Hands a value type's changed instance back to the field or the list from which `ToObject` has copied it.
void WriteBack(const Slot& owner, const Any& instance, const TypeInfo& type, VirtualMachine& machine);

Slot LoadThrough(const Slot& reference, VirtualMachine& machine);
void StoreThrough(const Slot& reference, const Slot& value, VirtualMachine& machine);

/// A reference to a field of what `owner` holds or refers to.
Slot ReferToField(const Slot& owner, int fieldId, VirtualMachine& machine);

} // namespace Sutrane::Core::Internal
