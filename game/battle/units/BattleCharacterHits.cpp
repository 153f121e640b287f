// What a hit or a healing does to a `BattleCharacter`.

#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "game/battle/conditions/BattleCharacterConditionController.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/effects/BattleCharacterConditionFxController.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/core/GameDefine.h"
#include "game/core/GameFormula.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/characters/RatedShare.h"

using enum MessageID;
using enum Type_Condition;

namespace {

// Shared by ShowHit and the PvP damage over time, so that both flash alike.
constexpr float FlashSeconds = 0.1f;

/// The least of its luck that an attacker draws.
constexpr float WorstLuck = 0.9f;

/// The tutorials of a new player in which nobody may lose: the second practice and the first real stage.
constexpr int SafeTutorials[] = {2, 5};

/// A poison goes on after its caster has fallen and is gone, and still counts as the caster's.
Ref<Data_Character> DataOf(const Ref<BattleCharacter>& fighter) {
    // Readable is asked before Data is touched, because the handle may outlive the fighter. A null
    // result makes the name in the logs empty and keeps AddHP from sending its HP message.
    return fighter.Readable() ? fighter->Data : nullptr;
}

String NameOf(const Ref<Data_Character>& data) {
    return data ? data->Name() : String("");
}

String NameOf(const Ref<BattleCharacter>& fighter) {
    return NameOf(DataOf(fighter));
}

void LogCondition(const String& text) {
    LogManager::Instance()->GameLog(LogManager::Tag::CONDITION, text);
}

// Groups other than Ally, monsters included, follow the enemy option. Outside test mode neither
// option counts.
bool IsInvincibleForTest(int groupID) {
    const auto tool = Test_Manager::Instance();
    if (!tool->TestMode) return false;
    return groupID == CharacterGroupID::Ally ? tool->Option()->Invincibility_Ally : tool->Option()->Invincibility_Enemy;
}

// Protects the player's side only; AddHP then stops the loss at 1 HP.
bool IsSafeInTutorial(int groupID) {
    const auto tutorial = TutorialDataManager::Instance();
    return groupID == CharacterGroupID::Ally && tutorial->IsTutorialPlay &&
           std::ranges::count(SafeTutorials, tutorial->FirstTutorialType) > 0;
}

} // namespace

// The chance is the attacker's share of the two values: 300 against a resist of 100 gives 300 /
// 400 = 0.75. No resist gives 1. If both are 0 the division yields NaN, the comparison is false
// and the blow misses.
bool BattleCharacter::IsHit(float attakerHit) const {
    const float resist = float(Data->GetCurrentStat(Type_Attribution::Resist));
    return attakerHit / (resist + attakerHit) > GameUtil::Random1();
}

bool BattleCharacter::IsCritical(int attackerCriticalNumberRate) const {
    const int chance = attackerCriticalNumberRate - Data->GetCurrentStat(Type_Attribution::Critical_Defence);
    // A rate of 1500 against a defence of 500 leaves 1000 to beat the draw. The first test rules
    // out a critical when the defence equals or exceeds the rate, whatever the draw.
    return chance >= 1 && chance > GameUtil::Random10000();
}

int BattleCharacter::GetPhysicsDamage(int attakerValue) const {
    return GameFormula::GetDamage(attakerValue, Data->GetCurrentStat(Type_Attribution::Physics_Defence));
}

int BattleCharacter::GetMagicDamage(int attakerValue) const {
    return GameFormula::GetDamage(attakerValue, Data->GetCurrentStat(Type_Attribution::Magic_Defence));
}

