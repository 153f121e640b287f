/*
 * Drives whole battles with taps, drags, bus messages and stepped frames, then checks what the
 * player's hand holds and what was announced. Hands are written as text: a letter for the hero, a
 * capital for that hero's other skill, then the rank or an exclamation mark for an awakening card,
 * so "a2 B1 c!" is three cards. A test usually lays a hand with SetHand, acts, lets time pass, and
 * compares ReadHand and the counts on battle.bus. Actions need frames or seconds to land, so the
 * steps between acting and reading matter. The tests at the end build their own battles for random
 * input, a scripted deal and an odd saved setting.
 */
#include "engine/files/TextAsset.h"
#include "engine/math/Random.h"
#include "engine/ui/PointerHandler.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/cards/SlotRows.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/cards/UIBattleTargetSelection.h"
#include "game/battle/skills/BoltMacro_Data.h"
#include "game/battle/skills/BoltMacro_Func_AI.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/GuideTables.h"
#include "tests/support/Battle.h"
#include "tests/support/Game.h"
#include "tests/support/Hands.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

using enum MessageID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

// Puts the shared manager into a running tutorial whose current step is a blank row with just the
// start key filled in, so no other column of the tutorial table plays a part.
void PlayTutorialStep(const String& startKey) {
    const auto tutorials = TutorialDataManager::Instance();
    tutorials->IsTutorialPlay = true;
    tutorials->CurrentTutorial = New<Table_Tutorial>();
    tutorials->CurrentTutorial->start_event_key = startKey;
}

/// At the player's first turn, with a team too weak to end the wave in it.
class Hand : public testing::Test {
protected:
    Hand() { battle.PlayToPlayersTurn(); }

    // Sends the request over the bus, as the battle does, and steps two frames so that its effect
    // on the cards can be read right after the call.
    void Apply(const Ref<Msg_BattleCharacterCondition>& request) {
        Send(Call_Battle_SetCharacterContition, request);
        StepFrames(2);
    }

    // The hero is both target and caster. Two seals on one hero need different names, because a
    // condition with the same name replaces the earlier one instead of joining it.
    void Seal(int hero, const String& name) {
        const auto target = battle.Ally(hero);
        Apply(New<Msg_BattleCharacterCondition_Control>(name, Type_Condition::block_attack, target, target, 9, ""));
    }

    void ChangeRanks(const Ref<BattleCharacter>& fighter, Type_Condition direction, int by) {
        Apply(New<Msg_BattleCharacterCondition_Change>("", direction, fighter, fighter, by, ""));
    }

    /// The player plays nothing.
    static void Pass() {
        // The message carries no cards, so the allies' turn ends with nothing to carry out and the
        // monsters' turn can follow.
        const auto nothing = New<Msg_BattleSeletAllSkillCards>();
        nothing->GroupID = CharacterGroupID::Ally;
        Send(Event_Battle_SelectAllSkillCards, nothing);
    }

    /// Within the frame.
    static void TapByCode(int place) {
        // Presses and releases without moving the pointer or stepping a frame, so a test can place
        // two actions in the same frame. The place must hold a card, as it is used unchecked.
        const auto card = PlayersHand()->ActiveCardList()[place];
        card->OnPress();
        card->OnRelease();
    }

    /// For the player's hand, beside its own.
    Ref<BoltMacro_Func_AI> CreateAI() const {
        // The AI is built on the hand's own game object and reads and moves the cards of that same
        // hand, so its moves show up in ReadHand.
        const auto ai = BoltMacro_Func_AI::Create("ai_ally_attack", PlayersHand()->GetGameObject());
        ai->Set(CharacterGroupID::Ally, CharacterGroupID::Monster, battle.fighters, PlayersHand(), nullptr, nullptr);
        return ai;
    }

    // Relies on one PointerHandler for each slot under the list.
    static int CountSlots() { return FindActive("CardSlotList")->GetComponentsInChildren<PointerHandler>().Count(); }
    // A card takes two characters and a space parts it from the next, so n cards give 3n - 1
    // characters: "a1 b1" has 5, and (5 + 1) / 3 = 2. An empty hand gives 1 / 3 = 0.
    static int CountCards() { return int(ReadHand().size() + 1) / 3; }

