#include "game/hotpatch/calls/ReflectionMethodInvoker.h"

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/EvaluationStackOperation.h"

namespace Sutrane::Core::Internal {

ReflectionMethodInvoker ReflectionMethodInvoker::Of(const MethodInfo& method) {
    return {.kind = method.IsConstructor() ? Kind::Constructor
                    : method.IsStatic()    ? Kind::Static
                                           : Kind::Instance,
            .declaringType = &method.GetDeclaringType(),
            .name = std::string(method.GetName()),
            .parameters = {method.GetParameters().begin(), method.GetParameters().end()},
            .returnType = &method.GetResult(),
            .call = std::bind_front(&MethodInfo::Invoke, &method),
            .compiled = &method,
            .changesReceiver = !method.IsConstant()};
}

int ReflectionMethodInvoker::CountSlots(bool isInstantiate) const {
    return int(parameters.size()) + (kind != Kind::Static && !isInstantiate);
}

bool ReflectionMethodInvoker::Pushes(bool isInstantiate) const {
    if (kind == Kind::Constructor) return isInstantiate || !IsValueType(*declaringType);
    return returnType->GetKind() != TypeKind::Void;
}

Slot ReflectionMethodInvoker::Invoke(VirtualMachine& machine, std::span<const Slot> slots, bool isInstantiate) const {
    const bool inPlace = kind == Kind::Constructor && !isInstantiate;
    if (inPlace && !IsValueType(*declaringType)) {
        // A class of the patch calls its base's constructor; nothing else can be constructed a second time.
        if (*declaringType == TypeOf<Any>()) return Slot::OfObject(nullptr);
        throw NotSupported(fmt::format("a {} that exists cannot be constructed", declaringType->GetName()));
    }

    const std::span<const Slot> given = slots.last(parameters.size());
    std::vector<Any> arguments(parameters.size());
    for (size_t i = 0; i < parameters.size(); ++i)
        if (!parameters[i].out) arguments[i] = ToObject(given[i], *parameters[i].type, machine, true);
    const Any self = kind == Kind::Instance ? ToObject(slots[0], *declaringType, machine) : Any();

    const Any result = call(self, arguments, Dispatch::Virtual);

    if (inPlace) UpdateReference(slots[0], result, *declaringType, machine);
    if (kind == Kind::Instance && changesReceiver) WriteBack(slots[0], self, *declaringType, machine);
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].byReference) UpdateReference(given[i], arguments[i], *parameters[i].type, machine);
    return PushObject(result, *returnType);
}

} // namespace Sutrane::Core::Internal
