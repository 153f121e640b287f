/*
 * Drives a live battle through single fighter behaviours: gauge points, poses, dashes, aiming,
 * provocation and death. The fixture logs in, builds the battle and plays on to the player's turn,
 * so each test starts where cards and taps are accepted. A test then sends messages or calls a
 * fighter directly, lets frames or seconds pass, and reads the outcome from the fighter itself or
 * from the messages that the battle's bus has recorded. That waiting matters, because a message's
 * effect may show only some frames later.
 */
#include "engine/anim/Skeleton.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/player/characters/Data_Character.h"
#include "tests/support/Battle.h"
#include "tests/support/Frames.h"
#include "tests/support/Pictures.h"
#include "tests/support/Session.h"
#include "tests/support/Taps.h"

using enum MessageID;
using State = BattleCharacter::State;

namespace {

class Fighters : public testing::Test {
protected:
    Fighters() {
        battle.PlayToPlayersTurn();
        StepSeconds(2);
    }

    static Ref<Data_Card> CardOf(const Ref<BattleCharacter>& fighter, int rank = 1, int skillIndex = 0) {
        const auto card = New<Data_Card>(fighter, fighter->Data->GetSkillDataByIndex(skillIndex));
        card->Rank = rank;
        return card;
    }

    // The fighter stands in as both parties of the condition. The message takes the same route as
    // in play, and the two frames give its effect time to show before the caller looks.
    static void Put(Type_Condition type, const Ref<BattleCharacter>& fighter) {
        const auto mix = New<Msg_BattleCharacterCondition_Mix>("", type, fighter, fighter, 4, "", "", "", "");
        mix->Add(type, 0);
        Send(Call_Battle_SetCharacterContition, mix->ConditionDataList.First());
        StepFrames(2);
    }

    static void Move(MessageID whereTo, const Ref<BattleCharacter>& who, const Ref<BattleCharacter>& target,
                     Type_MoveAnimationType how = Type_MoveAnimationType::Dash, float pxPerSecond = 1500) {
        const auto move = New<Msg_BattleCharacterMoveToTarget>();
        move->AnimationType = how;
        move->MoveCharacter = who;
        move->TargetCharacter = target;
        move->PxPerSecond = pxPerSecond;
        // This distance is in pixels: the dash test expects 100 of them to leave a gap of 1 world
        // unit.
        move->DistanceFromTarget = 100;
        Send(whereTo, move);
    }

    /// Whether exactly one more dash is reported as over.
    bool Arrives() {
        // Counting from here keeps earlier dashes out. The match is exact, so an end reported
        // twice fails just like one that never comes within the two seconds.
        const int before = battle.bus.Count(Event_Battle_CharacterAttackDashEnd);
        StepSeconds(2);
        return battle.bus.Count(Event_Battle_CharacterAttackDashEnd) == before + 1;
    }

    void Play(const List<Ref<Data_Card>>& cards) {
        const auto selection = New<Msg_BattleSeletAllSkillCards>();
        selection->GroupID = CharacterGroupID::Ally;
        selection->SelectionCardList = cards;
        Send(Event_Battle_SelectAllSkillCards, selection);
    }

    List<Ref<Msg_BattleSkill>> PlayedSkills() const {
        List<Ref<Msg_BattleSkill>> skills;
        for (const Any& skill : battle.bus.Payloads(Event_Battle_ActionSkill)) skills.Add(skill.As<Msg_BattleSkill>());
        return skills;
    }

    static Vector3 PlaceOf(const Ref<BattleCharacter>& fighter) { return fighter->GetTransform()->GetPosition(); }

    static Vector2 OnScreen(const Ref<BattleCharacter>& fighter) {
        return Camera::GetMain()->WorldToScreen(PlaceOf(fighter) + Vector3{0, 0.3f});
    }

    // Yields null both when the last target message carries nobody and when it has no target
    // payload, so a test can treat "let go" and "never aimed" alike.
    Ref<BattleCharacter> Aim() const {
        StepFrames(2);
        const auto aim = battle.bus.Last(Event_Battle_SetTarget).As<Msg_BattleTarget>();
        return aim ? aim->Target : nullptr;
    }

    // Declared ahead of the battle because members are built in order: the login has to be done
    // before the Battle constructor runs.
    Ref<Data_User> user = LogInOffline();
    Battle battle{TeamOf({1, 0, 3, 4}, 3), 1012};
};

} // namespace

