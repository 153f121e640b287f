/*
 * Checks the covers that hide the screen and hold back input: the curtain within a scene, the one
 * between scenes and the network indicator. The tests send bus messages in awkward orders, step
 * time, and compare the events that come back with what a pointer ray hits. Both fixtures stop the
 * game clock, so the covers have to move on real time. NetLoading adds the indicator, a packet to
 * wait for and a measure of how far its bar has come in.
 */
#include <gmock/gmock.h>

#include "engine/draw/Display.h"
#include "engine/ui/Pointer.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/AccountPackets.h"
#include "game/ui/curtains/UINetLodingController.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

class Curtains : public testing::Test {
protected:
    // Members are built before this body runs, so the stage is complete when the clock stops.
    Curtains() { Time::SetScale(0); }

    // Aims near a corner, where the bare stage has nothing to hit, so a hit means that a cover
    // catches the pointer.
    static bool IsCovered() { return !Pointer::Raycast({5, 5}).IsEmpty(); }

    ScreenStage stage;
};

class NetLoading : public Curtains {
protected:
    /// -1 while it is switched off.
    float BarShare() const {
        // A y of -100 gives 0, -50 gives 0.5 and 0 gives 1.
        return indicator->Window->IsActive() ? 1 + indicator->MoveWindow->GetLocalPosition().y / 100 : -1;
    }

    /// As the network does when it takes one on.
    static void Open(const Ref<Network::Packet_Base>& packet) {
        InputEventController::HoldForRequest(packet);
        Send(Request_Net_Packet, packet);
    }

    // The stage belongs to the base class and so exists before this initializer runs.
    const Ref<UINetLodingController> indicator = stage.services->GetComponentInChildren<UINetLodingController>();
    const Ref<Network::Packet_Base> packet = New<Network::Packet_UserLogout>();
};

} // namespace

TEST_F(Curtains, WithinASceneEveryRequestGetsOneEvent) {
    BusLog log{Event_ChangeAction_Showed, Event_ChangeAction_Hidden};
    Send(Call_ChangeAction_Hide);
    EXPECT_TRUE(Pointer::IsEnabled());
    Send(Call_ChangeAction_Show);
    // Two Shows are under way now. One is answered within two frames, the other when the curtain
    // has closed, which is the Showed event found after the log is cleared.
    Send(Call_ChangeAction_Show);
    StepFrames(2);
    EXPECT_FALSE(Pointer::IsEnabled());
    EXPECT_THAT(log.Ids(), ElementsAre(Event_ChangeAction_Hidden, Event_ChangeAction_Showed));

    log.Clear();
    stage.Settle();
    EXPECT_TRUE(IsCovered());
    TakePicture("ui-curtain-in-scene");
    Send(Call_ChangeAction_Hide);
    stage.Settle();
    EXPECT_FALSE(IsCovered());
    EXPECT_THAT(log.Ids(), ElementsAre(Event_ChangeAction_Showed, Event_ChangeAction_Hidden));
}

TEST_F(Curtains, OneThatIsToldToOpenWhileClosingOpensAfterwards) {
    const BusLog log{Event_ChangeAction_Showed, Event_ChangeAction_Hidden};
    Send(Call_ChangeAction_Show);
    // The curtain is still closing. This Hide is answered before the Show, then carried out once
    // the curtain has closed, with no second Hidden event.
    Send(Call_ChangeAction_Hide);
    stage.Settle();
    EXPECT_FALSE(IsCovered());
    EXPECT_THAT(log.Ids(), ElementsAre(Event_ChangeAction_Hidden, Event_ChangeAction_Showed));

    // With three requests in a row the last one decides, so the curtain stays closed.
    for (const MessageID request : {Call_ChangeAction_Show, Call_ChangeAction_Hide, Call_ChangeAction_Show})
        Send(request);
    stage.Settle();
    EXPECT_TRUE(IsCovered());
}

