/*
 * Drives buttons, toggles, sliders, gauges, dropdowns and press-and-hold controls through
 * simulated input and checks what they send, show or note. Place builds a small canvas from a
 * template fragment, and the tests find its object again by the name It. Results are read from the
 * probe journal, from a log of bus messages or from the component itself. The tests step time
 * themselves, so the waits between taps and presses are part of what is checked.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Slider.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/ui/controls/HoldRepeat.h"
#include "game/ui/controls/UIDropdown.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "tests/game/ui/fixtures/SampleParts.h"
#include "tests/support/Probe.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

/// An object named "It", alone on a canvas.
Ref<GameObject> Place(const std::string& keys) {
    // The keys are pasted between the braces of It, so they have to be written as JSON members,
    // not as an object of their own.
    const Ref<GameObject> canvas = Instantiate(TemplateFrom(R"({ "Canvas": {}, "+It": { )" + keys + "} }"));
    StepFrames();
    return canvas->GetChild(0);
}

/// When, in hundredths of a second from the press, a hold acts.
std::vector<int> ActsOfHold(const std::string& settings, float seconds) {
    const auto hold = Place(R"("look": "Button", "HoldRepeat": { )" + settings + "}")->GetComponent<HoldRepeat>();
    std::vector<int> acts;
    double start = 0;
    // Acts are timed from the Pressed event, not from the call to PressOn, so an act on the press
    // itself comes out as 0.
    hold->Pressed.Add(nullptr, [&] { start = Time::GetNow(); });
    hold->Acted.Add(nullptr, [&] { acts.push_back(int(std::lround((Time::GetNow() - start) * 100))); });
    PressOn("It");
    StepSeconds(seconds);
    ReleasePointer();
    // The pointer helpers look their object up by name, so this It has to go before a later call
    // places another. The wait then keeps the next press from counting as the second half of a
    // double tap.
    hold->GetGameObject()->Destroy();
    StepSeconds(Pointer::DoubleTapSeconds);
    return acts;
}

} // namespace

TEST(UIButtonBase, GuardsAgainstASecondClickForHalfARealSecond) {
    Time::SetScale(0);
    const BusLog log{Call_Audio_PlayFX};
    const auto button = Place(R"("look": "Button", "Sample.Clicker": {})")->GetComponent<Sample::Clicker>();
    for (int tap = 0; tap < 3; ++tap) {
        Tap("It");
        // The taps fall at about 0, 0.27 and 0.54 seconds: the second lies within half a second of
        // the first and is dropped, the third gets through. The game clock stands still at scale
        // 0, so the guard can't depend on it.
        StepSeconds(0.27f);
    }
    EXPECT_EQ(Probe::TakeJournal(), "click first click");
    EXPECT_THAT(log.Payloads(Call_Audio_PlayFX), ElementsAre(Any(Audio::ui_button), Any(Audio::ui_button)));

    // Lets the guard of the last accepted tap run out, so that the next two taps test
    // ButtonDelayOn alone. ResetFirstClick is what brings the note "first" back.
    StepSeconds(0.5f);
    button->ButtonDelayOn = false;
    button->ResetFirstClick();
    Tap("It");
    Tap("It");
    EXPECT_EQ(Probe::TakeJournal(), "click first click");
}

TEST(UIButtonBase, FindsAHiddenButtonBelowUnlessToldNotTo) {
    for (const bool finds : {true, false}) {
        // Clicked is raised directly because a hidden button can't be tapped, and the search has
        // to include inactive objects to reach it. An empty journal in the second round shows that
        // nothing was connected.
        Place(fmt::format(R"("Sample.Clicker": {{ "Button": null, "AutoFindButton": {} }},
                             "+Inner": {{ "Button": {{}}, "active": false }})",
                          finds))
            ->GetComponentInChildren<Button>(Search::IncludeInactive)
            ->Clicked();
        EXPECT_EQ(Probe::TakeJournal(), finds ? "click first" : "");
    }
}

TEST(CommonButtons, EachSendsItsMessageWithItsSound) {
    const std::tuple<const char*, MessageID, Any, Audio> cases[] = {
        {R"("UIButtonMenu": {})", Call_UI_Push_Popup, "UISetting", Audio::ui_button},
        {R"("UICommonBack_Button": {})", Call_UI_Pop, nullptr, Audio::ui_button},
        {R"("UIWindowBackButton": { "ButtonName": null })", Call_UI_Pop, nullptr, Audio::ui_button_back},
        {R"("UISceneBackButton": {})", Call_Scene_Back, nullptr, Audio::ui_button_back},
        {R"("UIButtonDevelopNotice": {})", Call_Popup_ShowToast, "该功能正在筹备中。", Audio::ui_button},
        {R"("Sample.PageButton": {})", Event_Help_Tab_Change, 3, Audio::ui_button},
    };
    for (const auto& [component, message, payload, sound] : cases) {
        const Ref<GameObject> button = Place(std::string(R"("look": "Button", )") + component);
        // The log starts once the button stands, so messages sent while it is built don't count.
        const BusLog log{message, Call_Audio_PlayFX};
        Tap("It");
        StepFrames();
        EXPECT_THAT(log.Payloads(message), ElementsAre(payload)) << component;
        EXPECT_THAT(log.Payloads(Call_Audio_PlayFX), ElementsAre(Any(sound))) << component;
        button->Destroy();
        StepSeconds(Pointer::DoubleTapSeconds);
    }
}

TEST(CommonButtons, AWindowsTitleFollowsItsKey) {
    // The label's object is named after the key it was given, while its text is the translation.
    const auto title = Place(R"("look": "Window", "title": "ui_ok")")->FindDescendant("ui_ok")->GetComponent<Label>();
    EXPECT_EQ(title->GetText(), TextManager::GetText("ui_ok"));
    Send(Call_WindowBackButton_ChangeTextKey, "ui_cancel");
    EXPECT_EQ(title->GetText(), TextManager::GetText("ui_cancel"));
}

TEST(UIButtonScale, GrowsUnderTheFingerAndAlwaysShrinksBack) {
    const Ref<GameObject> button = Place(R"("look": "Button", "scale": 2, "UIButtonScale": {})");
    // The first press grows 2 by a tenth to 2.2. Interactable is switched off with the finger
    // still down, and the release must shrink the button all the same. It stays off for the second
    // pass, where a press must leave the scale at 2.
    for (const float pressedScale : {2.2f, 2.0f}) {
        PressOn("It");
        StepSeconds(0.15f);
        EXPECT_FLOAT_EQ(button->GetTransform()->GetLocalScale().x, pressedScale);
        button->GetComponent<Button>()->Interactable = false;
        ReleasePointer();
        StepSeconds(0.15f);
        EXPECT_FLOAT_EQ(button->GetTransform()->GetLocalScale().x, 2);
    }
}

TEST(ControlBases, HearTheirControlOrSayThatItIsMissing) {
    const Ref<GameObject> toggle = Place(R"("look": "Toggle", "Sample.Switch": {})");
    Tap("It");
    Tap("It");
    Place(R"("look": "Slider", "Sample.Dial": {})")->GetComponent<Slider>()->SetValue(0.25f);
    EXPECT_EQ(Probe::TakeJournal(), "on sound off sound 0.25");

    ExpectError("UIToggleButtonBase:It");
    ExpectError("UIScrollBarBase:It");
    Place(R"("Sample.Switch": {}, "Sample.Dial": {})");
}

TEST(UIProgressBarBase, KeepsAnEarlyValueAndFillsOnRealTime) {
    Time::SetScale(0);
    const auto gauge = Place(R"("look": "Gauge", "active": false, "UIProgressBarBase": { "Bar": null })")
                           ->GetComponent<UIProgressBarBase>();
    const Callback<void()> done(nullptr, [] { Probe::Note("done"); });
    // The gauge is still inactive, so the value has to be kept until it wakes. It then stands at
    // 0.2 without an animation, and this call adds no "done" to the journal.
    gauge->SetValue_Animation(0.2f, done);
    gauge->GetGameObject()->SetActive(true);
    EXPECT_EQ(gauge->Bar->GetSize(), 0.2f);

    gauge->SetValue_Animation(0.8f, done);
    StepSeconds(0.1f);
    // A tenth of a second into the way from 0.2 to 0.8 the bar must have left its start without
    // having arrived: 0.45 to 0.75 passes.
    EXPECT_NEAR(gauge->Bar->GetSize(), 0.6f, 0.15f);
    EXPECT_EQ(Probe::TakeJournal(), "");
    StepSeconds(0.15f);
    EXPECT_EQ(gauge->Bar->GetSize(), 0.8f);
    EXPECT_EQ(Probe::TakeJournal(), "done");
}

TEST(UIDropdown, ReplacesItsOptionsAndHandsOnTheChoice) {
    const auto dropdown = Place(R"("look": "Dropdown", "options": ["Old"])")->GetComponent<UIDropdown>();
    dropdown->SetOption({"Level", "Grade"});
    int chosen = -1;
    dropdown->OnValueChangedEvent.Add(nullptr, [&](int index) { chosen = index; });
    Tap("It");
    // Options are named by index from 0, so this is Grade.
    Tap("Option_1");
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(dropdown->GetComponent<Dropdown>()->GetChosenText(), "Grade");
}

TEST(HoldRepeat, ATapActsOnReleaseAndAHoldOnlyWhileItLasts) {
    using testing::AllOf, testing::Ge, testing::Le;
    // Released before the first repeat is due, the hold acts once, and not before the release.
    EXPECT_THAT(ActsOfHold("", 0.2f), ElementsAre(Ge(20)));
    EXPECT_THAT(ActsOfHold("", 0.6f), ElementsAre(AllOf(Ge(38), Le(42)), AllOf(Ge(48), Le(54))));

    // With 0.05 taken off each time, the intervals run 0.3, 0.25, 0.2 and so on down to 0.05. Acts
    // are therefore due near 0, 0.30, 0.55, 0.75, 0.90, 1.00 and 1.05 seconds, then about every
    // 0.05.
    const std::vector<int> acts =
        ActsOfHold(R"("ActsOnPress": true, "Delay": 0, "Interval": 0.3, "SpeedUp": 0.05, "LeastInterval": 0.05)", 2.5f);
    // Stops the test here if there are too few acts, because the checks below index into the list.
    ASSERT_GT(acts.size(), 20u);
    EXPECT_EQ(acts[0], 0);
    EXPECT_NEAR(acts[1], 30, 2);
    EXPECT_NEAR(acts[2], 55, 3);
    EXPECT_NEAR(acts.back() - acts.end()[-2], 6, 1);
}

TEST(HoldRepeat, EndsOnceWhenStoppedOrCancelled) {
    const auto hold = Place(R"("look": "Button", "HoldRepeat": {})")->GetComponent<HoldRepeat>();
    hold->Acted.Add(nullptr, [&] {
        Probe::Note("act");
        // Stopping from inside the act must prevent further repeats, and the later release must
        // not raise Ended again.
        hold->Stop();
    });
    hold->Ended.Add(nullptr, [] { Probe::Note("end"); });
    PressOn("It");
    StepSeconds(1);
    ReleasePointer();
    EXPECT_EQ(Probe::TakeJournal(), "act end");

    PressOn("It");
    // Cancels the press before its first act is due. Unlike a release, this ends the hold without
    // acting.
    Pointer::SetEnabled(false);
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "end");
}
