/*
 * Plays skills in whole battles and judges them by what they leave behind: health, conditions,
 * positions and the messages on the bus. A test logs in, builds a battle from a team and a stage,
 * plays on to the players' turn, sets up health and conditions, and only then plays a card or
 * turns on automatic play. It then steps the game until a given message arrives. One table covers
 * the demo skills one by one, the DemoGraphs tests cover leaders, bosses and automatic play, and
 * the Skills fixture offers a ready battle in which the graph of one skill can be replaced.
 */
#include "engine/Engine.h"
#include "engine/files/TextAsset.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/skills/BoltMacro_Func_AI.h"
#include "game/battle/skills/BoltMacro_Func_Skill.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterTeam.h"
#include "game/core/SaveManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "tests/support/Battle.h"
#include "tests/support/Fighting.h"
#include "tests/support/Game.h"
#include "tests/support/Hands.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Pictures.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

using enum MessageID;
using enum Type_Condition;

namespace {

// Stages, by their first waves.
constexpr int TwoSlimes = 1012;
constexpr int GolemFloor = 50030;

// Puts a condition on a fighter by message, with the fighter as its own source. Stun, hax and
// freezing travel as control conditions, which carry no value, so the value is dropped for them.
// With none nothing is sent, which lets a table of cases say "no condition".
void Afflict(const Ref<BattleCharacter>& fighter, Type_Condition type, int value = 0) {
    if (type == stun || type == hax || type == freezing)
        Send(Call_Battle_SetCharacterContition,
             New<Msg_BattleCharacterCondition_Control>("", type, fighter, fighter, 2, ""));
    else if (type != none)
        Send(Call_Battle_SetCharacterContition,
             New<Msg_BattleCharacterCondition_Posture>("", type, fighter, fighter, value, 2, ""));
}

/// Counts the fighters whose health has left the 5000 that they began with, in this direction.
int CountChanged(const List<Ref<BattleCharacter>>& fighters, int sign) {
    // The sign turns the comparison round: with -1 a fighter at 4200 gives 800 and counts as hurt,
    // with 1 a fighter at 5300 gives 300 and counts as healed. One still at 5000 gives 0 and
    // counts in neither direction.
    return fighters.FindAll([&](const auto& one) { return (one->CurrentHp() - 5000) * sign > 0; }).Count();
}

// One row of the table below: the skill to play and what must be true once its action has ended.
struct DemoSkill {
    const char* graph;
    int skillID;
    int hurt;   // of two monsters
    int healed; // of two allies
    // Some fighter on either side must have this at the end; none leaves conditions unchecked.
    Type_Condition leaves;
};

// GoogleTest finds this function by its name and parameter types, and then shows a failing row by
// its graph instead of by its raw bytes.
void PrintTo(const DemoSkill& skill, std::ostream* stream) {
    *stream << skill.graph;
}

class DemoSkills : public testing::TestWithParam<DemoSkill> {};

// Gives each test a fresh battle of three allies against two slimes, already at the players' turn.
// The hero is the first ally, and strike is its skill 101.
class Skills : public testing::Test {
protected:
    Skills() {
        battle.PlayToPlayersTurn();
        hero = battle.Ally(0);
        strike = hero->Data->GetSkillDataByID(101);
    }

    // Replaces the graph of the hero's skill 101 with one whose start handler is the given Lua
    // code. It has to be called before the skill is played. The closing "end" is added on the
    // handler's last line, so that line must not finish with a Lua comment, which would swallow
    // it.
    void Rewrite(const std::string& handler) {
        const auto object = hero->GetSkillObject(101);
        const auto graph = New<TextAsset>("Include 'Moves' function On.SkillStart() " + handler + " end");
        object->GetComponent<GraphRunner>()->SetGraph(graph, object->GetComponent<BoltMacro_Func_Skill>());
    }

    // Plays the strike and waits for the end of the turn, whatever becomes of the graph. The end
    // of the action must have been sent exactly once: none would mean a skill left hanging, two
    // that both the graph and the tidying up had ended it. The count goes back to the last
    // clearing of the bus, so no skill may have ended before this call.
    void ExpectTheTurnToEnd() {
        Play(hero, strike);
        battle.PlayUntil(Event_Battle_EndTurn);
        EXPECT_EQ(battle.bus.Count(Event_Battle_SkillActionEnd), 1);
    }

