/*
 * Runs the result screens after won, lost and swept battles, with the test in the part of both
 * battle scene and server. A battle's end opens the screen, which reports it by packet; the test
 * delivers the reply and sends the computed rewards, and only then do the pages, popups and
 * buttons appear. Runs of repeated battles keep their switch, queue, totals and ending in shared
 * state that outlives the screens, so many tests play several battles in a row and check that this
 * state is cleared at the end.
 */
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/Msg_BattleResultPreInfos.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/screens/results/ResultButtons.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/battle/screens/results/UIBattleResultSuccess.h"
#include "game/battle/screens/results/UICommonBattleResultCharacterInfo.h"
#include "game/content/audio/Audio.h"
#include "game/core/Data_Option.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/EventController.h"
#include "game/ui/widgets/UICommonRewardSlot.h"
#include "tests/support/Game.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

using Key = UIStateInfoManager::Key;
using Name = WindowUIName;
using Goods = std::vector<std::array<int, 3>>; // kind, id, amount

constexpr int WorldStage = 1012;
constexpr int TowerFloor = 50001;

Ref<Msg_BattleResultInfo> ResultOf(const Ref<Data_User>& user, int stageID) {
    const auto result = New<Msg_BattleResultInfo>();
    result->UserData = user;
    result->StageID = stageID;
    result->PlaySecond = 95;
    result->BattleTeam = user->GetTeamByIndex(0);
    return result;
}

Ref<Msg_BattleStageReady> ReadyFor(const Ref<Data_User>& user, int stageID) {
    const auto ready = New<Msg_BattleStageReady>();
    ready->UserData = user;
    ready->StageData = New<Data_Stage>(stageID, "", 0);
    return ready;
}

// The saved and the current user are the same object, so this answer by itself shows no progress.
// The play time of 3725 seconds is 62 minutes and 5 seconds on the page.
Ref<Msg_BattleResultNetInfo> AnswerOf(const Ref<Data_User>& user, int stageID, const Goods& goods = {}) {
    const auto answer = New<Msg_BattleResultNetInfo>();
    answer->BattleReadyMsg = ReadyFor(user, stageID);
    answer->SavedUserData = answer->CurrentUserData = user;
    answer->PlayTime = 3725;
    answer->AcquiredGold = 1200;
    answer->AcquiredUserExp = 30;
    answer->AcquiredZovurariExp = 1080;
    for (const auto& [kind, id, amount] : goods) {
        const auto reward = New<Msg_BattleResultNetInfo::ItemReward>();
        reward->ItemType = kind;
        reward->ItemID = id;
        reward->ItemAmount = amount;
        answer->ItemRewardList.Add(reward);
    }
    return answer;
}

// The ids are set out of order on purpose, since the report has to list them as they were entered.
Ref<Msg_BattleStageSkillUseInfo> SkillUse() {
    const auto use = New<Msg_BattleStageSkillUseInfo>();
    use->SkillCountInfos.Set(202, 3);
    use->SkillCountInfos.Set(101, 1);
    use->FinalSkillID = 101;
    return use;
}

const ScreenSample victory(Name::Battle_Result_Success, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    // Opened as a sweep, so the page can be filled without a report and its reply.
    return {{Event_Battle_GameResult_SweepInfo, ResultOf(user, WorldStage)},
            {Event_Battle_GameResult_NetInfo, AnswerOf(user, WorldStage)}};
});

const ScreenSample defeat(Name::Battle_Result_Failure, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    TutorialDataManager::Instance()->SetTutorials({104});
    const auto result = ResultOf(user, TowerFloor);
    result->ClearedPhantomTower = true;
    return {{Event_Battle_GameResult_Info, result},
            {Response_Battle_SkillUseInfo, SkillUse()},
            {Response_PhantomTower_ClearedResult, New<Msg_BattleResultNetInfo>()}};
});

