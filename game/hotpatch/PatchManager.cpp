#include "game/hotpatch/PatchManager.h"

#include "engine/object/Log.h"

void PatchManager::Load(const Bytes& patchContent) {
    Log::Warning("A patch of {} bytes is not installed: nothing can run it yet", patchContent.Count());
}
