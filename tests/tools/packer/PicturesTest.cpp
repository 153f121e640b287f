/*
 * Packs SVG drawings from a temporary folder, loads the sprites made from them and compares their
 * sizes, pivots, borders and single pixels with what was drawn. The way a source is named decides
 * what becomes of it: a plain drawing is one sprite, a .sprites.svg gives one for each layer in
 * its folder, and an atlas, be it one file or a folder of drawings, gives sprites named after a
 * "#". Drawings count y downwards and sprites count it upwards, which explains most of the numbers
 * here. Loading comes after Pack(), whose list of faults is checked first.
 */
#include <gmock/gmock.h>

#include "engine/anim/Skeleton.h"
#include "engine/draw/Sprite.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempContent.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// At a point of the sprite that is given as its pivot is.
Color ColorAt(const Ref<Sprite>& sprite, Vector2 point) {
    // The point runs from 0 to 1 across the sprite, from the lower left. The cast cuts the
    // fraction off, so a point on the line between two pixels takes the one with the higher index.
    // Points a little outside 0 to 1 are allowed as long as they still fall within the texture.
    const Vector2 pixel = sprite->GetUv(point) * sprite->GetTexture()->GetSize();
    return sprite->GetTexture()->GetBitmap().GetPixel(int(pixel.x), int(pixel.y));
}

} // namespace

// Without data-density a unit becomes two pixels, so Plain's 20 x 10 units fill 40 x 20 pixels;
// Frame's 40 x 20 at density 3 fill 120 x 60. The pivot is written in viewBox coordinates: x is
// (-5 + 10) / 20 = 0.25, and y = 0 is the lower edge of a box from -10 to 0, hence 0.
TEST(Drawings, BecomeSpritesWithTheirBorderPivotAndDensity) {
    const TempContent content;
    content.Write("resources/Plain.svg", R"(<svg viewBox="0 0 20 10"><rect width="10" height="10" fill="red"/></svg>)");
    content.Write("resources/Frame.svg", R"(<svg width="40" height="20" viewBox="-10 -10 20 10"
                                                 data-density="3" data-border="1 2 3 4" data-pivot="-5 0"/>)");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    const Ref<Sprite> plain = Sprite::Load("Plain");
    EXPECT_EQ(plain->GetTexture()->GetSize(), (Vector2{40, 20}));
    EXPECT_EQ(plain->GetSize(), (Vector2{20, 10}));
    // The red half ends at pixel 20 of 40: 0.49 falls in pixel 19, the last red one, and 0.51 in
    // pixel 20, the first clear one.
    EXPECT_EQ(ColorAt(plain, {0.49f, 0.5f}), Red);
    EXPECT_EQ(ColorAt(plain, {0.51f, 0.5f}).a, 0);

    const Ref<Sprite> frame = Sprite::Load("Frame");
    EXPECT_EQ(frame->GetTexture()->GetSize(), (Vector2{120, 60}));
    EXPECT_EQ(frame->GetBorder(), (Insets{1, 2, 3, 4}));
    EXPECT_EQ(frame->GetPivot(), (Vector2{0.25f, 0}));
}

// Both files have a gradient called "paint". The borrowed box must keep the red one of its own
// file although the drawing that borrows it defines a blue one, and a url with a file name must
// reach past the local id. Paths count from the folder of the drawing, and the element of a
// foreign namespace must not disturb anything.
TEST(Drawings, TakeShapesWithTheirPaintsFromOtherFiles) {
    const TempContent content;
    content.Write("resources/Shared.parts.svg", R"-(<svg xmlns:program="http://drawing.program">
        <program:view zoom="2"/>
        <linearGradient id="paint"><stop stop-color="red"/></linearGradient>
        <rect id="box" width="4" height="4" fill="url(#paint)"/></svg>)-");
    content.Write("resources/UI/Flag.svg", R"-(<svg width="12" height="4">
        <linearGradient id="paint"><stop stop-color="blue"/></linearGradient>
        <use href="../Shared.parts.svg#box"/>
        <rect x="4" width="4" height="4" fill="url(#paint)"/>
        <rect x="8" width="4" height="4" style="fill: url(../Shared.parts.svg#paint)"/></svg>)-");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    const Ref<Sprite> flag = Sprite::Load("UI/Flag");
    // The flag is 12 units wide with three fields of 4, so these points lie at 1.2, 6 and 10.8,
    // one in each field.
    EXPECT_EQ(ColorAt(flag, {0.1f, 0.5f}), Red);
    EXPECT_EQ(ColorAt(flag, {0.5f, 0.5f}), Blue);
    EXPECT_EQ(ColorAt(flag, {0.9f, 0.5f}), Red);
}

