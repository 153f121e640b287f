#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

class Button;
class Data_Stage;
class Data_Team_Zovurari;
class Image;
class Label;
class ScrollView;
class Table_Stage;
class UICommonEnterCost;
class UIPhantomTower_CharacterInfo;
class UIReadyBattle_List_ItemReward;
namespace Network {
struct Game_events;
}

/// The sheet before a stage's battle, "UI/World/ReadyBattle": team, monsters, rewards, cost and the start button.
///
/// The window that holds it hands it the cost and then the stage, follows `Event_Change_Team_Index`, and starts the
/// battle on `Event_ReadyBattle_StartBattle` (see StageEntry.h). It gets a sweep button by `Call_SweepButton_Active`.
class UICommonSDReadyBattle : public UIBase {
public:
    // Where `AttackInfo`, if there is one, stands for a dungeon's stage and for one of the event world.
    float SweepModePosX = 171.9f;
    float NonSweepModePosX = 371;

    Ref<Label> TeamName;
    Ref<Label> TeamPower;
    Ref<Label> EnermyPower;
    Ref<Label> GoldRange;
    Ref<Label> FirstClearBonus;
    Ref<Label> TMP_DailyCount;
    Ref<Button> ButtonPreTeam;
    Ref<Button> ButtonNextTeam;
    Ref<GameObject> Back; // holds the next two; the sweep area has its own
    Ref<GameObject> FirstAttack;
    Ref<GameObject> SecondAttack;
    Ref<GameObject> Dim;
    Ref<GameObject> GoldReward; // a dungeon's, in the place of the list
    Ref<GameObject> ClearBonus;
    Ref<GameObject> DailyCount;
    Ref<GameObject> Sweep;
    Ref<UIReadyBattle_List_ItemReward> AstronSlot;
    Ref<Image> Image_Background;
    Ref<Transform> AttackInfo;
    Ref<Button> ButtonStartBattle;
    Ref<UICommonEnterCost> EnterCost;
    List<Ref<UIPhantomTower_CharacterInfo>> Infos;
    Ref<ScrollView> MonsterList;
    Ref<ScrollView> RewardList;
    Template MonsterSlot;
    Template RewardSlot;
    Ref<GameObject> Free;
    Ref<GameObject> Normal;

    /// The hearts with and without an event's discount, for the stage that is handed over next.
    void SetActivePoint(int curActivePoint, int defaltActivePoint);
    /// No stage hides the panel. Without `userData` it uses its own, and waits if it has none yet.
    void SetStageInfo(const Ref<Table_Stage>& stage, const Ref<Data_User>& userData, bool isEnterAble);
    void SetPhantomTowerStageInfo(const Ref<Table_Stage>& stage, const Ref<Data_User>& userData);
    void ClearStageInfo();
    /// The cost of several stages together.
    void SetMissionCost(int cost);
    /// Whether the team that is shown would attack first.
    bool CheckSweepAttackOrder() const;

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    Task LiftCurtain();
    bool TakeStage(const Ref<Table_Stage>& stage, bool isEnterAble);
    void ShowLateStage();
    void ShowCost();
    void ShowAttackOrder();
    void ShowDungeonReward();
    void ShowPlaysLeft();
    void AllowEntry(bool allowed);
    void SetMonsterList();
    void SetRewardList();
    void SetSweepButton(bool shown);

    void SetTeamInfo(int index);
    void OnClickNextTeam();
    void OnClickPreTeam();
    void CheckRecommendation();
    void RecommendModeChangeZovurari(int slot);
    int SetRecommendLeaderIndex(const Ref<Data_Team_Zovurari>& team) const;

    int _enermyPowre = 0;
    int _curTeamIndex = 0;
    int _curActivePoint = 0;
    int _defaltActivePoint = 0;
    Ref<Table_Stage> _curStageTable; // none for a floor of the tower
    Ref<Data_Stage> _curStageData;
    Ref<Table_Stage> _lateInitData; // waits for the player's data
    Ref<Network::Game_events> _eventTowerInfo;
    bool _isEnterAble = true;
};
