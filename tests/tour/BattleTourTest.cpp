/*
 * Plays one stage from the lobby to its result, and in a second test gives it up half-way.
 * EnterStage presses through the map, then the bus messages tell when the battle is ready and
 * whose turn it is. The first turn is played by hand with cards laid out by the test, and the rest
 * is left to AutoPlay. Both tests end by checking that time runs at normal speed and that client
 * and server agree.
 */
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/player/characters/Data_Character.h"
#include "tests/support/Differences.h"
#include "tests/support/Hands.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

class BattleTour : public Tour {
protected:
    void EnterStage() {
        EnterLobby();
        for (const char* step : {"Worlds/World1", "Site2/Enter", "Slot_5/Button_Enter", "ButtonStartBattle"})
            Choose(step);
        // Any such message since the start will do here, so it does not matter if the stage was
        // ready before the wait began.
        ASSERT_TRUE(StepWhileWaiting([&] { return _game.bus.Count(Call_Battle_Stage_Ready) > 0; }));
    }

    void PlayUntil(MessageID msgID) {
        // Counts from the moment of the call, so a turn that began earlier does not satisfy the
        // wait.
        const int before = _game.bus.Count(msgID);
        if (!StepUntil([&] { return _game.bus.Count(msgID) > before; }, 240)) throw Error("No " + EnumName(msgID));
    }

    static Ref<BattleCharacter> Fighter(int side, int index) {
        return PlayersHand()->CharacterController->GetCharacterList(side)[index];
    }

    void LookAtDetails(int side, std::string_view name) {
        // Holding a fighter opens its details; the back key closes them, and the second after that
        // lets them go before the next touch.
        HoldFighter(Fighter(side, 0));
        EXPECT_NE(TextOf("SkillInfo"), "");
        Look(name);
        PressKey(KeyCode::Escape);
        StepSeconds(1);
    }

    /// The deal is luck, so the tour lays out its own cards.
    void PlayTheFirstTurnByHand() {
        SetHand("a1 b1 a1 C1 d2 D3 b! A1");
        StepSeconds(1);
        Look("hand");
        LookOnOtherScreens("hand");
        PressOn(CardAt(0));
        StepSeconds(0.7f);
        Look("held-card");
        ReleasePointer();

        // Moving the a1 from place 2 to place 1 puts it beside the a1 at place 0. The two merge
        // into a2, and eight cards become seven.
        DragCard(2, 1);
        EXPECT_EQ(ReadHand(), "a2 b1 C1 d2 D3 b! A1");
        // After the merge place 2 holds C1, which asks for a hero as its target before it is
        // played.
        TapCard(2);
        Look("whom-to-heal");
        Tap("TargetSelection/Hero1");
        StepSeconds(0.5f);
        const auto foe = Fighter(CharacterGroupID::Monster, 1);
        TapAt(BodyOnScreen(foe));
        Tap("Slot4/Place");
        StepSeconds(0.3f);
        Look("slots");

        LookAtDetails(CharacterGroupID::Ally, "hero");
        LookAtDetails(CharacterGroupID::Monster, "monster");
        foe->Data->SetCurrentStat(Type_Attribution::Resist, 0); // or one blow in a hundred misses
        TapCard(0);
        PlayUntil(Event_Battle_CharacterSkillDamage);
        StepSeconds(0.2f);
        Look("blow");
        // The foe at index 1 was tapped beforehand, so it is this one that the blow has to hurt.
        EXPECT_LT(foe->CurrentHp(), foe->MaxHp());
    }

    void Pause() {
        Tap("Buttons/Pause");
        WaitFor("Resume");
        EXPECT_EQ(Time::GetScale(), 0);
    }
};

TEST_F(BattleTour, Battle) {
    EnterStage();
    StepSeconds(0.18f);
    Look("cover");
    WaitFor("Tooltip/Window");
    StepSeconds(0.3f);
    Look("tip");
    Tap("Tooltip/Window");
    PlayUntil(Event_Battle_BeginTeamTurn);
    PlayTheFirstTurnByHand();

    Pause();
    StepSeconds(0.3f);
    Look("pause");
    Choose("Resume");
    Choose("SpeedUp");
    Tap("AutoPlay");
    // SpeedUp sets the scale to 1.4, and it must be back at 1 once the stage has been left.
    EXPECT_EQ(Time::GetScale(), 1.4f);
    PlayUntil(Evnet_Battle_TurnDecision);
    StepSeconds(0.5f);
    Look("boss");
    PlayUntil(Event_Battle_BeginFinishAction);
    StepSeconds(0.8f);
    Look("last-blow");

    WaitFor("Window0/Next");
    StepSeconds(2);
    Look("victory");
    Choose("Window0/Next");
    Choose("Leave");
    WaitFor("Slot_5/Button_Enter");
    StepSeconds(1);
    Look("back");
    EXPECT_EQ(Time::GetScale(), 1);
    const auto isResult = [](const auto& request) { return request.path.ends_with("/complete"); };
    // The result of the battle must reach the server exactly once, however many other requests
    // were made.
    EXPECT_EQ(std::ranges::count_if(_game.server.GetRequests(), isResult), 1);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

TEST_F(BattleTour, GivingUp) {
    EnterStage();
    Choose("Tooltip/Window");
    PlayUntil(Event_Battle_BeginTeamTurn);
    // Giving up happens while time stands still at scale 0, so the check for 1 below shows that
    // leaving sets it going again.
    Pause();
    Choose("GiveUp");
    WaitFor("Slot_5/Button_Enter");
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

} // namespace
