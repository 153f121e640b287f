#pragma once

#include "engine/object/List.h"

class Data_Character_Zovurari;

/// Where the player and the characters stood before a battle's result, for its screen to count up from.
class Msg_BattleResultPreInfos : public Object {
public:
    class ZovurariInfo : public Object {
    public:
        Ref<Data_Character_Zovurari> CurrentData; // goes on changing
        int Level = 0;
        float ExpRate = 0;
    };

    float UserLevel = 0;
    float UserExpRate = 0;
    List<Ref<ZovurariInfo>> ZovurariInfos;
};