// Works out a blow before conditions and shields, in the order defence, critical, luck. It changes
// no HP. An attack type that is neither physical nor magical leaves the damage at 0, which
// Damage_Apply treats as a dodge.
int BattleCharacter::GetDamage(Type_Attack attackType, int checkValue, int critical, int criticalValue, int luck,
                               Out<bool> criticalCheck) const {
    int damage = 0;
    // A physical critical uses this factor whole. For a magical one with factor 2 and, say, a
    // divisor of 4, it becomes 1 + 1 / 4 = 1.25, so a blow of 200 rises to 250; dividing the whole
    // factor would give 0.5 and cut it to 100.
    float criticalFactor = GameUtil::ToRate(criticalValue);
    if (attackType == Type_Attack::Physical) damage = GetPhysicsDamage(checkValue);
    if (attackType == Type_Attack::Magical) {
        damage = GetMagicDamage(checkValue);
        // Only what a critical adds is divided: a quarter of the whole would be less than an ordinary blow.
        criticalFactor = 1 + (criticalFactor - 1) / GameDefine::InGame_MagicalAttack_CriticalAttackRateDivisionValue;
    }

    // Written for each blow, critical or not, so the caller can pass it on for the text. Fractions
    // round up in the blow's favour: 1.25 times 101 is 126.25 and becomes 127.
    criticalCheck = IsCritical(critical);
    if (criticalCheck) damage = CeilToInt(criticalFactor * float(damage));

    // Luck is a rate, drawn anew for each blow: a luck of 10000 gives a draw from 9000 to 10000.
    // It applies after the critical and so scales that too.
    const int drawnLuck = CeilToInt(Random::Range(WorstLuck * float(luck), float(luck)));
    return std::max(RatedShare(drawnLuck, damage), 0);
}

// The way in for a blow. In order: the attacker's own bonus, wards that cancel it, the target's
// damage changes and shields, the loss of HP, then what the blow sets off: reflection,
// bloodsucking and additional damage. A step that ends the blow early also skips what follows it.
void BattleCharacter::Damage_Apply(const Ref<BattleCharacter>& attacker, int damage, int multipleHitCount,
                                   int skillChain, bool critical, const String& damageFxName, Type_Attack attackType,
                                   Type_AttackMethod attackMethod, bool showText) {
    if (IsDead) return;
    // No damage is shown as a dodge, and no condition is used up by it.
    if (damage < 1) {
        LogManager::Instance()->GameLog_Damage_Dodge(Data->Name(), NameOf(attacker), attackType, damage);
        return ShowFont_DodgeEffect();
    }
    damage = AddHitDamageUp(attacker, damage);
    if (WardsOff(attacker, damage, attackType)) return;

    // Damage of other types, such as Dot or Addition, skips the shields, damage_up and
    // damage_down, and sets off no reflection or bloodsucking.
    if (attackType != Type_Attack::Physical && attackType != Type_Attack::Magical) {
        Damage_Apply_Condition(attacker, damage, damageFxName, attackType, showText);
        return ConditionController->CheckRemoveCondition();
    }

    const int adjusted = CheckDamgeUpDown(damage);
    // Reached only by a physical or magical blow that got past the wards; a dodge or a warded blow
    // leaves hax in place here.
    if (HasCondition(hax)) RemoveCondition(hax);
    const int remaining = PassShields(attacker, attackType, damage).value_or(adjusted);

    // Kept so that bloodsucking feeds on the HP really lost: a blow of 500 against 120 HP gives
    // 120, and one that took nothing gives 0.
    const int hpBefore = CurrentHp();
    Damage_Apply_Normal(attacker, remaining, multipleHitCount, skillChain, critical, damageFxName, attackType,
                        attackMethod, showText);
    // Uses the blow as it was before shields and before damage_up and damage_down, so a shielded
    // target still reflects. An awaken skill isn't reflected.
    if (attackMethod != Type_AttackMethod::AwakenSkill) CheckReflectDamage(attacker, damage);
    // The attacker's HP is checked because the reflection just above may have brought it to 0, and
    // a fallen attacker must not heal.
    if (attacker && attacker->CurrentHp() >= 1) CheckBloodsucking(attacker, hpBefore - CurrentHp());
    CheckAdditionDamage(attacker, adjusted);

    const auto hit = New<Msg_BattleDamgeInfo>();
    hit->AttackType = attackType;
    hit->Target = this;
    hit->Damage = remaining;
    SendMessageImmediate(Event_Battle_CharacterSkillDamage, hit);
    // Comes last, after the steps above have activated the conditions they used.
    ConditionController->CheckRemoveCondition();
}

// The bonus belongs to the attacker, not to the target. A share of 20 on a blow of 100 returns
// 120.
int BattleCharacter::AddHitDamageUp(const Ref<BattleCharacter>& attacker, int damage) {
    if (!attacker || !attacker->HasCondition(hit_damage_up)) return damage;
    const int rate = attacker->GetConditionValue(hit_damage_up);
    const int extra = RatedShare(rate, damage);
    LogCondition(fmt::format("{} [주는 대미지 증가]: {} /대미지 증가: {}->{}/증가량 :{}", Data->Name(), rate, damage,
                             damage + extra, extra));
    return damage + extra;
}

