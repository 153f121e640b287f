/*
 * Plays the arena screens, single and group, without a server: a test opens a screen, clicks or
 * drags on it, and then answers or refuses the packets it has sent. Results are read from what is
 * shown, from the messages counted on the bus and from the recorded packets. Settle or a few steps
 * of frames are needed between an action and its check, since screens move and load over time. The
 * grades before and after a battle travel through UIStateInfoManager, so tests of the result
 * popups set or read them there.
 */
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/RankingPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/arena/lists/History.h"
#include "game/screens/arena/lists/Rankings.h"
#include "game/tables/ArenaTables.h"
#include "game/tables/GuideTables.h"
#include "tests/support/Game.h"
#include "tests/support/LogWatch.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Tables.h"
#include "tests/support/Templates.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using Name = WindowUIName;
using State = UIStateInfoManager;
using Arguments = List<ScreenMessage>;

namespace {

// Builds the opening message of either ready screen. The player's data for both arenas is always
// passed; group decides from which arena the first opponent is taken and which message carries it.
Arguments Sides(const Ref<Data_User>& user, bool group) {
    const auto sides = New<Msg_ReadyPvP_Set>();
    sides->AllyData = user->PvPData;
    sides->AllyData_3vs3 = user->PvP3vs3Data;
    sides->EnemyData = (group ? user->PvP3vs3Data->Enemies : user->PvPData->Enemies).First();
    return {{group ? Call_PvP3vs3_Ready_SetPvPData : Call_ReadyPvP_SetPvPData, sides}};
}

// The samples pair a screen with a function for its opening arguments. As a function it reads the
// player's data when it is called with a user, not while these constants are being set up.
const ScreenSample ready(Name::ReadyPvP, [](const auto& user) { return Sides(user, false); });
const ScreenSample groupReady(Name::ReadyPvP3vs3, [](const auto& user) { return Sides(user, true); });
const ScreenSample ranking(Name::PvP_Ranking, [](const auto& user) -> Arguments {
    return {{Event_PvP3vs3_RankingWindow_Set, user->PvP3vs3Data}};
});
const ScreenSample lastWeek(Name::PvPBattle_Result_Weekly, [](const auto& user) -> Arguments {
    return {{Call_PvP_SetWeeklyResultInfo, user->PvPData}};
});
// This screen is given no message; its grade and reward are put into the shared state instead.
const ScreenSample promotion(Name::PvPBattle_Result_Info, [](const auto&) -> Arguments {
    State::SetInfo(State::Key::PvP_Result_CurrentGrade, 10);
    State::SetInfo(State::Key::PvP_Result_GradeReward, 30);
    return {};
});

// One opponent as JSON, with id serving as the name too. Its only team has hero 7 and a null
// member, so any leader other than 7 is not among its heroes. The doubled braces are literal ones
// for fmt.
std::string Enemy(const char* id, int power, int result = 0, int leader = 7) {
    return fmt::format(R"({{"user_id":"{0}", "name":"{0}", "battle_result":{2}, "battle_teams":[{{"leader_hero_id":{3},
        "attack_power":{1}, "battle_heroes":[{{"hero_id":7,"level":5}}, null]}}]}})",
                       id, power, result, leader);
}

/// With the demo player's attack team.
std::string Standing(const std::string& fields) {
    // The fields follow a comma inside pvp_user, so they must be JSON members without outer
    // braces, and at least one is needed.
    return fmt::format(R"({{"pvp_user":{{"attack_team":{{"hero_ids":[1,2,3,4],"leader_hero_id":1}}, {}}}}})", fields);
}

std::vector<int> Leaders(const List<Ref<TeamInfo>>& teams) {
    std::vector<int> ids;
    for (const auto& team : teams) ids.push_back(team->leader_hero_id);
    return ids;
}

class ArenaScreen : public OfflineScreen {
protected:
    void Enter(const std::string& fields) {
        stage.Open(Name::PvP);
        AnswerState(fields);
    }

