// The real game on a phone whose native side lets it down.

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/start/ClientConfig.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/GameNimblaSurveyInfo.h"
#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/sdk/quillon/records/ServerResults.h"
#include "tests/support/Game.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Phone.h"

using enum MessageID;
using Fault = StandInSdk::Fault;
using testing::HasSubstr;

namespace {

class PhoneStart : public testing::Test, protected Game {
protected:
    // Set before Start, so a test can still choose another platform in its first line.
    PhoneStart() { options.platform = Platform::Android; }

    void Begin() {
        Start();
        phone.emplace();
    }

    /// "logo", or the code of the dialog that has stopped the start.
    std::string Outcome() {
        // Looked up anew at each step; it stays null until an error dialog has been requested.
        const auto dialog = [&] { return bus.Last(Call_Popup_ShowDialog_Error).As<Msg_Popup>(); };
        if (!StepWhileWaiting([&] { return dialog() || bus.Last(Call_Scene_Load) == Any(SceneName::LogoScene); }))
            return "it hangs";
        // The dialog wins over the logo: a start that shows an error counts as stopped even if the
        // scene was loaded too.
        return dialog() ? dialog()->Value1.ToString().Str() : "logo";
    }

    void TouchTitle() {
        WaitFor("TouchToStart/StartButton");
        if (IsShown("LoginNotice/root")) Tap("LoginNotice/Close");
        StepSeconds(1);
        Tap("TouchToStart/StartButton");
    }

    // The assertion leaves only this helper, not the calling test, which goes on after the failure
    // is recorded.
    void Touch(const String& button) {
        TouchTitle();
        ASSERT_TRUE(StepUntil([&] { return IsShown(button); }));
        Tap(button);
    }

    // Empty until Begin; a test that calls Start itself has no native side to answer the game.
    std::optional<Phone> phone;
};

} // namespace

TEST_F(PhoneStart, OnlyTheInitialisationMustSucceed) {
    for (const String method : {"requestSDKInit", "checkUpgrade", "requestBulletins"})
        for (const Fault fault : {Fault::Failure, Fault::Silence, Fault::Nonsense}) {
            SCOPED_TRACE(Format("{0} {1}", method, int(fault)));
            const bool isInit = method == "requestSDKInit";
            // Only an outright failure is logged as such: twice for requestBulletins, once for
            // requestSDKInit (`isInit` becomes 1) and not at all for checkUpgrade (it becomes 0).
            const int failureLines = fault != Fault::Failure ? 0 : method == "requestBulletins" ? 2 : isInit;
            for (int line = 0; line < failureLines; ++line) ExpectError("接口访问失败");
            if (isInit) ExpectError("SDKInit failed");
            if (isInit) ExpectError("PopupError");

            Begin();
            // Set before the game is stepped on, so that the first call of the method already
            // meets the fault.
            phone->native->Spoil(method, fault);
            ASSERT_TRUE(StepWhileWaiting([&] { return !phone->CallsOf(method).empty(); }));
            // A silent side sends nothing that could end the wait, so the timeout has to, and it
            // is cut short here.
            if (fault == Fault::Silence) GantrelLib::Gantrel::setCallBackTimeout(1);
            EXPECT_EQ(Outcome(), isInit ? "code:201" : "logo");
        }
}

TEST_F(PhoneStart, AnIPhoneHasNobodyToAnswerIt) {
    options.platform = Platform::IPhone;
    Start();
    int messages = 0;
    StandInSdk::Instance()->Heard.Add(nullptr, [&](const String&) { ++messages; });
    ExpectError("SDKInit failed, errorCode is:-321");
    ExpectError("PopupError");
    // Init fails here by timeout alone, so the timeout is shortened as soon as the SDK object
    // exists.
    ASSERT_TRUE(StepWhileWaiting([] { return bool(Quillon::QuillonMgr::instance()->SDK); }));
    GantrelLib::Gantrel::setCallBackTimeout(1);
    EXPECT_EQ(Outcome(), "code:201");
    EXPECT_EQ(messages, 0);
}