// True means that the blow is over and takes no HP. shield_devine is tried first, so a target that
// also has freezing activates just the one for this blow.
bool BattleCharacter::WardsOff(const Ref<BattleCharacter>& attacker, int damage, Type_Attack attackType) {
    const auto log = LogManager::Instance();
    if (HasCondition(shield_devine)) {
        log->GameLog_Damage_Invincibility(Data->Name(), NameOf(attacker), attackType, damage);
        ActivationCondition(shield_devine);
        return true;
    }
    if (!HasCondition(freezing)) return false;
    log->GameLog(LogManager::Tag::DAMAGE,
                 Format("{0} {1} > {2}: {3:N0} [빙결]", Data->Name(), NameOf(attacker), EnumName(attackType), damage));
    ActivationCondition(freezing);
    return true;
}

// No value means that there were no shields, and the caller falls back on its own figure; 0 means
// that they took it all. The two must stay distinct, or a fully absorbed blow would land in full.
// Each shield gets what the one before let through: if the first passes 70 of 100, the second
// faces 70. Once nothing is left, the remaining shields are spared.
std::optional<int> BattleCharacter::PassShields(const Ref<BattleCharacter>& attacker, Type_Attack attackType,
                                                int damage) {
    const auto shields = ConditionController->GetShield(shield_damage);
    if (shields.IsEmpty()) return std::nullopt;
    for (const auto& shield : shields) {
        int absorbed = 0;
        int through = damage;
        if (damage > 0) shield->Damage_Shiled(NameOf(attacker), attackType, damage, absorbed, through);
        damage = through;
    }
    return damage;
}

int BattleCharacter::CheckDamgeUpDown(int damage) {
    // The two are netted before the share is taken, so equal rates cancel out. A negative net
    // gives a negative share: a fifth down turns 100 into 80.
    const int rate = GetConditionValue(damage_up) - GetConditionValue(damage_down);
    if (rate == 0) return damage;
    const int extra = RatedShare(rate, damage);
    LogCondition(
        fmt::format("{} [대미지 증가/감소]: {} / 최종 피해%: {}", Data->Name(), extra, GameUtil::ToPercent(rate)));
    return damage + extra;
}

void BattleCharacter::CheckReflectDamage(const Ref<BattleCharacter>& attacker, int damage) {
    if (!attacker || !HasCondition(reflect)) return;
    const int rate = GetConditionValue(reflect);
    const int reflected = RatedShare(rate, damage);
    // Goes in as condition damage, which doesn't look for reflect on the one it hits, so two
    // fighters who both reflect can't send a blow back and forth.
    attacker->Damage_Apply_Condition_Reflect(this, reflected, Data->DamageFxName(), Type_Attack::Refection, true);
    ActivationCondition(reflect);
    LogCondition(fmt::format("{} [대미지반사({})] /증가율: {} /반사된대미지: {}", Data->Name(), NameOf(attacker), rate,
                             reflected));
}

void BattleCharacter::CheckBloodsucking(const Ref<BattleCharacter>& attacker, int hpValue) {
    if (!attacker || hpValue < 1) return;
    // suck_blood takes precedence and the two rates aren't added: an attacker with both heals by
    // suck_blood alone.
    const Type_Condition kind = attacker->HasCondition(suck_blood) ? suck_blood : atk_suck_blood;
    const int rate = attacker->HasCondition(kind) ? attacker->GetConditionValue(kind) : 0;
    if (rate < 1) return;

    const int point = RatedShare(rate, hpValue);
    LogCondition(fmt::format("{} [흡혈({}/{})]: {} /감소된HP: {} /흡혈량: {}", Data->Name(), NameOf(attacker),
                             EnumName(kind), rate, hpValue, point));
    // Through Recovery, so block_recovery_value on the attacker stops this healing as well. The
    // attacker counts as its own healer.
    attacker->Recovery(attacker->Data, point, true);
}

