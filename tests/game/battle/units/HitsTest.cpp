/*
 * Checks how a blow turns into lost health, from the bare formula to the death it may cause. The
 * first tests draw GetDamage, IsHit and IsCritical thousands of times and compare the spread or
 * share with the expected chances. The later ones set both fighters up with Prepare, send a fixed
 * amount through Damage_Apply by way of Strike, and compare health or the messages on the bus.
 * Both fighters come from the player's own team, which works because the attacker is simply handed
 * over as an argument.
 */
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character.h"
#include "tests/support/Battle.h"
#include "tests/support/Frames.h"
#include "tests/support/Session.h"

using enum MessageID;
using enum Type_Condition;
using Type_Attack::Dot, Type_Attack::Magical, Type_Attack::Physical;

namespace {

constexpr int FullHp = 5000;

// Rates are in ten-thousandths, so 2000 is a fifth, while the value of shield_damage is plain
// points. Conditions that need no number leave it at 0.
struct Effect {
    Type_Condition type;
    int value = 0;
};

class Hits : public testing::Test {
protected:
    Hits() {
        battle.PlayToPlayersTurn();
        attacker = battle.Ally(0);
        target = battle.Ally(1);
    }

    /// As nothing but these conditions leave it.
    static void Prepare(const Ref<BattleCharacter>& fighter, int hp, const std::vector<Effect>& effects = {}) {
        fighter->Data->CurrentHp = 1; // one at 0 takes no condition
        // Clears every kind of condition first, so nothing from an earlier row or from the battle
        // itself leaks into the next strike.
        for (const Type_Condition type : EnumValues<Type_Condition>()) fighter->RemoveCondition(type);
        for (int index = 0; const auto& [type, value] : effects) {
            const auto mix = New<Msg_BattleCharacterCondition_Mix>("", type, fighter, fighter, 2, "", "", "", "");
            mix->Add(type, value);
            // A separate name for each effect keeps two of the same type apart; the rows with two
            // shields count on both being present.
            mix->ConditionDataList.First()->ConditionName = fmt::format("effect{}", index++);
            Send(Call_Battle_SetCharacterContition, mix->ConditionDataList.First());
        }
        fighter->Data->SetInGameStat(Type_Attribution::HP, FullHp);
        fighter->Data->SetCurrentStat(Type_Attribution::HP, FullHp);
        // Set last, after the conditions and the maximum, so the starting health is exactly what
        // the caller asked for.
        fighter->Data->CurrentHp = hp;
    }

    // The damage given is the amount before any condition of either side has changed it.
    void Strike(int damage, Type_Attack type = Physical, Type_AttackMethod method = Type_AttackMethod::ActiveSkill) {
        target->Damage_Apply(attacker, damage, 1, 1, false, "", type, method, true);
    }

    Ref<Data_User> user = LogInOffline();
    Battle battle{TeamOf({1, 2}, 10), 1011};
    Ref<BattleCharacter> attacker;
    Ref<BattleCharacter> target;
};

} // namespace

TEST_F(Hits, DamageFollowsDefenceCriticalValueAndLuck) {
    // Defence acts as a factor of 100 / (100 + defence), rounded up to a whole number: -50 gives
    // 2, -1 gives 1.01 and so 2, 500 gives 0.17 and so 1, and -100 is taken as -99, which gives
    // 100. A critical value of 20000 doubles a physical blow but adds only 250 to a magical 1000.
    // Each result then spreads from nine tenths up to the full amount, and luck scales it, 5000
    // being half.
    const struct {
        const char* what;
        Type_Attack type;
        int value, defence, critical, criticalValue, luck;
        int least, most;
    } cases[] = {
        {"a defence above 0 takes nothing off", Physical, 1000, 500, 0, 20000, 10000, 900, 1000},
        {"-50 doubles", Physical, 1000, -50, 0, 20000, 10000, 1800, 2000},
        {"-1 is rounded up to the same", Magical, 1000, -1, 0, 20000, 10000, 1800, 2000},
        {"-100 counts as -99", Physical, 10, -100, 0, 20000, 10000, 900, 1000},
        {"a physical critical", Physical, 1000, 0, 10000, 20000, 10000, 1800, 2000},
        {"a magical one adds a quarter as much", Magical, 1000, 0, 10000, 20000, 10000, 1125, 1250},
        {"every step rounds up", Physical, 3, 0, 10000, 15000, 10000, 5, 5},
        {"half the luck", Physical, 1000, 0, 0, 20000, 5000, 450, 500},
        {"no luck", Physical, 1000, 0, 0, 20000, 0, 0, 0},
        {"other kinds have no base", Dot, 1000, 0, 10000, 20000, 10000, 0, 0},
        {"never below 0", Physical, -1000, 0, 0, 20000, 10000, 0, 0},
    };
    // Without critical defence a chance of 10000 is certain and one of 0 impossible, so the flag
    // can be asserted on every draw.
    target->Data->SetCurrentStat(Type_Attribution::Critical_Defence, 0);
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        const bool magical = row.type == Magical;
        // The defence that should not count is set to -75, a factor of 4, so reading the wrong one
        // would show up at once as fourfold damage.
        target->Data->SetCurrentStat(Type_Attribution::Physics_Defence, magical ? -75 : row.defence);
        target->Data->SetCurrentStat(Type_Attribution::Magic_Defence, magical ? row.defence : -75);

        std::vector<int> drawn;
        for (int draw = 0; draw < 2000; ++draw) {
            bool critical = false;
            drawn.push_back(
                target->GetDamage(row.type, row.value, row.critical, row.criticalValue, row.luck, critical));
            ASSERT_EQ(critical, row.critical > 0);
        }
        const auto [least, most] = std::ranges::minmax(drawn);
        // The lowest value may be missed by chance, so it gets half a percent of room, 900 to 904
        // for instance. In whole numbers a small bound such as 5 gets none. The highest value must
        // be met exactly.
        EXPECT_THAT(least, testing::AllOf(testing::Ge(row.least), testing::Le(row.least + row.least / 200)));
        EXPECT_EQ(most, row.most);
    }
}