    // Also used when the arena asks for the standing again after a result. The order matters: the
    // second packet is only there to be refused once the first has been answered.
    void AnswerState(const std::string& fields) {
        Answer<Packet_PvP_User>(Standing(fields));
        Refuse<Packet_Achievements>(); // which follows it
        stage.Settle();
    }

    // The rating of 1040 is the base from which a later gain is reckoned.
    void EnterWith(std::initializer_list<std::string> enemies) {
        Enter(fmt::format(R"("rating":1040, "enemies":[{}])", fmt::join(enemies, ",")));
    }

    /// Without waiting for the input to be free.
    void StartQuickGame() {
        Tap("Enemy1/SweepButton");
        // A failed ASSERT leaves only this helper; the calling test goes on.
        ASSERT_TRUE(StepUntil([&] { return !Sent<Packet_PvP_Quick>().IsEmpty(); }));
        StepFrames();
    }

    /// Past the cover that lies over the screen while the server is asked.
    static void ClickAgain(const String& button) {
        // Calls the handler directly, so a cover cannot swallow the click and the button's own
        // guard against a second request is put to the test.
        FindActive(button)->GetComponent<UIButtonBase>()->OnClick();
        StepFrames(3);
    }

    // Negative pixels drag downwards. The hold before the move and the frames around the release
    // let press, drag and drop be noticed one after another.
    static void DragTeam(const String& team, float pixels) {
        PressOn(team);
        StepSeconds(0.2f);
        MovePointer({0, pixels}, 20);
        StepFrames(2);
        ReleasePointer();
        StepFrames(3);
    }

    // On the ready screen the three places lie 105 apart, from 105 at the top to -105 at the
    // bottom.
    static float HeightOf(const String& team) { return FindActive(team)->GetTransform()->GetLocalPosition().y; }
};

} // namespace

TEST_F(ArenaScreen, OffersAQuickGameOnlyAgainstTheClearlyWeaker) {
    // The limit follows from the player's own power. An opponent exactly at it can still be beaten
    // by a quick game; one point more calls for a real fight.
    const int limit = GameUtil::GetSweepCheckPower(user->PvPData->AttackTeam->Power());
    EnterWith({Enemy("even", limit), Enemy("above", limit + 1, 2)});
    EXPECT_TRUE(IsShown("Enemy1/SweepButton") && !IsShown("Enemy1/FightButton"));
    EXPECT_TRUE(IsShown("Enemy2/FightButton") && !IsShown("Enemy2/SweepButton"));
    EXPECT_FALSE(IsShown("Enemy3/Window"));

    Click({"Enemy2/FightButton"}); // has been fought
    EXPECT_EQ(bus.Count(Event_PvP_Click_Fight), 0);
}

TEST_F(ArenaScreen, ShowsWhatCanBeShownOfOddOpponents) {
    // The second opponent has no team at all, so there is no leader to picture.
    EnterWith({Enemy("first", 99999), R"({"user_id":"teamless"})"});
    EXPECT_TRUE(IsShown("Enemy1/Illust"));
    EXPECT_FALSE(IsShown("Enemy2/Illust"));

    Click({"Refresh"});
    // Leader 8 is not among the opponent's heroes. The window still holds the picture of the
    // opponent before, which has to be hidden.
    Answer<Packet_PvP_Enemies>(Standing(fmt::format(R"("enemies":[{}])", Enemy("leaderless", 99999, 0, 8))));
    stage.Settle();
    EXPECT_FALSE(IsShown("Enemy1/Illust")) << "the picture is another player's";
    Click({"Enemy1/FightButton"});
    EXPECT_EQ(TextOf("Theirs/UserName"), "leaderless");
    EXPECT_TRUE(IsShown("Theirs/StrikesFirst") && IsShown("Ours/StrikesSecond"));
}

