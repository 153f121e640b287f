#pragma once

#include "game/battle/flow/BattleSceneBase.h"

class Data_Stage;
class GameEventInfo;
class Table_Story_low;

/// The root of a stage battle, and its link to the rest of the game: it hands the outcome and the server's rewards to
/// the result screens, and leads on to the same stage, the next one or the lobby.
class BattleStageScene : public BattleSceneBase {
protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnOutcome(bool win) override;
    void OnPlayTime(int seconds) override;

private:
    Task UnloadUnusedAssets();
    void Begin(const Ref<Msg_BattleStageReady>& ready);

    /// The first way out closes the others. False for whoever comes later.
    bool TakeWayOut();
    /// The way out has led nowhere, and all are open again.
    void Stay();
    void AskForRestart();
    void Restart(const List<Ref<GameEventInfo>>& events);
    void OfferTickets();
    void GoToNextStage();
    void RequestStage(int stageID);
    void Exit();
    void ReturnToStory();
    void ReturnTo(const Ref<Data_Stage>& stage);
    void LoadLobby();

    Ref<Msg_BattleStageReady> _battleReadyMsg;
    Ref<Table_Story_low> _storyTableData; // none but in a story battle
    bool _restart = false;                // waits for the events, which may lower the stage's cost
    bool _leaving = false;
};