// The summary receives no messages; it takes the totals and the reason for the ending from the
// shared state, which therefore has to be filled before the screen opens.
const ScreenSample summary(Name::Battle_Result_AutoNextResult, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    const auto totals = New<UIBattleResultAutoNextPlay::RewardInfo>();
    totals->Count = 12;
    totals->Gold = 14'400;
    for (const int item : {1, 2, 3, 10, 100, 1001, 1002, 2001}) totals->AddRewardItem(ID_Currency::Item, item, 7);
    UIStateInfoManager::SetInfo(Key::StageAutoNextPlayReward, totals);
    RepeatRun::SetEnding(RepeatRun::Ending::LackHearts);
    return {};
});

const ScreenSample rare(Name::SpecialReward, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    const auto rewards = New<Msg_Popup_Reward>();
    rewards->AddRewardInfo(ID_Currency::ZovurariPiece, 8, 5, false);
    return {{Event_SpecialReward_Infos, rewards}};
});

/// The test plays the battle's scene and the server.
class StageResults : public testing::Test {
protected:
    StageResults() {
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        // Without this controller nobody would take in the events that a test delivers.
        stage.services->AddComponent<EventController>();
        // With these done, neither help after a defeat nor a newly opened content comes between
        // the results and their buttons. Tests that want one of these set a list of their own.
        TutorialDataManager::Instance()->SetTutorials({1, 2, 3, 4, 5, 6, 7, 8, 9, 104, 110});
        user->SetHeartInfo(100, 0);
    }

    /// Up to the report, which stays unanswered.
    Ref<Packet_StageComplete> EndBattle(bool win, const Ref<Msg_BattleResultInfo>& result) {
        // Counts the open screens once, beforehand, so the loop ends even if closing one should
        // bring up another.
        for (int open = stage.GetScreens().Count(); open > 0; --open) {
            CloseScreen();
            stage.Settle();
        }
        // Each battle starts with an empty log, so the counts in the tests concern the latest
        // battle only.
        bus.Clear();
        OpenScreen(win ? Name::Battle_Result_Success : Name::Battle_Result_Failure,
                   {{Event_Battle_GameResult_Info, result}, {Response_Battle_SkillUseInfo, SkillUse()}});
        StepFrames(6);
        // Empty when no packet was sent, which is how a tower floor that was already cleared is
        // recognised.
        return bus.Last(Request_Net_Packet).As<Packet_StageComplete>();
    }

    void Finish(bool win, const Ref<Msg_BattleResultNetInfo>& answer) {
        // The stage is read back from the answer, so report and answer concern the same battle.
        // The reply has to come before the computed result, as the screen waits for it.
        Deliver(EndBattle(win, ResultOf(user, answer->BattleReadyMsg->StageData->StageID)), "{}");
        Send(Event_Battle_GameResult_NetInfo, answer);
        StepSeconds(0.6f);
    }

    void Win(int stageID = WorldStage, const Goods& goods = {}) { Finish(true, AnswerOf(user, stageID, goods)); }

    void Press(const String& path) {
        Tap(path);
        stage.Settle();
    }

    std::vector<std::string> ShownOf(std::initializer_list<std::string> names) {
        std::vector<std::string> shown;
        // Keeps the order of the names passed in, so the expected lists follow that order and not
        // the layout.
        std::ranges::copy_if(names, std::back_inserter(shown), [](const auto& name) { return IsShown(name); });
        return shown;
    }

    /// The amounts in the slots that are dealt.
    std::vector<std::string> Dealt(const String& container = "RewardContent") {
        std::vector<std::string> amounts;
        for (const auto& slot : FindActive(container)->GetComponentsInChildren<UICommonRewardSlot>())
            amounts.push_back(slot->Count->GetText());
        return amounts;
    }

    // Only raises the flag; the totals start to gather with the next result.
    static void StartRun() { UIStateInfoManager::SetInfo(Key::StageAutoNextPlay, true); }

    const Ref<Data_User> user = DemoPlayer();
    // Built after the user it is given, and before the log, which thus records from the finished
    // stage onwards.
    ScreenStage stage{user};
    BusLog bus;
};

} // namespace

