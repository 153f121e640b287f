/*
 * Plays a user's taps, presses and drags on buttons, toggles, sliders and scroll bars, and also
 * drives the same controls from code. The Add helpers build a control whose handlers write short
 * notes into the Probe journal, and a test compares those notes, in order, with an expected
 * string. Taking the journal also empties it, so an expectation covers what happened since the
 * previous one.
 */
#include <gmock/gmock.h>

#include "engine/draw/Renderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/Widgets.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"
#include "tests/support/Taps.h"

namespace {

class Controls : public testing::Test {
protected:
    // At a time scale of zero, the controls have to react while scaled time stands still.
    Controls() { Time::SetScale(0); }

    static Ref<Button> AddButton(const String& name, const Ref<GameObject>& parent, Vector2 size) {
        const auto button = AddPanel(name, parent, size)->AddComponent<Button>();
        button->Clicked.Add(nullptr, [name] { Probe::Note(name); });
        return button;
    }

    static Ref<Toggle> AddToggle(const String& name, const Ref<GameObject>& parent, float x) {
        const auto toggle = AddPanel(name, parent, {50, 50}, {x, 0})->AddComponent<Toggle>();
        toggle->Changed.Add(nullptr, [name](bool on) { Probe::Note(name + (on ? ".On" : ".Off")); });
        return toggle;
    }

    template <class T>
    Ref<T> AddTrack(Vector2 size, Vector2 handleSize) {
        const auto track = AddPanel("Track", canvas, size)->AddComponent<T>();
        track->Handle = AddPanel("Handle", track->GetGameObject(), handleSize);
        track->Pressed.Add(nullptr, [] { Probe::Note("Pressed"); });
        track->Changed.Add(nullptr, [](float value) { Probe::Note(fmt::format("{:.2f}", value)); });
        return track;
    }

    Ref<GameObject> canvas = AddCanvas();
};

} // namespace

TEST_F(Controls, TheInnerOfTwoButtonsTakesTheClickUnlessItIsSwitchedOff) {
    const auto inner = AddButton("Inner", AddButton("Outer", canvas, {200, 200})->GetGameObject(), {50, 50});
    // A case makes one tap and one direct Click(). A button that is not interactable still takes
    // the tap, so neither button reports; a disabled one lets the tap through to Outer, and its
    // own Click() does nothing.
    const struct {
        bool interactable, enabled;
        const char* clicks;
    } cases[] = {{true, true, "Inner Inner"}, {false, true, ""}, {true, false, "Outer"}};
    for (const auto& [interactable, enabled, clicks] : cases) {
        inner->Interactable = interactable;
        inner->SetEnabled(enabled);
        // Waits out the double-tap interval so that the taps of two cases do not count as a pair.
        StepSeconds(Pointer::DoubleTapSeconds);
        Tap("Inner");
        inner->Click();
        EXPECT_EQ(Probe::TakeJournal(), clicks);
    }
}

TEST_F(Controls, AButtonTintsWhatIsOnItWhilePressedOrNotInteractable) {
    const auto button = AddButton("Buy", canvas, {100, 50});
    // Tints multiply the icon's colour channel by channel: yellow (1, 1, 0) turns red under (1, 0,
    // 1) and green under (0, 1, 1).
    button->PressedTint = {1, 0, 1, 1};
    button->DisabledTint = {0, 1, 1, 1};
    const auto icon = AddPanel("Icon", button->GetGameObject(), {20, 20})->GetComponent<Image>();
    icon->Solid = true;
    icon->SetColor({1, 1, 0, 1});
    const auto painted = [] { return Renderer::PaintFrame().at(0).corners.at(0).rgba; };

    PressOn("Buy");
    EXPECT_THAT(painted(), testing::ElementsAre(255, 0, 0, 255));
    ReleasePointer();
    EXPECT_THAT(painted(), testing::ElementsAre(255, 255, 0, 255));
    button->Interactable = false;
    EXPECT_THAT(painted(), testing::ElementsAre(0, 255, 0, 255));
}

TEST_F(Controls, AButtonMayDestroyItselfOrFailInItsClick) {
    const auto button = AddButton("Close", canvas, {50, 50});
    button->Clicked.Add(button, [&] {
        canvas->Destroy();
        throw Error("broken");
    });
    ExpectError("broken");
    Tap("Close");
    EXPECT_EQ(Probe::TakeJournal(), "Close");
    EXPECT_FALSE(button);
}

TEST_F(Controls, AToggleReportsRealChangesByThePlayerAndByCode) {
    const auto toggle = AddToggle("Mute", canvas, 0);
    toggle->Mark = GameObject::Create("Mark", toggle->GetGameObject());
    Tap("Mute");
    toggle->SetOn(true);
    EXPECT_TRUE(toggle->Mark->IsActive());
    Tap("Mute");
    EXPECT_FALSE(toggle->Mark->IsActive());
    canvas->SetActive(false);
    toggle->SetOn(true);
    EXPECT_EQ(Probe::TakeJournal(), "Mute.On Mute.Off Mute.On");
}

