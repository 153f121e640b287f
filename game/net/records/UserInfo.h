#pragma once

#include "engine/object/String.h"
#include "game/net/records/ArenaRecords.h"
#include "game/net/records/TeamInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/net/records/WorldRecords.h"

namespace Network {

/// The answer to the login.
class UserInfo : public UserInfoRewardRelated {
public:
    String user_id = "";
    bool developer = false;
    String name = "";
    int level = 0;
    int exp = 0;
    int profile_hero_id = 0;
    String profile_message = "";

    int max_heart = 0;
    int heart_regen_interval = 0; // seconds
    int heart_regen_amount = 0;

    int level_reward = 0; // claimed up to this level
    List<int> level_preward_ids;
    int astron_pass = 0;
    int astron_progress = 0;
    int point = 0; // event points
    int daily_point = 0;
    int daily_play_guild_stage = 0;
    int daily_play_event_stage = 0;
    int s_pass_point = 0; // of the season pass
    List<int> s_pass_reward_ids;
    List<int> s_pass_premium_reward_ids;
    int tower_level = 0;
    int tower_attack_power = 0;
    int welcome_back_reward = 0; // days away; above 0 a reward waits

    int team_index = 0; // the team used last
    List<int> tutorials;
    List<Ref<WorldInfo>> worlds;
    List<Ref<TeamInfo>> teams;
    List<Ref<BuildingInfo>> buildings;
    List<Ref<ResearchHeroInfo>> research_heroes;
    List<Ref<RuneInfo>> runes;
    List<int> story_reward_ids;
    List<int> house_reward_progress; // for each affiliation, one bit for each page rewarded
    int attack_power = 0;
    List<int> complete_stage_missions;
    List<int> complete_achievements;
    int tutorial_perks = 0;
    int guild_exp = 0;
    int guild_attendance = 0;
    int gift_count = 0;
    int vault_count = 0;

    Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    Ref<UserRankingInfo> ranking = New<UserRankingInfo>();
    int arena_rating = 0;
    int arena_rank = 0;
    int arena_grade = 0;
    Ref<PVPUserInfo> pvp_user = New<PVPUserInfo>();
    Ref<GroupArenaUserInfo> group_pvp_user = New<GroupArenaUserInfo>();
    String guild_name = "";
    int guild_total_exp = 0;
    int max_exp = 0;

    String create_user_time = ""; // these three go to the publisher as they are
    String pay_total_amount = "";
    String role_active_days = "";
};

} // namespace Network
