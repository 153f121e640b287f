/*
 * Describes the bingo requests: one reads the board, and the others change it by POST. Each answer
 * carries the whole BingoInfo, so a caller can replace its board instead of working out the
 * change.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"

namespace Network {

class Packet_Bingo : public Packet<Packet_Bingo> {
public:
    struct Encrypted : Object {
        // Created with the answer, so it is an empty record rather than null if the server leaves
        // it out.
        Ref<BingoInfo> bingo = New<BingoInfo>();
    };

    Packet_Bingo() : Packet(PacketID::Bingo, "GET", "/bingo") {}
    Ref<Encrypted> Response;
};

// Sends no fields of its own, so the slot is learned from bingo_slot in the answer.
class Packet_BingoSelectCom : public Packet<Packet_BingoSelectCom> {
public:
    struct Encrypted : UserInfoRewardRelated {
        std::optional<int> bingo_slot;
        List<Ref<RewardInfo>> rewards;
        Ref<BingoInfo> bingo = New<BingoInfo>();
    };

    Packet_BingoSelectCom() : Packet(PacketID::BingoSelectCom, "POST", "/bingo/select-com") {}
    Ref<Encrypted> Response;
};

class Packet_BingoSelectUser : public Packet<Packet_BingoSelectUser> {
public:
    struct Request_BingoSelectUser : Packet_Base::Request {
        // Unset until the caller picks a slot, which keeps slot 0 distinct from no choice.
        std::optional<int> slot_index;
    };
    using Encrypted = Packet_BingoSelectCom::Encrypted;

    Packet_BingoSelectUser() : Packet(PacketID::BingoSelectUser, "POST", "/bingo/select-user") {}

    Ref<Request_BingoSelectUser> Request = New<Request_BingoSelectUser>();
    Ref<Encrypted> Response;
};

class Packet_BingoReset : public Packet<Packet_BingoReset> {
public:
    struct Encrypted : Object {
        // A reset answers with cash and the board, but no rewards.
        int cash = 0;
        Ref<BingoInfo> bingo = New<BingoInfo>();
    };

    Packet_BingoReset() : Packet(PacketID::BingoReset, "POST", "/bingo/reset") {}
    Ref<Encrypted> Response;
};

class Packet_BingoComplete : public Packet<Packet_BingoComplete> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        Ref<BingoInfo> bingo = New<BingoInfo>();
    };

    Packet_BingoComplete() : Packet(PacketID::BingoComplete, "POST", "/bingo/complete") {}
    Ref<Encrypted> Response;
};

} // namespace Network
