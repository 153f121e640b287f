/*
 * Welcomes back a player with a fixed gift and a choice of one among three. The number of days
 * away picks a row of the offer table, and its counts fill the four rewards. A tap on an uncovered
 * choice goes up to the screen, which sends the claim and has the choices covered through a
 * callback. The screen closes when the reward dialog does.
 */
#include "game/screens/events/UIRestReward.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/RewardPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/AccountTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

// Longer absences are offered the same as this many days.
constexpr int MostDaysCounted = 15;

/// The kind and id of each `RewardTag`.
constexpr std::pair<int, int> GoodsByTag[] = {
    {ID_Currency::Heart, 0},
    {ID_Currency::Gold, 0},
    {ID_Currency::PvPTicket, 0},
    {ID_Currency::Item, ID_Item::EtherPiece},
};

} // namespace

void UIRestReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_Popup_CloseRewardDialog);
}

void UIRestReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Reacts to the dialog's closing rather than to the claim, so the player sees the reward
    // before the screen goes.
    if (msgID == MessageID::Event_Popup_CloseRewardDialog) CloseScreen();
}

void UIRestReward::SetUserData(const Ref<Data_User>& userData) {
    const auto offers = Table_Manager::Instance()->GetDataList<Table_Rest_reward>();
    // An empty table would give the clamp below an upper bound of 0 under its lower bound of 1,
    // which std::clamp does not allow.
    if (offers.IsEmpty()) return;
    const int days = userData->WelcomeBackReward;
    TMP_RestDays->SetText(Format(TextManager::GetText("ui_rest_days"), days));

    // Row 0 is for one day. With 20 rows, 40 days away gives row 14 and 0 days gives row 0; with
    // 10 rows, 12 days gives row 9. The label above still shows the unclamped days.
    const auto offer = offers[std::clamp(days, 1, std::min(MostDaysCounted, offers.Count())) - 1];
    DefaultReward->Set(RewardTag::Active, offer->stamina_count);
    // The order of the choices is fixed here, and the list must hold at least three.
    SelectRewards[0]->Set(RewardTag::Gold, offer->gold_count);
    SelectRewards[1]->Set(RewardTag::Ticket, offer->pvpticket_count);
    SelectRewards[2]->Set(RewardTag::Piece, offer->ether_chip_count);
}

void UIRestReward::Choose(RewardTag tag) {
    const auto packet = New<Network::Packet_UserWalcomBackReward>();
    // The tag's number is what the server receives: 1 for gold, 2 for tickets, 3 for pieces.
    // Reordering the enum would change the request.
    packet->Request->select = int(tag);
    _claim->Send(packet, {this, &UIRestReward::CoverChoices});
}

void UIRestReward::CoverChoices() {
    for (const Ref<UIRestReward_Reward>& choice : SelectRewards)
        if (choice->Disable) choice->Disable->SetActive(true);
}

void UIRestReward_Reward::AwakeImpl() {
    MessageListener::AwakeImpl();
    if (Disable) Disable->SetActive(false);
    if (ButtonReward) ButtonReward->Clicked.Add(this, &UIRestReward_Reward::OnClickReward);
}

void UIRestReward_Reward::Set(UIRestReward::RewardTag tag, int count) {
    _tag = tag;
    // The tag serves as an index, so GoodsByTag must keep the order of RewardTag.
    const auto [kind, id] = GoodsByTag[int(tag)];
    Slot->Set(kind, id, count);
    TMP_RewardName->SetText(GameUtil::GetRewardName(kind, id));
}

void UIRestReward_Reward::OnClickReward() {
    // A covered choice no longer answers taps. One without a cover always passes them on, and
    // Choose has to hold back repeats.
    if (!Disable || !Disable->IsActive()) GetComponentInParent<UIRestReward>()->Choose(_tag);
}