TEST_F(ArenaScreen, NewOpponentsCostGoldFromTheThirdTimeAndNotTwiceInARow) {
    GameDefine::Instance()->ServerSetting = New<ServerSetting>();
    GameDefine::Instance()->ServerSetting->arena_matching_gold = 700;
    Enter(R"("daily_enemy_refresh":3)");
    // With three refreshes behind it the next costs 1,400, twice the 700 set above; after one it
    // is still free, as checked at the end.
    EXPECT_EQ(TextOf("Refresh/GoldValue"), "1,400");

    // One coin short brings the dialog, while exactly 1400 is enough further down.
    user->Gold = 1399;
    Click({"Refresh"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackGold), 1);
    stage.PressBack();

    user->Gold = 1400;
    Click({"Refresh"});
    // The first request is still unanswered, so this click must not send another.
    ClickAgain("Refresh");
    EXPECT_EQ(Sent<Packet_PvP_Enemies>().Count(), 1);
    Answer<Packet_PvP_Enemies>(Standing(R"("daily_enemy_refresh":1)"));
    EXPECT_TRUE(IsShown("Refresh/ui_free"));
}

TEST_F(ArenaScreen, AQuickGameLeadsThroughItsResultAndTheNewGradeToNewOpponents) {
    EnterWith({Enemy("weak", 1)});
    StartQuickGame();
    // The rating rises from the 1040 of EnterWith to 1055, which is the +15 shown. The new grade 3
    // is what brings up the popup later.
    Answer<Packet_PvP_Quick>(Standing(fmt::format(R"("rating":1055, "grade":3, "enemies":[{}])", Enemy("weak", 1, 1))));
    stage.Settle();
    EXPECT_EQ(TextOf("RankScore"), "1,055 (+15)");
    EXPECT_FALSE(IsShown("StatisticsButton"));

    Click({"OkButton"});
    EXPECT_TRUE(IsShown("arena_grade_up"));
    // The first request was made on entering; closing the result makes the arena ask once more.
    ASSERT_EQ(Sent<Packet_PvP_User>().Count(), 2);
    AnswerState(fmt::format(R"("enemies":[{}])", Enemy("next", 1)));
    stage.PressBack();
    EXPECT_EQ(stage.GetScreens().Count(), 1);
    // The button locked by the quick game has to be free again for the new opponent.
    EXPECT_FALSE(IsShown("Enemy1/SweepButton/Disable"));
    EXPECT_EQ(State::GetInfo(State::Key::PvP_Result_CurrentGrade).As<int>(), 0) << "the popup would come again";
}

TEST_F(ArenaScreen, AQuickGameNeedsATicketAndCanBeLeftWhenRefused) {
    EnterWith({Enemy("weak", 1)});
    user->PvPTicket = 0;
    Click({"Enemy1/SweepButton"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackPvPTicket), 1);
    stage.PressBack();

    user->PvPTicket = 1;
    StartQuickGame();
    // The result screen is already open when the refusal comes. It must show no victory and still
    // offer a way back to the arena without loading a scene.
    Refuse<Packet_PvP_Quick>();
    stage.Settle();
    EXPECT_FALSE(IsShown("WinText"));
    Click({"WayOut"});
    EXPECT_EQ(stage.GetScreens().Count(), 1);
    EXPECT_EQ(bus.Count(Call_Scene_Load), 0);
}

TEST_F(ArenaScreen, TheWeeksResultFollowsAChangeOfGrade) {
    // A fall from grade 3 to 2 is set up together with a weekly reward. The grade popup comes
    // first, and only its confirmation leads on to the week's result.
    State::SetInfo(State::Key::PvP_Result_PrevGrade, 3);
    State::SetInfo(State::Key::PvP_Result_CurrentGrade, 2);
    Enter(R"("weekly_grade_reward_avail":true, "weekly_rank":1234)");
    EXPECT_TRUE(IsShown("arena_grade_down"));
    Click({"Confirm"});
    EXPECT_EQ(TextOf("Standing/Ranking"), "1,234");
    Answer<Packet_PvP_GradeReward>(R"({"rewards":[{"type":1,"amount":50}, {"type":13,"amount":80}]})");
    EXPECT_EQ(FindActive("PopupBody/Rewards")->GetChildCount(), 2);
}

