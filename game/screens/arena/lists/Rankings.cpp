/*
 * Shows the rankings of both arenas, the player's own standing beside them, and the teams of one
 * group arena ranker. The window's event reaches two listeners: UIPvP_Ranking_List requests the
 * rankers, and UIPvP_Ranking_RankInfo takes the standing that the event carries. The answer
 * becomes sorted infos, one for each row. A tap on a 3vs3 row sends that same info on to
 * UIPvP3vs3_Ranking_EnemyRankInfo, so nothing more is asked of the server.
 */
#include "game/screens/arena/lists/Rankings.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/net/packets/RankingPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/teams/Data_Team_Characters.h"
#include "game/screens/arena/UIPvPUserInfo.h"
#include "game/screens/ranking/ShowRank.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIPvP_Ranking_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_PvP_RankingWindow_Set, Event_PvP3vs3_RankingWindow_Set, Response_Net_Packet,
                 Event_TextManager_ChangedLanguage});
}

void UIPvP_Ranking_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    using namespace Network;
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_PvP_RankingWindow_Set: return SendMessage(Request_Net_Packet, New<Packet_RankingArena>());
    case Event_PvP3vs3_RankingWindow_Set: return SendMessage(Request_Net_Packet, New<Packet_RankingsGroupArena>());
    case Event_TextManager_ChangedLanguage: return UpdateInfos();
    case Response_Net_Packet:
        // Both answers hold the same kind of ranker record, so only the flag tells ShowRankers
        // which arena it is listing.
        if (const auto single = data.As<Packet_RankingArena>()) ShowRankers(single->Response->pvp_rankers, false);
        if (const auto group = data.As<Packet_RankingsGroupArena>())
            ShowRankers(group->Response->group_pvp_rankers, true);
        return;
    default: return;
    }
}

void UIPvP_Ranking_List::ShowRankers(const List<Ref<Network::GroupArenaRankerInfo>>& rankers, bool pvp3vs3) {
    List<Ref<UIPvP_Ranking_ListItem::Info>> infos;
    for (int position = 0; position < rankers.Count(); ++position) {
        const auto ranker = rankers[position];
        for (const auto& team : ranker->attack_teams)
            if (!team->heroes)
                LogManager::LogError(fmt::format("PvP_Rankers:{}/{}/{}", ranker->name, position, ranker->rank));

        const auto info = New<UIPvP_Ranking_ListItem::Info>();
        info->SetPlayer(*ranker);
        info->SetTeams(ranker->attack_teams, pvp3vs3);
        // SetPlayer does not fill the guild's name, so it is taken over here. Without this line
        // the row would show an empty one.
        info->GuildName = ranker->guild_name;
        info->Rank = ranker->rank;
        infos.Add(info);
    }
    // The rows follow the rank and not the order of the answer: ranks 3, 1, 2 are listed as 1, 2,
    // 3. The position in the log line above is the one before this sorting.
    infos.Sort([](const auto& one, const auto& other) { return one->Rank < other->Rank; });
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIPvP_Ranking_ListItem::UpdateInfo() {
    const auto info = _data.As<Info>();
    if (!info) return;
    ShowRank(RankBacks, Rank, info->Rank);
    ShowPlayer(info);
}

void UIPvP_Ranking_ListItem::OnClickImpl() {
    // ShowPlayer switches PvP3vs3 on for any count of teams but one, so its state tells the arena.
    // A tap on a 1vs1 row does nothing.
    if (PvP3vs3->IsActive())
        OpenPopup(WindowUIName::PvP3vs3_Ranking_EnemyTeam, {{Event_PvP3vs3_RankingEnemyInfo, _data}});
}

void ArenaRankPanel::AwakeImpl() {
    UIBase::AwakeImpl();
    // Hidden until a derived panel has data and switches the window on, so the unfilled labels are
    // not seen.
    Window->SetActive(false);
}

void UIPvP_Ranking_RankInfo::AddMessageListener() {
    ArenaRankPanel::AddMessageListener();
    AddListener({Event_PvP_RankingWindow_Set, Event_PvP3vs3_RankingWindow_Set});
}

void UIPvP_Ranking_RankInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaRankPanel::OnMessage(msgID, sender, data);
    if (msgID != Event_PvP_RankingWindow_Set && msgID != Event_PvP3vs3_RankingWindow_Set) return;
    // Data of another type makes this null, and UpdateInfo then leaves the panel as it was.
    _pvpData = data.As<Data_PvPStanding>();
    UpdateInfo();
}

