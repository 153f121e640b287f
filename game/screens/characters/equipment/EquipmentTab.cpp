/*
 * Drives the equipment tab: it selects a piece, draws the slots and the enchant names, and sends
 * the request to enhance. An announced character becomes a selection of its first slot, and the
 * click message then carries the selected piece to the controls here, which each keep their own
 * reference. The slots and the enchant panel reach the character through the piece's link to its
 * owner. An attempt starts with a begin message, and leads either to the result's direction or, on
 * failure of the request, to the end message.
 */
#include "game/screens/characters/equipment/EquipmentTab.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/screens/characters/equipment/UIEnhanceDirection.h"
#include "game/tables/EquipmentTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterInfo_Equipment::AddMessageListener() {
    MaterialView::AddMessageListener();
    AddListener({Event_CharacterInfo_ZovurariData, Event_CharacterInfo_SetZovurariData});
}

void UICharacterInfo_Equipment::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MaterialView::OnMessage(msgID, sender, data);
    // A character announced again also puts the selection back on the first slot.
    if (const auto character = data.As<Data_Character_Zovurari>())
        SendMessageImmediate(Event_CharacterInfo_Equipment_Click_Equipment,
                             character->GetEquipment(Data_Character_Zovurari::EquipmentSlot0));
}

void UICharacterInfo_Equipment::UpdateInfo() {
    EquipmentName->SetText(_choice->Equipment->Name());
}

void UICharacterInfo_Equipment::OnTried() {
    // Its own reference, as another piece may be selected before the answer comes; the result must
    // show the piece that was sent.
    const Ref<Data_Equipment> equipment = _choice->Equipment;
    const auto packet = New<Network::Packet_HeroEquipment>(equipment->ZovurariData.Lock()->ID());
    packet->Request->index = equipment->Slot;
    packet->Request->items = _choice->ToItems();

    GameAnalyticsManager::Instance()->EquipmentCharacterID = packet->HeroId;
    // Goes out before the request, so that listeners know of the attempt while the answer is
    // awaited.
    SendMessageImmediate(Event_EnhanceDirection_Begin);
    // Keeps the packet alive until the answer, since the response is read only when this runs.
    const auto showResult = [=] {
        UIEnhanceDirection::Open(Msg_EnhanceDirection::Type::Equipment, equipment, packet->Response->is_success);
    };
    // A failed request opens no result, so the end is announced here; otherwise listeners would
    // stay in the state that the begin message put them in. A refused enhancement is not such a
    // failure: it arrives as an answer with is_success false.
    _request->Send(packet, {this, showResult}, {this, [this] { SendMessageImmediate(Event_EnhanceDirection_End); }});
}

// The slots

Ref<Sprite> UICharacterInfo_Equipment_Slot::IconOf(const Ref<Data_Equipment>& equipment) {
    // Without table data there is no image name to look up, and the caller gets null.
    return equipment->TableData ? ResourceLoad::GetIcon(equipment->TableData->equip_image_name) : nullptr;
}

Ref<Sprite> UICharacterInfo_Equipment_Slot::FrameOf(const Ref<Data_Equipment>& equipment,
                                                    const List<Ref<Sprite>>& frames) {
    const int grade = GameUtil::GetEquipmentImageGradeFromLevel(equipment->Level);
    // Grades above the last frame share it: with 5 frames, grade 0 asks for step 1, and grade 6
    // for step 5 instead of 7.
    return SpriteOfStep(frames, std::min(grade + 1, frames.Count()));
}

void UICharacterInfo_Equipment_Slot::SetInfo(const Ref<Data_Equipment>& equipment) {
    ShowSprite(Icon, IconOf(equipment));
    Level->SetText(Format("+{0}", equipment->Level));
    // A slot may be built without a frame.
    if (Frame) Frame->Sprite = FrameOf(equipment, SlotEquipmentGradeImages);
}

void UICharacterInfo_Equipment_Slot::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_CharacterInfo_Equipment_Click_Equipment, Event_EnhanceDirection_End});
}

void UICharacterInfo_Equipment_Slot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    const auto selected = data.As<Data_Equipment>();
    if (selected) _selectedEquipment = selected;
    // The end of a direction redraws the slot even without a piece in its data, as the level may
    // have changed.
    if (selected || msgID == Event_EnhanceDirection_End) UpdateInfo();
}

void UICharacterInfo_Equipment_Slot::UpdateInfo() {
    if (!_selectedEquipment) return;
    // Each slot takes the piece at its own Index from the selected piece's owner, so selecting a
    // piece of another character changes all the slots.
    _currentEquipment = _selectedEquipment->ZovurariData.Lock()->GetEquipment(Index);
    SetInfo(_currentEquipment);
    Selection->SetActive(_currentEquipment == _selectedEquipment);
}

void UICharacterInfo_Equipment_Slot::OnClickImpl() {
    // The slot does not mark itself; it listens to this message too, and so the old slot loses its
    // mark as the new one gains it.
    if (_currentEquipment) SendMessage(Event_CharacterInfo_Equipment_Click_Equipment, _currentEquipment);
}

// The way to enchanting

void UICharacterInfo_Equipment_Enchant::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_CharacterInfo_Equipment_Click_Equipment);
}

void UICharacterInfo_Equipment_Enchant::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto selected = data.As<Data_Equipment>();
    if (!selected) return;
    _currentEquipment = selected;
    UpdateInfo();
}

void UICharacterInfo_Equipment_Enchant::UpdateUserData(const Ref<Data_User>&) {
    // The player's data may arrive before any piece is selected, and UpdateInfo needs one.
    if (_currentEquipment) UpdateInfo();
}

void UICharacterInfo_Equipment_Enchant::UpdateInfo() {
    constexpr auto Enchanting = Type_OpenAbility_Awake::EquipmentEnchant;
    // Whether enchanting is open depends on the owner, not the piece, so it is asked anew at each
    // drawing.
    const bool open = _currentEquipment->ZovurariData.Lock()->IsEnableAbility(Enchanting);
    Enable->SetActive(open);
    Disable->SetActive(!open);
    Prefix->SetText(_currentEquipment->GetEnchantName(0));
    Suffix->SetText(_currentEquipment->GetEnchantName(1));
    AwakenLimitInfoText->SetText(
        Format(TextManager::GetText("ui_awken_limit_enchant"), GameUtil::GetAwakeFromEnableAbility(Enchanting)));
}

void UICharacterInfo_Equipment_Button_Enchant::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_CharacterInfo_Equipment_Click_Equipment);
}

void UICharacterInfo_Equipment_Button_Enchant::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // Only kept for the next tap; the button draws nothing from it.
    if (const auto selected = data.As<Data_Equipment>()) _currentEquipmentData = selected;
}

void UICharacterInfo_Equipment_Button_Enchant::OnClickImpl() {
    if (!_currentEquipmentData) return;
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Management,
                                                  GameAnalyticsManager::Event2::EnchantScroll, "In");
    // The piece travels with the opening, because the popup's enchant lists and its panel of
    // applied stats take it from this message, not from the tab's click message.
    OpenPopup(WindowUIName::CharacterInfo_EquipmentEnchant,
              {{Call_CharacterInfo_Equipment_SetEnchantWindow, _currentEquipmentData}});
}
