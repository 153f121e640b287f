/*
 * Applies the answers about producing characters, buying production slots, studying runes and
 * collecting page rewards. Production answers bring the list of productions, which is handed to
 * the user before anything is reported. Finishing one production and finishing all of them share a
 * single routine. The rune study depends on the affiliation and rune IDs that analytics holds from
 * before the answer.
 */
#include "game/core/Identifiers.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/answers/Applier.h"
#include "game/player/characters/Data_Affiliation.h"

using namespace Network;

namespace {

struct Workshop : Internal::Applier {
    void StartProduction(Packet_ResearchHero::Encrypted& answer) {
        user.SetZovurariProductionInfos(answer.research_heroes);
        user.SetItems(answer.items, false);
        analytics.DesignEvent_Item(ID_Item::AvatarProductionKit, 1);
        Track("use_composite");
        analytics.RemoveResource(Currency::Gold, 1, ItemType::Recruit, Reason::Start);
        analytics.DesignEvent(Event1::Recruit, Event2::Start, "On");
    }

    // The extra event is for a production that was paid for with diamonds; one that cost none only
    // goes through the shared steps.
    void FinishProduction(Packet_ResearchHeroComplete::Encrypted& answer) {
        TakeProducts(answer);
        if (DiamondsSpent() > 0) analytics.DesignEvent(Event1::Recruit, Event2::Immediately, "On");
    }

    // The answer types need no common base: `TakeProducts` is a template that asks for the
    // productions, the updated characters and the diamonds.
    void FinishAllProductions(Packet_ResearchHeroCompleteAll::Encrypted& answer) { TakeProducts(answer); }

    void BuySlot(Packet_ResearchHeroSlotUnlock::Encrypted& answer) {
        user.SetDiamond(answer.cash);
        user.SetZovurariProductionInfos(answer.research_heroes);
        analytics.RemoveResource(Currency::Meteor, DiamondsSpent(), ItemType::Recruit, Reason::HireSlotPurchase);
    }

    // The rune is looked up once and its level read twice, before the new levels are written for
    // the start and afterwards for the outcome. Without a board or rune both progression reports
    // are left out, but the answer is applied all the same.
    void StudyRune(Packet_HouseRunes::Encrypted& answer) {
        const auto board = user.GetAffiliationData(analytics.LabRuneAffiliation);
        const auto studied = board ? board->GetRune(analytics.LabRuneID) : nullptr;
        if (studied) analytics.ProgressionEvent_Lab(ProgressionStatus::Start, studied->Level);

        // Gold, rune levels and items are taken over before success is looked at, so a failed
        // study updates them as well.
        user.SetGold(answer.gold);
        for (const auto& rune : answer.runes) user.SetRuneLevel(rune->rune_id, rune->level);
        user.SetItems(answer.items, false);
        // Sent after the writes above, so that a listener finds the new levels and items.
        controller.SendMessage(MessageID::Event_Workshop_Affiliation_RuneUpgradeResult, answer.is_success);
        if (answer.is_success) {
            Track("use_research");
            Count(Type_Achievement::AffiliationRune);
        }

        const auto outcome = answer.is_success ? ProgressionStatus::Complete : ProgressionStatus::Fail;
        if (studied) analytics.ProgressionEvent_Lab(outcome, studied->Level);
        analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::House, Reason::Start);
        analytics.DesignEvent(Event1::Lab, Event2::House, "In");
    }

    void TakePageReward(Packet_HouseReward::Encrypted& answer) {
        // The list starts at 0 but the affiliations at 1, so the entry at index 2 belongs to
        // affiliation 3. An affiliation without a board is skipped.
        for (int index = 0; index < answer.house_reward_progress.Count(); ++index)
            if (const auto board = user.GetAffiliationData(Type_Affiliation(index + 1)))
                board->SetRewardedPages(answer.house_reward_progress[index]);
        SetReward(answer);
    }

private:
    /// Counts as one production, however many slots have finished.
    void TakeProducts(const auto& answer) {
        user.SetZovurariProductionInfos(answer.research_heroes);
        user.SetZovurariInfos(answer.updated_heroes, true);
        user.SetDiamond(answer.cash);
        Count(Type_Achievement::ZovurariProduction);
        // Reports the total number of characters, not the number gained, so the new ones must have
        // been added above.
        Count(Type_Achievement::Zovuraris, user.ZovurariCount());
        analytics.RemoveResource(Currency::Meteor, DiamondsSpent(), ItemType::Recruit, Reason::HireImmediately);
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::WorkshopAnswers = {
    {PacketID::ResearchHero, By<&Workshop::StartProduction>},
    {PacketID::ResearchHeroComplete, By<&Workshop::FinishProduction>},
    {PacketID::ResearchHeroCompleteAll, By<&Workshop::FinishAllProductions>},
    {PacketID::ResearchHeroSlotUnlock, By<&Workshop::BuySlot>},
    {PacketID::HouseRunes, By<&Workshop::StudyRune>},
    {PacketID::HouseReward, By<&Workshop::TakePageReward>},
};

void UserController::OnPacket_Workshop(const Ref<Packet_Base>& packet) {
    Internal::WorkshopAnswers.Apply(*this, packet);
}