    // Must stay above `battle`: members are made in order of declaration, so the login is done
    // before the battle is built, and the constructor's body runs after both.
    const Ref<Data_User> user = LogInOffline();
    Battle battle{TeamOf({1, 2, 3, 4}, 3), 1022};
};

// Neighbours of the same skill pool their ranks up to 3, and what is over stays as a card: "a2 a2
// a1" has 5 in all and ends as "a3 a2". A rank 3 card, an awakening card and the hero's other
// skill do not join.
TEST_F(Hand, EqualNeighboursMergeUpToTheThirdRank) {
    const struct {
        const char* before;
        const char* after;
        int merges;
    } cases[] = {
        {"a1 a1 a1 b1", "a3 b1", 2},       {"a2 a2 a1", "a3 a2", 2},       {"a1 a2 a3 a1", "a3 a3 a1", 1},
        {"a1 A1 b1 a1", "a1 A1 b1 a1", 0}, {"a! a! b1 b1", "a! a! b2", 1},
    };
    for (const auto& [before, after, merges] : cases) {
        SetHand(before);
        // SetHand may itself have caused messages, so the merges are counted from here.
        battle.bus.Clear();
        PlayersHand()->CheckLink(nullptr, false);
        StepSeconds(0.5f);
        EXPECT_EQ(ReadHand(), after) << before;
        EXPECT_EQ(battle.bus.Count(Event_Battle_IssueSkillCardSum), merges) << before;
        // The card objects on the screen must match the list, or a merged card would have left its
        // object behind.
        EXPECT_EQ(PlayersHand()->BlockRoot->GetComponentsInChildren<UISkillCard>().Count(), CountCards()) << before;
    }
}

// With four heroes the hand holds eight cards. Awakening cards come in the order in which the
// gauges filled, here hero 2 before hero 0, and ahead of the random ones.
TEST_F(Hand, ADealFillsTheHandWithAwakeningCardsFirstAndNeverDrawsThreeAlike) {
    EXPECT_EQ(CountCards(), 8);
    SetHand("a3 b3");
    Send(Event_Battle_FullAwakenPoint, battle.Ally(2));
    Send(Event_Battle_FullAwakenPoint, battle.Ally(0));
    PlayersHand()->IssueAddCards(1, nullptr);
    battle.PlayUntil(Event_Battle_EndedCardIssue);
    EXPECT_THAT(ReadHand(), StartsWith("a3 b3 c! a!"));
    EXPECT_EQ(CountCards(), 8);

    // Losing the full gauge takes the card back out of the hand at once, without another deal.
    Send(Event_Battle_FullCancelAwakenPoint, battle.Ally(2));
    EXPECT_THAT(ReadHand(), StartsWith("a3 b3 a!"));

    std::vector<Ref<Data_Skill>> draws;
    for (int count = 0; count < 2000; ++count) draws.push_back(PlayersHand()->GetRandomCardData()->SkillData);
    // Compares each draw with the two before it. A pair is allowed, a third in a row is not, and
    // 2000 draws give chance plenty of room to break the rule.
    for (size_t last = 2; last < draws.size(); ++last)
        ASSERT_FALSE(draws[last] == draws[last - 1] && draws[last] == draws[last - 2]);
}

TEST_F(Hand, WhatHasNotBeenDealtGrowsMoreLikely) {
    const auto draw = [] { return PlayersHand()->GetRandomCardData()->SkillData; };
    // Evens the weights out at their floor.
    for (int deal = 0; deal < 15; ++deal) {
        // So many draws that practically every skill comes up in each deal, which leaves none to
        // gain weight for having been passed over. The message then closes the deal.
        for (int count = 0; count < 3000; ++count) draw();
        Send(Event_Battle_EndedCardIssue, CharacterGroupID::Ally);
    }
    // A deal of a single draw: this skill keeps its weight while the seven others, which went
    // without, gain.
    const Ref<Data_Skill> dealt = draw();
    Send(Event_Battle_EndedCardIssue, CharacterGroupID::Ally);

    int again = 0;
    for (int count = 0; count < 10000; ++count) again += draw() == dealt;
    // Four heroes with two skills each make eight candidates. The one just dealt weighs 1000 and
    // the seven others 2200, so 10000 * 1000 / 16400 = 609 repeats are expected. Even weights
    // would give 1250, far outside the tolerance of 100.
    EXPECT_NEAR(again, 10000 * 1000 / (1000 + 7 * 2200), 100);
}

