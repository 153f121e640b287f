#pragma once

#include <optional>

#include "engine/anim/Ease.h"
#include "engine/math/Color.h"
#include "engine/math/Geometry.h"
#include "engine/object/Callback.h"
#include "game/battle/BattleTypes.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacterConditionController;
class BattleCharacterConditionFxController;
class BattleCharacterController;
class BattleCharacterSkillController;
class BattleCharacterTeam;
class CharacterCondition_Base;
class Data_Card;
class Data_Character;

/// One fighter: its side and slot, its state, its awaken gauge, and what a hit does to it. Health and stats are those
/// of its `Data`. The subclasses give it a body.
///
/// A fallen fighter hears no message. Its object goes after its death animation; its fields can be read even then.
class BattleCharacter : public MessageListener {
public:
    enum class TypeSearch { None, Aggro, LowHp };

    enum class State {
        Stand,
        Idle,
        Run,
        Damage,
        Skill,
        Skill_End,
        Dash,
        Dash_Back,
        Dashrun,
        Dashrun_Back,
        Posture,
        Posture_Restore,
        Hax,
        Freezing,
        Stun,
        Die,
    };

    /// What the graphs of passive skills ask about.
    class PlayInfo : public Object {
    public:
        bool LastTurnDamage = false;              // a skill has hit it in this turn, whoever's that is
        bool CheckDamageCountPerSkill = false;    // this turn has been counted
        int DamageCountPerSkill = 0;              // the turns of this phase in which a skill has hit it
        int TeamDeadCharacterCount = 0;           // since the battle began
        List<Type_Condition> UsedSkillConditions; // what it has cast in its own turn
    };

    using OnAnimationEndAction = Event<void(const String&)>;                  // the animation's name
    using OnAnimationEventAction = Event<void(const String&, const String&)>; // that and the event's

    Ref<Transform> CharacterRoot; // carries the body
    Ref<Transform> HeadPos;
    Ref<Transform> ShadowPos;
    Ref<GameObject> TargetMarkObject; // may be none
    OnAnimationEndAction OnAnimationStart;
    OnAnimationEventAction OnAnimationEvent;
    OnAnimationEndAction OnAnimationEnd; // of a skill, a pattern, the start of a posture or an entrance

    int GroupID = CharacterGroupID::None;
    int EnemyGroupIDFlag = CharacterGroupID::None;
    TypeSearch SearchType = TypeSearch::Aggro;
    int SlotIndex = 0;
    int SlotX = 0;
    int SlotY = 0;
    bool IsLeader = false;
    Ref<BattleCharacterSkillController> SkillController;
    Ref<PlayInfo> PlayData = New<PlayInfo>();
    Ref<BattleCharacterConditionController> ConditionController;
    Ref<BattleCharacter> SubCharacter1; // further bodies; may be none
    Ref<BattleCharacter> SubCharacter2;
    int AwakenGage = 0;
    int MaxAwakenGage = 6;
    bool IsDead = false; // `CheckDead` has found it so; never cleared
    Ref<Data_Character> Data;
    State CurrentState = State::Stand;
    State LastState = State::Stand;

    /// Tells apart two fighters of the same data on different sides.
    int CharacterID() const;
    int CurrentHp() const;
    int MaxHp() const;
    float CurrentHpRate() const;

    /// Whether it faces left.
    bool IsFlip() const;
    Vector3 SDLocalPosition() const;

    /// The object of the body, and how large that is in the world.
    virtual Ref<Transform> CharacterTransform() const;
    virtual Vector2 Size() const;

    // Setting up.

    void Set(int group, int enemyGroup, const Ref<Data_Character>& characterData,
             const Ref<BattleCharacterController>& characterController, bool leader, float conditionScale);
    void SetTeam(const Ref<BattleCharacterTeam>& team);

    /// One of the four places of a team of characters.
    void SetSlotInfo(int slotIndex);
    void SetSlotInfo(int slotIndex, int slotX, int slotY);

