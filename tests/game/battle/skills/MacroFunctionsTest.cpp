/*
 * Puts Lua graphs into the skills and boss events of a running battle and checks what the macro
 * functions do, and that a broken graph does not stop the battle. Each case is a Trial: a graph,
 * the errors it should log and an optional check on the battle afterwards. GraphTrial logs in,
 * builds the battle and announces the errors; the fixtures derived from it swap the graph in with
 * Rewrite and then play on to a chosen event. Assertions inside a graph are Lua errors, so they
 * surface through the log, while the C++ checks read the messages recorded on the battle's bus.
 */
#include "engine/files/TextAsset.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/skills/BoltMacro_Func_Skill.h"
#include "game/battle/skills/Data_Projectile.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "tests/support/Battle.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Session.h"

using enum MessageID;

namespace {

// Stage IDs for the fixtures. The graphs address enemies 0 and 1 on the first stage, and the
// second must hold the monster with ID 10006 that ABrokenBossGraph looks up.
constexpr int TwoSlimes = 1012;
constexpr int GolemFloor = 50030;

/// What the graphs below speak of. Their hero has a further body.
constexpr char Cast[] = R"(
    Include "Moves"
    Linear, Record = Ease.Linear, BoltMacro_Data_Target
    function Foe() return self:GetTargetData(Enemies(), 0) end
    function Friend() return self:Get_TargetData_AllySlot(2) end
    function Slot(target) return target:Character().SlotX, target:Character().SlotY end
    function At(target) return target:Character():GetTransform().Position end
    function Same(a, b) assert(a == b, tostring(a) .. " is not " .. tostring(b)) end
    function Near(a, b)
        assert(math.abs(a.x - b.x) + math.abs(a.y - b.y) < 0.01, ("%g,%g is not %g,%g"):format(a.x, a.y, b.x, b.y))
    end
)";

// Hands the new graph the BoltMacro_Func_Skill that sits on the same object as the runner, so the
// object must have both components.
void Rewrite(const Ref<GraphRunner>& runner, const std::string& source) {
    runner->SetGraph(New<TextAsset>(source), runner->GetComponent<BoltMacro_Func_Skill>());
}

float DistanceFromHome(const Ref<BattleCharacter>& fighter) {
    // Home follows from the slot and is a local position, so it is compared with the local
    // position of the fighter.
    const Vector3 home = GameUtil::GetCharacterLocalPosition(fighter->SlotX, fighter->SlotY);
    return (fighter->GetTransform()->GetLocalPosition() - home).Length();
}

float DistanceFromFoe(const Battle& battle, Vector3 place) {
    // Only X and Y count, so a shot or effect may lie at another depth than the foe.
    return (place - battle.Monster(0)->GetTransform()->GetPosition()).XY().Length();
}

// The errors are fragments of log messages, and an empty list means that none is announced. A null
// check means that the graph does all the asserting itself.
struct Trial {
    const char* name;
    const char* graph;
    std::vector<const char*> errors = {};
    void (*check)(const Battle&) = nullptr;
};

// GoogleTest finds this by its name and uses it to print the parameter, instead of dumping the
// bytes of the struct.
void PrintTo(const Trial& trial, std::ostream* stream) {
    *stream << trial.name;
}

// Becomes the last part of the test name, so the names within one table must be unique and made of
// letters and digits.
std::string NameOf(const testing::TestParamInfo<Trial>& info) {
    return info.param.name;
}

constexpr char NotEnded[] = "has not ended its run";