TEST_F(PhoneStart, ADueUpdateStopsIt) {
    Begin();
    phone->native->SetAnswer("checkUpgrade", R"({"needUpgrade": true})");
    ExpectError("PopupError");
    EXPECT_EQ(Outcome(), "code:202");
    // Outcome returns at the dialog, so another second is needed to show that no scene load
    // follows it.
    StepSeconds(1);
    EXPECT_EQ(bus.Count(Call_Scene_Load), 0);
}

TEST_F(PhoneStart, TakesTheLastBulletinOfItsPlaceThatIsValidNow) {
    Begin();
    WallClock::Set(DateTime::FromUnixMilliseconds(5000));
    // At 5000 both limits are inclusive: "just now" starts and expires at 5000 and still counts,
    // while 5001 is too late a start and 4999 too early an end. "earlier" is valid as well but
    // stands before it, and the null entry must do no harm.
    phone->native->SetAnswer("requestBulletins", R"({"bulletin": {"bulletinItems": [
        {"scene": 6, "content": "earlier", "expireTime": 9000},
        {"scene": 6, "content": "just now", "startTime": 5000, "expireTime": 5000},
        {"scene": 6, "content": "to come", "startTime": 5001, "expireTime": 9000},
        {"scene": 6, "content": "over", "expireTime": 4999},
        {"scene": 10, "content": "elsewhere", "expireTime": 9000}, null]}})");
    ASSERT_EQ(Outcome(), "logo");
    EXPECT_EQ(GameNimblaMgr::loginBulletin->content, "just now");
    EXPECT_FALSE(GameNimblaMgr::maintainBulletin);
    EXPECT_EQ(phone->CallsOf("requestSetLanguage").at(0)["language"], Any("zh-Hans"));
}

TEST_F(PhoneStart, TheMaintenanceBulletinIsReadAlsoWhileNobodyIsLetIn) {
    server.ChangeSettings(R"({"service_maintenance": "Back at noon."})");
    Begin();
    // Scene 12 fills the maintenance notice, where scene 6 fills the login one. The clock is not
    // set here, so the expiry lies far in the future.
    phone->native->SetAnswer("requestBulletins", R"({"bulletin": {"bulletinItems": [
        {"scene": 12, "content": "We are mending the bridge.", "expireTime": 9000000000000000}]}})");
    WaitFor("Text_Contents");
    StepSeconds(0.5f);
    EXPECT_FALSE(IsShown("LoginNotice/root"));
    TakePicture("maintenance-bulletin");
    Tap("MaintainNotice/Close");
    StepFrames(3);
    EXPECT_FALSE(IsShown("MaintainNotice/root"));
    // The maintenance text belongs to the screen beneath and must survive the closing of the
    // notice.
    EXPECT_TRUE(IsShown("Text_Contents"));
}

TEST_F(PhoneStart, TheSdkIsToldTheBuildsFlagsThePlayerAndTheStoriesRead) {
    Begin();
    ASSERT_TRUE(StepWhileWaiting([&] { return !phone->CallsOf("requestSDKInit").empty(); }));
    ClientConfig::Instance()->NimblaFlag = "sandbox+debug";
    Touch("NativeQuestion/Agree");
    ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Event_Login_SyncEnd) > 0; }));
    // A flag that NimblaFlag does not name causes no call at all, rather than a call with false;
    // hence the zero for setKeshEnable.
    for (const auto& [method, count] :
         {std::pair{"requestSetDebugMode", 1u}, {"setKeshEnable", 0u}, {"setSandboxEnable", 1u}, {"setUserInfo", 1u}})
        EXPECT_EQ(phone->CallsOf(method).size(), count) << method;

    // Empties the record of the start and the login, so that the next Take holds the story events
    // alone.
    phone->Take();
    const int64_t first = GameNimblaMgr::StoryFlowEventSeq;
    GameNimblaMgr::SendSDKStoryFlow(7, 1, 100, 130);
    GameNimblaMgr::SendSDKStoryFlow(8, 0, 200, 205);
    // The counter rises before it is sent, so the first event carries first + 1. Its during_time
    // is 130 - 100 = 30.
    EXPECT_THAT(phone->Take(), testing::AllOf(HasSubstr(Format("role_level:30,event_seq:{0},", first + 1).Str()),
                                              HasSubstr("story_id:7,skip:1,during_time:30}")));
}

