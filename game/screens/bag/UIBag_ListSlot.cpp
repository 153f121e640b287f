/*
 * Lists what the player holds under the chosen tab and keeps track of the selected entry. A change
 * of tab rebuilds `_listItem` from the user data, fills the grid and selects the first entry.
 * Selection travels by message: a clicked slot sends its entry, the list marks the match, and the
 * slots then draw themselves again from the shared entries.
 */
#include "game/screens/bag/UIBag_ListSlot.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/Type_Navigation.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UIBag_ListSlot::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Bag_TypeChange, Event_Bag_SelectItem, Call_Tutorial_SelectionGachaTicket});
}

void UIBag_ListSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Bag_TypeChange:
        // Choosing the tab that is already open does not rebuild it.
        if (const auto tab = data.As<TabType>(); tab && tab != _curType) ShowTab(*tab);
        break;
    case Event_Bag_SelectItem: return Select(data.As<ItemInfo>());
    case Call_Tutorial_SelectionGachaTicket:
        // Looks only through the entries of the open tab, and does nothing if the ticket is not
        // among them.
        if (const auto ticket =
                _listItem.Find([](const auto& entry) { return entry->Id == ID_Item::Gacha_Ticket_Tutorial; }))
            SendMessage(Event_Bag_SelectItem, ticket);
        break;
    default: break;
    }
}

void UIBag_ListSlot::SetUserData(const Ref<Data_User>&) {
    ShowTab(_curType);
}

void UIBag_ListSlot::ShowTab(TabType tab) {
    // Stored before the check, so that a tab chosen while there is no user data is the one
    // `SetUserData` opens.
    _curType = tab;
    if (!_userData) return;
    _listItem = {};
    if (tab == TabType::Sorvel) CreateSorvelList();
    else CreateItemList();
    CreateSlots();
    // An empty tab has no entry to select, so it sends nothing.
    if (!_listItem.IsEmpty()) SendMessage(Event_Bag_SelectItem, _listItem.First());
}

void UIBag_ListSlot::CreateItemList() {
    // Tabs count from 0 and the groups asked for here from 1: Material, as 0, asks for 1, and
    // Event, as 2, asks for 3.
    for (const auto& item : Table_Manager::Instance()->GetDataList(&Table_Item::array, int(_curType) + 1))
        AddEntry(ID_Currency::Item, item->id, _userData->GetItemCount(item->id), item->navigation_get);
}

void UIBag_ListSlot::CreateSorvelList() {
    const String characterList = FormatValue(int(Type_Navigation::SorvelManagement));
    // The player's own list: it stays in this order for the other screens.
    _userData->Zovuraris.Sort([](const auto& a, const auto& b) { return a->Grade() > b->Grade(); });
    // One character can give two entries with the same id, which differ only in their type.
    for (const auto& character : _userData->Zovuraris) {
        AddEntry(ID_Currency::ZovurariPiece, character->ID(), character->Piece, characterList);
        AddEntry(ID_Currency::ZovurariAvatar, character->ID(), character->Avatar, characterList);
    }
}

void UIBag_ListSlot::AddEntry(int type, int id, int count, const String& navigation) {
    // Keeps out what the player does not hold, so an empty list means an empty tab.
    if (count <= 0) return;
    const auto entry = New<ItemInfo>();
    entry->Type = type;
    entry->Id = id;
    entry->Count = count;
    entry->Navigation = navigation;
    _listItem.Add(entry);
}

void UIBag_ListSlot::CreateSlots() {
    EmptyNotice->SetActive(_listItem.IsEmpty());
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _listItem);
}

void UIBag_ListSlot::Select(const Ref<ItemInfo>& selected) {
    if (!selected) return;
    // Id and type are compared together, or selecting a character's pieces would mark the tokens
    // too.
    for (const auto& entry : _listItem) entry->IsSelected = entry->Id == selected->Id && entry->Type == selected->Type;
    UpdateInfos();
}

void UIBag_List_ItemSlot::UpdateInfo() {
    _info = _data.As<UIBag_ListSlot::ItemInfo>();
    if (!_info) return;
    Slot->Set(_info->Type, _info->Id, 0);
    TMP_Count->SetText(GameUtil::ToNumberText(_info->Count));
    Selected->SetActive(_info->IsSelected);
}

void UIBag_List_ItemSlot::OnClickImpl() {
    if (_info) SendMessage(Event_Bag_SelectItem, _info);
}
