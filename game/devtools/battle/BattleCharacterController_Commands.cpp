/*
 * Carries out the battle test commands, each aimed at a fighter by group and slot. Every command
 * builds an Order, which finds the fighter and refuses one that is missing or dead. It then writes
 * a line to that fighter's debug log and acts, either directly on the fighter or by sending a
 * condition or skill message through the controller. Most commands are one call to a helper of
 * Order; those with unusual details build their record themselves.
 */
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/player/characters/Data_Character.h"

using enum Type_Condition;

namespace {

constexpr MessageID SetCondition = MessageID::Call_Battle_SetCharacterContition;

/// The fighter whom a command is for, and what several commands do to one. It tests as false unless that one stands.
class Order {
public:
    Order(BattleCharacterController* controller, int groupID, int slot)
        : _controller(controller), _fighter(controller->GetCharacterList(groupID).Find(
                                       [slot](const Ref<BattleCharacter>& one) { return one->SlotIndex == slot; })) {}

    explicit operator bool() const { return _fighter && !_fighter->IsDead; }

    /// Writes the command's line, and gives the fighter; none if it does not stand.
    Ref<BattleCharacter> Log(const String& tag, const String& text) const {
        if (!*this) return nullptr;
        _fighter->DebugLog(tag, text);
        return _fighter;
    }

    /// One that the fighter casts on itself.
    template <class Record>
    Ref<Record> Condition(Type_Condition type, auto... details) const {
        // The details are the part that differs between record types, and their order has to fit
        // the record's constructor. Called as an argument of Cast, this runs before Cast checks
        // the fighter, so a record may be made for nobody and then dropped unsent.
        return New<Record>(nullptr, type, _fighter, _fighter, details..., nullptr);
    }

    void Cast(const String& tag, const String& text, const Ref<Msg_BattleCharacterCondition>& condition) const {
        // Log doubles as the check: it gives none for a fighter that is missing or dead, and then
        // nothing is sent.
        if (Log(tag, text)) _controller->SendMessage(SetCondition, condition);
    }

    void Control(const String& tag, Type_Condition type, int turns) const {
        // The same number is logged and put into the record: 3 turns are logged as "3턴".
        Cast(tag, Format("{0}턴", turns), Condition<Msg_BattleCharacterCondition_Control>(type, turns));
    }

    void Change(const String& tag, const String& unit, Type_Condition type, int value) const {
        // The value is a count or a grade, not a number of turns; the unit is only for the log. 2
        // with "갯수" is logged as "2갯수".
        Cast(tag, Format("{0}{1}", value, unit), Condition<Msg_BattleCharacterCondition_Change>(type, value));
    }

    void ChangeStat(const String& tag, Type_Condition type, int turns) const {
        // Checked before the draw, though Cast checks again, so that a command for nobody does not
        // use up a random number.
        if (!*this) return;
        // Drawn once and kept, so the log shows the very rate that the record carries.
        const int rate = Random::Range(0, 10000);
        Cast(tag, Format("{0}Value {1}Turn", rate, turns),
             Condition<Msg_BattleCharacterCondition_Stat>(type, rate, false, turns));
    }

    void UseSkill(int index, int rank) const {
        // index counts from 0 but the log counts from 1: index 0 is written as "스킬1".
        if (!Log(Format("스킬{0}", index + 1), Format("{0}랭크", rank))) return;
        const auto skill = New<Msg_BattleSkill>();
        skill->Character = _fighter;
        skill->SkillData = _fighter->Data->GetSkillDataByIndex(index);
        skill->CardRank = rank;
        // A fighter may have no skill at this index. The log line is written all the same, but no
        // message goes out.
        if (skill->SkillData) _controller->SendMessage(MessageID::Event_Battle_ActionSkill, skill);
    }

private:
    Ref<BattleCharacterController> _controller;
    Ref<BattleCharacter> _fighter;
};

} // namespace

void BattleCharacterController::Test_Damage(int groupID, int slot, int turn) {
    // Here turn is the amount of damage, not a duration. The fighter is also passed to its own
    // Damage_Apply, as no other fighter takes part.
    if (const auto fighter = Order(this, groupID, slot).Log("대미지", FormatValue(turn)))
        fighter->Damage_Apply(fighter, turn, 1, 0, true, "fx_common_hit_normal", Type_Attack::Physical,
                              Type_AttackMethod::Normal, true);
}

void BattleCharacterController::Test_Heal(int groupID, int slot, int turn) {
    // turn is the amount to recover, and the fighter's own data is handed over with it.
    if (const auto fighter = Order(this, groupID, slot).Log("회복", FormatValue(turn)))
        fighter->Recovery(fighter->Data, turn, true);
}

void BattleCharacterController::Test_Death(int groupID, int slot, int turn) {
    // turn is not used; the common parameter list is kept.
    if (const auto fighter = Order(this, groupID, slot).Log("죽음", "")) fighter->ForceDeath();
}

