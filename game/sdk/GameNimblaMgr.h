#pragma once

#include "engine/object/String.h"
#include "engine/task/Task.h"

class GameNimblaSurveyInfoWrap;
class QLBulletinItem;

/// The game's side of the publisher's services. There is no bridge to them yet, so its start-up passes only take their
/// frame; the third then goes on to the logo.
class GameNimblaMgr {
public:
    // In seconds since 1970.
    static inline int64_t s_AppStartTime = 0;
    static inline int64_t s_NetLoginEndTime = 0;

    // For the logo scene to show; none where the publisher has none.
    static inline Ref<QLBulletinItem> loginBulletin;
    static inline Ref<QLBulletinItem> maintainBulletin;

    static Task CRStartupPass1();
    static Task CRStartupPass2();
    static Task CRStartupPass3();
    static Task CRStartupPass4();

    /// The language that the publisher's services are told.
    static String GetSdkLang();

    static void SendSDKTutorialFlow(int tutorial_id, int action, int duration);
    /// Without the bridge there is nobody to tell.
    static void SendSDKStoryFlow(int story_id, int skip, int64_t start, int64_t end);

    /// A toast, at once.
    static void Tips(const String& tip);

    /// Fills the list with the answer of the survey service, which without the bridge gives none.
    static Task GetWenJuan(List<Ref<GameNimblaSurveyInfoWrap>> list, bool autoOpen);
};
