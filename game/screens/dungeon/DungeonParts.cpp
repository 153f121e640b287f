/*
 * Fills the dungeon screen's small parts from the player's data and from messages. A tab button
 * announces its ladder with a message, which the background answers by changing its picture and
 * the main screen by opening the list. The popup works by itself: it sends a request to use one
 * charge item and closes when that is done.
 */
#include "game/screens/dungeon/DungeonParts.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/dungeon/UIAstroneDungeon_List.h"
#include "game/tables/StageTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIAstroneDungeon_BackGround::AwakeImpl() {
    MessageListener::AwakeImpl();
    // The order is a contract with the tab numbers that OnMessage uses as indexes. Behind a single
    // picture from the template, mine gets index 1, gold_room 2 and fountain 3.
    for (const char* name : {"mine", "gold_room", "fountain"})
        Sprits_Astrone.Add(ResourceLoad::GetStoryBackgroundImage(name));
    _image_Back = GetComponent<Image>();
    _image_Back->Sprite = Sprits_Astrone.First();
}

void UIAstroneDungeon_BackGround::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_AstroneDungeon_ChangedTap, Event_AstroneDungeon_ChangedTap_Immedi, Event_AstroneDungeon_Lobby});
}

void UIAstroneDungeon_BackGround::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A message without a number counts as 0 and brings back the first picture. An index outside
    // the list leaves the picture as it is.
    const int tab = data.As<int>().value_or(0);
    if (Sprits_Astrone.HasIndex(tab)) _image_Back->Sprite = Sprits_Astrone[tab];
    if (msgID == Event_AstroneDungeon_ChangedTap_Immedi) _image_Back->SetColor(Color::White);
}

void UIAstroneDungeon_Button_Tab::SetUserData(const Ref<Data_User>& userData) {
    const Ref<Table_Stage> next = UIAstroneDungeon_List::GetNextStage(TapIndex, userData);
    // The last four digits of the stage's id are shown as the floor: 30012 gives 12. With no next
    // stage the label is emptied.
    CurrentFloor->SetText(next ? Format(TextManager::GetText("ui_dailydungeon_location"), next->id % 10000) : "");
}

void UIAstroneDungeon_Button_Tab::OnClickImpl() {
    SendMessage(Event_AstroneDungeon_ChangedTap, TapIndex);
}

void UIAstroneDungeon_KeyCount::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UIAstroneDungeon_KeyCount::UpdateUserData(const Ref<Data_User>& userData) {
    TMP_Count->SetText(GameUtil::ToNumberText(userData->GetItemCount(ID_Item::Astron_TicketCharge)));
}

void UIAstroneDungeon_Popup::AwakeImpl() {
    UIBase::AwakeImpl();
    ButtonOK->Clicked.Add(this, &UIAstroneDungeon_Popup::OnClickOK);
    ButtonCancle->Clicked.Add(this, &UIAstroneDungeon_Popup::OnClickCancel);
}

void UIAstroneDungeon_Popup::SetUserData(const Ref<Data_User>& userData) {
    TMP_Amount->SetText(
        Format(TextManager::GetText("ui_astrone_token"), userData->GetItemCount(ID_Item::Astron_TicketCharge)));
}

void UIAstroneDungeon_Popup::OnClickOK() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const auto packet = New<Network::Packet_ItemUse>(ID_Item::Astron_TicketCharge);
    packet->Request->quantity = 1;
    // Disabled until the request is settled, so that a second press cannot spend another charge.
    // Success closes the popup; the other callback enables the button again.
    ButtonOK->SetEnabled(false);
    const Callback<void()> close(this, [] {
        CloseScreen();
        ShowToast(TextManager::GetText("ui_astron_chargecomplete"), Timing::AtOnce);
    });
    _charge->Send(packet, close, {this, [this] { ButtonOK->SetEnabled(true); }});
}

void UIAstroneDungeon_Popup::OnClickCancel() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    CloseScreen();
}