TEST_F(Controls, AGroupKeepsOneToggleOn) {
    const auto group = canvas->AddComponent<ToggleGroup>();
    AddToggle("A", canvas, -100);
    const auto b = AddToggle("B", canvas, 0);
    const auto inner = GameObject::Create("Inner", canvas);
    // Apart answers to this nearer group, so switching it on leaves the outer group's toggles
    // alone.
    inner->AddComponent<ToggleGroup>();
    AddToggle("Apart", inner, 100);

    for (const char* name : {"Apart", "A", "A", "B"}) Tap(name);
    // The second tap on A leaves no note because the group keeps its last toggle on. A.Off comes
    // from the tap on B and precedes B.On.
    EXPECT_EQ(Probe::TakeJournal(), "Apart.On A.On A.Off B.On");

    b->GetGameObject()->SetActive(false);
    group->AllowsNone = true;
    for (const char* name : {"A", "A"}) Tap(name);
    EXPECT_EQ(Probe::TakeJournal(), "B.Off A.On A.Off");
}

TEST_F(Controls, AToggleThatComesBackInItsHandlerWins) {
    canvas->AddComponent<ToggleGroup>();
    const auto a = AddToggle("A", canvas, -100);
    const auto b = AddToggle("B", canvas, 0);
    a->SetOn(true);
    // Runs when the tap on B switches A off, and puts A back on. That change calls the handler
    // again, but A is on by then, so the recursion ends.
    a->Changed.Add(a, [&](bool) { a->SetOn(true); });
    Tap("B");
    EXPECT_TRUE(a->IsOn());
    EXPECT_FALSE(b->IsOn());
    EXPECT_THAT(Probe::TakeJournal(), testing::Not(testing::HasSubstr("B.On")));
}

TEST_F(Controls, AToggleShowsAStateThatWasSetBeforeItsMark) {
    const auto root = GameObject::CreateDormant("Root");
    const auto toggle = AddToggle("A", root, 0);
    // The mark is still null here, so the state cannot be shown yet; waking the objects has to
    // bring the mark into line.
    toggle->SetOn(true);
    toggle->Mark = GameObject::Create("Mark", root);
    toggle->Mark->SetActive(false);
    GameObject::Wake({root});
    EXPECT_TRUE(toggle->Mark->IsActive());
}

TEST_F(Controls, ASliderFollowsPressesDragsAndCode) {
    const auto slider = AddTrack<Slider>({200, 20}, {30, 30});
    slider->Fill = GameObject::Create("Fill", slider->GetGameObject());
    slider->SetValue(0.1f);
    Tap("Track");
    EXPECT_EQ(Probe::TakeJournal(), "0.10 Pressed 0.50");

    // Grabbing the handle 10 units off its middle must not move it, hence no value between Pressed
    // and 0.52. Moving by 4 on a track of 200 adds 4 / 200 = 0.02, and the fill becomes 0.52 * 200
    // = 104 wide.
    PressAt(MiddleOf("Handle") + Vector2{10, 0});
    MovePointer({4, 0});
    EXPECT_FLOAT_EQ(slider->Fill->GetTransform()->GetWidth(), 104);
    MovePointer({400, 300}, 2);
    ReleasePointer();
    EXPECT_EQ(Probe::TakeJournal(), "Pressed 0.52 1.00");
    EXPECT_EQ(slider->Handle->GetTransform()->GetLocalPosition().x, 100);

    // 7 is clamped to 1, which the slider already has; NaN and -1 lead to a single report of 0
    // between them.
    for (const float value : {7.0f, NAN, -1.0f}) slider->SetValue(value);
    EXPECT_EQ(Probe::TakeJournal(), "0.00");
}

TEST_F(Controls, AScrollBarsHandleStaysUnderThePointer) {
    const auto bar = AddTrack<ScrollBar>({20, 200}, {20, 0});
    bar->Direction = Axis::Vertical;
    bar->SetSize(0.5f);
    const Vector2 before = MiddleOf("Handle");
    // At size 0.5 the handle is 100 high and has 100 left to travel, so 75 upward makes 0.75.
    Drag("Handle", {0, 75});
    EXPECT_NEAR(bar->GetValue(), 0.75f, 1e-4);
    EXPECT_NEAR(MiddleOf("Handle").y - before.y, 75, 0.01);

    // A handle that fills the track has no travel, so dragging it must leave the value as it was.
    bar->SetSize(1);
    Drag("Handle", {0, -75});
    EXPECT_NEAR(bar->GetValue(), 0.75f, 1e-4);
}

TEST_F(Controls, AGaugeShowsItsSizeAndLeavesTheClickToTheButtonAround) {
    const auto gauge = AddTrack<ScrollBar>({200, 20}, {0, 20});
    // Unlike a button in the same state, a scroll bar that is not interactable lets the tap pass
    // to the button around it.
    gauge->Interactable = false;
    gauge->GetGameObject()->SetParent(AddButton("Card", canvas, {300, 100})->GetGameObject());
    // Sizes are clamped to 0..1, so 1.5 gives the full 200. The left end stays put: a width of 50
    // is centred at -100 + 25 = -75.
    for (const auto& [size, width] : {std::pair(0.25f, 50), {1.5f, 200}, {0, 0}}) {
        gauge->SetSize(size);
        EXPECT_EQ(gauge->Handle->GetTransform()->GetWidth(), width);
        EXPECT_EQ(gauge->Handle->GetTransform()->GetLocalPosition().x, -100 + width / 2);
    }
    Tap("Track");
    EXPECT_EQ(Probe::TakeJournal(), "Card");
}
