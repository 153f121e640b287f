/*
 * Checks the battle's visual and sound controllers by sending them messages or calling them,
 * letting frames pass and reading the scene. The BattleStageTest cases share a stage, from which
 * Find gets the controller under test; the last two tests build their own objects. Effects come
 * from a pool and must start afresh on reuse, while the camera and background are held against
 * numbers worked out from a base size or place. Time::SetScale(0) separates what runs in real time
 * from what waits for the game clock.
 */
#include "engine/anim/Particles.h"
#include "engine/anim/Skeleton.h"
#include "engine/anim/TrackEntry.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/video/VideoPlayer.h"
#include "game/battle/presentation/BattleCelAnimationController.h"
#include "game/battle/presentation/effects/BattleEffectController.h"
#include "game/battle/presentation/effects/Fx_Base.h"
#include "game/battle/presentation/sounds/BattleConditionSoundController.h"
#include "game/battle/presentation/stage/BattleBlackScreenController.h"
#include "game/battle/presentation/stage/BattleCameraController.h"
#include "game/battle/presentation/stage/BattleObjectAlphaByBlackScreen.h"
#include "game/battle/presentation/stage/BattleStageBackgroundLayerController.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/tables/BattleTables.h"
#include "tests/game/battle/presentation/Stage.h"
#include "tests/support/Tables.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::_, testing::AllOf, testing::AnyOf, testing::ElementsAre, testing::Gt, testing::Lt;
using Zoom = Msg_BattleCameraZoom::Zoom;
using Target = Msg_BattleCameraZoom::Target;

namespace {

Ref<Msg_BattleCameraZoom> ZoomOf(Zoom type, float rate, Target target = Target::Ally) {
    const auto zoom = New<Msg_BattleCameraZoom>();
    zoom->ZoomType = type;
    zoom->TargetType = target;
    zoom->Rate = rate;
    zoom->Duration = 0.1f;
    zoom->TargetPosition = {2, 1};
    zoom->AddPosition = {0.5f, 0};
    return zoom;
}

} // namespace

TEST_F(BattleStageTest, AnEffectIsPlacedAnewEachTimeAndGoesBackInRealTime) {
    const auto effects = Find<BattleEffectController>();
    const Ref<Msg_BattleFX> flipped = Effect("fx_hit_blunt", {1, 2});
    flipped->Scale = {2, 1, 1};
    flipped->Flip = true;
    const Ref<Fx_Base> fx = effects->PlayFx(flipped);
    EXPECT_EQ(fx->GetTransform()->GetLocalScale(), (Vector3{-2, 1, 1}));
    EXPECT_EQ(fx->GetTransform()->GetPosition(), (Vector3{1, 2}));

    // With game time stopped, the effect still goes back after its duration, so that is counted in
    // real time.
    Time::SetScale(0);
    StepSeconds(fx->GetDuration() + 0.1f);
    EXPECT_FALSE(fx->GetGameObject()->IsActive());

    // Under a parent the request's Scale, Flip and world position don't apply, though they are
    // still set: the effect sits at the local position, here zero, at scale 1. It is the same
    // object as before, so the old -2 has to be cleared.
    flipped->Parent = stage->GetTransform();
    flipped->Layer = 31;
    EXPECT_EQ(effects->PlayFx(flipped), fx);
    EXPECT_EQ(fx->GetTransform()->GetLocalScale(), (Vector3{1, 1, 1}));
    EXPECT_EQ(fx->GetTransform()->GetLocalPosition(), Vector3());
    EXPECT_EQ(fx->GetGameObject()->GetChild(0)->GetLayer(), 31);
}

