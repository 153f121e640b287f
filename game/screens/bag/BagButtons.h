/*
 * Ties the bag's buttons to their messages: one set of tabs changes what `UIBag_ListSlot` lists,
 * the other which places `UIBag_SelectedItem` shows.
 */
#pragma once

#include "game/screens/bag/UIBag_SelectedItem.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/controls/SendButton.h"

class UIBag_TabType : public OnOffTab {
public:
    /* `UIBag_ListSlot` starts with Material too. */
    UIBag_ListSlot::TabType Type = UIBag_ListSlot::TabType::Material;

    UIBag_TabType() : OnOffTab(MessageID::Event_Bag_TypeChange) {}

protected:
    Any GetChoice() const override;
};

class UIBag_TabNavi : public OnOffTab {
public:
    UIBag_SelectedItem::NaviTag Tag = UIBag_SelectedItem::NaviTag::Get;

    UIBag_TabNavi() : OnOffTab(MessageID::Event_Bag_NaviTag_Change) {}

protected:
    Any GetChoice() const override;
};

class UIItemInfo_Button_Close : public SendButton<UIItemInfo_Button_Close, MessageID::Call_UI_Pop> {};
