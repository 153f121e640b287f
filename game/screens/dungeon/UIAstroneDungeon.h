#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"
#include "game/ui/navigation/ScreenTabs.h"

class Button;
class Image;
class Label;
class Table_Stage;
class UIAstroneDungeon_List;
class UICommonSDReadyBattle;
class UIProgressBarBase;
namespace Network {
struct Game_events;
}

/// The dungeon: three ladders of stages that share a few plays a day. It shows either their entrances, or one of them.
class UIAstroneDungeon : public UIBase {
public:
    // The two views.
    Ref<GameObject> Stage;
    Ref<GameObject> Lobby;

    Ref<UIAstroneDungeon_List> ListStage;
    Ref<GameObject> ButtonToBack; // leaves the screen
    Ref<Button> ButtonToLobby;    // takes its place while a ladder is shown
    Ref<Button> Button_Reward;
    Ref<UICommonSDReadyBattle> ReadyBattle;
    Ref<Label> TMP_BattleableCount;
    Ref<Label> TMP_RewardPercent;
    Ref<UIProgressBarBase> RewardGauge;

    /// Rocks while the gauge is full.
    Ref<Image> Image_Reward;
    float Ani_Duration = 0.5f;
    float Ani_Degree = 20;

    void OnClickLobby();
    void OnClickReward();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowView(bool ladder);
    void OpenLadder(UIAstroneDungeon_List_TapAstrone tab);
    void ShowStage(const Ref<Table_Stage>& stage);
    void OnClickStart();
    void ShowClaimed(int diamonds);

    Ref<PendingRequest> _claim = New<PendingRequest>();
    int _preDia = 0; // before the claim
    Ref<Network::Game_events> _eventInfo;
    Ref<Table_Stage> _info;
    int _curTeamIndex = 0;
};
