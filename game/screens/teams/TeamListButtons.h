/*
 * Ties the shared sort, order and favorite buttons to the messages of the team screen, and
 * declares the automatic selection and the panel of the picked character.
 */
#pragma once

#include "game/screens/characters/OrderButtons.h"

// The buttons around the strip of characters.

class Data_Character_Zovurari;
class UITeamCharacterListSlot;

class UITeam_Button_SortType : public SortTypeButton {
public:
    // The list of characters answers the first message with the second, which carries the sort
    // type now in force.
    UITeam_Button_SortType()
        : SortTypeButton(MessageID::Event_Team_Click_SortType, MessageID::Event_Team_ChangeSortType) {}
};

class UITeam_Button_Order : public OrderButton {
public:
    UITeam_Button_Order() : OrderButton(MessageID::Event_Team_Click_Order, MessageID::Event_Team_ChangeOrder) {}
};

class UITeam_Button_Favorite : public FavoriteFilterButton {
public:
    // There is no second message here, as the list flips its own filter and sends no answer.
    UITeam_Button_Favorite() : FavoriteFilterButton(MessageID::Event_Team_Click_Favorite) {}
};

class UITeam_Button_AutoSelection : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// The panel that floats over the picked character until that has been placed.
class UITeamCharacterInfoButton : public UIBase {
public:
    Ref<GameObject> Window;
    Ref<Button> CloseButton;
    Ref<Button> PlacementButton; // does nothing, and may be none
    Ref<Button> CharacterDetailButton;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    void Follow(const Ref<UITeamCharacterListSlot>& slot);
    void OnClickClose();
    void OnClickDetail();

    Ref<UITeamCharacterListSlot> _target;
    // Compared with what _target holds now, to notice a slot that was given another character.
    Ref<Data_Character_Zovurari> _selectionCharacterData;
};
