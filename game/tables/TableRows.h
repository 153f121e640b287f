#pragma once

#include <bit>
#include <unordered_map>
#include <vector>

#include "game/tables/Table_Base.h"

namespace Internal {

/// The rows of one table in the order of its file. A column gets an index when it is first searched.
class TableRows : public Object {
public:
    /// The rows that have one value in a column, as a chain of their positions that ends in `End`.
    struct Chain {
        static constexpr int End = -1;

        int first;
        const std::vector<int>& next;
    };

    explicit TableRows(std::vector<Ref<Table_Base>> rows) : _rows(std::move(rows)) {}

    const std::vector<Ref<Table_Base>>& GetAll() const { return _rows; }

    template <class Row, class Cell>
    Chain Find(Cell Row::* column, const Cell& value) {
        return Search(std::bit_cast<ptrdiff_t>(column), value); // a pointer to a field is its offset
    }

private:
    template <class Cell>
    struct Index {
        std::unordered_map<Cell, int> first;
        std::vector<int> next;
    };

    Chain Search(ptrdiff_t offset, int value);
    Chain Search(ptrdiff_t offset, const String& value);

    template <class Cell>
    Chain SearchIn(Index<Cell>& index, ptrdiff_t offset, const Cell& value) const;

    std::vector<Ref<Table_Base>> _rows;
    std::unordered_map<ptrdiff_t, Index<int>> _numberIndexes;
    std::unordered_map<ptrdiff_t, Index<String>> _textIndexes;
};

} // namespace Internal
