#pragma once

#include "engine/object/Map.h"
#include "game/battle/units/BattleCharacter.h"

class BattleCharacterController_Stage;
class UIBattleTeamTurnController;

class BattleStateCharState : public Object {
public:
    int id = 0;
    BattleCharacter::State state = BattleCharacter::State::Stand;
};

/// Times are the device's milliseconds since 1970; 0 has not come yet. States go by "ID_" and the character's id.
class BattleStatePhaseData : public Object {
public:
    int PhaseNum = 0;
    int64_t PhaseStartTime = 0;
    int64_t PhaseEndTime = 0;
    int TurnNum = 0;
    int PhasePlayTimeMS = 0;
    Map<String, int> StartState;
    Map<String, int> EndState; // of those who have fallen
};

class BattleStateStageData : public Object {
public:
    int64_t StageStartTime = 0;
    int64_t StageEndTime = 0;
    int CurPhaseNum = 0;
    int StagePlayTimeMS = 0;
    List<Ref<BattleStatePhaseData>> listPhaseData;

    String ToString() const override;
    static String D2S(const Map<String, int>& states);
};

/// Records for the server how a stage battle went: the turns, the time and the fallen of each phase. It steers nothing,
/// and drops what comes out of order or twice.
class BattleStateMgr : public Object {
public:
    Ref<BattleStateStageData> data = New<BattleStateStageData>();
    Ref<UIBattleTeamTurnController> pUIBattleTeamTurnController;
    Ref<BattleCharacterController_Stage> pBattleCharacterController_Stage;

    /// The `custom` of the request that completes the stage; none until the battle has ended.
    Map<String, Any> s_DictStage = nullptr;

    static Ref<BattleStateMgr> Instance();

    /// Only `force` drops `s_DictStage` too.
    static void ResetData(bool force);
    static void EV_StageStart();
    static void EV_PhaseStart(int phase);
    static void EV_PhaseEnd();
    static void EV_PhaseAllyDead(int id);
    static void EV_StageEnd(bool success);
    static void UpdatePlayTime(int playTime);
    static Map<String, Any> CalcStageResultComplete(bool bClear);
    static void CollectAllyState(const Map<String, int>& dict);
    static void CollectAllyStateEnd(const Map<String, int>& dict);
    static void log(const String& text);
};
