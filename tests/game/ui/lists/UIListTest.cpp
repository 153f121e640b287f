/*
 * Checks lists that show many items with few slots, which they bind to other items as the content
 * moves. A test fills a list with Refill, moves its content window and steps frames so that the
 * list can react. ItemAt then looks up the slot at a point in the view, so the checks concern what
 * is seen there and not the order of the slots. The sample slots note what they are bound to in
 * the Probe journal, which shows how much work a step caused.
 */
#include <numeric>

#include <gmock/gmock.h>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListVertical.h"
#include "tests/support/Probe.h"
#include "tests/support/Screens.h"
#include "tests/support/Templates.h"

namespace {

/// 600 x 400, with slots of 100 x 100.
Ref<UIListBase> MakeList(bool vertical, int fitting = 4) {
    // Doubled braces stand for literal ones; the three single pairs take the look, the component
    // and the number of items up to which the list does not scroll. The slot colour is half
    // transparent, so a fade to opaque can be told from a return to the slot's own alpha.
    constexpr auto source = R"({{ "Canvas": {{}}, "+List": {{ "look": "{}", "size": [600, 400], "{}": {{
        "ScrollableMaxItemCount": {},
        "SlotObject": {{ "size": 100, "Image": {{ "Color": "#FFFFFF80" }}, "Sample.Slot": {{ "Button": null }} }},
    }} }} }})";
    return Instantiate(TemplateFrom(fmt::format(source, vertical ? "SlotList" : "SlotStrip",
                                                vertical ? "UIListVertical" : "UIListHorizontal", fitting)))
        ->GetComponentInChildren<UIListBase>();
}

// The first slot's centre lies half a slot from the corner, the next ones follow at steps of 100,
// and a line holds the given number of slots.
ListLayout Grid(int line) {
    return {{50, -50}, {100, 100}, line};
}

// Every item equals its own index, so the numbers in the journal are positions too.
List<int> Numbers(int count) {
    const auto numbers = List<int>::Filled(count);
    std::iota(numbers.View().begin(), numbers.View().end(), 0);
    return numbers;
}

int CountSlots(const Ref<UIListBase>& list) {
    return list->ContentWindow->GetGameObject()->GetChildCount();
}

/// The item in the list's upper left corner, or so many slots from there; -1 for none.
int ItemAt(const Ref<UIListBase>& list, int column = 0, int row = 0) {
    // The view reaches from (-300, 200) to (300, -200) around its centre, so (-250, 150) is the
    // middle of the corner slot. Column 1, row 3 gives (-150, -150).
    const Vector3 point = list->GetTransform()->ToWorld({-250.0f + 100 * column, 150.0f - 100 * row, 0});
    for (const auto& slot : list->GetComponentsInChildren<UIListItemBase>())
        if (slot->GetTransform()->GetRect().Contains(slot->GetTransform()->ToLocal(point).XY())) return slot->Index;
    return -1;
}

void ScrollTo(const Ref<UIListBase>& list, Vector2 position) {
    list->ContentWindow->SetLocalPosition(WithZ(position));
    // The list needs a frame to notice that its content has moved.
    StepFrames();
}

} // namespace

TEST(UIList, KeepsOnlyTheSlotsThatViewAndMarginNeed) {
    // Vertical, slots per line, items, slots made, content length. 1000 items at 2 per line make
    // 500 lines of 100, or 50000, yet 20 slots in 10 lines serve a view of 4 lines. 7 items need 4
    // lines, the last of them half full, and have no slots to spare.
    const std::tuple<bool, int, int, int, float> cases[] = {
        {true, 2, 1000, 20, 50000}, {true, 2, 7, 7, 400}, {false, 1, 1000, 12, 100000}, {false, 2, 1000, 18, 50000}};
    for (const auto& [vertical, line, items, slots, length] : cases) {
        const Ref<UIListBase> list = MakeList(vertical);
        list->Refill(Grid(line), Numbers(items));
        EXPECT_EQ(CountSlots(list), slots);
        EXPECT_EQ(vertical ? list->ContentWindow->GetHeight() : list->ContentWindow->GetWidth(), length);
    }
}

TEST(UIList, ShowsTheRightItemsWhereverItIsScrolled) {
    for (const bool vertical : {true, false}) {
        const Ref<UIListBase> list = MakeList(vertical);
        list->Refill(Grid(2), Numbers(200));
        // The order mixes single steps with jumps past all existing slots, in both directions.
        for (const int line : {1, 2, 57, 56, 3, 90, 0}) {
            ScrollTo(list, vertical ? Vector2{0, 100.0f * line} : Vector2{-100.0f * line, 0});
            EXPECT_EQ(ItemAt(list), 2 * line);
            // The opposite corner of the view: three lines further and second in its line is 2 × 3
            // + 1 = 7 when vertical, and five lines further is 2 × 5 + 1 = 11 when horizontal.
            EXPECT_EQ(vertical ? ItemAt(list, 1, 3) : ItemAt(list, 5, 1), 2 * line + (vertical ? 7 : 11));
        }
    }
}

