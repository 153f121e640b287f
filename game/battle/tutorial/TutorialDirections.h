#pragma once

#include "game/battle/screens/directions/UIBattleDirection.h"
#include "game/battle/screens/directions/UIBattleLoading.h"

class Sprite;

/// The cover of a guided battle. The first two it puts together itself; the third is a stage that the server has begun.
class UIBattleTutorialLoading : public UIBattlePictureLoading {
public:
    List<Ref<Sprite>> Sprites_Loading;

protected:
    void AwakeImpl() override;
    Task Load(Any ready) override;

private:
    void SetUp(const Any& stageReady);
};

/// The screen of a guided battle, whose widgets stay away until a step or a wave needs them.
class UIBattleTutorialDirection : public UIBattleWaveDirection {
public:
    Ref<GameObject> TotalDamageUI;
    Ref<GameObject> PhaseNumber;
    Ref<GameObject> ReceiveCardAgainButton;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void SetEnableDirectionUI(bool enable, bool animate) override;
    void OnEntrancesEnded() override;
};
