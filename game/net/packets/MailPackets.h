/*
 * Describes the calls for notices and gifts. Two GETs fetch the lists, and a POST with the id of
 * one gift in its path receives that gift and brings its rewards.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/MailRecords.h"
#include "game/net/records/UserInfoRewardRelated.h"

namespace Network {

class Packet_Notices : public Packet<Packet_Notices> {
public:
    struct Encrypted : Object {
        List<Ref<NoticeInfo>> notices;
    };

    Packet_Notices() : Packet(PacketID::Notices, "GET", "/notices") {}
    Ref<Encrypted> Response;
};

class Packet_GiftList : public Packet<Packet_GiftList> {
public:
    struct Encrypted : Object {
        List<Ref<GiftInfo>> gifts;
    };

    Packet_GiftList() : Packet(PacketID::GiftList, "GET", "/gifts") {}
    Ref<Encrypted> Response;
};

class Packet_GiftReceive : public Packet<Packet_GiftReceive> {
public:
    struct Encrypted : UserInfoRewardRelated {
        // Names the gift to take off the list fetched by Packet_GiftList. Empty when the answer
        // names none.
        String deleted_gift_id = "";
        List<Ref<RewardInfo>> rewards;
    };

    // Takes the id as a string, unlike the numeric ids of missions and heroes; "a1" gives
    // "/gifts/a1".
    explicit Packet_GiftReceive(const String& id)
        : Packet(PacketID::GiftReceive, "POST", PathWith("/gifts/{}", id)), Id(id) {}

    String Id;
    Ref<Encrypted> Response;
};

} // namespace Network