TEST_F(Hits, ChancesOfAHitAndOfACritical) {
    const auto share = [](auto trial) {
        int count = 0;
        for (int draw = 0; draw < 10000; ++draw) count += trial();
        return count / 10000.0;
    };
    // A hit has the chance own / (own + against): 3000 against 1000 gives 0.75, and 0 against 0
    // must give 0 in spite of the empty sum. A critical has (own - against) / 10000, here 0.2, and
    // never less than 0.
    const struct {
        int own, against;
        double hit, critical;
    } cases[] = {
        {10000, 0, 1, 1}, {3000, 1000, 0.75, 0.2}, {2000, 2000, 0.5, 0}, {1000, 9000, 0.1, 0}, {0, 0, 0, 0},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(fmt::format("{} against {}", row.own, row.against));
        // Certain outcomes must hold on every draw. For the others 0.02 is at least four standard
        // deviations of 10000 draws, so a chance failure is very rare.
        const auto tolerance = [](double chance) { return chance == 0 || chance == 1 ? 0 : 0.02; };
        target->Data->SetCurrentStat(Type_Attribution::Resist, row.against);
        target->Data->SetCurrentStat(Type_Attribution::Critical_Defence, row.against);
        EXPECT_NEAR(share([&] { return target->IsHit(float(row.own)); }), row.hit, tolerance(row.hit));
        EXPECT_NEAR(share([&] { return target->IsCritical(row.own); }), row.critical, tolerance(row.critical));
    }
}

TEST_F(Hits, AThousandPointsPassThroughTheConditionsOfBoth) {
    // Rates on one side are summed, then the sides multiply: 3000 up and 500 down give 1250, while
    // a fifth more from the attacker and a quarter less on the target give 1000 x 1.2 x 0.75 =
    // 900. Reflection takes its 30% from the full 1000 even if only 500 is lost, whereas stolen
    // life is 25% of the 800 that got past a shield. Additions of 1000 and 1500 make 250, which
    // land although the shield swallows the blow.
    const struct {
        const char* what;
        std::vector<Effect> ofAttacker, ofTarget;
        // The attacker's change is negative when reflection hurts it more than it heals.
        int targetLoses, attackerGains;
        Type_Attack type = Physical;
        Type_AttackMethod method = Type_AttackMethod::ActiveSkill;
    } cases[] = {
        {"plain", {}, {}, 1000, 0},
        {"a fifth more is 200, not 201", {{hit_damage_up, 2000}}, {}, 1200, 0},
        {"up and down are set off", {}, {{damage_up, 3000}, {damage_down, 500}}, 1250, 0},
        {"both kinds multiply", {{hit_damage_up, 2000}}, {{damage_down, 2500}}, 900, 0},
        {"invincible", {}, {{shield_devine}, {reflect, 5000}}, 0, 0},
        {"ice keeps even poison out", {}, {{freezing}}, 0, 0, Dot},
        {"poison goes past shields", {}, {{shield_damage, 300}, {damage_up, 5000}}, 1000, 0, Dot},
        {"a small shield", {}, {{shield_damage, 300}}, 700, 0},
        {"a shield is charged before the reduction", {}, {{shield_damage, 300}, {damage_down, 5000}}, 700, 0},
        {"two shields add up", {}, {{shield_damage, 600}, {shield_damage, 100}}, 300, 0},
        {"a small shield behind a full one", {}, {{shield_damage, 2000}, {shield_damage, 100}}, 0, 0},
        {"reflection is of the whole blow", {}, {{reflect, 3000}, {damage_down, 5000}}, 500, -300},
        {"and passes the attacker's shields", {{shield_devine}}, {{reflect, 3000}}, 1000, -300},
        {"but spares awaken skills", {}, {{reflect, 3000}}, 1000, 0, Magical, Type_AttackMethod::AwakenSkill},
        {"life is stolen from what was lost", {{suck_blood, 2500}}, {{shield_damage, 200}}, 800, 200},
        {"by one condition only", {{suck_blood, 2500}, {atk_suck_blood, 5000}}, {}, 1000, 250},
        {"and not by whom the reflection has felled", {{suck_blood, 2500}}, {{reflect, 30000}}, 1000, -2000},
        {"additions pass the shield", {{damage_addition, 1000}}, {{electric, 1500}, {shield_damage, 5000}}, 250, 0},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        // Starting at 2000 leaves room to heal, yet lets the reflection of 3000 fell the attacker.
        // Its loss then stops at 2000, and no stolen life may lift it up again.
        Prepare(attacker, 2000, row.ofAttacker);
        Prepare(target, FullHp, row.ofTarget);
        Strike(1000, row.type, row.method);
        EXPECT_EQ(FullHp - target->CurrentHp(), row.targetLoses);
        EXPECT_EQ(attacker->CurrentHp() - 2000, row.attackerGains);
    }
}

