/*
 * Turns a patch given as bytes or as a file into a `PatchFile` and hands it to a `PatchLoader`, so
 * both ways end in the same installation.
 */
#include "game/hotpatch/PatchManager.h"

#include "game/hotpatch/file/SimpleSerializer.h"
#include "game/hotpatch/load/PatchLoader.h"

namespace Sutrane::Core {

void PatchManager::Load(const Bytes& patchContent) {
    Load(PatchTranslator::LoadPatchFromByte(patchContent));
}

void PatchManager::Load(const String& filePath) {
    Load(PatchTranslator::LoadPatchFromFile(filePath));
}

Ref<Internal::VirtualMachine> PatchManager::Load(const Ref<Shared::PatchFile>& patchFile) {
    return Internal::PatchLoader(patchFile).Install();
}

} // namespace Sutrane::Core