TEST_F(ArenaScreen, RewardsAreClaimedInOrderAndOnce) {
    Enter(R"("daily_play_count":4, "weekly_win":7)");
    EXPECT_EQ(TextOf("CheckCount"), "4/5");
    EXPECT_EQ(TextOf("Weekly/PvPPoint"), "7/20");

    Click({"Step2/Acquire", "Step3/Acquire", "Chest2"});
    // None of the three rewards has been reached. Two of the clicks are answered by a toast, and
    // none may send a request.
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 2);
    EXPECT_EQ(Sent<Packet_PvP_DailyReward>().Count() + Sent<Packet_PvP_WeeklyReward>().Count(), 0);

    Click({"Step1/Acquire"});
    // The claim is still waiting for its answer, so a second click must not claim again.
    ClickAgain("Step1/Acquire");
    EXPECT_EQ(Sent<Packet_PvP_DailyReward>().Count(), 1);
    // Twelve plays are shown as 5/5, since the count stops at the last goal. The two reward fields
    // mark the first step and the first chest as taken.
    Answer<Packet_PvP_DailyReward>(
        Standing(R"("daily_play_count":12, "daily_play_reward":1, "weekly_rating_reward":1)"));
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);
    EXPECT_EQ(TextOf("CheckCount"), "5/5");
    EXPECT_TRUE(IsShown("Step1/Acquired") && IsShown("Step3/Enable") && !IsShown("Chest1/ChestImage"));

    // The reward dialog has to be gone before a chest beneath it can be clicked.
    Send(Call_Popup_HideAllPopup);
    stage.Settle();
    Click({"Chest4"});
    EXPECT_EQ(bus.Count(Event_RewardInfo_Info), 1);
}

TEST_F(ArenaScreen, ChestsWithoutAGoalStandAtTheStart) {
    // With a single goal of 0 there is no length to divide the bar by. The chest then stands at
    // the start of the bar, and the chests without a row are hidden.
    SetTable<Table_Pvp_reward_week>({"index,pvp_point", "1,0"});
    Enter(R"("weekly_win":3)");
    EXPECT_EQ(TextOf("Weekly/PvPPoint"), "0/0");
    EXPECT_EQ(FindActive("Chest1")->GetTransform()->GetLocalPosition().x, -132);
    EXPECT_FALSE(IsShown("Chest2"));
}

TEST_F(ArenaScreen, TheGroupArenaDealsTheFirstTeamsOnce) {
    State::SetInfo(State::Key::PvP3vs3_Set, 0);
    stage.Open(Name::PvP3vs3);
    // The teams have not arrived yet, so this update must not deal or save anything.
    Send(Event_InfoUpdate_UserData, user);
    EXPECT_EQ(Sent<Packet_GroupArenaTeams>().Count(), 0);

    // Works out the expected deal independently: usable characters, strongest first.
    const auto byPower = user->Zovuraris.FindAll([](const auto& character) { return character->IsEnable(); });
    byPower.Sort([](const auto& one, const auto& other) { return one->Power > other->Power; });
    const auto id = [&](int place) { return byPower[place]->ID(); };
    Answer<Packet_GroupArenaUser>(R"({"group_pvp_user":{"attack_teams":[{},{},{}], "defense_teams":[{},{},{}]}})");
    // One more update after the teams were dealt; the saves must remain two, one for attack and
    // one for defense.
    Send(Event_InfoUpdate_UserData, user);

    const auto saves = Sent<Packet_GroupArenaTeams>();
    ASSERT_EQ(saves.Count(), 2);
    EXPECT_EQ(saves[0]->Type + " " + saves[1]->Type, "attack defense");
    for (const auto& save : saves) {
        EXPECT_THAT(Leaders(save->Request->teams), ElementsAre(id(0), id(1), id(2)));
        // The characters are dealt in turn, so the team at index 1 gets places 1 and 4 of the
        // order by power.
        EXPECT_THAT(save->Request->teams[1]->hero_ids.View(), ElementsAre(id(1), id(4), 0, 0));
    }
}

