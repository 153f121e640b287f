/*
 * Tests how options are loaded, applied, announced and saved. Start replaces the controller to
 * imitate a new run, while saved data, language and display settings live outside it and carry
 * over. Tests change the announced options object, send it back by message and check the effect on
 * frame rate, display, language and stored keys. Announcements come some frames after their cause,
 * so Announced steps frames before it reads the log.
 */
#include "game/screens/options/OptionController.h"
#include "game/battle/presentation/CelAniSkipManager.h"

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Display.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

namespace {

using Key = SaveManager::Key;
using Language = TextManager::Language;
using Level = Data_Option::Value_LowHigh;
using OptionID = Data_Option::OptionID;

class OptionControllerTest : public testing::Test {
protected:
    /// Starts a controller in the place of the last one, as a new run would, and gives what it announces.
    Ref<Data_Option> Start() {
        if (_controller) _controller->Destroy();
        // Lets the destruction take effect before the log is cleared, so that what is logged
        // afterwards comes from the new controller.
        StepFrames();
        _log.Clear();
        _controller = Instantiate(TemplateFrom(R"({ "OptionController": {} })"));
        return Announced();
    }

    Ref<Data_Option> Announced() {
        StepFrames(2);
        return _log.Last(MessageID::Event_Option_Data).As<Data_Option>();
    }

    void StoreFor(const String& user, const String& options) {
        // The user id goes first, because the record is kept for the account that is current when
        // it is written. After several calls the last user stays current.
        SaveManager::SetString(Key::UserID, user);
        SaveManager::SetString(Key::Option_v3, options);
    }

