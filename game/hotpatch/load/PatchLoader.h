#pragma once

#include "game/hotpatch/load/Signatures.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

/// Turns a patch into a machine. All that can refuse it happens in the constructor, before anything is installed.
class PatchLoader {
public:
    /// Throws `PatchError`.
    explicit PatchLoader(const Ref<Shared::PatchFile>& file);

    Ref<VirtualMachine> Install();

private:
    using PatchFile = Shared::PatchFile;

    void ReadBodies();
    void ReadFields();
    void ReadAnonymousTypes();
    std::vector<int> readSlotInfo(const List<Ref<PatchFile::AnonymousSlotInfo>>& slots) const;
    void ReadManagers();
    void VerifyBodies();
    void ReadReplacements();
    void CheckNewClasses() const;

    /// Throws unless there is such a body, and it can be called in this way.
    void RequireBody(int methodId, size_t argumentCount, bool hasResult) const;

    const Ref<PatchFile> _file;
    const bool _hasBridge;
    const Signatures _signatures;
    const Ref<VirtualMachine> _machine = New<VirtualMachine>();
    std::vector<WrappersManager::Wrapper> _wrappers;
};

} // namespace Sutrane::Core::Internal
