#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

class Skeleton;
class TrackEntry;

/// What every kind of battle does with its screen: the widgets come and go with the waves and make way for awakening
/// skills, and a wave is announced once both sides have their cards.
class UIBattleDirection : public MessageListener {
public:
    static constexpr float FadeDuration = 0.2f;

    Ref<GameObject> InGameUI;
    List<Ref<GameObject>> DirectionUIList; // shown only while a wave is fought; entries may be none

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Animated, they go a moment later.
    virtual void SetEnableDirectionUI(bool enable, bool animate);

    /// The fighting begins.
    void BeginWave();

private:
    void CountCardIssue();

    bool _waveStart = false; // it has been announced
    int _checkEndedCardIssue = 0;
    Tween _hiding;
};

/// The direction of a battle against waves of monsters: it waits for their entrances, shows which side begins against a
/// boss, and plays the wipe around a story.
class UIBattleWaveDirection : public UIBattleDirection {
public:
    static constexpr char Animaiton_Ally[] = "my_turn";
    static constexpr char Animaiton_Enemy[] = "enemy_turn";
    static constexpr char Animaiton_ScreenIn[] = "in";
    static constexpr char Animaiton_ScreenOut[] = "out";

    Ref<Skeleton> TurnDirection;
    Ref<Skeleton> ScreenFx;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// The last monster of the wave has made its entrance. Against a boss the banner of `_allyTurn` comes first.
    virtual void OnEntrancesEnded();

    bool _allyTurn = true;
    bool _bossPhase = false;

private:
    void PlayWipe(const String& animation);
    void OnBannerEnd(const Ref<TrackEntry>& entry);
    void OnWipeEnd(const Ref<TrackEntry>& entry);

    int _checkMonsterApearDirectionCount = 0; // the entrances under way
    bool _screenInStop = false;               // the wipe stays until it is asked to open
};
