/*
 * Keeps the character list in step with the player's data, its sort and filter settings and the
 * information screen. Each change of a setting ends in UpdateList, which filters and sorts the
 * owned characters into _zovuraris and refills the cards from it. Paging and the tutorial call
 * read that same stored list, so they follow the order of the last refresh.
 */
#include "game/screens/characters/list/UICharacterManagement_List.h"

#include "engine/scene/GameObject.h"
#include "game/screens/characters/info/UICharacterInfo.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

void UICharacterManagement_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_CharacterManagement_Click_SortType, Event_CharacterManagement_Click_Order,
                 Event_CharacterManagement_Click_Favorite, Event_CharacterInfo_NextCharacter,
                 Event_CharacterInfo_PrevCharacter, Event_UI_Hide, Call_Tutorial_ToSorvel});
}

void UICharacterManagement_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_CharacterManagement_Click_SortType:
        // The field changes first, because both the announcement and the refresh read it.
        _sortType = CharacterOrder::Next(_sortType);
        SendMessage(Event_CharacterManagement_ChangeSortType, _sortType);
        return UpdateList();
    case Event_CharacterManagement_Click_Order:
        _orderType = CharacterOrder::Flip(_orderType);
        SendMessage(Event_CharacterManagement_ChangeOrder, _orderType);
        return UpdateList();
    case Event_CharacterManagement_Click_Favorite: _favorite = !_favorite; return UpdateList();
    case Event_CharacterInfo_NextCharacter: return Page(data.As<Data_Character_Zovurari>(), 1);
    case Event_CharacterInfo_PrevCharacter: return Page(data.As<Data_Character_Zovurari>(), -1);
    case Event_UI_Hide:
        // Other windows may hide with this message too, so the name decides. A favourite mark or a
        // sorted value may have changed by the time the information screen closes.
        if (data.ToString() == WindowUIName::CharacterInfo) UpdateList();
        break;
    case Call_Tutorial_ToSorvel:
        if (!_zovuraris.IsEmpty()) UICharacterInfo::Open(_zovuraris.First());
        break;
    default: break;
    }
}

void UICharacterManagement_List::SetUserData(const Ref<Data_User>&) {
    UpdateList();
}

void UICharacterManagement_List::UpdateList() {
    // Without user data the old list stays, but a setting changed meanwhile is kept and counts at
    // the next refresh.
    if (!_userData) return;
    _zovuraris = _userData->Zovuraris.FindAll([&](const auto& character) {
        return character->IsEnable() && (!_favorite || CharacterOrder::IsFavorite(character->ID()));
    });
    _zovuraris.Sort(
        [&](const auto& a, const auto& b) { return CharacterOrder::Precedes(a, b, _sortType, _orderType); });
    // The notice also appears when the favourite filter alone has left nothing.
    EmptyNotice->SetActive(_zovuraris.IsEmpty());
    CreateSlots(_zovuraris);
}

void UICharacterManagement_List::CreateSlots(const List<Ref<Data_Character_Zovurari>>& infos) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
    ReadyShow();
    Show();
}

void UICharacterManagement_List::Page(const Ref<Data_Character_Zovurari>& shown, int step) {
    // When there is no neighbour, no message goes out.
    if (const auto neighbour = CharacterOrder::Neighbour(_zovuraris, shown, step))
        SendMessage(Event_CharacterInfo_ZovurariData, neighbour);
}
