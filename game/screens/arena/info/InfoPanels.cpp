/*
 * Shows the player's own standing and teams beside the opponents. ArenaInfoTeam::UpdateInfo draws
 * what the arenas share and hands the teams to ShowTeams, which each arena draws in its own way.
 * The derived panels decide when their window appears and which packets cause a redraw. The group
 * arena's pages show and hide themselves by the tab message.
 */
#include "game/screens/arena/info/InfoPanels.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvPStanding.h"

using enum MessageID;

void UIPvPInfo::SetUserData(const Ref<Data_User>&) {
    Window->SetActive(true);
}

void ArenaInfoTeam::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_Net_Packet, Event_TextManager_ChangedLanguage});
}

void ArenaInfoTeam::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Packets arrive here too, but the derived classes pick those that matter to them.
    if (msgID == Event_TextManager_ChangedLanguage) UpdateInfo();
}

void ArenaInfoTeam::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void ArenaInfoTeam::UpdateInfo() {
    const auto standing = ArenaTeams::GetStanding(_userData, _pvp3vs3);
    // Before the standing is known, the labels keep what they have.
    if (!standing) return;
    const auto teams = ArenaTeams::OfPlayer(standing);
    ArenaViews::ShowGradeIcon(RankGradeIcon, standing->Grade);
    Rank->SetText(GameUtil::ToRankText(standing->Rank));
    Power->SetText(GameUtil::ToPowerText(ArenaTeams::SumPower(teams)));
    PvPPoint->SetText(GameUtil::ToPvPRatingText(standing->Rating));
    ShowTeams(teams);
}

void UIPvPInfoTeam::AwakeImpl() {
    ArenaInfoTeam::AwakeImpl();
    Window->SetActive(false);
}

void UIPvPInfoTeam::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaInfoTeam::OnMessage(msgID, sender, data);
    // A changed team or a quick game alters what is shown, so both answers cause a redraw.
    if (data.As<Network::Packet_PvP_Teams>() || data.As<Network::Packet_PvP_Quick>()) UpdateInfo();
}

void UIPvPInfoTeam::SetUserData(const Ref<Data_User>&) {
    Window->SetActive(true);
    UpdateInfo();
}

void UIPvPInfoTeam::ShowTeams(const List<Ref<Data_Team_Characters>>& teams) {
    // This arena fields one team, the first of the list.
    ArenaViews::ShowTeam(TeamInfo, teams.First());
}

void UIPvP3vs3InfoTeam::AwakeImpl() {
    ArenaInfoTeam::AwakeImpl();
    Window->SetActive(false);
}

void UIPvP3vs3InfoTeam::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaInfoTeam::OnMessage(msgID, sender, data);
    // The window waits for this answer; user data alone may redraw the panel but doesn't reveal
    // it.
    if (!data.As<Network::Packet_GroupArenaUser>()) return;
    Window->SetActive(true);
    UpdateInfo();
}

void UIPvP3vs3InfoTeam::ShowTeams(const List<Ref<Data_Team_Characters>>& teams) {
    ArenaViews::ShowPortraitOf(Portrait, _userData->ProfileHeroID);
    UserName->SetText(_userData->UserName);
    ArenaViews::ShowTeams(TeamInfos, nullptr, teams);
}

void UIPvP3vs3InfoTap::AwakeImpl() {
    UIBase::AwakeImpl();
    Window->SetActive(false);
}

void UIPvP3vs3InfoTap::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_PvP3vs3_Click_InfoTap);
}

void UIPvP3vs3InfoTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Every page hears the message and compares the tab with its own, so showing one hides the
    // others. Data that holds no Tap hides them all.
    if (msgID == Event_PvP3vs3_Click_InfoTap) Window->SetActive(data.As<Tap>() == TapType);
}

Any UIPvP3vs3_Button_InfoTap::GetChoice() const {
    return TapType;
}
