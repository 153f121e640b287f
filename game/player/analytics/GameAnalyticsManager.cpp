/*
 * Translates what happens in the game into events for the analytics service. The public methods
 * build names and numbers and pass them to `SendProgression`, `SendResource` or `SendDesign`,
 * which drop them while `_enable` is false; `AdEvent` and `BusinessEvent` test it themselves.
 * Several progression events also read members such as `LabRunePage`, `PvPEnemy` and
 * `EquipmentPercent`, which are not set here and must be filled in before the call. Gains are
 * worked out as the difference between the player's data before and after, so callers have to keep
 * a copy from before.
 */
#include "game/player/analytics/GameAnalyticsManager.h"

#include "engine/math/Numbers.h"
#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/core/GameDefine.h"
#include "game/core/GameTypes.h"
#include "game/core/Identifiers.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Currency = GameAnalyticsManager::Currency;
using Progression02 = GameAnalyticsManager::Progression02;
using Progression03 = GameAnalyticsManager::Progression03;
using ResourceItemID = GameAnalyticsManager::ResourceItemID;

/// Screens whose names are too long to be told apart by their beginning, or say too little.
constexpr std::pair<const char*, const char*> ScreenLabels[] = {
    {"UISearchRewardLobby", "SearchBuilding"},
    {"UICharacterInfo_Upgrade_AwakeResult", "CharAwakeResult"},
    {"UIPopup_FirstPurchase", "FirstPurchasePop"},
    {"UISkillTraining_Complete", "SkillTRComplete"},
    {"UICharacterInfo_AwakeInfo", "CharAwakeInfo"},
    {"UIStage_SearchCheck", "PvPWeeklyReward"},
    {"UIPvP_WeeklyCompensation", "PvPWeeklyReward"},
    {"UIMonsterInformation", "MonsterInfo"},
    {"UIBattleResult_Success", "BattleSuccess"},
    {"UIBattleResult_Failure", "BattleFailure"},
    {"UIPvPBattleResult_Success", "PvPSuccess"},
    {"UICharacterInfo_Equipment_Enchant", "CharEnchant"},
    {"UIPvPBattleResult_Weekly", "PvPResultWeekly"},
    {"UIAstrone_Dungeon_PopUp", "DungeonPop"},
    {"UICharacterInfo_Upgrade_RebirthResult", "CharRebirthResult"},
    {"UIGuild_Popup_MessageChange", "GuildChangePop"},
    {"UIPvPBattleResult_Failure", "PvPFailure"},
    {"UICharacterInfo_RebirthInfo", "CharRebirthInfo"},
    {"UIGuild_Popup_Donation", "GuildDonation"},
    {"UIPvPBattleResult_Info", "PvPResultInfo"},
    {"UISearch_ImmediComplete_Popup", "SearchImmediPop"},
    {"UIChangeProfileHero", "ChangeProfile"},
    {"UIUserInfo_ChangeNamePopUp", "ChangeNamePop"},
    {"UICollection_CharacterInfo", "CollectionChar"},
    {"UICharacterManagement", "CharacterMNG"},
    {"UICharacterInfo_IllustMode", "CharacterIllust"},
    {"UIBattleResult_AutoNextResult", "BattleAutoResult"},
};

// Names in the table are taken by exact match. For others the first two characters and the
// underscores go, and the rest is cut to `MaxLength`, so "UIGuild_Main" becomes "GuildMain" if
// that fits. The name must have at least two characters, which `DesignEvent_UI` checks. Two long
// names with the same beginning would fall together; such a screen needs a line in `ScreenLabels`.
String LabelOfScreen(const String& name) {
    for (const auto& [screen, label] : ScreenLabels)
        if (name == screen) return label;
    return Strings::Left(Strings::Replace(Strings::Substring(name, 2), "_", ""), GameAnalyticsManager::MaxLength);
}

// Holds no last id: a dungeon reaches up to the first id of the entry before it in `Dungeons`.
struct Dungeon {
    int firstStageID;
    const char* name;
};

constexpr Dungeon Dungeons[] = {
    {GameDefine::StageID_Fountain, "Fountain"},
    {GameDefine::StageID_Treasure, "DailyWareHouse"},
    {GameDefine::StageID_Ether, "EtherMine"},
};

