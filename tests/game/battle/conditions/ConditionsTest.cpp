/*
 * Casts conditions on one fighter with round numbers and compares attack, HP and the count of
 * stored conditions with values worked out by hand. Casting goes over the bus, time passes when a
 * turn message is sent, and damage is dealt directly to the carrier. Refresh brings the fighter
 * back to the same start between the cases of a table, so they do not depend on one another. Rates
 * are in ten-thousandths, so 2000 is a fifth. Further tests cover what is refused, the order of
 * announcements, switches that last until turned off, and copies.
 */
#include "engine/text/Strings.h"
#include "game/battle/conditions/BattleCharacterConditionController.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/player/characters/Data_Character.h"
#include "tests/support/Battle.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

using enum MessageID;
using enum Type_Condition;

namespace {

/// A fighter with 1234 of 1234 HP and an attack of 1000, on which a friend casts conditions.
class Conditions : public testing::Test {
protected:
    Conditions() {
        battle.PlayToPlayersTurn();
        carrier = battle.Ally(0);
        caster = battle.Ally(1);
        foe = battle.Monster(0);
        Refresh();
    }

    // Marks the conditions as ended and then has the controller remove them, before the stats are
    // set, so that no old bonus is worked into the new values. The bus is cleared last because the
    // removals send messages too.
    void Refresh() {
        for (const auto& condition : carrier->GetConditions()) condition->SetEnd(true, true);
        carrier->ConditionController->CheckRemoveCondition();
        carrier->Data->SetInGameStat(Type_Attribution::Attack, 1000);
        carrier->Data->SetInGameStat(Type_Attribution::HP, 1234);
        carrier->Data->UpdateAllCurrentStat();
        // Set after the stats are worked out again, as damage from an earlier case has to be made
        // good.
        carrier->Data->CurrentHp = 1234;
        battle.bus.Clear();
    }

    /// `values` are what the request takes between the caster and the start text.
    template <class Request>
    void Cast(const String& name, Type_Condition type, auto... values) {
        // Reads `carrier` and `caster` at the time of the call, so a test can change the target by
        // assigning the member.
        Send(Call_Battle_SetCharacterContition, New<Request>(name, type, carrier, caster, values..., ""));
    }

    void Stat(const String& name, Type_Condition type, int rate, int turns = 2, bool isSwitch = false) {
        Cast<Msg_BattleCharacterCondition_Stat>(name, type, rate, isSwitch, turns);
    }
    void Shield(const String& name, int points) {
        Cast<Msg_BattleCharacterCondition_Shield>(name, shield_damage, points, 2);
    }
    void Control(Type_Condition type) { Cast<Msg_BattleCharacterCondition_Control>("", type, 2); }
    void Dot(Type_Condition type, int points, int turns, bool stacks = false) {
        // The name is fixed, so repeated casts meet under one name: without `stacks` the later
        // replaces the earlier, with it they run side by side.
        Cast<Msg_BattleCharacterCondition_Dot>("dot", type, points, stacks, turns);
    }
    void Clear(Type_Condition type) { Cast<Msg_BattleCharacterCondition_Clear>("", type, none); }

    void Mix(Type_Condition type, std::initializer_list<std::pair<Type_Condition, int>> parts) {
        // The parts are added before the request is sent, since the mix is cast as a whole and
        // lasts two turns.
        const auto mix = New<Msg_BattleCharacterCondition_Mix>("", type, carrier, caster, 2, "", "", "", "");
        for (const auto& [part, value] : parts) mix->Add(part, value);
        Send(Call_Battle_SetCharacterContition, mix);
    }

    // The damage given here is what a shield or the HP loses; defence does not reduce it.
    void Hit(int damage) {
        carrier->Damage_Apply(foe, damage, 1, 1, false, "", Type_Attack::Physical, Type_AttackMethod::ActiveSkill,
                              true);
    }
    void Tick(int turns = 1) {
        for (int turn = 0; turn < turns; ++turn) Send(Event_Battle_UpdateTurn);
    }

    int Attack() const { return carrier->Data->GetCurrentStat(Type_Attribution::Attack); }
    String Names() const { return Strings::Join(carrier->ConditionController->ConditionDic().Keys(), " "); }

    const Ref<Data_User> user = LogInOffline();
    Battle battle{TeamOf({1, 2, 3}, 10), 1011};
    Ref<BattleCharacter> carrier, caster, foe;
};

} // namespace