TEST_F(ArenaScreen, TheGroupArenaNeedsThreeTeams) {
    stage.Open(Name::PvP3vs3);
    // The third team holds only the hero id 0, which stands for an empty slot, so the fight is
    // turned down with a dialog.
    Answer<Packet_GroupArenaUser>(fmt::format(R"({{"group_pvp_user":{{"enemies":[{}],
        "attack_teams":[{{"hero_ids":[1]}}, {{"hero_ids":[2]}}, {{"hero_ids":[0]}}]}}}})",
                                              Enemy("any", 1)));
    Click({"Enemy1/FightButton"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_OK), 1);
    EXPECT_EQ(stage.GetScreens().Count(), 1);
}

TEST_F(ArenaScreen, AnOrderThatIsNotSavedIsNotUsed) {
    stage.Open(Name::ReadyPvP3vs3, Sides(user, true));
    Click({"Ours/Team1"});
    // Forty pixels are less than half the way to the next place, so the team slides back and
    // nothing is saved.
    DragTeam("Ours/Team1", -40);
    EXPECT_EQ(Sent<Packet_GroupArenaTeams>().Count(), 0);
    EXPECT_EQ(HeightOf("Ours/Team1"), 105);

    // Far past the lowest place, the team still stops there. The order 1, 3, 5 becomes 3, 5, 1.
    DragTeam("Ours/Team1", -300);
    EXPECT_THAT(Leaders(Sent<Packet_GroupArenaTeams>().Last()->Request->teams), ElementsAre(3, 5, 1));
    EXPECT_EQ(HeightOf("Ours/Team1"), -105);
    // The new order was only shown so far. A refusal puts the teams back, and the player's data
    // still has team 1 in front.
    Refuse<Packet_GroupArenaTeams>();
    stage.Settle();
    EXPECT_EQ(HeightOf("Ours/Team1"), 105);
    EXPECT_EQ(user->PvP3vs3Data->AttackTeams[0]->Leader()->ID(), 1);
}

TEST_F(ArenaScreen, TheTutorialLiftsTheFirstTeamAndGoesOnOnceItIsMoved) {
    stage.Open(Name::ReadyPvP3vs3, Sides(user, true));
    const auto tutorials = TutorialDataManager::Instance();
    // Puts a running tutorial in place by hand; its touch_event_key names the drag step that the
    // message below starts.
    tutorials->IsTutorialPlay = true;
    tutorials->CurrentTutorial = New<Table_Tutorial>();
    tutorials->CurrentTutorial->touch_event_key = "3v3pvp_drag2";
    Send(Call_Tutorial_PvP3vs3Drag2);
    StepSeconds(0.5f);

    // A drag of 105 is exactly one place, so the lifted first team changes with the second: 3, 1,
    // 5.
    DragTeam("Theirs", -105); // the finger lands on the tutorial's own area
    EXPECT_THAT(Leaders(Sent<Packet_GroupArenaTeams>().Last()->Request->teams), ElementsAre(3, 1, 5));
    Refuse<Packet_GroupArenaTeams>();
    // The tutorial moves on once, although the save itself was refused.
    EXPECT_EQ(bus.Count(Call_Tutorial_Next), 1);
}

TEST_F(ArenaScreen, ARefusedStartCanBeTriedAgain) {
    // The opponent is left with two teams, which must not keep the screen from opening or the
    // battle from being asked for.
    user->PvP3vs3Data->Enemies.First()->Teams.RemoveAt(2);
    stage.Open(Name::ReadyPvP3vs3, Sides(user, true));
    // The value is also the total of requests expected so far: the second click of each round adds
    // none while the first waits, and a refusal frees the button for one more.
    for (const int tries : {1, 2}) {
        Tap("StartBattle");
        StepSeconds(1);
        ClickAgain("StartBattle");
        ASSERT_EQ(Sent<Packet_GroupArenaBattleStart>().Count(), tries);
        Refuse<Packet_GroupArenaBattleStart>();
        stage.Settle();
    }
}

