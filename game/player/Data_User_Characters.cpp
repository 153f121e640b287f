// Characters, their runes and their teams.

#include "game/player/Data_User.h"

#include "engine/text/Format.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/net/records/HeroInfo.h"
#include "game/net/records/TeamInfo.h"
#include "game/player/OrDefault.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_World.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

// A skill index that the record lacks falls back to level 1: with `skill_levels` holding 4 and 2,
// the three calls yield 4, 2 and 1. `max_equip_level` is handed over only here, as `Refresh` does
// not touch it.
Ref<Data_Character_Zovurari> CreateCharacter(const Ref<Table_Character>& row, const Network::HeroInfo& hero) {
    const auto skillLevel = [&](int index) { return hero.skill_levels.HasIndex(index) ? hero.skill_levels[index] : 1; };
    return New<Data_Character_Zovurari>(row, hero.level, hero.max_level, hero.max_equip_level, hero.exp, hero.rebirth,
                                        hero.awake, skillLevel(0), skillLevel(1), skillLevel(2), hero.soul, hero.avatar,
                                        hero.awake_reward);
}

// These two leave the stats to the caller, who computes them once for everything.

void Refresh(Data_Character_Zovurari& character, const Network::HeroInfo& hero) {
    character.Level = hero.level;
    character.MaxLevel = hero.max_level;
    character.Exp = hero.exp;
    character.Rebirth = hero.rebirth;
    character.Awaken = hero.awake;
    character.Piece = hero.soul;
    character.Avatar = hero.avatar;
    character.AwakenReward = hero.awake_reward;
    // The loop follows the record, so a skill it does not mention keeps its level, where
    // `CreateCharacter` would have used 1. An index for which the character has no skill is passed
    // over.
    for (int index = 0; index < hero.skill_levels.Count(); ++index)
        if (const auto skill = character.GetSkillDataByIndex(index)) skill->SetLevel(hero.skill_levels[index]);
}

// Pairs the two sides by position: entry 0 of the record goes to slot 0 of the character. Slots
// beyond the end of the record keep what they had, and entries without a matching piece of
// equipment are dropped.
void Equip(Data_Character_Zovurari& character, const Network::HeroInfo& hero) {
    for (int slot = 0; slot < hero.equips.Count(); ++slot) {
        const auto& equip = hero.equips[slot];
        if (const auto item = character.GetEquipment(slot))
            item->Set(equip->level, equip->prefix, equip->suffix, equip->upgrade_bonus);
    }
}

// A new character is announced twice, by the flag on its entry and by its ID in `NewZovuraris`,
// and the two have to agree.
void AddEntry(Msg_ZovurariInfos& update, const Ref<Data_Character_Zovurari>& character, bool isNew) {
    const auto entry = New<Msg_ZovurariInfos::Info>();
    entry->New = isNew;
    entry->ZovurariData = character;
    update.ZovurariInfos.Add(entry);
    if (isNew) update.NewZovuraris.Add(character->ID());
}

} // namespace

// The list may hold characters that are not enabled, so its length is not the answer.
int Data_User::ZovurariCount() const {
    return static_cast<int>(
        std::ranges::count_if(Zovuraris.View(), [](const auto& character) { return character->IsEnable(); }));
}

// Has a side effect despite the `const`: `UpdateStat` runs on each enabled character right before
// its `Power` is read. Characters that are not enabled add nothing and are not updated.
int Data_User::Power() const {
    int power = 0;
    for (const auto& character : Zovuraris) {
        if (!character->IsEnable()) continue;
        character->UpdateStat();
        power += character->Power;
    }
    return power;
}

// Null means that the user has no such character yet, and `SetZovurariInfo` then creates it.
Ref<Data_Character_Zovurari> Data_User::GetZovurari(int id) const {
    return _zovurarisByID.Get(id);
}

// Walks the list, because the index is kept by ID alone.
Ref<Data_Character_Zovurari> Data_User::GetZovurari(const String& resourceKey) const {
    return Zovuraris.Find([&](const auto& character) { return character->ResourceKey() == resourceKey; });
}

// The list and the index must be filled together. A character missing from the index would not be
// found by its ID, and its next record would create a second one. Duplicates are not looked for
// here, so look the ID up first, as `SetZovurariInfo` does.
void Data_User::AddZovurari(const Ref<Data_Character_Zovurari>& character) {
    Zovuraris.Add(character);
    _zovurarisByID.Add(character->ID(), character);
}

