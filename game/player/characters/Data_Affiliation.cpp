/*
 * Builds a player's rune boards from the house table and turns rune levels into stat bonuses.
 * `CreateBoards` fills the boards with a rune per table row, lays the player's levels over them
 * and then has each board sum its stats. A board holds the same rune objects by id and by page, so
 * a level written through one is seen through the other. The sums are a cache, so whoever writes a
 * level directly must call `UpdateStat` afterwards; `SetRuneLevel` does both.
 */
#include "game/player/characters/Data_Affiliation.h"

#include "game/net/records/WorkshopRecords.h"
#include "game/tables/HouseTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int LevelOfEmptyPage = 10000;

} // namespace

Data_Affiliation::Data_Affiliation(Type_Affiliation affiliationType) : AffiliationType(affiliationType) {}

Map<Type_Affiliation, Ref<Data_Affiliation>> Data_Affiliation::CreateBoards(const List<Ref<Network::RuneInfo>>& runes) {
    Map<Type_Affiliation, Ref<Data_Affiliation>> boards;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_House>()) {
        const auto type = Type_Affiliation(row->affiliation);
        Ref<Data_Affiliation>& board = boards.GetOrAdd(type);
        if (!board) board = New<Data_Affiliation>(type);
        board->AddRuneData(row);
    }
    // Levels go straight into the runes instead of through `SetRuneLevel`, so that each board sums
    // its stats once below and not once per rune. Entries whose id has no table row are skipped.
    for (const auto& info : runes)
        if (const auto row = Table_Manager::Instance()->GetData(&Table_House::id, info->rune_id))
            boards[Type_Affiliation(row->affiliation)]->GetRune(row->id)->Level = info->level;
    for (const auto& [type, board] : boards) board->UpdateStat();
    return boards;
}

void Data_Affiliation::AddRuneData(const Ref<Table_House>& runeData) {
    const auto rune = New<Rune>(Type_Affiliation(runeData->affiliation), runeData->page_number);
    rune->SetRuneData(runeData);
    // A repeated id is left out of the page too, so that no rune counts twice in the page's rate.
    if (_runes.TryAdd(runeData->id, rune)) _pageDatas.GetOrAdd(rune->Page).Add(rune);
}

// Equals the last page number only while the pages run from 1 without a gap.
int Data_Affiliation::MaxPage() const {
    return _pageDatas.Count();
}

Ref<Data_Affiliation::Rune> Data_Affiliation::GetRune(int id) const {
    return _runes.Get(id);
}

List<Ref<Data_Affiliation::Rune>> Data_Affiliation::GetRunes(int page) const {
    return _pageDatas.Get(page, nullptr);
}

float Data_Affiliation::GetUpgradeRatePerPage(int page) const {
    const auto runes = GetRunes(page);
    if (runes.IsEmpty()) return 0;
    int levels = 0;
    for (const auto& rune : runes) levels += rune->Level;
    // Runes at levels 7, 7, 3 and 4 give 21 of 28, so 0.75.
    return static_cast<float>(levels) / static_cast<float>(runes.Count() * Rune::MaxLevel);
}

int Data_Affiliation::GetMinLevelByPage(int page) const {
    int lowest = LevelOfEmptyPage;
    for (const auto& rune : GetRunes(page)) lowest = std::min(lowest, rune->Level);
    return lowest;
}

bool Data_Affiliation::CheckNextPageEnable(int page) const {
    const auto runes = GetRunes(page);
    return runes && !runes.Exists([](const auto& rune) { return rune->Level == 0; });
}

void Data_Affiliation::SetRewardedPages(int pages) {
    _rewardPagesBitValue = pages;
}

bool Data_Affiliation::CheckRewarded(int checkPage) const {
    // Pages below 1 count as taken, so `EnableReward` never offers them.
    if (checkPage < 1) return true;
    // Page 1 is bit 0, so a value of 5 marks pages 1 and 3. The bound keeps the shift at 31 or
    // less, as shifting a 32-bit int by its full width is undefined.
    return checkPage <= 32 && (_rewardPagesBitValue >> (checkPage - 1) & 1);
}

bool Data_Affiliation::EnableReward(int checkPage) const {
    return GetUpgradeRatePerPage(checkPage) >= 1 && !CheckRewarded(checkPage);
}

bool Data_Affiliation::SetRuneLevel(int id, int level) {
    const auto rune = GetRune(id);
    if (!rune) return false;
    rune->Level = level;
    UpdateStat();
    return true;
}

void Data_Affiliation::UpdateStat() {
    _stats.Clear();
    for (const auto& [id, rune] : _runes) _stats.Add(rune->Attribution(), rune->Stat());
    for (const auto& bonus : Table_Manager::Instance()->GetDataList(&Table_House_step_bonus::affiliation,
                                                                    static_cast<int>(AffiliationType))) {
        // A page that is not on this board must count as level 0, or the 10000 of an empty page
        // would be multiplied into the stat. With runes at 3, 5 and 2 and an addition of 10, the
        // page gives 20; one rune at 0 withholds it.
        const int level = _pageDatas.ContainsKey(bonus->page_number) ? GetMinLevelByPage(bonus->page_number) : 0;
        if (level > 0) _stats.Add(Type_Attribution(bonus->attribution), level * bonus->addition_value);
    }
}

int Data_Affiliation::GetStat(Type_Attribution attribution) const {
    return _stats.Get(attribution);
}
