#pragma once

#include <functional>

#include "engine/types/Members.h"
#include "game/hotpatch/machine/Value.h"

namespace Sutrane::Core::Internal {

class VirtualMachine;

/// A method outside the patch, with the way to call it: one of the program's, or one of the library's.
struct ReflectionMethodInvoker {
    enum class Kind { Static, Instance, Constructor };
    using ExternInvoker = std::function<Any(const Any& self, std::span<Any> arguments, Dispatch dispatch)>;

    static ReflectionMethodInvoker Of(const MethodInfo& method);

    /// How many slots a call takes, and whether it leaves one. Without `isInstantiate` a constructor has a receiver.
    int CountSlots(bool isInstantiate) const;
    bool Pushes(bool isInstantiate) const;

    /// Calls it with the slots of a call, and writes back through those that are references.
    Slot Invoke(VirtualMachine& machine, std::span<const Slot> slots, bool isInstantiate) const;

    Kind kind;
    const TypeInfo* declaringType;
    std::string name;
    std::vector<ParameterInfo> parameters;
    const TypeInfo* returnType;
    ExternInvoker call;
    const MethodInfo* compiled = nullptr; // if it is this very method that is called
    bool changesReceiver = false;
};

/// What `Ldftn` and `Ldvirtftn` push.
struct MethodPointer final : Object {
    MethodPointer(std::shared_ptr<const ReflectionMethodInvoker> method, Dispatch dispatch)
        : method(std::move(method)), dispatch(dispatch) {}

    const std::shared_ptr<const ReflectionMethodInvoker> method;
    const Dispatch dispatch;
};

} // namespace Sutrane::Core::Internal
