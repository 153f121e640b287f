#pragma once

#include "game/hotpatch/file/PatchFile.h"

namespace Sutrane::Core {

namespace Internal {
class VirtualMachine;
} // namespace Internal

/// Loads patches, whose interpreted bodies take the place of the game's methods; README.md tells what they can do.
///
/// A patch is installed whole, in the place of the module's earlier one, or it is refused with an error and changes
/// nothing: a `FormatError` for a damaged file, a `PatchError` for one that is unsound or does not fit this program.
class PatchManager {
public:
    static void Load(const Bytes& patchContent);
    static void Load(const String& filePath);
    static Ref<Internal::VirtualMachine> Load(const Ref<Shared::PatchFile>& patchFile);
};

} // namespace Sutrane::Core

using Sutrane::Core::PatchManager;