    BusLog _log;
    Ref<GameObject> _controller;
};

TEST_F(OptionControllerTest, TheFirstOptionsActAtOnceAndAreStoredAtTheLogin) {
    // A rate that no option asks for, so the 60 below can only come from the controller.
    Application::SetTargetFrameRate(1);
    Start();
    EXPECT_EQ(Application::GetTargetFrameRate(), 60);
    EXPECT_TRUE(Device::IsKeptAwake());

    SaveManager::SetString(Key::UserID, "ann");
    Send(MessageID::Call_Option_Save);
    // The whole text is compared, so the names, their spelling and their order are part of the
    // stored format. Records already saved depend on them.
    EXPECT_EQ(SaveManager::GetString(Key::Option_v3),
              R"({"PlaySpeed":"High","ResoulutionQuality":"High","SavingPower":"Off","ProduceSkip":"Off",)"
              R"("AI":"Attack","Volume_BGM":1.0,"Mute_BGM":false,"Volume_EffectSE":1.0,"Mute_EffectSE":false,)"
              R"("Volume_Voice":1.0,"Mute_Voice":false,"IsDownloadVoice":false,"IsConnectGoogle":false,)"
              R"("IsConnectFaceBook":false,"Notice":"Off","ZovurariRecruit":"On","MovePower":"On","FinishRepeat":"On",)"
              R"("SearchComplete":"On","RandomShop":"On","SystemAlarm":"On","AssetQuality":"Low","Language":"CN",)"
              R"("DebugFlag":null})");
}

TEST_F(OptionControllerTest, OnlyAnOldAndroidStartsAtMiddleQuality) {
    // Middle needs two digits after "API-" with a value from 1 to 27. So "01" and "27" qualify,
    // while "00", "28", the single "9", "2x" and a missing number fall back to High.
    const std::pair<const char*, Level> cases[] = {
        {"Android OS 8.1 / API-27 (OPM1)", Level::Middle},
        {"API-01", Level::Middle},
        {"API-28", Level::High},
        {"API-00", Level::High},
        {"API-9", Level::High},
        {"API-2x", Level::High},
        {"API-", Level::High},
        {"Linux 6.1", Level::High},
    };
    for (const auto& [system, quality] : cases)
        EXPECT_EQ(OptionController::MakeFirstOptions(system)->ResoulutionQuality, quality) << system;
}

TEST_F(OptionControllerTest, ChangesAreAppliedAndSurviveARestart) {
    SaveManager::SetString(Key::UserID, "ann");
    SaveManager::SetInt(Key::AssetQuality, 1);
    const Ref<Data_Option> options = Start();
    EXPECT_EQ(options->AssetQuality, Level::High);
    // Starting without a record must not write one; the quality above came from its own key.
    EXPECT_FALSE(SaveManager::HasKey(Key::Option_v3));

    options->Language = Language::KO;
    options->PlaySpeed = Level::Middle;
    options->Volume_Voice = 0.3f;
    options->ProduceSkip = Value_Produce::On;
    using enum Data_Option::Value_AI;
    // Balance comes first because Attack is the starting value, so each pass makes a real change.
    // The stored numbers are 2, 0 and 1.
    for (const auto& [strategy, number] : {std::pair(Balance, 2), {Attack, 0}, {Defence, 1}}) {
        options->AI = strategy;
        Send(MessageID::Call_Option_Set, options);
        EXPECT_EQ(SaveManager::GetInt(Key::InGame_AI, -1), number);
    }
    EXPECT_EQ(TextManager::CurrentLanguage(), Language::KO);
    EXPECT_EQ(Application::GetTargetFrameRate(), 30);
    EXPECT_TRUE(CelAniSkipManager::Instance()->IsSkip(1));

    // Changed behind the controller's back, so that only the stored record can bring KO back after
    // the restart.
    TextManager::ChangeLanguage(Language::CN, false);
    const Ref<Data_Option> loaded = Start();
    EXPECT_NE(loaded, options);
    EXPECT_EQ(loaded->Volume_Voice, 0.3f);
    EXPECT_EQ(TextManager::CurrentLanguage(), Language::KO);

    _log.Clear();
    Send(MessageID::Call_Option_Get);
    // The answer to Call_Option_Get is not sent at once but in a later frame, and it hands out the
    // same object, not a new one.
    EXPECT_EQ(_log.Count(MessageID::Event_Option_Data), 0);
    EXPECT_EQ(Announced(), loaded);
}

TEST_F(OptionControllerTest, AnotherAccountKeepsItsOwnOptions) {
    StoreFor("bob", R"({"Language":"KO"})");
    StoreFor("ann", R"({"Language":"EN"})");
    Start();

    SaveManager::SetString(Key::UserID, "bob");
    // For an account that already has a record, this message loads it instead of overwriting it
    // with the options of "ann".
    Send(MessageID::Call_Option_Save);
    const Ref<Data_Option> bobs = Announced();
    EXPECT_EQ(TextManager::CurrentLanguage(), Language::KO);

    bobs->Mute_BGM = true;
    Send(MessageID::Call_Option_Set, bobs);
    EXPECT_TRUE(Start()->Mute_BGM);
    SaveManager::SetString(Key::UserID, "ann");
    EXPECT_EQ(Start()->Language, Language::EN);
}

TEST_F(OptionControllerTest, CopesWithIncompleteOddAndDamagedRecords) {
    EXPECT_EQ(OptionController::GetDebugFlag(), "");
    Application::SetTargetFrameRate(45);
    Display::SetNativeSize(1920, 1080);
    // Values outside the enums are passed over: the rate stays at 45 and no AI number is stored.
    // The unknown quality draws 720 lines, as Middle does on a larger window. The missing language
    // becomes CN, and a flag is found within the comma-separated list.
    StoreFor("ann", R"({"PlaySpeed":7,"ResoulutionQuality":7,"AI":7,"DebugFlag":"Log,DebugFast"})");
    EXPECT_EQ(Start()->Language, Language::CN);
    EXPECT_EQ(TextManager::CurrentLanguage(), Language::CN);
    EXPECT_EQ(Application::GetTargetFrameRate(), 45);
    EXPECT_EQ(Display::GetHeight(), 720);
    EXPECT_FALSE(SaveManager::HasKey(Key::InGame_AI));
    EXPECT_TRUE(OptionController::IsDebugFast());

    // A record cut off in the middle is dropped as a whole: the first options apply, and the debug
    // flag of the previous run is gone too.
    StoreFor("ann", R"({"PlaySpeed":"Lo)");
    EXPECT_EQ(Start()->PlaySpeed, Level::High);
    EXPECT_FALSE(OptionController::IsDebugFast());
}

TEST_F(OptionControllerTest, TheQualitySetsTheLinesDrawnAndLeavesTheWindowAlone) {
    // Low draws at most 480 lines and Middle at most 720, in the window's proportions: 1000 x 480
    // / 600 = 800, and 2048 x 720 / 1536 = 960. A window of 600 lines is not enlarged for Middle.
    // The interface width is 720 times the proportion, 720 x 1000 / 600 = 1200.
    const struct {
        Vector2 window;
        Level quality;
        Vector2 drawn;
        Vector2 interface;
    } cases[] = {
        {{1000, 600}, Level::Low, {800, 480}, {1200, 768}},
        {{1000, 600}, Level::Middle, {1000, 600}, {1200, 768}},
        {{2048, 1536}, Level::Middle, {960, 720}, {960, 960}},
        {{2048, 1536}, Level::High, {2048, 1536}, {960, 720}},
    };
    for (const auto& [window, quality, drawn, interface] : cases) {
        Display::SetNativeSize(window.x, window.y);
        const Ref<Data_Option> options = Start();
        options->ResoulutionQuality = quality;
        Send(MessageID::Call_Option_Set, options);
        EXPECT_EQ(Display::GetSize(), drawn);
        EXPECT_EQ(GameDefine::Instance()->CurrentUIScreenWidth, interface.x);
        EXPECT_EQ(GameDefine::Instance()->CurrentUIScreenHeight, interface.y);
        EXPECT_EQ(Display::GetNativeSize(), window);
        EXPECT_FALSE(Display::IsFullScreen());
    }

    Display::SetNativeSize(2560, 1600);
    EXPECT_EQ(Display::GetHeight(), 1600) << "high quality follows a window that grows";
    // The drawn size follows the window at once, but the interface width needs a frame: 720 x 2560
    // / 1600 = 1152.
    StepFrames();
    EXPECT_EQ(GameDefine::Instance()->CurrentUIScreenWidth, 1152);
}

TEST_F(OptionControllerTest, SleepModeSavesPowerUntilItEnds) {
    Start();
    Send(MessageID::Call_Option_OnSleepMode);
    EXPECT_EQ(Application::GetTargetFrameRate(), 24);
    // 480 lines at 16:9 give 853.3, cut to 853.
    EXPECT_EQ(Display::GetSize(), Vector2(853, 480));

    Send(MessageID::Call_Option_OffSleepMode);
    EXPECT_EQ(Application::GetTargetFrameRate(), 60);
    EXPECT_EQ(Display::GetHeight(), 720);
}

TEST(Data_Option, EveryIdNamesAField) {
    const auto options = New<Data_Option>();
    for (const OptionID id : EnumValues<OptionID>()) EXPECT_TRUE(options->GetOptionValue(id)) << EnumName(id);

    options->SetOptionValue(OptionID(11), true);
    options->SetOptionValue(OptionID(6), 0.25f);
    // No field has the id 23, so setting it must do nothing and reading it gives an empty value.
    options->SetOptionValue(OptionID(23), true);
    EXPECT_TRUE(options->IsDownloadVoice);
    EXPECT_EQ(options->Volume_EffectSE, 0.25f);
    EXPECT_EQ(options->GetOptionValue(OptionID(1)), Any(Level::Middle));
    EXPECT_TRUE(options->GetOptionValue(OptionID(23)).IsNone());
}

} // namespace
