#pragma once

// The payloads that ask for effects, texts, camera work and sounds.

#include "engine/anim/Ease.h"
#include "engine/math/Geometry.h"
#include "engine/object/Map.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/player/PlayerTypes.h"

class BattleCharacter;
class Data_Projectile_Base;
class Data_Skill;
class GameObject;
class Transform;

class Msg_BattleFX : public Object {
public:
    String FXName;
    Vector3 Position;
    Vector3 Rotation;
    Vector3 Scale = {1, 1, 1};

    // With a parent, these three take the place of those above.
    Ref<Transform> Parent;
    Vector3 LocalPosition;
    Vector3 LocalRotation;
    Vector3 LocalScale = {1, 1, 1};

    int Layer = -1; // below 0 the effect keeps its own
    bool Flip = false;
    bool AutoDestroy = true; // goes back to its pool when it has played
};

class Msg_BattleCharacterText : public Object {
public:
    Type_BattleText TextType1 = Type_BattleText::None;
    String Text1 = "";
    Type_BattleText TextType2 = Type_BattleText::None;
    String Text2 = ""; // a second line
    Ref<BattleCharacter> Target;
};

class Msg_BattleConditionText : public Object {
public:
    String StringKey;
    Type_BattleText TextType = Type_BattleText::None;
    Ref<BattleCharacter> Target;
};

class Msg_BattleBlackScreen : public Object {
public:
    float Rate = 0; // how opaque, 0 to 1
    float Duration = 0;
    Map<Ref<GameObject>, bool> CheckDic; // what stays in front
};

class Msg_BattleCameraMove : public Object {
public:
    float Delay = 0;
    float Duration = 0;
    ::Ease Ease = ::Ease::Default;
    Vector3 Position; // only x counts
};

class Msg_BattleCameraShake : public Object {
public:
    enum class Shake { Height, Side, All };

    Shake ShakeType = Shake::Height;
    int Count = 0;
    int Range = 0; // in pixels
    int Strength = 0;
    float Delay = 0;
    float Duraiton = 0;
    ::Ease Ease = ::Ease::Default;
};

class Msg_BattleCameraShake_Tween : public Object {
public:
    float Duration = 0;
    float Strength = 0;
    int Vibrato = 0;
    float Randomness = 0;
};

class Msg_BattleCameraZoom : public Object {
public:
    enum class Target { None, Ally, Monster, Enemy, Troop };
    enum class Zoom { In, Out, Restore };

    Type_Monster MonsterType = Type_Monster::Normal;
    Target TargetType = Target::Ally;
    Zoom ZoomType = Zoom::In;
    float Rate = 1;
    float Delay = 0;
    float Duration = 0;
    ::Ease Ease = ::Ease::Default;
    Ref<Transform> TargetTransform; // is followed; may be none
    Vector3 TargetPosition;
    Vector3 AddPosition;
    bool IndependentUpdate = false; // on real time
};

class Msg_BattleShotArrow : public Object {
public:
    Ref<Data_Projectile_Base> ProjectileData;
    String ObjectName;
};

class Msg_BattleReadySkillSound : public Object {
public:
    Ref<BattleCharacter> Character;
    Ref<Data_Skill> SkillData;
};

class Msg_BattleSoundAppearDirection : public Object {
public:
    Ref<BattleCharacter> Target;
    String MacroName;
};

class Msg_BattleSoundSkillHit : public Object {
public:
    Ref<BattleCharacter> Target;
    bool Hit = false; // the strike has landed
};