// The first entry whose first id isn't above the stage's wins, so the table has to run from the
// highest first id to the lowest. With first ids of, say, 300, 200 and 100, stage 205 passes over
// 300 and stops at 200; in rising order it would stop at 100. A stage below all of them gives
// null.
const Dungeon* FindDungeon(int stageID) {
    for (const Dungeon& dungeon : Dungeons)
        if (stageID >= dungeon.firstStageID) return &dungeon;
    return nullptr;
}

// Looks through the stages of the same world for the smallest id with the same type and degree.
// The search starts from the stage's own id, so the result is never above it and the level derived
// from it is at least 1.
int FirstStageIDOfDifficulty(const Table_Stage& stage) {
    int first = stage.id;
    for (const auto& other : Table_Manager::Instance()->GetDataList(&Table_Stage::world_id, stage.world_id))
        if (other->stage_type == stage.stage_type && other->stage_degree == stage.stage_degree)
            first = std::min(first, other->id);
    return first;
}

// The three difficulties share one reason. A type without a reason gives no value, and
// `SendStageGains` then reports nothing for it.
std::optional<ResourceItemID> ReasonOfGains(const Table_Stage& stage) {
    switch (Type_Stage(stage.stage_type)) {
    case Type_Stage::Beginner:
    case Type_Stage::Expert:
    case Type_Stage::Veteran: return ResourceItemID::BasicBattle;
    case Type_Stage::Astron: return ResourceItemID::DailyBattle;
    case Type_Stage::Tower: return ResourceItemID::TowerBattle;
    default: return std::nullopt;
    }
}

// A reward without a counterpart among the reported currencies gives no value and is left out by
// `AddResource_Reward`. Of the items just two are followed, told apart by their id and not by
// their type.
std::optional<Currency> CurrencyOf(const Network::RewardInfo& reward) {
    switch (reward.type) {
    case ID_Currency::Diamond: return Currency::Meteor;
    case ID_Currency::Gold: return Currency::Gold;
    case ID_Currency::GuildCoin: return Currency::GuildCoin;
    case ID_Currency::PvPCoin: return Currency::ArenaCoin;
    case ID_Currency::Item:
        if (reward.id == ID_Item::Astron_TicketCharge) return Currency::DailyAddTicket;
        if (reward.id == ID_Item::AvatarProductionKit) return Currency::MakeKit;
        return std::nullopt;
    default: return std::nullopt;
    }
}

Progression02 LabelOf(Type_Affiliation affiliation) {
    switch (affiliation) {
    case Type_Affiliation::Dornmark: return Progression02::Dornmark;
    case Type_Affiliation::Fernsong: return Progression02::Fernsong;
    case Type_Affiliation::Quorensa: return Progression02::Quorreensa;
    case Type_Affiliation::Tessarian: return Progression02::Tessarian;
    // Takes each affiliation not named above, so a new one would be reported under this label
    // until it gets its own case.
    default: return Progression02::Rosemary;
    }
}

// Takes plain text as well as an enumerator. The number is not padded: "Stage" and 5 give
// "Stage5", while worlds and tutorials are formatted with two digits elsewhere.
String Numbered(auto name, int number) {
    return Format("{0}{1}", name, number);
}

} // namespace

Ref<GameAnalyticsManager> GameAnalyticsManager::Instance() {
    return RunInstance<GameAnalyticsManager>();
}

// The service is started even when `enable` is false; the flag holds back the sending, not the
// start.
void GameAnalyticsManager::Init(bool enable) {
    _enable = enable;
    AnalyticsService::GetCurrent()->Start();
}

void GameAnalyticsManager::SetUserID(const String& userID) {
    if (_enable) AnalyticsService::GetCurrent()->SetUserId(userID);
}

// The common way out for progression events. Without a score the empty optional is passed on,
// which is not the same as a score of 0.
void GameAnalyticsManager::SendProgression(ProgressionStatus state, const List<String>& steps,
                                           std::optional<int> score) {
    if (_enable) AnalyticsService::GetCurrent()->AddProgressionEvent(state, steps, score);
}

void GameAnalyticsManager::ProgressionEvent_Login(ProgressionStatus state) {
    SendProgression(state, {EnumName(Progression01::Login)});
}