// Each graph runs as the hero's first skill. MoveToSlot takes slots as SlotX and SlotY hold them,
// whereas MoveToSlot_Tween counts from 1, hence the x + 1 and y + 1. In the half-way tween, the
// 100 stops the hero 1 unit short of the foe: from x = -4 towards a foe at x = 3 the goal is 2,
// and a share of 0.5 ends at (-4 + 3 - 1) / 2 = -1. The 9-second tween after it must give way to
// the return that follows at once.
const Trial Functions[] = {
    {"MovesToSlots", R"(
        local home, x, y = At(Me), Slot(Friend())
        Wait(self:MoveToSlot(Me, "DashRun", x, y, 2000, Linear))
        Near(At(Me), At(Friend()))
        x, y = Slot(Foe())
        self:MoveToSlot_Tween(Me, x + 1, y + 1, 0.2, 1, Linear)
        Pause(0.3)
        Near(At(Me), At(Foe()))
        Same(self:MoveToOriginalSpot(Me, "None", 0, Linear), "")
        Pause(0.1)
        Near(At(Me), home))"},
    {"TweensGoTheirShareOfTheWay", R"(
        local home, there = At(Me), At(Foe())
        self:MoveToTarget_Tween(Me, Foe(), 100, 0.2, 0.5, Linear)
        Pause(0.3)
        Near(At(Me), Vector3((home.x + there.x - 1) / 2, (home.y + there.y) / 2, 0))
        self:MoveToTarget_Tween(Me, Foe(), 0, 9, 1, Linear)
        self:MoveToOriginalSpot_Tween(Me, 0.2, Linear)
        Pause(0.4)
        Near(At(Me), home))"},
    {"AFurtherBodyFliesOutAlone", R"(
        local sub, home = self:Get_TargetData_MeSub(), At(Me)
        local body = sub:Character():CharacterTransform()
        local perch = body.Position
        self:MoveToTarget_Tween(sub, Foe(), 0, 0.2, 1, Linear)
        Pause(0.3)
        Near(body.Position, At(Foe()))
        Near(At(Me), home)
        self:MoveToOriginalSpot_Tween(sub, 0.2, Linear)
        Pause(0.3)
        Near(body.Position, perch)
        Same(self:Get_TargetData_MeSub2():Character(), nil))"},
    {"ShotsAndEffectsAtASlotHurtNobody",
     R"(local x, y = Slot(Foe())
        Pause(self:Damage_Projectile_Slot("Projectile_Pos_1", "pj_arrow", 1500, 0.2, Linear, x + 1, 9, y + 1, 200, true))
        self:Play_FX_Slot(false, x + 1, y + 1, 9, "fx_flame"))",
     {},
     [](const Battle& battle) {
         // The graph aims at the foe's own slot, again counted from 1, so both the shot and the
         // effect must end where the foe stands.
         const auto shot = battle.bus.Last(Call_Battle_ShotArrow).As<Msg_BattleShotArrow>()->ProjectileData;
         EXPECT_LT(DistanceFromFoe(battle, shot.As<Data_Projectile_Target>()->EndPosition), 0.01f);
         EXPECT_LT(DistanceFromFoe(battle, battle.bus.Last(Call_Battle_SpawnFx).As<Msg_BattleFX>()->Position), 0.01f);
         // The shot still lands with its collision sound, yet it deals no damage even though a foe
         // is in that slot.
         EXPECT_EQ(battle.bus.Count(Event_BattleSound_SkillProjectileCollision), 1);
         EXPECT_EQ(battle.bus.Count(Event_Battle_CharacterSkillDamage), 0);
     }},
    {"TheCameraPansAndShakes",
     R"(self:MoveX_Target_Camera(self:Sum_Target(Me, Foe()), 0, 0.2, Linear)
        self:Shake_Camera("CameraShakeType_Side", 10, 20, 0, 0.2, 4, Linear)
        Pause(0.3))",
     {},
     [](const Battle& battle) {
         // The camera is sent to two targets at once and must aim at the middle between them: with
         // the hero at x = -4 and the foe at x = 6 the sum is 2 and the goal 1.
         const Vector3 sum =
             battle.Ally(0)->GetTransform()->GetPosition() + battle.Monster(0)->GetTransform()->GetPosition();
         EXPECT_NEAR(battle.bus.Last(Call_Battle_CameraMoveX).As<Msg_BattleCameraMove>()->Position.x, sum.x / 2, 0.01f);
         // The graph names the shake by a string, which has to arrive as the matching enum value.
         EXPECT_EQ(battle.bus.Last(Call_Battle_CameraShake).As<Msg_BattleCameraShake>()->ShakeType,
                   Msg_BattleCameraShake::Shake::Side);
     }},
    {"AnAnimationIsHeld", R"(
        self:Play_SDAnimation("Skill_1")
        self:Pause_CurrentSDAnimation()
        Pause(3)
        Same(select(2, self:GetCurrentAnimationName(Me)), "Skill_1")
        self:Resume_CurrentSDAnimation()
        Wait("SDAnimation_End"))"},
    {"AFilmPlaysWhileTheGameIsPaused",
     R"(self:Pause_InGame()
        self:Play_CelAnimation("movie_awaken_moss")
        Wait("CelAnimation_End")
        self:Resume_InGame())",
     {},
     [](const Battle&) { StepSeconds(GraphRunner::Patience); }},
    {"SkillsOfAFighterAreToldOfAnEvent", R"(
        self:SetPassiveSkillObject(Friend(), "Gift", nil, 1, "not for me")
        self:SetPassiveSkillObject(Me, "Gift", self:GetGameObject(), 7, "apples")
        local _, object, count, what = Wait("Gift")
        Same(object, self:GetGameObject())
        Same(count .. what, "7apples"))"},
    {"TheTeamIsKnown", R"(
        Same(self:Get_TargetAffiliation(Friend()), Type_Affiliation.Rosemary)
        Same(self:Get_TargetAffiliation(Foe()), Type_Affiliation.None)
        local house, count = self:GetTargetCount(self:Get_AllyTargetDataFromAffiliation("Rosemary"))
        assert(count == 1 and house:IsExistence(Friend():Character()))
        Same(self:Get_TargetData_AllySlot(4):Count(), 0)
        assert(self:HasZovurariTeamCharacter(Me, 3) and not self:HasZovurariTeamCharacter(Me, 2))
        assert(not self:HasZovurariTeamCharacter(Foe(), 3))
        assert(self:EnablePassiveSkill(Foe()) and not self:EnablePassiveSkill(Me))
        Same(self:GetStageType(), Type_Stage.Beginner)
        Same(Record.GetInfo(Friend(), "CharacterInfo_SlotIndex"), 1)
        Same(Record.GetInfo(Allies(), "CharacterInfo_Level"), -1))"},
    {"HitsAndDeathsAreRemembered", R"(
        local foe, other = Foe(), self:GetTargetData(Enemies(), 1)
        self:Damage_Target(foe, 1, 1, false, Physical, 0)
        self:Damage_Target(foe, 1, 1, false, Physical, 0)
        Same(self:GetCharacterDamageCount(foe), 1)
        assert(self:CheckLastTurnDamage(foe) and not self:CheckLastTurnDamage(other))
        assert(not self:DeadCheckTargetList(Enemies()))
        self:Damage_Target(foe, 99999, 1, false, Physical, 0)
        assert(self:DeadCheckTargetList(Enemies()) and select(2, self:CheckDead(Enemies())))
        Pause(2)
        Same(self:GetTeamCharacterDeadCount(other), 1)
        Same(self:GetTeamCharacterDeadCount(Me), 0)
        assert(self:DeadCheckTargetList(foe) and not Hit(foe, Physical, "fx_hit_slash")))"},
    {"ConditionsAreCountedAndSwitchedOff",
     R"(local attack, gauge = Stat(Me, "Attack"), Record.GetAwakenGage(Me)
        self:Condition_SetCharacterFx(Me, "zeal", "fx_buff")
        self:Condition_Stat(Me, "zeal", true, "attack_up", 10000, 1, "none")
        Same(Stat(Me, "Attack"), 2 * attack)
        self:Condition_Off(Me, "zeal")
        Same(Stat(Me, "Attack"), attack)

        self:Condition_Dot(Me, "", true, "poison_dot", 1, 2, "none")
        self:Condition_Dot(Me, "", true, "poison_dot", 1, 2, "none")
        self:Condition_Mix(Me, "", "mix_stat_atk_up", {attack_up = 1000, critical_up = "500"}, 2, "", "", "", "none")
        Same(Record.GetConditionCount(Me, "debuff"), 2)
        Same(Record.GetConditionCount(Me, "buff"), 1)
        self:Condition_Clear(Me, "", "clear_condition_specific", "poison_dot", "none")
        Same(Record.GetConditionCount(Me, "all"), 1)
        assert(self:CheckLastTurnUsedCondition(Me, "poison_dot") and not self:CheckLastTurnUsedCondition(Me, "stun"))

        self:Condition_Change(Me, "", "awaken_gage_up", 2, "none")
        Same(Record.GetAwakenGage(Me), gauge + 2)
        self:ShowConditionText("ui_dodge", Friend(), "PassiveSkill"))",
     {},
     [](const Battle& battle) {
         // In the graph above, 10000 of attack_up doubles Attack, so 10000 stands for 100%. The
         // two poison_dot conditions count as two debuffs, while the mix counts as one buff
         // although it raises two stats. Clearing poison_dot removes both debuffs, which leaves 1
         // in all.
         const auto text = battle.bus.Last(Call_Battle_CharacterText).As<Msg_BattleCharacterText>();
         // AllySlot(2) in the graph counts from 1, so Friend is Ally(1) here.
         EXPECT_EQ(text->Target, battle.Ally(1));
         EXPECT_EQ(text->TextType1, Type_BattleText::PassiveSkill);
     }},
};

