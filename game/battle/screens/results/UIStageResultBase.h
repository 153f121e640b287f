#pragma once

#include "game/battle/screens/results/UIBattleResultBase.h"

class Data_Team_Zovurari;
class GameEventInfo;
class Label;
class Msg_BattleResultInfo;
class Msg_BattleResultNetInfo;
class Msg_BattleStageSkillUseInfo;
class Table_Stage;
class UICommonBattleResultCharacterInfos;

/// The two results of a stage. Each tells the server of the battle once, and shows nothing until the battle's scene
/// has handed it the answer.
class UIStageResultBase : public UIBattleResultBase {
public:
    Ref<Label> StageName;
    Ref<UICommonBattleResultCharacterInfos> BattleResultCharacterInfos;
    Ref<GameObject> RestartButton;
    List<Ref<GameObject>> EventIcons; // for fewer hearts, more gold, more items, and fewer hearts in the tower

    /// Only ever switches icons on.
    void UpdateEventIcons(const Ref<Table_Stage>& stageData, const List<Ref<GameEventInfo>>& events);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnReportRefused() override;

    virtual bool IsVictory() const = 0;
    virtual void ShowAnswer(const Ref<Msg_BattleResultNetInfo>& answer) = 0;

    /// Takes over the stage, the team and the player, and plays the jingle. False when that has been done before.
    bool TakeResult(const Ref<Msg_BattleResultInfo>& result);
    void AskForEvents();

    Ref<Data_Team_Zovurari> _battleTeam;
    int _stageID = 0;
    bool _clearedTowerStage = false; // was played again, of which the server hears nothing
    bool _answered = false;

private:
    void ReportBattle(const Ref<Msg_BattleStageSkillUseInfo>& skillUse);
    Ref<Network::Packet_Base> MakeReport(const Ref<Msg_BattleStageSkillUseInfo>& skillUse) const;

    Ref<Table_Stage> _stageData; // none for a sweep
    Ref<Msg_BattleResultInfo> _resultInfo;
    bool _resultPacket = false;
};
