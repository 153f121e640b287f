#pragma once

#include "game/screens/workshop/production/UIRecruitWindow.h"
#include "game/ui/controls/SendButton.h"

class Label;
class UIMaterialString;

/// The panel in which materials are chosen. It names the selected one, with its range or with what is lacking.
class UIRecruit_ProductionMode : public UIBase {
public:
    Ref<GameObject> Window;
    Ref<GameObject> AffiliationWindow;
    Ref<GameObject> MaterialWindow;
    Ref<Label> SelectedItemName;
    Ref<Label> SelectedValueRange;
    Ref<GameObject> NoticeWindow;
    Ref<Label> Notice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Select(UIRecruitWindow::MaterialType type, int itemID);
    void UpdateText();
    String GetSelectionName() const;

    UIRecruitWindow::MaterialType _selectionMaterialType = UIRecruitWindow::MaterialType::None;
    int _selectionID = 0;
};

/// Starts the production, once the choice is complete and the player has a kit.
class UIRecruit_Button_Production : public UIButtonBase {
public:
    Ref<UIMaterialString> Value; // the kits
    Ref<GameObject> Disable;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    void UpdateKitValue();
    void UpdateButton();

    bool _lackKit = true;
    bool _productionEnable = false;
};

class UIRecruit_Button_Random : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIRecruit_Button_RecentHistory : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIRecruit_Button_Close
    : public SendButton<UIRecruit_Button_Close, MessageID::Event_Workshop_ZovurariProduction_Click_SlotMode> {};
