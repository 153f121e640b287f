/*
 * Turns the placement rows of a stage into waves of monsters and shares out its gold and reward
 * boxes among them. `PlayReady` gathers the rows, boss, box grades and AI names, while the teams
 * wait until `MonsterTeams` is first called, which the phase and boss queries go through. From
 * then on the same teams are handed out until `PlayReady` runs again, so the boxes are dealt at
 * random just once for each setup.
 */
#include "game/player/world/Data_Stage.h"

#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/core/LogManager.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/tables/BattleTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

struct Wave {
    int number = 0;
    List<Ref<Table_Stage_enemy_placement>> placements;
    List<int> boxGrades;

    bool HasRoomForBox() const { return boxGrades.Count() < placements.Count(); }
};

std::vector<Wave> GroupByWave(const List<Ref<Table_Stage_enemy_placement>>& placements) {
    std::vector<Wave> waves;
    for (const auto& placement : placements) {
        // Waves stand in the order of first mention: rows of wave 2, 1, 2 give wave 2 with two
        // placements, then wave 1.
        auto wave = std::ranges::find(waves, placement->wave, &Wave::number);
        if (wave == waves.end()) wave = waves.insert(wave, {placement->wave});
        wave->placements.Add(placement);
    }
    return waves;
}

/// There must be a monster for each box.
void DealBoxes(const List<int>& grades, const std::vector<Wave>& waves) {
    for (const int grade : grades) {
        // Draws again while the chosen wave is full, so the loop ends only if some wave still has
        // room. Waves of 2 and 1 monsters take three boxes; a fourth would spin forever.
        int index = 0;
        do index = Random::Range(0, static_cast<int>(waves.size()));
        while (!waves[index].HasRoomForBox());
        waves[index].boxGrades.Add(grade);
    }
}

} // namespace

Data_Stage::Data_Stage(int stageID, const String& token, int count)
    : StageID(stageID), Token(token), TableData(Table_Manager::Instance()->GetData<Table_Stage>(stageID)),
      PlayCount(count) {
    // Without a table row the stage keeps its ID, token and count, and the rest stays at the
    // defaults.
    if (!TableData) {
        LogManager::LogError(Format("Data_Stage NULL :{0}", stageID));
        return;
    }
    const Table_Stage& row = *TableData;
    MapName = row.mapfile_name;
    StageType = Type_Stage(row.stage_type);
    WorldID = row.world_id;
    // Called from a constructor, so this runs the version of this class even if a subclass
    // overrides it.
    PlayReady(row.stage_enemy_data, row.phase_ai_type, row.stage_atkpower, row.stage_level, row.skill_level, row.gold);
}

Data_Stage::Data_Stage(int placementID, const String& mapName, const String& monsterAIs, int stagePower, int stageLevel,
                       int monsterSkillLevel, int stageRewardGold, Type_Stage stageType)
    : StageType(stageType), MapName(mapName) {
    PlayReady(placementID, monsterAIs, stagePower, stageLevel, monsterSkillLevel, stageRewardGold);
}

void Data_Stage::PlayReady(int checkStageID, const String& monsterAIs, int stagePower, int stageLevel,
                           int monsterSkillLevel, int stageRewardGold) {
    RewardGold = stageRewardGold;
    _placements = Table_Manager::Instance()->GetDataList(&Table_Stage_enemy_placement::stage_id, checkStageID);
    _stagePower = stagePower;
    _stageLevel = stageLevel;
    _monsterSkillLevel = monsterSkillLevel;
    _monsterTeamDic = nullptr;
    NoteBoss();
    ReadBoxGrades();

    // "a#b" gives a at index 0 and b at 1, whereas the monster teams go by wave number. An empty
    // string is logged, and the rest of the setup still stands.
    _monsterAIMacroFiles = monsterAIs.IsEmpty() ? nullptr : Strings::Split(monsterAIs, "#");
    if (!_monsterAIMacroFiles) LogManager::LogError("phase_ai_type EMPTY!!");
}

void Data_Stage::NoteBoss() {
    // The loop does not stop at the first boss: with several, the type from the last row stays.
    for (const auto& placement : _placements) {
        if (Type_Boss(placement->boss_check) == Type_Boss::None) continue;
        BossType = Type_Boss(placement->boss_check);
        if (const auto enemy = Table_Manager::Instance()->GetData<Table_Enemy>(placement->enemy_id))
            BossResouceKey = enemy->image_key;
    }
}

void Data_Stage::ReadBoxGrades() {
    // Zeros take up a place without yielding a box: "1030020045" is cut to 10300200 and gives the
    // grades 1, 3 and 2.
    for (const char digit : Token.Str().substr(0, TockenToRewardBoxCount))
        if (digit >= '1' && digit <= '9') RewardBoxGradeList.Add(digit - '0');
}

void Data_Stage::CreateMonsterTeams() {
    const std::vector<Wave> waves = GroupByWave(_placements);
    // With more boxes than monsters `DealBoxes` could not finish, so none is dealt and the teams
    // are made without boxes.
    if (RewardBoxGradeList.Count() <= _placements.Count()) DealBoxes(RewardBoxGradeList, waves);
    else LogManager::LogWarning("(RewardBoxGradeList.Count > monsterCount)");

    _monsterTeamDic = {};
    const int count = static_cast<int>(waves.size());
    for (const Wave& wave : waves) {
        // The last wave in the list also takes the remainder: 100 gold over three waves gives 33,
        // 33 and 34. With no waves the loop body, and so the division by 0, is not reached.
        const int gold = RewardGold / count + (&wave == &waves.back() ? RewardGold % count : 0);
        _monsterTeamDic.Set(wave.number, New<Data_Team_Monster>(_stagePower, wave.placements, gold, wave.boxGrades,
                                                                _stageLevel, _monsterSkillLevel));
    }
}

bool Data_Stage::IsCleared() const {
    return PlayCount > 0;
}

void Data_Stage::SetStagePlayCount(int count) {
    PlayCount = count;
}

Map<int, Ref<Data_Team_Monster>> Data_Stage::MonsterTeams() {
    if (!_monsterTeamDic) CreateMonsterTeams();
    return _monsterTeamDic;
}

int Data_Stage::PhaseCount() {
    return MonsterTeams().Count();
}

Ref<Data_Team_Monster> Data_Stage::GetPhaseMonsterTeam(int phase) {
    return MonsterTeams().Get(phase);
}

bool Data_Stage::IsLastPhase(int phase) {
    // Relies on wave numbers without gaps: with waves 1, 2 and 4, phase 2 would count as the last.
    return !MonsterTeams().ContainsKey(phase + 1);
}

Ref<Data_Character_Monster> Data_Stage::BossMonsterData() {
    Ref<Data_Character_Monster> lastBoss;
    for (const auto& [phase, team] : MonsterTeams())
        if (const auto boss = team->BossInfo()) lastBoss = boss->MonsterData;
    return lastBoss;
}

int Data_Stage::MonsterPower() const {
    return _placements.IsEmpty() ? 0 : std::max(_stagePower, 0);
}

String Data_Stage::GetPhaseMonsterAIMacroFileName(int phase) const {
    return _monsterAIMacroFiles.HasIndex(phase) ? _monsterAIMacroFiles[phase] : nullptr;
}
