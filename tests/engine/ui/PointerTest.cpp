/*
 * Posts presses, moves and releases and reads back, as one line of text, which objects heard what
 * and in which order. The fixture's row listens from the start and the area around it only where a
 * test asks for it, so the journal shows whether an event stayed with the row or went further out.
 * Taking the journal also empties it, so an expectation covers just what happened since the last
 * one. Posted input takes effect when frames are stepped, which lets a test put several taps into
 * one frame.
 */
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PointerEvents.h"
#include "tests/engine/ui/Widgets.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"
#include "tests/support/Taps.h"

using Kind = InputEvent::Kind;

namespace {

void Journal(const Ref<PointerEvents>& events, Event<void(const PointerEvent&)>& event, const char* what) {
    // The note is put together now, so the handler needs nothing of the object later, when it may
    // be on its way to destruction.
    event.Add(nullptr, [note = events->GetGameObject()->GetName() + "." + what](const PointerEvent& pointer) {
        Probe::Note(note + (pointer.cancelled ? "(cancelled)" : ""));
    });
}

Ref<PointerEvents> HearTaps(const Ref<GameObject>& object) {
    // Taps and drags share one component per object, but a second call for the same object would
    // note each event twice.
    const auto events = object->GetOrAddComponent<PointerEvents>();
    Journal(events, events->Pressed, "Down");
    Journal(events, events->Released, "Up");
    Journal(events, events->Clicked, "Click");
    return events;
}

void HearDrags(const Ref<GameObject>& object) {
    const auto events = object->GetOrAddComponent<PointerEvents>();
    Journal(events, events->DragBegan, "Begin");
    Journal(events, events->DragMoved, "Drag");
    Journal(events, events->DragEnded, "End");
}

/// A row that hears taps, with an icon in its middle, in an area.
class Pointing : public testing::Test {
protected:
    Ref<GameObject> canvas = AddCanvas();
    Ref<GameObject> area = AddPanel("Area", canvas, {600, 600});
    Ref<GameObject> row = AddPanel("Row", area, {200, 100});
    // Has no PointerEvents, so a press on it goes to the row.
    Ref<GameObject> icon = AddPanel("Icon", row, {20, 20});
    Ref<PointerEvents> events = HearTaps(row);
};

} // namespace

TEST_F(Pointing, OfTwoTapsWithinOneFrameTheSecondWaitsUntilTheFirstHasTakenEffect) {
    HearTaps(area);
    PostTap(MiddleOf("Icon"));
    PostTap(MiddleOf("Icon"));
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
    StepFrames(3);
    EXPECT_EQ(Probe::TakeJournal(), "");
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
}

