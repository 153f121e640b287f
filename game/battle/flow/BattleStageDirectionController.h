/*
 * Adds to the wave walks what a stage battle needs: the stage type that picks the kind of walk,
 * and the camera rig for the base class.
 */
#pragma once

#include "game/battle/flow/BattleDirectionBase.h"
#include "game/core/GameTypes.h"

/// The walks and the outcome of a stage battle.
class BattleStageDirectionController : public BattleWaveDirection {
public:
    Ref<Transform> CameraTarget;
    Type_Stage StageType = Type_Stage::Story;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Ref<Transform> GetCameraRig() const override;

private:
    void BeginPhase(int phase);
};
