/*
 * Packs a small content folder again and again and checks, after each change, which sources were
 * made anew and which faults were told. The fixture packs once before each test body, so a later
 * run shows only what the changes since then have caused. Within a test the steps build on each
 * other: each run starts from what the previous one left behind, so moving or dropping a step
 * changes what the following ones find.
 */
#include <gmock/gmock.h>

#include "engine/files/Resources.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempContent.h"
#include "tests/support/WorkingFolder.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// A content folder that has been packed once.
class Packing : public testing::Test {
protected:
    void SetUp() override {
        content.Write("data/conf/settings.json", "{}");
        content.Write("resources/Texts/Tale.txt", "Once");
        content.Write("resources/Shapes.parts.svg", R"(<svg><rect id="box" width="4" height="4"/></svg>)");
        content.Write("resources/Dot.svg", R"(<svg width="4" height="4"><use href="Shapes.parts.svg#box"/></svg>)");
        // List works Row in as a child, while Other only names Row in a field. A change to Row
        // therefore reaches List but not Other.
        content.Write("resources/Row.template.json", R"({ "Sample.Gem": { "Tales": ["Texts/Tale"] } })");
        content.Write("resources/List.template.json", R"({ "+Row": { "template": "Row" } })");
        content.Write("resources/Other.template.json", R"({ "Sample.Mould": { "Casting": "Row" } })");
        ASSERT_THAT(content.Pack().faults, IsEmpty());
    }

    TempContent content;
};

} // namespace

TEST_F(Packing, MakesAgainOnlyWhatAChangeTouches) {
    EXPECT_EQ(ReadWholeFile(content.GetPacked("data/conf/settings.json")), "{}");
    EXPECT_THAT(content.Pack().packed, IsEmpty());

    content.Write("resources/Row.template.json", "{}");
    EXPECT_THAT(content.Pack().packed, ElementsAre("resources/List.template.json", "resources/Row.template.json"));
    content.Write("resources/Shapes.parts.svg", R"(<svg><circle id="box" r="4"/></svg>)");
    EXPECT_THAT(content.Pack().packed, ElementsAre("resources/Dot.svg", "resources/Shapes.parts.svg"));
    // The new file holds no look at all, yet the three templates are made again: a change in the
    // shared looks counts for templates that use none of them.
    content.Write("looks/New.looks.json", "{}");
    EXPECT_THAT(content.Pack().packed, AllOf(SizeIs(3), Each(HasSubstr(".template.json"))));
    fs::remove(content.GetPacked("resources/Dot.png"));
    EXPECT_THAT(content.Pack().packed, ElementsAre("resources/Dot.svg"));

    // Seven is the number of the fixture's sources; the added looks file is not listed. The second
    // run keeps the argument 2, so that the unreadable ledger is the only reason left to make them
    // again.
    EXPECT_THAT(content.Pack(2).packed, SizeIs(7));
    content.Write("packed/ledger.json", R"({ "damaged": [1] })");
    EXPECT_THAT(content.Pack(2).packed, SizeIs(7));
}

TEST_F(Packing, TakesNothingForChangedInACheckoutThatWasMoved) {
    // Declared before checkout and therefore destroyed after it, as locals go in reverse order.
    const TempFolder elsewhere;
    const WorkingFolder checkout(content.GetPath());
    Packer::Pack(".", "packed", 2);
    fs::rename(content.GetPath(), elsewhere.GetPath() / "checkout");
    EXPECT_THAT(Packer::Pack(".", "packed", 2).packed, IsEmpty());
}

TEST_F(Packing, RemovesWhatHasLostItsSourceAndBlamesItsUsersUntilItIsBack) {
    fs::remove(content.GetPath() / "resources/Texts/Tale.txt");
    // The second turn changes nothing in the folder: a fault has to be told again, not pass for
    // finished work.
    for (int run = 0; run < 2; ++run)
        EXPECT_THAT(content.Pack().faults,
                    ElementsAre(HasSubstr("List/Row, Sample.Gem.Tales"), HasSubstr("Row.template.json")));
    // Tale.txt was the only file in Texts, so the emptied folder goes with it.
    EXPECT_FALSE(fs::exists(content.GetPacked("resources/Texts")));

    content.Write("resources/Texts/Tale.txt", "Twice");
    EXPECT_THAT(content.Pack().faults, IsEmpty());
}

// Hero and Villain show the picture only by way of Rig and Blink, so the blame falls on those two
// files and not on the templates.
TEST_F(Packing, BlamesWhatShowsALostPictureByAnotherFileUntilItIsBack) {
    content.Write("resources/Rig.skeleton.json", R"({ "bones": { "Dot": {} }, "slots": { "Dot": {} } })");
    content.Write("resources/Blink.clips.json",
                  R"({ "On": { "objects": { ".": { "Image.Sprite": [[0, "Dot"]] } } } })");
    content.Write("resources/Hero.template.json",
                  R"({ "Image": {}, "Skeleton": { "Data": "Rig" }, "Animator": { "Clips": "Blink" } })");
    content.Write("resources/Villain.template.json", R"({ "Skeleton": { "Data": "Rig" } })");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    const std::string drawing = ReadWholeFile(content.GetPath() / "resources/Dot.svg");
    fs::remove(content.GetPath() / "resources/Dot.svg");
    fs::remove(content.GetPacked("resources/Dot.png")); // as by a run that was broken off
    for (int run = 0; run < 2; ++run) {
        // Both messages are expected anew in each turn, and before Pack(), because each run logs
        // them.
        ExpectError("there is no sprite \"Dot\"");
        ExpectError("there is no Sprite \"Dot\"");
        EXPECT_THAT(content.Pack().faults, ElementsAre(HasSubstr("Rig.skeleton.json"), HasSubstr("Blink.clips.json")));
    }
    content.Write("resources/Dot.svg", drawing);
    EXPECT_THAT(content.Pack().faults, IsEmpty());
}

TEST_F(Packing, RefusesTwoSourcesForOneFile) {
    // Dot.svg is packed as Dot.png, the very place where a source named Dot.png goes.
    content.Write("resources/Dot.png", "pixels");
    EXPECT_THAT(content.Pack().faults,
                ElementsAre("resources/Dot.svg: resources/Dot.png is made from resources/Dot.png too"));

    fs::remove(content.GetPath() / "resources/Dot.png");
    EXPECT_THAT(content.Pack().faults, IsEmpty());
    // A real PNG file has these letters in its signature, while the text "pixels" has not, so this
    // tells the drawn picture from the copied one.
    EXPECT_THAT(ReadWholeFile(content.GetPacked("resources/Dot.png")), HasSubstr("PNG"));
}
