#pragma once

#include "game/battle/flow/BattleDirectionBase.h"

/// The walks and the camera of a guided battle, whose outcome ends a step.
class BattleTutorialDirectionController : public BattleWaveDirection {
public:
    Ref<Transform> CameraRoot;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Ref<Transform> GetCameraRig() const override;
    void AnnounceResult(bool win) override;

private:
    void PlaceDreamMonsters();
    void BeginPhase(int phase);
    /// To the monsters and back.
    Task LookAhead();

    float _cameraRootFirstPosX = 0;
};
