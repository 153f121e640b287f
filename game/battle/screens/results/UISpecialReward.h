#pragma once

#include "game/ui/base/UIBase.h"

class Msg_Popup_Reward;
class UICommonRewardSlot;

/// Presents the rare rewards of a victory.
class UISpecialReward : public UIBase {
public:
    List<Ref<UICommonRewardSlot>> RewardSlots;

    /// The opening clip must call it: the input is locked until then.
    void EndedShowAnimation();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowRewards();

    Ref<Msg_Popup_Reward> _rewardMsg;
};
