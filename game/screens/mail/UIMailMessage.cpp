/*
 * Fills one row of the mail box from a gift, words its remaining time in the current language and,
 * on a click, either asks for the gift or reports the mail as expired. `Set` has to come first,
 * since it stores the gift for the text and the checker for the expiry. Before that, `UpdateText`
 * does nothing and `IsExpire` is false.
 */
#include "game/screens/mail/UIMailMessage.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/net/packets/MailPackets.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

constexpr int Hour = 3600;
constexpr int Day = 24 * Hour;

// Parts of an hour are dropped: 93600 seconds give 1 day and 2 hours. Exactly 86400 is not more
// than a day and gives 24 hours. Less than an hour, even zero or below, gives 1.
String ToLifetimeText(int seconds) {
    if (seconds > Day) return Format(TextManager::GetText("ui_time_day_hour"), seconds / Day, seconds % Day / Hour);
    return Format(TextManager::GetText("ui_time_hour"), std::max(seconds / Hour, 1));
}

} // namespace

void UIMailMessage::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_TextManager_ChangedLanguage);
}

void UIMailMessage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Event_TextManager_ChangedLanguage) UpdateText();
}

void UIMailMessage::Set(const Ref<Network::GiftInfo>& giftInfo) {
    _giftInfo = giftInfo;
    _reminingTime = New<ReminingTimeChecker>(0, 1, 1, 0, giftInfo->expires);
    MailID = giftInfo->_id;
    Title->SetText(giftInfo->subject);
    Content->SetText(giftInfo->content);
    UpdateText();

    const List<Ref<Network::RewardInfo>> rewards = giftInfo->rewards;
    // The loop runs over the slots and not the rewards, so that slots without a reward are hidden:
    // of four slots, two rewards leave 2 and 3 switched off.
    for (int index = 0; index < RewardInfos.Count(); ++index) {
        RewardInfos[index]->GetGameObject()->SetActive(rewards.HasIndex(index));
        if (rewards.HasIndex(index))
            RewardInfos[index]->Set(rewards[index]->type, rewards[index]->id, rewards[index]->amount);
    }
    MailReceive1->SetActive(!rewards.IsEmpty());
    MailReceive2->SetActive(rewards.IsEmpty());
}

void UIMailMessage::UpdateText() {
    if (!_giftInfo) return;
    TimeRemaining->SetText(
        Format("{0} {1}", TextManager::GetText("ui_time_remaining"), ToLifetimeText(_giftInfo->expires)));
}

bool UIMailMessage::IsExpire() const {
    // Asks the checker and not the text, which says at least one hour however little is left.
    return _reminingTime && _reminingTime->Value() == 1;
}

void UIMailMessage::OnClick() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // `UIMailMessageList` hears both outcomes: it removes the row on the event, and takes the gift
    // from the net answer, so no callback is passed here.
    if (IsExpire()) SendMessage(Event_Post_Expire, this);
    else _request->Send(New<Network::Packet_GiftReceive>(MailID), nullptr);
}
