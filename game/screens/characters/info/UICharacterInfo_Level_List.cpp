/*
 * Lists the potions with the user's stock of each and turns a hold on an entry into messages for
 * the level page. `OnPress` arms the hold, each `UpdateCount` uses one potion, and `OnRelease` has
 * the batch sent. An entry never lowers its own count: `UpdateUserData` writes the new stock into
 * the `Info` objects and has the entries redrawn. The tutorial sends the same two messages without
 * a hold.
 */
#include "game/screens/characters/info/UICharacterInfo_Level_List.h"

#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UICharacterInfo_Level_ListItem::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener({Event_CharacterInfo_ZovurariData, Event_CharacterInfo_SetZovurariData, Event_CharacterInfo_MaxLevel,
                 Call_Tutorial_UserPotion, Event_TextManager_ChangedLanguage});
}

void UICharacterInfo_Level_ListItem::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_CharacterInfo_ZovurariData:
    // This second message is how a page just built learns of the character that was chosen before
    // it existed.
    case Event_CharacterInfo_SetZovurariData: _currentZovurari = data.As<Data_Character_Zovurari>(); break;
    // Stops the feeding only. When the finger lifts, `OnRelease` does not ask for `_press`, so
    // what was fed is still sent.
    case Event_CharacterInfo_MaxLevel: _press = false; break;
    case Call_Tutorial_UserPotion: return UseForTutorial();
    case Event_TextManager_ChangedLanguage: return UpdateInfo();
    default: break;
    }
}

void UICharacterInfo_Level_ListItem::UpdateInfo() {
    _info = _data.As<Info>();
    if (!_info) return;
    UpdateText();
    ItemSlot->Set(ID_Currency::Item, _info->LevelUpItemData->id, _info->Count, true);
    SetEnable(_info->Count >= 1);
}

void UICharacterInfo_Level_ListItem::UpdateText() {
    Name->SetText(TextManager::GetText(_info->LevelUpItemData->item_name));
    Explanation->SetText(TextManager::GetText(_info->LevelUpItemData->item_explain));
}

void UICharacterInfo_Level_ListItem::SetEnable(bool enable) {
    // Must come before the next line, because `OnRelease` returns at once when `Disable` is
    // active. If the stock falls from 1 to 0 under the finger, the batch is thus sent first and
    // the entry disabled afterwards.
    if (!enable && _press) OnRelease();
    Disable->SetActive(!enable);
}

void UICharacterInfo_Level_ListItem::OnPress() {
    // `Disable` doubles as the record of the entry's state; there is no separate flag.
    if (Disable->IsActive() || !_currentZovurari) return;
    OnClickAudio();
    // `_press` stays false here, so the repeated calls of the hold use nothing.
    if (_currentZovurari->IsMaxLevel()) return ShowToast(TextManager::GetText("ui_maxlevel_notice"), Timing::AtOnce);
    _press = true;
}

void UICharacterInfo_Level_ListItem::UpdateCount() {
    // The hold may keep calling after it has stopped feeding; those calls end here without a
    // sound.
    if (!_press) return;
    SendMessage(Call_Audio_PlayFX, Audio::ui_effect_use_exp_potion);
    SendMessageImmediate(Event_CharacterInfo_Level_Press_LevelUp, _info->LevelUpItemData);
}

void UICharacterInfo_Level_ListItem::OnRelease() {
    if (Disable->IsActive()) return;
    _press = false;
    SendMessageImmediate(Event_CharacterInfo_Level_Release_LevelUp);
}

void UICharacterInfo_Level_ListItem::UseForTutorial() {
    if (!TutorialDataManager::Instance()->IsTutorialPlay) return;
    // Every entry hears the tutorial's message, but only the one with this potion in stock
    // answers.
    if (!_info || _info->LevelUpItemData->id != ID_Item::Exp_Regent_2 || _info->Count < 1) return;
    SendMessageImmediate(Event_CharacterInfo_Level_Press_LevelUp, _info->LevelUpItemData);
    SendMessageImmediate(Event_CharacterInfo_Level_Release_LevelUp);
}

void UICharacterInfo_Level_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Event_CharacterInfo_UserData);
}

void UICharacterInfo_Level_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // The list is built once. While it has entries, later users sent by this message are ignored,
    // and the stock changes through `UpdateUserData` alone.
    if (msgID != Event_CharacterInfo_UserData || !_infos.IsEmpty()) return;
    _userData = data.As<Data_User>();
    if (_userData) CreateList();
}

void UICharacterInfo_Level_List::UpdateUserData(const Ref<Data_User>& userData) {
    // The order of `_infos` stays as it is, so only counts change and the list need not be
    // refilled.
    for (const auto& info : _infos) info->Count = userData->GetItemCount(info->LevelUpItemData->id);
    UpdateInfos();
}

void UICharacterInfo_Level_List::CreateList() {
    for (const auto& item : Table_Manager::Instance()->GetDataList<Table_Item>()) {
        // Both ends are included, and the entries keep the order of the item table.
        if (item->id < ID_Item::Exp_Regent_2 || item->id > ID_Item::Exp_Regent_5) continue;
        const auto info = New<UICharacterInfo_Level_ListItem::Info>();
        info->LevelUpItemData = item;
        info->UserData = _userData;
        info->Count = _userData->GetItemCount(item->id);
        _infos.Add(info);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _infos);
}