TEST_F(Hand, SlotsTakeCardsMovesAndBlanksAndHandOverTheCardsInOrder) {
    SetHand("a1 b1 a1 c1 d1");
    // The second a1 lands beside the first and they merge into a2. The drag itself uses up Slot1.
    DragCard(2, 1);
    EXPECT_EQ(ReadHand(), "a2 b1 c1 d1");
    EXPECT_EQ(battle.bus.Count(Event_Battle_MoveSkillCardSum), 1);
    EXPECT_TRUE(IsShown("Slot1/Move"));

    // Put back where it was, a card costs nothing.
    PressOn(CardAt(1));
    MovePointer({-100, 0}, 10);
    MovePointer({100, 0}, 10);
    ReleasePointer();
    StepSeconds(0.5f);
    EXPECT_EQ(ReadHand(), "a2 b1 c1 d1");
    // One end for the drag that cost a slot and one for the card put back, so the end of a move is
    // announced even when nothing moved.
    EXPECT_EQ(battle.bus.Count(Event_Battle_EndCardMove), 2);

    // Slot1 holds the move and Slot3 becomes a blank, so of four slots two are left for cards. The
    // hand is ready only after the second card.
    Tap("Slot3/Place");
    TapCard(2);
    EXPECT_EQ(battle.bus.Count(Event_Battle_SeletAllSkillCards_Ready), 0);
    TapCard(0);
    battle.PlayUntil(Event_Battle_SelectAllSkillCards);
    const auto cards =
        battle.bus.Last(Event_Battle_SelectAllSkillCards).As<Msg_BattleSeletAllSkillCards>()->SelectionCardList;
    // Moves and blanks are left out of the list: c1 was tapped first and comes first, the merged
    // a2 follows.
    ASSERT_EQ(cards.Count(), 2);
    EXPECT_EQ(cards[0]->Character, battle.Ally(2));
    EXPECT_EQ(cards[1]->Rank, 2);
}

TEST_F(Hand, UndoBringsBackTheHandAndTheGaugesOfTheTurnsStart) {
    SetHand("a1 b1 a1 c1");
    // Undo goes back to what was stored when the turn began. The hand was laid after that, so the
    // turn is begun again to store this one.
    Send(Event_Battle_BeginTeamTurn, CharacterGroupID::Ally);
    const int gauge = battle.Ally(0)->AwakenGage;
    EXPECT_FALSE(IsShown("ResetButton"));
    // Taking b1 away brings the two a1 together, so undo has to reverse a merge as well as a
    // played card.
    TapCard(1);
    EXPECT_EQ(ReadHand(), "a2 c1");

    Tap("ResetButton");
    battle.PlayUntil(Event_Battle_EndedCardReset);
    EXPECT_EQ(ReadHand(), "a1 b1 a1 c1");
    EXPECT_EQ(battle.Ally(0)->AwakenGage, gauge);
    EXPECT_FALSE(IsShown("Slot1/Card"));
    EXPECT_FALSE(IsShown("ResetButton"));
    // The hand must accept cards again after an undo, starting at the first slot.
    TapCard(3);
    EXPECT_TRUE(IsShown("Slot1/Card"));
}

TEST_F(Hand, ACardTappedRightAfterUndoIsNotPlayed) {
    SetHand("a1 b1 c1 d1 a1");
    Send(Event_Battle_BeginTeamTurn, CharacterGroupID::Ally);
    // Three of the four slots are filled, so one more card accepted during the undo would complete
    // the row and send the ready message.
    for (int slot = 0; slot < 3; ++slot) TapCard(0);
    FindActive("AllySlots")->GetComponent<UIBattleCardSlotController_Zovurari>()->OnClickReset();
    // In the same frame as the undo, before the cards are back in place.
    TapByCode(0);
    battle.PlayUntil(Event_Battle_EndedCardReset);
    StepSeconds(1);
    EXPECT_EQ(ReadHand(), "a1 b1 c1 d1 a1");
    EXPECT_EQ(battle.bus.Count(Event_Battle_SeletAllSkillCards_Ready), 0);
}

