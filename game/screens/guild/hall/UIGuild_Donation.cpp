/*
 * Shows the kinds of donation with their price and return, and sends the one that is clicked. The
 * window takes the kinds from the table and hands each, with the player, to the row of the same
 * index. A row lets its button be pressed according to the player's balance and the donations left
 * today. Fresh user data runs the whole fill again, so count and buttons keep in step.
 */
#include "game/screens/guild/hall/UIGuild_Donation.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/screens/guild/GuildParts.h"
#include "game/tables/GuildTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

// The server counts donations under this type.
constexpr Type_Achievement Donations = Type_Achievement::Max;

int CountDonationsLeft(const Ref<Data_User>& user) {
    const int limit = GameDefine::Instance()->ServerSetting->guild_daily_donation_limit;
    // With a limit of 3 and 1 donation made, 2 are left. Should the count exceed the limit, the
    // result stays at 0.
    return std::max(limit - user->GetAchievementInfo(int(Donations))->daily, 0);
}

} // namespace

void UIGuild_Donation::SetUserData(const Ref<Data_User>&) {
    SetDonationInfo();
}

void UIGuild_Donation::UpdateUserData(const Ref<Data_User>&) {
    SetDonationInfo();
}

void UIGuild_Donation::SetDonationInfo() {
    TMP_Count->SetText(Format(TextManager::GetText("ui_left_donation_count"), CountDonationsLeft(_userData)));
    const auto kinds = Table_Manager::Instance()->GetDataList<Table_Guild_donation>();
    // The shorter of the two sets the end; rows beyond the last kind are left as they are.
    for (int index = 0; index < std::min(kinds.Count(), Items.Count()); ++index)
        Items[index]->SetDonationInfo(kinds[index], _userData);
}

void UIGuild_Donation_Item::AddMessageListener() {
    MessageListener::AddMessageListener();
    Button_Donation->Clicked.Add(this, &UIGuild_Donation_Item::OnClcikDonation);
}

void UIGuild_Donation_Item::SetDonationInfo(const Ref<Table_Guild_donation>& info, const Ref<Data_User>& user) {
    _info = info;
    Slot_CostItem->Set(info->donation_item, info->donation_item_id, 0);
    TMP_Cost->SetText(GameUtil::ToNumberText(info->donation_item_count));
    TMP_GuildCoin->SetText(GameUtil::ToNumberText(info->reward_guildcoin));
    TMP_GuildExp->SetText(GameUtil::ToNumberText(info->reward_guildexp));

    // The balance is compared for gold and diamonds alone. With any other cost the button and Dim
    // keep their present state.
    if (info->donation_item != ID_Currency::Gold && info->donation_item != ID_Currency::Diamond) return;
    const int held = user->GetCurrentcyCount(info->donation_item, 0);
    // A balance equal to the price is enough, but one donation must also be left: 500 held for a
    // price of 500 fails once the day's limit is used up.
    Button_Donation->Interactable = held >= info->donation_item_count && CountDonationsLeft(user) > 0;
    Dim->SetActive(!Button_Donation->Interactable);
}

void UIGuild_Donation_Item::OnClcikDonation() {
    // There is no id to send until SetDonationInfo has run.
    if (!_info) return;
    PlayGuildClick();
    _donation->Send(New<Network::Packet_GuildDonation>(_info->donation_id));
}
