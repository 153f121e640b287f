#pragma once

#include "engine/anim/Tween.h"
#include "engine/object/Map.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/GameDefine.h"

class BattleCharacterCharacterFx;
class Bone;
class Skeleton;
class Template;
class TrackEntry;

/// A fighter whose body is a skeleton: its animations, its bones, its dashes, and the figure that a hex turns it into.
class BattleCharacterSpine : public BattleCharacter {
public:
    static constexpr const char* AnimationName_Idle = "Idle";
    static constexpr const char* AnimationName_Stand = "Stand";
    static constexpr const char* AnimationName_Run = "Run";
    static constexpr const char* AnimationName_Condition = "Condition";
    static constexpr const char* AnimationName_Dash_1 = "Dash_1";
    static constexpr const char* AnimationName_Dash_2 = "Dash_2";
    static constexpr const char* AnimationName_Dash_Back_1 = "Dash_Back_1";
    static constexpr const char* AnimationName_Dash_Back_2 = "Dash_Back_2";
    static constexpr const char* AnimationName_DashRun_Back = "Dashrun_Back";
    static constexpr const char* AnimationName_DashRun = "Dashrun";
    static constexpr const char* AnimationName_Damage = "Damage";
    static constexpr const char* AnimationName_Skill01 = "Skill_1";
    static constexpr const char* AnimationName_Skill02 = "Skill_2";
    static constexpr const char* AnimationName_Skill03 = "Skill_3";
    static constexpr const char* AnimationName_Skill01_2 = "Skill_1_2";
    static constexpr const char* AnimationName_Skill01_3 = "Skill_1_3";
    static constexpr const char* AnimationName_Skill02_2 = "Skill_2_2";
    static constexpr const char* AnimationName_Skill02_3 = "Skill_2_3";
    static constexpr const char* AnimationName_Pattern = "Pattern";
    static constexpr const char* AnimationName_RSkill_Start = "RSkill_Start";
    static constexpr const char* AnimationName_RSkill_Play = "RSkill_Play";
    static constexpr const char* AnimationName_RSkill_End = "RSkill_End";
    static constexpr const char* AnimationName_Dead = "Dead";
    static constexpr const char* AnimationName_Win = "Win";
    static constexpr const char* AnimationName_Lose = "Lose";
    static constexpr const char* AnimationName_Appear = "Appear";
    static constexpr const char* AnimationEvent_Hit = "hit";
    static constexpr const char* Bone_Body = "Fix_Body";
    static constexpr const char* Bone_Head = "UI_Head_top";
    static constexpr const char* Bone_Head_Front = "UI_Head_front";
    static constexpr const char* Bone_Root = "root";
    static constexpr const char* Check_VoiceSKill = "_skill_";
    static constexpr int MaxSkillVoiceIndex = 4;

    String CurrentAnimationName = ""; // empty once one that does not loop has completed

    /// `None` for a name that no type has.
    Type_SDAnimation GetAnimationType(const String& name) const;
    float CurrentTrackDuration() const;
    void SetCurrentTrackTimeScale(float scale);
    void PlayAnimationImmediate(const String& name, bool animatinOverride);

    /// In the next frame.
    Task PlayAnimationCoroutine(String name, bool animatinOverride);
    void AddEmptyAnimation();

    /// Of its own skeleton, or else of a further body's; none when nobody has it.
    Ref<Bone> GetBone(const String& boneName);

    /// Far outside the picture for a bone that it does not have.
    Vector3 GetBoneWorldPosition(const String& boneName);

    /// Fades the body out.
    void DeathDirection(float duration, const Callback<void()>& callBack);
    void DashMoveEnd();

    Ref<Transform> CharacterTransform() const override;
    Vector2 Size() const override;
    void SetColor(Color color, float delay) override;
    void PlayFx(const String& fxName, float x, float y, const String& boneName) override;
    void PauseCurrentAnimation() override;
    void ResumeCurrentAnimation() override;
    void TurnOnHax() override;
    void TurnOffHax() override;
    void UpdateSDLocalPosition() override;

protected:
    /// The subclass has put the body under `CharacterRoot` before.
    void SetImpl() override;
    void ChangeAnimationImpl(Type_SDAnimation animation) override;
    void PlayAnimationImpl(const String& animationName, bool animatinOverride) override;
    void DashMoveStart(bool back) override;
    void LateUpdateImpl() override;

    virtual void TrackEntryStartDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName);
    virtual void TrackEntryEventDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName,
                                             const String& eventName);
    virtual void TrackEntryEndDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName);
    virtual void TrackEntryCompleteDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName);

    // What characters and monsters do alike.

    bool HasAnimation(const String& name) const;
    void CreateBody(const Template& body);

    /// Those that its data names.
    void CreateSubCharacters();

    /// Keeps its posture or its stun, leaves a posture that is over, or else plays `animation`.
    void Rest(Type_SDAnimation animation);

private:
    void OnTrackStart(const Ref<TrackEntry>& entry);
    void OnTrackEvent(const Ref<TrackEntry>& entry, const String& eventName);
    void OnTrackEnd(const Ref<TrackEntry>& entry);
    void OnTrackComplete(const Ref<TrackEntry>& entry);
    void FollowUp(Type_SDAnimation completed, const String& name);

    /// It changes to the depth of its goal when it crosses the middle of the field.
    void KeepDepth(Vector3 start);
    void Arrive(bool back);
    void EndCutDash();
    void StopTint();

    Ref<Skeleton> _skeleton;
    Ref<Skeleton> _skeleton_hax;
    Ref<GameObject> _haxCharacter;
    Tween _skeletonColorFadeOutTween;
    Tween _skeletonColorTween; // ends the tint
    Ref<Skeleton> _tinted;
    Tween _moveTween;
    bool _dashing = false; // its graph has not been told of the end yet
    Vector2 _size;
    Type_SDAnimation _currentAnimationTrackType = Type_SDAnimation::None;
    Ref<TrackEntry> _currentTrack;
    Map<String, Ref<Bone>> _saveBone;
    Ref<Bone> _boneShadow;
    Ref<Bone> _boneHead;
    String _sdCharacterName;
    Ref<BattleCharacterCharacterFx> _characterAttachFx;
};

/// What characters and monsters tell their graphs of their animations, up to their death. `Self` gives each of them
/// methods of its own, so that a patch hits it alone.
template <class Self>
class AnimatedFighter : public BattleCharacterSpine {
protected:
    void TrackEntryStartDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName) override {
        _currentEventName = "";
        CallAnimationStart(animationName);
    }

    /// An event that repeats the last one of this play is not told.
    void TrackEntryEventDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName,
                                     const String& eventName) override {
        if (std::exchange(_currentEventName, eventName) != eventName) CallAnimationEvent(animationName, eventName);
    }

    void TrackEntryEndDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName) override {
        _currentEventName = "";
    }

    void TrackEntryCompleteDelegateImpl(int track, Type_SDAnimation animationType,
                                        const String& animationName) override {
        _currentEventName = "";
        if (animationType == Type_SDAnimation::Dead)
            DeathDirection(GameDefine::InGame_Charackter_DieFadeOutDuration, {this, &AnimatedFighter::Vanish});
    }

    /// The body has faded out.
    virtual void Vanish() = 0;

    String _currentEventName = "";
};
