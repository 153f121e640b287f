/*
 * Describes the purchases in the various shops, the exchange of paid currency and the vaults. The
 * id of the offer goes into the path, and a count or amount, where the call takes one, into the
 * Request. Several shops share the answer of the general shop, with rewards and an activity
 * record, while the random shop returns its own state. Two GETs, for the random shop and the
 * vaults, only read; the other calls are POSTs.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/ShopRecords.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"

namespace Network {

class Packet_ShopGeneral : public Packet<Packet_ShopGeneral> {
public:
    // The answer type for the exchange, event and event point packets too. Adding or removing a
    // field here changes the answers of four packets.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    // Explicit, since otherwise any int could pass as a packet. An id of 8 gives
    // "/shop/general/8".
    explicit Packet_ShopGeneral(int shopId)
        : Packet(PacketID::ShopGeneral, "POST", PathWith("/shop/general/{}", shopId)), ShopId(shopId) {}

    int ShopId;
    Ref<Encrypted> Response;
};

// Not to be confused with Packet_ShopExchange: the path says "exchange-item", and the answer
// brings item records in place of the activity.
class Packet_ShopExchangeItem : public Packet<Packet_ShopExchangeItem> {
public:
    struct Request_ShopExchangeItem : Packet_Base::Request {
        // Empty until set, which keeps "no count given" apart from a count of 0.
        std::optional<int> count;
    };
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        List<Ref<ItemInfo>> items;
    };

    explicit Packet_ShopExchangeItem(int exchangeItemId)
        : Packet(PacketID::ShopExchangeItem, "POST", PathWith("/shop/exchange-item/{}", exchangeItemId)),
          ExchangeItemId(exchangeItemId) {}

    int ExchangeItemId;
    Ref<Request_ShopExchangeItem> Request = New<Request_ShopExchangeItem>();
    Ref<Encrypted> Response;
};

// Has a request type of its own though its one field matches that of the item exchange, so the two
// requests are not interchangeable.
class Packet_ShopExchange : public Packet<Packet_ShopExchange> {
public:
    struct Request_ShopExchange : Packet_Base::Request {
        std::optional<int> count;
    };
    using Encrypted = Packet_ShopGeneral::Encrypted;

    explicit Packet_ShopExchange(int exchangeShopId)
        : Packet(PacketID::ShopExchange, "POST", PathWith("/shop/exchange/{}", exchangeShopId)),
          ExchangeShopId(exchangeShopId) {}

    int ExchangeShopId;
    Ref<Request_ShopExchange> Request = New<Request_ShopExchange>();
    Ref<Encrypted> Response;
};

class Packet_ShopEvent : public Packet<Packet_ShopEvent> {
public:
    struct Request_ShopEvent : Packet_Base::Request {
        std::optional<int> count;
    };
    using Encrypted = Packet_ShopGeneral::Encrypted;

    explicit Packet_ShopEvent(int eventShopId)
        : Packet(PacketID::ShopEvent, "POST", PathWith("/shop/event/{}", eventShopId)), EventShopId(eventShopId) {}

    // Records which offer the packet was built for. The path was fixed in the constructor, so
    // another offer needs another packet.
    int EventShopId;
    Ref<Request_ShopEvent> Request = New<Request_ShopEvent>();
    Ref<Encrypted> Response;
};

// Belongs to no single offer: it has neither an id nor a Request, and its path is fixed.
class Packet_ShopEventPoint : public Packet<Packet_ShopEventPoint> {
public:
    using Encrypted = Packet_ShopGeneral::Encrypted;

    Packet_ShopEventPoint() : Packet(PacketID::ShopEventPoint, "POST", "/shop/event-shop-point") {}
    Ref<Encrypted> Response;
};

// Reads the present state of the random shop without buying. The purchase below extends the same
// path with an id and returns the same record type.
class Packet_ShopRandomInfo : public Packet<Packet_ShopRandomInfo> {
public:
    struct Encrypted : Object {
        Ref<RandomShopInfo> random_shop = New<RandomShopInfo>();
    };

    Packet_ShopRandomInfo() : Packet(PacketID::ShopRandomInfo, "GET", "/shop/random") {}
    Ref<Encrypted> Response;
};

class Packet_ShopRandom : public Packet<Packet_ShopRandom> {
public:
    struct Request_ShopRandom : Packet_Base::Request {
        std::optional<int> count;
    };
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Comes with the purchase, so a handler can refresh the shop from this answer as it does
        // from the GET.
        Ref<RandomShopInfo> random_shop = New<RandomShopInfo>();
    };

    explicit Packet_ShopRandom(int randomShopId)
        : Packet(PacketID::ShopRandom, "POST", PathWith("/shop/random/{}", randomShopId)), RandomShopId(randomShopId) {}

    int RandomShopId;
    Ref<Request_ShopRandom> Request = New<Request_ShopRandom>();
    Ref<Encrypted> Response;
};

// The first of three exchanges that differ in what they give for the paid currency. Each has its
// own request and answer types, because the balance returned differs.
class Packet_ShopPCashToCash : public Packet<Packet_ShopPCashToCash> {
public:
    struct Request_ShopPCashToCash : Packet_Base::Request {
        // Counts what is paid, not what is received. It starts at 0, so the caller has to set it.
        int amount = 0; // paid diamonds to convert
    };
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        // The paid currency is reported apart from cash, so both balances have to be updated after
        // the exchange.
        int pcash = 0;
        int cash = 0;
    };

    Packet_ShopPCashToCash() : Packet(PacketID::ShopPCashToCash, "POST", "/shop/pcash/cash") {}

    Ref<Request_ShopPCashToCash> Request = New<Request_ShopPCashToCash>();
    Ref<Encrypted> Response;
};

class Packet_ShopPCashToGold : public Packet<Packet_ShopPCashToGold> {
public:
    struct Request_ShopPCashToGold : Packet_Base::Request {
        int amount = 0;
    };
    // Same layout as the cash exchange but with gold as the second balance.
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        int pcash = 0;
        int gold = 0;
    };

    Packet_ShopPCashToGold() : Packet(PacketID::ShopPCashToGold, "POST", "/shop/pcash/gold") {}

    Ref<Request_ShopPCashToGold> Request = New<Request_ShopPCashToGold>();
    Ref<Encrypted> Response;
};

class Packet_ShopPCashToHeart : public Packet<Packet_ShopPCashToHeart> {
public:
    struct Request_ShopPCashToHeart : Packet_Base::Request {
        int amount = 0;
    };
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        int pcash = 0;
        int heart = 0;
        // In seconds, and returned with heart, so the count and its timer can be updated together.
        int heart_next_regen_seconds = 0;
    };

    Packet_ShopPCashToHeart() : Packet(PacketID::ShopPCashToHeart, "POST", "/shop/pcash/heart") {}

    Ref<Request_ShopPCashToHeart> Request = New<Request_ShopPCashToHeart>();
    Ref<Encrypted> Response;
};

// Lists the vaults. Packet_Vaults, despite its plural name, works on just one of them.
class Packet_GetVaults : public Packet<Packet_GetVaults> {
public:
    struct Encrypted : Object {
        List<Ref<VaultInfo>> vaults;
    };

    Packet_GetVaults() : Packet(PacketID::GetVaults, "GET", "/vaults") {}
    Ref<Encrypted> Response;
};

/// Opens one vault.
class Packet_Vaults : public Packet<Packet_Vaults> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
    };

    // The id is a string, so it goes into the path as text: "v7" gives "/vaults/v7". It is read
    // from the parameter because Id is initialized only after the base.
    explicit Packet_Vaults(const String& id) : Packet(PacketID::Vaults, "POST", PathWith("/vaults/{}", id)), Id(id) {}

    String Id;
    Ref<Encrypted> Response;
};

} // namespace Network
