/*
 * Lets compiled code use objects of classes that exist only in a patch. Each is a compiled shell,
 * with interfaces or without, around a list of fields. A call from compiled code, such as `Equals`
 * or `MoveNext`, finds the number of a body in the class's tables and runs that body on the
 * object's own machine. Interpreted code comes from the other side: `Of` finds the fields behind
 * an object, and `FindVirtual` gives the body to run. The class description is kept by reference
 * and has to outlive its objects.
 */
#include "game/hotpatch/calls/AnonymousStorey.h"

#include "engine/object/Log.h"
#include "engine/task/Routine.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/Interfaces.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

namespace {

constexpr int ObjectField = -2;

// The numbers index `Slots`. The methods of one interface must follow each other in its own order,
// since `FirstBridgeSlot` names only the first: for `IEnumerator` it is 2, with 3 and 4 behind it.
enum BridgeSlot { Dispose, ObjectCurrent, MoveNext, Current, Reset, ObjectGetEnumerator, GetEnumerator };

/// Joins the fields of a patch's object to a compiled class. `Own` is the class that derives from this one.
template <class Own, class Base>
class StoreyOf : public Base, public AnonymousStorey {
public:
    StoreyOf(VirtualMachine& machine, const AnonymousStoreyInfo& type) : AnonymousStorey(machine, type) {}
    explicit StoreyOf(AnonymousStorey&& ending) : AnonymousStorey(std::move(ending)) {}

    /// An object that is ending can be handed to nobody, so the finaliser runs on a stand-in that takes its fields.
    ~StoreyOf() override {
        if (finalizeMethodId < 0) return;
        Guarded([&] { New<Own>(static_cast<AnonymousStorey&&>(*this))->Run(finalizeMethodId, TypeOf<void>()); });
    }

    bool Equals(const Any& other) const override {
        // `Run` takes its argument by a writable span, hence the copy.
        Any argument = other;
        const int method = type.VTable[AnonymousStoreyInfo::Equals];
        return method < 0 ? Base::Equals(other) : Run(method, TypeOf<bool>(), {&argument, 1}).template To<bool>();
    }

    int GetHashCode() const override {
        const int method = type.VTable[AnonymousStoreyInfo::GetHashCode];
        return method < 0 ? Base::GetHashCode() : Run(method, TypeOf<int>()).template To<int>();
    }

    String ToString() const override {
        const int method = type.VTable[AnonymousStoreyInfo::ToString];
        return method < 0 ? Base::ToString() : Run(method, TypeOf<String>()).template To<String>();
    }

private:
    const Object& Self() const override { return *this; }
};

class PatchObject final : public StoreyOf<PatchObject, Object> {
public:
    using StoreyOf::StoreyOf;
};

/// A method that two of its interfaces share is one here. It runs the generic form's body if the class has one,
/// since it is the plain form that hands on to the other.
class InterfaceBridge final : public StoreyOf<InterfaceBridge, Routine>,
                              public IDisposable,
                              public IEnumerator,
                              public IEnumerable,
                              public IObjectEnumerator,
                              public IObjectEnumerable {
public:
    using StoreyOf::StoreyOf;

    void Dispose() override { RunSlot<void>(BridgeSlot::Dispose); }
    bool MoveNext() override { return RunSlot<bool>(BridgeSlot::MoveNext).To<bool>(); }
    void Reset() override { RunSlot<void>(BridgeSlot::Reset); }
    Any get_Current() override { return GetCurrent(); }
    Any GetCurrent() const override { return RunSlot<Any>(Either(ObjectCurrent, Current)); }

    Ref<IEnumerator> GetEnumerator() override {
        return RunSlot<Any>(Either(ObjectGetEnumerator, BridgeSlot::GetEnumerator)).To<IEnumerator>();
    }

private:
    // With both bodies present the first wins; with neither, the second goes on to `RunSlot`,
    // which throws.
    BridgeSlot Either(BridgeSlot first, BridgeSlot second) const { return type.Slots[first] >= 0 ? first : second; }

    template <class Result>
    Any RunSlot(BridgeSlot slot) const {
        if (type.Slots[slot] < 0) throw NotImplemented("the patch's class does not implement this interface");
        return Run(type.Slots[slot], TypeOf<Result>());
    }
};

} // namespace

