#pragma once

#include "engine/anim/Tween.h"
#include "engine/math/Color.h"
#include "game/screens/events/UIEventPanelBase.h"
#include "game/ui/base/PendingRequest.h"

class Animator;
class Button;
class Label;
class Table_Random_box;
class UICommonRewardSlot;

namespace Network {
class RewardInfo;
}

class UIEventPanel_Roulette_Slot : public MessageListener {
public:
    Ref<UICommonRewardSlot> Slot;

    void SetSlot(int curType, int id, int count);
    void SetIndex(int index);
    /// To the local x of `count` times `duration`.
    void MoveSlot(float duration, int count);

private:
    int _index = 0;
    Tween _tween;
};

/// Event points are spent on spins. The server draws; the reel plays each result, and one dialog shows them all.
class UIEventPanel_Roulette : public UIEventPanelBase {
public:
    static constexpr int SingleCount = 1;
    static constexpr int MultiCount = 5;

    List<Ref<UIEventPanel_Roulette_Slot>> SlotList; // the reel stops on the eighth
    Ref<Label> TMP_DailyPoint;
    Ref<Label> TMP_HasPoint;
    Ref<Label> TMP_DailyPvEPoint;
    Ref<Label> TMP_NormalPvEPoint;
    Ref<Label> TMP_PvPPoint;
    Ref<Label> TMP_SingleCost;
    Ref<Label> TMP_MultyCost;
    Ref<GameObject> SingleDisable;
    Ref<GameObject> MultyDisable;
    Ref<Button> Button_Single;
    Ref<Button> Button_Multy;
    Color Color_Ori;        // of a cost that can be paid
    Ref<Animator> Ani_Slot; // switched on for as long as a run lasts

    void SetUserDataPanel(const Ref<Data_User>& userData) override;

    /// Fills the reel by chance; with `isRandom`, the row of `id` stands where it stops, and nowhere else.
    void SetRandomSlotList(bool isRandom, int id);
    void SetTargetSlot();
    void SetPointInfo();
    void OnClickSingle();
    void OnClickMulty();

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void OnFrame() override;

private:
    static constexpr int _dailyMaxPoint = 2000;
    static constexpr int _pvePoint = 1;
    static constexpr int _pvpPoint = 20;
    static constexpr int _multyCost = 500;

    void ShowCost(int cost, const Ref<Label>& label, const Ref<GameObject>& cover, const Ref<Button>& button);
    void Spin(int count);
    void BeginRun(const List<int>& ids, const List<Ref<Network::RewardInfo>>& rewards);
    void EndRun();

    List<Ref<Table_Random_box>> _tableRandom;
    List<int> _listID; // what each spin of the run has won
    List<Ref<Network::RewardInfo>> _listREward;
    int _curIndex = 0;
    bool _isDelay = false; // between two spins
    float _deltaTime = 0;  // of that pause so far
    Ref<PendingRequest> _request = New<PendingRequest>();
};

/// Takes the events of the reel's clip.
class UIEVentPanel_Roulette_Production : public Component {
public:
    Ref<UIEventPanel_Roulette> Roulette;

    void SetSlotItem();
    void BeginAnimation();
    void SelectedItem();
};
