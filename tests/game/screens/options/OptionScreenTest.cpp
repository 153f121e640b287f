/*
 * Runs the option screen against a live option controller and checks what a player's touches leave
 * behind. A test saves a text under Key::Option_v3, lets the controller start, opens the screen as
 * a popup and taps objects by their path. Results are read from that same saved text, from the
 * messages in the log and from the widgets. The controller has to be up before the screen for the
 * options to show at once; one test turns this order round on purpose. Frames have to pass between
 * a tap and its check.
 */
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Display.h"
#include "engine/types/Json.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/start/ClientConfig.h"
#include "game/core/text/UIString.h"
#include "game/screens/options/OptionToggles.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

namespace {

using Key = SaveManager::Key;
using Language = TextManager::Language;
using OptionID = Data_Option::OptionID;
using testing::HasSubstr;

// The found object is used without a check, so the path must lead to something active at that
// moment. Rows on another page need their tab chosen first.
template <class T>
Ref<T> Part(const String& path) {
    return FindActive(path)->GetComponent<T>();
}

class OptionScreen : public testing::Test {
protected:
    /// Without a stored text the player has the first options.
    void StartController(const String& stored = "") {
        // Both keys are saved before the controller is made, so that it starts with them. The
        // testers' panel later prints this same "ann".
        SaveManager::SetString(Key::UserID, "ann");
        SaveManager::SetString(Key::Option_v3, stored);
        Instantiate(
            TemplateFrom(R"({ "OptionController": {}, "FontController": { "Default_Font": "Fonts/Default" } })"));
        StepFrames(4);
    }

    void Open(const String& stored = "") {
        StartController(stored);
        _screen = _stage.OpenAsPopup(WindowUIName::Setting);
    }

    /// And lets the change go to the controller and come back.
    void Choose(const String& path) {
        Tap(path);
        StepFrames(4);
    }

    // Parses the saved text anew on each call, so the result is a snapshot: a later choice does
    // not show in it, and changing it saves nothing.
    Ref<Data_Option> Stored() { return Json::Read<Data_Option>(SaveManager::GetString(Key::Option_v3)); }
    String LastToast() { return _log.Last(MessageID::Call_Popup_ShowToast).As<String>(); }

