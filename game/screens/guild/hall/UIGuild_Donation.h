/*
 * Declares the donation window and its rows. The window fills the rows from the table, and each
 * row sends its own donation.
 */
#pragma once

#include "game/screens/missions/RewardClaim.h"
#include "game/ui/base/UIBase.h"

class Button;
class Label;
class Table_Guild_donation;
class UICommonRewardSlot;

/// One kind of donation: what it costs, and what the guild and the giver get for it.
class UIGuild_Donation_Item : public MessageListener {
public:
    Ref<Label> TMP_Cost;
    Ref<Label> TMP_GuildExp;
    Ref<Label> TMP_GuildCoin;
    Ref<UICommonRewardSlot> Slot_CostItem;
    // Shown exactly when SetDonationInfo turns the button off.
    Ref<GameObject> Dim;
    Ref<Button> Button_Donation;

    void SetDonationInfo(const Ref<Table_Guild_donation>& info, const Ref<Data_User>& user);
    void OnClcikDonation();

protected:
    void AddMessageListener() override;

private:
    // Null until SetDonationInfo; its donation_id is what a click sends.
    Ref<Table_Guild_donation> _info;
    Ref<RewardClaim> _donation = New<RewardClaim>();
};

// Refills its rows whenever the user data is set or updated.
class UIGuild_Donation : public UIBase {
public:
    Ref<Label> TMP_Count;
    List<Ref<UIGuild_Donation_Item>> Items;

    void SetDonationInfo();

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};
