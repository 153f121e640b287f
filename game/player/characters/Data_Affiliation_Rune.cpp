/*
 * Answers for one rune by combining its table row with its current level. `SetRuneData` must come
 * before the getters that read the row, as they do so without a check. Nothing is cached here, so
 * stat and cost follow a change of `Level` at once, while the sums of the board do not.
 */
#include "game/player/characters/Data_Affiliation_Rune.h"

#include "engine/text/Strings.h"
#include "game/tables/HouseTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int BaseMaterialID = 110;

} // namespace

Data_Affiliation_Rune::Data_Affiliation_Rune(Type_Affiliation affiliation, int page)
    : Affiliation(affiliation), Page(page) {}

void Data_Affiliation_Rune::SetRuneData(const Ref<Table_House>& tableData) {
    _tableData = tableData;
}

int Data_Affiliation_Rune::TableDataID() const {
    return _tableData->id;
}

int Data_Affiliation_Rune::PageNumber() const {
    return _tableData->page_number;
}

Type_Attribution Data_Affiliation_Rune::Attribution() const {
    return Type_Attribution(_tableData->attribution);
}

String Data_Affiliation_Rune::IconFile() const {
    return _tableData->icon_file;
}

int Data_Affiliation_Rune::SuccessRate() const {
    return _tableData->percent;
}

Vector2 Data_Affiliation_Rune::Pos() const {
    // The text counts from 1: "3_2" becomes (2, 1). A part that is not a number is read as 1 and
    // so ends up as 0.
    const auto parts = Strings::Split(_tableData->position, "_");
    if (parts.Count() < 2) return {};
    const auto fromZero = [](const String& part) {
        return static_cast<float>(Strings::ParseInt(part).value_or(1) - 1);
    };
    return {fromZero(parts[0]), fromZero(parts[1])};
}

// Grows in equal steps from nothing at level 0: a value of 15 gives 60 at level 4, and `NextStat`
// then gives 75.
int Data_Affiliation_Rune::Stat() const {
    return _tableData->attribution_value * Level;
}

// Not capped at `MaxLevel`, so ask `IsMaxLevel` before showing it as a coming gain.
int Data_Affiliation_Rune::NextStat() const {
    return _tableData->attribution_value * (Level + 1);
}

bool Data_Affiliation_Rune::IsMaxLevel() const {
    return Level == MaxLevel;
}

int Data_Affiliation_Rune::UpgardeGold() const {
    const auto cost = GetCost();
    return cost ? cost->gold : 0;
}

int Data_Affiliation_Rune::UpgardeMaterial1ID() const {
    return BaseMaterialID;
}

int Data_Affiliation_Rune::UpgardeMaterial1Count() const {
    const auto cost = GetCost();
    return cost ? cost->base_item_count : 0;
}

int Data_Affiliation_Rune::UpgardeMaterial2ID() const {
    const auto cost = GetCost();
    return cost ? cost->material_item_id : 0;
}

int Data_Affiliation_Rune::UpgardeMaterial2Count() const {
    const auto cost = GetCost();
    return cost ? cost->material_count : 0;
}

Ref<Table_House_type_cost> Data_Affiliation_Rune::GetCost() const {
    const auto costs =
        Table_Manager::Instance()->GetDataList(&Table_House_type_cost::house_type, _tableData->house_type);
    // Cost rows are found by the level the rune has now, not the one it will reach: going from 3
    // to 4 takes the row with `house_lv` 3. Without such a row the result is null, which the
    // getters above turn into 0.
    return costs.Find([&](const auto& cost) { return cost->house_lv == Level; });
}
