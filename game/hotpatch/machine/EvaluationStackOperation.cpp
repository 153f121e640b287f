/*
 * Moves values between the stack slots of patch code and the program's typed objects, and follows
 * the references that patch code makes. A reference leads either to another slot, which `ReadSlot`
 * and `WriteSlot` serve, or to a typed field, static or item, which `Place` serves; `LeadsToSlot`
 * tells them apart and must be asked before a `Place` is made. `ReferToField` makes field
 * references, and `LoadThrough`, `StoreThrough` and `UpdateReference` use them. Structs inside
 * structs go through a `FieldAddr` chain, which is read from the outside in and written back from
 * the inside out.
 */
#include "game/hotpatch/machine/EvaluationStackOperation.h"

#include "engine/task/Routine.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/Array.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

namespace {

// Bounds both the hops that `ToObject` follows and the fields in one chain.
constexpr int LongestPath = 64; // references to references can be made to go round

/// A field within a struct that itself lies in a field or a list, where it can only be read and written whole.
struct FieldAddr final : Object {
    // Not a chain itself, since `ExtendChain` copies a chain that it is given and does not nest
    // it.
    Slot root; // a reference to the outermost struct
    // From the outermost to the innermost. It has at least one field, so `back()` may be used.
    std::vector<const FieldInfo*> fields;
};

/// Whether a reference points to another slot, on the stack or in an object of the patch.
bool LeadsToSlot(const Slot& reference) {
    // A negative `Value2` marks a field of an `AnonymousStorey`, stored as the complement of its
    // index: -1 is field 0 and -3 is field 2.
    return reference.Type == ValueType::StackReference ||
           (reference.Type == ValueType::FieldReference && reference.Value2 < 0);
}

Slot ReadSlot(const Slot& reference) {
    if (reference.Type == ValueType::FieldReference)
        return AnonymousStorey::Of(reference.entry).Ldfld(~reference.Value2);
    const ThreadStackInfo& stack = ThreadStackInfo::Stack();
    // `Value1` is an offset from the start of the stack's values, not an address.
    return stack.Read(stack.values + reference.Value1);
}

void WriteSlot(const Slot& reference, const Slot& value) {
    if (reference.Type == ValueType::FieldReference)
        return AnonymousStorey::Of(reference.entry).Stfld(~reference.Value2, value);
    ThreadStackInfo& stack = ThreadStackInfo::Stack();
    stack.Write(stack.values + reference.Value1, value);
}

/// What the other references point to: a field, a static field or an item, each of a declared type.
class Place {
public:
    // The sign of the last kind's `Value1` tells a field of the program from a static of the
    // patch: 5 is field 5, -1 is static 0. The slot is kept by reference, so it must outlive the
    // `Place`.
    Place(const Slot& reference, VirtualMachine& machine) : _reference(reference), _machine(machine) {
        if (reference.Type == ValueType::ChainFieldReference) _chain = &*reference.entry.As<FieldAddr>();
        else if (reference.Type == ValueType::FieldReference) _field = &machine.FieldAt(reference.Value2);
        else if (reference.Type == ValueType::ArrayReference) return;
        else if (reference.Value1 >= 0) _field = &machine.FieldAt(reference.Value1);
        else _static = &machine.StaticAt(~reference.Value1);
    }

    const TypeInfo& GetType() const {
        if (_chain) return _chain->fields.back()->GetType();
        return _field ? _field->GetType() : _static ? *_static->type : Array(_reference.entry).GetElement();
    }

    Any Get() const {
        if (_chain) return _chain->fields.back()->Get(mGet().back());
        if (_field) return _field->Reach(_reference.entry);
        return _static ? _static->value : Array(_reference.entry).Get(_reference.Value2);
    }

    void Set(const Any& value) const {
        if (_chain) mSet(value);
        else if (_field) _field->Set(_reference.entry, value);
        else if (_static) _static->value = value;
        else Array(_reference.entry).Set(_reference.Value2, value);
    }

private:
    /// The struct that holds each of the chain's fields.
    std::vector<Any> mGet() const {
        // Gives as many owners as there are fields. For a chain of f, g, h they are the root,
        // root.f and root.f.g, so the last owner holds the field that is meant.
        std::vector<Any> owners = {Place(_chain->root, _machine).Get()};
        for (size_t i = 0; i + 1 < _chain->fields.size(); ++i) owners.push_back(_chain->fields[i]->Get(owners[i]));
        return owners;
    }

    void mSet(Any value) const {
        const std::vector<Any> owners = mGet();
        // Setting a field changes only the struct at hand, so each owner is stored in the one
        // around it. For f, g, h this sets h in root.f.g, then g in root.f, then f in the root;
        // the line below stores the root. Stopping earlier would lose the change.
        for (size_t i = owners.size(); i-- > 0; value = owners[i]) _chain->fields[i]->Set(owners[i], value);
        Place(_chain->root, _machine).Set(value);
    }

