#pragma once

#include "engine/object/Any.h"
#include "game/hotpatch/file/PatchFile.h"

namespace Sutrane::Core {

/// Reads one MS-NRBF graph of a patch's records. It makes objects of no other class, whatever the bytes name.
class SimpleSerializer {
public:
    static constexpr const char* Library = "Sutrane.Core, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";

    /// Gives the root. Throws `FormatError`.
    static Any DeserializeFromBytes(const Bytes& dumpStr);

    /// Throws `FileNotFound` too.
    static Any DeserializeFromFile(const String& filePath);
};

/// The same, and throws `InvalidCast` for a root that is no patch.
class PatchTranslator {
public:
    static Ref<Shared::PatchFile> LoadPatchFromFile(const String& filePath);
    static Ref<Shared::PatchFile> LoadPatchFromByte(const Bytes& patchContent);
};

} // namespace Sutrane::Core
