/*
 * Checks the shared building blocks of screens: when they are set up, how they slide and close,
 * and how tabs, stored UI state, requests and rewards behave. The parts are driven with bus
 * messages as in the game, and the results are read from a message log, from the journal that
 * Probe collects or from the objects themselves. Where something runs over time, the test steps
 * frames or seconds itself, so the points at which it looks are chosen to fall before, during or
 * after a movement.
 */
#include <gmock/gmock.h>

#include "engine/ui/Image.h"
#include "game/core/Data_Option.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/records/ItemInfo.h"
#include "game/player/Data_User.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBackBase.h"
#include "game/ui/base/UICommonBack.h"
#include "game/ui/base/UIWindowShowHide.h"
#include "game/ui/dialogs/Dialogs.h"
#include "tests/game/ui/fixtures/SampleParts.h"
#include "tests/support/Probe.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

// Settings are put behind a comma as the last entries of the component. An empty string is fine
// too, because the parser accepts a trailing comma. The background's alpha of 80 in hex is 128 of
// 255, about 0.5.
Ref<UIWindowShowHide> MakePanel(const std::string& settings) {
    return Instantiate<UIWindowShowHide>(TemplateFrom(R"({
        "UIWindowShowHide": { "ShowMessageID": "Call_MegaMenu_Show", "HideMessageID": "Call_MegaMenu_Hide", )" +
                                                      settings + R"( },
        "+Background": { "Image": { "Color": "#00000080" }, "active": false }, "+MoveTransform": { "active": false },
    })"));
}

} // namespace

// Three events in two rounds give four notes: each update is passed on, even ahead of the player's
// data, while set and init happen in the first round only. The screen is inactive throughout, and
// the name "UIAny" is not its own.
TEST(UIBase, IsSetUpOnceAndUpdatedAlwaysEvenWhileHidden) {
    GameObject::Create("Screen")->AddComponent<Sample::Screen>()->GetGameObject()->SetActive(false);
    const auto user = New<Data_User>();
    for (int round = 0; round < 2; ++round) {
        Send(Event_InfoUpdate_UserData, user);
        Send(Event_Info_UserData, user);
        Send(Event_UI_Show, "UIAny");
    }
    EXPECT_EQ(Probe::TakeJournal(), "update set init update");
}

TEST(UIBackBase, AnswersOnlyToItsOwnName) {
    GameObject::Create("Sheet")->AddComponent<UIBackBase>();
    const BusLog log{Call_BackKey_Register, Call_BackKey_Unregister, Call_UI_Pop};
    // The wrong name comes first. If it were accepted, the log would hold its messages ahead of
    // the expected three.
    for (const char* name : {"Sheet_1", "Sheet"}) {
        Send(Call_UI_Push, name);
        Send(Call_BackKey_Back, name);
    }
    StepFrames(3);
    EXPECT_THAT(log.Ids(), ElementsAre(Call_BackKey_Register, Call_UI_Pop, Call_BackKey_Unregister));
}

TEST(UIWindowShowHide, SlidesInFromItsSideAndOutOnRealTime) {
    // With the scale at 0 game time stands still, so the panel can only arrive if it moves on real
    // time.
    Time::SetScale(0);
    for (const auto& [kind, start] :
         {std::pair("DownDown", 1700), std::pair("UpDown", -1700), std::pair("ShowHide", 0)}) {
        const auto panel = MakePanel(fmt::format(R"("Visible": "{}")", kind));
        Send(Call_MegaMenu_Show);
        EXPECT_EQ(panel->MoveTransform->GetLocalPosition().y, start);
        StepSeconds(0.35f);
        EXPECT_EQ(panel->MoveTransform->GetLocalPosition().y, 0);
        EXPECT_NEAR(panel->Background->GetAlpha(), 0.5f, 0.01f);

        Send(Call_MegaMenu_Hide);
        StepSeconds(0.2f);
        // At 0.2 seconds a sliding panel is still on its way out, while the kind that does not
        // move is gone already.
        EXPECT_EQ(panel->GetGameObject()->IsActive(), start != 0);
        // A show during the way out must not bring the panel back: 0.35 seconds after the hide it
        // is inactive all the same.
        if (start != 0) Send(Call_MegaMenu_Show); // too early to count
        StepSeconds(0.15f);
        EXPECT_FALSE(panel->GetGameObject()->IsActive());
    }
}

TEST(UIWindowShowHide, ASecondHideDoesNotCutTheNextShowShort) {
    const auto panel = MakePanel("");
    Send(Call_MegaMenu_Show);
    Send(Call_MegaMenu_Hide);
    StepSeconds(0.2f);
    // Arrives while the first hide is still running. If it started a countdown of its own, that
    // would end after the next show and switch the panel off again.
    Send(Call_MegaMenu_Hide);
    ASSERT_TRUE(StepUntil([&] { return !panel->GetGameObject()->IsActive(); }));
    Send(Call_MegaMenu_Show);
    StepSeconds(1);
    EXPECT_TRUE(panel->GetGameObject()->IsActive());

    // With this set, hiding destroys the object instead of deactivating it, and the reference then
    // tests as false.
    panel->HideDestory = true;
    Send(Call_MegaMenu_Hide);
    StepSeconds(0.4f);
    EXPECT_FALSE(panel);
}

