/*
 * Applies the answers to purchases, exchanges, vaults, subscriptions and character sales. Most
 * answers hold new totals, whereas analytics wants the amount gained or spent, so the order of
 * steps matters: a handler either notes the old balance before writing, or reports before it
 * writes. Rewards that count as purchased go through one shared report, which turns reward types
 * into analytics currencies.
 */
#include "game/core/Identifiers.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/answers/Applier.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"

using namespace Network;

namespace {

struct Shop : Internal::Applier {
    // The token count has to be read before `SetItems` overwrites it. With 40 tokens before and 55
    // after, 15 are reported as gained.
    void SellCharacters(Packet_HeroesSell::Encrypted& answer) {
        const int tokensBefore = user.GetItemCount(ID_Item::CommonToken);
        user.SetItems(answer.updated_items, true);
        user.SetZovurariInfos(answer.updated_heroes, true);
        analytics.AddResource(Currency::CommonToken, user.GetItemCount(ID_Item::CommonToken) - tokensBefore,
                              ItemType::PurchaseNormal, Reason::Exchange);
    }

    void TakeSubscriptionReward(Packet_UserSubscriptions::Encrypted& answer) {
        SetReward(answer);
        ReportPurchased(answer.rewards, Reason::Period);
    }

    void SetVaults(Packet_GetVaults::Encrypted& answer) { user.VaultData->SetInfos(answer.vaults); }

    // The count and the reward are applied whatever happens next. All that follows the lookup of
    // the vault serves analytics, so the early returns lose a report but no reward.
    void OpenVault(Packet_Vaults::Encrypted& answer) {
        user.VaultData->MinusCount();
        SetReward(answer);

        const auto vault = user.VaultData->GetVaultInfoByID(analytics.Request_VaultID);
        if (!vault) return;
        // Forgotten before the products are looked up, so the ID is gone even if the table has no
        // row for this product.
        analytics.Request_VaultID = nullptr;
        const auto products = Table_Manager::Instance()->GetDataList(&Table_Shop::product_id, vault->product_id);
        if (products.IsEmpty()) return;
        // One product can have several rows, and the last one decides. A booster is reported as a
        // period; anything else as goods if it holds exactly one reward, or as a package if it
        // holds, say, three.
        if (Type_ShopPlace(products.Last()->place_type) == Type_ShopPlace::Booster)
            ReportPurchased(answer.rewards, Reason::Period);
        else ReportPurchased(answer.rewards, answer.rewards.Count() == 1 ? Reason::Goods : Reason::Package);
    }

    void Buy(Packet_ShopGeneral::Encrypted& answer) {
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
        analytics.RemoveResource(Currency::Meteor, DiamondsSpent(), ItemType::PurchaseNormal, Reason::Goods);
        analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::PurchaseNormal, Reason::Goods);
    }

    void ExchangeItems(Packet_ShopExchangeItem::Encrypted& answer) { user.SetItems(answer.items, false); }

    // Both balances are noted first because the answer is about to change them. Going from 500
    // guild coins to 380 reports 120 spent, while a coin whose balance stays the same reports 0.
    void Exchange(Packet_ShopExchange::Encrypted& answer) {
        const int guildCoins = user.GuildCoin;
        const int arenaCoins = user.PvPCoin;
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
        analytics.RemoveResource(Currency::GuildCoin, guildCoins - user.GuildCoin, ItemType::PurchaseNormal,
                                 Reason::Exchange);
        analytics.RemoveResource(Currency::ArenaCoin, arenaCoins - user.PvPCoin, ItemType::PurchaseNormal,
                                 Reason::Exchange);
    }

    void BuyRandomOffer(Packet_ShopRandom::Encrypted& answer) {
        SetReward(answer);
        Track("Buy_money");
    }

    // The reports must come before the setters, since they subtract the old balances from the new
    // ones. With 300 paid diamonds and 50 ordinary ones, an answer of 200 and 150 reports 100
    // removed and 100 added; after the setters both would be 0.
    void ConvertToDiamonds(Packet_ShopPCashToCash::Encrypted& answer) {
        analytics.RemoveResource(Currency::Comet, user.PDiamond - answer.pcash, ItemType::Purchase, Reason::Meteor);
        analytics.AddResource(Currency::Meteor, answer.cash - user.Diamond, ItemType::Purchase, Reason::CometExchange);
        user.SetDiamond(answer.cash);
        user.SetPDiamond(answer.pcash);
    }

    void ConvertToGold(Packet_ShopPCashToGold::Encrypted& answer) {
        user.SetGold(answer.gold);
        user.SetPDiamond(answer.pcash);
    }

    // As with diamonds, the old values are used up by the reports before the setters replace them.
    // The gain is the new heart total minus the count read here.
    void ConvertToHearts(Packet_ShopPCashToHeart::Encrypted& answer) {
        const int hearts = user.GetCurrentcyCount(ID_Currency::Heart, 0);
        analytics.RemoveResource(Currency::Comet, user.PDiamond - answer.pcash, ItemType::Purchase, Reason::Stamina);
        analytics.AddResource(Currency::Stamina, answer.heart - hearts, ItemType::Purchase, Reason::CometExchange);
        user.SetHeartInfo(answer.heart, answer.heart_next_regen_seconds);
        user.SetPDiamond(answer.pcash);
    }

private:
    // Analytics has its own names: ordinary diamonds are Meteor there, paid ones Comet and hearts
    // Stamina. A reward without a counterpart gives no value, and the caller then leaves it out.
    static std::optional<Currency> CurrencyOf(const RewardInfo& reward) {
        switch (reward.type) {
        case ID_Currency::Diamond: return Currency::Meteor;
        case ID_Currency::Gold: return Currency::Gold;
        case ID_Currency::Heart: return Currency::Stamina;
        case ID_Currency::CashDiamond: return Currency::Comet;
        // Items share one reward type, so the ID has to tell them apart. Only the production kit
        // is reported.
        case ID_Currency::Item:
            if (reward.id == ID_Item::AvatarProductionKit) return Currency::MakeKit;
            return std::nullopt;
        default: return std::nullopt;
        }
    }

    // Each reward is reported by itself, so two gold rewards make two entries rather than one sum.
    // The list must not contain null, as every entry is dereferenced.
    void ReportPurchased(const List<Ref<RewardInfo>>& rewards, Reason reason) {
        for (const auto& reward : rewards)
            if (const auto currency = CurrencyOf(*reward))
                analytics.AddResource(*currency, reward->amount, ItemType::Purchase, reason);
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::ShopAnswers = {
    {PacketID::HeroesSell, By<&Shop::SellCharacters>},
    {PacketID::UserSubscriptions, By<&Shop::TakeSubscriptionReward>},
    {PacketID::GetVaults, By<&Shop::SetVaults>},
    {PacketID::Vaults, By<&Shop::OpenVault>},
    {PacketID::ShopGeneral, By<&Shop::Buy>},
    {PacketID::ShopExchangeItem, By<&Shop::ExchangeItems>},
    {PacketID::ShopExchange, By<&Shop::Exchange>},
    {PacketID::ShopRandom, By<&Shop::BuyRandomOffer>},
    {PacketID::ShopPCashToCash, By<&Shop::ConvertToDiamonds>},
    {PacketID::ShopPCashToGold, By<&Shop::ConvertToGold>},
    {PacketID::ShopPCashToHeart, By<&Shop::ConvertToHearts>},
};

void UserController::OnPacket_Shop(const Ref<Packet_Base>& packet) {
    Internal::ShopAnswers.Apply(*this, packet);
}
