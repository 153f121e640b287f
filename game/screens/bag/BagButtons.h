#pragma once

#include "game/screens/bag/UIBag_SelectedItem.h"
#include "game/ui/controls/SendButton.h"

/// Sends its choice with a message, and shows `On` while that message last carried it.
class BagTab : public UIButtonBase {
public:
    Ref<GameObject> On;
    Ref<GameObject> Off;

protected:
    explicit BagTab(MessageID message) : _message(message) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

    virtual Any GetChoice() const = 0;

private:
    MessageID _message;
};

class UIBag_TabType : public BagTab {
public:
    UIBag_ListSlot::TabType Type = UIBag_ListSlot::TabType::Material;

    UIBag_TabType() : BagTab(MessageID::Event_Bag_TypeChange) {}

protected:
    Any GetChoice() const override;
};

class UIBag_TabNavi : public BagTab {
public:
    UIBag_SelectedItem::NaviTag Tag = UIBag_SelectedItem::NaviTag::Get;

    UIBag_TabNavi() : BagTab(MessageID::Event_Bag_NaviTag_Change) {}

protected:
    Any GetChoice() const override;
};

class UIItemInfo_Button_Close : public SendButton<UIItemInfo_Button_Close, MessageID::Call_UI_Pop> {};
