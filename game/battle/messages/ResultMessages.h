#pragma once

// The payloads in which a battle's outcome reaches the result screens.

#include "engine/object/Map.h"
#include "engine/object/String.h"

class Data_PvP;
class Data_PvP3vs3;
class Data_PvPEnemy;
class Data_Team_Zovurari;
class Data_User;
class Msg_BattleStageReady;

namespace Network {
class StageResult;
}

/// How a stage battle has ended, before the server knows.
class Msg_BattleResultInfo : public Object {
public:
    Ref<Data_User> UserData;
    int StageID = 0;
    int PlaySecond = 0;
    Ref<Data_Team_Zovurari> BattleTeam;
    bool Win = false;
    bool ClearedPhantomTower = false;
};

/// What the server has granted for a stage or a sweep.
class Msg_BattleResultNetInfo : public Object {
public:
    class ItemReward : public Object {
    public:
        int ItemType = 0;
        int ItemID = 0;
        int ItemAmount = 0;
    };

    bool ResultSuccess = false;
    Ref<Msg_BattleStageReady> BattleReadyMsg;
    Ref<Data_User> SavedUserData; // a copy from before the battle
    Ref<Data_User> CurrentUserData;
    int PlayTime = 0;
    int AcquiredGold = 0; // with `AddGold`
    int AcquiredUserExp = 0;
    int AcquiredZovurariExp = 0;
    int AddGold = 0;
    bool IsAccountLevelUp = false;
    List<Ref<ItemReward>> ItemRewardList; // one for each kind and id

    /// Takes gold, experience and rewards from the `stage_result` of an answer.
    void SetStageResult(const Ref<Network::StageResult>& result);
};

class Msg_BattleStageSkillUseInfo : public Object {
public:
    Map<int, int> SkillCountInfos; // uses by skill id
    int FinalSkillID = 0;          // the one that was used last
};

/// How an arena battle, one match of a series or the whole series has ended.
class Msg_PvPBattleResultInfo : public Object {
public:
    String EnemyUserID;
    Ref<Data_User> UserData; // the battle leaves it none
    Ref<Data_PvP> PvPData;
    int PlaySecond = 0; // of a series, its last match's
    bool Win = false;
    bool PvP3vs3 = false;
    Ref<Data_PvP3vs3> PvPData3vs3;
    Ref<Data_PvPEnemy> PvPEnemyData;
    int PvP3vs3WinCount = 0;
};

/// An arena fight that the server has settled without a battle.
class Msg_PvPBattleQuickGameResultInfo : public Object {
public:
    Ref<Data_User> UserData;
    Ref<Data_PvP> PvPData;
    int DiffScore = 0;
    int AcquiredUserExp = 0;
    int AcquiredZovurariExp = 0;
    bool IsAccountLevelUp = false;
};
