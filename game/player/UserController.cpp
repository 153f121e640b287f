/*
 * Turns messages from the bus into changes of the player's data. An answer from the server enters
 * at `OnMessage`, goes through the route table in `ApplyAnswer` to the handlers that know its
 * packet id, then through `ApplyLoginAnswer`, and is announced to the screens last. The handlers
 * share `UserData`, and `SetReward` and `UpdateLocalAchievement` are the common ways to write
 * balances and counters into it. A scene reset replaces `UserData` with an empty one, so a
 * reference taken before a reset shows the old account.
 */
#include "game/player/UserController.h"

#include "engine/device/Device.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/UserInfo.h"
#include "game/player/Data_User.h"
#include "game/player/answers/AnswerTable.h"
#include "game/player/rewards/Data_Vault.h"

using namespace Network;

namespace {

// Held weakly, so this variable doesn't keep a destroyed controller alive, and `Instance` can give
// null before `AwakeImpl` and after the end.
Weak<UserController> instance;

/// The stages whose victories count as `StageClear1` to `StageClear10`.
constexpr int CountedStageIDs[] = {1022, 2022, 3022, 4022, 5022, 1034, 2034, 3034, 4034, 5034};

// For types whose state is one running total, such as a level: the three spans take the same
// number, and a repeated call with it changes nothing.
void SetCounts(AchievementInfo& counts, int total) {
    counts.lifetime = counts.daily = counts.weekly = total;
}

// For types that count events. Unlike `SetCounts` it must run once for each event, as a repeated
// call counts twice.
void AddToCounts(AchievementInfo& counts, int amount) {
    counts.lifetime += amount;
    counts.daily += amount;
    counts.weekly += amount;
}

// The type is advanced for each entry, matching or not, so the order of `CountedStageIDs` has to
// be that of the enumerators. Stage 3022 is the third entry: the type has been raised twice from
// `StageClear1` when it matches. A stage that isn't listed runs through the loop and counts
// nothing.
void CountStageClear(Data_User& user, int stageID) {
    for (int type = static_cast<int>(Type_Achievement::StageClear1); const int countedID : CountedStageIDs) {
        if (countedID == stageID) AddToCounts(*user.GetAchievementInfo(type), 1);
        ++type;
    }
}

} // namespace

// Both objects exist from the start, so messages that arrive before a login find data to work on,
// though it is empty.
UserController::UserController() : UserData(New<Data_User>()), UserInfo(New<Network::UserInfo>()) {}

Ref<UserController> UserController::Instance() {
    return instance.Lock();
}

// The stored credential is dropped at each start. `StoreAccount` writes it again when an account
// is answered, so nothing may count on finding it here before that.
void UserController::AwakeImpl() {
    MessageListener::AwakeImpl();
    instance = this;
    SaveManager::DeleteKey(SaveManager::Key::Credential);
}

// A new case in `OnMessage` needs its id in this list too. The two guild messages have no case in
// the switch there; they are listed for `OnMessage_Guild`.
void UserController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Logo_DirectionEnd, MessageID::Event_Intro_OnClick_TouchToStart,
                 MessageID::Event_Corvane_CheckServer_Succeed, MessageID::Event_Init_LoadedStaticData,
                 MessageID::Event_SceneChange_End, MessageID::Response_Net_UserDataUpdate,
                 MessageID::Call_Info_UserData, MessageID::Response_Net_Guild, MessageID::Event_Net_UpdateGuildData,
                 MessageID::Response_Shop_Commodity, MessageID::Call_Net_PurchaseInfoUpdate,
                 MessageID::Call_Scene_Reset});
}

// The guild part sees each message before the switch does, whatever its id, so it has to filter
// for itself.
void UserController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    OnMessage_Guild(msgID, sender, data);
    switch (msgID) {
    case MessageID::Event_Logo_DirectionEnd: _init = true; return;
    case MessageID::Event_Intro_OnClick_TouchToStart:
        // Set here as well as at the end of the logo, because `ResetSession` clears it and
        // `JudgeSetting` ignores settings until it is set again.
        _init = true;
        return Device::IsMobile() ? NimblaLogin() : GuestLogin();
    case MessageID::Event_Corvane_CheckServer_Succeed: return NetLogin();
    case MessageID::Event_Init_LoadedStaticData: return UserData->Init();
    case MessageID::Event_SceneChange_End:
    // Answered immediately and not posted, so whoever asks has the data before its own call
    // returns.
    case MessageID::Call_Info_UserData: return SendMessageImmediate(MessageID::Event_Info_UserData, UserData);
    case MessageID::Response_Net_UserDataUpdate:
        // Data that is not a packet gives null in the cast and is ignored.
        if (const auto packet = data.As<Packet_Base>()) ApplyAnswer(packet);
        return;
    case MessageID::Response_Shop_Commodity: return UserData->VaultData->AddCount();
    case MessageID::Call_Net_PurchaseInfoUpdate:
        SendMessage(MessageID::Request_Net_Packet, New<Packet_UserCheckDaily>());
        return SendMessage(MessageID::Request_Net_Packet, New<Packet_GetVaults>());
    case MessageID::Call_Scene_Reset: return ResetSession();
    default: return;
    }
}

