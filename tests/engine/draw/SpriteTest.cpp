/*
 * Checks how sprites are cut from pictures, one per picture or several by name from an atlas. The
 * tests write PNG files and JSON descriptions into a temporary resources folder, then load sprites
 * by a path without extension. An error that a load should log is announced before that load.
 */
#include "tests/engine/draw/Stage.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

namespace {

class SpriteTest : public testing::Test {
protected:
    void AddPicture(const std::string& path) { MakeQuarters(80, 40).SavePng(folder.GetPath() / (path + ".png")); }

    TempResources folder;
};

} // namespace

TEST_F(SpriteTest, IsCutAsTheFileBesideItSays) {
    AddPicture("UI/Plain");
    AddPicture("UI/Frame");
    // Size is pixels divided by density, so 80 by 40 at density 2 gives 40 by 20; the border comes
    // back as written, undivided.
    folder.Write("UI/Frame.sprite.json", R"({"Border": [1, 2, 3, 4.5], "Pivot": [0, 1], "Density": 2})");

    const Ref<Sprite> frame = Sprite::Load("UI/Frame");
    EXPECT_EQ(frame->GetName(), "Frame");
    EXPECT_EQ(frame->GetSize(), (Vector2{40, 20}));
    EXPECT_EQ(frame->GetBorder(), (Insets{1, 2, 3, 4.5f}));
    EXPECT_EQ(frame->GetPivot(), (Vector2{0, 1}));
    EXPECT_EQ(Sprite::Load("UI/Plain")->GetSize(), (Vector2{80, 40}));
    EXPECT_FALSE(Sprite::Load("UI/Missing"));
    EXPECT_FALSE(Sprite::Load(nullptr));
}

TEST_F(SpriteTest, AFaultyDescriptionIsReportedAndLeavesThePlainPicture) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Density": )", "line 1"},
        {R"([])", "must be an object"},
        {R"({"Density": 0})", "Density"},
        {R"({"Border": [1, 2, 3]})", "4 numbers"},
        {R"({"Border": [50, 0, 50, 0]})", "Border"},
        {R"({"Pivot": ["left", 0]})", "Pivot"},
        {R"({"Boarder": 1})", "Boarder"},
    };
    for (int number = 0; const auto& [description, complaint] : cases) {
        // A new name for each case, Bad0, Bad1 and so on, keeps an earlier sprite from answering
        // for a later description.
        const std::string path = fmt::format("Bad{}", number++);
        AddPicture(path);
        folder.Write(path + ".sprite.json", description);
        ExpectError({path + ".sprite.json", complaint});
        EXPECT_EQ(Sprite::Load(path)->GetSize(), (Vector2{80, 40})) << description;
    }
}

TEST_F(SpriteTest, AnAtlasGivesItsSpritesByNameAndSkipsFaultyOnes) {
    AddPicture("Icons");
    // Astray begins at 60 and is 40 wide, so it ends at 100, beyond the picture's 80 pixels; Green
    // is exactly the upper right quarter.
    folder.Write("Icons.atlas.json", R"({"Density": 2, "Sprites": {
        "Astray": {"Region": [60, 0, 40, 20]},
        "Green": {"Region": [40, 0, 40, 20], "Pivot": [0, 0]}}})");
    ExpectError({"Icons.atlas.json", "Astray", "Region"});

    const Ref<Image> image = AddAt<Image>(AddCanvas(), {});
    image->Sprite = Sprite::Load("Icons#Green");
    image->TakeNativeSize();
    EXPECT_EQ(image->Sprite, Atlas::Load("Icons")->Find("Green"));
    EXPECT_EQ(image->Sprite->GetName(), "Green");
    // 40 by 20 pixels at density 2 make 20 by 10 around the canvas's middle; the sprite's pivot
    // does not shift them.
    EXPECT_EQ(TakePicture("sprite-atlas").BoundsOf(IsColor(Green)), (Rect{-10, -5, 20, 10}));
    EXPECT_FALSE(Sprite::Load("Icons#Astray"));
    EXPECT_FALSE(Sprite::Load("Missing#Green"));

    folder.Write("Bare.atlas.json", R"({"Sprites": {}})");
    ExpectError({"Bare.atlas.json", "picture"});
    EXPECT_FALSE(Atlas::Load("Bare"));
}