TEST(Drawings, LayersBecomeSpritesOfTheirOwnThatMayBuildOnEachOther) {
    const TempContent content;
    content.Write("resources/Icons/Flags.sprites.svg", R"(<svg width="8" height="4" fill="red">
        <g id="left"><rect width="4" height="4"/></g>
        <g id="both" data-pivot="0 4"><use href="#left"/><rect x="4" width="4" height="4" fill="blue"/></g></svg>)");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    // The layer's id replaces the file name, so "Flags" appears nowhere in the sprite's name. Each
    // layer keeps the size of the whole drawing, which leaves the right half of this one clear,
    // and takes over the red fill of the root element.
    const Ref<Sprite> left = Sprite::Load("Icons/left");
    EXPECT_EQ(left->GetSize(), (Vector2{8, 4}));
    EXPECT_EQ(ColorAt(left, {0.25f, 0.5f}), Red);
    EXPECT_EQ(ColorAt(left, {0.75f, 0.5f}).a, 0);

    const Ref<Sprite> both = Sprite::Load("Icons/both");
    EXPECT_EQ(ColorAt(both, {0.25f, 0.5f}), Red);
    EXPECT_EQ(ColorAt(both, {0.75f, 0.5f}), Blue);
    EXPECT_EQ(both->GetPivot(), (Vector2{0, 0}));
}

TEST(Drawings, ALayerThatIsEmptyOrNamedTwiceIsAFault) {
    const TempContent content;
    // A drawing as a whole may be blank, as Frame is in the first test, but a group that is to
    // become a sprite may not.
    content.Write("resources/Flags.sprites.svg", R"(<svg width="4" height="4"><g id="bare"/>
        <g id="twin"><rect width="4" height="4"/></g><g id="twin"><rect width="2" height="2"/></g></svg>)");
    EXPECT_THAT(content.Pack().faults, ElementsAre(HasSubstr("bare: the group paints nothing"),
                                                   HasSubstr("twin: two sprites have this name")));
}

// Without a data-box the sprite is the painted area plus half a unit on each side: 39 x 59 becomes
// 40 x 60. The pivot is given in the sheet's coordinates, untouched by the group's transform. The
// arm's box runs from 29.5 to 49.5 across and begins at 29.5 from the top, so 34.5 gives (34.5 -
// 29.5) / 20 = 0.25, and 29.5 is the upper edge, hence 1.
TEST(Drawings, TheGroupsOfAFigureBecomeWholeSpritesThatTurnOnTheirJoints) {
    const TempContent content;
    content.Write("resources/Hero.atlas.svg", R"-(<svg width="100" height="100">
        <g id="body"><rect x="20" y="20" width="39" height="59" fill="red"/></g>
        <g id="arm" data-pivot="34.5 29.5" transform="translate(30 30)"><rect width="19" height="39" fill="blue"/></g>
        <g id="badge" data-box="0 0 10 10"><rect width="5" height="5" fill="blue"/></g></svg>)-");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    const Ref<Sprite> body = Sprite::Load("Hero#body");
    const Ref<Sprite> arm = Sprite::Load("Hero#arm");
    EXPECT_EQ(body->GetSize(), (Vector2{40, 60}));
    EXPECT_EQ(ColorAt(body, {0.5f, 0.5f}), Red) << "the arm in front is no part of it";
    EXPECT_EQ(ColorAt(arm, {0.5f, 0.5f}), Blue);
    EXPECT_EQ(arm->GetPivot(), (Vector2{0.25f, 1}));
    EXPECT_FALSE(Sprite::Load("Hero")) << "the sheet is no sprite";
    EXPECT_EQ(Sprite::Load("Hero#badge")->GetSize(), (Vector2{10, 10}));
    EXPECT_EQ(ColorAt(Sprite::Load("Hero#badge"), {0.25f, 0.75f}), Blue);
}

TEST(Drawings, ATrimmedSpriteTakesLittleRoomAndShowsWhereItWasDrawn) {
    const TempContent content;
    content.Write("resources/Hero.atlas.svg", R"-(<svg width="200" height="100" data-density="1">
        <g id="face" data-box="0 0 200 100" data-trim=""><rect x="120" y="10" width="20" height="30" fill="red"/></g></svg>)-");
    content.Write("resources/Hero.skeleton.json",
                  R"({"atlas": "Hero", "bones": {"face": {"position": [0, -200]}}, "slots": {"face": {}}})");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    const Ref<Sprite> face = Sprite::Load("Hero#face");
    EXPECT_NEAR(face->GetSize().x, 200, 0.01f);
    EXPECT_NEAR(face->GetSize().y, 100, 0.01f);
    // The texture holds little more than the 20 painted pixels, while the sprite still reports the
    // 200 x 100 of its data-box.
    EXPECT_LT(face->GetTexture()->GetWidth(), 40);

    const Ref<Image> image = AddAt<Image>(AddCanvas(), {0, 0, 200, 100});
    image->Sprite = face;
    // Seen from below, the rectangle starts at 100 - 10 - 30 = 60.
    EXPECT_EQ(TakePicture("sprite-trimmed").BoundsOf(IsColor(Red)), (Rect{120, 60, 20, 30}));
    // Taken away so that the second picture has no red but that of the bone.
    image->Sprite = nullptr;
    AddAt<Skeleton>(AddCanvas(), {})->SetData(SkeletonData::Load("Hero"));
    // The sprite hangs by its centre at (0, -200) and so spans -100 to 100 and -250 to -150: the
    // red starts at -100 + 120 = 20 and -250 + 60 = -190.
    EXPECT_EQ(TakePicture("sprite-trimmed-on-a-bone").BoundsOf(IsColor(Red)), (Rect{20, -190, 20, 30}));
}

