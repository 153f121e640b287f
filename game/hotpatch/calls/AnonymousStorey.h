#pragma once

#include "game/hotpatch/machine/Value.h"

namespace Sutrane::Core::Internal {

class VirtualMachine;

/// A class that a patch defines.
struct AnonymousStoreyInfo {
    /// The first entries of every virtual table.
    enum Override { Equals, Finalize, GetHashCode, ToString, OverrideCount };

    /// -1 where it has no method.
    int GetVirtual(size_t slot) const { return slot < VTable.size() ? VTable[slot] : -1; }

    std::vector<int> FieldTypes; // positive: a value of that external type less 1; -2: an object; else a number
    int CtorId;
    int CtorParamNum;
    std::vector<int> Slots; // the body for each of the bridge's methods, or -1; empty if it implements nothing
    std::vector<int> VTable;
};

/// An object of such a class: a closure, the state of an iterator. It stays with the machine that made it.
class AnonymousStorey {
public:
    /// Before its constructor has run. One whose class has `Slots` is an interface bridge.
    static Any Create(VirtualMachine& machine, const AnonymousStoreyInfo& type);

    /// The bridge's number for the first method of an interface; none for one that it does not implement.
    static std::optional<int> FirstBridgeSlot(const TypeInfo& interface);
    static constexpr int BridgeSlotCount = 7;

    /// Throws `NullReference` for none, and `InvalidCast` for another object.
    static AnonymousStorey& Of(const Any& object);

    Slot Ldfld(int fieldIndex) const;
    void Stfld(int fieldIndex, Slot value);

    /// The body in a slot of its virtual table. Throws if there is none that `caller` can run.
    int FindVirtual(int slot, const VirtualMachine& caller) const;

protected:
    AnonymousStorey(VirtualMachine& machine, const AnonymousStoreyInfo& type);
    AnonymousStorey(AnonymousStorey&& ending);
    virtual ~AnonymousStorey();

    virtual const Object& Self() const = 0;

    /// Runs one of its methods, which takes nothing else or one object.
    Any Run(int methodId, const TypeInfo& result, std::span<Any> argument = {}) const;

    const Ref<VirtualMachine> virtualMachine;
    const AnonymousStoreyInfo& type;
    int finalizeMethodId;

private:
    size_t Checked(int fieldIndex) const;

    std::vector<Slot> _fields;
};

} // namespace Sutrane::Core::Internal