void GameAnalyticsManager::ProgressionEvent_Download(ProgressionStatus state) {
    SendProgression(state, {EnumName(Progression01::DownLoadData)});
}

// Two digits keep the names in order when sorted as text: 3 gives "Tutorial03", which comes before
// "Tutorial10".
void GameAnalyticsManager::ProgressionEvent_Tutorial(ProgressionStatus state, int number) {
    SendProgression(state, {"Tutorial", Format("Tutorial{0:D2}", number), "play"});
}

// The rune is not passed in: its affiliation, page and id are read from members, so they must
// describe the rune at hand before this is called. The affiliation and page together form the
// second step, and the level is sent as the score.
void GameAnalyticsManager::ProgressionEvent_Lab(ProgressionStatus state, int level) {
    const String page = Numbered(LabelOf(LabRuneAffiliation), LabRunePage);
    SendProgression(state, {EnumName(Progression01::Lab), page, Numbered(Progression03::RuneId, LabRuneID)}, level);
}

// The kind of opponent is taken from `PvPEnemy` and must be up to date at both the start and the
// end, or the two events land under different names.
void GameAnalyticsManager::ProgressionEvent_PvP(ProgressionStatus state, Progression02 progression02, int power) {
    SendProgression(state, {EnumName(Progression01::Arena), EnumName(progression02), EnumName(PvPEnemy)}, power);
}

void GameAnalyticsManager::ProgressionEvent_PvP3vs3(ProgressionStatus state, Progression02 progression02, int power) {
    SendProgression(state, {EnumName(Progression01::Arena3vs3), EnumName(progression02), EnumName(PvPEnemy)}, power);
}

void GameAnalyticsManager::ProgressionEvent_Stage(ProgressionStatus state, const Ref<Table_Stage>& stageData,
                                                  int power) {
    if (!stageData) return;
    const String world = Format("World{0:D2}", stageData->world_id);
    // Computed once for both names; the switch picks "Stage" for the battles in a world and
    // "Floor" for the tower and the dungeons. While sending is disabled this is 0, but then no
    // event goes out that could carry it.
    const int level = GetStageLevel(stageData);
    const String stage = Numbered("Stage", level);
    const String floor = Numbered("Floor", level);
    switch (Type_Stage(stageData->stage_type)) {
    case Type_Stage::Beginner: return ProgressionEvent_Stage(state, world, "Beginner", stage, power);
    case Type_Stage::Expert: return ProgressionEvent_Stage(state, world, "Expert", stage, power);
    // Reported as "Master", not under the enumerator's name, so look for that word in the
    // service's data.
    case Type_Stage::Veteran: return ProgressionEvent_Stage(state, world, "Master", stage, power);
    case Type_Stage::Tower: return ProgressionEvent_Stage(state, "Tower", "Normal", floor, power);
    case Type_Stage::Astron:
        // The dungeon's name takes the place of the difficulty. A stage below all the dungeons'
        // first ids is not reported.
        if (const Dungeon* dungeon = FindDungeon(stageData->id))
            ProgressionEvent_Stage(state, "DailyDungeon", dungeon->name, floor, power);
        return;
    default: return;
    }
}

void GameAnalyticsManager::ProgressionEvent_Stage(ProgressionStatus state, const String& world, const String& level,
                                                  const String& stage, int power) {
    // A power below 1 means that there is none to report, so the event goes out without a score
    // and doesn't pull an average down.
    SendProgression(state, {world, level, stage}, power >= 1 ? std::optional(power) : std::nullopt);
}

// Turns a stage's id into its place within its group. While sending is disabled it gives 0 and
// spares the search through the tables, so the result is of use for reports only and not for the
// game's rules.
int GameAnalyticsManager::GetStageLevel(const Ref<Table_Stage>& stageData) const {
    if (!_enable || !stageData) return 0;
    switch (Type_Stage(stageData->stage_type)) {
    case Type_Stage::Beginner:
    case Type_Stage::Expert:
    // Counted from 1: if a difficulty begins at id 1001, stage 1004 has level 4. This holds only
    // while the ids of one difficulty follow each other without a gap.
    case Type_Stage::Veteran: return stageData->id - FirstStageIDOfDifficulty(*stageData) + 1;
    // No 1 is added here, unlike with the others: the tower's constant lies one below the first
    // floor, so the constant plus 7 is floor 7.
    case Type_Stage::Tower: return stageData->id - GameDefine::StageID_Tower;
    case Type_Stage::Astron: {
        const Dungeon* dungeon = FindDungeon(stageData->id);
        return dungeon ? stageData->id - dungeon->firstStageID + 1 : 0;
    }
    default: return 0;
    }
}

