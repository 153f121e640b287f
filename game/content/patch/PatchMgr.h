#pragma once

#include "engine/object/String.h"
#include "engine/task/Task.h"

class ScriptEnvironment;

/// The patches' side of the start-up.
class PatchMgr {
public:
    static inline const String ErrorTitle = "PatchError";
    static constexpr int ErrorCode = 102;

    /// Where the script patches live; none while patching is off.
    static inline Ref<ScriptEnvironment> s_LuaVM;

    /// On a phone, and unless the configuration forbids it, installs the patches. Without a usable version list it
    /// shows the error dialog and never ends.
    static Task CRStartupPass0();

    // These only take their frame; a patch can give them more to do.
    static Task CRStartupPass1();
    static Task CRStartupPass2();
    static Task CRStartupPass3();
    static Task CRStartupPass4();

    static void InitCDNConfig();
};
