#pragma once

#include "game/screens/tower/UIPhantomTower_Stage.h"

class ScrollView;
class UICommonEnterCost;
class UICommonRewardSlot;
class UICommonSDReadyBattle;
class UIPhantomTower_CharacterInfo;
namespace Network {
struct Game_events;
}

/// The season, the next bonus, and that of the top floor.
class UIPhantomTower_Reward : public MessageListener {
public:
    Ref<Label> TMP_NextFloower;
    Ref<Label> TMP_Season;
    Ref<GameObject> Season; // its plate, hidden while the server names none
    Ref<UICommonRewardSlot> Slot_100;
    Ref<UICommonRewardSlot> Slot_10;

    void SetRewardInfo(const Ref<Table_Stage>& stage100, const Ref<Table_Stage>& stage10);
};

/// The tower's window. The next floor is fought with the server; a cleared one is replayed for nothing, without it.
class UIPhantomTower_List : public UIBase {
public:
    Ref<ScrollView> TowerScroll;
    Ref<UICommonSDReadyBattle> TeamInfo;
    List<Ref<UIPhantomTower_Sector>> Sectors; // from the bottom
    Ref<UIPhantomTower_Reward> SeasonReard;

    /// The hearts that a floor costs now.
    int CalculateActivePoint(const Ref<Table_Stage>& floor) const;
    /// Scrolls to the floor that is next.
    void MoveToStage();
    void SetSeasonReward();
    void OnClickStart();

protected:
    void AwakeImpl() override;
    void OnFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void SelectFloor(const Ref<Table_Stage>& floor);
    void ShowFloor();
    void ShowNearSectors();
    void Replay();

    float oriScrollPosY = 0; // of the content, with the lowest floor in view
    List<Ref<UIPhantomTower_Stage::StageInfo>> _listStageInfo;
    Ref<Network::Game_events> _eventInfo;
    Ref<Table_Stage> _info; // the selected floor
    int _curTeamIndex = 0;
};

/// A small sheet for the next floor alone, with its own choice of team and its own start.
class UIPhantomTower_StageInfo : public UIBase {
public:
    Ref<Label> TeamName;
    Ref<Label> TeamPower;
    Ref<Label> StageName;
    Ref<Button> ButtonPreTeam;
    Ref<Button> ButtonNextTeam;
    Ref<GameObject> FirstAttack;
    Ref<GameObject> SecondAttack;
    Ref<Button> ButtonStartBattle;
    Ref<UICommonEnterCost> EnterCost;
    Ref<UICommonRewardSlot> Reward;
    List<Ref<UIPhantomTower_CharacterInfo>> Infos;

    /// Hides the sheet when no floor is left.
    void SetStageInfo();
    void SetTeamInfo(int index);
    void OnClickNextTeam();
    void OnClickPreTeam();
    void OnClickStart();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    int _enermyPowre = 0;
    int _curTeamIndex = 0;
    Ref<Data_Stage> _curStageData;
};
