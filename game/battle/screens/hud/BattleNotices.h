#pragma once

// What the battle's screen announces. None of these changes the battle.

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

class Bone;
class Label;
class Skeleton;
class TrackEntry;

/// A side's banner: bright during its turn, and dim during the other's.
class UIBattle_TurnInfo : public MessageListener {
public:
    static constexpr float OriginAlpha = 1;
    static constexpr float DisableAlpha = 0.5f;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    void Show(float alpha);

    int _checkGroupID = 0; // of the fighters that it has heard of
    bool _shown = false;
};

class UIBattle_TurnInfo_MyTurn : public UIBattle_TurnInfo {
protected:
    void AddMessageListener() override;
};

class UIBattle_TurnInfo_EnemyTurn : public UIBattle_TurnInfo {
protected:
    void AddMessageListener() override;
};

/// Which wave of how many. It makes way for a main boss's bar.
class UIBattlePhaseInfo : public MessageListener {
public:
    Ref<GameObject> Window;
    Ref<Label> Phase;

    void UpdatePhaseInfo();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    int _phaseNumber = 0;
    int _phaseCount = 0;
};

/// Marks the leader who speaks at the start of a leader skill.
class UIBattleMegaphone : public MessageListener {
public:
    static constexpr char AnimationName[] = "talkspeaker";

    Ref<GameObject> Window;
    Ref<Skeleton> Fx;

    /// With `fixY` it keeps the height that the bone has now.
    void Set(const Ref<Bone>& bone, const Ref<Transform>& transform, bool fixY);
    void EndTrackEntryDelegate(const Ref<TrackEntry>& entry);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    Ref<Transform> _spineTransform; // the speaker's
    Ref<Bone> _bone;
    float _boneY = 0;
    bool _fixY = false;
};

/// Counts up the damage of the card that is being played.
class UIBattleTotalDamage : public MessageListener {
public:
    float DamgeChangeDuration = 0.3f;
    Ref<GameObject> Window; // its animator starts anew with each hit
    Ref<Label> TotalDamage;

    /// Counts what the player's side takes, rather than what it deals.
    bool Enemy = false;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Count(const Any& hit);
    void ShowDamage(int damage);

    Tween _damageChangeTween;
    int _totalDamage = 0;
    int _currentDamage = 0; // as shown
};

/// Clears the screen for the last blow.
class UIBattleCanvas : public MessageListener {
public:
    Ref<GameObject> UI;
    Ref<GameObject> WorldCamera; // draws the bars

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