/// After each of these, the hero's next skill must run as if nothing had happened.
const Trial BrokenSkills[] = {
    {"PausesAndWaitsForEver",
     "self:Pause_InGame() self:Pause_InGame() Wait('never')",
     {"has not ended its pause", "is stuck", NotEnded}},
    {"EndsWithoutResuming", "self:Pause_InGame()", {"has not ended its pause"}},
    {"FailsWithItsAnimationHeld", "self:Pause_CurrentSDAnimation() error('slipped')", {"slipped", NotEnded}},
    {"FailsInARun", "self:MoveToCenter(Me, 'DashRun', 100, Linear) Pause(0.5) error('slipped')", {"slipped", NotEnded}},
    {"FailsInItsRunUp",
     "self:MoveToCenter(Me, 'Dash', 100, Linear) Wait('SDAnimation_Start') Pause(0) error('slipped')",
     {"slipped", NotEnded}},
};

// These run without the helpers in Cast, so they reach the boss through self. None of them calls
// the ending that its event owes. The last one expects no error: when the monster dies, its
// waiting graph must go with it and not be reported as stuck.
const Trial BrokenBossGraphs[] = {
    {"Fails", "self:MoveToPixel(self:Get_TargetData_Me(), -300, 0) error('slipped')", {"slipped", NotEnded}},
    {"ForgetsItsEnd", "", {NotEnded}},
    {"WaitsForEver", "Wait('never')", {"is stuck", NotEnded}},
    {"OutlivesItsMonster", "self:Get_TargetData_Me():Character():ForceDeath() Wait('never')"},
};

