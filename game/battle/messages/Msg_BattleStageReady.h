#pragma once

#include "engine/object/Ref.h"

class Data_Stage;
class Data_Team_Zovurari;
class Data_User;

/// What a stage battle begins with.
class Msg_BattleStageReady : public Object {
public:
    Ref<Data_Team_Zovurari> AllyTeamData; // readied for the battle
    Ref<Data_Stage> StageData;
    Ref<Data_User> UserData;
    bool ClearedPhantomTower = false; // a floor that is played again, without the server
};