TEST_F(Pointing, ATapOnWhatHasGoneOrBeenCoveredSinceIsVoid) {
    const auto add = [](const String& name, const Ref<GameObject>& parent, Vector2 size, Vector2 position = {}) {
        const auto panel = AddPanel(name, parent, size, position);
        panel->AddComponent<PointerEvents>()->Clicked.Add(nullptr, [=](const PointerEvent&) { Probe::Note(name); });
        return panel;
    };
    // The last text lists the clicks of four taps: on First, on Second in the same frame, on
    // First's old place within the double tap time, and there again later. A tap aimed at
    // something that has gone is dropped, so "goes" leaves just the first and the last, while
    // objects that merely moved let all later taps fall through to Below.
    const std::tuple<const char*, std::function<void(const Ref<GameObject>&)>, const char*> cases[] = {
        {"stays", [](const auto&) {}, "First Second First First"},
        {"moves", [](const auto& object) { object->GetTransform()->SetAnchoredPosition({400, 300}); },
         "First Below Below Below"},
        {"goes", [](const auto& object) { object->Destroy(); }, "First Below"},
        {"goes and its like comes near by",
         [&](const auto& object) {
             // Comes before Destroy, because name, parent and position are read from the old
             // object. A panel of the same name and size, 20 away, counts as the same target.
             add(object->GetName(), object->GetParent(), {100, 100},
                 object->GetTransform()->GetAnchoredPosition() + Vector2{0, 20});
             object->Destroy();
         },
         "First Second First First"},
        {"goes and another comes",
         [&](const auto& object) {
             add("Other", object->GetParent(), {100, 100}, object->GetTransform()->GetAnchoredPosition());
             object->Destroy();
         },
         "First Other"},
        {"is switched off",
         [](const auto& object) { object->template GetComponent<PointerEvents>()->SetEnabled(false); }, "First Below"},
        {"is covered", [&](const auto& object) { AddPanel("Cover", object->GetParent(), {300, 300}); }, "First Below"},
    };
    for (const auto& [name, happens, clicks] : cases) {
        const auto below = add("Below", canvas, {1000, 700});
        const auto first = add("First", below, {100, 100});
        const auto second = add("Second", below, {100, 100}, {100, 0});
        first->GetComponent<PointerEvents>()->Clicked.Add(nullptr, [&, times = 0](const PointerEvent&) mutable {
            if (times++ == 0) happens(first), happens(second);
        });

        // Taken now, because First may have moved or gone by the time of the later taps.
        const Vector2 place = MiddleOf("First");
        PostTap(MiddleOf("First"));
        PostTap(MiddleOf("Second")); // with the other thumb
        StepSeconds(Pointer::DoubleTapSeconds / 2);
        TapAt(place); // a double tap
        StepSeconds(Pointer::DoubleTapSeconds);
        TapAt(place);
        EXPECT_EQ(Probe::TakeJournal(), clicks) << "The widget " << name;
        below->Destroy();
        StepSeconds(1);
    }
}

TEST_F(Pointing, ATapOnAnEmptySpotStaysOneWhateverComesThere) {
    // 100 from the row's middle is past its half height of 50, so only the area lies there, which
    // hears nothing in this test.
    const Vector2 spot = MiddleOf("Row") + Vector2{0, 100};
    events->Clicked.Add(nullptr, [&](const PointerEvent&) { HearTaps(AddPanel("Buy", canvas, {600, 600})); });
    PostTap(MiddleOf("Row"));
    PostTap(spot);
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
    TapAt(spot);
    EXPECT_EQ(Probe::TakeJournal(), "Buy.Down Buy.Up Buy.Click");
}

TEST_F(Pointing, TapsDoNotPileUpWhereFramesAreSlow) {
    // Of ten taps two are played; the other eight are dropped rather than carried out during the
    // following three seconds.
    for (int tap = 0; tap < 10; ++tap) PostTap(MiddleOf("Row"));
    for (int frame = 0; frame < 30; ++frame) Engine::Step(0.1f);
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click Row.Down Row.Up Row.Click");
}

TEST_F(Pointing, TheReleaseGoesToThePressedObjectAndClicksOnlyOverIt) {
    HearTaps(area);
    Drag("Icon", {60, 0});
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
    // The row reaches 100 to each side: after 60 the pointer is still over it, after 200 it is
    // over the area, which hears taps too but gets no release.
    Drag("Icon", {200, 0});
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up");
}

TEST_F(Pointing, ADragFurtherOutTakesThePressOverBeyondTheThreshold) {
    HearDrags(area);
    // The threshold grows with the display, so one unit less is still a click at double size. Size
    // 1 comes last and so holds for the steps after the loop.
    for (const int fineness : {2, 1}) {
        Display::SetNativeSize(1280 * fineness, 720 * fineness);
        StepFrames();
        Drag("Row", {(Pointer::DragThreshold - 1) * fineness, 0});
        EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
    }

    PressOn("Row");
    // Two steps of 20: the first alone passes the threshold and brings both Begin and a Drag.
    MovePointer({40, 0}, 2);
    ReleasePointer();
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up(cancelled) Area.Begin Area.Drag Area.Drag Area.End");
}

TEST_F(Pointing, AnObjectThatIsDraggedKeepsItsPressButLosesItsClick) {
    HearDrags(row);
    Vector2 swipe;
    events->DragEnded.Add(nullptr, [&](const PointerEvent& event) { swipe = event.position - event.pressPosition; });
    PressOn("Row");
    MovePointer({40, -5});
    ReleasePointer();
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Begin Row.Drag Row.Up Row.End");
    EXPECT_EQ(swipe, (Vector2{40, -5}));
}

