#pragma once

#include "engine/object/Map.h"
#include "game/tables/TableRows.h"

/// All static tables. The rows that it hands out are its own; the lists are the caller's.
/// Asking for a table whose file is missing or empty logs an error and finds nothing.
class Table_Manager : public Object {
public:
    /// The first use loads every table.
    static Ref<Table_Manager> Instance();

    Table_Manager();

    /// Loads the tables unless that has been done; with `force` in any case.
    void Init(bool force = false);

    /// Loads them anew after the content download. Rows that were handed out stay good.
    void Init_AssetBundle();

    /// Puts the lines of a decrypted file in the place of one table, such as "Table_Item". They are read up to the
    /// first that is no row.
    void LoadLines(const String& rowType, const String& text);

    /// The first row with this `DataID`, or none.
    template <class T>
    Ref<T> GetData(int id) const {
        return Ref<T>::Unchecked(GetData(NameOf<T>(), id));
    }

    /// All rows, in the order of the file.
    template <class T>
    List<Ref<T>> GetDataList() const {
        const Ref<Internal::TableRows> table = GetTable(NameOf<T>());
        List<Ref<T>> rows;
        for (const Ref<Table_Base>& row : table->GetAll()) rows.Add(Ref<T>::Unchecked(row));
        return rows;
    }

    /// The last row of the file, or none.
    template <class T>
    Ref<T> GetLastData() const {
        const Ref<Internal::TableRows> table = GetTable(NameOf<T>());
        return table->GetAll().empty() ? nullptr : Ref<T>::Unchecked(table->GetAll().back());
    }

    /// The first row with a value in any column, without a walk: `GetData(&Table_Box_item::box_id, id)`.
    template <class T, class Cell>
    Ref<T> GetData(Cell T::* column, const std::type_identity_t<Cell>& value) const {
        const Ref<Internal::TableRows> table = GetTable(NameOf<T>());
        const auto chain = table->Find(column, value);
        return chain.first != chain.End ? Ref<T>::Unchecked(table->GetAll()[chain.first]) : nullptr;
    }

    /// All rows with that value, in the order of the file: `GetDataList(&Table_Stage::world_id, worldID)`.
    template <class T, class Cell>
    List<Ref<T>> GetDataList(Cell T::* column, const std::type_identity_t<Cell>& value) const {
        const Ref<Internal::TableRows> table = GetTable(NameOf<T>());
        const auto chain = table->Find(column, value);
        List<Ref<T>> rows;
        for (int at = chain.first; at != chain.End; at = chain.next[at])
            rows.Add(Ref<T>::Unchecked(table->GetAll()[at]));
        return rows;
    }

    /// The first row that matches, or none: `FindData<Table_House>([&](const auto& row) { return row->id > id; })`.
    template <class T>
    Ref<T> FindData(auto matches) const {
        const Ref<Internal::TableRows> table = GetTable(NameOf<T>());
        for (const Ref<Table_Base>& row : table->GetAll())
            if (const Ref<T> candidate = Ref<T>::Unchecked(row); matches(candidate)) return candidate;
        return nullptr;
    }

    // By the name of the row's class, for patches and scripts. The list is one of that class where the game has such
    // lists.
    Ref<Table_Base> GetData(const String& rowType, int id) const;
    Any GetDataList(const String& rowType) const;

private:
    template <class T>
    static const String& NameOf() {
        static const String name = Internal::SpellingOf<T>();
        return name;
    }

    void Load(bool assetbundle);

    /// An empty one for a table that is not loaded.
    Ref<Internal::TableRows> GetTable(const String& rowType) const;

    bool _init = false;
    Map<String, Ref<Internal::TableRows>> _staticDataList; // by the name of the row's class
};
