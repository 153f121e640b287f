#pragma once

#include "game/hotpatch/calls/ReflectionMethodInvoker.h"
#include "game/hotpatch/file/PatchFile.h"
#include "game/hotpatch/load/TypeNames.h"

namespace Sutrane::Core::Internal {

/// Finds the types and methods that a patch names in the running program. What is not there is logged.
class Signatures {
public:
    explicit Signatures(const List<String>& externTypeNames);

    /// Both throw `PatchError` for an id outside the patch's list.
    const NamedType& GetType(int id) const;
    const String& GetName(int id) const;

    /// Null if there is none.
    std::shared_ptr<const ReflectionMethodInvoker> readMethod(const Shared::PatchFile::MethodSignatureInfo& info) const;

private:
    /// `what` is the number by which the log tells the places apart.
    bool IsResolved(int id, int what) const;

    List<String> _names;
    std::vector<NamedType> _types;
};

} // namespace Sutrane::Core::Internal
