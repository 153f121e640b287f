#pragma once

#include "engine/object/Map.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/player/PlayerTypes.h"

class Data_Character_Monster;
class Data_Team_Monster;
class Table_Stage;
class Table_Stage_enemy_placement;

/// One stage: how often it was cleared, and its waves ("phases", from 1) with what each monster drops.
///
/// The worlds hold one for every stage of the game and hardly any is fought, so the monsters are made when they are
/// first asked for.
class Data_Stage : public Object {
public:
    /// So many of the token's first digits are grades of boxes; a 0 is no box.
    static constexpr int TockenToRewardBoxCount = 8;

    Type_Stage StageType = Type_Stage::None;
    int WorldID = 0;
    int StageID = 0;
    String MapName;
    String Token = ""; // the server's, for this one battle
    String BossResouceKey;
    Type_Boss BossType = Type_Boss::None;
    List<int> RewardBoxGradeList;
    int RewardGold = 0;
    Ref<Table_Stage> TableData; // none for a story battle
    int PlayCount = 0;          // the times it was cleared

    Data_Stage() = default;
    Data_Stage(int stageID, const String& token, int count);

    /// A battle that is no stage of a world.
    Data_Stage(int placementID, const String& mapName, const String& monsterAIs, int stagePower, int stageLevel,
               int monsterSkillLevel, int stageRewardGold, Type_Stage stageType);

    /// Sets up the waves from the placement rows of `checkStageID`.
    virtual void PlayReady(int checkStageID, const String& monsterAIs, int stagePower, int stageLevel,
                           int monsterSkillLevel, int stageRewardGold);

    bool IsCleared() const;
    void SetStagePlayCount(int count);

    /// By wave, in the order in which the table first names them.
    Map<int, Ref<Data_Team_Monster>> MonsterTeams();
    int PhaseCount();
    Ref<Data_Team_Monster> GetPhaseMonsterTeam(int phase);
    bool IsLastPhase(int phase);
    Ref<Data_Character_Monster> BossMonsterData();

    /// A team with less power than this lets the monsters act first.
    int MonsterPower() const;

    /// Here the first wave is 0. None for a wave that has no graph.
    String GetPhaseMonsterAIMacroFileName(int phase) const;

private:
    void NoteBoss();
    void ReadBoxGrades();
    void CreateMonsterTeams();

    List<Ref<Table_Stage_enemy_placement>> _placements = nullptr;
    int _stagePower = 0;
    int _stageLevel = 0;
    int _monsterSkillLevel = 0;
    List<String> _monsterAIMacroFiles = nullptr;
    Map<int, Ref<Data_Team_Monster>> _monsterTeamDic = nullptr; // none until asked for
};
