#pragma once

// The payloads that tell what happens to a fighter, or make it move.

#include "engine/anim/Ease.h"
#include "engine/math/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/String.h"
#include "game/battle/BattleTypes.h"
#include "game/core/GameTypes.h"

class BattleCharacter;
class Data_Character;

class Msg_BattleChangedAwakePoint : public Object {
public:
    Ref<BattleCharacter> Target;
    int BeforeAwakePoint = 0;
    int AfterAwakePoint = 0;
    bool Full = false;
};

class Msg_BattleCharacterDeathInfo : public Object {
public:
    Ref<Data_Character> Attacker; // may be none
    Ref<Data_Character> Target;
    bool TargetAlly = false;
};

class Msg_BattleCharacterHpVarianceInfo : public Object {
public:
    Ref<Data_Character> Caster;
    Ref<Data_Character> Target;
    int Value = 0; // negative for damage; with what goes below 0 or beyond the maximum
    bool TargetAlly = false;
};

class Msg_BattleDamgeInfo : public Object {
public:
    Type_Attack AttackType = Type_Attack::None;
    Ref<BattleCharacter> Target;
    int Damage = 0; // what got past the shields
};

class Msg_BattleCharacterAttackDashEnd : public Object {
public:
    Ref<BattleCharacter> Character;
    String BoltEndTrigger;
};

class Msg_BattleCharacterMoveToTarget : public Object {
public:
    Type_MoveAnimationType AnimationType = Type_MoveAnimationType::None;
    Ref<BattleCharacter> MoveCharacter;
    Ref<BattleCharacter> TargetCharacter; // for a move to a target
    float PxPerSecond = 0;
    Ease MoveEase = Ease::Default;
    String BoltEndTrigger;        // the graph's event for the arrival
    float DistanceFromTarget = 0; // in pixels
    Vector3 TargetSlotPos;        // for a move to a slot, from the team's root
};
