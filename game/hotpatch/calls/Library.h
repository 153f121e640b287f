#pragma once

#include "game/hotpatch/calls/ReflectionMethodInvoker.h"

namespace Sutrane::Core::Internal {

/// The methods that a patch finds on a type for which the registry has none: on texts, lists, maps, optional values,
/// callbacks, types, and objects as such.
std::vector<ReflectionMethodInvoker> LibraryMethods(const TypeInfo& type);

} // namespace Sutrane::Core::Internal