TEST_F(StageResults, ReportsTheBattleOnceAndShowsNothingBeforeTheAnswer) {
    for (const bool win : {true, false}) {
        const auto report = EndBattle(win, ResultOf(user, WorldStage));
        // Repeats information that EndBattle has already sent; it must not cause a second report.
        Send(Response_Battle_SkillUseInfo, SkillUse());
        StepFrames(2);

        ASSERT_EQ(bus.Count(Request_Net_Packet), 1);
        EXPECT_EQ(report->WebPath, "/stage/v1/1012/complete");
        EXPECT_EQ(report->RequestJsonText(),
                  std::string(win ? R"({"star":1)" : R"({"star":0)") +
                      R"(,"playtime":95,"token":"","skills":[{"skill_id":202,"count":3},{"skill_id":101,"count":1}],)"
                      R"("final_skill_id":101,"custom":{}})");
        EXPECT_THAT(ShownOf({"Next", "Leave", "RestartButton", "WayOut", "Card1"}), ElementsAre());
    }
}

TEST_F(StageResults, ARefusedReportEndsTheRunAndLeavesAWayOut) {
    for (const bool win : {true, false}) {
        StartRun();
        Send(Response_Net_Error, EndBattle(win, ResultOf(user, WorldStage)));
        Press("WayOut");
        EXPECT_EQ(bus.Count(Event_Battle_Click_Exit), 1);
        EXPECT_FALSE(RepeatRun::IsOn());
    }
}

TEST_F(StageResults, AClearedFloorIsNotReportedAndLeadsNowhere) {
    // The floor was cleared before, so the screen asks for the stored result instead of reporting,
    // and the returned packet is empty.
    const auto result = ResultOf(user, TowerFloor);
    result->ClearedPhantomTower = true;
    EXPECT_FALSE(EndBattle(true, result));
    EXPECT_EQ(bus.Count(Request_PhantomTower_ClearedResult), 1);

    Send(Response_PhantomTower_ClearedResult, AnswerOf(user, TowerFloor));
    stage.Settle();
    Press("Next");
    EXPECT_THAT(ShownOf({"Leave", "RestartButton", "NextStageButton"}), ElementsAre("Leave"));
}

TEST_F(StageResults, TheFirstPageCountsUpFromWhereTheTeamStood) {
    const auto report = EndBattle(true, ResultOf(user, WorldStage));
    const auto before = New<Msg_BattleResultPreInfos>();
    const auto rowan = New<Msg_BattleResultPreInfos::ZovurariInfo>();
    rowan->CurrentData = user->GetZovurari(1);
    // Two levels below the present one, so the card has something to count up.
    rowan->Level = rowan->CurrentData->Level - 2;
    before->ZovurariInfos.Add(rowan);
    // Slots count from 0, so this empties the third and its card has to stay away.
    user->GetTeamByIndex(0)->SetSlot(2, 0);
    const auto answer = AnswerOf(user, WorldStage);
    answer->AddGold = 200;

    // The earlier state must arrive before the answer, because the counting starts from it.
    Send(Event_Battle_ResultPreInfo, before);
    Deliver(report, "{}");
    Send(Event_Battle_GameResult_NetInfo, answer);
    // The end of a voice moves the megaphone to the card of the character named here, the second
    // one.
    Send(Event_Battle_EndVoice, user->GetZovurari(2));
    EXPECT_EQ(TextOf("Card1/Level"), std::to_string(rowan->Level));
    StepSeconds(0.7f);

    EXPECT_EQ(TextOf("Card1/Level"), std::to_string(rowan->Level + 2));
    EXPECT_THAT(ShownOf({"Card1/LevelUpFx2", "Card2/LevelUpFx2", "Card1/Megaphone", "Card2/Megaphone", "Card3"}),
                ElementsAre("Card1/LevelUpFx2", "Card2/Megaphone"));
    // Two levels were gained, yet the sound may be heard only once.
    EXPECT_EQ(std::ranges::count(bus.Payloads(Call_Audio_PlayFX), Any(Audio::ui_effect_up_level)), 1);
    EXPECT_EQ(TextOf("Card4/ExpInfo"), "+1080");
    EXPECT_EQ(TextOf("Gold2") + TextOf("AddedGold"), "1,200+200");
    EXPECT_FALSE(IsShown("GoldWindow"));
    // 3725 seconds, joined as "62" and "05".
    EXPECT_EQ(TextOf("Time_Min") + TextOf("Time_Second"), "6205");
    TakePicture("results/first-page");
}

