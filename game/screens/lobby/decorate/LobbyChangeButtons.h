/*
 * Declares the controls of the lobby's decoration screen. Plain buttons only name the message they
 * send, which the screen handles, while the size and background buttons carry data of their own.
 * The character list owns one record for each character and shares it with the cells, so a changed
 * mark reaches them through an update.
 */
#pragma once

#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListHorizontal.h"

class Data_Character_Zovurari;
class Table_Background_img_info;
class UICommonCharacterSlot;

class UILobbyChange_Button_BackgroundLeft
    : public SendButton<UILobbyChange_Button_BackgroundLeft, MessageID::Event_LobbyChange_Click_BackgroundLeft> {};
class UILobbyChange_Button_BackgroundRight
    : public SendButton<UILobbyChange_Button_BackgroundRight, MessageID::Event_LobbyChange_Click_BackgroundRight> {};
class UILobbyChange_Button_MusicLeft
    : public SendButton<UILobbyChange_Button_MusicLeft, MessageID::Event_LobbyChange_Click_MugicLeft> {};
class UILobbyChange_Button_MusicRight
    : public SendButton<UILobbyChange_Button_MusicRight, MessageID::Event_LobbyChange_Click_MugicRight> {};
class UILobbyChange_Button_Close : public SendButton<UILobbyChange_Button_Close, MessageID::Call_UI_Pop> {};

/// Puts the character back upright in the middle, at a size.
class UILobbyChange_Button_Size : public UIButtonBase {
public:
    // `Free` keeps the present scale, but the character is still centred and set upright.
    enum class Type_Size { Small, Mediume, Large, Free };

    Type_Size Size = Type_Size::Small;

protected:
    void OnClickImpl() override;
};

/// A picture of the carousel. A locked one tells how it is to be had.
class UILobbyChange_Button_Background : public UIButtonBase {
public:
    Ref<GameObject> Lock;

    // Called again whenever the slot gets another row, as the lock and its text belong to the row,
    // not to the button.
    void SetLock(const Ref<Table_Background_img_info>& table, bool lockCheck);

protected:
    void OnClickImpl() override;

private:
    bool _lock = false;
    Ref<Table_Background_img_info> _table;
};

class UILobbyChangeZovurariListItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Data_Character_Zovurari> Zovurari;
        // Written by the list alone; the cell only shows it.
        bool Selection = false;
    };

    Ref<UICommonCharacterSlot> CharacterSlot;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    // The record last shown, from which a click takes its id.
    Ref<Info> _currentInfo;
};

/// Those who can stand in the lobby, the rarest first.
class UILobbyChangeZovurariList : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 55;
    static constexpr float SlotStart_Y = -65;
    // The step has no vertical part, so the cells stay in one row.
    static constexpr float SlotSpace_X = 115;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    // Moves the mark without saving the choice.
    void Select(int id);

    List<Ref<UILobbyChangeZovurariListItem::Info>> _zovurariItems;
};
