/*
 * Draws images on a canvas, takes a picture of the frame and checks where given colours appear.
 * Expected rectangles are in canvas units with y running upward, and most checks ask for the
 * bounds or the pixel count of one colour. Half-transparent images are used where drawing a spot
 * twice would have to show.
 */
#include "engine/ui/RawImage.h"
#include "tests/engine/draw/Stage.h"

using testing::Not;

namespace {

class ImageTest : public testing::Test {
protected:
    Ref<Image> AddImage(Bitmap bitmap, Rect area, SpriteCut cut = {}) {
        const Ref<Image> image = AddAt<Image>(canvas, area);
        image->Sprite = New<Sprite>(New<Texture>(std::move(bitmap)), cut);
        return image;
    }

    /// At two pixels to a unit: a green middle within a red border of 10, 5, 15 and 20 units.
    Ref<Image> AddFrame(Rect area) {
        // Bitmap rows count from the top, so the border reads left, top, right, bottom: rows 0 to
        // 9 are the 5 units at the top, and rows 40 to 79 the 20 at the bottom.
        const auto colorAt = [](int x, int y) { return x >= 20 && x < 50 && y >= 10 && y < 40 ? Green : Red; };
        return AddImage(MakeBitmap(80, 80, colorAt), area, {.Border = {10, 5, 15, 20}, .Density = 2});
    }

    Ref<GameObject> canvas = AddCanvas();
};

} // namespace

TEST_F(ImageTest, ShowsItsSpriteUprightAndPixelForPixel) {
    AddImage(MakeQuarters(40, 20), {100, 50, 40, 20});
    const Picture picture = TakePicture("image-plain");
    EXPECT_EQ(picture.BoundsOf(IsColor(Red)), (Rect{100, 60, 20, 10}));
    EXPECT_EQ(picture.BoundsOf(IsColor(Yellow)), (Rect{120, 50, 20, 10}));
}

TEST_F(ImageTest, DrawsNothingWithoutAPictureUnlessItIsSolid) {
    AddAt<Image>(canvas, {-300, 0, 100, 100});
    AddAt<RawImage>(canvas, {-100, 0, 100, 100});
    AddBlock(canvas, Blue, {100, 0, 30, 40});
    // Either empty image, had it been drawn, would stretch these bounds to the left of the block.
    EXPECT_EQ(TakePicture("image-empty").BoundsOf(Not(IsColor(Color::Black))), (Rect{100, 0, 30, 40}));
}

TEST_F(ImageTest, KeepsItsBorderAtItsSize) {
    AddFrame({0, 0, 300, 200});
    const Picture picture = TakePicture("image-sliced");
    // The middle takes what the fixed borders leave: 300 - 10 - 15 = 275 by 200 - 5 - 20 = 175.
    EXPECT_EQ(picture.BoundsOf(IsColor(Green, 0.6f)), (Rect{10, 20, 275, 175}));
    EXPECT_EQ(picture.Count(IsColor(Color::Black)), 1280 * 720 - 300 * 200);
}

TEST_F(ImageTest, BordersThatDoNotFitShrinkAndDoNotOverlap) {
    // The side borders want 10 + 15 = 25 units but get 10. At half alpha an overlap would come out
    // brighter than 0.5 and be missing from the count below.
    AddFrame({0, 0, 10, 200})->SetAlpha(0.5f);
    const Picture picture = TakePicture("image-narrow");
    EXPECT_EQ(picture.BoundsOf(Not(IsColor(Color::Black))), (Rect{0, 0, 10, 200}));
    EXPECT_EQ(picture.Count(IsColor({0.5f, 0, 0}, 0.1f)), 10 * 200);
}

