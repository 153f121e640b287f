/*
 * Keeps a row for each mail and receives mails singly or all in one run. Both kinds of answer come
 * through `OnAnswer`: a gift list rebuilds the rows, while a received gift removes its row and
 * adds to the rewards gathered so far. A run queues the ids and sends one request at a time, with
 * each success or failure starting the next. `_allReceiveMode` marks the run and holds back the
 * dialog until the queue is empty.
 */
#include "game/screens/mail/UIMailMessageList.h"

#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/MailPackets.h"
#include "game/player/OrDefault.h"
#include "game/screens/mail/UIMailMessage.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

void UIMailMessageList::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    // A run that is cut off here does not reach its end, where the error popups are switched on
    // again.
    if (_allReceiveMode) SendMessageImmediate(Call_Net_Error_PopupEnable, true);
}

void UIMailMessageList::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_Net_Packet, Call_Post_AllReceive, Event_Post_Expire});
}

void UIMailMessageList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Response_Net_Packet: return OnAnswer(data);
    case Call_Post_AllReceive: return ReceiveAll();
    case Event_Post_Expire:
        if (const auto mail = data.As<UIMailMessage>()) RemoveMessage(mail->MailID);
        break;
    default: break;
    }
}

void UIMailMessageList::OnAnswer(const Any& answer) {
    if (const auto list = answer.As<Network::Packet_GiftList>()) {
        RemoveAllMessage();
        for (const Ref<Network::GiftInfo>& gift : list->Response->gifts) CreateMessage(gift);
    }
    const auto received = answer.As<Network::Packet_GiftReceive>();
    if (!received) return;
    RemoveMessage(received->Response->deleted_gift_id);
    // The first answer creates the message and later ones add to it, so a whole run ends up in one
    // dialog.
    _rewardMsg = OrDefault(_rewardMsg);
    for (const Ref<Network::RewardInfo>& reward : received->Response->rewards)
        _rewardMsg->AddRewardInfo(reward->type, reward->id, reward->amount, false);
    if (!_allReceiveMode) ShowOutcome();
}

void UIMailMessageList::CreateMessage(const Ref<Network::GiftInfo>& giftInfo) {
    const auto mail = Instantiate<UIMailMessage>(MailMessageObject, MailListContent->GetGameObject());
    mail->Set(giftInfo);
    _mailList.Add(mail);
    FitToRows();
}

void UIMailMessageList::RemoveAllMessage() {
    for (const Ref<UIMailMessage>& mail : _mailList) mail->GetGameObject()->Destroy();
    _mailList.Clear();
    FitToRows();
}

void UIMailMessageList::RemoveMessage(const String& mailID) {
    // This comes before the search for the row, so the id leaves the queue even if no row has it.
    // A mail received on its own during a run is then not asked for again.
    _receiveMailList.Remove(mailID);
    const auto mail = _mailList.Find([&](const Ref<UIMailMessage>& row) { return row->MailID == mailID; });
    if (!mail) return;
    _mailList.Remove(mail);
    mail->GetGameObject()->Destroy();
    FitToRows();
}

void UIMailMessageList::FitToRows() {
    // Three rows make the content 360 high.
    MailListContent->SetHeight(MailBoxHeight * _mailList.Count());
    NoMail->SetActive(_mailList.IsEmpty());
}

void UIMailMessageList::ReceiveAll() {
    // A second press during a run would queue the waiting ids again.
    if (_allReceiveMode) return;
    const List<String> expired;
    for (const Ref<UIMailMessage>& mail : _mailList) (mail->IsExpire() ? expired : _receiveMailList).Add(mail->MailID);
    if (_receiveMailList.IsEmpty()) return;

    // The ids were gathered first because `RemoveMessage` changes `_mailList`, which the loop
    // above walks through.
    for (const String& mailID : expired) RemoveMessage(mailID);
    _allReceiveMode = true;
    ReceiveRequestMailList();
}

void UIMailMessageList::ReceiveRequestMailList() {
    // With two mails queued, the first two calls each send a request, and the third finds the
    // queue empty and ends the run.
    if (_receiveMailList.IsEmpty()) {
        _allReceiveMode = false;
        ShowOutcome();
        return SendMessage(Call_Net_Error_PopupEnable, true);
    }

    // It leaves the queue now, so that it is asked for once, whatever the answer.
    const auto packet = New<Network::Packet_GiftReceive>(_receiveMailList.First());
    _receiveMailList.RemoveAt(0);
    // During a run a failure must not open its own popup. `OnReceiveFailed` keeps the first one
    // for the end instead.
    SendMessageImmediate(Call_Net_Error_PopupEnable, false);
    _request->Send(packet, {this, &UIMailMessageList::ReceiveRequestMailList},
                   {this, [this, packet] { OnReceiveFailed(packet); }}, Timing::AtOnce);
}

void UIMailMessageList::OnReceiveFailed(const Ref<Network::Packet_GiftReceive>& packet) {
    // Later failures are dropped, and the run goes on with the next mail. The row of a failed mail
    // stays in the list.
    if (!_errorPacket) _errorPacket = packet;
    ReceiveRequestMailList();
}

void UIMailMessageList::ShowOutcome() {
    // Both are taken out and cleared before anything is shown, so the next dialog starts from
    // nothing. Rewards come first: if four mails bring rewards and one fails, only the rewards are
    // shown. The error appears when there are no rewards at all.
    const Ref<Msg_Popup_Reward> rewards = std::exchange(_rewardMsg, nullptr);
    const Ref<Network::Packet_Base> failure = std::exchange(_errorPacket, nullptr);
    if (rewards && !rewards->Rewards.IsEmpty()) SendMessageImmediate(Call_Popup_ShowDialog_Reward, rewards);
    else if (failure && !failure->Error.IsEmpty()) ShowErrorDialog(failure->Error, failure->ResponseCode);
}