// Updates the character or creates it from its table row. The result is true only if this very
// record made it enabled, not whenever a record was applied.
bool Data_User::SetZovurariInfo(const Ref<Network::HeroInfo>& heroInfo, bool newCheck) {
    const auto hero = OrDefault(heroInfo);
    auto character = GetZovurari(hero->hero_id);
    // Has to be read before the record is applied, as the comparison at the end needs the old
    // state.
    const bool wasOwned = character && character->IsEnable();
    if (character) {
        Refresh(*character, *hero);
    } else if (const auto row = Table_Manager::Instance()->GetData<Table_Character>(hero->hero_id)) {
        character = CreateCharacter(row, *hero);
        AddZovurari(character);
    } else {
        // Without a table row nothing is stored, and false keeps the caller from looking for a
        // character that does not exist.
        LogManager::LogError(Format("SetZovurariInfo:{0}", hero->hero_id));
        return false;
    }
    // Equipment and affiliation are in place before the power is computed, once for both the
    // refreshed and the created character.
    Equip(*character, *hero);
    character->SetAffiliationData(GetAffiliationData(character->AffiliationType()));
    character->UpdatePower();

    // A character that was absent or not enabled and is enabled now counts as new. The same record
    // sent again finds `wasOwned` true and yields false. `newCheck` decides only about the saved
    // list, not about the result.
    const bool isNew = !wasOwned && character->IsEnable();
    if (isNew && newCheck) SaveManager::AddStringListItem(SaveManager::Key::NewZovuraris, FormatValue(hero->hero_id));
    return isNew;
}

// The characters known beforehand are entered first, as not new. With three owned ones and records
// for one of them and for a fourth, enabled one, the message has four entries and one new ID.
void Data_User::SetZovurariInfos(const List<Ref<Network::HeroInfo>>& heroInfos, bool newCheck) {
    const auto update = New<Msg_ZovurariInfos>();
    for (const auto& character : Zovuraris) AddEntry(*update, character, false);
    for (const auto& hero : heroInfos)
        if (SetZovurariInfo(hero, newCheck)) AddEntry(*update, GetZovurari(hero->hero_id), true);
    MessageManager::SendMessage(MessageID::Event_InfoUpdate_Zovuraris, update);
}

// The explorers are gathered once up front, so that the worlds are not walked again for each
// character.
List<Ref<Data_Character_Zovurari>> Data_User::SearchEanbleZovurariList() const {
    const auto explorers = ZovurariExplorers();
    return Zovuraris.FindAll(
        [&](const auto& character) { return character->IsEnable() && !explorers.Contains(character); });
}

// Derived anew from the search lists of the worlds on each call, so there is no second record of
// who is away. The ID 0 and IDs without a character are skipped.
List<Ref<Data_Character_Zovurari>> Data_User::ZovurariExplorers() const {
    List<Ref<Data_Character_Zovurari>> explorers;
    for (const auto& [worldID, world] : _worlds)
        for (const int id : world->SearchHeroIDList)
            if (const auto character = GetZovurari(id); id != 0 && character) explorers.Add(character);
    return explorers;
}

Ref<Data_Affiliation> Data_User::GetAffiliationData(Type_Affiliation kind) const {
    return _affiliationDatas.Get(kind);
}

// The rune's ID does not tell its board, so each board is asked for it. If none has it, nothing
// changes. The level is set before the loop, because the characters' figures are computed after
// it.
void Data_User::SetRuneLevel(int id, int level) {
    const auto boards = _affiliationDatas.Values();
    const auto board = boards.Find([&](const auto& candidate) { return candidate->GetRune(id) != nullptr; });
    if (!board) return;
    board->SetRuneLevel(id, level);
    for (const auto& character : Zovuraris) {
        // Only characters attached to this board are recomputed; `SetZovurariInfo` made that link.
        if (character->AffiliationData != board) continue;
        character->UpdateUIStat();
        character->UpdatePower();
    }
}

Ref<Data_Team_Zovurari> Data_User::LastPlayedTeam() const {
    return GetTeamByIndex(LastPlayedTeamIndex);
}

// The range check sits here because `SetLastPlayedTeamIndex` stores any index. `LastPlayedTeam`
// therefore yields null for one that has no team.
Ref<Data_Team_Zovurari> Data_User::GetTeamByIndex(int index) const {
    return ZovurariTeamList.HasIndex(index) ? ZovurariTeamList[index] : nullptr;
}

void Data_User::SetLastPlayedTeamIndex(int index) {
    LastPlayedTeamIndex = index;
}

// A missing record means no change here, not an empty team. Only the slots that the record lists
// are written: three IDs set slots 0 to 2 and leave later ones alone.
void Data_User::UpdateTeamData(int index, const Ref<Network::TeamInfo>& teamInfo) {
    const auto team = GetTeamByIndex(index);
    if (!team || !teamInfo) return;
    team->SetTeamName(teamInfo->name);
    team->SetLeader(teamInfo->leader_hero_id);
    for (int slot = 0; slot < teamInfo->hero_ids.Count(); ++slot) team->SetSlot(slot, teamInfo->hero_ids[slot]);
}

// Null keeps the present data instead of replacing it with an empty record.
void Data_User::SetPvPInfo(const Ref<Network::PVPUserInfo>& pvpInfo) {
    if (pvpInfo) PvPData->Set(pvpInfo, this);
}

void Data_User::SetPvP3vs3Info(const Ref<Network::GroupArenaUserInfo>& groupArenaInfo) {
    if (groupArenaInfo) PvP3vs3Data->Set(groupArenaInfo, this);
}
