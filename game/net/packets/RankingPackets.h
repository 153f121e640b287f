/*
 * Describes the calls that fetch the ranking lists and the one that claims a ranking reward. Each
 * list has its own path and a differently named field for its entries, so the answers cannot be
 * swapped.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/RankingRecords.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"

namespace Network {

class Packet_RankingAttackPower : public Packet<Packet_RankingAttackPower> {
public:
    struct Encrypted : Object {
        List<Ref<APRankerInfo>> ap_rankers;
    };

    Packet_RankingAttackPower() : Packet(PacketID::RankingAttackPower, "GET", "/rankings/attack-power") {}
    Ref<Encrypted> Response;
};

// Posts to the path from which Packet_RankingAttackPower reads, so the verb decides between
// showing the list and claiming the reward.
class Packet_UserRankingReward : public Packet<Packet_UserRankingReward> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        Ref<UserRankingInfo> ranking = New<UserRankingInfo>();
    };

    Packet_UserRankingReward() : Packet(PacketID::UserRankingReward, "POST", "/rankings/attack-power") {}
    Ref<Encrypted> Response;
};

class Packet_RankingArena : public Packet<Packet_RankingArena> {
public:
    struct Encrypted : Object {
        // The entries are GroupArenaRankerInfo here as well as in the group arena list. A change
        // to that record affects both rankings, though the field names differ.
        List<Ref<GroupArenaRankerInfo>> pvp_rankers;
    };

    // The path ends in "v1", unlike the group arena and tower paths.
    Packet_RankingArena() : Packet(PacketID::RankingArena, "GET", "/rankings/arena/v1") {}
    Ref<Encrypted> Response;
};

class Packet_RankingsGroupArena : public Packet<Packet_RankingsGroupArena> {
public:
    struct Encrypted : Object {
        List<Ref<GroupArenaRankerInfo>> group_pvp_rankers;
    };

    Packet_RankingsGroupArena() : Packet(PacketID::RankingsGroupArena, "GET", "/rankings/group-arena") {}
    Ref<Encrypted> Response;
};

class Packet_RankingTower : public Packet<Packet_RankingTower> {
public:
    struct Encrypted : Object {
        List<Ref<TowerRankerInfo>> tower_rankers;
    };

    Packet_RankingTower() : Packet(PacketID::RankingTower, "GET", "/rankings/tower") {}
    Ref<Encrypted> Response;
};

} // namespace Network