TEST_F(Hand, TheLastSlotTakesOneCardAndTheOtherStays) {
    SetHand("a1 b1 c1 d1 a2");
    for (int slot = 0; slot < 3; ++slot) TapCard(0);
    // What is left is "d1 a2", and this is a2. The data is taken before the tap, while the place
    // in the list still points to it.
    const auto chosen = PlayersHand()->ActiveCardList()[1]->CardData; // by the automatic play
    TapByCode(0);
    // Has to be announced before the message that causes it. The tapped d1 took the last slot in
    // this frame, so the search for a free one yields -1 and a2 stays in the hand.
    ExpectError("EmptySlotIndex:-1");
    Send(Event_Battle_SelectionCard, chosen);
    StepFrames();
    EXPECT_EQ(ReadHand(), "a2");
}

TEST_F(Hand, AHeldCardIsExplainedAndNotPlayed) {
    SetHand("a2 b1");
    PressOn(CardAt(0));
    // The window opens somewhere between 0.3 and 0.6 seconds of holding, so a short press still
    // counts as a tap.
    StepSeconds(0.3f);
    EXPECT_FALSE(IsShown("CardInfo/Window"));
    StepSeconds(0.3f);
    EXPECT_THAT(TextOf("SkillExplanationText"), Not(HasSubstr("@")));
    ReleasePointer();
    StepFrames(3);
    EXPECT_FALSE(IsShown("CardInfo/Window"));
    EXPECT_EQ(ReadHand(), "a2 b1");
}

TEST_F(Hand, ACardForOneHeroAsksForALivingOne) {
    battle.Ally(1)->ForceDeath();
    // The death sets off a deal. Laying the hand earlier would let that deal add cards to it.
    battle.PlayUntil(Event_Battle_EndedCardIssue);
    SetHand("D1 a1");
    TapCard(0);
    // The buttons count from 1 and the heroes from 0, so Hero2 is the dead Ally(1), and Hero3
    // below gives slot index 2.
    EXPECT_FALSE(IsShown("TargetSelection/Hero2"));
    Tap("TargetSelection/Close");
    StepFrames(3);
    EXPECT_EQ(ReadHand(), "D1 a1");

    TapCard(0);
    // The key closes the question and goes no further, or the pause screen would open as well.
    PressKey(KeyCode::Escape);
    StepSeconds(0.5f);
    EXPECT_FALSE(IsShown("TargetSelection/Close"));
    EXPECT_EQ(battle.bus.Count(Show_Battle_Pause), 0);

    TapCard(0);
    Tap("TargetSelection/Hero3");
    StepFrames(4);
    EXPECT_EQ(ReadHand(), "a1");
    EXPECT_EQ(battle.bus.Last(Event_Battle_SelectionCard).As<Data_Card>()->TargetCharacter->SlotIndex, 2);
}

TEST_F(Hand, ACardIsAimedOnceAndBeforeAnotherIsTapped) {
    SetHand("D1 a1");
    TapByCode(0);
    const auto question = FindActive("TargetSelection");
    ASSERT_TRUE(IsShown("TargetSelection/Close"));
    battle.bus.Clear();
    // Both answers arrive in one frame, before the question can disappear. Only the first may
    // count, so hero 1 is the target and just one slot is filled.
    for (const int hero : {1, 2}) question->GetComponent<UIBattleTargetSelection>()->OnClickSlot(hero);
    StepFrames(3);
    EXPECT_EQ(battle.bus.Count(Event_Battle_SelectionCard), 1);
    EXPECT_EQ(battle.bus.Last(Event_Battle_SelectionCard).As<Data_Card>()->TargetCharacter->SlotIndex, 1);
    EXPECT_TRUE(IsShown("Slot1/Card"));
    EXPECT_FALSE(IsShown("Slot2/Card"));
}

