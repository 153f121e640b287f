#pragma once

#include "engine/anim/Tween.h"
#include "game/battle/BattleTypes.h"
#include "game/battle/skills/BoltMacro_Data.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"
#include "game/tables/Type_Affiliation.h"

class BattleCharacterController;
class BattleCharacterSkillController;
class BoltMacro_Listener;
class Msg_BattleCameraZoom;
class Msg_BattleCharacterMoveToTarget;

/// What a fighter's graphs call for all but a skill's own effect: targets, animations, moves, the camera, and the end
/// of their run. Where a target is given back it is the one that came in. Distances and speeds are in pixels.
class BoltMacro_Func : public MessageListener {
public:
    using Targets = Ref<BoltMacro_Data_Target>;

    static constexpr float SkillEnd_CamreaRestoreDuration = 0.2f;
    static constexpr float PixelToWorldValue = 0.01f;

    void Set(const Ref<BoltMacro_Listener>& boltMacroListener,
             const Ref<BattleCharacterController>& characterController,
             const Ref<BattleCharacterSkillController>& characterSkillController,
             const Ref<BattleCharacter>& character);

    // Whom to aim at.

    Targets Get_TargetData_Me() const;
    Targets Get_TargetData_MeSub() const;
    Targets Get_TargetData_MeSub2() const;

    /// Of a side, the living.
    Targets Get_TargetData(Type_SkillEditor_Target target) const;
    Targets Get_AllyTargetDataFromAffiliation(Type_Affiliation type) const;

    /// From 1.
    Targets Get_TargetData_AllySlot(int index) const;
    Type_Affiliation Get_TargetAffiliation(const Targets& target) const;
    Type_Stage GetStageType() const;

    /// A new record, without the second's entries that the first has already.
    Targets Sum_Target(const Targets& target1, const Targets& target2) const;
    Targets SetTargetSort(Type_SkillEditor_SortType sortType, const Targets& target) const;
    Targets SetTargetLimitCount(const Targets& target, int count) const;

    /// A new record of that one entry, from 0; none when there is no such.
    Targets GetTargetData(const Targets& target, int index) const;
    Targets GetTargetCount(const Targets& target, Out<int> count) const;
    Targets DebugLog_Target(const Targets& target, const String& tag, const String& text) const;
    Targets GetCurrentAnimationName(const Targets& target, Out<String> animationName) const;

    // Animations, effects, sounds and time.

    void Play_SDAnimation(Type_SkillEditor_SDAnimation animationName);
    void Play_CelAnimation(const String& animationName);
    bool IsCelAnimationSkip() const;
    Targets Play_FX(const Targets& target, float x, float y, const String& fxName, Type_CharacterBone boneName);
    void Play_FX_Slot(bool myTeamBase, int slotX, int slotZ, int height, const String& fxName);

    /// Lifted after `GraphRunner::Patience` real seconds, since nothing else can time out while the game stands.
    void Pause_InGame();
    void Resume_InGame();
    void Pause_CurrentSDAnimation();
    void Resume_CurrentSDAnimation();

    /// Fires "delay_trigger" with the index, which must not be 0.
    void SetDelay(int index, float delayTime);

    /// The sound of that name with "_fast" or "_slow" behind it, by the battle's speed.
    void PlaySound(const String& audio);
    void PlayPCAudio(const String& audio);
    void PlayFXAudio(const String& audio);
    Targets ShowConditionText(const String& stringKey, const Targets& target, Type_BattleText textType);

    // The camera and the black screen.

    void Shake_Camera(Type_SkillEditor_CameraShakeType shakeType, int pxRange, int strength, float delay,
                      float duration, int count, Ease ease);
    void ShakeTween_Camera(float duration, float strength, int vibrato, float randomness = 90);
    Targets MoveX_Target_Camera(const Targets& target, float delay, float duration, Ease ease);
    Targets ZoomIn_Camera(const Targets& target, float rate, float x, float y, float delay, float duration, Ease ease);
    void ZoomIn_Camera(Type_SkillEditor_Target targetType, float rate, int slotX, int slotY, float duration,
                       float delay, Ease ease);
    Targets ZoomOut_Camera(const Targets& target, float rate, float x, float y, float delay, float duration, Ease ease);
    void ZoomRestore_Camera(float delay, float duration, Ease ease);

    /// `rate` is in percent.
    void FadeInOutBlackScreen(float rate, float duration);

    /// `rate` is from 0 to 1. The own fighter stays in front, and all that were named since it was last hidden.
    void Show_BlackScreen(const Targets& excludeList, float rate, float duration);
    void Hide_BlackScreen(float duration);

    // Moves of a record's first fighter. These five give the name of the event that tells of its arrival; the first
    // four an empty one for `None`, which puts it there at once.

    String MoveToTarget(const Targets& target, const Targets& toTarget, Type_MoveAnimationType animationType,
                        float distanceFromTarget, float pxPerSecond, Ease moveEase);
    String MoveToCenter(const Targets& target, Type_MoveAnimationType animationType, float pxPerSecond, Ease moveEase);
    String MoveToOriginalSpot(const Targets& target, Type_MoveAnimationType animationType, float pxPerSecond,
                              Ease moveEase);
    String MoveToSlot(const Targets& target, Type_MoveAnimationType animationType, int slotX, int slotY,
                      float pxPerSecond, Ease moveEase);
    String MoveToOriginalSpot_Move(const Targets& target, float pxPerSecond, Ease moveEase);

    // These leave the animation alone. `distanceRate` is the share of the way to go.
    void MoveToTarget_Tween(const Targets& target, const Targets& toTarget, float distanceFromTarget, float duration,
                            float distanceRate, Ease moveEase);
    void MoveToSlot_Tween(const Targets& target, int slotX, int slotY, float duration, float distanceRate,
                          Ease moveEase);
    void MoveToOriginalSpot_Tween(const Targets& target, float duration, Ease moveEase);

    /// At once, and from its own slot.
    Targets MoveToPixel(const Targets& target, int pxX, int pxZ);

    // The ends of a skill or an entrance, and of the two turn-end checks.
    void EndBolt();
    void EndTurn();
    void EndTeamTurn();

    /// Undoes what a run that will not go on may have done to the clock, the light and the camera.
    void ClearStage();

    /// Undoes what a graph that has broken off may have left behind.
    void TidyUpBrokenRun();

protected:
    /// Added to a place, so that what stands there is drawn over a fighter.
    static constexpr Vector3 InFront = {0, 0, -0.01f};

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// In the world; slots count from 1.
    Vector3 GetSlotPos(bool myTeamBase, int slotX, int slotY) const;

    /// 0 for a speed that gets nowhere.
    static float GetTravelTime(Vector3 from, Vector3 to, float pxPerSecond);

    /// Lets those die who have no health left. True when any of them is dead.
    static bool SettleDeaths(const List<Ref<BattleCharacter>>& fighters);

    Ref<BattleCharacterController> _characterController;
    Ref<BattleCharacterSkillController> _characterSkillController;
    Ref<BattleCharacter> _character;

private:
    void ZoomOn(const Targets& target, Vector2 pixels, const Ref<Msg_BattleCameraZoom>& zoom);
    String SendMove(MessageID msgID, const Ref<Msg_BattleCharacterMoveToTarget>& move);
    void LiftPauses();
    void SendHome();

    Ref<BoltMacro_Listener> _boltMacroListener;
    int _moveIndex = 0;
    int _openPauses = 0;
    Tween _pauseLimit;
    List<Ref<BattleCharacter>> _orderModifyList; // in front of the black screen
    String _beginCelAniName = "";
};
