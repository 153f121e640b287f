/*
 * Builds a team of monsters from the placement rows of a stage or from finished character objects,
 * wrapping each monster with its place, rewards and boss type. Both constructors add the passive
 * skills, fill Monsters and then call PlayReady, which resets every monster. A slot is simply a
 * position in Monsters, and the lookups by slot go through GetMonsterInfo, which returns null when
 * out of range.
 */
#include "game/player/teams/Data_Team_Monster.h"

#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/tables/BattleTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

/// 0 once the list is empty.
int TakeRandomBox(const List<int>& grades) {
    if (grades.IsEmpty()) return 0;
    const int index = Random::Range(0, grades.Count());
    const int grade = grades[index];
    // Removing the grade ensures that each entry is handed out once. The reference leads back to
    // the list given to the constructor, so the caller's list shrinks as well.
    grades.RemoveAt(index);
    return grade;
}

void AddPassiveSkills(Data_Character_Monster& monster) {
    // Parts that are no number are skipped, so an empty list of ids adds nothing.
    for (const String& part : Strings::Split(monster.PassiveIDs, "#"))
        if (const auto id = Strings::ParseInt(part)) monster.AddPassiveSkill(*id);
}

/// The table writes a place as "column.depth", both from 1.
std::pair<int, int> ParsePlace(const String& text) {
    const auto parts = Strings::Split(text, ".");
    // A text without a dot names no place and falls back to the first column and depth.
    if (parts.Count() < 2) return {0, 0};
    // Converts to counting from 0: "2.3" becomes {1, 2}. An unreadable part counts as 1 and so
    // becomes 0.
    return {Strings::ParseInt(parts[0]).value_or(1) - 1, Strings::ParseInt(parts[1]).value_or(1) - 1};
}

} // namespace

Data_Team_Monster::MonsterInfo::MonsterInfo(int x, int z, const Ref<Data_Character_Monster>& monsterData,
                                            int rewardGold, int rewardBoxGrad, Type_Boss bossType,
                                            const String& turnEndMacro, const String& teamTurnEndMacro)
    : MonsterData(monsterData), X(x), Z(z), RewardGold(rewardGold), RewardBoxGrade(rewardBoxGrad), BossType(bossType),
      TurnEndMacro(turnEndMacro), TeamTurnEndMacro(teamTurnEndMacro) {}

Data_Team_Monster::Data_Team_Monster(int power, const List<Ref<Table_Stage_enemy_placement>>& placementTableDataList,
                                     int rewardGold, const List<int>& rewardBoxList, int stageLevel,
                                     int stageSkillLevel)
    : _power(power) {
    const int count = placementTableDataList.Count();
    for (int index = 0; index < count; ++index) {
        const Table_Stage_enemy_placement& placement = *placementTableDataList[index];
        // Integer division drops the remainder, so the last placement receives it: 100 gold for 3
        // placements gives 33, 33 and 34. The loop body runs only when count is at least 1, so the
        // division is never by zero.
        const int gold = rewardGold / count + (index == count - 1 ? rewardGold % count : 0);
        const int boxGrade = TakeRandomBox(rewardBoxList);
        const auto enemy = Table_Manager::Instance()->GetData<Table_Enemy>(placement.enemy_id);
        // A placement without an enemy row is left out together with its gold and box, and the
        // monsters after it move up a slot. Slot numbers can therefore differ from positions in
        // the placement list.
        if (!enemy) {
            Log::Error("ENEMY ID:{}", placement.enemy_id);
            continue;
        }
        // The placement's level is added to that of the stage: 2 in a stage of level 10 gives 12.
        const auto monster = New<Data_Character_Monster>(enemy, placement.level + stageLevel, stageSkillLevel,
                                                         placement.appear_direction_macro, placement.passive_id);
        AddPassiveSkills(*monster);
        const auto [column, depth] = ParsePlace(placement.enemy_formation_info);
        Monsters.Add(New<MonsterInfo>(column, depth, monster, gold, boxGrade, Type_Boss(placement.boss_check),
                                      placement.pattern_char_macro, placement.pattern_team_macro));
    }
    // Called once all monsters are in the list, since it resets only those already there. In a
    // constructor this runs the version of this class, even if a subclass overrides it.
    PlayReady();
}

Data_Team_Monster::Data_Team_Monster(const List<Ref<Data_Character_Monster>>& monsterDataList,
                                     const List<Vector2>& posList) {
    for (const auto& monster : monsterDataList) {
        AddPassiveSkills(*monster);
        // One monster is added in each pass, so the count so far is the index of the current one.
        // posList must have at least as many entries as monsterDataList.
        const Vector2 place = posList[Monsters.Count()];
        Monsters.Add(New<MonsterInfo>(ToInt(place.x), ToInt(place.y), monster, 0, 0, Type_Boss::None, "", ""));
    }
    PlayReady();
}

int Data_Team_Monster::Power() {
    return _power;
}

void Data_Team_Monster::PlayReady() {
    for (const auto& info : Monsters) info->MonsterData->Reset();
}

Ref<Data_Character> Data_Team_Monster::GetCharacterDataByIndex(int slot) const {
    const auto info = GetMonsterInfo(slot);
    return info ? info->MonsterData : nullptr;
}

int Data_Team_Monster::MonsterCount() const {
    return Monsters.Count();
}

Ref<Data_Team_Monster::MonsterInfo> Data_Team_Monster::GetMonsterInfo(int index) const {
    return Monsters.HasIndex(index) ? Monsters[index] : nullptr;
}

Ref<Data_Team_Monster::MonsterInfo> Data_Team_Monster::BossInfo() const {
    // Any boss type other than None counts. HasBoss relies on the null that comes back when there
    // is no such monster.
    return Monsters.Find([](const auto& info) { return info->BossType != Type_Boss::None; });
}

bool Data_Team_Monster::HasBoss() const {
    return BossInfo() != nullptr;
}

List<Ref<Data_Character_Monster>> Data_Team_Monster::SlotCharacterList() const {
    List<Ref<Data_Character_Monster>> monsters;
    // Keeps the order of Monsters, so an index into the result is also the slot that
    // GetMonsterInfo takes.
    for (const auto& info : Monsters) monsters.Add(info->MonsterData);
    return monsters;
}

void Data_Team_Monster::Reset() {}
