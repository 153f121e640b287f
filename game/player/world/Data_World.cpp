/*
 * Keeps one world's progress, building counts, search and stages. The constructor makes a stage
 * for each table row with a play count of 0; `Set` then takes over the server's record, and the
 * play counts arrive separately through `SetStageClear`. The search time is a stored number that
 * is refreshed from a checker when it is read.
 */
#include "game/player/world/Data_World.h"

#include "game/core/GameDefine.h"
#include "game/net/records/WorldRecords.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

Data_World::Data_World(int id)
    : WorldID(id), BuildingCounts(List<int>::Filled(GameDefine::World_StageMaxBuildingCount)),
      _table(Table_Manager::Instance()->GetData<Table_World>(id)) {
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Stage::world_id, id))
        Stages.Add(New<Data_Stage>(row->id, nullptr, 0));
}

void Data_World::Set(const Ref<Network::WorldInfo>& worldInfo) {
    Progress = worldInfo->progress;
    RewardedProgress = RewardGrade(worldInfo->progress_reward);
    BuildingCounts.Clear();
    BuildingCounts.AddRange(worldInfo->building_counts);
    SetSearchRemainingTime(worldInfo->eta);
    SearchHeroIDList.Clear();
    SearchHeroIDList.AddRange(worldInfo->search_hero_ids);
}

void Data_World::SetSearchRemainingTime(int value) {
    _searchRemainingTime = value;
    // Any time above 0 gets a checker, which `SearchRemainingTime` uses without a null test.
    _searchCheckor = value > 0 ? New<ReminingTimeChecker>(value) : nullptr;
}

int Data_World::SearchRemainingTime() {
    // Once the time has come down to 0 the checker is no longer asked, and -1 stays -1, so a
    // finished search and no search remain distinct.
    if (_searchRemainingTime > 0) _searchRemainingTime = _searchCheckor->RemainingTime();
    return _searchRemainingTime;
}

bool Data_World::IsSearchComplete() {
    return SearchRemainingTime() == 0;
}

bool Data_World::IsSearchEmpty() const {
    return _searchRemainingTime == NoSearch;
}

int Data_World::EnterLevel() const {
    return _table ? _table->local_enter_level : 0;
}

String Data_World::LimitString() const {
    return _table ? _table->limit_string : nullptr;
}

List<Ref<Data_Stage>> Data_World::GetStages(Type_Stage stageType) const {
    return Stages.FindAll([&](const auto& stage) { return stage->StageType == stageType; });
}

Ref<Data_Stage> Data_World::GetStageData(int id) const {
    return Stages.Find([&](const auto& stage) { return stage->StageID == id; });
}

void Data_World::SetStageClear(int id, int state) {
    if (const auto stage = GetStageData(id)) stage->SetStagePlayCount(state);
}

bool Data_World::IsBeginnerAllCleared() const {
    const auto stages = GetStages(Type_Stage::Beginner);
    // A world with no beginner stage does not count as cleared.
    return !stages.IsEmpty() && !stages.Exists([](const auto& stage) { return !stage->IsCleared(); });
}

Ref<Data_Stage> Data_World::GetNotClearedStage() const {
    Ref<Data_Stage> firstOpen;
    Ref<Data_Stage> last;
    for (const auto& stage : Stages) {
        const Type_Stage type = stage->StageType;
        if (type != Type_Stage::Beginner && type != Type_Stage::Expert && type != Type_Stage::Veteran) continue;
        // The lowest ID wins, not the list position: with 11 cleared and 13 and 12 open, 12 is
        // chosen, and once the three are cleared, 13. With no stage of these types the result is
        // null.
        if (!stage->IsCleared() && (!firstOpen || stage->StageID < firstOpen->StageID)) firstOpen = stage;
        if (!last || stage->StageID > last->StageID) last = stage;
    }
    return firstOpen ? firstOpen : last;
}
