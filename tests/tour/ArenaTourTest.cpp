#include "engine/task/Time.h"
#include "engine/ui/Pointer.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/Type_Navigation.h"
#include "tests/support/Battle.h"
#include "tests/support/Differences.h"
#include "tests/support/Hands.h"
#include "tests/support/ScreenStage.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

class ArenaTour : public Tour {
protected:
    // Runs after each test of this fixture, so a test that changes the player must leave client
    // and server agreeing at its end.
    void TearDown() override { EXPECT_THAT(Differences(_game), testing::IsEmpty()); }

    // Waits for the path twice with a second between, so that a screen which is replaced or
    // rebuilt while it opens is not pictured half-way.
    void LookAt(const String& path, std::string_view name) {
        WaitFor(path);
        StepSeconds(1);
        WaitFor(path);
        StepSeconds(0.5f);
        Look(name);
    }

    // Suits only windows that are closed by PopupClose and give back the screen that holds the
    // button.
    void Visit(const String& button, const String& content, std::string_view name) {
        Choose(button);
        LookAt(content, name);
        Choose("PopupClose");
    }

    void PlayUntil(MessageID msgID) {
        // Only a message sent after this call counts. If two turns have already begun, before is 2
        // and the wait ends at the third. Calling it too late, once the awaited message has gone
        // by, therefore ends in the error.
        const int before = _game.bus.Count(msgID);
        if (!StepWhileWaiting([&] { return _game.bus.Count(msgID) > before; }, 120))
            throw Error("No " + EnumName(msgID));
    }

    /// The first opponent who is offered with that button.
    static String FindOffer(const char* button) {
        // Looks only at what is shown now and does not wait, so the list of opponents has to be
        // open already.
        for (const int slot : {1, 2, 3})
            if (const String path = fmt::format("Enemy{}/{}", slot, button); IsShown(path)) return path;
        throw Error(fmt::format("Nobody has a {}", button));
    }

    static void FellOpponents() {
        // Needs a running battle with its characters in place, which is why the tests wait for a
        // message of the battle before calling it. ForceDeath comes first, then CheckDead lets
        // each character act on it.
        for (const auto& enemy : PlayersHand()->CharacterController->GetCharacterList(CharacterGroupID::Enemy)) {
            enemy->ForceDeath();
            enemy->CheckDead();
        }
    }

    void PauseAnd(const String& choice) {
        Choose("Buttons/Pause");
        Choose(choice);
    }

    // Expects the page with the daily steps to be open. In the group arena that means choosing
    // RewardTab first.
    void ClaimDailyReward() {
        Choose("Step1/Acquire");
        LookAt("YesButton", "daily-reward");
        Choose("YesButton");
    }
};

TEST_F(ArenaTour, Arena) {
    EnterLobby();
    StartStage(_game, 1011); // which is left open, and must not trouble the arena
    Send(Event_Battle_Click_Exit);
    WaitFor("Slot_5/Button_Enter");
    StepSeconds(1);
    Send(Call_Navigation_Goto, Type_Navigation::PvP);
    LookAt("Enemy1/Window", "opponents");
    LookOnOtherScreens("opponents");

    Choose(FindOffer("FightButton"));
    LookAt("StartBattle", "ready");
    Choose("EditTeams");
    LookAt("DefenceTeam", "teams");
    PressKey(KeyCode::Escape);
    Choose("StartBattle");
    PlayUntil(Event_PvPBattle_LoadingReady);
    Look("versus");
    PlayUntil(Call_PvPBattle_FirstUIDirection);
    StepSeconds(0.5f);
    Look("call");
    PlayUntil(Event_Battle_BeginTeamTurn);
    StepSeconds(1.2f);
    Look("first-turn");
    PauseAnd("GiveUp");
    LookAt("Revenge", "defeat");

    // Revenge starts a second fight straight from the defeat screen, after a confirmation.
    Choose("Revenge");
    Choose("YesButton");
    PlayUntil(Event_Battle_BeginTeamTurn);
    Choose("AutoPlay");
    // Waits for a further turn after AutoPlay was switched on, and then for an action in it, so
    // that the picture shows fighting.
    PlayUntil(Event_Battle_BeginTeamTurn);
    PlayUntil(Event_Battle_BeginTeamAction);
    StepSeconds(0.6f);
    Look("fight");
    FellOpponents();
    LookAt("OkButton", "victory");
    Choose("OkButton");

    WaitFor("Enemy1/Window");
    StepSeconds(1);
    // This popup does not have to appear. If it does, it has to go before the buttons beneath can
    // be used.
    if (IsShown("Confirm")) Choose("Confirm");
    ClaimDailyReward();
    Visit("Tools/History", "Fights", "history");
    Visit("Tools/Ranking", "Rankers", "ranking");
    Visit("Tools/Rewards", "Grades", "weekly-rewards");
    LookAt("Tools/Refresh", "afterwards");
    // Two fights were played, the first given up and the second won, which makes one win for the
    // week.
    EXPECT_EQ(_game.server.GetNumber("arenas/single/weekly_win"), 1);
    EXPECT_EQ(_game.server.GetNumber("arenas/single/daily_play_reward"), 1);
}

