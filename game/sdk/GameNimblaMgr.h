#pragma once

#include "engine/object/String.h"
#include "engine/task/Task.h"

class GameNimblaSurveyInfoWrap;

/// The game's side of the publisher's services. There is no bridge to them yet, so its start-up passes only take their
/// frame; the third then goes on to the logo.
class GameNimblaMgr {
public:
    // In seconds since 1970.
    static inline int64_t s_AppStartTime = 0;
    static inline int64_t s_NetLoginEndTime = 0;

    static Task CRStartupPass1();
    static Task CRStartupPass2();
    static Task CRStartupPass3();
    static Task CRStartupPass4();

    /// Fills the list with the answer of the survey service, which without the bridge gives none.
    static Task GetWenJuan(List<Ref<GameNimblaSurveyInfoWrap>> list, bool autoOpen);
};