TEST_F(Conditions, ComeToTheNumbersWorkedOutByHand) {
    const struct {
        const char* what;
        // Kept as a function and run after Refresh, so the table can be built before anything
        // happens in the battle.
        std::function<void()> happens;
        int attack;
        int hp;
        // Counts the conditions still held by the carrier, where a mix counts beside its parts.
        int stored;
    } cases[] = {
        {"a fifth more is 200, not 201", [&] { Stat("a", attack_up, 2000); }, 1200, 1234, 1},
        {"bonuses add up",
         [&] {
             // The rates are summed first: 2000 + 1 is 20.01 %, or 200.1 points, and the fraction
             // is rounded up to 201.
             Stat("a", attack_up, 2000);
             Stat("b", attack_up, 1);
         },
         1201, 1234, 2},
        {"penalties compound",
         [&] {
             // Each takes a fifth of what is left: 1000, 800, 640.
             Stat("a", attack_down, 2000);
             Stat("b", attack_down, 2000);
         },
         640, 1234, 2},
        {"penalties come last",
         [&] {
             // Although cast first, the penalty halves the raised value: (1000 + 200) / 2 = 600.
             // Applied the other way round it would leave 700.
             Stat("a", attack_down, 5000);
             Stat("b", attack_up, 2000);
         },
         600, 1234, 2},
        {"the same name replaces",
         [&] {
             Stat("", attack_up, 2000);
             Stat("", attack_up, 500);
         },
         1050, 1234, 1},
        {"two turns are two ticks",
         [&] {
             // After two ticks the first has run out and the second has one turn left, so a tenth
             // remains.
             Stat("a", attack_up, 2000);
             Stat("b", attack_up, 1000, 3);
             Tick(2);
         },
         1100, 1234, 1},
        {"negative turns never end",
         [&] {
             Stat("a", attack_up, 2000, -1);
             Tick(9);
         },
         1200, 1234, 1},

        {"a shield absorbs",
         [&] {
             Shield("a", 100);
             Hit(30);
         },
         1000, 1234, 1},
        {"and lets the rest through",
         [&] {
             // The first hit leaves 70 points, so 20 of the 90 reach the HP and the empty shield
             // is removed.
             Shield("a", 100);
             Hit(30);
             Hit(90);
         },
         1000, 1214, 0},
        {"an exact hit breaks it",
         [&] {
             // No points are left, so the shield goes even though nothing got through.
             Shield("a", 100);
             Hit(100);
         },
         1000, 1234, 0},
        {"a second takes what the first leaves",
         [&] {
             // Together they hold 130, and 20 of the 150 get through.
             Shield("a", 100);
             Shield("b", 30);
             Hit(150);
         },
         1000, 1214, 0},
        {"poison goes past it",
         [&] {
             // The full 40 come off the HP, and the shield is still stored beside the poison.
             Shield("a", 100);
             Dot(poison_dot, 40, 3);
             Tick();
         },
         1000, 1194, 2},

        {"poison acts once for each turn",
         [&] {
             // Three turns of 40 make 120. The two further ticks do nothing.
             Dot(poison_dot, 40, 3);
             Tick(5);
         },
         1000, 1114, 0},
        {"stacks run by themselves",
         [&] {
             // The first acts once and the second twice, 40 + 5 + 5 = 50, and the second has a
             // turn left.
             Dot(poison_dot, 40, 1, true);
             Dot(poison_dot, 5, 3, true);
             Tick(2);
         },
         1000, 1184, 1},
        {"15% of 1234 heal 186",
         [&] {
             // 1234 - 1000 = 234. The healing is 185.1 and rounds up to 186, which gives 420.
             Hit(1000);
             Cast<Msg_BattleCharacterCondition_Change>("", recovery_hp_max, 1500);
         },
         1000, 420, 0},
        {"blocked healing still runs out",
         [&] {
             // The block lasts two turns and the healing three. Two of its turns are lost, not put
             // off, so it heals 30 once: 1134 + 30 = 1164.
             Hit(100);
             Dot(recovery_dot, 30, 3);
             Control(block_recovery_value);
             Tick(3);
         },
         1000, 1164, 0},
        {"the arena takes 124 a turn, whatever is cleared",
         [&] {
             // A tenth of 1234 is 123.4, rounded up to 124, and two turns take 248. The turn count
             // of 0 does not end it.
             Send(Call_PvPBattle_BuffApply,
                  New<Msg_BattleCharacterCondition_Dot>("pvpdot1", pvp_dot, carrier, carrier, 1000, true, 0, ""));
             Clear(clear_debuff);
             Tick(2);
         },
         1000, 986, 1},

        {"a mix gives its parts",
         [&] {
             // The mix and its two parts are stored, which makes three.
             Mix(mix_stat_atk_up, {{attack_up, 1000}, {poison_dot, 7}});
             Tick();
         },
         1100, 1227, 3},
        {"and takes them along",
         [&] {
             // The poison takes its 7 just once: the second tick ends the mix, and the poison goes
             // with it without acting again.
             Mix(mix_stat_atk_up, {{attack_up, 1000}, {poison_dot, 7}});
             Tick(2);
         },
         1000, 1227, 0},
        {"one hit on its shield ends it",
         [&] {
             // The shield absorbs the hit with points to spare, yet the attack bonus is gone. Two
             // conditions are still stored.
             Mix(mix_stat_def_up, {{attack_up, 1000}, {shield_damage, 500}});
             Hit(1);
         },
         1000, 1234, 2},
        {"clearing spares switches",
         [&] {
             // The switch of 1 % stays, while the mix goes together with its part.
             Stat("a", attack_up, 100, 1, true);
             Mix(mix_stat_atk_up, {{attack_up, 1000}});
             Clear(clear_buff);
         },
         1010, 1234, 1},
        {"and the other kind",
         [&] {
             Stat("a", attack_up, 1000);
             Stat("b", attack_down, 5000);
             Clear(clear_debuff);
         },
         1100, 1234, 1},
        {"a mix clears first",
         [&] {
             // The buff is gone and the stun stays, although the clearing is listed second. The
             // clearing part is not stored, so the mix and the stun make two.
             Stat("a", attack_up, 1000);
             Mix(clear_stun, {{stun, 0}, {clear_buff, 0}});
         },
         1000, 1234, 2},
    };
    for (const auto& [what, happens, attack, hp, stored] : cases) {
        SCOPED_TRACE(what);
        Refresh();
        happens();
        EXPECT_EQ(Attack(), attack);
        EXPECT_EQ(carrier->CurrentHp(), hp);
        EXPECT_EQ(carrier->GetConditions().Count(), stored) << Names();
    }
}

