/*
 * Leads calls from compiled code into interpreted bodies and looks up what the operands of a patch
 * name. `Invoke` lays the arguments on the thread's stack through a `Call`, `Execute` runs the
 * body on them, and the by-reference values are then read back from the same slots. The lookups
 * throw for an id whose entry is empty.
 */
#include "game/hotpatch/machine/VirtualMachine.h"

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/EvaluationStackOperation.h"
#include "game/hotpatch/machine/Execution.h"

namespace Sutrane::Core::Internal {

Callback<void(const String&)> VirtualMachine::Info(nullptr, [](const String& line) { fmt::print("{}\n", line); });

Slot VirtualMachine::Execute(int methodIndex, const Call& call, int refCount) {
    const Ref<VirtualMachine> kept = this; // the body may load the patch that replaces it
    // The body sees only the slots behind the by-reference values; their number is what has been
    // pushed up to `Top`.
    Value* arguments = call.argumentBase + refCount;
    return Execution(*this, call._stack).Run(bodies[methodIndex], arguments, int(call._stack.Top - arguments));
}

Any VirtualMachine::Invoke(int methodIndex, const Any& self, std::span<const ParameterInfo> parameters,
                           std::span<Any> arguments, const TypeInfo& result, bool selfByReference) {
    Call call;
    // For a by-reference self and parameters (a, ref b), slot 0 holds self's value and slot 1 that
    // of b. The arguments follow: a reference to 0, then a, then a reference to 1. `refCount` is 2
    // and the body gets three arguments.
    const int firstRef = selfByReference;
    int refCount = firstRef;
    if (selfByReference) call.Push(PushObject(self, *self.GetType()));
    for (size_t i = 0; i < parameters.size(); ++i) {
        if (!parameters[i].byReference) continue;
        call.Push(PushObject(arguments[i], *parameters[i].type));
        ++refCount;
    }

    if (selfByReference) call.PushRef(0);
    else if (self.GetType()) call.Push(Slot::OfObject(self));
    // `ref` must count in the same order as the first loop pushed the values, starting behind
    // self's slot if there is one.
    for (int i = 0, ref = firstRef; size_t(i) < parameters.size(); ++i) {
        if (parameters[i].byReference) call.PushRef(ref++);
        else call.Push(PushObject(arguments[i], *parameters[i].type));
    }

    const Slot answer = Execute(methodIndex, call, refCount);

    // `call` is still alive, so its slots hold what the body left in them. Self is unboxed into
    // its original address, while by-reference arguments are replaced in the span.
    if (selfByReference) self.GetType()->Unbox(ToValue(call.Get(0), *self.GetType(), *this), self.GetAddress());
    for (int i = 0, ref = firstRef; size_t(i) < parameters.size(); ++i)
        if (parameters[i].byReference) arguments[i] = ToValue(call.Get(ref++), *parameters[i].type, *this);
    return ToValue(answer, result, *this);
}

const TypeInfo& VirtualMachine::TypeAt(int id) const {
    if (!externTypes[id]) throw MissingMember(fmt::format("the patch's type {} was not found", id));
    return *externTypes[id];
}

// The ids of fields are tested here too, since a reference may outlive its call and reach another patch.

const FieldInfo& VirtualMachine::FieldAt(int id) const {
    // The cast turns a negative id into a huge one, so one comparison covers both ends.
    if (size_t(id) >= fieldInfos.size() || !fieldInfos[id]) throwRuntimeException(InvalidProgram(""));
    return *fieldInfos[id];
}

VirtualMachine::StaticField& VirtualMachine::StaticAt(int index) {
    if (size_t(index) >= staticFields.size() || !staticFields[index].type) throwRuntimeException(InvalidProgram(""));
    return staticFields[index];
}

const std::shared_ptr<const ReflectionMethodInvoker>& VirtualMachine::MethodAt(int id) const {
    if (!externMethods[id]) throw MissingMember(fmt::format("the patch's external method {} was not found", id));
    return externMethods[id];
}

} // namespace Sutrane::Core::Internal
