/*
 * Plays the SDK panel on a simulated Android phone and checks which calls reach the native side,
 * then tries the same panel with no phone at all. Buttons and typed commands both end in the
 * panel's MyDebug component, and the Phone records what was asked until Take hands it over.
 */
#include "engine/ui/TextInput.h"
#include "engine/web/WebView.h"
#include "game/core/TextManager.h"
#include "game/devtools/MyDebug.h"
#include "tests/support/Game.h"
#include "tests/support/Phone.h"
#include "tests/support/Screens.h"

using testing::HasSubstr;

TEST(SdkPanel, AsksTheNativeSideWhatItsButtonsAndCommandsSay) {
    Game game;
    game.options.platform = Platform::Android;
    game.options.settings.Set("sdk-panel", "on");
    game.PlayToTitle();
    const Phone phone;
    TextManager::ChangeLanguage(TextManager::Language::KO, true);
    Tap("SdkPanel/Unfold");
    const auto panel = FindActive("SdkPanel")->GetComponent<MyDebug>();

    // An answer without bulletin items counts as success but must not open the web view; one item
    // is enough to open it.
    phone.native->SetAnswer("requestBulletins", R"({"code": 0, "bulletin": {}})");
    Tap("LoginBulletins");
    StepFrames(5);
    EXPECT_FALSE(IsShown("SdkPanel/web"));
    phone.native->SetAnswer("requestBulletins",
                            R"({"code": 0, "bulletin": {"bulletinItems": [{"content": "<h1>News</h1>"}]}})");
    Tap("FixedBulletins");
    StepFrames(5);
    EXPECT_TRUE(IsShown("SdkPanel/web"));
    TakePicture("devtools/sdk-panel");
    // Empties the record, so that the first command below is not credited with the bulletin calls
    // above.
    phone.Take();

    const std::pair<const char*, std::vector<const char*>> commands[] = {
        {"bull_21", {"requestBulletins", "scene:21", "language:ko", "region:KR", "serverId:10001", "zoneId:101"}},
        {"sdkevent", {"test_mysdkevent", "testkey1:testval1"}},
        {"device", {"requestDeviceId"}},
        {"kefu", {"/chat?role_id=", "KeFu"}},
    };
    for (const auto& [command, parts] : commands) {
        SCOPED_TRACE(command);
        panel->input->SetText(command);
        Tap("SdkPanel/Send");
        const std::string told = phone.Take();
        for (const char* part : parts) EXPECT_THAT(told, HasSubstr(part));
    }

    // Commands must match exactly, in number, case and blanks. The check for no calls relies on
    // the last Take in the loop.
    for (const char* nearly : {"bull_7", "Bull_6", "bull_6 "}) panel->DoGMSend(nearly);
    EXPECT_TRUE(phone.CallsOf("requestBulletins").empty());
    EXPECT_THROW(panel->DoGMSend("crash"), NullReference);
}

TEST(SdkPanel, DoesNoHarmOffAPhone) {
    const auto panel = ShowTemplate("DevTools/SdkPanel")->GetComponent<MyDebug>();
    Tap("Unfold");
    // Passes as long as nothing throws and no web view opens.
    for (const char* button : {"Login", "Bind", "Pay", "Share", "Board", "Event", "Attribution", "Send"}) Tap(button);
    for (const char* command : {"sdkdebugon", "device", "kefu", ""}) panel->DoGMSend(command);
    StepFrames(3);
    EXPECT_FALSE(IsShown("web"));
}