TEST(UIList, RebindsOnlyTheLineThatHasLeft) {
    const Ref<UIListBase> list = MakeList(true);
    list->Refill(Grid(2), Numbers(200));
    // Discards what the refill noted.
    Probe::TakeJournal();
    ScrollTo(list, {0, 140});
    EXPECT_EQ(Probe::TakeJournal(), "");
    // At 140 the slots made, for items 0 to 19, still suffice. At 160 the first line moves to the
    // end and takes the next two items, 20 and 21.
    ScrollTo(list, {0, 160});
    EXPECT_EQ(Probe::TakeJournal(), "20 21");
}

TEST(UIList, ReturnsToItsPositionUnlessItCanNoLongerScroll) {
    const Ref<UIListBase> list = MakeList(true);
    list->Refill(Grid(1), Numbers(50));
    ScrollTo(list, {0, 2000});
    list->Refill(Grid(1), Numbers(50));
    StepFrames();
    // The refill keeps the offset: 2000 / 100 = 20.
    EXPECT_EQ(ItemAt(list), 20);

    // Four items do not exceed the limit, so scrolling is switched off and the old offset must go,
    // or the view would be empty. A fifth item switches it on again.
    list->Refill(Grid(1), Numbers(4));
    StepFrames();
    EXPECT_FALSE(list->GetComponent<ScrollView>()->Vertical);
    EXPECT_EQ(ItemAt(list), 0);
    list->Refill(Grid(1), Numbers(5));
    EXPECT_TRUE(list->GetComponent<ScrollView>()->Vertical);
}

TEST(UIList, FillsAViewThatGrows) {
    const Ref<UIListBase> list = MakeList(false);
    list->Refill(Grid(1), Numbers(200));
    ScrollTo(list, {-5700, 0});
    list->GetTransform()->SetWidth(2600);
    StepFrames();
    // The view grows by 1000 on either side of its centre, so its left edge now lies ten columns
    // before the one ItemAt counts from. The edge still shows 5700 / 100 = 57, and the last of the
    // 26 columns shows 57 + 25 = 82.
    EXPECT_EQ(ItemAt(list, -10), 57);
    EXPECT_EQ(ItemAt(list, 15), 82);
}

TEST(UIList, NewItemsKeepTheSlots) {
    const Ref<UIListBase> list = MakeList(true);
    list->Refill(Grid(1), Numbers(6));
    const Ref<UIListItemBase> first = list->GetSlot(0);
    Probe::TakeJournal();
    list->SetSlots({"a", "b"});
    EXPECT_EQ(CountSlots(list), 2);
    list->SetSlots({"c", "d", "e"});
    list->UpdateInfos();
    // Both calls to SetSlots bind their items at once, and UpdateInfos binds the current ones
    // again. The first slot object survives the shrinking and growing.
    EXPECT_EQ(Probe::TakeJournal(), "a b c d e c d e");
    EXPECT_EQ(list->GetSlot(0), first);
    EXPECT_EQ(ItemAt(list, 0, 2), 2);
}

TEST(UIList, JumpsToAnItem) {
    const Ref<UIListBase> rows = MakeList(true, 1);
    // Comes before there are any items, and must do no harm.
    rows->MoveToItem(3);
    rows->Refill(Grid(3), Numbers(22));
    rows->MoveToItem(7);
    // 22 items at 3 per line make 8 lines, and item 7 is two lines below the first. The vertical
    // position counts down from 1, so it is 1 - 2 / 8 = 0.75.
    EXPECT_FLOAT_EQ(rows->GetComponent<ScrollView>()->GetVerticalPosition(), 0.75f);

    const Ref<UIListBase> strip = MakeList(false);
    strip->Refill(Grid(1), Numbers(41));
    // A strip counts up from 0 at the first item to 1 at item 40, so item 10 gives 10 / 40 = 0.25.
    for (const auto& [index, position] : {std::pair(40, 1.0f), std::pair(10, 0.25f), std::pair(0, 0.0f)}) {
        strip->MoveToItem(index);
        EXPECT_FLOAT_EQ(strip->GetComponent<ScrollView>()->GetHorizontalPosition(), position);
    }
}

TEST(UIList, FadesItsItemsInToOpaqueAndOut) {
    const Ref<UIListBase> list = MakeList(true);
    list->Refill(Grid(1), Numbers(1));
    const Ref<Image> image = list->GetSlot(0)->GetComponent<Image>();
    list->ReadyShow();
    EXPECT_EQ(image->GetAlpha(), 0);
    list->Show();
    StepSeconds(0.25f);
    // The fade ends at fully opaque, not at the half transparent colour that the slot was made
    // with.
    EXPECT_EQ(image->GetAlpha(), 1);
    list->Hide();
    StepSeconds(0.25f);
    EXPECT_EQ(image->GetAlpha(), 0);
}