TEST_F(Hand, ACardStaysLockedUntilTheLastConditionAgainstItEnds) {
    // Sealing before the hand is laid checks that a card made later starts out locked, not just
    // those present when the seal is cast.
    Seal(0, "first");
    SetHand("a1 A1 b1"); // made under the first seal
    Seal(0, "second");
    const auto locks = [] {
        std::vector<bool> locked;
        for (const auto& card : PlayersHand()->ActiveCardList())
            if (card) locked.push_back(card->IsLock());
        return locked;
    };
    // The seal blocks attacks, so it locks a1 but neither the hero's other skill nor another
    // hero's card.
    EXPECT_THAT(locks(), ElementsAre(true, false, false));
    TapCard(0);
    EXPECT_EQ(ReadHand(), "a1 A1 b1");

    const auto seals = battle.bus.Payloads(Event_Battle_ConditionAppy);
    // Of the last two conditions applied this is the older, "first". A lock that simply went off
    // with any ending seal would open the card here, while "second" still holds.
    Send(Event_Battle_ConditionUnapplied, seals[seals.size() - 2]);
    EXPECT_THAT(locks(), ElementsAre(true, false, false));
    Send(Event_Battle_ConditionUnapplied, seals.back());
    TapCard(0);
    EXPECT_EQ(ReadHand(), "A1 b1");
}

TEST_F(Hand, ADeathTakesItsCardsEvenFromUnderTheFingerAndLeavesAPlayableHand) {
    // With b1 and b2 gone, a3 and c3 are what must survive, and neither can merge with a newly
    // dealt card.
    SetHand("b1 a3 b2 c3");
    PressOn(CardAt(0));
    MovePointer({-45, 0}, 10);
    battle.Ally(1)->ForceDeath();
    battle.PlayUntil(Event_Battle_EndedCardIssue);
    ReleasePointer();
    EXPECT_THAT(ReadHand(), StartsWith("a3 c3"));
    EXPECT_THAT(ReadHand(), Not(testing::ContainsRegex("[bB]")));
    // Two cards for each of the three living heroes.
    EXPECT_EQ(CountCards(), 6);
    // The drag ends once, although both the death and the release could end it. A second end, or
    // none, could leave the hand unable to take the next tap.
    EXPECT_EQ(battle.bus.Count(Event_Battle_EndCardMove), 1);
    TapCard(0);
    EXPECT_TRUE(IsShown("Slot1/Card"));
}

TEST_F(Hand, TheRowShrinksWithTheTeamAndGrowsAgainWithACondition) {
    const auto slotsOfNextTurn = [] {
        // The row takes its new length when a turn of the allies begins, so it is counted after
        // that message.
        Send(Event_Battle_BeginTeamTurn, CharacterGroupID::Ally);
        return CountSlots();
    };
    battle.Ally(3)->ForceDeath();
    battle.PlayUntil(Event_Battle_EndedCardIssue);
    EXPECT_EQ(slotsOfNextTurn(), 3);
    // Three living heroes give 3 slots, and a first bonus of 3 makes 6. The second would make 9,
    // but the row stops at 8.
    for (const auto [hero, slots] : {std::pair(0, 6), {1, 8}}) {
        const auto target = battle.Ally(hero);
        Apply(
            New<Msg_BattleCharacterCondition_Rule>("", Type_Condition::card_select_add, target, target, false, 3, ""));
        EXPECT_EQ(slotsOfNextTurn(), slots);
    }
}

TEST_F(Hand, AConditionChangesTheRanksOfAHerosOrdinaryCardsAndMergesThem) {
    SetHand("a3 a2 A1 a! b2");
    // For hero a, a3 falls to a2 and a2 to a1, and the two then merge back into a3. A1 cannot fall
    // below 1, a! has no rank to lose, and b2 belongs to another hero.
    ChangeRanks(battle.Ally(0), Type_Condition::skill_rank_down, 1);
    StepSeconds(0.5f);
    EXPECT_EQ(ReadHand(), "a3 A1 a! b2");
}

TEST_F(Hand, AnAwakeningCardThatAStunWastesIsDealtAgain) {
    const auto hero = battle.Ally(0);
    // The gauge is filled by hand because SetHand only lays the card. The stunned hero never gets
    // to play it, so the gauge stays full and earns another.
    hero->AwakenGage = hero->MaxAwakenGage;
    SetHand("a! b1");
    TapCard(0);
    Apply(New<Msg_BattleCharacterCondition_Control>("", Type_Condition::stun, hero, hero, 1, ""));
    Send(Event_Battle_AutoPlay, true);
    battle.PlayUntil(Event_Battle_BeginTeamTurn);
    EXPECT_THAT(ReadHand(), HasSubstr("a!"));
}

