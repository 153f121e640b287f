#pragma once

#include "engine/math/Color.h"
#include "game/ui/lists/UIListVertical.h"

class Data_Stage;
class Image;
class Label;
class Toggle;
class UICommonSDReadyBattle;
namespace Network {
struct Game_events;
}

/// One stage of the quick battle, with its check mark.
class UIFastMission_List_Item : public UIListItemBase {
public:
    class FastMissionInfo : public Object {
    public:
        Ref<Data_Stage> DataStage;
        bool IsCheck = false;
    };

    Ref<Image> Portrait; // of the boss
    Ref<Label> StageName;
    Ref<Label> Difficulty;
    Ref<Label> ActivePoint;
    Ref<GameObject> Check;
    List<Color> DifficultyColor;

    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void SetCheck(bool check);

    Ref<FastMissionInfo> _info;
};

/// The quick battle: the worlds' cleared stages, of which those that are checked are fought one after another.
class UIFastMission_List : public UIListVertical {
public:
    enum class SortType { AscWorld, DscWolrd, AscDifficulty, DscDifficulty };

    static constexpr float SlotStart_X = 195;
    static constexpr float SlotStart_Y = -50;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 100;
    static constexpr int ListLine = 1;

    Ref<Toggle> Toggle_All;
    Ref<GameObject> CheckDim; // shown while there is nothing to check
    Ref<Label> TMP_Count;
    Ref<UICommonSDReadyBattle> ReadyBattle;

    void SetList();
    void SortList(SortType type);
    void CreateSlots(const List<Ref<UIFastMission_List_Item::FastMissionInfo>>& infos);
    void OnCheckAll(bool check);
    /// Shows the first checked stage with the cost of all, and queues the others.
    void SetStageInfo();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void CheckStage(const Ref<UIFastMission_List_Item::FastMissionInfo>& info);
    void OnClickStart();
    int CostOf(const Ref<Data_Stage>& stage) const;

    List<Ref<UIFastMission_List_Item::FastMissionInfo>> _listStage;
    List<Ref<UIFastMission_List_Item::FastMissionInfo>> _listSelectedStage; // in the order of their battles
    bool _isAll = false;                                                    // the list itself is moving `Toggle_All`
    int _curTeamIndex = 0;
    Ref<Network::Game_events> _eventInfo;
};

/// Steps through the orders of the list.
class UIFastMission_Button_DifficultyOrder : public UIButtonBase {
public:
    Ref<Label> SortText;
    Ref<Transform> Arrow;

protected:
    void AwakeImpl() override;
    void OnClickImpl() override;

private:
    void ShowOrder();

    UIFastMission_List::SortType _sortType = UIFastMission_List::SortType::AscWorld;
};