// Reports whose equipment is worked on. The character and the score come from
// `EquipmentCharacterID` and `EquipmentPercent`, which must be set before the call.
void GameAnalyticsManager::SendEquipmentWork(ProgressionStatus state, const String& work) {
    const String character = Numbered(Progression02::CharacterID, EquipmentCharacterID);
    SendProgression(state, {EnumName(Progression01::Equip), character, work}, EquipmentPercent);
}

// Reports what is used up: here the work is the second step, the item the third, and the score is
// the number of items. The character is not part of it.
void GameAnalyticsManager::SendEquipmentMaterial(ProgressionStatus state, const String& work, int itemID, int count) {
    SendProgression(state, {EnumName(Progression01::Equip), work, Numbered(Progression03::EnchantItem, itemID)}, count);
}

// Types are counted from 0 in the call and from 1 in the report, so type 0 becomes number 1. The
// methods ending in 1 file the work under the character, those ending in 2 file the material under
// the work.
void GameAnalyticsManager::ProgressionEvent_EquipmentEnchant_Equipment1(ProgressionStatus state, int equipmentType) {
    SendEquipmentWork(state, Numbered(Progression03::EquipType, equipmentType + 1));
}

// Adds the same 1 as its partner above; the two must agree, or one piece of equipment would appear
// under two numbers.
void GameAnalyticsManager::ProgressionEvent_EquipmentEnchant_Equipment2(ProgressionStatus state, int equipmentType,
                                                                        int itemID, int count) {
    SendEquipmentMaterial(state, Numbered(Progression02::EquipType, equipmentType + 1), itemID, count);
}

// The enchant's id goes out as it is, with no 1 added, since it is an id and not a position.
void GameAnalyticsManager::ProgressionEvent_EquipmentEnchant_Head1(ProgressionStatus state, int enchantID) {
    SendEquipmentWork(state, Numbered(Progression03::EnchantHead, enchantID));
}

void GameAnalyticsManager::ProgressionEvent_EquipmentEnchant_Head2(ProgressionStatus state, int enchantID, int itemID,
                                                                   int count) {
    SendEquipmentMaterial(state, Numbered(Progression02::EnchantHead, enchantID), itemID, count);
}

// Follows the same pattern as the head, with a prefix of its own, so equal ids of head and tail
// don't mix.
void GameAnalyticsManager::ProgressionEvent_EquipmentEnchant_Tail1(ProgressionStatus state, int enchantID) {
    SendEquipmentWork(state, Numbered(Progression03::EnchantTail, enchantID));
}

void GameAnalyticsManager::ProgressionEvent_EquipmentEnchant_Tail2(ProgressionStatus state, int enchantID, int itemID,
                                                                   int count) {
    SendEquipmentMaterial(state, Numbered(Progression02::EnchantTail, enchantID), itemID, count);
}

// Amounts below 1 are dropped here, so callers can pass a difference without testing it: gold of
// 500 before and after gives 0 and no event. A loss passed as a gain comes out negative and is
// dropped as well, not turned into a sink.
void GameAnalyticsManager::SendResource(ResourceFlow flow, Currency currency, int amount, ResourceItemType itemType,
                                        ResourceItemID itemName) {
    if (!_enable || amount < 1) return;
    AnalyticsService::GetCurrent()->AddResourceEvent(flow, EnumName(currency), amount, EnumName(itemType),
                                                     EnumName(itemName));
}

void GameAnalyticsManager::AddResource(Currency currency, int amount, ResourceItemType itemType,
                                       ResourceItemID itemName) {
    SendResource(ResourceFlow::Source, currency, amount, itemType, itemName);
}

// The amount spent is given as a positive number; the direction lies in the flow. A negative
// amount would be dropped.
void GameAnalyticsManager::RemoveResource(Currency currency, int amount, ResourceItemType itemType,
                                          ResourceItemID itemName) {
    SendResource(ResourceFlow::Sink, currency, amount, itemType, itemName);
}

