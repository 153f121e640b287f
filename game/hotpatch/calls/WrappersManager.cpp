#include "game/hotpatch/calls/WrappersManager.h"

#include <map>
#include <mutex>

#include "engine/object/RunInstance.h"
#include "engine/types/Replacements.h"
#include "game/hotpatch/load/TypeNames.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

namespace {

class PatchedBody final : public Replacement {
public:
    PatchedBody(VirtualMachine& machine, int methodId) : _machine(&machine), _methodId(methodId) {}

    Any Call(const MethodInfo& method, const Any& self, std::span<Any> arguments) override {
        const bool ofValue = !method.IsStatic() && IsValueType(method.GetDeclaringType());
        return _machine->Invoke(_methodId, self, method.GetParameters(), arguments, method.GetResult(), ofValue);
    }

private:
    const Ref<VirtualMachine> _machine;
    const int _methodId;
};

using ModulePatch = std::map<const MethodInfo*, Ref<Replacement>>;

struct InstalledPatches : Object {
    std::map<std::string, ModulePatch> removers; // what to take out again, by module
};

/// A method that both patch goes from one body straight to the other.
void Exchange(const ModulePatch& from, const ModulePatch& to) {
    for (const auto& [method, body] : to) Replacements::Install(*method, ReplacementLayer::Patch, body);
    for (const auto& [method, body] : from)
        if (!to.contains(method)) Replacements::Remove(*method, ReplacementLayer::Patch);
}

} // namespace

const WrappersManager* WrappersManager::At(const VirtualMachine& machine, int index) {
    const auto& managers = machine.wrappersManagerList;
    return size_t(index) < managers.size() && managers[index] ? &*managers[index] : nullptr;
}

std::string WrappersManager::KeyOf(const MethodInfo& method) {
    std::string type = method.GetDeclaringType().GetFullName();
    std::ranges::replace_if(type, [](char letter) { return letter == '.' || letter == '+'; }, '-');
    return fmt::format("{}-{}{}", type, method.GetName(), method.GetOverloadNumber());
}

bool WrappersManager::CanReplace(const MethodInfo& method) {
    return method.IsReplaceable() && ModuleOf(method.GetDeclaringType()) == InjectedModule;
}

void WrappersManager::Install(VirtualMachine& machine, std::span<const Wrapper> wrappers) const {
    ModulePatch patch; // in the end the earlier one, which is let go of outside the lock
    for (const auto& [method, methodId] : wrappers) patch[method] = New<PatchedBody>(machine, methodId);

    static std::mutex mutex;
    const std::scoped_lock lock(mutex);
    ModulePatch& installed = RunInstance<InstalledPatches>()->removers[_module];
    try {
        Exchange(installed, patch);
    } catch (const Error&) {
        Exchange(patch, installed);
        throw;
    }
    installed.swap(patch);
}

} // namespace Sutrane::Core::Internal