// The part asks for the options once when it appears and swaps the blurred back for the plain one
// when they arrive.
TEST(UICommonBack, TurnsPlainOnceTheOptionsAreKnown) {
    const BusLog log{Call_Option_Get};
    const auto back = Instantiate<UICommonBack>(
        TemplateFrom(R"({ "UICommonBack": {}, "+BlurBack": {}, "+NormalBack": { "active": false } })"));
    EXPECT_EQ(log.Count(Call_Option_Get), 1);
    Send(Event_Option_Data, New<Data_Option>());
    EXPECT_TRUE(back->NormalBack->IsActive() && !back->BlurBack->IsActive());
}

// GetInfo gives none both for a missing key and for a key stored with none. ContainsKey is what
// tells the two apart.
TEST(UIStateInfoManager, KeepsTheLastValueAndCountsNoneAsPresent) {
    using Key = UIStateInfoManager::Key;
    UIStateInfoManager::SetInfo(Key::GachaID, 1);
    UIStateInfoManager::SetInfo(Key::GachaID, 2);
    UIStateInfoManager::SetInfo(Key::Intro, nullptr);
    EXPECT_EQ(UIStateInfoManager::GetInfo(Key::GachaID), Any(2));
    UIStateInfoManager::Remove(Key::GachaID);
    EXPECT_TRUE(UIStateInfoManager::GetInfo(Key::GachaID).IsNone());
    EXPECT_TRUE(UIStateInfoManager::ContainsKey(Key::Intro));
    UIStateInfoManager::Clear();
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(Key::Intro));
}

TEST(LazyTabs, BuildEachPageOnceAndShowOne) {
    AllowMissingContent();
    const auto tabs =
        Instantiate<Sample::Tabs>(TemplateFrom(R"({ "Sample.Tabs": {}, "+TapWindowList": { "+Page1..3": {} } })"));
    // Tabs count from 1, so 0 and 4 lie outside the three pages. Page 2 has no content to build
    // and stays empty, which is why missing content is allowed above. Choosing 1 again shows the
    // page already built instead of adding a second child.
    for (const int tab : {1, 2, 0, 4, 1}) tabs->Choose(tab);
    std::vector<std::pair<bool, int>> holders;
    for (const auto& holder : tabs->TapWindowList) holders.emplace_back(holder->IsActive(), holder->GetChildCount());
    EXPECT_THAT(holders, ElementsAre(std::pair(true, 1), std::pair(false, 0), std::pair(false, 0)));
}

TEST(PendingRequest, IsOpenUntilItsOwnAnswerOrErrorHasCome) {
    const auto request = New<PendingRequest>();
    const BusLog log{Request_Net_Packet};
    // The same request object goes through both rounds, so it has to be free again after an error
    // as well as after an answer.
    for (const MessageID outcome : {Response_Net_Error, Response_Net_Packet}) {
        const auto packet = New<Network::Packet_UserLogout>();
        EXPECT_TRUE(request->Send(packet, Callback(nullptr, [] { Probe::Note("answer"); }),
                                  Callback(nullptr, [] { Probe::Note("error"); })));
        // An outcome for another packet must not close the request, so the next Send is still
        // refused.
        Send(outcome, New<Network::Packet_UserLogout>());
        EXPECT_FALSE(request->Send(New<Network::Packet_UserLogout>(), nullptr));
        StepFrames();
        Send(outcome, packet);
        // The repeated outcome finds the request closed. Each callback therefore notes its word
        // once, and the refused sends never reach the bus, which leaves two.
        Send(outcome, packet);
    }
    EXPECT_EQ(Probe::TakeJournal(), "error answer");
    EXPECT_EQ(log.Count(Request_Net_Packet), 2);
}

TEST(ShowRewards, AddsUpLikeRewardsUnlessTheyAreToStandApart) {
    const auto gold = New<Network::RewardInfo>();
    gold->type = 2;
    gold->amount = 30;
    const BusLog log;
    const auto shown = [&](bool separately) {
        // The same reward is passed twice: added up it is one entry of 60, kept apart it is two
        // entries. AtOnce lets the log be read without stepping a frame.
        ShowRewards({gold, gold}, separately, Timing::AtOnce);
        return log.Last(Call_Popup_ShowDialog_Reward).As<Msg_Popup_Reward>()->Rewards;
    };
    EXPECT_EQ(shown(false).Last()->Count, 60);
    EXPECT_EQ(shown(true).Count(), 2);
}