TEST_F(Hits, NoDamageIsADodgeAndABlowBreaksAHex) {
    Prepare(target, FullHp, {{hax}});
    Strike(0);
    EXPECT_EQ(battle.bus.Last(Call_Battle_CharacterText).As<Msg_BattleCharacterText>()->TextType1,
              Type_BattleText::Dodge);
    // Skills stay locked as long as the hex lasts, so this shows that a blow of 0 has left it in
    // place; 1 point is enough to break it.
    EXPECT_FALSE(target->IsSkillEnable());
    Strike(1);
    EXPECT_TRUE(target->IsSkillEnable());
}

TEST_F(Hits, HealthStaysWithinItsBoundsAndIsReportedWithoutThem) {
    const auto reported = [&] {
        return battle.bus.Last(Event_Battle_Info_Hp).As<Msg_BattleCharacterHpVarianceInfo>()->Value;
    };
    Prepare(target, FullHp - 100, {{block_recovery_value}});
    target->Recovery(attacker->Data, 500, true);
    EXPECT_EQ(target->CurrentHp(), FullHp - 100);

    Prepare(target, FullHp - 100);
    target->Recovery(attacker->Data, 500, true);
    EXPECT_EQ(target->CurrentHp(), FullHp);
    // Only 100 points were missing, but the message carries the full 500: the reported value is
    // the one before clamping.
    EXPECT_EQ(reported(), 500);
    // Adding this to the current health would overflow an int, so the limit has to be applied
    // without forming that sum.
    target->Recovery(attacker->Data, std::numeric_limits<int>::max(), true);
    EXPECT_EQ(target->CurrentHp(), FullHp);

    Strike(FullHp + 70);
    EXPECT_EQ(reported(), -FullHp - 70);
    // At 0 health neither another blow nor a recovery may change anything, and the death must not
    // be reported a second time.
    Strike(10);
    target->Recovery(attacker->Data, 500, true);
    EXPECT_EQ(target->CurrentHp(), 0);
    EXPECT_EQ(battle.bus.Count(Event_Battle_Info_Death), 1);
    EXPECT_FALSE(target->IsDead) << "a skill's hits only kill once it looks";
}

TEST_F(Hits, PoisonKillsByItselfAlsoWhenItsCasterIsGone) {
    attacker->CheckDead();
    attacker->ForceDeath();
    // From here on the attacker's object is gone and its reference tests false, though its Data
    // can still be read and has to be named as the killer.
    ASSERT_TRUE(StepUntil([&] { return !attacker; }));

    // Unlike the skill hits in the test before, damage of this kind leads to the Die state at
    // once, with no separate CheckDead call.
    Strike(target->CurrentHp(), Dot);
    EXPECT_EQ(target->CurrentState, BattleCharacter::State::Die);
    EXPECT_EQ(battle.bus.Last(Event_Battle_Info_Death).As<Msg_BattleCharacterDeathInfo>()->Attacker, attacker->Data);
}

TEST_F(Hits, NobodyFallsInTheTutorialsThatMustBeWon) {
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    TutorialDataManager::Instance()->FirstTutorialType = 5;
    Strike(1000000);
    EXPECT_EQ(target->CurrentHp(), 1);

    // Strike hits whoever target refers to, so the same blow now goes to a monster, which the
    // tutorial does not hold at 1.
    target = battle.Monster(0);
    Strike(1000000);
    EXPECT_EQ(target->CurrentHp(), 0);
}
