/*
 * Builds an opponent from the server's record, all at once in the constructor: first the rune
 * boards, then each team with its characters, which draw on those boards. Afterwards the methods
 * only look things up. A place without a usable character stays in its team as null, so searches
 * have to step over it.
 */
#include "game/player/arena/Data_PvPEnemy.h"

#include "engine/text/Format.h"
#include "game/core/LogManager.h"
#include "game/net/records/ArenaRecords.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using RuneBoards = Map<Type_Affiliation, Ref<Data_Affiliation>>;

// Null has two causes: ID 0 is an empty place and passes silently, while an ID without a table row
// is logged. Neither stops the rest of the team from being built.
Ref<Data_Character_Zovurari> CreateCharacter(const Network::BattleHeroInfo& hero, const RuneBoards& boards) {
    if (hero.hero_id == 0) return nullptr;
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(hero.hero_id);
    if (!row) {
        LogManager::LogError(Format("Data_PvPEnemy:{0}", hero.hero_id));
        return nullptr;
    }
    // A skill that the record leaves out has level 1. Levels of 5 and 3 alone become 5, 3 and 1.
    const auto skillLevel = [&](int index) { return hero.skill_levels.HasIndex(index) ? hero.skill_levels[index] : 1; };
    const auto character = New<Data_Character_Zovurari>(row, hero.level, 0, 0, 0, hero.rebirth, hero.awake,
                                                        skillLevel(0), skillLevel(1), skillLevel(2), 0, 0, false);
    // Equipment is matched by position; an entry for which the character has no slot is ignored.
    for (int slot = 0; slot < hero.equips.Count(); ++slot) {
        const auto& equip = hero.equips[slot];
        if (const auto item = character->GetEquipment(slot)) item->Set(equip->level, equip->prefix, equip->suffix, 0);
    }
    character->SetAffiliationData(boards.Get(character->AffiliationType()));
    // Comes last, once equipment and rune board are in place for the calculation.
    character->UpdatePower();
    return character;
}

// Leader and power are taken over as reported, not worked out from the characters. The leader's ID
// may therefore match nobody if that character could not be created.
Ref<Data_PvPEnemy::BattleTeamInfo> CreateTeam(const Network::BattleTeamInfo& info, const RuneBoards& boards) {
    const auto team = New<Data_PvPEnemy::BattleTeamInfo>();
    team->LeaderID = info.leader_hero_id;
    team->Power = info.attack_power;
    for (const auto& hero : info.battle_heroes) team->Zovuraris.Add(CreateCharacter(*hero, boards));
    return team;
}

} // namespace

Data_PvPEnemy::Data_PvPEnemy(const Ref<Network::PVPEnemyInfo>& info)
    : UserID(info->user_id), Name(info->name), GuildName(info->guild_name), Level(info->level), Rank(info->rank),
      Rating(info->rating), Grade(info->grade), BattleResult(info->battle_result), _profileID(info->profile_hero_id) {
    // Made once and shared by all teams, so characters of the same affiliation get the same board.
    const RuneBoards boards = Data_Affiliation::CreateBoards(info->runes);
    for (const auto& team : info->battle_teams) Teams.Add(CreateTeam(*team, boards));
}

int Data_PvPEnemy::Power() const {
    int power = 0;
    for (const auto& team : Teams) power += team->Power;
    return power;
}

Ref<Data_PvPEnemy::BattleTeamInfo> Data_PvPEnemy::MainTeam() const {
    return Teams.IsEmpty() ? nullptr : Teams.First();
}

bool Data_PvPEnemy::IsEnable() const {
    return BattleResult == 0;
}

String Data_PvPEnemy::ProfileResourceKey() const {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(_profileID);
    return row ? row->image_key : "";
}

// Looks for the leader in the first team only. Without teams, or if the leader is not among its
// characters, the key is empty.
String Data_PvPEnemy::LeaderResourceKey() const {
    const auto leader = Teams.IsEmpty() ? nullptr : GetEnemyData(MainTeam()->LeaderID, 0);
    return leader ? leader->ResourceKey() : "";
}

// The same character ID may occur in more than one team, so the search stays within the given one.
Ref<Data_Character_Zovurari> Data_PvPEnemy::GetEnemyData(int id, int slot) const {
    if (!Teams.HasIndex(slot)) return nullptr;
    return Teams[slot]->Zovuraris.Find([&](const auto& character) { return character && character->ID() == id; });
}