TEST_F(Hand, RulesEnlargeTheHandAndTheGauge) {
    const auto hero = battle.Ally(0);
    // One hero is left, so the base hand is two cards and the bonus of 5 gives seven. The gauge
    // likewise grows from 5 to 10.
    for (const int other : {3, 2, 1}) battle.Ally(other)->ForceDeath();
    StepSeconds(2);
    for (const Type_Condition rule : {Type_Condition::card_carry_add, Type_Condition::awaken_gage_max_add})
        Apply(New<Msg_BattleCharacterCondition_Rule>("", rule, hero, hero, true, 5, ""));
    EXPECT_EQ(hero->MaxAwakenGage, 10);
    Pass();
    battle.PlayUntil(Event_Battle_BeginTeamTurn);
    EXPECT_EQ(CountCards(), 7);
}

TEST_F(Hand, WhatAMonsterHasChosenChangesRankAndIsLostToAStun) {
    // The monsters choose before the player moves, and the message carries the very card they will
    // play, so its rank can be watched on this object.
    const auto card = battle.bus.Payloads(Event_Battle_MonsterSelectionCard).front().As<Data_Card>();
    const auto monster = card->Character;
    ChangeRanks(monster, Type_Condition::skill_rank_up, 5);
    // Raised by 5 but held at the highest rank.
    EXPECT_EQ(card->Rank, 3);

    Apply(New<Msg_BattleCharacterCondition_Control>("", Type_Condition::stun, monster, monster, 1, ""));
    EXPECT_GE(battle.bus.Count(Event_Battle_MonsterUnselectionCard), 1);
    Pass();
    // The player's own empty choice went out in Pass(), so the next one is the monsters', which
    // the group check confirms.
    battle.PlayUntil(Event_Battle_SelectAllSkillCards);
    const auto chosen = battle.bus.Last(Event_Battle_SelectAllSkillCards).As<Msg_BattleSeletAllSkillCards>();
    EXPECT_EQ(chosen->GroupID, CharacterGroupID::Monster);
    EXPECT_FALSE(chosen->SelectionCardList.Exists([&](const auto& one) { return one->Character == monster; }));
}

TEST_F(Hand, TheAISpendsASlotOnBringingTwinsTogetherOrLeavesItBlank) {
    using enum BoltMacro_Func_AI::SlotType;
    const auto ai = CreateAI();
    // A script with a single handler replaces the AI's usual graph, so just this one way of
    // filling a slot is at work.
    ai->GetComponent<GraphRunner>()->SetGraph(
        New<TextAsset>("function On.Play_FillCardSlots() self:FillSlot_MoveOrBlank() end"), ai);
    const struct {
        const char* before;
        const char* after;
        BoltMacro_Func_AI::SlotType answer;
    } cases[] = {{"a1 b1 c1 a1 b3", "a2 b1 c1 b3", Move}, {"a3 b! a1 b! A1", "a3 b! a1 b! A1", Blank}};
    for (const auto& [before, after, answer] : cases) {
        SetHand(before);
        std::vector<BoltMacro_Func_AI::SlotType> answers;
        // In the first hand the twins a1 are moved together. In the second a3 is already full, the
        // awakening cards do not merge and A1 is another skill, so no move helps and the slot is
        // left blank.
        ai->RequestFillSlot(0, {ai, [&](auto type, int, const auto&, const auto&) { answers.push_back(type); }});
        StepSeconds(0.5f);
        EXPECT_EQ(ReadHand(), after);
        EXPECT_THAT(answers, ElementsAre(answer));
    }
}