void UIPvP_Ranking_RankInfo::SetUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIPvP_Ranking_RankInfo::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIPvP_Ranking_RankInfo::UpdateInfo() {
    // The user data and the standing arrive separately and in either order. Each arrival calls
    // this method, and the later of the two gets past this line.
    if (!_userData || !_pvpData) return;
    Window->SetActive(true);
    ShowRank(RankBacks, Ranking, _pvpData->Rank);
    BestRanking->SetText(fmt::format("{} : {}", TextManager::GetText("ui_best_rank"), _pvpData->BestRank));

    const Data_User& user = *_userData;
    const auto teams = ArenaTeams::OfPlayer(_pvpData);
    // Gives 0 for a place beyond the list as well as for a null team, so the three powers below
    // can be asked for whatever the player has set up.
    const auto power = [&](int index) { return teams.HasIndex(index) && teams[index] ? teams[index]->Power() : 0; };
    // The type of the standing tells the arena here, as this panel listens to the events of both.
    // The group arena shows three powers, the other one.
    if (_pvpData.As<Data_PvP3vs3>())
        PvPUserInfo->Set(user.UserName, user.GuildName, user.Level, power(0), power(1), power(2), _pvpData->Grade,
                         _pvpData->Rating);
    else PvPUserInfo->Set(user.UserName, user.GuildName, user.Level, power(0), _pvpData->Grade, _pvpData->Rating);
}

void UIPvP3vs3_Ranking_EnemyTeamInfo::Set(int number, const Ref<ArenaPlayerInfo::TeamInfo>& team) {
    Number->SetText(GameUtil::ToNumberText(number));
    TeamNumber->SetText(Format(TextManager::GetText("ui_team_number"), number));
    Power->SetText(GameUtil::ToPowerText(team->TeamPower));
    ArenaViews::ShowPortraitOf(UserImage, team->TeamLeaderID);
    team->ShowMembers(CommonTeamInfo);
}

void UIPvP3vs3_Ranking_EnemyRankInfo::AddMessageListener() {
    ArenaRankPanel::AddMessageListener();
    AddListener(Event_PvP3vs3_RankingEnemyInfo);
}

void UIPvP3vs3_Ranking_EnemyRankInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaRankPanel::OnMessage(msgID, sender, data);
    // Goes by the type of the data and not by the message's id, so whatever carries no ranker's
    // info ends here.
    const auto ranker = data.As<UIPvP_Ranking_ListItem::Info>();
    if (!ranker) return;
    // A missing team is replaced by a new TeamInfo with power 0 and no members, for which
    // ShowMembers blanks each slot.
    const auto team = [&](int index) {
        return ranker->TeamInfos.HasIndex(index) ? ranker->TeamInfos[index] : New<ArenaPlayerInfo::TeamInfo>();
    };
    Window->SetActive(true);
    ShowRank(RankBacks, Ranking, ranker->Rank);
    PvPUserInfo->Set(ranker->UserName, ranker->GuildName, ranker->UserLevel, team(0)->TeamPower, team(1)->TeamPower,
                     team(2)->TeamPower, ranker->UserGrade, ranker->UserRating);
    // Goes through the panels and not the ranker's teams, so a panel without a team is reset too.
    // Index 0 is shown as number 1.
    for (int index = 0; index < TeamInfos.Count(); ++index) TeamInfos[index]->Set(index + 1, team(index));
}
