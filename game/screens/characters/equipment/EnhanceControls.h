#pragma once

#include "game/screens/characters/equipment/MaterialControls.h"

/// The chance of the next level, or why the equipment has none.
class UICharacterInfo_Equipment_EnhanceInfo : public MaterialRatePanel {
public:
    Ref<GameObject> AdditionRate;
    Ref<GameObject> EnhanceButton;
    Ref<GameObject> MaxLevelInfo;    // at the last level of all
    Ref<GameObject> AwakenLimitInfo; // at the last that the owner's awakening allows
    Ref<Label> AwakenLimitInfoText;

    UICharacterInfo_Equipment_EnhanceInfo() : MaterialRatePanel(MaterialChoice::Work::Enhance) {}

protected:
    void UpdateInfo() override;
};

class UICharacterInfo_Equipment_Button_EnhanceItem : public MaterialItemButton {
public:
    UICharacterInfo_Equipment_Button_EnhanceItem() : MaterialItemButton(MaterialChoice::Work::Enhance) {}

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo() override;
    bool IsUsable() const override;
};

class UICharacterInfo_Equipment_Button_Enhance : public MaterialTryButton {
public:
    UICharacterInfo_Equipment_Button_Enhance()
        : MaterialTryButton(MaterialChoice::Work::Enhance, "Equipmentenhancement_rate_0percent_msg") {}
};

class UICharacterInfo_Equipment_Button_EnhanceCancel : public MaterialCancelButton {
public:
    UICharacterInfo_Equipment_Button_EnhanceCancel() : MaterialCancelButton(MaterialChoice::Work::Enhance) {}
};