TEST_F(StageResults, TheKindOfStageDecidesHowToGoOn) {
    GameDefine::Instance()->ServerSetting = New<ServerSetting>();
    GameDefine::Instance()->ServerSetting->guild_stage_free_play = 2;
    // A guild stage can be repeated while plays are left, here one of two. Floor 50100 has no
    // successor. The place of the leave button depends on its neighbours: 640 when it stands alone
    // on the guild stage, 532 beside the restart there.
    const struct {
        int stage;
        int playsToday;
        bool queued;
        std::vector<std::string> buttons;
        float leave; // where that button stands
    } cases[] = {
        {WorldStage, 0, false, {"RestartButton", "NextStageButton"}, 616},
        {WorldStage, 0, true, {"RestartButton"}, 616},
        {TowerFloor, 0, false, {"NextStageButton"}, 616},
        {50100, 0, false, {}, 616},
        {70001, 1, false, {"RestartButton"}, 532},
        {70001, 2, false, {}, 640},
    };
    for (const auto& each : cases) {
        user->DailyPlayGuildStage = each.playsToday;
        // Even an empty queue counts as one and takes away the step to the next stage. An empty
        // Any removes the entry left by the case before.
        UIStateInfoManager::SetInfo(Key::StageRequests, each.queued ? Any(List<int>()) : Any());
        Win(each.stage);
        Press("Next");
        EXPECT_EQ(ShownOf({"RestartButton", "NextStageButton"}), each.buttons) << each.stage;
        EXPECT_EQ(MiddleOf("Leave").x, each.leave) << each.stage;
    }
}

TEST_F(StageResults, RareRewardsArePresentedAndDealtFirst) {
    // Each reward has an amount of its own, so the amounts tell which were dealt and in what
    // order. The one with 3 turns up in neither list.
    Win(WorldStage, {{6, 1001, 1}, {6, 21, 2}, {5, 1, 3}, {8, 8, 4}, {1, 0, 5}});
    Press("Next");
    StepSeconds(0.5f);
    EXPECT_THAT(Dealt("RewardSlots"), ElementsAre("4", "2"));
    EXPECT_THAT(Dealt(), ElementsAre());
    EXPECT_FALSE(IsShown("Leave"));
    TakePicture("results/special");

    Press("Close");
    EXPECT_THAT(Dealt(), ElementsAre("4", "2", "1", "5"));
    TakePicture("results/second-page");
    Press("Leave");
    EXPECT_EQ(bus.Count(Event_Battle_Click_Exit), 1);
}

TEST_F(StageResults, AFirstTokenRevealsItsCharacterBeforeTheRewards) {
    // Makes the character count as not yet owned, so its token has something to reveal.
    user->GetZovurari(5)->Avatar = 0;
    Win(WorldStage, {{9, 5, 1}});
    Press("Next");
    Press("Close");
    EXPECT_THAT(Dealt(), ElementsAre());
    ASSERT_TRUE(StepUntil([] { return IsShown("Result/Name"); }));
    EXPECT_FALSE(IsShown("SkipOld"));
    // The back key is held during the reveal, and skipping has to release it again.
    EXPECT_FALSE(InputEventController::IsBackKeyFree());
    Press("Button_SKip");
    EXPECT_THAT(Dealt(), ElementsAre("1"));
    EXPECT_TRUE(InputEventController::IsBackKeyFree());
}

TEST_F(StageResults, ALevelUpOfAnEarlierBattleComesBeforeTheRewardsAndNeverHoldsThemUp) {
    TutorialDataManager::Instance()->SetTutorials({1, 2, 3, 4, 5, 6, 7, 8, 9, 103, 106, 109});
    const auto answer = AnswerOf(user, WorldStage);
    answer->IsAccountLevelUp = true;
    // The next battle closes this screen before its level-up has been shown, so the news waits in
    // the shared state and the second result picks it up and removes it.
    Finish(true, answer);
    Win(WorldStage, {{8, 8, 4}});
    Press("Next");
    EXPECT_EQ(bus.Last(Event_Battle_Result_AccountLevelUp), Any(true));
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(Key::StageAutoNextPlayLevelUp));

    EXPECT_FALSE(IsShown("Chest"));
    Press("OKButton"); // that of the level
    stage.Settle();
    StepSeconds(0.5f);
    Press("Close");
    EXPECT_THAT(Dealt(), ElementsAre("4"));
    EXPECT_TRUE(IsShown("Leave"));
}

