#pragma once

// The payloads that speak of items, rewards, missions and trades.

#include "engine/object/Any.h"

class Table_Achievement_terms;

class Msg_ItemInfo : public Object {
public:
    int CurrentcyID = 0;
    int ItemID = 0;
};

/// What can be won somewhere.
class Msg_RewardInfo : public Object {
public:
    class Reward : public Object {
    public:
        int Type = 0;
        int ID = 0;
        int Count = 0;
    };

    List<Ref<Reward>> Rewards;

    /// A count of 0 is not shown.
    void Add(int type, int id = 0, int count = 0);
};

class Msg_EventMissionInfo : public Object {
public:
    class MissionInfo : public Object {
    public:
        int Index = 0;
        Ref<Table_Achievement_terms> TableData;
        int Value = 0; // the progress
        bool Complete = false;
    };

    List<Ref<MissionInfo>> ProgressMissions;
};

class Msg_DiamondTradeInfo : public Object {
public:
    enum class Type_Trade { Gacha1, Gacha10, ProductionSlot };

    Type_Trade TradeType = Type_Trade::Gacha1;
    int NeedDiamond = 0;
    int GachaID = 0;
    int GachaCount = 0;
};
