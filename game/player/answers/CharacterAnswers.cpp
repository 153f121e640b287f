/*
 * Applies the answers that change characters: recruiting, awakening, rebirth, equipment, skills
 * and grinding. Methods that need only the result take the answer's record, while those that must
 * know what was asked, such as the slot or the scroll, take the whole packet. Paid changes go
 * through `ApplyPaidChange`, after which `GoldSpent` gives the price as the balance at the start
 * less the new one.
 */
#include "game/core/Identifiers.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/answers/Applier.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"

using namespace Network;

namespace {

constexpr int HeadScroll = 1;

ProgressionStatus OutcomeOf(const Packet_HeroEquipment::Encrypted& answer) {
    return answer.is_success ? ProgressionStatus::Complete : ProgressionStatus::Fail;
}

struct Characters : Internal::Applier {
    void Recruit(Packet_HeroRecruit::Encrypted& answer) { user.SetZovurariInfo(answer.hero, true); }

    void TakeAwakeReward(Packet_HeroAwakeReward::Encrypted& answer) {
        user.SetDiamond(answer.cash);
        user.SetZovurariInfo(answer.hero, true);
    }

    // The price is not in the answer but follows from the balances: with 5000 gold before and 4200
    // after, 800 is reported. `GoldSpent` would give 0 if it were called before `ApplyPaidChange`.
    void Awaken(Packet_HeroAwake::Encrypted& answer) {
        ApplyPaidChange(answer);
        Track(Format("Levelup_Lv{0}", OrDefault(answer.hero)->awake));
        Count(Type_Achievement::Awaken);
        analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::Manager, Reason::Advancement);
    }

    void Rebirth(Packet_HeroRebirth::Encrypted& answer) {
        user.SetZovurariInfo(answer.hero, true);
        Track(Format("Eat_self_{0}", OrDefault(answer.hero)->rebirth));
    }

    // A failed attempt is handled here as well. It still updates gold, character and items, and
    // reports the gold spent, but it counts as `EnhancementFailure` and tracks no milestone.
    void Enhance(Packet_HeroEquipment& packet) {
        const Packet_HeroEquipment::Encrypted& answer = *packet.Response;
        ReportEnhancing(ProgressionStatus::Start, *packet.Request);
        ApplyPaidChange(answer);
        controller.SendMessage(MessageID::Event_Lab_Equipment_EnhanceResult, answer.is_success);
        // Comes after `ApplyPaidChange`, because the milestone is read from the user's updated
        // character and not from the answer.
        if (answer.is_success) TrackMilestone(OrDefault(answer.hero)->hero_id, packet.Request->index);
        Count(answer.is_success ? Type_Achievement::Enhancement : Type_Achievement::EnhancementFailure);
        ReportEnhancing(OutcomeOf(answer), *packet.Request);
        analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::Equip, Reason::Enhance);
    }

    // Both progression reports use only the request and the success flag, so they can go out
    // before the change is applied. The gold report cannot, as it needs the new balance. Unlike
    // enhancing, a failure here is not counted as an achievement.
    void Enchant(Packet_HeroEquipmentEnchant& packet) {
        const Packet_HeroEquipmentEnchant::Encrypted& answer = *packet.Response;
        const bool isHead = packet.Request->enchant_type == HeadScroll;
        ReportEnchanting(ProgressionStatus::Start, *packet.Request);
        if (answer.is_success) Track(isHead ? "equipment_magic_head" : "equipment_magic_tail");
        ReportEnchanting(OutcomeOf(answer), *packet.Request);

        ApplyPaidChange(answer);
        controller.SendMessage(MessageID::Event_CharacterInfo_Equipment_Enchant_Result, answer.is_success);
        if (answer.is_success) Count(Type_Achievement::Enchantment);
        analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::Equip,
                                 isHead ? Reason::ScrollHead : Reason::ScrollTail);
    }

    void TrainSkill(Packet_ResearchSkill& packet) {
        ApplyPaidChange(*packet.Response);
        const List<int> levels = OrDefault(packet.Response->hero)->skill_levels;
        // An index outside the list sends no event, but the training below is still counted.
        if (const int index = packet.Request->skill_index; levels.HasIndex(index))
            Track(Format("skill_strengthen_Lv{0}", levels[index]));
        Count(Type_Achievement::SkillTraining);
    }

    // The achievement grows by the amount in the request, so grinding 3 at once passes 3 in a
    // single call.
    void Grind(Packet_ResearchBreakHero& packet) {
        ApplyPaidChange(*packet.Response);
        Count(Type_Achievement::ZovurariGrind, packet.Request->amount);
        Track("break_down");
        analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::Decomposition, Reason::Result);
        // Of the rewards, only avatar production kits are reported as a gained resource. The items
        // themselves reach the user through `ApplyPaidChange`, so `SetReward` is not called.
        for (const auto& reward : packet.Response->rewards)
            if (reward->type == ID_Currency::Item && reward->id == ID_Item::AvatarProductionKit)
                analytics.AddResource(Currency::MakeKit, reward->amount, ItemType::Decomposition, Reason::Result);
        analytics.DesignEvent(Event1::Lab, Event2::Decomposition, Format("CharacterID{0}", packet.Request->hero_id));
    }