TEST_F(StageResults, MoreRewardsThanSlotsAreDropped) {
    // The parentheses make twenty copies of one reward; the page has sixteen slots and drops the
    // last four.
    Win(WorldStage, Goods(20, {2, 0, 9}));
    Press("Next");
    EXPECT_EQ(Dealt().size(), 16);
}

TEST_F(StageResults, ATutorialOffersOnlyItsEnd) {
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    Win();
    EXPECT_THAT(ShownOf({"StatisticsButton", "EndTutorial"}), ElementsAre("EndTutorial"));
    Press("Next");
    EXPECT_THAT(ShownOf({"Leave", "RestartButton", "EndTutorial"}), ElementsAre("EndTutorial"));
}

TEST_F(StageResults, ASweepEndsWithItsOwnButtonAndRepeatsNothing) {
    // A sweep has no battle that could be started again, so it has to end a run that is still
    // switched on.
    StartRun();
    stage.Open(Name::Battle_Result_Success, {{Event_Battle_GameResult_SweepInfo, ResultOf(user, WorldStage)}});
    Send(Event_Battle_GameResult_NetInfo, AnswerOf(user, WorldStage));
    stage.Settle();
    Press("Next");
    EXPECT_THAT(ShownOf({"Countdown", "StatisticsButton", "Leave", "EndSweep"}), ElementsAre("EndSweep"));
    EXPECT_FALSE(RepeatRun::IsOn());

    // Even if the sweep fails and no rewards follow, its end button must be there to get out.
    stage.Open(Name::Battle_Result_Success,
               {{Event_Battle_GameResult_SweepInfo, ResultOf(user, WorldStage)}, {Event_Battle_GameResult_SweepError}});
    Press("EndSweep");
    EXPECT_EQ(bus.Count(Event_Battle_Click_Exit), 1);
}

TEST_F(StageResults, WhatHasOpenedTakesThePlaceOfTheButtons) {
    TutorialDataManager::Instance()->SetTutorials({110});
    Win();
    Press("Next");
    EXPECT_EQ(TextOf("ContentsOpenInfo"), "Guild");
    EXPECT_FALSE(IsShown("RestartButton"));
    EXPECT_TRUE(IsShown("Leave"));
    TakePicture("results/opened");
    Press("GoThere");
    EXPECT_EQ(bus.Last(Call_Navigation_GotoUnlockContents).As<Msg_NavigationGotoUnlockContents>()->Tooltip, 32);
}

TEST_F(StageResults, LeavingWhatHasOpenedGivesTheButtonsBack) {
    TutorialDataManager::Instance()->SetTutorials({110});
    // The first pass leaves without going to the new content. That is enough for the second not to
    // offer it again and to show the usual buttons.
    for (const bool opened : {true, false}) {
        Win();
        Press("Next");
        EXPECT_EQ(IsShown("GoThere"), opened);
        EXPECT_EQ(IsShown("RestartButton"), !opened);
        Press("Leave");
        EXPECT_EQ(bus.Count(Event_Battle_Click_Exit), 1);
    }
}

TEST_F(StageResults, EventsThatRunForTheStageAreShown) {
    const auto event = [](int type, const char* until) {
        return fmt::format(R"({{"type":{},"value":50,"from":"2001-01-01","until":"{}"}})", type, until);
    };
    const std::string soon = (DateTime::UtcNow() + TimeSpan::FromDays(2)).ToString();
    // Types 2 and 5 are still running, type 3 ended long ago. Type 5 belongs to the tower, so a
    // world stage shows one icon and a tower floor two. The doubled braces above stand for single
    // ones in the text.
    Deliver(New<Packet_GameEvents>(), fmt::format(R"({{"game_events":[{},{},{}]}})", event(2, soon.c_str()),
                                                  event(3, "2002-01-01"), event(5, soon.c_str())));
    const auto icons = [this] { return ShownOf({"FewerHearts", "MoreGold", "MoreItems", "FewerHeartsInTower"}); };
    Win(WorldStage);
    EXPECT_THAT(icons(), ElementsAre("MoreGold"));
    Win(TowerFloor);
    EXPECT_THAT(icons(), ElementsAre("MoreGold", "FewerHeartsInTower"));
}

