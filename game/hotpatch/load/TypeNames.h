#pragma once

#include "engine/object/TypeInfo.h"

namespace Sutrane::Core::Internal {

constexpr size_t LongestTypeName = 4096;

/// What a name in a patch stands for.
struct NamedType {
    const TypeInfo* type = nullptr; // null if the program has none of that name
    bool byReference = false;
};

/// Takes "Space.Outer+Inner, Module, Version=...", with type arguments in square brackets, "[]" and "&".
NamedType ResolveType(std::string_view name);

/// Whether a name is that of a module's "WrappersManagerImpl", "InterfaceBridge" or "IdMap": no classes of the
/// program, but what a patch asks for to reach the module.
bool NamesPartOfModule(std::string_view name, std::string_view part, std::string_view module);

/// The runtime's own types are not the game's.
std::string_view ModuleOf(const TypeInfo& type);

} // namespace Sutrane::Core::Internal
