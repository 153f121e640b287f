/*
 * Describes the workshop's calls: producing characters in slots, collecting them, unlocking slots,
 * grinding spare units, and the runes and rewards of the house. Production runs through several
 * packets that share the slot index: one starts a slot, another completes it, and a third
 * completes all without naming any. Starting, completing and unlocking each return a
 * research_heroes list, from which the slots can be refreshed.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/HeroInfo.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/WorkshopRecords.h"

namespace Network {

// Returns past results in research_history, not the state of the slots; that comes as
// ResearchHeroInfo in the answers of the packets below.
class Packet_ResearchHeroGet : public Packet<Packet_ResearchHeroGet> {
public:
    struct Encrypted : Object {
        List<Ref<ResearchHeroResultInfo>> research_history;
    };

    Packet_ResearchHeroGet() : Packet(PacketID::ResearchHeroGet, "GET", "/research/hero") {}
    Ref<Encrypted> Response;
};

/// Starts a production.
class Packet_ResearchHero : public Packet<Packet_ResearchHero> {
public:
    struct Request_ResearchHero : Packet_Base::Request {
        int index = 0;            // the slot
        // Holds one count for each material, told apart by position alone, so a material that is
        // not used still needs its 0: spending 10 of the first and 5 of the third is 10, 0, 5.
        List<int> reagent_counts; // of the three base materials
        // Here the quantity is what to spend, while in the items of the answer it is what is held
        // afterwards. An untouched record has item 0 and quantity 0.
        Ref<ItemInfo> faction_reagent = New<ItemInfo>();
    };
    struct Encrypted : Object {
        List<Ref<ResearchHeroInfo>> research_heroes;
        List<Ref<ItemInfo>> items;
    };

    Packet_ResearchHero() : Packet(PacketID::ResearchHero, "POST", "/research/hero-v1") {}

    Ref<Request_ResearchHero> Request = New<Request_ResearchHero>();
    Ref<Encrypted> Response;
};

class Packet_ResearchHeroComplete : public Packet<Packet_ResearchHeroComplete> {
public:
    struct Request_ResearchHeroComplete : Packet_Base::Request {
        int index = 0;
    };
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        // Exactly one result, for the slot named in the request. The call that completes all
        // returns a list instead, so code that handles both must treat this as a list of one.
        Ref<ResearchHeroResultInfo> research_hero_result = New<ResearchHeroResultInfo>();
        List<Ref<ResearchHeroInfo>> research_heroes;
        int cash = 0;
        List<Ref<HeroInfo>> updated_heroes;
    };

    Packet_ResearchHeroComplete() : Packet(PacketID::ResearchHeroComplete, "POST", "/research/hero/complete") {}

    Ref<Request_ResearchHeroComplete> Request = New<Request_ResearchHeroComplete>();
    Ref<Encrypted> Response;
};

// Has no Request because there is no slot to choose. Rewards and results arrive as two separate
// lists, and nothing in these types ties an entry of one to an entry of the other.
class Packet_ResearchHeroCompleteAll : public Packet<Packet_ResearchHeroCompleteAll> {
public:
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        List<Ref<ResearchHeroResultInfo>> research_hero_results;
        List<Ref<ResearchHeroInfo>> research_heroes;
        List<Ref<HeroInfo>> updated_heroes;
        int cash = 0;
    };

    Packet_ResearchHeroCompleteAll()
        : Packet(PacketID::ResearchHeroCompleteAll, "POST", "/research/hero/complete-all") {}
    Ref<Encrypted> Response;
};

class Packet_ResearchHeroSlotUnlock : public Packet<Packet_ResearchHeroSlotUnlock> {
public:
    struct Request_ResearchHeroSlotUnlock : Packet_Base::Request {
        // The slot to open, numbered like the index that starts and completes a production.
        int index = 0;
    };
    struct Encrypted : Object {
        List<Ref<ResearchHeroInfo>> research_heroes;
        int cash = 0;
    };

    Packet_ResearchHeroSlotUnlock() : Packet(PacketID::ResearchHeroSlotUnlock, "POST", "/research/hero/unlock") {}

    Ref<Request_ResearchHeroSlotUnlock> Request = New<Request_ResearchHeroSlotUnlock>();
    Ref<Encrypted> Response;
};

/// Grinds units of a character.
class Packet_ResearchBreakHero : public Packet<Packet_ResearchBreakHero> {
public:
    struct Request_ResearchBreakHero : Packet_Base::Request {
        // Both fields default to 0 and must be set. The amount is counted in spare units, which
        // HeroInfo keeps in avatar; the answer's hero record carries the new count.
        int hero_id = 0;
        int amount = 0;
    };
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        int gold = 0;
        List<Ref<ItemInfo>> items;
        Ref<HeroInfo> hero = New<HeroInfo>();
    };

    Packet_ResearchBreakHero() : Packet(PacketID::ResearchBreakHero, "POST", "/research/break-hero") {}

    Ref<Request_ResearchBreakHero> Request = New<Request_ResearchBreakHero>();
    Ref<Encrypted> Response;
};

// The rune id goes into the path and there is no Request: rune 7 gives /house/runes/7.
class Packet_HouseRunes : public Packet<Packet_HouseRunes> {
public:
    struct Encrypted : Object {
        // Starts as false, so an answer that leaves it out reads as a failed attempt. Check it
        // apart from the transport's own success, since gold and items are part of the answer
        // either way.
        bool is_success = false;
        List<Ref<RuneInfo>> runes;
        int gold = 0;
        List<Ref<ItemInfo>> items;
    };

    explicit Packet_HouseRunes(int runeId)
        : Packet(PacketID::HouseRunes, "POST", PathWith("/house/runes/{}", runeId)), RuneId(runeId) {}

    int RuneId;
    Ref<Encrypted> Response;
};

class Packet_HouseReward : public Packet<Packet_HouseReward> {
public:
    struct Request_HouseReward : Packet_Base::Request {
        int faction = 0;
        int page = 0;
    };
    // Adds the page progress and the rewards to the shared account fields that it inherits.
    struct Encrypted : UserInfoRewardRelated {
        List<int> house_reward_progress;
        List<Ref<RewardInfo>> rewards;
    };

    Packet_HouseReward() : Packet(PacketID::HouseReward, "POST", "/house/reward") {}

    Ref<Request_HouseReward> Request = New<Request_HouseReward>();
    Ref<Encrypted> Response;
};

} // namespace Network
