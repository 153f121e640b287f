/*
 * Feeds screen sizes and safe areas to the component and checks where it puts the camera.
 */
#include "game/content/visual/InGameResolutionCamreaPos.h"

#include <gmock/gmock.h>

#include "engine/draw/Display.h"
#include "tests/support/Frames.h"

TEST(InGameResolutionCamreaPos, TheCameraMovesOnlyForACutOutAtTheLeftOrTheBottom) {
    const auto fitter = GameObject::Create("Camera")->AddComponent<InGameResolutionCamreaPos>();
    fitter->GetTransform()->SetPosition({3, 4, -10});
    StepFrames();
    // Starting up clears x and y but keeps the depth.
    EXPECT_EQ(fitter->GetTransform()->GetPosition(), (Vector3{0, 0, -10}));

    const struct {
        Vector2 screen;
        Rect safeArea;
        Vector2 position;
    } cases[] = {
        {{2400, 1080}, {0, 0, 2340, 1080}, {0, 0}},       {{2400, 1080}, {60, 0, 2340, 1080}, {-0.195f, 0}},
        {{2400, 1080}, {60, 0, 2280, 1080}, {0, 0}},      {{2400, 1000}, {0, 50, 2400, 950}, {0, -0.18f}},
        {{1280, 1000}, {0, 40, 1280, 960}, {0, -0.192f}},
    };
    for (const auto& [screen, safeArea, position] : cases) {
        Display::SetNativeSize(screen.x, screen.y);
        fitter->UpdateResolution(safeArea);
        EXPECT_LT((fitter->GetTransform()->GetPosition() - WithZ(position, -10)).Length(), 1e-4f) << position.y;
    }
}