TEST_F(PhoneStart, TheTitleComesBackAfterACancelledOrRefusedLogin) {
    Begin();
    ExpectError("Login Failed");
    Touch("NativeQuestion/Dismiss");
    WaitFor("TouchToStart/StartButton");
    // A dismissed question ends the login on the phone, before the game server hears of it.
    EXPECT_TRUE(server.GetRequests("/accounts/accountlogin").empty());

    ExpectError("[RES] Error:-3");
    ExpectError("PopupError");
    server.InjectFault("/accounts/accountlogin", {.kind = StandInServer::Fault::Code, .status = -3});
    Touch("NativeQuestion/Agree");
    WaitFor("OKButton");
    StepSeconds(1);
    Tap("OKButton");
    StepSeconds(1);

    Touch("NativeQuestion/Agree");
    ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Event_Login_SyncEnd) > 0; }));
    // One request was refused with -3 and one was accepted; the dismissed attempt adds none.
    EXPECT_EQ(server.GetRequests("/accounts/accountlogin").size(), 2u);
}

TEST_F(PhoneStart, TheTitleComesBackAtOnceWhileTheLoginIsSwitchedOff) {
    // The answer is a JSON text that itself holds a JSON array. Naming either the call or its
    // result is enough to switch the login off.
    for (const char* list : {R"("[\"requestLoginResult\"]")", R"("[\"requestLogin\"]")"}) {
        Begin();
        phone->native->SetAnswer("requestGetExperiment", list);
        ExpectError("Login Failed");
        TouchTitle();
        StepSeconds(1);
        EXPECT_TRUE(IsShown("TouchToStart/StartButton")) << list;
        EXPECT_FALSE(IsShown("Loading")) << list;
        EXPECT_TRUE(phone->CallsOf("requestLogin").empty()) << "nobody would hear the answer";
    }
}

TEST_F(PhoneStart, TheGameEndsEvenIfTheAccountCannotBeLoggedOut) {
    Begin();
    Touch("NativeQuestion/Agree");
    ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Event_Login_SyncEnd) > 0; }));
    // Logging out fails and is logged, yet quitting must follow all the same.
    phone->native->Spoil("requestLogout", Fault::Failure);
    ExpectError("接口访问失败");
    ExpectError("Logout Failed.");
    Time::SetScale(0); // as under the dialog that asks
    Quillon::SDKManagement::SDKLoginManager::GameWrapCallSDKLogout();
    EXPECT_TRUE(StepWhileWaiting(Application::IsQuitting));
}

TEST(Surveys, TheLastUnfinishedOneIsOpened) {
    // A and B are unfinished and C is finished, so B is the last one open. Doubled braces come out
    // of Format as single ones.
    const auto chosen = [](int error, int unfinished) {
        const auto survey = GameNimblaSurveyInfoWrap::FromJson(
                                Format(R"({{"ec": {0}, "data": {{"unfinished_count": {1}, "survey_info": [
            {{"page_url": "A"}}, {{"page_url": "B"}}, {{"page_url": "C", "finished_flg": true}}]}}}})",
                                       error, unfinished))
                                ->FindLastUnfinished();
        return survey ? survey->page_url.Str() : "";
    };
    EXPECT_EQ(chosen(0, 2), "B");
    // An error code or an unfinished count of zero overrules the list, although it still holds A
    // and B.
    EXPECT_EQ(chosen(1, 2), "");
    EXPECT_EQ(chosen(0, 0), "");
    EXPECT_FALSE(GameNimblaSurveyInfoWrap::FromJson("<html>"));
}
