/*
 * Fights one stage to its end and follows the result pages: two victories in a run, a defeat whose
 * next report is refused, and a victory that opens something new. The battles play in real steps
 * of the game, so the tests move from one bus message to the next with PlayUntil and touch the
 * screen only in between. Faults for the report have to be injected before the battle ends,
 * because that is when it is sent.
 */
#include "engine/scene/Scenes.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/GameUtil.h"
#include "tests/support/Battle.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

using Fault = StandInServer::Fault;

constexpr int Stage = 1011;
// Contains the number of the stage, so it has to change along with Stage.
constexpr char Report[] = "/stage/v1/1011/complete";

class ResultsTour : public Tour {
protected:
    // Waits for one more message than there were at the call, so earlier battles do not count. It
    // has to be called before the message is sent, or it waits for the one after. Up to 120 is
    // allowed, as a battle takes long.
    void PlayUntil(MessageID msgID) {
        const int before = _game.bus.Count(msgID);
        ASSERT_TRUE(StepWhileWaiting([&] { return _game.bus.Count(msgID) > before; }, 120)) << EnumName(msgID);
    }

    // The fighters can be found once a turn has begun; felling all the allies then ends the
    // battle.
    void Lose() {
        PlayUntil(Event_Battle_BeginTeamTurn);
        const auto fighters = Scenes::FindComponents<BattleCharacterController>().Last();
        for (const Ref<BattleCharacter>& ally : fighters->GetCharacterList(CharacterGroupID::Ally)) ally->ForceDeath();
        PlayUntil(Event_Battle_GameResult_Info);
    }
};

} // namespace

TEST_F(ResultsTour, TwoVictoriesInARun) {
    EnterLobby();
    // Read before the first battle, so that the difference below covers the whole run.
    const int gold = _game.server.GetNumber("gold");
    StartStage(_game, Stage);
    PlayUntil(Event_Battle_BeginTeamTurn);
    Choose("RepeatButton");
    Choose("AutoPlay");
    PlayUntil(Event_Battle_DeadMonster);
    EXPECT_NE(TextOf("RewardInfo/GoldValue"), "0");
    Look("counting");

    // The answer is lost on the way; the report is sent again, and counts once.
    _game.server.InjectFault(Report, {.kind = Fault::Closed, .applied = true});
    PlayUntil(Event_Battle_GameResult_NetInfo);
    StepSeconds(1.5f);
    Look("countdown");

    // The run begins its second battle by itself when the countdown ends. Closing the next one
    // ends the run at two victories.
    PlayUntil(Call_Battle_LoadingEnd);
    PlayUntil(Event_Battle_GameResult_NetInfo);
    Choose("CloseButton");
    WaitFor("Done");
    EXPECT_EQ(TextOf("CountValue"), "2");
    // The sum on the page has to equal what the server has added, which would fail if the repeated
    // report were paid twice.
    EXPECT_EQ(TextOf("Gold/GoldValue"), GameUtil::ToNumberText(_game.server.GetNumber("gold") - gold).Str());
    Choose("Done");

    Choose("StatisticsButton");
    WaitFor("Dealt");
    StepSeconds(0.5f);
    Look("statistics");
    PressKey(KeyCode::Escape);
    StepSeconds(0.5f);
    Look("victory");
    LookOnOtherScreens("victory");

    Choose("Next");
    StepSeconds(1.5f);
    // The chest does not always appear, but when it does it covers the rewards.
    if (IsShown("Chest")) Choose("Close");
    Look("rewards");
    Choose("NextStageButton");
    WaitFor("ButtonStartBattle");
}

TEST_F(ResultsTour, ADefeatAndARefusedReport) {
    EnterLobby();
    StartStage(_game, Stage);
    Lose();
    WaitFor("RestartButton");
    StepSeconds(1.5f);
    Look("defeat");

    // Meant for the second defeat: the first has already been reported, and the restarted battle
    // sends the next report.
    _game.server.InjectFault(Report, {.kind = Fault::Code, .status = -3});
    ExpectError("[RES] Error:-3");
    ExpectError("code:-3");
    Choose("RestartButton");
    Lose();
    Choose("OKButton");
    StepSeconds(0.5f);
    Look("refused");
    Choose("WayOut");
    WaitFor("ButtonStartBattle");
}

TEST_F(ResultsTour, AVictoryLeadsToWhatHasOpened) {
    _game.server.ChangeNewPlayers(R"({"tutorials": [1, 2, 3, 4, 5, 7, 8, 9, 110, 1008]})");
    EnterLobby();
    StartStage(_game, Stage);
    PlayUntil(Event_Battle_BeginTeamTurn);
    Choose("AutoPlay");
    PlayUntil(Event_Battle_GameResult_NetInfo);
    Choose("Next");
    StepSeconds(1.5f);
    if (IsShown("Chest")) Choose("Close");
    EXPECT_EQ(TextOf("ContentsOpenInfo"), "Tower of Echoes");
    Look("opened");

    Choose("GoThere");
    // Searches all the screens announced so far, since the tower need not be the last of them.
    const auto towerIsShown = [this] {
        return std::ranges::count(_game.bus.Payloads(Event_UI_Showed), Any("UIPhantomTower")) > 0;
    };
    EXPECT_TRUE(StepWhileWaiting(towerIsShown));
    WaitFor("WindowBack");
}