TEST_F(Fighters, TheGaugeFillsByRankAndMergesAndAResetTakesMovedPointsBack) {
    const auto hero = battle.Ally(0);
    // Starting from an empty gauge, the rank 3 card and one merge make 3 + 1 = 4. The card of the
    // other ally must add nothing to this hero.
    hero->ResetAwakenPoint();
    Send(Event_Battle_UseCard, CardOf(hero, 3));
    Send(Event_Battle_IssueSkillCardSum, CardOf(hero));
    Send(Event_Battle_UseCard, CardOf(battle.Ally(1), 3));
    EXPECT_EQ(hero->AwakenGage, 4);

    // Three merges on top of 4 would give 7, but the gauge stops at 6, and being full is announced
    // once, not again for the surplus merge.
    for (int merge = 0; merge < 3; ++merge) Send(Event_Battle_MoveSkillCardSum, CardOf(hero));
    EXPECT_EQ(hero->AwakenGage, 6);
    EXPECT_EQ(std::ranges::count(battle.bus.Payloads(Event_Battle_FullAwakenPoint), Any(hero)), 1);

    // Only the points really gained by moving go back: 6 - 2 = 4. Subtracting one for each of the
    // three moves would wrongly end at 3.
    Send(Event_Battle_ResetCardList);
    EXPECT_EQ(hero->AwakenGage, 4);
    EXPECT_EQ(battle.bus.Last(Event_Battle_FullCancelAwakenPoint), Any(hero));

    const auto monster = battle.Monster(0);
    Send(Event_Battle_IssueSkillCardSum, CardOf(monster));
    EXPECT_EQ(monster->AwakenGage, 0);
}

TEST_F(Fighters, ConditionsHoldTheirPoses) {
    const auto hero = battle.Ally(0).As<BattleCharacterSpine>();
    // Knocks the fighter into its damage state and waits until that has played out, so the name
    // returned is the pose it settles back into.
    const auto flinch = [&] {
        hero->ChangeState(State::Damage);
        StepSeconds(1.5f);
        return hero->CurrentAnimationName;
    };
    EXPECT_EQ(flinch(), "Stand");
    Put(Type_Condition::stun, hero);
    EXPECT_EQ(flinch(), "Condition");
    hero->RemoveCondition(Type_Condition::stun);

    Put(Type_Condition::provocation, hero);
    EXPECT_EQ(flinch(), "RSkill_Play");
    // Provocation has a closing animation of its own, which starts at once on removal and only
    // then gives way to standing.
    hero->RemoveCondition(Type_Condition::provocation);
    EXPECT_EQ(hero->CurrentAnimationName, "RSkill_End");
    StepSeconds(1.5f);
    EXPECT_EQ(hero->CurrentAnimationName, "Stand");

    Put(Type_Condition::freezing, hero);
    flinch();
    // Here the state is checked instead of the animation: a hit must not push the fighter out of
    // Freezing.
    EXPECT_EQ(hero->CurrentState, State::Freezing);
}

TEST_F(Fighters, OneThatIsFrozenWithItsLastBlowStillFalls) {
    const auto monster = battle.Monster(0);
    monster->Data->CurrentHp = 0;
    Put(Type_Condition::freezing, monster);
    monster->CheckDead();
    monster->ChangeState(State::Die);
    // A forced change to Stand and a new animation both arrive after the fall has begun. Neither
    // may call it off, or the monster would stay on the field with no health.
    monster->ChangeState(State::Stand, true);
    monster->PlayAnimation("Skill_1");
    // The reference tests false once the fighter has been destroyed, so this waits for the removal
    // itself, and the count below makes sure the death was reported once.
    EXPECT_TRUE(StepUntil([&] { return !monster; }, 3));
    EXPECT_EQ(battle.bus.Count(Event_Battle_DeadMonster), 1);
}

TEST_F(Fighters, EveryDashComesToItsEnd) {
    const auto hero = battle.Ally(0);
    const auto monster = battle.Monster(0);
    const Vector3 home = PlaceOf(hero);
    using enum Type_MoveAnimationType;

    // Each way of moving is tried with a normal distance, with none left to cover and with a speed
    // of 0. The last two give no usable travel time, yet whoever waits for the end message must
    // still get it.
    for (const auto how : {Dash, DashRun}) {
        Move(Call_Battle_CharacterMoveToTarget, hero, monster, how);
        EXPECT_TRUE(Arrives());
        EXPECT_NEAR(PlaceOf(hero).x, PlaceOf(monster).x - 1, 0.001f) << "in front of one who faces left";
        Move(Call_Battle_CharacterMoveToTarget, hero, monster, how);
        EXPECT_TRUE(Arrives()) << "to where it stands";
        Move(Call_Battle_CharacterMoveToOriginalSpot, hero, nullptr, how, 0);
        EXPECT_TRUE(Arrives()) << "without a speed";
        EXPECT_NEAR((PlaceOf(hero) - home).Length(), 0, 0.001f);
    }

    Move(Call_Battle_CharacterMoveToTarget, monster, hero);
    StepFrames(3);
    // The hit lands three frames into the dash. The monster must still end up 1 unit in front of
    // the hero, not at the spot where it was struck.
    monster->ChangeState(State::Damage);
    EXPECT_TRUE(Arrives()) << "cut off by a hit";
    EXPECT_NEAR(PlaceOf(monster).x, home.x + 1, 0.001f);
}

