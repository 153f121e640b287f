/*
 * Deals the rare rewards into their slots once the opening clip has ended. The message with the
 * rewards locks the input and is kept; the end of the clip starts a short delay on the real clock,
 * after which the input is released and the slots are filled.
 */
#include "game/battle/screens/results/UISpecialReward.h"

#include "game/core/messages/Msg_Popup.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

constexpr float RewardDelay = 0.1f;

} // namespace

void UISpecialReward::AwakeImpl() {
    UIBase::AwakeImpl();
    for (const Ref<UICommonRewardSlot>& slot : RewardSlots) slot->GetGameObject()->SetActive(false);
}

void UISpecialReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_SpecialReward_Infos);
}

void UISpecialReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_SpecialReward_Infos) return;
    SendMessage(MessageID::Call_InputEvent_Lock);
    _rewardMsg = data.As<Msg_Popup_Reward>();
}

void UISpecialReward::EndedShowAnimation() {
    After(this, RewardDelay, Clock::Real, &UISpecialReward::ShowRewards);
}

void UISpecialReward::ShowRewards() {
    // Comes before the check, so that the input is released even if the message held no rewards.
    SendMessage(MessageID::Call_InputEvent_Unlock);
    if (!_rewardMsg) return;
    // Six rewards on four slots fill slots 0 to 3, and the last two are not shown.
    for (int index = 0; index < std::min(_rewardMsg->Rewards.Count(), RewardSlots.Count()); ++index) {
        const auto reward = _rewardMsg->Rewards[index];
        RewardSlots[index]->Set(reward->Currency, reward->ItemID, reward->Count);
        RewardSlots[index]->PlayAnimation(index, UICommonRewardSlot::Type_FxGrade::Epic);
    }
}
