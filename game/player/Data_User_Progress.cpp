// Items, buildings, worlds, achievements and purchases.

#include "game/player/Data_User.h"

#include "game/core/Identifiers.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/UserRecords.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/net/records/WorldRecords.h"
#include "game/player/OrDefault.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/player/world/Data_Building.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/MissionTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

// The purchase lists hold an ID once per purchase, so the repeats are the count: 7 in 7, 3, 7
// gives 2.
int CountOf(int id, const List<int>& ids) {
    return static_cast<int>(std::ranges::count(ids.View(), id));
}

} // namespace

// IDs below 1 count as no item and are answered without a lookup.
int Data_User::GetItemCount(int id) const {
    return id < 1 ? 0 : Items.Get(id);
}

// The quantity is the new total, not a difference: 5 and then 3 leaves 3. Zero or less removes the
// entry, so the items written here have at least one piece.
void Data_User::SetItem(int id, int quantity) {
    if (quantity < 1) Items.Remove(id);
    else Items.Set(id, quantity);
}

// With `update` the items that are not named stay; without it the list is the whole inventory. If
// the user has item 1 and the list names item 2, the first way leaves both and the second only
// item 2. Null entries are skipped.
void Data_User::SetItems(const List<Ref<Network::ItemInfo>>& items, bool update) {
    if (!update) ResetItems();
    for (const auto& item : items)
        if (item) SetItem(item->item_id, item->quantity);
}

void Data_User::ResetItems() {
    Items.Clear();
}

bool Data_User::HasEnchant(int id) const {
    return EnchantIDs.Contains(id);
}

// Replaces the IDs rather than adding to them, so a null list clears them.
void Data_User::SetEnchantIds(const List<int>& ids) {
    EnchantIDs = OrDefault(ids);
}

void Data_User::SetWallpaperIDs(const List<int>& ids) {
    WallpaperIDs = OrDefault(ids);
}

// An index out of range gives null, which `SetBuilding` relies on to ignore it.
Ref<Data_Building> Data_User::GetBuilding(int index) const {
    return _buildings.HasIndex(index) ? _buildings[index] : nullptr;
}

void Data_User::SetBuilding(int index, int level, int exp) {
    if (const auto building = GetBuilding(index)) building->Set(level, exp);
}

// The list names the rewards already taken, hence the negation. The index is not checked against
// the buildings.
bool Data_User::IsEnableBuildingReward(int index) const {
    return !ActivityInfo->building_rewards.Contains(index);
}

Ref<Data_ZovurariProduction> Data_User::GetZovurariProduction(int index) const {
    return ZovurariProductionList.HasIndex(index) ? ZovurariProductionList[index] : nullptr;
}

// The place in the list is the slot's index. Entries beyond the slots that exist are ignored by
// the call below.
void Data_User::SetZovurariProductionInfos(const List<Ref<Network::ResearchHeroInfo>>& infos) {
    for (int index = 0; index < infos.Count(); ++index) {
        const auto& slot = infos[index];
        SetZovurariProductionInfo(index, slot->eta, slot->duration, slot->locked, slot->faction);
    }
}

void Data_User::SetZovurariProductionInfo(int index, int eta, int duration, bool locked, int faction) {
    if (const auto slot = GetZovurariProduction(index)) slot->Set(eta, duration, locked, faction);
}

List<Ref<Data_World>> Data_User::Worlds() const {
    return _worlds.Values();
}

Ref<Data_World> Data_User::GetWorldData(int id) const {
    return _worlds.Get(id);
}

// The record is tested before its `world_id` is read; a null record and an unknown world both end
// in doing nothing.
void Data_User::SetWorldInfo(const Ref<Network::WorldInfo>& worldInfo) {
    if (const auto world = worldInfo ? GetWorldData(worldInfo->world_id) : nullptr) world->Set(worldInfo);
}

// A stage is reached through its world, and the table row tells which one that is. A missing row,
// or a world the user does not have, gives null.
Ref<Data_Stage> Data_User::GetStageData(int id) const {
    const auto row = Table_Manager::Instance()->GetData<Table_Stage>(id);
    const auto world = row ? GetWorldData(row->world_id) : nullptr;
    return world ? world->GetStageData(id) : nullptr;
}

// The world is used untested, since a stage can only have been found through one; this relies on
// `WorldID` naming that same world.
void Data_User::SetStageState(int id, int state) {
    if (const auto stage = GetStageData(id)) GetWorldData(stage->WorldID)->SetStageClear(id, state);
}

