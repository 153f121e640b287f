#include <gmock/gmock.h>

#include "engine/ui/Layout.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/SizeFitter.h"
#include "tests/support/Frames.h"
#include "tests/support/Probe.h"

namespace {

/// Wraps like a text with lines 20 high.
class Prose : public Component, public IMeasurable {
public:
    float MeasureWidth() const override { return length; }
    // A started line counts in full: length 250 at width 100 takes 3 lines and is 60 high.
    float MeasureHeight(float width) const override { return std::ceil(length / width) * 20; }

    float length = 0;
};

Ref<GameObject> Box(const Ref<GameObject>& parent, Vector2 size = {}) {
    const auto box = GameObject::Create("Box", parent);
    box->GetTransform()->SetSize(size);
    return box;
}

Ref<GameObject> Text(const Ref<GameObject>& parent, float length) {
    const auto text = Box(parent);
    text->AddComponent<Prose>()->length = length;
    return text;
}

/// "left,top widthxheight" for each child, right and down from the parent's upper left corner.
std::string Places(const Ref<GameObject>& parent) {
    const Rect outer = parent->GetTransform()->GetRect();
    std::string places;
    for (const Ref<GameObject>& child : parent->GetChildren()) {
        const Rect rect = child->GetTransform()->GetRect();
        // The rectangle is relative to the child's pivot, so both are added, and y is flipped to
        // count downward. In a parent from -100,-50 to 100,50, a 40x40 child with its pivot in the
        // lower left corner at -90,-10 gives 10 across and 50 + 10 - 40 = 20 down.
        const Vector3 pivot = child->GetTransform()->GetLocalPosition();
        places += fmt::format("{}{},{} {}x{}", places.empty() ? "" : " | ", pivot.x + rect.x - outer.x,
                              outer.Max().y - pivot.y - rect.Max().y, rect.width, rect.height);
    }
    return places;
}

} // namespace

TEST(Layout, ARowAlignsItsChildrenWhateverTheirPivots) {
    const auto parent = Box(nullptr, {200, 100});
    const auto row = parent->AddComponent<HorizontalLayout>();
    row->Padding = {10, 20, 30, 0};
    row->Spacing = 10;
    Box(parent, {40, 40})->GetTransform()->SetPivot({0, 0});
    Box(parent, {50, 20})->GetTransform()->SetPivot({1, 0.25f});

    // The padding leaves 160x80 starting at 10,20, and the row is 40 + 10 + 50 = 100 wide.
    // Centred, it starts at 10 + 60 / 2 = 40. Vertically each child is aligned by its own height.
    const std::pair<Vector2, const char*> cases[] = {
        {{0, 1}, "10,20 40x40 | 60,20 50x20"},
        {{0.5f, 0.5f}, "40,40 40x40 | 90,50 50x20"},
        {{1, 0}, "70,60 40x40 | 120,80 50x20"},
    };
    for (const auto& [alignment, places] : cases) {
        row->Alignment = alignment;
        StepFrames();
        EXPECT_EQ(Places(parent), places);
    }
}

TEST(Layout, LeavesOutHiddenDoomedAndIgnoredChildren) {
    const auto parent = Box(nullptr, {100, 100});
    parent->AddComponent<VerticalLayout>()->Spacing = 5;
    parent->AddComponent<SizeFitter>()->FitsHeight = true;
    Box(parent, {10, 10})->SetActive(false);
    Box(parent, {10, 10})->Destroy();
    const auto ignored = Box(parent, {10, 10});
    ignored->AddComponent<LayoutItem>()->Ignored = true;
    Box(parent, {10, 30});
    Box(parent, {10, 10})->AddComponent<LayoutItem>()->Height = 40;

    // An update on demand has to lay out an inactive parent as well.
    parent->SetActive(false);
    Layout::UpdateNow(parent);
    EXPECT_EQ(parent->GetTransform()->GetSize(), (Vector2{100, 75}));
    // The parent still lists children that were left out, so only the end is compared. The height
    // is 30 + 5 + 40 = 75, with the item's 40 replacing the box's own 10.
    EXPECT_THAT(Places(parent), testing::EndsWith("| 0,0 10x30 | 0,35 10x40"));
    EXPECT_EQ(ignored->GetTransform()->GetLocalPosition(), Vector3());
}

TEST(Layout, FillingChildrenGrowAndShrinkWithTheGroup) {
    const auto parent = Box(nullptr);
    const auto row = parent->AddComponent<HorizontalLayout>();
    row->ChildWidth = row->ChildHeight = ChildSize::Fill;
    Box(parent)->AddComponent<LayoutItem>()->Width = 40;
    Box(parent, {500, 500});
    Text(parent, 20);

    // The fixed 40 and the text's 20 are served first, and the rest is split between the two
    // children without a fixed width: 260 - 60 = 200 gives 100 each, 80 - 60 = 20 gives 10 each.
    // The box's own 500 does not count.
    const std::pair<Vector2, const char*> cases[] = {
        {{260, 50}, "0,0 40x50 | 40,0 100x50 | 140,0 120x50"},
        {{80, 30}, "0,0 40x30 | 40,0 10x30 | 50,0 30x30"},
    };
    for (const auto& [size, places] : cases) {
        parent->GetTransform()->SetSize(size);
        StepFrames();
        EXPECT_EQ(Places(parent), places);
    }
}