// Up to two extra hits, from the attacker's damage_addition and the target's electric. Both are
// shares of the same blow, so the second doesn't build on the first. They go in as condition
// damage and therefore set off no further additions.
void BattleCharacter::CheckAdditionDamage(const Ref<BattleCharacter>& attacker, int damage) {
    if (damage < 1 || IsDead) return;
    const auto add = [&](int rate, const char* label) {
        const int extra = RatedShare(rate, damage);
        Damage_Apply_Condition(attacker, extra, Data->DamageFxName(), Type_Attack::Addition, true);
        LogCondition(
            fmt::format("{} [{}({})]: {} /고정 대미지: {}", Data->Name(), label, NameOf(attacker), rate, extra));
    };
    if (attacker && attacker->HasCondition(damage_addition))
        add(attacker->GetConditionValue(damage_addition), "고정 피해");
    if (HasCondition(electric)) add(GetConditionValue(electric), "고정 피해(감전)");
}

// Does nothing at this level. Damage_Apply compares the HP before and after this call, so the HP
// of a physical or magical blow has to be taken within it for bloodsucking to see the loss.
void BattleCharacter::Damage_Apply_Normal(const Ref<BattleCharacter>& attacker, int resultDamage, int multipleHitCount,
                                          int skillChain, bool critical, const String& damageFxName,
                                          Type_Attack attackType, Type_AttackMethod attackMethod, bool showText) {}

// The HP goes first, so the change of state and the effects already meet the new value. Death
// isn't checked here.
void BattleCharacter::TakeSkillDamage(const Ref<BattleCharacter>& attacker, int damage, int multipleHitCount,
                                      bool critical, const String& damageFxName, Type_Attack attackType,
                                      bool showText) {
    LoseHp(DataOf(attacker), NameOf(attacker), damage, attackType);
    ChangeState(State::Damage);
    ShowHit(damageFxName);
    if (showText) ShowFont_Damage(damage, attackType, multipleHitCount, critical);
}

void BattleCharacter::Damage_Apply_Condition(const Ref<BattleCharacter>& attacker, int resultDamage,
                                             const String& damageFxName, Type_Attack attackType, bool showText) {
    TakeConditionDamage(attacker, resultDamage, damageFxName, attackType, showText, true);
}

void BattleCharacter::Damage_Apply_Condition_Reflect(const Ref<BattleCharacter>& attacker, int resultDamage,
                                                     const String& damageFxName, Type_Attack attackType,
                                                     bool showText) {
    // It is in the middle of its own skill, which a flinch would cut off.
    TakeConditionDamage(attacker, resultDamage, damageFxName, attackType, showText, false);
}

// Common path of damage from conditions, with or without a flinch. The closing message goes out
// only if damage was dealt; a share that came to 0 ends at the first line.
void BattleCharacter::TakeConditionDamage(const Ref<BattleCharacter>& attacker, int damage, const String& damageFxName,
                                          Type_Attack attackType, bool showText, bool flinches) {
    if (IsDead || damage < 1) return;
    LoseHp(DataOf(attacker), NameOf(attacker), damage, attackType);
    // CheckDead runs for Dot alone, because the type is tested first. Other types don't set IsDead
    // here, even when they bring the HP to 0. A fatal Dot changes to Die even if flinches is
    // false.
    if (attackType == Type_Attack::Dot && CheckDead()) ChangeState(State::Die);
    else if (flinches) ChangeState(State::Damage);
    ShowHit(damageFxName);
    if (showText) ShowFont_Damage(damage, attackType, 1, false);
    SendMessageImmediate(Event_Battle_CharacterConditionDamage, this);
}

// Has no caster, so AddHP sends no HP message, and a death message from it names no attacker. It
// flashes without a damage effect or text.
void BattleCharacter::Damage_Apply_PvPDot(int resultDamage) {
    if (IsDead || resultDamage < 1) return;
    LoseHp(nullptr, "PvP Dot", resultDamage, Type_Attack::Dot);
    ChangeState(CheckDead() ? State::Die : State::Damage);
    SetColor(GameDefine::Instance()->SDCharacter_DamageColor, FlashSeconds);
    SendMessageImmediate(Event_Battle_CharacterPvPBuffDamage, this);
}

// The name comes apart from the data because a caster may have only a name, as with "PvP Dot". The
// log reads the HP after AddHP, and so shows the loss after all limits.
void BattleCharacter::LoseHp(const Ref<Data_Character>& caster, const String& casterName, int damage,
                             Type_Attack attackType) {
    const int hpBefore = CurrentHp();
    AddHP(-damage, caster);
    LogManager::Instance()->GameLog_Damage_Value(Data->Name(), casterName, attackType, damage, hpBefore, CurrentHp());
}