TEST_F(Fighters, AHexHidesBothBodiesBehindAFrogAndAFurtherBodyGoesWithItsMaster) {
    const auto moss = battle.Ally(2);
    const auto moth = moss->SubCharacter1;
    ASSERT_TRUE(moth);
    EXPECT_EQ(moth->GetGameObject()->GetName(), "Ally3_Sub1");
    EXPECT_NEAR((PlaceOf(moth) - PlaceOf(moss) - Vector3{0, 0, -0.01f}).Length(), 0, 0.001f);

    const auto hero = battle.Ally(0);
    const auto body = hero->CharacterTransform()->GetComponent<Skeleton>();
    Put(Type_Condition::hax, hero);
    // Fading to opaque white while hexed must not bring the hidden body back: its alpha is still 0
    // a second later, long after the 0.1 s fade.
    hero->SetColor(Color::White, 0.1f);
    StepSeconds(1);
    TakePicture("battle-hex");
    EXPECT_EQ(body->GetColor().a, 0);
    hero->RemoveCondition(Type_Condition::hax);
    EXPECT_EQ(body->GetColor().a, 1);

    // Only the master is killed; the second body has to vanish as a consequence.
    moss->ForceDeath();
    EXPECT_TRUE(StepUntil([&] { return !moth; }, 3));
}

TEST_F(Fighters, ATapAimsAndASecondOneLetsGo) {
    const auto monster = battle.Monster(0);
    TapAt(OnScreen(battle.Ally(0)));
    EXPECT_FALSE(Aim());
    TapAt(OnScreen(monster));
    EXPECT_EQ(Aim(), monster);
    StepSeconds(0.5f);
    TakePicture("battle-aim");
    TapAt(OnScreen(monster));
    EXPECT_FALSE(Aim());
    EXPECT_FALSE(monster->TargetMarkObject->IsActive());

    // Aiming first shows that sneak drops an aim already held; the tap after it shows that no new
    // one can be taken.
    TapAt(OnScreen(monster));
    Put(Type_Condition::sneak, monster);
    EXPECT_FALSE(Aim());
    TapAt(OnScreen(monster));
    EXPECT_FALSE(Aim());
}

TEST_F(Fighters, ATapOnAScreenAimsAtNobodyBelowIt) {
    // The point is worked out before anything covers the field, and the same point is tapped under
    // the pause screen and under the popup.
    const Vector2 monster = OnScreen(battle.Monster(0));
    Send(Show_Battle_Pause);
    StepSeconds(1);
    TapAt(monster);
    EXPECT_FALSE(Aim());
    OpenPopup(WindowUIName::Setting);
    StepSeconds(1);
    TapAt(monster);
    EXPECT_FALSE(Aim());
}

TEST_F(Fighters, AProvokerDrawsAttacksUntilItFalls) {
    const auto provoker = battle.Monster(1);
    const auto other = battle.Monster(0);
    Put(Type_Condition::provocation, provoker);
    TapAt(OnScreen(other));
    EXPECT_EQ(Aim(), provoker);

    const auto card = CardOf(battle.Ally(0));
    // The card names the other monster on purpose, so the skill's final target proves that
    // provocation also redirects cards whose target was already chosen.
    card->TargetCharacter = other;
    // With 1 health and no resistance the single card is meant to finish the provoker, which the
    // last part of the test depends on.
    provoker->Data->CurrentHp = 1;
    provoker->Data->SetCurrentStat(Type_Attribution::Resist, 0);
    Play({card});
    battle.PlayToPlayersTurn();
    EXPECT_EQ(PlayedSkills().First()->Target, provoker);

    StepSeconds(2);
    TapAt(OnScreen(other));
    EXPECT_EQ(Aim(), other);
}

TEST_F(Fighters, ADeathInThePauseBeforeACardCostsOnlyThatFightersCards) {
    const auto first = battle.Ally(0);
    const auto second = battle.Ally(1);
    const auto stunned = battle.Ally(2);
    Put(Type_Condition::stun, stunned);
    Play({CardOf(first), CardOf(second), CardOf(first), CardOf(stunned)});
    // Four frames are enough for the turn to start but not for the first card to be played, so the
    // death falls into the pause before it.
    StepFrames(4);
    first->ForceDeath();

    battle.PlayUntil(Event_Battle_EndTeamAction);
    // Of the four cards, the two of the dead fighter are removed and the other two are used. Just
    // one of those becomes a skill, since the stunned fighter's card is spent without an action.
    ASSERT_EQ(PlayedSkills().Count(), 1);
    EXPECT_EQ(PlayedSkills().First()->Character, second);
    EXPECT_EQ(battle.bus.Count(Event_Battle_RemoveCard), 2);
    EXPECT_EQ(battle.bus.Count(Event_Battle_UseCard), 2) << "a stunned fighter spends its card";
}