TEST_F(ImageTest, FillsFromEachSideWithoutSqueezingThePicture) {
    // The red quarter is the upper left 100x50. At 0.25 from the left it still shows 50 wide,
    // where a squeezed picture would show 25. Amounts above 1 count as full, negative ones and NaN
    // as empty, and None ignores the amount. Rectangles left out are empty.
    const struct {
        ImageFill fill;
        float amount;
        Rect shown;
        Rect red;
    } cases[] = {
        {ImageFill::FromLeft, 0.25f, {0, 0, 50, 100}, {0, 50, 50, 50}},
        {ImageFill::FromRight, 0.75f, {50, 0, 150, 100}, {50, 50, 50, 50}},
        {ImageFill::FromBottom, 0.6f, {0, 0, 200, 60}, {0, 50, 100, 10}},
        {ImageFill::FromTop, 0.1f, {0, 90, 200, 10}, {0, 90, 100, 10}},
        {ImageFill::FromLeft, 7, {0, 0, 200, 100}, {0, 50, 100, 50}},
        {ImageFill::None, 0, {0, 0, 200, 100}, {0, 50, 100, 50}},
        {ImageFill::FromLeft, -1},
        {ImageFill::Clockwise, NAN},
    };
    // Equal display and reference sizes keep one unit at one pixel.
    Display::SetNativeSize(400, 200);
    canvas->GetComponent<Canvas>()->SetReferenceSize({400, 200});
    const Ref<Image> image = AddImage(MakeQuarters(200, 100), {0, 0, 200, 100});
    for (const auto& [fill, amount, shown, red] : cases) {
        SCOPED_TRACE(fmt::format("fill {} at {}", int(fill), amount));
        image->Fill = fill;
        image->FillAmount = amount;
        const Picture picture = TakePicture("image-filled");
        EXPECT_EQ(picture.BoundsOf(Not(IsColor(Color::Black))), shown);
        EXPECT_EQ(picture.BoundsOf(IsColor(Red)), red);
    }
}

TEST_F(ImageTest, SweepsRoundFromTheTop) {
    // One point in each eighth of the rectangle, clockwise.
    const Vector2 eighths[] = {{30, 40}, {80, 15}, {80, -15}, {30, -40}, {-30, -40}, {-80, -15}, {-80, 15}, {-30, 40}};
    const auto centerOf = [](int filled, bool clockwise) {
        return Vector2{filled * 220 - 880.0f, clockwise ? 80.f : -80};
    };
    const auto forEachCase = [](auto action) {
        for (const bool clockwise : {true, false})
            for (int filled = 2; filled <= 6; ++filled) action(filled, clockwise);
    };
    forEachCase([&](int filled, bool clockwise) {
        const Vector2 center = centerOf(filled, clockwise);
        const Ref<Image> image = AddBlock(canvas, Red.WithAlpha(0.5f), {center.x - 100, center.y - 50, 200, 100});
        image->Fill = clockwise ? ImageFill::Clockwise : ImageFill::CounterClockwise;
        image->FillAmount = filled / 8.0f;
    });

    const Picture picture = TakePicture("image-swept");
    forEachCase([&](int filled, bool clockwise) {
        for (int i = 0; i < 8; ++i) {
            // The points are listed clockwise, so a counter-clockwise sweep reads them from the
            // back.
            const Vector2 point = centerOf(filled, clockwise) + eighths[clockwise ? i : 7 - i];
            EXPECT_THAT(picture.At(point.x, point.y), IsColor({i < filled ? 0.5f : 0, 0, 0}))
                << "eighth " << i << " of " << filled << (clockwise ? " clockwise" : "");
        }
    });
    // An eighth covers 200 * 100 / 8 = 2500 pixels, and 20 eighths in each of two directions make
    // 100000. The tolerance allows for pixels along the slanted edges.
    EXPECT_NEAR(picture.Count(IsColor({0.5f, 0, 0})), 2 * (2 + 3 + 4 + 5 + 6) * 200 * 100 / 8, 100);
}

TEST_F(ImageTest, KeepsItsAspectAndTakesItsNativeSize) {
    // 80x40 pixels at density 2 are 40x20 units. Kept at 2:1 in a 200x200 area, the picture is 100
    // high with 50 free above and below.
    const Ref<Image> image = AddImage(Bitmap(80, 40, Red), {0, 0, 200, 200}, {.Density = 2});
    image->KeepAspect = true;
    EXPECT_EQ(TakePicture("image-aspect").BoundsOf(IsColor(Red)), (Rect{0, 50, 200, 100}));
    EXPECT_EQ(image->MeasureHeight(100), 50);

    // Stretched anchors must not distort the native size that is set next.
    image->GetTransform()->Stretch();
    image->TakeNativeSize();
    EXPECT_EQ(image->GetTransform()->GetSize(), (Vector2{40, 20}));
}