    // Members are built in the order of their declaration, so the login comes before the battle.
    // Keep these two lines in this order.
    const Ref<Data_User> user = LogInOffline();
    Battle battle{TeamOf({1, 2, 3}, 30), TwoSlimes};
    Ref<BattleCharacter> hero;
    Ref<Data_Skill> strike;
};

} // namespace

TEST_P(DemoSkills, DoWhatTheySayAndLeaveTheFighterWhereItStood) {
    const DemoSkill& expected = GetParam();
    const auto user = LogInOffline();
    // The hundreds of a skill's ID name its hero: 603 gives 6 and 1301 gives 13. IDs from 10000
    // up, such as 100082, do not follow this and are played by hero 6.
    const int heroID = expected.skillID < 10000 ? expected.skillID / 100 : 6;
    // The partner is character 2, or 1 when the hero is already 2, so that nobody stands in the
    // team twice.
    Battle battle(TeamOf({heroID, heroID == 2 ? 1 : 2}, 10), TwoSlimes);
    battle.PlayToPlayersTurn();
    const auto everybody = battle.fighters->GetAllCharacterList();
    // 5000 of 50000 leaves room to fall and to rise, and it is the starting value that
    // CountChanged compares with.
    for (const auto& fighter : everybody) SetHealth(fighter, 5000, 50000);

    const auto actor = battle.Ally(0);
    const Vector3 home = actor->GetTransform()->GetPosition();
    auto skill = actor->Data->GetSkillDataByID(expected.skillID);
    // A hero that does not own the skill, as with 100082, is given one made for the test. SetSkill
    // below runs in both cases.
    if (!skill) skill = New<Data_Skill>(heroID, Type_Skill::Active, expected.skillID, 0, 1, actor->Data);
    actor->SkillController->SetSkill(skill, battle.fighters, actor, true);

    battle.bus.Clear();
    Play(actor, skill, skill->Type == Type_Skill::Active ? 2 : 1);
    // A skill that hurts is awaited by its damage and any other by its condition message. The
    // picture follows 0.12 seconds later, so that it shows the effect.
    battle.PlayUntil(expected.hurt > 0 ? Event_Battle_CharacterSkillDamage : Event_Battle_ConditionAppy);
    StepSeconds(0.12f);
    TakePicture(std::string("skills/") + expected.graph);
    battle.PlayUntil(Event_Battle_SkillActionEnd);

    // Health is compared only after the action has ended, when all the blows of a skill have been
    // dealt. Drain shows both directions at once, with one monster hurt and one ally healed.
    EXPECT_EQ(CountChanged(battle.fighters->GetCharacterList(CharacterGroupID::Monster), -1), expected.hurt);
    EXPECT_EQ(CountChanged(battle.fighters->GetAllyList(), 1), expected.healed);
    EXPECT_TRUE(expected.leaves == none ||
                everybody.Exists([&](const auto& one) { return one->HasCondition(expected.leaves); }));
    // A skill may move its fighter about, but must bring it back; the small margin allows for
    // rounding.
    EXPECT_LT((actor->GetTransform()->GetPosition() - home).Length(), 0.01f);
}

// The empty first argument leaves out the prefix, and the last one names each test after its
// graph. GoogleTest needs these names to be unique and made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, DemoSkills,
                         testing::ValuesIn<std::vector<DemoSkill>>({
                             {"Strike", 101, 1, 0, none},
                             {"Burn", 102, 1, 0, burn_dot},
                             {"Finisher", 103, 1, 0, none},
                             {"Shot", 201, 1, 0, none},
                             {"Weaken", 202, 1, 0, attack_down},
                             {"Nova", 603, 2, 0, none},
                             {"Taunt", 302, 0, 0, provocation},
                             {"Bulwark", 303, 0, 0, shield_damage},
                             {"Poison", 401, 1, 0, poison_dot},
                             {"Heal", 402, 0, 1, none},
                             {"Blessing", 403, 0, 2, recovery_dot},
                             {"Bolt", 501, 1, 0, none},
                             {"Rally", 502, 0, 0, attack_up},
                             {"Anthem", 503, 0, 0, critical_up},
                             {"Storm", 601, 2, 0, none},
                             {"Freeze", 602, 1, 0, freezing},
                             {"Sweep", 702, 2, 0, none},
                             {"Drain", 801, 1, 1, none},
                             {"Stun", 1301, 1, 0, stun},
                             {"Shield", 1302, 0, 0, shield_damage},
                             {"Cleanse", 3002, 0, 2, none},
                             {"Hex", 100082, 1, 0, hax},
                         }),
                         [](const auto& info) { return info.param.graph; });