void BattleCharacterController::Test_Purify(int groupID, int slot, int turn) {
    const Order order(this, groupID, slot);
    // Sent at once, unlike the conditions that go through Cast. As Log comes first, the record is
    // made only for a fighter that stands.
    if (order.Log("정화", ""))
        SendMessageImmediate(SetCondition, order.Condition<Msg_BattleCharacterCondition_Clear>(clear_debuff, none));
}

void BattleCharacterController::Test_Freeze(int groupID, int slot, int turn) {
    Order(this, groupID, slot).Control("빙결", freezing, turn);
}

void BattleCharacterController::Test_Stun(int groupID, int slot, int turn) {
    Order(this, groupID, slot).Control("스턴", stun, turn);
}

void BattleCharacterController::Test_Defile(int groupID, int slot, int turn) {
    // Uses block_recovery_value, a different condition from the block_recovery of
    // Test_BlockRecovery; the two must not be mixed up.
    Order(this, groupID, slot).Control("부패", block_recovery_value, turn);
}

void BattleCharacterController::Test_BlockAttack(int groupID, int slot, int turn) {
    Order(this, groupID, slot).Control("공격 스킬 봉쇄", block_attack, turn);
}

void BattleCharacterController::Test_BlockRecovery(int groupID, int slot, int turn) {
    Order(this, groupID, slot).Control("회복 스킬 봉쇄", block_recovery, turn);
}

void BattleCharacterController::Test_BlockAwaken(int groupID, int slot, int turn) {
    Order(this, groupID, slot).Control("필살기 봉쇄", block_awaken, turn);
}

void BattleCharacterController::Test_Hax(int groupID, int slot, int turn) {
    Order(this, groupID, slot).Control("변이", hax, turn);
}

void BattleCharacterController::Test_Devine(int groupID, int slot, int turn) {
    const Order order(this, groupID, slot);
    // The value is fixed at 0, so the command sets only how long the shield lasts.
    order.Cast("무적", Format("{0}턴", turn),
               order.Condition<Msg_BattleCharacterCondition_Shield>(shield_devine, 0, turn));
}

void BattleCharacterController::Test_DotHeal(int groupID, int slot, int turn) {
    const Order order(this, groupID, slot);
    if (order.Log("도트 회복", Format("{0}턴", turn)))
        SendMessageImmediate(SetCondition,
                             order.Condition<Msg_BattleCharacterCondition_Dot>(recovery_dot, 100, false, turn));
}

void BattleCharacterController::Test_DotFire(int groupID, int slot, int turn) {
    const Order order(this, groupID, slot);
    // Stops before the random draw, as ChangeStat does.
    if (!order) return;
    const int value = Random::Range(50, 100);
    // The log joins both numbers: 3 turns with a value of 72 are written as "3턴72".
    order.Cast("화상", Format("{0}턴{1}", turn, value),
               order.Condition<Msg_BattleCharacterCondition_Dot>(burn_dot, value, false, turn));
}

void BattleCharacterController::Test_ImmunCondition(int groupID, int slot, int value) {
    const Order order(this, groupID, slot);
    order.Cast("디버프 면역", Format("{0}턴", value),
               order.Condition<Msg_BattleCharacterCondition_Immun>(immun_condition, false, value, none));
}

void BattleCharacterController::Test_AwakeGageUp(int groupID, int slot, int value) {
    // value is the size of the change to the gauge; no turns are involved. Test_AwakeGageDown also
    // passes it as a positive number, and the condition type gives the direction.
    Order(this, groupID, slot).Change("궁극 게이지 Up", "갯수", awaken_gage_up, value);
}

void BattleCharacterController::Test_AwakeGageDown(int groupID, int slot, int value) {
    Order(this, groupID, slot).Change("궁극 게이지 Down", "갯수", awaken_gage_down, value);
}

void BattleCharacterController::Test_CardRankUp(int groupID, int slot, int value) {
    Order(this, groupID, slot).Change("카드랭크 Up", "등급", skill_rank_up, value);
}

void BattleCharacterController::Test_CardRankDown(int groupID, int slot, int value) {
    Order(this, groupID, slot).Change("카드랭크 Down", "등급", skill_rank_down, value);
}

void BattleCharacterController::Test_AttackUp(int groupID, int slot, int trun) {
    // Only the turns come from the caller; ChangeStat draws the rate, so repeating the command can
    // give another strength.
    Order(this, groupID, slot).ChangeStat("Attack Up", attack_up, trun);
}

void BattleCharacterController::Test_AttackDown(int groupID, int slot, int trun) {
    Order(this, groupID, slot).ChangeStat("Attack Down", attack_down, trun);
}

void BattleCharacterController::Test_Skill1(int groupID, int slot, int value) {
    // value is the card rank. The index is one less than the number in the command's name, here
    // and in the next two.
    Order(this, groupID, slot).UseSkill(0, value);
}

void BattleCharacterController::Test_Skill2(int groupID, int slot, int value) {
    Order(this, groupID, slot).UseSkill(1, value);
}

void BattleCharacterController::Test_Skill3(int groupID, int slot, int value) {
    Order(this, groupID, slot).UseSkill(2, value);
}