TEST_F(ArenaScreen, NoBattleStartsWithAnEmptyTeam) {
    // The single team is empty altogether, while in the group only the second of three is; either
    // is enough to stop the start.
    user->PvPData->AttackTeam = New<Data_Team_Zovurari>(0);
    user->PvP3vs3Data->AttackTeams[1] = New<Data_Team_Zovurari>(1);
    for (const bool group : {false, true}) {
        stage.Open(group ? Name::ReadyPvP3vs3 : Name::ReadyPvP, Sides(user, group));
        // Forgets what opening the screen has sent, so the counts below belong to the click alone.
        bus.Clear();
        Click({"StartBattle"});
        EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_OK), 1) << group;
        EXPECT_EQ(bus.Count(Request_Net_Packet), 0) << group;
        stage.PressBack();
    }
}

TEST_F(ArenaScreen, TheTeamScreenOrdersTheTeamsAndShowsWhomEachMeets) {
    stage.Open(Name::ReadyPvP3vs3, Sides(user, true));
    Click({"EditTeams"});
    // The power shown is that of the opposing team in the same place as the chosen one, so it
    // changes to 2,200 with the second.
    EXPECT_EQ(TextOf("Opponent/TeamPower"), "2,600");

    DragTeam("Attack2", 55); // not the chosen one, so it is only chosen
    EXPECT_EQ(TextOf("Opponent/TeamPower"), "2,200");
    EXPECT_EQ(Sent<Packet_GroupArenaTeams>().Count(), 0);

    const std::string power = TextOf("Attack3/Power");
    // Now that the team is chosen, the same kind of drag moves it one place down, from 1, 3, 5 to
    // 1, 5, 3.
    DragTeam("Attack2", -55);
    EXPECT_THAT(Leaders(Sent<Packet_GroupArenaTeams>().Last()->Request->teams), ElementsAre(1, 5, 3));
    // The choice goes along with the moved team to the third place, and the power that stood there
    // is now in the second, whose row rests at the middle height of 0.
    EXPECT_TRUE(IsShown("Attack3/On") && !IsShown("Attack2/On"));
    EXPECT_EQ(TextOf("Attack2/Power"), power);
    EXPECT_EQ(HeightOf("Attack2"), 0);

    Refuse<Packet_GroupArenaTeams>();
    Send(Event_PvP3vs3Team_SelectedTeamSlot, 1);
    Send(Event_PvP3vs3Team_SelectedTeamSubSlot, 0);
    EXPECT_FALSE(IsShown("Opponent/Window"));
}

TEST_F(ArenaScreen, TheTeamScreenWarnsOfAnEmptyPlaceInEitherTeam) {
    // Standing fills the attack team with four heroes, so only the defence team with its two zeros
    // bears the mark. Auto fills these places below and thereby removes it.
    Enter(R"("defense_team":{"hero_ids":[1,2,0,0],"leader_hero_id":1})");
    Click({"Tools/Teams"});
    EXPECT_TRUE(IsShown("AttackTeam/On") && !IsShown("AttackTeam/WarningMark") && IsShown("DefenceTeam/WarningMark"));
    Click({"DefenceTeam", "Tools/Auto", "Wary"});
    EXPECT_TRUE(IsShown("DefenceTeam/On") && !IsShown("DefenceTeam/WarningMark"));
    EXPECT_TRUE(IsShown("Wary/On") && !IsShown("Bold/On"));
}

