/*
 * Checks how canvases map between their own units, the world and the screen, for each way of
 * placing them: on the whole screen, with a camera, in the world or inside another canvas. Layout
 * is compared with hit tests and with rendered pictures, so a mistake in one of them does not pass
 * unnoticed. Blocks and pictures count from the middle, whereas screen points count from a corner.
 */
#include "engine/draw/Renderer.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"

using testing::ElementsAre;

namespace {

// Compares the two components with a small tolerance, since scaled positions are not exact in
// floating point.
MATCHER_P2(IsNear, x, y, "") {
    return std::abs(arg.x - x) < 0.001f && std::abs(arg.y - y) < 0.001f;
}

} // namespace

// The scale is the smaller of width / 1280 and height / 720. At 800 x 360 that is 0.5, so the
// canvas grows to 1600 x 720; at 1024 x 768 it is 0.8, which gives 1280 x 960.
TEST(Canvas, KeepsTheReferenceWholeOnAnyScreen) {
    const struct {
        Vector2 screen;
        Vector2 canvas;
        Rect reference;
    } cases[] = {
        {{640, 360}, {1280, 720}, {-320, -180, 640, 360}},
        {{800, 360}, {1600, 720}, {-320, -180, 640, 360}},
        {{1024, 768}, {1280, 960}, {-512, -288, 1024, 576}},
        {{320, 640}, {1280, 2560}, {-160, -90, 320, 180}},
    };
    const Ref<GameObject> canvas = AddCanvas();
    // Blue fills the whole canvas behind the red reference area, so any black pixel would mean
    // that the canvas misses part of the screen.
    AddBlock(canvas, Blue)->GetTransform()->Stretch();
    AddBlock(canvas, Red, {-640, -360, 1280, 720});
    for (const auto& [screen, size, reference] : cases) {
        SCOPED_TRACE(fmt::format("{} x {}", screen.x, screen.y));
        Display::SetNativeSize(screen.x, screen.y);
        EXPECT_EQ(canvas->GetTransform()->GetSize(), size);
        EXPECT_EQ(Transform::GetRootRect().Size(), size);
        // The screen's far corner lies half a canvas from the middle in both directions.
        EXPECT_THAT(canvas->GetComponent<Canvas>()->ScreenToCanvas(screen), IsNear(size.x / 2, size.y / 2));

        const Picture picture = TakePicture("canvas-fit");
        EXPECT_EQ(picture.BoundsOf(IsColor(Red)), reference);
        EXPECT_EQ(picture.Count(IsColor(Color::Black)), 0);
    }
}

TEST(Canvas, ItsChildrenKnowTheirSizeAndPlaceWhenTheyAreCreated) {
    Display::SetNativeSize(2000, 1000);
    const Ref<GameObject> root = GameObject::CreateDormant("Canvas");
    const Ref<Canvas> canvas = root->AddComponent<Canvas>();
    // The scale is the smaller of 2000 / 400 and 1000 / 400, so 2.5, and the canvas measures 800 x
    // 400.
    canvas->SetReferenceSize({400, 400});
    const Ref<Probe> screen = Probe::Create("Screen", root);
    const Ref<Transform> transform = screen->GetTransform();
    transform->Stretch();
    // Runs inside the Create step of the child, when the layout must already be valid. Waking the
    // root below triggers it, and the journal confirms that it ran.
    screen->during["Create"] = [&] {
        EXPECT_EQ(transform->GetSize(), (Vector2{800, 400}));
        EXPECT_THAT(transform->ToWorld({400, 100}), IsNear(4, 1));
    };
    GameObject::Wake({root});
    EXPECT_EQ(Probe::TakeJournal(), "Screen.Create Screen.Enable");

    canvas->SetReferenceSize({400, 500});
    // The expected error has to be announced before the call that logs it. The zero width is
    // refused, and the size still follows from 400 x 500.
    ExpectError("reference size");
    canvas->SetReferenceSize({0, 500});
    EXPECT_EQ(transform->GetSize(), (Vector2{1000, 500}));
}

TEST(Canvas, WithACameraItCoversThatCamerasViewAndShowsOnlyWithIt) {
    const Ref<Camera> camera = GameObject::Create("Camera")->AddComponent<Camera>();
    const Ref<GameObject> holder = GameObject::Create("Holder");
    // This scale must have no effect, because a canvas with a camera takes its size from the
    // camera's view.
    holder->GetTransform()->SetLocalScale({3, 3, 3});
    const Ref<GameObject> canvas = AddCanvas(holder);
    canvas->GetComponent<Canvas>()->SetCamera(camera);
    const Ref<Graphic> block = AddBlock(canvas, Red, {100, 100, 200, 200});

    camera->Size = 1.8f;
    camera->GetTransform()->SetPosition({5, 0, -10});
    StepFrames();
    // Size is half the height of the view, so 720 units cover 3.6 and one unit is 0.005. The
    // block's middle at 200, 200 lies 1 right of and 1 above the camera at 5, 0.
    EXPECT_THAT(block->GetTransform()->GetPosition(), IsNear(6, 1));
    EXPECT_THAT(Canvas::LocalToScreen(block->GetGameObject(), {}), IsNear(840, 560));
    EXPECT_THAT(Renderer::HitTest({840, 560}), ElementsAre(block));

    camera->SetEnabled(false);
    EXPECT_THAT(Renderer::HitTest({840, 560}), ElementsAre());
}

TEST(Canvas, InTheWorldItStandsWhereItIsPutAndIsSeenByItsLayer) {
    const Ref<Camera> camera = GameObject::Create("Camera")->AddComponent<Camera>();
    camera->Size = 7.2f;
    // The camera sees layer 18 alone, so the bar cannot be hit until its canvas is moved to that
    // layer.
    camera->LayerMask = 1 << 18;
    const Ref<GameObject> canvas = GameObject::CreateDormant("Bars");
    canvas->AddComponent<Canvas>()->InWorld = true;
    canvas->GetTransform()->SetLocalScale({0.01f, 0.01f, 1});
    canvas->GetTransform()->SetPosition({2, 0, 0});
    const Ref<Graphic> bar = AddBlock(canvas, Red, {0, 0, 200, 20});
    GameObject::Wake({canvas});
    StepFrames();
    EXPECT_THAT(Renderer::HitTest({745, 365}), ElementsAre());

    canvas->SetLayer(18);
    EXPECT_THAT(Renderer::HitTest({745, 365}), ElementsAre(bar));
    // The view is 14.4 high on 720 pixels, so 50 pixels make one unit. The point lies 105 pixels
    // right of the middle, which is 2.1, or 10 canvas units from the canvas at 2. The bar's middle
    // is at 100, hence -90.
    EXPECT_THAT(Canvas::ScreenToLocal(bar->GetGameObject(), {745, 365}), IsNear(-90, 0));
    EXPECT_EQ(TakePicture("canvas-world").BoundsOf(IsColor(Red)), (Rect{100, 0, 100, 10}));
}

TEST(Canvas, OneThatIsPutIntoAnotherAfterwardsIsNotScaledTwice) {
    const Ref<GameObject> inner = AddCanvas();
    AddBlock(inner, Red);
    // The inner canvas is already scaled as a root when it gets a parent; that scale has to go, or
    // the block would not keep its 100 x 100 pixels.
    inner->SetParent(AddCanvas());
    EXPECT_EQ(TakePicture("canvas-nested").BoundsOf(IsColor(Red)), (Rect{-50, -50, 100, 100}));
}
