#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_PvPEnemy;

namespace Network {
class PVPEnemyInfo;
}

/// What both arenas keep of the player, apart from the teams.
class Data_PvPStanding : public Object {
public:
    int Rating = 0;
    int Grade = 0;
    int Rank = 0;
    int BestRank = 0;
    int BestGrade = 0;

    // How the last settled week ended.
    int WeeklyRank = 0;
    int WeeklyGrade = 0;
    int WeeklyRating = 0;
    bool IsEnablePvPWeeklyGradeReward = false;

    List<Ref<Data_PvPEnemy>> Enemies;
    int DailyEnemyRefreshCount = 0;
    int PvPDailyTicketPurchaseCount = 0;
    int PvPDailyPlayCount = 0;
    int PvPDailyPlayReward = 0; // the last step taken
    int PvPWeeklyWinCount = 0;
    int PvPWeeklyPlayReward = 0; // the last step taken

    // As in the last answer, whatever has been pushed since.
    int PvPGarde = 0;
    int PvPRating = 0;

    String Token; // goes back to the server with the result of the battle

protected:
    Data_PvPStanding() = default;

    /// The server's two records call these fields by the same names.
    template <class Info>
    void SetStanding(const Info& info) {
        Rating = PvPRating = info.rating;
        Grade = PvPGarde = info.grade;
        Rank = info.rank;
        BestRank = info.best_rank;
        BestGrade = info.best_grade;
        WeeklyRank = info.weekly_rank;
        WeeklyGrade = info.weekly_grade;
        WeeklyRating = info.weekly_rating;
        IsEnablePvPWeeklyGradeReward = info.weekly_grade_reward_avail;
        DailyEnemyRefreshCount = info.daily_enemy_refresh;
        PvPDailyTicketPurchaseCount = info.daily_ticket_purchase;
        PvPDailyPlayCount = info.daily_play_count;
        PvPDailyPlayReward = info.daily_play_reward;
        PvPWeeklyWinCount = info.weekly_win;
        PvPWeeklyPlayReward = info.weekly_rating_reward;
        Token = info.token;
        SetEnemies(info.enemies);
    }

private:
    void SetEnemies(const List<Ref<Network::PVPEnemyInfo>>& enemies);
};
