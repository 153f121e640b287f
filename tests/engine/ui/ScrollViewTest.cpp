/*
 * Drives a list by finger, wheel, code and scroll bar and checks where its content comes to rest.
 * The range is content height less view height, 1000 - 200 = 800, while positions run the other
 * way, from 1 at the top to 0 at the bottom. The game's time scale is 0 throughout, so glides and
 * springs must run on time that ignores it. Where a test waits before it compares, a leftover
 * glide would show as a wrong distance.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "tests/engine/ui/Widgets.h"
#include "tests/support/Frames.h"
#include "tests/support/Probe.h"
#include "tests/support/Taps.h"

namespace {

/// The content hangs from the view's upper left corner.
Ref<ScrollView> AddView(const String& name, const Ref<GameObject>& parent, Vector2 size, Vector2 contentSize) {
    const auto view = AddPanel(name, parent, size)->AddComponent<ScrollView>();
    view->Content = GameObject::Create("Content", view->GetGameObject());
    Transform& content = *view->Content->GetTransform();
    // Anchor and pivot share the upper left corner, so the anchored y is 0 at the top and equals
    // the distance scrolled.
    content.SetAnchorMin({0, 1});
    content.SetAnchorMax({0, 1});
    content.SetPivot({0, 1});
    content.SetSize(contentSize);
    return view;
}

/// A list 200 high that can be scrolled by 800, in a paused game.
class Scrolling : public testing::Test {
protected:
    Scrolling() { Time::SetScale(0); }

    float Scrolled() const { return list->Content->GetTransform()->GetAnchoredPosition().y; }

    void Fling(float pixels) {
        PressOn("List");
        MovePointer({0, pixels}, 6);
        ReleasePointer();
    }

    Ref<GameObject> canvas = AddCanvas();
    Ref<ScrollView> list = AddView("List", canvas, {300, 200}, {300, 1000});
};

} // namespace

TEST_F(Scrolling, TheContentFollowsTheFingerAtAnyScaleAndTheRowBelowIsNotClicked) {
    const auto row = AddPanel("Row", list->Content, {300, 100}, {0, 400})->AddComponent<Button>();
    row->Clicked.Add(nullptr, [] { Probe::Note("Click"); });
    list->GetTransform()->SetLocalScale({2, 2, 1});
    Drag("Row", {30, 80});
    StepSeconds(1);
    // At scale 2, 80 pixels on the screen are 40 units of content.
    EXPECT_NEAR(Scrolled(), 40, 0.01);
    EXPECT_EQ(list->Content->GetTransform()->GetAnchoredPosition().x, 0);
    EXPECT_EQ(Probe::TakeJournal(), "");

    list->Vertical = false;
    Drag("Row", {0, 80});
    EXPECT_NEAR(Scrolled(), 40, 0.01);
}

TEST_F(Scrolling, EachKindOfMovementMeetsTheEndsInItsOwnWay) {
    const struct {
        ScrollMovement movement;
        float pulled, settled;
    } cases[] = {
        {ScrollMovement::Elastic, -40, 0}, {ScrollMovement::Clamped, 0, 0}, {ScrollMovement::Unrestricted, -100, -100}};
    // Unrestricted goes last, since it leaves the list at -100, where a following case would
    // start.
    for (const auto& [movement, pulled, settled] : cases) {
        list->Movement = movement;
        PressOn("List");
        MovePointer({0, -100}, 5);
        // Holding still takes the speed out, so the release shows the way back alone. Until then
        // Elastic yields 40 of the 100 pulled.
        StepSeconds(0.5f);
        EXPECT_NEAR(Scrolled(), pulled, 0.01);
        ReleasePointer();
        StepSeconds(1);
        EXPECT_NEAR(Scrolled(), settled, 0.01);
    }
}

TEST_F(Scrolling, AHardFlingComesToRestAtTheEnd) {
    for (const ScrollMovement movement : {ScrollMovement::Elastic, ScrollMovement::Clamped}) {
        list->Movement = movement;
        list->SetVerticalPosition(1);
        Fling(300);
        float furthest = 0;
        for (int frame = 0; frame < 120; ++frame, StepFrames()) furthest = std::max(furthest, Scrolled());
        EXPECT_EQ(furthest > 800, movement == ScrollMovement::Elastic);
        EXPECT_EQ(Scrolled(), 800);
    }
}

TEST_F(Scrolling, AFlingGoesOnUntilSomethingStopsIt) {
    const std::pair<const char*, std::function<void()>> stops[] = {
        {"friction", [] { StepSeconds(3); }},
        {"code", [&] { list->StopMovement(); }},
        {"jump", [&] { list->SetVerticalPosition(0.5f); }},
        {"hidden", [&] { canvas->SetActive(false), canvas->SetActive(true); }},
        {"tap", [] { Tap("List"); }},
    };
    for (const auto& [name, stop] : stops) {
        list->SetVerticalPosition(1);
        Fling(60);
        StepFrames(5);
        // The finger accounts for 60; the rest is glide.
        EXPECT_GT(Scrolled(), 80) << name;
        stop();
        // Read after the stop, which may itself move the list: the jump goes to 400.
        const float stopped = Scrolled();
        StepFrames(5);
        EXPECT_EQ(Scrolled(), stopped) << name;
    }
}

TEST_F(Scrolling, NothingIsFlungWithoutInertiaOrByACancelledDrag) {
    PressOn("List");
    MovePointer({0, 60}, 6);
    Pointer::SetEnabled(false);
    ReleasePointer();
    Pointer::SetEnabled(true);
    list->Inertia = false;
    Fling(60);
    StepSeconds(1);
    // Two drags of 60, with no glide from either.
    EXPECT_NEAR(Scrolled(), 120, 0.01);
}

TEST_F(Scrolling, AViewAlongTheOtherAxisLeavesDragAndWheelToTheOuterOne) {
    const auto shelf = AddView("Shelf", list->Content, {300, 100}, {900, 100});
    shelf->GetTransform()->SetAnchoredPosition({0, 400});
    shelf->Horizontal = true;
    shelf->Vertical = false;
    // Each drag goes to the view along its longer direction: 150 of the shelf's 600 make 0.25, the
    // next 50 go to the list, and half a notch of the wheel adds 40.
    Drag("Shelf", {-150, 20});
    Drag("Shelf", {-20, 50});
    TurnWheel("Shelf", -0.5f);
    EXPECT_NEAR(shelf->GetHorizontalPosition(), 0.25f, 1e-4);
    EXPECT_NEAR(Scrolled(), 90, 0.01);

    list->Vertical = false;
    TurnWheel("Shelf", -100);
    EXPECT_EQ(shelf->GetHorizontalPosition(), 1);
}

TEST_F(Scrolling, PositionsCountFromTheBottom) {
    // 0.25 gives (1 - 0.25) * 800 = 600; -3 and NAN both count as 0, the bottom.
    for (const auto& [position, scrolled] : {std::pair(0.25f, 600), {1, 0}, {-3, 800}, {NAN, 800}}) {
        list->SetVerticalPosition(position);
        EXPECT_EQ(Scrolled(), scrolled);
        EXPECT_EQ(list->GetVerticalPosition(), 1 - scrolled / 800.0f);
    }

    // With content shorter than the view there is nothing to scroll: the list returns from 800 to
    // 0, and the position reads 1 even after 0 was set.
    list->Content->GetTransform()->SetHeight(50);
    StepSeconds(1);
    EXPECT_EQ(Scrolled(), 0);
    list->SetVerticalPosition(0);
    EXPECT_EQ(Scrolled(), 0);
    EXPECT_EQ(list->GetVerticalPosition(), 1);
}

TEST_F(Scrolling, CanBeMovedInTheFrameInWhichTheContentGrew) {
    list->Movement = ScrollMovement::Clamped;
    list->Content->AddComponent<VerticalLayout>();
    list->Content->AddComponent<SizeFitter>()->FitsHeight = true;
    StepFrames();

    AddPanel("Row", list->Content, {300, 500});
    // No frame has run since the row came, yet the target is the new end, 500 - 200 = 300.
    list->SetVerticalPosition(0);
    StepFrames();
    EXPECT_EQ(Scrolled(), 300);

    AddPanel("Row", list->Content, {300, 500});
    // 700 lies past the old end of 300 but within the new one of 800, so clamping must not go by
    // the old height.
    list->Content->GetTransform()->SetAnchoredPosition({0, 700});
    StepFrames();
    EXPECT_EQ(Scrolled(), 700);
}

TEST_F(Scrolling, TheBarAndTheContentMoveEachOther) {
    const auto bar = AddPanel("Bar", canvas, {20, 200}, {200, 0})->AddComponent<ScrollBar>();
    bar->Direction = Axis::Vertical;
    bar->Handle = AddPanel("Handle", bar->GetGameObject(), {20, 0});
    list->VerticalBar = bar;
    StepFrames();
    EXPECT_FLOAT_EQ(bar->GetSize(), 0.2f);
    EXPECT_EQ(bar->GetValue(), 1);

    // The handle is 0.2 * 200 = 40 long and has 160 to travel, so moving it by 40 scrolls a
    // quarter of 800.
    Drag("Handle", {0, -40});
    EXPECT_NEAR(Scrolled(), 200, 0.01);

    Fling(60);
    StepSeconds(0.5f);
    EXPECT_GT(Scrolled(), 350);
    EXPECT_EQ(bar->GetValue(), list->GetVerticalPosition());

    for (const auto& [height, isNeeded] : {std::pair(200.0f, false), {210.0f, true}}) {
        list->Content->GetTransform()->SetHeight(height);
        StepFrames();
        EXPECT_EQ(bar->GetGameObject()->IsActive(), isNeeded);
    }
}
