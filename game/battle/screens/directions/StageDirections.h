#pragma once

#include "game/battle/screens/directions/UIBattleDirection.h"

/// The direction of a stage battle. Against a boss the stronger side begins.
class UIBattleStageDirection : public UIBattleWaveDirection {
public:
    Ref<GameObject> DirectionInitShowUI; // the one widget that is there before the first wave
    Ref<GameObject> RewardInfo;
    Ref<GameObject> PhaseText; // may be none

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void SetEnableDirectionUI(bool enable, bool animate) override;
    void OnEntrancesEnded() override;
};

/// Fades in a part of the screen once the team has walked on.
class UIBattleStageStartAction : public MessageListener {
public:
    Ref<GameObject> Block; // keeps touches away at first
    List<Ref<GameObject>> ActionObjectList;

protected:
    void OnFirstFrame() override;
};

/// The banner of the last blow.
class UIBattleFinishAction : public MessageListener {
public:
    static constexpr char Animation_Win[] = "finish";
    static constexpr char Animation_Lose[] = "defeat";

    Ref<Skeleton> FinishAnimation_Win;
    Ref<Skeleton> FinishAnimation_Lose;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