// The handlers run before `ApplyLoginAnswer`, so an answer's contents are stored by the time the
// login asks for its next packet. The screens are told last and thus read finished data.
void UserController::ApplyAnswer(const Ref<Packet_Base>& packet) {
    using namespace Internal;
    // Pairs a table of packet ids with the member function that applies them. A new group of
    // answers needs a line in `Routes`, or its handler is not called from here.
    struct Route {
        const AnswerTable& answers;
        void (UserController::*handler)(const Ref<Packet_Base>&);
    };
    // An answer that two of them know is applied by both, in this order.
    static constexpr Route Routes[] = {
        {WorkshopAnswers, &UserController::OnPacket_Workshop},
        {CharacterAnswers, &UserController::OnPacket_ZovurariManagement},
        {ArenaAnswers, &UserController::OnPacket_PvP},
        {GroupArenaAnswers, &UserController::OnPacket_PvP3vs3},
        {AchievementAnswers, &UserController::OnPacket_Achievement},
        {ShopAnswers, &UserController::OnPacket_Shop},
        {GachaAnswers, &UserController::OnPacket_Gacha},
        {EventAnswers, &UserController::OnPacket_Event},
        {AccountAnswers, &UserController::OnPacket_Account},
        {StageAnswers, &UserController::OnPacket_Stage},
    };
    for (const Route& route : Routes)
        if (route.answers.Knows(packet->PacketID)) (this->*route.handler)(packet);

    // This gets each packet, not just those of a login, and gives true for the ones it doesn't
    // know. The update is therefore withheld only when an answer has stopped the player.
    if (ApplyLoginAnswer(packet)) SendMessage(MessageID::Event_InfoUpdate_UserData, UserData);
}

// An answer without a reward part arrives as null and leaves the data as it is.
void UserController::SetReward(const Ref<UserInfoRewardRelated>& userInfoReward) {
    if (!userInfoReward) return;
    const UserInfoRewardRelated& delta = *userInfoReward;
    SetReward(delta.gold, delta.cash, delta.pcash, delta.ticket, delta.ticket2, delta.heart,
              delta.heart_next_regen_seconds, delta.updated_heroes, delta.items, delta.enchant_ids, delta.subscriptions,
              delta.guild_coin, delta.arena_coin, delta.arena_coin2, delta.wallpaper_ids);
}

void UserController::SetReward(std::optional<int> gold, std::optional<int> cash, std::optional<int> pcash,
                               std::optional<int> pvpTicket, std::optional<int> pvp3vs3Ticket, std::optional<int> heart,
                               std::optional<int> heart_next_regen_seconds, const List<Ref<HeroInfo>>& updated_heroes,
                               const List<Ref<ItemInfo>>& items, const List<int>& enchantIDs,
                               const List<Ref<SubscriptionInfo>>& subscriptions, std::optional<int> guildCoin,
                               std::optional<int> arena_coin, std::optional<int> grouparena_coin,
                               const List<int>& wallpaperIDs) {
    // The numbers are handed on as optionals. Whether there is a value is left to each setter, so
    // don't unwrap them here with a default: a missing balance would then become 0.
    UserData->SetGold(gold);
    UserData->SetDiamond(cash);
    UserData->SetPDiamond(pcash);
    UserData->SetPvPTicket(pvpTicket);
    UserData->SetPvP3vs3Ticket(pvp3vs3Ticket);
    UserData->SetHeartInfo(heart, heart_next_regen_seconds);
    UserData->SetSubscriptionInfos(subscriptions);
    UserData->SetGuildCoin(guildCoin);
    UserData->SetPvPCoin(arena_coin);
    UserData->SetPvP3vs3Coin(grouparena_coin);
    if (!wallpaperIDs.IsEmpty()) UserData->SetWallpaperIDs(wallpaperIDs);
    if (!enchantIDs.IsEmpty()) UserData->SetEnchantIds(enchantIDs);
    if (updated_heroes) {
        UserData->SetZovurariInfos(updated_heroes, true);
        // Counted after the heroes have been stored, so that new ones are in the total.
        UpdateLocalAchievement(Type_Achievement::Zovuraris, UserData->ZovurariCount());
    }
    if (!items.IsEmpty()) UserData->SetItems(items, false);
}

void UserController::UpdateLocalAchievement(Type_Achievement achievementType, int value) {
    using enum Type_Achievement;
    const Ref<AchievementInfo> counts = UserData->GetAchievementInfo(static_cast<int>(achievementType));
    switch (achievementType) {
    // `value` is ignored here. The level is read from `UserData`, which must already hold the new
    // one when this is called.
    case TowerLevel: return SetCounts(*counts, UserData->TowerClearedLevel);
    case Zovuraris:
    case AccountLevel: return SetCounts(*counts, value);
    case ZovurariGrind:
    case Potion: return AddToCounts(*counts, value);
    // The stage's id selects which of the ten counters goes up; the counter of `StageClearCheck`
    // itself is not touched.
    case StageClearCheck: return CountStageClear(*UserData, value);
    case LunchReward:
    case EveningReward: return;
    default:
        // The upper bound is exclusive: the stage counters from `StageClear1` on are raised
        // through `StageClearCheck`. Types in this range that need other treatment have to be
        // caught by a case above, or they would count one per call.
        if (achievementType >= AdventureProgress && achievementType < StageClear1) AddToCounts(*counts, 1);
    }
}
