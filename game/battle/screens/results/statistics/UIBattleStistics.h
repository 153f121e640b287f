#pragma once

#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/ui/base/UIBase.h"

class Image;
class Label;
class UIBattleStaistics_List;

/// The head of one side's column.
class UIBattleStaistics_TeamInfo : public MessageListener {
public:
    Ref<GameObject> Win;
    Ref<GameObject> Lose;
    Ref<Label> Name;
    Ref<Label> GuildName;
    Ref<Label> Power;

    void SetTeamInfo(const Ref<Msg_BattleStaistics::TeamInfo>& info, bool isWin);
};

/// The popup that compares the two teams of a battle by damage dealt, damage taken and healing.
class UIBattleStistics : public UIBase {
public:
    Ref<Label> Title;
    Ref<Label> BattleTime;
    // For each category, the tab's face when it is chosen and when it is not.
    ::List<Ref<Image>> TapButtnoEnableBack;
    ::List<Ref<Image>> TapButtnoDisableBack;
    Ref<UIBattleStaistics_TeamInfo> AllyTeamInfo;
    Ref<UIBattleStaistics_TeamInfo> EnermyTeamInfo;
    Ref<UIBattleStaistics_List> List;
    Ref<GameObject> MainWindow;
    Ref<GameObject> PvP3vs3_NextButton;
    Ref<GameObject> PvP3vs3_PrevButton;

    void SetStaisticsInfo();
    void ChangeTab(int tab);

    /// In the record itself, the best first.
    void SortTeamList(Msg_BattleStaistics::StaisticsValueType type);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SetPaging(bool pvp3vs3);

    int _curTab = 0;
    Ref<Msg_BattleStaistics> _staisticsInfo;
    bool _pvp3vs3 = false;
};
