#pragma once

#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

class Label;
namespace Network {
struct Game_events;
class StageResult;
} // namespace Network

/// Clears a stage again without a battle, for a ticket and the stage's hearts, and shows the result screen.
class UICommonSweepButton : public UIButtonBase {
public:
    Ref<Label> Cost; // the tickets held
    Ref<GameObject> Dim;
    Ref<GameObject> FirstAttack;
    Ref<GameObject> SecondAttack;

    void UpdateButtonInfo();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    void StartQuickBattle();
    void SendRequest();
    void ShowResult(const Ref<Network::StageResult>& result);
    void EndSweep();

    int _count = 0;
    int _stageID = 0;
    Ref<Data_User> _savedData; // as it was before the sweep
    Ref<Msg_BattleStageReady> _battleStageReady = New<Msg_BattleStageReady>();
    Ref<Network::Game_events> _eventInfo;
    Ref<PendingRequest> _sweep = New<PendingRequest>();
    bool _click = false; // from the tap until the answer
};