TEST_F(ArenaTour, QuickGame) {
    // Has to be set before the lobby is entered, where the player is loaded. From 1024 the one
    // swept win is enough for the promotion shown after the result.
    _game.server.ChangeNewPlayers(R"({"arenas":{"single":{"rating":1024}}})");
    EnterLobby();
    Choose("Tiles/Arena");
    WaitFor("Enemy1/Window");
    Choose(FindOffer("SweepButton"));
    LookAt("OkButton", "result");
    Choose("OkButton");
    LookAt("Confirm", "promotion");
    Choose("Confirm");
    Choose("Tools/History");
    WaitFor("Fights/Win");
    StepSeconds(1);
    TapAt(MiddleOf("Fights/Win"));
    LookAt("MainWindow", "statistics");
}

TEST_F(ArenaTour, GroupArena) {
    EnterLobby();
    Choose("Tiles/TeamArena");
    LookAt("TeamPage/Sheet", "opponents");
    Choose("Enemy1/FightButton");
    LookAt("StartBattle", "ready");
    PressOn("Ours/Team1");
    StepSeconds(0.2f);
    // The pointer stays down while the picture is taken; the team is dropped only by
    // ReleasePointer.
    MovePointer({0, -80}, 10);
    Look("dragging");
    ReleasePointer();
    Choose("EditTeams");
    LookAt("Attack1", "teams");
    // Dropping the team has changed the order of attack, and the server must already know the new
    // first leader before the battle starts.
    EXPECT_EQ(_game.server.GetNumber("arenas/group/attack/0/leader_hero_id"), 6);
    PressKey(KeyCode::Escape);
    Choose("StartBattle");

    // The three rounds are steered to win, loss, win: the first and third by felling the enemies,
    // the second by SkipMatch. That is what Won1, Lost2 and Won3 check below, and the whole series
    // counts as a single weekly win.
    PlayUntil(Event_Battle_BeginTeamTurn);
    FellOpponents();
    PlayUntil(Event_PvPBattle_LoadingReady);
    Look("second-round");
    PlayUntil(Event_Battle_BeginTeamTurn);
    PauseAnd("SkipMatch");
    PlayUntil(Event_PvPBattle_LoadingFinish);
    PlayUntil(Event_Battle_BeginTeamTurn);
    StepSeconds(1.2f);
    Look("third-round");
    FellOpponents();
    LookAt("BottomInfo", "victory");
    EXPECT_TRUE(IsShown("Won1") && IsShown("Lost2") && IsShown("Won3"));
    // The battle must leave the time scale at normal, or the screens after it would run at the
    // wrong speed.
    EXPECT_EQ(Time::GetScale(), 1);
    Choose("Leave");

    WaitFor("TeamPage/Sheet");
    StepSeconds(1);
    if (IsShown("Confirm")) Choose("Confirm");
    Choose("RewardTab");
    ClaimDailyReward();
    LookAt("RewardPage/Daily", "rewards");
    Visit("Tools/History", "Fights", "history");
    Choose("Tools/Ranking");
    LookAt("Rankers", "ranking");
    TapAt(MiddleOf("Rankers"));
    LookAt("Ranker/PvPUserInfo", "ranker");
    EXPECT_EQ(_game.server.GetNumber("arenas/group/weekly_win"), 1);
}

