#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/tables/Type_Affiliation.h"

class Table_House;
class Table_House_type_cost;

/// One rune of an affiliation's board. Everything but its place and level comes from the row of `SetRuneData`.
class Data_Affiliation_Rune : public Object {
public:
    static constexpr int MaxLevel = 7;

    Type_Affiliation Affiliation;
    int Page;
    int Level = 0;

    Data_Affiliation_Rune(Type_Affiliation affiliation, int page);

    void SetRuneData(const Ref<Table_House>& tableData);

    int TableDataID() const;
    int PageNumber() const;
    Type_Attribution Attribution() const;
    String IconFile() const;

    /// Of an upgrade, in ten-thousandths.
    int SuccessRate() const;

    /// Column and row on the page, from 0.
    Vector2 Pos() const;

    int Stat() const;
    int NextStat() const;
    bool IsMaxLevel() const;

    // What the next level costs; 0 where there is none.
    int UpgardeGold() const;
    int UpgardeMaterial1ID() const;
    int UpgardeMaterial1Count() const;
    int UpgardeMaterial2ID() const;
    int UpgardeMaterial2Count() const;

private:
    Ref<Table_House_type_cost> GetCost() const;

    Ref<Table_House> _tableData;
};
