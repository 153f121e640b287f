/*
 * Runs the hall of the joined guild. SetUserInfo and SetGuildData supply the player and the guild,
 * which are passed on to the missions, the daily rewards and the history. After that, messages
 * keep the hall current: donations and new exp totals are written into the shared Data_Guild and
 * announced to other listeners. Other messages open the info, shop and request windows, which
 * receive the same guild object.
 */
#include "game/screens/guild/hall/UIGuild_JoinedWIndow.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/screens/guild/GuildParts.h"
#include "game/screens/guild/hall/GuildMissions.h"
#include "game/screens/guild/hall/UIGuild_ListHistory.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

// One reward in the preview. A count left at 0 names the kind without an amount.
struct Prize {
    int type;
    int id = 0;
    int count = 0;
};

void OpenPreview(std::initializer_list<Prize> prizes) {
    const auto preview = New<Msg_RewardInfo>();
    for (const Prize& prize : prizes) preview->Add(prize.type, prize.id, prize.count);
    OpenPopup(WindowUIName::RewardInfo, {{Event_RewardInfo_Info, preview}});
}

} // namespace

void UIGuild_JoinedWIndow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_Net_Packet, Event_Net_UpdateGuildTotalExp, Event_Guild_Popup, Call_Tutorial_Guild_ShowInfo,
                 Call_Guild_Shop, Call_Guild_Request});
    ButtonGuildInfo->Clicked.Add(this, &UIGuild_JoinedWIndow::OnClickGuildInfo);
}

void UIGuild_JoinedWIndow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // While the hall is hidden or has no guild, messages are dropped, except that a call for the
    // shop is remembered for SetGuildData.
    if (!GetGameObject()->IsActive() || !_dataGuild) {
        // With |= a later message of another kind does not wipe out a call already noted.
        _shopIsDue |= msgID == Call_Guild_Shop;
        return;
    }
    switch (msgID) {
    case Response_Net_Packet:
        // The message carries packets of many kinds; As gives null for those that are not
        // donations.
        if (const auto donation = data.As<Network::Packet_GuildDonation>()) OnDonated(donation->Response->guild_exp);
        break;
    case Event_Guild_Popup:
        if (const auto guild = data.As<Data_Guild>()) SetGuildInfo(guild);
        break;
    // Without a number in the message the known total is used, which merely redraws the hall.
    case Event_Net_UpdateGuildTotalExp: return OnTotalExp(data.As<int>().value_or(_dataGuild->TotalExp));
    case Call_Tutorial_Guild_ShowInfo: return OpenInfo();
    case Call_Guild_Shop: return OpenShop();
    case Call_Guild_Request: return OpenScreen(WindowUIName::GuildRequest, {{Event_Guild_Request_Enter, _dataGuild}});
    default: break;
    }
}

void UIGuild_JoinedWIndow::SetUserInfo(const Ref<Data_User>& userData) {
    _userData = userData;
    MissionList->SetUserInfo(userData);
    PublicMission->SetUserInfo(userData);
    HistoryList->SetUserInfo(userData);
}

void UIGuild_JoinedWIndow::SetGuildData(const Ref<Data_Guild>& guild) {
    SetGuildInfo(guild);
    // The guild is set first because OpenShop passes it on. The exchange reads and clears the flag
    // in one step, so one call opens the shop once.
    if (std::exchange(_shopIsDue, false)) OpenShop();
}

// The guild must not be null. This also refills the mission list, but leaves a waiting call for
// the shop alone.
void UIGuild_JoinedWIndow::SetGuildInfo(const Ref<Data_Guild>& guild) {
    _dataGuild = guild;
    GuildName->SetText(guild->Name);
    GuildNotice->SetText(guild->Notice);
    GuildLevel->SetText(Format("Lv<size=+6>{0}", guild->Level()));
    ShowGuildExp(guild, GuildExp, ExpProgress);
    MissionList->SetMissionList();
}

void UIGuild_JoinedWIndow::OnDonated(int contribution) {
    // The exp from the server's answer replaces the member's value and is not added to it. If the
    // player is not among the members, only the message is sent.
    if (const auto member = _dataGuild->GetMemberData(_userData->UserId())) member->SetGuildExp(contribution);
    SendMessage(Event_Guild_Donation);
}

void UIGuild_JoinedWIndow::OnTotalExp(int totalExp) {
    _dataGuild->SetTotalExp(totalExp);
    // A copy of the reference is passed because SetGuildInfo assigns to _dataGuild while still
    // reading its parameter.
    SetGuildInfo(Ref(_dataGuild));
    // OnMessage answers this same message with SetGuildInfo, which does not send it again, so it
    // cannot go round in circles.
    SendMessage(Event_Guild_Popup, _dataGuild);
}

void UIGuild_JoinedWIndow::OnClickGuildInfo() {
    using Analytics = GameAnalyticsManager;
    // Recorded for a click only; the tutorial's message goes straight to OpenInfo.
    Analytics::Instance()->DesignEvent(Analytics::Event1::Guild, Analytics::Event2::Infomation, "On");
    PlayGuildClick();
    OpenInfo();
}

void UIGuild_JoinedWIndow::OpenInfo() {
    OpenPopup(WindowUIName::InfoGuild, {{Event_Guild_Popup, _dataGuild}});
}

void UIGuild_JoinedWIndow::OpenShop() {
    OpenPopup(WindowUIName::ShopPopup, {{Event_Shop_Popup_Set_Type, UIShopWindow_Trade_ListCommon_TradeType::Guild},
                                        {Event_Shop_Popup_Set_Guild, _dataGuild}});
}

void UIGuild_Button_AttendanceRewardInfo::OnClickImpl() {
    // No amounts are given, so each prize goes out with a count of 0.
    OpenPreview({{ID_Currency::Diamond}, {ID_Currency::Gold}, {ID_Currency::GuildCoin}});
}

void UIGuild_Button_PersonalRewardInfo::OnClickImpl() {
    // A currency needs no id and passes 0; the item is told by its id, here 1001, with a count of
    // 1.
    OpenPreview(
        {{ID_Currency::Gold, 0, Gold}, {ID_Currency::Heart, 0, Heart}, {ID_Currency::Item, Potion, PotionCount}});
}
