#pragma once

#include "engine/anim/Ease.h"
#include "engine/math/Geometry.h"
#include "engine/object/Ref.h"
#include "game/battle/BattleTypes.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameTypes.h"

class BattleCharacter;

class Data_Projectile_Base : public Object {
public:
    Ref<BattleCharacter> Attacker;
    Ref<BattleCharacter> Target; // none for a shot at a place
};

/// All that a shot needs for its flight and its hit.
class Data_Projectile_Target : public Data_Projectile_Base {
public:
    int Damage = 0;
    bool Critical = false;
    Type_Attack AttackType = Type_Attack::None; // `None` does no damage
    Type_AttackMethod AttackMethod = Type_AttackMethod::Normal;
    float Duration = 0;
    Ease MoveEase = Ease::Default;
    Vector3 StartPosition;
    Vector3 EndPosition;
    float ArcHeight = 0; // world units; 0 flies straight
    Audio HitAudio = Audio::None;
    float DestroyDelay = 0; // seconds for which it stays after its arrival
};

class Data_Projectile_Normal : public Data_Projectile_Base {
public:
    int GroupType = 0;
    float TeamSpeed = 0;
    Vector3 Start;
    Vector3 End;
};
