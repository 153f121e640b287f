/*
 * Taps the screen and checks where the touch effect appears, how long it stays and that it lets
 * the tap through. The effect comes from a pool on a high canvas, and the controller sits on the
 * same object. It has to be enabled by message before a tap shows anything.
 */
#include "game/content/visual/TouchFxContoroller.h"

#include "engine/ui/Button.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/core/bus/MessageManager.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/Screens.h"

namespace {

class TouchEffect : public testing::Test {
protected:
    TouchEffect() {
        pool->AddObject(TouchFxContoroller::ObjectName, String("FX/"));
        MessageManager::SendMessageImmediate(MessageID::Call_TouchFx_Enable);
    }

    Ref<ObjectSpawnPool> pool = AddCanvas(nullptr, 10)->AddComponent<ObjectSpawnPool>();
    Ref<TouchFxContoroller> controller = pool->GetGameObject()->AddComponent<TouchFxContoroller>();
};

} // namespace

TEST_F(TouchEffect, ItSparklesUnderTheFingerForASecondAndShieldsNothing) {
    Display::SetNativeSize(800, 600);
    // The game is paused, so the effect has to run on unscaled time.
    Time::SetScale(0);
    int clicks = 0;
    const Color night = {0.08f, 0.09f, 0.2f};
    const Ref<GameObject> ground = AddBlock(AddCanvas(), night, {-640, -480, 1280, 960})->GetGameObject();
    ground->AddComponent<Button>()->Clicked.Add(nullptr, [&] { ++clicks; });

    for (const char* name : {"touch-effect", "touch-effect-again"}) {
        TapAt({600, 100});
        StepSeconds(0.15f);
        const Rect lit = TakePicture(name).BoundsOf(testing::Not(IsColor(night, 0.1f)));
        // Taps count from the lower left corner and pictures from the centre: 600 - 400 = 200 and
        // 100 - 300 = -200.
        EXPECT_LT((lit.Center() - Vector2{200, -200}).Length(), 8);
        EXPECT_GT(lit.width, 30);
        TapAt({600, 100});
        StepSeconds(1);
        EXPECT_EQ(pool->SpawnCount(), 0);
    }
    // Two taps in each of two rounds all reach the button beneath the effect.
    EXPECT_EQ(clicks, 4);

    MessageManager::SendMessageImmediate(MessageID::Call_TouchFx_Disable);
    TapAt({600, 100});
    EXPECT_EQ(pool->SpawnCount(), 0);
}

TEST_F(TouchEffect, WithACameraItStandsInFrontOfThat) {
    controller->GlobalUICamera = GameObject::Create("Camera")->AddComponent<Camera>();
    controller->GlobalUICamera->GetTransform()->SetPosition({5, 0, -4});
    TapAt({740, 160});
    ASSERT_EQ(pool->SpawnCount(), 1);
    // The tap lies 100 right of and 200 below the centre of a 1280 x 720 screen, which is 1 and -2
    // units from the camera. The effect stands 10 in front of it, from -4 to 6.
    EXPECT_LT((pool->SpawnList()[0]->GetTransform()->GetPosition() - Vector3{6, -2, 6}).Length(), 0.001f);
}