TEST_F(StageResults, OnlyTheFirstDefeatOffersHelp) {
    TutorialDataManager::Instance()->SetTutorials({});
    Finish(false, AnswerOf(user, WorldStage));
    // The offer is first noted on the server, and the dialog waits for that reply; the packet is
    // sent back as its own answer.
    Send(Response_Net_Packet, bus.Last(Request_Net_Packet)); // the note that help was offered
    stage.Settle();
    Press("YesButton");
    EXPECT_EQ(bus.Last(Call_Navigation_GotoTutorial).As<Msg_NavigationGotoTutorial>()->Navigation,
              Type_Navigation::Lobby);

    Finish(false, AnswerOf(user, WorldStage));
    EXPECT_TRUE(stage.GetDialogs().IsEmpty());
}

TEST_F(StageResults, ARunCountsDownAndStartsTheNextBattle) {
    // A world stage is played again, while the tower moves up to the floor above.
    for (const auto& [played, next] : {std::pair(WorldStage, WorldStage), {TowerFloor, TowerFloor + 1}}) {
        StartRun();
        Win(played);
        EXPECT_EQ(TextOf("Countdown"), "3");
        TakePicture("results/countdown");
        // Win has already used 0.6 seconds, so this makes 2.9 and only the report has been sent.
        // The next 0.3 seconds carry the countdown past its three.
        StepSeconds(2.3f);
        EXPECT_EQ(bus.Count(Request_Net_Packet), 1);
        StepSeconds(0.3f);

        const auto start = bus.Last(Request_Net_Packet).As<Packet_StageStart>();
        ASSERT_TRUE(start);
        EXPECT_EQ(start->StageId, next);
        Deliver(start, "{}");
        // The next battle has been granted, so closing the countdown can no longer end the run.
        Press("CloseButton"); // too late
        EXPECT_TRUE(RepeatRun::IsOn());
    }
}

TEST_F(StageResults, StagesThatAreLinedUpArePlayedInTurnAndEndTheRun) {
    StartRun();
    // Not in ascending order, to show that the stages are taken as they were lined up.
    UIStateInfoManager::SetInfo(Key::StageRequests, List<int>{1015, 1013});
    Win(WorldStage);
    for (const int next : {1015, 1013}) {
        StepSeconds(3);
        const auto start = bus.Last(Request_Net_Packet).As<Packet_StageStart>();
        EXPECT_EQ(start->StageId, next);
        Deliver(start, "{}");
        Win(next);
    }
    // The stage played before the queue counts as well: 1012, 1015 and 1013.
    EXPECT_EQ(TextOf("CountValue"), "3");
    EXPECT_FALSE(RepeatRun::IsOn());
}

TEST_F(StageResults, AStoppedRunIsSummedUp) {
    StartRun();
    Win(WorldStage, {{6, 1001, 2}, {5, 1, 1}});
    Win(WorldStage, {{6, 1001, 3}});
    Press("CloseButton");
    const auto options = New<Data_Option>();
    options->FinishRepeat = Data_Option::Value_OnOff::On;
    Send(Event_Option_Data, options);

    // Two battles of 1,200 gold each.
    EXPECT_EQ(TextOf("CountValue") + " " + TextOf("GoldValue"), "2 2,400");
    // Equal items are added up, 2 + 3; the single reward of kind 5 keeps a slot of its own.
    EXPECT_THAT(Dealt("RewardTransform"), ElementsAre("5", "1"));
    EXPECT_TRUE(Device::TakeRequests().vibration);
    EXPECT_FALSE(RepeatRun::IsOn() || RepeatRun::GetTotals() || RepeatRun::GetEnding());
    Press("Done");
    Press("Next");
    // Longer than a countdown, so a run that was still alive would have sent a second packet by
    // now.
    StepSeconds(3);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 1);
}