private:
    /// These answers list the whole inventory, even when that is empty.
    void ApplyPaidChange(const auto& answer) {
        user.SetGold(answer.gold);
        user.SetZovurariInfo(answer.hero, true);
        user.SetItems(answer.items, false);
    }

    // A missing character or an empty slot counts as level 0, which is no milestone. Level 20
    // tracks "equipment_en_Lv20", while level 21 tracks nothing.
    void TrackMilestone(int heroID, int slot) {
        const auto character = user.GetZovurari(heroID);
        const auto equipment = character ? character->GetEquipment(slot) : nullptr;
        const int level = equipment ? equipment->Level : 0;
        if (level == 10 || level == 20 || level == 30) Track(Format("equipment_en_Lv{0}", level));
    }

    // Sends one event for the slot and one more for each kind of material. With two materials that
    // makes 3 events for the start and 3 for the outcome, 6 for the whole attempt.
    void ReportEnhancing(ProgressionStatus status, const Packet_HeroEquipment::Request_HeroEquipment& request) {
        analytics.ProgressionEvent_EquipmentEnchant_Equipment1(status, request.index);
        for (const auto& item : request.items)
            analytics.ProgressionEvent_EquipmentEnchant_Equipment2(status, request.index, item->item_id,
                                                                   item->quantity);
    }

    // Follows the same pattern as `ReportEnhancing`, keyed by the enchantment instead of the slot.
    // Any type other than `HeadScroll` is reported as a tail.
    void ReportEnchanting(ProgressionStatus status,
                          const Packet_HeroEquipmentEnchant::Request_HeroEquipmentEnchant& request) {
        const int id = request.enchant_id;
        const bool isHead = request.enchant_type == HeadScroll;
        if (isHead) analytics.ProgressionEvent_EquipmentEnchant_Head1(status, id);
        else analytics.ProgressionEvent_EquipmentEnchant_Tail1(status, id);
        for (const auto& item : request.items) {
            if (isHead) analytics.ProgressionEvent_EquipmentEnchant_Head2(status, id, item->item_id, item->quantity);
            else analytics.ProgressionEvent_EquipmentEnchant_Tail2(status, id, item->item_id, item->quantity);
        }
    }
};

} // namespace

// Each method's parameter decides what `By` hands over: a packet class gets the packet, a record
// class gets its answer. Changing a parameter's type is enough to switch between them.
constinit const Internal::AnswerTable Internal::CharacterAnswers = {
    {PacketID::HeroRecruit, By<&Characters::Recruit>},
    {PacketID::HeroAwakeReward, By<&Characters::TakeAwakeReward>},
    {PacketID::HeroAwake, By<&Characters::Awaken>},
    {PacketID::HeroRebirth, By<&Characters::Rebirth>},
    {PacketID::HeroEquipment, By<&Characters::Enhance>},
    {PacketID::ResearchSkill, By<&Characters::TrainSkill>},
    {PacketID::HeroEquipmentEnchant, By<&Characters::Enchant>},
    {PacketID::ResearchBreakHero, By<&Characters::Grind>},
};

void UserController::OnPacket_ZovurariManagement(const Ref<Packet_Base>& packet) {
    Internal::CharacterAnswers.Apply(*this, packet);
}