TEST_F(BattleStageTest, SkeletonsAndParticlesStartAnewWithEachUse) {
    const auto effects = Find<BattleEffectController>();
    const auto pool = effects->GetComponent<ObjectSpawnPool>();
    pool->AddObject("horn", TemplateFrom(R"({ "+Horn": { "Skeleton": { "Data": "UI/Battle/Megaphone" } } })"));
    pool->AddObject("puff", TemplateFrom(R"({ "+Puff": { "look": "FxSmoke", "count": 5 } })"));
    // The second round gets used objects back: without a fresh start the track would stand beyond
    // 0.1 seconds after six frames.
    for (int use = 0; use < 2; ++use) {
        const Ref<Fx_Base> horn = effects->PlayFx(Effect("horn")), puff = effects->PlayFx(Effect("puff"));
        const Ref<TrackEntry> entry = horn->GetComponentInChildren<Skeleton>()->GetCurrent();
        StepFrames(6);
        EXPECT_NEAR(entry->GetTime(), 0.1f, 0.02f);
        EXPECT_EQ(puff->GetComponentInChildren<Particles>()->GetCount(), 5);

        StepSeconds(entry->GetDuration());
        EXPECT_FALSE(horn->GetGameObject()->IsActive());
        EXPECT_TRUE(puff->GetGameObject()->IsActive());
        StepSeconds(Fx_Base::DefaultDuration);
        EXPECT_EQ(pool->SpawnCount(), 0);
    }
}

TEST_F(BattleStageTest, NothingIsSpawnedWithoutATemplateOrForAParentThatIsGone) {
    AllowMissingContent();
    ExpectError("fx_nowhere");
    const auto effects = Find<BattleEffectController>();
    EXPECT_FALSE(effects->PlayFx(Effect("fx_nowhere")));

    const Ref<Msg_BattleFX> late = Effect("fx_heal");
    // The request still refers to the parent's transform after its object is gone, so PlayFx has
    // to notice this itself.
    late->Parent = GameObject::Create("Card")->GetTransform();
    late->Parent->GetGameObject()->Destroy();
    StepFrames(2);
    EXPECT_FALSE(effects->PlayFx(late));
    EXPECT_EQ(effects->GetComponent<ObjectSpawnPool>()->SpawnCount(), 0);
}

TEST_F(BattleStageTest, ZoomsAreMeasuredFromTheBaseSize) {
    const auto camera = Find<BattleCameraController>();
    const auto mirrored = ZoomOf(Zoom::In, 0.5f, Target::Enemy);
    // Sizes start from the base of 3.6 and not from the last zoom: the repeated step stays at 2.6,
    // and Out by 1 gives 4.6 right after 0.5. In at 0.5 takes off as much as In at 1. Rates 9 and
    // 3 run into the limits 0.5 and 5.5. An Enemy target mirrors AddPosition, so x is 2 - 0.5 =
    // 1.5 instead of 2.5, and None stays where the camera was.
    const std::tuple<Ref<Msg_BattleCameraZoom>, float, Vector2> steps[] = {
        {ZoomOf(Zoom::In, 0.5f), 2.6f, {2.5f, 1.8f}},
        {mirrored, 2.6f, {1.5f, 1.8f}},
        {mirrored, 2.6f, {1.5f, 1.8f}},
        {ZoomOf(Zoom::In, 1, Target::None), 2.6f, {1.5f, 1.8f}},
        {ZoomOf(Zoom::In, 9, Target::Troop), 0.5f, {2.5f, 1.4f}},
        {ZoomOf(Zoom::Out, 1, Target::Troop), 4.6f, {2.5f, 1}},
        {ZoomOf(Zoom::Out, 3), 5.5f, {2.5f, 1.8f}},
        {ZoomOf(Zoom::Restore, 0), 3.6f, {0, 1.3f}},
    };
    for (const auto& [zoom, size, place] : steps) {
        Send(Call_Battle_CameraZoom, zoom);
        StepSeconds(0.2f);
        EXPECT_NEAR(camera->InGameCamera->Size, size, 1e-4);
        EXPECT_EQ(camera->UICamera->Size, camera->InGameCamera->Size);
        EXPECT_LT((camera->MoveTranform->GetPosition().XY() - place).Length(), 1e-4) << size;
    }

    // A 4:3 view has a base of 4.8, so zooming in leaves 3.8. The lock turns away the Restore
    // after it but lets the running zoom finish.
    Find<InGameResolutionCamera>()->UpdateResolution({0, 0, 1024, 768});
    StepFrames(2);
    Send(Call_Battle_CameraZoom, ZoomOf(Zoom::In, 0.5f));
    Send(Call_Battle_CameraLock);
    Send(Call_Battle_CameraZoom, ZoomOf(Zoom::Restore, 0));
    StepSeconds(0.2f);
    EXPECT_NEAR(camera->InGameCamera->Size, 3.8f, 1e-4);
}

