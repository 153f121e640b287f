/*
 * Opens a dropdown with simulated taps, picks or dismisses its rows, and changes its options and
 * index from code. The fixture's Changed handler notes index and caption in the Probe journal,
 * while the open list is observed through its row objects, named Option_ and the row's index,
 * which exist only while it is open.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Mask.h"
#include "tests/engine/ui/Widgets.h"
#include "tests/support/Frames.h"
#include "tests/support/Probe.h"
#include "tests/support/Taps.h"

namespace {

class Choosing : public testing::Test {
protected:
    Choosing() {
        dropdown->Caption = GameObject::Create("Caption", box)->AddComponent<Label>();
        dropdown->SetOptions({"Korean", "English", "Japanese"});
        // Reads the caption inside the handler, so the journal also proves that the caption is
        // updated before Changed is raised.
        dropdown->Changed.Add(nullptr, [this](int index) { Probe::Note(fmt::format("{}:{}", index, Caption())); });
    }

    String Caption() const { return dropdown->Caption->GetText(); }

    // The initialisers build on one another, so canvas, box and dropdown must stay declared in
    // this order.
    Ref<GameObject> canvas = AddCanvas();
    Ref<GameObject> box = AddPanel("Box", canvas, {200, 40});
    Ref<Dropdown> dropdown = box->AddComponent<Dropdown>();
};

} // namespace

TEST_F(Choosing, TheIndexStaysWithinTheOptionsAndOnlyRealChangesAreReported) {
    EXPECT_EQ(Caption(), "Korean");
    // 0 is no change, 9 and 2 give one report of the last row between them, and -1 ends at row 0.
    for (const int index : {0, 9, 2, -1}) dropdown->SetIndex(index);
    dropdown->SetIndexSilently(1);
    dropdown->AddOptions({"Taiwan"});
    EXPECT_EQ(Caption(), "English");
    dropdown->SetIndex(3);
    dropdown->SetOptions({});
    dropdown->SetIndex(1);
    EXPECT_EQ(Caption(), "");
    EXPECT_EQ(Probe::TakeJournal(), "2:Japanese 0:Korean 3:Taiwan");

    Tap("Box");
    EXPECT_FALSE(dropdown->IsOpen());
}

TEST_F(Choosing, TheListOpensAboveMasksAndOtherCanvases) {
    box->AddComponent<Mask>();
    const auto front = AddCanvas();
    // The cover lies in front of the area below the box, where the rows appear, but leaves the box
    // itself free for the first tap.
    front->GetComponent<Canvas>()->SortingOrder = 500;
    AddPanel("Cover", front, {400, 200}, {0, -130});
    Tap("Box");
    EXPECT_NEAR(MiddleOf("Box").y - MiddleOf("Option_0").y, 40, 0.01);
    Tap("Option_2");
    EXPECT_EQ(Probe::TakeJournal(), "2:Japanese");
    EXPECT_FALSE(GameObject::Find("Option_2"));
}

TEST_F(Choosing, TheListClosesWithoutAChoice) {
    AddPanel("Other", canvas, {50, 50}, {400, 0})->AddComponent<Button>()->Clicked.Add(nullptr, [] {
        Probe::Note("Other");
    });
    // Destroying the canvas has to come last, since the other ways need the box. The tap outside
    // only closes the list: the button under it must not note a click.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"outside", [] { TapAt(MiddleOf("Other")); }},
        {"new options", [&] { dropdown->SetOptions({"Only"}); }},
        {"destroyed", [&] { canvas->Destroy(), StepFrames(); }},
    };
    for (const auto& [name, close] : ways) {
        Tap("Box");
        ASSERT_TRUE(GameObject::Find("Option_0")) << name;
        close();
        EXPECT_FALSE(GameObject::Find("Option_0")) << name;
    }
    EXPECT_EQ(Probe::TakeJournal(), "");
}

TEST_F(Choosing, ALongListAtTheScreensEdgeOpensUpwardAtTheChosenRowAndScrolls) {
    for (int i = 0; i < 40; ++i) dropdown->AddOptions({"More"});
    dropdown->SetIndexSilently(30);
    // Half the scaled box is 40 * 1.5 / 2 = 30 high, so it reaches down to -360 and leaves no room
    // below on a screen 720 high. The row next to it is one scaled height, 60, above.
    box->GetTransform()->SetAnchoredPosition({0, -330});
    box->GetTransform()->SetLocalScale({1.5f, 1.5f, 1});
    Tap("Box");
    EXPECT_NEAR(MiddleOf("Option_33").y - MiddleOf("Box").y, 60, 0.01);
    TurnWheel("Option_30", 100);
    Tap("Option_1");
    EXPECT_EQ(Probe::TakeJournal(), "1:English");
}
