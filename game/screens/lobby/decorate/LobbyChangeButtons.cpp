/*
 * Holds what the buttons and the character list of the lobby's decoration screen do when clicked.
 * They change no saved choice themselves: a click goes out as a message, or as a toast for a
 * locked background. The list hears its own cells' message, so the mark moves at the same time as
 * the screen takes the choice.
 */
#include "game/screens/lobby/decorate/LobbyChangeButtons.h"

#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/LobbyTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

using enum MessageID;

void UILobbyChange_Button_Size::OnClickImpl() {
    SendMessage(Event_LobbyChange_ChangeCharacterSize, Size);
}

void UILobbyChange_Button_Background::SetLock(const Ref<Table_Background_img_info>& table, bool lockCheck) {
    _table = table;
    _lock = lockCheck;
    Lock->SetActive(_lock);
}

void UILobbyChange_Button_Background::OnClickImpl() {
    // An unlocked picture does nothing on a click.
    if (_lock) ShowToast(TextManager::GetText(_table->iimit_string));
}

void UILobbyChangeZovurariListItem::UpdateInfo() {
    _currentInfo = _data.As<Info>();
    CharacterSlot->Set(int(_currentInfo->Zovurari->Grade()), _currentInfo->Zovurari->ResourceKey());
    CharacterSlot->SetSelection(_currentInfo->Selection);
}

void UILobbyChangeZovurariListItem::OnClickImpl() {
    // Heard by `UILobbyChangeZovurariList`, which moves the mark, and by `UILobbyChange`, which
    // saves the id.
    SendMessage(Event_LobbyChange_Click_SelectionZovurari, _currentInfo->Zovurari->ID());
}

void UILobbyChangeZovurariList::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener(Event_LobbyChange_Click_SelectionZovurari);
}

void UILobbyChangeZovurariList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    if (msgID == Event_LobbyChange_Click_SelectionZovurari) Select(data.As<int>().value_or(0));
}

void UILobbyChangeZovurariList::SetUserData(const Ref<Data_User>& userData) {
    for (const Ref<Data_Character_Zovurari>& character : userData->Zovuraris) {
        // Characters that are not enabled never get a cell.
        if (!character->IsEnable()) continue;
        _zovurariItems.Add(New<UILobbyChangeZovurariListItem::Info>());
        _zovurariItems.Last()->Zovurari = character;
    }
    _zovurariItems.Sort([](const auto& a, const auto& b) { return a->Zovurari->Grade() > b->Zovurari->Grade(); });
    // The marks must be set before the search below, which looks for the selected item to scroll
    // to.
    Select(SaveManager::GetInt(SaveManager::Key::Lobby_Character, 1));
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, 0}}, _zovurariItems);
    // Falls back to the first cell when the saved character is not among the items.
    MoveToItem(std::max(_zovurariItems.FindIndex([](const auto& item) { return item->Selection; }), 0));
}

void UILobbyChangeZovurariList::Select(int id) {
    // Clears every other mark in the same pass, so one id is selected at a time. An unknown id
    // leaves none.
    for (const auto& item : _zovurariItems) item->Selection = item->Zovurari->ID() == id;
    UpdateInfos();
}
