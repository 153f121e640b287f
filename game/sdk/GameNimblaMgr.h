#pragma once

#include "engine/object/Any.h"
#include "engine/task/Task.h"

class GameNimblaSurveyInfoWrap;
class GameObject;

namespace Quillon {
class CallbackResult;
class QLBulletinItem;
namespace SDKManagement::Model {
class SDKLoginResult;
}
} // namespace Quillon

/// The game's side of the publisher's services: their part in the start-up, the login, reports and web pages.
/// Off a phone nothing is asked of them, and the start-up takes them as ready.
class GameNimblaMgr {
public:
    using SDKLoginResult = Quillon::SDKManagement::Model::SDKLoginResult;

    static constexpr int AppId = 4721;

    // What has happened to a step of a tutorial.
    static constexpr int TuStart = 1;
    static constexpr int TuComplete = 2;
    static constexpr int TuSkip = 3;
    static constexpr int TuCancel = 4;

    // The publisher's numbers for the places where a bulletin appears.
    static constexpr int BulletSceneLogin = 6;
    static constexpr int BulletSceneFix = 10; // the lobby's board
    static constexpr int BulletSceneMaintain = 12;

    static inline int64_t s_SdkInitCBTime = 0; // in milliseconds since 1970; 0 until the SDK has answered
    static inline bool s_SdkInitCBResult = false;
    static inline Ref<SDKLoginResult> s_sdkResult; // the login that has gone to the game server

    // For `LoginNoticeWrap` to show; none where the publisher has none.
    static inline Ref<Quillon::QLBulletinItem> loginBulletin;
    static inline Ref<Quillon::QLBulletinItem> maintainBulletin;

    // The steps of the way in, in seconds since 1970.
    static inline int64_t s_AppStartTime = 0;
    static inline int64_t s_SdkInitStartTime = 0;
    static inline int64_t s_SdkLoginStartTime = 0;
    static inline int64_t s_NetLoginStartTime = 0;
    static inline int64_t s_NetLoginEndTime = 0;

    static inline int64_t StoryFlowEventSeq = 1;

    /// Starts the SDK.
    static Task CRStartupPass1();
    static Task CRStartupPass2();
    /// Checks for a forced update, fetches the bulletins and goes on to the logo.
    static Task CRStartupPass3();
    static Task CRStartupPass4();

    /// Fills the list with the bulletins of a place that are valid now, the publisher's last one first.
    static Task CRLoadBullet(int scene, List<Ref<Quillon::QLBulletinItem>> list);

    // What the publisher's services are told.
    static String GetSdkLang();
    static String GetSdkRegion();
    static String GetSdkUILang();

    /// Shows the SDK's login screen. The first success that follows goes on to the game server.
    static void CallSDKLoginWithUI();
    static void PresentToServer(const Ref<SDKLoginResult>& result);
    static void SetUserInfo();
    static void SDKBindThirdPartyWithUI();

    /// How long a step of the way in has taken.
    static void SendSDKGuildFlow(int guid_id, int64_t start, int64_t end);
    /// This one goes to the game server, from every platform.
    static void SendSDKTutorialFlow(int tutorial_id, int action, int duration);
    static void SendSDKStoryFlow(int story_id, int skip, int64_t start, int64_t end);
    static void SendSdkEvent(const String& ev, const Any& param);
    static void SendAdjustEvent(const String& ev, const String& json);

    /// The callback, which may be none, hears when the page is closed.
    static void OpenNimblaBrowser(const String& title, const String& url, const String& src,
                                  const Callback<void(const Ref<Quillon::CallbackResult>& ret)>& callback);
    /// The customer service.
    static void ShowKefu();

    /// Fills the list, if one is given, with the answer of the survey service, and may open the last unfinished survey.
    static Task GetWenJuan(List<Ref<GameNimblaSurveyInfoWrap>> list, bool autoOpen);
    static void ShowWenJuan(const String& wjUrl);
    static void OnWenJuanCloseCB(const Ref<Quillon::CallbackResult>& ret);

    /// A toast, at once.
    static void Tips(const String& tip);

    /// Throws `NullReference`, for a tester to see the report arrive.
    static void TestCrash();

private:
    static void ResetState();
    static Task CRSdkInit();
    static void OnCallbackSDKInit(bool isSuccess);
    static void ApplyFlags(const String& flags);
    static Task CRCheckForceUpdate();
    static Task CRLoadBulletNotice();
    static void OnSDKLogin(const Ref<SDKLoginResult>& result);

    static inline Ref<GameObject> goNull;
};