TEST_F(Hand, TheAITakesItsBestCardAndAimsItAnewByTheSameRule) {
    using enum Type_AIMacro_SkillCondition;
    const auto ai = CreateAI();
    const auto weakest = battle.Monster(1);
    // With 1 HP this monster is surely the one that a search for the lowest HP finds.
    weakest->Data->CurrentHp = 1;
    const auto target = ai->GetTarget(Type_AIMacro_Target::Enemy, Type_AIMacro_Condition::HPRate, 10000,
                                      Type_AIMacro_TargetSelection::HPLower, false, false);
    const auto best = [&](const Ref<BoltMacro_Data_Target>& aim) {
        const auto card = ai->GetSkillCard(aim, attack, awaken_attack, none, none, none);
        return card ? PlayersHand()->ActiveCardList().IndexOf(card->SkillCard) : -1;
    };
    SetHand("a3 b1 a!");
    // The awakening card at place 2 goes before even a rank 3 card.
    EXPECT_EQ(best(target), 2);
    SetHand("a1 b2 a2");
    // Attack cards have no use for an ally as the target, so no card is found.
    EXPECT_EQ(best(New<BoltMacro_Data_Target>(battle.Ally(0))), -1);
    EXPECT_EQ(best(target), 1);

    const auto hand = PlayersHand()->ActiveCardList();
    // The chosen card remembers the rule it was aimed by. Aiming again finds the same monster
    // until it sneaks, then another; a1 was never chosen, so it has no rule and gets no target.
    EXPECT_EQ(ai->GetTarget(hand[1]->CardData)->Character(), weakest);
    Apply(New<Msg_BattleCharacterCondition_Posture>("", Type_Condition::sneak, weakest, weakest, 0, 2, ""));
    EXPECT_NE(ai->GetTarget(hand[1]->CardData)->Character(), weakest);
    EXPECT_FALSE(ai->GetTarget(hand[0]->CardData));
}

TEST_F(Hand, ADealAfterADeathDoesNotStartASecondTurn) {
    battle.SetAutoPlay(true);
    // Goes on until the deal now starting is the monsters', as told by the group in the message.
    // The player's hand is then dealt in the middle of it, so two deals end but just one turn may
    // begin.
    do battle.PlayUntil(Event_Battle_BeginCardIssue);
    while (battle.bus.Last(Event_Battle_BeginCardIssue).As<int>() != CharacterGroupID::Monster);
    battle.SetAutoPlay(false);
    battle.bus.Clear();
    PlayersHand()->IssueAddCards(1, nullptr);
    StepSeconds(3);
    EXPECT_EQ(battle.bus.Count(Event_Battle_BeginTeamTurn), 1);
}

TEST_F(Hand, ANewHandIsPaidForKeepsAwakeningCardsAndIsHadThreeTimes) {
    SetHand("a3 a! a3");
    const auto tapRedeal = [&] {
        // Clears the bus so that the counts and the last packet belong to this attempt and not to
        // an earlier one.
        battle.bus.Clear();
        Tap("Redeal");
        StepSeconds(0.6f);
    };
    const auto payWithDiamonds = [&] {
        tapRedeal();
        Tap("YesButton");
        StepSeconds(0.6f);
        return battle.bus.Last(Request_Net_Packet).As<Network::Packet_ItemUse>();
    };

    user->Diamond = 0;
    // Without diamonds no packet is sent, so the last one is null and the dialog about the lack
    // appears instead.
    EXPECT_FALSE(payWithDiamonds());
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowDialog_LackDiamond), 1);
    PressKey(KeyCode::Escape);
    StepSeconds(1);

    user->Diamond = 1;
    // A refused request leaves the hand as it was and does not use up one of the three turns, as
    // the loop below still succeeds three times.
    Send(Response_Net_Error, payWithDiamonds());
    StepSeconds(1);
    EXPECT_EQ(ReadHand(), "a3 a! a3");
    EXPECT_EQ(GameAnalyticsManager::Instance()->Request_ItemID, 3000) << "the answer is reported by it";

    for (int use = 0; use < 3; ++use) {
        Deliver(payWithDiamonds(), R"({"cash": 9, "items": []})");
        battle.PlayUntil(Event_Battle_ReceiveCardAgainEnd);
        // The rank 3 cards are replaced and the awakening card moves to the front, with the hand
        // filled up to eight.
        EXPECT_THAT(ReadHand(), StartsWith("a!"));
        EXPECT_EQ(CountCards(), 8);
    }
    tapRedeal();
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowToast), 1);
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowDialog_YesNo), 0);
}

TEST_F(Hand, NoNewHandIsHadOnceASlotIsUsed) {
    // A blank already counts as a used slot. Tapping it again frees the slot, and a new hand may
    // be bought once more.
    Tap("Slot2/Place");
    StepFrames(2);
    Tap("Redeal");
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowToast), 1);
    Tap("Slot2/Place");
    StepSeconds(0.6f);
    Tap("Redeal");
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowDialog_YesNo), 1);
}

