#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// What each fighter of a battle has dealt, taken and healed. The server keeps it as JSON with the arena's history, so
/// the fields keep their names.
class Msg_BattleStaistics : public Object {
public:
    enum class StaisticsValueType { Hit, Damaged, Heal, TypeEnd };

    class TeamInfo : public Object {
    public:
        class MemberInfo : public Object {
        public:
            class IDInfo : public Object {
            public:
                int ID = 0;    // 0 for an empty slot
                int Grade = 0; // 0 for a monster too
            };

            Ref<IDInfo> Info;
            List<Ref<IDInfo>> KillInfos;
            List<int> Value = {0, 0, 0}; // by `StaisticsValueType`
            bool IsDead = false;
        };

        int Power = 0;
        String Name = "";
        String GuildName = "";
        List<Ref<MemberInfo>> Members;
    };

    Ref<TeamInfo> AllyTeam;
    Ref<TeamInfo> EnermyTeam;
    int Time = 0; // in seconds
    bool IsWin = false;
};
