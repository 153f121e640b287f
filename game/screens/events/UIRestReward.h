#pragma once

#include "game/screens/missions/RewardClaim.h"
#include "game/ui/base/UIBase.h"

class Button;
class Label;
class UICommonRewardSlot;
class UIRestReward_Reward;

/// The welcome for a player who has been away: hearts, and one more gift of the player's choice.
class UIRestReward : public UIBase {
public:
    enum class RewardTag { Active, Gold, Ticket, Piece };

    Ref<Label> TMP_RestDays;
    Ref<UIRestReward_Reward> DefaultReward;
    List<Ref<UIRestReward_Reward>> SelectRewards; // gold, tickets, pieces

    /// Does nothing while another choice is on its way.
    void Choose(RewardTag tag);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void CoverChoices();

    Ref<RewardClaim> _claim = New<RewardClaim>();
};

class UIRestReward_Reward : public MessageListener {
public:
    Ref<Button> ButtonReward; // may be none
    Ref<UICommonRewardSlot> Slot;
    Ref<Label> TMP_RewardName;
    Ref<GameObject> Disable; // covers it once the choice is made; may be none

    void Set(UIRestReward::RewardTag tag, int count);

protected:
    void AwakeImpl() override;

private:
    void OnClickReward();

    UIRestReward::RewardTag _tag = UIRestReward::RewardTag::Active;
};
