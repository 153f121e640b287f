#pragma once

#include "engine/object/Ref.h"

class Data_Stage;
class Data_Team_Zovurari;

/// What one of a new player's guided battles begins with.
class Msg_BattleTutorialReady : public Object {
public:
    Ref<Data_Team_Zovurari> AllyTeamData;
    Ref<Data_Stage> StageData;
};
