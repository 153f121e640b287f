/*
 * Describes the calls that send characters to search a world, finish that search, and collect the
 * rewards of worlds and buildings. The target's id goes into the path when the packet is built,
 * and the two search packets also carry a body. Three of the four answers extend
 * UserInfoRewardRelated, so code that applies those shared fields can serve them all; the answer
 * to a search start does not.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"
#include "game/net/records/WorldRecords.h"

namespace Network {

class Packet_WorldSearchStart : public Packet<Packet_WorldSearchStart> {
public:
    struct Request_WorldSearchStart : Packet_Base::Request {
        // Character ids, not positions in a team. The world is not repeated here, since it is
        // already in the path.
        List<int> hero_ids;
    };
    struct Encrypted : Object {
        Ref<WorldInfo> world = New<WorldInfo>();
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    explicit Packet_WorldSearchStart(int worldId)
        : Packet(PacketID::WorldSearchStart, "POST", PathWith("/game/worlds/{}", worldId)), WorldId(worldId) {}

    int WorldId;
    Ref<Request_WorldSearchStart> Request = New<Request_WorldSearchStart>();
    Ref<Encrypted> Response;
};

class Packet_WorldSearchComplete : public Packet<Packet_WorldSearchComplete> {
public:
    struct Request_WorldSearchComplete : Packet_Base::Request {
        // Left empty, it says nothing about paying, which differs from an explicit false.
        std::optional<bool> use_cash; // true to finish at once for diamonds
    };
    struct Encrypted : UserInfoRewardRelated {
        struct Search_result : Object {
            std::optional<int> progress;
            List<int> building_counts;
            // Since the rarity counts from 1, an index into a table that starts at 0 needs 1
            // subtracted, after checking that a value is present.
            std::optional<int> box_rarity; // from 1
        };

        std::optional<int> tutorial_perks;
        Ref<WorldInfo> world = New<WorldInfo>();
        List<Ref<BuildingInfo>> buildings;
        List<Ref<RewardInfo>> rewards;
        Ref<Search_result> search_result = New<Search_result>();
    };

    explicit Packet_WorldSearchComplete(int worldId)
        : Packet(PacketID::WorldSearchComplete, "POST", PathWith("/game/worlds/{}/complete", worldId)),
          WorldId(worldId) {}

    int WorldId;
    Ref<Request_WorldSearchComplete> Request = New<Request_WorldSearchComplete>();
    Ref<Encrypted> Response;
};

class Packet_WorldReward : public Packet<Packet_WorldReward> {
public:
    struct Encrypted : UserInfoRewardRelated {
        Ref<WorldInfo> world = New<WorldInfo>();
        // A single reward, unlike the lists in the answers for a finished search and for a
        // building.
        Ref<RewardInfo> reward = New<RewardInfo>();
    };

    explicit Packet_WorldReward(int worldId)
        : Packet(PacketID::WorldReward, "POST", PathWith("/game/worlds/{}/reward", worldId)), WorldId(worldId) {}

    int WorldId;
    Ref<Encrypted> Response;
};

class Packet_BuildingReward : public Packet<Packet_BuildingReward> {
public:
    struct Encrypted : UserInfoRewardRelated {
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
        List<Ref<RewardInfo>> rewards;
    };

    // Takes the slot's index and not a building id, and the path names no world: slot 4 gives
    // /buildings/4.
    explicit Packet_BuildingReward(int slotIndex)
        : Packet(PacketID::BuildingReward, "POST", PathWith("/buildings/{}", slotIndex)), SlotIndex(slotIndex) {}

    int SlotIndex;
    Ref<Encrypted> Response;
};

} // namespace Network