AnonymousStorey::AnonymousStorey(VirtualMachine& machine, const AnonymousStoreyInfo& type)
    : virtualMachine(&machine), type(type), finalizeMethodId(type.VTable[AnonymousStoreyInfo::Finalize]) {
    for (const int field : type.FieldTypes) {
        // The number chooses the content: 5 gives the default of external type 4, -2 an object
        // that is none, and the rest a plain `Slot`.
        if (field > 0) _fields.push_back(PushObject(DefaultOf(machine.TypeAt(field - 1)), machine.TypeAt(field - 1)));
        else _fields.push_back(field == ObjectField ? Slot::OfObject(nullptr) : Slot());
    }
}

AnonymousStorey::AnonymousStorey(AnonymousStorey&& ending)
    : virtualMachine(ending.virtualMachine), type(ending.type), finalizeMethodId(-1),
      _fields(std::move(ending._fields)) {}

AnonymousStorey::~AnonymousStorey() = default;

Any AnonymousStorey::Create(VirtualMachine& machine, const AnonymousStoreyInfo& type) {
    return type.Slots.empty() ? Any(New<PatchObject>(machine, type)) : Any(New<InterfaceBridge>(machine, type));
}

std::optional<int> AnonymousStorey::FirstBridgeSlot(const TypeInfo& interface) {
    if (interface == TypeOf<IDisposable>()) return Dispose;
    if (interface == TypeOf<IObjectEnumerator>()) return ObjectCurrent;
    if (interface == TypeOf<IEnumerator>() || interface == TypeOf<Routine>()) return MoveNext;
    if (interface == TypeOf<IObjectEnumerable>()) return ObjectGetEnumerator;
    if (interface == TypeOf<IEnumerable>()) return GetEnumerator;
    return std::nullopt;
}

AnonymousStorey& AnonymousStorey::Of(const Any& object) {
    if (!object.GetType()) throw NullReference();
    // The cast goes from `Object` sideways to another base of the same object, so it has to be
    // dynamic.
    auto* storey = dynamic_cast<AnonymousStorey*>(object.AsObject().Readable());
    if (!storey) throw InvalidCast(fmt::format("{} is no object of a patch", object.GetType()->GetName()));
    return *storey;
}

Slot AnonymousStorey::Ldfld(int fieldIndex) const {
    return _fields[Checked(fieldIndex)];
}

void AnonymousStorey::Stfld(int fieldIndex, Slot value) {
    // The old value leaves with the parameter, so it is destroyed only after the field holds the
    // new one.
    std::swap(_fields[Checked(fieldIndex)], value);
}

int AnonymousStorey::FindVirtual(int slot, const VirtualMachine& caller) const {
    // Numbers of methods mean something only within one machine, so an object of another one
    // counts as having none.
    const int method = virtualMachine == &caller ? type.GetVirtual(slot) : -1;
    if (method < 0) throwRuntimeException(InvalidProgram(fmt::format("the object has no virtual method {}", slot)));
    return method;
}

Any AnonymousStorey::Run(int methodId, const TypeInfo& result, std::span<Any> argument) const {
    // One description serves for one argument; a longer span would read past it. Without an
    // argument the count is 0.
    const ParameterInfo object{&TypeOf<Any>()};
    return virtualMachine->Invoke(methodId, &Self(), {&object, argument.size()}, argument, result);
}

size_t AnonymousStorey::Checked(int fieldIndex) const {
    // A negative index turns into a huge one, so a single comparison rejects both ends.
    if (size_t(fieldIndex) >= _fields.size()) ::Internal::ThrowIndexOutOfRange(fieldIndex, int(_fields.size()));
    return fieldIndex;
}

} // namespace Sutrane::Core::Internal
