/*
 * Packs a small content folder with one figure and its kit, and checks the files that come out.
 * The fixture writes the sources, and each test packs them, often changing a source or a setting
 * between two calls to see what is made again. Results are read back from the packed folder or
 * loaded as sprites, for which the packing must have come first.
 */
#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/draw/Sprite.h"
#include "engine/files/Resources.h"
#include "tests/support/TempContent.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Figures : public testing::Test {
protected:
    Figures() {
        // The file's name gives the key "ann", and the data attributes give the values for
        // {number} and {mood}. The pivot of "head" is reached as {head.pivot}.
        content.Write("resources/Cast/ann.figure.svg", R"(<svg data-kit="Hero" data-number="07" data-mood="glad">
            <g><rect id="head" data-pivot="1,2" width="4" height="4" fill="red"/></g></svg>)");
        // {mood} is set at three levels: the kit's default is "calm", the figure says "glad", and
        // the entry for cross.txt has its own. The nearest wins, so usual.txt gets "glad" and
        // cross.txt gets "cross ann".
        content.Write("kits/Hero.kit.json", R"({
            "defaults": {"mood": "calm", "size": [3, 4]},
            "{key}/face_{number}.svg": {"from": "Face.svg"},
            "{key}/usual.txt": {"from": "Note.txt"},
            "{key}/cross.txt": {"from": "Note.txt", "mood": "cross {key}"},
        })");
        content.Write("kits/Face.svg", R"(<svg width="4" height="4"><use href="{figure}#head"/></svg>)");
        // Mixes places to fill with braces that must survive: {{mood}} becomes {glad}, while {}, {
        // c } and the single brace at the end stay as they are.
        content.Write("kits/Note.txt", R"({"a": {{mood}}, "b": {} { c } {head.pivot} {size} {)");
    }

    std::string ReadPacked(const std::string& name) const {
        return ReadWholeFile(content.GetPacked("resources/Cast/ann/" + name));
    }

    TempContent content;
};

} // namespace

TEST_F(Figures, BecomeTheFilesOfTheirKitWithTheNearestValuesFilledIn) {
    ASSERT_THAT(content.Pack().faults, IsEmpty());
    EXPECT_EQ(Sprite::Load("Cast/ann/face_07")->GetTexture()->GetBitmap().GetPixel(4, 4), (Color{1, 0, 0, 1}));
    // The list comes out as compact JSON, [3,4], although the kit writes it with a space.
    EXPECT_EQ(ReadPacked("usual.txt"), R"({"a": {glad}, "b": {} { c } 1,2 [3,4] {)");
    EXPECT_THAT(ReadPacked("cross.txt"), HasSubstr("{cross ann}"));
}

TEST_F(Figures, MayHaveASecondKitThatWritesIntoAnotherFolder) {
    // Two kits are named with a space between them, and the figure is made into the files of both.
    content.Write("resources/Cast/ann.figure.svg", R"(<svg data-kit="Hero Poster" data-number="07">
        <rect id="head" data-pivot="1,2" width="4" height="4"/></svg>)");
    // Names are relative to the figure's own folder, so this one leads from "Cast" to "Posters"
    // beside it.
    content.Write("kits/Poster.kit.json", R"({"../Posters/{key}.svg": {"from": "Face.svg"}})");
    ASSERT_THAT(content.Pack().faults, IsEmpty());
    EXPECT_TRUE(Sprite::Load("Cast/ann/face_07"));
    EXPECT_TRUE(Sprite::Load("Posters/ann"));
}

TEST_F(Figures, ArePackedAgainOnlyWhenTheirKitChanges) {
    content.Pack();
    // Nothing has changed since the first call, so nothing is packed.
    EXPECT_THAT(content.Pack().packed, IsEmpty());

    content.Write("kits/Note.txt", "{number}");
    content.Pack();
    EXPECT_EQ(ReadPacked("usual.txt"), "07");

    // The new kit no longer lists usual.txt, so the copy from the earlier packing has to go.
    content.Write("kits/Hero.kit.json", R"({"{key}/cross.txt": {"from": "Note.txt"}})");
    content.Pack();
    EXPECT_FALSE(std::filesystem::exists(content.GetPacked("resources/Cast/ann/usual.txt")));
}

TEST_F(Figures, ArePackedAgainWhenTheClassesOfTheirTemplatesMayHaveChanged) {
    content.Pack();
    // No source is touched between the two calls, so the setting alone causes the second packing.
    Application::SetSetting("data-key", std::string(32, 'k')); // counts as such a change
    EXPECT_THAT(content.Pack().packed, ElementsAre("resources/Cast/ann.figure.svg"));
}

TEST_F(Figures, AFaultNamesTheFigureAndTheFile) {
    // The changes pile up, so the order matters: each case replaces the file that caused the fault
    // before it or makes that file unused. The new kit, for instance, no longer draws on the
    // broken Face.svg. That is why each packing reports exactly one fault.
    const std::array<const char*, 3> cases[] = {
        {"kits/Face.svg", "{height}", "ann.figure.svg: ann/face_07.svg: there is no value for {height}"},
        {"kits/Face.svg", R"(<svg><use href="{figure}#tail"/></svg>)", "ann/face_07.svg: nothing has the id"},
        {"kits/Hero.kit.json", R"({"a.txt": {}})", "a.txt: the kit does not say what it is made \"from\""},
        {"resources/Cast/ann.figure.svg", R"(<svg data-kit="Villain"/>)", "Villain.kit.json"},
        {"resources/Cast/ann.figure.svg", "<svg/>", "the figure names no data-kit"},
    };
    for (const auto& [file, text, fault] : cases) {
        content.Write(file, text);
        EXPECT_THAT(content.Pack().faults, ElementsAre(HasSubstr(fault)));
    }
}
