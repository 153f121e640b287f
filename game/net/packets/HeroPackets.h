/*
 * Describes the calls that read, recruit, improve and sell heroes, and the one that uses an item.
 * Calls on a single hero put its id into the path, while further choices such as slots, materials
 * or quantities go into a Request created with the packet. The answers return the hero as a whole
 * record beside the gold, cash or items that the call touched. Response has no object of its own
 * at first, so a handler must not read it before the answer has arrived.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/HeroInfo.h"
#include "game/net/records/ItemInfo.h"

namespace Network {

// The plain "/heroes" path reads the whole list; Packet_HeroRecruit adds an id to it and sends a
// POST.
class Packet_Heroes : public Packet<Packet_Heroes> {
public:
    struct Encrypted : Object {
        List<Ref<HeroInfo>> heroes;
    };

    Packet_Heroes() : Packet(PacketID::Heroes, "GET", "/heroes") {}
    Ref<Encrypted> Response;
};

class Packet_HeroRecruit : public Packet<Packet_HeroRecruit> {
public:
    struct Encrypted : Object {
        Ref<HeroInfo> hero = New<HeroInfo>();
    };

    explicit Packet_HeroRecruit(int heroId)
        : Packet(PacketID::HeroRecruit, "POST", PathWith("/heroes/{}", heroId)), HeroId(heroId) {}

    // A copy of the id in the path. Reusing the packet for another hero by changing this field
    // would leave the old path in place, so a new packet is needed for each hero.
    int HeroId;
    Ref<Encrypted> Response;
};

// Claims through "/heroes/{}/awake-reward", which is a separate call from "/heroes/{}/awake"
// below. The answers differ too: this one lists rewards and cash, the other gold and items.
class Packet_HeroAwakeReward : public Packet<Packet_HeroAwakeReward> {
public:
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        int cash = 0;
        Ref<HeroInfo> hero = New<HeroInfo>();
    };

    explicit Packet_HeroAwakeReward(int heroId)
        : Packet(PacketID::HeroAwakeReward, "POST", PathWith("/heroes/{}/awake-reward", heroId)), HeroId(heroId) {}

    int HeroId;
    Ref<Encrypted> Response;
};

class Packet_HeroAwake : public Packet<Packet_HeroAwake> {
public:
    struct Encrypted : Object {
        Ref<HeroInfo> hero = New<HeroInfo>();
        int gold = 0;
        // A list of item records, not of RewardInfo as in the reward answer above, so the two need
        // different handling.
        List<Ref<ItemInfo>> items;
    };

    explicit Packet_HeroAwake(int heroId)
        : Packet(PacketID::HeroAwake, "POST", PathWith("/heroes/{}/awake", heroId)), HeroId(heroId) {}

    int HeroId;
    Ref<Encrypted> Response;
};

class Packet_HeroRebirth : public Packet<Packet_HeroRebirth> {
public:
    struct Encrypted : Object {
        Ref<HeroInfo> hero = New<HeroInfo>();
    };

    // Only the braces are replaced and the trailing "v1" is fixed text: hero 12 gives
    // "/heroes/12/rebirth/v1".
    explicit Packet_HeroRebirth(int heroId)
        : Packet(PacketID::HeroRebirth, "POST", PathWith("/heroes/{}/rebirth/v1", heroId)), HeroId(heroId) {}

    int HeroId;
    Ref<Encrypted> Response;
};

/// Enhances one piece of equipment.
class Packet_HeroEquipment : public Packet<Packet_HeroEquipment> {
public:
    struct Request_HeroEquipment : Packet_Base::Request {
        // The default 0 is a slot number like any other, so a forgotten assignment is not visible
        // from the value.
        int index = 0;             // the slot
        List<Ref<ItemInfo>> items; // materials
    };
    // Used by Packet_HeroEquipmentEnchant as well, through an alias. Handlers of both packets
    // depend on these fields.
    struct Encrypted : Object {
        // Starts as false, so an answer without this flag reads as a failed attempt. The hero,
        // gold and items stand beside it whatever its value.
        bool is_success = false;
        Ref<HeroInfo> hero = New<HeroInfo>();
        int gold = 0;
        List<Ref<ItemInfo>> items;
    };

    explicit Packet_HeroEquipment(int heroId)
        : Packet(PacketID::HeroEquipment, "POST", PathWith("/heroes/{}/equipment", heroId)), HeroId(heroId) {}

    int HeroId;
    Ref<Request_HeroEquipment> Request = New<Request_HeroEquipment>();
    Ref<Encrypted> Response;
};

// The path names the hero and the body names the skill, so both are needed to identify what is
// researched.
class Packet_ResearchSkill : public Packet<Packet_ResearchSkill> {
public:
    struct Request_ResearchSkill : Packet_Base::Request {
        int skill_index = 0;
    };
    struct Encrypted : Object {
        int gold = 0;
        Ref<HeroInfo> hero = New<HeroInfo>();
        List<Ref<ItemInfo>> items;
    };

    explicit Packet_ResearchSkill(int heroId)
        : Packet(PacketID::ResearchSkill, "POST", PathWith("/heroes/{}/skill", heroId)), HeroId(heroId) {}

    int HeroId;
    Ref<Request_ResearchSkill> Request = New<Request_ResearchSkill>();
    Ref<Encrypted> Response;
};

class Packet_HeroEquipmentEnchant : public Packet<Packet_HeroEquipmentEnchant> {
public:
    struct Request_HeroEquipmentEnchant : Packet_Base::Request {
        int part = 0;
        // With the default 0 the request means a tail scroll, so the head scroll has to be chosen
        // explicitly with 1.
        int enchant_type = 0; // 1: head scroll, else tail scroll
        int enchant_id = 0;
        // Comes in addition to the scroll that enchant_type and enchant_id select, so the scroll
        // itself does not belong in this list.
        List<Ref<ItemInfo>> items; // extra materials
    };
    using Encrypted = Packet_HeroEquipment::Encrypted;

    explicit Packet_HeroEquipmentEnchant(int heroId)
        : Packet(PacketID::HeroEquipmentEnchant, "POST", PathWith("/heroes/{}/equipment/enchant", heroId)),
          HeroId(heroId) {}

    int HeroId;
    Ref<Request_HeroEquipmentEnchant> Request = New<Request_HeroEquipmentEnchant>();
    Ref<Encrypted> Response;
};

/// Feeds level-up potions.
class Packet_HeroConsumable : public Packet<Packet_HeroConsumable> {
public:
    struct Request_HeroConsumable : Packet_Base::Request {
        // Names the potions to feed; the list of the same name in the answer is a separate object
        // and does not overwrite this one.
        List<Ref<ItemInfo>> items;
    };
    struct Encrypted : Object {
        List<Ref<ItemInfo>> items;
        Ref<HeroInfo> hero = New<HeroInfo>();
        // Sent apart from the hero record, so a handler that copies only the hero misses this
        // value.
        int attack_power = 0;
    };

    explicit Packet_HeroConsumable(int heroId)
        : Packet(PacketID::HeroConsumable, "POST", PathWith("/heroes/{}/consumable", heroId)), HeroId(heroId) {}

    int HeroId;
    Ref<Request_HeroConsumable> Request = New<Request_HeroConsumable>();
    Ref<Encrypted> Response;
};

// Sells several heroes in one call, which is why the path has no id and each entry of the body
// carries its own.
class Packet_HeroesSell : public Packet<Packet_HeroesSell> {
public:
    struct Heroes : Object {
        int hero_id = 0;
        // Counts units and not heroes: an entry with hero_id 5 and avatar 3 sells three units of
        // hero 5.
        int avatar = 0; // units sold
    };
    struct Request_HeroesSell : Packet_Base::Request {
        List<Ref<Heroes>> heroes;
    };
    // Returns lists of changed items and heroes, since one sale can touch more than one of each.
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        List<Ref<ItemInfo>> updated_items;
        List<Ref<HeroInfo>> updated_heroes;
    };

    Packet_HeroesSell() : Packet(PacketID::HeroesSell, "POST", "/heroes/sell") {}

    Ref<Request_HeroesSell> Request = New<Request_HeroesSell>();
    Ref<Encrypted> Response;
};

class Packet_ItemUse : public Packet<Packet_ItemUse> {
public:
    struct Request_ItemUse : Packet_Base::Request {
        // Has to be set before sending, because a new request asks for a quantity of 0. The item
        // itself is named in the path.
        int quantity = 0;
    };
    struct Encrypted : Object {
        int cash = 0;
        int astron_pass = 0;
        List<Ref<ItemInfo>> items;
    };

    explicit Packet_ItemUse(int itemId)
        : Packet(PacketID::ItemUse, "POST", PathWith("/items/{}", itemId)), ItemId(itemId) {}

    int ItemId;
    Ref<Request_ItemUse> Request = New<Request_ItemUse>();
    Ref<Encrypted> Response;
};

} // namespace Network
