#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class Bone;
class CharacterCondition_Base;

/// Hangs the effects of conditions, hits and graphs on a fighter's head, body and feet.
class BattleCharacterConditionFxController : public MessageListener {
public:
    // What follows the "#" in a condition's effect columns.
    static constexpr int RootTransform_Index_Head = 1;
    static constexpr int RootTransform_Index_Body = 2;
    static constexpr int RootTransform_Index_Root = 3;

    static constexpr char EffectTransform_Common[] = "common";
    static constexpr char EffectTransform_Hit[] = "hit";

    void Set(const Ref<BattleCharacter>& character, const Ref<Transform>& characterRoot, float conditionFxScale);

    /// In pixels from the middle of the body.
    void PlayFx(const String& fxName, float x, float y);
    void PlayFx_Damage(const String& damageFxName);

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    bool Shows(const Ref<CharacterCondition_Base>& condition) const;
    void AppliedCondition(const Ref<CharacterCondition_Base>& condition);
    void ActivationCondition(const Ref<CharacterCondition_Base>& condition);
    void UnappliedCondition(const Ref<CharacterCondition_Base>& condition);

    /// Gives the effect's holder; none for an empty or a malformed cell.
    Ref<Transform> PlayColumn(const String& cell, bool autoDestroy, bool scaleLock);
    Ref<Transform> PlayFx_Condition(const String& fxName, int positionIndex, bool autoDestroy, bool scaleLock);
    Ref<Transform> GetConditionTransform(const String& fxName, int positionIndex);
    void RemoveConditionFx(const String& fxName);
    Task EmptyHolder(Ref<Transform> holder);
    void DespawnChildren(const Ref<Transform>& holder);
    void ShowAwakenSkillOffFxs(bool shown);

    Ref<BattleCharacter> _character;
    Ref<Transform> _characterTransform;
    Ref<Transform> _headTransform;
    Ref<Transform> _bodyTransform;
    Ref<Transform> _rootTransform;
    Map<String, Ref<Transform>> _effectPosDic;
    Map<String, Ref<GameObject>> _awakenSkillOffFxs; // would cover the fighter in its own awaken skill
    Ref<Bone> _boneBody;
    Ref<Bone> _boneHead;
    Ref<Bone> _boneRoot;
    float _conditionFxScale = 1;
};