TEST_F(Hand, AutomaticPlaySwitchedOnAndOffInAHurryFillsEachSlotOnce) {
    for (int round = 0; round < 8; ++round) {
        // The last round switches it off, so the switch below starts from a half-filled row with
        // earlier starts behind it. If any of those still ran, the ready message would come more
        // than once.
        battle.SetAutoPlay(round % 2 == 0);
        StepFrames(5);
    }
    battle.SetAutoPlay(true);
    battle.PlayUntil(Event_Battle_BeginTeamAction);
    EXPECT_EQ(battle.bus.Count(Event_Battle_SeletAllSkillCards_Ready), 1);
}

TEST_F(Hand, TheTutorialTakesOnlyTheDragThatItAsksFor) {
    SetHand("b1 c2 a1 d1 c1");
    PlayTutorialStep("stage2_dragcard");
    // A tap and two drags to other places are turned away without a trace. Just the drag of c2 to
    // place 3 is taken, where it meets c1 and becomes c3.
    TapCard(1);
    DragCard(4, 2);
    DragCard(1, 2);
    EXPECT_EQ(ReadHand(), "b1 c2 a1 d1 c1");
    EXPECT_EQ(battle.bus.Count(Event_Battle_MoveCard), 0);

    DragCard(1, 3);
    EXPECT_EQ(ReadHand(), "b1 a1 d1 c3");
    EXPECT_EQ(battle.bus.Count(Call_Tutorial_Next), 1);
}

TEST(HandInAHurry, NoTapOrDragStopsTheBattle) {
    LogInOffline();
    for (int seed = 1; seed <= 3; ++seed) {
        SCOPED_TRACE(seed);
        // With a fixed seed a failure can be repeated, and the trace says which seed it was.
        Random::Seed(seed);
        Battle battle(TeamOf({1, 2, 3, 4}, 4, 1), 1022);
        battle.PlayToPlayersTurn();
        for (int move = 0; move < 700 && !battle.bus.Count(Event_Battle_BeginFinishAction); ++move) {
            // Anywhere on the slots, the undo button and the hand.
            PressAt({Random::Range(20.0f, 1150.0f), Random::Range(20.0f, 170.0f)});
            if (Random::Range(0, 4) == 0) MovePointer({Random::Range(-300.0f, 300.0f), 0}, Random::Range(1, 16));
            ReleasePointer();
            if (Random::Range(0, 40) == 0) battle.SetAutoPlay(Random::Range(0, 3) == 0);
            StepFrames(Random::Range(0, 8));
        }
        // If the taps did not finish the battle, it must still be able to run to its end from
        // whatever state they left.
        if (!battle.bus.Count(Event_Battle_BeginFinishAction)) battle.PlayOut();
        EXPECT_GT(battle.bus.Count(Event_Battle_UseCard), 0);
    }
}

TEST(HandOfTheDream, IsDealtAsScripted) {
    LogInOffline();
    Battle battle(TeamOf({13, 27, 30, 34}, 3), 1022);
    battle.PlayToPlayersTurn();
    // Empties the hand so that what is read afterwards comes from the script alone.
    SetHand("");
    Send(Call_Tutorial_CardIssue);
    battle.PlayUntil(Event_Battle_EndedCardIssue);
    EXPECT_EQ(ReadHand(), "a1 B1 c2 D1 A1 b1 c1 C1");

    Send(Event_Battle_FullAwakenPoint, battle.Ally(0));
    Send(Call_Tutorial_ReadyAwakeCard);
    // The awakening card replaces B1 in its place instead of joining the front, and the rest keep
    // their order.
    EXPECT_EQ(ReadHand(), "a1 a! c2 D1 A1 b1 c1 C1");
}

TEST(HandOfAnUnknownStrategy, PlaysAllTheSame) {
    LogInOffline();
    // Stored before the battle is built, so that it is in force from the first turn.
    SaveManager::SetInt(SaveManager::Key::InGame_AI, 7);
    Battle battle(TeamOf({1, 2, 3, 4}, 30), 1011);
    EXPECT_TRUE(battle.PlayOut());
}

} // namespace