TEST_F(BattleStageTest, TheCameraFitsItselfToAWindowThatChangesInTheMiddleOfAZoom) {
    const auto camera = Find<BattleCameraController>();
    // At 960 by 720, a size of 4.8 shows 6.4 units to either side, as much as 3.6 does at 16:9;
    // the wider window stays at 3.6. One frame has passed when the window changes, so the zoom of
    // 0.1 seconds is still running.
    for (const auto& [width, size] : {std::pair(960, 4.8f), {1560, 3.6f}}) {
        Send(Call_Battle_CameraZoom, ZoomOf(Msg_BattleCameraZoom::Zoom::Restore, 0));
        StepFrames();
        Display::SetNativeSize(width, 720);
        StepSeconds(0.3f);
        EXPECT_NEAR(camera->InGameCamera->Size, size, 1e-4);
        EXPECT_EQ(camera->UICamera->Size, camera->InGameCamera->Size);
    }
}

TEST_F(BattleStageTest, AShakeSwingsToBothSidesAndComesToRest) {
    const Ref<Transform> node = Find<BattleCameraController>()->ShakeTranform;
    const auto shake = New<Msg_BattleCameraShake>();
    shake->Count = 4;
    shake->Strength = 20;
    shake->Duraiton = 0.2f;
    Send(Call_Battle_CameraShake, shake);

    std::vector<float> heights;
    for (int frame = 0; frame < 30; ++frame) {
        StepFrames();
        // Only changes are kept, so the list shows the swings however many frames a height lasts.
        // Which side comes first is left open.
        if (heights.empty() || heights.back() != node->GetLocalPosition().y)
            heights.push_back(node->GetLocalPosition().y);
    }
    const float first = heights.front();
    EXPECT_FLOAT_EQ(std::abs(first), 0.1f);
    EXPECT_THAT(heights, ElementsAre(first, -first, first, -first, 0));
}

TEST_F(BattleStageTest, TheBlackScreenHidesAllButTheKeptAndRestoresWhatWasThereLast) {
    const auto owner = GameObject::Create("Owner"), piece = GameObject::Create("Piece", owner);
    owner->AddComponent<BattleObjectAlphaByBlackScreen>()->AddRenderObject(piece);
    const auto all = New<Msg_BattleBlackScreen>(), kept = New<Msg_BattleBlackScreen>();
    kept->CheckDic.Add(owner, true);

    Send(Call_Battle_ShowBlackScreen, all);
    EXPECT_FALSE(piece->IsActive());
    Send(Call_Battle_ShowBlackScreen, kept);
    EXPECT_TRUE(piece->IsActive());

    // The piece was shown when the first black screen came. Switching it off before the next one
    // shows that hiding the screen brings back the latest state and not the first.
    piece->SetActive(false);
    Send(Call_Battle_ShowBlackScreen, all);
    Send(Call_Battle_HideBlackScreen, all);
    EXPECT_FALSE(piece->IsActive());

    const Ref<SpriteRenderer> sprite = Find<BattleBlackScreenController>()->BlackScreen;
    for (const float rate : {0.6f, 0.0f}) {
        all->Rate = rate;
        Send(Call_Battle_BlackScreenFadeInOut, all);
        StepFrames(3);
        EXPECT_EQ(sprite->GetAlpha(), rate);
        EXPECT_EQ(sprite->GetGameObject()->IsActive(), rate > 0);
    }
}

TEST_F(BattleStageTest, TheBackgroundGrowsAheadOfTheCameraAndNoFurther) {
    const auto background = Find<BattleStageBackgroundLayerController>();
    const Ref<GameObject> front = background->LayerList.Last()->GetGameObject();
    background->CreateBackground("Map_Beach");
    stage->FindDescendant("CameraTarget")->GetTransform()->SetPosition({100, 0});
    StepFrames(30);
    // With the camera at 100, the last piece must lie over 25 units ahead but less than 51, so
    // growth keeps a lead and then stops.
    EXPECT_THAT(front->GetChildren().Last()->GetTransform()->GetPosition().x, AllOf(Gt(125), Lt(151)));

    Send(Event_Battle_SkillAwakenActionBegin);
    EXPECT_FALSE(front->GetChild(0)->IsActive());
    Send(Event_Battle_SkillAwakenActionEnd);
    EXPECT_TRUE(front->GetChild(0)->IsActive());

    background->RemoveOldLayers();
    // Child 0 may now be another piece: those more than 15 units behind the camera are gone.
    EXPECT_GE(front->GetChild(0)->GetTransform()->GetPosition().x, 85);
}