TEST_F(ArenaTour, NeitherTheBackKeyNorALateUnlockStopsTheOpening) {
    EnterLobby();
    for (const char* button : {"Tiles/TeamArena", "Enemy1/FightButton", "StartBattle"}) Choose(button);
    PlayUntil(Event_PvPBattle_LoadingInfo);
    StepSeconds(0.3f);
    Send(Call_InputEvent_Unlock); // as any screen does that opens
    // With the input unlocked too early, the back key could get through during the opening. The
    // count of zero shows that it was not passed on.
    PressKey(KeyCode::Escape);
    StepSeconds(0.3f);
    ASSERT_EQ(_game.bus.Count(Call_BackKey_Back), 0);

    // This is said once more in the very frame in which the loading ends.
    PlayUntil(Call_Battle_LoadingEnd);
    MessageManager::Instance()->AddListener(Call_Battle_LoadingEnd,
                                            {nullptr, [](MessageID, const Any&, const Any&) {
                                                 MessageManager::SendMessageImmediate(Call_InputEvent_Unlock);
                                             }});
    PlayUntil(Event_Battle_BeginTeamTurn);
    // The opposite danger: after the opening the input must really be free again, as PauseAnd
    // works by pressing buttons.
    ASSERT_TRUE(Pointer::IsEnabled());
    PauseAnd("GiveUp");
    WaitFor("BottomInfo");
}

TEST_F(ArenaTour, GroupRevenge) {
    EnterLobby();
    Choose("Tiles/TeamArena");
    Choose("Tools/Shop");
    StepSeconds(1);
    Look("shop");
    PressKey(KeyCode::Escape);
    Choose("Enemy2/FightButton");
    Choose("StartBattle");
    PlayUntil(Event_Battle_BeginTeamTurn);
    // Wins the first round and gives up in the next, so the series is lost although it holds a
    // win. Revenge then begins a new series, where the first round is given up and Lost1 must be
    // shown.
    FellOpponents();
    PlayUntil(Event_PvPBattle_LoadingFinish);
    PauseAnd("GiveUp");
    LookAt("Revenge", "defeat");
    Visit("StatisticsButton", "MainWindow", "statistics");

    Choose("Revenge");
    Choose("YesButton");
    PlayUntil(Event_PvPBattle_LoadingFinish);
    PauseAnd("GiveUp");
    WaitFor("Revenge");
    EXPECT_TRUE(IsShown("Lost1")) << "the win of the series before still counts";
    // Both series count as played for the day, though neither was finished.
    EXPECT_EQ(_game.server.GetNumber("arenas/group/daily_play_count"), 2);
}

TEST_F(ArenaTour, WeeklyRewards) {
    const char* week = R"({"weekly_win":7, "weekly_grade_reward_avail":true, "weekly_grade":12, "weekly_rank":4,
                           "weekly_rating":1310})";
    // The same week goes into both arenas, as {0} is used twice; doubled braces are literal ones
    // for fmt.
    _game.server.ChangeNewPlayers(fmt::format(R"({{"arenas":{{"single":{0}, "group":{0}}}}})", week));
    EnterLobby();
    for (const auto& [tile, arena] : {std::pair("Tiles/Arena", "single"), std::pair("Tiles/TeamArena", "group")}) {
        Choose(tile);
        LookAt("PopupBody/Rewards", "last-week");
        EXPECT_EQ(FindActive("PopupBody/Rewards")->GetChildCount(), 2);
        Choose("Confirm");
        // Only one of the two arenas has to have this tab; where there is none, the chests are on
        // the page already.
        if (IsShown("RewardTab")) Choose("RewardTab");
        for (const char* chest : {"Chest1", "Chest2"}) {
            Choose(chest);
            LookAt("YesButton", "chest");
            Choose("YesButton");
        }
        // The third chest is only looked into, not claimed, so the server's count must stop at 2.
        Visit("Chest3", "PopupClose", "contents");
        EXPECT_EQ(_game.server.GetNumber(fmt::format("arenas/{}/weekly_rating_reward", arena)), 2);

        Choose("WindowBack");
        // Entering the arena again shows that last week's reward popup does not come back.
        Choose(tile);
        LookAt("Enemy1/Window", "afterwards");
        EXPECT_FALSE(IsShown("Confirm")) << "the week is paid again";
        Choose("WindowBack");
    }
}

TEST_F(ArenaTour, PowerRanking) {
    EnterLobby();
    Choose("TopLeft/Rank");
    LookAt("GradePage", "from-the-lobby");
    PressKey(KeyCode::Escape); // the profile lies beneath
    Choose("Ranking");
    LookAt("GradePage", "grades");
    Choose("RankTab");
    LookAt("RankPage", "rankers");
    Choose("Own/Claim");
    Choose("YesButton");
    // The claim button being disabled is the sign that the reward has been taken and cannot be
    // claimed twice.
    WaitFor("Own/Claim/Disable");
}

} // namespace
