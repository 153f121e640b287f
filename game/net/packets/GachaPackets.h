/*
 * Describes the requests that list gachas, configure a custom one and draw from them. Packets for
 * one gacha put its ID into the path on construction and keep it as GachaId for whoever handles
 * the answer. Apart from the list and the point draw, the answers bring back the gacha's new state
 * as a GachaInfo.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/HeroInfo.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/ShopRecords.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"

namespace Network {

class Packet_Gachas : public Packet<Packet_Gachas> {
public:
    struct Encrypted : Object {
        List<Ref<GachaInfo>> gachas;
    };

    Packet_Gachas() : Packet(PacketID::Gachas, "GET", "/gacha") {}
    Ref<Encrypted> Response;
};

// The gacha goes into the path and the chosen group into the request: ID 5 posts to
// "/gacha/5/custom" with custom_group.
class Packet_GachaCustomGroup : public Packet<Packet_GachaCustomGroup> {
public:
    struct Request_GachaCustomGroup : Packet_Base::Request {
        int custom_group = 0;
    };
    struct Encrypted : Object {
        Ref<GachaInfo> gacha = New<GachaInfo>();
    };

    explicit Packet_GachaCustomGroup(int gachaId)
        : Packet(PacketID::GachaCustomGroup, "POST", PathWith("/gacha/{}/custom", gachaId)), GachaId(gachaId) {}

    int GachaId;
    Ref<Request_GachaCustomGroup> Request = New<Request_GachaCustomGroup>();
    Ref<Encrypted> Response;
};

// Needs no request fields, since the path alone names the gacha to reset.
class Packet_GachaCustomReset : public Packet<Packet_GachaCustomReset> {
public:
    struct Encrypted : Object {
        Ref<GachaInfo> gacha = New<GachaInfo>();
    };

    explicit Packet_GachaCustomReset(int gachaId)
        : Packet(PacketID::GachaCustomReset, "POST", PathWith("/gacha/{}/reset", gachaId)), GachaId(gachaId) {}

    int GachaId;
    Ref<Encrypted> Response;
};

class Packet_Gacha : public Packet<Packet_Gacha> {
public:
    struct Request_Gacha : Packet_Base::Request {
        // Starts unset, so the caller has to choose the number of draws before sending.
        std::optional<int> count; // 1 or 10
    };
    struct Encrypted : UserInfoRewardRelated {
        List<int> gacha_hero_ids;
        List<Ref<RewardInfo>> rewards;
        Ref<GachaInfo> gacha = New<GachaInfo>();
    };

    explicit Packet_Gacha(int gachaId)
        : Packet(PacketID::Gacha, "POST", PathWith("/gacha/{}", gachaId)), GachaId(gachaId) {}

    int GachaId;
    Ref<Request_Gacha> Request = New<Request_Gacha>();
    Ref<Encrypted> Response;
};

// A free draw sends no count. Its answer lists the updated heroes and the user's activity instead
// of general rewards, so it needs different handling from Packet_Gacha.
class Packet_GachaFree : public Packet<Packet_GachaFree> {
public:
    struct Encrypted : Object {
        List<int> gacha_hero_ids;
        List<Ref<HeroInfo>> updated_heroes;
        Ref<GachaInfo> gacha = New<GachaInfo>();
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    explicit Packet_GachaFree(int gachaId)
        : Packet(PacketID::GachaFree, "POST", PathWith("/gacha/{}/free", gachaId)), GachaId(gachaId) {}

    int GachaId;
    Ref<Encrypted> Response;
};

/// Spins the event roulette.
class Packet_GachaPoint : public Packet<Packet_GachaPoint> {
public:
    struct Request_GachaPoint : Packet_Base::Request {
        // The initial 0 is neither of the two counts, so it must be set before sending.
        int count = 0; // 1 or 5
    };
    struct Encrypted : UserInfoRewardRelated {
        // These are IDs of roulette entries, not of heroes as in the other draws.
        List<int> point_gacha_ids;
        int point = 0;
        List<Ref<RewardInfo>> rewards;
    };

    Packet_GachaPoint() : Packet(PacketID::GachaPoint, "POST", "/gacha/point") {}

    Ref<Request_GachaPoint> Request = New<Request_GachaPoint>();
    Ref<Encrypted> Response;
};

} // namespace Network