class GraphTrial : public testing::TestWithParam<Trial> {
protected:
    explicit GraphTrial(int stageID) : battle(TeamOf({4, 1, 3}, 40), stageID) {
        // Announced after the battle is built and before a graph has been replaced, so they cover
        // what the test itself sets off.
        for (const char* error : GetParam().errors) ExpectError(error);
    }

    // Must stay above battle, because members are built in the order of declaration and the battle
    // is set up after the login.
    const Ref<Data_User> user = LogInOffline();
    Battle battle;
};

class MacroFunctions : public GraphTrial {
protected:
    MacroFunctions() : GraphTrial(TwoSlimes) {
        // A skill can only be sent in the player's turn. The bus is cleared last, so that the
        // counts in the checks start from zero and leave out the opening of the battle.
        battle.PlayToPlayersTurn();
        StepSeconds(1);
        battle.bus.Clear();
    }

    /// As the hero's first or second skill.
    void Run(int skillIndex, const std::string& handler) {
        // The card names the fighter and the skill, as the message for using a skill requires.
        // Each skill has an object of its own, so rewriting the second skill does not repair the
        // first.
        const auto card = New<Msg_BattleSkill>();
        card->Character = battle.Ally(0);
        card->SkillData = card->Character->Data->GetSkillDataByIndex(skillIndex);
        // The handler is passed as an argument and is not part of the format string, so braces in
        // its Lua tables stay as they are. EndBolt comes after it, and a handler that fails or
        // waits for ever does not get there; that is what NotEnded stands for in the tables.
        Rewrite(card->Character->GetSkillObject(card->SkillData->ID())->GetComponent<GraphRunner>(),
                fmt::format("{} function On.SkillStart() {} self:EndBolt() end", Cast, handler));
        MessageManager::SendMessage(Event_Battle_ActionSkill, card);
        battle.PlayUntil(Event_Battle_EndTurn);
    }
};

class ABrokenSkill : public MacroFunctions {};

class ABrokenBossGraph : public GraphTrial {
protected:
    ABrokenBossGraph() : GraphTrial(GolemFloor) {}