TEST_F(Conditions, AreRefusedByWhatProtectsTheCarrier) {
    const auto ward = [&](Type_Condition type, Type_Condition against) {
        // Captures the types by value, because the returned function runs long after ward's
        // parameters are gone.
        return [=, this] { Cast<Msg_BattleCharacterCondition_Immun>("", type, false, 2, against); };
    };
    const struct {
        const char* what;
        std::function<void()> protect;
        // Unprotected, (1000 + 100 + 10) / 2 = 555. A refused penalty leaves 1110, and 1010 means
        // that just the switch came through, so the stronger protections turn away bonuses as
        // well.
        int attack; // after +100, -50% and a switch of +10
    } cases[] = {
        {"nothing", [] {}, 555},
        {"invincible", [&] { Cast<Msg_BattleCharacterCondition_Shield>("", shield_devine, 0, 2); }, 1010},
        {"frozen", [&] { Control(freezing); }, 1010},
        {"immune to debuffs", ward(immun_condition, none), 1110},
        {"immune to this one", ward(immun_condition_specific, attack_down), 1110},
        {"immune to another", ward(immun_condition_specific, stun), 555},
    };
    for (const auto& [what, protect, attack] : cases) {
        Refresh();
        protect();
        Stat("up", attack_up, 1000);
        Stat("down", attack_down, 5000);
        Stat("switch", attack_up, 100, 1, true);
        EXPECT_EQ(Attack(), attack) << what;
    }

    Refresh();
    // Frozen fighters refuse other conditions but not the clearing, or they could not be freed.
    // The state must follow the condition.
    Control(freezing);
    Clear(clear_debuff);
    EXPECT_TRUE(carrier->IsSkillEnable());
    EXPECT_NE(carrier->CurrentState, BattleCharacter::State::Freezing);
}

