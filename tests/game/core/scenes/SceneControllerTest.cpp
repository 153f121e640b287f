/*
 * Runs whole scene changes through the real services, with small scene files written for the
 * purpose. A request posted on the bus closes the curtain, swaps the scenes and opens the curtain
 * again; messages queued beforehand are delivered near the end. Each test waits for the change to
 * settle and compares the roots that are left. That wait also checks that input is free and the
 * curtain gone, so a change that gets stuck fails in whichever test it happens.
 */
#include "game/core/scenes/SceneController.h"

#include <gmock/gmock.h>

#include "engine/scene/Scenes.h"
#include "engine/ui/Pointer.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "tests/support/Bus.h"
#include "tests/support/Screens.h"
#include "tests/support/TempContent.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

/// The real curtain, without its pictures, over scenes that have nothing but a root.
class SceneFlow : public testing::Test {
protected:
    SceneFlow() {
        // The curtain needs 0.3 seconds each way, well within the two seconds that Settle waits.
        _content.Write("resources/Curtain.skeleton.json",
                       R"({"animations": {"in": {"length": 0.3}, "out": {"length": 0.3}}})");
        // The curtain runs on the real clock, so it still moves when a test sets the time scale to
        // 0.
        _content.Write("resources/Scenes/MainScene.scene.json", R"({"+Services": {
            "InputEventController": {}, "SceneController": {}, "UISceneChangeAction": {},
            "+ScreenFx": {"active": false, "Skeleton": {"Data": "Curtain", "Clock": "Real"}}}})");
        for (const char* name : {"LogoScene", "LobbyScene", "BattleStageScene"})
            _content.Write(fmt::format("resources/Scenes/{}.scene.json", name),
                           fmt::format(R"({{"+{}": {{}}}})", name));
        // A root that does not bear the scene's name, for the test of a scene without its root.
        _content.Write("resources/Scenes/LoginScene.scene.json", R"({"+Misnamed": {}})");
        EXPECT_THAT(_content.Pack().faults, testing::IsEmpty());
        Scenes::Start("MainScene");
        StepFrames();
    }

    /// Gives the roots beside the first scene's, the hidden ones in brackets.
    static std::string Change(MessageID request, const Any& scene = nullptr) {
        MessageManager::SendMessage(request, scene);
        return Settle();
    }

    static void Queue(MessageID id) {
        // Only hands the message over; it is sent on during the next scene change.
        MessageManager::SendMessage(Call_Scene_MesssageAfterLoad, New<Msg_DeliveryData>(id));
    }

    static std::string Settle() {
        StepSeconds(2);
        EXPECT_TRUE(Pointer::IsEnabled()) << "the input stays locked";
        EXPECT_FALSE(GameObject::Find("ScreenFx")) << "the curtain stays closed";

        std::string roots;
        // The services and objects that live for the whole run are left out, so that before the
        // first change the result is empty.
        for (const Ref<GameObject>& root : Scenes::GetAllRoots())
            if (root->GetName() != "Services" && root->GetLifetime() != Lifetime::WholeRun)
                roots += root->IsActive() ? root->GetName() : "[" + root->GetName() + "] ";
        return roots;
    }

    TempContent _content;
};

} // namespace

TEST_F(SceneFlow, LoadsPushesPopsAndGoesBack) {
    // With nothing to go back to, the request does no harm.
    EXPECT_EQ(Change(Call_Scene_Back), "");
    EXPECT_EQ(Change(Call_Scene_Load, SceneName::LogoScene), "LogoScene");
    EXPECT_EQ(Change(Call_Scene_Load, SceneName::LobbyScene), "LobbyScene");
    // Loading replaced the logo scene, yet Back remembers it and loads it again.
    EXPECT_EQ(Change(Call_Scene_Back), "LogoScene");
    // Nothing has been pushed, so there is nothing to pop.
    EXPECT_EQ(Change(Call_Scene_Pop), "LogoScene");

    // Pushing hides the old scene but keeps it; loading destroys it.
    EXPECT_EQ(Change(Call_Scene_Push, SceneName::LobbyScene), "[LogoScene] LobbyScene");
    EXPECT_EQ(Change(Call_Scene_Push, SceneName::BattleStageScene), "[LogoScene] [LobbyScene] BattleStageScene");
    EXPECT_EQ(Change(Call_Scene_Back), "[LogoScene] LobbyScene");
    EXPECT_EQ(Scenes::GetActive()->GetName(), "LobbyScene");

    // Taken while the scene is hidden. A reference tests as false once its object is destroyed, so
    // it shows whether the load below brought back this very root.
    const Ref<GameObject> logo = Scenes::Find("LogoScene")->FindRoot("LogoScene");
    EXPECT_EQ(Change(Call_Scene_Load, SceneName::LogoScene), "LogoScene");
    EXPECT_TRUE(logo) << "the scene on top of the hidden ones is returned to, not loaded";

    Change(Call_Scene_Push, SceneName::LobbyScene);
    // A load to a scene that is not among the hidden ones clears the whole stack, the hidden logo
    // scene included.
    EXPECT_EQ(Change(Call_Scene_Load, SceneName::BattleStageScene), "BattleStageScene");
    const Ref<GameObject> firstBattle = GameObject::Find("BattleStageScene");
    // Loading the current scene again builds it anew, so the old root is gone although the name is
    // the same.
    EXPECT_EQ(Change(Call_Scene_Load, SceneName::BattleStageScene), "BattleStageScene");
    EXPECT_FALSE(firstBattle);
}

