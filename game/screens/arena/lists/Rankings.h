#pragma once

// The best players of an arena. Wherever a rank is shown, `RankBacks` are the medals of the first three, and then the
// ground on which any other is written.

#include "game/screens/arena/lists/ArenaPlayerRow.h"
#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListVertical.h"

class Data_PvPStanding;

namespace Network {
class GroupArenaRankerInfo;
}

class UIPvP_Ranking_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 422.5f;
    static constexpr float SlotStart_Y = -55;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 121;
    static constexpr int ListLine = 1;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowRankers(const List<Ref<Network::GroupArenaRankerInfo>>& rankers, bool pvp3vs3);
};

/// In the group arena a tap opens the player's teams.
class UIPvP_Ranking_ListItem : public ArenaPlayerRow {
public:
    class Info : public ArenaPlayerInfo {
    public:
        int Rank = 0;
    };

    List<Ref<GameObject>> RankBacks;
    Ref<Label> Rank;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

/// One player's standing, beside a list.
class ArenaRankPanel : public UIBase {
public:
    Ref<GameObject> Window;
    Ref<Label> Ranking;
    List<Ref<GameObject>> RankBacks;
    Ref<UIPvPUserInfo> PvPUserInfo;

protected:
    void AwakeImpl() override;
};

/// The player's own.
class UIPvP_Ranking_RankInfo : public ArenaRankPanel {
public:
    Ref<Label> SeasonalPeriod;
    Ref<Label> BestRanking;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateInfo();

    Ref<Data_PvPStanding> _pvpData;
};

class UIPvP3vs3_Ranking_EnemyTeamInfo : public UIBase {
public:
    Ref<Label> Number;
    Ref<Label> Power;
    Ref<Label> TeamNumber;
    Ref<Image> UserImage; // the leader
    Ref<UICommonTeamInfo> CommonTeamInfo;

    /// `number` counts from 1.
    void Set(int number, const Ref<ArenaPlayerInfo::TeamInfo>& team);
};

/// A ranker of the group arena, with its three teams in full.
class UIPvP3vs3_Ranking_EnemyRankInfo : public ArenaRankPanel {
public:
    List<Ref<UIPvP3vs3_Ranking_EnemyTeamInfo>> TeamInfos;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIPvP_Ranking_Button_Close : public SendButton<UIPvP_Ranking_Button_Close, MessageID::Call_UI_Pop> {};
class UIPvP3vs3_Ranking_Enemy_Button_Close
    : public SendButton<UIPvP3vs3_Ranking_Enemy_Button_Close, MessageID::Call_UI_Pop> {};