TEST(Layout, NestedGroupsWithWrappedTextAreRightInOnePass) {
    const auto list = Box(nullptr, {150, 0});
    list->AddComponent<SizeFitter>()->FitsHeight = true;
    const auto column = list->AddComponent<VerticalLayout>();
    column->ChildWidth = ChildSize::Fill;

    const auto message = Box(list);
    const auto fitter = message->AddComponent<SizeFitter>();
    fitter->FitsWidth = fitter->FitsHeight = true; // the column's width goes first
    const auto row = message->AddComponent<HorizontalLayout>();
    row->Padding = {0, 5, 0, 5};
    row->ChildWidth = ChildSize::Fill;
    row->ChildHeight = ChildSize::Measured;
    Box(message, {0, 30})->AddComponent<LayoutItem>()->Width = 50;
    const auto text = Text(message, 250);
    Box(list, {0, 10});

    // Starting at the innermost text must still update the groups above it. The text gets 150 - 50
    // = 100 of width and so 60 of height, the message 5 + 60 + 5 = 70, and the list 70 + 10 = 80.
    // Measuring heights before widths are settled would give other numbers.
    Layout::UpdateNow(text);
    EXPECT_EQ(Places(message), "0,5 50x30 | 50,5 100x60");
    EXPECT_EQ(Places(list), "0,0 150x70 | 0,70 150x10");
    EXPECT_EQ(list->GetTransform()->GetHeight(), 80);
}

TEST(Layout, AFitterTakesTheWidthBeforeTheHeightAndKeepsWhatItDoesNotFit) {
    const auto parent = Box(nullptr, {100, 100});
    const auto text = Text(parent, 250);
    text->GetTransform()->Stretch();
    const auto fitter = text->AddComponent<SizeFitter>();
    fitter->FitsHeight = true;
    StepFrames();
    // The stretched width of 100 is kept and yields three lines; at 125 two are enough.
    EXPECT_EQ(text->GetTransform()->GetSize(), (Vector2{100, 60}));

    parent->GetTransform()->SetWidth(125);
    StepFrames();
    EXPECT_EQ(text->GetTransform()->GetSize(), (Vector2{125, 40}));

    // Once the width is fitted too, the text takes its full 250 and needs a single line.
    fitter->FitsWidth = true;
    StepFrames();
    EXPECT_EQ(text->GetTransform()->GetSize(), (Vector2{250, 20}));
}

TEST(Layout, AGridBreaksItsLinesByCountOrByRoom) {
    // Zero leaves a count open. A width of 50 holds 20 + 10 + 20, thus two columns; a width of 5
    // still gets one, centred at (5 - 20) / 2 = -7.5. Of five columns only the three in use count
    // for centring: (100 - 80) / 2 = 10. With a fixed number of rows the cells run down before
    // across.
    const struct {
        int columns, rows;
        float width;
        const char* places;
        float height;
    } cases[] = {
        {0, 0, 50, "0,0 20x10 | 30,0 20x10 | 0,15 20x10", 25},
        {0, 0, 5, "-7.5,0 20x10 | -7.5,15 20x10 | -7.5,30 20x10", 40},
        {2, 0, 100, "25,0 20x10 | 55,0 20x10 | 25,15 20x10", 25},
        {5, 0, 100, "10,0 20x10 | 40,0 20x10 | 70,0 20x10", 10},
        {0, 2, 50, "0,0 20x10 | 0,15 20x10 | 30,0 20x10", 25},
    };
    for (const auto& [columns, rows, width, places, height] : cases) {
        const auto parent = Box(nullptr, {width, 0});
        const auto grid = parent->AddComponent<GridLayout>();
        grid->CellSize = {20, 10};
        grid->Spacing = {10, 5};
        grid->Alignment = {0.5f, 1};
        grid->Columns = columns;
        grid->Rows = rows;
        parent->AddComponent<SizeFitter>()->FitsHeight = true;
        for (int i = 0; i < 3; ++i) Box(parent);
        StepFrames();
        EXPECT_EQ(Places(parent), places);
        EXPECT_EQ(parent->GetTransform()->GetHeight(), height) << places;
    }
}

TEST(Layout, ChildrenMadeLateInAFrameAreInPlaceAtItsEnd) {
    const auto parent = Box(nullptr, {100, 100});
    parent->AddComponent<VerticalLayout>();
    const auto leaving = Probe::Create("Leaving", parent);
    // The box appears while another child is being destroyed, and the single frame stepped below
    // must already have placed it.
    leaving->during["Destroy"] = [&] { Box(parent, {10, 10}); };
    leaving->GetGameObject()->Destroy();
    StepFrames();
    EXPECT_EQ(Places(parent), "0,0 10x10");
}