// Sends one event for each reward and doesn't add them up: two rewards of 100 and 50 gold are two
// events. The entries themselves must not be null.
void GameAnalyticsManager::AddResource_Reward(const List<Ref<Network::RewardInfo>>& rewards, ResourceItemID itemName) {
    for (const auto& reward : rewards)
        if (const auto currency = CurrencyOf(*reward))
            AddResource(*currency, reward->amount, ResourceItemType::Reward, itemName);
}

// Reports a fixed price of one ticket, without a look at the player's balance, so call it once for
// each match.
void GameAnalyticsManager::SetStartPvP() {
    RemoveResource(Currency::ArenaTicket, 1, ResourceItemType::Play, ResourceItemID::PvPPlay);
}

// Uses the same currency as the other arena; only the item's name tells the two apart in the
// report.
void GameAnalyticsManager::SetStartPvP3vs3() {
    RemoveResource(Currency::ArenaTicket, 1, ResourceItemType::Play, ResourceItemID::PvP3vs3Play);
}

// Each gain goes out under both item types, so a total has to be read from one type and not from
// their sum.
void GameAnalyticsManager::SendArenaGain(int coins, ResourceItemID reason) {
    AddResource(Currency::ArenaCoin, coins, ResourceItemType::PlayReward, reason);
    AddResource(Currency::ArenaCoin, coins, ResourceItemType::Reward, reason);
}

// The second argument must be a copy from before the match: 1250 coins now and 1200 then are
// reported as 50. If both refer to the same object the difference is 0 and nothing is sent.
void GameAnalyticsManager::SetEndPvP(const Ref<Data_User>& userData, const Ref<Data_User>& preUserData) {
    SendArenaGain(userData->PvPCoin - preUserData->PvPCoin, ResourceItemID::PvPPlay);
}

void GameAnalyticsManager::SetEndPvP3vs3(const Ref<Data_User>& userData, const Ref<Data_User>& preUserData) {
    SendArenaGain(userData->PvPCoin - preUserData->PvPCoin, ResourceItemID::PvP3vs3Play);
}

// To be called before the answer's hearts are put into `userData`. With 60 hearts held and 54 in
// the answer, 6 are reported as spent; once the answer has been applied both are 54 and the event
// is dropped.
void GameAnalyticsManager::SetStartStaget(const Ref<Table_Stage>& stage,
                                          const Ref<Network::Packet_StageStart>& packetStageStart,
                                          const Ref<Data_User>& userData) {
    if (!stage || !userData->Heart) return;
    const int spent = userData->Heart->Value() - packetStageStart->Response->heart;
    RemoveResource(Currency::Stamina, spent, ResourceItemType::Play, GameStartType);
}

// Sends up to four events, gold and diamonds under each of two item types. Whatever else changed
// the balances between the two copies is counted as the stage's gain, so they should be taken
// close to the battle.
void GameAnalyticsManager::SendStageGains(const Ref<Table_Stage>& stage, const Ref<Data_User>& userData,
                                          const Ref<Data_User>& preUserData) {
    const auto reason = stage ? ReasonOfGains(*stage) : std::nullopt;
    if (!reason) return;
    for (const ResourceItemType kind : {ResourceItemType::PlayReward, ResourceItemType::Reward}) {
        AddResource(Currency::Gold, userData->Gold - preUserData->Gold, kind, *reason);
        AddResource(Currency::Meteor, userData->Diamond - preUserData->Diamond, kind, *reason);
    }
}

// The stars are read from the request, that is, from what the client reported. With none, no gains
// are sent, even if the balances have changed.
void GameAnalyticsManager::SetEndStage(const Ref<Table_Stage>& stage,
                                       const Ref<Network::Packet_StageComplete>& packetStageComplete,
                                       const Ref<Data_User>& userData, const Ref<Data_User>& preUserData) {
    if (packetStageComplete->Request->star > 0) SendStageGains(stage, userData, preUserData);
}

