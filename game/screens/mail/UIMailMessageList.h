#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class Button;
class Msg_Popup_Reward;
class UIMailMessage;

namespace Network {
class GiftInfo;
class Packet_GiftReceive;
} // namespace Network

/// The rows of the mail box, and the receiving of one mail or all of them.
class UIMailMessageList : public UIBase {
public:
    static constexpr float MailBoxHeight = 120;

    Template MailMessageObject;
    Ref<Transform> MailListContent;
    Ref<Button> MailListAllReceiveButton; // not used
    Ref<GameObject> NoMail;               // shown when the box is empty

    void CreateMessage(const Ref<Network::GiftInfo>& giftInfo);
    void RemoveAllMessage();
    /// The next step of receiving all: one more request, or the end with a single dialog.
    void ReceiveRequestMailList();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnAnswer(const Any& answer);
    void RemoveMessage(const String& mailID);
    void FitToRows();
    void ReceiveAll();
    void OnReceiveFailed(const Ref<Network::Packet_GiftReceive>& packet);
    void ShowOutcome();

    List<Ref<UIMailMessage>> _mailList;
    Ref<Msg_Popup_Reward> _rewardMsg; // what the next dialog shows; none while nothing has come

    bool _allReceiveMode = false;
    List<String> _receiveMailList;          // ids, since a new list of mails replaces the rows
    Ref<Network::Packet_Base> _errorPacket; // the first that has failed
    Ref<PendingRequest> _request = New<PendingRequest>();
};