// Both loss and healing pass through here, with a negative or positive addHp. It keeps the HP
// between 0 and the maximum and reports a death, but leaves IsDead to CheckDead.
void BattleCharacter::AddHP(int addHp, const Ref<Data_Character>& caster) {
    const int before = CurrentHp();
    // Someone at 0 can't be healed back by this, nor be reported dead a second time.
    if (before < 1) return;
    // Zeroes healing as well as damage. With a caster, the HP message still goes out, with a value
    // of 0.
    if (IsInvincibleForTest(GroupID)) addHp = 0;

    // Caps the sum at the largest int: with 1000 HP, a huge healing can add no more than that
    // limit minus 1000. The subtraction can't overflow, since before is at least 1.
    Data->CurrentHp += std::min(addHp, std::numeric_limits<int>::max() - before);
    // Done before the message, so that it reports the real loss: 50 HP and a blow of 80 leave 1
    // and a value of -49.
    if (CurrentHp() < 1 && IsSafeInTutorial(GroupID)) Data->CurrentHp = 1;

    const bool ally = GroupID == CharacterGroupID::Ally;
    if (caster) {
        const auto change = New<Msg_BattleCharacterHpVarianceInfo>();
        change->Caster = caster;
        change->Target = Data;
        // Taken before the limits below, so it includes what goes beyond them: a blow of 80 on 50
        // HP reports -80, and 300 healed at 900 of 1000 reports 300. Listeners that read the
        // target's HP during this message see it unlimited too.
        change->Value = CurrentHp() - before;
        change->TargetAlly = ally;
        SendMessageImmediate(Event_Battle_Info_Hp, change);
    }

    Data->CurrentHp = std::max(std::min(CurrentHp(), MaxHp()), 0);
    if (CurrentHp() > 0) return;
    const auto death = New<Msg_BattleCharacterDeathInfo>();
    death->Attacker = caster;
    death->Target = Data;
    death->TargetAlly = ally;
    SendMessageImmediate(Event_Battle_Info_Death, death);
}

// Healing under block_recovery_value activates that condition and shows no text. Otherwise the
// text and the log give the points offered, even if the maximum cut them short; the log also has
// the HP before and after.
void BattleCharacter::Recovery(const Ref<Data_Character>& casterData, int point, bool showText) {
    if (IsDead) return;
    if (HasCondition(block_recovery_value)) return ActivationCondition(block_recovery_value);

    const int hpBefore = CurrentHp();
    AddHP(point, casterData);
    LogManager::Instance()->GameLog_Recovery(Data->Name(), NameOf(casterData), point, hpBefore, CurrentHp());
    if (showText) ShowText(Type_BattleText::Recovery, std::to_string(point));
}

// More than a question: it sets IsDead once the HP is gone. It doesn't set it back, so healing
// afterwards would not change the answer.
bool BattleCharacter::CheckDead() {
    if (CurrentHp() < 1) IsDead = true;
    return IsDead;
}

// Goes around AddHP, so neither test invincibility nor the tutorial's protection holds it off, and
// the death message of AddHP isn't sent.
void BattleCharacter::ForceDeath() {
    Data->CurrentHp = 0;
    ChangeState(State::Die);
}

void BattleCharacter::ShowHit(const String& damageFxName) {
    _fxController->PlayFx_Damage(damageFxName);
    SetColor(GameDefine::Instance()->SDCharacter_DamageColor, FlashSeconds);
}

void BattleCharacter::ShowFont_Damage(int damage, Type_Attack attackType, int multipleHitCount, bool critical) {
    // Damage below 1 shows no number. A critical changes the kind of text, not the figure.
    if (damage >= 1) ShowText(GameUtil::Convert_AttackTypeToFontType(attackType, critical), std::to_string(damage));
}

void BattleCharacter::ShowFont_DodgeEffect() {
    ShowText(Type_BattleText::Dodge, TextManager::GetText("ui_dodge"));
    PlayFx(GameDefine::InGame_ResistFxName, 0, 0, BattleCharacterSpine::Bone_Body);
}

void BattleCharacter::ShowText(Type_BattleText type, const String& text) {
    const auto message = New<Msg_BattleCharacterText>();
    message->TextType1 = type;
    message->Text1 = text;
    message->Target = this;
    SendMessageImmediate(Call_Battle_CharacterText, message);
}
