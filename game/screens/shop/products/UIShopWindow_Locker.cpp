/*
 * Lists the vault entries that the server holds for the player and lets them be claimed. The list
 * asks for them with `Packet_GetVaults` on waking and on a switch to its tab, and the answer
 * refills it. An item sends its claim itself, but the answer is handled by the list, which then
 * loads anew and shows the rewards. Until the new list arrives, the old rows stay on screen.
 */
#include "game/screens/shop/products/UIShopWindow_Locker.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using namespace Network;

void UIShopWindow_List_Locker::AwakeImpl() {
    UIListVertical::AwakeImpl();
    Reload();
}

void UIShopWindow_List_Locker::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Shop_Click_Tap, Event_Shop_ForceClick_Tap, Response_Net_Packet});
}

void UIShopWindow_List_Locker::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID == Response_Net_Packet) return OnAnswer(data);
    if (msgID != Event_Shop_Click_Tap && msgID != Event_Shop_ForceClick_Tap) return;
    // `Admits` is asked first so that it also sees switches to other tabs; with the two conditions
    // swapped, those would never reach it.
    if (_isForceWindow.Admits(msgID == Event_Shop_ForceClick_Tap) &&
        data.As<UIShopWindow_Tap>() == UIShopWindow_Tap::Locker)
        Reload();
}

void UIShopWindow_List_Locker::Reload() {
    SendMessage(Request_Net_Packet, New<Packet_GetVaults>());
}

// Answers are told apart by type alone, not by who sent the request, so a claim made outside this
// list refreshes it as well. Packets of other types fall through both tests.
void UIShopWindow_List_Locker::OnAnswer(const Any& packet) {
    if (const auto list = packet.As<Packet_GetVaults>()) SetListInfo(list->Response->vaults);
    if (const auto claim = packet.As<Packet_Vaults>()) {
        Reload();
        ShowRewards(claim->Response->rewards, false, Timing::AtOnce);
    }
}

void UIShopWindow_List_Locker::SetListInfo(const List<Ref<VaultInfo>>& vaults) {
    Refill({{525, -72.3f}, {0, 127}}, vaults);
    Empty->SetActive(vaults.IsEmpty());
}

// Notes the vault's id for analytics while building the packet. A claim built without this method
// would leave the id of an earlier one in place.
Ref<Packet_Base> UIShopWindow_List_Locker::MakeClaim(const Ref<VaultInfo>& vault) {
    GameAnalyticsManager::Instance()->Request_VaultID = vault->_id;
    return New<Packet_Vaults>(vault->_id);
}

void UIShopWindow_List_ItemLocker::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    Button_Get->Clicked.Add(this, &UIShopWindow_List_ItemLocker::OnClickGain);
    Button_Detail->Clicked.Add(this, &UIShopWindow_List_ItemLocker::OnClickDetail);
}

void UIShopWindow_List_ItemLocker::UpdateInfo() {
    Icon->Sprite = ResourceLoad::GetIcon("Shop_Icn_common_giftbox");
    TMP_Name->SetText(TextManager::GetText(_data.As<VaultInfo>()->string_id));
    // Undoes the disabling by `OnClickGain`, so that an item given a new entry can be used again.
    Button_Get->Interactable = Button_Detail->Interactable = true;
}

void UIShopWindow_List_ItemLocker::OnClickGain() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The row stays until the list has been loaded anew.
    _claim->Send(UIShopWindow_List_Locker::MakeClaim(_data.As<VaultInfo>()),
                 Callback(this, [this] { Button_Get->Interactable = Button_Detail->Interactable = false; }));
}

// The popup gets the whole entry along with the message, so it need not look it up.
void UIShopWindow_List_ItemLocker::OnClickDetail() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    OpenPopup(WindowUIName::ShopDetail, {{Event_Shop_Vault_Detail, _data}}, Timing::AtOnce);
}