TEST(DemoGraphs, LeadersPassivesAndBossesTakeEffect) {
    const auto user = LogInOffline();
    Battle battle(TeamOf({5, 1, 2, 3}, 60, 5), GolemFloor);
    battle.PlayToPlayersTurn();
    const auto boss = battle.fighters->GetCharacterList(CharacterGroupID::Monster).Find([](const auto& one) {
        return one->Data->ID() == 10006;
    });
    // No card has been played yet, so the gauge and the conditions checked here come from what
    // takes effect by itself on the way to the first players' turn.
    EXPECT_EQ(battle.Ally(3)->AwakenGage, 1);
    EXPECT_EQ(battle.Ally(1)->GetConditionValue(attack_up), 1000);
    EXPECT_EQ(battle.Ally(2)->GetConditionValue(critical_up), 5000);
    EXPECT_EQ(battle.Ally(3)->GetConditionValue(damage_down), 1000);
    // The boss must still be able to use its skills when a stun is put on it.
    Afflict(boss, stun);
    EXPECT_TRUE(boss->IsSkillEnable());

    // The boss starts at 40 percent of its health and has to be berserk by the time the next turn
    // ends.
    SetHealth(boss, 400'000, 1'000'000);
    battle.SetAutoPlay(true);
    battle.PlayUntil(Event_Battle_EndTurn);
    EXPECT_TRUE(boss->HasCondition(berserk));
    EXPECT_THAT(TextOf("BossBar/Turn"), testing::Not(testing::StartsWith("-")));
    // Reflection comes later than berserk, so five more team turns are played before it is looked
    // for.
    for (int turn = 0; turn < 5; ++turn) battle.PlayUntil(Event_Battle_BeginTeamTurn);
    EXPECT_TRUE(boss->HasCondition(reflect));
}

TEST(DemoGraphs, AShotLandsBeforeWhatFollowsItAlsoInLongFrames) {
    const auto user = LogInOffline();
    for (const int skillID : {201, 602}) {
        Battle battle(TeamOf({skillID / 100}, 60), TwoSlimes);
        battle.PlayToPlayersTurn();
        const auto archer = battle.Ally(0), slime = battle.Monster(0);
        // With one point of health any hit is deadly, so the slime's death tells whether the shot
        // had landed when the skill's end was sent. The loop steps by a tenth of a second, frames
        // long enough for a flight and what follows it to fall due close together.
        SetHealth(slime, 1, 1000);
        Play(archer, archer->Data->GetSkillDataByID(skillID), 1, slime);
        while (battle.bus.Count(Event_Battle_SkillActionEnd) == 0) Engine::Step(0.1f);
        EXPECT_TRUE(slime->IsDead) << skillID;
    }
}

TEST(DemoGraphs, OnlyTheCarefulStylesOfPlayHealEarly) {
    const auto user = LogInOffline();
    // Each row gives a style of play, the health of the second ally in percent, and whether the
    // first action must heal it. Attack heals at 20 but not at 50, Balance at 50 but not at 70,
    // and Defense already at 70. In the last row the ally is at 20 but frozen, so even Defense
    // does something else.
    const struct {
        Type_AI style;
        int healthPercent;
        bool heals;
        Type_Condition suffers = none;
    } cases[] = {{Type_AI::Attack, 50, false}, {Type_AI::Attack, 20, true},  {Type_AI::Balance, 70, false},
                 {Type_AI::Balance, 50, true}, {Type_AI::Defense, 70, true}, {Type_AI::Defense, 20, false, freezing}};
    for (const auto& [style, healthPercent, heals, suffers] : cases) {
        // The style reaches the battle through the saved setting, so it is stored before the
        // battle is built.
        SaveManager::SetInt(SaveManager::Key::InGame_AI, int(style));
        Battle battle(TeamOf({4, 1}, 10), TwoSlimes);
        battle.PlayToPlayersTurn();
        // Percent times ten, out of 1000: 70 becomes 700 points.
        SetHealth(battle.Ally(1), healthPercent * 10, 1000);
        Afflict(battle.Ally(1), suffers);
        const auto healer = battle.Ally(0);
        const auto hand = battle.fighters->Ally->CardController->ActiveCardList();
        // The first two cards become the healer's own skills of index 0 and 1, so that the outcome
        // does not hang on the hand that was dealt.
        for (const int place : {0, 1})
            hand[place]->Set(New<Data_Card>(healer, healer->Data->GetSkillDataByIndex(place)), false);
        battle.SetAutoPlay(true);
        battle.PlayUntil(Event_Battle_ActionSkill);
        const auto first = battle.bus.Last(Event_Battle_ActionSkill).As<Msg_BattleSkill>();
        EXPECT_EQ(first->SkillData->MacroName() == "Skill_Heal", heals) << int(style) << " at " << healthPercent;
        // Also checks the reverse: when no healing is expected, the first action must not be aimed
        // at the wounded ally.
        EXPECT_EQ(first->Target == battle.Ally(1), heals);
        battle.SetAutoPlay(false);
    }
}

TEST(DemoGraphs, AutomaticPlayHealsWhomItCanBeforeTheHexedAndFrozen) {
    const auto user = LogInOffline();
    for (const Type_Condition spell : {hax, freezing}) {
        Battle battle(TeamOf({4, 1, 2, 3}, 10), TwoSlimes);
        battle.PlayToPlayersTurn();
        const auto bound = battle.Ally(1), hurt = battle.Ally(2), whole = battle.Ally(3);
        // The bound ally is at 10 percent, the hurt one at 20 and the whole one at 100. The hurt
        // one has the most points of the three, 2000, so it can only be picked by its share of
        // health, and only if the bound one is passed over. Its stun must not keep it from being
        // healed.
        SetHealth(bound, 100, 1000);
        SetHealth(hurt, 2000, 10000);
        SetHealth(whole, 1000, 1000);
        Afflict(bound, spell);
        Afflict(hurt, stun);
        SetHand("A1 b1 d1");
        battle.SetAutoPlay(true);
        battle.PlayUntil(Event_Battle_ActionSkill);
        const auto first = battle.bus.Last(Event_Battle_ActionSkill).As<Msg_BattleSkill>();
        EXPECT_EQ(first->SkillData->MacroName(), "Skill_Heal");
        EXPECT_EQ(first->Target, hurt);
        battle.SetAutoPlay(false);
    }
}

TEST_F(Skills, AMissingGraphCostsOnlyTheTurn) {
    hero->GetSkillObject(101)->Destroy();
    // Gives the destruction time to take hold, so that the strike really finds no object for its
    // graph.
    StepFrames();
    ExpectError("EnableSkill:21/101");
    ExpectTheTurnToEnd();
}

TEST_F(Skills, AGraphThatFailsHalfwayIsTidiedUpAfter) {
    const auto victim = battle.Monster(0);
    const Vector3 home = hero->GetTransform()->GetPosition();
    // The script breaks off at the worst moment: the hero has dashed away, the victim has taken a
    // deadly blow, the battle is paused and nothing has ended the skill. All of that has to be put
    // right from outside the graph.
    Rewrite(R"(local victim = self:GetTargetData(Enemies(), 0)
               DashTo(victim)
               self:Damage_Target(victim, 99999, 1, false, Physical, 0)
               self:Pause_InGame()
               error("slipped"))");
    // Two errors belong to this: the one that the script raises and the complaint that the graph
    // did not finish its run.
    ExpectError("slipped");
    ExpectError("has not ended its run");
    ExpectTheTurnToEnd();
    // Leaves a little time after the turn for the hero to get home and the victim to fall.
    StepSeconds(0.3f);
    EXPECT_TRUE(victim->IsDead);
    EXPECT_LT((hero->GetTransform()->GetPosition() - home).Length(), 0.01f);
}

TEST_F(Skills, AFighterThatIsStunnedAtTheLastMomentLosesOnlyTheTurn) {
    Afflict(hero, stun);
    ExpectTheTurnToEnd();
    // The card is spent and the turn ends, but no blow may have been dealt.
    EXPECT_EQ(battle.bus.Count(Event_Battle_CharacterSkillDamage), 0);
}

TEST_F(Skills, ABlowGoesToItsCardsTargetUnlessThatHasBeenFrozen) {
    const auto aimedAt = battle.Monster(0), other = battle.Monster(1);
    // The order matters, because the freezing from the second round is not taken off again.
    for (const bool frozen : {false, true}) {
        SetHealth(aimedAt, 50000, 50000);
        // The other monster is at 10 percent and the target at 100, so a blow that merely sought
        // the most hurt would go astray in the first round. Health is set anew each time to wipe
        // out the damage of the round before.
        SetHealth(other, 5000, 50000);
        Afflict(aimedAt, frozen ? freezing : none);
        Play(hero, strike, 1, aimedAt);
        battle.PlayUntil(Event_Battle_EndTurn);
        EXPECT_EQ(other->CurrentHp() < 5000, frozen);
    }
}

TEST_F(Skills, ReflectionKillsWhenTheSkillEnds) {
    // With one point left, any reflected damage is deadly. The monsters get enough health to
    // outlive the blow, so that they are there to reflect it.
    hero->Data->CurrentHp = 1;
    for (const auto& monster : battle.fighters->GetCharacterList(CharacterGroupID::Monster)) {
        SetHealth(monster, 50000, 50000);
        Afflict(monster, reflect, 5000);
    }
    ExpectTheTurnToEnd();
    EXPECT_EQ(hero->CurrentState, BattleCharacter::State::Die);
}

TEST_F(Skills, AFighterThatFallsInItsOwnSkillStillEndsIt) {
    // The graph kills its own fighter and then waits for something that does not come, so the
    // skill has to be ended by the death and not by the graph.
    Rewrite("Me:Character():ForceDeath() Wait('never')");
    ExpectTheTurnToEnd();
}

TEST_F(Skills, TheTargetIsWhoProvokesOrElseTheMostHurt) {
    struct Candidate {
        int hp;
        int maxHp;
        int gauge;
        Type_Condition condition;
    };
    // Each row settles one rule. First, 80 percent beats 90, although 800 points are more than 90.
    // At equal shares the higher gauge wins, 2 over 1; if all are at full health the gauge still
    // decides; if that is equal too, the fewest points do. Sneaking and frozen allies are passed
    // over while someone else is left, and otherwise a sneaking one is taken, here at 20 percent
    // before 30. A provoking ally comes before all, even at full health.
    const struct {
        Candidate candidates[3];
        int chosen;
    } cases[] = {
        {{{90, 100, 5, none}, {800, 1000, 0, none}, {100, 100, 6, none}}, 1},
        {{{50, 100, 1, none}, {500, 1000, 2, none}, {100, 100, 6, none}}, 1},
        {{{100, 100, 1, none}, {100, 100, 1, none}, {900, 900, 3, none}}, 2},
        {{{300, 300, 1, none}, {100, 100, 1, none}, {200, 200, 1, none}}, 1},
        {{{10, 100, 0, sneak}, {20, 100, 0, freezing}, {100, 100, 0, none}}, 2},
        {{{30, 100, 0, sneak}, {20, 100, 0, sneak}, {100, 100, 0, freezing}}, 1},
        {{{10, 100, 0, none}, {20, 100, 0, none}, {100, 100, 0, provocation}}, 2},
    };
    const auto functions = hero->GetSkillObject(101)->GetComponent<BoltMacro_Func_Skill>();
    for (const auto& [candidates, chosen] : cases) {
        for (int index = 0; index < 3; ++index) {
            const auto ally = battle.Ally(index);
            // Clears what earlier rows left behind. Provocation is not cleared, so the row that
            // uses it must stay the last.
            for (const Type_Condition earlier : {sneak, freezing}) ally->RemoveCondition(earlier);
            SetHealth(ally, candidates[index].hp, candidates[index].maxHp);
            ally->AwakenGage = candidates[index].gauge;
            Afflict(ally, candidates[index].condition);
        }
        const auto allies = functions->Get_TargetData(Type_SkillEditor_Target::Target_Each);
        // An empty entry in the list must not disturb the choice.
        allies->Add(nullptr);
        EXPECT_EQ(functions->GetTarget(allies)->Character(), battle.Ally(chosen)) << &candidates - &cases[0].candidates;
    }
}

TEST_F(Skills, TheAIAnswersEachRequestOnceWhateverItsGraphDoes) {
    AllowMissingContent();
    const auto ai = BoltMacro_Func_AI::Create("ai_that_is_missing", nullptr);
    List<int> answered;
    // Declared before it is assigned, because the callback passes itself on with its next request
    // and so has to refer to a variable that already exists.
    BoltMacro_Func_AI::SetSlotDelegate answer;
    answer = {ai, [&](BoltMacro_Func_AI::SlotType type, int slot, const auto&, const auto&) {
                  EXPECT_EQ(type, BoltMacro_Func_AI::SlotType::Blank);
                  answered.Add(slot);
                  // Asks for the next slot from within the answer, until the remainder by three is
                  // 2. A request for 0 thus runs through 0, 1 and 2, and one for 3 through 3, 4
                  // and 5.
                  if (slot % 3 < 2) ai->RequestFillSlot(slot + 1, answer);
              }};
    ai->RequestFillSlot(0, answer);

    // The first round had no graph at all; this one answers with an empty card, and fails at slot
    // 4. Both the empty card and the failure must come back as a blank slot.
    ai->GetComponent<GraphRunner>()->SetGraph(New<TextAsset>(R"(
        function On.Play_FillCardSlots(slot)
            if slot == 4 then error("undecided") end
            self:FillSlot_Card(nil, nil)
        end)"),
                                              ai);
    ExpectError("undecided");
    ai->RequestFillSlot(3, answer);
    // A slot listed twice would mean a second answer after a failure, and a gap would mean that
    // the chain had stopped.
    EXPECT_THAT(answered, testing::ElementsAre(0, 1, 2, 3, 4, 5));
}

TEST_F(Skills, TheAIPicksItsTargetsByItsRules) {
    using enum Type_AIMacro_Condition;
    const auto ai = BoltMacro_Func_AI::Create("ai_pve_enemy_base", nullptr);
    // The AI plays for the monsters, so its enemies are the players' allies.
    ai->Set(CharacterGroupID::Monster, CharacterGroupID::Ally, battle.fighters, nullptr, nullptr, nullptr);
    const auto pick = [&](Type_AIMacro_Condition condition, int value, bool snake, bool frozen) {
        const auto target = ai->GetTarget(Type_AIMacro_Target::Enemy, condition, value,
                                          Type_AIMacro_TargetSelection::HPLower, snake, frozen);
        // Turns the target into its slot, with -1 for no target, so that the expectations below
        // can be plain numbers.
        return target ? target->Character()->SlotIndex : -1;
    };
    // The allies stand at 25, 50 and 75 percent. The first is then frozen, the second sneaks and
    // the third is free of both.
    for (int index = 0; index < 3; ++index) SetHealth(battle.Ally(index), 250 * (index + 1), 1000);
    Afflict(battle.Ally(0), freezing);
    Afflict(battle.Ally(1), sneak);
    EXPECT_EQ(pick(HPRate, 10000, false, false), 0);
    EXPECT_EQ(pick(HPRate, 10000, true, false), 1);
    // Rates count in hundredths of a percent and the limit itself is included. The sneaking ally
    // at 50 percent has 5000, just over 4999; at 300 of 1000 it has 3000, which passes a limit of
    // 3000 but not 2999. The frozen ally, at 2500, is not picked with these flags.
    EXPECT_EQ(pick(HPRate, 4999, true, false), -1);
    SetHealth(battle.Ally(1), 300, 1000);
    EXPECT_EQ(pick(HPRate, 3000, true, false), 1);
    EXPECT_EQ(pick(HPRate, 2999, true, false), -1);
    EXPECT_EQ(pick(AttackEnable, 0, false, true), 2);
    EXPECT_EQ(pick(Buff, 0, true, true), 1);

    // While no cards have been selected, the choice falls on the lowest health. Then the third
    // ally gets two cards and the second one, and the third is picked in spite of having the most
    // health.
    EXPECT_EQ(pick(AttackReady, 0, true, true), 0);
    for (const int index : {2, 1, 2})
        ai->DirectMessage(Event_Battle_SelectionCard, nullptr, New<Data_Card>(battle.Ally(index), strike));
    EXPECT_EQ(pick(AttackReady, 0, true, true), 2);
}

TEST_F(Skills, GraphsAimTheCameraAndTheBlackScreenAndSurviveEmptyTargets) {
    const auto zoom = [&] { return battle.bus.Payloads(Call_Battle_CameraZoom); };
    // The first half of the script aims at real targets, the second hands empty ones to the same
    // functions and more. A failed assert raises an error, so EndBolt at the bottom is reached
    // only if all of them hold.
    Rewrite(R"(
        local monster = self:GetTargetData(Enemies(), 0)
        self:ZoomIn_Camera(monster, 2, 50, 0, 0, 1, Ease.Linear)
        self:ZoomOut_Camera(self:Sum_Target(monster, self:Sum_Target(Me, monster)), 2, 0, 0, 0, 1, Ease.Linear)
        self:ZoomIn_Camera("Target_Each", 2, 3, 9, 1, 0, Ease.Linear)
        self:Show_BlackScreen(monster, 0.5, 0)
        self:Show_BlackScreen(self:Get_TargetData_AllySlot(2), 0.5, 0)

        assert(self:GetTargetData(Me, -1) == nil and self:SetTargetLimitCount(Me, -1):Count() == 1)
        for _, nobody in ipairs{BoltMacro_Data_Target(), self:Get_TargetData_MeSub()} do
            self:ZoomIn_Camera(nobody, 2, 0, 0, 0, 1, Ease.Linear)
            self:MoveToTarget_Tween(nobody, Me, 0, 1, 1, Ease.Linear)
            self:CheckDead(self:SetTargetSort("SortType_HP_Low", nobody))
            assert(not Hit(nobody, Physical, "fx_hit_slash") and Stat(nobody, "HP") == -1)
            assert(select(2, self:Condition_Contorl(nobody, "", "stun", 1, "")) == Type_ConditionGroup.Control)
        end
        self:EndBolt())");
    // Forgets the camera messages of the way to this turn, since the zooms are counted from here.
    battle.bus.Clear();
    ExpectTheTurnToEnd();

    using enum Msg_BattleCameraZoom::Target;
    const Vector3 here = hero->GetTransform()->GetPosition();
    const Vector3 there = battle.Monster(0)->GetTransform()->GetPosition();
    // The second zoom adds the monster twice and the hero once. Its place must be the midpoint of
    // the two, so a fighter that is named twice counts only once; otherwise it would lie two
    // thirds of the way to the monster.
    const struct {
        Msg_BattleCameraZoom::Target type;
        Vector3 place;
    } expected[] = {{Monster, there}, {Troop, (here + there) * 0.5f}, {Ally, here}};
    // Three zooms have a real target, and the empty ones must send none. This stops the test if
    // the count is wrong, because the loop below reads by index.
    ASSERT_EQ(zoom().size(), 4); // the last restores it
    for (int index = 0; index < 3; ++index) {
        const auto asked = zoom()[index].As<Msg_BattleCameraZoom>();
        EXPECT_EQ(asked->TargetType, expected[index].type);
        EXPECT_LT((asked->TargetPosition - expected[index].place).Length(), 0.01f) << index;
    }
    EXPECT_EQ(battle.bus.Last(Call_Battle_ShowBlackScreen).As<Msg_BattleBlackScreen>()->CheckDic.Count(), 3);
}
