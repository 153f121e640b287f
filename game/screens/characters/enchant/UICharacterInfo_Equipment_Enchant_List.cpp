/*
 * Lists the enchants that a piece of equipment can take and keeps their marks up to date. The
 * message that sets up the window rebuilds the rows from the table; a selection or the end of a
 * direction only changes flags in the rows that exist. List and items share the same info objects,
 * so a flag set by the list is what the item draws. A tap does not mark its row directly: it sends
 * the selection, and the list marks the row on receiving it.
 */
#include "game/screens/characters/enchant/UICharacterInfo_Equipment_Enchant_List.h"

#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterInfo_Equipment_Enchant_ListItem::UpdateInfo() {
    _info = _data.As<Info>();
    if (!_info) return;
    const String name = TextManager::GetText(_info->EnchantTableData->enchant_name);
    for (const Ref<Label>& label : EncantNames) label->SetText(name);
    ShowSprite(Icon, ResourceLoad::GetIcon(_info->EnchantTableData->enchant_image_name));

    // One of Unacquired, Normal and Selected is shown at a time. Applied is independent of the
    // last two, but never appears on an enchant that the player lacks.
    const bool owned = !_info->Unacquired;
    Unacquired->SetActive(!owned);
    Normal->SetActive(owned && !_info->Selected);
    Selected->SetActive(owned && _info->Selected);
    Applied->SetActive(owned && _info->Applied);
}

void UICharacterInfo_Equipment_Enchant_ListItem::OnClickImpl() {
    if (!_info) return;
    // A tap on a missing enchant tells how to get it and selects nothing.
    if (_info->Unacquired) return ShowToast(TextManager::GetText(_info->EnchantTableData->open_condition_txt));
    // A second tap on a selected row sends nothing, unless the enchant is on the piece: then each
    // tap is sent.
    if (_info->Applied || !_info->Selected)
        SendMessage(Event_CharacterInfo_Equipment_SelectedEnchantItem, _info->EnchantTableData);
}

void UICharacterInfo_Equipment_Enchant_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Call_CharacterInfo_Equipment_SetEnchantWindow, Event_CharacterInfo_Equipment_SelectedEnchantItem,
                 Event_EnhanceDirection_End, Event_TextManager_ChangedLanguage});
}

void UICharacterInfo_Equipment_Enchant_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_CharacterInfo_Equipment_SetEnchantWindow: return UpdateEncahnts(data.As<Data_Equipment>());
    case Event_CharacterInfo_Equipment_SelectedEnchantItem:
        _currentEnchantData = data.As<Table_Enchant>();
        return UpdateMarks();
    case Event_EnhanceDirection_End: return UpdateMarks();
    // The items look up their names whenever they draw, so drawing again is enough for a new
    // language.
    case Event_TextManager_ChangedLanguage: return UpdateInfos();
    default: break;
    }
}

void UICharacterInfo_Equipment_Enchant_List::UpdateEncahnts(const Ref<Data_Equipment>& equipment) {
    // Leaves before anything is changed, so the earlier rows and piece stay as they were.
    if (!_userData || !equipment || !equipment->TableData) return;
    _currentEquipment = equipment;
    _slotInfos = {};
    for (const auto& enchant : Table_Manager::Instance()->GetDataList(&Table_Enchant::enchant_type, EnchantType)) {
        // An enchant_parts of 0 fits every part.
        if (enchant->enchant_parts != 0 && enchant->enchant_parts != equipment->TableData->equip_part) continue;
        const auto info = New<UICharacterInfo_Equipment_Enchant_ListItem::Info>();
        info->EnchantTableData = enchant;
        info->Unacquired = !_userData->HasEnchant(enchant->id);
        _slotInfos.Add(info);
    }
    // False sorts before true, so an owned enchant with id 7 stands above a missing one with id 3;
    // within each group the lower id comes first.
    const auto rank = [](const auto& info) { return std::pair(info->Unacquired, info->EnchantTableData->id); };
    _slotInfos.Sort([&](const auto& a, const auto& b) { return rank(a) < rank(b); });

    EmptyNotice->SetActive(_slotInfos.IsEmpty());
    // The new infos get their flags before they are handed to the rows.
    UpdateMarks();
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _slotInfos);
}

void UICharacterInfo_Equipment_Enchant_List::UpdateMarks() {
    // Before the first piece is set there are no infos, so the loop does not reach the null
    // `_currentEquipment`.
    for (const auto& info : _slotInfos) {
        info->Selected = info->EnchantTableData == _currentEnchantData;
        // Types count from 1 and places on the piece from 0: type 2 is found at place 1.
        info->Applied = info->EnchantTableData == _currentEquipment->GetEnchant(EnchantType - 1);
    }
    UpdateInfos();
}