// There are no stars to test here, so the gains are reported for each quick clear that has a stage
// and a reason.
void GameAnalyticsManager::SetEndStage_Quick(const Ref<Table_Stage>& stage,
                                             const Ref<Network::Packet_StageQuick>& packetStageQuick,
                                             const Ref<Data_User>& userData, const Ref<Data_User>& preUserData) {
    SendStageGains(stage, userData, preUserData);
}

// The common way out for design events. The id is a path with colons between its levels, so a
// colon within a part would add a level.
void GameAnalyticsManager::SendDesign(const String& eventId, std::optional<int> value) {
    if (_enable) AnalyticsService::GetCurrent()->AddDesignEvent(eventId, value);
}

// An empty value means that a screen was entered: "Lobby" and "Shop" give "Lobby:ShopIn", with no
// colon before "In". With the value "Buy" the result is "Lobby:Shop:Buy".
void GameAnalyticsManager::DesignEvent(const String& ui1, const String& uI2, const String& value) {
    SendDesign(Format(value.IsEmpty() ? "{0}:{1}In" : "{0}:{1}:{2}", ui1, uI2, value));
}

// The enumerators' names become part of the event's id, so renaming one starts a new event in the
// service's data.
void GameAnalyticsManager::DesignEvent(Event1 ui1, Event2 uI2, const String& value) {
    DesignEvent(EnumName(ui1), EnumName(uI2), value);
}

// Here all four parts belong to the id, and no number is sent along; use an overload of another
// kind for an amount.
void GameAnalyticsManager::DesignEvent(const String& value1, const String& value2, const String& value3,
                                       const String& value4) {
    SendDesign(Strings::Join({value1, value2, value3, value4}, ":"));
}

// The length is tested because `LabelOfScreen` cuts off two characters. "UIPopup_FirstPurchase" is
// in its table and gives "UI:FirstPurchasePop:In".
void GameAnalyticsManager::DesignEvent_UI(const String& ui) {
    if (ui.Length() >= 2) SendDesign(Format("UI:{0}:In", LabelOfScreen(ui)));
}

// The item's id is part of the name and the amount is the value, so id 12 and amount 3 give
// "Item:12" with 3. Amounts of 0 or less are not filtered here, unlike in `SendResource`.
void GameAnalyticsManager::DesignEvent_Item(int id, int amount) {
    SendDesign(Numbered("Item:", id), amount);
}

void GameAnalyticsManager::DesignEvent_Tutorial(int id) {
    SendDesign(Numbered("Tutorial:", id));
}

void GameAnalyticsManager::DesignEvent_Gacha(int type, int value) {
    SendDesign(Numbered("Gacha:", type), value);
}

// Has its own prefix, so draws reported here stay apart from those of `DesignEvent_Gacha` with the
// same type.
void GameAnalyticsManager::DesignEvent_ADGacha(int type, int value) {
    SendDesign(Numbered("ADGacha:", type), value);
}

// The prefix is added after the cut, so it doesn't count towards `MaxLength` and the whole id can
// be three characters longer. "first_purchase" becomes "AF:firstpurchase" if that fits.
void GameAnalyticsManager::DesignEvent_AF(const String& eventName) {
    SendDesign("AF:" + Strings::Left(Strings::Replace(eventName, "_", ""), MaxLength));
}

// The text is fixed, so this suits just the one placement named in it; a reward from another kind
// of advertisement would need a parameter.
void GameAnalyticsManager::AdEvent() {
    if (_enable) AnalyticsService::GetCurrent()->AddAdEvent("RewardReceived", "RewardedVideo", "Admob", "FreeGacha");
}

// The table is searched only while sending is enabled. A product id that isn't in it sends
// nothing.
void GameAnalyticsManager::BusinessEvent(const String& productID) {
    const auto product = _enable ? Table_Manager::Instance()->GetData(&Table_Shop::product_id, productID) : nullptr;
    if (!product) return;

    // Moving the point in the text keeps 19.99 from becoming 1998.
    const int hundredths = ToInt(Strings::ParseDouble(Strings::Trim(product->amount) + "e2").value_or(0));
    // The price goes out in hundredths, 1999 for "19.99". A price that can't be parsed becomes 0
    // and the purchase is still reported, so that it is counted at least.
    AnalyticsService::GetCurrent()->AddBusinessEvent(product->currency, hundredths, product->itemType, product->itemId,
                                                     product->cartType);
}
