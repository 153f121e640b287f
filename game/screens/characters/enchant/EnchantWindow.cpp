/*
 * Runs the enchanting popup, from the chosen piece to the request and its result. The window and
 * its buttons read the piece, the selected enchant and the materials from `_choice`. A try leaves
 * as a packet inside a message, and the outcome returns as a separate result message, which opens
 * the direction. When that ends, the apply button is set again.
 */
#include "game/screens/characters/enchant/EnchantWindow.h"

#include "engine/ui/Label.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/screens/characters/equipment/EquipmentTab.h"
#include "game/screens/characters/equipment/UIEnhanceDirection.h"
#include "game/tables/EquipmentTables.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterInfo_Equipment_Enchant_Window::AddMessageListener() {
    MaterialView::AddMessageListener();
    AddListener(Event_CharacterInfo_Equipment_Enchant_Result);
}

void UICharacterInfo_Equipment_Enchant_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MaterialView::OnMessage(msgID, sender, data);
    // Only a true in the data counts as success; a message without a bool opens the direction as a
    // failure.
    if (msgID == Event_CharacterInfo_Equipment_Enchant_Result && _choice->Equipment)
        UIEnhanceDirection::Open(Msg_EnhanceDirection::Type::Enchant, _choice->Equipment, data.As<bool>() == true);
}

void UICharacterInfo_Equipment_Enchant_Window::OnChoice() {
    if (!_choice->Equipment) return;
    ShowSprite(EquipmentIcon, UICharacterInfo_Equipment_Slot::IconOf(_choice->Equipment));
    EquipmentName->SetText(_choice->Equipment->Name());
}

// Needs a chosen piece, whose owner still exists. Without a selected enchant or table data nothing
// is sent.
void UICharacterInfo_Equipment_Enchant_Window::OnTried() {
    const Data_Equipment& equipment = *_choice->Equipment;
    if (!_choice->Enchant || !equipment.TableData) return;
    const auto packet = New<Network::Packet_HeroEquipmentEnchant>(equipment.ZovurariData.Lock()->ID());
    packet->Request->part = equipment.TableData->equip_part;
    packet->Request->enchant_type = _choice->Enchant->enchant_type;
    packet->Request->enchant_id = _choice->Enchant->id;
    packet->Request->items = _choice->ToItems();
    // Set before the packet goes out, so that the character is already noted when the answer
    // comes.
    GameAnalyticsManager::Instance()->EquipmentCharacterID = packet->HeroId;
    SendMessage(Request_Net_Packet, packet);
}

void UICharacterInfo_Equipment_Button_EnchantItem::UpdateInfo() {
    MaterialItemButton::UpdateInfo();
    Disable->SetActive(!IsUsable());
}

bool UICharacterInfo_Equipment_Button_EnchantItem::IsUsable() const {
    // An enchant that is already on the piece takes no materials.
    return MaterialItemButton::IsUsable() && !_choice->IsApplied();
}

void UICharacterInfo_Equipment_Button_EnchantApply::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    // The base class has handled the message by now, so this has the last word on Disable.
    MaterialTryButton::OnMessage(msgID, sender, data);
    // After a failure the button invites another try.
    if (msgID == Event_EnhanceDirection_End) Disable->SetActive(_choice->IsApplied());
}