TEST_F(BattleStageTest, AFilmEndsOnceAlsoWhenItIsMissing) {
    BusLog bus({Event_Battle_CelAnimation_Begin, Event_Battle_CelAnimation_End});
    ExpectError("PlayStreamingClip ErrorEventHandler:");
    Send(Call_Battle_PlayCelAnimation, String("movie_nowhere"));
    StepFrames(5);
    // A film that can't be opened gives no Begin, but its End is still sent for those waiting.
    EXPECT_THAT(bus.Ids(), ElementsAre(Event_Battle_CelAnimation_End));

    bus.Clear();
    Send(Call_Battle_PlayCelAnimation, String("movie_awaken_kaida"));
    StepSeconds(0.8f);
    TakePicture("battle-film");
    // A film asked for while another plays is passed over: there is one Begin and one End, and the
    // End names the first.
    Send(Call_Battle_PlayCelAnimation, String("movie_tutorial_end"));
    StepSeconds(1);
    EXPECT_THAT(bus.Ids(), ElementsAre(Event_Battle_CelAnimation_Begin, Event_Battle_CelAnimation_End));
    EXPECT_EQ(bus.Last(Event_Battle_CelAnimation_End).ToString(), "movie_awaken_kaida");
    EXPECT_THAT(TakePicture("battle-film-over").At(0, 0), IsColor(Camera::GetAll().First()->Background));
}

TEST(CellAnimation, PointsItsPlayerAtAFilmWithoutStartingIt) {
    const auto holder =
        Instantiate<CellAnimationController>(TemplateFrom(R"({ "VideoPlayer": {}, "CellAnimationController": {} })"));
    holder->Play("/movie_awaken_kaida.mp4");
    StepFrames(5);
    EXPECT_FALSE(holder->VideoPlayer->IsPlaying());
    // Starting the player by hand shows that Play had set a film it can run.
    holder->VideoPlayer->Play();
    EXPECT_TRUE(StepUntil([&] { return holder->VideoPlayer->IsPlaying(); }));
}

TEST(ConditionSounds, OneOfEachGroupPlaysAndADelayWaitsOutAPause) {
    const ScreenStage services;
    // Rows that share a nonzero random number form a group from which one is played; a row with 0
    // plays on its own. The 500 is a delay in milliseconds, and end.ogg stays silent because its
    // play_event is 2 while 0 is asked for.
    SetTable<Table_Condition_sounds>(
        {"condition_key,type,random,file_overlap,play_event,play_delay,volume,pitch,resource",
         "stun,0,3,0,0,0,1000,1000,one.ogg", "stun,0,3,0,0,0,1000,1000,other.ogg",
         "stun,0,0,0,0,0,1000,1000,always.ogg", "stun,0,0,0,0,500,1000,1000,late.ogg",
         "stun,0,0,0,2,0,1000,1000,end.ogg"});
    const BusLog bus({Call_Audio_PlaySound});
    const auto heard = [&] {
        std::vector<std::string> names;
        for (const Any& sound : bus.Payloads(Call_Audio_PlaySound))
            names.push_back(sound.As<Msg_BattlePlaySound>()->AudioName);
        return names;
    };
    GameObject::Create("Sounds")->AddComponent<BattleConditionSoundController>()->ReadySound_Condition(
        Type_Condition::stun, 0);
    // A second of real time passes with the game stopped, and the delayed sound must not use it
    // up. After 0.6 seconds of game time its half second is over.
    Time::SetScale(0);
    StepSeconds(1);
    EXPECT_THAT(heard(), ElementsAre("always", AnyOf("one", "other")));
    Time::SetScale(1);
    StepSeconds(0.6f);
    EXPECT_THAT(heard(), ElementsAre(_, _, "late"));
}