TEST_F(Conditions, AnnounceTheirLivesInOrder) {
    // Records from its creation on, and just these three messages in the order they are sent.
    const BusLog log{Event_Battle_ConditionAppy, Event_Battle_ConditionActivation, Event_Battle_ConditionUnapplied};
    Stat("a", attack_up, 1000);
    Stat("a", attack_up, 2000);
    Cast<Msg_BattleCharacterCondition_Change>("", recovery, 1);
    // A replaced condition is reported as ended before its successor is applied. The healing is
    // over at once, so its end and its effect are both reported before its application.
    EXPECT_EQ(log.Ids(), (std::vector{Event_Battle_ConditionAppy, Event_Battle_ConditionUnapplied,
                                      Event_Battle_ConditionAppy, Event_Battle_ConditionUnapplied,
                                      Event_Battle_ConditionActivation, Event_Battle_ConditionAppy}));
    for (int stack = 0; stack < 3; ++stack) Dot(poison_dot, 1, 2, true);
    // Stacks share a name but need keys of their own in the dictionary, so the later ones get a
    // numbered ending. The healing left no entry.
    EXPECT_EQ(Names(), "a dot dot_1_1 dot_2_2");
}

TEST_F(Conditions, ASwitchIsOneObjectThatOutlastsAllButItsCaster) {
    const auto texts = [&] { return battle.bus.Count(Call_Battle_CharacterText); };
    Stat("aura", attack_up, 1000, 1, true);
    Stat("aura", attack_up, 1000, 1, true);
    // Casting the same switch with the same value changes nothing and shows no second text. A new
    // value does.
    EXPECT_EQ(texts(), 1);
    Stat("aura", attack_up, 2000, 1, true);
    EXPECT_EQ(texts(), 2);

    Send(Call_Battle_SetCharacterContition_Off, New<Msg_BattleCharacterCondition_Off>("aura", carrier, caster));
    EXPECT_EQ(Attack(), 1000);
    Stat("aura", attack_up, 2000, 1, true);
    Stat("passing", attack_up, 500, 9);
    // The end of a phase takes away "passing", which had turns left, so the attack is 1200 and not
    // 1250. The switch ignores both this and its own turn count of 1.
    carrier->ConditionController->DirectMessage(Event_Battle_StagePhaseEnd, nullptr, 1);
    Tick(3);
    EXPECT_EQ(Attack(), 1200);

    // A switch lasts no longer than its caster, and its entry goes too.
    caster->ForceDeath();
    StepFrames(2);
    EXPECT_EQ(Attack(), 1000);
    EXPECT_EQ(Names(), "");
}

TEST_F(Conditions, ASwitchOnTheDamageTakesItsLatestValueAndGivesNothingWhileOff) {
    for (const int rate : {1000, 2500})
        Cast<Msg_BattleCharacterCondition_Additive>("guard", damage_down, rate, true, 1);
    // The second value replaces the first; added up they would give 3500.
    EXPECT_EQ(carrier->GetConditionValue(damage_down), 2500);
    Send(Call_Battle_SetCharacterContition_Off, New<Msg_BattleCharacterCondition_Off>("guard", carrier, caster));
    EXPECT_EQ(carrier->GetConditionValue(damage_down), 0);
}

TEST_F(Conditions, OnlyTheLatestOfASideProvokes) {
    const auto first = carrier;
    // Two allies with a foe in between. The later ally ends the provocation of the first, while
    // the foe, on the other side, is left alone.
    for (const auto& fighter : {first, foe, caster}) {
        carrier = fighter;
        Cast<Msg_BattleCharacterCondition_Posture>("", provocation, 0, 2);
    }
    EXPECT_FALSE(first->HasCondition(provocation));
    EXPECT_TRUE(foe->HasCondition(provocation));
    EXPECT_TRUE(caster->HasCondition(provocation));
}

TEST_F(Conditions, ACopyBeginsAfresh) {
    Shield("wall", 100);
    Mix(mix_stat_atk_up, {{attack_up, 2000}});
    Hit(30);
    Tick();
    const auto conditions = carrier->GetConditions();
    // The carrier's own shield has used one of two turns and 30 of 100 points. The copy below is
    // full in both.
    EXPECT_THAT(std::string(carrier->GetConditionNames()[0]), testing::EndsWith("턴: 1/2 HP: 70/100"));
    EXPECT_THAT(std::string(conditions[0]->Copy()->GetValueString()), testing::EndsWith("턴: 2/2 HP: 100/100"));

    const auto copy = conditions[1]->Copy().As<CharacterCondition_Mix>();
    // The rate of 2000 is given as a percentage here.
    EXPECT_EQ(copy->Value(), 20);
    copy->SetEnd(true, true);
    // Ending the copy must not reach the parts of the original, so the two may not share them.
    EXPECT_TRUE(carrier->HasCondition(attack_up));
}