TEST_F(ArenaScreen, TheHistoryOpensOnlyStatisticsThatCanBeRead) {
    const auto screen = stage.Open(Name::PvP_History, {{Event_PvP3vs3_SetHistory}});
    // The custom field is JSON inside a JSON string. The first four are no JSON, an empty object,
    // an empty list and a list with only null, none of which opens anything. The fifth has two
    // rounds and an opponent whose hero 999 may be unknown to the tables.
    Answer<Packet_GroupArenaHistories>(R"({"pvp_histories":[
        {"custom":"no JSON", "enemy":null}, {"custom":"{}"}, {"custom":"[]"}, {"custom":"[null]"},
        {"win":true, "custom":"[{\"AllyTeam\":{},\"EnermyTeam\":{}}, {\"Time\":9}]",
         "enemy":{"profile_hero_id":999, "battle_teams":[{"leader_hero_id":999,"battle_heroes":[{"hero_id":999}]}]}}]})");
    const auto rows = screen->GetComponentsInChildren<UIPvP_History_ListItem>();
    ASSERT_EQ(rows.Count(), 5);
    for (const auto& row : rows) {
        // Checked before each click, so a screen wrongly opened by one row is noticed at the next.
        // Only the last row may leave one open.
        EXPECT_EQ(stage.GetScreens().Count(), 1);
        row->OnClick();
        stage.Settle();
    }
    EXPECT_TRUE(IsShown("PvP3vs3_NextButton"));
    stage.PressBack();
    Send(Call_UI_Pop);
    stage.Settle();
    // Leaving the statistics must also clear the shared entry they were read from.
    EXPECT_FALSE(State::ContainsKey(State::Key::PvP3vs3_Staistics));
}

TEST_F(ArenaScreen, OnlyTheDetailButtonThatWasPressedShowsItsStatistics) {
    const Template button = TemplateFrom(R"({"look":"Button", "UIPvP_History_Button_Detail":{}})");
    const auto pressed = Instantiate<UIPvP_History_Button_Detail>(button, stage.scene);
    const auto other = Instantiate<UIPvP_History_Button_Detail>(button, stage.scene);
    pressed->Set(R"({"Time":9, "AllyTeam":{}, "EnermyTeam":{}})");
    // A different time from the 9 of the other button, so the reply tells which of the two gave
    // it.
    other->Set(R"({"Time":70, "AllyTeam":{}, "EnermyTeam":{}})");
    pressed->OnClick();
    stage.Settle();
    // Both buttons are alive when the statistics are asked for, yet only one reply may come.
    Send(Request_BattleStaistics_Info);
    StepFrames(2);

    EXPECT_TRUE(IsShown("MainWindow"));
    ASSERT_EQ(bus.Count(Response_BattleStaistics_Info), 1);
    EXPECT_EQ(bus.Last(Response_BattleStaistics_Info).As<Msg_BattleStaistics>()->Time, 9);
}

TEST_F(ArenaScreen, TheRankingIsSortedAndBearsMissingMembers) {
    const auto screen = stage.Open(Name::PvP_Ranking, {{Event_PvP3vs3_RankingWindow_Set, user->PvP3vs3Data}});
    // Announced for the null hero list of "Far", which is logged and then passed over.
    ExpectError("PvP_Rankers:Far/0/1234");
    Answer<Packet_RankingsGroupArena>(R"({"group_pvp_rankers":[
        {"name":"Far", "rank":1234, "attack_teams":[{"heroes":null, "attack_power":70}]}, {"name":"Near", "rank":2}]})");
    const auto rows = screen->GetComponentsInChildren<UIPvP_Ranking_ListItem>();
    ASSERT_EQ(rows.Count(), 2);
    // The answer names rank 1234 before rank 2, so the rows must have been sorted. The backs count
    // from zero, and index 1 belongs to rank 2.
    EXPECT_TRUE(rows[0]->RankBacks[1]->IsActive());
    EXPECT_EQ(rows[1]->Rank->GetText(), "1,234");

    // Even the row without heroes opens its details and shows the power it was sent with.
    rows[1]->OnClick();
    stage.Settle();
    EXPECT_EQ(TextOf("TeamInfos/Team1/Power"), "70");
}
