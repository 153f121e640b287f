#pragma once

#include "game/battle/flow/BattleSceneBase.h"

class Msg_BattleTutorialReady;

/// The root of a new player's guided battles. None can be lost, and only the third has a result, and a film after it.
class BattleTutorialScene : public BattleSceneBase {
public:
    String Tutorial_PV = "movie_tutorial_end";

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnOutcome(bool win) override;

private:
    void Begin(const Ref<Msg_BattleTutorialReady>& ready);
    void PlayClosingFilm();

    Ref<Msg_BattleStageReady> _battleReadyMsg;
    bool _tutorialPV = false; // the film has been started
};
