#pragma once

#include "engine/object/String.h"
#include "game/net/records/TeamInfo.h"
#include "game/net/records/WorkshopRecords.h"

namespace Network {

/// An opponent's character, complete enough to fight it.
class BattleHeroInfo : public Object {
public:
    struct Equips : Object {
        int level = 0;
        int prefix = 0;
        int suffix = 0;
    };

    int hero_id = 0;
    int level = 0;
    int rebirth = 0;
    int awake = 0;
    List<int> skill_levels;
    List<Ref<Equips>> equips;
};

class BattleTeamInfo : public Object {
public:
    int leader_hero_id = 0;
    List<Ref<BattleHeroInfo>> battle_heroes;
    int attack_power = 0;
};

/// An opponent of either arena.
class PVPEnemyInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int level = 0;
    int profile_hero_id = 0;
    int rank = 0;
    int rating = 0;
    int grade = 0;
    List<Ref<RuneInfo>> runes;
    List<Ref<BattleTeamInfo>> battle_teams; // in fighting order
    String guild_name = "";
    int battle_result = 0; // 0 until fought
};

/// The player's state in the one-versus-one arena.
class PVPUserInfo : public Object {
public:
    int rating = 0;
    int rank = 0;
    int grade = 0;
    int weekly_rating = 0; // the weekly three are those of the last settled week
    int weekly_rank = 0;
    int weekly_grade = 0;
    int best_rank = 0;
    int best_grade = 0;
    Ref<TeamInfo> attack_team = New<TeamInfo>();
    Ref<TeamInfo> defense_team = New<TeamInfo>();
    List<Ref<PVPEnemyInfo>> enemies;
    String token = ""; // goes back unchanged with the result of the battle
    int daily_ticket_purchase = 0;
    int daily_enemy_refresh = 0;
    int daily_play_count = 0;
    int daily_play_reward = 0; // index of the last one claimed
    int weekly_win = 0;
    int weekly_rating_reward = 0; // index of the last one claimed
    bool weekly_grade_reward_avail = false;
};

/// The same for the three-versus-three arena.
class GroupArenaUserInfo : public Object {
public:
    int rating = 0;
    int rank = 0;
    int grade = 0;
    int weekly_rating = 0;
    int weekly_rank = 0;
    int weekly_grade = 0;
    int best_rank = 0;
    int best_grade = 0;
    List<Ref<TeamInfo>> attack_teams;
    List<Ref<TeamInfo>> defense_teams;
    List<Ref<PVPEnemyInfo>> enemies;
    String token = "";
    int daily_ticket_purchase = 0;
    int daily_enemy_refresh = 0;
    int daily_play_count = 0;
    int daily_play_reward = 0;
    int weekly_win = 0;
    int weekly_rating_reward = 0;
    bool weekly_grade_reward_avail = false;
};

class PVPHistoryInfo : public Object {
public:
    String _id = "";
    String user_id = "";
    bool win = false;
    Ref<PVPEnemyInfo> enemy = New<PVPEnemyInfo>();
    String custom = ""; // the statistics of the battle, as the JSON text that was sent with its result
};

} // namespace Network
