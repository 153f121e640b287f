#pragma once

#include "game/ui/controls/SendButton.h"

// The buttons that lead on from a battle.

class BattleContentOpenCheck;
class GameEventInfo;
class Msg_BattleStageReady;
class Table_Stage;

class UIBattle_Button_GotoLobby : public SendButton<UIBattle_Button_GotoLobby, MessageID::Event_Battle_Click_Exit> {};
class UIBattle_Button_Next : public SendButton<UIBattle_Button_Next, MessageID::Event_Battle_GameResult_NextInfo> {};
class UIBattle_Button_Restart : public SendButton<UIBattle_Button_Restart, MessageID::Call_Battle_Restart> {};
class UIBattle_Button_TutorialEnd : public SendButton<UIBattle_Button_TutorialEnd, MessageID::Call_Tutorial_Stage3End> {
};

class UIBattle_Button_NextStage : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// Leads to what the victory has opened.
class UIBattle_Button_TutorialPlay : public UIButtonBase {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

    Ref<BattleContentOpenCheck> _contentsOpenCheck;
};

/// Leaves the battle without it.
class UIBattle_Button_TutorialDecline : public UIBattle_Button_TutorialPlay {
protected:
    void OnClickImpl() override;
};

/// Switches the repeating of a stage on and off during its battle. It hides itself where there can be no next battle.
class UIBattle_Button_Repeat : public UIButtonBase {
public:
    Ref<GameObject> EnableImage;

    /// Hides the button on a floor of the tower that is cleared.
    void UpdateState();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    void Decide(const List<Ref<GameEventInfo>>& events);
    bool CanRepeat(const List<Ref<GameEventInfo>>& events) const;

    Ref<Table_Stage> _stageData;
    bool _autoNextPlay = false;
    bool _eventCheck = false; // the events have come since the battle was made ready
    Ref<Msg_BattleStageReady> _stageReadyData;
};