TEST_F(StageResults, ASummaryClosedByBothItsButtonsLeavesTheResult) {
    // With a gap of 0 both buttons fire in the same frame, with 1 a frame passes in between.
    // Either way only the summary may close, not the result page beneath it.
    for (const int gap : {0, 1}) {
        StartRun();
        Win();
        Press("CloseButton");
        for (const auto& button : stage.GetScreens().Last()->GetComponentsInChildren<UIButtonBase>()) {
            button->OnClick();
            StepFrames(gap);
        }
        stage.Settle();
        EXPECT_FALSE(IsShown("CountValue"));
        EXPECT_TRUE(IsShown("Next"));
    }
}

TEST_F(StageResults, EachEndOfARunHasItsSummaryOrNone) {
    // Asks the run to stop after the battle at hand, as the repeat switch does.
    const auto switchOff = [] { RepeatRun::SetEnding(RepeatRun::Ending::Stop); };
    const auto lose = [this] { Finish(false, AnswerOf(user, WorldStage)); };
    const auto refuseStart = [this] {
        StepSeconds(3);
        Send(Response_Net_Error, bus.Last(Request_Net_Packet));
    };
    const struct {
        std::function<void()> play;
        const char* notice;
    } cases[] = {
        {[&] { Win(50100); }, "ui_continuous_result_reason2"},
        {[&] { switchOff(), Win(); }, nullptr},
        {[&] { Win(), switchOff(), Win(); }, "ui_autorepeat_result_reason2"},
        {[&] { lose(); }, nullptr},
        {[&] { UIStateInfoManager::SetInfo(Key::StageRequests, List<int>{1015}), lose(); }, nullptr},
        {[&] { Win(), lose(); }, "ui_autorepeat_result_reason2"},
        {[&] { Win(), refuseStart(); }, "ui_autorepeat_result_reason2"},
        {[&] { user->SetHeartInfo(5, 100), Win(); }, "ui_autorepeat_result_reason1"},
    };
    for (const auto& each : cases) {
        // Names the case by its index when a check fails.
        SCOPED_TRACE(&each - cases);
        StartRun();
        each.play();
        stage.Settle();
        EXPECT_EQ(IsShown("Notice") ? TextOf("Notice") : "",
                  each.notice ? TextManager::GetText(each.notice).Str() : "");
        // Whatever the ending, nothing of the run may remain; the next case relies on that.
        EXPECT_FALSE(IsShown("Countdown") || RepeatRun::IsOn() || RepeatRun::GetTotals() || RepeatRun::GetQueue());
    }
}

TEST_F(StageResults, TheRepeatSwitchShowsWhereThereCanBeANextBattle) {
    const auto button = ShowTemplate("UI/BattleResult/RepeatButton")->GetComponent<UIBattle_Button_Repeat>();
    Send(Call_Info_UserData);
    user->SetStageState(TowerFloor, 1);
    user->SetStageState(TowerFloor + 1, 0);
    const struct {
        int stage;
        int hearts;
        int eventPlays;
        // A battle costs six hearts, so five hide the switch and six show it. The event stage
        // allows another battle after one play but not after two. A cleared tower floor cannot be
        // repeated, an uncleared one can lead upwards, and a guild stage has no runs.
        bool shown;
    } cases[] = {{WorldStage, 5, 0, false},  {60001, 50, 2, false}, {60001, 50, 1, true},
                 {TowerFloor, 50, 0, false}, {70001, 50, 0, false}, {TowerFloor + 1, 50, 0, true},
                 {WorldStage, 6, 0, true}};
    for (const auto& each : cases) {
        user->SetHeartInfo(each.hearts, 100);
        user->DailyPlayEventStage = each.eventPlays;
        Send(Call_Battle_Stage_Ready, ReadyFor(user, each.stage));
        EXPECT_EQ(button->GetGameObject()->IsActive(), each.shown) << &each - cases;
    }

    // The first press starts the run, the second marks it to stop after this battle, and the third
    // takes that mark away again.
    for (const bool on : {true, false, true}) {
        Press("RepeatButton");
        EXPECT_EQ(button->EnableImage->IsActive(), on);
        EXPECT_TRUE(RepeatRun::IsOn()); // the battle at hand still belongs to the run
        EXPECT_EQ(RepeatRun::GetEnding() == RepeatRun::Ending::Stop, !on);
    }
}
