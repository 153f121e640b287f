#pragma once

#include "game/screens/characters/equipment/MaterialControls.h"
#include "game/ui/controls/SendButton.h"

// The popup in which one piece of equipment is given an enchant. It is opened with `..._SetEnchantWindow`.

/// Sends the request, and opens the result when the player's data has taken the answer.
class UICharacterInfo_Equipment_Enchant_Window : public MaterialView {
public:
    Ref<Image> EquipmentIcon;
    Ref<Label> EquipmentName;

    UICharacterInfo_Equipment_Enchant_Window() : MaterialView(MaterialChoice::Work::Enchant) {}

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnTried() override;
    void OnChoice() override;
};

class UICharacterInfo_Equipment_EnchantInfo : public MaterialRatePanel {
public:
    UICharacterInfo_Equipment_EnchantInfo() : MaterialRatePanel(MaterialChoice::Work::Enchant) {}
};

class UICharacterInfo_Equipment_Button_EnchantItem : public MaterialItemButton {
public:
    Ref<GameObject> Disable; // until an enchant is selected that is not on the piece

    UICharacterInfo_Equipment_Button_EnchantItem() : MaterialItemButton(MaterialChoice::Work::Enchant) {}

protected:
    void UpdateInfo() override;
    bool IsUsable() const override;
};

class UICharacterInfo_Equipment_Button_EnchantApply : public MaterialTryButton {
public:
    UICharacterInfo_Equipment_Button_EnchantApply()
        : MaterialTryButton(MaterialChoice::Work::Enchant, "EquipmentEnchant_rate_0percent_msg") {}

protected:
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UICharacterInfo_Equipment_Button_EnchantCancel : public MaterialCancelButton {
public:
    UICharacterInfo_Equipment_Button_EnchantCancel() : MaterialCancelButton(MaterialChoice::Work::Enchant) {}
};

class UICharacterInfo_Equipment_Button_EnchantWindowClose
    : public SendButton<UICharacterInfo_Equipment_Button_EnchantWindowClose, MessageID::Call_UI_Pop> {};