TEST_F(Curtains, BetweenScenesItClosesOnceAndOpensOnlyWhenClosed) {
    const std::pair<MessageID, Any> starts[] = {{Call_Scene_Load, SceneName::LobbyScene},
                                                {Event_SceneChange_Start_ActionBegin, nullptr}};
    for (const auto& [start, data] : starts) {
        const BusLog log{Event_SceneChange_Start_ActionEnd, Event_SceneChange_End_ActionEnd};
        // Nothing is closed yet, so this must have no effect. The same message right after the
        // start comes while the curtain is closing and must not open it either.
        Send(Event_SceneChange_End);
        Send(start, data);
        Send(Event_SceneChange_End);
        StepSeconds(0.3f);
        // A second start on the way must neither begin the closing again nor add a second event.
        Send(start, data);
        StepSeconds(0.2f);
        EXPECT_THAT(log.Ids(), ElementsAre(Event_SceneChange_Start_ActionEnd));
        EXPECT_TRUE(IsCovered());

        Send(Event_SceneChange_End);
        StepSeconds(1);
        EXPECT_THAT(log.Ids(), ElementsAre(Event_SceneChange_Start_ActionEnd, Event_SceneChange_End_ActionEnd));
        EXPECT_FALSE(IsCovered());
        // Opening the curtain does not give input back.
        EXPECT_FALSE(Pointer::IsEnabled());
    }
}

TEST_F(Curtains, BetweenScenesNothingShowsThroughOnAnyScreen) {
    Instantiate(TemplateFrom(R"({ "anchor": "fill", "Image": { "Solid": true, "Color": "#00FF00" } })"), stage.scene);
    Send(Event_SceneChange_Start_ActionBegin);
    StepSeconds(1);
    // One screen is narrow at 4:3, the other wide at 21:9. The green image fills the scene behind,
    // so a single pixel close to green would betray a gap.
    for (const auto& [width, height] : {std::pair(1024, 768), std::pair(1680, 720)}) {
        Display::SetNativeSize(width, height);
        StepFrames();
        EXPECT_EQ(TakePicture("ui-curtain-between-scenes").Count(IsColor({0, 1, 0, 1}, 0.4f)), 0);
    }
}

TEST_F(NetLoading, BlocksAtOnceAndShowsItselfOnlyForASlowAnswer) {
    Open(packet);
    StepSeconds(0.25f);
    EXPECT_TRUE(IsCovered());
    // The answer comes before the bar has moved. The cover goes at once, while the window stays on
    // a little longer with its bar at 0, and -1 then shows that it was switched off.
    Send(Response_Net_Error, packet);
    EXPECT_FALSE(IsCovered());
    StepSeconds(0.15f);
    EXPECT_EQ(BarShare(), 0);
    StepSeconds(0.1f);
    EXPECT_EQ(BarShare(), -1);

    Open(packet);
    StepSeconds(0.4f);
    // Without an answer the bar is about halfway in at this same moment, 0.4 seconds after the
    // request.
    EXPECT_NEAR(BarShare(), 0.5f, 0.1f);
    StepSeconds(2);
    EXPECT_EQ(BarShare(), 1);
    Send(Response_Net_Packet, packet);
    StepSeconds(0.1f);
    EXPECT_NEAR(BarShare(), 0.5f, 0.1f);

    // A request that follows on the heels of an answer gets its bar too.
    Open(packet);
    StepSeconds(1);
    EXPECT_EQ(BarShare(), 1);
}

TEST_F(NetLoading, StaysUntilEveryRequestHasComeBack) {
    const Ref<Network::Packet_Base> purchase = New<Network::Packet_UserLogout>();
    Open(packet);
    Open(purchase);
    Send(Response_Net_Packet, packet);
    // This packet is of the same type as the two that are open but was never opened itself.
    // Answers must be matched by object, or it would stand in for the purchase.
    Send(Response_Net_Error, New<Network::Packet_UserLogout>());
    EXPECT_TRUE(IsCovered());
    EXPECT_FALSE(InputEventController::IsBackKeyFree());
    Send(Response_Net_Packet, purchase);
    EXPECT_FALSE(IsCovered());
    EXPECT_TRUE(InputEventController::IsBackKeyFree());
}

TEST_F(NetLoading, GetsOutOfTheWayOfTheLastDialog) {
    Open(packet);
    // Drops the cover of the open request and keeps later requests from raising one, though
    // neither has been answered.
    Send(Call_Net_DisableInputLock);
    StepFrames();
    Open(packet);
    StepSeconds(1);
    EXPECT_FALSE(IsCovered());
}