TEST_F(Pointing, AnInterruptedPressGetsOneCancelledReleaseAndNoClick) {
    // The off-on pairs are back where they began before a frame runs, yet must still cancel the
    // press. Unloading stands last, as it takes away the row that the next PressOn would need.
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"lock", [] { Pointer::SetEnabled(false), Pointer::SetEnabled(true); }},
        {"focus", [] { Input::Post({.kind = Kind::FocusLost}); }},
        {"recycled", [&] { row->SetActive(false), row->SetActive(true); }},
        {"switched off", [&] { events->SetEnabled(false), events->SetEnabled(true); }},
        {"unloaded", [] { Scenes::Unload(Scenes::GetActive()->GetName()); }},
    };
    for (const auto& [name, interrupt] : interruptions) {
        PressOn("Row");
        interrupt();
        StepFrames();
        EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up(cancelled)") << name;
        ReleasePointer();
        EXPECT_EQ(Probe::TakeJournal(), "") << name;
    }
}

TEST_F(Pointing, ADragEndsCancelledWhenItsObjectIsDestroyedAndIsNotHandedOn) {
    HearDrags(area);
    HearDrags(row);
    PressOn("Row");
    MovePointer({20, 0});
    // Drops Down, Begin and the first Drag. From here on the area must stay silent, although it
    // hears drags and the pointer moves on.
    Probe::TakeJournal();
    row->Destroy();
    StepFrames();
    MovePointer({20, 0});
    ReleasePointer();
    EXPECT_EQ(Probe::TakeJournal(), "Row.Up(cancelled) Row.End(cancelled)");
}

TEST_F(Pointing, AHandlerThatHidesItselfIsReleasedAfterItHasReturned) {
    events->Pressed.Add(nullptr, [&](const PointerEvent&) {
        row->SetActive(false);
        Probe::Note("returns");
    });
    Tap("Row");
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down returns Row.Up(cancelled)");
}

TEST_F(Pointing, AnErrorInAHandlerCostsNothingElse) {
    events->Pressed.Add(nullptr, [](const PointerEvent&) { throw Error("broken"); });
    ExpectError("broken");
    Tap("Row");
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
}

TEST_F(Pointing, AClickThatLocksStopsTheNextTapOfTheSameFrame) {
    // Locked twice, yet one SetEnabled(true) below is enough: the lock is a switch, not a count.
    events->Clicked.Add(nullptr, [](const PointerEvent&) { Pointer::SetEnabled(false), Pointer::SetEnabled(false); });
    PostTap(MiddleOf("Row"));
    Input::Post({.kind = Kind::PointerDown, .position = MiddleOf("Row")});
    StepFrames(5);
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");
    EXPECT_TRUE(Input::IsPointerHeld());

    Pointer::SetEnabled(true);
    // The held press never reached the row, so its release is not noted either.
    ReleasePointer();
    Tap("Row");
    EXPECT_EQ(Probe::TakeJournal(), "Row.Down Row.Up Row.Click");

    Pointer::SetEnabled(false);
    Engine::Shutdown();
    EXPECT_TRUE(Pointer::IsEnabled());
}

TEST_F(Pointing, ACoverSwallowsTouchesButTheRayReachesThrough) {
    const auto cover = AddPanel("Cover", canvas, {300, 300});
    TapAt(MiddleOf("Row"));
    EXPECT_EQ(Probe::TakeJournal(), "");
    EXPECT_THAT(Pointer::Raycast(MiddleOf("Row")), testing::ElementsAre(cover, icon, row, area));
}

TEST_F(Pointing, PressListenersHearFirstAndAlsoOfAMiss) {
    Pointer::AddPressListener(
        {nullptr, [](const PointerEvent& event) { Probe::Note(event.hit ? event.hit->GetName() : "nothing"); }});
    TapAt({1, 1});
    // The listener is told of the topmost object, the icon, and not of the row that hears the
    // press.
    PressOn("Row");
    EXPECT_EQ(Probe::TakeJournal(), "nothing Icon Row.Down");
}