TEST_F(SceneFlow, QueuedMessagesArriveOnceAFrameBeforeTheEnd) {
    const BusLog log({Call_Audio_Ready, Event_Init_LoadedStaticData, Event_SceneChange_End});
    for (const MessageID id : {Event_Init_LoadedStaticData, Call_Audio_Ready}) Queue(id);
    Change(Call_Scene_Load, SceneName::LobbyScene);
    // Sends nothing of the queue again: the list below has two ends but each queued message once.
    Change(Call_Scene_Load, SceneName::LogoScene);

    ASSERT_THAT(log.Ids(), ElementsAre(Event_Init_LoadedStaticData, Call_Audio_Ready, Event_SceneChange_End,
                                       Event_SceneChange_End));
    // The queued messages go out in the frame before the end is announced, so receivers can act on
    // them while the change is still under way.
    EXPECT_EQ(log.All()[0].frame + 1, log.All()[2].frame);
}

TEST_F(SceneFlow, ASecondRequestInAnyFrameLeavesNothingLockedOrCovered) {
    // Moves the second request through the first change frame by frame, from the same frame to
    // well after it, and into each step between.
    for (int frames = 0; frames < 60; ++frames) {
        SCOPED_TRACE(frames);
        const BusLog log{Call_Audio_Ready, Event_Init_LoadedStaticData};
        Queue(Call_Audio_Ready);
        MessageManager::SendMessage(Call_Scene_Load, SceneName::LobbyScene);
        StepFrames(frames);
        Queue(Event_Init_LoadedStaticData);
        const std::string result = Change(Call_Scene_Load, SceneName::LogoScene);
        EXPECT_THAT(result, testing::AnyOf("LobbyScene", "LogoScene"));
        // In this range the first change is certainly still running, so the second request is
        // dropped. Later either result is right, as long as the rest agrees with it.
        if (frames < 30) EXPECT_EQ(result, "LobbyScene");

        // What was queued for a request that has been dropped must not wait for the next scene.
        Change(Call_Scene_Load, SceneName::BattleStageScene);
        EXPECT_EQ(log.Count(Call_Audio_Ready), 1);
        // The comparison is 1 if the second request was carried out and 0 if it was dropped. A
        // message left over from a dropped one would have come with the battle scene and raised
        // the count.
        EXPECT_EQ(log.Count(Event_Init_LoadedStaticData), result == "LogoScene");
    }
}

TEST_F(SceneFlow, ASceneWithoutItsRootDoesNotEndTheGame) {
    ExpectError("Load Scene : NULL !!! [LoginScene]");
    // The result is not compared, but Settle still checks that the failed load has freed the input
    // and opened the curtain.
    Change(Call_Scene_Load, SceneName::LoginScene);
    EXPECT_EQ(Change(Call_Scene_Load, SceneName::LobbyScene), "LobbyScene");
}

TEST_F(SceneFlow, AResetBeginsAnewEvenInTheMiddleOfAChange) {
    // The reset comes before the load has begun, in the midst of it and long after it.
    for (const int frames : {0, 25, 120}) {
        SCOPED_TRACE(frames);
        const Ref<GameObject> services = GameObject::Find("Services");
        MessageManager::SendMessage(Call_Scene_Load, SceneName::LobbyScene);
        StepFrames(frames);
        // The reset has to work with stopped time, as after a pause, and to set the scale back to
        // 1.
        Time::SetScale(0);
        UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Intro, true);

        EXPECT_EQ(Change(Call_Scene_ResetReady), "");
        // The first scene is built again from the start. The old services must be gone, or two
        // controllers would answer each request.
        EXPECT_FALSE(services);
        EXPECT_EQ(Time::GetScale(), 1);
        EXPECT_FALSE(UIStateInfoManager::ContainsKey(UIStateInfoManager::Key::Intro));
        EXPECT_EQ(Scenes::FindComponents<SceneController>().Count(), 1);
    }
}

TEST_F(SceneFlow, AResetForgetsOpenPausesAndTheSpeedOfABattle) {
    TimeManager::SetBaseSpeed(1.4f);
    TimeManager::Pause();
    Change(Call_Scene_ResetReady);

    // Had the old pause been kept, this pair would leave the scale at 0; had the base speed been
    // kept, at 1.4.
    TimeManager::Pause();
    TimeManager::Resume();
    EXPECT_EQ(Time::GetScale(), 1);
}
