/*
 * Rebuilds its list of reward slots from the message that brings the rewards, and sets whether the
 * list can be scrolled.
 */
#include "game/ui/popups/UIRewardInfo.h"

#include "engine/ui/ScrollView.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

void UIRewardInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_RewardInfo_Info);
}

void UIRewardInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto info = data.As<Msg_RewardInfo>();
    if (msgID != MessageID::Event_RewardInfo_Info || !info) return;

    // 18 rewards keep the list still, 19 let it scroll.
    ScrollView->Vertical = info->Rewards.Count() > ScrollLockCount;
    // The old slots go first, or a second message would add to the first one's list.
    Items->DestroyChildren();
    for (const Ref<Msg_RewardInfo::Reward>& reward : info->Rewards)
        Instantiate<UICommonRewardSlot>(Slot, Items)->Set(reward->Type, reward->ID, reward->Count);
    ScrollView->SetVerticalPosition(1);
}
