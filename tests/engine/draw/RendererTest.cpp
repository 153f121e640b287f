/*
 * Builds small scenes of canvases, sprites and cameras and checks the renderer by pictures and by
 * hit tests. Both must agree on order and clipping, since a touch has to reach what the player
 * sees in front. Picture coordinates count from the middle of the 1280 x 720 screen, with y
 * upwards, and by default a world unit is 100 pixels. PaintFrame gives the batches without drawing
 * them, which serves the tests that count.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Mask.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/LogWatch.h"

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

constexpr Vector2 Middle = {640, 360};

// The default mask of -1 has all bits set, so such a camera sees every layer.
Ref<Camera> AddCamera(int order = 0, int layerMask = -1) {
    const Ref<Camera> camera = GameObject::Create("Camera")->AddComponent<Camera>();
    camera->Order = order;
    camera->LayerMask = layerMask;
    return camera;
}

/// One world unit wide and high.
Ref<SpriteRenderer> AddSprite(Vector3 position, Bitmap bitmap = Bitmap(100, 100, Color::White), SpriteCut cut = {}) {
    const Ref<SpriteRenderer> sprite = GameObject::Create("Sprite")->AddComponent<SpriteRenderer>();
    sprite->Sprite = New<Sprite>(New<Texture>(std::move(bitmap)), cut);
    sprite->GetTransform()->SetPosition(position);
    return sprite;
}

class Scribble : public Graphic {
public:
    // Has to be set before a frame is painted, because calling an empty std::function throws.
    std::function<void(Painter&)> paint;

protected:
    void Paint(Painter& painter) override { paint(painter); }
};

} // namespace

TEST(Renderer, DrawsAndHitsByCameraThenOrderThenDepthThenTree) {
    // Made from the front to the back wherever something other than the tree has to decide.
    const Ref<GameObject> top = AddCanvas(nullptr, 2);
    const Ref<GameObject> overlay = AddCanvas(nullptr, -5);
    const Ref<Graphic> onTop = AddBlock(top, Red);
    // The 6 of a nested canvas counts within its parent canvas, so this stays behind the other
    // root canvas with its 2.
    const Ref<Graphic> raised = AddBlock(AddCanvas(overlay, 6), Red);
    const Ref<Graphic> later = AddBlock(overlay, Red);
    const Ref<Graphic> parent = AddBlock(overlay, Red);
    const Ref<Graphic> child = AddBlock(parent->GetGameObject(), Red);
    // Depth does not count within such a canvas: a child stays in front of its parent even when it
    // is moved back.
    child->GetTransform()->SetLocalPosition({0, 0, 50});
    later->GetGameObject()->MoveToLast();

    // The two cameras see one layer each, so each sprite is drawn once and the camera's order
    // alone decides between them.
    AddCamera(1, 1 << 31);
    const Ref<Camera> first = AddCamera(0, 1);
    const Ref<Graphic> ofSecondCamera = AddSprite({0, 0, 9});
    ofSecondCamera->GetGameObject()->SetLayer(31);
    const Ref<Graphic> ordered = AddSprite({0, 0, 9});
    // The sorting order outweighs depth, although this sprite lies farthest back.
    ordered->SortingOrder = 1;
    const Ref<Graphic> near = AddSprite({0, 0, -0.01f});
    const Ref<GameObject> between = AddCanvas();
    between->GetComponent<Canvas>()->SetCamera(first);
    const Ref<Graphic> inCanvas = AddBlock(between, Red);
    const Ref<Graphic> far = AddSprite({0, 0, 0.01f});

    const std::vector frontToBack = {onTop, raised, later, child, parent, ofSecondCamera, ordered, near, inCanvas, far};
    // Sprites need to be told to take touches, and need a size, before a hit test finds them.
    for (const Ref<Graphic>& sprite : {ofSecondCamera, ordered, near, far}) {
        sprite->TakesTouches = true;
        sprite->GetTransform()->SetSize({1, 1});
    }
    EXPECT_THAT(Renderer::HitTest(Middle), ElementsAreArray(frontToBack));

    for (const Ref<Graphic>& graphic : frontToBack) graphic->SetColor(Red);
    for (const Ref<Graphic>& graphic : frontToBack) {
        graphic->SetColor(Green);
        EXPECT_THAT(TakePicture("renderer-order").At(0, 0), IsColor(Green)) << &graphic - frontToBack.data();
        graphic->SetColor(Red);
        // Taking away the front one after its turn uncovers the next, so one point in the middle
        // proves the whole order.
        graphic->SetEnabled(false);
    }
}

// Over grey 0.5, half-transparent red of 0.4 gives 0.45 when mixed, 0.5 + 0.2 = 0.7 when added,
// and 0.5 · 0.7 = 0.35 when multiplied, where alpha fades the factor towards 1. Hence alpha 0
// changes nothing. Each case is drawn by a canvas and by a camera, which must give the same.
TEST(Renderer, BlendsInThreeWaysAndFadesEachAlike) {
    const struct {
        Blend blend;
        float alpha;
        Color result;
    } cases[] = {
        {Blend::Normal, 1, {0.4f, 0, 1}},         {Blend::Normal, 0.5f, {0.45f, 0.25f, 0.75f}},
        {Blend::Additive, 1, {0.9f, 0.5f, 1}},    {Blend::Additive, 0.5f, {0.7f, 0.5f, 1}},
        {Blend::Multiply, 1, {0.2f, 0, 0.5f}},    {Blend::Multiply, 0.5f, {0.35f, 0.25f, 0.5f}},
        {Blend::Multiply, 0, {0.5f, 0.5f, 0.5f}},
    };
    AddCamera()->Background = {0.5f, 0.5f, 0.5f};
    const Ref<GameObject> canvas = AddCanvas();
    for (int i = 0; i < std::ssize(cases); ++i) {
        const Ref<Graphic> plain = AddBlock(canvas, Red, {i * 100 - 50.0f, 150, 100, 100});
        for (const Ref<Graphic>& graphic : {plain, Ref<Graphic>(AddSprite({float(i), 0, 0}))}) {
            graphic->SetColor({0.4f, 0, 1, cases[i].alpha});
            graphic->Blend = cases[i].blend;
        }
    }
    const Picture picture = TakePicture("renderer-blends");
    for (int i = 0; i < std::ssize(cases); ++i)
        for (const int y : {0, 200}) EXPECT_THAT(picture.At(i * 100, y), IsColor(cases[i].result)) << "case " << i;
}

TEST(Renderer, DrawsWhatIsMirroredAboutItsPivot) {
    AddCamera();
    // The pivot is the lower left corner at x = 1, so mirrored the sprite reaches back from 100 to
    // 0 pixels and not on to 200. A z scale of 0 must not make it vanish.
    AddSprite({1, 0, 0}, MakeQuarters(200, 200), {.Pivot = {0, 0}, .Density = 2})
        ->GetTransform()
        ->SetLocalScale({-1, 1, 0});
    const Picture picture = TakePicture("renderer-mirrored");
    EXPECT_EQ(picture.BoundsOf(IsColor(Red)), (Rect{50, 50, 50, 50}));
    EXPECT_EQ(picture.BoundsOf(IsColor(Yellow)), (Rect{0, 0, 50, 50}));
}

TEST(Renderer, ShowsTheWorldFromWhereTheCameraStands) {
    const Ref<Camera> camera = AddCamera();
    // Size is half the visible height in units: 360 / 1.8 makes 200 pixels a unit. The sprite
    // stands one unit to the right of the camera, so it covers 100 to 300.
    camera->Size = 1.8f;
    camera->GetTransform()->SetPosition({10, 1, -10});
    AddSprite({11, 1, 0});
    EXPECT_EQ(TakePicture("renderer-camera").BoundsOf(IsColor(Color::White)), (Rect{100, -100, 200, 200}));
    EXPECT_EQ(camera->WorldToScreen({11, 2, 5}), (Middle + Vector2{200, 200}));
    // The way back from the screen lands on the plane z = 0, not at the camera's depth.
    EXPECT_EQ(camera->ScreenToWorld(Middle + Vector2{200, 200}), (Vector3{11, 2, 0}));

    camera->GetTransform()->SetRotation({0, 0, 90});
    // Turning the camera to the left makes what was on its right appear below.
    EXPECT_EQ(camera->WorldToScreen({11, 1, 0}), (Middle + Vector2{0, -200}));
}

// Cameras not marked as main are passed over, even when newer, and an inactive one hands over to
// the next older.
TEST(Renderer, TheMainCameraIsTheNewestThatRuns) {
    const Ref<Camera> old = AddCamera();
    const Ref<Camera> fresh = AddCamera();
    AddCamera();
    EXPECT_FALSE(Camera::GetMain());
    old->Main = fresh->Main = true;
    EXPECT_EQ(Camera::GetMain(), fresh);
    fresh->GetGameObject()->SetActive(false);
    EXPECT_EQ(Camera::GetMain(), old);
}

TEST(Renderer, MasksWithinMasksClipDrawingAndTouches) {
    const Ref<GameObject> canvas = AddCanvas();
    const Ref<Mask> outer = AddAt<Mask>(canvas, {0, 0, 200, 100});
    // Placed from the middle of the outer mask, (100, 50), so it begins at (150, 30). Its overlap
    // with the outer one, which ends at (200, 100), is 50 x 70.
    const Ref<Mask> inner = AddAt<Mask>(outer->GetGameObject(), {50, -20, 500, 500});
    const Ref<Graphic> clipped = AddBlock(inner->GetGameObject(), Red, {-1000, -1000, 2000, 2000});
    AddBlock(canvas, Green, {-100, -100, 20, 20});

    const Picture picture = TakePicture("renderer-masks");
    EXPECT_EQ(picture.BoundsOf(IsColor(Red)), (Rect{150, 30, 50, 70}));
    EXPECT_EQ(picture.Count(IsColor(Green)), 20 * 20);
    EXPECT_THAT(Renderer::HitTest(Middle + Vector2{160, 40}), ElementsAre(clipped));
    EXPECT_THAT(Renderer::HitTest(Middle + Vector2{140, 40}), ElementsAre());
    EXPECT_THAT(Renderer::HitTest(Middle + Vector2{210, 40}), ElementsAre());

    outer->SetEnabled(false);
    // The inner mask still clips, but it reaches beyond 210.
    EXPECT_THAT(Renderer::HitTest(Middle + Vector2{210, 40}), ElementsAre(clipped));
}

// What counts is shape and state, not visibility: an image without a picture or with alpha 0 still
// takes touches. The point (45, 45) is 63.6 from the middle, while a block turned by 45 degrees
// reaches just half its side in that direction.
TEST(Renderer, HitsOnlyWhatIsThereToBeTouched) {
    const struct {
        const char* what;
        void (*change)(Image&);
        bool hit;
    } cases[] = {
        {"no picture", [](Image& image) { image.Solid = false; }, true},
        {"invisible", [](Image& image) { image.SetAlpha(0); }, true},
        {"mirrored and flat", [](Image& image) { image.GetTransform()->SetLocalScale({-1, 1, 0}); }, true},
        {"squashed", [](Image& image) { image.GetTransform()->SetLocalScale({0, 1, 1}); }, false},
        {"turned away", [](Image& image) { image.GetTransform()->SetLocalRotation({0, 0, 45}); }, false},
        {"nowhere", [](Image& image) { image.GetTransform()->SetAnchoredPosition({NAN, 0}); }, false},
        {"takes none", [](Image& image) { image.TakesTouches = false; }, false},
        {"disabled", [](Image& image) { image.SetEnabled(false); }, false},
        {"hidden", [](Image& image) { image.GetGameObject()->SetActive(false); }, false},
        {"canvas disabled", [](Image& image) { image.GetComponentInParent<Canvas>()->SetEnabled(false); }, false},
    };
    for (const auto& [what, change, hit] : cases) {
        const Ref<Image> image = AddBlock(AddCanvas(), Red);
        change(*image);
        // Images of earlier cases are still there, so the test asks for this one instead of
        // comparing the whole list.
        EXPECT_EQ(Renderer::HitTest(Middle + Vector2{45, 45}).Contains(image), hit) << what;
    }
}

TEST(Renderer, BatchesWhatSharesATextureAndDropsWhatCannotBeSeen) {
    const Ref<GameObject> canvas = AddCanvas();
    const Ref<GameObject> list = AddAt<Mask>(canvas, {0, 0, 100, 100})->GetGameObject();
    const Ref<Sprite> sprite = New<Sprite>(New<Texture>(Bitmap(10, 10)));
    // The mask is 100 high and a row 10, so ten of the hundred rows can be seen. Each takes six
    // indices, and as they share a texture they make one batch of 60.
    for (int row = 0; row < 100; ++row) AddAt<Image>(list, {0, 40 - row * 10.0f, 10, 10})->Sprite = sprite;
    // Beyond the right edge, which is 640 from the middle.
    AddBlock(canvas, Red, {700, 0, 10, 10});
    AddBlock(canvas, Color::Clear);
    AddBlock(canvas, Red)->GetTransform()->SetAnchoredPosition({0, NAN});
    AddSprite({}); // no camera sees it

    const auto batches = Renderer::PaintFrame();
    ASSERT_EQ(batches.size(), 1);
    EXPECT_EQ(batches[0].indices.size(), 10 * 6);
    EXPECT_FALSE(Display::IsOpen());
}

// The third index points past the three vertices, so painting throws halfway. What was painted
// before stays, and the clip that was set must not carry over to the next graphic, which lies
// fully outside it.
TEST(Renderer, AGraphicThatFailsSpoilsNothingForTheOthers) {
    const Ref<GameObject> canvas = AddCanvas();
    AddAt<Scribble>(canvas, {})->paint = [](Painter& painter) {
        painter.ClipTo({0, 0, 5, 5});
        painter.FillRect({-10, -10, 20, 20}, Green);
        painter.DrawTriangles(nullptr, std::vector<Vertex>(3), std::array{0, 1, 3});
    };
    AddBlock(canvas, Red, {10, 10, 30, 30});
    ExpectError("IndexOutOfRange");
    const Picture picture = TakePicture("renderer-failure");
    EXPECT_EQ(picture.BoundsOf(IsColor(Green)), (Rect{0, 0, 5, 5}));
    EXPECT_EQ(picture.Count(IsColor(Red)), 30 * 30);
}
