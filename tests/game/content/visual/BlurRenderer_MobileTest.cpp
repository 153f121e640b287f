/*
 * Renders a camera's view through the blur into a menu and compares pixels. The fixture gives the
 * main camera a blue background, attaches the blur to it and shows the shared texture on a canvas
 * above. Steps of game time decide when that texture is refreshed, so the tests wait before they
 * take a picture.
 */
#include "game/content/visual/BlurRenderer_Mobile.h"

#include "engine/ui/RawImage.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/Frames.h"

namespace {

/// A camera that sees blue, and a menu over it that shows the blurred picture.
class MenuBlur : public testing::Test {
protected:
    MenuBlur() {
        Display::OpenOffScreen();
        // Create is called without a camera below and has to find this one, so the flag must be
        // set first.
        camera->Main = true;
        camera->Background = Blue;
        world->GetComponent<Canvas>()->SetCamera(camera);
        blur = BlurRenderer_Mobile::Create();
        blur->DownRes = 2;
        blur->Iterations = 3;
        menu->GlobalTexture = "_MobileBlur";
    }

    static Color InMenu() { return TakePicture("blur-menu").At(300, 300); }

    Ref<Camera> camera = GameObject::Create("Camera")->AddComponent<Camera>();
    Ref<GameObject> world = AddCanvas();
    Ref<RawImage> menu = AddAt<RawImage>(AddCanvas(), {-640, -360, 1280, 720});
    Ref<BlurRenderer_Mobile> blur;
};

} // namespace

TEST_F(MenuBlur, ItSoftensWhatTheCameraSeesAndLeavesThatSharp) {
    EXPECT_EQ(BlurRenderer_Mobile::Create(camera), blur);
    AddBlock(world, Red, {-640, 0, 640, 360});
    AddBlock(AddCanvas(nullptr, -1), Green, {200, 200, 200, 160}); // not the camera's
    StepSeconds(0.6f);
    const Picture blurred = TakePicture("blur-edge");
    EXPECT_THAT(blurred.At(-300, 200), IsColor(Red));
    EXPECT_THAT(blurred.At(300, 300), IsColor(Blue));
    // The red block ends at x = 0. On the edge the colours mix half and half, and 8 units beyond
    // it 13% red is left.
    EXPECT_THAT(blurred.At(0, 200), IsColor({0.5f, 0, 0.5f}, 0.06f));
    EXPECT_THAT(blurred.At(8, 200), IsColor({0.13f, 0, 0.87f}, 0.06f));

    menu->SetEnabled(false);
    // With the menu gone the edge is sharp again, so the same spot is plain blue.
    EXPECT_THAT(TakePicture("blur-camera").At(0, 200), IsColor(Blue));
}

TEST_F(MenuBlur, ItIsRenewedAtItsOwnPace) {
    // White is set only after the waiting. White in the menu thus means that nothing has been
    // drawn there yet, and any other colour is the one last captured.
    const auto after = [&](float seconds, Color background) {
        camera->Background = background;
        StepSeconds(seconds);
        camera->Background = Color::White;
        return InMenu();
    };
    EXPECT_THAT(after(0.4f, Blue), IsColor(Color::White)); // still empty
    // Captures fit a pace of half a second: none by 0.4 s, blue by 0.6 s, still blue at 0.9 s and
    // red by 1.1 s.
    EXPECT_THAT(after(0.2f, Blue), IsColor(Blue));
    EXPECT_THAT(after(0.3f, Red), IsColor(Blue));
    EXPECT_THAT(after(0.2f, Red), IsColor(Red));

    Time::SetScale(0);
    EXPECT_THAT(after(1, Green), IsColor(Red));
    blur->updateUsingGameTime = false;
    EXPECT_THAT(after(0.5f, Green), IsColor(Green));
    blur->UpdateBlur = false;
    EXPECT_THAT(after(1, Blue), IsColor(Green));
}

TEST_F(MenuBlur, ALandscapeStaysRecognisable) {
    AddAt<Image>(world, {-640, -360, 1280, 720})->Sprite = Sprite::Load("Backgrounds/LanternRoad");
    StepSeconds(0.6f);
    const Color sky = TakePicture("blur-landscape").At(0, 340);
    menu->SetEnabled(false);
    EXPECT_THAT(TakePicture("blur-landscape-sharp").At(0, 340), IsColor(sky, 0.05f));
}
