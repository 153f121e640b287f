/*
 * Holds the records behind the ranking lists: one line per player, with teams and characters cut
 * down to what a list shows. A line owns its teams through references, and a team its characters
 * in the same way. These records have no behaviour, so ordering the lines is left to whoever uses
 * them.
 */
#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Network {

/// Another player's character, as lists show it.
class PublicHeroInfo : public Object {
public:
    // These four fields lack the skill levels and equipment of a BattleHeroInfo, so a battle
    // cannot be set up from this record.
    int hero_id = 0;
    int level = 0;
    int rebirth = 0;
    int awake = 0;
};

class PublicTeamInfo : public Object {
public:
    // A character id, to be matched against hero_id in the list below, not a position in it.
    int leader_hero_id = 0;
    List<Ref<PublicHeroInfo>> heroes;
    int attack_power = 0;
};

/// One line of the ranking of either arena.
class GroupArenaRankerInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int level = 0;
    int profile_hero_id = 0;
    String guild_name = "";
    int rating = 0;
    int rank = 0;
    int grade = 0;
    // A list because one type serves both arenas; do not assume a fixed number of teams.
    List<Ref<PublicTeamInfo>> attack_teams;
};

/// One line of the power ranking.
class APRankerInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int level = 0;
    int profile_hero_id = 0;
    String guild_name = "";
    int attack_power = 0;
    int rank = 0;
    int grade = 0;
};

// Unlike the other rankings, this line has no rank field, so a place cannot be read from the
// record itself.
class TowerRankerInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int level = 0;
    int profile_hero_id = 0;
    String guild_name = "";
    int tower_level = 0;
    int attack_power = 0;
};

/// Reserved: no answer carries it.
class PVPHistoryEnemyInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int level = 0;
    int profile_hero_id = 0;
    int rank = 0;
    int rating = 0;
    int grade = 0;
    List<Ref<PublicHeroInfo>> heroes;
    int leader_hero_id = 0;
    int attack_power = 0;
};

/// Reserved: no answer carries it.
class PVPRankerInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int level = 0;
    int profile_hero_id = 0;
    String guild_name = "";
    int rating = 0;
    int rank = 0;
    int grade = 0;
    List<Ref<PublicHeroInfo>> heroes;
    int leader_hero_id = 0;
    int attack_power = 0;
};

/// Reserved: no answer carries it.
class AttackPowerRankerInfo : public Object {
public:
    String user_id = "";
    String name = "";
    int profile_hero_id = 0;
    int attack_power = 0;
    int rank = 0;
    int grade = 0;
};

} // namespace Network
