/*
 * Asks for the list of gifts at each moment when it may have changed, and leaves the answer to
 * `UIMailMessageList`, which builds the rows from it. The button for receiving all works apart
 * from the window: it takes its look from the gift count in the user data, and from an event that
 * switches it off.
 */
#include "game/screens/mail/UIMailWindow.h"

#include "game/net/packets/MailPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/figures/UICommonSpeechNPC.h"

using enum MessageID;

void UIMailWindow::OnFirstFrame() {
    NPCIllust->SetIllustraion("erel", false, false, false);
}

void UIMailWindow::OnEnable() {
    NPC->SetNPCAction();
}

void UIMailWindow::OnFocus(bool focused) {
    if (focused) RequestMails();
}

void UIMailWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UIMailWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // The test for the packet's type matters: the gift list's own answer arrives here too, and
    // reacting to it would ask for the list again without end.
    if (msgID == Response_Net_Packet && data.As<Network::Packet_UserCheckDaily>()) RequestMails();
}

void UIMailWindow::SetUserData(const Ref<Data_User>&) {
    RequestMails();
}

void UIMailWindow::RequestMails() {
    SendMessage(Request_Net_Packet, New<Network::Packet_GiftList>());
}

void UIMail_Button_AllReceive::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Post_AllReceive);
}

void UIMail_Button_AllReceive::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // The button goes dark without waiting for a new count. The next user data sets it again from
    // `GiftCount`.
    if (msgID == Event_Post_AllReceive) ShowEnabled(false);
}

void UIMail_Button_AllReceive::UpdateUserData(const Ref<Data_User>& userData) {
    ShowEnabled(userData->GiftCount > 0);
}

void UIMail_Button_AllReceive::ShowEnabled(bool isEnabled) {
    Enable->SetActive(isEnabled);
    Disable->SetActive(!isEnabled);
}
