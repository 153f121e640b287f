#pragma once

#include "game/screens/exploration/Expeditions.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

// Two views of a building, which grows with every expedition and pays once a day.

class Button;
class Data_Building;
class Image;
class Label;
class Sprite;
class UIProgressBarBase;

/// The large one, on the screen of the expeditions' rewards.
class UISearchReward_Lobby_Building : public UIBase {
public:
    Type_SearchBuilding Type = Type_SearchBuilding::Mine;
    Ref<GameObject> ActiveButton; // while today's reward waits
    Ref<GameObject> InActiveButton;
    Ref<Label> TMP_Level;
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Exp;
    Ref<Label> TMP_Explain;
    Ref<Image> Image_Building;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<Button> Button_Reward;

    void SetBuildingInfo();
    void OnClickReward();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    Ref<PendingRequest> _claim = New<PendingRequest>();
};

/// The small one, beside the list of expeditions.
class UISearchStatus_Building : public UIBase {
public:
    Type_SearchBuilding BuildingIndex = Type_SearchBuilding::Mine;
    Ref<Label> Name;
    Ref<Label> Level;
    Ref<Label> Explain;
    Ref<Label> ExpRatio;
    Ref<Image> BuildingImage;
    Ref<UIProgressBarBase> Ratio;
    List<Ref<Sprite>> Buttonsprite; // once the reward is taken, and while it waits
    Ref<Button> ButtonGain;
    Ref<Image> ButtonBack;
    Ref<Label> ButtonText;
    Ref<Image> Dim;

    void SetBuildingInfo();
    void GetReward();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    Ref<Data_Building> _dataBuilding;
    Ref<PendingRequest> _claim = New<PendingRequest>();
};
