#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/ui/base/PendingRequest.h"

class Button;
class Label;
class ReminingTimeChecker;
class UICommonRewardSlot;

namespace Network {
class GiftInfo;
}

/// One mail.
class UIMailMessage : public MessageListener {
public:
    List<Ref<UICommonRewardSlot>> RewardInfos; // further rewards are not shown
    Ref<Label> Title;
    Ref<Label> Content;
    Ref<Label> TimeRemaining;
    Ref<Button> ReceiveButton;
    Ref<GameObject> MailReceive1; // the button's face for a mail with rewards
    Ref<GameObject> MailReceive2; // and for one without
    String MailID;

    void Set(const Ref<Network::GiftInfo>& giftInfo);
    /// The time that was left when the mail came; it does not count down.
    void UpdateText();
    bool IsExpire() const;
    void OnClick();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Network::GiftInfo> _giftInfo;
    Ref<ReminingTimeChecker> _reminingTime;
    Ref<PendingRequest> _request = New<PendingRequest>();
};