    /// The graph is broken only the first time.
    void Break(const String& objectName, const std::string& event, const std::string& ending, int runner = 0) {
        // The handler replaces itself before it runs the broken part, since that part may fail or
        // never return. With AppearDirection_Start and EndBolt, the first event runs the trial's
        // graph and later ones only call self:EndBolt(). The runner index picks one of several
        // GraphRunners on the same child.
        Rewrite(boss->GetGameObject()->FindChild(objectName)->GetComponents<GraphRunner>()[runner],
                fmt::format("function On.{0}() On.{0} = function() self:{1}() end {2} end", event, ending,
                            GetParam().graph));
    }

    void ExpectTheBossAtHomeOrGone() {
        // Leaves the boss a moment to get back to its slot before it is measured.
        StepSeconds(0.3f);
        // The reference is false once the boss is gone, as after ForceDeath, and the distance is
        // then not asked for.
        EXPECT_TRUE(!boss || DistanceFromHome(boss) < 0.01f);
    }

    // Belongs to the derived class, so the battle and its fighters already exist when this search
    // runs.
    const Ref<BattleCharacter> boss =
        battle.fighters->GetCharacterList(CharacterGroupID::Monster).Find([](const auto& one) {
            return one->Data->ID() == 10006;
        });
};

} // namespace

TEST_P(MacroFunctions, DoWhatAGraphAsks) {
    Run(0, GetParam().graph);
    // Runs after the turn has ended, so it sees the messages of the whole skill.
    if (GetParam().check) GetParam().check(battle);
}

TEST_P(ABrokenSkill, CostsOnlyItsTurn) {
    Run(0, GetParam().graph);
    // A graph may leave the game paused, and the runner has to lift that itself once its patience
    // is over. If it does not, the test stops here, as the steps below need a running game.
    ASSERT_TRUE(StepUntil([] { return !TimeManager::IsPause(); }, GraphRunner::Patience + 1));
    StepSeconds(1);
    // The trials that fail in a run leave the hero away from its slot, and it must have been
    // brought back.
    EXPECT_LT(DistanceFromHome(battle.Ally(0)), 0.01f);
    // A sound graph in the other skill. It can only finish its turn if no pause, held animation or
    // open run is left over from the broken one.
    Run(1, "DashTo(Foe()) WindUp('Skill_1') DashHome()");
}

TEST_P(ABrokenBossGraph, DoesNotHoldUpItsEntrance) {
    // The battle is built but not yet played, so the entrance still lies ahead and picks up the
    // broken graph.
    Break("Appear_Boss", "AppearDirection_Start", "EndBolt");
    battle.PlayUntil(Event_Battle_BeginTeamTurn);
    // The first cards must be dealt exactly once: not left out because the graph never ended, and
    // not repeated by an ending made twice.
    EXPECT_EQ(battle.bus.Count(Call_Battle_FirstCardIssue), 1);
    ExpectTheBossAtHomeOrGone();
}

TEST_P(ABrokenBossGraph, DoesNotHoldUpTheEndOfATurn) {
    Break("TurnEndCheck", "Play_TurnEndCheck", "EndTurn");
    // Nobody chooses cards in this test, so the battle has to play the turns by itself.
    battle.SetAutoPlay(true);
    battle.PlayUntil(Event_Battle_EndTurn);
    ExpectTheBossAtHomeOrGone();
    // Goes on past the broken turn to show that the battle still reaches the next side.
    battle.PlayUntil(Event_Battle_BeginTeamTurn);
}

TEST_P(ABrokenBossGraph, DoesNotHoldUpTheEndOfASidesTurn) {
    // The end of a side's turn is handled by the second GraphRunner on the same child, hence the
    // 1.
    Break("TurnEndCheck", "Play_TeamTurnEndCheck", "EndTeamTurn", 1);
    battle.SetAutoPlay(true);
    battle.PlayUntil(Event_Battle_BeginCardIssue);
    ExpectTheBossAtHomeOrGone();
}

// With the empty prefix a test is called, for example,
// MacroFunctions.DoWhatAGraphAsks/MovesToSlots.
INSTANTIATE_TEST_SUITE_P(, MacroFunctions, testing::ValuesIn(Functions), NameOf);
INSTANTIATE_TEST_SUITE_P(, ABrokenSkill, testing::ValuesIn(BrokenSkills), NameOf);
// Each of the four broken graphs goes through all three boss tests, which makes twelve.
INSTANTIATE_TEST_SUITE_P(, ABrokenBossGraph, testing::ValuesIn(BrokenBossGraphs), NameOf);