// The order of the table decides: the first mission that is still open and within the user's level
// wins. Null means that none is left.
Ref<Data_Stage> Data_User::GetNextMissionStage() const {
    for (const auto& mission : Table_Manager::Instance()->GetDataList<Table_Mission>()) {
        const auto stage = GetStageData(mission->mission_stage_id);
        // Skips the mission but goes on searching, so a later one in a world with a lower entry
        // level can still be returned.
        if (!stage || Level < GetWorldData(stage->WorldID)->EnterLevel()) continue;
        // Either sign of completion is enough to pass a mission over. With a `mission_count` of 3,
        // a stage played twice is returned and one played three times is not, even if the
        // mission's ID is not yet in the list.
        if (!CompleteStageMissions.Contains(mission->id) && stage->PlayCount < mission->mission_count) return stage;
    }
    return nullptr;
}

// Not a plain getter: an unknown type gets a fresh record, which is stored too, so that the next
// call finds the same one and changes made through the result are kept.
Ref<Network::AchievementInfo> Data_User::GetAchievementInfo(int type) {
    if (const auto known = AchievementInfos.Find([&](const auto& info) { return info->achievement_type == type; }))
        return known;
    const auto info = New<Network::AchievementInfo>();
    info->achievement_type = type;
    AchievementInfos.Add(info);
    return info;
}

// Copies the contents into the stored records, so references handed out earlier see the new
// values. Types that the list does not name stay as they are.
void Data_User::SetAchievementInfos(const List<Ref<Network::AchievementInfo>>& infos) {
    for (const auto& info : infos) *GetAchievementInfo(info->achievement_type) = *info;
}

bool Data_User::IsCompleteAchievement(int id) const {
    return CompleteAchievements.Contains(id);
}

bool Data_User::IsCompleteAchievement_Daily(int id) const {
    return ActivityInfo->daily_complete_missions.Contains(id);
}

bool Data_User::IsCompleteAchievement_Weekly(int id) const {
    return ActivityInfo->weekly_complete_missions.Contains(id);
}

bool Data_User::CheckRewardedStory(int id) const {
    return StoryRewardIds.Contains(id);
}

void Data_User::SetCompleteAchievements(const List<int>& ids) {
    CompleteAchievements = OrDefault(ids);
}

void Data_User::SetCompleteStageMissions(const List<int>& ids) {
    CompleteStageMissions = OrDefault(ids);
}

void Data_User::SetStoryRewardIds(const List<int>& ids) {
    StoryRewardIds = OrDefault(ids);
}

void Data_User::SetLevelPRewardIds(const List<int>& ids) {
    LevelPRewardIds = OrDefault(ids);
}

void Data_User::SetLustrelPassRewardIDs(const List<int>& ids) {
    LustrelPassRewardIDs = OrDefault(ids);
}

void Data_User::SetLustrelPassPremiumRewardIDs(const List<int>& ids) {
    LustrelPassPremiumRewardIDs = OrDefault(ids);
}

void Data_User::SetEventMissionInfos(const List<Ref<Network::EventMissionInfo>>& infos) {
    EventMissionInfos = OrDefault(infos);
}

void Data_User::SetCurrentGameEvents(const List<Ref<Network::Game_events>>& events) {
    _currentGameEventInfos = OrDefault(events);
}

int Data_User::GetShopPurchaseCount(int id) const {
    return CountOf(id, ActivityInfo->shop_purchases);
}

// An enchant can be owned only once, so owning it counts as 1 however it was obtained. Other
// offers, and IDs without a table row, are counted from the purchases.
int Data_User::GetExchangeShopPurchaseCount(int id) const {
    const auto offer = Table_Manager::Instance()->GetData<Table_Shop_exchange>(id);
    if (offer && offer->goods_type == ID_Currency::Enchant) return HasEnchant(offer->goods_id) ? 1 : 0;
    return CountOf(id, ActivityInfo->exchange_shop_purchases);
}

// An empty list leaves the present subscriptions alone, unlike the setters above, where it clears.
void Data_User::SetSubscriptionInfos(const List<Ref<Network::SubscriptionInfo>>& infos) {
    if (infos.IsEmpty()) return;
    SubscriptionInfos = infos;
    // An `expires` of 0 or less is dropped and 1 stays; the value is not compared with the clock
    // here.
    SubscriptionInfos.RemoveAll([](const auto& info) { return info->expires < 1; });
}