    /// Together with its further bodies.
    void SetParent(const Ref<Transform>& parent);
    virtual void SetAppearDirectionReady();
    virtual void UpdateSDLocalPosition();
    void SetShowTarget(bool show);

    /// Whether the ray meets any collider, its own or another's.
    bool IsRayCastHit(Vector2 origin, Vector2 direction) const;

    // State and animation.

    /// Nothing leaves `Die`, and only `force` leaves `Freezing`.
    void ChangeState(State state, bool force = false);
    void ChangeAnimation(Type_SDAnimation animation);

    /// Without `animatinOverride`, an animation of the same type that is playing goes on.
    void PlayAnimation(const String& animationName, bool animatinOverride = false);
    virtual void PauseCurrentAnimation();
    virtual void ResumeCurrentAnimation();
    void CallAnimationStart(const String& animationName);
    void CallAnimationEvent(const String& animationName, const String& eventName);
    void CallAnimationEnd(const String& animationName);

    /// A dash ends in `Event_Battle_CharacterAttackDashEnd` with `endTrigger`; `None` puts the fighter there at once
    /// and says nothing. While one move is under way, another is refused.
    void SetMoveReady(Type_MoveAnimationType moveType, Vector3 position, float pxPerSecond, Ease ease,
                      const String& endTrigger, bool back);
    void Condition_KnockBack(float distnace, float pxPerSecond);

    /// Tints the body for `delay` real seconds.
    virtual void SetColor(Color color, float delay);

    /// `x` and `y` are pixels from the bone.
    virtual void PlayFx(const String& fxName, float x, float y, const String& boneName);
    virtual void TurnOnHax();
    virtual void TurnOffHax();

    // Conditions and skills.

    /// False while it is stunned, hexed or frozen.
    bool IsSkillEnable() const;
    bool HasCondition(Type_Condition condition) const;
    bool HasConditionKind(Type_ConditionKind kind) const;
    void ActivationCondition(Type_Condition condition);
    void RemoveCondition(Type_Condition condition);
    List<Ref<CharacterCondition_Base>> GetConditions() const;
    List<String> GetConditionNames() const;

    /// The sum over its conditions of that type; 0 for the types that have no strength to add up.
    int GetConditionValue(Type_Condition condition) const;

    /// Of its last shield of that type.
    void GetConditionValue_Shield(Type_Condition condition, Out<int> currentHp, Out<int> maxHp) const;
    virtual void AppliedConditionImpl(Type_Condition condition);
    virtual void UnappliedConditionImpl(Type_Condition condition);
    bool IsEnableSkill(int skillID) const;
    Ref<GameObject> GetSkillObject(int skillID) const;
    List<Ref<GameObject>> GetSkillObjects() const;

    // The awaken gauge.

    /// True when these points have filled it.
    bool AddAwakenPoint(int addPoint, bool condition = false);
    void MinusAwakenPoint(int point);
    void ResetAwakenPoint();
    bool IsMaxAwakenPoint() const;
    void SetMaxAwakenGage(int awakenGage);

    // A hit on this fighter. The arguments are the attacker's stats.

    bool IsHit(float attakerHit) const;
    bool IsCritical(int attackerCriticalNumberRate) const;
    int GetDamage(Type_Attack attackType, int checkValue, int critical, int criticalValue, int luck,
                  Out<bool> criticalCheck) const;
    int GetPhysicsDamage(int attakerValue) const;
    int GetMagicDamage(int attakerValue) const;

    /// Takes a hit through all conditions of both fighters; less than 1 is a dodge. It kills only as damage over time:
    /// a skill calls `CheckDead` after its last hit.
    void Damage_Apply(const Ref<BattleCharacter>& attacker, int damage, int multipleHitCount, int skillChain,
                      bool critical, const String& damageFxName, Type_Attack attackType, Type_AttackMethod attackMethod,
                      bool showText);

