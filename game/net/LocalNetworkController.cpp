/*
 * Applies level-up potions to the local player data before the server has answered. A local
 * request changes the character and the inventory, and is answered with a response built from the
 * new state. The state before the first change is kept until a network answer for such a packet
 * arrives: an error puts it back, and either answer then drops it. Nothing is done before the
 * player's data has been announced.
 */
#include "game/net/LocalNetworkController.h"

#include "game/core/GameDefine.h"
#include "game/core/GameFormula.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"

using namespace Network;

namespace {

/// Below the last step of awakening it is what the server has said.
int MaxLevelOf(const Data_Character_Zovurari& hero) {
    const auto lastStep = Table_Manager::Instance()->GetLastData<Table_Advancement>();
    return lastStep && lastStep->advancement_id == hero.Awaken ? lastStep->max_level : hero.MaxLevel;
}

void GainExp(Data_Character_Zovurari& hero, int gain) {
    int level = hero.Level;
    int exp = hero.Exp + gain;
    // A requirement of 0 ends the climb. If levels 1 and 2 needed 100 and 150, a hero at level 1
    // with 20 who gains 180 would have 200, pay 100 and stay at level 2 with 100.
    for (int need; (need = GameFormula::GetZovurariExp(level)) != 0 && exp >= need; ++level) exp -= need;

    // The maximum is set first because the next two lines read it.
    hero.SetMaxLevel(MaxLevelOf(hero));
    // Beyond the maximum the surplus is lost and the bar is shown full, with the whole requirement
    // of the last level. Reaching the maximum exactly keeps the remainder.
    hero.SetExp(level > hero.MaxLevel ? GameFormula::GetZovurariExp(hero.MaxLevel) : exp);
    hero.SetLevel(std::min(level, hero.MaxLevel));
}

Ref<HeroInfo::Equips> Describe(const Ref<Data_Equipment>& equipment) {
    const auto info = New<HeroInfo::Equips>();
    // An empty slot still gives an entry, so that a position in `equips` stays the number of its
    // slot.
    if (!equipment) return info;
    info->level = equipment->Level;
    info->prefix = equipment->Enchant1;
    info->suffix = equipment->Enchant2;
    info->upgrade_bonus = equipment->UpgradeBonusRate;
    return info;
}

Ref<HeroInfo> Describe(const Data_Character_Zovurari& hero) {
    const auto info = New<HeroInfo>();
    info->hero_id = hero.ID();
    info->level = hero.Level;
    info->rebirth = hero.Rebirth;
    info->awake = hero.Awaken;
    info->avatar = hero.Avatar;
    info->soul = hero.Piece;
    info->exp = hero.Exp;
    info->awake_reward = hero.AwakenReward;
    for (const auto& skill : hero.SkillList) info->skill_levels.Add(skill->Level);
    for (int slot = 0; slot < GameDefine::Zovurari_EquipmentCount; ++slot)
        info->equips.Add(Describe(hero.GetEquipment(slot)));
    info->max_exp = GameFormula::GetZovurariExp(hero.Level);
    info->max_level = hero.MaxLevel;
    info->max_equip_level = hero.MaxEquipmentLevel;
    return info;
}

List<Ref<ItemInfo>> Describe(const Map<int, int>& inventory) {
    List<Ref<ItemInfo>> items;
    for (const auto& [id, quantity] : inventory) {
        items.Add(New<ItemInfo>());
        items.Last()->item_id = id;
        items.Last()->quantity = quantity;
    }
    return items;
}

} // namespace

void LocalNetworkController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Info_UserData, MessageID::Request_LocalNet_Packet, MessageID::Response_Net_Packet,
                 MessageID::Response_Net_Error});
}

void LocalNetworkController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Info_UserData) _userData = data.As<Data_User>();
    // Local requests carry the same packet type, so they are left out here; only the network's
    // answer settles the snapshots. `TakeBack` needs them and so runs before they are cleared. The
    // next tap then records a new starting state.
    if (msgID != MessageID::Request_LocalNet_Packet && data.As<Packet_HeroConsumable>()) {
        if (msgID == MessageID::Response_Net_Error) TakeBack();
        _heroesBefore.Clear();
        _potionsBefore.Clear();
    }
    if (msgID != MessageID::Request_LocalNet_Packet || !_userData || !data.As<Packet_Base>()) return;

    if (const auto potions = data.As<Packet_HeroConsumable>()) {
        FeedPotions(potions);
        // The answer goes out before the general update, and only for potions; the update follows
        // for every local packet.
        SendMessageImmediate(MessageID::Response_LocalNet_Packet, potions);
    }
    SendMessageImmediate(MessageID::Event_InfoUpdate_UserData, _userData);
}

void LocalNetworkController::FeedPotions(const Ref<Packet_HeroConsumable>& packet) {
    // For an unknown character every item is skipped, and the answer carries no hero but still the
    // inventory.
    const auto hero = _userData->GetZovurari(packet->HeroId);
    for (const auto& potions : packet->Request->items) {
        const auto row = Table_Manager::Instance()->GetData<Table_Item>(potions->item_id);
        if (!hero || !row) continue;
        // `TryAdd` keeps the first record. With 10 potions and two taps of one each, 10 is noted
        // and the later 9 is not, so a refusal gives back all of them.
        _heroesBefore.TryAdd(hero->ID(), Describe(*hero));
        _potionsBefore.TryAdd(row->id, _userData->GetItemCount(row->id));
        // One potion is worth `value1`, so three potions of 50 give 150.
        if (!hero->IsMaxLevel()) GainExp(*hero, row->value1 * potions->quantity);
        _userData->SetItem(row->id, _userData->GetItemCount(row->id) - potions->quantity);
    }
    packet->Response = New<Packet_HeroConsumable::Encrypted>();
    packet->Response->hero = hero ? Describe(*hero) : nullptr;
    // Described after the loop, so the answer lists the whole inventory with the potions already
    // taken off.
    packet->Response->items = Describe(_userData->Items);
}

void LocalNetworkController::TakeBack() {
    if (_heroesBefore.IsEmpty()) return;
    // These are the recorded values themselves, not differences, so it does not matter how many
    // taps came in between.
    for (const auto& [id, hero] : _heroesBefore) _userData->SetZovurariInfo(hero, false);
    for (const auto& [id, quantity] : _potionsBefore) _userData->SetItem(id, quantity);
    SendMessage(MessageID::Event_InfoUpdate_UserData, _userData);
}