TEST(Drawings, KeepTheColourOfWhatShinesThrough) {
    const TempContent content;
    content.Write("resources/Veil.svg",
                  R"(<svg viewBox="0 0 4 4"><path d="M0 0h4v4h-4z" fill="#FF8000" opacity=".5"/></svg>)");
    ASSERT_THAT(content.Pack().faults, IsEmpty());
    // Colour and opacity stay apart. Had the colour been multiplied by the opacity, it would read
    // 0.5, 0.25, 0.
    EXPECT_THAT(ColorAt(Sprite::Load("Veil"), {0.5f, 0.5f}), IsColor({1, 0.5f, 0, 0.5f}));
}

TEST(Drawings, InTheAtlasOfAFolderNoSpriteTouchesAnother) {
    const TempContent content;
    // The rectangle is larger than each drawing and fills it to the edge. Sizes differ so that the
    // packing is uneven, and number 7 has a density of its own, which must not alter its size in
    // units.
    for (int number = 1; number <= 12; ++number)
        content.Write(
            fmt::format("resources/Icons.atlas/{}.svg", number),
            fmt::format(
                R"(<svg width="{}" height="{}" data-density="{}"><rect width="99" height="99" fill="{}"/></svg>)",
                4 + number, 20 - number, number == 7 ? 1 : 2, number % 2 ? "red" : "blue"));
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    for (int number = 1; number <= 12; ++number) {
        const Ref<Sprite> icon = Sprite::Load(fmt::format("Icons#{}", number));
        EXPECT_EQ(icon->GetSize(), (Vector2{4.0f + number, 20.0f - number}));
        // These points lie less than a pixel outside the four corners; the largest step is 0.02 of
        // 38 pixels, or 0.76. The colour there must still be the icon's own, so that smoothing at
        // the edge does not mix in a neighbour.
        for (const Vector2 beyond : {Vector2{-0.02f, -0.02f}, {1.02f, -0.02f}, {-0.02f, 1.02f}, {1.02f, 1.02f}})
            EXPECT_EQ(ColorAt(icon, beyond), number % 2 ? Red : Blue) << number;
    }
}

TEST(Drawings, ATemplateIsBlamedWhenItsSpriteLeavesTheAtlasOrIsDamaged) {
    const TempContent content;
    content.Write("resources/Icons.atlas/Gold.svg", R"(<svg width="4" height="4"/>)");
    // Iron stays behind, so the atlas itself is still made and the unchanged template is the only
    // one to blame.
    content.Write("resources/Icons.atlas/Iron.svg", R"(<svg width="4" height="4"/>)");
    content.Write("resources/A.template.json", R"({ "Image": { "Sprite": "Icons#Gold" } })");
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    std::filesystem::remove(content.GetPath() / "resources/Icons.atlas/Gold.svg");
    EXPECT_THAT(content.Pack().faults,
                ElementsAre(R"(resources/A.template.json: A, Image.Sprite: there is no Sprite "Icons#Gold")"));

    content.Write("resources/Photo.png", "no picture");
    content.Write("resources/A.template.json", R"({ "Image": { "Sprite": "Photo" } })");
    ExpectError("Photo.png");
    EXPECT_THAT(content.Pack().faults, ElementsAre(HasSubstr("A, Image.Sprite: Photo.png")));
}

TEST(Drawings, EachFaultIsReported) {
    // In the third case 9000 x 4 units at two pixels each make 18000 x 8. In the sixth, borders of
    // 3 and 3 on opposite sides need 6 units where the box has 4.
    const std::pair<const char*, const char*> cases[] = {
        {"<svg>\n<g></svg>", "line 2"},
        {"<svg/>", "needs a width and a height"},
        {R"(<svg width="9000" height="4"><g id="a"/></svg>)", "a: a picture of 18000 x 8 pixels"},
        {R"(<svg width="4" height="4"><g id="a"/></svg>)", "a: the group paints nothing"},
        {R"(<svg width="4" height="4"><g id="a" data-box="0 0 4"/></svg>)", "data-box takes 4 numbers"},
        {R"(<svg width="4" height="4"><g id="a" data-box="0 0 4 4" data-border="3 0 3 0"/></svg>)", "not within"},
        {R"(<svg width="4" height="4"><use href="Lost.svg#a"/></svg>)", "there is no file Lost.svg"},
        {R"-(<svg width="4" height="4"><rect fill="url(#gold)"/></svg>)-", "the id that \"#gold\" names"},
        {R"(<svg width="4" height="4"/>)", "the atlas has no sprite"},
    };
    for (const auto& [source, fault] : cases) {
        const TempContent content;
        content.Write("resources/A.atlas.svg", source);
        // Contains lets a source have further faults beside the one looked for.
        EXPECT_THAT(content.Pack().faults, testing::Contains(HasSubstr(fault))) << source;
    }
}