    // These three go past shields, invincibility and ice.
    void Damage_Apply_Condition(const Ref<BattleCharacter>& attacker, int resultDamage, const String& damageFxName,
                                Type_Attack attackType, bool showText);
    void Damage_Apply_Condition_Reflect(const Ref<BattleCharacter>& attacker, int resultDamage,
                                        const String& damageFxName, Type_Attack attackType, bool showText);
    void Damage_Apply_PvPDot(int resultDamage);

    int CheckDamgeUpDown(int damage);
    void CheckReflectDamage(const Ref<BattleCharacter>& attacker, int damage);
    void CheckBloodsucking(const Ref<BattleCharacter>& attacker, int hpValue);
    void CheckAdditionDamage(const Ref<BattleCharacter>& attacker, int damage);

    /// The one place where health changes. At 0 it changes no more.
    void AddHP(int addHp, const Ref<Data_Character>& caster);
    void Recovery(const Ref<Data_Character>& casterData, int point, bool showText);

    /// Marks it dead when it has no health left. Changing to `Die` is the caller's affair.
    bool CheckDead();
    void ForceDeath();

    virtual void ShowFont_DodgeEffect();
    virtual void ShowFont_Damage(int damage, Type_Attack attackType, int multipleHitCount, bool critical);

    void DebugLog(const String& tag, const String& text) const;
    void DebugLogWatch(const String& tag, const String& text) const;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;
    void OnLateFrame() override;

    virtual void SetImpl();
    virtual void SetParentImpl(const Ref<Transform>& parent);
    virtual void ChangeStateImpl(State state);
    virtual void ChangeAnimationImpl(Type_SDAnimation animation);
    virtual void PlayAnimationImpl(const String& animationName, bool animatinOverride);
    virtual void DashMoveStart(bool back);
    virtual void UpdateImpl();
    virtual void LateUpdateImpl();

    /// What is left of a skill's hit behind the shields.
    virtual void Damage_Apply_Normal(const Ref<BattleCharacter>& attacker, int resultDamage, int multipleHitCount,
                                     int skillChain, bool critical, const String& damageFxName, Type_Attack attackType,
                                     Type_AttackMethod attackMethod, bool showText);

    /// The health, the flinch, the flash and the number of such a hit.
    void TakeSkillDamage(const Ref<BattleCharacter>& attacker, int damage, int multipleHitCount, bool critical,
                         const String& damageFxName, Type_Attack attackType, bool showText);

    bool HasFallen() const;

    /// Those that it has.
    List<Ref<BattleCharacter>> GetSubCharacters() const;

    Ref<BattleCharacterConditionFxController> _fxController;
    Ref<BattleCharacterTeam> _team;
    Ref<BattleCharacterController> _characterController;

    // The move that is under way.
    bool _moveReady = false;
    Type_MoveAnimationType _moveAnimationType = Type_MoveAnimationType::None;
    Vector3 _movePosition;
    float _pxPerSecond = 0;
    Ease _moveEase = Ease::Default;
    String _moveEndTrigger;

private:
    void EnterState(State state);
    void OnUseCard(const Ref<Data_Card>& card);
    void OnCardsMerged(const Ref<Data_Card>& card, bool moved);
    void TakeBackMovedPoints();
    void UpdatePlayData(MessageID msgID, const Any& data);
    void AnnounceAwakenPoint(int before, int after, bool full);

    int AddHitDamageUp(const Ref<BattleCharacter>& attacker, int damage);
    bool WardsOff(const Ref<BattleCharacter>& attacker, int damage, Type_Attack attackType);

    /// What gets through; none when it has no shield.
    std::optional<int> PassShields(const Ref<BattleCharacter>& attacker, Type_Attack attackType, int damage);
    void TakeConditionDamage(const Ref<BattleCharacter>& attacker, int damage, const String& damageFxName,
                             Type_Attack attackType, bool showText, bool flinches);
    void LoseHp(const Ref<Data_Character>& caster, const String& casterName, int damage, Type_Attack attackType);
    void ShowHit(const String& damageFxName);
    void ShowText(Type_BattleText type, const String& text);
    void SendTestMessages();

    int _tempAwakePoint = 0; // won by moving cards in this team turn; a reset of the hand takes them back
};
