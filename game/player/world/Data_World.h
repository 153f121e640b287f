#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"

class Data_Stage;
class ReminingTimeChecker;
class Table_World;

namespace Network {
class WorldInfo;
}

/// The player's state in one world: its stages, and the exploration ("search") that can be sent there.
class Data_World : public Object {
public:
    /// The rewards for 30, 70 and 100 percent; 0 stands for none.
    enum class RewardGrade { Grade30 = 1, Grade70, Grade100 };

    int WorldID;
    int Progress = 0; // percent
    RewardGrade RewardedProgress{};
    List<int> BuildingCounts;
    List<int> SearchHeroIDList; // 0 for an empty slot
    List<Ref<Data_Stage>> Stages;

    explicit Data_World(int id);

    void Set(const Ref<Network::WorldInfo>& worldInfo);

    // Seconds; 0 when the exploration waits to be collected, -1 when there is none.
    void SetSearchRemainingTime(int value);
    int SearchRemainingTime();

    bool IsSearchComplete();
    bool IsSearchEmpty() const;

    int EnterLevel() const;

    /// The key of the text that is shown while the world is locked.
    String LimitString() const;

    List<Ref<Data_Stage>> GetStages(Type_Stage stageType) const;
    Ref<Data_Stage> GetStageData(int id) const;

    /// `state` is how often the stage was cleared.
    void SetStageClear(int id, int state);
    bool IsBeginnerAllCleared() const;

    /// The stage to suggest: the first that is not cleared, else the last.
    Ref<Data_Stage> GetNotClearedStage() const;

private:
    static constexpr int NoSearch = -1;

    Ref<ReminingTimeChecker> _searchCheckor;
    int _searchRemainingTime = NoSearch;
    Ref<Table_World> _table;
};