    ScreenStage _stage;
    BusLog _log;
    // Set by Open alone; it stays empty in tests that open the popup through _stage. It also turns
    // false once the screen is destroyed, which the language swap test relies on.
    Ref<GameObject> _screen;
};

TEST_F(OptionScreen, OpensOnTheOptionsAsTheyAreAndChangesNone) {
    const auto options = OptionController::MakeFirstOptions("");
    options->Volume_BGM = 0.5f;
    options->Mute_BGM = true;
    // Zero volume without mute is a state the slider itself would not leave, since dragging to
    // zero mutes as well. Opening the screen must show it as it is and not correct it.
    options->Volume_Voice = 0;
    options->AI = Data_Option::Value_AI::Defence;
    // The last comparison is on the whole string, so the text has to be in the form the controller
    // writes, with enums as names, to stay equal if it is stored again.
    const String stored = Json::Write(options, {.enumsAsNames = true});
    GameDefine::Instance()->ServerType = 10;
    Open(stored);

    EXPECT_EQ(Part<Slider>("Music/Volume")->GetValue(), 0.5f);
    // The gauge is as wide as the track times the volume, so 0.5 gives half of it.
    EXPECT_EQ(FindActive("Music/Gauge")->GetTransform()->GetSize().x,
              FindActive("Music/Track")->GetTransform()->GetSize().x / 2);
    EXPECT_TRUE(Part<Toggle>("Music/Mute")->IsOn());
    EXPECT_FALSE(Part<Toggle>("Voices/Mute")->IsOn());
    EXPECT_TRUE(Part<Toggle>("Strategy/Defence")->IsOn());
    EXPECT_EQ(Part<Label>("Version")->GetText(), "v1.7.4 mirelA");
    EXPECT_EQ(SaveManager::GetString(Key::Option_v3), stored);
    // Music goes to 0.5 and voices to 0, while effects already stands where the first options have
    // it. Moving a slider from code sends the message too, yet the stored text must come out the
    // same.
    EXPECT_EQ(_log.Count(MessageID::Call_Option_Set), 2) << "one for each slider that had to move";
    EXPECT_EQ(_log.Count(MessageID::Call_Audio_PlayFX), 0);
}

TEST_F(OptionScreen, EveryChoiceStoresItsValue) {
    Open();
    const auto expectRow = [&](const String& row, OptionID id) {
        const List<Ref<GameObject>> choices = FindActive(row + "/Choices")->GetChildren();
        // Starts from the last choice so that each tap in the loop is a real change, even when the
        // first choice is the default. For choices A, B, C the taps go C, A, B, C, and each of the
        // last three sends one message.
        Choose(row + "/" + choices.Last()->GetName());
        for (const Ref<GameObject>& choice : choices) {
            _log.Clear();
            Choose(row + "/" + choice->GetName());
            // The choice objects are named after the enum values, so the name is also the expected
            // value.
            EXPECT_EQ(Stored()->GetOptionValue(id).ToString(), choice->GetName()) << row;
            EXPECT_EQ(_log.Count(MessageID::Call_Option_Set), 1) << row;
            for (const Ref<GameObject>& other : choices)
                EXPECT_EQ(other->GetComponent<Toggle>()->IsOn(), other == choice);
        }
    };
    expectRow("FrameRate", OptionID::PlaySpeed);
    expectRow("Quality", OptionID::ResoulutionQuality);
    expectRow("SavingPower", OptionID::SavingPower);
    expectRow("CutIns", OptionID::ProduceSkip);
    expectRow("Strategy", OptionID::AI);

    Choose("AlarmTab");
    using enum OptionID;
    // The alarm rows carry the names of their option IDs, so one list gives both the path and the
    // option to check.
    for (const OptionID id : {ZovurariRecruit, MovePower, FinishRepeat, SearchComplete, RandomShop, SystemAlarm})
        expectRow(EnumName(id), id);
}

TEST_F(OptionScreen, FrameRateAndQualityActAtOnce) {
    Open();
    Choose("FrameRate/Low");
    Choose("Quality/Low");
    // Read from the engine and not from the stored options, because the choices have to take
    // effect while the screen is still open.
    EXPECT_EQ(Application::GetTargetFrameRate(), 24);
    EXPECT_EQ(Display::GetHeight(), 480);
    TakePicture("options-low-quality");
}

TEST_F(OptionScreen, ASliderAtZeroMutesAndAnyOtherMoveUnmutes) {
    Open();
    // The drag goes far enough left to end at zero, and that sets the mute of this channel only.
    Drag("Effects/Volume", {-300, 0});
    StepFrames(3);
    EXPECT_EQ(Stored()->Volume_EffectSE, 0);
    EXPECT_TRUE(Stored()->Mute_EffectSE);
    EXPECT_FALSE(Stored()->Mute_BGM);

    // Taking the mute off does not bring a volume back: it stays 0, and the icon stays dim
    // although nothing is muted.
    Choose("Effects/Mute");
    EXPECT_FALSE(Stored()->Mute_EffectSE);
    EXPECT_EQ(Stored()->Volume_EffectSE, 0);
    EXPECT_NEAR(Part<Image>("Effects/Sound")->GetAlpha(), 0.392f, 0.001f);

    // A tap lands on the middle of the slider, hence about 0.5.
    Choose("Effects/Volume");
    EXPECT_NEAR(Stored()->Volume_EffectSE, 0.5f, 0.01f);
    EXPECT_EQ(Part<Image>("Effects/Sound")->GetAlpha(), 1);

    // Muting by the toggle keeps the volume at 1, so the next move of the slider has a mute to
    // lift.
    Choose("Voices/Mute");
    EXPECT_TRUE(Stored()->Mute_Voice);
    EXPECT_EQ(Stored()->Volume_Voice, 1);
    Choose("Voices/Volume");
    EXPECT_FALSE(Stored()->Mute_Voice);
}

TEST_F(OptionScreen, WhatIsTouchedBeforeTheOptionsHaveComeIsNotKept) {
    // No controller runs yet, so the screen has no options to change and must send nothing. When
    // the controller starts later, its values replace whatever the touches did to the widgets.
    _stage.OpenAsPopup(WindowUIName::Setting);
    Choose("Music/Volume");
    Choose("Music/Mute");
    Choose("FrameRate/Low");
    EXPECT_EQ(_log.Count(MessageID::Call_Option_Set), 0);

    StartController();
    EXPECT_EQ(Part<Slider>("Music/Volume")->GetValue(), 1);
    EXPECT_FALSE(Part<Toggle>("Music/Mute")->IsOn());
    EXPECT_TRUE(Part<Toggle>("FrameRate/High")->IsOn());
}

TEST_F(OptionScreen, EveryLabelFollowsTheLanguage) {
    // Begins in CN, which the loop visits last, so each of the three steps really changes the
    // language.
    Open(
        R"({"Language":"CN","PlaySpeed":"High","Volume_BGM":0.7,"Volume_Voice":0.4,"Mute_Voice":true,"MovePower":"On","SearchComplete":"On"})");
    for (const Language language : {Language::EN, Language::KO, Language::CN}) {
        Choose("LanguageTab");
        Choose("Languages/" + EnumName(language));
        ASSERT_EQ(TextManager::CurrentLanguage(), language);
        EXPECT_EQ(Stored()->Language, language);
        // Includes inactive labels, because those on the hidden pages must follow as well. Each
        // label's object is named after its text key, which gives the expected text.
        for (const Ref<UIString>& label : _screen->GetComponentsInChildren<UIString>(Search::IncludeInactive)) {
            const String key = label->GetGameObject()->GetName();
            EXPECT_FALSE(TextManager::GetText(key).IsEmpty()) << key;
            EXPECT_EQ(label->GetComponent<Label>()->GetText(), TextManager::GetText(key));
        }

        for (const String page : {"General", "Alarm", "Account", "Language"}) {
            Choose(page + "Tab");
            for (const Ref<GameObject>& other : FindActive("Pages")->GetChildren())
                EXPECT_EQ(other->IsActive(), other->GetName() == page);
            TakePicture("options-" + page + "-" + EnumName(language));
        }
    }
}

TEST_F(OptionScreen, TheContentsQualityIsOnlyShown) {
    const Ref<GameObject> row = Instantiate(TemplateFrom(R"({
        "Toggle": {}, "+Text": { "look": "Text" },
        "UIOption_ToggleButton_LowHigh": { "ID": "AssetQuality", "LowHigh_Value": "High", "TextColor": ["Ink", "Muted"] },
    })"));
    const auto options = New<Data_Option>();
    row->GetComponent<UIOption_ToggleButton_LowHigh>()->SetData(options);
    // Switching the toggle on from code runs its handler as a tap would. The row answers with a
    // toast that the platform does not support this, and leaves the value at Low.
    row->GetComponent<Toggle>()->SetOn(true);
    StepFrames();
    EXPECT_EQ(LastToast(), "현재 플랫폼에서는 지원을 하지 않습니다.");
    EXPECT_EQ(options->AssetQuality, Data_Option::Value_LowHigh::Low);
    EXPECT_EQ(_log.Count(MessageID::Call_Option_Set), 0);
}

TEST_F(OptionScreen, TenSecondsOnTheVersionSwapKoreanAndTraditionalChinese) {
    Open(R"({"Language":"KO"})");
    // Two presses of 9 seconds add up to 18, more than the ten needed, so this shows that the time
    // starts over with each press.
    for (int press = 0; press < 2; ++press) {
        PressOn("Imprint");
        StepSeconds(9);
        ReleasePointer();
    }
    EXPECT_EQ(Stored()->Language, Language::KO);

    PressOn("Imprint");
    StepSeconds(10.1f);
    ReleasePointer();
    _stage.Settle();
    EXPECT_EQ(Stored()->Language, Language::TW);
    EXPECT_FALSE(_screen);
}

TEST_F(OptionScreen, TheAccountPageAnswersEveryButton) {
    Open();
    Choose("AccountTab");
    Choose("Help/Action");
    EXPECT_EQ(LastToast(), TextManager::GetText("nimbla_kefu_elsewhere"));
    Choose("Bind/Action");
    EXPECT_EQ(LastToast(), TextManager::GetText("nimbla_bind_elsewhere"));
    Choose("Exit/Action");
    EXPECT_EQ(_stage.GetDialogs().Count(), 1);
}

TEST_F(OptionScreen, TheTestersPanelNamesThePlayerAndRunsCommands) {
    Open();
    // The screen's component only serves to run the startup coroutine. The panel prints the
    // configured language, so the test waits until the configuration exists.
    _screen->GetComponent<Component>()->Start(ClientConfig::CRStartupPass1());
    ASSERT_TRUE(StepUntil([] { return bool(ClientConfig::Instance()); }));
    SaveManager::SetString(Key::AccountID, "guest7");
    Choose("AccountTab");
    Choose("Emblem");
    EXPECT_THAT(Part<Label>("DebugText")->GetText().Str(),
                HasSubstr("openid:guest7, uid:ann, lan:" + ClientConfig::Instance()->Lang.Str()));

    // The input has not been touched, so this runs the command it holds from the start.
    Choose("Run");
    EXPECT_EQ(LastToast(), "cmd: PrintPatch");
    EXPECT_THAT(Part<Label>("Text2")->GetText().Str(), HasSubstr("] TestPatch ["));
    TakePicture("options-testers");

    // Some commands below log errors on purpose, so these are announced before the loop runs them.
    ExpectError("some test error log");
    ExpectError("NullReferenceException");
    for (const auto& [command, answer] : {std::pair("", "no cmd"),
                                          {"crash", "cmd: Crash"},
                                          {"hello", "cmd: Hello"},
                                          {"logerror", "cmd: LogError"},
                                          {"Patch", "cmd: unknown cmd=Patch"}}) {
        Part<TextInput>("input")->SetText(command);
        Choose("Run");
        EXPECT_EQ(LastToast(), answer);
    }

    // Kept now because FindActive could not find the panel again once it is closed.
    const Ref<GameObject> panel = FindActive("DebugRoot");
    Choose("DebugClose");
    EXPECT_FALSE(panel->IsActive());
    Device::SetPlatform(Platform::Android);
    Choose("Emblem");
    // On Android the emblem opens the panel in debug builds only; comparing with the build kind
    // lets the test hold in both.
    EXPECT_EQ(panel->IsActive(), Application::IsDebugBuild());
}

} // namespace