    const Slot& _reference;
    VirtualMachine& _machine;
    const FieldAddr* _chain = nullptr;
    const FieldInfo* _field = nullptr;
    VirtualMachine::StaticField* _static = nullptr;
};

Any NumberAs(const Value& number, const TypeInfo& type) {
    const TypeKind kind = type.GetKind();
    switch (number.Type) {
    // A kind that does not match gives an empty `Any`, not a converted number.
    case ValueType::Float: return kind == TypeKind::Float ? Any(number.Read<float>()) : Any();
    case ValueType::Double: return kind == TypeKind::Double ? Any(number.Read<double>()) : Any();
    default: break;
    }
    const bool wide = number.Type == ValueType::Long;
    // Only 1 is true here. `ToValue` takes any `Integer` but 0 as true before it comes to this.
    if (!wide && kind == TypeKind::Bool) return number.Value1 == 1;
    // Relies on the order of `TypeKind`, where the types of up to 32 bits lie from `Char` to
    // `UInt32`. A `Long` fits only the 64-bit types, and an enum takes either width.
    const bool fits =
        wide ? kind == TypeKind::Int64 || kind == TypeKind::UInt64 : kind >= TypeKind::Char && kind <= TypeKind::UInt32;
    return fits || kind == TypeKind::Enum ? Any::FromInteger(type, number.ReadWhole()) : Any();
}

Slot ExtendChain(const Slot& owner, const FieldInfo& field) {
    if (LeadsToSlot(owner)) throwRuntimeException(NotSupported("ref of compiler generated object field ref!"));
    const Ref<FieldAddr> chain = New<FieldAddr>();
    // Copied, because the given reference may still be in use and must go on pointing to the
    // shorter path.
    if (owner.Type == ValueType::ChainFieldReference) *chain = *owner.entry.As<FieldAddr>();
    else chain->root = owner;
    if (chain->fields.size() == LongestPath) throwRuntimeException(InvalidProgram("a chain of fields has no end"));
    chain->fields.push_back(&field);
    return {{ValueType::ChainFieldReference}, chain};
}

} // namespace

Any ToObject(const Slot& given, const TypeInfo& type, VirtualMachine& machine, bool valueTypeClone) {
    Slot slot = given;
    for (int hops = 0; LeadsToSlot(slot); ++hops) {
        // The 65th hop fails, so slots that refer to each other end in an error and not in an
        // endless loop.
        if (hops == LongestPath) throwRuntimeException(InvalidProgram("a reference leads to itself"));
        slot = ReadSlot(slot);
    }
    if (slot.IsNumber()) return NumberAs(slot, type);
    if (slot.IsReference()) {
        const Place place(slot, machine);
        // A struct is cloned on request, so that changes to the result do not reach the place it
        // came from.
        return valueTypeClone && IsValueType(place.GetType()) ? Clone(place.Get()) : place.Get();
    }
    if (type == TypeOf<Task>())
        if (const Ref<Routine> routine = slot.entry.As<Routine>()) return Task::From(routine);
    return valueTypeClone ? slot.Copy().entry : slot.entry;
}

Any ToValue(const Slot& slot, const TypeInfo& type, VirtualMachine& machine) {
    if (slot.Type == ValueType::Integer && type.GetKind() == TypeKind::Bool) return slot.Value1 != 0;
    return ToObject(slot, type, machine, true);
}

void UpdateReference(const Slot& reference, const Any& object, const TypeInfo& type, VirtualMachine& machine) {
    // A slot takes the object in stack form, a `Place` as it is. If `reference` is no reference,
    // nothing happens.
    if (LeadsToSlot(reference)) WriteSlot(reference, PushObject(object, type));
    else if (reference.IsReference()) Place(reference, machine).Set(object);
}

void WriteBack(const Slot& owner, const Any& instance, const TypeInfo& type, VirtualMachine& machine) {
    // A struct from a field or an item has to be stored back whole after a change. Classes need no
    // such step.
    if (IsValueType(type) && !LeadsToSlot(owner)) UpdateReference(owner, instance, type, machine);
}

Slot LoadThrough(const Slot& reference, VirtualMachine& machine) {
    if (LeadsToSlot(reference)) return ReadSlot(reference).Copy();
    const Place place(reference, machine);
    const Slot value = PushObject(place.Get(), place.GetType());
    // A static's value is copied, so that changing what was loaded leaves the static alone.
    return reference.Type == ValueType::StaticFieldReference ? value.Copy() : value;
}

void StoreThrough(const Slot& reference, const Slot& value, VirtualMachine& machine) {
    if (LeadsToSlot(reference)) return WriteSlot(reference, value.Copy());
    const Place place(reference, machine);
    // Items go through `ToValue`, so storing 2 in a list of `Bool` gives true; a `Bool` field
    // becomes true only from 1.
    place.Set(reference.Type == ValueType::ArrayReference ? ToValue(value, place.GetType(), machine)
                                                          : ToObject(value, place.GetType(), machine, true));
}

Slot ReferToField(const Slot& owner, int fieldId, VirtualMachine& machine) {
    const TypeInfo& type = fieldId < 0 ? TypeOf<Any>() : machine.FieldAt(fieldId).GetDeclaringType();
    // A struct that lies in a field or an item gets a chain, since its owner must be written back
    // too. One in a stack slot is reached through the slot and gets a plain field reference.
    if (IsValueType(type) && owner.IsReference() && owner.Type != ValueType::StackReference)
        return ExtendChain(owner, machine.FieldAt(fieldId));
    // `Value2` carries the field's id, negative for an `AnonymousStorey`, which is what
    // `LeadsToSlot` and `Place` read.
    return {{ValueType::FieldReference, 0, fieldId}, ToObject(owner, type, machine)};
}

} // namespace Sutrane::Core::Internal
