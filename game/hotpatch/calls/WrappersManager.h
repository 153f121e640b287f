#pragma once

#include "engine/types/Members.h"

namespace Sutrane::Core::Internal {

class VirtualMachine;

/// Puts a patch's bodies in the place of the methods of one module.
class WrappersManager {
public:
    /// The one module whose methods can be replaced: all of game/.
    static constexpr std::string_view InjectedModule = "Game";

    struct Wrapper {
        const MethodInfo* method;
        int methodId;
    };

    explicit WrappersManager(std::string module) : _module(std::move(module)) {}

    /// Null for an index at which the patch names none that this program has.
    static const WrappersManager* At(const VirtualMachine& machine, int index);

    /// "Space-Outer-Inner-Method0": the number counts a class's methods of that name.
    static std::string KeyOf(const MethodInfo& method);

    /// The runtime's own methods are left out, so that no patch can stand in the way of the next.
    static bool CanReplace(const MethodInfo& method);

    const std::string& GetModule() const { return _module; }

    /// Takes the place of the module's earlier patch; if that fails, the earlier one stays as it was.
    void Install(VirtualMachine& machine, std::span<const Wrapper> wrappers) const;

private:
    std::string _module;
};

} // namespace Sutrane::Core::Internal
