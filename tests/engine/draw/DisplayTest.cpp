/*
 * Checks when frames are drawn, how window, render and canvas sizes relate, and that sizes return
 * to their defaults at shutdown. The display's state is shared by the whole process, so each test
 * sets the sizes it needs.
 */
#include "engine/Engine.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

namespace {

class PaintCounter : public Graphic {
public:
    int count = 0;

protected:
    void Paint(Painter&) override { ++count; }
};

} // namespace

TEST(Display, FramesAreDrawnOnlyWhileItIsOpenAndDrawingIsOn) {
    const Ref<PaintCounter> counter = AddAt<PaintCounter>(AddCanvas(), {});
    StepFrames(3);
    EXPECT_FALSE(Display::IsOpen());
    EXPECT_EQ(counter->count, 0);

    // Opens the display and draws one frame, but does not switch on drawing for the frames that
    // follow.
    Display::TakePicture();
    StepFrames(3);
    EXPECT_EQ(counter->count, 1);
    EXPECT_THAT(Display::GetGraphicsFacts().Version.Str(), testing::StartsWith("OpenGL ES"));

    Display::SetDrawing(true);
    StepFrames(3);
    EXPECT_EQ(counter->count, 4);
}

TEST(Display, ALowerRenderHeightKeepsTheShapeAndTheNativeSize) {
    Display::SetNativeSize(2400, 1080);
    Display::SetRenderHeight(480);
    // 2400 · 480 / 1080 is 1066.67, cut to whole pixels. The window point is scaled alike and
    // counted from below: (1080 - 270) · 480 / 1080 = 360.
    EXPECT_EQ(Display::GetSize(), (Vector2{1066, 480}));
    EXPECT_EQ(Display::GetNativeSize(), (Vector2{2400, 1080}));
    EXPECT_EQ(Display::WindowToScreen({1200, 270}), (Vector2{533, 360}));

    AddBlock(AddCanvas(), Red, {0, 0, 300, 360});
    // The canvas scales with the height, 480 / 720, so 300 x 360 units cover 200 x 240 pixels.
    EXPECT_EQ(TakePicture("display-low").BoundsOf(IsColor(Red)), (Rect{0, 0, 200, 240}));

    // Zero lines means drawing at native size again.
    Display::SetRenderHeight(0);
    EXPECT_EQ(Display::GetSize(), (Vector2{2400, 1080}));
}

TEST(Display, RefusesSillySizesAndIsFreshAfterAShutdown) {
    Display::SetNativeSize(500, 500);
    ExpectError("0 x 720");
    Display::SetNativeSize(0, 720);
    ExpectError("-1 lines");
    Display::SetRenderHeight(-1);
    EXPECT_EQ(Display::GetSize(), (Vector2{500, 500}));

    Display::OpenOffScreen();
    Engine::Shutdown();
    EXPECT_FALSE(Display::IsOpen());
    EXPECT_EQ(Display::GetSize(), (Vector2{1280, 720}));
    EXPECT_EQ(Transform::GetRootRect().Size(), (Vector2{1280, 720}));
}

TEST(Display, APictureThatCannotBeSavedIsAnError) {
    const TempFolder folder;
    // A path below a plain file cannot be created, whatever rights the test has.
    EXPECT_THROW(Bitmap(1, 1).SavePng(folder.Write("file", "") / "picture.png"), Error);
}
